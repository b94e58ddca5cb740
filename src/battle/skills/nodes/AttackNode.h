#pragma once

#include "battle/skills/flow/BaseNode.h"
#include "tables/battle/Attributes.h"

class AttackNodeTemplate : public OnePointNode {
  public:
    NODE_KEY(std::string, mAnimName);
    NODE_KEY(std::string, mFaceToName);  // without effect
    NODE_KEY(int, mHitTime, 0);          // ms; not lengthened by attributes
    NODE_KEY(int, mFinishTime, 0);       // ms
    // The attribute of the caster's skills that lengthens the attack.
    NODE_KEY(SkillDescType, mSkillDurationLabelType, SkillDescType::SKILL_DESCATTRTYPE_NONE);
    NODE_KEY(ResSkillAttrType, mSkillDurationAttrType, ResSkillAttrType::EN_SKILLATTR_MIN);
    NODE_KEY(uint8_t, mEffectPlayLodType, 0);
    NODE_KEY(AvatarCustomResNodeTemplates, mAvatarCustomResTemplates);

    NODE_OUTPUT(mOutputStart);
    NODE_OUTPUT(mOutputQianyao);  // the fore-swing is over
    NODE_OUTPUT(mOutputHit);
    NODE_OUTPUT(mOutputFinish);
    NODE_OUTPUT(mOutputBreaken);
};

/// Times an attack, at the flow's speed. Fires outputs when the fore-swing ends and when the hit is
/// due, and tells the cast when the caster is free again.
class AttackNode final : public NodeOf<AttackNodeTemplate> {
  public:
    using BaseNode::OnFlowEventMsg;

    void OnStart(const VarContainer& vars) override;
    void OnFrameTick(int tick) override;
    int GetIdleTime() const override;
    void OnEnd() override;
    /// FLOWNODEEVENT_FINISHNODE with this node's tag interrupts the attack.
    void OnFlowEventMsg(FlowNodeEventType type, const FlowNodeEventParam& param) override;
    void State(StateVisitor& visit) const override;

    /// Lengthens the running attack. Of several additions only the largest counts.
    void ChangeSkillDuration(int addition);

  private:
    int EffectTime() const;
    int AudioTime() const;
    int QianyaoTime() const;
    int HitTime() const;
    int AttackEndTime() const;
    bool IsStretched() const;
    void CalcDurationTime();
    /// Tells the display how long the skill lasts, if it has a fore-swing.
    void SkillDurationChange(bool bStartCast, bool bEnd) const;
    void ShowAttack();
    void PlayEffect();
    void PlayAudio();

    int mTimeCounter = 0;  // ms at the flow's speed
    bool mQianyao = false;
    bool mHit = false;
    bool mAttackFinished = false;
    bool mFinished = false;
    SkillRuntime* mSkillRuntime = nullptr;
    int mAttackTime = 0;  // ms, with the current lengthening
    int mFinishTime = 0;
    int m_DurationAddition = 0;

    const AvatarCustomResNodeTemplate* m_AvatarCustomRes = nullptr;
    bool mEffected = false;
    bool mAudioed = false;
    int mEffect = 0;
    int mAudio = 0;
    int mAnimId = 0;
};
