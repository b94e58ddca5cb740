/*
 * Checks the ranking and its stage rewards with several players on one server. The fixture stores
 * four accounts before anyone logs in, and each test then enters as a further player, Mira. What
 * she sees of the others, and they of her, thus has to pass through the server. Expected ranks
 * follow from the stages given to the accounts.
 */
#include "app/PlayingClient.h"
#include "player/BagDataMgr.h"
#include "tables/Ids.h"
#include "tables/RowOf.h"
#include "tables/battle/Stages.h"
#include "ui_framework/UIWindowRegistry.h"

namespace {

class RankScreensTest : public PlayingClient {
  protected:
    // Player2 to Player5 have won as many stages as their number says. Mira, with three, ranks
    // fourth: behind Player5, Player4, and Player3, who has equally many.
    RankScreensTest() {
        for (int stage = 2; stage <= 5; ++stage) {
            const std::string name = "Player" + std::to_string(stage);
            proto::PlayerData player = PlayerAt(name, stage, 9001);
            server.accounts.Add(name, player);
        }
    }
    /// A player in that skin, with a gem in the hood.
    static proto::PlayerData PlayerAt(const std::string& name, int stage, int coat) {
        proto::PlayerData player;
        player.name = name;
        // The profile shows the first entry: 9001 appears as the model Keeper, 9002 as
        // KeeperStorm.
        player.page_skin = {coat, 9002, 9001};
        proto::all_level_info& stages = player.game_level.emplace_back();
        stages.stage_type = 1;
        // The stage after the last one won is open but has no entry among the results.
        stages.unlock_max_level_id = stage + 1;
        for (int i = 1; i <= stage; ++i) {
            proto::level_info& won = stages.level_info.emplace_back();
            won.cur_level_id = i;
            won.starts_num = 1;
        }
        proto::ItemData& gem = player.gem_bag.emplace_back();
        gem.tid = 8603;
        gem.obj_id = 1;
        proto::EquipInfo& hood = player.equip.emplace_back();
        hood.equip_id = 8001;
        hood.page_info.resize(1);
        hood.page_info[0].slot.resize(1);
        // Refers to the gem by its obj_id, not by its tid. If the two ids differed, the slot would
        // point to no gem in the bag.
        hood.page_info[0].slot[0].gem_obj_id = 1;
        return player;
    }
    void OpenRanking(const std::string& rank) {
        CloseAnnouncements();
        UIManager::Instance()->DisableWindow("UI1stCharge");  // an offer that opens by itself
        Press("m_BtnRank");
        // Waits for the expected rank, as the list arrives from the server after the window has
        // opened.
        ASSERT_TRUE(WaitUntil([&] { return TextAt("UIRank", kMyRank) == rank; }));
    }
    /// The name, stage, skin and first gem of the player in the window.
    std::string ObservedPlayer() {
        EXPECT_TRUE(WaitUntilShown("UIRanKWanjiaXinxi"));
        const engine::Object* window = UIManager::Instance()->GetInterface("UIRanKWanjiaXinxi");
        const engine::Object* figure = window->Find("zhuangbei/m_TransModelRoot");
        // The model is loaded later than the window, and Child(0) below needs it. ASSERT_TRUE
        // cannot be used here, as the method returns a value.
        EXPECT_TRUE(WaitUntil([=] { return figure->ChildCount() > 0; }));
        const engine::Object* gems =
            window->Find("zhuangbei/m_TransEquipArray/piece0/m_TransGemSlotArray");
        return TextAt("UIRanKWanjiaXinxi", "Inf/name/m_TxtPlayerName") + ", " +
               TextAt("UIRanKWanjiaXinxi", "down/jindu/m_TxtJindu") + ", " +
               figure->Child(0)->Name() + ", " +
               (gems->Child(0)->Find("m_ImgNormalLevel")->IsActive() ? "gem" : "none");
    }

    static constexpr char kMyRank[] = "chuangkou/liebiao/ziji/LV/m_TxtPaiming";
};

TEST_F(RankScreensTest, PlayersCanViewEachOthersProfiles) {
    EnterLobby(PlayerAt("Mira", 3, 9002));
    OpenRanking("4");
    PressCell("m_Infinity", 0, "m_BtnObserve");  // the player's own entry
    EXPECT_FALSE(WaitUntilShown("UIRanKWanjiaXinxi", 0.5f));
    // The top place has a cell of its own, outside the list that starts with rank 4.
    PressCell("m_TransC", 0, "m_BtnChakan");
    EXPECT_EQ(ObservedPlayer(), "Player5, 第5关, Keeper, gem");
    Press("UIRanKWanjiaXinxi/m_BtnQuit");
    Press("UIRank/chuangkou/Down/m_BtnClose");
    EXPECT_TRUE(WaitUntil([] { return !IsShown("UIRank") && IsShown("UIHallLevelMain"); }));

    RestartClientAndServer();
    // Logs in as an account from the fixture, whose key equals the player's name. The first cell
    // of the list is again rank 4, which is now somebody else: Mira.
    UIMainContext::AccountID = "Player5";
    EnterLobby();
    OpenRanking("1");
    PressCell("m_Infinity", 0, "m_BtnObserve");
    EXPECT_EQ(ObservedPlayer(), "Mira, 第3关, KeeperStorm, gem");
}

TEST_F(RankScreensTest, StageReachedByAnyPlayerRewardsEveryoneOnce) {
    const auto pearls = [] {
        return PlayerDataMgr::GetDataMgr<BagDataMgr>()->GetBagItemNum(Ids::Items::Pearl);
    };
    constexpr char kReward[] = "m_TransRewardParent/UICommonRewardItem/m_BtnClick";
    int rewards = 0;
    // Adds up the rewards of all five stages, though Mira has won three: Player5 has reached the
    // fifth, and that counts for everyone.
    for (int stage = 1; stage <= 5; ++stage)
        rewards += RowOf<ResLevelDataDescExport>(stage)->iProgressRewardGoodsCnt();
    EnterLobby(PlayerAt("Mira", 3, 9002));
    OpenRanking("4");
    Press("m_BtnJindujiangli");
    ASSERT_TRUE(WaitUntilShown("UIRankJiangli"));
    const int before = pearls();
    ASSERT_TRUE(WaitUntil([] { return engine::Object::FindActive("UIRankJianglitemWidget"); }));
    engine::Object* list = UIManager::Instance()
                               ->GetInterface("UIRankJiangli")
                               ->Find("chuangkou/m_TransLiebiao/Viewport/m_Infinity");
    EXPECT_TRUE(engine::Pointer::Tap(list->Child(0)->Find(kReward)));  // a stage that was never won
    EXPECT_FALSE(WaitUntil([&] { return pearls() > before; }, 0.5f));
    // One tap has to pay the whole sum, not just the reward of the tapped entry.
    EXPECT_TRUE(engine::Pointer::Tap(list->Child(3)->Find(kReward)));
    EXPECT_TRUE(WaitUntil([&] { return pearls() == before + rewards; }));
    CloseAnnouncements();
    // The same tap again must add nothing; the announcements were closed so that it can reach the
    // button.
    EXPECT_TRUE(engine::Pointer::Tap(list->Child(3)->Find(kReward)));
    EXPECT_FALSE(WaitUntil([&] { return pearls() > before + rewards; }, 0.5f));
}

}  // namespace
