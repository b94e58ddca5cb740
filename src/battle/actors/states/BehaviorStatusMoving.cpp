/*
 * Moves a unit by handing targets to its move agent, one recorded point after the other. The
 * setters store a target, and some start the agent at once while others leave that to OnEnter();
 * m_IsRecordedOnly tells the two apart. OnFixedUpdate() then polls the agent and goes on to the
 * next point, plans again or ends the move. Each move ends in StopMove() or, when the unit is
 * already there, in StartPathMove(), and both call the finish callback. The second class works
 * without the agent and sets the position of a flying unit itself, frame by frame.
 */
#include "battle/actors/states/BehaviorStatusMoving.h"

#include <utility>

#include "base/StateVisitor.h"
#include "battle/actors/ActorTypes.h"
#include "battle/actors/BattleActor.h"
#include "battle/actors/attributes/BattleActorAttrMgr.h"
#include "battle/actors/kinds/FullBattleActor.h"
#include "battle/actors/orders/CmdParams.h"
#include "battle/actors/teams/BattleTeam.h"
#include "battle/ai/ActorAISystem.h"
#include "battle/core/Battle.h"
#include "battle/core/BattleDisplayUtils.h"
#include "battle/core/BattleUtils.h"
#include "battle/core/DisplayTypes.h"
#include "battle/map/BattleMap.h"
#include "battle/map/BattleMapMgr.h"
#include "battle/map/MapConfig.h"
#include "tables/battle/BattleTypes.h"

using Run = ActorBehaviorRunStatus;
using enum ActorMoveStatus;

namespace {

constexpr int kAllAreas = -1;

bool IsSamePosition(const LogicVector3& a, const LogicVector3& b) {
    // Compares exactly and ignores height, so a mover has to land on the very coordinates to count
    // as arrived.
    return a.x == b.x && a.z == b.z;
}

const BattleMap& MapOf(const BattleActor& actor) {
    return *actor.GetBattle()->GetMapMgr()->GetCurrentMap();
}

LogicVector3 OnGround(const BattleActor& actor, LogicVector3 pos) {
    pos.y = MapOf(actor).GetPosY(pos);
    return pos;
}

}  // namespace

BehaviorStatusMoving::BehaviorStatusMoving(BattleActor* owner)
    : BehaviorStatusPlain(owner, ActorBehaviorType::Moving) {}

void BehaviorStatusMoving::State(StateVisitor& visit) const {
    BehaviorStatusPlain::State(visit);
    visit("m_ActorMoveTargetType", m_ActorMoveTargetType);
    visit("m_MoveTargetPos", m_MoveTargetPos);
    visit("m_TargetCrowdSize", m_TargetCrowdSize);
    visit("m_MovePathList", m_MovePathList);
    visit("m_CurMoveIndex", m_CurMoveIndex);
    visit("m_ActorMoveStatus", m_ActorMoveStatus);
    visit("m_LastActorMoveStatus", m_LastActorMoveStatus);
    visit("m_bFixedPathMode", m_bFixedPathMode);
    visit("m_PathMoveTarget", m_PathMoveTarget);
    visit("m_IsRecordedOnly", m_IsRecordedOnly);
    visit("m_FinishCallBack", static_cast<bool>(m_FinishCallBack));
}

void BehaviorStatusMoving::Init() {
    Clear();
}

// Drops the callback without calling it, unlike StopMove().
void BehaviorStatusMoving::Clear() {
    BehaviorStatusPlain::Clear();
    m_MovePathList.Clear();
    m_CurMoveIndex = -1;
    m_FinishCallBack = {};
    m_ActorMoveStatus = m_LastActorMoveStatus = MOVESTATUS_STOP;
    m_bFixedPathMode = m_IsRecordedOnly = false;
}

void BehaviorStatusMoving::OnEnter() {
    BehaviorStatusPlain::OnEnter();
    StartPathMove();
}

void BehaviorStatusMoving::OnExit() {
    BehaviorStatusPlain::OnExit();
    // Does nothing when the move has already ended, so leaving the state after arrival does not
    // call the callback again.
    StopMove();
}

// --- target ---

void BehaviorStatusMoving::Record(ActorMoveTargetType type, const LogicVector3& targetPos,
                                  int targetCrowdSize, OnFinishMovePathCallback callback) {
    m_ActorMoveTargetType = type;
    m_MoveTargetPos = targetPos;
    m_TargetCrowdSize = targetCrowdSize;
    m_FinishCallBack = std::move(callback);
    // Resets what the last move left behind. Callers must therefore set fixed path mode, add
    // points or clear m_IsRecordedOnly after this call, not before.
    m_bFixedPathMode = false;
    m_MovePathList.Clear();
    m_IsRecordedOnly = true;
}

bool BehaviorStatusMoving::SetMoveParam(ActorMoveTargetType type, const LogicVector3& targetPos,
                                        int targetCrowdSize) {
    // Changes the destination but keeps the pending callback: it is taken out of the member here
    // and stored again by Record().
    SetMoveParam(type, targetPos, targetCrowdSize, std::exchange(m_FinishCallBack, {}));
    return true;
}

void BehaviorStatusMoving::SetMoveParam(ActorMoveTargetType type, const LogicVector3& targetPos,
                                        int targetCrowdSize, OnFinishMovePathCallback callback) {
    Record(type, OnGround(*m_Owner, targetPos), targetCrowdSize, std::move(callback));
    // The agent gets its target right here, so StartPathMove() must not send it again. The path
    // list stays empty, and the agent's first stop ends the move.
    m_IsRecordedOnly = false;
    MoveToPos(m_MoveTargetPos);
}

void BehaviorStatusMoving::SetMoveParam(const TList<LogicVector3>& pathList,
                                        OnFinishMovePathCallback callback) {
    const int count = pathList.Count();
    // The last point serves as the overall target. An empty list targets the current position, so
    // that StartPathMove() finds the unit already there and finishes at once.
    Record(ActorMoveTargetType::TARGETTYPE_POSITION,
           count > 0 ? pathList[count - 1] : m_Owner->GetPosition(), 0, std::move(callback));
    // Makes OnFixedUpdate() ignore the agent's requests for a new path, which would replace the
    // given points.
    m_bFixedPathMode = true;
    for (const LogicVector3& point : pathList) m_MovePathList.Add(point);
}

void BehaviorStatusMoving::BackFormationSetMoveParam(ActorMoveTargetType type,
                                                     const LogicVector3& targetPos,
                                                     int targetCrowdSize,
                                                     OnFinishMovePathCallback callback) {
    const bool flies = m_Owner->IsFlying();
    Record(type, flies ? targetPos : OnGround(*m_Owner, targetPos), targetCrowdSize,
           std::move(callback));
    // Flying units go in a straight line to the single point; the others get a planned path.
    if (flies)
        m_MovePathList.Add(m_MoveTargetPos);
    else
        PlanPathTo(m_MoveTargetPos);
}

/// Goes via a transfer point when the target is in another area.
void BehaviorStatusMoving::PlanPathTo(const LogicVector3& target) {
    LogicVector3 end;
    const LogicVector3 from = m_Owner->GetPosition();
    BattleUtils::GetMapTransferInPos(m_Owner->GetBattle(), from, target, end);
    FindPath(end);
}

/// Without a path the unit goes straight to `end`. When no path leads nearer, it stays.
void BehaviorStatusMoving::FindPath(const LogicVector3& end) {
    const LogicVector3 from = m_Owner->GetPosition();
    const bool isFound = MapOf(*m_Owner).CalculatePath(from, end, kAllAreas, m_MovePathList);
    // The list ends up with at least one point in either case, so ContinuePath() has something to
    // send.
    if (m_MovePathList.Count() == 0) m_MovePathList.Add(isFound ? from : end);
}

void BehaviorStatusMoving::SetMoveParam(ActorMoveTargetType type, const LogicVector3& targetPos,
                                        int targetCrowdSize, TList<LogicVector3>& pathList,
                                        OnFinishMovePathCallback callback) {
    Record(type, OnGround(*m_Owner, targetPos), targetCrowdSize, std::move(callback));
    // A target inside a door's radius is replaced by the position of the door. m_MoveTargetPos
    // keeps the original target, which StartPathMove() and a later new path still use.
    const LogicVector3 target = FindTransferDoor(m_MoveTargetPos).value_or(m_MoveTargetPos);
    AINodeInputParam& orders = m_Owner->GetAISystem()->m_AINodeInputParam;
    CmdAFloorParam& order = orders.afloorParam;
    // The destination after a transfer door, even for units without an order.
    order.transferDoorTargetPos = orders.moveForwardParam.transferDoorTargetPos = target;
    if (m_Owner->IsFlying()) {
        order.targetPos = target;
        m_MovePathList.Add(target);
    } else {
        LogicVector3 next;
        // The second door search below looks around `next`, the end of this part of the path.
        // Unless the unit is escaping, that search also overwrites the door flag that the first
        // one set on the unit.
        BattleUtils::GetMapTransferInPos(m_Owner->GetBattle(), m_Owner->GetPosition(), target,
                                         next);
        order.targetPos = next;
        // Does this part of the path end at a door?
        PlanPathTo(FindTransferDoor(next).value_or(target));
    }
    // The caller's list is extended, not replaced, while m_MovePathList keeps its own points for
    // the move.
    for (const LogicVector3& point : m_MovePathList) pathList.Add(point);
}

/// Returns the first transfer door whose radius includes `target`, and notes on the unit whether
/// there is one.
std::optional<LogicVector3> BehaviorStatusMoving::FindTransferDoor(const LogicVector3& target) {
    // During an escape no door is used, and the flag on the unit keeps its former value.
    if (m_Owner->GetAISystem()->GetBevCmdEscapeParam()->bTrigger) return std::nullopt;
    m_Owner->SetEnterTransferDoor(false);
    const BattleTeam* neutral = m_Owner->GetBattle()->GetTeam(BattleTeamType::WHITE);
    if (!neutral) return std::nullopt;
    for (const BattleActor* actor : neutral->GetMember(BattleActorType::TRANSFERDOOR)) {
        const auto* config = AsFullActor(actor)->MapAreaTransferConfig();
        if (!config) continue;
        // Squared in 64 bits, as a radius of 50000 gives 2,500,000,000, too much for a 32-bit int.
        // A target exactly on the radius still counts as inside.
        const int64_t radius = config->iRadius;
        if (BattleUtils::GetPositionDistanceSq(actor->GetPosition(), target) > radius * radius)
            continue;
        m_Owner->SetEnterTransferDoor(true);
        return actor->GetPosition();
    }
    return std::nullopt;
}

// --- movement ---

bool BehaviorStatusMoving::IsAt(const LogicVector3& pos) const {
    return IsSamePosition(m_Owner->GetPosition(), pos);
}

void BehaviorStatusMoving::StartPathMove() {
    // A path of several points may end where it starts.
    if (IsAt(m_MoveTargetPos) && m_MovePathList.Count() < 2) {
        // The move status is left alone. If it was STOP, a later StopMove() returns early, and the
        // callback runs only once.
        const OnFinishMovePathCallback callback = m_FinishCallBack;
        return callback();
    }
    // With -1, ContinuePath() begins at point 0.
    m_CurMoveIndex = -1;
    // Differs from the current status on purpose: the next update sees a change to MOVING and
    // reports it to the display.
    m_LastActorMoveStatus = MOVESTATUS_STOP;
    m_ActorMoveStatus = MOVESTATUS_MOVING;
    // The agent already has its target when SetMoveParam() sent it directly.
    if (!m_IsRecordedOnly) return;
    m_IsRecordedOnly = false;
    if (!ContinuePath()) MoveToPos(m_MoveTargetPos);
}

bool BehaviorStatusMoving::ContinuePath() {
    // With three points and index 1 the unit goes on to point 2; at index 2 nothing is left, and
    // the result is false.
    if (m_CurMoveIndex + 1 >= m_MovePathList.Count()) return false;
    // Passes a copy of the point, which stays valid even if the list changes during the call.
    MoveToPos(LogicVector3(m_MovePathList[++m_CurMoveIndex]));
    return true;
}

void BehaviorStatusMoving::MoveToPos(const LogicVector3& pos) {
    // Remembered even without an agent, as the arrival tests compare the unit's position with this
    // point and not with the overall target.
    m_PathMoveTarget = pos;
    if (ActorMoveAgent* agent = m_Owner->GetActorMoveAgent())
        agent->MoveToPos(
            {m_ActorMoveTargetType, m_MoveTargetPos, pos, pos, true, m_TargetCrowdSize});
}

void BehaviorStatusMoving::RecalculateMovePathToMove() {
    m_MovePathList.Clear();
    FindPath(m_MoveTargetPos);
    // Without this, StartPathMove() would return before it sends the new path to the agent. The
    // callback is kept, as this is still the same move.
    m_IsRecordedOnly = true;
    StartPathMove();
}

/// Calls the callback last, as it may start the next move.
void BehaviorStatusMoving::StopMove() {
    if (m_ActorMoveStatus == MOVESTATUS_STOP) return;
    // Set before the agent and the callback are called, so that a nested StopMove() returns at
    // once and the callback runs once per move.
    m_ActorMoveStatus = m_LastActorMoveStatus = MOVESTATUS_STOP;
    if (ActorMoveAgent* agent = m_Owner->GetActorMoveAgent()) agent->StopMove();
    m_MovePathList.Clear();
    // Calls a copy, because a new move started from within the callback replaces the member while
    // the call is still running.
    const OnFinishMovePathCallback callback = m_FinishCallBack;
    callback();
}

void BehaviorStatusMoving::NotifyDisplay(ActorDisplayMoveStatus status) const {
    BattleDisplayUtils::GetActorDispayEvent().SetMovingStatusChange(m_Owner->GetBattleActorExport(),
                                                                    status);
}

Run BehaviorStatusMoving::OnFixedUpdate(int elapsedTime) {
    if (m_ActorMoveStatus == MOVESTATUS_STOP) return m_ActorBehaviorRunStatus;
    ActorMoveAgent* agent = m_Owner->GetActorMoveAgent();
    // A unit without an agent counts as stopped in each frame, so it uses up one recorded point
    // per frame without moving and then ends the move.
    ActorMoveStatus now = agent ? agent->OnFixedUpdate(elapsedTime) : MOVESTATUS_STOP;
    // The agent of flying units does not report arrival. Height is ignored.
    const bool flies = agent && agent->GetActorMoveType() == ActorMoveType::FLIGHT;
    // Compares with the current point, so a flying unit also passes through the points of a path
    // one by one.
    if (flies && IsAt(m_PathMoveTarget)) now = MOVESTATUS_STOP;
    // A stop at a point before the last is not the end of the move, and the display is not told of
    // it.
    if (now == MOVESTATUS_STOP && ContinuePath()) now = MOVESTATUS_MOVING;
    if (now == MOVESTATUS_STOP) {
        // The callback may already have started another move, so the status must not be written
        // after this call.
        StopMove();
        NotifyDisplay(ActorDisplayMoveStatus::STOPMOVE);
        return m_ActorBehaviorRunStatus;
    }
    if (now == MOVESTATUS_REPATH && !m_bFixedPathMode) {
        RecalculateMovePathToMove();
        // StartPathMove() may have called the callback, and that may have stopped the move. Going
        // on would set the status back to MOVING.
        if (m_ActorMoveStatus == MOVESTATUS_STOP) return m_ActorBehaviorRunStatus;
        now = MOVESTATUS_MOVING;
    } else if (now != m_LastActorMoveStatus) {
        if (now == MOVESTATUS_MOVING) NotifyDisplay(ActorDisplayMoveStatus::REMOVEING);
        if (now == MOVESTATUS_BLOCK) NotifyDisplay(ActorDisplayMoveStatus::BLOCKMOVE);
    }
    m_ActorMoveStatus = m_LastActorMoveStatus = now;
    return m_ActorBehaviorRunStatus;
}

bool BehaviorStatusMoving::IsTargetPosMoveFinish() {
    if (m_ActorMoveStatus == MOVESTATUS_STOP) return true;
    if (m_ActorMoveStatus != MOVESTATUS_LINECOMPLETE) return IsAt(m_PathMoveTarget);
    // Uses up the completed line: the first call returns true, and the next one compares positions
    // again. Asking twice in a frame can therefore give two answers.
    m_ActorMoveStatus = MOVESTATUS_MOVING;
    return true;
}

LogicVector3 BehaviorStatusMoving::GetNextTargetPos() const {
    const ActorMoveAgent* agent = m_Owner->GetActorMoveAgent();
    return agent ? agent->GetNextTargetPos() : m_Owner->GetPosition();
}

// --- return to the formation ---

BehaviorStatusAtkBackFormation::BehaviorStatusAtkBackFormation(BattleActor* owner)
    : BehaviorStatusPlain(owner, ActorBehaviorType::AtkBackFormation) {}

void BehaviorStatusAtkBackFormation::State(StateVisitor& visit) const {
    BehaviorStatusPlain::State(visit);
    visit("m_MoveTargetPos", m_MoveTargetPos);
    visit("m_IsMoving", m_IsMoving);
    visit("m_FinishCallBack", static_cast<bool>(m_FinishCallBack));
}

void BehaviorStatusAtkBackFormation::SetAtkBackFormationParam(const LogicVector3& targetPos,
                                                              OnFinishMovePathCallback callback) {
    // Only stores the target and informs the display. The flight starts with OnEnter().
    m_MoveTargetPos = targetPos;
    m_FinishCallBack = std::move(callback);
    BattleDisplayUtils::GetActorDispayEvent().SetBehaviorParam_AtkBackFormationParam(
        m_Owner->GetBattleActorExport(), targetPos);
}

void BehaviorStatusAtkBackFormation::OnEnter() {
    BehaviorStatusPlain::OnEnter();
    m_IsMoving = true;
}

void BehaviorStatusAtkBackFormation::OnExit() {
    BehaviorStatusPlain::OnExit();
    StopMove();
}

void BehaviorStatusAtkBackFormation::StopMove() {
    // Clears the flag before the callback runs, so the OnExit() that follows arrival does not call
    // it a second time.
    if (!std::exchange(m_IsMoving, false)) return;
    const OnFinishMovePathCallback callback = m_FinishCallBack;
    callback();
}

Run BehaviorStatusAtkBackFormation::OnFixedUpdate(int elapsedTime) {
    // Units that do not fly are not moved here, and their state stays active until someone leaves
    // it.
    if (!m_IsMoving || !m_Owner->IsFlying()) return m_ActorBehaviorRunStatus;
    // Flies at three fifths of the normal speed. A speed of 5000 becomes 3000, and a frame of 33
    // ms gives a step of 99.
    const int speed = m_Owner->GetActorAttrMgr()->GetMoveSpeed() * 3 / 5;
    const int step = speed * elapsedTime / 1000;
    const LogicVector3 from = m_Owner->GetPosition();
    LogicVector3 offset = m_MoveTargetPos - from;
    // Height takes no part in the distance, so the unit keeps its own.
    offset.y = 0;
    // A last stretch no longer than the step is flown in full, which puts the unit exactly on the
    // target. With a step of 99, a distance of 99 is covered whole, while 100 is cut to the step.
    if (step < offset.magnitudeD4()) {
        offset.NormalizeD4();
        offset.ProductD4(step);
    }
    m_Owner->SetPosition(from + offset, BattleActorPosChangeReason::HOLDPOSMOVE);
    if (!IsSamePosition(from + offset, m_MoveTargetPos)) return m_ActorBehaviorRunStatus;
    StopMove();
    // FINISHED makes the manager exit the state and take it off its list.
    return m_ActorBehaviorRunStatus = Run::FINISHED;
}
