/*
 * Tests what makes a battle run its next frame: the local clock, the newest frame announced by a
 * server, or the packets received from it. The first fixture steps a local battle, the second
 * simulates time and the server's progress as plain numbers, and the third passes real packets to
 * the network handler. Many tests compare the whole state as text, so that an ignored order or a
 * repeated frame must leave no trace. A frame lasts 100 ms, while the cores are given their time
 * in microseconds.
 */
#include <gtest/gtest.h>

#include "battle/BattleScene.h"
#include "battle/Wire.h"
#include "battle/actors/teams/BattleTeam.h"
#include "battle/core/BattleClock.h"
#include "battle/core/BattleCreateUtils.h"
#include "battle/core/BattleEventMgr.h"
#include "battle/core/BattleNetInterface.h"
#include "battle/core/BattleOrderTypes.h"
#include "battle/core/BattlePhases.h"
#include "battle/core/NetBattleCore.h"
#include "battle/core/PVPBattleHandler.h"
#include "battle/protocol/Connection.h"
#include "battle/protocol/FrameCommands.h"
#include "foundation/Text.h"
#include "tables/Ids.h"
#include "tables/battle/BattleTypes.h"

namespace {

struct FrameTest : testing::Test, BattleScene {
    // Starts the battle without stepping it, so the tests can count frames from 0.
    FrameTest() { Start(); }

    void Surrender() {
        // Only queues the order. The side named here gives up, so the other one wins when the next
        // frame executes it.
        battle->GetBattleEventMgr()->AddAsynBattleEvent(
            {BattleTeamType::BLUE, BattleEventArgs_Surrender{LegionType::LEGION_JUSTICE}});
    }
};

TEST_F(FrameTest, StartsAfterSevenFramesAndEndsEightSecondsAfterResult) {
    Step();
    EXPECT_EQ(battle->GetCurBattlePhase(), BATTLEPHASE::BATTLE_REDAYFINISH);
    Step(5);
    EXPECT_EQ(battle->GetCurBattlePhase(), BATTLEPHASE::BATTLE_REDAYFINISH);
    // The seventh frame: one step, then five, then this one.
    Step();
    EXPECT_EQ(battle->GetCurBattlePhase(), BATTLEPHASE::BATTLE_RUNNING);

    Step(3);
    battle->OnBattleResult(BattleRusult::EVIL_WIN, false);
    // The first result stands, so the later one must neither change the winner nor cause a second
    // event.
    battle->OnBattleResult(BattleRusult::JUSTICE_WIN, false);  // too late
    EXPECT_EQ(battle->GetWinSide(), static_cast<int>(LegionType::LEGION_EVIL));
    // Far more steps than needed. The end is requested in frame 11 and completed 80 frames of 100
    // ms later, in frame 91, after which the frame number no longer rises.
    Step(200);
    EXPECT_EQ(display.events,
              (std::vector<std::string>{"7:OnBattleStart", "10:OnBattleResult EVIL_WIN",
                                        "11:OnBattleFinishReq", "11:OnBattleFinishing",
                                        "91:OnBattleFinished"}));
    EXPECT_EQ(battle->GetCurrentFrame(), 91);
}

TEST_F(FrameTest, FollowsTheClockAndCatchesUpAFewFramesPerStep) {
    // Makes the given number of updates of equal length and returns the frame reached. Time left
    // over from one call counts in the next.
    const auto steps = [&](int count, int64_t length) {
        for (int i = 0; i < count; ++i) core->OnFixedUpdate({.fixedStep = length});
        return core->GetCurrFrame();
    };
    // Four updates make 80 ms, which is too short for a frame. The fifth completes 100 ms.
    EXPECT_EQ(steps(4, 20'000), 0);
    EXPECT_EQ(steps(1, 20'000), 1);
    // Now 29,999 updates have passed, or 599,980 ms, just short of frame 6000. The next one
    // completes ten minutes, and the battle is decided by time.
    EXPECT_EQ(steps(29'994, 20'000), 5999);
    EXPECT_EQ(steps(1, 20'000), 6000);
    EXPECT_EQ(display.FrameOf("OnBattleResult JUSTICE_WIN by time"), 6000);
    // Five frames are due after 500 ms, but one update runs at most four. The next one makes up
    // for the fifth without any new time, and then nothing is left to do.
    EXPECT_EQ(steps(1, 500'000), 6004);
    EXPECT_EQ(steps(1, 0), 6005);
    EXPECT_EQ(steps(1, 0), 6005);
}

TEST_F(FrameTest, ExecutesOrdersInTheNextFrame) {
    const BattleEventMgr& orders = *battle->GetBattleEventMgr();
    Step(10);
    Surrender();
    EXPECT_TRUE(orders.IsContainCmd(BattleTeamType::BLUE, BattleInputCmd::SURRENDER));
    // The order is waiting but has had no effect yet; only the step below takes it out of the
    // queue and executes it.
    EXPECT_EQ(battle->GetBattleRusult(), BattleRusult::RESULT_NONE);
    Step();
    EXPECT_FALSE(orders.IsContainCmd(BattleTeamType::BLUE, BattleInputCmd::SURRENDER));
    EXPECT_EQ(battle->GetBattleRusult(), BattleRusult::EVIL_WIN);
}

TEST_F(FrameTest, IgnoresInvalidOrdersAndOrdersForForeignUnits) {
    BattleEventArgs_MoveForward move;
    move.targetPos = {0, 0, 50000};
    move.isCtrlTeamGroup = true;
    BattleEventArgs_MoveForward moveNoGroup = move;
    moveNoGroup.teamGroupType = 7;
    BattleEventArgs_Attack attackMissingUnit;
    attackMissingUnit.isCtrlTeamGroup = true;
    attackMissingUnit.targetObjID = 999;
    BattleEventArgs_SetAssemblyPos gatherAllGroups;
    gatherAllGroups.teamGroupType = 3;
    const BattleEventInput orders[] = {
        {BattleTeamType::PINK, move},
        {BattleTeamType::BLUE, moveNoGroup},
        {BattleTeamType::BLUE, attackMissingUnit},
        {BattleTeamType::BLUE, gatherAllGroups},
        {BattleTeamType::BLUE, BattleEventArgs_ChangeTeamGroup{BattleTeamGroupType{256}}},
    };
    std::string after[2];
    // Plays the same battle twice, first without and then with the orders. Ignored orders must
    // lead to the same state as none.
    for (const bool hasOrders : {false, true}) {
        Start();
        StepToStart();
        Put(BattleTeamType::BLUE, 20101, {});
        const auto fleeing = std::make_shared<TList<int>>();
        // A blue unit, which the order from the red team below names although it does not own it.
        fleeing->Add(IdOf(*Put(BattleTeamType::BLUE, 20001, {})));
        if (hasOrders) {
            for (const auto& order : orders) battle->GetBattleEventMgr()->AddSyncBattleEvent(order);
            battle->GetBattleEventMgr()->AddSyncBattleEvent(
                {BattleTeamType::RED, BattleEventArgs_RefudeCmd{{}, fleeing}});
        }
        // Orders are executed in the first of these frames; the second gives a wrongly accepted
        // one time to show in the state.
        Step(2);
        after[hasOrders] = State();
    }
    EXPECT_EQ(after[0], after[1]);
}

TEST_F(FrameTest, ForwardsServerNotificationsToTheDisplay) {
    struct : BattleDispayEventDispatcher {
        std::string text;
        void OnBattleSurrenderNotify(BattleTeamType team, int legion) override {
            text += Format("{0} of side {1} gives up; ", static_cast<int>(team), legion);
        }
        void OnNetBattleReportEvent(BattleTeamType team, int report, int reply) override {
            text += Format("{0} answers {1} with {2}; ", static_cast<int>(team), report, reply);
        }
        void OnBattleNotMatch(bool isMismatch) override { text += isMismatch ? "mismatch; " : ""; }
    } screen;
    // From here until the end of the test, notifications go to the local object, which has to be
    // replaced again before it is destroyed.
    BattleDisplayUtils::Register(nullptr, &screen);
    using enum CSBattleEventType;
    // An array of the variant type of the order's arguments, so that different kinds of
    // notification can go through the same loop.
    const decltype(BattleEventInput::args) orders[] = {
        BattleEventArgs_EventNotify{CSBATTLEEVENTTYPE_SURRENDER_NOTIFY, 1, 0, {}},
        BattleEventArgs_EventNotify{CSBATTLEEVENTTYPE_REPORT_REPLY, 6, 7, {}},
        BattleEventArgs_GameEndNotify{.winLegionType = 1, .IsBattleNotMatch = true}};
    for (const auto& order : orders)
        battle->GetBattleEventMgr()->AddSyncBattleEvent({BattleTeamType::BLUE, order});
    Step();
    EXPECT_EQ(screen.text, "2 of side 1 gives up; 2 answers 6 with 7; mismatch; ");
    // The last notification names side 1 as the winner, but the reported mismatch keeps it from
    // counting as a result.
    EXPECT_EQ(battle->GetBattleRusult(), BattleRusult::RESULT_NONE) << "no side has won";
    BattleDisplayUtils::Register(nullptr, &display);
}

TEST_F(FrameTest, PauseFreezesStateAndDelaysOrdersUntilResume) {
    Step(10);
    core->OnPause();
    Surrender();
    // Taken after the order was queued, so the comparison also shows that the order stays in the
    // queue unchanged.
    const std::string paused = State();
    Step(5);
    // Calls the battle directly, past its core, because the battle has to stand still by itself,
    // too.
    battle->OnFixedUpdate(100);
    EXPECT_EQ(State(), paused);
    EXPECT_EQ(core->GetCurrFrame(), 10) << "otherwise a recording would run on during the pause";

    core->OnResume();
    // Pausing and resuming the battle alone must not cost a frame either: the next one is 11, and
    // it executes the waiting order.
    battle->OnPauseBattle();
    battle->OnResumeBattle();
    Step();
    EXPECT_EQ(battle->GetCurrentFrame(), 11);
    EXPECT_EQ(battle->GetBattleRusult(), BattleRusult::EVIL_WIN);
}

TEST_F(FrameTest, EndsOnlyOnceWhenPausedWhileEnding) {
    Step(10);
    battle->OnBattleResult(BattleRusult::JUSTICE_WIN, false);
    // Reaches frame 20, between the request to finish in frame 11 and the end in frame 91, so the
    // pause falls into the waiting time.
    Step(10);
    core->OnPause();
    core->OnResume();
    Step(200);
    EXPECT_EQ(
        std::ranges::count_if(display.events,
                              [](const auto& text) { return text.ends_with("OnBattleFinishReq"); }),
        1);
    // No step was made during the pause, so the end still comes in the same frame as without it.
    EXPECT_EQ(display.FrameOf("OnBattleFinished"), 91);
    // A pause after the end must not bring the battle back to an earlier phase.
    core->OnPause();
    core->OnResume();
    EXPECT_EQ(battle->GetCurBattlePhase(), BATTLEPHASE::BATTLE_FINISHED);
}

TEST_F(FrameTest, RepeatedRunMatchesOrReportsTheFirstDifference) {
    // Runs the same frames twice and calls the function with run 0 and then 1. An empty text means
    // that both runs had the same state throughout.
    EXPECT_EQ(CompareRuns(30, [](int) {}), "");
    EXPECT_EQ(CompareRuns(30,
                          [&](int run) {
                              // Changes only the second run, so the report has to name this field
                              // with its values from both runs.
                              if (run == 1) battle->OnActorDie();
                          }),
              "frame 0: m_BCheckResult = 0, then m_BCheckResult = 1");
    // Seeds 1 and 2 are stored as -1 and -2, so the difference is found before a random number is
    // needed.
    EXPECT_EQ(CompareRuns(1, [&](int run) { random->SetSeed(run + 1); }),
              "frame 0: m_RandomMger.m_idum = -1, then m_RandomMger.m_idum = -2");
    EXPECT_EQ(CompareRuns(1,
                          [&](int run) {
                              // The run number serves as the radius, which shows that the report
                              // can name a field inside an order that is still queued.
                              battle->GetBattleEventMgr()->AddSyncBattleEvent(
                                  {BattleTeamType::RED, BattleEventArgs_MoveOut{{}, run}});
                          }),
              "frame 0: m_BattleEventMgr.m_BattleEventInputList[0].Radius = 0, "
              "then m_BattleEventMgr.m_BattleEventInputList[0].Radius = 1");
}

TEST_F(FrameTest, PlayerBattleEndsWhenASideLosesItsLastWall) {
    for (const int type : {1, 2, 3, 4}) {
        BattleTeamCreateParams& team = params.astTeamStateParams[type];
        team.chBActive = team.chBIsPlayer = 1;
        team.chTeamType = static_cast<int8_t>(type);
        // Even team numbers form side 1 and odd ones side 2, so each side has two walls to lose.
        team.chLegionType = type % 2 == 0 ? 1 : 2;
        team.stHeroParams.stMainHero.iResID = Ids::Units::Keeper;
        team.stWallParams.iResID = Ids::Units::SeaWall;
    }
    // The rule has to hold both without monsters and with a group of them configured.
    for (const int waves : {0, 100}) {
        params.stSceneParams.iFreshMonsterCfgGroupID = waves;
        // The parameters are read when a battle is created, so the fixture's battle is replaced by
        // one made from the changed ones.
        End();
        core = std::make_unique<LocalBattleCore>();
        core->OnInit();
        auto newBattle = BattleCreateUtils::CreatePVPBattle(&map, params, false, false, {});
        // Keeps a plain pointer before ownership moves to the core, which holds the battle from
        // then on.
        battle = newBattle.get();
        core->AddBattle(std::move(newBattle));
        core->OnStart();
        StepToStart();
        Kill(*Team(BattleTeamType::BLUE)->GetBase());
        Step();
        // One wall of side 1 has fallen, but green, on the same side, still has its own, so
        // nothing is decided.
        EXPECT_EQ(battle->GetBattleRusult(), BattleRusult::RESULT_NONE);
        Kill(*Team(BattleTeamType::GREEN)->GetBase());
        Step();
        EXPECT_EQ(battle->GetBattleRusult(), BattleRusult::EVIL_WIN);
    }
}

/// Steps of 100 ms against a server that is simulated by its newest frame only.
struct NetPaceTest : testing::Test, BattleScene {
    /// Logs the requests to the server.
    struct : BattleNetInterface {
        std::string requests;
        void OnFetchFrameDataReq(bool isOver) override { requests += isOver ? "over " : "more "; }
    } server;
    int64_t now = 0;
    int restarted = 0;

    // Installed for the whole program, so the destructor has to remove it before this member is
    // destroyed.
    NetPaceTest() { BattleNetInterface::Install(&server); }
    ~NetPaceTest() override { BattleNetInterface::Install(nullptr); }

    void Enter(std::unique_ptr<BattleCore> newCore) {
        Start(std::move(newCore));
        // Time starts again with each core, but the count of finished restarts and the logged
        // requests continue, so a test that enters more than once has to allow for that.
        now = 0;
        core->SetReStartFinishedCallback([this] { ++restarted; });
    }
    /// Runs a step with the server `frames` ahead, and returns how many frames that step ran.
    int StepBehind(int frames, int64_t length = 100'000) {
        const int before = battle->GetCurrentFrame();
        // The server's frame is set relative to the battle's own, so a test states the distance
        // and need not know the current frame.
        battle->GetBattleClock()->SetServersCurrentFrame(before + frames);
        // Unlike the local tests, this passes the absolute time, which is advanced first and then
        // handed over.
        core->OnFixedUpdate({.now = now += length});
        return battle->GetCurrentFrame() - before;
    }
};

TEST_F(NetPaceTest, SpeedsUpWhenMoreThanTwoFramesBehindServer) {
    Enter(std::make_unique<NetBattleCore>(BattleCoreRunStatus::NORMAL));
    EXPECT_EQ(StepBehind(1), 0);  // the clock starts
    EXPECT_EQ(StepBehind(2, 20'000), 0) << "too soon";
    // Up to two frames behind, a step runs at most one frame. From three on it hurries, but runs
    // no more than four: with 10 behind, 6 remain.
    for (const auto& [behind, frames] : {std::pair(0, 0), {2, 1}, {3, 3}, {10, 4}})
        EXPECT_EQ(StepBehind(behind), frames) << behind;

    battle->OnBattleResult(BattleRusult::EVIL_WIN, false);  // the server sends no more frames
    // The battle now has to reach its end without the server: after one idle step it runs a frame
    // per step, although no new frame is announced.
    for (const int frames : {0, 1, 1}) EXPECT_EQ(StepBehind(0), frames);
}

TEST_F(NetPaceTest, HidesDisplayWhileCatchingUpAndReportsOnce) {
    Enter(std::make_unique<NetBattleCore>(BattleCoreRunStatus::BACK_FRAME));
    core->OnReStart(500, 0);
    // A hidden catch-up runs up to 200 frames per step, so 500 missed frames take 200, 200 and
    // 100. The display stays blocked even in the step that runs the last of them.
    for (const auto& [behind, frames] : {std::pair(500, 200), {300, 200}, {100, 100}}) {
        EXPECT_EQ(StepBehind(behind), frames);
        EXPECT_TRUE(battle->IsDisplayBlock());
    }
    EXPECT_EQ(restarted, 0);
    // Further steps and an update must report the end of the catch-up once and not again for each
    // new frame.
    StepBehind(0);
    StepBehind(1);
    StepBehind(1);
    core->OnUpdate(0);
    EXPECT_EQ(restarted, 1);
    EXPECT_FALSE(battle->IsDisplayBlock());
}

/// The server may hold back the first frame until the client has reported that it is ready.
TEST_F(NetPaceTest, CatchUpCompletesWhenServerHasNoFramesYet) {
    Enter(std::make_unique<NetBattleCore>(BattleCoreRunStatus::BACK_FRAME));
    // The distance is 0 here, too, but without an answer that does not mean that nothing is
    // missing.
    StepBehind(0);
    EXPECT_EQ(server.requests, "") << "the server has not answered yet";
    // The answer says that there are no missed frames, so the catch-up can end without running
    // one.
    core->OnReStart(0, 0);
    // Sent after the answer, this request must not make the client wait for another one.
    core->OnReStartRequested();  // a server may ignore a second request
    for (int i = 0; i < 3; ++i) StepBehind(0);
    EXPECT_EQ(server.requests, "over ");
    EXPECT_EQ(restarted, 1);
}

/// After a reconnect, the server waits for this report, and may answer it, too.
TEST_F(NetPaceTest, ReportsOnceAfterEachReconnectThatNoFrameIsMissing) {
    Enter(std::make_unique<NetBattleCore>(BattleCoreRunStatus::NORMAL));
    PVPBattleNetHandler handler;
    handler.OnInit(battle);
    // The middle round has an answer but no reconnect before it. It must stay silent, while the
    // third round shows that a new reconnect is reported again.
    for (const bool isReconnected : {true, false, true}) {
        server.requests.clear();
        if (isReconnected) handler.ClearCachePacket(ClearFrameCacheType::EN_TYPE_RECONNECT_SUCC);
        handler.OnBattleReStartRsp(CSGameReStartRsp());
        StepBehind(0);
        EXPECT_EQ(server.requests, isReconnected ? "over " : "");
    }
}

TEST_F(NetPaceTest, HidesOnlyLongCatchUpFromLateSpectator) {
    for (const bool isLong : {false, true}) {
        Enter(std::make_unique<NetThreeMinAudienceBattleCore>(
            isLong ? BattleCoreRunStatus::BACK_FRAME : BattleCoreRunStatus::NORMAL,
            LoginWatchType::EN_LOGINREWATCHTYPE_THREEMIN));
        core->OnReStart(500, 0);
        // Both variants are equally far behind; only the status given at the start decides whether
        // the display is hidden.
        StepBehind(8);
        EXPECT_EQ(battle->IsDisplayBlock(), isLong);
    }
}

TEST_F(NetPaceTest, SpectatorNeverRunsAheadOfTheServer) {
    Enter(std::make_unique<NetThreeMinAudienceBattleCore>(
        BattleCoreRunStatus::NORMAL, LoginWatchType::EN_LOGINREWATCHTYPE_THREEMIN));
    EXPECT_EQ(StepBehind(1), 0);
    // Leaves time for 20 more frames, but the server has only five, and without new ones the next
    // step runs none.
    now += 2'000'000;
    EXPECT_EQ(StepBehind(5), 5);
    EXPECT_EQ(StepBehind(0), 0);
}

TEST_F(NetPaceTest, RequestsMoreFramesWhenFewAreLeftToCatchUp) {
    Enter(std::make_unique<NetBattleCore>(BattleCoreRunStatus::FORE_FRAME));
    core->OnReStart(500, 0);
    // With 16 frames left, nothing is requested yet; at 15 the request goes out. The step after it
    // makes no progress and must not repeat the request.
    StepBehind(16);
    EXPECT_EQ(server.requests, "");
    StepBehind(15);
    StepBehind(0);
    EXPECT_EQ(server.requests, "more ") << "once per frame";
    // An answer allows another request for the same frame, since otherwise a client that received
    // nothing new would wait forever.
    core->OnReStart(500, 0);
    StepBehind(0);
    EXPECT_EQ(server.requests, "more more ") << "the server had no new frames yet";
}

/// Missed frames arrive in portions. The catch-up is over when all of them have arrived.
TEST_F(NetPaceTest, LateSpectatorCatchesUpWithReceivedFrames) {
    Enter(std::make_unique<NetThreeMinAudienceBattleCore>(
        BattleCoreRunStatus::BACK_FRAME, LoginWatchType::EN_LOGINREWATCHTYPE_THREEMIN));
    core->OnReStart(100, 0);
    // Of the 100 missed frames, only some have arrived at first. The first two steps run 8 and 3
    // frames, and with 2 left the spectator waits.
    for (const auto& [behind, frames] : {std::pair(50, 8), {3, 3}, {2, 0}})
        EXPECT_EQ(StepBehind(behind), frames) << behind;
    EXPECT_EQ(server.requests, "more more ");
    EXPECT_EQ(restarted, 0);
    // The server's number now reaches 100, so everything has arrived. That ends the catch-up at
    // once, although only 11 frames have run and 89 are still waiting.
    EXPECT_EQ(StepBehind(100 - battle->GetCurrentFrame()), 0);
    EXPECT_EQ(server.requests, "more more over ");
    EXPECT_EQ(restarted, 1);
}

TEST_F(NetPaceTest, SpectatorKeepsFramesOnReconnectAndStopsAtEndFrame) {
    constexpr int kEnd = 3, kArrived = 50;
    constexpr auto kLate = LoginWatchType::EN_LOGINREWATCHTYPE_THREEMIN;
    core = std::make_unique<NetThreeMinAudienceBattleCore>(BattleCoreRunStatus::NORMAL, kLate);
    core->OnInit();
    // Created by hand because the battle has to know that it is watched late.
    auto newBattle = BattleCreateUtils::CreatePVPBattle(&map, params, false, true, kLate);
    battle = newBattle.get();
    core->AddBattle(std::move(newBattle));
    core->OnStart();
    // A cast to a reference throws if the battle has another kind of handler, so the test cannot
    // continue with a wrong one.
    auto& handler = dynamic_cast<PVPBattleNetHandler&>(*battle->GetPVPBattleHandler());
    CSGameReStartRsp reply;
    // The spectator may watch up to this frame, although the server's number below is far higher.
    reply.iWatchEndFrame = kEnd;
    handler.OnBattleReStartRsp(reply);
    battle->GetBattleClock()->SetServersCurrentFrame(kArrived);
    handler.ClearCachePacket(ClearFrameCacheType::EN_TYPE_RECONNECT_SUCC);
    EXPECT_EQ(battle->GetServersCurrentFrame(), kArrived) << "the server does not send them again";
    for (int frame = 0; frame <= kEnd; ++frame) {
        // Checked before each update: the battle is running at frames 0, 1 and 2 and is finished
        // on reaching 3.
        EXPECT_EQ(battle->IsBattleFinished(), frame == kEnd) << frame;
        battle->OnFixedUpdate(100);
    }
}

/// Packets as a server sends them, damaged or not.
struct ServedFrameTest : testing::Test, BattleScene {
    PVPBattleNetHandler handler;

    ServedFrameTest() { Begin(); }
    // Also called by a test to start over, so that two runs begin in the same state.
    void Begin() {
        Start(std::make_unique<NetBattleCore>(BattleCoreRunStatus::NORMAL));
        while (battle->GetCurBattlePhase() < BATTLEPHASE::BATTLE_RUNNING) RunFrame();
        handler.OnInit(battle);
    }
    void RunFrame() { battle->OnFixedUpdate(100); }
    /// Returns the packet of this frame or a later one, with an order from `team` to that unit.
    Bytes Packet(BattleTeamType team, const BattleActor& unit, int framesAhead = 0) const {
        CSBattleFrameEventNotify notify;
        notify.iFrame = battle->GetCurrentFrame() + framesAhead;
        notify.chCmdCnt = 1;
        CSFrameCmdReq& order = notify.astCmdList[0].stFrameCmd;
        order.iObjID = IdOf(unit);
        order.chTeamType = static_cast<int8_t>(team);
        order.chEventType =
            static_cast<int8_t>(CSBattleFrameEventType::BATTLEFRAMEEVENT_ACTOR_SKILLEVENT);
        // Selects the member of the command data that belongs to the event type. This has to come
        // before packing, which depends on the same type.
        order.stCmdData.construct(order.chEventType);
        Bytes packet(6);  // frame and message id
        const Bytes body = Packed(notify);
        packet.insert(packet.end(), body.begin(), body.end());
        return packet;
    }
    static BufferPool::Buffer Buffered(const Bytes& packet, int frame) {
        auto buffer = BufferPool::GetInst().GetBuffer(packet.size());
        std::ranges::copy(packet, buffer->data.begin());
        buffer->dataLen = packet.size();
        // Kept beside the bytes, because the handler counts frames by this number. A test below
        // sends a single byte for frame 2, and it still counts as received.
        buffer->frame = frame;
        return buffer;
    }
    /// Receives the packet. True when it has given the battle an order.
    bool GivesOrder(const Bytes& packet) {
        const std::string before = State();
        handler.AddCachedFrameEventNotifyBuffer(Buffered(packet, 0));  // for any frame
        // Hands the stored packet to the battle without running a frame, so a changed state can
        // only come from the packet.
        handler.OnFixedUpdate();
        return State() != before;
    }
};

TEST_F(ServedFrameTest, IgnoresDamagedPacketsAndOrdersForForeignUnits) {
    const BattleActor& unit = *Put(BattleTeamType::BLUE, 20101, {});
    const Bytes good = Packet(BattleTeamType::BLUE, unit);
    Bytes tooMany = good, cut = good;
    // The count follows the 6 bytes of the header and the 4 of the frame number, so it is at index
    // 10. It claims 61 orders where the packet holds one.
    tooMany[10] = 61;  // orders
    cut.pop_back();
    EXPECT_FALSE(GivesOrder(Packet(BattleTeamType::RED, unit)));
    // The last two are a packet shorter than the header and one that is nothing but the header.
    for (const Bytes& damaged : {tooMany, cut, Bytes(5), Bytes(6)})
        EXPECT_FALSE(GivesOrder(damaged));
    // Comes last to show that the unit does accept orders, and that the handler still works after
    // the damaged packets.
    EXPECT_TRUE(GivesOrder(good));
}

/// After a reconnect, a server may send new frames while it still answers requests for missed ones,
/// and some frames twice.
TEST_F(ServedFrameTest, RunsMissedFramesBeforeNewOnesAndEachOnce) {
    // The states after each frame, first for an undisturbed connection and then for one that was
    // interrupted.
    std::vector<std::string> states[2];
    for (const bool isReconnected : {false, true}) {
        Begin();
        const BattleActor& unit = *Put(BattleTeamType::BLUE, 20101, {});
        const int start = battle->GetCurrentFrame();
        // Each returns the number of frames that the battle may run.
        const auto receive = [&](int frame) {
            const Bytes packet = Packet(BattleTeamType::BLUE, unit, frame);
            handler.AddCachedFrameEventNotifyBuffer(Buffered(packet, start + frame));
            return battle->GetServersCurrentFrame() - start;
        };
        const auto answer = [&](int first, int last) {
            CSGameReStartRsp missed;
            missed.iStartFrame = start + first;
            // Every answer names frame 4 as the server's, even if it carries only some of the
            // frames up to it.
            missed.iServersFrame = start + 4;
            for (int frame = first; frame <= last; ++frame, ++missed.iFrameCnt) {
                const Bytes packet = Packet(BattleTeamType::BLUE, unit, frame);
                const auto length = static_cast<int16_t>(packet.size());
                char* end =
                    reinterpret_cast<char*>(missed.szFrameDataBuff) + missed.iFrameDataBuffSize;
                // A stored frame is its length in two bytes, followed by the packet. Copying the
                // bytes avoids an access to an address that may not be aligned for the number.
                std::memcpy(end, &length, sizeof(length));
                std::ranges::copy(packet, end + sizeof(length));
                missed.iFrameDataBuffSize += static_cast<int32_t>(sizeof(length)) + length;
            }
            handler.OnBattleReStartRsp(missed);
            return battle->GetServersCurrentFrame() - start;
        };
        if (isReconnected) {
            handler.ClearCachePacket(ClearFrameCacheType::EN_TYPE_RECONNECT_SUCC);
            // Frames 1 to 4 are missing, so frame 5 is kept but may not run yet. The same goes for
            // 3, 4 and 6, because the gap at 1 remains.
            EXPECT_EQ(receive(5), 0);
            EXPECT_EQ(answer(3, 4), 0);
            EXPECT_EQ(receive(6), 0);
            // Closes the gap and repeats frame 3. Now 1 to 6 are complete, so all six are released
            // at once.
            EXPECT_EQ(answer(1, 3), 6);
            // A second copy of frame 6 must not count as another frame.
            EXPECT_EQ(receive(6), 6);
        } else {
            for (int frame = 1; frame <= 6; ++frame) EXPECT_EQ(receive(frame), frame);
        }
        for (int frame = 1; frame <= 6; ++frame) {
            RunFrame();
            handler.OnFixedUpdate();
            states[isReconnected].push_back(State());
        }
    }
    // Each packet carries an order, so a frame that ran twice, too late or not at all would make
    // the states differ.
    EXPECT_EQ(states[0], states[1]);
}

/// Frames that arrive before a slow client has its battle are lost. All other missing ones arrive.
TEST_F(ServedFrameTest, OnlyNewClientsRunPastMissingFrames) {
    struct Case {
        std::string_view name;
        bool isViewer = false, isReconnected = false, entersLate = false;
    };
    for (const auto& [name, isViewer, isReconnected, entersLate] :
         {Case{"new player"}, Case{"new viewer", true}, Case{"reconnected player", false, true},
          Case{"reconnected viewer", true, true}, Case{"late player", false, false, true}}) {
        Start(std::make_unique<NetBattleCore>(BattleCoreRunStatus::NORMAL));
        const std::unique_ptr<PVPBattleNetHandler> served =
            isViewer ? std::make_unique<PVPWatchBattleNetHandler>()
                     : std::make_unique<PVPBattleNetHandler>();
        served->OnInit(battle);
        // Tells the handler that frames from before its creation may be missing, as a reconnect
        // does for the other two cases.
        if (entersLate) served->WaitForMissedFrames();
        if (isReconnected) served->ClearCachePacket(ClearFrameCacheType::EN_TYPE_RECONNECT_SUCC);
        served->AddCachedFrameEventNotifyBuffer(Buffered(Bytes(1), 2));
        // Frame 2 arrives without frame 1. New clients go on to 2, while the others stay at 0
        // until the gap is closed.
        EXPECT_EQ(battle->GetServersCurrentFrame(), name.starts_with("new") ? 2 : 0) << name;
        served->AddCachedFrameEventNotifyBuffer(Buffered(Bytes(1), 1));
        EXPECT_EQ(battle->GetServersCurrentFrame(), 2) << name;
    }
}

TEST_F(ServedFrameTest, AcceptsStoredFramesOnlyWithValidLengths) {
    const BattleClock& clock = *battle->GetBattleClock();
    // The valid length comes last, because it moves the clock to 101, and the comparison would
    // then fail for any invalid length after it.
    for (const int length : {-1, 0, 3, 9000, 2}) {
        CSGameReStartRsp reply;
        reply.iStartFrame = 100;
        reply.iFrameCnt = 2;
        // Room for two frames of 2 bytes for the length and 2 for the packet, starting at 0 and 4.
        // A length of 3 would end the first at 5 and leave too little for the second, and 9000
        // goes far beyond the data.
        reply.iFrameDataBuffSize = 8;
        for (const int at : {0, 4})
            std::memcpy(reply.szFrameDataBuff + at, &length, sizeof(int16_t));
        handler.OnBattleReStartRsp(reply);
        // Two frames from 100 on end at 101. An answer with a wrong length must not bring the
        // clock there.
        EXPECT_EQ(clock.GetServersCurrentFrame() == 101, length == 2) << length;
    }
}

}  // namespace
