#pragma once

#include <concepts>
#include <cstdint>
#include <limits>
#include <type_traits>

// The two steps where C++ or the processor gives no answer, or another one on each device:
// dividing by zero, and turning a float into a whole number that cannot hold it.

/// What whole numbers are computed in together: an int, or 64 bits as soon as one needs them.
template <std::integral... Numbers>
using Whole = std::conditional_t<
    ((sizeof(Numbers) < 4 || (sizeof(Numbers) == 4 && std::is_signed_v<Numbers>)) && ...), int32_t,
    int64_t>;

/// a / b, truncated. By zero it is 0; the lowest number by -1 wraps, where `/` would trap.
template <class A, class B>
constexpr Whole<A, B> Div(A a, B b) {
    using Number = Whole<A, B>;
    if (b == 0) return 0;
    if (std::is_signed_v<B> && b == static_cast<B>(-1)) return -static_cast<Number>(a);
    return static_cast<Number>(a) / static_cast<Number>(b);
}

/// a % b, with the sign of a; 0 where Div has no remainder to speak of.
template <class A, class B>
constexpr Whole<A, B> Rem(A a, B b) {
    using Number = Whole<A, B>;
    if (b == 0 || (std::is_signed_v<B> && b == static_cast<B>(-1))) return 0;
    return static_cast<Number>(a) % static_cast<Number>(b);
}

/// A float or double without its fraction. What lies outside gives the nearest whole number
/// there is, and no number gives 0.
template <class Integer = int32_t, class Float>
constexpr Integer ToInt(Float value) {
    static_assert(std::is_floating_point_v<Float> && std::is_signed_v<Integer>);
    using Limits = std::numeric_limits<Integer>;
    constexpr Float kEnd = -static_cast<Float>(Limits::min());  // a power of two, so exact
    if (value >= kEnd) return Limits::max();
    if (value > -kEnd) return static_cast<Integer>(value);
    return value == value ? Limits::min() : 0;
}
