#pragma once

#include <array>
#include <span>
#include <vector>

/// The lights of the wheel from the server's answer until its prizes are shown. Four run behind
/// each other to a single prize; ten prizes light up together. Fields are counted from 0.
class WheelWalk {
  public:
    static constexpr int kFields = 15, kMany = 10;

    /// False when there is nothing that it could run to.
    bool Start(std::span<const int> awardIDs, int count);
    void Stop() { m_Kind = Kind::None; }
    bool IsRunning() const { return m_Kind != Kind::None; }
    bool IsSingle() const { return m_Kind == Kind::Single; }

    enum class Event { None, Lights, Prizes, End };
    /// What is new: other fields are lit, the prizes are known, or all is over.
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
    bool m_IsMarked = false;           // the prizes were told
    int m_Steps = 0;                   // of a single light
    float m_WalkTime = 2.6f;           // seconds; a turn begins with what the one before has left
    std::array<float, 4> m_Running{};  // since each light has set out
    std::vector<int> m_Lit, m_Prizes;
};
