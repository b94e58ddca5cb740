#pragma once

#include "battle/skills/nodes/DrawingNode.h"

struct MoveCameraArgs;

// What skills do to the camera, to how a unit is shown, and to the windows.

class ShakeCameraTemplate : public BaseNodeTemplate {
  public:
    NODE_KEY(float, amplitude, 1);
    NODE_OUTPUT(mOutput);
};

/// Shakes the view of the player who attacks.
class ShakeCamera final : public DrawingNode<ShakeCameraTemplate> {
  public:
    void OnStart(const VarContainer& vars) override;
};

class MoveCameraNodeTemplate : public BaseNodeTemplate {
  public:
    // Without effect: only a broken cast ends it early.
    NODE_KEY(bool, m_moveInterrupt, false);
    NODE_KEY(bool, m_releaseSkillInterrupt, false);
    NODE_KEY(bool, m_beHitInterrupt, false);

    NODE_KEY(int, mPullUpTime, 0);       // ms
    NODE_KEY(int, mPullUpMoveSpeed, 0);  // 1/10000 m in a second
    NODE_KEY(int, mPullDownTime, 0);     // ms
    NODE_KEY(int, mPullDownMoveSpeed, 0);
    NODE_OUTPUT(mOutputFinish);
};

/// Pulls the attacker's camera up and down again, until his cast is broken.
class MoveCameraNode final : public DrawingNode<MoveCameraNodeTemplate> {
  public:
    using DrawingNode::OnFlowEventMsg;

    void OnStart(const VarContainer& vars) override;
    void OnFrameTick(int tick) override;
    void OnEnd() override;
    void OnFlowEventMsg(FlowNodeEventType type, const FlowNodeEventParam& param) override;

  private:
    enum class Move { Up, Down, Done };

    MoveCameraArgs ArgsOf(int time, int speed) const;

    Move m_Move = Move::Up;
    int m_StartTime = 0;  // of the move
    InstHandle<BattleActor> mAttacker;
};

class HideActorNodeTemplate : public OnePointNode {
  public:
    NODE_KEY(bool, mOnlyHideMeshRender, false);  // not what stands above the unit
    NODE_KEY(int, mDelayTime, 0);                // ms
    NODE_KEY(int, mFinishTime, 0);               // ms
    NODE_OUTPUT(mOutputFinish);
};

/// Hides how a unit is shown for a while. The battle sees it as before.
class HideActorNode final : public DrawingNode<HideActorNodeTemplate> {
  public:
    void OnStart(const VarContainer& vars) override;
    void OnFrameTick(int tick) override;
    void OnEnd() override;

  private:
    void SetShown(bool isShown) const;

    bool m_bDo = false;  // it is hidden
    InstHandle<BattleActor> m_Targeter;
};

class ShowBeforeRollTimeTemplate : public OnePointNode {
  public:
    NODE_KEY(int, mBeforeRollTime, 0);  // ms
    NODE_OUTPUT(mOutput);               // silent
};

/// Shows above a unit how far its fore-swing is. Runs on the flow's time.
class ShowBeforeRollTime final : public DrawingNode<ShowBeforeRollTimeTemplate> {
  public:
    void OnStart(const VarContainer& vars) override;
    void OnFrameTick(int tick) override;
    void OnEnd() override;

  private:
    void ShowUI(bool isShown) const;

    InstHandle<BattleActor> m_Targeter;
};

class UIEventMsgNodeTemplate : public BaseNodeTemplate {
  public:
    NODE_KEY(std::string, mEventMsg);
    NODE_OUTPUT(mOutput);  // silent
};

/// Old graphs name it; it does nothing.
class UIEventMsgNode final : public DrawingNode<UIEventMsgNodeTemplate> {
  public:
    void OnStart(const VarContainer& vars) override;
};

class DropEffectHudTextNodeTemplate : public BaseNodeTemplate {
  public:
    NODE_KEY(std::string, mPosVarName);
};

/// Tells that a unit has picked up what the cast dropped.
class DropEffectHudTextNode final : public DrawingNode<DropEffectHudTextNodeTemplate> {
  public:
    void OnStart(const VarContainer& vars) override;
};

class ScoutDisplayNodeTemplate : public BaseNodeTemplate {
  public:
    NODE_OUTPUT(mOutput);  // silent
};

/// Tells that a unit scouts.
class ScoutDisplayNode final : public DrawingNode<ScoutDisplayNodeTemplate> {
  public:
    void OnStart(const VarContainer& vars) override;
};
