#pragma once

#include "battle/Fwd.h"

/// A ring that units of two legions should not cross. It has no effect: only units that walk along
/// cells look for rings, and none does (see ActorCrowdMoveAgent).
struct RangeRestrain {
    int m_RestrainId = 0;
    LegionType m_RestrainLegionType1{};
    LegionType m_RestrainLegionType2{};
    LogicVector3 m_RestrainCenter;
    int m_RestrainRadio = 0;

    void State(StateVisitor& visit) const;
};

/// The rings that skills create around a position for some time.
class RangeRestrainMgr {
  public:
    void OnInit(Battle* /*battle*/) { OnUnInit(); }
    void OnUnInit();

    /// Returns the ring's id, for RemoveRangeRestrainById().
    int AddCircleRangeRestrain(const LogicVector3& center, int radius, LegionType legion1,
                               LegionType legion2);
    void RemoveRangeRestrainById(int id);
    /// True when a ring that confines the legion is closer than `border` to `pos`.
    bool IsNearMinRangeRestrain(LegionType legionType, const LogicVector3& pos, int border) const;

    void State(StateVisitor& visit) const;

  private:
    int m_CurRestrainId = -1;
    TList<RangeRestrain> m_RangeRestrainList;
};
