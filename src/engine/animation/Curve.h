#pragma once

#include <cstdint>
#include <string_view>
#include <vector>

#include "engine_core/EnumNames.h"

namespace engine {

/// What lies beyond the end of a curve or clip: its end, the beginning again, or the way back.
/// Once is Clamp for a curve; a clip played once stops at its end.
enum class Wrap : int32_t { Clamp, Loop, PingPong, Once };
const EnumNames& NamesOf(Wrap);
inline bool IsEndless(Wrap wrap) {
    return wrap == Wrap::Loop || wrap == Wrap::PingPong;
}

/// Where `time` stands within 0..length.
float WrapTime(float time, float length, Wrap wrap);
/// What is left of `time` after whole cycles: from 0 up to, not including, one cycle.
float WithinCycle(float time, float cycle);

struct Key {
    float time = 0, value = 0;
    float inTangent = 0, outTangent = 0;
};

/// A value over time through keys with tangents (cubic between two keys). No keys gives 0; of two
/// keys at one time, the later one counts from then on.
class Curve {
  public:
    Curve() = default;
    explicit Curve(std::vector<Key> keys) { SetKeys(std::move(keys)); }
    static Curve Linear(float startTime, float startValue, float endTime, float endValue);
    static Curve EaseInOut(float startTime, float startValue, float endTime, float endValue);
    /// "0:0 1:1" (straight lines) or "0:0/0/2 1:1/0/0" (time:value/in/out tangent), keys in the
    /// order of their times. "loop" or "pingPong" before them says how the curve goes on.
    static bool Parse(std::string_view text, Curve& curve);

    float At(float time) const;
    const std::vector<Key>& Keys() const { return m_Keys; }
    void SetKeys(std::vector<Key> keys);
    float Duration() const { return m_Keys.empty() ? 0 : m_Keys.back().time; }

    Wrap before = Wrap::Clamp, after = Wrap::Clamp;

  private:
    std::vector<Key> m_Keys;
};

}  // namespace engine
