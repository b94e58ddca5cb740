#pragma once

#include "standin-server/Player.h"

namespace standin {

/// Number of sets of equipment, coats and walls.
inline constexpr int32_t kSets = 3;

/// Returns the number of a set. Refuses invalid numbers.
inline int32_t CheckSet(int32_t page) {
    if (page < 0 || page >= kSets) throw Refusal("ErrNotOpen");
    return page;
}

/// Returns a player's piece of equipment. Refuses unknown types.
inline proto::EquipInfo& PieceOf(Player& player, int32_t equipType) {
    for (proto::EquipInfo& piece : player.data.equip)
        if (piece.equip_type == equipType) return piece;
    throw Refusal("ErrNotOpen");
}

}  // namespace standin
