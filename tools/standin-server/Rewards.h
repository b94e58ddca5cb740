#pragma once

#include "standin-server/Notes.h"

namespace standin {

/// The rewards of a row of a game table; unused places are passed over.
template <class Rewards>
Things ThingsOf(const Rewards& rewards) {
    Things things;
    for (const auto& reward : rewards)
        if (reward.iItemID() && reward.iItemNum() > 0)
            things.push_back({reward.iItemID(), reward.iItemNum()});
    return things;
}

}  // namespace standin
