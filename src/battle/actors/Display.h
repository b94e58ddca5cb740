#pragma once

#include "battle/core/BattleDisplayUtils.h"

/// Receives the events of units for the display.
inline ActorDispayEventDispatcher& Display() {
    return BattleDisplayUtils::GetActorDispayEvent();
}
