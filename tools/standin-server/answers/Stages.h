#pragma once

#include "standin-server/Player.h"

namespace standin {

/// The stages of one kind that a player has open.
proto::all_level_info& StagesOf(Player& player, int32_t type);

}  // namespace standin
