/*
 * Takes purchases through the whole chain: the order, the payment, and the delivery of goods to
 * the player. The pays setting of the LoginSdk script steers the middle step. Left alone, it pays;
 * false leaves the order unpaid; and when it is reset, a dialog waits for the test to confirm or
 * cancel. Results are read from the client's player data after the clock has moved on, which gives
 * the server's delivery time to arrive.
 */
#include <gmock/gmock.h>

#include "app/PlayingClient.h"
#include "net_messages/Login.h"
#include "net_messages/Payment.h"
#include "player/BagDataMgr.h"
#include "player/FirstRechargeDataMgr.h"
#include "player/MonthCardDataMgr.h"
#include "player/ShopDataMgr.h"
#include "player/TaskDataMgr.h"
#include "tables/Ids.h"
#include "tables/RowOf.h"
#include "tables/growth/Recharge.h"
#include "ui/lobby/payment/UI1stCharge.h"
#include "ui_framework/UIWindowRegistry.h"

namespace {

struct PaymentTest : PlayingClient {
    PaymentTest() { EnterLobby(); }
    static int Pearls() {
        return PlayerDataMgr::GetDataMgr<BagDataMgr>()->GetBagItemNum(Ids::Items::Pearl);
    }
    static int Paid() { return PlayerDataMgr::GetDataMgr<ShopDataMgr>()->GetTotalRecharge(); }
    static void Order(int goods) { ShopDataMgr::OnC2sRechargeReq(goods); }

    static constexpr int kPearls = 1001;
    // Held by value, so tests can go on using the row after RestartClientAndServer.
    const ResRechargeDescExport pearls = *RowOf<ResRechargeDescExport>(kPearls);
};

TEST_F(PaymentTest, FirstPearlPurchaseIsDoubled) {
    // Counts from what the player already owns. The first purchase adds the appended amount, the
    // second does not, though both cost the same.
    int due = Pearls() + pearls.iGetRecharge() + pearls.iAppendRecharge();
    Order(kPearls);
    AdvanceClock(2);
    EXPECT_EQ(Pearls(), due);
    due += pearls.iGetRecharge();
    Order(kPearls);
    AdvanceClock(2);
    EXPECT_EQ(Pearls(), due);
    EXPECT_EQ(Paid(), 2 * pearls.iPrice());
}

TEST_F(PaymentTest, PearlsCountForTheDailyShopTask) {
    constexpr int kShopTask = 104;
    Order(kPearls);
    AdvanceClock(2);
    EXPECT_EQ(PlayerDataMgr::GetDataMgr<TaskDataMgr>()->GetTaskQuestState(kShopTask),
              TaskDataMgr::Claimable);
}

TEST_F(PaymentTest, PaymentNeedsConfirmationAndIgnoresQuickTaps) {
    engine::LoginSdk::GetScript().pays.reset();
    engine::DialogComponent::ignoreDuration = 0.8f;
    // Cancelling comes first, while nothing has been paid yet, so the expected total is 0 and then
    // one price.
    for (const bool pays : {false, true}) {
        Order(kPearls);
        ASSERT_TRUE(WaitUntil([] { return IsDialogOpen(); }));
        EXPECT_THAT(DialogText(), testing::HasSubstr(engine::Format(
                                      "{0}\n{1} ", pearls.GetGoodName(), pearls.iPrice())));
        EXPECT_EQ(engine::LoginSdk::LastOrder().goodsDesc, pearls.GetDesc());
        engine::Loop::Step(1);  // the player saw nothing during a slow frame
        // Taps at 0, 0.2, 0.4 and 0.6 seconds all fall within the 0.8 seconds that are ignored.
        // The final press comes at 1.0, just 0.4 after the last ignored tap, so ignored taps must
        // not start the period anew.
        for (int tap = 0; tap < 4; ++tap) {
            Press("box/confirm");
            Wait(0.2f);
        }
        EXPECT_TRUE(IsDialogOpen());
        Wait(0.2f);
        Press(pays ? "box/confirm" : "box/cancel");
        EXPECT_FALSE(IsDialogOpen());
        AdvanceClock(2);
        EXPECT_EQ(Paid(), pays ? pearls.iPrice() : 0);
    }
}

TEST_F(PaymentTest, RepeatedAnswerDoesNotAskToPayAgain) {
    engine::LoginSdk::GetScript().pays.reset();
    Order(kPearls);
    ASSERT_TRUE(WaitUntil([] { return IsDialogOpen(); }));
    Press("box/confirm");
    // Plays the server's answer a second time, for the order that has just been confirmed. The
    // order id has to match, or the client could take it for a new order.
    proto::S2cPayRsp repeated;
    repeated.can_pay = true;
    repeated.pay_id = kPearls;
    repeated.order_id = engine::LoginSdk::LastOrder().orderID;
    Deliver(repeated);
    Wait(1);
    EXPECT_FALSE(IsDialogOpen());
}

TEST_F(PaymentTest, PaidOrderSurvivesRestartAndUnpaidOneIsDropped) {
    engine::LoginSdk::GetScript().pays.reset();
    int paid = 0;
    // The expected totals are 0, one price, and still one price: the last round shows that
    // dropping an unpaid order leaves the earlier payment alone.
    for (const bool pays : {false, true, false}) {
        Order(kPearls);
        ASSERT_TRUE(WaitUntil([] { return IsDialogOpen(); }));
        if (pays) Press("box/confirm"), paid += pearls.iPrice();
        RestartClientAndServer();  // before the server learns whether it was paid
        EnterLobby();
        AdvanceClock(2);
        EXPECT_FALSE(IsDialogOpen());
        EXPECT_EQ(Paid(), paid);
    }
}

TEST_F(PaymentTest, NoPaymentDialogForRefusedOrderOrOverAnotherDialog) {
    Order(1401);
    AdvanceClock(2);
    engine::LoginSdk::GetScript().pays.reset();
    Order(1401);  // can be owned only once
    Wait(1);
    EXPECT_FALSE(IsDialogOpen());
    // The other dialog opens before the answer to this order arrives, so the payment dialog must
    // not replace it.
    Order(kPearls);
    GameEntry::Dialog()->Open({"", "Again?", "", "", {}, {}});
    Wait(1);
    EXPECT_EQ(DialogText(), "Again?");
}

TEST_F(PaymentTest, RepeatedRequestReusesUnpaidOrder) {
    engine::LoginSdk::GetScript().pays = false;
    Order(kPearls);
    Wait(0.3f);
    const std::string order = engine::LoginSdk::LastOrder().orderID;
    // Guards the comparisons below: two empty ids would pass as the same order.
    ASSERT_FALSE(order.empty());
    AdvanceClock(60);
    Order(kPearls);
    // Another product gets an order of its own. Asking for the pearls again afterwards must bring
    // back their first id, so unpaid orders are kept per product.
    Order(1002);
    Wait(0.3f);
    EXPECT_NE(engine::LoginSdk::LastOrder().orderID, order);
    AdvanceClock(60);
    Order(kPearls);
    Wait(0.3f);
    EXPECT_EQ(engine::LoginSdk::LastOrder().orderID, order);
}

TEST_F(PaymentTest, UnpaidOrderDeliversNothing) {
    engine::LoginSdk::GetScript().pays = false;
    const int before = Pearls();
    Order(kPearls);
    AdvanceClock(60);
    EXPECT_EQ(Pearls(), before);
}

TEST_F(PaymentTest, PacksAndCardsPayOutDayByDay) {
    using enum FirstRechargeGradeType;
    const auto& packs = *PlayerDataMgr::GetDataMgr<FirstRechargeDataMgr>();
    const auto& cards = *PlayerDataMgr::GetDataMgr<MonthCardDataMgr>();
    // A failed ASSERT_TRUE leaves just this lambda, not the test. Announcements are closed because
    // they would cover the next button.
    const auto buy = [this](const char* window, const char* button) {
        UIManager::Instance()->ShowWindow(window);
        ASSERT_TRUE(WaitUntilShown(window));
        Press(button);
        AdvanceClock(2);
        CloseAnnouncements();
    };
    buy("UIMonthlyCardMain", "UIMonthlyCardMain/cards/super/m_BtnRecharge");
    buy("UI1stCharge", "UI1stCharge/FirstRechargeWidget/m_BtnBuy");
    EXPECT_TRUE(packs.IsHaveCanReward(One));
    EXPECT_EQ(cards.GetMonCardLeftDay(MobaResDBMeta::MonthCardType::MONTHCARD_SUPER), 30);
    // Claims today's reward of the pack. The next one opens a day later, when the card has also
    // gone from 30 days to 29.
    PressCell("UIRechargeReward1Array", 0, "m_BtnClick");
    EXPECT_TRUE(WaitUntil([&] { return !packs.IsHaveCanReward(One); }));
    AdvanceClock(86400);
    EXPECT_TRUE(packs.IsHaveCanReward(One));
    EXPECT_EQ(cards.GetMonCardLeftDay(MobaResDBMeta::MonthCardType::MONTHCARD_SUPER), 29);
}

TEST_F(PaymentTest, StarterPacksStayOpenWhenTheyCoverWhatThePlayerTaps) {
    UITap::ignoreDuration = 0.5f;
    UIManager::Instance()->ShowWindow("UI1stCharge");
    ASSERT_TRUE(WaitUntilShown("UI1stCharge"));
    // The first tap comes as soon as the window shows and is ignored; the second follows after the
    // 0.5 seconds and closes it.
    for (const bool isOpen : {true, false}) {
        Press("UI1stCharge/m_BtnQuit");
        Wait(0.5f);
        EXPECT_EQ(IsShown("UI1stCharge"), isOpen);
    }
}

// Feeds login data straight into the data manager, with no client running. A claimable pack wins
// wherever it stands. Otherwise the choice is the pack after the first finished one, wrapping from
// the third to the first, even if that pack is finished too; with none finished, it is the first.
TEST(UI1stChargeTest, OpensClaimablePackOrElseTheOneAfterFirstFinishedPack) {
    using enum FirstRechargeGradeType;
    struct Pack {
        int32_t days, taken;  // login days since the purchase, and rewards claimed
    };
    // A reward is open while days exceeds taken: {2, 1} has one to claim, {1, 1} must wait for
    // another login day, and {3, 3} has nothing left.
    constexpr Pack kNew{}, kClaimable{2, 1}, kTaken{1, 1}, kFinished{3, 3};
    const struct {
        std::array<Pack, 3> packs;
        FirstRechargeGradeType first;
    } cases[] = {
        {{kNew, kNew, kNew}, One},
        {{kTaken, kNew, kNew}, One},
        {{kFinished, kNew, kClaimable}, Three},
        {{kFinished, kNew, kNew}, Two},
        {{kNew, kNew, kFinished}, One},
        {{kFinished, kFinished, kFinished}, Two},
    };
    for (const auto& shown : cases) {
        proto::S2cLoginRsp login;
        for (const Pack& pack : shown.packs) {
            auto& packStates = login.Data.Mutable().accumulate_login_day_gift;
            proto::AccumulateLoginDayGiftData& state = packStates.emplace_back();
            // The size after the insertion numbers the grades 1, 2, 3.
            state.grade = static_cast<int32_t>(packStates.size());
            state.is_buy = pack.days > 0;
            state.login_day = pack.days;
            for (int32_t day = 1; day <= pack.taken; ++day) state.award_day.push_back(day);
        }
        FirstRechargeDataMgr packs;
        packs.OnInit(login);
        EXPECT_EQ(UI1stCharge::FirstGrade(packs), shown.first) << "case " << &shown - cases;
    }
}

TEST_F(PaymentTest, MonthlyCardRaisesOilLimitForThirtyDays) {
    const auto maxOil = [] {
        return PlayerDataMgr::GetDataMgr<AccountDataMgr>()->GetMaxVigorValue();
    };
    const int before = maxOil();
    Order(1202);
    AdvanceClock(2);
    EXPECT_EQ(maxOil(), before + 20);
    // Thirty steps of one day use up the card; the higher limit and the right to sweep must then
    // both be gone.
    for (int day = 0; day < 30; ++day) AdvanceClock(86400);
    EXPECT_EQ(maxOil(), before);
    EXPECT_FALSE(PlayerDataMgr::GetDataMgr<MonthCardDataMgr>()->IsHasMonthAuthority(
        MobaResDBMeta::MonthCardAuthorityType::AURHORITY_NOLIMITMOPUP));
}

TEST_F(PaymentTest, MonthlyCardAllowsUnlimitedSweepsWithoutVideos) {
    using enum MobaResDBMeta::BattleLevelType;
    const auto& counts = *PlayerDataMgr::GetDataMgr<AccountDataMgr>();
    // A sweep can raise several levels, so level-up windows are closed until none appears within
    // 0.2 seconds. One left open would cover the next button.
    const auto press = [this](const char* button) {
        Press((std::string("UIMopupMain/") + button).c_str());
        Wait(0.5f);
        CloseAnnouncements();
        while (WaitUntilShown("UILevelUp", 0.2f)) Press("UILevelUp/m_BtnClose");
        CloseAnnouncements();
    };
    Unlock(SYSTEMTYPE_MOPUP);
    SetCount(Ids::Items::Oil, 1000);
    Order(1202);
    AdvanceClock(2);
    CloseAnnouncements();
    Press("UIHallSelectLevelNodeWidget/m_BtnMopup");
    ASSERT_TRUE(WaitUntilShown("UIMopupMain"));
    press("m_BtnDropDown");
    press("m_BtnDropDown/xiala/m_BtnDropDown4");  // ten at once
    for (const int swept : {10, 20}) {
        press("m_BtnQuickMopup");
        EXPECT_EQ(counts.GetCurMopUpCnt(LEVEL_MAIN), swept);
    }
    EXPECT_FALSE(engine::Object::FindActive("m_BtnAvMopup"));
    SetCount(Ids::Items::Oil, 105);
    press("m_BtnQuickMopup");
    EXPECT_FALSE(engine::Object::FindActive("m_BtnDropDown")) << "too little oil for ten more";
}

}  // namespace
