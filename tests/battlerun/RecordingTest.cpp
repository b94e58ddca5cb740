/*
 * Plays a scripted battle while recording it, then checks that the recording leads back to the
 * same states. The handler builds each frame's commands, saves them to the recorder and passes
 * them to the battle; after each step the test takes a hash and a digest of the state. The same
 * file is then replayed normally, fast-forwarded, or fed frame by frame to a server core, and the
 * states are compared by frame. This works only if each run also creates and kills the elite at
 * the same points, as that happens outside the recorded commands.
 */
#include <gtest/gtest.h>

#include "LogCapture.h"
#include "TemporaryFolder.h"
#include "base/StateVisitor.h"
#include "battle/Wire.h"
#include "battle/actors/ActorMgr.h"
#include "battle/actors/ActorTypes.h"
#include "battle/actors/BattleActor.h"
#include "battle/actors/teams/BattleTeam.h"
#include "battle/core/Battle.h"
#include "battle/core/BattleCoreDump.h"
#include "battle/core/BattleCreateUtils.h"
#include "battle/core/BattleEventMgr.h"
#include "battle/core/BattlePhases.h"
#include "battle/core/BattleUIDGenerate.h"
#include "battle/core/NetBattleCore.h"
#include "battle/core/PVPBattleHandler.h"
#include "battle/core/PVPBattleRecorder.h"
#include "battle/core/PVPBattleReplayer.h"
#include "battle/core/PVPMobaBattle.h"
#include "battle/core/ServerReplay.h"
#include "battle/map/MapConfig.h"
#include "battle/map/PVPMobaConfigSerializer.h"
#include "battle/protocol/BattleCreation.h"
#include "battle/protocol/FrameCommands.h"
#include "battle/protocol/Replay.h"
#include "battlerun/BattleRun.h"
#include "battlerun/StageRecord.h"
#include "engine_core/Files.h"
#include "foundation/Text.h"
#include "tables/GameDataMgr.h"
#include "tables/Ids.h"
#include "tables/battle/BattleTypes.h"
#include "tables/battle/Monsters.h"

namespace {

// The handler ends the battle in this frame, and frames count from 1, so the state of frame n is
// at index n - 1.
constexpr int kFrames = 300;
// One call with this step must run exactly one frame, since a state is stored after each call.
constexpr BattleStepTime kFrame{.fixedStep = 100'000};

/// Stands in for a server: the keeper walks about, and wins in the last frame.
class ScriptedHandler : public PVPBattleHandler {
  public:
    void OnFixedUpdate() override {
        CSBattleFrameEventNotify notify;
        notify.iFrame = m_Battle->GetCurrentFrame();
        // Frames without a command are saved too. A move every tenth frame takes x from -14000 in
        // frame 10 to 15000 in frame 300.
        if (notify.iFrame % 10 == 0) {
            auto& move =
                *Add(notify, CSBattleFrameEventType::BATTLEFRAMEEVENT_BATTLE_MOVE).stBattleMove;
            move.stTargetPos.x = notify.iFrame * 100 - 15000;
            move.stTargetPos.z = -30000;
            move.chCtrlActorCnt = 1;
            move.CtrlActorID[0] = static_cast<int>(BattleTeamType::BLUE);
        }
        // Frame 300 is also a multiple of 10, so it carries two commands, the move first and then
        // the end.
        if (notify.iFrame == kFrames)
            Add(notify, CSBattleFrameEventType::BATTLEFRAMEEVENT_BATTLE_GAME_END_NOTIFY)
                .stBattleGameEndNotify->chWinerLegionType =
                static_cast<int8_t>(LegionType::LEGION_JUSTICE);
        Save(notify);
        OnBattleFrameEventNotify(notify);
    }

  private:
    // Appends a command for the BLUE team and returns its data, in which the caller fills the part
    // that belongs to the type.
    static CSFrameCmdData& Add(CSBattleFrameEventNotify& notify, CSBattleFrameEventType type) {
        CSFrameCmdReq& order = notify.astCmdList[notify.chCmdCnt++].stFrameCmd;
        order.chTeamType = static_cast<int8_t>(BattleTeamType::BLUE);
        order.chEventType = static_cast<int8_t>(type);
        // This must come before the return, because callers write through the member for this type
        // at once.
        order.stCmdData.construct(order.chEventType);
        return order.stCmdData;
    }
    static void Save(const CSBattleFrameEventNotify& notify) {
        uint8_t bytes[8088];
        int32_t used = 0;
        EXPECT_EQ(notify.pack(std::span(bytes), 8088, used, 1), VornError::VORN_NO_ERROR);
        // Hands over only the bytes that pack reported as used, not the whole buffer.
        BattleCore::Ins()->GetRecorder()->SaveBattleFrameData(
            std::span(bytes).first(static_cast<size_t>(used)));
    }
};

class ScriptedBattle : public PVPMobaBattle {
  public:
    using PVPMobaBattle::PVPMobaBattle;
    void OnInit(int iRandSeed) override {
        PVPMobaBattle::OnInit(iRandSeed);
        // Set after the base class's OnInit, so that the scripted handler is the one in place when
        // the battle starts.
        SetHandler(std::make_unique<ScriptedHandler>());
    }
};

/// Advances with the clock, as a stage does, instead of waiting for a server. Records the battle.
class RecordingCore : public NetBattleCore {
  public:
    RecordingCore() : NetBattleCore(BattleCoreRunStatus::NORMAL) {
        SetRecorder(std::make_unique<PVPBattleRecorder>(std::string(70, 'v'), 1'000'000));
    }
    void OnFixedUpdate(const BattleStepTime& time) override { RunFrames(FramesDue(time)); }
};

class RecordingTest : public testing::Test {
  protected:
    RecordingTest() {
        m_Tables.OnInit();
        m_Record = MakeStageRecord({.stage = 5, .seed = 3});
        // The replay file is looked up by this number, so it must agree with the 42 passed to
        // GetReplayFilePath.
        m_Record->ullBattleID = 42;
        m_Record->chBattleVsMode = 1;
        m_Map = PVPMobaConfigSerializer::GetMobaPvpConfigByID(0, "data/Spawner/Moba/1");
    }

    // Two independent views of the battle after a frame; equality needs both to agree.
    struct FrameState {
        uint64_t state;
        Md5Digest digest;
        bool operator==(const FrameState&) const = default;
    };

    /// Call this before each frame. Creates an elite in frame 50 and kills it in frame 80.
    static void SpawnAndKillElite(Battle& battle) {
        BattleTeam& ebb = *battle.GetTeam(BattleTeamType::RED);
        if (battle.GetCurrentFrame() == 50) {
            const auto* row = BattleRowOf<ResMobaMonsterDescExport>(Ids::Units::ShardCaptain);
            // The ID is drawn from the battle's own generator, so a replay must make this call at
            // the same point to draw the same one.
            BattleActor* elite = BattleCreateUtils::CreateBattleActor(
                static_cast<BattleActorType>(row->GetActorType()), &ebb, row, {0, 0, 30000},
                LogicVector3::forward,
                battle.GetBattleUIDGenerate()->GetUIDByType(UIDType::UID_BATTLEACTOR), 1, nullptr);
            ebb.AddMember(elite);
            elite->OnActorSpawn(true);
        }
        if (battle.GetCurrentFrame() != 80) return;
        // Leaves the loop right after the kill, so only the first match dies and the list is not
        // walked further after OnDie.
        for (BattleActor* actor : ebb.GetActorList())
            if (actor->GetResID() == Ids::Units::ShardCaptain)
                return (void)actor->OnDie(battle.GetTeam(BattleTeamType::BLUE)->GetHero());
    }

    // Hands the battle to the core and steps until there is a result. The limit of 400 ends the
    // loop if the battle never finishes.
    static std::vector<FrameState> Run(BattleCore& core, std::unique_ptr<Battle> newBattle) {
        // Taken before the move, which leaves newBattle empty; the object itself stays where it
        // is.
        Battle& battle = *newBattle;
        core.AddBattle(std::move(newBattle));
        core.OnStart();
        std::vector<FrameState> states;
        while (battle.GetBattleRusult() == BattleRusult::RESULT_NONE && states.size() < 400) {
            SpawnAndKillElite(battle);
            core.OnFixedUpdate(kFrame);
            states.push_back(GetState(core));
        }
        return states;
    }
    static FrameState GetState(BattleCore& core) {
        StateHash hash;
        core.CurBattle()->State(hash);
        return {hash.Value(), core.GetDump().ComputeDigest(*core.CurBattle())};
    }

    std::vector<FrameState> Record() const {
        RecordingCore core;
        core.OnInit();
        auto battle =
            std::make_unique<ScriptedBattle>(m_Record->stSceneParams.iSceneID, m_Map.get());
        battle->OnInit(m_Record->iRandSeed);
        battle->SetCreateParams(m_Record.get());
        BattleCreateUtils::CreateBattleLegions(battle.get(), *m_Record);
        battle->OnReadyLoadBatle();
        auto states = Run(core, std::move(battle));
        core.OnUnInit();
        return states;
    }

    // Builds the battle from the parameters read from the file, not from m_Record. Returns no
    // states if the file can't be opened as a replay.
    std::vector<FrameState> Replay() const {
        BattleCreateParams record;
        auto replayer = std::make_unique<PVPBattleReplayer>();
        if (!replayer->OnInit(PVPBattleReplayUtils::GetReplayFilePath(42), record)) return {};
        ReplaysBattleCore core(std::move(replayer));
        core.OnInit();
        auto states =
            Run(core, BattleCreateUtils::CreatePVPBattle(m_Map.get(), record, true, false, {}));
        // Read before OnUnInit, while the core still has its battle.
        m_Result = core.CurBattle()->GetBattleRusult();
        core.OnUnInit();
        return states;
    }

    // Declared first, so it is created before the other members and destroyed after them.
    const TemporaryFolder m_Folder;
    GameDataMgr m_Tables;
    std::unique_ptr<BattleCreateParams> m_Record;
    std::unique_ptr<MobaPvpConfig> m_Map;
    // Mutable because Replay is const but leaves the result here for the test to check.
    mutable BattleRusult m_Result{};
};

TEST_F(RecordingTest, ReplayMatchesRecordedBattleFrameByFrame) {
    const auto recorded = Record();
    ASSERT_EQ(recorded.size(), kFrames);
    const auto replayed = Replay();
    // mismatch stops at the end of the shorter range, so a replay that matches but ends after 250
    // frames gives 250 and is reported as frame 251.
    const auto firstDifference = std::ranges::mismatch(recorded, replayed).in1 - recorded.begin();
    EXPECT_GE(firstDifference, kFrames)
        << "the first difference is in frame " << firstDifference + 1;
    EXPECT_EQ(m_Result, BattleRusult::JUSTICE_WIN);

    BattleReplaysHeader header;
    EXPECT_TRUE(PVPBattleReplayUtils::GetPVPBattleReplaysHeader(
        PVPBattleReplayUtils::GetReplayFilePath(42), header));
    EXPECT_EQ(header.ullBattleID, 42u);
    EXPECT_EQ(header.iSceneID, m_Record->stSceneParams.iSceneID);
    EXPECT_EQ(header.chBattleVsMode, m_Record->chBattleVsMode);
    EXPECT_EQ(header.chBattleResult, static_cast<int>(BattleRusult::JUSTICE_WIN));
    EXPECT_GT(header.astTeamExtraInfos[static_cast<int>(BattleTeamType::BLUE)].nDogfaceKillCnt, 0);
    EXPECT_EQ(header.iFrameCnt, kFrames);
    // The recorder was given 70 characters, of which the header keeps 63.
    EXPECT_EQ(header.szGameVersion, std::string(63, 'v'));
}

TEST_F(RecordingTest, FastForwardReachesSameStateAndContinues) {
    const auto recorded = Record();
    BattleCreateParams record;
    auto replayer = std::make_unique<PVPBattleReplayer>();
    ASSERT_TRUE(replayer->OnInit(PVPBattleReplayUtils::GetReplayFilePath(42), record));
    ReplaysBattleCore core(std::move(replayer));
    core.OnInit();
    core.AddBattle(BattleCreateUtils::CreatePVPBattle(m_Map.get(), record, true, false, {}));
    core.OnStart();
    // Stops before frame 50, so this test needs no elite. Index 39 holds frame 40, and the single
    // step after it must reach frame 41.
    core.QuickUpdate(40);
    EXPECT_EQ(GetState(core).state, recorded[39].state);
    core.OnFixedUpdate(kFrame);
    EXPECT_EQ(GetState(core).state, recorded[40].state);
}

/// Logs what is reported to the servers about a recomputed battle.
class Servers : public ServerReplayNetInterface {
  public:
    // Registers this object as the receiver of the reports; the destructor clears it so that no
    // pointer to a dead object remains.
    Servers() { Install(this); }
    ~Servers() override { Install(nullptr); }

    bool DoSendFrameMd5(int nGcRoomID, int nBsRoomID, int frame, std::span<const uint8_t> md5,
                        std::span<const uint8_t> /*protoMd5*/) override {
        AddToLog("digest", frame, nGcRoomID, nBsRoomID, md5);
        return true;
    }
    bool DoSendGameEndResult(int frame, int nGcRoomID, int nBsRoomID,
                             const CSStatisticsBattle& /*statistics*/,
                             std::span<const uint8_t> lastMd5) override {
        AddToLog("end", frame, nGcRoomID, nBsRoomID, lastMd5);
        return true;
    }

    std::string log;

  private:
    void AddToLog(const char* what, int frame, int nGcRoomID, int nBsRoomID,
                  std::span<const uint8_t> md5) {
        // Brings both reports into one order, as they pass the frame at different positions. Only
        // the digest's length is logged, not its content.
        log += Format("{0} {1} {2} {3} {4}; ", what, frame, nGcRoomID, nBsRoomID, md5.size());
    }
};

TEST_F(RecordingTest, ServerReplayMatchesRecordingAndReportsResult) {
    const auto recorded = Record();
    BattleCreateParams record;
    PVPBattleReplayer replayer;
    ASSERT_TRUE(replayer.OnInit(PVPBattleReplayUtils::GetReplayFilePath(42), record));
    // Declared before the core, so it is still installed when the core is destroyed.
    Servers servers;
    ServerReplayBattleCore core;
    core.OnInit();
    core.AddBattle(BattleCreateUtils::CreateServerReplayBattle(m_Map.get(), record, true));
    auto& battle = dynamic_cast<PVPMobaServerReplayBattle&>(*core.CurBattle());
    battle.SetGcRoomID(7);
    battle.SetBsRoomID(8);
    for (int frame = 1; frame <= kFrames; ++frame) {
        SpawnAndKillElite(battle);
        // The replayer serves only as the source of commands here; the test drives it by hand with
        // frame numbers from 1.
        replayer.OnFixedUpdate(frame);
        CSBattleFrameEventNotify notify;
        // Packs and unpacks the commands, so the core gets what would arrive after a trip through
        // the wire format.
        Unpack(notify, Packed(*replayer.GetBattleFrameEventNotify()));
        // The 7 is the room number set above. The time uses integer division, so it goes from 1000
        // in frame 1 to 1030 in frame 300.
        core.ServerReplayUpdate(7, &notify, 1000 + frame / 10);
        ASSERT_EQ(GetState(core), recorded[static_cast<size_t>(frame - 1)]) << "in frame " << frame;
    }
    EXPECT_EQ(battle.GetBattleRusult(), BattleRusult::JUSTICE_WIN);
    // The second call must add nothing, as the log holds a single digest entry for frame 300. The
    // end entry precedes it because the last update already reported the result.
    battle.SendBattleFrameMd5();
    battle.SendBattleFrameMd5();
    EXPECT_EQ(servers.log, "end 300 7 8 16; digest 300 7 8 16; ");

    EXPECT_FALSE(core.CheckFrameTimeout(1090));  // the last frame came at 1030
    EXPECT_FALSE(core.CheckFrameTimeout(1091));  // the last check was just now
    // Now 660 have passed since the last frame and 599 since the previous call, so neither
    // condition holds the timeout back.
    EXPECT_TRUE(core.CheckFrameTimeout(1690));
    core.DelBattle(7);
    EXPECT_FALSE(core.GetBattle());
    core.OnUnInit();
}

/// Returns the offset in the file after `count` frames.
size_t OffsetAfter(const std::string& bytes, int count) {
    // The file is a row of blocks, each a four-byte size followed by that many bytes. One block
    // precedes the frames, hence the <= in the loop: with sizes 100 and 20, the offset after one
    // frame is 104 + 24 = 128.
    size_t at = 0;
    for (int part = 0; part <= count; ++part) {
        int32_t size = 0;
        // Copied rather than read through a pointer, since a block can start at an unaligned
        // offset.
        std::memcpy(&size, bytes.data() + at, sizeof(size));
        at += sizeof(size) + static_cast<size_t>(size);
    }
    return at;
}

TEST_F(RecordingTest, ReplayEndsWhereTheRecordingIsTruncated) {
    const LogCapture log;
    const auto recorded = Record();
    const std::string file = PVPBattleReplayUtils::GetReplayFilePath(42);
    std::string bytes = engine::Files::Read(file).value();
    // Keeps 200 whole frames and three of the four size bytes of frame 201.
    bytes.resize(OffsetAfter(bytes, 200) + 3);
    engine::Files::Write(file, bytes);
    const auto replayed = Replay();
    // The extra state comes from the step in which the replay finds no further frame and ends, so
    // the comparison below leaves it out.
    EXPECT_EQ(replayed.size(), 201u);
    EXPECT_TRUE(std::equal(replayed.begin(), replayed.end() - 1, recorded.begin()));

    engine::Files::Write(file, bytes.substr(0, 100));
    EXPECT_TRUE(Replay().empty());
}

TEST_F(RecordingTest, DoesNotCreateBattleWithOnlyOneSide) {
    for (const auto side : {BattleTeamType::RED, BattleTeamType::BLUE}) {
        // Made anew in each round, so that only one side is inactive at a time.
        const auto record = MakeStageRecord({});
        record->astTeamStateParams[static_cast<int>(side)].chBActive = 0;
        EXPECT_FALSE(BattleRun(*record, Shopping::Close).IsReady());
    }
}

}  // namespace
