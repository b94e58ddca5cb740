/*
 * Repeats a group's earlier orders to units that join it or revive, so that they catch up with the
 * others. SetExeCmdRuntime() stores each order in m_TeamGroupArmInfo, GetExeCmdRuntime() picks the
 * one that fits a unit, and OnExecuteLastCmd() sends it through the team's command system to the
 * ids in m_CtrlActorID, which the event handlers fill first. About once per second of battle time,
 * OnFixedUpdate() refreshes the target and middle positions. The team holds the member list, so
 * OnInit() must set m_Team before any method that looks at units.
 */
#include "battle/actors/teams/BattleTeamGroup.h"

#include "base/StateVisitor.h"
#include "battle/actors/BattleActor.h"
#include "battle/actors/BattleActorUtils.h"
#include "battle/actors/orders/BattleActorEventMgr.h"
#include "battle/actors/orders/BattleTeamCmdSystem.h"
#include "battle/actors/orders/CmdRuntime.h"
#include "battle/actors/teams/BattleTeam.h"
#include "battle/ai/ActorAIConfig.h"
#include "battle/ai/ActorAISystem.h"
#include "battle/core/Battle.h"
#include "battle/core/BattleDisplayUtils.h"
#include "battle/core/BattleUtils.h"
#include "battle/core/export/BattleTeamExport.h"
#include "battle/map/BattleMap.h"
#include "battle/map/BattleMapMgr.h"
#include "tables/battle/BattleTypes.h"
#include "tables/battle/Monsters.h"

namespace {

constexpr int kUpdateInterval = 1000;  // ms

// Subtype 0 matches every subtype. Dead units never match.
bool IsOfKind(const BattleActor* actor, BattleActorType type, BattleActorSubType subType) {
    const int expected = static_cast<int>(subType);
    return actor->IsALive() && actor->GetActorType() == type &&
           (expected == 0 || actor->GetActorSubType() == expected);
}

/// Stores an order's type and target.
template <class Info>
void StoreOrder(Info& info, const CmdRuntime& cmdRuntime) {
    // Writes only the fields that the order type uses. After a move, the entry may still hold the
    // target of an older attack, so readers must check m_LastExeCmdType before they trust
    // m_CmdAtkTarget.
    info.m_LastExeCmdType = cmdRuntime.GetCmdRuntimeType();
    if (info.m_LastExeCmdType != CmdRuntimeType::ATTACK) {
        info.m_CmdMoveTarget = cmdRuntime.GetMoveTarget();
        return;
    }
    BattleActor* target = cmdRuntime.GetAtkTarget();
    info.m_CmdAtkTarget = target;
    // Notes where the target stood, so that OnExecuteLastCmd() has a place to send units to when
    // the target can no longer be attacked.
    if (target) info.m_CmdMoveTarget = target->GetPosition();
}

}  // namespace

void ArmCmdRunTimeInfo::State(StateVisitor& visit) const {
    visit("m_bAllTeam", m_bAllTeam);
    visit("m_ArmResID", m_ArmResID);
    visit("m_LastExeCmdType", m_LastExeCmdType);
    visit("m_CmdMoveTarget", m_CmdMoveTarget);
    visit("m_CmdAtkTarget", m_CmdAtkTarget);
}

// The export exists from construction on, so GetBattleTeamGroupExport() is not null even before
// OnInit().
BattleTeamGroup::BattleTeamGroup()
    : m_BattleTeamGroupExport(std::make_shared<BattleTeamGroupExport>()) {}

BattleTeamGroup::~BattleTeamGroup() = default;

void BattleTeamGroup::OnInit(BattleTeam* team, BattleTeamGroupType teamGroupType) {
    m_Team = team;
    m_TeamGroupType = teamGroupType;
    m_BattleTeamGroupExport->OnInit(this);
}

void BattleTeamGroup::OnUnInit() {
    m_BattleTeamGroupExport->OnUnInit();
    m_TeamActorList.Clear();
    m_TeamGroupArmInfo.clear();
    m_LastTPTarget = {};
    m_LastCmdTp = false;
}

Battle* BattleTeamGroup::GetBattle() const {
    return m_Team->GetBattle();
}

const TList<BattleActor*>& BattleTeamGroup::Members() const {
    return m_Team->GetMember(m_TeamGroupType);
}

void BattleTeamGroup::OnFixedUpdate(int /*elapsedTime*/) {
    const int now = GetBattle()->GetBattleAccuTime();
    // The interval counts from the last run, not from fixed marks: after a run at 1030 ms, the
    // next comes at 2030 ms or later.
    if (now - m_StartTime < kUpdateInterval) return;
    m_StartTime = now;
    UpdateCmdAtk();
    UpdateNearestActorPosToAVGPos();
}

void BattleTeamGroup::UpdateCmdAtk() {
    // Follows the target only while the legion sees it. Once it is out of sight, m_CmdMoveTarget
    // stays at the last position noted, so its hidden movement does not leak into the order.
    if (m_LastExeCmdType != CmdRuntimeType::ATTACK || !m_CmdAtkTarget.IsVaild()) return;
    if (BattleUtils::IsTargetInLegionVisual(m_Team->GetBattleLegion(), m_CmdAtkTarget.ins))
        m_CmdMoveTarget = m_CmdAtkTarget.ins->GetPosition();
}

void BattleTeamGroup::UpdateNearestActorPosToAVGPos() {
    const LogicVector3 middle = GetAVGPosition();
    // -1 means that no unit was measured yet. Equal distances keep the earlier unit, and an empty
    // list leaves the old position in place.
    int64_t nearest = -1;
    for (const BattleActor* actor : GetActorList()) {
        const int64_t distance = BattleUtils::GetPositionDistanceSq(actor->GetPosition(), middle);
        if (nearest >= 0 && distance >= nearest) continue;
        nearest = distance;
        m_NearestActorPosToAVGPos = actor->GetPosition();
    }
}

void BattleTeamGroup::OnBattleActorSpawn(BattleActor* actor) {
    constexpr int kStartOfBattle = 1000;  // ms
    // AveragePosition() skips units with this trigger, so a late arrival does not pull the group's
    // middle towards itself. It is set before OnHeroRevival(), which may send the unit to that
    // middle.
    if (!m_Team->IsPlayer() && GetBattle()->GetBattleAccuTime() > kStartOfBattle)
        actor->GetAISystem()->SetSpawnBackTeamTrigger(true);
    OnHeroRevival(actor);
    // Hides the flag on the display only; m_bSetAssemblyPos and m_AssemblyPos keep their values.
    BattleDisplayUtils::GetBattleDispayEvent().ShowAssemblyFlag(m_Team->GetTeamType(),
                                                                m_TeamGroupType, {}, false);
}

void BattleTeamGroup::OnHeroRevival(BattleActor* actor) {
    OnHandlerToNewEnterGroupActor(actor, 1);
}

void BattleTeamGroup::OnActorSwitchToGroupCallBack(const TList<BattleActor*>& actorList) {
    for (BattleActor* actor : actorList) OnHandlerToNewEnterGroupActor(actor, actorList.Count());
}

void BattleTeamGroup::OnHandlerToNewEnterGroupActor(BattleActor* actor, int newcomers) {
    if (!actor) return;
    m_CtrlActorID.Clear();
    m_CtrlActorID.Add(actor->GetObjectID());
    // The count includes the newcomers, so they must already be in the team's list. If three units
    // join an empty group, it is 3 for each of them and they go to the assembly point, if one is
    // set. If one unit was there before, 4 > 3 and they get the last order. Dead heroes count as
    // well.
    const int count = GetActorList().Count();
    if (count == newcomers && m_bSetAssemblyPos) {
        m_Team->GetBattleTeamCmdSystem()->OnCmdMove(false, m_AssemblyPos, false, false,
                                                    static_cast<int8_t>(m_TeamGroupType),
                                                    &m_CtrlActorID, true, actor->IsFlying());
    } else if (count > newcomers) {
        // A summoned unit looks up orders under its caller's id, so it follows an order given to
        // the caller's kind. Without a caller it uses its own id.
        const BattleActor* caller = actor->IsSummoned() ? actor->GetCallerActor() : nullptr;
        OnExecuteLastCmd(actor, (caller ? caller : actor)->GetResID());
    }
}

void BattleTeamGroup::OnAvatarFinished(BattleActor* actor, int beforeResId) {
    // Orders to a kind are stored by id, so the lookup uses beforeResId: where it differs from the
    // unit's present id, the unit still finds the order it was under.
    m_CtrlActorID.Clear();
    m_CtrlActorID.Add(actor->GetObjectID());
    OnExecuteLastCmd(actor, beforeResId);
}

void BattleTeamGroup::OnBattleActorDie(BattleActor* actor) {
    // Both calls expect that the unit no longer counts as alive. Otherwise it would still be
    // listed as a member, and nothing would be cleared.
    ClearTeamGroupAssemblyPos();
    ClearTeamGroupArmInfo(actor);
}

void BattleTeamGroup::SetExeCmdRuntime(CmdRuntime* cmdRuntime, bool isCtrlTeamGroup,
                                       int kindArmResID) {
    // A new order ends the effect of a teleport: units that join from now on get this order, not a
    // move to the group's middle.
    m_LastCmdTp = false;
    bool isUpdated = false;
    ArmCmdRunTimeInfo* free = nullptr;
    // With entries for kinds 5 and 7, an order to kind 7 changes only the second, while a group
    // order overwrites both and marks them m_bAllTeam. A later order to kind 5 takes back the
    // first, and the second still holds the group order.
    for (ArmCmdRunTimeInfo& info : m_TeamGroupArmInfo) {
        if (isCtrlTeamGroup || info.m_ArmResID == kindArmResID) {
            StoreOrder(info, *cmdRuntime);
            info.m_bAllTeam = isCtrlTeamGroup;
            isUpdated = true;
        } else if (info.m_LastExeCmdType == CmdRuntimeType::NONE) {
            // Entries without an order are reused, so the deque grows only when none is left.
            free = &info;
        }
    }
    if (isUpdated) return;
    if (!free) free = &m_TeamGroupArmInfo.emplace_back();
    free->m_ArmResID = kindArmResID;
    free->m_bAllTeam = isCtrlTeamGroup;
    StoreOrder(*free, *cmdRuntime);
}

ArmCmdRunTimeInfo* BattleTeamGroup::GetExeCmdRuntime(bool isCtrlTeamGroup, int kindArmResID,
                                                     bool bLast) {
    ArmCmdRunTimeInfo* groupInfo = nullptr;
    ArmCmdRunTimeInfo* kindInfo = nullptr;
    for (ArmCmdRunTimeInfo& info : m_TeamGroupArmInfo) {
        // Must come first: m_bAllTeam is true by default, so an entry without an order would pass
        // for a group order.
        if (info.m_LastExeCmdType == CmdRuntimeType::NONE) continue;
        if (info.m_bAllTeam)
            groupInfo = &info;
        else if (!isCtrlTeamGroup && info.m_ArmResID == kindArmResID && (bLast || !kindInfo))
            kindInfo = &info;
    }
    // An order to the unit's kind outranks one to the whole group. Under group control kindInfo
    // stays null, so only group orders count.
    return kindInfo ? kindInfo : groupInfo;
}

void BattleTeamGroup::OnExecuteLastCmd(BattleActor* actor, int targetResId) {
    ArmCmdRunTimeInfo* last = GetExeCmdRuntime(m_bCtrlTeamGroup, targetResId, false);
    if (!last) return;
    // After a teleport the stored target may be far from where the group is now, so the entry
    // becomes a move to the middle of the flying or the ground units. The change stays in the
    // entry for later callers.
    if (m_LastCmdTp) {
        last->m_LastExeCmdType = CmdRuntimeType::MOVE;
        last->m_CmdMoveTarget = actor->IsFlying() ? GetAVGPositionAir() : GetAVGPositionGround();
    }
    // UpdateCmdAtk() and GetMoveTarget() read the group's own fields, so these must match the
    // order being repeated.
    if (m_bCtrlTeamGroup) {
        m_LastExeCmdType = last->m_LastExeCmdType;
        m_CmdAtkTarget = last->m_CmdAtkTarget;
        m_CmdMoveTarget = last->m_CmdMoveTarget;
    }

    BattleTeamCmdSystem& orders = *m_Team->GetBattleTeamCmdSystem();
    const auto group = static_cast<int8_t>(m_TeamGroupType);
    const LogicVector3 pos = last->m_CmdMoveTarget;  // copied: the order overwrites the entry
    if (last->m_LastExeCmdType == CmdRuntimeType::MOVE) {
        orders.OnCmdMove(true, pos, false, false, group, &m_CtrlActorID, true, actor->IsFlying());
        return;
    }
    // The attack is repeated only if the target still exists, is visible to the legion and is
    // valid for this unit. In all other cases, the unit gets OnCmdAFloor() at the stored position.
    BattleActor* target = last->m_CmdAtkTarget.Get();
    if (last->m_LastExeCmdType == CmdRuntimeType::ATTACK && target &&
        BattleUtils::IsTargetInLegionVisual(m_Team->GetBattleLegion(), target) &&
        BattleActorUtils::IsTargetValid(actor, target))
        orders.OnCmdAttack(true, target->GetObjectID(), false, false, group, &m_CtrlActorID, true);
    else
        orders.OnCmdAFloor(true, pos, false, false, group, &m_CtrlActorID, true);
}

void BattleTeamGroup::SetCtrlTeamGroup(bool bCtrlTeamGroup, bool bAllOp) {
    m_bCtrlTeamGroup = bCtrlTeamGroup;
    m_bAllOp = bAllOp;
}

void BattleTeamGroup::SetAssemblyPos(const LogicVector3& pos, bool isShow) {
    m_AssemblyPos = pos;
    m_bSetAssemblyPos = isShow;
    BattleDisplayUtils::GetBattleDispayEvent().ShowAssemblyFlag(m_Team->GetTeamType(),
                                                                m_TeamGroupType, pos, isShow);
}

void BattleTeamGroup::ClearTeamGroupAssemblyPos() {
    // A dead hero that is still a member keeps the group from being empty, so the assembly point
    // outlasts its death.
    if (!IsTeamGroupEmpty()) return;
    m_bSetAssemblyPos = false;
    m_AssemblyPos = {};
}

/// Forgets orders to a kind with its last unit, but not those to the whole group.
void BattleTeamGroup::ClearTeamGroupArmInfo(BattleActor* actor) {
    const int resId = actor->GetResID();
    // A dead hero is still listed and matches its own id, so orders to its kind survive its death.
    for (const BattleActor* member : GetActorList())
        if (member->GetResID() == resId) return;
    for (ArmCmdRunTimeInfo& info : m_TeamGroupArmInfo)
        if (info.m_ArmResID == resId && !info.m_bAllTeam) info.Clear();
}

void BattleTeamGroup::ClearTeamGroupArmInfo() {
    for (ArmCmdRunTimeInfo& info : m_TeamGroupArmInfo) info.Clear();
}

void BattleTeamGroup::OnMovePosition(const LogicVector3& targetPos) {
    constexpr int kStep = 6;
    // The target gives only the direction. Each unit gets the same offset from its own position,
    // which keeps the spacing between them.
    LogicVector3 dir = targetPos - GetAVGPosition();
    dir.y = 0;
    dir.NormalizeD4();
    for (BattleActor* actor : GetActorList())
        actor->GetActorEventMgr()->AddSyncEventCmd(
            BattleActorEventArgs_MoveForward{actor->GetPosition() + dir * kStep});
}

const TList<BattleActor*>& BattleTeamGroup::GetActorList() {
    m_TeamActorList.Clear();
    for (BattleActor* actor : Members())
        if (actor->IsALive() || actor->IsHero()) m_TeamActorList.Add(actor);
    return m_TeamActorList;
}

template <class Filter>
LogicVector3 BattleTeamGroup::AveragePosition(Filter&& filter) const {
    // Sums of many int coordinates could overflow 32 bits. The division drops fractions: x values
    // of 10 and 15 give 12.
    int64_t x = 0, z = 0;
    int count = 0;
    for (const BattleActor* actor : Members()) {
        if (!actor->IsALive() || actor->IsStillSummoned() ||
            actor->GetAISystem()->GetSpawnBackTeamTrigger() || !filter(actor))
            continue;
        x += actor->GetPosition().x;
        z += actor->GetPosition().z;
        ++count;
    }
    if (count == 0) return {};
    LogicVector3 middle(static_cast<int>(x / count), 0, static_cast<int>(z / count));
    // The height comes from the map at the middle point, as an average of the units' heights need
    // not fit the terrain there.
    middle.y = GetBattle()->GetMapMgr()->GetCurrentMap()->GetPosY(middle);
    return middle;
}

LogicVector3 BattleTeamGroup::GetAVGPosition() const {
    return AveragePosition([](const BattleActor*) { return true; });
}

LogicVector3 BattleTeamGroup::GetAVGPositionAir() const {
    return AveragePosition([](const BattleActor* actor) { return actor->IsFlying(); });
}

LogicVector3 BattleTeamGroup::GetAVGPositionGround() const {
    return AveragePosition([](const BattleActor* actor) { return !actor->IsFlying(); });
}

bool BattleTeamGroup::CheckNeedBackTeam(BattleActor* actor) const {
    if (!actor) return false;
    // Compares squares to avoid a root, in 64 bits because the product may not fit an int. A unit
    // exactly at the limit counts as too far: for a region of 100, a squared distance of 10000
    // returns true.
    const int64_t region = m_Team->GetActorAIConfig()->GetTeamGroupRegionMax();
    return BattleUtils::GetPositionDistanceSq(actor->GetPosition(), GetAVGPosition()) >=
           region * region;
}

void BattleTeamGroup::GetMemberCopy(TList<BattleActor*>& list, BattleActorType type,
                                    BattleActorSubType subType) const {
    list.Clear();
    for (BattleActor* actor : Members())
        if (IsOfKind(actor, type, subType)) list.Add(actor);
    for (BattleActor* actor : Members())
        if (actor->IsALive() && actor->IsHero()) list.Add(actor);
}

int BattleTeamGroup::GetMembeNum(BattleActorType type, BattleActorSubType subType) const {
    int count = 0;
    for (const BattleActor* actor : Members()) count += IsOfKind(actor, type, subType);
    return count;
}

int BattleTeamGroup::GetFod() const {
    int food = 0;
    for (const BattleActor* actor : Members())
        if (actor->IsALive()) food += actor->GetFood();
    return food;
}

bool BattleTeamGroup::IsAllDieByActorType(BattleActorType type) const {
    // Deaths since the last GetActorList() call are noticed, but units that joined since then are
    // not. An empty list returns true.
    for (const BattleActor* actor : m_TeamActorList)
        if (actor->GetActorType() == type && actor->IsALive()) return false;
    return true;
}

BattleActor* BattleTeamGroup::GetLastTPTarget() const {
    return m_LastTPTarget.Get();
}

void BattleTeamGroup::SetLastTPTarget(BattleActor* actor) {
    m_LastTPTarget = actor;
}

// m_TeamActorList and m_CtrlActorID are left out: GetActorList() rebuilds the first, and the event
// handlers refill the second.
void BattleTeamGroup::State(StateVisitor& visit) const {
    visit("m_TeamGroupArmInfo", m_TeamGroupArmInfo);
    visit("m_LastExeCmdType", m_LastExeCmdType);
    visit("m_CmdMoveTarget", m_CmdMoveTarget);
    visit("m_CmdAtkTarget", m_CmdAtkTarget);
    visit("m_StartTime", m_StartTime);
    visit("m_bSetAssemblyPos", m_bSetAssemblyPos);
    visit("m_AssemblyPos", m_AssemblyPos);
    visit("m_bCtrlTeamGroup", m_bCtrlTeamGroup);
    visit("m_bAllOp", m_bAllOp);
    visit("m_FormationHeroPosType", m_FormationHeroPosType);
    visit("m_LastCmdTp", m_LastCmdTp);
    visit("m_LastTPTeamGroupType", m_LastTPTeamGroupType);
    visit("m_LastTPTarget", m_LastTPTarget);
    visit("m_NearestActorPosToAVGPos", m_NearestActorPosToAVGPos);
}
