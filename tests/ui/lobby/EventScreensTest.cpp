/*
 * Plays the event screens of the lobby, from sign-in and recharge to gifts and the event for new
 * players, on a running client and server whose clock the tests control. The fixture starts on a
 * fixed day with the events unlocked. Tests then open a page, perform an action through Gains,
 * which compares an item count before and after it, and advance the clock to reach the next day or
 * week. Rewards and prices come from the tables. The order of steps within a test matters, because
 * claims, purchases and days add up.
 */
#include <gmock/gmock.h>

#include "Amounts.h"
#include "app/PlayingClient.h"
#include "engine/controls/ScrollView.h"
#include "engine/device/Screen.h"
#include "net_messages/Tasks.h"
#include "player/SevenSignDataMgr.h"
#include "tables/Ids.h"
#include "tables/growth/Recharge.h"
#include "tables/growth/Shop.h"
#include "tables/lobby/Activities.h"
#include "ui/lobby/events/UIQiriMain.h"
#include "ui_framework/UIWindowRegistry.h"

namespace {

using Ids::Items;
using testing::HasSubstr;

/// Starts on a Tuesday morning, when the player has just unlocked the events.
struct EventScreensTest : PlayingClient {
    using SignIn = ResSystemSevenLandingBonusDescExport;
    using Quest = ResActivityQuestDescExport;

    EventScreensTest() {
        // This is 10:00 UTC on a Tuesday, far enough from midnight that short waits stay on the
        // same day and 86400 seconds lead to the next one. The clock is set before EnterLobby, so
        // the player starts on that day. Tuesday is day 2 of the sign-in week, which leaves Monday
        // as a missed day.
        constexpr double kTuesday = 1767693600;
        engine::Clock::SetUnixTime(kTuesday);
        EnterLobby();
        Unlock(SYSTEMTYPE_ACTIVITY);
        Unlock(SYSTEMTYPE_OPSERVERACTIVITY);
        SetCount(Items::Pearl, 1000);
    }
    /// True when `action` changes the amount of the item by `count`.
    bool Gains(int item, int count, const std::function<void()>& action) {
        // The amount has to be read before the action runs, which is why callers pass a function.
        // A price is expressed by a negative count.
        const int before = ItemCount(item);
        action();
        // With a count of 0 the condition holds from the start, so an unwanted change first gets
        // half a second to arrive.
        if (!count) Wait(0.5f);
        const bool isAsExpected = WaitUntil([=] { return ItemCount(item) == before + count; });
        // Announcements of received items would cover the buttons that the test presses next.
        CloseAnnouncements();
        return isAsExpected;
    }
    void OpenEvents(const char* tab) {
        Press("UIHallLevelMain/UIHallLeftNodeWidget/gr/m_TransActivityNode/m_BtnActivity");
        // Both conditions are polled together, because the lobby has to close when the event page
        // opens.
        ASSERT_TRUE(WaitUntil([] { return IsShown("UIActivityMain") && !IsShown("UIMainEnter"); }));
        EXPECT_FALSE(IsShown("UIHallLevelMain"));
        Press((std::string("UIActivityMain/down/") + tab).c_str());
    }
    bool IsLobbyShown() {
        return WaitUntil([] { return IsShown("UIMainEnter") && IsShown("UIHallLevelMain"); });
    }
    /// Buys the smallest amount of Pearls, wherever it is in the shop's list.
    void BuyPearls() {
        ASSERT_TRUE(WaitUntil([] { return engine::Object::FindActive("m_TransItemConent"); }));
        Wait(0.2f);
        auto* view = engine::Object::FindActive("sc")->Get<engine::ScrollView>();
        engine::Object* button =
            engine::Object::FindActive("m_TransItemConent")->Child(0)->Find("m_BtnBuy");
        // A tap on a button outside the visible part of the list is refused. The list is therefore
        // moved from 1 down to 0 in steps of 0.05 until a tap gets through. The clock then
        // advances 2 seconds to let the payment finish.
        for (float position = 1; position >= 0; position -= 0.05f) {
            view->SetVerticalPosition(position);
            if (engine::Pointer::Tap(button)) return AdvanceClock(2);
        }
        ADD_FAILURE() << "the pearls cannot be reached";
    }
    void GoTo(const char* page) {
        Press((std::string("UIMainEnter/m_TransBottom/UIHallBottomWidget/") + page).c_str());
    }
};

TEST_F(EventScreensTest, EachDayIsSignedInOnceAndMissedDaysCostPearls) {
    constexpr char kDays[] = "m_TransParent";
    // Returns an action instead of pressing at once, so that Gains can read the amount first; a
    // direct press needs the second pair of brackets. Days count from 1 and cells from 0, so day 3
    // is cell 2.
    const auto press = [&](int day, const char* button) {
        return [=] { PressCell(kDays, day - 1, button); };
    };
    const auto rewardOf = [](int day, int item) { return RewardOf<SignIn>(item, day); };
    const int price = RowOf<SignIn>(1)->iResignResumeNum();
    OpenEvents("m_TogSevenDay");
    EXPECT_TRUE(Gains(Items::CopperKey, rewardOf(2, Items::CopperKey), press(2, "m_BtnSign")));
    press(2, "m_BtnHasSign")();
    EXPECT_TRUE(WaitUntilShown("UICommonTips"));
    UIManager::Instance()->DestroyWindow("UICommonTips");
    press(3, "m_BtnSign")();  // a future day
    EXPECT_TRUE(WaitUntilShown("UICommonTips"));
    UIManager::Instance()->DestroyWindow("UICommonTips");
    EXPECT_TRUE(Gains(Items::Pearl, -price, press(1, "m_BtnAddSign")))
        << "a day before the role was created";

    // The second row also gives its rewards for days that were checked in before.
    Press("UIActivityMain/UISevenDayWidget/m_TransHightLv/m_BtnUnLockHightLv");
    AdvanceClock(2);
    EXPECT_FALSE(Node("UIActivityMain", "UISevenDayWidget/m_TransHightLv"));
    EXPECT_TRUE(Gains(Items::Pearl, rewardOf(1, Items::Pearl), press(1, "m_BtnSign")));
    EXPECT_TRUE(Gains(Items::Glass, rewardOf(2, Items::Glass), press(2, "m_BtnSign")));

    // The page was drawn on Tuesday, and the jump makes it Thursday. Day 3 is now a missed day,
    // although its cell still has the button of a future one. In this test, each jump of the real
    // time is followed by a reset of the ping time.
    engine::Clock::SetRealTime(engine::Clock::RealTime() + 2 * 86400);
    NetMgr::Instance()->GetNetRecvLogicMsgHandler()->ResetLogicPingTime();
    // The first tap lets the page notice the new day, and the second hits the paid button that
    // appears in the same place. The second must be ignored: if it had paid, day 3 would be signed
    // in, and the next check would see no pearls leave.
    UITap::ignoreDuration = 0.5f;
    press(3, "m_BtnSign")();  // a future day when the page was drawn
    press(3, "m_BtnAddSign")();
    Wait(1);
    UITap::ignoreDuration = 0;
    EXPECT_TRUE(Gains(Items::Pearl, -price, press(3, "m_BtnAddSign")));
    EXPECT_FALSE(engine::Object::FindActive("take")) << "a tap on the reward itself claims nothing";
    press(4, "m_TransReward1/UICommonRewardItem/m_BtnClick")();
    EXPECT_TRUE(WaitUntilShown("USystemItemTips")) << "a tap only describes the reward";
    UIManager::Instance()->DestroyWindow("USystemItemTips");
    EXPECT_TRUE(Gains(Items::Wick, rewardOf(4, Items::Wick), press(4, "m_BtnSign")));
    const auto& signIns = *PlayerDataMgr::GetDataMgr<SevenSignDataMgr>();
    EXPECT_EQ(signIns.GetSignDayNum(), 4);
    // Two days pass in two steps, first to Friday and then to Saturday. Day 5 thus changes from
    // free to paid while the page is open. A tap right after the page has been drawn again must
    // not cost pearls.
    AdvanceClock(86400);
    engine::Clock::SetRealTime(engine::Clock::RealTime() + 86400);
    NetMgr::Instance()->GetNetRecvLogicMsgHandler()->ResetLogicPingTime();
    UITap::ignoreDuration = 0.5f;
    Wait(0.1f);  // the page is drawn again
    EXPECT_TRUE(Gains(Items::Pearl, 0, press(5, "m_BtnAddSign"))) << "was free before midnight";
    UITap::ignoreDuration = 0;
    // Two days after Saturday a new week starts. The number of signed days falls from 4 to 0, and
    // day 1 can be signed in without paying.
    AdvanceClock(2 * 86400);  // Monday
    EXPECT_EQ(signIns.GetSignDayNum(), 0);
    EXPECT_TRUE(Gains(Items::Pearl, rewardOf(1, Items::Pearl), press(1, "m_BtnSign")));
    Press("UIActivityMain/down/m_BtnClose");
    EXPECT_TRUE(IsLobbyShown());
}

TEST_F(EventScreensTest, SignInOfTodayIsInViewOnTablets) {
    engine::Screen::SetResolution(750, 1000);
    OpenEvents("m_TogSevenDay");
    EXPECT_TRUE(Gains(Items::CopperKey, RewardOf<SignIn>(Items::CopperKey, 2),
                      [] { PressCell("m_TransParent", 1, "m_BtnSign"); }));
    Press("UIActivityMain/UISevenDayWidget/m_TransHightLv/m_BtnUnLockHightLv");
    AdvanceClock(2);  // the second row now has a reward for that day, too
    Press("UIActivityMain/down/m_BtnClose");
    ASSERT_TRUE(IsLobbyShown());
    // Five days after Tuesday it is day 7, which is cell 6. Tuesday still has an unclaimed reward
    // in the second row, yet the page has to bring the cell of today into view. The test does not
    // scroll, so it would fail to press a hidden cell.
    AdvanceClock(5 * 86400);  // Sunday
    OpenEvents("m_TogSevenDay");
    EXPECT_TRUE(Gains(Items::Gold, RewardOf<SignIn>(Items::Gold, 7),
                      [] { PressCell("m_TransParent", 6, "m_BtnSign"); }));
}

TEST_F(EventScreensTest, RechargeGivesPearlsAndTotalRechargeReward) {
    constexpr char kFirst[] = "m_TransAwardContent";
    const auto& pearls = *RowOf<ResRechargeDescExport>(1001);  // the smallest amount
    const int total = RewardOf<Quest>(Items::Gold, 4001),
              daily = RewardOf<Quest>(Items::Gold, 5001);
    OpenEvents("m_TogTotleReCharge");
    PressCell(kFirst, 0, "m_BtnReCharge");
    ASSERT_TRUE(WaitUntil([] { return IsShown("UIShopMain") && !IsShown("UIActivityMain"); }));
    const auto hasFirstPurchaseBonus = [] {
        return engine::Object::FindActive("m_TransItemConent")
            ->Child(0)
            ->Find("m_GoFirstPayFlag")
            ->IsActive();
    };
    EXPECT_TRUE(hasFirstPurchaseBonus());
    // The bonus is paid with the first purchase only. If the row gives 60 pearls and a bonus of
    // 60, the first purchase brings 120 and the next one 60.
    EXPECT_TRUE(Gains(Items::Pearl, pearls.iGetRecharge() + pearls.iAppendRecharge(),
                      [this] { BuyPearls(); }));
    EXPECT_EQ(engine::LoginSdk::LastOrder().goodsID, pearls.GetAndroidGoodsID());
    EXPECT_FALSE(hasFirstPurchaseBonus());
    EXPECT_TRUE(Gains(Items::Pearl, pearls.iGetRecharge(), [this] { BuyPearls(); }));
    // From here on the payment does not go through, so an order must not bring pearls.
    engine::LoginSdk::GetScript().pays = false;
    EXPECT_TRUE(Gains(Items::Pearl, 0, [this] { BuyPearls(); }));

    GoTo("BattlePage/m_BtnBattle");
    ASSERT_TRUE(IsLobbyShown());
    OpenEvents("m_TogTotleReCharge");
    // The purchases above reach the first goal of the total recharge and also that of the day,
    // which is claimed further below.
    EXPECT_TRUE(Gains(Items::Gold, total, [&] { PressCell(kFirst, 0, "m_BtnGetReward"); }));

    RestartClientAndServer();
    EnterLobby();
    OpenEvents("m_TogTotleReCharge");
    // The claim was made before the restart, so it has to be remembered: the press pays nothing
    // and only shows a tip, which is then removed.
    EXPECT_TRUE(Gains(Items::Gold, 0, [&] { PressCell(kFirst, 0, "m_BtnGetReward"); }));
    UIManager::Instance()->DestroyWindow("UICommonTips");
    Press("UIActivityMain/down/m_TogDayReCharge");
    EXPECT_TRUE(Gains(Items::Gold, daily,
                      [&] { PressCell("m_TransDayRechargeParent", 0, "m_BtnGetReward"); }));
    EXPECT_THAT(TextAt("UIActivityMain", "UIDayRechargeWidget/totle/m_TxtTotleDays"),
                HasSubstr("1"));
    AdvanceClock(86400);
    PressCell("m_TransDayRechargeParent", 0, "m_BtnReCharge");  // its progress has been reset
    EXPECT_TRUE(WaitUntilShown("UIShopMain"));
}

TEST_F(EventScreensTest, DailyGiftIsAvailableAgainTheNextDay) {
    const auto take = [] { PressCell("m_TransParent", 0, "m_BtnBuyFree"); };
    const int gift = RowOf<ResShopDescExport>(1001)->GetShopItems(0)->iNum();
    OpenEvents("m_TogGift");
    ASSERT_TRUE(WaitUntil([] { return engine::Object::FindActive("UIPreferentialGiftItem"); }));
    EXPECT_TRUE(Gains(Items::Glass, gift, take));
    AdvanceClock(2);
    take();
    EXPECT_TRUE(WaitUntilShown("UICommonTips"));
    // The player had no glass at the start, so the count still equals one gift.
    EXPECT_EQ(ItemCount(Items::Glass), gift);
    constexpr const char* kTabs[] = {"m_TogWeekGift", "m_TogMonthGift", "m_TogDayGift"};
    // The names are turned into std::string so that + joins them and == compares their text
    // instead of pointers. After each press all tabs are checked, so a mark left on the tab before
    // is found, too.
    for (const std::string pressed : kTabs) {
        Press(("TopToggle/" + pressed).c_str());
        for (const std::string tab : kTabs)
            EXPECT_EQ(
                engine::Object::FindActive("TopToggle")->Find(tab + "/m_GoSelect")->IsActive(),
                tab == pressed);
    }
    Press("UIActivityMain/down/m_BtnClose");
    ASSERT_TRUE(IsLobbyShown());
    AdvanceClock(86400);
    OpenEvents("m_TogGift");
    EXPECT_TRUE(Gains(Items::Glass, gift, take));
}

TEST_F(EventScreensTest, NewPlayerEventPaysPointsAndEndsOnTime) {
    constexpr char kTasks[] = "m_TransTaskItemParent";
    constexpr int kLogin = 1101, kSecondLogin = 1201, kFirstReward = 1001;
    // Sum of the points claimed so far, which the progress text has to match after each claim.
    int due = 0;
    const auto open = [this] {
        Press(
            "UIHallLevelMain/UIHallLeftNodeWidget/gr/m_TransOpenServerActivityNode/"
            "m_BtnOpenServer");
        ASSERT_TRUE(WaitUntilShown("UIQiriMain"));
    };
    const auto points = [] {
        return TextAt("UIQiriMain", "tangchuang/jindu/m_TxtQiriTotleProgress");
    };
    const auto claim = [&] { PressCell(kTasks, 0, "m_BtnGetReward"); };
    open();
    EXPECT_TRUE(Gains(Items::Pearl, RewardOf<Quest>(Items::Pearl, kLogin), claim));
    due += RewardOf<Quest>(Items::EventPoint, kLogin);
    EXPECT_EQ(points(), std::to_string(due));
    PressCell(kTasks, 2, "m_BtnHasReward");
    EXPECT_TRUE(WaitUntilShown("UICommonTips"));
    UIManager::Instance()->DestroyWindow("UICommonTips");
    PressCell("UIQiriDayItemArray", 1, "m_BtnDay");
    PressCell(kTasks, 0, "m_BtnHasReward");  // not open before tomorrow
    EXPECT_TRUE(WaitUntilShown("UICommonTips"));
    AdvanceClock(86400);
    EXPECT_TRUE(Gains(Items::Pearl, RewardOf<Quest>(Items::Pearl, kSecondLogin), claim));
    due += RewardOf<Quest>(Items::EventPoint, kSecondLogin);
    EXPECT_EQ(points(), std::to_string(due));
    // Raises the points straight to the first goal, so that its reward can be claimed without
    // finishing more quests.
    SetCount(Items::EventPoint, RowOf<Quest>(kFirstReward)->iTargetCount());
    const auto isTicked = [] {
        return Node("UIQiriMain",
                    "tangchuang/jindu/UIQiriProgressItemArray/reward0/m_GoHasRewardMask");
    };
    EXPECT_FALSE(isTicked());
    EXPECT_TRUE(Gains(Items::Pearl, RewardOf<Quest>(Items::Pearl, kFirstReward),
                      [] { PressCell("UIQiriProgressItemArray", 0, "m_BtnReward"); }));
    EXPECT_TRUE(isTicked());

    PressCell("UIQiriDayItemArray", 0, "m_BtnDay");
    // The short wait lets the list be rebuilt before its entries are counted.
    const auto rewards = [this] {
        Wait(0.1f);
        return engine::Object::FindActive("m_TransRewardParent")->ChildCount();
    };
    EXPECT_GT(rewards(), 0);
    // Shows a default quest in a cell that has just displayed a real one. The rewards of the
    // earlier quest must not stay behind.
    engine::Object::FindActive("UIQiriTaskItemWidget")
        ->Get<UIQiriTaskItemWidget>()
        ->OnShow(std::make_shared<ActivityQuestData>());
    EXPECT_EQ(rewards(), 0) << "the quest is in no table";
    PressCell(kTasks, 1, "m_BtnGoForward");
    EXPECT_TRUE(WaitUntilClosed("UIQiriMain"));
    const auto isOffered = [] {
        return Node("UIHallLevelMain", "UIHallLeftNodeWidget/gr/m_TransOpenServerActivityNode");
    };
    Press("BattlePage/m_BtnBattle");
    EXPECT_TRUE(WaitUntil(isOffered));
    // `day` is the day to which the clock advances at the end of each pass. The first check is
    // made on day 2 and the last on day 7, and the final advance to day 8 removes the event.
    for (int day = 3; day <= 8; ++day) {
        EXPECT_TRUE(isOffered()) << day;
        AdvanceClock(86400);
    }
    EXPECT_FALSE(isOffered()) << "the days are over";
}

TEST_F(EventScreensTest, LobbyFollowsEventsThatTheServerEndsAndStarts) {
    const auto isOffered = [] {
        return Node("UIHallLevelMain", "UIHallLeftNodeWidget/gr/m_TransOpenServerActivityNode");
    };
    // A copy of the events, so that the same ones can be started again after they have been ended.
    // One message ends them all, while each start needs a message of its own.
    const auto events = server.accounts.Find(UIMainContext::AccountID)->activitys;
    proto::S2cCancleActivityNotify end;
    for (const proto::Activity& event : events) end.ids.push_back(event.activity_id);
    Deliver(end);
    EXPECT_TRUE(WaitUntil([&] { return !isOffered(); }));
    for (const proto::Activity& event : events) {
        proto::S2cAddActivityNotify start;
        start.activity = event;
        Deliver(start);
    }
    EXPECT_TRUE(WaitUntil(isOffered));

    // The event page has to open even though no event is running, and it must not mark a reward as
    // ready.
    Deliver(end);
    OpenEvents("m_TogDayReCharge");
    EXPECT_FALSE(engine::Object::FindActive("m_GoCanReward1")) << "nothing can be claimed";
}

TEST_F(EventScreensTest, OpenEventShowsRewardsAsClaimedWhenItEnds) {
    SetCount(Items::EventPoint, RowOf<Quest>(1001)->iTargetCount());
    // Six advances lead from day 1 to day 7, the last day of the event. The window is opened then,
    // so that the event ends while it is on screen.
    for (int day = 2; day <= 7; ++day) AdvanceClock(86400);
    UIManager::Instance()->ShowWindow("UIQiriMain");
    ASSERT_TRUE(WaitUntilShown("UIQiriMain"));
    AdvanceClock(86400);  // sends the rewards by letter
    // The player has not pressed the reward, so the tick can only come from the window following
    // the end of the event.
    EXPECT_TRUE(
        Node("UIQiriMain", "tangchuang/jindu/UIQiriProgressItemArray/reward0/m_GoHasRewardMask"));
}

TEST_F(EventScreensTest, TimedEventsCountOnlyLoginDays) {
    // Ten days pass while the player is away, as the client restarts right after the clock has
    // been moved. The new login still counts as day 2, which is cell day1 because the cells count
    // from 0, and 5 of the 7 days are left.
    engine::Clock::SetUnixTime(engine::Clock::UnixTime() + 10 * 86400);
    RestartClientAndServer();
    EnterLobby();
    const auto timeLeft = [this](const char* window, const char* text) {
        UIManager::Instance()->ShowWindow(window);
        EXPECT_TRUE(WaitUntilShown(window));
        return TextAt(window, text);
    };
    EXPECT_THAT(timeLeft("UIBPMain", "m_TxtLeftTime"), HasSubstr("28天"));
    EXPECT_THAT(timeLeft("UIQiriMain", "tangchuang/m_TxtLeftTime"), HasSubstr("05天"));
    EXPECT_TRUE(Node("UIQiriMain", "tangchuang/center/UIQiriDayItemArray/day1/m_GoSelect"));
}

TEST_F(EventScreensTest, ReconnectReturnsToOpenEventPage) {
    const auto sign = [] { PressCell("m_TransParent", 1, "m_BtnSign"); };
    OpenEvents("m_TogSevenDay");
    // The expected total is fixed before the connection is cut, because the reward may arrive at
    // different moments afterwards.
    const int keys = ItemCount(Items::CopperKey) + RewardOf<SignIn>(Items::CopperKey, 2);
    server.faults.cutAt = 0;
    sign();
    Wait(0.5f);
    server.faults = {};
    ASSERT_TRUE(WaitUntil([=] { return ItemCount(Items::CopperKey) == keys; }, 30)) << Log();
    CloseAnnouncements();
    EXPECT_TRUE(WaitUntilClosed("UIWaitTips"));
    // The page has not been opened again since the reconnect, so it has to follow the change of
    // day by itself and offer day 3.
    AdvanceClock(86400);
    EXPECT_TRUE(Gains(Items::Gold, RewardOf<SignIn>(Items::Gold, 3),
                      [] { PressCell("m_TransParent", 2, "m_BtnSign"); }));
    Press("UIActivityMain/down/m_BtnClose");
    EXPECT_TRUE(IsLobbyShown());
}

TEST_F(EventScreensTest, TwoQuickTapsInLobbyOpenOnlyOneScreen) {
    Unlock(SYSTEMTYPE_PASSCARD);
    Unlock(SYSTEMTYPE_ZHUANPAN);
    // Each screen now needs several frames to load, so the second tap comes while the first screen
    // is still loading. The later tap wins, and the first screen must not appear afterwards, not
    // even once the other is closed.
    engine::Assets::SetDelay(6);  // frames
    Press("UIHallLeftNodeWidget/gr/m_BtnPasscardNode");
    Press("UIHallLeftNodeWidget/gr_R/m_TransZhuanpanNode/m_BtnZhuanpan");
    ASSERT_TRUE(WaitUntil([] { return IsShown("UIZhuanpanMain") && !IsShown("UIMainEnter"); }));
    Press("UIZhuanpanMain/chuangkou/down/m_BtnClose");
    EXPECT_TRUE(IsLobbyShown());
    EXPECT_FALSE(WaitUntilShown("UIBPMain", 0.5f)) << "it would cover every page";
}

TEST_F(EventScreensTest, LobbyStaysOpenWhenEventScreenFailsToLoad) {
    engine::Files::Write(content + "/Assets/Res/UI/Prefab/UIActivityMain.prefab", "damaged");
    // Without this, the client could take the page from memory and would not read the damaged
    // file. The lobby may close only after the new screen has loaded, or the player would be left
    // without any page.
    engine::Assets::ClearCache();
    Press("UIHallLevelMain/UIHallLeftNodeWidget/gr/m_TransActivityNode/m_BtnActivity");
    EXPECT_TRUE(WaitUntilShown("UICommonTips"));
    EXPECT_TRUE(IsLobbyShown());
}

}  // namespace
