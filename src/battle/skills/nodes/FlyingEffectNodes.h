#pragma once

#include "battle/skills/nodes/DrawingNode.h"

// Effects that fly between two ends, and such as are stretched between them. None of them hits
// anybody. An end is a unit, or a place that stays where it was at the start.

/// What the kinds share: two ends, and an effect that appears once, when it is due.
template <class NodeTemplate>
class FlyingEffectNode : public DrawingNode<NodeTemplate> {
  public:
    // Defined here, as whoever makes a node may need them.
    void OnStart(const VarContainer& vars) override {
        DrawingNodeBase::OnStart(vars);
        m_bPlayEffected = false;
    }
    void OnEnd() override {
        DrawingNodeBase::OnEnd();
        m_StartActor = m_EndActor = {};
    }

  protected:
    /// Chooses the skin's resources, and asks whether the effect is to be seen at `target`.
    void Prepare(const BattleActor& ofSkin, const BattleActor* target);
    /// True once, in the frame in which the effect is due and to be seen.
    bool IsEffectDue();
    /// ms, and no longer than the node lives.
    int FlightTime(const LogicVector3& from, const LogicVector3& to) const;
    /// The unit's facade, and none when its life is over.
    static BattleActorExport* Seen(const InstHandle<BattleActor>& actor);

    InstHandle<BattleActor> m_StartActor;
    InstHandle<BattleActor> m_EndActor;
    const AvatarCustomResNodeTemplate* m_AvatarCustomRes = nullptr;

  private:
    bool m_bPlayEffected = false;
};

class EffectChainActorNodeTemplate : public TwoPointNode {
  public:
    NODE_KEY(int, mFinishTime, 0);      // ms; below 0: until one of the two dies
    NODE_KEY(float, mEffectLength, 6);  // without effect: lines are drawn from end to end
    NODE_KEY(uint8_t, mEffectPlayLodType, 0);
    NODE_KEY(uint8_t, mEffectLodType, 0);
    NODE_KEY(AvatarCustomResNodeTemplates, mAvatarCustomResTemplates);
    NODE_OUTPUT(mOutputFinish);
};

/// A line between two units, as long as both live.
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
    NODE_KEY(float, mEffectLength, 6);  // of the effect as it was made, in m
    NODE_KEY(std::string, mPosVarName);
    NODE_KEY(float, mTartgetPosOffsetX, 0);  // m
    NODE_KEY(float, mTartgetPosOffsetY, 0);
    NODE_KEY(float, mTartgetPosOffsetZ, 0);
    NODE_OUTPUT(mOutputFinish);
};

/// A line from a unit to a place, as long as the unit lives.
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
    NODE_KEY(int, mEffectFlySpeed, 200000);  // 1/10000 m in a second
    NODE_OUTPUT(mOutputFinish);
};

/// From one unit to the other, with a sound at the first.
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
    NODE_KEY(int, mEffectFlySpeed, 200000);  // 1/10000 m in a second
    NODE_KEY(float, mTartgetPosOffsetX, 0);  // m
    NODE_KEY(float, mTartgetPosOffsetY, 0);
    NODE_KEY(float, mTartgetPosOffsetZ, 0);
    NODE_OUTPUT(mOutputFinish);
};

/// From a place to a unit.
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
    NODE_KEY(int, mEffectFlySpeed, 200000);  // 1/10000 m in a second
    NODE_KEY(int, m_EffectFlyTime, 0);       // ms; 0: by the speed
    NODE_OUTPUT(mOutputFinish);
};

/// From a unit to a place.
class EffectFromTargetFlyPosNode final
    : public FlyingEffectNode<EffectFromTargetFlyPosNodeTemplate> {
  public:
    void OnStart(const VarContainer& vars) override;
    void OnFrameTick(int tick) override;

  private:
    int m_FlyTime = 0;
    LogicVector3 m_EndPos;
};
