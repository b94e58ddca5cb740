#pragma once

#include "standin-server/ServerData.h"

namespace standin {

/// Returns the rewards in a row of a game table, without unused places.
template <class Rewards>
ItemStacks RewardsOf(const Rewards& rewards) {
    ItemStacks items;
    for (const auto& reward : rewards)
        if (reward.iItemID() && reward.iItemNum() > 0)
            items.push_back({reward.iItemID(), reward.iItemNum()});
    return items;
}

}  // namespace standin
