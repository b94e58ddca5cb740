#pragma once

#include "battle/skills/nodes/NodeTypes.h"
#include "battle/skills/nodes/NodeUtils.h"
#include "tables/battle/Attributes.h"

class ScatterAttackNodeTemplate : public BaseNodeTemplate {
  public:
    NODE_KEY(EScatterAttackMode, m_ScatterMode, EScatterAttackMode::FIXED_DIRECTIONAL);
    NODE_KEY(int, m_ScatterBaseNum, 0);
    NODE_KEY(SkillDescType, mSkillLabelType, SkillDescType::SKILL_DESCATTRTYPE_NONE);
    NODE_KEY(ResSkillAttrType, mSkillAttrType, ResSkillAttrType::EN_SKILLATTR_MIN);
    NODE_KEY(int, m_OffsetAngle, 0);          // 1/10000 of a degree, like all angles
    NODE_KEY(std::string, m_StartInputName);  // a position or a unit, like the next
    NODE_KEY(std::string, m_EndInputName);
    NODE_KEY(std::string, m_EndOutputName);  // receives each shot's end point or target
    NODE_KEY(std::string, mAnchor);          // without effect
    NODE_KEY(bool, mBAddDis, false);         // shots have the length mFlyMaxDis instead of 1 m
    NODE_KEY(int, mFlyMaxDis, 150000);

    // A sequence of shots
    NODE_KEY(int, mPhase, 0);        // skill phase that finds the next target
    NODE_KEY(std::string, mSName);   // the first target
    NODE_KEY(int, mDuration, 1000);  // ms
    NODE_KEY(int, mInterVal, 0);     // ms
    NODE_KEY(int, mOnceFireCount, 1);
    NODE_KEY(SkillDescType, mSkillDurationLabelType, SkillDescType::SKILL_DESCATTRTYPE_NONE);
    NODE_KEY(ResSkillAttrType, mSkillDurationAttrType, ResSkillAttrType::EN_SKILLATTR_MIN);
    NODE_KEY(bool, mBStrafe, false);  // sweeps over a fan instead of aiming at a target
    NODE_KEY(int, mStrafeOffsetAngle, 0);
    NODE_KEY(bool, mBBegainByMid, false);  // from the middle outwards, alternating between sides

    // One path straight up or down the field
    NODE_KEY(std::string, mModifyInputName);
    NODE_KEY(int, mModifyPosZ, 0);
    NODE_KEY(std::string, m_OutputStartName);
    NODE_KEY(std::string, m_OutputEndName);

    // Parallel paths
    NODE_KEY(int, mMultipleWidth, 10000);
    NODE_KEY(int, mMultiplePosX, 10000);
    NODE_KEY(int, mMultiplePosZ, 10000);
    NODE_KEY(int, mMultipleSpace, 10000);
    NODE_KEY(std::string, m_MultipleOutputStartName);
    NODE_KEY(std::string, m_MultipleOutputEndName);

    NODE_OUTPUT(mOutput);
};

/// Turns one shot into several: fires its output once for each.
class ScatterAttackNode final : public NodeOf<ScatterAttackNodeTemplate> {
  public:
    void OnStart(const VarContainer& vars) override;
    void OnFrameTick(int tick) override;
    void OnEnd() override;
    void OnFlowEventMsg(FlowNodeEventType type, const FlowNodeEventParam& param,
                        FlowNodeEventOutParam& result) override;
    void State(StateVisitor& visit) const override;

  private:
    void ShootAround();
    void ShootAtSides();
    void ShootUpTheField();
    void ShootSideBySide();
    bool BeginSequence();
    void ShootAtTarget();
    void FindTarget();
    void Strafe();

    bool ReadStart();
    bool ReadEnd();
    LogicVector3 DirectionToEnd() const;
    /// Returns the end point of a shot in direction `dir`, turned by `angle`.
    LogicVector3 EndOf(const LogicVector3& dir, int64_t angle) const;
    void GoNext(const LogicVector3& end);
    void FirePath(const std::string& startName, const std::string& endName,
                  const LogicVector3& start, const LogicVector3& end);

    SkillRuntime* m_SkillRuntime = nullptr;
    int m_Timer = 0;  // ms, like the next two
    int m_LastSerachTimer = 0;
    int m_DurationAddition = 0;
    int m_PollingIdx = 0;
    int m_ScatterNum = 0;
    int m_CurScatterNum = 0;
    InstHandle<BattleActor> m_Target;
    TList<BattleActor*> m_TargetList;
    LogicVector3 m_InputStartPos, m_InputEndPos;
};
