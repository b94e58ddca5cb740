/*
 * Checks the static account state: the server time derived from the login, the amounts of money by
 * type, and what a reset keeps. The values outlive a test, so each test first sets those it relies
 * on.
 */
#include "session/UIMainContext.h"

#include <gtest/gtest.h>

#include "engine_core/Clock.h"
#include "tables/growth/Economy.h"

using MobaResDBMeta::MoneyType;

namespace {

TEST(UIMainContext, ServerTimeAdvancesAfterLogin) {
    engine::Clock::SetRealTime(200);
    UIMainContext::loginServerTime = 1000;
    UIMainContext::loginTime = 200;
    engine::Clock::SetRealTime(201.5);
    // 1000 + (201.5 - 200) is 1001.5, and the fraction is dropped.
    EXPECT_EQ(UIMainContext::GetServerTime(), 1001);
}

TEST(UIMainContext, IgnoresMoneyOfUnknownTypes) {
    UIMainContext::ResetMoney();
    UIMainContext::SetMoney(MoneyType::MONEYTYPE_GOLD, 100);
    UIMainContext::AddMoney(MoneyType::MONEYTYPE_GOLD, 20);
    // Subtracting from an empty balance goes below zero instead of stopping there.
    UIMainContext::SubMoney(MoneyType::MONEYTYPE_DIAMOND, 5);
    EXPECT_TRUE(UIMainContext::IsEnoughMoney(MoneyType::MONEYTYPE_GOLD, 120));
    EXPECT_FALSE(UIMainContext::IsEnoughMoney(MoneyType::MONEYTYPE_GOLD, 121));
    EXPECT_EQ(UIMainContext::GetMoney(MoneyType::MONEYTYPE_DIAMOND), -5);
    // Values outside the known types must be ignored on writing and read as 0, even after 7 was
    // added.
    for (const int unknown : {-1, 21, 1000}) {  // a newer server may send them
        const auto kind = static_cast<MoneyType>(unknown);
        UIMainContext::AddMoney(kind, 7);
        EXPECT_EQ(UIMainContext::GetMoney(kind), 0);
    }
}

TEST(UIMainContext, ResetKeepsAccountAndNameButClearsMoney) {
    UIMainContext::AccountID = "player1";
    UIMainContext::NickName = "Ann";
    UIMainContext::bLogin_InRoom = 1;
    UIMainContext::SetMoney(MoneyType::MONEYTYPE_GOLD, 100);
    // The money and the room flag are cleared, while the account and the name survive for the next
    // login.
    UIMainContext::ResetData();
    EXPECT_EQ(UIMainContext::AccountID, "player1");
    EXPECT_EQ(UIMainContext::NickName, "Ann");
    EXPECT_EQ(UIMainContext::bLogin_InRoom, 0);
    EXPECT_EQ(UIMainContext::GetMoney(MoneyType::MONEYTYPE_GOLD), 0);
}

}  // namespace
