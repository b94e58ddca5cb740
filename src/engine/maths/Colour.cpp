/*
 * Converts colours between text and floats. Parse() hands texts with '#' to ParseHex() and looks
 * up others by name; either way FromBytes() splits a number with red in its highest byte and alpha
 * in its lowest. Hex() goes the other way but writes no '#', so one must be added before Parse()
 * can read the result.
 */
#include "engine/maths/Colour.h"

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <cstdio>
#include <utility>

namespace engine {
namespace {

// Names are compared exactly, so "Red" is not found.
constexpr std::pair<std::string_view, uint32_t> kNames[] = {
    {"aqua", 0x00ffffff},     {"black", 0x000000ff},   {"blue", 0x0000ffff},
    {"brown", 0xa52a2aff},    {"clear", 0x00000000},   {"cyan", 0x00ffffff},
    {"darkblue", 0x0000a0ff}, {"fuchsia", 0xff00ffff}, {"gray", 0x808080ff},
    {"green", 0x008000ff},    {"grey", 0x808080ff},    {"lightblue", 0xadd8e6ff},
    {"lime", 0x00ff00ff},     {"magenta", 0xff00ffff}, {"maroon", 0x800000ff},
    {"navy", 0x000080ff},     {"olive", 0x808000ff},   {"orange", 0xffa500ff},
    {"purple", 0x800080ff},   {"red", 0xff0000ff},     {"silver", 0xc0c0c0ff},
    {"teal", 0x008080ff},     {"white", 0xffffffff},   {"yellow", 0xffff00ff},
};

Colour FromBytes(uint32_t rgba) {
    const auto part = [rgba](int shift) { return static_cast<float>(rgba >> shift & 0xff) / 255; };
    return {part(24), part(16), part(8), part(0)};
}

int HexDigit(char c) {
    if (c >= '0' && c <= '9') return c - '0';
    if (c >= 'a' && c <= 'f') return c - 'a' + 10;
    if (c >= 'A' && c <= 'F') return c - 'A' + 10;
    return -1;
}

std::optional<Colour> ParseHex(std::string_view digits) {
    const bool isShort = digits.size() == 3 || digits.size() == 4;
    if (!isShort && digits.size() != 6 && digits.size() != 8) return {};
    uint32_t rgba = 0;
    for (const char c : digits) {
        const int digit = HexDigit(c);
        if (digit < 0) return {};
        // A short digit stands for two equal ones, as 0xf * 0x11 = 0xff: "f80" becomes 0xff8800.
        rgba = isShort ? rgba << 8 | digit * 0x11u : rgba << 4 | static_cast<uint32_t>(digit);
    }
    const bool hasAlpha = digits.size() == 4 || digits.size() == 8;
    // Without alpha the colour is opaque: 0xff8800 becomes 0xff8800ff.
    return FromBytes(hasAlpha ? rgba : rgba << 8 | 0xff);
}

}  // namespace

std::optional<Colour> Colour::Parse(std::string_view text) {
    if (text.starts_with('#')) return ParseHex(text.substr(1));
    for (const auto& [name, rgba] : kNames)
        if (name == text) return FromBytes(rgba);
    return {};
}

std::string Colour::Hex() const {
    const auto byte = [](float part) {
        // Arithmetic can leave the range 0 to 1, hence the clamp. 0.5 gives 127.5, rounded to 128
        // or "80".
        return static_cast<unsigned>(std::lround(std::clamp(part, 0.0f, 1.0f) * 255));
    };
    // Eight digits and the final zero.
    char text[9];
    std::snprintf(text, sizeof text, "%02x%02x%02x%02x", byte(r), byte(g), byte(b), byte(a));
    return text;
}

}  // namespace engine
