/*
 * Checks the item tips, the daily tasks with their chests, and the pass by pressing buttons and
 * comparing item counts with the rewards in the tables. Progress comes from commands, requests and
 * manager calls rather than from play. After a claim the award window has to be dealt with before
 * the next press, which is the job of ExpectAwards. A restart and a clock moved on by a day show
 * what is kept and what starts again.
 */
#include <map>

#include "Amounts.h"
#include "app/PlayingClient.h"
#include "engine/canvas/Text.h"
#include "engine/controls/ScrollView.h"
#include "engine/drawing/ParticleSystem.h"
#include "net/NetMgr.h"
#include "net_messages/Shop.h"
#include "net_messages/Stage.h"
#include "player/PassCardDataMgr.h"
#include "player/ZhuanpanDataMgr.h"
#include "tables/Ids.h"
#include "tables/growth/Economy.h"
#include "tables/lobby/PassCards.h"
#include "tables/lobby/Tasks.h"
#include "ui_framework/UIWindowRegistry.h"
#include "ui_framework/dialogs/USystemItemTips.h"
#include "ui_framework/lists/InfinityGridLayoutGroupNew.h"

namespace {

class TaskScreensTest : public PlayingClient {
  protected:
    // Tasks and chests are rows of the same table. The chests follow one another from kFirstChest,
    // so the fourth is 204.
    static constexpr int kSpinTwice = 103, kFirstChest = 201;

    static int RewardOfTask(int item, int task) {
        return RewardOf<ResSystemTaskDescExport>(item, task);
    }
    // A failed ASSERT ends only this helper, not the test that called it.
    void Open(const char* window) {
        UIManager::Instance()->ShowWindow(window);
        ASSERT_TRUE(WaitUntilShown(window));
    }
    /// Reports a won stage to the server without a battle.
    void WinAStage() {
        // The fault is limited to the start request, so it does not hold up the report sent right
        // after it.
        server.faults = {.onlyRequest = proto::C2sZelvoStartGameReq::Info.id, .stalls = true};
        proto::C2sZelvoStartGameReq start;
        start.stage_type = start.level_id = 1;
        NetMgr::PacketAndSendLogic(start);
        proto::C2sZelvoGameOverReq report;
        // Names the same stage type and level as the start request before it.
        report.stage_type = report.cur_level_id = 1;
        report.win = true;
        report.kill_count = 40;
        report.player_data.Mutable().cur_hp = report.player_data.Mutable().max_hp = 3000;
        NetMgr::PacketAndSendLogic(report);
        // No reply is checked here, so this pause gives the server time to handle the report.
        Wait(0.2f);
    }
    void SpinWheelTwice() {
        // Two of the item, for two turns.
        Command("add_item 14 2");
        auto& wheel = *PlayerDataMgr::GetDataMgr<ZhuanpanDataMgr>();
        for (int turn = 1; turn <= 2; ++turn) {
            wheel.OnC2sStartActiveWheelReq(1);
            // The counter must equal the turn before the next request goes out. This expects a
            // wheel not yet turned: a count that began at 1 would be 2 after the first turn and
            // fail.
            ASSERT_TRUE(WaitUntil([&] { return wheel.WheelTimes() == turn; }));
        }
    }
    void ExpectAwards() {
        ASSERT_TRUE(WaitUntilShown("UICommonAwardTips"));
        CloseAnnouncements();
    }
};

TEST_F(TaskScreensTest, ItemTipsShowAmountOfUnknownItem) {
    EnterLobby();
    constexpr int kUnknown = 987654;
    // The amount comes with the call and not from an item row, so it must appear even for an id
    // that no item has.
    UIManager::Instance()->ShowWindow("USystemItemTips", USystemItemTipsInfo{kUnknown, 3, {}});
    ASSERT_TRUE(WaitUntilShown("USystemItemTips"));
    EXPECT_EQ(engine::Object::FindActive("m_TxtNum")->Get<engine::Text>()->GetText(), "3");
}

TEST_F(TaskScreensTest, TaskRewardAndUnlockedChestCanBeClaimed) {
    EnterLobby();
    SpinWheelTwice();
    Wait(2.5f);  // until the pop-up about it is gone
    // Counted after the spins, so that winnings from the wheel are not taken for the task's
    // reward.
    const int glass = ItemCount(Ids::Items::Glass);
    Open("UIDailyTasks");
    PressCell("m_TransTasks", 0, "m_BtnCanReward");  // finished tasks come first
    EXPECT_TRUE(WaitUntil([] {
        const engine::Object* stars = engine::Object::FindActive("m_Particleef_star");
        return stars && stars->Get<engine::ParticleSystem>()->ParticleCount() > 0;
    }));
    // The award window has to hold back while the stars fly: still absent here, it must then
    // appear in ExpectAwards.
    Wait(0.4f);
    EXPECT_FALSE(IsShown("UICommonAwardTips"));  // it would cover the stars
    ExpectAwards();
    EXPECT_EQ(ItemCount(Ids::Items::Glass), glass + RewardOfTask(Ids::Items::Glass, kSpinTwice));
    // Reads the label anew on each call, because it may catch up with the claim only after a
    // moment.
    const auto points = [] {
        return UIManager::Instance()
            ->GetInterface("UIDailyTasks")
            ->Find("top/m_TxtActive")
            ->Get<engine::Text>()
            ->GetText();
    };
    // The label must equal this one reward, so the test relies on the points starting at 0.
    const int due = RewardOfTask(Ids::Items::TidePoint, kSpinTwice);
    EXPECT_TRUE(WaitUntil([&] { return points() == std::to_string(due); }));
    // Fixed before the press, as the chest adds its gold to the count.
    const int gold = ItemCount(Ids::Items::Gold) + RewardOfTask(Ids::Items::Gold, kFirstChest);
    PressCell("UIDailyTaskRewardItemWidgetArray", 0,
              "m_TransRewardParent/UICommonRewardItem/m_BtnClick");
    EXPECT_TRUE(WaitUntil([=] { return ItemCount(Ids::Items::Gold) == gold; }));
}

TEST_F(TaskScreensTest, DailyTasksUnlockAllChestsAndResetTheNextDay) {
    EnterLobby();
    Unlock(SYSTEMTYPE_DAYTASK);
    for (int night = 0; night < 3; ++night) WinAStage();
    SpinWheelTwice();
    proto::C2sBuyShopItemReq glass;
    glass.id = 901;
    glass.count = 1;
    // A free purchase, so the test needs no money for this task.
    glass.money_type = static_cast<int32_t>(MobaResDBMeta::MoneyType::MONEYTYPE_FREE);
    NetMgr::PacketAndSendLogic(glass);
    Wait(2.5f);
    CloseAnnouncements();
    while (WaitUntilShown("UILevelUp", 0.2f)) Press("UILevelUp/m_BtnClose");
    CloseAnnouncements();

    // Goes through the button in the hall, unlike Open, so nothing may cover the hall when this is
    // called. It serves again after the restart.
    const auto open = [this] {
        Press("UIHallLevelMain/UIHallLeftNodeWidget/gr_R/m_GoTasksNode/m_BtnTask");
        ASSERT_TRUE(WaitUntilShown("UIDailyTasks"));
    };
    open();
    for (int task = 0; task < 4; ++task) {
        PressCell("m_TransTasks", task, "m_BtnCanReward");  // the tasks keep their order
        ExpectAwards();
        UIManager::Instance()->OnNetResume();  // does not sort them again
    }
    // Taken after the tasks but before the chests. The same value after the restart shows that
    // opening chests spends no points and that the points are saved.
    const int points = ItemCount(Ids::Items::TidePoint);
    std::map<int, int> due;  // items that the chests contain
    // Sums the chests on top of what the player owns. An item's count is read only when it first
    // turns up, so 5 owned with 10 and 20 in two chests gives 35. Id 0 is an empty slot and is
    // skipped. This must run before any chest is claimed.
    for (int chest = 0; chest < 4; ++chest)
        for (const auto& reward : RowOf<ResSystemTaskDescExport>(kFirstChest + chest)->m_Rewards)
            if (const int item = reward.iItemID())
                due.try_emplace(item, ItemCount(item)).first->second += reward.iItemNum();
    for (int chest = 0; chest < 4; ++chest) {
        PressCell("UIDailyTaskRewardItemWidgetArray", chest,
                  "m_TransRewardParent/UICommonRewardItem/m_BtnClick");
        ExpectAwards();
    }
    for (const auto& [item, count] : due) EXPECT_EQ(ItemCount(item), count) << "item " << item;
    RestartClientAndServer();
    EnterLobby();
    open();
    EXPECT_EQ(ItemCount(Ids::Items::TidePoint), points);
    // A claimed task or chest must not offer its reward again after the restart.
    EXPECT_FALSE(engine::Object::FindActive("m_BtnCanReward"));
    // One day in seconds, which takes the server into the next day whatever the hour.
    AdvanceClock(86400);
    EXPECT_EQ(ItemCount(Ids::Items::TidePoint), 0);
    // The first task has the button of an unfinished one again, so its progress was reset along
    // with the points.
    PressCell("m_TransTasks", 0, "m_BtnCannotReward");
}

TEST_F(TaskScreensTest, PassLevelsCanBeClaimedOneByOneOrAllAtOnce) {
    // Reward rows are numbered 100 plus the level, so level 2 is row 102.
    const auto rewardOf = [](int item, int level) {
        return RewardOf<ResPassCardLvRewardExport>(item, 100 + level);
    };
    EnterLobby();
    Unlock(SYSTEMTYPE_PASSCARD);
    // Given first so that there is something to take away. The pair leaves the stock unchanged,
    // and only the spending counts for the pass.
    Command("add_item 6 300");
    Command("add_item 6 -300");  // spends oil: the oil pass reaches level 2
    const engine::Object* passButton = engine::Object::FindActive("m_BtnPasscardNode");
    EXPECT_TRUE(passButton->Find("m_TransPassCardRedParent/UIRedPoint")->IsActive());
    Press("UIHallLevelMain/UIHallLeftNodeWidget/gr/m_BtnPasscardNode");
    // The pass replaces the hall, so the test waits until one is up and the other gone.
    ASSERT_TRUE(WaitUntil([] { return IsShown("UIBPMain") && !IsShown("UIMainEnter"); }));
    PressCell("m_Infinity", 0, "m_TransParent/column0/m_BtnClick");
    ExpectAwards();
    const int glass = rewardOf(Ids::Items::Glass, 1);
    // Equal to the reward alone, so this relies on the player starting without glass.
    EXPECT_EQ(ItemCount(Ids::Items::Glass), glass);
    Press("UIBPMain/down/gr/m_BtnOnKey");
    ExpectAwards();
    // Level 1 was claimed by hand, so claiming all may add only level 2. Paying level 1 twice
    // would show up here.
    EXPECT_EQ(ItemCount(Ids::Items::Glass), glass + rewardOf(Ids::Items::Glass, 2));

    // Counted before the purchase, with both levels due, as buying opens rewards that the earlier
    // claims did not include.
    const int pearls = ItemCount(Ids::Items::Pearl) + rewardOf(Ids::Items::Pearl, 1) +
                       rewardOf(Ids::Items::Pearl, 2);
    Press("UIBPMain/down/gr/m_BtnBuy2");  // also gives the rewards of past levels
    AdvanceClock(2);
    Press("UIBPMain/down/gr/m_BtnOnKey");
    ExpectAwards();
    EXPECT_EQ(ItemCount(Ids::Items::Pearl), pearls);
    Press("UIBPMain/down/m_BtnClose");
    EXPECT_TRUE(WaitUntil([] { return IsShown("UIMainEnter") && !IsShown("UIBPMain"); }));
}

TEST_F(TaskScreensTest, PassOpensScrolledToReachedLevelAndStaysThere) {
    EnterLobby();
    // One round is worth one level, so 14 rounds lead from level 1 to level 15.
    for (int level = 1; level < 15; ++level) Command("add_item 6 300\nadd_item 6 -300");
    Open("UIBPMain");
    Press("UIBPMain/down/gr/m_BtnOnKey");
    ExpectAwards();
    UIManager::Instance()->DisableWindow("UIBPMain");
    Open("UIBPMain");
    const auto* list = Node("UIBPMain", "Scroll View")->Get<engine::ScrollView>();
    // Level 15 corresponds to 1 / 15, about 0.067. The second check after the pause catches a list
    // that opens in the right place and then drifts away.
    EXPECT_NEAR(list->VerticalPosition(), 1.0f / 15, 0.001f);
    Wait(0.5f);
    EXPECT_NEAR(list->VerticalPosition(), 1.0f / 15, 0.001f);

    const auto* levels =
        Node("UIBPMain", "Scroll View/m_Infinity")->Get<InfinityGridLayoutGroupNew>();
    // Remembered before the tab changes, to compare the first visible row once the list has come
    // to rest.
    const int first = levels->GetCurStartIndex();
    Press("UIBPMain/yeqian/m_Tog1");  // ends at the same place
    Wait(0.5f);
    EXPECT_EQ(levels->GetCurStartIndex(), first);
}

}  // namespace
