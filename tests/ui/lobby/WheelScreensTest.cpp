/*
 * Plays the prize wheel and its side windows through a running client and server. The fixture
 * enters the lobby, unlocks the wheel, hands out 100 spin tokens and opens the screen; the tests
 * then press buttons, wait for a condition and compare item counts with those taken before. Award
 * windows are closed before the next button is pressed. The last two tests need no client and
 * check the animation timing and the percentage texts directly.
 */
#include "Amounts.h"
#include "app/PlayingClient.h"
#include "net_messages/Tasks.h"
#include "player/ShopDataMgr.h"
#include "tables/Ids.h"
#include "tables/growth/Shop.h"
#include "tables/growth/Turntable.h"
#include "tables/lobby/Activities.h"
#include "ui/lobby/wheel/UIZhuanpanGailv.h"
#include "ui/lobby/wheel/UIZhuanpanMain.h"
#include "ui_framework/UIWindowRegistry.h"

namespace {

struct WheelScreensTest : PlayingClient {
    WheelScreensTest() {
        EnterLobby();
        Unlock(SYSTEMTYPE_ZHUANPAN);
        SetCount(Ids::Items::SpinToken, 100);
        OpenWheel();
    }
    // Also used after a restart and after a jump to another screen, so it relies on nothing but
    // the lobby being shown.
    void OpenWheel() {
        CloseAnnouncements();
        // The wait is limited to half a second, because the offer may not appear at all. If it
        // does, it has to go before the wheel button is pressed.
        if (WaitUntilShown("UI1stCharge", 0.5f))  // an offer that opens by itself
            UIManager::Instance()->DisableWindow("UI1stCharge");
        Press("m_BtnZhuanpan");
        EXPECT_TRUE(WaitUntilShown("UIZhuanpanMain")) << Log();
    }
    // Dereferences the window without a check, so the wheel must be open. Callers fetch it anew on
    // each poll instead of keeping the reference.
    static const UIZhuanpanMain& Wheel() {
        return *UIManager::Instance()->GetUIWindow<UIZhuanpanMain>("UIZhuanpanMain");
    }
};

TEST_F(WheelScreensTest, ShowsPrizeAfterAnimationAndIgnoresExtraTaps) {
    const int coins = ItemCount(Ids::Items::SpinToken);
    Press("UIZhuanpanAwardBtnArray/turn1/m_BtnAward");
    // If this tap were accepted too, eleven tokens would be gone instead of one, and the counter
    // would not stand at 1.
    Press("UIZhuanpanAwardBtnArray/turn10/m_BtnAward");  // before the answer
    ASSERT_TRUE(WaitUntil([] { return Wheel().IsAnimationing(); }));
    // Taken on the first poll that sees the animation running; the tolerance below leaves room for
    // the polling step.
    const double from = engine::Clock::RealTime();
    // The token is already gone while the wheel still turns; only the prize window waits for the
    // animation.
    EXPECT_EQ(ItemCount(Ids::Items::SpinToken), coins - 1);
    EXPECT_EQ(ZhuanpanDataMgr::GetZhuanpanProgressData().front()->counter_val, 1);
    Press("UIZhuanpanAwardBtnArray/turn1/m_BtnAward");  // too early
    EXPECT_TRUE(WaitUntilShown("UICommonAwardTips"));
    EXPECT_NEAR(engine::Clock::RealTime() - from, 4.27, 0.05);
    EXPECT_EQ(ItemCount(Ids::Items::SpinToken), coins - 1);
}

TEST_F(WheelScreensTest, PrizesStayOpenForPlayersWhoWereAwayBeforeOrAfterTheSpin) {
    // The first absence must not be charged to the prize window that opens later; the second one
    // happens while that window is open.
    ComeBackAfter(400);
    Press("UIZhuanpanAwardBtnArray/turn10/m_BtnAward");
    ASSERT_TRUE(WaitUntilShown("UICommonAwardTips"));
    ComeBackAfter(400);
    // Expects the wait to run out: the window has to survive two more seconds after the player's
    // return.
    EXPECT_FALSE(WaitUntilClosed("UICommonAwardTips", 2));
}

TEST_F(WheelScreensTest, DoubleTapSpinsOnceWithoutAnimation) {
    Press("UIZhuanpanMain/chuangkou/m_ToggleSkipAnimation");
    // Switches on the period in which taps on something that has just appeared are ignored; the
    // waits of 0.3 seconds below are chosen around this value.
    UITap::ignoreDuration = 0.5f;
    engine::Assets::SetDelay(10);  // a slow device shows the prizes late
    const int coins = ItemCount(Ids::Items::SpinToken);
    for (int tap = 0; tap < 2; ++tap) {
        Press("UIZhuanpanAwardBtnArray/turn1/m_BtnAward");
        // Lets the server work between the taps, so the second one is not stopped merely because
        // the first request is still unanswered.
        StepServer();
    }
    EXPECT_TRUE(WaitUntilShown("UICommonAwardTips"));
    EXPECT_EQ(ItemCount(Ids::Items::SpinToken), coins - 1);
    // 0.3 seconds after the prizes appear is within the 0.5 second period, so the first press on
    // the close button does nothing. The second press comes at about 0.6 seconds and closes the
    // window, which also shows that an ignored tap does not start the period again.
    Wait(0.3f);
    Press("UICommonAwardTips/m_BtnClose");
    EXPECT_TRUE(IsShown("UICommonAwardTips")) << "the prizes are not visible yet";
    Wait(0.3f);
    Press("UICommonAwardTips/m_BtnClose");
    EXPECT_FALSE(IsShown("UICommonAwardTips"));
}

TEST_F(WheelScreensTest, RepeatedAnswerCountsSpinOnce) {
    Press("UIZhuanpanAwardBtnArray/turn1/m_BtnAward");
    ASSERT_TRUE(WaitUntil([] { return Wheel().IsAnimationing(); }));
    // Imitates a second copy of the answer to the same single turn, arriving while the wheel still
    // spins. Adding its turns again would make the count 2.
    proto::S2cStartActiveWheelRsp repeated;
    repeated.ok = true;
    repeated.times = 1;
    Deliver(repeated);
    EXPECT_EQ(PlayerDataMgr::GetDataMgr<ZhuanpanDataMgr>()->WheelTimes(), 1);
}

TEST_F(WheelScreensTest, ClosingDuringSpinStillCountsAllTurns) {
    Press("UIZhuanpanAwardBtnArray/turn10/m_BtnAward");
    ASSERT_TRUE(WaitUntil([] { return Wheel().IsAnimationing(); }));
    EXPECT_EQ(ItemCount(Ids::Items::SpinToken), 90);
    Press("UIZhuanpanMain/chuangkou/down/m_BtnClose");
    // Five seconds outlast the animation of ten turns, which takes about 3 + 1.1 seconds, so
    // prizes that were merely delayed would be noticed.
    EXPECT_FALSE(WaitUntilShown("UICommonAwardTips", 5));
    EXPECT_TRUE(IsShown("UIMainEnter") && IsShown("UIHallLevelMain"));

    // Restarting both sides makes sure that the ten turns come from saved data and not from the
    // memory of the client that was closed.
    RestartClientAndServer();
    EnterLobby();
    OpenWheel();
    EXPECT_EQ(PlayerDataMgr::GetDataMgr<ZhuanpanDataMgr>()->WheelTimes(), 10);
    constexpr int kTenTurns = 3001;
    // Count and reward are read before the press, so the exact comparison below would also notice
    // a reward paid twice.
    const int charts = ItemCount(Ids::Items::Chart),
              reward = RewardOf<ResActivityQuestDescExport>(Ids::Items::Chart, kTenTurns);
    PressCell("m_TransProgressParent", 0, "m_TransAwardParent/UICommonRewardItem/m_BtnClick");
    EXPECT_TRUE(WaitUntil([&] { return ItemCount(Ids::Items::Chart) == charts + reward; }))
        << "reward for ten spins";
}

TEST_F(WheelScreensTest, DoesNotSellPackThatHasJustAppearedUnderTheFinger) {
    constexpr char kPacks[] = "m_TransTaskItemParent";
    constexpr int kPearls = 1000;
    const int price = RowOf<ResShopDescExport>(1502)->GetBuyWay(0)->iPrice();
    SetCount(Ids::Items::Pearl, kPearls);
    ShopDataMgr& shop = *PlayerDataMgr::GetDataMgr<ShopDataMgr>();
    // Empties the shop data first, so the wait below can succeed only with the newly fetched list
    // and not with an old one.
    shop.OnClean();
    UIManager::Instance()->ShowWindow("UIZhuanpanGift");
    Wait(0.5f);
    // Set after the window has been open for half a second: the tap to be ignored is the one that
    // follows the new list, not the opening.
    UITap::ignoreDuration = 0.5f;
    shop.OnC2sFetchActivityWheelShopListReq();  // moves the packs for real money down
    ASSERT_TRUE(WaitUntil([&] {
        return shop.GetShopDataByShopType(MobaResDBMeta::ShopSheet::SHOPSHEET_ZHUANPANGIFT);
    }));
    // The same cell is pressed twice. The first press directly follows the rearranged list and
    // must leave 1000 pearls; the second comes a second later, beyond the 0.5 second period, and
    // pays the price.
    for (const int pearls : {kPearls, kPearls - price}) {
        PressCell(kPacks, 1, "m_BtnGetReward");
        // Gives a purchase time to be answered in both rounds, so an unchanged count really means
        // that nothing was bought.
        Wait(1);
        EXPECT_EQ(ItemCount(Ids::Items::Pearl), pearls);
    }
}

TEST_F(WheelScreensTest, TaskAndGiftWindowsPayOutAndStoreRequiresCharts) {
    constexpr char kButtons[] = "ZhuanpanBtnArray";
    // Both amounts come from the tables, so the test keeps working when the rewards are
    // rebalanced.
    const int free = RowOf<ResShopDescExport>(1501)->GetShopItems(0)->iNum(),
              paid = RewardOf<ResZhuanpanGiftDescExport>(Ids::Items::SpinToken, 1);
    int coins = ItemCount(Ids::Items::SpinToken);
    PressCell(kButtons, 0, "m_BtnActivity");
    ASSERT_TRUE(WaitUntilShown("UIZhuanpanTask"));
    PressCell("m_TransTaskItemParent", 0, "m_BtnGetReward");  // reward for the login
    EXPECT_TRUE(WaitUntil([&] { return ItemCount(Ids::Items::SpinToken) > coins; }));
    CloseAnnouncements();
    // A resumed connection refreshes the open window; the claimed task must not change its place
    // in the list.
    UIManager::Instance()->OnNetResume();
    const engine::Object* tasks = engine::Object::FindActive("m_TransTaskItemParent");
    EXPECT_TRUE(tasks->Child(1)->Find("m_BtnHasFinished")->IsActive()) << "moved by a reconnect";
    Press("UIZhuanpanTask/chuangkou/m_BtnClose");

    // Read again, because the login reward has changed the count. The two sums below build on this
    // value, first with the free pack and then with the paid one as well.
    coins = ItemCount(Ids::Items::SpinToken);
    PressCell(kButtons, 1, "m_BtnActivity");
    ASSERT_TRUE(WaitUntilShown("UIZhuanpanGift"));
    PressCell("m_TransTaskItemParent", 0, "m_BtnGetReward");  // for free
    EXPECT_TRUE(WaitUntil([&] { return ItemCount(Ids::Items::SpinToken) == coins + free; }));
    CloseAnnouncements();
    PressCell("m_TransTaskItemParent", 2, "m_BtnGetReward");  // for real money
    Wait(0.3f);
    engine::Clock::SetUnixTime(engine::Clock::UnixTime() + 2);
    EXPECT_TRUE(WaitUntil([&] { return ItemCount(Ids::Items::SpinToken) == coins + free + paid; }));
    CloseAnnouncements();
    Press("UIZhuanpanGift/chuangkou/m_BtnClose");

    PressCell(kButtons, 2, "m_BtnActivity");
    ASSERT_TRUE(WaitUntilShown("UIZhuanpanStore"));
    PressCell("m_TransItemParent", 0, "m_BtnGetReward");  // without a chart
    EXPECT_TRUE(WaitUntilShown("UICommonTips"));
}

TEST_F(WheelScreensTest, PromisesGrandPrizeOnlyWithGuarantee) {
    constexpr char kPromise[] = "chuangkou/zhuanpan/gailv";
    EXPECT_TRUE(Node("UIZhuanpanMain", kPromise));
    const auto& prizes = PlayerDataMgr::GetDataMgr<ZhuanpanDataMgr>()->GetZhuanpanItemDatas();
    // The manager hands out its live data as const. The cast changes the client's own entry, and
    // the resume below makes the open window read it again.
    const_cast<ZhuanpanItemData&>(prizes.front()).guaranteeNum = 0;
    UIManager::Instance()->OnNetResume();
    EXPECT_FALSE(Node("UIZhuanpanMain", kPromise));
}

TEST_F(WheelScreensTest, TurnIsCountedDespiteConnectionLoss) {
    // The fault is limited to the spin request, so the login that follows the lost connection can
    // get through.
    server.faults = {.onlyRequest = proto::C2sStartActiveWheelReq::Info.id, .cutAt = 0};
    Press("UIZhuanpanAwardBtnArray/turn1/m_BtnAward");
    const auto& wheel = *PlayerDataMgr::GetDataMgr<ZhuanpanDataMgr>();
    // Twenty seconds leave time to notice the loss, connect and log in again.
    EXPECT_TRUE(WaitUntil([&] { return wheel.WheelTimes() == 1; }, 20))
        << "reported by the next login";
    // With the fault gone, a second spin must start. It would not if the client still believed
    // that the lost request was pending.
    server.faults = {};
    WaitUntilClosed("UIWaitTips");
    Press("UIZhuanpanAwardBtnArray/turn1/m_BtnAward");
    EXPECT_TRUE(WaitUntil([] { return Wheel().IsAnimationing(); }));
}

TEST_F(WheelScreensTest, TaskAndCurrencyButtonsOpenTheirScreens) {
    PressCell("ZhuanpanBtnArray", 0, "m_BtnActivity");
    ASSERT_TRUE(WaitUntilShown("UIZhuanpanTask"));
    PressCell("m_TransTaskItemParent", 1, "m_BtnGoForward");
    EXPECT_TRUE(WaitUntil([] { return !IsShown("UIZhuanpanMain") && IsShown("UIHallLevelMain"); }));

    // The jump to the lobby has closed the wheel, so it has to be opened again for the second
    // button.
    OpenWheel();
    PressCell("ZhuanpanBtnArray", 1, "m_BtnActivity");
    ASSERT_TRUE(WaitUntilShown("UIZhuanpanGift"));
    Press("UIZhuanpanGift/Top/UICurrencyBarWidgetArray/pearls/m_BtnCurrency");
    EXPECT_TRUE(WaitUntil([] { return !IsShown("UIZhuanpanMain") && IsShown("UIShopMain"); }));
    EXPECT_FALSE(IsShown("UIZhuanpanGift"));
}

TEST_F(WheelScreensTest, SellsSpinTokensWhenPlayerHasNone) {
    SetCount(Ids::Items::SpinToken, 0);
    SetCount(Ids::Items::Pearl, 5000);
    const int price = RowOf<ResShopDescExport>(1601)->GetBuyWay(0)->iPrice();
    Press("UIZhuanpanAwardBtnArray/turn1/m_BtnAward");
    ASSERT_TRUE(WaitUntilShown("UIZhuanpanCoinStore"));
    // Raises the number from 1 to 2, which gives the two tokens and the double price expected
    // below.
    Press("UIZhuanpanCoinStore/chuangkou/m_BtnAdd");
    UIManager::Instance()->OnNetResume();  // keeps the number
    Press("UIZhuanpanCoinStore/chuangkou/m_BtnBuy");
    // The server must handle the purchase before the connection breaks; otherwise the request
    // itself would be lost and not just its answer.
    StepServer();
    NetMgr::Instance()->ProcessLogicSocketError(1);  // the answer is lost
    EXPECT_TRUE(WaitUntil([] { return ItemCount(Ids::Items::SpinToken) == 2; }));
    // Exactly two prices are paid: the purchase is neither lost nor sent a second time after the
    // reconnect.
    EXPECT_EQ(ItemCount(Ids::Items::Pearl), 5000 - 2 * price);
    EXPECT_EQ(TextAt("UIZhuanpanCoinStore", "chuangkou/m_TxtBuyNum"), "1")
        << "the player would buy the same number again";
    CloseAnnouncements();
    Press("UIZhuanpanCoinStore/chuangkou/m_BtnQuit");

    Press("UIZhuanpanMain/chuangkou/zhuanpan/m_BtnProbability");
    ASSERT_TRUE(WaitUntilShown("UIZhuanpanGailv"));
    Press("UIZhuanpanGailv/chuangkou/m_BtnQuit");
    EXPECT_TRUE(WaitUntilClosed("UIZhuanpanGailv"));
}

TEST(WheelAnimationTest, StopsAtPrizeFieldAndRejectsInvalidPrizes) {
    WheelAnimation animation;
    // Advances in steps of 0.01 seconds until the event is returned. An event that never comes
    // ends the loop at about 10 seconds, so the comparison fails instead of the test hanging.
    const auto secondsTo = [&](WheelAnimation::Event event) {
        float seconds = 0;
        for (; seconds < 10 && animation.Advance(0.01f) != event;) seconds += 0.01f;
        return seconds;
    };
    // The lowest and the highest valid prize. Both are expected after 2.6 + 6 * 2.6 / 45, about
    // 2.95 seconds, wherever the field lies.
    for (const int prize : {1, 15}) {
        ASSERT_TRUE(animation.Start(std::array{prize}, 1));
        EXPECT_NEAR(secondsTo(WheelAnimation::Event::Prizes), 2.6f + 6 * 2.6f / 45, 0.1f);
        // Prizes are started with numbers from 1 but reported as indices from 0: 1 becomes 0 and
        // 15 becomes 14.
        EXPECT_EQ(animation.Prizes(), std::vector{prize - 1});
        secondsTo(WheelAnimation::Event::End);
        EXPECT_FALSE(animation.IsRunning());
    }
    // Ten turns may contain the same prize twice, here 3. The second time is measured from the
    // prizes, so the whole run takes about 4.1 seconds.
    ASSERT_TRUE(animation.Start(std::array{3, 3, 7, 1, 2, 4, 5, 6, 8, 9}, 10));
    EXPECT_NEAR(secondsTo(WheelAnimation::Event::Prizes), 3, 0.05f);
    EXPECT_NEAR(secondsTo(WheelAnimation::Event::End), 1.1f, 0.05f);

    // No prize at all, and the numbers just outside 1 to 15. The previous run has ended, so a
    // running animation is not what causes the refusal.
    EXPECT_FALSE(animation.Start({}, 1));
    EXPECT_FALSE(animation.Start(std::array{16}, 1));
    EXPECT_FALSE(animation.Start(std::array{0}, 1));
}

TEST(UIZhuanpanGailvTest, FormatsWeightsAsPercentages) {
    // Weights count hundredths of a percent: 1250 / 100 is 12.50. The value 5 checks that the zero
    // after the decimal point is kept.
    EXPECT_EQ(UIZhuanpanGailvItemWidget::ChanceOf(1250), "12.50%");
    EXPECT_EQ(UIZhuanpanGailvItemWidget::ChanceOf(5), "0.05%");
    EXPECT_EQ(UIZhuanpanGailvItemWidget::ChanceOf(0), "0.00%");
}

}  // namespace
