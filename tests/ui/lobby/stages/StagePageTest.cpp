/*
 * Exercises the stage page of the lobby together with the stage list, sweep, oil shop and box
 * rewards that belong to it. The fixture stores a prepared account on the server before logging
 * in, so the client receives it like any saved player. Several tests press the same spot twice to
 * prove that a double tap does not act on a screen that has just appeared. The last test checks
 * the choice of the first list row on plain data, without a client.
 */
#include "Amounts.h"
#include "app/PlayingClient.h"
#include "engine/drawing/Camera.h"
#include "player/BagDataMgr.h"
#include "player/LevelDataMgr.h"
#include "player/PlayerDataMgr.h"
#include "tables/Ids.h"
#include "tables/growth/Economy.h"
#include "tables/lobby/Tasks.h"
#include "ui/lobby/stages/UIGuanqiaxuanze.h"
#include "ui/widgets/UICommonRewardItem.h"
#include "ui_framework/UIWindowRegistry.h"

namespace {

constexpr char kPage[] = "UIHallLevelMain/UIHallSelectLevelNodeWidget/";

/// The player has won stage 1 with an undamaged wall, but opened no boxes. Stage 2 is open.
class StagePageTest : public PlayingClient {
  protected:
    StagePageTest() {
        proto::PlayerData player;
        player.name = "Mira";
        player.level = 2;
        proto::MoneyData& oil = player.wallet.emplace_back();
        oil.money_type = static_cast<int32_t>(MobaResDBMeta::MoneyType::MONEYTYPE_PASSCARD_VIGOR);
        oil.num = 5;
        proto::all_level_info& main = player.game_level.emplace_back();
        main.stage_type = static_cast<int32_t>(MobaResDBMeta::BattleLevelType::LEVEL_MAIN);
        // Stages are numbered by the size of the list after adding: the first gets 1 with three
        // stars, the second 2 with none. The zero flags mark the three boxes of a stage as
        // unopened.
        for (const int stars : {3, 0}) {
            proto::level_info& stage = main.level_info.emplace_back();
            stage.cur_level_id = static_cast<int32_t>(main.level_info.size());
            stage.starts_num = stars;
            stage.reward_request_index_flag = {0, 0, 0};
        }
        // The account must exist before the login button is pressed, because the client learns the
        // stages and oil from the login.
        server.accounts.Add(UIMainContext::AccountID, player);
        Press("UILoginMain/account/m_BtnLogin");
        // The page may already be shown behind the loading screen, so both conditions are needed
        // before a test can press anything.
        EXPECT_TRUE(WaitUntil([] {
            return IsShown("UIHallLevelMain") && !IsShown("UICommonLoading");
        })) << Log();
    }

    static void PressOnPage(const char* button) { Press((std::string(kPage) + button).c_str()); }
    // Takes paths relative to the stage page and hides the function of the base class that expects
    // a window name as well.
    static engine::Object* Node(const char* path) {
        return UIManager::Instance()
            ->GetInterface("UIHallLevelMain")
            ->Find(std::string("UIHallSelectLevelNodeWidget/") + path);
    }
    static std::string Title() { return Node("m_TxtLevelName")->Get<engine::Text>()->GetText(); }
    std::string Tip() {
        EXPECT_TRUE(WaitUntilShown("UICommonTips"));
        return TextAt("UICommonTips", "m_TransNode/m_TransTipsContent/m_TxtMsg");
    }
};

TEST_F(StagePageTest, BrowsesStagesAndExplainsWhyStageCannotStart) {
    EXPECT_EQ(Title(), "第2关");
    PressOnPage("m_BtnStartGame");  // costs 6 oil, but there is only 5
    EXPECT_TRUE(WaitUntilShown("UIVirgorShop"));
    UIManager::Instance()->DestroyWindow("UIVirgorShop");
    // Leaves time for a wrongly sent request to reach the server; the five oil must still be there
    // afterwards.
    Wait(0.1f);
    EXPECT_EQ(server.accounts.Find(UIMainContext::AccountID)->wallet[0].num, 5);

    // One step to the right leads from stage 2 to stage 3, which is locked. The start button then
    // explains this instead of offering oil.
    PressOnPage("m_BtnLeftRight");
    EXPECT_EQ(Title(), "第3关");
    EXPECT_TRUE(Node("m_GoLockLevelNode")->IsActive());
    PressOnPage("m_BtnStartGame");
    EXPECT_EQ(Tip(), "关卡未解锁");
}

TEST_F(StagePageTest, DoubleTapThatClosesWindowStartsNoStage) {
    constexpr char kAnswer[] = "OnS2cZelVoStartGameRsp";
    // Adds enough oil for a start, so that a missing answer cannot be explained by an empty
    // wallet.
    Command("add_item 6 50");
    // The position is taken in screen coordinates, so the taps below hit whatever lies on top
    // there and not the button by name.
    const engine::Vec2 start =
        UIManager::Instance()->GetCamera()->WorldToScreen(Node("m_BtnStartGame")->Position());
    UIManager::Instance()->ShowWindow("UIVirgorShop");
    ASSERT_TRUE(WaitUntilShown("UIVirgorShop"));
    // The first tap closes the window; the second one falls on the start button that has been
    // uncovered.
    for (int tap = 0; tap < 2; ++tap) engine::Pointer::Tap(start);  // beside the window
    Wait(0.5f);
    EXPECT_FALSE(IsShown("UIVirgorShop"));
    EXPECT_EQ(CountInLog(kAnswer), 0);
    // Half a second later a single tap on the same point must start the stage, which proves that
    // the point was right and the button still works.
    engine::Pointer::Tap(start);
    Wait(0.5f);
    EXPECT_EQ(CountInLog(kAnswer), 1);
}

TEST_F(StagePageTest, DoubleTapThatOpensStageListStartsNoStage) {
    UITap::ignoreDuration = 0.5f;
    UIManager::Instance()->ShowWindow("UIGuanqiaxuanze");
    ASSERT_TRUE(WaitUntilShown("UIGuanqiaxuanze"));
    // The first press comes as soon as the list is shown and is ignored. Waiting 0.6 seconds for
    // the shop outlasts the 0.5 second period, so the second press counts; with 5 oil it opens the
    // shop.
    for (const bool hasLooked : {false, true}) {
        Press("UIGuanqiaxuanze/sc/m_Infinity/UILevelTasklitemWidget/m_BtnStartLevel");
        EXPECT_EQ(WaitUntilShown("UIVirgorShop", 0.6f), hasLooked) << "starting a stage costs oil";
    }
}

TEST_F(StagePageTest, DoubleTapOnSweepBuysNoOil) {
    constexpr int kPearls = 1000;
    SetCount(Ids::Items::Pearl, kPearls);
    UIManager::Instance()->ShowWindow("UIMopupMain");
    ASSERT_TRUE(WaitUntilShown("UIMopupMain"));
    UITap::ignoreDuration = 0.5f;
    Press("UIMopupMain/m_BtnQuickMopup");  // costs 6 oil, but there is only 5
    // Waits for an item in the shop, not just for the window, because the item's button is what
    // the second tap of a double tap could hit.
    ASSERT_TRUE(WaitUntil([] { return engine::Object::FindActive("UIVirgorShopItemWidget"); }));
    // The first press falls within the 0.5 second period and must leave the pearls alone. The
    // failed wait of 0.6 seconds ends that period, and the second press buys.
    for (const bool hasLooked : {false, true}) {
        PressCell("m_TransVirgorItemParent", 0, "m_BtnBuy");
        EXPECT_EQ(WaitUntil([] { return ItemCount(Ids::Items::Pearl) < kPearls; }, 0.6f),
                  hasLooked);
    }
}

TEST_F(StagePageTest, ShowsMonsterOfStage) {
    UIManager::Instance()->ShowWindow("UIHallMastersTips", 1);
    // The parent node may not be active yet when polling starts, hence the null check. Exactly one
    // child means that the monster was neither left out nor added twice.
    EXPECT_TRUE(WaitUntil([] {
        const engine::Object* parent = engine::Object::FindActive("m_TransAniRoot");
        return parent && parent->ChildCount() == 1;
    }));
}

TEST_F(StagePageTest, JumpsToStageWithUnopenedBoxesAndOpensAllAtOnce) {
    ASSERT_TRUE(Node("m_GoJumpAward")->IsActive());
    // The page opens at stage 2, while the unopened boxes belong to stage 1.
    PressOnPage("m_GoJumpAward/m_BtnJumpAward");
    EXPECT_EQ(Title(), "第1关");
    PressOnPage("UILevelTasklitemWidgetArray/win/m_BtnAwards");
    EXPECT_TRUE(WaitUntil(
        [] { return Node("UILevelTasklitemWidgetArray/whole/m_GoHaveAward")->IsActive(); }));
    EXPECT_FALSE(Node("m_GoJumpAward")->IsActive());
    ASSERT_TRUE(WaitUntilShown("UICommonAwardTips"));
    // Climbs from the first reward entry found to its parent, the container, so that the entries
    // can be counted without knowing its path.
    const auto* gains = engine::Object::FindActive("UICommonAwardTips")
                            ->GetInChildren<UICommonRewardItem>()
                            ->Owner()
                            ->Parent();
    EXPECT_EQ(gains->GetAllInChildren<UICommonRewardItem>().size(), 3)
        << "the gold of all boxes is added up";
}

TEST_F(StagePageTest, KeepsBoxesOfDeveloperUnlockedStagesAfterRestart) {
    Command("unlock_game_level 5");
    // Logging in again shows that the boxes come from saved data and not from what the command
    // left in the client.
    RestartClientAndServer();
    EnterLobby();
    const LevelDataInfo* won = PlayerDataMgr::GetDataMgr<LevelDataMgr>()->GetLevelDataByID(4);
    // Index 2 is the last of the three boxes of a stage.
    EXPECT_EQ(won->levelAwardInfo[2].awardState, AwardState::can_get);
}

TEST_F(StagePageTest, ClaimsRewardForOpenedBoxesAndClearsRedDots) {
    const auto itemCount = [](int item) {
        return PlayerDataMgr::GetDataMgr<BagDataMgr>()->GetBagItemNum(item);
    };
    // Red dots on the button to the list of stages, and in the list.
    const auto countDots = [] {
        const engine::Object* list = UIManager::Instance()->GetInterface("UIGuanqiaxuanze");
        int dots = 0;
        for (const engine::Object* parent : {Node("m_GoLevelSelect/m_TransLevelSelectRedPoint"),
                                             list->Find("down/gr/bt1/m_TransLevelRedPoint")})
            dots += parent->ChildCount() > 0 && parent->Child(0)->IsActive();
        return dots;
    };
    const auto inRow = [](int row, const char* node) {
        return UIManager::Instance()
            ->GetInterface("UIGuanqiaxuanzeJiangli")
            ->Find("chuangkou/m_TransLiebiao/Viewport/m_Infinity")
            ->Child(row)
            ->Find(node);
    };
    PressOnPage("m_GoJumpAward/m_BtnJumpAward");
    PressOnPage("UILevelTasklitemWidgetArray/win/m_BtnAwards");  // opens all three
    ASSERT_TRUE(WaitUntilShown("UICommonAwardTips"));
    CloseAnnouncements();
    UIManager::Instance()->ShowWindow("UIGuanqiaxuanze");
    // The check for the shown window must come first: countDots looks up nodes inside that window,
    // and the short circuit keeps it from running too early.
    ASSERT_TRUE(WaitUntil([&] { return IsShown("UIGuanqiaxuanze") && countDots() == 2; }));
    Press("UIGuanqiaxuanze/down/gr/bt1/m_BtnAward");
    ASSERT_TRUE(WaitUntilShown("UIGuanqiaxuanzeJiangli"));

    constexpr int kThreeBoxes = 301;
    // Worked out before the tap, since the claim changes the number of pearls.
    const int pearls = itemCount(Ids::Items::Pearl) +
                       RewardOf<ResSystemTaskDescExport>(Ids::Items::Pearl, kThreeBoxes);
    EXPECT_TRUE(engine::Pointer::Tap(inRow(0, "m_BtnGetAward")));
    // One claim has to clear both dots, the one on the stage page and the one in the list.
    EXPECT_TRUE(
        WaitUntil([&] { return itemCount(Ids::Items::Pearl) == pearls && countDots() == 0; }));
    CloseAnnouncements();
    UIManager::Instance()->OnNetResume();
    EXPECT_TRUE(inRow(0, "m_GoHasFinished")->IsActive()) << "moved by a reconnect";
    // The second row is not finished yet. Its button leads back to the stage page and must close
    // both windows on the way.
    EXPECT_TRUE(engine::Pointer::Tap(inRow(1, "m_BtnForward")));
    EXPECT_TRUE(WaitUntil([] {
        return IsShown("UIHallLevelMain") && !IsShown("UIGuanqiaxuanze") &&
               !IsShown("UIGuanqiaxuanzeJiangli");
    }));
}

TEST(UIGuanqiaxuanzeTest, StartsOneRowBeforeFirstUnfinishedStage) {
    const struct {
        std::vector<int> stars;
        int box;  // the stage with a box to open; 0: none
        // Rows count from 0. In the first case stage 4 has one star and counts as unfinished; its
        // index is 3, so the list starts at 2. A box in stage 2, index 1, comes earlier and gives
        // 0. Three finished stages give 1, and an empty list gives 0 instead of a negative row.
        int row;
    } cases[] = {{{3, 3, 3, 1, 0, 0, 0, 0, 0, 0}, 0, 2},
                 {{3, 3, 3, 1, 0, 0, 0, 0, 0, 0}, 2, 0},
                 {{3, 3, 3, 3, 0, 0, 0, 0, 0, 0}, 0, 3},
                 {{3, 3, 3}, 0, 1},
                 {{}, 0, 0}};
    for (const auto& [stars, box, row] : cases) {
        std::vector<LevelDataInfo> levels(stars.size());
        for (size_t i = 0; i < levels.size(); ++i) levels[i].starNum = stars[i];
        // Stages are numbered from 1, the vector from 0; the value 0 stands for no box and must
        // not be used as an index.
        if (box) levels[box - 1].levelAwardInfo[1].awardState = AwardState::can_get;
        EXPECT_EQ(UIGuanqiaxuanze::FirstRow(levels), row) << stars.size() << " " << box;
    }
}

}  // namespace
