/*
 * Answers which units a skill may hit. A table with one row per target type feeds the lookups:
 * RuleOf finds the row, and the SkillUtils methods take from it the side and predicate to test,
 * the legions to search, or the unit hit without a search. Two culls then shorten a candidate list
 * in place, both ending in the same test of the two exclusion slots of a skill's row. HitLimit
 * counts down how many units may still be hit, and is the only thing here that keeps state between
 * calls.
 */
#include "battle/skills/phases/SkillUtils.h"

#include <climits>
#include <iterator>

#include "battle/actors/BattleActor.h"
#include "battle/actors/BattleActorUtils.h"
#include "battle/actors/attributes/BattleActorAttrMgr.h"
#include "battle/actors/teams/BattleTeam.h"
#include "battle/ai/ActorAISystem.h"
#include "battle/core/Battle.h"
#include "battle/core/BattleUtils.h"
#include "battle/skills/buffs/ActorBuffMgr.h"
#include "battle/skills/casts/MobaSkill.h"
#include "battle/skills/casts/SkillMgr.h"
#include "foundation/LogUtils.h"
#include "tables/battle/BattleTypes.h"
#include "tables/battle/Buffs.h"
#include "tables/battle/Monsters.h"
#include "tables/battle/SkillPhases.h"
#include "tables/battle/SkillTypes.h"
#include "tables/battle/Skills.h"

// --- target types ---

namespace {

using Unit = const BattleActor&;
using enum SkillTargetType;
using enum TeamLegionType;

/// The side that a target must be on, relative to the unit that the target type refers to.
enum class Side { Any, OfLegion, OfTeam, Enemy };

// One row of the table below. A unit matches when it is on `side` and also passes `fits`;
// `searched` and `isOwner` play no part in that match and serve the two lookups that need a legion
// or a single unit.
struct TargetRule {
    SkillTargetType type;
    Side side;
    // Null means that the side alone decides. The owner passed in is the unit that the target type
    // refers to, which is not the caster for every type.
    bool (*fits)(Unit owner, Unit target) = nullptr;
    /// The legions that a search near the caster includes.
    TeamLegionType searched;
    /// The target without a search: the owner if true, otherwise the given target.
    bool isOwner = false;
};

bool IsSummoned(Unit unit) {
    return unit.IsSummoned();
}
bool IsRanged(Unit unit) {
    return unit.GetWeaponType() == ResWeaponType::RESWEAPONTYPE_LONGDISTANCE;
}
// Not the negation of IsRanged: a unit whose weapon type is neither of the two values fails both,
// and so matches neither the ranged nor the melee target types.
bool IsMelee(Unit unit) {
    return unit.GetWeaponType() == ResWeaponType::RESWEAPONTYPE_DISTANCE;
}
bool IsBase(Unit unit) {
    return unit.GetActorType() == BattleActorType::BASE;
}

// The null check on the owner's group keeps two units without a group from counting as one group.
// Summoned units of the group are left out unless IsCreaturesSummoned holds for them.
bool IsInSameGroup(Unit o, Unit t) {
    return o.GetBattleTeamGroup() && o.GetBattleTeamGroup() == t.GetBattleTeamGroup() &&
           (!t.IsSummoned() || t.IsCreaturesSummoned());
}

// The predicates from here on ignore the owner, but take it so that they have the signature of
// TargetRule::fits and can be named directly in the table.
bool Hero(Unit, Unit t) {
    return t.IsHero();
}
bool Dogface(Unit, Unit t) {
    return t.IsDogface();
}
bool Building(Unit, Unit t) {
    return t.IsBuilding();
}
bool NoBuilding(Unit, Unit t) {
    return !t.IsBuilding();
}
bool Summoned(Unit, Unit t) {
    return t.IsSummoned();
}
bool UnsummonedDogface(Unit, Unit t) {
    return t.IsDogface() && !IsSummoned(t);
}
bool NoBuildingNorSummoned(Unit, Unit t) {
    return !t.IsBuilding() && !IsSummoned(t);
}

// A row's position must equal the numeric value of its type, because RuleOf indexes the array
// without searching. A new type therefore goes at the position of its enum value. The lambdas
// capture nothing, which lets them convert to the plain function pointer in `fits`. For example,
// the ENEMYHERO row accepts a unit that is of another legion than the owner and is a hero.
constexpr TargetRule kTargetRules[] = {
    {SKILL_TARGETTYPE_ALL, Side::Any, nullptr, LEGION_ALLL},
    {SKILL_TARGETTYPE_SELF, Side::Any, [](Unit o, Unit t) { return &o == &t; }, LEGION_FRIEND,
     true},
    {SKILL_TARGETTYPE_ALLENEMY, Side::Enemy, nullptr, LEGION_ENEMY},
    {SKILL_TARGETTYPE_ALLSELF, Side::OfLegion, nullptr, LEGION_FRIEND, true},
    {SKILL_TARGETTYPE_MYHERO, Side::OfLegion, Hero, LEGION_FRIEND, true},
    {SKILL_TARGETTYPE_MYDOGFACE, Side::OfLegion, Dogface, LEGION_FRIEND, true},
    {SKILL_TARGETTYPE_MYBUILD, Side::OfLegion, Building, LEGION_FRIEND, true},
    {SKILL_TARGETTYPE_ENEMYHERO, Side::Enemy, Hero, LEGION_ENEMY},
    {SKILL_TARGETTYPE_ENEMYDOGFACE, Side::Enemy,
     [](Unit, Unit t) { return t.IsDogface() || t.IsGoldMiner(); }, LEGION_ENEMY},
    {SKILL_TARGETTYPE_ENEMYBUILD, Side::Enemy, Building, LEGION_ENEMY},
    {SKILL_TARGETTYPE_ENEMYBASE, Side::Enemy,
     [](Unit, Unit t) { return t.IsBuilding() && IsBase(t); }, LEGION_ENEMY},
    {SKILL_TARGETTYPE_MYTEAMCALLER, Side::OfTeam, Summoned, LEGION_FRIEND},
    {SKILL_TARGETTYPE_ENEMYCALLER, Side::Enemy, Summoned, LEGION_ENEMY},
    {SKILL_TARGETTYPE_MYALLNOTBUILD, Side::OfLegion, NoBuilding, LEGION_FRIEND},
    {SKILL_TARGETTYPE_MYALLNOTBUILDANDME, Side::OfLegion,
     [](Unit o, Unit t) { return !t.IsBuilding() && &o != &t; }, LEGION_FRIEND},
    {SKILL_TARGETTYPE_ALLENEMTNOTBUILD, Side::Enemy, NoBuilding, LEGION_ENEMY},
    {SKILL_TARGETTYPE_ALLENEMTNOTHEROANDBUILD, Side::Enemy,
     [](Unit, Unit t) { return !t.IsBuilding() && !t.IsHero(); }, LEGION_ENEMY},
    {SKILL_TARGETTYPE_MYLONGACTORNOTBUILD, Side::OfLegion,
     [](Unit, Unit t) { return !t.IsBuilding() && IsRanged(t); }, LEGION_FRIEND},
    {SKILL_TARGETTYPE_MYNEARACTORNOTBUILD, Side::OfLegion,
     [](Unit, Unit t) { return !t.IsBuilding() && IsMelee(t); }, LEGION_FRIEND},
    {SKILL_TARGETTYPE_ALLENEMTNOTBUILDANDMONSTER, Side::Enemy,
     [](Unit, Unit t) { return !t.IsBuilding() && !t.IsMonster(); }, LEGION_ENEMY},
    {SKILL_TARGETTYPE_MYTEAMALLNOTBUILD, Side::OfTeam, NoBuilding, LEGION_FRIEND},
    {SKILL_TARGETTYPE_MYTEAMLONGACTORNOTBUILD, Side::OfTeam,
     [](Unit, Unit t) { return !t.IsBuilding() && IsRanged(t); }, LEGION_FRIEND},
    {SKILL_TARGETTYPE_ALLDOGFACEANDMONSTRENOTSUMM, Side::Any,
     [](Unit, Unit t) { return (t.IsDogface() || t.IsMonster()) && !IsSummoned(t); }, LEGION_ALLL},
    // The next four target types refer to the target.
    {SKILL_TARGETTYPE_ALLTARGETLEGIONACTOR, Side::OfLegion, nullptr, LEGION_ENEMY},
    {SKILL_TARGETTYPE_ALLTARGETLEGIONHERO, Side::OfLegion, nullptr, LEGION_ENEMY},
    {SKILL_TARGETTYPE_ALLTARGETLEGIONHERODOGFACE, Side::OfLegion, nullptr, LEGION_ENEMY},
    {SKILL_TARGETTYPE_ALLTARGETTEAMHERO, Side::OfLegion, nullptr, LEGION_ENEMY},
    {SKILL_TARGETTYPE_CASTERHOLEGIONALLHERO, Side::Enemy, nullptr, LEGION_ENEMY},
    {SKILL_TARGETTYPE_ALLMONSTER, Side::Enemy, [](Unit, Unit t) { return t.IsMonster(); },
     LEGION_ENEMY},
    {SKILL_TARGETTYPE_MYTEAMHERO, Side::OfTeam, Hero, LEGION_FRIEND},
    {SKILL_TARGETTYPE_CASTERCURTEAMGROUPALLDOGFACENOTSUMM, Side::OfTeam, IsInSameGroup,
     LEGION_FRIEND, true},
    {SKILL_TARGETTYPE_ALLNOTSTATICSUMM, Side::Any,
     [](Unit, Unit t) { return !t.IsStillSummoned(); }, LEGION_ALLL},
    {SKILL_TARGETTYPE_MYALLNOTBUILDANDSUMM, Side::OfLegion, NoBuildingNorSummoned, LEGION_FRIEND},
    {SKILL_TARGETTYPE_MYDOGFACENOTSUMM, Side::OfLegion, UnsummonedDogface, LEGION_FRIEND},
    {SKILL_TARGETTYPE_ENEMYDOGDOGFACENOTSUMM, Side::Enemy, UnsummonedDogface, LEGION_ENEMY},
    {SKILL_TARGETTYPE_STASISTRAP, Side::Enemy, [](Unit, Unit t) { return t.IsStasisTrap(); },
     LEGION_ENEMY},
    {SKILL_TARGETTYPE_ALLENEMYTOWER, Side::Enemy, [](Unit, Unit t) { return t.IsTower(); },
     LEGION_ENEMY},
    {SKILL_TARGETTYPE_ALLSELFNOBUILDUNDERCONSTRUCTION, Side::Any, nullptr, LEGION_FRIEND},
    {SKILL_TARGETTYPE_CALLER, Side::Any, [](Unit o, Unit t) { return o.GetCallerActor() == &t; },
     LEGION_FRIEND},
    {SKILL_TARGETTYPE_TARGETALLNOTBUILDANDSUMM, Side::Enemy, NoBuildingNorSummoned, LEGION_ENEMY},
    {SKILL_TARGETTYPE_TARGETALLNOTBUILDANDSUMMANDHERO, Side::Enemy,
     [](Unit o, Unit t) { return NoBuildingNorSummoned(o, t) && !t.IsHero(); }, LEGION_ENEMY},
    {SKILL_TARGETTYPE_TARGETALLNOTMONSTORNOINBATTLE, Side::Enemy,
     [](Unit, Unit t) { return !t.IsMonster() || t.GetAISystem()->IsInBattle(); }, LEGION_ENEMY},
    {SKILL_TARGETTYPE_HERODOGFACENOTSUMMONER, Side::Enemy,
     [](Unit, Unit t) { return (t.IsHero() || t.IsDogface()) && !IsSummoned(t); }, LEGION_ENEMY},
    {SKILL_TARGETTYPE_ALLNOTBUILDANDFRIEND, Side::OfTeam, NoBuilding, LEGION_FRIEND},
    {SKILL_TARGETTYPE_ALLBUILDNOTFRIEND, Side::OfTeam, Building, LEGION_FRIEND},
    {SKILL_TARGETTYPE_MYBASEBUILD, Side::OfLegion, [](Unit, Unit t) { return IsBase(t); },
     LEGION_FRIEND},
    {SKILL_TARGETTYPE_TARGETALLNOTBUILDANDSTILLSUMM, Side::Enemy,
     [](Unit, Unit t) { return !t.IsBuilding() && !t.IsStillSummoned(); }, LEGION_ENEMY},
    {SKILL_TARGETTYPE_ALL_NOTBUILDING, Side::Any, NoBuilding, LEGION_ALLL},
};

// Runs at compile time. Row 0 must hold the type with value 0, row 1 the type with value 1, and so
// on; two swapped rows or a gap in the middle make it false.
constexpr bool IsInOrder() {
    for (size_t i = 0; i < std::size(kTargetRules); ++i)
        if (static_cast<size_t>(kTargetRules[i].type) != i) return false;
    return true;
}
// The count catches what IsInOrder cannot: rows missing at the end still leave the rest in order.
// Adding a target type means adding its row and raising this number.
static_assert(std::size(kTargetRules) == 48 && IsInOrder());

/// Logs an error and returns null for an unknown target type.
const TargetRule* RuleOf(SkillTargetType type) {
    // A negative value becomes a huge size_t, so the single upper bound below rejects it as well.
    // With 48 rows, 47 is the last valid index.
    const auto index = static_cast<size_t>(type);
    if (index < std::size(kTargetRules)) return &kTargetRules[index];
    LogUtils::LogError("技能表中找不到目标类型:{0}", static_cast<int>(type));
    return nullptr;
}

// Team and legion are compared separately: OfTeam looks only at the team, the other two relative
// sides only at the legion.
bool IsOfSide(Side side, Unit owner, Unit target) {
    switch (side) {
        case Side::Any:
            return true;
        case Side::OfTeam:
            return owner.GetTeamType() == target.GetTeamType();
        default:
            // Serves both OfLegion and Enemy. With different legions the left side is false; for
            // Enemy the right side is false too, so the result is true, while for OfLegion it is
            // false. Enemy thus means any legion other than the owner's.
            return (owner.GetLegionType() == target.GetLegionType()) == (side == Side::OfLegion);
    }
}

}  // namespace

// Tests `owner` exactly as given. For the types that refer to the target, the caller has to pass
// the unit from GetSkillTargetOwner, since no swap happens here. A null unit or an unknown type
// gives false, and the predicate runs only after the null checks and the side test.
bool SkillUtils::IsSkillTargetConditions(SkillTargetType skillTargetType, const BattleActor* owner,
                                         const BattleActor* target) {
    const TargetRule* rule = RuleOf(skillTargetType);
    return rule && owner && target && IsOfSide(rule->side, *owner, *target) &&
           (!rule->fits || rule->fits(*owner, *target));
}

BattleActor* SkillUtils::GetSkillTargetOwner(SkillTargetType skillTargetType, BattleActor* owner,
                                             BattleActor* target) {
    // Relies on the four types having consecutive values, as their adjacent rows in the table
    // show. An enum value inserted between them would be treated as referring to the target too.
    const bool refersToTarget = skillTargetType >= SKILL_TARGETTYPE_ALLTARGETLEGIONACTOR &&
                                skillTargetType <= SKILL_TARGETTYPE_ALLTARGETTEAMHERO;
    return refersToTarget ? target : owner;
}

// An unknown type is logged by RuleOf and then searched for among enemies, so the caller gets a
// usable value in each case.
TeamLegionType SkillUtils::GetLegionTypeFromSkillTargetType(SkillTargetType skillTargetType) {
    const TargetRule* rule = RuleOf(skillTargetType);
    return rule ? rule->searched : LEGION_ENEMY;
}

// Picks a unit without testing it against the rule's side or predicate. MYDOGFACE, for instance,
// returns the owner whatever kind of unit it is, so a caller that needs the conditions met must
// also use IsSkillTargetConditions.
BattleActor* SkillUtils::GetSkillTargetByTargetType(SkillTargetType skillTargetType,
                                                    BattleActor* owner, BattleActor* target) {
    // Handled before the table because the result is neither of the two units given, but a base
    // obtained from a team.
    if (skillTargetType == SKILL_TARGETTYPE_MYBASEBUILD) {
        // The owner's team supplies the base if the owner passes IsControlPlayerLegion; otherwise
        // the target's team does, also when the owner is null. Without such a unit, or if it has
        // no team, the result is null.
        const BattleActor* member = owner && owner->IsControlPlayerLegion() ? owner : target;
        return member && member->GetBattleTeam() ? member->GetBattleTeam()->GetLegionAliveBase()
                                                 : nullptr;
    }
    const TargetRule* rule = RuleOf(skillTargetType);
    return rule && rule->isOwner ? owner : target;
}

// --- range ---

bool SkillUtils::IsTargetInSkillAtkRange(const MobaSkill* skill, const BattleActor* target) {
    // Widened to 64 bits before squaring: a distance of 50000 squares to 2500000000, more than a
    // 32-bit int holds. Comparing squares avoids a square root, and a target exactly at the limit
    // is in range.
    const int64_t distance = skill->GetAttackDistance(target);
    return distance * distance >= BattleUtils::GetBattleActorDistanceSq(skill->GetOwner(), target);
}

// Matches what the skill can attack with how the target moves. No target counts as a match, so
// casts without one are not blocked here.
bool SkillUtils::IsAttackTargetMoveType(const MobaSkill* skill, const BattleActor* target) {
    if (!target) return true;
    const SkillAtkActorType attacked = skill->GetSkillData().GetSkillAtkActorType();
    const ResActorMoveType moves = target->GetActorMoveType();
    const bool isOnGround = moves == ResActorMoveType::ACTORMOVETYPE_GROUND;
    // An air-only skill needs a target that does not move on the ground. A net trap takes such a
    // target out of its reach.
    if (attacked == SkillAtkActorType::SKILLATKACTORTYPE_AIR)
        return !isOnGround && !target->IsInNetTrap();
    // From here on the skill attacks ground only and the target is not a ground mover, because
    // each other combination has returned.
    if (isOnGround || attacked != SkillAtkActorType::SKILLATKACTORTYPE_GROUND) return true;
    // A flying target can be hit by a ground-only skill only while it is in a net trap, and then
    // only by a normal skill. This mirrors the air-only case above, where the trap has the
    // opposite effect.
    if (moves == ResActorMoveType::ACTORMOVETYPE_AIR)
        return target->IsInNetTrap() && skill->IsNormalSkill();
    // Reached by targets that move neither on the ground nor in the air. They are accepted unless
    // the skill's cast condition asks for a ground target.
    return skill->GetSkillData().GetTrigCastCondType() !=
           SkillTrigCastCondType::SKILLTRIGCONDTYPE_TARGETGROUND;
}

bool SkillUtils::IsIgnorePositionX(const MobaSkill* mobaSkill) {
    return mobaSkill &&
           mobaSkill->GetSkillPointAreaType() == SkillPointAreaType::ASKILLPOINTAREA_RECTANGLE;
}

// --- units excluded by the skill's row ---

namespace {

// Parameters of zero or less count as unset and are never passed to `matches`. With parameters 0
// and 12, only 12 is tested; with both unset, the result is false and nothing is excluded.
bool EitherParamMatches(const ResSkillTargetCullExport& cull, auto matches) {
    return (cull.GetParam(0) > 0 && matches(cull.GetParam(0))) ||
           (cull.GetParam(1) > 0 && matches(cull.GetParam(1)));
}

bool IsCulledByRow(const ResSkillTargetCullExport& cull, LegionType casterLegionType,
                   BattleActor& target) {
    const ActorBuffMgr* buffs = target.GetBuffMgr();
    // A target without a buff manager has no buff group, so it is not excluded by this test. The
    // buff subtype case below treats a missing manager the other way and excludes the unit.
    const auto hasGroup = [buffs](int id) { return buffs && buffs->IsContainBuff(id); };
    switch (static_cast<SkillTargetStatusCullType>(cull.chType())) {
        case SkillTargetStatusCullType::SKILLTTARGETSTATUSCULLYPE_BUFFGROUP:
            return EitherParamMatches(cull, hasGroup);
        case SkillTargetStatusCullType::SKILLTTARGETSTATUSCULLYPE_FULLHP:
            return target.GetActorAttrMgr()->IsHPFull();
        case SkillTargetStatusCullType::SKILLTTARGETSTATUSCULLYPE_SKILLFIELD:
            return EitherParamMatches(cull, [&target](int id) {
                return target.GetBattle()->GetSkillMgr()->HasContainSkillField(id, &target);
            });
        case SkillTargetStatusCullType::SKILLTTARGETSTATUSCULLYPE_BUFFGROUP_ENEMY:
            return target.GetLegionType() == casterLegionType && EitherParamMatches(cull, hasGroup);
        case SkillTargetStatusCullType::SKILLTTARGETSTATUSCULLYPE_SPECIFICUNIT:
            // Works in reverse to the other cases: the parameters name what may stay. With
            // parameter 0 set to 501, each unit whose ID is not 501 is excluded; with parameter 1
            // set to 1, each unit that is not a hero is. If both are set, a unit must meet both to
            // stay.
            return (cull.GetParam(0) > 0 && target.GetResID() != cull.GetParam(0)) ||
                   (cull.GetParam(1) == 1 && !target.IsHero());
        case SkillTargetStatusCullType::SKILLTTARGETSTATUSCULLYPE_BUFFSUBTYPE:
            return !buffs || EitherParamMatches(cull, [buffs](int type) {
                return buffs->IsHaveBuffBySubType(static_cast<BuffPropertySubType>(type));
            });
        // A slot whose type is none of the above excludes nothing.
        default:
            return false;
    }
}

// Applies only to the SAMETARGET mutex type; with another type, or for a target without an AI
// system, it excludes nothing. The filter is looked up by skill group, so skills of one group
// share it.
bool IsTargetedByOthers(BattleActor& target, int skillGroupID, SkillCastMutexType mutexType) {
    return mutexType == SkillCastMutexType::SKILLCASTMUTEX_SAMETARGET && target.GetAISystem() &&
           target.GetAISystem()->GetActorAISkillDecision()->HasSkillMutexFilter(skillGroupID);
}

// Removes entries in place and keeps the order of the rest. The index advances only when a unit
// stays: after removing B from A, B, C, unit C sits at B's index and is tested next. The predicate
// must not change the list itself.
template <class IsExcluded>
void Cull(TList<BattleActor*>& targetList, IsExcluded isExcluded) {
    for (int i = 0; i < targetList.Count();) {
        if (isExcluded(*targetList[i]))
            targetList.RemoveAt(i);
        else
            ++i;
    }
}

}  // namespace

// Needs a skill with an owner, as both are used without a null check. Validity, stasis traps,
// magic immunity and the mutex are tested before the row, and one match is enough to remove a
// unit.
void SkillUtils::DoSkillTargetStatusCull(MobaSkill* skill, TList<BattleActor*>& targetList,
                                         SkillCastMutexType mutexType) {
    const LegionType legion = skill->GetOwner()->GetLegionType();
    Cull(targetList, [=](BattleActor& target) {
        // Magic immunity excludes a target of either legion here, unless the skill is of the
        // normal type or ignores immunity. The cull for phases looks at the damage type and the
        // legion instead.
        if (!BattleActorUtils::IsTargetValid(legion, &target) || target.IsStasisTrap() ||
            (target.IsMagicImm() && !skill->IsNormalSkillType() && !skill->IsIgnoreMagicImm()) ||
            IsTargetedByOthers(target, skill->GetSkillGroupID(), mutexType))
            return true;
        const MobaSkillData& data = skill->GetSkillData();
        return IsCulledByRow(*data.GetTargetCullExport(0), legion, target) ||
               IsCulledByRow(*data.GetTargetCullExport(1), legion, target);
    });
}

void SkillUtils::DoSkillPhaseTargetStatusCull(BattleActor* owner,
                                              const SkillDataCopy* skillDataCopy,
                                              TList<BattleActor*>& targetList,
                                              SkillCastMutexType mutexType) {
    const ResSkillDescExport* row = skillDataCopy->GetResSkillDesc();
    // Without a row the list stays as it is; even units that cannot be selected remain in it.
    if (!row) return;
    const LegionType legion = owner->GetLegionType();
    const bool isMagic = skillDataCopy->GetSkillDamageType() == SkillDmgType::SKILLDMGTYPE_MGC;
    Cull(targetList, [=](BattleActor& target) {
        // Immunity matters only for magic damage and only against another legion, so a magic phase
        // can still reach immune units of the owner's own legion.
        if (!target.CanBeSelect() ||
            (isMagic && target.GetLegionType() != legion && target.IsMagicImm()) ||
            IsTargetedByOthers(target, skillDataCopy->GetSkillGroupID(), mutexType))
            return true;
        return IsCulledByRow(*row->GetTargetCull(0), legion, target) ||
               IsCulledByRow(*row->GetTargetCull(1), legion, target);
    });
}

// The maximum applies only if the limit type is 0 and the maximum is at least 1. Otherwise the
// counter starts at INT_MAX, which in practice is no limit, so a maximum of 0 does not mean that
// nothing may be hit.
HitLimit::HitLimit(const ResSkillPhaseDescExport& phase)
    : m_Remaining(phase.chHitNumLimitType() == 0 && phase.chHitNumMax() >= 1 ? phase.chHitNumMax()
                                                                             : INT_MAX),
      m_CountsHeroes(phase.chHitContainHero() > 0) {}

// The count carries over between calls, so each separate group of hits needs its own HitLimit.
// With a maximum of 2 and heroes not counted, the sequence dogface, hero, dogface, dogface, hero
// gives true, true, true, false, true.
bool HitLimit::Admit(const BattleActor& actor) {
    // Must come before the check of the counter, so that uncounted heroes are still admitted once
    // the limit is used up.
    if (!m_CountsHeroes && actor.IsHero()) return true;
    if (m_Remaining == 0) return false;
    --m_Remaining;
    return true;
}
