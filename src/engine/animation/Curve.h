#pragma once

#include <cstdint>
#include <string_view>
#include <vector>

#include "engine_core/EnumNames.h"

namespace engine {

/// How a curve or clip continues beyond its end: it keeps the last value, starts again, or runs
/// backwards and forwards. Once is the same as Clamp for a curve, and stops a clip at its end.
enum class Wrap : int32_t { Clamp, Loop, PingPong, Once };
const EnumNames& NamesOf(Wrap);
inline bool IsEndless(Wrap wrap) {
    return wrap == Wrap::Loop || wrap == Wrap::PingPong;
}

/// Maps `time` into 0..length.
float WrapTime(float time, float length, Wrap wrap);
/// Returns `time` modulo `cycle`, in [0, cycle) for negative times too.
float WithinCycle(float time, float cycle);

struct Key {
    float time = 0, value = 0;
    float inTangent = 0, outTangent = 0;
};

/// A value over time, with cubic interpolation between keys with tangents. 0 without keys. Where
/// two keys have the same time, the value jumps to that of the later one.
class Curve {
  public:
    Curve() = default;
    explicit Curve(std::vector<Key> keys) { SetKeys(std::move(keys)); }
    static Curve Linear(float startTime, float startValue, float endTime, float endValue);
    static Curve EaseInOut(float startTime, float startValue, float endTime, float endValue);
    /// Parses "0:0 1:1" (straight lines) or "0:0/0/2 1:1/0/0" (time:value/in/out tangent), with
    /// keys in order of time. A leading "loop" or "pingPong" sets how the curve continues beyond
    /// its ends.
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
