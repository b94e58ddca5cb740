#pragma once

#include "battle/skills/nodes/NodeUtils.h"

class RockShieldNodeTemplate : public BaseNodeTemplate {
  public:
    NODE_KEY(int, mPhase, 0);    // skill phase that finds the units to hit near each rock
    NODE_KEY(int, mTimeout, 0);  // ms, like the next
    NODE_KEY(int, mCollideCheckInterval, 0);
    NODE_KEY(int, mRadius, 0);  // radius of the ring
    NODE_KEY(int, mNum, 0);
    NODE_KEY(int, mLinearSpeed, 0);  // per second, along the ring
    NODE_KEY(int, mBuffId, 0);       // given to the caster
    NODE_KEY(int, mBuffTimeout, 0);  // 1/10000 of mTimeout, after which the buff is removed
    NODE_KEY(int, mBuffId2, 0);
    NODE_KEY(int, mBuffTimeout2, 0);
    NODE_KEY(int, mYHight, 0);  // display only
    NODE_KEY(std::string, mOutOneName);
    NODE_KEY(uint8_t, mEffectPlayLodType, 0);
    NODE_KEY(uint8_t, mEffectLodType, 0);  // unused, but present in files
    NODE_KEY(AvatarCustomResNodeTemplates, mAvatarCustomResTemplates);

    NODE_OUTPUT(mOutputOne);  // for each unit that a rock touches
    NODE_OUTPUT(mOutputFinish);
};

/// Rocks that circle the caster.
class RockShieldNode final : public NodeOf<RockShieldNodeTemplate> {
  public:
    void OnStart(const VarContainer& vars) override;
    void OnFrameTick(int tick) override;
    void OnEnd() override;
    void State(StateVisitor& visit) const override;

  private:
    int StartAngle() const;
    LogicVector3 GetRockPos(int rock) const;
    void AttachBuff(int buffId) const;
    void RemoveBuffAfter(int ratio, int buffId) const;
    void CheckCollide();
    void PlayEffect();

    SkillRuntime* m_SkillRuntime = nullptr;
    int m_TimeCounter = 0;  // ms, like the next
    int m_LastCollideCheckTime = 0;
    InstHandle<BattleActor> m_CasterActor;
    LogicVector3 m_RockShieldCenter;
    int m_StartAngle = 0;  // degrees
    TList<BattleActor*> m_TargetList;
    TList<BattleActor*> m_CacheActorList;
    int m_EffectID = 0;
};
