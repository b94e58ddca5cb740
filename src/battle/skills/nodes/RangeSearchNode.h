#pragma once

#include "battle/skills/nodes/NodeUtils.h"
#include "tables/battle/Attributes.h"

class RangeSearchNodeTemplate : public BaseNodeTemplate {
  public:
    NODE_KEY(int, mPhaseId, 0);
    NODE_KEY(bool, mBIncludeInnerRing, false);  // reports units in the inner ring separately
    NODE_KEY(int, mInnerRingRadius, 0);
    NODE_KEY(std::string, mInnerRingOutListName);
    NODE_KEY(std::string, mInnerRingOutOneName);
    NODE_KEY(std::string, mCenterPosName);  // a position or a unit; empty: the attacker
    NODE_KEY(std::string, mTargetName);     // empty: "target"
    NODE_KEY(std::string, m_InDirParam);    // a VarPosition that holds the direction
    NODE_KEY(std::string, mOutListName);
    NODE_KEY(std::string, mOutOneName);
    NODE_KEY(bool, mActorUnique, true);           // reports each unit only once
    NODE_KEY(bool, mBContainInputTarget, false);  // includes the unit at its centre
    // With mOutputOneInterval: how many searches. Otherwise: how many units mBDynamicTrajectory
    // chooses, and how many are enough for mBfallbackTarget.
    NODE_KEY(int, mBaseCnt, 0);
    NODE_KEY(bool, mTargetRadius, true);         // adds the target's radius to the area
    NODE_KEY(bool, mBDynamicTrajectory, false);  // adds an attribute to mBaseCnt
    NODE_KEY(int, mOutputOneInterval, 0);        // ms between searches; 0: one search
    NODE_KEY(SkillDescType, mSkillLabelType, SkillDescType::SKILL_DESCATTRTYPE_NONE);
    NODE_KEY(ResSkillAttrType, mSkillAttrType, ResSkillAttrType::EN_SKILLATTR_MIN);
    NODE_KEY(bool, mBfallbackTarget, false);  // adds the target when too few units are found
    NODE_KEY(SkillDescType, mRangeSkillLabelType, SkillDescType::SKILL_DESCATTRTYPE_NONE);
    NODE_KEY(ResSkillAttrType, mRangeSkillAttrType, ResSkillAttrType::EN_SKILLATTR_MIN);

    NODE_OUTPUT(mOutput);                // with the list of units, without the inner ring
    NODE_OUTPUT(mOutputOne);             // for each chosen unit
    NODE_OUTPUT(mInnerRingOutput);       // with the list of units in the inner ring
    NODE_OUTPUT(mInnerRingOutputOne);    // for each chosen unit in the inner ring
    NODE_OUTPUT(mInnerAndOutOutputOne);  // for each chosen unit, inside or outside
};

/// Finds the units in a phase's area, once or at intervals. Passes them on as a list, or one by
/// one, chosen at random.
class RangeSearchNode final : public NodeOf<RangeSearchNodeTemplate> {
  public:
    void OnStart(const VarContainer& vars) override;
    void OnFrameTick(int tick) override;
    void State(StateVisitor& visit) const override;

  private:
    void ReadTarget();
    int RangeCoefficient() const;
    void Search(bool withLists);
    void SeparateInnerRing();
    void FireLists();
    void FireSingleTargets();
    void Retarget(BattleActor* actor);
    bool IsRepeated() const { return mTemplateData->mOutputOneInterval != 0; }

    SkillRuntime* m_SkillRuntime = nullptr;
    TList<BattleActor*> m_TargetList;
    TList<BattleActor*> m_InnerRingTargetList;
    TList<BattleActor*> m_RandList;
    ActorSet m_UniqueList;
    InstHandle<BattleActor> m_Target;
    LogicVector3 m_CenterPos;
    LogicVector3 m_Dir;
    int m_OffsetRadius = 0;
    int rangeCoefficient = 0;
    int m_IntervalExecutionCount = 0;
    int m_TimeCounter = 0;  // ms
    int m_PreHitTime = 0;
};

class OutRingRangeSearchNodeTemplate : public BaseNodeTemplate {
  public:
    NODE_KEY(int, mPhaseId, 0);
    NODE_KEY(int, mInRingRadius, 0);  // nearer units are ignored
    NODE_KEY(std::string, mCenterPosName);
    NODE_KEY(std::string, mOutListName);
    NODE_KEY(std::string, mOutOneName);

    NODE_OUTPUT(mOutput);
    NODE_OUTPUT(mOutputOne);
};

/// Finds, once, the units in a phase's area that stand outside an inner ring.
class OutRingRangeSearchNode final : public NodeOf<OutRingRangeSearchNodeTemplate> {
  public:
    void OnStart(const VarContainer& vars) override;
    void State(StateVisitor&) const override {}

  private:
    TList<BattleActor*> m_TargetList;
};
