/*
 * Plays both ends of role creation: taps and typed text drive the client, while the tests accept
 * its connections, read its requests and choose the replies. The fixture starts on the role
 * screen, because its constructor logs in and lets the server refuse an unknown player. Creating a
 * role opens another connection, so a test must accept that one before it can receive the request
 * or answer it.
 */
#include "ui/lobby/UILoginCreateRole.h"

#include "net/LogicNetMgr.h"
#include "net/NetMgr.h"
#include "net_messages/Stage.h"
#include "platform/SDKMgr.h"
#include "ui/lobby/LoginScreens.h"
#include "ui/lobby/UILoginMain.h"

using engine::Input;
using engine::Pointer;

namespace {

/// The server does not know the player yet.
class UILoginCreateRoleTest : public LoginScreens {
  protected:
    static constexpr const char* kScreen = "UILoginCreateRole";

    UILoginCreateRoleTest() { LogInWithoutRole(); }
    // Needs the login screen in front. The refusal ErrPlayerNotExist is what makes the client open
    // the role screen.
    void LogInWithoutRole() {
        PressPlay();
        EXPECT_TRUE(Accept());
        Receive<proto::C2sLoginReq>();
        Send(Refusal("ErrPlayerNotExist"));
        EXPECT_TRUE(WaitUntil([] { return IsShown(kScreen); }));
    }
    // Waits for both conditions, since the login screen may appear before the role screen has
    // gone.
    void ReturnToLogin() {
        EXPECT_TRUE(Pointer::Tap("UILoginCreateRole/m_BtnQuit"));
        ASSERT_TRUE(WaitUntil([] { return IsShown("UILoginMain") && !IsShown(kScreen); }));
    }
    static std::string Name() {
        return Node(kScreen, "m_InputCreateRole")->Get<engine::InputField>()->GetText();
    }
    static void Type(const char* name) {
        EXPECT_TRUE(Pointer::Tap("UILoginCreateRole/m_InputCreateRole"));
        // Clears up to 30 characters, key press and release each, so that a name typed earlier
        // does not stay in front of the new one.
        for (int i = 0; i < 30; ++i) {
            Input::FeedKey(engine::KeyCode::Backspace, true);
            Input::FeedKey(engine::KeyCode::Backspace, false);
        }
        engine::Loop::Run(3);
        Input::FeedText(name);
        engine::Loop::Run(0.1f);
    }
    static void PressCreate() { EXPECT_TRUE(Pointer::Tap("UILoginCreateRole/m_BtnCreateRole")); }
    // Leaves the request unanswered, so the caller decides whether the server accepts, refuses or
    // hangs up. It compares with the name in the field at that time, so the field must not change
    // in between.
    void RequestRole() {
        PressCreate();
        ASSERT_TRUE(Accept());
        const auto request = Receive<proto::C2sCreatePlayerReq>();
        EXPECT_EQ(request.OpenID, "player1");
        EXPECT_EQ(request.Name, Name());
    }
};

TEST_F(UILoginCreateRoleTest, NewRoleStartsFirstStageOrElseEntersLobby) {
    const std::string offered = Name();
    EXPECT_NE(offered, "");
    // Taps again until the name differs, so drawing the same name twice does not fail the test.
    EXPECT_TRUE(WaitUntil([&] {
        Pointer::Tap("UILoginCreateRole/randomRole/m_BtnRandomRole");
        return Name() != offered;
    }));
    Type("Mira");
    EXPECT_EQ(Name(), "Mira");
    RequestRole();
    Send(LoginReply());
    // The client asks for the first stage by itself once the role exists; no tap is needed.
    const auto request = Receive<proto::C2sZelvoStartGameReq>();
    EXPECT_EQ(request.level_id, 1);
    EXPECT_EQ(request.stage_type, 1);
    // The role screen is still up while the stage request is pending, so this tap could start a
    // second login.
    PressCreate();
    engine::Loop::Run(0.3f);
    EXPECT_FALSE(listener->Accept()) << "a double tap must not log in twice";
    Send(proto::S2cZelvoStartGameRsp());  // refused
    EXPECT_TRUE(IsInLobbyAfter(6));
}

TEST_F(UILoginCreateRoleTest, TypingReplacesSuggestedNameAndQuitReturnsToLogin) {
    ASSERT_NE(Name(), "");
    EXPECT_TRUE(Pointer::Tap("UILoginCreateRole/m_InputCreateRole"));
    // Typed straight after the tap, without the Backspace keys of Type(), to show that the
    // suggestion is replaced and not extended.
    Input::FeedText("Ole");
    engine::Loop::Run(0.1f);
    EXPECT_EQ(Name(), "Ole");

    RequestRole();
    Send(LoginReply());
    Receive<proto::C2sZelvoStartGameReq>();
    // Quits while the stage request is unanswered. The later wait shows that the pending start
    // does not bring the player into the lobby after all.
    EXPECT_TRUE(Pointer::Tap("UILoginCreateRole/m_BtnQuit"));
    EXPECT_TRUE(WaitUntil([] { return IsShown("UILoginMain") && !IsShown(kScreen); }));
    EXPECT_FALSE(IsInLobbyAfter(6)) << "the connection is closed";
}

TEST_F(UILoginCreateRoleTest, QuitReturnsToTheServerWithARoleOrElseKeepsTheLastChosen) {
    // Leaves the role screen, picks the given server, is refused there for want of a role, quits
    // again and returns the server that the login screen then offers.
    const auto serverAfterLookAt = [this](int server) {
        ReturnToLogin();
        engine::Loop::Run(6);  // a spinner may cover the buttons
        EXPECT_TRUE(Pointer::Tap("UILoginMain/account/serverRoot/m_BtnServer"));
        ChooseServer(server);
        LogInWithoutRole();
        ReturnToLogin();
        return NameOfServer();
    };
    // No server has a role yet, so the last choice, 2, is kept.
    EXPECT_EQ(serverAfterLookAt(2), "2号港");
    LogInWithoutRole();
    RequestRole();
    Send(LoginReply());
    Receive<proto::C2sZelvoStartGameReq>();
    // Server 2 now has a role, so quitting on server 12 goes back to 2 instead of keeping 12.
    EXPECT_EQ(serverAfterLookAt(12), "2号港");
}

TEST_F(UILoginCreateRoleTest, DoubleTapOnLoginCreatesNoRole) {
    ReturnToLogin();
    // With this duration, a tap that quickly follows another may be ignored, which the checks on
    // the create button below depend on.
    UITap::ignoreDuration = 0.5f;
    PressPlay();
    ASSERT_TRUE(Accept());
    Receive<proto::C2sLoginReq>();
    // Slows loading down, which leaves time for a second tap on the login button between the
    // refusal and the new screen.
    engine::Assets::SetDelay(3);  // frames
    Send(Refusal("ErrPlayerNotExist"));
    const LogicNetMgr& session = *NetMgr::Instance()->GetLogicNetMgr();
    const auto isClosed = [&] {
        return session.GetLogicNetConnectStatus() == LogicNetConnectStatus::NONE;
    };
    ASSERT_TRUE(WaitUntil(isClosed));
    PressPlay();
    // The second tap has started another connection, which the role screen must close when it
    // appears.
    EXPECT_FALSE(isClosed());
    ASSERT_TRUE(WaitUntil([] { return IsShown(kScreen); }));
    EXPECT_TRUE(isClosed()) << "the new screen creates a role once connected";
    // Takes the connection of the second login tap out of the queue; otherwise the check below
    // would mistake it for one made by the create button.
    ASSERT_TRUE(Accept());
    PressCreate();
    engine::Loop::Run(0.3f);
    EXPECT_FALSE(listener->Accept());
    // Together with the 0.3 above this makes 0.6, more than the 0.5 during which taps are ignored,
    // so the next press counts.
    engine::Loop::Run(0.3f);
    RequestRole();
}

TEST_F(UILoginCreateRoleTest, StaysClosedWhenServerOrAccountChangesWhileItLoads) {
    ReturnToLogin();
    // Keeps the screen loading long enough for the change to happen in the meantime.
    engine::Assets::SetDelay(20);  // frames
    void (*const changes[])() = {
        [] { UILoginMain::SetServerNodeInfo(UILoginMain::ServerNodeInfo()); },
        [] { SDKMgr::Inst().onLogout(); }};
    for (const auto change : changes) {
        PressPlay();
        ASSERT_TRUE(Accept());
        Receive<proto::C2sLoginReq>();
        Send(Refusal("ErrPlayerNotExist"));
        // The window counts as visible here while it is still loading, so this wait ends before
        // IsShown() would be true.
        ASSERT_TRUE(WaitUntil([] { return UIManager::Instance()->IsWindowVisable(kScreen); }));
        change();
        // Gives the load time to finish; a screen that ignored the change would show up by then.
        engine::Loop::Run(1);
        EXPECT_TRUE(IsShown("UILoginMain"));
        EXPECT_FALSE(IsShown(kScreen));
    }
}

TEST_F(UILoginCreateRoleTest, ClosesTheListOfServers) {
    ReturnToLogin();
    PressPlay();
    // Opens the list while the login is unanswered, so that the refusal arrives with the list in
    // front.
    EXPECT_TRUE(Pointer::Tap("UILoginMain/account/serverRoot/m_BtnServer"));
    ASSERT_TRUE(Accept());
    Receive<proto::C2sLoginReq>();
    Send(Refusal("ErrPlayerNotExist"));
    ASSERT_TRUE(WaitUntil([] { return IsShown(kScreen); }));
    EXPECT_FALSE(IsShown("UISelectServerMain")) << "the role would still be on the first server";
}

TEST_F(UILoginCreateRoleTest, RoleGetsTheConfirmedNameIfAnotherIsTypedWhileConnecting) {
    NetMgr& net = *NetMgr::Instance();
    net.ConnectLogicServers("localhost", net.GetLogicGatewayPort());  // a name takes longer
    net.CloseLogicConnect();
    Type("Mira");
    PressCreate();
    // Changes the field after the press but before the connection is accepted. The request must
    // carry the name from the moment of the press.
    Node(kScreen, "m_InputCreateRole")->Get<engine::InputField>()->SetText("O");
    ASSERT_TRUE(Accept());
    EXPECT_EQ(Receive<proto::C2sCreatePlayerReq>().Name, "Mira");
}

TEST_F(UILoginCreateRoleTest, DelaysLobbyWhileServerKeepsLastBattle) {
    RequestRole();
    proto::S2cLoginRsp reply = LoginReply();
    // Both flags tell the client that a battle is still kept for this player.
    reply.InRoom = reply.ReConnect = 1;
    Send(reply);
    // Together the two checks place the entry between 4.9 and 5.9 after the reply.
    EXPECT_FALSE(IsInLobbyAfter(4.9f));
    EXPECT_TRUE(IsInLobbyAfter(1));
}

TEST_F(UILoginCreateRoleTest, ShowsWhyRoleIsRefusedAndAllowsRetry) {
    Type("a/b");
    PressCreate();
    EXPECT_EQ(TakeNextTip(), "tip: 名字中不能有空格、特殊字符或敏感词");
    // The slash is refused by the client itself, so no connection is made for this name.
    EXPECT_FALSE(listener->Accept());

    const struct {
        const char *reason, *message;
    } refusals[] = {
        {"ErrNameBlackword", "tip: 名字中不能有空格、特殊字符或敏感词"},
        {"ErrIncludeSpace", "tip: 名字中不能有空格、特殊字符或敏感词"},
        {"ErrNameConflict", "tip: 这个名字已经有人用了，请换一个"},
        {"ErrClientVersionOld", "box: 游戏版本过旧，请更新后重新进入。"},
        {"ErrGpuLimited", "box: 当前设备暂不支持，请更换后再试。"},
    };
    Type("Mira");
    for (const auto& [reason, message] : refusals) {
        // Each round needs a fresh connection and a working create button, which proves that the
        // previous refusal left the screen usable.
        RequestRole();
        Send(Refusal(reason));
        EXPECT_EQ(TakeNextTip(), message);
    }
    RequestRole();
    // Hangs up on the server's side while the request is unanswered.
    peer.reset();
    EXPECT_EQ(TakeNextTip(), "tip: 连接服务器失败，请检查网络后重试");
    EXPECT_TRUE(IsShown(kScreen));
}

TEST_F(UILoginCreateRoleTest, ReturnsToLoginWhenTokenIsRejected) {
    RequestRole();
    // The login SDK hands out this token from now on, so finding it in SDKToken below proves that
    // a new SDK login took place.
    engine::LoginSdk::GetScript().token = "new";
    Send(Refusal("ErrLoginKeyMismatch"));
    EXPECT_EQ(TakeNextTip(), "box: 登录信息已失效，请重新登录。");
    EXPECT_TRUE(WaitUntil(IsAtLogin));
    PressPlay();
    EXPECT_TRUE(WaitUntil([] { return UIMainContext::SDKToken == "new"; }));
}

TEST_F(UILoginCreateRoleTest, KeepsTheTypedNameWhileThePlayerIsAway) {
    Type("Mira");
    engine::Application::OnFocus().Raise(false);
    // Moves the clock instead of waiting. The lobby reloads after 300.1 in UIMainEnterTest,
    // whereas this screen must stay and keep its text after 400.
    engine::Clock::SetRealTime(engine::Clock::RealTime() + 400);
    engine::Application::OnFocus().Raise(true);
    engine::Loop::Run(3);
    ASSERT_TRUE(IsShown(kScreen));
    EXPECT_EQ(Name(), "Mira");
}

}  // namespace
