#pragma once

#include "battle/core/export/BattleExport.h"

/// The hero that is played here; none between battles.
inline BattleActorExport* Hero() {
    const BattleExport* battle = BattleExport::GetInstance();
    return battle ? battle->GetControlBattleActor() : nullptr;
}
