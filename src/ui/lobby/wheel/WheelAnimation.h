#pragma once

#include <array>
#include <span>
#include <vector>

/// Runs the lights of the wheel, from the server's answer until the prizes are shown. Four lights
/// run one behind another to a single prize; ten prizes light up together. Fields count from 0.
class WheelAnimation {
  public:
    static constexpr int kFields = 15, kMultiSpinCount = 10;

    /// Returns false when there is no valid prize to run to.
    bool Start(std::span<const int> awardIDs, int count);
    void Stop() { m_Kind = Kind::None; }
    bool IsRunning() const { return m_Kind != Kind::None; }
    bool IsSingle() const { return m_Kind == Kind::Single; }

    enum class Event { None, Lights, Prizes, End };
    /// Returns what is new: other fields are lit, the prizes can be shown, or the run is over.
    Event Advance(float seconds);
    const std::vector<int>& Lit() const { return m_Lit; }
    const std::vector<int>& Prizes() const { return m_Prizes; }

  private:
    enum class Kind { None, Single, Many };
    Event AdvanceSingle();
    Event AdvanceMany();
    Event Mark();
    Event End();

    Kind m_Kind = Kind::None;
    bool m_IsMarked = false;  // the prizes have been reported
    int m_Steps = 0;          // from the start to a single prize
    float m_WalkTime = 2.6f;  // seconds; each spin starts with the value of the last one
    std::array<float, 4> m_LightTimes{};  // seconds since each light started
    std::vector<int> m_Lit, m_Prizes;
};
