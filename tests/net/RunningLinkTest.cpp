/*
 * Runs the whole client and checks what the player sees when a connection breaks, is refused or is
 * replaced by another. The logic link is tested against a bare socket and the battle link against
 * simulated servers. CalledToBattleTest sends calls to a battle at chosen moments, such as during
 * loading, login or a stage. Waiting is what lets the client run, so the order of waits and calls
 * decides in which state a call arrives. Scene, battle frame and counted log entries then show
 * which way the client took.
 */
#include <unistd.h>

#include <optional>

#include "app/PlayingClient.h"
#include "app/developer/GMCmd.h"
#include "battle/Wire.h"
#include "battle/core/Battle.h"
#include "battle/core/BattleCore.h"
#include "battle/protocol/Connection.h"
#include "battle/protocol/MessageIds.h"
#include "engine/device/Application.h"
#include "net/BattleNetMgr.h"
#include "net/LogicNetMgr.h"
#include "net/NetMgr.h"
#include "net/NetRecvBattleMsgHandler.h"
#include "net/NetRecvLogicMsgHandler.h"
#include "net_link/ClientSocket.h"
#include "net_link/ServerSocket.h"
#include "net_messages/Login.h"
#include "net_messages/Room.h"
#include "player/MatchDataMgr.h"
#include "session/LogicCoreBehavior.h"
#include "session/UIBattleContext.h"
#include "ui_framework/UIWindowRegistry.h"

namespace {

class RunningLinkTest : public RunningClient {
  protected:
    /// Puts the application into the background for the given time, then stops the server. True
    /// when the client asks the player within eleven seconds.
    bool PromptsAfterDisconnect(double secondsAway) {
        NetMgr& net = *NetMgr::Instance();
        const auto isConnected = [&] { return net.GetLogicNetMgr()->IsLogicNetConnectSucc(); };
        // A listener of its own, so that the test can take the server away completely.
        std::optional<ServerSocket> listener{std::in_place};
        std::unique_ptr<ClientSocket> server;
        net.ConnectLogicServers("127.0.0.1", listener->Port());
        EXPECT_TRUE(WaitUntil([&] {
            // Keeps the first connection; a further Accept would replace it with null when nobody
            // else is waiting. Both ends must see the connection before the test goes on.
            if (!server) server = listener->Accept();
            return server && isConnected();
        }));

        engine::Application::OnFocus().Raise(false);
        // The clock jumps between losing and regaining focus, so the client sees the whole time as
        // spent in the background.
        engine::Clock::SetRealTime(engine::Clock::RealTime() + secondsAway);
        engine::Application::OnFocus().Raise(true);
        // The listener goes first. Otherwise the client could connect again as soon as its link
        // breaks.
        listener.reset();
        server.reset();
        EXPECT_TRUE(WaitUntil([&] { return !isConnected(); }));
        engine::Loop::Run(11);
        return IsShown("UIMessageBox");
    }
};

TEST_F(RunningLinkTest, AsksToReconnectSoonAfterThreeMinutesInBackground) {
    ASSERT_TRUE(StartClient());
    ASSERT_TRUE(WaitUntil(IsAtLogin)) << Log();
    UIManager::Instance()->DisableWindow("UILoginMain");  // it lets the player reconnect instead
    engine::Clock::SetRealTime(1000);
    // The limit lies above 170 and at or below 180 seconds. The shorter absence comes first,
    // because nothing closes the box that the longer one opens.
    EXPECT_FALSE(PromptsAfterDisconnect(170));
    EXPECT_TRUE(PromptsAfterDisconnect(180));
}

/// Passes an answer of the battle server to the client.
void DeliverLoginReply(const BattleProtocol::CSBattleLoginRsp& reply) {
    // Hands the reply straight to the handler without a connection, so a test can choose its
    // moment and content freely.
    NetRecvBattleMsgHandler::OnMessage(
        static_cast<int>(BattleProtocol::CS_SUB_MSGID_BATTLESVR::CS_SUB_MSGID_BATTLESVR_LOGIN_RSP),
        Packed(reply));
}

class RefusedBattleTest : public PlayingClient {};

TEST_F(RefusedBattleTest, KeepsThePlayerInTheLobbyAndShowsAMessage) {
    const auto isTipShown = [] { return IsShown("UICommonTips"); };
    EnterLobby();
    // A tip that is already open would let the wait below succeed without the refusal.
    ASSERT_FALSE(isTipShown());
    BattleProtocol::CSBattleLoginRsp refusal;
    refusal.iRetCode = 5;
    DeliverLoginReply(refusal);
    EXPECT_TRUE(WaitUntil(isTipShown)) << Log();
    EXPECT_TRUE(IsInLobby());

    // Removes the first tip, so that the next wait can only see a new one.
    UIManager::Instance()->DestroyWindow("UICommonTips");
    // The temporary socket is destroyed at the end of this statement, which leaves a port number
    // that was just free.
    const int port = ServerSocket().Port();  // nothing listens here any more
    NetMgr::Instance()->ConnectBattleServers("127.0.0.1", port, {}, {});
    EXPECT_TRUE(WaitUntil(isTipShown, 90)) << Log();
    EXPECT_TRUE(IsInLobby());

    NetMgr::Instance()->ConnectBattleServers("127.0.0.1", port, {}, {});
    // Leaves while the connection is still being attempted, which has to cancel the attempt.
    LogicCoreBehavior::instance->ReBackSceneToLogin();
    EXPECT_EQ(NetMgr::Instance()->GetBattleNetMgr()->GetNetConnectStatus(),
              BattleNetConnectStatus::NONE)
        << "the client would enter the battle from the login screen";
}

/// A battle for one player, into which the server calls them repeatedly.
class CalledToBattleTest : public PlayingClient {
  protected:
    void CallToBattle(int room, const std::string& host = "127.0.0.1") {
        const standin::BattleServer& battle = *server.matchmaker.Battle();
        server.matchmaker.Battle()->ExpectCatchUp(UIMainContext::playerID);
        proto::S2cPvpBattleRestart call;
        call.RoomID = room;
        // Room 1 stands for the battle that is really running and gets its true ID. Any other room
        // gets its number as ID, so room 2 is battle "2" and looks new to the client, although the
        // same server answers with the same port and token.
        call.BattleID = room == 1 ? battle.id : std::to_string(room);
        call.BattleServerIP = host;
        call.BattleServerPort = battle.Port();
        call.Token = battle.TokenOf(UIMainContext::playerID);
        Deliver(call);
    }
    /// Calls a player whose login has not been answered, and returns them.
    proto::PlayerData CallDuringLogin() {
        EnterLobby();
        // A copy, taken while the account is known, so the caller can still use it after the
        // return to the login screen.
        const proto::PlayerData player = *server.accounts.Find(UIMainContext::AccountID);
        LogicCoreBehavior::instance->ReBackSceneToLogin();
        EXPECT_TRUE(WaitUntil(IsAtLogin));
        // Only the login request stalls, so the rest of the server keeps working while the player
        // waits.
        server.faults = {.onlyRequest = proto::C2sLoginReq::Info.id, .stalls = true};
        // Set after the first visit to the lobby, so that visit does not already lead to a battle.
        server.matchmaker.players = 1;
        Press("UILoginMain/account/m_BtnLogin");
        EXPECT_TRUE(WaitUntil([this] { return server.matchmaker.Battle() != nullptr; })) << Log();
        // Waits the full five seconds, to show that the call alone does not take the player away
        // from the login screen.
        EXPECT_FALSE(WaitUntil([] { return !IsAtLogin(); }, 5)) << Log();
        // Later logins are answered again. A test that needs an answer to this one delivers it
        // itself.
        server.faults = {};
        return player;
    }
    static void StartStage() {
        PlayerDataMgr::GetDataMgr<MatchDataMgr>()->OnC2sZelvoStartGameReq(
            1, MatchDataMgr::BattleLevelType::LEVEL_MAIN);
    }
    /// True when the battle reaches this frame.
    bool Reaches(int frame) {
        return WaitUntil(
            [frame] {
                // Read anew on each check, because a switch replaces the battle and there is none
                // while a scene loads.
                const Battle* battle = BattleCore::CurBattle();
                return battle && battle->GetCurrentFrame() >= frame;
            },
            20);
    }
};

TEST_F(CalledToBattleTest, StaysInTheSameBattleAndSwitchesToANewOne) {
    server.matchmaker.players = 1;
    server.matchmaker.hasNoWaves = true;
    EnterLobby();
    ASSERT_TRUE(Reaches(10)) << Log();
    // The same battle, but with a host name instead of an address, so the client has to look it up
    // while it plays.
    CallToBattle(1, "localhost");
    const auto isResolved = [] {
        return NetMgr::Instance()->GetBattleNetMgr()->GetBattleServerIp() == "127.0.0.1";
    };
    // At most 1000 rounds: about one second of real sleep for the lookup, during which the client
    // runs for 1000 * 0.02 = 20 seconds.
    for (int i = 0; i < 1000 && !isResolved(); ++i) {
        usleep(1000);  // names are looked up in real time
        Wait(0.02f);
    }
    EXPECT_TRUE(isResolved()) << "the name would be looked up again after a break";
    EXPECT_TRUE(Reaches(40)) << Log();
    BattleProtocol::CSBattleLoginRsp login;  // a server may repeat its answer
    login.chLoginType =
        static_cast<int8_t>(BattleProtocol::LoginConnectType::EN_LOGINRECONNECT_FLASH);
    login.stCreateParams = server.matchmaker.Battle()->Creation();
    DeliverLoginReply(login);
    EXPECT_TRUE(Reaches(60)) << Log();
    // The only change to the lobby is the one from EnterLobby. Reaching the frames alone would not
    // prove this, as a client that left and came back would reach them too.
    EXPECT_EQ(CountInLog("ChangeSceneto:LOBBY"), 1);
    const auto isInBattle = [] {
        return GameSceneCtrl::Instance()->GetCurrentScene() == SceneType::PVPBATTLE;
    };
    for (const int room : {2, 3}) {  // the third call arrives while the second battle is loading
        CallToBattle(room);
        // The way to a new battle leads through the lobby. Without this wait, the next one would
        // succeed at once, because the old battle is still on screen.
        EXPECT_TRUE(WaitUntil(IsInLobby)) << Log();
        EXPECT_TRUE(WaitUntil(isInBattle)) << Log();
    }
    EXPECT_TRUE(Reaches(60)) << Log();

    CallToBattle(4);
    // Waits only until the old battle is left, not until the lobby is ready, so the next call
    // arrives in between.
    EXPECT_TRUE(WaitUntil([&] { return !isInBattle(); }));
    CallToBattle(5);  // while the lobby is loading after the fourth
    EXPECT_TRUE(WaitUntil(isInBattle)) << Log();
    EXPECT_TRUE(Reaches(60)) << Log();
    EXPECT_EQ(UIBattleContext::roomID, 5);

    const auto isLoading = [] { return GameSceneCtrl::Instance()->IsLoadingScene(); };
    CallToBattle(6);
    // The two waits place the next call inside the loading of the sixth battle: first the lobby
    // has to be complete, then another load has to begin.
    EXPECT_TRUE(WaitUntil([&] { return IsInLobby() && !isLoading(); })) << Log();
    EXPECT_TRUE(WaitUntil(isLoading)) << Log();
    // The seventh battle never answers the player, so entering a battle now could only be the
    // sixth one, loaded in vain.
    server.matchmaker.Battle()->onlyConnectedPlayer = -1;  // no player
    CallToBattle(7);
    EXPECT_TRUE(WaitUntil([&] { return !isLoading(); })) << Log();
    EXPECT_TRUE(IsInLobby()) << "enters the sixth battle with the connection to the seventh";
}

/// Resolving the server's name can take longer than loading the battle.
TEST_F(CalledToBattleTest, ConnectsAgainWhenCalledWhileTheBattleIsLoading) {
    const auto isLoading = [] { return GameSceneCtrl::Instance()->IsLoadingScene(); };
    server.matchmaker.players = 1;
    server.matchmaker.hasNoWaves = true;
    EnterLobby();
    ASSERT_TRUE(WaitUntil(isLoading)) << Log();
    BattleProtocol::CSBattleLoginRsp refusal;  // of an old token
    refusal.iRetCode = 5;
    // A refusal during loading must not end the attempt, since the call that follows brings new
    // data.
    DeliverLoginReply(refusal);
    // A part of a host name may have at most 63 characters, so looking up 64 fails and no
    // connection comes about.
    CallToBattle(1, std::string(64, 'x'));  // too long for a name
    EXPECT_TRUE(WaitUntil([&] { return !isLoading(); })) << Log();
    // Loading has finished without a server, so not even the first frame may run.
    EXPECT_FALSE(Reaches(1));
    EXPECT_FALSE(IsInLobby()) << "has given up";
    // A call with a usable address has to revive the waiting battle scene.
    CallToBattle(1);
    EXPECT_TRUE(Reaches(10)) << Log();
}

TEST_F(CalledToBattleTest, EntersTheBattleOfTheLastCall) {
    const auto isLoading = [] { return GameSceneCtrl::Instance()->IsLoadingScene(); };
    const auto isInBattle = [&] {
        // The scene counts as the battle only once loading is over, so a call after this wait does
        // not fall into the load.
        return GameSceneCtrl::Instance()->GetCurrentScene() == SceneType::PVPBATTLE && !isLoading();
    };
    server.matchmaker.players = 1;
    server.matchmaker.hasNoWaves = true;
    EnterLobby();
    ASSERT_TRUE(Reaches(10)) << Log();
    GameSceneCtrl::Instance()->ChangeScene(SceneType::LOBBY, "lobby");
    // The call names the battle that is just being left. The client completes the way to the lobby
    // and then goes back.
    CallToBattle(1);  // while the player is leaving it
    EXPECT_TRUE(WaitUntil(IsInLobby)) << Log();
    EXPECT_TRUE(WaitUntil(isInBattle)) << Log();

    // The first round calls 2, 3 and 2 again, and expects room 2. The second calls 2 and 3, then
    // delivers an answer meant for the second battle, and expects room 3: an answer must not bring
    // back a call that has been replaced.
    for (const bool isAnswerLate : {false, true}) {
        SCOPED_TRACE(isAnswerLate);
        CallToBattle(2);
        EXPECT_TRUE(WaitUntil([&] { return IsInLobby() && !isLoading(); })) << Log();
        EXPECT_TRUE(WaitUntil(isLoading)) << Log();
        CallToBattle(3);
        if (isAnswerLate) {
            // Leaving the lobby and coming back shows that the client has dropped the second
            // battle, so the answer below is really late.
            EXPECT_TRUE(WaitUntil([] { return !IsInLobby(); }));
            EXPECT_TRUE(WaitUntil(IsInLobby));
            BattleProtocol::CSBattleLoginRsp login;  // to the second battle
            login.stCreateParams = server.matchmaker.Battle()->Creation();
            DeliverLoginReply(login);
        } else {
            CallToBattle(2);
        }
        EXPECT_TRUE(WaitUntil(isInBattle)) << Log();
        EXPECT_EQ(UIBattleContext::roomID, isAnswerLate ? 3 : 2);
        // Returns to room 1, so that the call to room 2 at the start of the next round is a change
        // of battle again.
        CallToBattle(1);
        EXPECT_TRUE(WaitUntil(IsInLobby));
        EXPECT_TRUE(WaitUntil(isInBattle));
    }
}

TEST_F(CalledToBattleTest, JoinsAfterTheStageResultIsClosed) {
    EnterLobby();
    StartStage();
    ASSERT_TRUE(Reaches(5)) << Log();
    // Set only once the stage is running; in the lobby, the player would have been matched before
    // the stage.
    server.matchmaker.players = 1;
    GMCmd::ExecuteCmd("BattleResult", {{1}});
    ASSERT_TRUE(WaitUntilShown("UIBattleResult", 20)) << Log();
    UIBattleContext::nAgainBattle = true;  // as in the abyss, where the next floor would start
    Press("UIBattleResult/Bg/m_GoNormalLevel/m_BtnBackHall");
    EXPECT_TRUE(
        WaitUntil([this] { return server.matchmaker.HasJoined(UIMainContext::playerID); }, 20))
        << Log();
    // One start means that the pending battle took precedence over the next stage.
    EXPECT_EQ(CountInLog("OnS2cZelVoStartGameRsp"), 1);
}

TEST_F(CalledToBattleTest, FinishesStageThatStartsOnTheWayToTheBattle) {
    constexpr int kNoPlayer = -1, kAll = 0;
    const auto isInScene = [](SceneType scene) {
        return GameSceneCtrl::Instance()->GetCurrentScene() == scene;
    };
    enum class Moment { BeforeLogin, AfterLogin, BeforeAnotherCall };
    using enum Moment;
    // The log is not emptied by the restart at the end of a round, so the expected count grows: 1,
    // 2, 3.
    int rejoined = 0;
    for (const Moment start : {BeforeLogin, AfterLogin, BeforeAnotherCall}) {
        SCOPED_TRACE(static_cast<int>(start));
        EnterLobby();
        server.matchmaker.players = 1;
        server.matchmaker.hasNoWaves = true;
        ASSERT_TRUE(WaitUntil([this] { return server.matchmaker.Battle() != nullptr; }));
        // Decides whether the stage starts after the player has joined the battle. In the other
        // two cases the server admits nobody, so the login is still open when the stage begins.
        if (start == AfterLogin)
            ASSERT_TRUE(
                WaitUntil([this] { return server.matchmaker.HasJoined(UIMainContext::playerID); }));
        else
            server.matchmaker.Battle()->onlyConnectedPlayer = kNoPlayer;
        StartStage();
        if (start == BeforeAnotherCall) {
            // Makes the second call arrive while the stage is loading, not before.
            ASSERT_TRUE(WaitUntil([] { return GameSceneCtrl::Instance()->IsLoadingScene(); }));
            CallToBattle(1);
        }
        ASSERT_TRUE(WaitUntil([&] { return isInScene(SceneType::PVCBATTLE); })) << Log();
        ASSERT_TRUE(Reaches(5)) << Log();
        // The battle server becomes reachable in the middle of the stage. The next check waits 15
        // seconds to show that this does not interrupt it.
        server.matchmaker.Battle()->onlyConnectedPlayer = kAll;
        EXPECT_FALSE(WaitUntil([&] { return !isInScene(SceneType::PVCBATTLE); }, 15)) << Log();
        // Leaving the stage is what lets the client follow the call.
        GameSceneCtrl::Instance()->ChangeScene(SceneType::LOBBY, "lobby");
        EXPECT_TRUE(WaitUntil([&] { return isInScene(SceneType::PVPBATTLE); }, 20)) << Log();
        EXPECT_EQ(CountInLog("EN_LOGINRECONNECT_BREAK"), ++rejoined)
            << "replays on screen what the player has missed";
        RestartClientAndServer();
    }
}

TEST_F(CalledToBattleTest, ForgetsBattleThatIsOver) {
    constexpr char kConnects[] = "ConnectBattleServers:";
    EnterLobby();
    server.matchmaker.players = 1;
    ASSERT_TRUE(WaitUntil([this] { return server.matchmaker.Battle() != nullptr; }));
    // Keeps the login unanswered, so the reply delivered below is the only one the client gets.
    server.matchmaker.Battle()->onlyConnectedPlayer = -1;  // no player
    ASSERT_TRUE(WaitUntil([&] { return CountInLog(kConnects) == 1; }));
    BattleProtocol::CSBattleLoginRsp battleOver;
    battleOver.iRetCode =
        static_cast<int>(BattleProtocol::ErrCodeDefine::ERR_BATTLESVR_LOGIN_FAILED_BATTLEFINISHED);
    DeliverLoginReply(battleOver);
    // Playing a stage and returning to the lobby is the path on which a remembered battle would be
    // joined.
    StartStage();
    ASSERT_TRUE(Reaches(5)) << Log();
    GameSceneCtrl::Instance()->ChangeScene(SceneType::LOBBY, "lobby");
    ASSERT_TRUE(WaitUntil(IsInLobby)) << Log();
    // Gives the client time for a wrong second connection, which the count would then show.
    Wait(1);
    EXPECT_EQ(CountInLog(kConnects), 1);
}

TEST_F(CalledToBattleTest, ShowsOutdatedClientErrorOnlyAfterTheBattle) {
    constexpr int kNoPlayer = -1, kAll = 0;
    server.matchmaker.players = 1;
    server.matchmaker.hasNoWaves = true;
    EnterLobby();
    ASSERT_TRUE(Reaches(10)) << Log();

    proto::S2cLoginRsp refusal;  // from a logic server that restarted with a new version
    refusal.RetCode = 1;
    refusal.reason = "ErrClientVersionOld";
    Deliver(refusal);
    // Cuts the player off from the battle for 20 seconds, so that the client has to reconnect with
    // the refusal still pending.
    server.matchmaker.Battle()->onlyConnectedPlayer = kNoPlayer;
    Wait(20);
    server.matchmaker.Battle()->onlyConnectedPlayer = kAll;
    // The target is ten frames beyond where the server is now, so the client has to catch up on
    // the frames it missed as well as continue.
    EXPECT_TRUE(Reaches(server.matchmaker.Battle()->Frame() + 10)) << Log();
    EXPECT_FALSE(IsShown("UIMessageBox")) << "either answer would end the battle";
    // The end of the battle releases the error that was held back.
    server.matchmaker.Battle()->End(MobaResDBMeta::LegionType::LEGION_JUSTICE);
    EXPECT_TRUE(WaitUntilShown("UIMessageBox", 20)) << Log();
}

TEST_F(CalledToBattleTest, JoinsAfterTheLoginIsAnswered) {
    const proto::PlayerData player = CallDuringLogin();
    proto::S2cLoginRsp answer;
    answer.playerID = player.uuid;
    answer.InRoom = 1;
    // The answer belongs to the player who was called, so the call that arrived before it is still
    // valid.
    answer.Data = player;
    Deliver(answer);
    EXPECT_TRUE(Reaches(10)) << Log();
    // The single change comes from the visit in CallDuringLogin; after the answer the client goes
    // from the login straight to the battle.
    EXPECT_EQ(CountInLog("ChangeSceneto:LOBBY"), 1) << "other players are waiting";
}

TEST_F(CalledToBattleTest, DoesNotTakeAnotherPlayerToTheBattle) {
    const proto::PlayerData called = CallDuringLogin();
    proto::PlayerData other;
    // The account has to change together with the name, because the lobby is entered with the
    // account of another player.
    other.name = UIMainContext::AccountID = "other";
    EnterLobby(other);
    // The token in use must not be that of the called player, or the other one would enter the
    // battle in their place.
    EXPECT_NE(UIBattleContext::bs_token, server.matchmaker.Battle()->TokenOf(called.uuid));
}

TEST_F(CalledToBattleTest, ReturnsToLoginWhenTheBattleServerIsSilent) {
    server.matchmaker.players = 1;
    server.matchmaker.hasNoWaves = true;
    EnterLobby();
    ASSERT_TRUE(Reaches(10)) << Log();
    server.matchmaker.Battle()->onlyConnectedPlayer = -1;  // no player
    EXPECT_TRUE(WaitUntil([] {
        // Each check moves the clock half a second further, so the long silence passes in far
        // fewer frames than it would at normal speed.
        engine::Clock::SetRealTime(engine::Clock::RealTime() + 0.5);
        return IsAtLogin();
    })) << Log();
}

}  // namespace
