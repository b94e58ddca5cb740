#pragma once

#include "engine_core/Clock.h"

namespace engine {

/// When a wait that begins now is over. The clock counts whole microseconds, of which a float is
/// never quite the sum: without the allowance 0.1 s would last a frame longer.
inline double DueAfter(float seconds) {
    constexpr double kHalfMicrosecond = 5e-7;
    return Clock::Time() + seconds - kHalfMicrosecond;
}

/// Carries on the routines of all components.
class Routines {
  public:
    static void Continue();
};

}  // namespace engine
