#pragma once

#include "battle/core/export/BattleActorExport.h"
#include "battle/core/export/BattleExport.h"

/// Returns the hero that is controlled on this client; null between battles.
inline BattleActorExport* Hero() {
    const BattleExport* battle = BattleExport::GetInstance();
    return battle ? battle->GetControlBattleActor() : nullptr;
}

/// Returns the interest on the hero's unspent gold, before any bonus.
inline int InterestOf(const BattleActorExport& hero) {
    constexpr int kOneGold = 10000;
    return hero.GetInterestGold() / kOneGold;
}
