/*
 * Moves a unit towards its ordered target, either in a straight line or along a path around
 * standing units. MoveToPos takes the order and clears the old path, ModifyMoveDoType chooses the
 * mode, and OnFixedUpdate advances the unit by one tick. In path mode the unit reserves the cell
 * it stands in and checks the next cell before entering it; a blocked unit waits and asks for a
 * new path. At the end of a path it returns to line mode for whatever distance is left.
 */
#include "battle/map/ActorCrowdMoveAgent.h"

#include "base/StateVisitor.h"
#include "battle/actors/ActorTypes.h"
#include "battle/actors/BattleActor.h"
#include "battle/actors/BattleActorResData.h"
#include "battle/actors/teams/BattleTeam.h"
#include "battle/core/ActorDispayEventDispatcher.h"
#include "battle/core/Battle.h"
#include "battle/core/BattleDisplayUtils.h"
#include "battle/core/RangeRestrainMgr.h"
#include "battle/map/GateMgr.h"
#include "battle/map/MapAstarFind.h"
#include "foundation/LogUtils.h"

namespace {

// Must divide 10000 evenly and not exceed it, because ModifyMoveDoType uses the integer quotient
// as a divisor. 2500 gives 4.
constexpr int kSampleDistance = 2500;
// Limits the scan for obstacles: the last sample lies 499 * 2500 = 1247500 from the start, and
// anything beyond is not looked at.
constexpr int kMaxSamples = 500;
constexpr int kRestrainBorder = 20000;
constexpr uint32_t kStatic = static_cast<uint32_t>(CellBlockType::StaticBlock);
// UpdateAstarMove compares block flags with kStatic by size, so this flag has to stay the greater
// number.
constexpr uint32_t kStanding = static_cast<uint32_t>(CellBlockType::DyncActorStop_Block);

}  // namespace

void ActorCrowdMoveAgent::Init() {
    ActorMoveAgent::Init();
    m_CrowdSize = m_Owner->GetCrowdSize();
}

void ActorCrowdMoveAgent::Clear() {
    ActorMoveAgent::Clear();
    m_AstarPathList.Clear();
}

ActorMoveStatus ActorCrowdMoveAgent::OnFixedUpdate(int elaspedTime) {
    // Refreshed on each tick before the move, because StepTo takes the speed from this field.
    m_MoveSpeedD4 = SpeedWithTeam();
    // A unit of crowd size 0 goes straight even if a path was chosen before.
    if (m_Owner->GetCrowdSize() == 0) m_MoveDoType = ActorMoveDoType::MOVEDOTYPE_LINE;
    return m_MoveDoType == ActorMoveDoType::MOVEDOTYPE_LINE ? UpdateLineMove(elaspedTime)
                                                            : UpdateAstarMove(elaspedTime);
}

// Only computes the next position and leaves the owner where it is, so path mode can still reject
// the step.
bool ActorCrowdMoveAgent::StepTo(const LogicVector3& target, int elaspedTime,
                                 LogicVector3& pos) const {
    const LogicVector3 from = m_Owner->GetPosition();
    LogicVector3 offset = target - from;
    // Speed is per second and time in ms: 30000 for 33 ms gives a step of 990.
    const int step = m_MoveSpeedD4 * elaspedTime / 1000;
    // The last step lands exactly on the target and never beyond it. It also catches a zero
    // offset, which has no direction to normalize.
    if (offset.magnitudeD4() <= step) {
        pos = target;
        return true;
    }
    offset.NormalizeD4();
    pos = from + offset.ProductD4(step);
    return false;
}

ActorMoveStatus ActorCrowdMoveAgent::UpdateLineMove(int elaspedTime) {
    const LogicVector3 target = m_ActorMovePosParam.curTargetPos;
    LogicVector3 pos;
    const bool hasArrived = StepTo(target, elaspedTime, pos);
    // Line mode neither tests nor reserves cells; the position is set without asking the map.
    m_Owner->SetPosition(pos, BattleActorPosChangeReason::AUTOMOVE);
    OnSyncDisplay(target, false);
    return hasArrived ? ActorMoveStatus::MOVESTATUS_STOP : ActorMoveStatus::MOVESTATUS_MOVING;
}

void ActorCrowdMoveAgent::MoveToPos(const ActorMovePosParam& param) {
    ActorMoveAgent::MoveToPos(param);
    m_bAstarFailed = false;
    m_StartMoveTarget = m_Owner->GetPosition();
    // Path and index are reset together, or the unit would go on along the path of the previous
    // order.
    m_AstarPathList.Clear();
    m_AstarMoveIndex = 0;
    m_bLinePathCheckStaticBlock = false;
    // From here on only the facing is concerned; the order itself is already in place.
    if (!m_Owner->GetSkillBeforeRollMoveCanTurnFace()) return;
    LogicVector3 dir = m_ActorMovePosParam.curTargetPos - m_Owner->GetPosition();
    // Units that don't tilt on slopes turn only in the plane. A target straight above or below
    // then leaves a zero vector, which the next check catches.
    if (!m_Owner->GetActorResData()->GetSlopeRotate()) dir.y = 0;
    if (dir == LogicVector3::zero) return;  // no movement: it keeps its direction
    dir.NormalizeD4();
    m_Owner->SetFaceDir(dir, BattleActorFaceChangeReason::AUTOMOVE);
}

void ActorCrowdMoveAgent::StopMove() {
    m_MoveDoType = ActorMoveDoType::MOVEDOTYPE_LINE;
    m_bLinePathCheckStaticBlock = false;
    m_bAstarRepath = false;
    // Changes the hold on the current cell from moving to standing, so that other units treat this
    // one as an obstacle to go around.
    m_Owner->HoldCell(m_Owner->GetHoldCellX(), m_Owner->GetHoldCellZ(),
                      CellActorBlockType::Stop_Block);
}

void ActorCrowdMoveAgent::ModifyMoveDoType(const ActorMovePosParam& param) {
    m_MoveDoType = ActorMoveDoType::MOVEDOTYPE_LINE;
    const LogicVector3 from = m_Owner->GetPosition();
    const LogicVector3 target = param.curTargetPos;
    if (!m_MapAstarFind->IsInAstarFindRegion(from, target, 1)) return;
    LogicVector3 dir = target - from;
    dir.y = 0;
    dir.NormalizeD4();
    // The normalized direction has length 10000; divided by 4 it gives steps of 2500.
    const LogicVector3 step = dir / (10000 / kSampleDistance);
    const int half = m_Owner->GetCrowdSize() / 2;
    for (int i = 0; i < kMaxSamples; ++i) {
        const LogicVector3 pos = from + step * i;
        // A negative product means that the sample has passed the target, so the way is clear and
        // line mode stays.
        if (LogicVector3::DotD4(dir, target - pos) < 0) return;
        int x, z;
        if (!m_MapAstarFind->GetCellIndexByPos(pos, x, z)) continue;
        // Tests the centre and two opposite corners of the unit's square, not its whole area. Size
        // 3 gives half 1, so the corners are one cell away diagonally.
        const uint32_t bits = m_MapAstarFind->IsBlock(x, z) |
                              m_MapAstarFind->IsBlock(x - half, z - half) |
                              m_MapAstarFind->IsBlock(x + half, z + half);
        // The first obstacle decides. A standing unit calls for a path, while a static block ends
        // the scan in line mode. A sample that has both counts as a standing unit.
        if (bits & kStanding) {
            m_MoveDoType = ActorMoveDoType::MOVEDOTYPE_ASTARPATH;
            m_bAstarRepath = true;
            return;
        }
        if (bits & kStatic) return;
    }
}

ActorMoveStatus ActorCrowdMoveAgent::UpdateAstarMove(int elaspedTime) {
    const LogicVector3 target = m_ActorMovePosParam.curTargetPos;
    // The counter falls only while a new path is pending. A wait of 3 blocks two ticks, at 2 and
    // 1, and the third goes on.
    if (m_bAstarRepath && --m_WaitRepathFrame > 0) {
        OnSyncDisplay(target, true);
        return ActorMoveStatus::MOVESTATUS_BLOCK;
    }
    // With no path points left to follow, the unit stays put. The display is told that it is
    // blocked, but the order goes on as moving.
    if (m_AstarMoveIndex >= m_AstarPathList.Count()) {
        OnSyncDisplay(target, true);
        return ActorMoveStatus::MOVESTATUS_MOVING;
    }
    LogicVector3 pos;
    const bool isAtPoint = StepTo(m_AstarPathList[m_AstarMoveIndex], elaspedTime, pos);
    if (isAtPoint) ++m_AstarMoveIndex;

    int x, z;
    // Checked before the position is set, so a unit never gets moved to a point outside the grid.
    if (!m_MapAstarFind->GetCellIndexByPos(pos, x, z)) {
        LogUtils::LogError("ActorCrowdMoveAgentmoveoutofmap:{0}", pos);
        OnSyncDisplay(target, true);
        return ActorMoveStatus::MOVESTATUS_STOP;
    }
    if (x != m_Owner->GetHoldCellX() || z != m_Owner->GetHoldCellZ()) {
        // A result of exactly kStatic does not stop the unit; only greater values do, such as
        // kStanding.
        if (BlockOnEntering(x, z) > kStatic) return OnBlocked();
        // The old cell is given up only after the new one has passed the test, so a blocked unit
        // still holds its place.
        m_Owner->ReleaseHoldCell();
        m_Owner->HoldCell(x, z, CellActorBlockType::Moving_Block);
    }
    m_Owner->SetPosition(pos, BattleActorPosChangeReason::AUTOMOVE);
    // Has to come before the next line, which would read past the end of the list once the last
    // point is reached.
    if (isAtPoint && m_AstarMoveIndex == m_AstarPathList.Count()) return OnPathEnd();
    OnSyncDisplay(m_AstarPathList[m_AstarMoveIndex], false);
    return ActorMoveStatus::MOVESTATUS_MOVING;
}

/// Enemy gates and the edges of restraint rings block like a standing unit.
uint32_t ActorCrowdMoveAgent::BlockOnEntering(int cellX, int cellZ) {
    const Battle& battle = *m_Owner->GetBattle();
    const LogicVector3 center = m_MapAstarFind->GetCellCenterPos(cellX, cellZ);
    // The returned config is null when there is no gate to consider, and m_NearestGate is read
    // only when it is set.
    const GateRunConfig* gate =
        battle.GetGateMgr()->GetNearestBattleActorGate(m_Owner, m_NearestGate);
    if (gate && MathUtils::InRect(center, m_NearestGate->GetPosition(), m_NearestGate->GetFaceDir(),
                                  gate->m_GateWidth, gate->m_GateHeight))
        return kStanding;
    if (battle.GetRangeRestrainMgr()->IsNearMinRangeRestrain(m_Owner->GetLegionType(), center,
                                                             kRestrainBorder))
        return kStanding;
    // Tests the step from the held cell to the new one for the unit's full size, and returns block
    // flags, not a yes or no.
    return m_MapAstarFind->IsCanCrossCell(m_Owner->GetHoldCellX(), m_Owner->GetHoldCellZ(), cellX,
                                          cellZ, m_CrowdSize);
}

ActorMoveStatus ActorCrowdMoveAgent::OnBlocked() {
    m_bAstarRepath = true;
    m_WaitRepathFrame = m_AstarFindPathFailedWaitFrame;
    m_AstarPathStartTime = m_Owner->GetBattle()->GetBattleAccuTime();
    // The unit has not left its held cell yet, so that cell is marked as standing while it waits.
    m_Owner->HoldCell(m_Owner->GetHoldCellX(), m_Owner->GetHoldCellZ(),
                      CellActorBlockType::Stop_Block);
    OnSyncDisplay(m_ActorMovePosParam.curTargetPos, true);
    return ActorMoveStatus::MOVESTATUS_BLOCK;
}

ActorMoveStatus ActorCrowdMoveAgent::OnPathEnd() {
    const LogicVector3 target = m_ActorMovePosParam.curTargetPos;
    // The list can't be empty, as this is called only after a point of it was reached.
    const LogicVector3 last = m_AstarPathList[m_AstarPathList.Count() - 1];
    m_MoveDoType = ActorMoveDoType::MOVEDOTYPE_LINE;
    // The rest of the way is a straight line, so it is noted whether static blocks lie on it.
    m_bLinePathCheckStaticBlock =
        m_MapAstarFind->HasBlockBetween(m_Owner->GetPosition(), target, CellBlockType::StaticBlock);
    OnSyncDisplay(last, false);
    if (CheckMoveFinished()) return ActorMoveStatus::MOVESTATUS_STOP;
    // Height is ignored in this comparison. If the path ended short of the target, the move goes
    // on in line mode.
    return last.x == target.x && last.z == target.z ? ActorMoveStatus::MOVESTATUS_LINECOMPLETE
                                                    : ActorMoveStatus::MOVESTATUS_MOVING;
}

/// True when the target is taken and there is no room nearer to it.
bool ActorCrowdMoveAgent::CheckMoveFinished() const {
    // Only the last point of an order to a position can end early; the others must be reached.
    const ActorMovePosParam& order = m_ActorMovePosParam;
    if (order.moveTargetType != ActorMoveTargetType::TARGETTYPE_POSITION || !order.bPathLastPoint)
        return false;
    int x, z;
    m_MapAstarFind->GetCellIndexByPos(order.curTargetPos, x, z);
    // If no standing unit occupies the target, the unit keeps going.
    if (!(m_MapAstarFind->GetCellPassFlag(x, z, m_CrowdSize) & kStanding)) return false;
    const LogicVector3 pos = m_Owner->GetPosition();
    const int layer =
        m_MapAstarFind->GetAroundLayer(pos, m_CrowdSize, order.curTargetPos, m_CrowdSize);
    if (layer > m_MaxAstarStopLayer) return false;
    // On layer 0 the unit can't get nearer. Otherwise it stops only if the next layer inwards has
    // no room: on layer 2, it looks for a place on layer 1.
    return layer <= 0 || !m_MapAstarFind->FindAroundPosByLayer(pos, m_CrowdSize, order.curTargetPos,
                                                               m_CrowdSize, layer - 1, x, z, false);
}

// Informs the display only; the position and the order stay as they are.
void ActorCrowdMoveAgent::OnSyncDisplay(const LogicVector3& target, bool bBlock) const {
    BattleDisplayUtils::GetActorDispayEvent().SetBehaviorParam_Moving(
        m_Owner->GetBattleActorExport(), target, bBlock);
}

void ActorCrowdMoveAgent::State(StateVisitor& visit) const {
    ActorMoveAgent::State(visit);
    visit("m_MoveDoType", m_MoveDoType);
    visit("m_AstarPathList", m_AstarPathList);
    visit("m_AstarMoveIndex", m_AstarMoveIndex);
    // The wait counter has meaning only together with m_bAstarRepath, so both are visited.
    visit("m_WaitRepathFrame", m_WaitRepathFrame);
    visit("m_bAstarRepath", m_bAstarRepath);
}
