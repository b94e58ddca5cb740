#pragma once

#include <array>
#include <cstdint>

namespace MOBA {

// Lookup tables for the angles of MathUtils. They are part of the battle's rules: every device must
// hold the same numbers, so the compiler computes them and not a maths library.

/// sin(i / 10 degrees) * 10000, rounded.
struct MathSin {
    static const std::array<int16_t, 901> tables;
};

/// The arc sine of i / 10000 in radians * 10000.
struct MathAsin {
    static const std::array<int16_t, 10001> tables;
};

/// The arc cosine of i / 10000 in radians * 10000.
struct MathAcos {
    static const std::array<int16_t, 10001> tables;
};

}  // namespace MOBA
