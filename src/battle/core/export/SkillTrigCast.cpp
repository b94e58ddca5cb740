// Checks the casting condition of skills that players aim, which enables their buttons. For
// automatic casts, see battle/skills/phases/SkillCastConditions.cpp, which covers all conditions.
#include "battle/actors/BattleActor.h"
#include "battle/actors/BattleActorBlackboard.h"
#include "battle/actors/attributes/BattleActorAttrMgr.h"
#include "battle/actors/teams/BattleTeam.h"
#include "battle/ai/ActorAISystem.h"
#include "battle/core/Battle.h"
#include "battle/core/BattleUtils.h"
#include "battle/core/export/BattleTeamExport.h"
#include "battle/core/export/MobaSkillExport.h"
#include "battle/map/BattleMap.h"
#include "battle/map/BattleMapMgr.h"
#include "battle/map/BattleMapUtils.h"
#include "battle/map/GateMgr.h"
#include "battle/map/PopulationTypes.h"
#include "battle/map/spawn/BattleDeadBodyMgr.h"
#include "battle/map/spawn/BattleNightDayMgr.h"
#include "battle/skills/casts/MobaSkill.h"
#include "battle/skills/phases/PhaseTypes.h"
#include "tables/Enumerations.h"
#include "tables/battle/BattleTypes.h"
#include "tables/battle/SkillTypes.h"

namespace {

using enum SkillCastStatus;
using enum SkillDeadbodyTargetType;

bool IsBodyNear(const BattleActor& owner, const LogicVector3& pos, int range,
                SkillDeadbodyTargetType type) {
    return owner.GetBattle()->GetBattleDeadBodyMgr()->IsExitActorDeadBodyInRange(
        pos, range, owner.GetLegionType(), owner.GetTeamType(), type);
}

// Counts living units of the owner's team with this resource id, the owner included if it is in
// the list and matches.
int CountAlive(const BattleActor& owner, int resID) {
    int count = 0;
    for (const BattleActor* actor : owner.GetBattleTeam()->GetActorList())
        count += actor->IsALive() && actor->GetResID() == resID;
    return count;
}

SkillCastStatus CheckOutsideGates(BattleActor& owner) {
    const GateMgr* gates = owner.GetBattle()->GetGateMgr();
    // A battle without a gate manager has no gate areas, so the check passes.
    return gates && gates->IsInGateArea(&owner) ? SELFSTATE_INAVALIABLE : OK;
}

SkillCastStatus CheckTargetHealth(BattleActor* target, int kind, int limit) {
    if (!target) return PRAAM_ERROR;
    const int64_t health = target->GetActorAttrMgr()->GetHP();
    const int maxHealth = target->GetActorAttrMgr()->GetHPMax();
    // The ratio is in ten-thousandths: 4500 of 6000 health gives 7500. The product is taken in 64
    // bits, since 300000 * 10000 would overflow an int. A maximum below 1 gives 0 instead of a
    // division by zero.
    const int64_t ratio = maxHealth < 1 ? 0 : health * 10000 / maxHealth;
    // Kind 1 compares plain health and kind 2 the ratio; other kinds pass. The limit itself is
    // still allowed: with kind 2 and limit 3000, 1800 of 6000 passes and 1801 gives 3001 and
    // fails.
    return (kind == 1 && health > limit) || (kind == 2 && ratio > limit) ? TARGETHPOVER : OK;
}

}  // namespace

SkillCastStatus MobaSkillExport::GetSkillTrigCastCondtion(const LogicVector3& skillPos) const {
    using enum SkillTrigCastCondType;
    BattleActor* const caster = m_MobaSkill ? m_MobaSkill->GetOwner() : nullptr;
    // Without a skill or owner there is nothing to test, and this check does not hold the cast
    // back.
    if (!caster) return OK;
    BattleActor& owner = *caster;
    Battle& battle = *owner.GetBattle();
    const LogicVector3 pos = owner.GetPosition();
    // Most cases search around the caster within this distance, not around the aimed position.
    const int range = GetAttackDistance();
    const auto param = [this](int i) {
        return m_MobaSkill->GetSkillData().GetTrigCastCondParams(i);
    };
    switch (GetTrigCastCondType()) {
        case SKILLTRIGCONDTYPE_RANGEEXITTEAMDEADBODY: {
            // Parameter 0 selects the search: a nonzero value is handed to it as an extra key, and
            // zero accepts bodies by the type for the own legion.
            const bool isFound =
                param(0) != 0 ? battle.GetBattleDeadBodyMgr()->IsExitActorDeadBodyInRange(
                                    param(0), pos, range, owner.GetLegionType(),
                                    TeamLegionType::LEGION_FRIEND)
                              : IsBodyNear(owner, pos, range, SKILLDEADBODYTARGETTYPE_MYLEGION);
            return isFound ? OK : DEADBODY_NOTFIND;
        }
        case SKILLTRIGCONDTYPE_RANGEEXITANYDEADBODY:
            return IsBodyNear(owner, pos, range, SKILLDEADBODYTARGETTYPE_ALLACTORADNCARRDY)
                       ? OK
                       : DEADBODY_NOTFIND;
        case SKILLTRIGCONDTYPE_RANGEEXITANYDEADBODYANDACTORNUMLIMIT:
            // Here the body must lie near the aimed point, within the skill's point parameter 0.
            // This is the one case that uses skillPos.
            if (!IsBodyNear(owner, skillPos, GetSkillPointParam(0),
                            SKILLDEADBODYTARGETTYPE_ALLACTORADNCARRDY))
                return DEADBODY_NOTFIND;
            // Parameters 0 and 1 are resource ids whose living units share the limit in parameter
            // 2. With limit 3, two of the first and one of the second make it full. A limit below
            // 1 switches the test off. The ids should differ, as the same id in both would count
            // each unit twice.
            return param(2) >= 1 &&
                           CountAlive(owner, param(0)) + CountAlive(owner, param(1)) >= param(2)
                       ? SPECACTORCNT_FULL
                       : OK;
        case SKILLTRIGCONDTYPE_CASTERPOSVAILD: {
            const BattleMap& map = *battle.GetMapMgr()->GetCurrentMap();
            // The height comes from the map, so a caster above the ground is tested at the ground
            // point below it.
            const LogicVector3 ground{pos.x, map.GetPosY(pos), pos.z};
            return map.IsPostionCanReach(ground) ? CheckOutsideGates(owner) : SELFSTATE_INAVALIABLE;
        }
        case SKILLTRIGCONDTYPE_CASTMOVETYPECHANGE: {
            // Only a flying caster needs a free place of its size nearby. The place that is found
            // is not used here; it matters only that there is one.
            if (!owner.IsFlying()) return OK;
            LogicVector3 legalPos;
            return BattleMapUtils::GetMapAroundLegalPos(&battle, owner.GetCrowdSize(), pos,
                                                        legalPos, true)
                       ? CheckOutsideGates(owner)
                       : SELFSTATE_INAVALIABLE;
        }
        case SKILLTRIGCONDTYPE_SKILLXPOSMARKDIS:
            // The distance is measured to the position recorded on the blackboard, and a distance
            // equal to parameter 0 still passes.
            return BattleUtils::GetPositionDistance(
                       pos, owner.GetActorBlackboard()->GetXPoMarksRecord()) > param(0)
                       ? DISTANCE_NOTENOUGH
                       : OK;
        case SKILLTRIGCONDTYPE_NOTINNIGHT:
            return battle.GetBattleNightDayMgr()->GetCurNightDayType() ==
                           NightDayType::NIGHTDAYTYPE_NIGHT
                       ? CANNOTCASTINNIGHT
                       : OK;
        case SKILLTRIGCONDTYPE_HASEXTTXTATION:
            return owner.GetBattleTeam()->GetBattleTeamExport()->GetCurRepaireCostType() ==
                           RepaireCostType::LowRepaireCost
                       ? LOWTAXATION
                       : OK;
        case SKILLTRIGCONDTYPE_TARGETLESSHP:
            // Tests the unit that the caster's AI attacks now, not one at the aimed position.
            // Without such a unit the result is PRAAM_ERROR.
            return CheckTargetHealth(owner.GetAISystem()->GetAttackTarget(), param(0), param(1));
        // A condition type without a case above passes, so a new type has no effect on the button
        // until it gets its own case.
        default:
            return OK;
    }
}
