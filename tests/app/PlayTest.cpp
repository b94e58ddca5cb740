#include "app/PlayingClient.h"
#include "engine/device/Application.h"

namespace {

class PlayTest : public PlayingClient {
  protected:
    static void PressPlay() { Press("UILoginMain/account/m_BtnLogin"); }
    void GetIntoLobby() {
        PressPlay();
        ASSERT_TRUE(Until([] { return IsShown("UILoginCreateRole"); }));
        Press("UILoginCreateRole/m_BtnCreateRole");
        ASSERT_TRUE(Until(IsInLobby)) << Log();
    }
    /// Where the player is a while after he was away for so many seconds.
    bool IsInLobbyAfterAbsence(double seconds) {
        engine::Application::OnFocus().Raise(false);
        engine::Clock::SetRealTime(engine::Clock::RealTime() + seconds);
        engine::Application::OnFocus().Raise(true);
        return !Until([] { return !IsInLobby(); }, 3);
    }
};

TEST_F(PlayTest, ANewPlayerGetsIntoTheLobbyAndBackIntoIt) {
    GetIntoLobby();
    EXPECT_FALSE(UIMainContext::NickName.empty());
    EXPECT_EQ(UIMainContext::playerLevel, 1);
    EXPECT_EQ(UIMainContext::GetMoney(UIMainContext::MoneyType::MONEYTYPE_GOLD), 200);
    const int32_t player = UIMainContext::playerID;

    Begin();
    PressPlay();
    ASSERT_TRUE(Until(IsInLobby)) << Log();
    EXPECT_EQ(UIMainContext::playerID, player);
}

TEST_F(PlayTest, APlayerWhoWasAwayForLongIsLoggedInAgain) {
    GetIntoLobby();
    EXPECT_TRUE(IsInLobbyAfterAbsence(300));
    EXPECT_FALSE(IsInLobbyAfterAbsence(300.1));
    EXPECT_TRUE(Until(IsInLobby)) << Log();
}

TEST_F(PlayTest, ALoginWithoutAnAnswerCanBeTriedAgain) {
    GetIntoLobby();
    Begin();
    const auto isTold = [] { return IsShown("UICommonTips"); };
    for (const standin::Faults& faults : {standin::Faults{.stalls = true}, {.damages = true}}) {
        server.faults = faults;
        PressPlay();
        EXPECT_TRUE(Until(isTold));
        UIManager::Instance()->DisableWindow("UICommonTips");
    }
    server.faults = {.babbles = true};
    for (server.faults.cutAt = 0; IsAtLogin(); ++*server.faults.cutAt) {
        PressPlay();
        ASSERT_TRUE(Until([&] { return isTold() || IsInLobby(); })) << *server.faults.cutAt;
        UIManager::Instance()->DisableWindow("UICommonTips");
    }
    EXPECT_TRUE(Until(IsInLobby)) << Log();
}

}  // namespace
