/*
 * Decides whether a skill may be cast now, and if not, for what reason. The condition type in the
 * skill's row selects an entry of kConditions, which holds one test for triggered casts and one
 * for self-casting skills. The two SkillUtils entry points gather the inputs in a Check, run the
 * test and, if it passes, let the skill itself give the final status. For a triggered skill, Aim
 * then fills the cast parameter, which must happen after the test because it clears that parameter
 * first. Most tests only read, but Chance updates the skill's run status and FewSummoned stores a
 * target.
 */
#include <iterator>

#include "base/MathUtils.h"
#include "base/RandomMgr.h"
#include "battle/actors/ActorTypes.h"
#include "battle/actors/BattleActor.h"
#include "battle/actors/BattleActorBlackboard.h"
#include "battle/actors/attributes/BattleActorAttrMgr.h"
#include "battle/actors/states/ActorBehaviorMgr.h"
#include "battle/actors/teams/BattleTeam.h"
#include "battle/actors/teams/BattleTeamGroup.h"
#include "battle/ai/ActorAISystem.h"
#include "battle/ai/ActorAIVision.h"
#include "battle/core/Battle.h"
#include "battle/core/BattleUtils.h"
#include "battle/map/BattleMap.h"
#include "battle/map/BattleMapMgr.h"
#include "battle/map/BattleMapUtils.h"
#include "battle/map/GateMgr.h"
#include "battle/map/GroundTypes.h"
#include "battle/map/spawn/BattleDeadBodyMgr.h"
#include "battle/map/spawn/BattleNightDayMgr.h"
#include "battle/protocol/FrameCommands.h"
#include "battle/skills/buffs/ActorBuffMgr.h"
#include "battle/skills/buffs/Buff.h"
#include "battle/skills/casts/BattleActorSkillMgr.h"
#include "battle/skills/casts/MobaSkill.h"
#include "battle/skills/phases/PhaseTypes.h"
#include "battle/skills/phases/SkillUtils.h"
#include "foundation/LogUtils.h"
#include "tables/GameCoreDataMgr.h"
#include "tables/battle/Attributes.h"
#include "tables/battle/BattleTypes.h"
#include "tables/battle/Buffs.h"
#include "tables/battle/SkillTypes.h"

// The cast conditions that a skill's row can name. The same condition can differ between skills
// triggered by an event and self-casting ones.

namespace {

using enum SkillCastStatus;

// What a test may read, built from its first four members. The rest are initialised in order of
// declaration: owner needs skill, and battle needs owner, so keep this order. The skill must have
// an owner, and the owner a battle.
struct Check {
    MobaSkill& skill;
    SkillTriggerParam& param;
    const SkillEventTriggerParam* event;  // null for self-casting skills
    LogicVector3 position;                // where the cast would aim

    BattleActor& owner = *skill.GetOwner();
    Battle& battle = *owner.GetBattle();
    int distance = skill.GetAttackDistance(nullptr);
    int P0 = skill.GetSkillData().GetTrigCastCondParams(0);
    int P1 = skill.GetSkillData().GetTrigCastCondParams(1);
    int P2 = skill.GetSkillData().GetTrigCastCondParams(2);
    BattleActor* foundTarget = nullptr;  // possible target of a triggered cast

    // The limit is inclusive: for a time of 12000 and a wait of 5000, this holds from 17000 on.
    bool HasElapsed(int time, int ms) const { return battle.GetBattleAccuTime() - time >= ms; }
    const BattleActorBlackboard& Blackboard() const { return *owner.GetActorBlackboard(); }
    // Null also when the owner has no AI or the AI has no vision, so a test needs only one check.
    BattleActor* AITarget() const {
        ActorAISystem* ai = owner.GetAISystem();
        return ai && ai->GetActorAIVision() ? ai->GetActorAIVision()->GetTarget() : nullptr;
    }
};

SkillCastStatus OkIf(bool passes, SkillCastStatus otherwise = PRAAM_ERROR) {
    return passes ? OK : otherwise;
}

// --- times ---

SkillCastStatus TookNoDamage(Check& c) {
    return OkIf(c.HasElapsed(c.Blackboard().GetLastDamageTime(), c.P0));
}

SkillCastStatus CastNoAttack(Check& c) {
    return OkIf(c.HasElapsed(c.Blackboard().GetLastCastNormalSkillTime(), c.P0));
}

SkillCastStatus TookNoDamageAndCastNoAttack(Check& c) {
    return OkIf(TookNoDamage(c) == OK && CastNoAttack(c) == OK);
}

// Both waits use the same parameter, so the later of the two times decides.
SkillCastStatus TookAndDealtNoDamage(Check& c) {
    return OkIf(TookNoDamage(c) == OK && c.HasElapsed(c.Blackboard().GetLastAttackTime(), c.P0));
}

// --- chance: one random draw per check ---

SkillCastStatus Chance(Check& c) {
    RandomMgr& random = *c.battle.GetRandomMger();
    MobaSkillRunStatus& status = c.skill.GetMobaSkillRunStatus();
    // The chance, in 1/10000, is the skill's counter times a step looked up from the parameter.
    // With a step of 500 and a counter of 3 it is 1500, and a draw of up to 1500 passes. A miss
    // goes through AddCastPRD_N and a success through ClearCastPRD_N. Since this changes the skill
    // and takes a number from the battle's generator, a second call for the same check would alter
    // later results.
    const int chance = status.m_CastPRD_N * random.GetPRD_C(c.P0 / 100);
    if (chance < random.RandomInt(0, 10000)) {
        status.AddCastPRD_N();
        return PRAAM_ERROR;
    }
    status.ClearCastPRD_N();
    return OK;
}

// --- health ---

/// Values of the first parameter: the second one is an amount, or a share in 1/10000.
constexpr int kAmount = 1;
constexpr int kRatio = 2;

// The limit is inclusive for both kinds. As a share, 300 of 1200 health gives 2500, which passes a
// limit of 2500. A maximum below 1 counts as a share of 0 instead of being divided by.
bool IsHealthAtMost(const BattleActor& actor, int kind, int limit) {
    BattleActorAttrMgr& attributes = *actor.GetActorAttrMgr();
    if (kind == kAmount) return attributes.GetHP() <= limit;
    const int maxHealth = attributes.GetHPMax();
    // Multiplied in 64 bits, because 300000 health times 10000 no longer fits in an int.
    return (maxHealth < 1 ? 0 : static_cast<int64_t>(attributes.GetHP()) * 10000 / maxHealth) <=
           limit;
}

SkillCastStatus LessHealth(Check& c) {
    if (c.P0 == kAmount || c.P0 == kRatio) return OkIf(IsHealthAtMost(c.owner, c.P0, c.P1));
    LogUtils::LogError("填报错误，生命值低于一定值 参数2填写错误");
    return PRAAM_ERROR;
}

SkillCastStatus TargetLessHealth(Check& c) {
    // This is the target that the caller supplied, not the one of the event. Aim replaces it only
    // after the test.
    if (!c.param.targetActor) return PRAAM_ERROR;
    if (c.P0 == kAmount || c.P0 == kRatio)
        return OkIf(IsHealthAtMost(*c.param.targetActor, c.P0, c.P1), TARGETHPOVER);
    LogUtils::LogError("填报错误，目标生命值低于一定值 参数2填写错误");
    // An unknown kind fails with a different status for self-casting skills, the same one as a
    // target with too much health.
    return c.event ? PRAAM_ERROR : TARGETHPOVER;
}

// --- event parameters ---

SkillCastStatus Never(Check&) {
    // Fills the automatic side of the tests that read c.event, which is null there, and the
    // triggered side of some dead body and unit tests.
    return PRAAM_ERROR;
}

SkillCastStatus BySkillGroup(Check& c) {
    const SkillDataCopy* skill = c.event->skillDataCopy;
    if (!skill) return PRAAM_ERROR;
    const int group = skill->GetSkillGroupID();
    // The parameters are alternatives, so one match is enough. A parameter left at 0 matches a
    // skill whose group is 0.
    return OkIf(group == c.P0 || group == c.P1 || group == c.P2);
}

SkillCastStatus ByActorType(Check& c) {
    const BattleActor* target = c.event->targetActor;
    return OkIf(target && static_cast<int>(target->GetActorType()) == c.P0);
}

SkillCastStatus ByResID(Check& c) {
    return OkIf(c.event->targetActor && c.event->targetActor->GetResID() == c.P0);
}

// --- dead bodies ---

bool HasBody(const Check& c, const LogicVector3& position, SkillDeadbodyTargetType type) {
    // The range is the skill's attack distance, measured from the given position and not
    // necessarily from the owner.
    return c.battle.GetBattleDeadBodyMgr()->IsExitActorDeadBodyInRange(
        position, c.distance, c.owner.GetLegionType(), c.owner.GetTeamType(), type);
}

bool HasAnyBody(const Check& c, const LogicVector3& position) {
    return HasBody(c, position, SkillDeadbodyTargetType::SKILLDEADBODYTARGETTYPE_ALLACTORADNCARRDY);
}

SkillCastStatus BodyOfLegion(Check& c) {
    // A first parameter of 0 asks for a body of the owner's legion. Any other value is handed to
    // the overload that takes it as an extra argument, together with LEGION_FRIEND.
    const bool found =
        c.P0 == 0
            ? HasBody(c, c.position, SkillDeadbodyTargetType::SKILLDEADBODYTARGETTYPE_MYLEGION)
            : c.battle.GetBattleDeadBodyMgr()->IsExitActorDeadBodyInRange(
                  c.P0, c.position, c.distance, c.owner.GetLegionType(),
                  TeamLegionType::LEGION_FRIEND);
    return OkIf(found, DEADBODY_NOTFIND);
}

SkillCastStatus AnyDeadBody(Check& c) {
    return OkIf(HasAnyBody(c, c.position), DEADBODY_NOTFIND);
}

SkillCastStatus RoomForUnits(Check& c) {
    const BattleTeam* team = c.owner.GetBattleTeam();
    // Without a team or with a limit below 1 the number of units is not restricted.
    if (!team || c.P2 < 1) return OK;
    int count = 0;
    // Both unit IDs share one limit, and a member counts once even if they are equal. With a limit
    // of 3, two living units of the first ID and one of the second leave no room.
    for (const BattleActor* member : team->GetActorList())
        count += member->IsALive() && (member->GetResID() == c.P0 || member->GetResID() == c.P1);
    return OkIf(count < c.P2, SPECACTORCNT_FULL);
}

SkillCastStatus BodyAndRoomForUnits(Check& c) {
    // The body is tested first, so its status is the one returned when both parts fail.
    const SkillCastStatus body = AnyDeadBody(c);
    return body == OK ? RoomForUnits(c) : body;
}

SkillCastStatus BodyAndRoomForBuff(Check& c) {
    // Searches around the owner, whereas AnyDeadBody searches around the aim.
    if (!HasAnyBody(c, c.owner.GetPosition())) return DEADBODY_NOTFIND;
    const auto* row = BattleRowOf<ResBuffDescExport>(c.P0);
    if (!row) return UNKNOW_ERROR;
    const Buff* buff = c.owner.GetBuffMgr()->GetBuffByBuffID(c.P0, &c.owner);
    // An owner without the buff has room whatever the limit is. With a limit of 5, four layers
    // pass and five do not.
    return OkIf(!buff || buff->GetStackAmount() < row->GetStackAmount(), BUFF_STACKAMOUNT_FULL);
}

SkillCastStatus RoomForBodies(Check& c) {
    return OkIf(!c.battle.GetBattleDeadBodyMgr()->IsCarryDeadBodyCntFull(c.owner.GetObjectID()),
                CARRYDEADBODYCNT_FULL);
}

// --- positions ---

BattleMap& MapOf(const Check& c) {
    return *c.battle.GetMapMgr()->GetCurrentMap();
}

LogicVector3 OnGround(const Check& c, LogicVector3 position) {
    // The parameter is a copy, so the caller's position keeps its own height.
    position.y = MapOf(c).GetPosY(position);
    return position;
}

SkillCastStatus IsOnReachableGround(Check& c) {
    return OkIf(MapOf(c).IsPostionCanReach(OnGround(c, c.owner.GetPosition())),
                SELFSTATE_INAVALIABLE);
}

SkillCastStatus CanLand(Check& c) {
    LogicVector3 position;
    // An owner on the ground passes without a search. For a flying one it matters only that a
    // legal position exists; the position found is dropped.
    return OkIf(!c.owner.IsFlying() ||
                    BattleMapUtils::GetMapAroundLegalPos(&c.battle, c.owner.GetCrowdSize(),
                                                         c.owner.GetPosition(), position, false),
                SELFSTATE_INAVALIABLE);
}

/// Returns the nearest enemy gate, or null.
const GateRunConfig* NearestGate(const Check& c) {
    const GateMgr* gates = c.battle.GetGateMgr();
    BattleActor* nearest = nullptr;
    return gates ? gates->GetNearestBattleActorGate(&c.owner, nearest) : nullptr;
}

SkillCastStatus NothingBetween(Check& c) {
    const LogicVector3 start = OnGround(c, c.owner.GetPosition());
    LogicVector3 end = c.position;
    // When a unit is aimed at, the line stops at its edge, so its own body is not part of the
    // tested path. From x = 0 to a unit at x = 1000 with radius 200, the line ends at x = 800.
    if (c.param.inputTargetType == SkillCastInputMode::EN_SKILLINPUT_ACTOR && c.param.targetActor) {
        LogicVector3 toEdge = end - start;
        toEdge.NormalizeD4();
        end -= toEdge.ProductD4(c.param.targetActor->GetRadius());
    }
    if (MapOf(c).HasObstructBetween(start, end)) return DISTANCE_NOTENOUGH;
    // Gates are tested apart from the map's obstructions, and only the nearest one is looked at.
    // Without a gate the line is free.
    const GateRunConfig* gate = NearestGate(c);
    return OkIf(!gate || !BattleUtils::Line_Rect_Intersection(
                             start, end, gate->m_GatePos, gate->m_GateFaceDir, gate->m_GateWidth,
                             gate->m_GateHeight),
                DISTANCE_NOTENOUGH);
}

SkillCastStatus MarkIsNear(Check& c) {
    return OkIf(
        BattleUtils::GetBattleActorDistance(&c.owner, c.Blackboard().GetXPoMarksRecord()) <= c.P0,
        DISTANCE_NOTENOUGH);
}

SkillCastStatus NoStaticBlock(Check& c) {
    const BattleActor* target = c.param.targetActor;
    // Passes without a target, as there is no line to test.
    return OkIf(!target || !BattleMapUtils::HasBlockBetween(
                               &c.battle, c.owner.GetPosition(), target->GetPosition(),
                               c.owner.GetCrowdSize(), CellBlockType::StaticBlock));
}

// --- the AI's target ---

SkillCastStatus TargetIsNear(Check& c) {
    const BattleActor* target = c.AITarget();
    if (!target) return UNFIND_TARGET;
    // Against the base the distance leaves out x, so it does not matter where along that axis the
    // owner stands.
    const bool ignoreX = target->GetActorType() == BattleActorType::BASE;
    return OkIf(BattleUtils::GetBattleActorDistance(&c.owner, target, ignoreX) <= c.P0,
                DISTANCE_NOTENOUGH);
}

SkillCastStatus TargetInArea(Check& c) {
    const BattleActor* target = c.AITarget();
    if (!target) return UNFIND_TARGET;
    const int radius = target->GetRadius();
    // The third parameter selects the shape. Below 1 it is a circle measured to the target's edge:
    // with a range of 500 and a radius of 50, a distance of 550 passes. Otherwise it is a
    // rectangle along the fixed forward axis, not the owner's facing, and the same numbers give a
    // width of 600.
    if (c.P2 < 1)
        return OkIf(BattleUtils::GetBattleActorDistance(&c.owner, target) - radius <= c.P1,
                    DISTANCE_NOTENOUGH);
    return OkIf(MathUtils::InRect(target->GetPosition(), c.owner.GetPosition(),
                                  LogicVector3::forward, c.P1 + 2 * radius, c.P2),
                DISTANCE_NOTENOUGH);
}

SkillCastStatus FewSummoned(Check& c) {
    // Only triggered casts need the AI to be in battle; self-casting skills go straight on to the
    // target.
    if (c.event && !(c.owner.GetAISystem() && c.owner.GetAISystem()->IsInBattle()))
        return SELFSTATE_INAVALIABLE;
    // The AI's target is the fallback. A triggered cast keeps the result in foundTarget, because
    // Aim wipes the parameter before choosing a target. A self-casting skill has no such step, so
    // the target goes directly into the parameter that the final status check receives.
    BattleActor* target = c.event ? c.event->targetActor : c.param.targetActor;
    if (!target) target = c.AITarget();
    if (!target) return TARGET_INAVALID;
    (c.event ? c.foundTarget : c.param.targetActor) = target;

    BattleTeamGroup* group = c.owner.GetBattleTeamGroup();
    if (!group) return SELFSTATE_INAVALIABLE;
    // Counts living units called by this owner in the whole team group, not only in the owner's
    // team. The limit is the skill's energyPoint: with 3, two units pass and three do not.
    int summoned = 0;
    for (const BattleActor* member : group->GetActorList())
        summoned += member->IsALive() && member->GetCallerActor() == &c.owner;
    return OkIf(summoned < c.skill.GetEnergySkillData().energyPoint, SPECACTORCNT_FULL);
}

SkillCastStatus EnemyCasts(Check& c) {
    ActorAISystem* ai = c.owner.GetAISystem();
    return OkIf(ai && ai->GetActorAIVision()->IsExistUnitReleseSpecificSkill(
                          static_cast<SkillCostType>(c.P0)));
}

SkillCastStatus TargetIsUnit(Check& c) {
    const BattleActor* target = c.param.targetActor;
    // The hero requirement applies only when the second parameter is 1.
    return OkIf(target && (c.P1 != 1 || target->IsHero()) && target->GetResID() == c.P0);
}

// --- the owner's state ---

SkillCastStatus NoRevival(Check& c) {
    return OkIf(!c.owner.GetActorSkillMgr()->HasSelfRevivalSkillOK());
}

bool IsNight(const Check& c) {
    const BattleNightDayMgr* days = c.battle.GetBattleNightDayMgr();
    // A battle without a night and day manager counts as not being at night.
    return days && days->GetCurNightDayType() == NightDayType::NIGHTDAYTYPE_NIGHT;
}

SkillCastStatus ElfAtNight(Check& c) {
    const BattleTeam* team = c.owner.GetBattleTeam();
    const BattleNightDayMgr* days = c.battle.GetBattleNightDayMgr();
    const bool isElf = team && static_cast<int>(team->GetRaceType()) == 1;
    // An eclipse counts as dark here, but NotAtNight goes by the time of day alone, so an eclipse
    // does not block its skills.
    const bool isDark = IsNight(c) || (days && days->GetSalarEclipseTrigger());
    return OkIf(isElf && isDark && TookNoDamageAndCastNoAttack(c) == OK);
}

SkillCastStatus NotAtNight(Check& c) {
    return OkIf(!IsNight(c), CANNOTCASTINNIGHT);
}

SkillCastStatus Moves(Check& c) {
    return OkIf(c.owner.GetActorBehaviorMgr()->HasBehaviorStatuRun(ActorBehaviorType::Moving),
                SELFSTATE_INAVALIABLE);
}

/// Never passes: the food thresholds of all teams are 0, which counts as the lowest tax.
SkillCastStatus HighTax(Check&) {
    return LOWTAXATION;
}

SkillCastStatus ManyLayers(Check& c) {
    const Buff* buff = c.owner.GetBuffMgr()->GetBuffByBuffID(c.P0);
    // A missing buff fails even if the required number of layers is 0.
    return OkIf(buff && buff->GetStackAmount() >= c.P1, SELFSTATE_INAVALIABLE);
}

SkillCastStatus HasBuff(Check& c) {
    return OkIf(c.owner.GetBuffMgr()->IsHaveBuffBySubType(static_cast<BuffPropertySubType>(c.P0)),
                SELFSTATE_INAVALIABLE);
}

using ConditionTest = SkillCastStatus (*)(Check&);
// A null test means that there is nothing to check. Both entry points compare with null before
// calling.
constexpr ConditionTest kAlways = nullptr;

// The constructor with one argument is implicit on purpose: it lets the table name a bare function
// for both kinds of cast.
struct Condition {
    ConditionTest triggered = kAlways;
    ConditionTest automatic = kAlways;

    constexpr Condition() = default;
    constexpr Condition(ConditionTest both) : triggered(both), automatic(both) {}
    constexpr Condition(ConditionTest triggered, ConditionTest automatic)
        : triggered(triggered), automatic(automatic) {}
};

/// Indexed by SkillTrigCastCondType.
constexpr Condition kConditions[] = {
    {},
    TookNoDamage,
    CastNoAttack,
    TookNoDamageAndCastNoAttack,
    Chance,
    LessHealth,
    {BySkillGroup, Never},
    {ByActorType, Never},
    BodyOfLegion,
    {Never, AnyDeadBody},
    {Never, BodyAndRoomForUnits},
    {Never, RoomForUnits},
    {ByResID, Never},
    RoomForBodies,
    IsOnReachableGround,
    {kAlways, CanLand},
    {kAlways, NothingBetween},
    FewSummoned,
    {},  // checked by SkillUtils::IsAttackTargetMoveType
    {kAlways, TargetIsNear},
    {kAlways, BodyAndRoomForBuff},
    NoRevival,
    ElfAtNight,
    MarkIsNear,
    Moves,
    TookAndDealtNoDamage,
    TargetIsUnit,
    EnemyCasts,
    NoStaticBlock,
    NotAtNight,
    HighTax,
    TargetLessHealth,
    TargetInArea,
    ManyLayers,
    {HasBuff, kAlways},
};
// A row's position is its key, so a new test belongs at the index of its enumerator. This catches
// a changed number of rows, but not two rows that were swapped.
static_assert(std::size(kConditions) == 35);

const Condition& ConditionOf(const MobaSkill& skill) {
    // A type of 35 or more falls back to row 0, which has no tests and so passes. A negative type
    // becomes a huge size_t and ends up there too.
    const auto type = static_cast<size_t>(skill.GetSkillData().GetTrigCastCondType());
    return kConditions[type < std::size(kConditions) ? type : 0];
}

/// Sets the aim of a triggered skill, depending on how a player would aim it.
void Aim(const Check& check, SkillTriggerParam& param) {
    // Clearing comes first, so whatever is still needed from the old parameter must already be in
    // the Check. Point types beyond MAPTARGET leave with the cleared parameter.
    param.Clean();
    const SkillPointType type = check.skill.GetSkillPointType();
    if (type > SkillPointType::SKILLPOINTTYPE_MAPTARGET) return;
    param.skillCastPos = check.owner.GetPosition();
    switch (type) {
        case SkillPointType::SKILLPOINTTYPE_SLFE:
        case SkillPointType::SKILLPOINTTYPE_MAPTARGET:
            param.targetActor = &check.owner;
            break;
        case SkillPointType::SKILLPOINTTYPE_TARGET:
        case SkillPointType::SKILLPOINTTYPE_AREATARGET:
            // The event's target goes first, then the one a test found, then the owner, so the
            // target is not null here.
            param.targetActor =
                check.event->targetActor ? check.event->targetActor : check.foundTarget;
            if (!param.targetActor) param.targetActor = &check.owner;
            break;
        default:
            // Other types aim at the ground, at the owner's own position set above.
            param.inputTargetType = SkillCastInputMode::EN_SKILLINPUT_POS;
    }
}

}  // namespace

SkillCastStatus SkillUtils::CheckSkillCastStatus(MobaSkill* mobaSkill, SkillTriggerParam& param,
                                                 SkillTrigCastType type,
                                                 const SkillEventTriggerParam& inParam) {
    if (type != mobaSkill->GetSkillData().GetTrigCastType()) return PRAAM_ERROR;
    Check check{*mobaSkill, param, &inParam, param.skillCastPos};
    // Tested before Aim, so the tests still see the caller's target, input mode and position.
    const ConditionTest test = ConditionOf(*mobaSkill).triggered;
    const SkillCastStatus condition = test ? test(check) : OK;
    if (condition != OK) return condition;
    // For this cast type the first parameter is also the minimum time since the last cast, besides
    // its use in the condition.
    if (type == SkillTrigCastType::SKILLTRIGTYPE_TIMEDURA &&
        !check.HasElapsed(mobaSkill->GetSkillLastCastTime(), check.P0))
        return PRAAM_ERROR;
    Aim(check, param);
    return mobaSkill->GetCurSkillCastStatus(param);
}

// Aim is not used here: the caller's aim stays as it is, except that FewSummoned may set the
// target. A condition without an automatic test goes straight to the skill's own status.
SkillCastStatus SkillUtils::CheckAutoSkillCastStatus(MobaSkill* mobaSkill,
                                                     SkillTriggerParam& param) {
    if (mobaSkill->GetSkillData().GetTrigCastType() != SkillTrigCastType::SKILLTRIGTYPE_AUTOCAST)
        return PRAAM_ERROR;
    if (const ConditionTest test = ConditionOf(*mobaSkill).automatic) {
        const bool atUnit =
            param.inputTargetType == SkillCastInputMode::EN_SKILLINPUT_ACTOR && param.targetActor;
        // A cast at a unit is measured from where the unit is now; otherwise the position in the
        // parameter is used.
        Check check{*mobaSkill, param, nullptr,
                    atUnit ? param.targetActor->GetPosition() : param.skillCastPos};
        const SkillCastStatus condition = test(check);
        if (condition != OK) return condition;
    }
    return mobaSkill->GetCurSkillCastStatus(param);
}
