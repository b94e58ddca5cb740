/*
 * Registers a circle with the battle's RangeRestrainMgr for a limited time. OnStart works out
 * centre, radius and the legion concerned, and keeps the id it gets; OnFrameTick only counts the
 * time, and OnEnd takes the circle away again, however the node ends. If the caster is dead or a
 * value can't be read, the node finishes without a circle and without firing mOutputFinish.
 */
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
    // Set before the early returns, so that OnEnd does not remove a circle that was never added.
    m_RangeRestrainId = -1;
    // Flows that only draw have no cast.
    const SkillRuntime* skill = mRunFlow->GetSkillRuntime();
    if (!skill || !skill->GetOwner()->IsALive()) return SetFinished();
    const auto center = ReadCenter();
    const auto radius = center ? ReadRadius() : std::nullopt;
    if (!radius) return SetFinished();
    // Any caster outside LEGION_JUSTICE, a neutral one included, gets LEGION_JUSTICE as the
    // opposing side.
    const LegionType confinedLegion =
        skill->GetOwner()->GetLegionType() == LegionType::LEGION_JUSTICE
            ? LegionType::LEGION_EVIL
            : LegionType::LEGION_JUSTICE;
    m_Battle = skill->GetOwner()->GetBattle();
    m_RangeRestrainId = m_Battle->GetRangeRestrainMgr()->AddCircleRangeRestrain(
        *center, *radius, confinedLegion, LegionType::LEGION_NEUTRAL);
}

/// Without the variable, or when its unit is gone, the centre is the map's origin.
std::optional<LogicVector3> RangeRestrainNode::ReadCenter() const {
    const std::string& name = mTemplateData->m_InParam;
    const VarBase* var = GetNodeVar(name);
    // A missing variable passes, but one of another type is an error and prevents the circle.
    if (!var || var->mVarType == VarDefine::VarBattleActor ||
        var->mVarType == VarDefine::VarVarPosition)
        return FindPosition(*this, name).value_or(LogicVector3());
    LogUtils::LogError("RangeRestrainNode.OnStart,varName:{0}", name);
    return std::nullopt;
}

std::optional<int> RangeRestrainNode::ReadRadius() const {
    if (!mTemplateData->mBUsePhaseLen) return mTemplateData->mCircularBlockRadio;
    // Relies on OnStart having checked that there is a SkillRuntime.
    const SkillDataCopy& skill = *mRunFlow->GetSkillRuntime()->GeteSkillDataCopy();
    if (const auto* phase = skill.GetSkillPhaseDescByIndex(mTemplateData->mPhaseID))
        return phase->GetAreaParam(0);
    LogUtils::LogError("RangeRestrainNode,index:{0},skillid:{1}", mTemplateData->mPhaseID,
                       skill.GetSkillID());
    return std::nullopt;
}

void RangeRestrainNode::OnFrameTick(int tick) {
    m_TimeCounter += tick;
    // The limit itself still counts as running: with mTimeout 1000 and ticks of 100, the node
    // finishes on the eleventh tick.
    if (m_TimeCounter <= mTemplateData->mTimeout) return;
    SetFinished();
    Fire(mTemplateData->mOutputFinish);
}

void RangeRestrainNode::OnEnd() {
    BaseNode::OnEnd();
    // m_Battle is only set together with an id, so the id has to be tested first.
    if (m_RangeRestrainId >= 0)
        m_Battle->GetRangeRestrainMgr()->RemoveRangeRestrainById(m_RangeRestrainId);
    m_RangeRestrainId = -1;
}

void RangeRestrainNode::State(StateVisitor& visit) const {
    visit("m_TimeCounter", m_TimeCounter);
    visit("m_RangeRestrainId", m_RangeRestrainId);
}
