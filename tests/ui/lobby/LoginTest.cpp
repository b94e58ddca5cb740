/*
 * Drives the client from the login window into the lobby, with a server in the same process giving
 * the answers. Each turn of waiting steps that server before the client, so no second thread is
 * needed. Faults set on the server make it refuse a login.
 */
#include "standin-server/Server.h"
#include "ui/lobby/LoginScreens.h"

using engine::Pointer;

namespace {

// Must stay the first base of LoginTest: bases are constructed in order, and LoginScreens needs
// the port of a server that already exists.
struct StandIn {
    StandIn() { AddPlayer("somebody", "Otto"); }
    void AddPlayer(const std::string& account, const std::string& name) {
        proto::PlayerData player;
        player.name = name;
        server.accounts.Add(account, player);
    }
    standin::Server server{":memory:"};
};

/// The way into the game, on a server that knows its part.
class LoginTest : public StandIn, public LoginScreens {
  protected:
    LoginTest() : LoginScreens(server.Port()) {}
    void LetClientWork() override {
        server.Step();
        LoginScreens::LetClientWork();
    }
    bool ReachesLobbyAs(const std::string& name) {
        return Until([&] {
            return GameSceneCtrl::Instance()->GetCurrentScene() == SceneType::LOBBY &&
                   UIMainContext::GetPlayerData_Name() == name;
        });
    }
    static void CreateRole(std::string_view name) {
        Node("UILoginCreateRole", "m_InputCreateRole")->Get<engine::InputField>()->SetText(name);
        EXPECT_TRUE(Pointer::Tap("UILoginCreateRole/m_BtnCreateRole"));
    }
};

TEST_F(LoginTest, LeadsNewPlayersOverTheirRoleToTheLobby) {
    EXPECT_TRUE(Pointer::Tap("UILoginMain/account/serverRoot/m_BtnServer"));
    ChooseServer(12);
    PressPlay();
    ASSERT_TRUE(Until([] { return IsShown("UILoginCreateRole"); }));
    // StandIn has given this name to another account, so the window must refuse it and still
    // accept a second name.
    CreateRole("Otto");
    EXPECT_EQ(Told(), "tip: 这个名字已经有人用了");
    CreateRole("Mira");
    EXPECT_TRUE(ReachesLobbyAs("Mira"));
}

TEST_F(LoginTest, LeadsKnownPlayersStraightToTheLobbyUnlessTheyAreRefused) {
    AddPlayer("player1", "Mira");
    server.faults.refusal = "ErrLoginPunish";
    PressPlay();
    EXPECT_EQ(Told(), "box: 账号已被封停，00天01时00分00秒后可重新登录。");
    // Lifts the refusal, so the same account gets in on its next attempt.
    server.faults = {};
    PressPlay();
    EXPECT_TRUE(ReachesLobbyAs("Mira"));
}

}  // namespace
