#include "app/PlayingClient.h"
#include "player/BagDataMgr.h"
#include "tables/Ids.h"
#include "ui/lobby/ranks/UIRankJiangli.h"

namespace {

class RankScreensTest : public PlayingClient {
  protected:
    RankScreensTest() {
        for (int stage = 2; stage <= 5; ++stage) AddPlayer("Player" + std::to_string(stage), stage);
        EnterLobby(PlayerAt("Mira", 3));
        CloseAnnouncements();
        UIManager::Instance()->DisableWindow("UI1stCharge");  // an offer, which comes by itself
    }
    static proto::PlayerData PlayerAt(const std::string& name, int stage) {
        proto::PlayerData player;
        player.name = name;
        player.page_skin = {9001, 9002, 9001};
        proto::all_level_info& stages = player.game_level.emplace_back();
        stages.stage_type = 1;
        stages.unlock_max_level_id = stage + 1;
        for (int i = 1; i <= stage; ++i) {
            proto::level_info& won = stages.level_info.emplace_back();
            won.cur_level_id = i;
            won.starts_num = 1;
        }
        return player;
    }
    void AddPlayer(const std::string& name, int stage) {
        proto::PlayerData player = PlayerAt(name, stage);
        server.accounts.Add(name, player);
    }
    static std::string TextAt(const char* name) {
        const engine::Object* label = engine::Object::FindActive(name);
        return label ? label->Get<engine::Text>()->GetText() : "";
    }
    void Open() {
        Press("m_BtnRank");
        ASSERT_TRUE(Until([] { return TextAt("m_TxtPaiming") == "4"; })) << TextAt("m_TxtPaiming");
    }
};

TEST_F(RankScreensTest, OthersCanBeLookedAtButNotThePlayerHimself) {
    Open();
    EXPECT_EQ(TextAt("m_TxtMingZi"), "Mira");
    PressCell("m_Infinity", 0, "m_BtnObserve");
    EXPECT_FALSE(Until([] { return IsShown("UIRanKWanjiaXinxi"); }, 0.5f));
    PressCell("m_TransC", 0, "m_BtnChakan");
    ASSERT_TRUE(Until([] { return IsShown("UIRanKWanjiaXinxi"); }));
    const auto* name = UIManager::Instance()
                           ->GetInterface("UIRanKWanjiaXinxi")
                           ->Find("Inf/name/m_TxtPlayerName")
                           ->Get<engine::Text>();
    EXPECT_TRUE(Until([&] { return name->GetText() == "Player5"; })) << name->GetText();
    Press("UIRanKWanjiaXinxi/m_BtnQuit");
    Press("UIRank/chuangkou/Down/m_BtnClose");
    EXPECT_TRUE(Until([] { return !IsShown("UIRank") && IsShown("UIHallLevelMain"); }));
}

TEST_F(RankScreensTest, EverybodyIsRewardedOnceForWhatOneHasReached) {
    const auto pearls = [] {
        return PlayerDataMgr::GetDataMgr<BagDataMgr>()->GetBagItemNum(Ids::Items::Pearl);
    };
    Open();
    Press("m_BtnJindujiangli");
    ASSERT_TRUE(Until([] { return IsShown("UIRankJiangli"); }));
    const int before = pearls();
    const auto& ranks = *PlayerDataMgr::GetDataMgr<RankDataMgr>();
    ASSERT_TRUE(Until([&] { return ranks.IsVisiableRedPoint(); }));
    PlayerDataMgr::GetDataMgr<RankDataMgr>()->ReqProgressReward();
    EXPECT_TRUE(Until([&] { return !ranks.IsVisiableRedPoint(); }));
    EXPECT_EQ(pearls(), before + 10 + 20 + 30 + 40 + 50);
}

}  // namespace
