/*
 * Adds gold to a team once per case and checks both the balance and the running total of what was
 * earned.
 */
#include "battle/actors/teams/BattleTeam.h"

#include <gtest/gtest.h>

#include "battle/actors/teams/BattleLegion.h"
#include "tables/Enumerations.h"
#include "tables/battle/BattleTypes.h"

namespace {

constexpr auto kKill = ResMoneyAddType::RESMONEYADDTYPE_KILLACTOR;
constexpr auto kCost = ResMoneyAddType::RESMONEYADDTYPE_REPLAIRCOST;

TEST(BattleTeam, GoldStaysBetweenZeroAndItsLimit) {
    struct Case {
        const char* name;
        int had, bonus, gold;
        ResMoneyAddType type;
        int has, gained;  ///< 10000: one gold
    };
    // Amounts are scaled by 10000, and so is the bonus: 5 gold with a bonus of 2000 is 50000 * 1.2
    // = 60000. Sums beyond 2147483647 stop there instead of wrapping. The total counts a gain in
    // full even if only part of it fits, but nothing once the balance is full, and costs do not
    // lower it.
    const Case cases[] = {
        {"kills earn the bonus", 0, 2000, 5, kKill, 60000, 60000},
        {"nothing else does", 0, 2000, 5, kCost, 50000, 50000},
        {"costs", 90000, 0, -4, kCost, 50000, 0},
        {"more than there is", 90000, 0, -400000, kCost, 0, 0},
        {"more than fits", 2000000000, 0, 50000, kKill, 2147483647, 500000000},
        {"far more than fits", 0, 0, 2147483647, kKill, 2147483647, 2147483647},
        {"full already", 2147483647, 0, 1, kKill, 2147483647, 0},
    };
    for (const Case& c : cases) {
        BattleLegion legion(nullptr, LegionType::LEGION_JUSTICE);
        BattleTeam team(&legion);
        team.m_Gold = c.had;
        team.SetGoldAdd(c.bonus);
        team.AddGold(c.gold, c.type);
        EXPECT_EQ(team.GetGold(), c.has) << c.name;
        EXPECT_EQ(team.m_CumulativeGold, c.gained) << c.name;
    }
}

}  // namespace
