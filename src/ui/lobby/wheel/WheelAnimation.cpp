/*
 * Computes the wheel's lights from elapsed time alone. Start checks the award IDs and sets the
 * clocks; Advance then adds the given seconds and compares the clocks with fixed moments to choose
 * an event. A single prize passes through Lights, Prizes and End, while ten prizes have no Lights
 * phase.
 */
#include "ui/lobby/wheel/WheelAnimation.h"

#include <algorithm>
#include <utility>

namespace {

constexpr float kWalk = 2.6f, kStand = 1.5f;        // seconds, for a single prize
constexpr float kManyMark = 3.0f, kManyEnd = 4.1f;  // seconds, for ten prizes

}  // namespace

bool WheelAnimation::Start(std::span<const int> awardIDs, int count) {
    const auto isField = [](int id) { return id >= 1 && id <= kFields; };
    // Comes before the checks, so a refused start also ends the previous run.
    Stop();
    if ((count != 1 && count != kMultiSpinCount) || awardIDs.empty() ||
        !std::ranges::all_of(awardIDs, isField))
        return false;
    m_Kind = count == 1 ? Kind::Single : Kind::Many;
    m_IsMarked = false;
    m_Lit.clear();
    m_Prizes.clear();
    for (const int id : awardIDs.first(std::min<size_t>(awardIDs.size(), count)))
        m_Prizes.push_back(id - 1);
    m_LightTimes = {};
    if (count > 1) return true;

    constexpr int kRounds = 3;
    m_Steps = kRounds * kFields + m_Prizes.front();
    // For award ID 6 on the first spin, m_Steps is 3 * 15 + 5 = 50, a step 2.6 / 50 = 0.052 s and
    // the walk 2.756 s. The lights start at 0, -0.052, -0.104 and -0.156 s.
    const float step = m_WalkTime / static_cast<float>(m_Steps);
    m_WalkTime = 3 * step + kWalk;
    for (size_t i = 0; i < m_LightTimes.size(); ++i)
        m_LightTimes[i] = -static_cast<float>(i) * step;
    return true;
}

WheelAnimation::Event WheelAnimation::Advance(float seconds) {
    if (!IsRunning()) return Event::None;
    for (float& time : m_LightTimes) time += seconds;
    return IsSingle() ? AdvanceSingle() : AdvanceMany();
}

WheelAnimation::Event WheelAnimation::AdvanceSingle() {
    if (m_LightTimes.front() > m_WalkTime + kStand) return End();
    if (m_LightTimes.back() >= m_WalkTime) return Mark();
    m_Lit.clear();
    for (const float time : m_LightTimes) {
        // The clamp keeps a waiting light on field 0 and an arrived one on the prize: 50 % 15 = 5.
        const float progress = std::clamp(time / m_WalkTime, 0.0f, 1.0f);
        m_Lit.push_back(static_cast<int>(static_cast<float>(m_Steps) * progress) % kFields);
    }
    return Event::Lights;
}

WheelAnimation::Event WheelAnimation::AdvanceMany() {
    if (m_LightTimes.front() > kManyEnd) return End();
    return m_LightTimes.front() >= kManyMark ? Mark() : Event::None;
}

// Runs on each update while the prizes stand, but reports them only once.
WheelAnimation::Event WheelAnimation::Mark() {
    m_Lit.clear();
    return std::exchange(m_IsMarked, true) ? Event::None : Event::Prizes;
}

WheelAnimation::Event WheelAnimation::End() {
    Stop();
    return Event::End;
}
