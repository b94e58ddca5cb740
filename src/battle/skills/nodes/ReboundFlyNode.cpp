/*
 * Times a chain of hits by the clock, without tracking a moving object. FlyToTarget works out how
 * long a flight lasts, OnFrameTick waits for that time to pass, and OnArrival fires the hit and
 * asks FindNext for the next unit, which leads back to FlyToTarget. m_HitTargetList grows through
 * the whole chain, so no unit is chosen twice. When the chain breaks off, the node stays idle
 * until its timeout fires the finish output.
 */
#include "battle/skills/nodes/ReboundFlyNode.h"

#include "base/StateVisitor.h"
#include "battle/actors/BattleActor.h"
#include "battle/actors/BattleActorUtils.h"
#include "battle/core/BattleDisplayUtils.h"
#include "battle/core/BattleUtils.h"
#include "battle/skills/casts/SkillRuntime.h"
#include "battle/skills/display/DisplayCommands.h"
#include "battle/skills/flow/RuntimeFlow.h"
#include "foundation/LogUtils.h"
#include "tables/battle/SkillTypes.h"
#include "tables/lobby/LevelOfDetail.h"

void ReboundFlyNode::OnStart(const VarContainer& vars) {
    BaseNode::OnStart(vars);
    m_TimeCounter = m_HitCnt = m_EffectID = 0;
    m_IsFlying = false;
    m_HitTargetList.Clear();
    m_TrailerEffectIDs.Clear();
    m_SkillRuntime = mRunFlow->GetSkillRuntime();
    BattleActor* first = FindActor(mTemplateData->mFirstName);
    if (!m_SkillRuntime || !first) {
        SetFinished();
        return LogUtils::LogError("ReboundFlyNode target is null!");
    }
    // The caster counts as the unit before the first target, so the first flight is measured and
    // shown from it.
    m_LastTargetActor = m_SkillRuntime->GetOwner();
    m_LastPos = m_LastTargetActor.ins->GetPosition();
    UpdateVisibility(LODEffectType::LODEFFECTTYPE_ATTACKEFFECT_FLY, first);
    FlyToTarget(first);
}

void ReboundFlyNode::FlyToTarget(BattleActor* target) {
    ++m_HitCnt;
    m_IsFlying = true;
    // A flight starts at the tick that noticed the last arrival. With ticks of 50 ms, a flight of
    // 120 ms arrives at 150, and the next one starts at 150, not at 120.
    m_StartTime = m_TimeCounter;
    m_NeedTime = FlyTime(BattleUtils::GetPositionDistance(m_LastPos, target->GetPosition()),
                         mTemplateData->mFlySpeed);
    m_HitTargetList.Add(target);
    // Must come before the two assignments below: ShowHop still reads the unit of departure from
    // m_LastTargetActor.
    if (m_LODVisiable) ShowHop(*target);
    m_LastTargetActor = target;
    m_LastPos = target->GetPosition();
}

void ReboundFlyNode::OnFrameTick(int tick) {
    m_TimeCounter += tick;
    // Tested before arrival, so a flight that is due in the same tick no longer hits.
    if (m_TimeCounter > mTemplateData->mTimeout) {
        SetFinished();
        return Fire(mTemplateData->mOutputFinish);
    }
    if (m_IsFlying && m_TimeCounter - m_StartTime >= m_NeedTime) OnArrival();
}

void ReboundFlyNode::OnArrival() {
    m_IsFlying = false;
    if (mTemplateData->mOutputHitOne.IsLinked()) {
        m_VarContainer.SetVar(mTemplateData->mHitTargetName,
                              VarBattleActor::Create(m_LastTargetActor));
        Fire(mTemplateData->mOutputHitOne);
        if (IsEnded()) return;
    }
    // m_HitCnt counts flights begun. With mDoTimes 3, the arrivals at counts 1 and 2 look for
    // another unit, and the third stops the effect.
    if (m_HitCnt < mTemplateData->mDoTimes)
        if (BattleActor* next = FindNext()) return FlyToTarget(next);
    StopShowing(m_EffectID);
}

/// Returns null when there are no targets left.
BattleActor* ReboundFlyNode::FindNext() {
    // If the last unit is gone, the search uses the position stored when the flight began and an
    // empty direction. Otherwise it uses where the unit stands now.
    LogicVector3 dir;
    if (m_LastTargetActor.IsVaild()) {
        m_LastPos = m_LastTargetActor.ins->GetPosition();
        dir = m_LastTargetActor.ins->GetFaceDir();
    }
    m_SkillRuntime->DoSearchTarget(
        m_TargetList, {.phaseIndex = mTemplateData->mPhase, .center = m_LastPos, .dir = dir});
    m_TargetList.Sort(BattleActorUtils::CompareFunc_Distance(m_LastPos));
    const SkillDmgType damage = m_SkillRuntime->GeteSkillDataCopy()->GetSkillDamageType();
    for (BattleActor* actor : m_TargetList)
        if (!IsImmune(*actor, damage) && !m_HitTargetList.Contains(actor)) return actor;
    return nullptr;
}

// --- effects ---

void ReboundFlyNode::ShowHop(const BattleActor& target) {
    const ReboundFlyNodeTemplate& t = *mTemplateData;
    const AvatarCustomResNodeTemplate& skin = ResourcesFor(mRunFlow->GetCasterModelSkinID());
    const bool isFirst = m_HitCnt == 1;
    ReboundBulletArgs flight;
    if (m_LastTargetActor.IsVaild())
        flight.startActor = m_LastTargetActor.ins->GetBattleActorExport();
    flight.startAnchor = isFirst ? t.mAnchor : t.mEndAnchor;
    flight.endActor = target.GetBattleActorExport();
    flight.endAnchor = t.mEndAnchor;
    flight.flytime = static_cast<int>(m_NeedTime);
    flight.effectPlayLodType = t.mEffectPlayLodType;
    // Only the first flight creates the main effect. Later flights send the same effect on by its
    // id, while each flight gets a trailer effect of its own.
    if (isFirst && !skin.mEffectPath.empty()) {
        flight.effectPath = skin.mEffectPath;
        m_EffectID = Show(flight);
    } else if (m_EffectID > 0) {
        BattleDisplayUtils::GetBattleDispayEvent().SendDisplayFlowParam_ReboundNode(
            m_EffectID, flight.startActor, flight.endActor, flight.flytime);
    }
    if (skin.mTrailerEffectPath.empty()) return;
    flight.effectPath = skin.mTrailerEffectPath;
    m_TrailerEffectIDs.Add(Show(flight));
}

void ReboundFlyNode::OnEnd() {
    StopShowing(m_EffectID);
    for (int& trailer : m_TrailerEffectIDs) StopShowing(trailer);
    m_TrailerEffectIDs.Clear();
    m_TargetList.Clear();
    BaseNode::OnEnd();
}

void ReboundFlyNode::State(StateVisitor& visit) const {
    visit("m_TimeCounter", m_TimeCounter);
    visit("m_HitCnt", m_HitCnt);
    visit("m_LastTargetActor", m_LastTargetActor);
    visit("m_LastPos", m_LastPos);
    visit("m_IsFlying", m_IsFlying);
    visit("m_StartTime", m_StartTime);
    visit("m_NeedTime", m_NeedTime);
    visit("m_HitTargetList", m_HitTargetList);
}
