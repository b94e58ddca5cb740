/*
 * Moves a unit towards its current waypoint, along the ground or through the air, and trims paths
 * requested for it. MoveToPos() stores the target and turns the unit; each OnFixedUpdate() then
 * reads speed and position afresh and advances by one Step(), which never passes the target. Both
 * agents report MOVING even when they have arrived, so their caller must notice the arrival
 * itself.
 */
#include "battle/actors/moves/ActorMoveAgent.h"

#include "base/StateVisitor.h"
#include "battle/actors/ActorTypes.h"
#include "battle/actors/BattleActor.h"
#include "battle/actors/attributes/BattleActorAttrMgr.h"
#include "battle/actors/teams/BattleTeam.h"
#include "battle/core/Battle.h"
#include "battle/core/BattleDisplayUtils.h"
#include "battle/map/BattleMap.h"
#include "battle/map/BattleMapMgr.h"
#include "battle/map/MapAstarFind.h"
#include "foundation/LogUtils.h"

using enum BattleActorPosChangeReason;

void ActorCaculatePathRequest::Clear() {
    // The target and formation positions keep their old values, so they mean nothing while the
    // state is inactive.
    cmdID = 0;
    pathState = ActorCaculatePathState::PATHSTATE_UNACTIVITE;
    pathList.Clear();
}

void ActorCaculatePathRequest::RemovePosPreIndex(int index) {
    if (pathList.Count() == 0) return;
    if (index >= pathList.Count()) return Clear();
    // Removes the point at `index` too: index 1 of 5 points leaves 3. The last index empties the
    // list but keeps the command id and state, while a larger one resets the whole request.
    for (; index >= 0; --index) pathList.RemoveAt(0);
}

void ActorCaculatePathRequest::State(StateVisitor& visit) const {
    visit("cmdID", cmdID);
    visit("pathState", pathState);
    visit("targetPos", targetPos);
    visit("formationPos", formationPos);
    visit("pathList", pathList);
}

void ActorMoveAgent::State(StateVisitor& visit) const {
    const ActorMovePosParam& param = m_ActorMovePosParam;
    visit("moveTargetType", param.moveTargetType);
    visit("moveEndPos", param.moveEndPos);
    visit("curTargetPos", param.curTargetPos);
    visit("nextTargetPos", param.nextTargetPos);
    visit("targetCrowdSize", param.targetCrowdSize);
    visit("m_bAstarFailed", m_bAstarFailed);
}

void ActorMoveAgent::Init() {
    m_MapAstarFind = m_Owner->GetBattle()->GetMapMgr()->GetMapAstarFind();
}

int ActorMoveAgent::SpeedWithTeam() const {
    const int64_t speed = m_Owner->GetActorAttrMgr()->GetMoveSpeed();
    // The bonus is in 1/10000: speed 30000 with a bonus of 2000 gives 36000. The product is
    // 64-bit, as it could overflow an int before the division.
    return static_cast<int>(speed * (10000 + m_Owner->GetBattleTeam()->GetMoveSpeedAdd()) / 10000);
}

void ActorMoveAgent::TurnTo(const LogicVector3& offset) {
    if (m_Owner->GetSkillBeforeRollMoveCanTurnFace()) {
        LogicVector3 direction = offset;
        direction.NormalizeD4();
        m_Owner->SetFaceDir(direction, BattleActorFaceChangeReason::AUTOMOVE);
    }
    // Sent even if a cast keeps the unit from turning, since it still moves.
    BattleDisplayUtils::GetActorDispayEvent().SetBehaviorParam_Moving(
        m_Owner->GetBattleActorExport(), m_ActorMovePosParam.curTargetPos, false);
}

namespace {

/// The position after one step along `offset`, but not beyond its end.
LogicVector3 Step(const LogicVector3& from, const LogicVector3& offset, int step) {
    // Also catches a zero offset, so a unit already on its target never normalizes a vector
    // without length.
    if (step >= offset.magnitudeD4()) return from + offset;
    LogicVector3 direction = offset;
    direction.NormalizeD4();
    return from + direction.ProductD4(step);
}

LogicVector3 Level(LogicVector3 offset) {
    offset.y = 0;
    return offset;
}

}  // namespace

void ActorNormalMoveAgent::MoveToPos(const ActorMovePosParam& param) {
    ActorMoveAgent::MoveToPos(param);
    TurnTo(Level(param.curTargetPos - m_Owner->GetPosition()));
}

ActorMoveStatus ActorNormalMoveAgent::OnFixedUpdate(int elaspedTime) {
    m_MoveSpeedD4 = m_Owner->GetActorAttrMgr()->GetMoveSpeed();
    const LogicVector3 from = m_Owner->GetPosition();
    const LogicVector3 offset = Level(m_ActorMovePosParam.curTargetPos - from);
    // Milliseconds times speed: 50 ms at 30000 gives a step of 1500, or 0.15 m. The offset is
    // level, so the unit keeps its height.
    const LogicVector3 to = Step(from, offset, elaspedTime * m_MoveSpeedD4 / 1000);
    m_Owner->SetPosition(to, AUTOMOVE);
    UpdateCell(to);
    return ActorMoveStatus::MOVESTATUS_MOVING;
}

void ActorNormalMoveAgent::UpdateCell(const LogicVector3& curPos) {
    int x = 0, z = 0;
    // Only heroes are checked, and leaving the map is just logged; the move stands.
    if (m_Owner->IsHero() && !m_MapAstarFind->GetCellIndexByPos(curPos, x, z))
        LogUtils::LogError("ActorNormalMoveAgentmoveoutofmap:{0}", curPos.ToString());
}

void ActorFlightMoveAgent::MoveToPos(const ActorMovePosParam& param) {
    ActorMoveAgent::MoveToPos(param);
    // Refers to the stored copy, so the base call must come first and the caller's `param` stays
    // unchanged. Over unreachable ground the unit keeps its present height.
    LogicVector3& target = m_ActorMovePosParam.curTargetPos;
    const BattleMap& map = *m_Owner->GetBattle()->GetMapMgr()->GetCurrentMap();
    if (map.IsPostionCanReach(target))
        target.y += m_Owner->GetFightY();
    else
        target.y = m_Owner->GetPosition().y;
    TurnTo(target - m_Owner->GetPosition());
}

ActorMoveStatus ActorFlightMoveAgent::OnFixedUpdate(int elaspedTime) {
    // Unlike the normal agent, this one includes the team's bonus. The offset below keeps its
    // vertical part, so the unit climbs or sinks on the way.
    m_MoveSpeedD4 = SpeedWithTeam();
    const LogicVector3 from = m_Owner->GetPosition();
    m_Owner->SetPosition(
        Step(from, m_ActorMovePosParam.curTargetPos - from, elaspedTime * m_MoveSpeedD4 / 1000),
        AUTOMOVE);
    return ActorMoveStatus::MOVESTATUS_MOVING;
}
