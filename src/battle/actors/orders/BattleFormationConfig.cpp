/*
 * Resets a formation's positions and short-range counts, keeping its centre and directions, and
 * shows centre and positions to a state visitor.
 */
#include "battle/actors/orders/BattleFormationConfig.h"

#include "base/StateVisitor.h"

void BattleFormationRunInfo::Clear() {
    layout_ground.Clear();
    layout_air.Clear();
    shortCnt_ground = shortCnt_air = 0;
}

void BattleFormationRunInfo::State(StateVisitor& visit) const {
    visit("center", center);
    visit("layout_ground", layout_ground);
    visit("layout_air", layout_air);
}
