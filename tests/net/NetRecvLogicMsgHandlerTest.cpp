/*
 * Feeds server messages to the client and checks dispatch to listeners, stored player data, error
 * boxes and the reaction to a kick. Deliver takes whole messages, OnMessage takes raw bytes where
 * a test needs broken ones, and the kick travels over a real connection. Results are read from the
 * static state of UIMainContext and AppSettings, from the log and from the UI. TakeUIMessages and
 * Box consume what they return, so each check covers only what has happened since the previous
 * one.
 */
#include "net/NetRecvLogicMsgHandler.h"

#include <gmock/gmock.h>

#include "net/ServedClient.h"
#include "net_messages/Account.h"
#include "net_messages/Heroes.h"
#include "net_messages/Social.h"
#include "session/AppSettings.h"
#include "session/UIUserConfig.h"
#include "ui_framework/UIWindowRegistry.h"
#include "ui_framework/dialogs/UIMessageBox.h"

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::SizeIs;

namespace {

using MoneyType = UIMainContext::MoneyType;

struct NetRecvLogicMsgHandlerTest : testing::Test, ServedClient {
    // Bases are constructed before members, so the client already exists when this reference is
    // bound.
    NetRecvLogicMsgHandler& handler = *net.GetNetRecvLogicMsgHandler();

    /// The text of the message box, if one has opened since the last call.
    std::string Box() {
        // Visibility is tested first, so a closed window gives an empty text without its parameter
        // being read. The parameter is copied before the box is hidden, and hiding it makes a
        // second call return an empty text.
        if (!scene.ui.IsWindowVisable("UIMessageBox")) return {};
        const auto box = std::any_cast<UIMessageBox::InputParam>(scene.ui.GetParam("UIMessageBox"));
        UIMessageBox::Hide();
        return box.content;
    }
};

TEST_F(NetRecvLogicMsgHandlerTest, DeliversEachMessageToItsSingleListener) {
    // The two callbacks cover both accepted signatures: a shared pointer, which the listener may
    // keep, and a plain reference.
    struct Manager {
        void OnName(const std::shared_ptr<proto::S2cChangeGroupNameRsp>& rsp) {
            received.push_back(rsp);
        }
        void OnReset(const proto::S2cDailyResetNotify&) { ++resets; }
        std::vector<std::shared_ptr<proto::S2cChangeGroupNameRsp>> received;
        int resets = 0;
    } manager, other;
    handler.AddListener<&Manager::OnName>(&manager);
    handler.AddListener<&Manager::OnReset>(&manager);
    // The second registration for the same message is refused with a log entry and the first one
    // stays, which is why other.resets is still 0 at the end.
    handler.AddListener<&Manager::OnReset>(&other);
    EXPECT_THAT(log.Text(), HasSubstr("S2cDailyResetNotify has a listener already"));

    proto::S2cChangeGroupNameRsp name;
    // The same object is sent twice with different texts. Since the manager keeps the pointers,
    // this also shows that each delivery creates its own message and does not overwrite the
    // earlier one.
    for (const char* reason : {"first", "second"}) {
        name.reason = reason;
        Deliver(name);
    }
    ASSERT_THAT(manager.received, SizeIs(2));
    EXPECT_EQ(manager.received[0]->reason, "first");
    EXPECT_EQ(manager.received[1]->reason, "second");
    Deliver(proto::S2cDailyResetNotify());
    EXPECT_EQ(manager.resets, 1);
    EXPECT_EQ(other.resets, 0);

    Deliver(proto::S2cMaintainNotify());  // has no listener
    // These bytes do not decode as the message. The listener must not be called with a half-filled
    // object, so the count stays at 2 and only the log changes.
    handler.OnMessage(proto::S2cChangeGroupNameRsp::Info.id, "\x12\x7F");
    EXPECT_THAT(manager.received, SizeIs(2));
    EXPECT_THAT(log.Text(), HasSubstr("damaged S2cChangeGroupNameRsp"));
}

TEST_F(NetRecvLogicMsgHandlerTest, StoresPlayerDataAfterLogin) {
    proto::S2cLoginRsp reply = LoginReply();
    proto::PlayerData& player = reply.Data.Mutable();
    player.level = 12;
    player.server_time = 1000;
    // The amount is derived from the kind, so a mix-up would show: kind 1 holds 101 and kind 20
    // holds 120. Kinds -1 and 21 are not read back; the login just has to succeed with them in the
    // wallet.
    for (const int kind : {-1, 1, 20, 21}) {
        proto::MoneyData& money = player.wallet.emplace_back();
        money.money_type = kind;
        money.num = 100 + kind;
    }
    player.settings.Mutable().has_init = AppSettings::m_CurVersion;
    player.settings.Mutable().zoom = 150;
    UIMainContext::serverNodeInfo = nullptr;  // test logins do not choose one
    Deliver(reply);

    EXPECT_THAT(TakeUIMessages(), ElementsAre("102"));
    EXPECT_EQ(UIMainContext::GetPlayerID(), 7);
    EXPECT_EQ(UIMainContext::GetPlayerData_Name(), "Mira");
    EXPECT_EQ(UIMainContext::GetPlayerLevel(), 12);
    // Server time continues from the login value with the client's clock: 1000 + 30 = 1030.
    AdvanceClock(30);
    EXPECT_EQ(UIMainContext::GetServerTime(), 1030);
    EXPECT_EQ(UIMainContext::GetMoney(static_cast<MoneyType>(1)), 101);
    EXPECT_EQ(UIMainContext::GetMoney(static_cast<MoneyType>(20)), 120);
    EXPECT_EQ(AppSettings::GetServerSetting().zoom, 150);
}

TEST_F(NetRecvLogicMsgHandlerTest, NewPlayerCanCreateARoleAndGetsOwnSettings) {
    proto::S2cLoginRsp rsp;
    // A missing role raises the same UI message as a successful login, but leaves the player ID at
    // 0 and the connection not logged in.
    rsp.RetCode = 5;
    rsp.reason = "ErrPlayerNotExist";
    Deliver(rsp);
    EXPECT_THAT(TakeUIMessages(), ElementsAre("102"));
    EXPECT_EQ(UIMainContext::GetPlayerID(), 0);
    EXPECT_FALSE(net.GetLogicNetMgr()->IsLogiceNetLoginSucc());

    rsp = LoginReply();
    // With this flag the login is announced as "103" instead of "102".
    rsp.ReConnect = 1;
    Deliver(rsp);
    UIUserConfig& settings = *scene.ui.GetUserConfig();
    // Set between two logins of the same player, so the last check fails if the second login
    // resets or reloads the settings.
    settings.SetGuideStep(3);
    Deliver(rsp);  // the same player reconnects
    EXPECT_THAT(TakeUIMessages(), ElementsAre("103", "103"));
    // The folder "7" in the path below is the playerID from LoginReply, so the settings are stored
    // per player.
    settings.SaveConfig();
    EXPECT_TRUE(
        engine::Files::Exists(engine::Files::PersistentFolder() + "/config/7/UserConfig.ini"));
    EXPECT_EQ(settings.GetGuideStep(3), 1);
}

TEST_F(NetRecvLogicMsgHandlerTest, ShowsLoginErrorsNotHandledByALoginScreen) {
    // An empty message means that no box may open, because the screen deals with the reason
    // itself. The same screen can do both: UILoginCreateRole keeps ErrNameConflict to itself, but
    // leaves ErrLoginKeyMismatch to the box.
    struct {
        const char *screen, *reason, *message;
    } const refusals[] = {
        {"UILoginMain", "ErrLoginPunish", ""},
        {"UILoginMain", "ErrAnything", ""},
        {"UILoginCreateRole", "ErrNameConflict", ""},
        {"UILoginCreateRole", "ErrLoginKeyMismatch", "ErrLoginKeyMismatch"},
        {"", "ErrLoginKeyMismatch", "ErrLoginKeyMismatch"},
        {"", "ErrAnything", "ErrAnything"},
    };
    for (const auto& [screen, reason, message] : refusals) {
        scene.ui.ShowWindow(screen);
        proto::S2cLoginRsp rsp;
        rsp.RetCode = 1;
        rsp.reason = reason;
        Deliver(rsp);
        EXPECT_THAT(TakeUIMessages(), ElementsAre("104"));
        const std::string box = Box();
        // Only the start is compared, so the box may add more text after the reason.
        EXPECT_TRUE(*message ? box.starts_with(message) : box.empty())
            << screen << " " << reason << ": " << box;
        // Removes the screen, so that the next row is not influenced by it.
        scene.ui.DestroyWindow(screen);
    }
    // A successful login without player data counts as an error.
    std::string data;
    // Deliver would encode a complete message, so the encoding is cut to two bytes here and handed
    // to the handler directly.
    proto::Encode(proto::S2cLoginRsp(), data);
    handler.OnMessage(proto::S2cLoginRsp::Info.id, data.substr(0, 2));
    EXPECT_THAT(TakeUIMessages(), ElementsAre("104"));
    EXPECT_FALSE(net.GetLogicNetMgr()->IsLogiceNetLoginSucc());

    // In the lobby a missing role is an error: the server has lost the role of the player.
    Deliver(LoginReply());
    // Discards a box left by the steps before, so the last check can only see the one for the lost
    // role.
    Box();
    proto::S2cLoginRsp lost;
    lost.RetCode = lost.ReConnect = 1;
    lost.reason = "ErrPlayerNotExist";
    Deliver(lost);
    // "102" comes from the successful login and "104" from the refusal. Before any login, the same
    // reason gave "102" in the test for new players.
    EXPECT_THAT(TakeUIMessages(), ElementsAre("102", "104"));
    EXPECT_THAT(Box(), HasSubstr("ErrPlayerNotExist"));
}

TEST_F(NetRecvLogicMsgHandlerTest, DisconnectsWhenThePlayerLogsInElsewhere) {
    ASSERT_TRUE(LogIn());
    Send(proto::S2cKickNotify());
    EXPECT_TRUE(WaitUntil([this] { return scene.ui.IsWindowVisable("UIMessageBox"); }));
    // Gives the client time in which it could try to reconnect. It has to stay disconnected, and
    // without any UI message, or the two devices would keep throwing each other out.
    AdvanceClock(5);
    net.OnFixedUpdate();
    EXPECT_EQ(net.GetLogicNetMgr()->GetLogicNetConnectStatus(), LogicNetConnectStatus::NONE);
    EXPECT_THAT(TakeUIMessages(), IsEmpty());

    scene.ui.DestroyAllWindows();  // as a scene change does
    // The kick notice has been destroyed unanswered and another box is open. The next update must
    // leave that box alone.
    UIMessageBox::Show("Another question", MessageBoxType::MESSAGEBOXTYPE_FULL);
    net.OnFixedUpdate();
    // Reading the box also closes it, which clears the way for the following update to show the
    // kick notice again.
    EXPECT_EQ(Box(), "Another question");
    net.OnFixedUpdate();
    EXPECT_TRUE(scene.ui.IsWindowVisable("UIMessageBox")) << "the player has not answered yet";

    UIMessageBox::Hide();
    // Starting a new connection makes the client forget the kick, so the update after it shows
    // nothing.
    net.ConnectLogicServers("127.0.0.1", listener->Port());
    net.OnFixedUpdate();
    EXPECT_FALSE(scene.ui.IsWindowVisable("UIMessageBox")) << "the player is logging in again";
}

}  // namespace
