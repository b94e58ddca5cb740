#pragma once

#include <array>

#include "battle/Fwd.h"

/// Generates ids, separately for each kind of object. Two devices stay in sync only if they draw
/// their ids in the same order.
class BattleUIDGenerate {
  public:
    void State(StateVisitor& visit) const;

    /// The first unit is 101, the first of every other kind 1.
    void OnInit();
    /// Ids of casts have 16 bits: after 65535 comes 0.
    int GetUIDByType(UIDType type);

  private:
    std::array<int, 7> m_UIDGenerateIndex{};  // the last id of each kind
};
