/*
 * Drives the login screen against a hand-played server and checks which server is offered, when a
 * login request is sent and what each reply leads to. Most tests begin with RequestLogin(), which
 * leaves the accepted connection in peer with its request already read, and then send a reply or
 * hang up. The chosen server, account and token are shared client state that several tests change
 * directly.
 */
#include "ui/lobby/UILoginMain.h"

#include "engine/device/Application.h"
#include "session/UIBattleContext.h"
#include "session/UIServersListConfig.h"
#include "ui/lobby/LoginScreens.h"
#include "ui/lobby/UISelectServerMain.h"
#include "ui_framework/UIDeviceConfig.h"
#include "ui_framework/UIWindowRegistry.h"

using engine::Pointer;

namespace {

class UILoginMainTest : public LoginScreens {
  protected:
    /// Presses the button, and receives the login request.
    void RequestLogin() {
        PressPlay();
        ASSERT_TRUE(Accept());
        EXPECT_EQ(Receive<proto::C2sLoginReq>().OpenID, "player1");
    }
    // Lets the client run and polls the connection once, so a packet counts as sent if it arrives
    // within this short time.
    bool HasSentMore() {
        engine::Loop::Run(0.2f);
        peer->Update();
        return !peer->GetPacket().empty();
    }
};

TEST_F(UILoginMainTest, OffersLastPlayedServerOrElseTheFirst) {
    UIManager& ui = *UIManager::Instance();
    // No server has the number 999, so the screen falls back to the first one.
    for (const auto& [last, name] : {std::pair(2, "2号港"), {999, "1号港"}}) {
        ui.GetDeviceConfig()->SetDevLastLoginServersID(last);
        ui.ShowWindow("UILoginMain", SceneType::LOBBY);
        EXPECT_EQ(NameOfServer(), name);
    }
}

TEST_F(UILoginMainTest, LogsInOnlyOnTheLastChosenServer) {
    RequestLogin();
    engine::Loop::Run(6);  // the player gives up on the first server
    EXPECT_TRUE(Pointer::Tap("UILoginMain/account/serverRoot/m_BtnServer"));
    ChooseServer(12);
    EXPECT_EQ(NameOfServer(), "12号港");
    // This still goes out on the connection to the first server, since peer is replaced only by
    // the next RequestLogin().
    Send(LoginReply());
    EXPECT_FALSE(IsInLobbyAfter(1)) << "the answer of the first server must be ignored";

    RequestLogin();
    EXPECT_FALSE(HasSentMore());
    Send(LoginReply());
    EXPECT_TRUE(IsInLobbyAfter(1));
    // A successful login stores its server, which is the number that the test above reads back as
    // the last one played.
    EXPECT_EQ(UIManager::Instance()->GetDeviceConfig()->GetDevLastLoginServersID(), 12);
}

TEST_F(UILoginMainTest, ImpatientTapsDoNotRestartLogin) {
    RequestLogin();
    PressPlay();
    EXPECT_FALSE(HasSentMore());
    // The first request is still valid: its reply on the same connection leads to the lobby
    // despite the second tap.
    Send(LoginReply());
    EXPECT_TRUE(IsInLobbyAfter(1));
}

TEST_F(UILoginMainTest, ShowsWhyLoginIsRefusedAndAllowsRetry) {
    // An unknown reason is shown with the suffix _UnConfigedMsg, an empty one as a general
    // message. The last two reasons must also end the application.
    const struct {
        const char *reason, *message;
        bool restarts = false;
    } refusals[] = {
        {"ErrNameBlackword", "tip: 名字中含有不当内容，请换一个"},
        {"ErrNameConflict", "tip: 这个名字已经有人用了，请换一个"},
        {"ErrLoginPunish", "box: 账号已被封停，00天01时01分01秒后可重新登录。"},
        {"ErrAnything", "box: ErrAnything_UnConfigedMsg"},
        {"", "box: 服务器暂时无法处理，请稍后再试。"},
        {"ErrClientVersionOld", "box: 游戏版本过旧，请更新后重新进入。", true},
        {"ErrGpuLimited", "box: 当前设备暂不支持，请更换后再试。", true},
    };
    for (const auto& [reason, message, restarts] : refusals) {
        RequestLogin();
        proto::S2cLoginRsp refusal = Refusal(reason);
        // 3661 seconds are 1 hour, 1 minute and 1 second, shown as 00天01时01分01秒. The other reasons
        // ignore the value.
        refusal.PunishTime = 3661;
        Send(refusal);
        EXPECT_EQ(TakeNextTip(), message);
        EXPECT_EQ(engine::Application::IsQuitting(), restarts) << reason;
        // Clears the quit flag, which would otherwise still be set in the next round.
        engine::Application::Reset();
    }
    EXPECT_TRUE(IsAtLogin());
}

TEST_F(UILoginMainTest, RequestsNewTokenWhenOldOneExpired) {
    RequestLogin();
    Send(Refusal("ErrLoginKeyMismatch"));
    EXPECT_EQ(TakeNextTip(), "box: 登录信息已失效，请重新登录。");
    engine::LoginSdk::GetScript().token = "new";
    // After the mismatch this press asks the SDK for a token and sends no login request; the press
    // in RequestLogin() below does that.
    PressPlay();
    EXPECT_TRUE(WaitUntil([] { return UIMainContext::SDKToken == "new"; }));
    RequestLogin();
}

TEST_F(UILoginMainTest, ReportsUnreachableServer) {
    // Has no address yet, which is reported as maintenance. Each make_shared copies the struct, so
    // the address added later has to be set again.
    ServerNodeInfo nowhere;
    UILoginMain::SetServerNodeInfo(std::make_shared<ServerNodeInfo>(nowhere));
    PressPlay();
    EXPECT_EQ(TakeNextTip(), "tip: 服务器正在维护，请稍后再试");

    nowhere.IpAddr.push_back({"127.0.0.1", listener->Port()});
    UILoginMain::SetServerNodeInfo(std::make_shared<ServerNodeInfo>(nowhere));
    RequestLogin();
    // First the server hangs up after the request, then nothing listens on the port at all; both
    // give the same message.
    peer.reset();
    EXPECT_EQ(TakeNextTip(), "tip: 连接服务器失败，请检查网络后重试");
    listener.reset();
    PressPlay();
    EXPECT_EQ(TakeNextTip(), "tip: 连接服务器失败，请检查网络后重试");

    // Without any server the button opens a window instead of trying to connect.
    UILoginMain::SetServerNodeInfo(nullptr);
    PressPlay();
    EXPECT_TRUE(WaitUntil([] { return IsShown("UIAccLevelUpTips"); }));
}

TEST_F(UILoginMainTest, DelaysLobbyWhileServerKeepsLastBattle) {
    RequestLogin();
    proto::S2cLoginRsp reply = LoginReply();
    reply.InRoom = 1;
    reply.Data.Mutable().battle_group_num = 3;
    Send(reply);
    ASSERT_TRUE(WaitUntil([] { return UIMainContext::bLogin_InRoom == 1; }));
    EXPECT_EQ(UIBattleContext::m_GroupNum, 3);
    // The lobby must open between 4.9 and 5.9 after the reply, not at once.
    EXPECT_FALSE(IsInLobbyAfter(4.9f));
    EXPECT_TRUE(IsInLobbyAfter(1));
}

TEST_F(UILoginMainTest, StaysOutOfLobbyAfterLoginElsewhere) {
    RequestLogin();
    proto::S2cLoginRsp reply = LoginReply();
    // The flag delays the lobby, so the kick arrives before it opens. Waiting for 6 covers the
    // whole delay.
    reply.InRoom = 1;
    Send(reply);
    Send(proto::S2cKickNotify());
    EXPECT_FALSE(IsInLobbyAfter(6));
    EXPECT_EQ(TakeNextTip(), "box: 你的账号已在别处登录。");
}

TEST_F(UILoginMainTest, LogsInAutomaticallyAfterServerChange) {
    UIManager& ui = *UIManager::Instance();
    ui.DisableWindow("UILoginMain");  // the player is elsewhere
    // Opened from this source, the choice of a server logs in without a press on the play button.
    ui.ShowWindow("UISelectServerMain", UISelectServerMain::WindowSource::person);
    ChooseServer(2);
    ASSERT_TRUE(Accept());
    EXPECT_EQ(Receive<proto::C2sLoginReq>().OpenID, "player1");
    EXPECT_EQ(NameOfServer(), "2号港");
    Send(Refusal("ErrAnything"));
    // Removes the message of the refusal before checking that no second attempt follows.
    TakeNextTip();
    engine::Loop::Run(1);
    EXPECT_FALSE(listener->Accept()) << "must log in automatically only once";
}

TEST_F(UILoginMainTest, PlayButtonRequestsAccountWhenNoneIsKnown) {
    UIMainContext::AccountID.clear();
    GameSceneCtrl::Instance()->ChangeScene(SceneType::LOGIN, "login");
    // Waits until the old login scene has gone, then for the new one. The second wait alone could
    // succeed at once on the old scene.
    ASSERT_TRUE(WaitUntil([] { return !IsAtLogin(); }) && WaitUntil(IsAtLogin));
    engine::Loop::Run(0.2f);
    EXPECT_EQ(UIMainContext::AccountID, "") << "only the first start logs in automatically";
    PressPlay();
    EXPECT_TRUE(WaitUntil([] { return UIMainContext::AccountID == "player1"; }));
    // This press obtains the account but does not connect to the game server yet.
    EXPECT_FALSE(listener->Accept());
}

}  // namespace
