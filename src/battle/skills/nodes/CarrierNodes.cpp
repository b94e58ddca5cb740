/*
 * Lets the caster take units of its group on board and set them down again. The loading node scans
 * the group when it starts and then at intervals until its timeout, while the unloading node does
 * all its work in OnStart. Both fire outputs around the actual loading or unloading, and since an
 * output can end the node, they check IsEnded before going on.
 */
#include "battle/skills/nodes/CarrierNodes.h"

#include "base/StateVisitor.h"
#include "battle/actors/BattleActor.h"
#include "battle/actors/teams/BattleTeamGroup.h"
#include "battle/core/BattleUtils.h"
#include "battle/skills/flow/RuntimeFlow.h"
#include "foundation/LogUtils.h"

void CarrierLoadActorNode::OnStart(const VarContainer& vars) {
    BaseNode::OnStart(vars);
    m_LODVisiable = true;
    m_TimeCounter = m_LastHitTime = 0;
    m_CasterActor = mRunFlow->GetCaster();
    if (!m_CasterActor.ins) return SetFinished();
    Load();
}

void CarrierLoadActorNode::Load() {
    BattleActor* carrier = m_CasterActor.ins;
    BattleTeamGroup* group = carrier->GetBattleTeamGroup();
    if (!group) {
        SetFinished();
        return LogUtils::LogError("CarrierActorNodeteamgroupisnull,resid:{0}", carrier->GetResID());
    }
    // Copied, as the group rebuilds its list at every call, which an output may trigger.
    m_Members.Clear();
    for (BattleActor* actor : group->GetActorList()) m_Members.Add(actor);
    const std::string& name = mTemplateData->mOutOneName;
    for (int i = 0; i < m_Members.Count() && !IsEnded(); ++i) {
        BattleActor* actor = m_Members[i];
        // Tested only when the unit's turn comes, so that changes made by an earlier output count.
        // Units loaded by an earlier scan drop out here, too.
        if (!IsNear(*actor)) continue;
        FireNamed(actor, name, mTemplateData->mOutputFinish1);
        if (IsEnded()) return;
        carrier->OnLoadCarryActor(actor);
        FireNamed(actor, name, mTemplateData->mOutputFinish2);
    }
}

bool CarrierLoadActorNode::IsNear(const BattleActor& actor) const {
    // Widened before squaring: a range of 50000 gives 2500000000, too much for 32 bits. The
    // comparison is strict, so range 0 loads nobody.
    const int64_t range = mTemplateData->mCarrierRange;
    return &actor != m_CasterActor.ins && !actor.IsInCarrier() && !actor.IsFlying() &&
           BattleUtils::GetBattleActorDistanceSq(&actor, m_CasterActor.ins) < range * range;
}

void CarrierLoadActorNode::OnFrameTick(int tick) {
    m_TimeCounter += tick;
    // A dead caster ends the node without firing mOutputFinish.
    if (!m_CasterActor.IsALive()) return SetFinished();
    if (m_TimeCounter - m_LastHitTime >= mTemplateData->mHitInterVal) {
        Load();
        // Advances by the interval, not to the current time, so a late frame does not delay later
        // loads. With an interval of 100 and ticks of 66, loads come at 132 and 264, and this
        // holds 100, then 200. A frame loads at most once, however long it was.
        m_LastHitTime += mTemplateData->mHitInterVal;
    }
    if (IsEnded() || m_TimeCounter < mTemplateData->mTimeout) return;
    SetFinished();
    Fire(mTemplateData->mOutputFinish);
}

void CarrierLoadActorNode::OnEnd() {
    m_CasterActor = {};
    BaseNode::OnEnd();
}

void CarrierLoadActorNode::State(StateVisitor& visit) const {
    visit("m_TimeCounter", m_TimeCounter);
    visit("m_LastHitTime", m_LastHitTime);
}

void CarrierUnLoadActorNode::OnStart(const VarContainer& vars) {
    BaseNode::OnStart(vars);
    m_LODVisiable = true;
    SetFinished();
    BattleActor* carrier = mRunFlow->GetCaster();
    const auto* target = GetNodeVar<VarBattleActor>(mTemplateData->mVarName);
    const auto* posVar = GetNodeVar<VarPosition>(mTemplateData->mVarName);
    if (!carrier || (!target && !posVar))
        return LogUtils::LogError("CarrierUnLoadActorNodemVarNameisnull:{0}",
                                  mTemplateData->mVarName);
    LogicVector3 position = carrier->GetPosition();
    if (posVar) position = posVar->value;
    // A valid unit takes precedence. If the unit is gone, the carrier's own position remains, so
    // its load is still set down.
    if (target && target->value.IsVaild()) position = target->value.ins->GetPosition();

    m_Carried.Clear();
    for (BattleActor* actor : carrier->GetCarrayActor()) m_Carried.Add(actor);
    // Fired while the units are still on board. If this ends the node, they are not unloaded here.
    FireNamed(m_Carried, mTemplateData->mOutOneName, mTemplateData->mOutputFinish2);
    if (IsEnded()) return;
    carrier->OnUnLoadCarryAllActor(position);
    Fire(mTemplateData->mOutputFinish);
}
