/*
 * Evaluates values over time from keys joined by cubics. Parse(), Linear() and EaseInOut() produce
 * the keys with their tangents, and At() finds the pair around a time and hands it to Between().
 * Times outside the keys first go through WrapTime(), which uses WithinCycle() for the endless
 * modes. At() searches by bisection, so the keys must stay in order of time: SetKeys() sorts them,
 * while Parse() rejects text that is out of order.
 */
#include "engine/animation/Curve.h"

#include <algorithm>
#include <cmath>

#include "engine_core/Parse.h"

namespace engine {
namespace {

bool IsEarlier(const Key& a, const Key& b) {
    return a.time < b.time;
}

/// Returns 0 for two keys with the same time, where the value jumps.
float Slope(const Key& from, const Key& to) {
    const float time = to.time - from.time;
    return time > 0 ? (to.value - from.value) / time : 0;
}

/// Evaluates the cubic with the values and tangents of the two keys.
float Between(const Key& from, const Key& to, float time) {
    // Must be above 0, which At() ensures by choosing a later key that lies strictly after the
    // time.
    const float length = to.time - from.time;
    const float t = (time - from.time) / length;
    const float rise = to.value - from.value;
    // Tangents are slopes per unit of time. Since t runs from 0 to 1, they are scaled by the
    // length: a slope of 2 over 0.5 becomes 1.
    const float start = from.outTangent * length, end = to.inTangent * length;
    return from.value +
           t * (start + t * (3 * rise - 2 * start - end + t * (start + end - 2 * rise)));
}

/// "time:value" or "time:value/in/out".
bool ParseKey(std::string_view text, Key& key, bool& isStraight) {
    const size_t colon = text.find(':');
    if (colon == text.npos) return false;
    const auto numbers = Split(text.substr(colon + 1), '/');
    isStraight = numbers.size() == 1;
    if (!isStraight && numbers.size() != 3) return false;
    const auto time = ParseFloat(text.substr(0, colon)), value = ParseFloat(numbers[0]);
    // Stands in for the tangents of a straight key, so that the check below fails only for numbers
    // that were written. Parse() fills in the slopes later.
    const std::optional<float> none = 0;
    const auto in = isStraight ? none : ParseFloat(numbers[1]);
    const auto out = isStraight ? none : ParseFloat(numbers[2]);
    if (!time || !value || !in || !out) return false;
    key = {*time, *value, *in, *out};
    return true;
}

}  // namespace

const EnumNames& NamesOf(Wrap) {
    // The numbers must match the order of Wrap, as Parse() casts them to it.
    static const EnumNames names{{{"clamp", 0}, {"loop", 1}, {"pingPong", 2}, {"once", 3}}};
    return names;
}

float WrapTime(float time, float length, Wrap wrap) {
    if (length <= 0) return 0;
    if (time >= 0 && time <= length) return time;
    if (!IsEndless(wrap)) return std::clamp(time, 0.0f, length);
    // For a length of 2, PingPong has a cycle of 4: time 3 lies in the backward half and gives 4 -
    // 3 = 1.
    const float cycle = wrap == Wrap::Loop ? length : 2 * length;
    const float within = WithinCycle(time, cycle);
    return within <= length ? within : cycle - within;
}

float WithinCycle(float time, float cycle) {
    if (cycle <= 0) return 0;
    const float remainder = std::fmod(time, cycle);
    // fmod keeps the sign of the time: -0.5 in a cycle of 2 leaves -0.5, which becomes 1.5.
    return remainder < 0 ? remainder + cycle : remainder;
}

Curve Curve::Linear(float startTime, float startValue, float endTime, float endValue) {
    Key start{startTime, startValue}, end{endTime, endValue};
    start.outTangent = end.inTangent = Slope(start, end);
    return Curve({start, end});
}

Curve Curve::EaseInOut(float startTime, float startValue, float endTime, float endValue) {
    return Curve({{startTime, startValue}, {endTime, endValue}});
}

bool Curve::Parse(std::string_view text, Curve& curve) {
    std::vector<Key> keys;
    std::vector<bool> isStraight;
    Wrap wrap = Wrap::Clamp;
    for (const std::string_view part : Split(text, ' ')) {
        if (part.empty()) continue;
        // Names count only before the first key; after it they fail as keys.
        const int* name = keys.empty() ? NamesOf<Wrap>().Find(part) : nullptr;
        if (name) {
            wrap = static_cast<Wrap>(*name);
            continue;
        }
        Key key;
        bool straight = false;
        if (!ParseKey(part, key, straight)) return false;
        if (!keys.empty() && IsEarlier(key, keys.back())) return false;
        keys.push_back(key);
        isStraight.push_back(straight);
    }
    // Straight keys get the slope of each side separately, so "0:0 1:2 3:2" has a corner at 1,
    // with 2 coming in and 0 going out. Neighbours with written tangents keep theirs.
    for (size_t i = 0; i + 1 < keys.size(); ++i) {
        const float slope = Slope(keys[i], keys[i + 1]);
        if (isStraight[i]) keys[i].outTangent = slope;
        if (isStraight[i + 1]) keys[i + 1].inTangent = slope;
    }
    // Reached only when all parts were valid, so a failed parse leaves the curve as it was.
    curve.m_Keys = std::move(keys);
    curve.before = curve.after = wrap;
    return true;
}

float Curve::At(float time) const {
    if (m_Keys.empty()) return 0;
    const float start = m_Keys.front().time, end = m_Keys.back().time;
    if (time < start || time > end)
        time = start + WrapTime(time - start, end - start, time < start ? before : after);
    // Finds the first key after the time. Of several keys at the same time, the last one thus
    // starts the section, which makes the value jump.
    const auto next = std::ranges::upper_bound(m_Keys, time, {}, &Key::time);
    if (next == m_Keys.begin()) return next->value;
    if (next == m_Keys.end()) return m_Keys.back().value;
    return Between(*(next - 1), *next, time);
}

void Curve::SetKeys(std::vector<Key> keys) {
    m_Keys = std::move(keys);
    // The sort is stable because the order of keys with equal times decides which value holds
    // after the jump.
    if (!std::ranges::is_sorted(m_Keys, IsEarlier)) std::ranges::stable_sort(m_Keys, IsEarlier);
}

}  // namespace engine
