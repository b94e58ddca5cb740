#pragma once

#include <gtest/gtest.h>

#include "tables/RowOf.h"
#include "tables/growth/Gems.h"
#include "tables/growth/Prices.h"

// Prices and rewards of the game, which change with its balance. Tests read them to know what a
// player should pay or get. See also TestTables.h.

/// How many of an item the row with these keys costs.
template <class Row, class... Keys>
int PriceOf(int item, Keys... keys) {
    int count = 0;
    for (const Price& price : PricesOf(*RowOf<Row>(keys...)))
        if (price.itemID == item) count += price.num;
    EXPECT_GT(count, 0) << "the row has no price in item " << item
                        << ", so the test checks nothing";
    return count;
}

/// How many of an item the row with these keys gives.
template <class Row, class... Keys>
int RewardOf(int item, Keys... keys) {
    const Row& row = *RowOf<Row>(keys...);
    int count = 0;
    for (int i = 0; i < row.GetReward_Length(); ++i)
        if (row.GetReward(i)->iItemID() == item) count += row.GetReward(i)->iItemNum();
    EXPECT_GT(count, 0) << "the row does not give item " << item << ", so the test checks nothing";
    return count;
}

/// How much attack an effect of a gem or relic adds, in 1/10000.
inline int AttackBonusOf(int effect) {
    return RowOf<ResGemRandomGroupDescExport>(effect)->GetAttrs(0)->iAttrPercent();
}
