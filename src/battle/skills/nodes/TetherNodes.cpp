/*
 * Runs a skill's link between its caster and one unit. The start looks up both ends, fixes the
 * longest allowed distance and shows the effect. Each tick then advances a timer, fires a hit when
 * one is due, and ends the node through the timeout output or the break output. The break test
 * calls virtual methods, so the kinds of tether can differ in what counts as losing the caster or
 * the target, while the order of steps stays in the base class.
 */
#include "battle/skills/nodes/TetherNodes.h"

#include "base/StateVisitor.h"
#include "battle/actors/BattleActor.h"
#include "battle/ai/ActorAISystem.h"
#include "battle/ai/ActorAIVision.h"
#include "battle/core/BattleUtils.h"
#include "battle/skills/buffs/ActorBuffMgr.h"
#include "battle/skills/casts/SkillRuntime.h"
#include "battle/skills/display/DisplayCommands.h"
#include "battle/skills/flow/RuntimeFlow.h"
#include "battle/skills/nodes/Turning.h"
#include "foundation/LogUtils.h"
#include "tables/battle/Buffs.h"

void TetherNode::OnStart(const VarContainer& vars) {
    BaseNode::OnStart(vars);
    m_TimeCounter = m_LastHitTime = 0;
    m_TargetActor = {};
    const SkillRuntime* skill = mRunFlow->GetSkillRuntime();
    BattleActor* target = FindActor(mTemplateData->mVarName);
    if (!skill || !target) {
        SetFinished();
        return LogUtils::LogError("ShacklesNodem_TargetActorisnull:{0}", mTemplateData->mVarName);
    }
    constexpr int64_t kSlack = 10000;
    m_CasterActor = skill->GetOwner();
    m_TargetActor = target;
    // Computed once, in 64 bits because it is squared: 10000 slack + 5000 buffer + 60000 attack
    // distance gives 75000, and its square, 5,625,000,000, does not fit an int.
    const int64_t reach = kSlack + mTemplateData->mBufferLength +
                          skill->GeteSkillDataCopy()->GetAttackDistance(m_TargetActor.ins);
    m_SkillAtkDistanceSqr = reach * reach;
    // CanBegin() needs both actors set. A refusal leaves through the break output before any
    // effect is shown.
    if (!CanBegin()) return Break();
    PlayEffect();
}

void TetherNode::OnFrameTick(int tick) {
    m_TimeCounter += GetNodeTime(tick);
    if (m_TimeCounter - m_LastHitTime >= mTemplateData->mHitInterVal) {
        // Advances by the interval, not to the current time, so the remainder carries over: with
        // 200 ms and ticks of 66, hits come at 264 and 462 instead of 264 and 528.
        m_LastHitTime += mTemplateData->mHitInterVal;
        Fire(mTemplateData->mOutputFinish3);
        // The hit output can end this node, and no further output may fire then.
        if (IsEnded()) return;
    }
    if (m_TimeCounter >= mTemplateData->mTimeout) {
        SetFinished();
        return Fire(mTemplateData->mOutputFinish);
    }
    // Tested last, so a hit or timeout due in the same tick goes before a break.
    if (IsBroken()) return Break();
    if (mTemplateData->mCanTurn) UpdateTurning(tick);
}

int TetherNode::GetNodeTime(int tick) const {
    return AttackSpeedTick(m_CasterActor, tick);
}

// --- breaking ---

void TetherNode::Break() {
    SetFinished();
    Fire(mTemplateData->mOutputFinish2);
}

bool TetherNode::IsBroken() const {
    const BattleActor& caster = *m_CasterActor;
    if (!caster.IsALive() || caster.IsInDeBuff() || caster.IsInSoftBuff() || caster.IsInNetTrap() ||
        IsCasterControlled())
        return true;
    // The handle must be checked before the target is dereferenced below. The caster test above
    // may compare the target's pointer but must not follow it.
    if (!m_TargetActor.IsVaild()) return true;
    BattleActor& target = *m_TargetActor.ins;
    if (!target.IsALive() || !target.CanBeSelect() || target.IsGod() || IsTargetLost()) return true;
    const SkillDataCopy& skill = *mRunFlow->GetSkillRuntime()->GeteSkillDataCopy();
    return IsImmune(target, skill.GetSkillDamageType()) ||
           (mTemplateData->mBreakByNetTrap && target.IsInNetTrap()) ||
           BattleUtils::GetBattleActorDistanceSq(&caster, &target) > m_SkillAtkDistanceSqr;
}

bool TetherNode::IsCasterControlled() const {
    return m_CasterActor->IsInSneer() || m_CasterActor->IsMindCtrl();
}

bool TetherNode::IsTargetLost() const {
    return m_TargetActor.ins->IsInStealthByView(m_CasterActor->GetLegionType());
}

bool ContinuityAtkNode::IsCasterControlled() const {
    const BattleActor* attacked = m_CasterActor->GetAISystem()->GetActorAIVision()->GetTarget();
    return (m_CasterActor->IsInSneer() && attacked != m_TargetActor.ins) ||
           m_CasterActor->IsMindCtrl();
}

bool MindCtrlNode::CanBegin() {
    // Remembered for IsCasterControlled(): a caster that was already controlled at the start does
    // not break the tether by still being so.
    m_bInitInMindCtrl = m_CasterActor->IsMindCtrl();
    return m_TargetActor.ins->IsMindCtrl();
}

bool MindCtrlNode::IsCasterControlled() const {
    return m_CasterActor->IsInSneer() || (m_CasterActor->IsMindCtrl() && !m_bInitInMindCtrl);
}

bool MindCtrlNode::IsTargetLost() const {
    const BattleActor& target = *m_TargetActor.ins;
    // Replaces the stealth test of the base class, so a controlled unit that goes into stealth
    // stays tethered.
    return !target.IsMindCtrl() || target.GetLegionType() != m_CasterActor->GetLegionType() ||
           target.IsFlying();
}

// --- effects ---

void TetherNode::UpdateTurning(int tick) {
    const LogicVector3 dir =
        Direction(m_CasterActor->GetPosition(), m_TargetActor.ins->GetPosition());
    // Both units on the same spot give no direction, so the facing stays as it is.
    if (dir == LogicVector3()) return;
    // Built anew from the current facing on each tick, so the turn follows a moving target. At 90
    // degrees off and speed 360 the whole turn takes 250 ms, and a tick of 50 covers a fifth of
    // it.
    const Turning turning(m_CasterActor->GetFaceDir(), dir, mTemplateData->mRotateSpeed);
    FaceInSkill(*m_CasterActor, turning.At(tick));
}

void TetherNode::PlayEffect() {
    const TetherNodeTemplate& t = *mTemplateData;
    const BattleActor& target = *m_TargetActor.ins;
    EffectChainOnActorArgs chain;
    chain.effectPath = ResourcesFor(m_CasterActor->GetModelSkinID()).mEffectPath;
    if (!chain.effectPath.empty()) {
        chain.startActor = m_CasterActor->GetBattleActorExport();
        chain.startAnchor = t.mStartAnchor;
        chain.endActor = target.GetBattleActorExport();
        chain.endAnchor = t.mEndAnchor;
        chain.effectPlayLodType = t.mEffectPlayLodType;
        m_Effect = Show(chain);
    }
    if (!t.mAudioPath.empty()) m_AudioInsId = Show(AudioAt(target, t.mAudioPath));
}

void TetherNode::OnEnd() {
    StopShowing(m_Effect);
    StopShowing(m_AudioInsId);
    BaseNode::OnEnd();
}

void TetherNode::State(StateVisitor& visit) const {
    visit("m_TimeCounter", m_TimeCounter);
    visit("m_LastHitTime", m_LastHitTime);
    visit("m_TargetActor", m_TargetActor);
    visit("m_SkillAtkDistanceSqr", m_SkillAtkDistanceSqr);
}

void MindCtrlNode::State(StateVisitor& visit) const {
    TetherNode::State(visit);
    visit("m_bInitInMindCtrl", m_bInitInMindCtrl);
}
