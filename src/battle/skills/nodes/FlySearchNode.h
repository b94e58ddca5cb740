#pragma once

#include "battle/skills/nodes/NodeUtils.h"
#include "tables/battle/Attributes.h"

class FlySearchNodeTemplate : public BaseNodeTemplate {
  public:
    NODE_KEY(std::string, mFlyInfoName);  // the path; only its start and direction are used
    NODE_KEY(int, mFlypeed, 10000);       // per second
    NODE_KEY(SkillDescType, mSpeedSkillLabelType);
    NODE_KEY(ResSkillAttrType, mSpeedSkillAttrType);
    NODE_KEY(bool, mFlySpeedExtAdd, true);  // also applies EN_ATTR_SKILLSPEED_ADD
    NODE_KEY(int, mFlyMaxDistance, 10000);
    NODE_KEY(int, mPhase, 0);  // skill phase that finds the units to hit
    // How many units it pierces.
    NODE_KEY(bool, bPenetrate, false);
    NODE_KEY(int, mBasePenetrationCount, 0);
    NODE_KEY(SkillDescType, mSkillLabelType);
    NODE_KEY(ResSkillAttrType, mSkillAttrType);
    // Which units it ignores.
    NODE_KEY(bool, mActorUnique, true);      // units that mPhase has already hit in this cast
    NODE_KEY(bool, mNodeActorUnique, true);  // the first unit hit, from then on
    NODE_KEY(std::string, mUniqueName);      // the unit of this variable
    NODE_KEY(bool, mOnlyHero, false);

    // Above 0: mOutput fires this many ms after the end of the full flight, even if the shot has
    // stopped earlier. 0: it fires when the shot stops.
    NODE_KEY(int, mEndDelayTime, 0);
    NODE_KEY(std::string, mHitActorName);
    NODE_KEY(std::string, mFirstHitActorName);
    NODE_KEY(std::string, mOutOneName);
    NODE_KEY(std::string, mFlyTargetPosName);  // receives the end point
    NODE_KEY(bool, mFlySnapGround, false);
    NODE_KEY(float, mFlyMaxSnapHeight, 0);
    NODE_KEY(uint8_t, mEffectPlayLodType, 0);
    NODE_KEY(AvatarCustomResNodeTemplates, mAvatarCustomResTemplates);

    NODE_OUTPUT(mHitOutput);       // with the list of units hit in one frame
    NODE_OUTPUT(mFirstHitOutput);  // for the first unit hit
    NODE_OUTPUT(mOutputOne);       // for each unit hit
    NODE_OUTPUT(mOutput);          // at the end
};

/// A straight shot of fixed length, which hits each unit on its path once.
class FlySearchNode final : public NodeOf<FlySearchNodeTemplate> {
  public:
    void OnStart(const VarContainer& vars) override;
    void OnFrameTick(int tick) override;
    void OnEnd() override;
    void State(StateVisitor& visit) const override;

  private:
    void ReadPenetration();
    void ExcludeNamed();
    int64_t CalcFlyTime() const;
    void FindTarget();
    void OnSearchTarget();
    void StopByPenetration();
    void FireFirstHit();
    void Finish();

    void ShowFlight();
    int ShowFlying(const std::string& path) const;
    void ShowEnd();

    SkillRuntime* m_SkillRuntime = nullptr;
    FlyInfo m_FlyInfo;
    LogicVector3 m_LogicCurPos;
    int64_t m_FlyTime = 0;  // ms, like the next
    int64_t m_TimeCounter = 0;
    bool m_bFlyFinished = false;
    bool m_bStopByNoPenetrate = false;
    int m_CurPenetrateCount = 0;
    bool m_BFirstHitOuput = false;
    ActorSet m_HitTargetList;
    ActorSet m_NodeUniqueTargetList;
    TList<BattleActor*> m_TargetList;
    int m_EffectID = 0;
    int m_TrailerEffectID = 0;
};
