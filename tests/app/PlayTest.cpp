/*
 * Plays through login, absence, logout and lost connections with a client and a server that the
 * test steps itself. Most tests first get into the lobby, then disturb the session and wait for
 * the screen that should follow. Long absences take no time, as the tests move the engine's clock
 * instead of waiting. Checks that something does not happen wait a few seconds of game time for it
 * and expect that wait to fail.
 */
#include "app/PlayingClient.h"
#include "engine/device/Application.h"
#include "engine/device/Screen.h"
#include "engine/drawing/DirtyTiles.h"
#include "net/LogicNetMgr.h"
#include "net/NetMgr.h"
#include "platform/SDKMgr.h"
#include "session/LogicCoreBehavior.h"
#include "tables/growth/Economy.h"
#include "ui_framework/UIWindowRegistry.h"

namespace {

// The base class has already brought the client to the login screen, so UIMainContext::AccountID
// is known when a test begins.
class PlayTest : public PlayingClient {
  protected:
    static void PressPlay() { Press("UILoginMain/account/m_BtnLogin"); }
    /// Logs in as a returning player: new players go straight into their first stage.
    void GetIntoLobby() {
        proto::PlayerData player;
        player.name = "Mira";
        // Must be added before the login, or the server would treat the player as new.
        server.accounts.Add(UIMainContext::AccountID, player);
        PressPlay();
        ASSERT_TRUE(WaitUntil(IsInLobby));
    }
    /// True when the player is still in the lobby a while after an absence of `seconds`.
    bool IsInLobbyAfterAbsence(double seconds) {
        ComeBackAfter(seconds);
        // Staying in the lobby uses up all 3 seconds, while leaving it ends the wait at once.
        return !WaitUntil([] { return !IsInLobby(); }, 3);
    }
};

TEST_F(PlayTest, RestartedClientReturnsToTheLobbyAsTheSamePlayer) {
    GetIntoLobby();
    EXPECT_FALSE(UIMainContext::NickName.empty());
    EXPECT_EQ(UIMainContext::playerLevel, 1);
    EXPECT_EQ(UIMainContext::GetMoney(UIMainContext::MoneyType::MONEYTYPE_GOLD), 200);
    const int32_t player = UIMainContext::playerID;

    // Restarts the client alone; the server runs on and still knows the player.
    Begin();
    PressPlay();
    ASSERT_TRUE(WaitUntil(IsInLobby));
    EXPECT_EQ(UIMainContext::playerID, player);
}

TEST_F(PlayTest, LogsInAgainAfterMoreThanFiveMinutesAway) {
    GetIntoLobby();
    // The limit itself still counts as a short absence: 300 seconds keep the lobby and 300.1 do
    // not.
    EXPECT_TRUE(IsInLobbyAfterAbsence(300));
    EXPECT_FALSE(IsInLobbyAfterAbsence(300.1));
    EXPECT_TRUE(WaitUntil(IsInLobby));
    NetMgr::Instance()->GetLogicNetMgr()->DisconnectWithMessage("somebody logged in elsewhere");
    // 400 seconds are over the limit, but after this kind of disconnection the client must not log
    // in by itself.
    EXPECT_TRUE(IsInLobbyAfterAbsence(400)) << "it would end the game on another device";
}

TEST_F(PlayTest, LogoutReturnsToTheLoginScreen) {
    GetIntoLobby();
    // No frame runs between this return, which calls for a new login, and the logout. The logout
    // must win.
    ComeBackAfter(400);
    SDKMgr::Inst().onLogout();
    EXPECT_TRUE(WaitUntil(IsAtLogin));
    EXPECT_EQ(UIMainContext::AccountID, "");
    // After a logout the first press only brings back an account, and the second one logs in with
    // it.
    PressPlay();
    ASSERT_TRUE(WaitUntil([] { return !UIMainContext::AccountID.empty(); }));
    PressPlay();
    ASSERT_TRUE(WaitUntil(IsInLobby));
    EXPECT_FALSE(WaitUntil([] { return !IsInLobby(); }, 2)) << "logged in a second time";
}

TEST_F(PlayTest, ShowsWhyThePlayerIsWaiting) {
    GetIntoLobby();
    ASSERT_TRUE(WaitUntil([] { return IsShown("UIMainEnter") && !IsShown("UICommonLoading"); }));
    NetMgr::Instance()->ProcessLogicSocketError(0);
    // Gives an empty text when the window is closed, so one function serves to wait for its
    // opening and its end.
    const auto waitText = [] {
        const auto tips = UIManager::Instance()->GetUIWindow("UIWaitTips");
        return tips ? tips->Owner()->Find("m_TxtWhat")->Get<engine::Text>()->GetText() : "";
    };
    EXPECT_TRUE(WaitUntil([&] { return !waitText().empty(); }, 1));
    engine::Clock::SetRealTime(engine::Clock::RealTime() + 5);
    EXPECT_TRUE(WaitUntil([&] { return waitText().empty(); })) << "the connection is back";
    EXPECT_TRUE(IsInLobby());
}

TEST_F(PlayTest, DoesNotRedrawTheSceneBehindADialog) {
    EnterLobby();
    engine::DirtyTiles dirtyTiles;
    const auto countRedraws = [&] {  // out of ten
        const auto isNew = [&] {
            const auto& areas = dirtyTiles.Find(engine::CurrentDrawList(), engine::Screen::Width(),
                                                engine::Screen::Height());
            // Areas without width do not count as a change.
            return std::ranges::any_of(areas, [](auto& area) { return area.left < area.right; });
        };
        // The result is dropped: this call only gives the following ones a picture to compare
        // with.
        isNew();
        int count = 0;
        for (int picture = 0; picture < 10; ++picture) {
            Wait(0.1f);
            count += isNew();
        }
        return count;
    };
    EXPECT_EQ(countRedraws(), 10) << "the harbour is animated";
    UIManager::Instance()->ShowWindow("UIMailMain");
    // The opening window changes the picture too, so it gets a second before the count.
    Wait(1);
    EXPECT_EQ(countRedraws(), 0);
}

TEST_F(PlayTest, TimeAwayResetsSoonAfterThePlayerReturns) {
    const auto root = LogicCoreBehavior::instance;
    EXPECT_EQ(root->GetTimeAway(), 0);
    // Called for the absence and the 3 seconds of frames after it; the answer does not matter
    // here.
    IsInLobbyAfterAbsence(200);
    EXPECT_EQ(root->GetTimeAway(), 200);
    engine::Clock::SetRealTime(engine::Clock::RealTime() + 60);
    EXPECT_EQ(root->GetTimeAway(), 0);
    // The focus is not given back this time: the time away must already grow during the absence.
    engine::Application::OnFocus().Raise(false);
    engine::Clock::SetRealTime(engine::Clock::RealTime() + 70);
    EXPECT_EQ(root->GetTimeAway(), 70);
}

TEST_F(PlayTest, LoginCanBeRetriedAfterAMissingOrDamagedAnswer) {
    GetIntoLobby();
    Begin();
    const auto isTipShown = [] { return IsShown("UICommonTips"); };
    for (const standin::SimulatedFaults& faults :
         {standin::SimulatedFaults{.stalls = true}, {.damages = true}}) {
        server.faults = faults;
        PressPlay();
        EXPECT_TRUE(WaitUntil(isTipShown));
        // Otherwise the old tip would satisfy the wait of the next round.
        UIManager::Instance()->DisableWindow("UICommonTips");
    }
    server.faults = {.sendsUnknownMessage = true};
    // Cuts the answer one position later on each attempt. Every cut must lead to a tip or into the
    // lobby, never to endless waiting, and the loop ends with the first login that succeeds.
    for (server.faults.cutAt = 0; IsAtLogin(); ++*server.faults.cutAt) {
        PressPlay();
        ASSERT_TRUE(WaitUntil([&] { return isTipShown() || IsInLobby(); })) << *server.faults.cutAt;
        UIManager::Instance()->DisableWindow("UICommonTips");
    }
    EXPECT_TRUE(WaitUntil(IsInLobby));
}

}  // namespace
