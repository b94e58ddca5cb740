/*
 * Runs the orders given to a team as CmdRuntime objects, which it takes from a pool, updates and
 * returns when they are finished. Orders from screens and replays set the groups' control flags,
 * choose recipients from groups or IDs, start a runtime and record it in the groups concerned. A
 * second set of overloads takes a ready list of units and skips the flags. Both pass their
 * recipients through m_SteeringActorList, which must be refilled before each start. Other methods
 * handle forced targets, helpers, queries on running orders and transfer doors.
 */
#include "battle/actors/orders/BattleTeamCmdSystem.h"

#include "base/StateVisitor.h"
#include "battle/actors/ActorMgr.h"
#include "battle/actors/BattleActor.h"
#include "battle/actors/kinds/FullBattleActor.h"
#include "battle/actors/moves/ActorMoveAgent.h"
#include "battle/actors/orders/CmdAFloorRuntime.h"
#include "battle/actors/orders/CmdAttackRuntime.h"
#include "battle/actors/orders/CmdMoveRuntime.h"
#include "battle/actors/orders/CmdParams.h"
#include "battle/actors/teams/BattleTeam.h"
#include "battle/actors/teams/BattleTeamGroup.h"
#include "battle/ai/ActorAISystem.h"
#include "battle/ai/ActorAIVision.h"
#include "battle/core/Battle.h"
#include "battle/core/BattleEventInput.h"
#include "battle/core/BattlePhases.h"
#include "battle/core/BattleUIDGenerate.h"
#include "battle/core/BattleUtils.h"
#include "battle/map/BattleMapUtils.h"
#include "battle/map/MapConfig.h"
#include "battle/skills/flow/BattleObjectPoolMgr.h"
#include "foundation/LogUtils.h"
#include "tables/battle/BattleTypes.h"

namespace {

// The group number that addresses all groups together. It names no single group, so callers must
// compare with it separately when Group returns null.
constexpr int8_t kAllGroups = 3;

}  // namespace

/// The recipients of an order, as given by screens and replays.
struct BattleTeamCmdSystem::Order {
    bool bFromPlayer;
    // Together with bFromPlayer, makes SelectRecipients take whole groups instead of the listed
    // IDs.
    bool isCtrlTeamGroup;
    bool isAllOp;
    int8_t teamGroupType;
    // Not owned. May be null, and then an order that relies on listed IDs has no recipients.
    const TList<int>* ctrlActorID;
    bool bShowEffect;
    bool bOffsetPos = false;

    /// Null for all groups, and for an invalid group number.
    BattleTeamGroup* Group(const BattleTeam& team) const {
        return team.GetBattleTeamGroup(static_cast<BattleTeamGroupType>(teamGroupType));
    }
};

/// Does not tell the display that orders have ended.
void BattleTeamCmdSystem::OnUnInit() {
    // Returns the runtimes to the pool without the Clear that Release calls first.
    for (CmdRuntime* cmdRuntime : m_ActiveCmdRunTime) cmdRuntime->FreeObjectPool();
    m_ActiveCmdRunTime.Clear();
    m_SteeringActorList.Clear();
    m_TempActorList.Clear();
}

// Release removes the entry each time, so index 0 is the next one until the list is empty.
void BattleTeamCmdSystem::ClearCmdRuntime() {
    while (m_ActiveCmdRunTime.Count() > 0) Release(0);
}

// Clear must come before FreeObjectPool, after which the pool may give the object to another
// order. Later entries move down by one, so a loop must look at the same index again.
void BattleTeamCmdSystem::Release(int index) {
    CmdRuntime* cmdRuntime = m_ActiveCmdRunTime[index];
    cmdRuntime->Clear();
    cmdRuntime->FreeObjectPool();
    m_ActiveCmdRunTime.RemoveAt(index);
}

void BattleTeamCmdSystem::OnFixedUpdate(int elaspedTime) {
    // The index advances only past a runtime that stays. If the one at 1 of three is released, the
    // third moves to 1 and is handled next. A runtime that finishes during its own update is
    // released in the next call.
    for (int i = 0; i < m_ActiveCmdRunTime.Count();) {
        if (m_ActiveCmdRunTime[i]->IsFinished())
            Release(i);
        else
            m_ActiveCmdRunTime[i++]->OnFixedUpdate(elaspedTime);
    }
}

// Sets flags, selects recipients, starts the runtime and records it, in that order: both Start and
// Record read the recipients that SelectRecipients left in m_SteeringActorList.
void BattleTeamCmdSystem::OnCmdMove(bool bFromPlayer, const LogicVector3& targetPos,
                                    bool isCtrlTeamGroup, bool isAllOp, int8_t teamGroupType,
                                    const TList<int>* ctrlActorID, bool bShowEffect,
                                    bool bOffsetPos) {
    const Order order{bFromPlayer, isCtrlTeamGroup, isAllOp,   teamGroupType,
                      ctrlActorID, bShowEffect,     bOffsetPos};
    // The control flags change even when no unit can receive the order.
    if (!SetCtrlFlags(order) || !SelectRecipients(order)) return;
    Record(Start<CmdMoveRuntime>(bShowEffect, bOffsetPos, targetPos, bFromPlayer), order);
}

// Takes the same path as a move, but without an offset position.
void BattleTeamCmdSystem::OnCmdAFloor(bool bFromPlayer, const LogicVector3& targetPos,
                                      bool isCtrlTeamGroup, bool isAllOp, int8_t teamGroupType,
                                      const TList<int>* ctrlActorID, bool bShowEffect) {
    const Order order{bFromPlayer,   isCtrlTeamGroup, isAllOp,
                      teamGroupType, ctrlActorID,     bShowEffect};
    if (!SetCtrlFlags(order) || !SelectRecipients(order)) return;
    Record(Start<CmdAFloorRuntime>(bShowEffect, false, targetPos, bFromPlayer), order);
}

void BattleTeamCmdSystem::OnCmdAttack(bool bFromPlayer, int targetObjID, bool isCtrlTeamGroup,
                                      bool isAllOp, int8_t teamGroupType,
                                      const TList<int>* ctrlActorID, bool bShowEffect) {
    const Order order{bFromPlayer,   isCtrlTeamGroup, isAllOp,
                      teamGroupType, ctrlActorID,     bShowEffect};
    // The flags are set before the target is looked up, so an order against a dead target still
    // changes the group control.
    if (!SetCtrlFlags(order)) return;
    BattleActor* target = FindAlive(targetObjID);
    if (!target || !SelectRecipients(order)) return;
    Record(Start<CmdAttackRuntime>(bShowEffect, false, target), order);
}

/// Returns false when the order needs a group but has none. Orders to all units need none.
bool BattleTeamCmdSystem::SetCtrlFlags(const Order& order) {
    if (order.isAllOp) {
        for (const auto& group : m_BattleTeam->GetAllTeamGroup())
            group->SetCtrlTeamGroup(order.isCtrlTeamGroup, true);
        return true;
    }
    BattleTeamGroup* group = order.Group(*m_BattleTeam);
    if (group) group->SetCtrlTeamGroup(order.isCtrlTeamGroup, false);
    // The number for all groups passes without a group, and no flags are changed for it.
    return group || order.teamGroupType == kAllGroups;
}

/// False when no unit receives the order.
bool BattleTeamCmdSystem::SelectRecipients(const Order& order) {
    m_SteeringActorList.Clear();
    // Membership of a group decides only when the player gives a group order. Otherwise the listed
    // IDs do, even if isCtrlTeamGroup is set.
    if (order.bFromPlayer && order.isCtrlTeamGroup) {
        for (const auto& group : m_BattleTeam->GetAllTeamGroup())
            if (order.isAllOp || group.get() == order.Group(*m_BattleTeam))
                AddRecipients(m_BattleTeam->GetMember(group->GetBattleTeamGroupType()));
    } else if (order.ctrlActorID) {
        for (const int id : *order.ctrlActorID) {
            BattleActor* actor = m_BattleTeam->GetBattle()->GetActorMgr()->GetInst(id);
            // IDs that are unknown, listed twice or not under the player's control are skipped
            // silently. A unit of another team is skipped too, but logged.
            if (!actor || !actor->GetCanPlayerCtr() || m_SteeringActorList.Contains(actor))
                continue;
            if (actor->GetBattleTeam() == m_BattleTeam)
                m_SteeringActorList.Add(actor);
            else
                LogUtils::LogError(
                    "GetSteeringActorListcrlTeamError,actorteamType:{0},battleTeam:{1},resid:{2}",
                    actor->GetTeamType(), m_BattleTeam->GetTeamType(), actor->GetResID());
        }
    }
    return m_SteeringActorList.Count() > 0;
}

// Appends without clearing, so that several groups can be collected; callers clear the list first.
// The result covers the whole list, including units from earlier calls.
bool BattleTeamCmdSystem::AddRecipients(const TList<BattleActor*>& actors) {
    for (BattleActor* actor : actors)
        if (actor && actor->GetCanPlayerCtr()) m_SteeringActorList.Add(actor);
    return m_SteeringActorList.Count() > 0;
}

// The runtime's DoCmd must accept the recipients followed by the target arguments: a position and
// bFromPlayer for moves and AFloor, a unit for attacks.
template <class Runtime, class... Target>
CmdRuntime* BattleTeamCmdSystem::Start(bool bShowEffect, bool bOffsetPos, Target... target) {
    CmdRuntime* cmdRuntime = BattleObjectPoolMgr::Inst->Alloc<Runtime>();
    cmdRuntime->Init(m_BattleTeam, GetGenerateCmdUID(), bShowEffect, bOffsetPos);
    // Listed before DoCmd, so that a query made while the order starts already finds it.
    m_ActiveCmdRunTime.Add(cmdRuntime);
    cmdRuntime->DoCmd(m_SteeringActorList, target...);
    return cmdRuntime;
}

/// Stores the order in its groups, which repeat it to units that join later.
void BattleTeamCmdSystem::Record(CmdRuntime* cmdRuntime, const Order& order) {
    // Group orders are filed under 0, others under the ResID of the first recipient. Reading entry
    // 0 relies on SelectRecipients having returned true.
    const int resId = order.isCtrlTeamGroup ? 0 : m_SteeringActorList[0]->GetResID();
    if (BattleTeamGroup* group = order.Group(*m_BattleTeam);
        group && (order.isCtrlTeamGroup || !order.isAllOp))
        return group->SetExeCmdRuntime(cmdRuntime, order.isCtrlTeamGroup, resId);
    // From here the order belongs in several groups or in none. A group order for all goes into
    // each group. An order to units goes into the groups that have a unit with the same ResID: if
    // the first recipient has ResID 12, each group containing such a unit files the order under
    // 12.
    const bool isForAll = !order.isCtrlTeamGroup || order.teamGroupType == kAllGroups;
    if (!order.isAllOp || !isForAll) return;
    for (const auto& group : m_BattleTeam->GetAllTeamGroup()) {
        bool isRecipient = order.isCtrlTeamGroup;
        if (!isRecipient)
            for (const BattleActor* actor : group->GetActorList())
                isRecipient |= actor->GetResID() == resId;
        if (isRecipient) group->SetExeCmdRuntime(cmdRuntime, order.isCtrlTeamGroup, resId);
    }
}

// Null both for an unknown ID and for a dead unit, so callers need only one check.
BattleActor* BattleTeamCmdSystem::FindAlive(int objId) const {
    BattleActor* actor = m_BattleTeam->GetBattle()->GetActorMgr()->GetInst(objId);
    return actor && actor->IsALive() ? actor : nullptr;
}

// Starts a move for units chosen by the caller, with the effect shown and not marked as coming
// from the player. The control flags stay as they are, and the group stores the order only if
// bSetExeCmdRt is set.
void BattleTeamCmdSystem::OnCmdMove(const LogicVector3& targetPos,
                                    const TList<BattleActor*>& ctrlActorList, int8_t teamGroupType,
                                    bool bSetExeCmdRt) {
    m_SteeringActorList.Clear();
    if (!AddRecipients(ctrlActorList)) return;
    RecordOnGroup(Start<CmdMoveRuntime>(true, false, targetPos, false), teamGroupType,
                  bSetExeCmdRt);
}

void BattleTeamCmdSystem::OnCmdAttack(int targetObjID, const TList<BattleActor*>& ctrlActorList,
                                      int8_t teamGroupType, bool bSetExeCmdRt) {
    m_SteeringActorList.Clear();
    BattleActor* target = FindAlive(targetObjID);
    // Tested before Start, so that no runtime is taken from the pool for an order without
    // recipients or a living target.
    if (!AddRecipients(ctrlActorList) || !target) return;
    RecordOnGroup(Start<CmdAttackRuntime>(true, false, target), teamGroupType, bSetExeCmdRt);
}

void BattleTeamCmdSystem::OnCmdAFloor(const LogicVector3& targetPos,
                                      const TList<BattleActor*>& ctrlActorList,
                                      int8_t teamGroupType, bool bSetExeCmdRt) {
    m_SteeringActorList.Clear();
    if (!AddRecipients(ctrlActorList)) return;
    RecordOnGroup(Start<CmdAFloorRuntime>(true, false, targetPos, false), teamGroupType,
                  bSetExeCmdRt);
}

// Files the order as a group order, with the same true and 0 that OnCmdDoLastExeCmd uses to read
// it. An invalid group number is ignored.
void BattleTeamCmdSystem::RecordOnGroup(CmdRuntime* cmdRuntime, int8_t teamGroupType,
                                        bool bSetExeCmdRt) {
    BattleTeamGroup* group =
        m_BattleTeam->GetBattleTeamGroup(static_cast<BattleTeamGroupType>(teamGroupType));
    if (group && bSetExeCmdRt) group->SetExeCmdRuntime(cmdRuntime, true, 0);
}

// Gives the group's last order to the listed units. Asks only for the group order, not for those
// filed under a ResID, and does nothing if there is none.
void BattleTeamCmdSystem::OnCmdDoLastExeCmd(const TList<BattleActor*>& ctrlActorList,
                                            int8_t teamGroupType, bool bSetExeCmdRt) {
    BattleTeamGroup* group =
        m_BattleTeam->GetBattleTeamGroup(static_cast<BattleTeamGroupType>(teamGroupType));
    const ArmCmdRunTimeInfo* last = group ? group->GetExeCmdRuntime(true, 0, false) : nullptr;
    if (!last) return;
    const LogicVector3 pos = last->m_CmdMoveTarget;  // copied: the order overwrites the entry
    switch (last->m_LastExeCmdType) {
        case CmdRuntimeType::MOVE:
            return OnCmdMove(pos, ctrlActorList, teamGroupType, bSetExeCmdRt);
        case CmdRuntimeType::AFLOOR:
            return OnCmdAFloor(pos, ctrlActorList, teamGroupType, bSetExeCmdRt);
        case CmdRuntimeType::ATTACK:
            // The target may have gone since the order was stored, so the handle is tested before
            // ins is used.
            if (last->m_CmdAtkTarget.IsVaild())
                OnCmdAttack(last->m_CmdAtkTarget.ins->GetObjectID(), ctrlActorList, teamGroupType,
                            bSetExeCmdRt);
            return;
        case CmdRuntimeType::NONE:
            return;
    }
}

// The lock goes to the listed units, while the attack order chooses its own recipients and may
// reach whole groups. Without a list nothing happens, not even the attack.
void BattleTeamCmdSystem::OnCmdForceAttackTarget(const BattleEventArgs_AFloor& args) {
    if (!args.ctrlActorID) return;
    BattleActor* target = m_BattleTeam->GetBattle()->GetActorMgr()->GetInst(args.targetObjectId);
    SetForceLockActor(*args.ctrlActorID, true, target);
    OnCmdAttack(true, args.targetObjectId, args.isCtrlTeamGroup, args.isAllOp, args.teamGroupType,
                args.ctrlActorID.get(), true);
}

// Lifts the lock only; it doesn't end the attack order.
void BattleTeamCmdSystem::OnCmdCancleForceAttackTarget(const TList<int>* ctrlListId) {
    if (ctrlListId) SetForceLockActor(*ctrlListId, false, nullptr);
}

// Looks the IDs up in this team, and skips unknown and dead units.
void BattleTeamCmdSystem::SetForceLockActor(const TList<int>& ids, bool flag, BattleActor* target) {
    for (const int id : ids) {
        BattleActor* actor = m_BattleTeam->GetActorByObjID(id);
        if (actor && actor->IsALive()) actor->GetAISystem()->SetForceLockActor(flag, target);
    }
}

// Brings towers and summoned units into an attack. They only lock the target and get no runtime,
// so they don't show up as recipients of an order.
void BattleTeamCmdSystem::OnCmdAttackCallBack(const BattleEventArgs_Attack& args) {
    constexpr int kHelpRadius = 1000000;
    BattleActor* target = FindAlive(args.targetObjID);
    if (!target) return;
    // An order to listed units brings help only if a living hero is among them; orders to a group
    // or to all units need no hero.
    if (!args.isCtrlTeamGroup && !args.isAllOp) {
        bool hasHero = false;
        if (args.ctrlActorID)
            for (const int id : *args.ctrlActorID) {
                const BattleActor* actor = FindAlive(id);
                hasHero |= actor && actor->IsHero();
            }
        if (!hasHero) return;
    }
    // A helper locks only a target that it can already hit, so none is sent across the map.
    const auto help = [&](BattleActor* actor) {
        ActorAIVision* vision = actor->GetAISystem()->GetActorAIVision();
        if (actor->IsALive() && vision && vision->IsTargetInNormalAttackRange(target))
            vision->LockTarget(target, AILockTargetType::LOCK_NORMAL);
    };
    // Towers are taken from the whole team, as the range check in help sorts out the distant ones.
    // Other helpers are searched for around the target, and count only while they are still
    // summoned.
    for (BattleActor* tower : m_BattleTeam->GetMember(BattleActorType::TOWER)) help(tower);
    BattleMapUtils::FindMapActorsByCircle(m_TempActorList, m_BattleTeam->GetBattle(),
                                          target->GetPosition(), kHelpRadius,
                                          static_cast<int>(m_BattleTeam->GetTeamType()),
                                          static_cast<int>(TeamLegionType::LEGION_FRIEND), true);
    for (BattleActor* actor : m_TempActorList)
        if (actor->IsStillSummoned()) help(actor);
}

int BattleTeamCmdSystem::GetGenerateCmdUID() {
    return m_BattleTeam->GetBattle()->GetBattleUIDGenerate()->GetUIDByType(UIDType::UID_TEAMCMDSEQ);
}

// Skips finished runtimes, which stay in the list until the next OnFixedUpdate. If a unit is in
// several running orders, the one started first is returned.
CmdRuntime* BattleTeamCmdSystem::GetCmdRunTimeByActorId(int actorObjId) const {
    for (CmdRuntime* cmdRuntime : m_ActiveCmdRunTime)
        if (!cmdRuntime->IsFinished() && HasInCmdRunTimeByActorId(cmdRuntime, actorObjId))
            return cmdRuntime;
    return nullptr;
}

// Unlike the search by unit, also finds a finished runtime that hasn't been released yet.
CmdRuntime* BattleTeamCmdSystem::GetCmdRuntimeByCmdID(int cmdID) const {
    for (CmdRuntime* cmdRuntime : m_ActiveCmdRunTime)
        if (cmdRuntime->GetCmdID() == cmdID) return cmdRuntime;
    return nullptr;
}

bool BattleTeamCmdSystem::HasInCmdRunTimeByActorId(const CmdRuntime* cmdRuntime,
                                                   int actorObjId) const {
    if (!cmdRuntime) return false;
    for (const BattleActor* actor : cmdRuntime->GetCtrlActor())
        if (actor->GetObjectID() == actorObjId) return true;
    return false;
}

bool BattleTeamCmdSystem::IsInLongWaponAfloorWaitToMove(int objectId) const {
    for (CmdRuntime* cmdRuntime : m_ActiveCmdRunTime)
        if (cmdRuntime->IsInLongWaponAfloorWaitToMove(objectId)) return true;
    return false;
}

// Doesn't search for a path: it gives the destination of the unit's current order, or an empty
// list without one, and reports COMPLETE either way. AFloor comes first if both triggers are
// raised.
ActorCaculatePathState BattleTeamCmdSystem::GetActorCaculatePath(
    BattleActor* owner, TList<LogicVector3>& outPathList) const {
    outPathList.Clear();
    const AINodeInputParam& orders = *owner->GetAISystem()->GetAINodeInputParam();
    if (orders.afloorParam.bTrigger)
        outPathList.Add(orders.afloorParam.targetPos);
    else if (orders.moveForwardParam.bTrigger)
        outPathList.Add(orders.moveForwardParam.targetPos);
    return ActorCaculatePathState::PATHSTATE_COMPLETE;
}

// Sends a unit to a transfer door when its target lies within that door's radius. formationPos is
// input and output: it is tested first, then replaced by the door's position.
void BattleTeamCmdSystem::SetActorListEnterTransferDoorState(BattleActor* owner,
                                                             const LogicVector3& targetPos,
                                                             LogicVector3& formationPos) {
    // An escaping unit keeps its door flag and its formation position as they are.
    if (owner->GetAISystem()->GetBevCmdEscapeParam()->bTrigger) return;
    Battle* battle = m_BattleTeam->GetBattle();
    const BattleTeam* neutral = battle->GetTeam(BattleTeamType::WHITE);
    const auto leadsToTarget = [&](const BattleActor* door) {
        const MapAreaTransferConfig* config = AsFullActor(door)->MapAreaTransferConfig();
        // The product is formed in 64 bits, because a radius of 50000 squared is 2500000000, more
        // than an int holds.
        if (!config || BattleUtils::GetPositionDistanceSq(door->GetPosition(), targetPos) >
                           int64_t{config->iRadius} * config->iRadius)
            return false;
        // A target exactly on the door is enough. Elsewhere within the radius, the unit's position
        // and its formation position must also pass the test for different areas.
        return targetPos == door->GetPosition() ||
               BattleUtils::GetMapTransferInOtherArea(battle, owner->GetPosition(), formationPos);
    };
    // Lowered first, so that a flag from an earlier order doesn't survive when no door leads to
    // the target.
    owner->SetEnterTransferDoor(false);
    if (!neutral) return;
    for (const BattleActor* door : neutral->GetMember(BattleActorType::TRANSFERDOOR)) {
        if (!leadsToTarget(door)) continue;
        formationPos = door->GetPosition();
        // The first suitable door wins; later ones aren't compared by distance.
        return owner->SetEnterTransferDoor(true);
    }
}

// Leaves out the two actor lists, which are working space filled while an order is handled.
void BattleTeamCmdSystem::State(StateVisitor& visit) const {
    visit("m_ActiveCmdRunTime", m_ActiveCmdRunTime);
}
