#pragma once

#include "standin-server/Player.h"

namespace standin {

/// Sends everything about a pass: progress, purchases, rewards taken and its start.
void SendPass(Player& player, const proto::PassCard& pass);

/// Takes the earned rewards in the open columns of a pass, and marks them as taken.
ItemStacks ClaimAllRewards(const Player& player, proto::PassCard& pass);

}  // namespace standin
