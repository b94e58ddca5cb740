/*
 * Contains two timed nodes that act on units through named outputs. The wind field searches a
 * fixed area at intervals, sorts the units found by their facing and compares them with the
 * previous search to detect who left. The mana flare does not search: an event stores one pending
 * strike, and the next tick carries it out. Both handle the work due in a tick before they test
 * the timeout, so the last tick still counts.
 */
#include "battle/skills/nodes/WindFieldNode.h"

#include "base/StateVisitor.h"
#include "battle/actors/BattleActor.h"
#include "battle/skills/buffs/ActorBuffMgr.h"
#include "battle/skills/casts/SkillRuntime.h"
#include "battle/skills/flow/RuntimeFlow.h"
#include "foundation/LogUtils.h"

void WindFieldNode::OnStart(const VarContainer& vars) {
    BaseNode::OnStart(vars);
    m_TimeCounter = m_LastCheckTime = 0;
    m_EnterRegionActorList.Clear();
    m_SkillRuntime = mRunFlow->GetSkillRuntime();
    if (!m_SkillRuntime) {
        SetFinished();
        return LogUtils::LogError("WindFieldNode m_CasterActor is null");
    }
    m_AreaCenter = m_SkillRuntime->GetOwner()->GetPosition();
    m_AreaDir = m_SkillRuntime->GetOwner()->GetFaceDir();
    // The first search comes at once, not after an interval. With an interval of 500, a timeout of
    // 1000 and ticks of 100, searches run at 0, 500 and 1000, and then the node finishes.
    OnSearchTarget();
}

void WindFieldNode::OnSearchTarget() {
    m_SkillRuntime->DoSearchTarget(
        m_AroundActorList,
        {.phaseIndex = mTemplateData->mPhase, .center = m_AreaCenter, .dir = m_AreaDir});
    // The sign of the dot product tells along from against. A unit facing exactly across the field
    // gives 0 and fires neither output.
    const auto fireFacing = [this](int sign, const SocketOutput& output) {
        for (BattleActor* actor : m_AroundActorList)
            if (LogicVector3::DotD4(m_AreaDir, actor->GetFaceDir()) * sign > 0)
                FireOne(actor, mTemplateData->mOutOneName, output);
    };
    fireFacing(1, mTemplateData->mOutputSame);
    fireFacing(-1, mTemplateData->mOutputOpposite);
    // Who is inside is tracked only when the exit output is linked, as nothing else here uses that
    // list.
    if (!IsEnded() && mTemplateData->mOutputExitField.IsLinked()) FireExited();
}

void WindFieldNode::FireExited() {
    m_ExitedActorList.Clear();
    const TList<BattleActor*>& previous = m_EnterRegionActorList.GetExisting();
    m_EnterRegionActorList.Clear();
    for (BattleActor* actor : previous)  // keeps the order of arrival
        if (m_AroundActorList.Contains(actor))
            m_EnterRegionActorList.Add(actor);
        else
            m_ExitedActorList.Add(actor);
    // Appends the newcomers behind those that stayed. With A, B, C before and C, D, B found now, A
    // has left and the new order is B, C, D. The set is up to date before the exit output fires.
    for (BattleActor* actor : m_AroundActorList) m_EnterRegionActorList.Add(actor);
    FireEach(m_ExitedActorList, mTemplateData->mOutOneName, mTemplateData->mOutputExitField);
}

void WindFieldNode::OnFrameTick(int tick) {
    m_TimeCounter += tick;
    if (m_TimeCounter - m_LastCheckTime >= mTemplateData->mCheckInterval) {
        // Keeps the searches on multiples of the interval, with at most one per tick.
        m_LastCheckTime += mTemplateData->mCheckInterval;
        OnSearchTarget();
    }
    // The outputs of the search may have ended the node already.
    if (IsEnded() || m_TimeCounter < mTemplateData->mTimeout) return;
    SetFinished();
    Fire(mTemplateData->mOutputFinish);
}

void WindFieldNode::OnEnd() {
    m_AroundActorList.Clear();
    m_ExitedActorList.Clear();
    BaseNode::OnEnd();
}

void WindFieldNode::State(StateVisitor& visit) const {
    visit("m_TimeCounter", m_TimeCounter);
    visit("m_LastCheckTime", m_LastCheckTime);
    visit("m_AreaCenter", m_AreaCenter);
    visit("m_AreaDir", m_AreaDir);
    visit("m_EnterRegionActorList", m_EnterRegionActorList);
}

void ManaFlareNode::OnStart(const VarContainer& vars) {
    BaseNode::OnStart(vars);
    m_TimeCounter = m_LastHitTime = m_HitDmg = 0;
    m_bFindTarget = false;
    m_TargetActor = {};
    const SkillRuntime* skill = mRunFlow->GetSkillRuntime();
    if (!skill) {
        SetFinished();
        return LogUtils::LogError("ManaFlareNode skillruntime 不存在!!");
    }
    m_CasterActor = skill->GetOwner();
}

void ManaFlareNode::OnFlowEventMsg(FlowNodeEventType type, const FlowNodeEventParam& param) {
    if (type != FlowNodeEventType::FLOWNODEEVENT_BUFFEFFECTFEEDBACK || m_bFindTarget) return;
    // The first strike needs no waiting. After one at 1000 with an interval of 500, a report at
    // 1499 is dropped and one at 1500 is accepted.
    const bool isTooEarly =
        m_LastHitTime > 0 && m_TimeCounter - m_LastHitTime < mTemplateData->mHitInterVal;
    if (isTooEarly || param.param1 < 1 || !param.targetActor || !CanHit(*param.targetActor)) return;
    // Blocks further reports until the next tick, so the first acceptable one wins and the others
    // are lost, not queued.
    m_bFindTarget = true;
    m_TargetActor = param.targetActor;
    // With a coefficient of 5000, a reported 200 becomes 100.
    m_HitDmg =
        MathUtils::Mul(param.param1, param.targetActor->IsHero() ? mTemplateData->mHeroDmgCoef
                                                                 : mTemplateData->mOtherDmgCoef);
}

bool ManaFlareNode::CanHit(BattleActor& actor) const {
    if (actor.IsHero() && !mTemplateData->mbHitHero) return false;
    const int buffGroup = mTemplateData->mRepetitionBuffId;
    // Group 0 means no condition. Otherwise the caster must still exist, since the buff has to
    // come from it and not from another unit.
    return buffGroup == 0 || (m_CasterActor.IsVaild() &&
                              actor.GetBuffMgr()->GetBuffByGroupID(buffGroup, m_CasterActor.ins));
}

void ManaFlareNode::OnFrameTick(int tick) {
    m_TimeCounter += tick;
    // Cleared before the output fires, so a report that arrives during the strike is not wiped out
    // afterwards.
    if (std::exchange(m_bFindTarget, false)) {
        // Set before firing, so reports caused by this strike already fall under the interval. It
        // is also set when the target has died meanwhile and nothing fires.
        m_LastHitTime = m_TimeCounter;
        if (m_TargetActor.IsALive()) {
            // Must precede the output, whose nodes can read the damage from this variable.
            m_VarContainer.SetVar(VarName::skillflowdmg, VarInt::Create(m_HitDmg));
            FireNamed(m_TargetActor.ins, mTemplateData->mOutOneName, mTemplateData->mOutputOne);
        }
    }
    if (IsEnded() || m_TimeCounter < mTemplateData->mTimeout) return;
    SetFinished();
    Fire(mTemplateData->mOutputFinish);
}

void ManaFlareNode::State(StateVisitor& visit) const {
    visit("m_TimeCounter", m_TimeCounter);
    visit("m_LastHitTime", m_LastHitTime);
    visit("m_CasterActor", m_CasterActor);
    // A strike can be pending between two ticks, so its flag, target and damage belong to the
    // state.
    visit("m_bFindTarget", m_bFindTarget);
    visit("m_TargetActor", m_TargetActor);
    visit("m_HitDmg", m_HitDmg);
}
