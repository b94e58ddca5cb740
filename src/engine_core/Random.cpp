/*
 * Scales the upper half of each 64-bit number from one shared, lazily seeded generator to the
 * requested range.
 */
#include "engine_core/Random.h"

#include <random>

namespace engine {
namespace {

std::mt19937_64& Source() {
    static std::mt19937_64 source{std::random_device{}()};
    return source;
}

}  // namespace

int Random::Int(int low, int high) {
    if (high <= low) return low;
    const uint64_t span = static_cast<uint64_t>(int64_t{high} - low);
    // Both factors are below 2^32, so the product fits 64 bits. Half of 2^32 with span 6 gives 3.
    return static_cast<int>(low + static_cast<int64_t>((Source()() >> 32) * span >> 32));
}

float Random::Float(float low, float high) {
    const double fraction = static_cast<double>(Source()() >> 32) / 0xFFFFFFFFu;
    return static_cast<float>(low + (double{high} - low) * fraction);
}

void Random::Seed(uint64_t seed) {
    Source().seed(seed);
}

}  // namespace engine
