#pragma once

#include "battle/Fwd.h"

/// A turn from one direction on the ground to another.
class Turning {
  public:
    Turning() = default;
    /// `speed` is in degrees per second; below 1, the turn takes no time.
    Turning(const LogicVector3& from, const LogicVector3& to, int speed);

    /// Returns how long the whole turn takes, in ms; 0 when At() returns the end direction at once.
    int GetDuration() const { return m_Duration; }
    /// Returns the direction after `time` ms.
    LogicVector3 At(int time) const;
    void State(StateVisitor& visit) const;

  private:
    LogicVector3 m_From, m_To;
    int m_Duration = 0;
};

/// Turns a unit during its skill, and informs the display.
void FaceInSkill(BattleActor& actor, const LogicVector3& dir);
