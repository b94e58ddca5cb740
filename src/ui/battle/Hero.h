#pragma once

#include "battle/core/export/BattleActorExport.h"
#include "battle/core/export/BattleExport.h"

/// The hero that is played here; none between battles.
inline BattleActorExport* Hero() {
    const BattleExport* battle = BattleExport::GetInstance();
    return battle ? battle->GetControlBattleActor() : nullptr;
}

/// What he gets for the gold that he has not spent, before anything increases it.
inline int InterestOf(const BattleActorExport& hero) {
    constexpr int kOneGold = 10000;
    return hero.GetInterestGold() / kOneGold;
}
