#pragma once

#include "engine_core/Clock.h"

namespace engine {

/// Returns the time at which a wait that begins now is over. Half a microsecond is subtracted
/// because the clock counts whole microseconds, and 0.1f is slightly more than 0.1 s: otherwise the
/// wait would last a frame longer.
inline double DueAfter(float seconds) {
    constexpr double kHalfMicrosecond = 5e-7;
    return Clock::Time() + seconds - kHalfMicrosecond;
}

/// Continues the routines of all components.
class Routines {
  public:
    static void Continue();
};

}  // namespace engine
