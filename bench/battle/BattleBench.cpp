/*
 * Measures whole battle frames and some of their parts: digests, replayed and live server packets,
 * waves that die, and reads of attributes. CrowdedBattle runs a recorded stage until its units
 * fight, QuietBattle builds a small scene of standing units, and BattleBetweenPlayers starts a
 * core that is fed with or without packets. The helpers reach the battle through
 * BattleCore::CurBattle(), so a battle must be current before Fill, Handler or Notify is called.
 * Setup and warm-up run before the timed loop or with the timer paused.
 */
#include "../engine/Allocations.h"
#include "battle/BattleScene.h"
#include "battle/actors/BattleActor.h"
#include "battle/actors/attributes/BattleActorAttrMgr.h"
#include "battle/actors/teams/BattleTeam.h"
#include "battle/core/Battle.h"
#include "battle/core/BattleClock.h"
#include "battle/core/BattleCreateUtils.h"
#include "battle/core/BattlePhases.h"
#include "battle/core/BattleSpawnUtils.h"
#include "battle/core/NetBattleCore.h"
#include "battle/core/PVPBattleHandler.h"
#include "battle/core/export/BattleActorExport.h"
#include "battle/map/MapConfig.h"
#include "battle/map/PVPMobaConfigSerializer.h"
#include "battle/map/spawn/SpawnGroupInfo.h"
#include "battle/protocol/BattleCreation.h"
#include "battle/protocol/Connection.h"
#include "battle/protocol/FrameCommands.h"
#include "battle/skills/casts/BattleActorSkillMgr.h"
#include "battlerun/BattleRun.h"
#include "battlerun/StageRecord.h"
#include "tables/GameDataMgr.h"
#include "tables/Ids.h"
#include "tables/battle/Attributes.h"
#include "tables/battle/BattleTypes.h"

// A frame of a battle in which all units fight (the keeper with five skills, the others at a wall
// that holds), and one in which all units stand.

namespace {

constexpr int kFightFrames = 4000;   // before the battle ends by time
constexpr int kFramesToWall = 1300;  // frames until all have arrived and the pools are warm
constexpr double kStep = 0.02;       // seconds

// Takes a default stage record and clears its monster group, so that the number of units is set by
// the benchmarks and not by the stage.
std::unique_ptr<BattleCreateParams> WithoutWaves() {
    auto record = MakeStageRecord({});
    record->stSceneParams.iFreshMonsterCfgGroupID = 0;
    return record;
}

/// Gives a unit enough health to survive the benchmark.
void Harden(BattleActor& actor) {
    constexpr int kExtraHealth = 50'000'000;
    // The maximum goes up before the health, so the health doesn't exceed it in between.
    BattleActorAttrMgr& attrs = *actor.GetActorAttrMgr();
    attrs.AttrOpeAdd(ResAttrType::EN_ATTR_MAX_HP, kExtraHealth, ATTRADDTYPE::ATTRADD_BASE);
    attrs.AttrOpeAdd(ResAttrType::EN_ATTR_HP, kExtraHealth, ATTRADDTYPE::ATTRADD_BASE);
}

// A stage whose constructor already plays the first 1300 frames. Create it outside the timed loop,
// or that approach is measured too.
class CrowdedBattle {
  public:
    explicit CrowdedBattle(int units)
        : m_Record(WithoutWaves()), m_Run(*m_Record, Shopping::Close) {
        using Skill = Ids::Skills;
        // The current battle exists here because m_Run, built in the initialiser list, has created
        // it.
        BattleTeam& keepers = *BattleCore::CurBattle()->GetTeam(BattleTeamType::BLUE);
        Harden(*keepers.GetBase());
        // A skill id is its group times 100 plus the level-like suffix 1: group 21004 would give
        // 2100401.
        for (const int group : {Skill::EmberFan, Skill::Arc, Skill::Beam, Skill::FrostLob})
            keepers.GetHero()->GetActorSkillMgr()->OnAddEquipSkill(group * 100 + 1);
        Fill(units);
        for (int frame = 0; frame < kFramesToWall; ++frame) m_Run.Step();
    }
    void Step() { m_Run.Step(); }
    Md5Digest Digest() const { return m_Run.Digest(); }
    // Static, and works on the current battle, so it also fills battles that were not made by this
    // class, as in BattleBetweenPlayers.
    static void Fill(int units) {
        for (int i = 0; i < units; ++i) Put(i);
    }

  private:
    static void Put(int index) {
        // Rows of 50, centred on x = 0. Unit 0 stands at x = -25 * 1400 = -35000, unit 49 at 24 *
        // 1400 = 33600, and unit 50 begins the next row at x = -35000, z = 1400.
        constexpr int kColumns = 50, kGap = 1400;
        SpawnGroupInfo group;
        group.MonsterId = Ids::Units::Crumb;
        const LogicVector3 place{(index % kColumns - kColumns / 2) * kGap, 0,
                                 index / kColumns * kGap};
        BattleActor* crumb = BattleSpawnUtils::CreateBattleActor(
            BattleCore::CurBattle(), {0, 0, -10000}, BattleTeamType::RED, group, place);
        Harden(*crumb);
    }

    // Must stay above m_Run: members are built in this order, and the run is constructed from
    // *m_Record. It also outlives the run on destruction.
    std::unique_ptr<BattleCreateParams> m_Record;
    BattleRun m_Run;
};

void FrameOfABattle(benchmark::State& state) {
    // Declared and loaded before the battle, so that the tables are there when it is created and
    // are destroyed after it.
    GameDataMgr tables;
    tables.OnInit();
    const int units = static_cast<int>(state.range(0));
    CrowdedBattle battle(units);
    // The library multiplies this value by the iterations and divides by the elapsed time, which
    // gives 0.02 s over the time of one frame. At 200 microseconds a frame it shows 100: so many
    // frames fit into one step.
    state.counters["FramesInAStep"] =
        benchmark::Counter(kStep, benchmark::Counter::kIsIterationInvariantRate);
    // Created after the warm-up, so that it doesn't cover the allocations of the setup.
    AllocationCounter allocations(state);
    for (auto _ : state) battle.Step();
}
// The number of iterations is fixed, as the library would otherwise choose its own and could run
// past the end of the battle. With the warm-up it comes to 1300 + 4000 = 5300 frames, or 106
// seconds of battle.
BENCHMARK(FrameOfABattle)
    ->Arg(100)
    ->Arg(400)
    ->Iterations(kFightFrames)
    ->Unit(benchmark::kMicrosecond);

/// The digest that servers compare: takes less time than a frame of that battle.
void DigestOfABattle(benchmark::State& state) {
    GameDataMgr tables;
    tables.OnInit();
    // Const, and not stepped in the loop: each iteration digests the same state, so the number of
    // iterations can be left to the library.
    const CrowdedBattle battle(static_cast<int>(state.range(0)));
    for (auto _ : state) benchmark::DoNotOptimize(battle.Digest());
}
BENCHMARK(DigestOfABattle)->Arg(100)->Arg(400)->Unit(benchmark::kMicrosecond);

/// Returns stored frames as the server sends them to a returning player.
std::vector<std::unique_ptr<CSGameReStartRsp>> StoredFrames(int count) {
    // The first 6 bytes of a packet are left for a header. They stay zero here, and the frame is
    // packed behind them.
    constexpr size_t kHeaderSize = 6;
    std::vector<std::unique_ptr<CSGameReStartRsp>> replies;
    for (int frame = 1; frame <= count; ++frame) {
        CSBattleFrameEventNotify notify;
        notify.iFrame = frame;
        uint8_t packet[100] = {};
        int32_t used = 0;
        notify.pack(std::span(packet).subspan(kHeaderSize), sizeof(packet) - kHeaderSize, used, 1);
        // The size covers the header but not its own two bytes. If 20 bytes were packed, size is
        // 26 and the reply needs room for 28.
        const auto size = static_cast<int16_t>(kHeaderSize + static_cast<size_t>(used));
        const size_t needed = sizeof(size) + static_cast<size_t>(size);
        // Starts a new reply for the first frame, or when the packet doesn't fit into the last
        // one, so that no packet is split between two replies. The check for an empty list must
        // come first, since back() needs an element.
        if (replies.empty() || static_cast<size_t>(replies.back()->iFrameDataBuffSize) + needed >
                                   sizeof(replies.back()->szFrameDataBuff)) {
            auto& reply = *replies.emplace_back(std::make_unique<CSGameReStartRsp>());
            reply.iStartFrame = frame;
            reply.iServersFrame = count;
        }
        CSGameReStartRsp& reply = *replies.back();
        // Copied as bytes, because after packets of odd length the position need not be aligned
        // for an int16_t.
        std::memcpy(reply.szFrameDataBuff + reply.iFrameDataBuffSize, &size, sizeof(size));
        std::memcpy(reply.szFrameDataBuff + reply.iFrameDataBuffSize + sizeof(size), packet,
                    static_cast<size_t>(size));
        // The number of bytes used is also the position where the next packet goes, so it must
        // include the length prefix.
        reply.iFrameDataBuffSize += static_cast<int32_t>(needed);
        ++reply.iFrameCnt;
    }
    return replies;
}

/// Creates a battle in which all units walk to a wall that holds.
std::unique_ptr<BattleCore> BattleBetweenPlayers(std::unique_ptr<BattleCore> core, bool isServed) {
    constexpr int kUnits = 100;
    const auto record = WithoutWaves();
    const auto map = PVPMobaConfigSerializer::GetMobaPvpConfigByID(0, "data/Spawner/Moba/1");
    core->OnInit();
    core->AddBattle(BattleCreateUtils::CreatePVPBattle(map.get(), *record, !isServed, false, {}));
    core->OnStart();
    // Only after OnStart, and before the units are placed. Harden and Fill look up the current
    // battle, which is the one just added to this core.
    Harden(*BattleCore::CurBattle()->GetTeam(BattleTeamType::BLUE)->GetBase());
    CrowdedBattle::Fill(kUnits);
    return core;
}

// The cast is not checked, so call this only in a battle that was created with isServed.
PVPBattleNetHandler& Handler() {
    return static_cast<PVPBattleNetHandler&>(*BattleCore::CurBattle()->GetPVPBattleHandler());
}

/// 3,000 frames of a battle between players. With stored packets (1) they take at most a tenth
/// longer than without a server (0).
void FramesBetweenPlayers(benchmark::State& state) {
    constexpr int kFrames = 3000;
    const bool isServed = state.range(0) == 1;
    GameDataMgr tables;
    tables.OnInit();
    // Built once and only read by the iterations, so packing them is not part of the measured
    // time.
    const auto replies = StoredFrames(kFrames);
    for (auto _ : state) {
        // Each iteration needs a fresh battle, because the last one has already run its 3,000
        // frames. Creating it is not timed.
        state.PauseTiming();
        std::unique_ptr<BattleCore> core;
        if (isServed)
            core = std::make_unique<NetBattleCore>(BattleCoreRunStatus::BACK_FRAME);
        else
            core = std::make_unique<LocalBattleCore>();
        core = BattleBetweenPlayers(std::move(core), isServed);
        // Refers into the core and is valid only until core.reset() below, hence a new reference
        // in each iteration.
        const Battle& battle = *BattleCore::CurBattle();
        state.ResumeTiming();
        // Handing over the replies is timed as well, since it is part of what a server costs. The
        // loop after it counts frames and not updates, so both variants run equally far, however
        // many frames one update plays.
        if (isServed)
            for (const auto& reply : replies) Handler().OnBattleReStartRsp(*reply);
        while (battle.GetCurrentFrame() < kFrames) core->OnFixedUpdate({.fixedStep = 100'000});
        // Shutting down and freeing the battle is left out of the time. The timer runs again
        // before the iteration ends, as the next one expects.
        state.PauseTiming();
        core->OnUnInit();
        core.reset();
        state.ResumeTiming();
    }
}
BENCHMARK(FramesBetweenPlayers)->Arg(0)->Arg(1)->Iterations(5)->Unit(benchmark::kMillisecond);

/// Delivers a frame as the server does during the battle. Each order moves the keeper.
void Notify(int frame, int orders) {
    constexpr size_t kHeaderSize = 6, kMaxSize = 8088;
    // Static, so the large message is not built anew for each frame. Old orders stay in the list,
    // and chCmdCnt tells how many of them count.
    static CSBattleFrameEventNotify notify;
    const int keeper =
        BattleCore::CurBattle()->GetTeam(BattleTeamType::BLUE)->GetHero()->GetObjectID();
    notify.iFrame = frame;
    notify.chCmdCnt = static_cast<int8_t>(orders);
    for (int i = 0; i < orders; ++i) {
        CSFrameCmdReq& order = notify.astCmdList[i].stFrameCmd;
        order.chTeamType = static_cast<int8_t>(BattleTeamType::BLUE);
        order.chEventType =
            static_cast<int8_t>(CSBattleFrameEventType::BATTLEFRAMEEVENT_BATTLE_MOVE);
        // Must come before stBattleMove is used: it sets up the part of the command data that
        // belongs to this event type.
        order.stCmdData.construct(order.chEventType);
        CSFrameBattleMove& move = *order.stCmdData.stBattleMove;
        // The target moves each frame and starts over after 20: frame 45 gives 5 * 100 = 500.
        move.stTargetPos.x = frame % 20 * 100;
        move.chCtrlActorCnt = 1;
        move.CtrlActorID[0] = keeper;
    }
    // The packet comes from a pool and is moved to the handler below, so it must not be touched
    // after that.
    auto packet = BufferPool::GetInst().GetBuffer(kMaxSize);
    int32_t used = 0;
    notify.pack(std::span(packet->data).subspan(kHeaderSize), kMaxSize - kHeaderSize, used, 1);
    packet->dataLen = kHeaderSize + static_cast<size_t>(used);
    packet->frame = frame;
    Handler().AddCachedFrameEventNotifyBuffer(std::move(packet));
    // Comes after the packet has been handed over, so that the clock doesn't announce a frame
    // whose packet is not there yet.
    BattleCore::CurBattle()->GetBattleClock()->SetServersCurrentFrame(frame);
}

/// Must not allocate, however many orders the frame contains.
void FrameFromTheServer(benchmark::State& state) {
    constexpr int kFramesToFight = 2000;
    const int orders = static_cast<int>(state.range(0));
    GameDataMgr tables;
    tables.OnInit();
    const auto core =
        BattleBetweenPlayers(std::make_unique<NetBattleCore>(BattleCoreRunStatus::NORMAL), true);
    const Battle& battle = *BattleCore::CurBattle();
    BattleStepTime time{.fixedStep = 100'000};
    // Delivers exactly the next frame and then lets one step of time pass, so a battle that keeps
    // up plays one frame per call.
    const auto step = [&] {
        Notify(battle.GetCurrentFrame() + 1, orders);
        time.now += time.fixedStep;
        core->OnFixedUpdate(time);
    };
    while (battle.GetCurrentFrame() < kFramesToFight) step();
    {
        // The inner scope ends the counter before the check and the shutdown below, which are not
        // part of a frame.
        AllocationCounter allocations(state);
        for (auto _ : state) step();
    }
    // Guards against fast but empty updates: after 1000 iterations the battle must have reached at
    // least frame 3000.
    if (battle.GetCurrentFrame() < kFramesToFight + state.iterations())
        state.SkipWithError("the battle does not run every frame");
    core->OnUnInit();
}
BENCHMARK(FrameFromTheServer)->Arg(0)->Arg(5)->Iterations(1000)->Unit(benchmark::kMicrosecond);

// A scene with units in slanted rows of ten: unit 9 stands at x = 18000, z = 1800 and unit 10 at x
// = 0, z = 2000, so no two share a place. The 100 steps at the end let the scene settle before
// anything is measured.
class QuietBattle : public BattleScene {
  public:
    explicit QuietBattle(int units) {
        Start();
        StepToStart();
        for (int i = 0; i < units; ++i)
            m_Units.push_back(
                Put(BattleTeamType::RED, Ids::Units::Crumb, {i % 10 * 2000, 0, i * 200}));
        Step(100);
    }
    const std::vector<BattleActor*>& Units() const { return m_Units; }

  private:
    std::vector<BattleActor*> m_Units;
};

/// Takes at most a tenth as long without units as with 100.
void FrameOfStandingUnits(benchmark::State& state) {
    QuietBattle battle(static_cast<int>(state.range(0)));
    AllocationCounter allocations(state);
    for (auto _ : state) battle.Step();
}
BENCHMARK(FrameOfStandingUnits)
    ->Arg(0)
    ->Arg(100)
    ->Iterations(kFightFrames)
    ->Unit(benchmark::kMicrosecond);

/// Crumbs so slow that none of them arrives. 1,000 take at most 2.6 times as long as 500.
void FrameOfMovingUnits(benchmark::State& state) {
    QuietBattle battle(static_cast<int>(state.range(0)));
    // The speed is lowered before the AI is switched on, so that no unit sets off at its normal
    // speed.
    for (BattleActor* unit : battle.Units()) {
        unit->GetActorAttrMgr()->AttrOpeSet(ResAttrType::EN_ATTR_MOVE_SPEED, 100,
                                            ATTRADDTYPE::ATTRADD_BASE);
        unit->SetAIEnable(true);
    }
    // Lets the units start walking, so that the timed frames contain movement from the first one
    // on.
    battle.Step(20);
    const LogicVector3 before = battle.Units().back()->GetPosition();
    AllocationCounter allocations(state);
    for (auto _ : state) battle.Step();
    if (battle.Units().back()->GetPosition() == before) state.SkipWithError("no unit moves");
}
BENCHMARK(FrameOfMovingUnits)->Arg(500)->Arg(1000)->Iterations(1000)->Unit(benchmark::kMicrosecond);

/// The second wave of fifty that spawn, die and are removed. A third would end the stage.
void FollowingWave(benchmark::State& state) {
    GameDataMgr tables;
    tables.OnInit();
    CrowdedBattle battle(0);
    const auto& enemies = BattleCore::CurBattle()->GetTeam(BattleTeamType::RED)->GetActorList();
    // The team may already have members before the first wave. New units follow them in the list,
    // so the wave is what stands from this index on.
    const int others = enemies.Count();
    const auto wave = [&] {
        CrowdedBattle::Fill(50);
        // Relies on OnDie leaving the unit in the list. The 30 frames after it give the battle
        // time to remove the dead, which the check at the end confirms.
        for (int i = others; i < enemies.Count(); ++i) enemies[i]->OnDie(nullptr);
        for (int frame = 0; frame < 30; ++frame) battle.Step();
    };
    // The first wave is not timed. It fills the pools that the second one draws from.
    wave();
    AllocationCounter allocations(state);
    for (auto _ : state) wave();
    if (enemies.Count() != others) state.SkipWithError("dead units were not removed");
}
BENCHMARK(FollowingWave)->Iterations(1)->Unit(benchmark::kMicrosecond);

/// Takes at most three times as long as ReadAnArray.
void ReadAttributes(benchmark::State& state) {
    const QuietBattle battle(1);
    BattleActorAttrMgr& attributes = *battle.Units()[0]->GetActorAttrMgr();
    // One iteration reads each id from 0 up to EN_ATTR_MAX, as many values as ReadAnArray reads.
    for (auto _ : state)
        for (int id = 0; id < static_cast<int>(ResAttrType::EN_ATTR_MAX); ++id)
            benchmark::DoNotOptimize(attributes.GetAttr(static_cast<ResAttrType>(id)));
}
BENCHMARK(ReadAttributes);

void ReadAnArray(benchmark::State& state) {
    const std::vector<int> values(static_cast<size_t>(ResAttrType::EN_ATTR_MAX));
    // Lets the compiler assume that the values may be changed elsewhere. Otherwise it could
    // replace the reads by the zeros it has just stored.
    benchmark::DoNotOptimize(values.data());
    for (auto _ : state)
        for (int value : values) benchmark::DoNotOptimize(value);
}
BENCHMARK(ReadAnArray);

// The yardstick for ReadUnitsThroughFacades: the same 100 units and the same two values, taken
// directly from the actor.
void ReadUnits(benchmark::State& state) {
    const QuietBattle battle(100);
    for (auto _ : state)
        for (BattleActor* unit : battle.Units())
            benchmark::DoNotOptimize(unit->GetActorAttrMgr()->GetHP() + unit->GetPosition().z);
}
BENCHMARK(ReadUnits);

/// Reads units as a screen does. Takes at most twice as long as ReadUnits.
void ReadUnitsThroughFacades(benchmark::State& state) {
    const QuietBattle battle(100);
    for (auto _ : state)
        for (BattleActor* unit : battle.Units()) {
            // Fetched again for each unit and iteration, so that getting the facade is part of the
            // cost.
            const BattleActorExport* facade = unit->GetBattleActorExport();
            benchmark::DoNotOptimize(facade->GetHP() + facade->GetPosition().z);
        }
}
BENCHMARK(ReadUnitsThroughFacades);

}  // namespace
