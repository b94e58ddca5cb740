/*
 * Finds a gate's configured rotation by searching the battle's gate list, and derives the
 * direction along it.
 */
#include "battle/ai/nodes/GateSide.h"

#include "base/QuaternionD4.h"
#include "battle/actors/BattleActor.h"
#include "battle/core/Battle.h"
#include "battle/map/GateMgr.h"
#include "battle/map/MapConfig.h"

constexpr int kFullTurn = 3600000;

int GateRotation(const BattleActor& gate) {
    for (const auto& run : gate.GetBattle()->GetGateMgr()->GetGateRunConfig()) {
        // Entries match by address. A gate without an entry gets 0, while a configured 0 becomes
        // 3600000.
        if (run->m_BattleActorGate != &gate) continue;
        const int angle = run->gateConfig->stGateSpawnTransform.stRotation.Y;
        return angle > 0 ? angle : angle + kFullTurn;
    }
    return 0;
}

LogicVector3 SidewaysAt(int angle) {
    QuaternionD4 turn;
    turn.FromAngleAxis(angle, LogicVector3::up);
    return turn * LogicVector3::right;
}
