/*
 * Defines a colour of four floats, opaque white by default, with arithmetic that treats each part
 * separately. The operators include alpha and do not clamp, so results can lie outside 0 to 1;
 * Hex() clamps when writing.
 */
#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace engine {

struct Colour {
    float r = 1, g = 1, b = 1, a = 1;

    /// Parses "#rgb", "#rgba", "#rrggbb", "#rrggbbaa" or a common colour name; otherwise nullopt.
    static std::optional<Colour> Parse(std::string_view text);
    std::string Hex() const;  // "rrggbbaa"

    Colour WithAlpha(float alpha) const { return {r, g, b, alpha}; }
    bool operator==(const Colour&) const = default;

    friend Colour operator*(Colour a, Colour b) {
        return {a.r * b.r, a.g * b.g, a.b * b.b, a.a * b.a};
    }
    friend Colour operator+(Colour a, Colour b) {
        return {a.r + b.r, a.g + b.g, a.b + b.b, a.a + b.a};
    }
    // Alpha is subtracted too: kWhite - kBlack has alpha 0.
    friend Colour operator-(Colour a, Colour b) {
        return {a.r - b.r, a.g - b.g, a.b - b.b, a.a - b.a};
    }
    friend Colour operator*(Colour a, float k) { return {a.r * k, a.g * k, a.b * k, a.a * k}; }
};

inline constexpr Colour kWhite{1, 1, 1, 1};
inline constexpr Colour kBlack{0, 0, 0, 1};
inline constexpr Colour kClear{0, 0, 0, 0};

}  // namespace engine
