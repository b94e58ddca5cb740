#pragma once

#include <concepts>
#include <cstdint>
#include <limits>
#include <type_traits>

// Division by zero, and conversion of a float to an integer type that cannot hold it, are undefined
// in C++ or differ between devices. These functions always give the same result.

/// The type for arithmetic on mixed integers: int32_t, or int64_t as soon as one operand needs it.
template <std::integral... Numbers>
using CommonInt = std::conditional_t<
    ((sizeof(Numbers) < 4 || (sizeof(Numbers) == 4 && std::is_signed_v<Numbers>)) && ...), int32_t,
    int64_t>;

/// a / b, truncated. Returns 0 for b = 0. The lowest number / -1 wraps, where `/` would trap.
template <class A, class B>
constexpr CommonInt<A, B> Div(A a, B b) {
    using Number = CommonInt<A, B>;
    if (b == 0) return 0;
    if (std::is_signed_v<B> && b == static_cast<B>(-1)) return -static_cast<Number>(a);
    return static_cast<Number>(a) / static_cast<Number>(b);
}

/// a % b, with the sign of a. Returns 0 when b is 0 or -1.
template <class A, class B>
constexpr CommonInt<A, B> Rem(A a, B b) {
    using Number = CommonInt<A, B>;
    if (b == 0 || (std::is_signed_v<B> && b == static_cast<B>(-1))) return 0;
    return static_cast<Number>(a) % static_cast<Number>(b);
}

/// Converts a float or double to an integer, dropping the fraction. Values out of range are
/// clamped, and NaN gives 0.
template <class Integer = int32_t, class Float>
constexpr Integer ToInt(Float value) {
    static_assert(std::is_floating_point_v<Float> && std::is_signed_v<Integer>);
    using Limits = std::numeric_limits<Integer>;
    constexpr Float kEnd = -static_cast<Float>(Limits::min());  // a power of two, so exact
    if (value >= kEnd) return Limits::max();
    if (value > -kEnd) return static_cast<Integer>(value);
    return value == value ? Limits::min() : 0;
}
