#pragma once

#include <optional>

#include "engine/core/Clock.h"

/// Keeps a second press from sending a request again while its answer is on the way: it would be
/// paid for, or paid out, twice.
class PendingRequest {
  public:
    /// False while it is being waited for.
    bool Begin() {
        constexpr double kPatience = 5;  // seconds; then it counts as lost
        const double now = engine::Clock::RealTime();
        if (m_Since && now - *m_Since < kPatience) return false;
        m_Since = now;
        return true;
    }
    void End() { m_Since.reset(); }

  private:
    std::optional<double> m_Since;
};
