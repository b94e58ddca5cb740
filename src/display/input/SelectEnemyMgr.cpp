/*
 * Chooses the units that a skill or an attack is aimed at. Search() fills mTempActorList with the
 * units in range, the Find methods remove those that cannot be selected, are not shown or do not
 * suit the skill, and SortTarget() picks one by its rank. The list is shared and each search
 * overwrites it, so a result that refers to it has to be used before the next search. The
 * IsTargetVaild() overloads check a target that is already chosen, and the comparers order units
 * by distance or health.
 */
#include "display/input/SelectEnemyMgr.h"

#include "battle/actors/ActorTypes.h"
#include "battle/core/export/BattleActorExport.h"
#include "battle/core/export/BattleExport.h"
#include "battle/core/export/MobaSkillExport.h"
#include "display/actor/ActorDisplay.h"
#include "display/actor/ActorDisplayMgr.h"
#include "session/AppSettings.h"
#include "tables/battle/Attributes.h"
#include "tables/battle/BattleTypes.h"
#include "tables/battle/SkillTypes.h"

namespace {

bool IsVisible(const BattleActorExport* actor) {
    const ActorDisplay* display = ActorDisplayMgr::GetActorDisplay(actor);
    // A unit without a display counts as not visible.
    return display && display->GetVisiable();
}

int64_t SquaredGroundDistance(const LogicVector3& a, const LogicVector3& b) {
    LogicVector3 offset = a - b;
    // Height is ignored, so a unit on a hill is as near as one below it.
    offset.y = 0;
    return offset.magnitudeSq();
}

bool IsWithin(const LogicVector3& a, const LogicVector3& b, int distance) {
    // Compares squares, which needs no root, and includes the limit itself. The product is formed
    // in 64 bits, since a distance of 50000 already gives 2500000000, too much for an int.
    return SquaredGroundDistance(a, b) <= int64_t{distance} * distance;
}

/// The lowest rank is selected first.
int RankOf(const BattleActorExport& actor) {
    // The order of these names is the order of preference, from 0 to 3.
    enum { Hero, Dogface, Tower, Other };
    if (actor.IsHero()) return Hero;
    // With the automatic setting, buildings are equal to heroes, and the order of the list decides
    // between them. With other settings they come after dogfaces and summoned units.
    if (actor.IsTower() || actor.IsBase())
        return AppSettings::skillSelectTarget == SkillSelectTargeteSettings::SKILL_SELECT_AUTO
                   ? Hero
                   : Tower;
    return actor.IsDogface() || actor.IsSummoned() ? Dogface : Other;
}

/// One skill finishes off heroes with little health, and so prefers them to all other targets.
bool CanBeFinishedOff(const MobaSkillExport& skill, const BattleActorExport& target) {
    constexpr int kGroup = 1403040;
    constexpr int kHealth[] = {0, 700, 1200};  // by the skill's level
    const int level = skill.GetSkillLevel();
    // At level 1, a hero with 699 health qualifies and one with 700 does not. The level is checked
    // before it is used as an index; level 3 and above never qualify.
    return skill.GetSkillGroupID() == kGroup && target.IsHero() && level >= 0 &&
           level < std::ssize(kHealth) && target.GetHP() < kHealth[level];
}

}  // namespace

void SelectEnemyMgr::Search(const LogicVector3& center, int dis, BattleTeamType teamType,
                            TeamLegionType teamLegion) {
    // Cleared first, so that without a battle the result is empty and not that of the last search.
    mTempActorList.Clear();
    if (const BattleExport* battle = BattleExport::GetInstance())
        battle->GetFindRangeActors(mTempActorList, center, dis, false, static_cast<int>(teamType),
                                   static_cast<int>(teamLegion));
}

BattleActorExport* SelectEnemyMgr::SortTarget() const {
    BattleActorExport* first = nullptr;
    for (BattleActorExport* actor : mTempActorList)
        if (!first || RankOf(*actor) < RankOf(*first)) first = actor;
    return first;
}

BattleActorExport* SelectEnemyMgr::FindTargetBySkill(const BattleActorExport* attacker,
                                                     const MobaSkillExport* skill) {
    using enum SkillPointAreaType;
    // The attacker and the skill must not be null here. The target may be missing, in which case
    // the result is null.
    const SkillPointAreaType area = skill->GetSkillPointAreaType();
    // A skill aimed at a unit may look as far as NoTargetSearchDis, beyond its own reach. This
    // does not apply to circular areas or while the attacker is moving; then the attack distance
    // is the limit.
    const bool mayWalk = skill->GetSkillPointType() == SkillPointType::SKILLPOINTTYPE_TARGET &&
                         area != SKILLPOINTAREA_CIRCLE && area != SKILLPOINTAREA_CIRCULAR &&
                         !attacker->HasBehaviorStatuRun(ActorBehaviorType::Moving);
    return FindTargetActor(
        attacker, skill, mayWalk ? NoTargetSearchDis : skill->GetAttackDistance(),
        MobaSkillExport::GetLegionTypeFromSkillTargetType(skill->GetSkillTargetType()));
}

BattleActorExport* SelectEnemyMgr::FindTargetActor(const BattleActorExport* attacker,
                                                   const MobaSkillExport* skill, int dis,
                                                   TeamLegionType teamLegion) {
    Search(attacker->GetPosition(), dis, attacker->GetTeamType(), teamLegion);
    // Filters before the choice is made, so that a hidden or unsuitable unit of a better rank
    // cannot displace a usable one.
    mTempActorList.Retain([&](const BattleActorExport* actor) {
        return actor->CanBeSelect() && SelectEnemyUtils::IsSkillTarget(*skill, attacker, actor) &&
               IsVisible(actor);
    });
    // Goes before the ranking: the first hero in the list with little enough health is taken, even
    // if another hero or a building has the same rank.
    for (BattleActorExport* actor : mTempActorList)
        if (CanBeFinishedOff(*skill, *actor)) return actor;
    return SortTarget();
}

BattleActorExport* SelectEnemyMgr::FindTargetActor(const LogicVector3& attackerPos,
                                                   BattleTeamType teamType, int dis,
                                                   TeamLegionType teamLegion) {
    Search(attackerPos, dis, teamType, teamLegion);
    // There is no skill to ask here, so towers stay in the list whatever the attack is.
    mTempActorList.Retain(
        [](const BattleActorExport* actor) { return actor->CanBeSelect() && IsVisible(actor); });
    return SortTarget();
}

TList<BattleActorExport*>& SelectEnemyMgr::FindTargetActorsBySkillHitRegin(
    const BattleActorExport* owner, const LogicVector3& attackerPos, int dis,
    TeamLegionType teamLegion, SkillTargetType skillTargetType) {
    // Needed for the early return below, which would otherwise hand out the units of the last
    // search.
    mTempActorList.Clear();
    if (!owner) return mTempActorList;
    Search(attackerPos, dis, owner->GetTeamType(), teamLegion);
    // Buildings are left out for any target type. The result is in the order of the search, not
    // sorted by rank.
    mTempActorList.Retain([&](const BattleActorExport* actor) {
        return actor->CanBeSelect() && !actor->IsBuilding() &&
               BattleExport::IsSkillTargetConditions(skillTargetType, owner, actor) &&
               IsVisible(actor);
    });
    // This is the shared list itself; the next search changes it under the caller.
    return mTempActorList;
}

bool SelectEnemyMgr::IsTargetVaild(const BattleActorExport* attacker,
                                   const BattleActorExport* target, int maxDis) {
    // The target may be null, but the attacker may not. Stealth is judged from the side of the
    // attacker, while the other overload has no attacker and asks whether the unit is displayed.
    return target && target->IsALive() && attacker->IsALive() && target->CanBeSelect() &&
           !target->IsInStealthByView(attacker->GetLegionType()) &&
           IsWithin(attacker->GetPosition(), target->GetPosition(), maxDis);
}

bool SelectEnemyMgr::IsTargetVaild(const BattleActorExport* target, const LogicVector3& position,
                                   int maxDis) {
    return target && target->IsALive() && IsVisible(target) &&
           IsWithin(position, target->GetPosition(), maxDis);
}

int ActorDistanceCompare2::operator()(const BattleActorExport* a,
                                      const BattleActorExport* b) const {
    const int64_t toA = SquaredGroundDistance(a->GetPosition(), src);
    const int64_t toB = SquaredGroundDistance(b->GetPosition(), src);
    // Gives 1, 0 or -1. The difference of two squared distances might not fit into the int that is
    // returned.
    return (toA > toB) - (toA < toB);
}

int ActorDistanceComparer::operator()(const BattleActorExport* a,
                                      const BattleActorExport* b) const {
    // Reads the position of `src` at each comparison, so it must exist as long as the comparer is
    // used.
    return ActorDistanceCompare2{src->GetPosition()}(a, b);
}

int ActorHPComparer::operator()(const BattleActorExport* a, const BattleActorExport* b) const {
    // Negative when `a` has less health: 300 against 500 gives -200.
    return a->GetAttr(ResAttrType::EN_ATTR_HP) - b->GetAttr(ResAttrType::EN_ATTR_HP);
}

bool SelectEnemyUtils::IsSkillTarget(const MobaSkillExport& skill, const BattleActorExport* attaker,
                                     const BattleActorExport* target) {
    if (!target) return false;
    // Towers can be hit by the two kinds of normal skill only. This is tested before the skill's
    // own conditions, so these cannot allow it. Bases are not covered by this line.
    if (target->IsTower() && !skill.IsNormalSkill() && !skill.IsNormalAvatarSkill()) return false;
    return BattleExport::IsSkillTargetConditions(skill.GetSkillTargetType(), attaker, target) &&
           BattleExport::IsSkillCanAtkTargetByActorType(skill.GetSkillAtkActorType(), target,
                                                        &skill);
}
