#pragma once

#include "standin-server/Notes.h"

namespace standin {

/// Returns the rewards in a row of a game table, without unused places.
template <class Rewards>
Things ThingsOf(const Rewards& rewards) {
    Things things;
    for (const auto& reward : rewards)
        if (reward.iItemID() && reward.iItemNum() > 0)
            things.push_back({reward.iItemID(), reward.iItemNum()});
    return things;
}

}  // namespace standin
