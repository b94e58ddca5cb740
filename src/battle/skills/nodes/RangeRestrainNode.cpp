#include "battle/skills/nodes/RangeRestrainNode.h"

#include "base/StateVisitor.h"
#include "battle/actors/BattleActor.h"
#include "battle/core/Battle.h"
#include "battle/core/RangeRestrainMgr.h"
#include "battle/skills/casts/SkillRuntime.h"
#include "battle/skills/flow/RuntimeFlow.h"
#include "foundation/LogUtils.h"
#include "tables/battle/BattleTypes.h"
#include "tables/battle/SkillPhases.h"

void RangeRestrainNode::OnStart(const VarContainer& vars) {
    BaseNode::OnStart(vars);
    m_TimeCounter = 0;
    m_RangeRestrainId = -1;
    // Flows that only draw have no cast.
    const SkillRuntime* skill = mRunFlow->GetSkillRuntime();
    LogicVector3 center;
    int radius = 0;
    if (!skill || !skill->GetOwner()->IsALive() || !ReadCenter(center) || !ReadRadius(radius))
        return SetFinished();
    const LegionType held = skill->GetOwner()->GetLegionType() == LegionType::LEGION_JUSTICE
                                ? LegionType::LEGION_EVIL
                                : LegionType::LEGION_JUSTICE;
    m_Battle = skill->GetOwner()->GetBattle();
    m_RangeRestrainId = m_Battle->GetRangeRestrainMgr()->AddCircleRangeRestrain(
        center, radius, held, LegionType::LEGION_NEUTRAL);
}

/// Without the variable, or when its unit is gone, the centre is the map's origin.
bool RangeRestrainNode::ReadCenter(LogicVector3& center) const {
    const std::string& name = mTemplateData->m_InParam;
    if (const auto* place = GetNodeVar<VarPosition>(name)) {
        center = place->value;
    } else if (const auto* actor = GetNodeVar<VarBattleActor>(name)) {
        if (actor->value.IsVaild()) center = actor->value.ins->GetPosition();
    } else if (GetNodeVar(name)) {
        LogUtils::LogError("RangeRestrainNode.OnStart,varName:{0}", name);
        return false;
    }
    return true;
}

bool RangeRestrainNode::ReadRadius(int& radius) const {
    radius = mTemplateData->mCircularBlockRadio;
    if (!mTemplateData->mBUsePhaseLen) return true;
    const SkillDataCopy& skill = *mRunFlow->GetSkillRuntime()->GeteSkillDataCopy();
    const auto* phase = skill.GetSkillPhaseDescByIndex(mTemplateData->mPhaseID);
    if (phase)
        radius = phase->GetAreaParam(0);
    else
        LogUtils::LogError("RangeRestrainNode,index:{0},skillid:{1}", mTemplateData->mPhaseID,
                           skill.GetSkillID());
    return phase;
}

void RangeRestrainNode::OnFrameTick(int tick) {
    m_TimeCounter += tick;
    if (m_TimeCounter <= mTemplateData->mTimeout) return;
    SetFinished();
    Fire(mTemplateData->mOutputFinish);
}

void RangeRestrainNode::OnEnd() {
    BaseNode::OnEnd();
    if (m_RangeRestrainId >= 0)
        m_Battle->GetRangeRestrainMgr()->RemoveRangeRestrainById(m_RangeRestrainId);
    m_RangeRestrainId = -1;
}

void RangeRestrainNode::State(StateVisitor& visit) const {
    visit("m_TimeCounter", m_TimeCounter);
    visit("m_RangeRestrainId", m_RangeRestrainId);
}
