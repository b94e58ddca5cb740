#pragma once

#include "battle/skills/casts/SkillRuntime.h"
#include "battle/skills/nodes/NodeUtils.h"

// Areas that lie on the ground for a while and report at intervals who is in them. Their clocks
// run faster with the caster's attack speed.

class AreaTrapNodeTemplate : public OnePointNode {
  public:
    NODE_KEY(int, mPhase, 0);
    NODE_KEY(int, mTimeout, 0);  // ms
    NODE_KEY(bool, mImmedWork, false);
    NODE_KEY(int, mHitInterVal, 0);   // ms
    NODE_KEY(std::string, mVarName);  // the unit or place that it is laid on
    NODE_KEY(int, mCenterPosOffsetX, 0);
    NODE_KEY(int, mCenterPosOffsetZ, 0);
    NODE_KEY(std::string, mOutOneName);
    NODE_KEY(bool, mbFollow, false);    // goes with its unit and ends with it
    NODE_KEY(bool, mbRandom, false);    // reports some by chance
    NODE_KEY(int, mRandomMaxCnt, 0);    // so many each time
    NODE_KEY(int, mRandomMaxTimes, 0);  // and nobody more often than this
    NODE_KEY(int, mMoveSpeed, 0);       // per second; 0: it lies still
    NODE_KEY(AvatarCustomResNodeTemplates, mAvatarCustomResTemplates);
    NODE_KEY(uint8_t, mEffectPlayLodType, 0);
    NODE_KEY(bool, mbAttackInfluenceFrequency, true);  // false: its clock ignores attack speed
    NODE_KEY(bool, mbRangeAdd, false);                 // it grows
    NODE_KEY(int, mAddTimeInterVal, 0);                // ms
    NODE_KEY(int, mAddRatio, 0);  // 1/10000 of its first radius for each interval

    NODE_OUTPUT(mOutputFinish);
    NODE_OUTPUT(mOutputFinish2);  // for each unit that it reports
    NODE_OUTPUT(mOutputFinish3);  // for each search
};

/// A trap on a place or a unit, which it may follow. It can glide away and grow.
class AreaTrapNode final : public NodeOf<AreaTrapNodeTemplate> {
  public:
    void OnStart(const VarContainer& vars) override;
    void OnFrameTick(int tick) override;
    void OnEnd() override;
    void State(StateVisitor& visit) const override;

  private:
    bool ReadCenter();
    void ReadWay();
    void Glide();
    void Grow();
    void OnSearchTarget();
    void ChooseTargets();
    void PlayEffect();
    bool IsFollowing() const { return mTemplateData->mbFollow && m_TargetActor.ins; }

    SkillRuntime* m_SkillRuntime = nullptr;
    int m_TimeCounter = 0;  // ms of its own clock, as the next two
    int m_LastHitTime = 0;
    int m_LastAddTime = 0;
    InstHandle<BattleActor> m_CasterActor;
    InstHandle<BattleActor> m_TargetActor;
    LogicVector3 m_TrapCenter, m_TrapDir;
    LogicVector3 m_MoveStartPos, m_MoveEndPos;
    int m_OffsetRadius = 0;
    int m_AllAddRatio = 0;        // 1/10000
    ActorUnique m_TargetHitInfo;  // how often it reported whom
    TList<BattleActor*> m_TargetList;
    TList<BattleActor*> m_RandomTargetList;
    int m_Effect = 0;
};

class AreaMagmaNodeTemplate : public OnePointNode {
  public:
    NODE_KEY(int, mPhase, 0);
    NODE_KEY(bool, mImmedWork, false);
    NODE_KEY(int, mHitInterVal, 0);   // ms
    NODE_KEY(std::string, mVarName);  // the unit that keeps it alive
    NODE_KEY(int, mRadius, 0);        // how far before the caster its centre lies
    NODE_KEY(std::string, mOutOneName);
    NODE_KEY(AvatarCustomResNodeTemplates, mAvatarCustomResTemplates);
    NODE_KEY(uint8_t, mEffectPlayLodType, 0);

    NODE_OUTPUT(mOutputFinish);
    NODE_OUTPUT(mOutputFinish2);  // for each unit in it
};

/// A pool before the caster. It lasts as long as one certain unit stays in it.
class AreaMagmaNode final : public NodeOf<AreaMagmaNodeTemplate> {
  public:
    void OnStart(const VarContainer& vars) override;
    void OnFrameTick(int tick) override;
    void OnEnd() override;
    void State(StateVisitor& visit) const override;

  private:
    void Search();
    void PlayEffect();

    SkillRuntime* m_SkillRuntime = nullptr;
    int m_TimeCounter = 0;  // ms of its own clock, as the next
    int m_LastHitTime = 0;
    InstHandle<BattleActor> m_CasterActor;
    InstHandle<BattleActor> m_TargetActor;
    LogicVector3 m_MagmaCenter, m_MagmaDir;
    TList<BattleActor*> m_TargetList;
    int m_Effect = 0;
};
