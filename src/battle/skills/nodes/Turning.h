#pragma once

#include "battle/Names.h"

/// Between two directions on the ground, for whoever turns from one to the other.
class Turning {
  public:
    Turning() = default;
    /// `speed` in degrees per second; at one below 1 there is no way to get there.
    Turning(const LogicVector3& from, const LogicVector3& to, int speed);

    /// ms that the whole turn takes. Below 1 the two are too near to turn.
    int GetDuration() const { return m_Duration; }
    /// The direction after so many ms.
    LogicVector3 At(int time) const;
    void State(StateVisitor& visit) const;

  private:
    LogicVector3 m_From, m_To;
    int m_Duration = 0;
};

/// Turns a unit while its skill runs, and tells the display so.
void FaceInSkill(BattleActor& actor, const LogicVector3& dir);
