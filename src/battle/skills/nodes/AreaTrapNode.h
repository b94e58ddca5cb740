#pragma once

#include "battle/skills/casts/SkillRuntime.h"
#include "battle/skills/nodes/NodeUtils.h"

// Areas on the ground that report at intervals the units inside them. Their timers run faster when
// the caster's attack speed is raised.

class AreaTrapNodeTemplate : public OnePointNode {
  public:
    NODE_KEY(int, mPhase, 0);
    NODE_KEY(int, mTimeout, 0);  // ms
    NODE_KEY(bool, mImmedWork, false);
    NODE_KEY(int, mHitInterVal, 0);   // ms
    NODE_KEY(std::string, mVarName);  // the unit or position where it is laid
    NODE_KEY(int, mCenterPosOffsetX, 0);
    NODE_KEY(int, mCenterPosOffsetZ, 0);
    NODE_KEY(std::string, mOutOneName);
    NODE_KEY(bool, mbFollow, false);    // follows its unit, and ends when the unit dies
    NODE_KEY(bool, mbRandom, false);    // reports a random selection
    NODE_KEY(int, mRandomMaxCnt, 0);    // units reported per search
    NODE_KEY(int, mRandomMaxTimes, 0);  // reports per unit at most
    NODE_KEY(int, mMoveSpeed, 0);       // per second; 0: does not move
    NODE_KEY(AvatarCustomResNodeTemplates, mAvatarCustomResTemplates);
    NODE_KEY(uint8_t, mEffectPlayLodType, 0);
    NODE_KEY(bool, mbAttackInfluenceFrequency, true);  // false: ignores attack speed
    NODE_KEY(bool, mbRangeAdd, false);                 // grows over time
    NODE_KEY(int, mAddTimeInterVal, 0);                // ms
    NODE_KEY(int, mAddRatio, 0);  // 1/10000 of the initial radius, per interval

    NODE_OUTPUT(mOutputFinish);
    NODE_OUTPUT(mOutputFinish2);  // for each reported unit
    NODE_OUTPUT(mOutputFinish3);  // once per search
};

/// A trap at a position or at a unit, which it can follow. It can also move away and grow.
class AreaTrapNode final : public NodeOf<AreaTrapNodeTemplate> {
  public:
    void OnStart(const VarContainer& vars) override;
    void OnFrameTick(int tick) override;
    void OnEnd() override;
    void State(StateVisitor& visit) const override;

  private:
    bool ReadCenter();
    void InitPath();
    void Glide();
    void Grow();
    void OnSearchTarget();
    void ChooseTargets();
    void PlayEffect();
    bool IsFollowing() const { return mTemplateData->mbFollow && m_TargetActor.ins; }

    SkillRuntime* m_SkillRuntime = nullptr;
    int m_TimeCounter = 0;  // ms of the node's own time, like the next two
    int m_LastHitTime = 0;
    int m_LastAddTime = 0;
    InstHandle<BattleActor> m_CasterActor;
    InstHandle<BattleActor> m_TargetActor;
    LogicVector3 m_TrapCenter, m_TrapDir;
    LogicVector3 m_MoveStartPos, m_MoveEndPos;
    int m_OffsetRadius = 0;
    int m_AllAddRatio = 0;        // 1/10000
    ActorUnique m_TargetHitInfo;  // number of reports per unit
    TList<BattleActor*> m_TargetList;
    TList<BattleActor*> m_RandomTargetList;
    int m_Effect = 0;
};

class AreaMagmaNodeTemplate : public OnePointNode {
  public:
    NODE_KEY(int, mPhase, 0);
    NODE_KEY(bool, mImmedWork, false);
    NODE_KEY(int, mHitInterVal, 0);   // ms
    NODE_KEY(std::string, mVarName);  // the unit that must stay inside
    NODE_KEY(int, mRadius, 0);        // distance of its centre in front of the caster
    NODE_KEY(std::string, mOutOneName);
    NODE_KEY(AvatarCustomResNodeTemplates, mAvatarCustomResTemplates);
    NODE_KEY(uint8_t, mEffectPlayLodType, 0);

    NODE_OUTPUT(mOutputFinish);
    NODE_OUTPUT(mOutputFinish2);  // for each unit inside
};

/// A pool in front of the caster. It lasts as long as one given unit stays inside.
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
    int m_TimeCounter = 0;  // ms of the node's own time, like the next
    int m_LastHitTime = 0;
    InstHandle<BattleActor> m_CasterActor;
    InstHandle<BattleActor> m_TargetActor;
    LogicVector3 m_MagmaCenter, m_MagmaDir;
    TList<BattleActor*> m_TargetList;
    int m_Effect = 0;
};
