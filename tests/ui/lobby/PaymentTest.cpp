#include "app/PlayingClient.h"
#include "net_messages/Payment.h"
#include "player/BagDataMgr.h"
#include "player/FirstRechargeDataMgr.h"
#include "player/MonthCardDataMgr.h"
#include "player/ShopDataMgr.h"
#include "tables/Ids.h"
#include "ui_framework/UIWindowRegistry.h"
#include "ui_framework/controls/UITap.h"

namespace {

struct PaymentTest : PlayingClient {
    PaymentTest() { EnterLobby(); }
    static int Pearls() {
        return PlayerDataMgr::GetDataMgr<BagDataMgr>()->GetBagItemNum(Ids::Items::Pearl);
    }
    static void Order(int goods) {
        PlayerDataMgr::GetDataMgr<ShopDataMgr>()->OnC2sRechargeReq(goods);
    }
};

TEST_F(PaymentTest, PearlsComeTwiceAsManyTheFirstTime) {
    const int before = Pearls();
    Order(1001);
    PassTime(2);
    EXPECT_EQ(Pearls(), before + 120);
    Order(1001);
    PassTime(2);
    EXPECT_EQ(Pearls(), before + 180);
    EXPECT_EQ(PlayerDataMgr::GetDataMgr<ShopDataMgr>()->GetTotalRecharge(), 12);
}

TEST_F(PaymentTest, ADoubleTapPaysOnceHoweverSoonTheGoodsCome) {
    const auto& shop = *PlayerDataMgr::GetDataMgr<ShopDataMgr>();
    for (const double second : {0.1, 0.9}) {
        const int paid = shop.GetTotalRecharge();
        engine::Clock::SetUnixTime(1.8e9 + second);
        Order(1001);
        Wait(0.3f);
        Order(1001);
        PassTime(2);
        EXPECT_EQ(shop.GetTotalRecharge(), paid + 6) << second;
    }
}

TEST_F(PaymentTest, WhoTapsOnWhenAnOfferComesBuysNothing) {
    const auto& shop = *PlayerDataMgr::GetDataMgr<ShopDataMgr>();
    UITap::secondsToLook = 0.5f;
    UIManager::Instance()->ShowWindow("UI1stCharge");
    ASSERT_TRUE(Until([] { return IsShown("UI1stCharge"); }));
    for (const bool isSure : {false, true}) {
        Wait(0.6f);
        Press("UI1stCharge/FirstRechargeWidget/m_BtnBuy");
        PassTime(2);
        EXPECT_EQ(shop.GetTotalRecharge(), isSure ? 6 : 0);
    }
}

TEST_F(PaymentTest, AnOrderOutlivesTheClientAndIsPaidOnce) {
    const auto paid = [] { return PlayerDataMgr::GetDataMgr<ShopDataMgr>()->GetTotalRecharge(); };
    server.faults = {.only = proto::C2sPayReq::Info.id, .stalls = true};
    Order(1001);
    Wait(0.3f);  // the server has heard of it, and the client does not know
    BeginAgain();
    EnterLobby();
    PassTime(2);
    EXPECT_EQ(paid(), 6);
    Order(1001);  // the server never hears of this one
    BeginAgain();
    EnterLobby();
    PassTime(2);
    EXPECT_EQ(paid(), 12);
    BeginAgain();
    EnterLobby();
    PassTime(2);
    EXPECT_EQ(paid(), 12);
}

TEST_F(PaymentTest, WhatWasRefusedIsNotPaidForLater) {
    server.faults = {.only = proto::C2sPayReq::Info.id, .refusal = "ErrServerTrouble"};
    Order(1001);
    Wait(0.3f);
    server.faults = {};
    BeginAgain();
    EnterLobby();
    PassTime(2);
    EXPECT_EQ(PlayerDataMgr::GetDataMgr<ShopDataMgr>()->GetTotalRecharge(), 0);
}

TEST_F(PaymentTest, WhoAsksAgainGetsTheSameOrder) {
    server.isUnpaid = true;
    Order(1001);
    Wait(0.3f);
    const std::string order = engine::LoginSdk::LastOrder().orderID;
    ASSERT_FALSE(order.empty());
    PassTime(60);
    Order(1001);
    Order(1002);
    Wait(0.3f);
    EXPECT_NE(engine::LoginSdk::LastOrder().orderID, order);
    PassTime(60);
    Order(1001);
    Wait(0.3f);
    EXPECT_EQ(engine::LoginSdk::LastOrder().orderID, order);
}

TEST_F(PaymentTest, NothingComesOfWhatIsNotPaid) {
    server.isUnpaid = true;
    const int before = Pearls();
    Order(1001);
    PassTime(60);
    EXPECT_EQ(Pearls(), before);
}

TEST_F(PaymentTest, PacksAndCardsPayOutDayByDay) {
    using enum FirstRechargeGradeType;
    const auto& packs = *PlayerDataMgr::GetDataMgr<FirstRechargeDataMgr>();
    const auto& cards = *PlayerDataMgr::GetDataMgr<MonthCardDataMgr>();
    Order(1401);
    Order(1201);
    PassTime(2);
    EXPECT_TRUE(packs.IsHaveCanReward(One));
    EXPECT_EQ(cards.GetMonCardLeftDay(MobaResDBMeta::MonthCardType::MONTHCARD_SUPER), 30);
    PlayerDataMgr::GetDataMgr<FirstRechargeDataMgr>()->C2sFetchAccumulateLoginDayGiftAward(
        One, FirstRechargeDayType::One);
    EXPECT_TRUE(Until([&] { return !packs.IsHaveCanReward(One); }));
    PassTime(86400);
    EXPECT_TRUE(packs.IsHaveCanReward(One));
    EXPECT_EQ(cards.GetMonCardLeftDay(MobaResDBMeta::MonthCardType::MONTHCARD_SUPER), 29);
}

TEST_F(PaymentTest, ACardHoldsMoreOilForItsThirtyDays) {
    const auto mostOil = [] {
        return PlayerDataMgr::GetDataMgr<AccountDataMgr>()->GetMaxVigorValue();
    };
    const int before = mostOil();
    Order(1202);
    PassTime(2);
    EXPECT_EQ(mostOil(), before + 20);
    for (int day = 0; day < 30; ++day) PassTime(86400);
    EXPECT_EQ(mostOil(), before);
    EXPECT_FALSE(PlayerDataMgr::GetDataMgr<MonthCardDataMgr>()->IsHasMonthAuthority(
        MobaResDBMeta::MonthCardAuthorityType::AURHORITY_NOLIMITMOPUP));
}

TEST_F(PaymentTest, ACardSweepsWithoutLimitAndWithoutVideos) {
    using enum MobaResDBMeta::BattleLevelType;
    const auto& counts = *PlayerDataMgr::GetDataMgr<AccountDataMgr>();
    const auto press = [this](const char* button) {
        Press((std::string("UIMopupMain/") + button).c_str());
        Wait(0.5f);
        CloseAnnouncements();
        while (Until([] { return IsShown("UILevelUp"); }, 0.2f)) Press("UILevelUp/m_BtnClose");
        CloseAnnouncements();
    };
    Command("unlock_game_level 6\nadd_item 6 200");
    Order(1202);
    PassTime(2);
    CloseAnnouncements();
    Press("UIHallSelectLevelNodeWidget/m_BtnMopup");
    ASSERT_TRUE(Until([] { return IsShown("UIMopupMain"); }));
    press("m_BtnDropDown");
    press("m_BtnDropDown/xiala/m_BtnDropDown4");  // ten at once
    for (const int swept : {10, 20}) {
        press("buttons/m_BtnQuickMopup");
        EXPECT_EQ(counts.GetCurMopUpCnt(LEVEL_MAIN), swept);
    }
    EXPECT_FALSE(engine::Object::FindActive("m_BtnAvMopup"));
}

}  // namespace
