/*
 * Computes a gate's rotation from its configured spawn transform, and the direction along it.
 */
#include "battle/ai/nodes/GateGeometry.h"

#include "base/QuaternionD4.h"
#include "battle/actors/kinds/BattleActorGate.h"
#include "battle/map/GateMgr.h"
#include "battle/map/MapConfig.h"

constexpr int kFullTurn = 3600000;

// The argument must be a gate. Angles up to 0 gain a full turn: -900000 becomes 2700000.
int GateRotation(const BattleActor& gate) {
    const GateRunConfig* run = static_cast<const BattleActorGate&>(gate).GetGateRunConfig();
    if (!run || !run->gateConfig) return 0;
    const int angle = run->gateConfig->stGateSpawnTransform.stRotation.Y;
    return angle > 0 ? angle : angle + kFullTurn;
}

LogicVector3 SidewaysAt(int angle) {
    QuaternionD4 turn;
    turn.FromAngleAxis(angle, LogicVector3::up);
    return turn * LogicVector3::right;
}
