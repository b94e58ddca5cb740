#pragma once

#include "battle/skills/nodes/NodeTypes.h"
#include "battle/skills/nodes/NodeUtils.h"
#include "tables/battle/Attributes.h"

class BlackHoleNodeTemplate : public BaseNodeTemplate {
  public:
    NODE_KEY(int, mPhase, 0);  // skill phase; mAttackRadius or mSerchRadius widens its area
    NODE_KEY(BlackHoleType, mBlackHoleType, BlackHoleType::FIXED_POSITION);
    NODE_KEY(int, mDuration, 0);  // ms
    NODE_KEY(SkillDescType, mSkillDurationLabelType);
    NODE_KEY(ResSkillAttrType, mSkillDurationAttrType);
    NODE_KEY(int, mAttractionStrength, 0);  // pull per second at the centre; half of it at the rim
    NODE_KEY(int, mAttractionInterVal, 0);  // ms, like all times below
    NODE_KEY(int, mOutputPosInterVal, 100);
    NODE_KEY(int, mMoveSpeed, 0);  // per second
    NODE_KEY(int, mArriveStayTime, 100);
    NODE_KEY(int, mAttackRadius, 5000);
    NODE_KEY(int, mInnerAttackRadius, 5000);
    NODE_KEY(SkillDescType, mSkillAttractionLabelType);
    NODE_KEY(ResSkillAttrType, mSkillAttractionAttrType);
    NODE_KEY(SkillDescType, mSkillMoveSpeedLabelType);
    NODE_KEY(ResSkillAttrType, mSkillMoveSpeedAttrType);
    NODE_KEY(SkillDescType, mSkillAttackRadiusLabelType);
    NODE_KEY(ResSkillAttrType, mSkillAttackRadiusAttrType);
    NODE_KEY(int, mSerchRadius, 5000);  // where a moving hole looks for its next target
    NODE_KEY(int, mHitInterVal, 0);
    NODE_KEY(bool, mImmedWork, false);
    NODE_KEY(std::string, mInputName);  // its centre: a unit or a position
    NODE_KEY(std::string, mOutName);
    NODE_KEY(uint8_t, mEffectPlayLodType, 0);
    NODE_KEY(AvatarCustomResNodeTemplates, mAvatarCustomResTemplates);

    NODE_OUTPUT(mInterValOutput);       // for each unit inside
    NODE_OUTPUT(mInnerInterValOutput);  // for each unit near its centre
    NODE_OUTPUT(mCenterPosOutput);
    NODE_OUTPUT(mEndOutput);
};

/// Pulls nearby units towards its centre. A moving hole travels from unit to unit.
class BlackHoleNode final : public NodeOf<BlackHoleNodeTemplate> {
  public:
    void OnStart(const VarContainer& vars) override;
    void OnFrameTick(int tick) override;
    void OnFlowEventMsg(FlowNodeEventType type, const FlowNodeEventParam& param,
                        FlowNodeEventOutParam& outParam) override;
    void OnEnd() override;
    void State(StateVisitor& visit) const override;

  private:
    bool IsMoving() const { return mTemplateData->mBlackHoleType == BlackHoleType::DYNAMIC_TARGET; }
    int Scaled(int value, SkillDescType kind, ResSkillAttrType attribute) const;
    void Search(int radius);
    void OnSearchTargetDoHit();
    void OnSearchTargetAttraction();
    void Pull(BattleActor* actor);
    void ReleasePulled();
    void OnSearchTargetDoMove();
    void StepMove(int tick);
    void DoMove();
    void FireCenter(const SocketOutput& output);
    void PlayEffect();
    void PlayAudio();

    SkillRuntime* m_SkillRuntime = nullptr;
    int mTimeCounter = 0;  // ms, like all times here
    int m_CurMoveTime = 0;
    int m_PreHitTime = 0;
    int m_PreAttractionTime = 0;
    int m_PreOutputPosTime = 0;
    int m_DurationAddition = 0;
    int m_MoveSpeed = 0;
    int m_AttackRadius = 0;
    int m_AttractionStrength = 0;
    bool m_bArrived = false;
    LogicVector3 m_CenterPos;
    InstHandle<BattleActor> m_TraceTarget;
    TList<BattleActor*> m_TargetList;
    ActorSet m_TargetEffectList;  // units moved by the last pull

    const AvatarCustomResNodeTemplate* m_AvatarCustomRes = nullptr;
    int m_EffectID = 0;
    int mAudio = 0;
    bool mAudioed = false;
};
