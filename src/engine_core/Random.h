#pragma once

#include <cstdint>

namespace engine {

/// Chance for what is only seen or heard. Nothing that decides a battle may ask it.
class Random {
  public:
    /// Within [low, high); low when that is empty.
    static int Int(int low, int high);
    /// Within [low, high], both included.
    static float Float(float low, float high);
    /// The same numbers follow the same seed. Without one, every run differs.
    static void Seed(uint64_t seed);
};

}  // namespace engine
