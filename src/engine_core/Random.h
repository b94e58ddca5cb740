#pragma once

#include <cstdint>

namespace engine {

/// Random numbers for visuals and sound. Not for battle logic, which must be reproducible.
class Random {
  public:
    /// In [low, high); returns low when that range is empty.
    static int Int(int low, int high);
    /// In [low, high], both included.
    static float Float(float low, float high);
    /// The same seed gives the same numbers. Unseeded, every run differs.
    static void Seed(uint64_t seed);
};

}  // namespace engine
