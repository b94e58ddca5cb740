#pragma once

#include "battle/skills/nodes/DrawingNode.h"

struct MoveCameraArgs;

// Skill effects on the camera, on how units are displayed, and on the UI.

class ShakeCameraTemplate : public BaseNodeTemplate {
  public:
    NODE_KEY(float, amplitude, 1);
    NODE_OUTPUT(mOutput);
};

/// Shakes the attacking player's camera.
class ShakeCamera final : public DrawingNode<ShakeCameraTemplate> {
  public:
    void OnStart(const VarContainer& vars) override;
};

class MoveCameraNodeTemplate : public BaseNodeTemplate {
  public:
    // Without effect: only an interrupted cast ends the node early.
    NODE_KEY(bool, m_moveInterrupt, false);
    NODE_KEY(bool, m_releaseSkillInterrupt, false);
    NODE_KEY(bool, m_beHitInterrupt, false);

    NODE_KEY(int, mPullUpTime, 0);       // ms
    NODE_KEY(int, mPullUpMoveSpeed, 0);  // 1/10000 m per second
    NODE_KEY(int, mPullDownTime, 0);     // ms
    NODE_KEY(int, mPullDownMoveSpeed, 0);
    NODE_OUTPUT(mOutputFinish);
};

/// Moves the attacking player's camera up and down again. Ends early when the cast is interrupted.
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
    int m_StartTime = 0;  // of the current move
    InstHandle<BattleActor> mAttacker;
};

class HideActorNodeTemplate : public OnePointNode {
  public:
    NODE_KEY(bool, mOnlyHideMeshRender, false);  // hides nothing yet: see ActorDisplay
    NODE_KEY(int, mDelayTime, 0);                // ms
    NODE_KEY(int, mFinishTime, 0);               // ms
    NODE_OUTPUT(mOutputFinish);
};

/// Hides a unit on the screen for a while. The battle itself is not affected.
class HideActorNode final : public DrawingNode<HideActorNodeTemplate> {
  public:
    void OnStart(const VarContainer& vars) override;
    void OnFrameTick(int tick) override;
    void OnEnd() override;

  private:
    void SetShown(bool isShown) const;

    bool m_bDo = false;  // the unit is hidden
    InstHandle<BattleActor> m_Targeter;
};

class ShowBeforeRollTimeTemplate : public OnePointNode {
  public:
    NODE_KEY(int, mBeforeRollTime, 0);  // ms
    NODE_OUTPUT(mOutput);               // never fired
};

/// Shows the progress of a unit's fore-swing above it. Runs at the flow's speed.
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
    NODE_OUTPUT(mOutput);  // never fired
};

/// Does nothing; kept for old graphs that contain it.
class UIEventMsgNode final : public DrawingNode<UIEventMsgNodeTemplate> {
  public:
    void OnStart(const VarContainer& vars) override;
};

class DropEffectHudTextNodeTemplate : public BaseNodeTemplate {
  public:
    NODE_KEY(std::string, mPosVarName);
};

/// Tells the display that a unit has picked up a dropped item. "dropResID" holds its id.
class DropEffectHudTextNode final : public DrawingNode<DropEffectHudTextNodeTemplate> {
  public:
    void OnStart(const VarContainer& vars) override;
};

class ScoutDisplayNodeTemplate : public BaseNodeTemplate {
  public:
    NODE_OUTPUT(mOutput);  // never fired
};

/// Tells the display that the attacker is scouting.
class ScoutDisplayNode final : public DrawingNode<ScoutDisplayNodeTemplate> {
  public:
    void OnStart(const VarContainer& vars) override;
};
