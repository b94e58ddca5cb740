/*
 * Keeps the list of units that a unit can see, picks one as its target and reports changes of
 * target to the unit. On each update the list is refreshed if it is old enough, expired culls are
 * dropped, a lock is checked, a target is chosen if no lock holds, and a change is reported last.
 * The searches and the hero's choice read the same m_AroundActorList, so they know nothing newer
 * than its last refresh. Subclasses differ in GetSuitableTarget; heroes also drop locks on each
 * update. OnCreate must run before Init, because Init reads the owner's attributes.
 */
#include "battle/ai/ActorAIVision.h"

#include <algorithm>
#include <limits>

#include "base/StateVisitor.h"
#include "battle/actors/BattleActor.h"
#include "battle/actors/BattleActorBlackboard.h"
#include "battle/actors/BattleActorResData.h"
#include "battle/actors/BattleActorUtils.h"
#include "battle/actors/attributes/BattleActorAttrMgr.h"
#include "battle/actors/teams/BattleLegion.h"
#include "battle/actors/teams/BattleTeam.h"
#include "battle/ai/ActorAISystem.h"
#include "battle/ai/ActorAIUtils.h"
#include "battle/core/Battle.h"
#include "battle/core/BattleUtils.h"
#include "battle/map/BattleMapMgr.h"
#include "battle/map/MapFogMgr.h"
#include "battle/map/MapQuadTreeMgr.h"
#include "battle/skills/casts/BattleActorSkillMgr.h"
#include "battle/skills/casts/MobaSkill.h"
#include "battle/skills/phases/SkillUtils.h"
#include "tables/GameCoreDataMgr.h"
#include "tables/battle/Attributes.h"
#include "tables/battle/BattleTypes.h"
#include "tables/battle/CombatConstants.h"
#include "tables/battle/Monsters.h"

using enum AILockTargetType;

namespace {

// A target culled at 10000 is ignored until the update at 14000 or the first one after it.
constexpr int kCullTime = 4000;  ///< ms
// One past the last index of the four preferences, so an unlisted kind ranks behind each listed
// one.
constexpr int kUnlistedTargetLevel = 4;

// Any filter other than LEGION_ALLL and LEGION_FRIEND selects units of a different legion, neutral
// ones included.
bool IsOfLegion(TeamLegionType filter, const BattleActor& viewer, const BattleActor& target) {
    if (filter == TeamLegionType::LEGION_ALLL) return true;
    const bool isFriend = viewer.GetLegionType() == target.GetLegionType();
    return isFriend == (filter == TeamLegionType::LEGION_FRIEND);
}

bool IsOfKind(BattleActorType filter, const BattleActor& target) {
    return filter == BattleActorType::ACTORTYPE_MAX || target.GetActorType() == filter;
}

// The monster level is read only from dogfaces; other units count as level 0.
bool IsEliteOrBoss(const BattleActor& actor) {
    const int level = actor.IsDogface() ? actor.GetMonsterLevel() : 0;
    return level == static_cast<int>(MonsterLevel::ELITE) ||
           level == static_cast<int>(MonsterLevel::BOSS);
}

bool IsRanged(const BattleActor& actor) {
    return actor.GetWeaponType() == ResWeaponType::RESWEAPONTYPE_LONGDISTANCE;
}

// Appends without clearing the list, so calls for several legions add up. A null legion adds
// nothing.
void AddAlive(TList<BattleActor*>& list, const BattleLegion* legion) {
    if (!legion) return;
    for (const BattleTeam* team : legion->GetTeamList())
        for (BattleActor* actor : team->m_BattleActorList)
            if (actor->IsALive() && !actor->IsCaster()) list.Add(actor);
}

}  // namespace

// An entry whose endTime equals the current time is already dropped.
void ActorAIVisionCulled::OnFixedUpdate(int /*escapeTime*/) {
    if (m_CulledTargetList.Count() == 0) return;
    const int now = m_Owner->GetBattle()->GetBattleAccuTime();
    m_CulledTargetList.Retain([now](const CulledTarget& culled) { return now < culled.endTime; });
}

// Culling a target again while it is listed neither adds a second entry nor extends the first. The
// entry holds the object ID, not a pointer, so it may outlive the unit.
void ActorAIVisionCulled::AddCurCulledActor(BattleActor* target) {
    if (!IsActorCulled(target))
        m_CulledTargetList.Add(
            {target->GetObjectID(), m_Owner->GetBattle()->GetBattleAccuTime() + kCullTime});
}

// Does not look at endTime: an entry counts until OnFixedUpdate removes it.
bool ActorAIVisionCulled::IsActorCulled(const BattleActor* target) const {
    for (const CulledTarget& culled : m_CulledTargetList)
        if (culled.objID == target->GetObjectID()) return true;
    return false;
}

void ActorAIVisionCulled::CulledTarget::State(StateVisitor& visit) const {
    visit("objID", objID);
    visit("endTime", endTime);
}

void ActorAIVisionCulled::State(StateVisitor& visit) const {
    visit("m_CulledTargetList", m_CulledTargetList);
}

void ActorAIVision::OnCreate(BattleActor* owner) {
    m_Owner = owner;
    m_ActorAIVisionCulled.OnCreate(owner);
}

// Copies the radii and preferences from the owner. This class reads the attributes nowhere else,
// so a later change of them takes effect here only at the next Init.
void ActorAIVision::Init() {
    m_LockTargetType = LOCK_NONE;
    m_CurVisionRadius = m_Owner->GetActorAttrMgr()->GetAttr(ResAttrType::EN_ATTR_VISIONRADIUS);
    m_CurWarningRadius = m_Owner->GetActorAttrMgr()->GetAttr(ResAttrType::EN_ATTR_WARNRADIUS);
    for (size_t i = 0; i < m_PriorityAITargetType.size(); ++i)
        m_PriorityAITargetType[i] = static_cast<ResActrorAITargetType>(
            m_Owner->GetActorResData()->GetAITargetType(static_cast<int>(i)));
}

// Keeps the owner and the radii. m_LastTarget is reset together with m_CurTarget, so dropping the
// target here is not reported to the unit.
void ActorAIVision::Clear() {
    m_ActorAIVisionCulled.Clear();
    m_AroundActorList.Clear();
    m_BattleActorList.Clear();
    m_PriorityAITargetType = {};
    m_TargetBelongAITargetType = {};
    m_CurTarget = m_LastTarget = nullptr;
    m_LockTime = m_StartLockTime = 0;
    m_LockTargetType = LOCK_NONE;
}

void ActorAIVision::OnFixedUpate(int escapeTime) {
    const int now = m_Owner->GetBattle()->GetBattleAccuTime();
    LookAround(now);
    // Runs before the choice, so a target whose cull ends in this update can be chosen at once.
    m_ActorAIVisionCulled.OnFixedUpdate(escapeTime);
    // IsLockValid is reached only with a lock set, so its default case never has to handle
    // LOCK_NONE.
    if (!IsLockTarget() || m_IsForceUpdateTarget || !IsLockValid(now)) {
        m_LockTargetType = LOCK_NONE;
        ChooseTarget();
    }
    // Also reports changes made since the last update, such as by UnLockTarget. If the same target
    // was chosen again in the meantime, nothing is reported.
    OnCheckTargetChange();
}

// After a refresh at 3000, a call at 4400 returns early and one at 4500 refreshes. In between, the
// list may hold units that have since died or moved, so users must check them again.
void ActorAIVision::LookAround(int now) {
    if (now - m_LastUpdateAroundTime < m_UpdateAroundInterval) return;
    m_LastUpdateAroundTime = now;
    UpdateAroundActor();
}

/// Replaces a target in range only by a preferred one; and a preferred target in range only if
/// m_IsForceUpdateTarget is set.
void ActorAIVision::ChooseTarget() {
    BattleActor* candidate = GetSuitableTarget();
    if (candidate == m_CurTarget) return;
    const bool isInReach = LastTargetValid(m_CurTarget);
    const bool keepsTarget = !m_IsForceUpdateTarget && isInReach && IsTargetIsPriority(m_CurTarget);
    // A null candidate has no priority, so it never displaces a target in reach, but it does clear
    // one out of reach. Even with m_IsForceUpdateTarget, a target in reach gives way only to a
    // preferred candidate.
    if (!keepsTarget && (!isInReach || IsTargetIsPriority(candidate))) m_CurTarget = candidate;
}

// The null argument makes IsTargetValid test m_CurTarget, so the cases below can use that pointer
// without a check.
bool ActorAIVision::IsLockValid(int now) const {
    if (!IsTargetValid(nullptr)) return false;
    // A lock of 3000 set at 10000 is in time up to and including 13000. After a plain LockTarget
    // both values are 0, so this is false as soon as the battle clock is past 0.
    const bool isInTime = now - m_StartLockTime <= m_LockTime;
    switch (m_LockTargetType) {
        case LOCK_NORMAL:
            return IsTargetInVisual(m_CurTarget);
        case LOCK_DURALTIME:
            return isInTime;
        // Other lock types hold for their time at any distance, and after it for as long as the
        // target stays within the maximum radius.
        default:
            return isInTime || IsTargetInVisualMax(m_CurTarget);
    }
}

/// The players' legion sees what is within vision range. All others always see that legion and the
/// neutral units.
void ActorAIVision::UpdateAroundActor() {
    m_AroundActorList.Clear();
    const Battle& battle = *m_Owner->GetBattle();
    if (m_Owner->GetLegionType() == LegionType::LEGION_JUSTICE) {
        battle.GetMapMgr()->GetAreaFinder()->GetRangeActors(
            m_AroundActorList, m_Owner->GetPosition(), m_CurVisionRadius, true,
            static_cast<int>(m_Owner->GetTeamType()),
            static_cast<int>(TeamLegionType::LEGION_ALLL));
        return;
    }
    // No distance is checked here; that is left to the area tests. The unit's own legion is not
    // added unless it is the neutral one, so searches for friends find nobody of that legion.
    AddAlive(m_AroundActorList, battle.GetLegion(LegionType::LEGION_JUSTICE));
    AddAlive(m_AroundActorList, battle.GetLegion(LegionType::LEGION_NEUTRAL));
}

// Either pointer may be null, when a target is gained or lost. m_LastTarget changes only after the
// call, so one change is reported once.
void ActorAIVision::OnCheckTargetChange() {
    if (m_CurTarget == m_LastTarget) return;
    m_Owner->OnAITargetChange(m_CurTarget, m_LastTarget);
    m_LastTarget = m_CurTarget;
}

// Only the unit's own legion is ruled out, so neutral units can be locked if the attack checks
// allow it.
bool ActorAIVision::CanLock(const BattleActor* target) const {
    return target && target->GetLegionType() != m_Owner->GetLegionType() &&
           BattleActorUtils::IsCanAtkTargetByType(m_Owner, target) &&
           BattleActorUtils::IsCanAtkBySkillType(m_Owner, target);
}

// A refused target, null included, leaves the present target and lock as they are; use
// UnLockTarget to release. Neither distance nor culling is checked. The change is reported before
// the new lock type is set, so the unit still sees the old type during that call.
void ActorAIVision::LockTarget(BattleActor* target, AILockTargetType lockType) {
    if (!CanLock(target)) return;
    m_CurTarget = target;
    OnCheckTargetChange();
    m_LockTargetType = lockType;
    m_LockTime = m_StartLockTime = 0;
}

void ActorAIVision::LockTargetByTime(BattleActor* target, int lockTime, AILockTargetType lockType) {
    // LockTarget does not tell whether it refused. Without this check, a refused target would give
    // the old lock a new duration.
    if (!CanLock(target)) return;
    LockTarget(target, lockType);
    // Must follow LockTarget, which sets both times to 0.
    m_LockTime = lockTime;
    m_StartLockTime = m_Owner->GetBattle()->GetBattleAccuTime();
}

// m_LastTarget stays, so that the next OnCheckTargetChange can report the loss.
void ActorAIVision::UnLockTarget() {
    m_CurTarget = nullptr;
    m_LockTargetType = LOCK_NONE;
}

void ActorAIVision::AddCurCulledActor() {
    if (!m_CurTarget) return;
    // Must come before UnLockTarget, which sets m_CurTarget to null.
    m_ActorAIVisionCulled.AddCurCulledActor(m_CurTarget);
    UnLockTarget();
}

bool ActorAIVision::IsTargetValid(BattleActor* target) const {
    if (!target) target = m_CurTarget;
    return target && target->GetLegionType() != m_Owner->GetLegionType() &&
           BattleActorUtils::IsTargetValid(m_Owner, target);
}

// The null check matters: IsTargetValid would take null to mean the current target and could
// return true.
bool ActorAIVision::LastTargetValid(BattleActor* target) const {
    return target && BattleActorUtils::IsCanAtkTargetByType(m_Owner, target) &&
           IsTargetValid(target) && ActorAIUtils::IsTargetInNormalAttackRange(m_Owner, target);
}

bool ActorAIVision::IsTargetIsPriority(BattleActor* target) const {
    if (!target) return false;
    for (const ResActrorAITargetType type : m_PriorityAITargetType) {
        // ACTORAITARGETTYPE_ALL ends the search, so preferences after it give no priority.
        if (type == ResActrorAITargetType::ACTORAITARGETTYPE_ALL) return false;
        if (BattleActorUtils::IsAITargetType(type, target)) return true;
    }
    return false;
}

// Measures to the target's centre, without its radius, and needs it to be visible through the fog.
bool ActorAIVision::IsTargetInVisual(BattleActor* target) const {
    return target->GetFogVisibleByLegionType(m_Owner->GetLegionType()) &&
           BattleUtils::GetBattleActorDistanceSq(m_Owner, target) <= Square(m_CurVisionRadius);
}

// Ignores fog and adds the target's radius: with a radius of 500 the limit is 200500. The sum and
// its square are 64-bit, as the square would overflow an int.
bool ActorAIVision::IsTargetInVisualMax(BattleActor* target) const {
    return BattleUtils::GetBattleActorDistanceSq(m_Owner, target) <=
           Square(int64_t{m_CurMaxVisionRadius} + target->GetRadius());
}

// Without a fog manager only the distance counts.
bool ActorAIVision::IsTargetPosInVisual(const LogicVector3& targetPos) const {
    const MapFogMgr* fog = m_Owner->GetBattle()->GetMapMgr()->GetMapFogMgr();
    if (fog && !fog->IsCanBeVisibleInFogByLegionType(targetPos, m_Owner->GetLegionType()))
        return false;
    return BattleUtils::GetPositionDistanceSq(m_Owner->GetPosition(), targetPos) <=
           Square(m_CurVisionRadius);
}

bool ActorAIVision::IsTargetInWarning(BattleActor* target, MobaSkill* mobaSkill) const {
    return IsTargetInAttackArea(target, m_CurWarningRadius,
                                mobaSkill && SkillUtils::IsIgnorePositionX(mobaSkill));
}

bool ActorAIVision::IsTargetInNormalAttackRange(BattleActor* target) const {
    return target && !target->IsDead() &&
           ActorAIUtils::IsTargetInNormalAttackRange(m_Owner, target);
}

// Without a skill, the first normal skill sets the distance; if there is none either, the warning
// radius does. Only a given skill can make x be ignored.
bool ActorAIVision::IsTargetInAttackArea(BattleActor* actor, MobaSkill* mobaSkill) const {
    if (mobaSkill)
        return IsTargetInAttackArea(actor, mobaSkill->GetSkillData().GetAttackDistance(),
                                    SkillUtils::IsIgnorePositionX(mobaSkill));
    const MobaSkill* normal = m_Owner->GetActorSkillMgr()->GetNormalSkillByIndex(0);
    const int area = normal ? normal->GetSkillData().GetAttackDistance() : m_CurWarningRadius;
    return IsTargetInAttackArea(actor, area, false);
}

// Reaches to the target's edge: with an area of 3000 and a radius of 500, a distance of exactly
// 3500 still counts.
bool ActorAIVision::IsTargetInAttackArea(BattleActor* target, int attackArea, bool ignoreX) const {
    return BattleUtils::GetBattleActorDistanceSq(m_Owner, target, ignoreX) <=
           Square(int64_t{attackArea} + target->GetRadius());
}

// Despite the name, `legion` decides whether friends or enemies are found. `mobaSkill` matters
// only outside the warning area, and may be null there.
void ActorAIVision::GetEnemyActorsByAreaType(FindActorAreaType findActorAreaType,
                                             TList<BattleActor*>& actorList,
                                             BattleActorType actorType, TeamLegionType legion,
                                             MobaSkill* mobaSkill) const {
    const bool isWarning = findActorAreaType == FindActorAreaType::WARINING_AREA;
    for (BattleActor* actor : m_AroundActorList)
        if (IsLockTargetConditional(m_Owner, actor, actorType, legion) &&
            (isWarning ? IsTargetInWarning(actor, nullptr)
                       : IsTargetInAttackArea(actor, mobaSkill)))
            actorList.Add(actor);
}

// Checks neither validity, distance nor culling, unlike GetEnemyActorsByAreaType.
void ActorAIVision::GetEnemyActorList(TList<BattleActor*>& actorList, BattleActorType actorType,
                                      TeamLegionType legion) const {
    for (BattleActor* actor : m_AroundActorList) {
        if (m_Owner->IsMonster() && actor->GetAISystem()->IsFollowSelfTeamGroupTrigger()) continue;
        const bool isForeignGate = m_Owner->IsTower() && actor->IsGate() &&
                                   actor->GetLegionType() == LegionType::LEGION_NEUTRAL;
        if (!isForeignGate && IsOfKind(actorType, *actor) && IsOfLegion(legion, *m_Owner, *actor))
            actorList.Add(actor);
    }
}

// The cull list is this unit's own, whichever `owner` is passed.
bool ActorAIVision::IsLockTargetConditional(BattleActor* owner, BattleActor* target,
                                            BattleActorType filterActorType,
                                            TeamLegionType filterLegion) const {
    return BattleActorUtils::IsTargetValid(owner, target) &&
           BattleActorUtils::IsCanAtkTargetByType(owner, target) &&
           IsOfKind(filterActorType, *target) && IsOfLegion(filterLegion, *owner, *target) &&
           !m_ActorAIVisionCulled.IsActorCulled(target);
}

// Returns the first match in list order, not the nearest or the weakest. It overwrites
// m_BattleActorList, which IsExistUnitReleseSpecificSkill uses too.
BattleActor* ActorAIVision::GetHPNotFullFriend() {
    m_BattleActorList.Clear();
    GetEnemyActorsByAreaType(FindActorAreaType::WARINING_AREA, m_BattleActorList,
                             BattleActorType::DOGFACE, TeamLegionType::LEGION_FRIEND, nullptr);
    for (BattleActor* actor : m_BattleActorList)
        if (!actor->GetActorAttrMgr()->IsHPFull()) return actor;
    return nullptr;
}

bool ActorAIVision::IsExistUnitReleseSpecificSkill(SkillCostType costType) {
    m_BattleActorList.Clear();
    GetEnemyActorsByAreaType(FindActorAreaType::WARINING_AREA, m_BattleActorList,
                             BattleActorType::ACTORTYPE_MAX, TeamLegionType::LEGION_ENEMY, nullptr);
    FilterStealthTarget(m_BattleActorList);
    for (BattleActor* actor : m_BattleActorList) {
        const int id = actor->GetActorBlackboard()->GetLastCastAutoSkillID();
        // IDs below 1 are not looked up, and a skill that is not found is skipped.
        const MobaSkill* skill = actor->IsInSkill() && id >= 1 ? actor->GetSkillByID(id) : nullptr;
        if (skill && skill->IsSkillCostType(costType)) return true;
    }
    return false;
}

// Takes the first gate in list order, whatever its legion or distance.
bool ActorAIVision::GetAroundGate(BattleActor*& gate) const {
    gate = nullptr;
    for (BattleActor* actor : m_AroundActorList)
        if (!gate && actor->IsGate()) gate = actor;
    return gate != nullptr;
}

void ActorAIVision::FilterStealthTarget(TList<BattleActor*>& actorList) const {
    const LegionType viewer = m_Owner->GetLegionType();
    actorList.Retain([viewer](BattleActor* actor) { return !actor->IsInStealthByView(viewer); });
}

// The rank is the index in the preferences, and ACTORAITARGETTYPE_ALL leaves a gap: for kinds A,
// ALL, B, NONE, A gets 0, B gets 2 and the flag is set. A kind listed twice keeps the later index.
// Kinds must be below 10, the size of the rank table.
void ActorAIVision::ResetAiTargetData(bool& targetTypeNoneExist) {
    m_ActorAiTargetTypeLevel.fill(kUnlistedTargetLevel);
    targetTypeNoneExist = false;
    for (size_t i = 0; i < m_PriorityAITargetType.size(); ++i) {
        const ResActrorAITargetType type = m_PriorityAITargetType[i];
        if (type == ResActrorAITargetType::ACTORAITARGETTYPE_ALL) continue;
        if (type == ResActrorAITargetType::ACTORAITARGETTYPE_NONE) {
            targetTypeNoneExist = true;
            return;
        }
        m_ActorAiTargetTypeLevel[static_cast<size_t>(type)] = static_cast<int>(i);
    }
}

// Needs ResetAiTargetData first, as the ranks start at 0. The best rank wins: a target of kinds
// ranked 2 and 0 gets 0.
int ActorAIVision::GetAiTargetLevel(BattleActor* target) {
    m_TargetBelongAITargetType = {};
    BattleActorUtils::GetBelongAITargetType(target, m_TargetBelongAITargetType);
    int level = kUnlistedTargetLevel;
    for (size_t i = 0; i < m_ActorAiTargetTypeLevel.size(); ++i)
        if (m_TargetBelongAITargetType[i]) level = std::min(level, m_ActorAiTargetTypeLevel[i]);
    return level;
}

// Leaves out what OnCreate and Init set, such as the radii, and the scratch list
// m_BattleActorList.
void ActorAIVision::State(StateVisitor& visit) const {
    visit("m_ActorAIVisionCulled", m_ActorAIVisionCulled);
    visit("m_CurTarget", m_CurTarget);
    visit("m_LastTarget", m_LastTarget);
    visit("m_LockTargetType", m_LockTargetType);
    visit("m_LockTime", m_LockTime);
    visit("m_StartLockTime", m_StartLockTime);
    visit("m_AroundActorList", m_AroundActorList);
    visit("m_LastUpdateAroundTime", m_LastUpdateAroundTime);
}

void ActorAIHeroVision::OnCreate(BattleActor* owner) {
    ActorAIVision::OnCreate(owner);
    // Makes each update drop a lock, so a lock on a hero lasts until the next update at most.
    m_IsForceUpdateTarget = true;
    const auto* row = BattleRowOf<ResBattleSettingDescExport>(
        static_cast<int>(BattleCongfigType::BATTLECONFIGTYPE_DANGERDIS));
    // Without the row, the default from the header stays.
    if (row) m_dangerousDis = row->GetParam(0);
}

/// Distance is cheaper to check than whether a unit is a valid target, so it comes first.
BattleActor* ActorAIHeroVision::GetSuitableTarget() {
    struct Nearest {
        BattleActor* actor = nullptr;
        int64_t distance = std::numeric_limits<int64_t>::max();
    } leader, shooter, other;

    const int64_t danger = Square(m_dangerousDis);
    for (BattleActor* actor : m_AroundActorList) {
        // Ignores x for the ranking, while IsTargetInWarning below does count it.
        const int64_t distance = BattleUtils::GetBattleActorDistanceSq(m_Owner, actor, true);
        // Elites are tested first, so a ranged elite is a leader. With 40000, a unit at exactly
        // that distance goes to `other`.
        Nearest* rival = &other;
        if (distance < danger && IsEliteOrBoss(*actor))
            rival = &leader;
        else if (distance < danger && IsRanged(*actor))
            rival = &shooter;
        // The strict comparison keeps the earlier unit when two are equally far.
        if (distance < rival->distance &&
            IsLockTargetConditional(m_Owner, actor, BattleActorType::ACTORTYPE_MAX,
                                    TeamLegionType::LEGION_ENEMY) &&
            IsTargetInWarning(actor, nullptr))
            *rival = {actor, distance};
    }
    // Groups are not compared by distance: a shooter at 39000 wins over another unit at 5000. Null
    // if nothing was eligible.
    if (leader.actor) return leader.actor;
    return shooter.actor ? shooter.actor : other.actor;
}

// Returns the first base found among the teams, without checking range or culling.
BattleActor* ActorAIDogfaceVision::GetSuitableTarget() {
    const BattleLegion* legion = m_Owner->GetBattle()->GetLegion(LegionType::LEGION_JUSTICE);
    if (!legion) return nullptr;
    for (const BattleTeam* team : legion->GetTeamList())
        if (BattleActor* base = team->GetBase()) return base;
    return nullptr;
}
