#pragma once

#include "battle/skills/nodes/DrawingNode.h"

// Effects that fly between two ends, or are stretched between them. They do not hit anything. An
// end is a unit, or a position that stays fixed from the start.

/// Common base: two ends, and an effect that is shown once, after its delay.
template <class NodeTemplate>
class FlyingEffectNode : public DrawingNode<NodeTemplate> {
  public:
    // Defined in the header, as code that creates nodes may need them.
    void OnStart(const VarContainer& vars) override {
        DrawingNodeBase::OnStart(vars);
        m_bPlayEffected = false;
    }
    void OnEnd() override {
        DrawingNodeBase::OnEnd();
        m_StartActor = m_EndActor = {};
    }

  protected:
    /// Selects the skin's resources, and asks whether the effect is visible at `target`.
    void Prepare(const BattleActor& ofSkin, const BattleActor* target);
    /// True once: in the frame in which the effect's delay is over, if the effect is visible.
    bool IsEffectDue();
    /// Returns the flight time in ms, at most the node's lifetime.
    int FlightTime(const LogicVector3& from, const LogicVector3& to) const;
    /// Returns the unit's export for the display, or null when the unit no longer exists.
    static BattleActorExport* ExportOf(const InstHandle<BattleActor>& actor);

    InstHandle<BattleActor> m_StartActor;
    InstHandle<BattleActor> m_EndActor;
    const AvatarCustomResNodeTemplate* m_AvatarCustomRes = nullptr;

  private:
    bool m_bPlayEffected = false;
};

class EffectChainActorNodeTemplate : public TwoPointNode {
  public:
    NODE_KEY(int, mFinishTime, 0);      // ms; below 0: until one of the units dies
    NODE_KEY(float, mEffectLength, 6);  // without effect: the line is stretched between its ends
    NODE_KEY(uint8_t, mEffectPlayLodType, 0);
    NODE_KEY(uint8_t, mEffectLodType, 0);
    NODE_KEY(AvatarCustomResNodeTemplates, mAvatarCustomResTemplates);
    NODE_OUTPUT(mOutputFinish);
};

/// Shows a line between two units while both live.
class EffectChainActorNode final : public FlyingEffectNode<EffectChainActorNodeTemplate> {
  public:
    void OnStart(const VarContainer& vars) override;
    void OnFrameTick(int tick) override;
};

class EffectChainActorToPosNodeTemplate : public OnePointNode {
  public:
    NODE_KEY(int, mFinishTime, 0);  // ms; below 0: until the unit dies
    NODE_KEY(uint8_t, mEffectPlayLodType, 0);
    NODE_KEY(uint8_t, mEffectLodType, 0);
    NODE_KEY(AvatarCustomResNodeTemplates, mAvatarCustomResTemplates);
    NODE_KEY(float, mEffectLength, 6);  // original length of the effect, in m
    NODE_KEY(std::string, mPosVarName);
    NODE_KEY(float, mTartgetPosOffsetX, 0);  // m
    NODE_KEY(float, mTartgetPosOffsetY, 0);
    NODE_KEY(float, mTartgetPosOffsetZ, 0);
    NODE_OUTPUT(mOutputFinish);
};

/// Shows a line from a unit to a position while the unit lives.
class EffectChainActorToPosNode final : public FlyingEffectNode<EffectChainActorToPosNodeTemplate> {
  public:
    void OnStart(const VarContainer& vars) override;
    void OnFrameTick(int tick) override;

  private:
    LogicVector3 m_EndPos;
};

class EffectFlyTargetNodeTemplate : public TwoPointNode {
  public:
    NODE_KEY(int, mFinishTime, 0);  // ms
    NODE_KEY(uint8_t, mEffectPlayLodType, 0);
    NODE_KEY(uint8_t, mEffectLodType, 0);
    NODE_KEY(AvatarCustomResNodeTemplates, mAvatarCustomResTemplates);
    NODE_KEY(int, mEffectFlySpeed, 200000);  // 1/10000 m per second
    NODE_OUTPUT(mOutputFinish);
};

/// Shows an effect that flies from one unit to another, and plays a sound at the first.
class EffectFlyTargetNode final : public FlyingEffectNode<EffectFlyTargetNodeTemplate> {
  public:
    void OnStart(const VarContainer& vars) override;
    void OnFrameTick(int tick) override;

  private:
    bool m_bPlayAudioed = false;
};

class EffectFromPosFlyTargetNodeTemplate : public OnePointNode {
  public:
    NODE_KEY(int, mFinishTime, 0);  // ms
    NODE_KEY(uint8_t, mEffectPlayLodType, 0);
    NODE_KEY(uint8_t, mEffectLodType, 0);
    NODE_KEY(AvatarCustomResNodeTemplates, mAvatarCustomResTemplates);
    NODE_KEY(std::string, mPosVarName);
    NODE_KEY(int, mEffectFlySpeed, 200000);  // 1/10000 m per second
    NODE_KEY(float, mTartgetPosOffsetX, 0);  // m
    NODE_KEY(float, mTartgetPosOffsetY, 0);
    NODE_KEY(float, mTartgetPosOffsetZ, 0);
    NODE_OUTPUT(mOutputFinish);
};

/// Shows an effect that flies from a position to a unit.
class EffectFromPosFlyTargetNode final
    : public FlyingEffectNode<EffectFromPosFlyTargetNodeTemplate> {
  public:
    void OnStart(const VarContainer& vars) override;
    void OnFrameTick(int tick) override;

  private:
    int m_FlyTime = 0;
    LogicVector3 m_StartPos;
};

class EffectFromTargetFlyPosNodeTemplate : public OnePointNode {
  public:
    NODE_KEY(int, mFinishTime, 0);  // ms
    NODE_KEY(uint8_t, mEffectPlayLodType, 0);
    NODE_KEY(uint8_t, mEffectLodType, 0);
    NODE_KEY(AvatarCustomResNodeTemplates, mAvatarCustomResTemplates);
    NODE_KEY(std::string, mPosVarName);
    NODE_KEY(int, mEffectFlySpeed, 200000);  // 1/10000 m per second
    NODE_KEY(int, m_EffectFlyTime, 0);       // ms; 0: derived from the speed
    NODE_OUTPUT(mOutputFinish);
};

/// Shows an effect that flies from a unit to a position.
class EffectFromTargetFlyPosNode final
    : public FlyingEffectNode<EffectFromTargetFlyPosNodeTemplate> {
  public:
    void OnStart(const VarContainer& vars) override;
    void OnFrameTick(int tick) override;

  private:
    int m_FlyTime = 0;
    LogicVector3 m_EndPos;
};
