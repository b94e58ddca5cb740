/*
 * Plays one attack as a timeline: effect, sound, end of the before-roll, hit, end of the attack
 * and end of the node. The functions ending in Time() say when a step is due, and both
 * OnFrameTick() and GetIdleTime() use them, so a new step must be added to both. The skill runtime
 * is told about the before-roll and the end of the attack, and OnEnd() makes up for what is still
 * open when the attack is cut short.
 */
#include "battle/skills/nodes/AttackNode.h"

#include <algorithm>
#include <limits>

#include "base/StateVisitor.h"
#include "battle/actors/BattleActor.h"
#include "battle/core/BattleDisplayUtils.h"
#include "battle/skills/casts/SkillRuntime.h"
#include "battle/skills/display/DisplayCommands.h"
#include "battle/skills/flow/RuntimeFlow.h"
#include "battle/skills/nodes/NodeUtils.h"
#include "foundation/LogUtils.h"
#include "tables/lobby/LevelOfDetail.h"

void AttackNode::OnStart(const VarContainer& vars) {
    BaseNode::OnStart(vars);
    mTimeCounter = mAttackTime = mFinishTime = m_DurationAddition = 0;
    mQianyao = mHit = mAttackFinished = mFinished = false;
    mEffected = mAudioed = false;
    mSpeed = mRunFlow->GetAttackSpeed();
    mSkillRuntime = mRunFlow->GetSkillRuntime();
    if (!mSkillRuntime) {
        SetFinished();
        LogUtils::LogError("AttackNode skillRuntime 为空!");
        return;
    }
    const BattleActor& attacker = *mSkillRuntime->GetOwner();
    // Must precede the first output, so that the nodes it starts can read where the attack began.
    mRunFlow->GetFlowVarContainer().SetVar(VarName::attPos,
                                           VarPosition::Create(attacker.GetPosition()));
    CalcDurationTime();
    Fire(mTemplateData->mOutputStart);
    if (!IsEnded()) ShowAttack();
}

void AttackNode::ShowAttack() {
    const BattleActor& attacker = *mSkillRuntime->GetOwner();
    UpdateVisibility(LODEffectType::LODEFFECTTYPE_ATTACKEFFECT_NEAR, mRunFlow->GetCaster());
    // EffectTime() and AudioTime() read this in each tick, so it is needed even if the attack is
    // not visible.
    m_AvatarCustomRes = &ResourcesFor(attacker.GetModelSkinID());
    ActorAnimationArgs animation;
    animation.actorExport = attacker.GetBattleActorExport();
    animation.animName = mTemplateData->mAnimName;
    mAnimId = Show(animation);
    SkillDurationChange(true, false);
}

// When the steps of the attack are due, in the node's time; kNever once done. Invisible effects
// count as well: the battle's state must not depend on the display.

constexpr int kNever = std::numeric_limits<int>::max();

int AttackNode::EffectTime() const {
    return mEffected ? kNever : m_AvatarCustomRes->mEffectDelay;
}

int AttackNode::AudioTime() const {
    return mAudioed ? kNever : m_AvatarCustomRes->mAudioDelay;
}

int AttackNode::QianyaoTime() const {
    const SkillDataCopy& skill = *mSkillRuntime->GeteSkillDataCopy();
    // A skill with a dynamic roll has no before-roll step here, so its output does not fire
    // either.
    return mQianyao || skill.IsDynamicSkillRollType() ? kNever : skill.GetSkillBeforeRollTime();
}

int AttackNode::HitTime() const {
    return mHit ? kNever : mTemplateData->mHitTime;
}

int AttackNode::AttackEndTime() const {
    return mAttackFinished ? kNever : mAttackTime;
}

void AttackNode::OnFrameTick(int tick) {
    // The durations depend on attributes here, which can change while the attack runs.
    if (IsStretched()) CalcDurationTime();
    // The fraction is dropped in each tick: at speed 15000, 33 ms count as 49, so two ticks give
    // 98 while a single one of 66 ms would give 99.
    mTimeCounter += static_cast<int>(static_cast<int64_t>(mSpeed) * tick / 10000);
    if (mTimeCounter >= EffectTime()) PlayEffect();
    if (mTimeCounter >= AudioTime()) PlayAudio();
    if (mTimeCounter >= QianyaoTime()) {
        // Set before anything is called. The step then happens once, and if the call ends the
        // node, OnEnd() already knows that the before-roll is over.
        mQianyao = true;
        if (mSkillRuntime->GeteSkillDataCopy()->IsNeedQianyao()) mSkillRuntime->OnFinishQianyao();
        if (IsEnded()) return;
        Fire(mTemplateData->mOutputQianyao);
        if (IsEnded()) return;
    }
    // A long tick can pass several steps. They still run in this order: from 190 to 310 ms, a
    // before-roll ending at 200 comes before a hit at 300.
    if (mTimeCounter >= HitTime()) {
        mHit = true;
        Fire(mTemplateData->mOutputHit);
        if (IsEnded()) return;
    }
    if (mTimeCounter >= AttackEndTime()) {
        // Keeps OnEnd() from reporting the end again. There the argument is true, for an attack
        // whose end was not reached.
        mAttackFinished = true;
        mSkillRuntime->OnFinishAfterRollEnd(false);
        if (IsEnded()) return;
        SkillDurationChange(false, true);
    }
    if (mTimeCounter < mFinishTime) return;
    // Set only when the time has run out. OnEnd() takes any other end for a break.
    mFinished = true;
    SetFinished();
}

int AttackNode::GetIdleTime() const {
    // Attributes may change in any frame, and at other speeds each frame is rounded separately.
    if (IsStretched() || mSpeed != 10000) return 0;
    // Time until the next open step: at 120 ms, with a hit at 300 and the finish at 900, this is
    // 180. Steps already done are kNever and drop out, and mFinishTime keeps the minimum finite.
    return std::min({EffectTime(), AudioTime(), QianyaoTime(), HitTime(), AttackEndTime(),
                     mFinishTime}) -
           mTimeCounter;
}

void AttackNode::PlayEffect() {
    // Set even if nothing is shown, or the step would stay due and the idle time would not rise
    // above 0.
    mEffected = true;
    if (!m_LODVisiable) return;
    EffectOnActorArgs effect;
    effect.actorExport = mSkillRuntime->GetOwner()->GetBattleActorExport();
    effect.effectPath = m_AvatarCustomRes->mEffectPath;
    effect.one_nodeInfo = mTemplateData->GetOnePointNodeInfo(*this);
    effect.materialPath = m_AvatarCustomRes->mMaterialPath;
    effect.effectPlayLodType = mTemplateData->mEffectPlayLodType;
    effect.lodEffectType = LODEffectType::LODEFFECTTYPE_ATTACKEFFECT_NEAR;
    mEffect = Show(effect);
}

void AttackNode::PlayAudio() {
    mAudioed = true;
    if (m_LODVisiable)
        mAudio = ShowAudio(*m_AvatarCustomRes, mTemplateData->GetOnePointNodeInfo(*this));
}

void AttackNode::OnFlowEventMsg(FlowNodeEventType type, const FlowNodeEventParam& param) {
    // Nodes are matched by name, so each running attack with this name finishes. mFinished stays
    // false, so the attack counts as broken off.
    if (type == FlowNodeEventType::FLOWNODEEVENT_FINISHNODE &&
        param.templateNodeName == mTemplateData->mNodeName)
        SetFinished();
}

void AttackNode::OnEnd() {
    // Null if OnStart() found no skill runtime. Nothing was begun then, so nothing is reported and
    // no output fires.
    if (mSkillRuntime) {
        SkillDurationChange(false, true);
        // The argument tells whether the break came before the end of the before-roll.
        if (!mFinished) mSkillRuntime->OnAttackBreakSkill(!mQianyao);
        if (!mAttackFinished) mSkillRuntime->OnFinishAfterRollEnd(true);
        mSkillRuntime->OnSkillDone();
        StopShowing(mAudio);
        StopShowing(mEffect);
        StopShowing(mAnimId);
        // A broken attack fires both outputs, this one first. A completed one fires only
        // mOutputFinish.
        if (!mFinished) Fire(mTemplateData->mOutputBreaken);
        Fire(mTemplateData->mOutputFinish);
        mSkillRuntime = nullptr;
    }
    BaseNode::OnEnd();
}

void AttackNode::ChangeSkillDuration(int addition) {
    // Additions do not add up, the largest one counts: 200 followed by 150 stays 200.
    m_DurationAddition = std::max(m_DurationAddition, addition);
    CalcDurationTime();
}

bool AttackNode::IsStretched() const {
    return mTemplateData->mSkillDurationLabelType != SkillDescType::SKILL_DESCATTRTYPE_NONE;
}

void AttackNode::CalcDurationTime() {
    const int before = mFinishTime;
    const auto stretched = [this](int ms) {
        // The addition is put on top and is not stretched itself: 1000 ms stretched to 1200, with
        // an addition of 200, gives 1400.
        return m_DurationAddition + StretchedDuration(*mRunFlow, ms,
                                                      mTemplateData->mSkillDurationLabelType,
                                                      mTemplateData->mSkillDurationAttrType);
    };
    mAttackTime = stretched(mSkillRuntime->GeteSkillDataCopy()->GetSkillAtkTime());
    mFinishTime = stretched(mTemplateData->mFinishTime);
    // A stretched attack comes here in every tick, so the display is told only when the finish
    // time has changed.
    if (mFinishTime != before) SkillDurationChange(false, false);
}

void AttackNode::SkillDurationChange(bool bStartCast, bool bEnd) const {
    const SkillDataCopy& skill = *mSkillRuntime->GeteSkillDataCopy();
    if (!skill.IsNeedQianyao()) return;
    // The display gets the shorter of the two times: 700 for a finish at 900 and an attack time of
    // 700.
    BattleDisplayUtils::GetBattleDispayEvent().OnSkillDurationChange(
        skill.GetSkillID(), std::min(mFinishTime, mAttackTime), bStartCast, bEnd);
}

// Effect, sound and animation are left out as parts of the display. mSpeed is a copy of the flow's
// speed, which the flow's own State() visits.
void AttackNode::State(StateVisitor& visit) const {
    visit("mTimeCounter", mTimeCounter);
    visit("mQianyao", mQianyao);
    visit("mHit", mHit);
    visit("mAttackFinished", mAttackFinished);
    visit("mFinished", mFinished);
    visit("mAttackTime", mAttackTime);
    visit("mFinishTime", mFinishTime);
    visit("m_DurationAddition", m_DurationAddition);
}
