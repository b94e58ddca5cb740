#pragma once

#include "battle/skills/nodes/NodeUtils.h"

class ReboundFlyNodeTemplate : public BaseNodeTemplate {
  public:
    NODE_KEY(std::string, mFirstName);  // the first target
    NODE_KEY(int, mPhase, 0);           // skill phase that finds the next targets
    NODE_KEY(int, mDoTimes, 1);         // number of hits, including the first
    NODE_KEY(int, mFlySpeed, 200000);   // per second
    NODE_KEY(int, mTimeout, 0);         // ms; the node always runs until then
    NODE_KEY(std::string, mHitTargetName);
    NODE_KEY(std::string, mAnchor);  // display only, like the next three
    NODE_KEY(std::string, mEndAnchor);
    NODE_KEY(uint8_t, mEffectPlayLodType, 0);
    NODE_KEY(AvatarCustomResNodeTemplates, mAvatarCustomResTemplates);
    NODE_OUTPUT(mOutputHitOne);
    NODE_OUTPUT(mOutputFinish);
};

/// Flies from unit to unit, always to the nearest one not yet hit.
class ReboundFlyNode final : public NodeOf<ReboundFlyNodeTemplate> {
  public:
    void OnStart(const VarContainer& vars) override;
    void OnFrameTick(int tick) override;
    void OnEnd() override;
    void State(StateVisitor& visit) const override;

  private:
    void FlyToTarget(BattleActor* target);
    void OnArrival();
    BattleActor* FindNext();
    void ShowHop(const BattleActor& target);

    SkillRuntime* m_SkillRuntime = nullptr;
    int m_TimeCounter = 0;  // ms
    int m_HitCnt = 0;
    /// The unit that it flies to or, between flights, comes from.
    InstHandle<BattleActor> m_LastTargetActor;
    LogicVector3 m_LastPos;
    bool m_IsFlying = false;
    int m_StartTime = 0;
    int64_t m_NeedTime = 0;
    ActorSet m_HitTargetList;
    TList<BattleActor*> m_TargetList;
    int m_EffectID = 0;
    TList<int> m_TrailerEffectIDs;
};
