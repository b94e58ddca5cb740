/*
 * Moves units against their will: knockback and fear change the position in their fixed update,
 * while drag only informs the display. Both moving states take their step first and then let the
 * base class check the buff effect, which ends the state. Directions and speeds come from the
 * setters, and fear also remembers whether its way is blocked.
 */
#include "battle/actors/states/PushStatuses.h"

#include <cstdlib>

#include "base/StateVisitor.h"
#include "battle/actors/ActorTypes.h"
#include "battle/actors/BattleActor.h"
#include "battle/actors/attributes/BattleActorAttrMgr.h"
#include "battle/actors/moves/ActorMoveAgent.h"
#include "battle/core/Battle.h"
#include "battle/core/BattleDisplayUtils.h"
#include "battle/map/BattleMap.h"
#include "battle/map/BattleMapMgr.h"
#include "battle/map/MapAstarFind.h"

using Run = ActorBehaviorRunStatus;
using enum BattleActorPosChangeReason;

// --- knockback ---

void BehaviorStatusBeatBack::State(StateVisitor& visit) const {
    BehaviorStatusByBuff::State(visit);
    visit("m_Dir", m_Dir);
    visit("m_Vec", m_Vec);
}

void BehaviorStatusBeatBack::SetBeatBackParam(const LogicVector3& dir, const LogicVector3& vec,
                                              const LogicVector3& acc) {
    m_Dir = dir;
    // The direction comes from m_Dir alone, so the signs of the speed are dropped.
    m_Vec = {std::abs(vec.x), std::abs(vec.y), std::abs(vec.z)};
    BattleDisplayUtils::GetActorDispayEvent().SetBehaviorParam_BeatBack(
        m_Owner->GetBattleActorExport(), m_Dir, m_Vec, acc);
}

Run BehaviorStatusBeatBack::OnFixedUpdate(int elapsedTime) {
    constexpr int kFramesPerSecond = 10;
    if (m_Owner->GetActorMoveAgent()) {
        LogicVector3 step = m_Dir;
        // The step assumes ten updates per second and ignores `elapsedTime`: a speed of 3050 gives
        // 305 per update. The division drops fractions, so a speed below 10 does not move the
        // unit.
        step.ProductD4(m_Vec.z / kFramesPerSecond);
        m_Owner->SetPosition(m_Owner->GetPosition() + step, PASSIVEMOVE);
    }
    return BehaviorStatusByBuff::OnFixedUpdate(elapsedTime);
}

// --- fear ---

void BehaviorStatusFear::State(StateVisitor& visit) const {
    BehaviorStatusByBuff::State(visit);
    visit("m_Dir", m_Dir);
    visit("m_bTrigBlock", m_bTrigBlock);
    visit("m_bBlockFrame", m_bBlockFrame);
}

void BehaviorStatusFear::Clear() {
    BehaviorStatusByBuff::Clear();
    m_bBlockFrame = 0;
    m_bTrigBlock = false;
}

void BehaviorStatusFear::OnEnter() {
    BehaviorStatusByBuff::OnEnter();
    m_bBlockFrame = 0;
    m_bTrigBlock = false;
}

// The direction is stored even when it is shorter than 10, but then the unit neither turns nor
// informs the display.
void BehaviorStatusFear::SetFearParam(const LogicVector3& dir) {
    constexpr int kMinLengthSq = 100;
    m_Dir = dir;
    if (dir.magnitudeSq() < kMinLengthSq) return;
    m_Owner->SetFaceDir(dir, BattleActorFaceChangeReason::PASSIVEMOVE);
    BattleDisplayUtils::GetActorDispayEvent().SetBehaviorParam_Fear(m_Owner->GetBattleActorExport(),
                                                                    dir);
}

// A permanent block, flight or an immunity stops only the movement. The state itself lasts until
// the buff effect ends.
Run BehaviorStatusFear::OnFixedUpdate(int elapsedTime) {
    const ActorMoveAgent* agent = m_Owner->GetActorMoveAgent();
    if (!m_bTrigBlock && agent && agent->GetActorMoveType() != ActorMoveType::FLIGHT &&
        m_Owner->IsCanDeBuffPassiveMove() && !m_Owner->IsStillSummoned())
        Flee(elapsedTime);
    return BehaviorStatusByBuff::OnFixedUpdate(elapsedTime);
}

// A direction part of 10000 stands for the full distance. A speed of 3000 over 100 ms gives 300,
// and a part of 6000 turns that into 180. The product is 64 bits wide so that it cannot overflow
// an int.
void BehaviorStatusFear::Flee(int elapsedTime) {
    const int64_t distance =
        int64_t{m_Owner->GetActorAttrMgr()->GetMoveSpeed()} * elapsedTime / 1000;
    const auto scale = [&](int part) { return static_cast<int>(distance * part / 10000); };
    const LogicVector3 from = m_Owner->GetPosition();
    const LogicVector3 step{scale(m_Dir.x), scale(m_Dir.y), scale(m_Dir.z)};
    const LogicVector3 to = TryStep(from, from + step);
    // The effect is checked here because the base class checks it only after Flee. In the last
    // update the unit stays where it is.
    if (IsEffectActive()) m_Owner->SetPosition(to, PASSIVEMOVE);
}

// Obstacles are tested at ground height on both ends, but the returned position keeps the height
// it was given.
LogicVector3 BehaviorStatusFear::TryStep(const LogicVector3& from, const LogicVector3& to) {
    const BattleMapMgr& ground = *m_Owner->GetBattle()->GetMapMgr();
    const BattleMap& map = *ground.GetCurrentMap();
    const auto onGround = [&](LogicVector3 pos) {
        pos.y = map.GetPosY(pos);
        return pos;
    };
    if (!map.IsPostionCanReach(onGround(to)) ||
        map.HasObstructBetween(onGround(from), onGround(to))) {
        SetFearBlock(true);
        return from;
    }
    if (m_Owner->GetActorMoveAgent()->GetActorMoveType() == ActorMoveType::CROWD) {
        const MapAstarFind& cells = *ground.GetMapAstarFind();
        int x = 0, z = 0;
        if (!cells.GetCellIndexByPos(to, x, z)) {
            SetFearBlock(true);
            return from;
        }
        const int heldX = m_Owner->GetHoldCellX(), heldZ = m_Owner->GetHoldCellZ();
        const bool isSameCell = x == heldX && z == heldZ;
        if (!isSameCell && cells.IsCanCrossCell(heldX, heldZ, x, z, m_Owner->GetCrowdSize())) {
            constexpr int m_BlockWaitFrame = 15;
            // Frames 1 to 14 of a wait hold the unit only for that frame; the 15th blocks it for
            // the rest of the state.
            SetFearBlock(++m_bBlockFrame >= m_BlockWaitFrame);
            return from;
        }
    }
    // A free step ends the wait, so only blocked frames in a row add up.
    m_bBlockFrame = 0;
    return to;
}

// The display is told about temporary blocks too. Passing false cannot lift a permanent block, as
// Flee no longer runs after one.
void BehaviorStatusFear::SetFearBlock(bool isPermanent) {
    m_bTrigBlock = isPermanent;
    BattleDisplayUtils::GetActorDispayEvent().SetFearBlock(m_Owner->GetBattleActorExport());
}

// --- drag ---

void BehaviorStatusDrag::SetDargParam(const LogicVector3& targetPos, const LogicVector3& dir,
                                      int vec, int acc) {
    BattleDisplayUtils::GetActorDispayEvent().SetBehaviorParam_Drag(m_Owner->GetBattleActorExport(),
                                                                    targetPos, dir, vec, acc);
}
