#pragma once

#include <array>

#include "battle/Names.h"

/// Numbers what a battle makes, each kind by itself. The order in which ids are drawn is part of
/// what two devices must agree on.
class BattleUIDGenerate {
  public:
    void State(StateVisitor& visit) const;

    /// The first unit is 101, the first of every other kind 1.
    void OnInit();
    /// Casts are numbered in 16 bits: after 65535 comes 0.
    int GetUIDByType(UIDType type);

  private:
    std::array<int, 7> m_UIDGenerateIndex{};  // the last one of each kind
};
