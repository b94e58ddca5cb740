#pragma once

#include "battle/core/BattleDisplayUtils.h"

/// Whom a unit tells what it does, for screens.
inline ActorDispayEventDispatcher& Display() {
    return BattleDisplayUtils::GetActorDispayEvent();
}
