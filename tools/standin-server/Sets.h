#pragma once

#include "standin-server/Player.h"

namespace standin {

/// Equipment, coats and walls can be changed as a set.
inline constexpr int32_t kSets = 3;

/// Refuses numbers that no set has.
inline int32_t CheckSet(int32_t page) {
    if (page < 0 || page >= kSets) throw Refusal("ErrNotOpen");
    return page;
}

/// Refuses kinds of pieces that nobody has.
inline proto::EquipInfo& PieceOf(Player& player, int32_t equipType) {
    for (proto::EquipInfo& piece : player.data.equip)
        if (piece.equip_type == equipType) return piece;
    throw Refusal("ErrNotOpen");
}

}  // namespace standin
