#pragma once

#include "battle/core/BattleDisplayUtils.h"

/// Tells screens what units do.
inline ActorDispayEventDispatcher& Display() {
    return BattleDisplayUtils::GetActorDispayEvent();
}
