/*
 * Two nodes that do all their work within OnStart(): one summons a unit for the caster, the other
 * applies a skill phase to dead bodies. Both call SetFinished() before anything else, so that each
 * early return leaves the node finished, and both log an error if the flow has no skill runtime.
 * What they act on comes from the skill's data and the caster; the template picks the phase and
 * adds the details.
 */
#include "battle/skills/nodes/SummonNodes.h"

#include "base/QuaternionD4.h"
#include "battle/actors/BattleActor.h"
#include "battle/core/Battle.h"
#include "battle/core/BattleSpawnUtils.h"
#include "battle/map/spawn/BattleDeadBodyMgr.h"
#include "battle/skills/casts/SkillRuntime.h"
#include "battle/skills/flow/RuntimeFlow.h"
#include "foundation/LogUtils.h"
#include "tables/GameCoreDataMgr.h"
#include "tables/battle/Monsters.h"
#include "tables/battle/SkillPhases.h"

using MOBA::QuaternionD4;
using MOBA::QuaternionD4Extension;

namespace {

// Returns the first summoning effect of the phase, so further ones are ignored, or null if it has
// none.
const ResSkillEffectExport* FindSummon(const ResSkillPhaseDescExport& phase) {
    for (int i = 0; i < phase.GetSkillEffect_Length(); ++i) {
        const ResSkillEffectExport* effect = phase.GetSkillEffect(i);
        if (static_cast<SkillEffectType>(effect->chEffectType()) == SkillEffectType::SPAWN_SUMMONED)
            return effect;
    }
    return nullptr;
}

}  // namespace

void AircraftSpawnNode::OnStart(const VarContainer& vars) {
    BaseNode::OnStart(vars);
    SetFinished();
    const SkillRuntime* skill = mRunFlow->GetSkillRuntime();
    if (!skill) return LogUtils::LogError("AircraftSpawnNode m_SkillRuntime is null");
    const SkillDataCopy& data = *skill->GeteSkillDataCopy();
    const auto* phase = data.GetSkillPhaseDescByIndex(mTemplateData->mPhase);
    if (!phase)
        return LogUtils::LogError(
            "AircraftSpawnNodeskillDamgePhasephaseisnull,index:{0},skillid:{1}",
            mTemplateData->mPhase, data.GetSkillID());
    // A phase without a summoning effect is no error: nothing is summoned, but the output fires.
    // Only a false result from Summon() holds it back.
    const ResSkillEffectExport* summon = FindSummon(*phase);
    if (summon && !Summon(*skill->GetOwner(), summon->GetExtParam(0), data.GetSkillGroupID()))
        return;
    if (!IsEnded()) Fire(mTemplateData->mOutput);
}

// Both checks come before anything is created, so a false result means that the battle is
// unchanged.
bool AircraftSpawnNode::Summon(BattleActor& caster, int resID, int skillGroupID) const {
    if (!caster.GetBattleTeam()) {
        LogUtils::LogError("SkillEffectSummoned battleTeam is null");
        return false;
    }
    if (!BattleRowOf<ResMobaMonsterDescExport>(resID)) {
        LogUtils::LogError("SkillEffectSummonedmobaMonsterDescisnull,id:{0}", resID);
        return false;
    }
    // The offset is turned by the rotation that leads from DefaultDir to the caster's facing. A
    // caster that faces along DefaultDir gets the offset added as it is; for one turned by 90
    // degrees, the offset turns by 90 degrees too. The new unit takes over the same facing.
    const LogicVector3 dir = caster.GetFaceDir();
    const LogicVector3 offset(mTemplateData->mOffsetX, mTemplateData->mOffsetY,
                              mTemplateData->mOffsetZ);
    const LogicVector3 position =
        caster.GetPosition() +
        QuaternionD4Extension::RotateVec(QuaternionD4::DefaultDir.getRotationTo(dir), offset);
    BattleActor* summoned = BattleSpawnUtils::CreateBattleActor(
        caster.GetBattle(), resID, position, dir, caster.GetTeamType(), &caster, false, nullptr);
    // Still counts as success, so OnStart() fires the output although there is no unit.
    if (!summoned) return true;
    // The caster is told first, so code that runs in this call does not yet see the skill group ID
    // set below.
    caster.OnCallSummmonActor(summoned);
    summoned->SetCallSkillGroupID(skillGroupID);
    return true;
}

void OpDeadBodyNode::OnStart(const VarContainer& vars) {
    BaseNode::OnStart(vars);
    SetFinished();
    SkillRuntime* skill = mRunFlow->GetSkillRuntime();
    if (!skill) return LogUtils::LogError("OpDeadBodyNode m_SkillRuntime is null");
    const BattleDeadBodyMgr& bodies = *skill->GetOwner()->GetBattle()->GetBattleDeadBodyMgr();
    const std::string& name = mTemplateData->mOutHitName;
    // Each round searches anew, after the effect and the outputs of the round before, and the
    // first search without a result ends the loop. With mDeadBodyCnt at 3 and bodies for two
    // rounds, the third search returns false. A count of 0 does nothing.
    for (int i = 0, body = 0; i < mTemplateData->mDeadBodyCnt && !IsEnded(); ++i) {
        if (!FindBody(*skill, body)) return;
        // Read before the effect is applied, so the output does not depend on what the effect does
        // to the body.
        const LogicVector3 position = bodies.GetGetDeadBodyCenterByObjectID(body);
        skill->DoSkillEffect_DeadBody(mTemplateData->mPhaseId, body);
        // Without a name or a linked output the effect still reaches the remaining bodies; they
        // are just not reported.
        if (IsEnded() || name.empty() || !mTemplateData->mOutput.IsLinked()) continue;
        m_VarContainer.SetVar(name, VarPosition::Create(position));
        Fire(mTemplateData->mOutput);
    }
}

// Searches around the cast position, with the skill's point parameter 0 as the radius. A specified
// unit type takes precedence, and mUseLevelSort is then ignored. The caller uses bodyID only if
// the result is true.
bool OpDeadBodyNode::FindBody(const SkillRuntime& skill, int& bodyID) const {
    const BattleActor& caster = *skill.GetOwner();
    const BattleDeadBodyMgr& bodies = *caster.GetBattle()->GetBattleDeadBodyMgr();
    const LogicVector3& center = skill.GetSkillTriggerParam().skillCastPos;
    const int radius = skill.GeteSkillDataCopy()->GetSkillPointParam(0);
    const LegionType legion = caster.GetLegionType();
    const BattleTeamType team = caster.GetTeamType();
    const auto allowed = static_cast<SkillDeadbodyTargetType>(mTemplateData->mDeadBodyTargetType);
    if (mTemplateData->mSpecifiedResID > 0)
        return bodies.GeActorDeadBodyByDeadBodyTargetType(center, radius, legion, team, allowed,
                                                          mTemplateData->mSpecifiedResID, bodyID);
    return mTemplateData->mUseLevelSort ? bodies.GeActorDeadBodyByDeadBodyTargetTypeSortLevel(
                                              center, radius, legion, team, allowed, bodyID)
                                        : bodies.GeActorDeadBodyByDeadBodyTargetType(
                                              center, radius, legion, team, allowed, bodyID);
}
