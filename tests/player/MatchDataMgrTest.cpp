/*
 * Checks how the client asks the server to start a stage and how it reports battle results kept in
 * a SavedRecord. A kept result is reported at login and again before the next start request, and
 * it is discarded once a start is accepted or too many reports stay unanswered. Most waiting is
 * simulated by moving the clock. The last two tests run the whole client instead of the fixture
 * and look at the message box and the scene.
 */
#include "player/MatchDataMgr.h"

#include <gtest/gtest.h>

#include "app/RunningClient.h"
#include "codec/TableFiles.h"
#include "engine/device/Application.h"
#include "net/ServedClient.h"
#include "net_messages/Login.h"
#include "net_messages/Stage.h"
#include "platform/UIVersionConfig.h"
#include "player/SavedRecord.h"
#include "session/GameSceneCtrl.h"
#include "tables/battle/BattleTypes.h"

namespace {

using enum MobaResDBMeta::BattleLevelType;

// The tables are not loaded here; tests that need them call tables.OnInit() before LogIn().
struct MatchDataMgrTest : testing::Test, ServedClient {
    TableFiles files{TableFiles::GameFiles};
    MatchDataMgr& match = *PlayerDataMgr::GetDataMgr<MatchDataMgr>();
};

TEST_F(MatchDataMgrTest, RequestsStagesOnlyWithANetworkConnection) {
    tables.OnInit();
    version.GetUIVersionConfig()->m_ClientVersion = "1.2.3.4";
    ASSERT_TRUE(LogIn());
    // Without a network the request for stage 4 is dropped, not kept for later: the first one
    // received below is for stage 5.
    engine::Application::SetNetwork(engine::Reachability::None);
    match.OnC2sZelvoStartGameReq(4, LEVEL_MAIN);
    engine::Application::Reset();
    match.OnC2sZelvoStartGameReq(5, LEVEL_ABYSS);
    auto request = Receive<proto::C2sZelvoStartGameReq>();
    EXPECT_EQ(request.level_id, 5);
    EXPECT_EQ(request.stage_type, 2);
    // The first three parts of the version are sent twice and the fourth is left out.
    EXPECT_EQ(request.client_version, "1.2.3.1.2.3");

    proto::S2cZelvoStartGameRsp rsp;
    rsp.cur_level_id = 6;
    rsp.stage_type = 1;
    Deliver(rsp);  // refused
    // -1 asks for the current stage again. The refused reply named stage 6 but must not change it,
    // so the request falls back to stage 1.
    match.OnC2sZelvoStartGameReq(-1, LEVEL_MAIN);
    EXPECT_EQ(Receive<proto::C2sZelvoStartGameReq>().level_id, 1);
    rsp.ok = true;
    Deliver(rsp);
    match.OnC2sZelvoStartGameReq(-1, LEVEL_MAIN);
    EXPECT_EQ(Receive<proto::C2sZelvoStartGameReq>().level_id, 6) << "the last one again";
}

/// The server would take an unreported result of the last stage for that of the new one.
TEST_F(MatchDataMgrTest, ReportsTheLastResultBeforeStartingAStage) {
    tables.OnInit();
    // Set by hand because the record is opened before the login; the other tests open theirs after
    // LogIn().
    UIMainContext::playerID = LoginReply().playerID;
    SavedRecord<proto::KeptReports> saved;
    saved.Open();
    saved.report.Mutable().cur_level_id = 3;
    saved.Save();
    ASSERT_TRUE(LogIn());
    EXPECT_EQ(Receive<proto::C2sZelvoGameOverReq>().cur_level_id, 3);
    // Comes right after the report sent at login, so this start is held back and dropped: the next
    // start request received is for stage 5.
    match.OnC2sZelvoStartGameReq(4, LEVEL_MAIN);
    AdvanceClock(5);  // the server ignores a result that it has already processed
    match.OnC2sZelvoStartGameReq(5, LEVEL_MAIN);
    EXPECT_EQ(Receive<proto::C2sZelvoGameOverReq>().cur_level_id, 3);
    EXPECT_EQ(Receive<proto::C2sZelvoStartGameReq>().level_id, 5);
    AdvanceClock(5);
    match.OnC2sZelvoStartGameReq(5, LEVEL_MAIN);  // sends no report, as the stage may have started

    proto::S2cZelvoStartGameRsp start;
    start.ok = true;
    start.cur_level_id = 5;
    start.stage_type = 1;
    Deliver(start);
    // Opens a second record so that the check reads what is stored, not the copy still held in
    // `saved`.
    SavedRecord<proto::KeptReports> remaining;
    remaining.Open();
    EXPECT_FALSE(remaining.report) << "the server no longer accepts results of the last stage";
    match.OnC2sZelvoStartGameReq(6, LEVEL_MAIN);
    EXPECT_EQ(Receive<proto::C2sZelvoStartGameReq>().level_id, 6);
    AdvanceClock(60);  // the answer will not arrive any more
    match.OnC2sZelvoStartGameReq(6, LEVEL_MAIN);
    EXPECT_EQ(Receive<proto::C2sZelvoStartGameReq>().level_id, 6);
}

TEST_F(MatchDataMgrTest, ReportsABattleResultSavedByAnotherClient) {
    ASSERT_TRUE(LogIn());
    SavedRecord<proto::KeptReports> other;
    other.Open();
    other.report.Mutable().cur_level_id = 3;
    other.Save();
    // The result was saved after the first login, so it takes another login reply for the client
    // to find and report it.
    Deliver(LoginReply());
    EXPECT_EQ(Receive<proto::C2sZelvoGameOverReq>().cur_level_id, 3);
}

/// A server may close the connection when it receives an unexpected report.
TEST_F(MatchDataMgrTest, DropsAResultAfterManyUnansweredReports) {
    ASSERT_TRUE(LogIn());
    SavedRecord<proto::KeptReports> saved;
    saved.Open();
    saved.report.Mutable().cur_level_id = 3;
    saved.Save();
    // Reopens the record after the given number of login replies, so the answer reflects what is
    // stored. The replies add up over both calls: the result survives 30 and is dropped at the
    // 31st.
    const auto isSavedAfter = [&](int logins) {
        while (logins--) Deliver(LoginReply());
        saved.Open();
        return static_cast<bool>(saved.report);
    };
    EXPECT_TRUE(isSavedAfter(30));
    EXPECT_FALSE(isSavedAfter(1));
}

TEST_F(RunningClient, ShowsAMessageWhenTooOldForTheServer) {
    StartClient();
    ASSERT_TRUE(WaitUntil(IsAtLogin)) << Log();
    // The matching version goes first, because a message box opened by the other case could still
    // be showing.
    for (const bool fits : {true, false}) {
        proto::S2cVersionCheckNotify notify;
        notify.is_consistent = fits;
        std::string data;
        proto::Encode(notify, data);
        NetMgr::Instance()->GetNetRecvLogicMsgHandler()->OnMessage(notify.Info.id, data);
        engine::Loop::Run(0.5f);
        EXPECT_EQ(IsShown("UIMessageBox"), !fits);
    }
}

/// After creating a role, the player has nothing left to do on the login screen.
TEST_F(RunningClient, GoesToTheLobbyWhenTheFirstStageDoesNotStart) {
    StartClient();
    ASSERT_TRUE(WaitUntil(IsAtLogin)) << Log();
    // Moves the real-time clock, then runs the loop for half a second so that the client can act
    // on the new time.
    const auto isChangingSceneAfter = [](double seconds) {
        engine::Clock::SetRealTime(engine::Clock::RealTime() + seconds);
        engine::Loop::Run(0.5f);
        return GameSceneCtrl::Instance()->IsLoadingScene();
    };
    MatchDataMgr& match = *PlayerDataMgr::GetDataMgr<MatchDataMgr>();
    match.OnC2sZelvoStartGameReq(1, LEVEL_MAIN);
    PlayerDataMgr::Instance()->OnS2cKickLoginNotify();
    EXPECT_FALSE(isChangingSceneAfter(5)) << "the player is on another device";

    // Clears the kick, which would otherwise keep holding back the change to the lobby.
    PlayerDataMgr::Instance()->Clean();
    match.OnC2sZelvoStartGameReq(1, LEVEL_MAIN);
    // Four seconds are too short; the one added below makes five, after which the lobby must load.
    EXPECT_FALSE(isChangingSceneAfter(4));
    engine::Clock::SetRealTime(engine::Clock::RealTime() + 1);
    EXPECT_TRUE(
        WaitUntil([] { return GameSceneCtrl::Instance()->GetCurrentScene() == SceneType::LOBBY; }));
}

}  // namespace
