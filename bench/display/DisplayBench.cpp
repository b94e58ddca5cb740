/*
 * Measures what showing units, shots, buffs and lightning costs in a rendered frame. Field
 * prepares the assets, a camera, the effect manager and the display commands, and its RenderFrame
 * drives them. The battle benchmarks put their work into one step, repeat it as a warm-up and then
 * measure it with allocations counted. PictureOfTheirTemplates and PictureOfShotsByHand are the
 * yardsticks: they move bare copies of the templates and step just the engine loop.
 */
#include "../engine/Allocations.h"
#include "battle/actors/ActorTypes.h"
#include "battle/skills/display/DisplayCommands.h"
#include "display/ShownBattle.h"
#include "display/effects/EffectMgr.h"
#include "display/effects/EffectPlayer.h"
#include "display/flow/DisplayFlowMgr.h"
#include "display/flow/RuntimeFlowDisplayMgr.h"
#include "engine/animation/SkeletonAnimation.h"
#include "engine/objects/Loop.h"
#include "session/AppSettings.h"

// Rendered frames of a battle, without its logic frames. Each is compared with the engine alone,
// with the same templates. Twice as many units and effects may take 2.5 times as long, and the
// battle's part of a frame no longer than the engine's.

namespace {

using engine::Object;
using engine::Vec3;

constexpr float kFrame = 1 / 60.0f;
constexpr char kCrumb[] = "Assets/Res/Model/Crumb.prefab";
const std::string kShot = "Assets/Res/effectPreab/Battle/spark_shot.prefab";
const std::string kBolt = "Assets/Res/effectPreab/Battle/arc_bolt.prefab";
const std::string kBurning = "Assets/Res/effectPreab/Battle/singed.prefab";
const std::string kCamera = "Assets/Res/UI/Prefab/Battle_Camera_Blue_Rts_1v1.prefab";
constexpr int kShots = 300;

/// Returns the place of the n-th object. All of them are on the screen.
Vec3 PositionOf(int n) {
    // Ten columns 0.6 apart and 20 rows 0.4 apart. For n = 37 this gives x = 7 * 0.6 - 2.7 = 1.5
    // and z = 3 * 0.4 - 4 = -2.8. Places repeat after 200, so the last 100 of the 300 shots lie on
    // the first 100.
    return {static_cast<float>(n % 10) * 0.6f - 2.7f, 0,
            static_cast<float>(n / 10 % 20) * 0.4f - 4};
}

// Changes settings and pools that are reached through classes and not through this object, so the
// destructor has to put them back for the next benchmark.
struct Field : ShownBattle {
    Field() {
        AppSettings::gameQuality = GameQualitySettings::HIGHT_QUALITY;
        // Loads the templates ahead of the frames. kBolt is not among them: the benchmark with
        // lightning preloads it itself.
        for (const std::string& path : {kShot, kBurning, kCamera}) Preload(path);
        Copy(kCamera);
        Object::Create("battle")->Add<EffectMgr>();
        commands.OnInit();
    }
    // Undoes the set-up in reverse: the commands end first, and the effect pool is cleared after
    // them.
    ~Field() {
        commands.OnUnInit();
        EffectMgr::ClearPool();
        AppSettings::Reset();
    }
    // Makes a new object from the root of the template and leaves the template as it is. The path
    // has to lead to a loadable template, as the result is used at once.
    Object* Copy(const std::string& path) const {
        return engine::Copy(assets.GetResAsset<engine::Template>(path)->Root());
    }
    // The commands get the same frame length as Show, so both advance by the same time. Their late
    // update has to stay last.
    void RenderFrame() {
        Show(kFrame);
        commands.OnUpdate(kFrame);
        commands.OnLateUpdate();
    }

    RuntimeFlowDisplayMgr commands;
};

/// Units that walk up and down the field and strike now and then. Every fifth is hit.
class Fighters {
  public:
    Fighters(Field& field, int units, int effects) : m_Field(field) {
        for (int i = 0; i < units; ++i) {
            m_Units.push_back(field.PutShown(LogicVector3::FromFloat(PositionOf(i))));
            field.units.OnEnterStatus(BattleActorExport::Of(m_Units.back()),
                                      ActorBehaviorType::Moving);
        }
        // The effects go to the first units, one each, so there must not be more effects than
        // units. PictureOfFighters passes two fifths: 20 for 50 units and 40 for 100.
        for (int i = 0; i < effects; ++i)
            EffectMgr::PlayEffect(kBurning, ShownBattle::Of(m_Units[i]), "e_bottom", true, {}, 1,
                                  EffectPlayLodType::AWLAYS);
    }
    void LogicFrame() {
        m_Turn = !m_Turn;
        for (size_t i = 0; i < m_Units.size(); ++i) {
            // Starts from the fixed place each time instead of the current one. The units switch
            // between two places 0.2 apart and never drift off the screen, however many frames are
            // run.
            Vec3 place = PositionOf(static_cast<int>(i));
            place.z += m_Turn ? 0.2f : 0;
            ShownBattle::Teleport(*m_Units[i], LogicVector3::FromFloat(place));
            // Hits units 0, 5, 10 and so on, which makes 10 hits in a call with 50 units.
            if (i % 5 == 0)
                m_Field.units.BeAttacked(BattleActorExport::Of(m_Units[i]), nullptr, 1, 0, false,
                                         {}, 0, 0);
        }
    }

  private:
    Field& m_Field;
    std::vector<BattleActor*> m_Units;
    bool m_Turn = false;
};

void PictureOfFighters(benchmark::State& state) {
    constexpr int kFramesPerLogicFrame = 6;
    Field field;
    const auto units = static_cast<int>(state.range(0));
    Fighters fighters(field, units, units * 2 / 5);
    int frame = 0;
    const auto run = [&] {
        // Logic frames come with every sixth picture, so their cost is spread over six iterations
        // in the average. That is ten a second at 60 pictures.
        if (++frame % kFramesPerLogicFrame == 0) fighters.LogicFrame();
        field.RenderFrame();
    };
    // These 120 frames contain 20 logic frames, so walking and being hit have both happened before
    // allocations are counted.
    for (int i = 0; i < 120; ++i) run();  // warms up animations and tints
    AllocationCounter allocations(state);
    for (auto _ : state) run();
}
BENCHMARK(PictureOfFighters)->Arg(50)->Arg(100)->Unit(benchmark::kMicrosecond);

void PictureOfTheirTemplates(benchmark::State& state) {
    // A const field allows Copy but not RenderFrame, so the display commands stay out of this
    // loop.
    const Field field;
    std::vector<Object*> figures;
    // The numbers mirror PictureOfFighters with 100 units: 100 figures and 40 burning effects.
    // Compare with that run and not with the one of 50.
    for (int i = 0; i < 100; ++i) {
        figures.push_back(field.Copy(kCrumb));
        figures.back()->SetPosition(PositionOf(i));
        figures.back()->GetInChildren<engine::SkeletonAnimation>()->Play("run", true);
        if (i < 40) field.Copy(kBurning)->SetPosition(PositionOf(i));
    }
    float step = 0.01f;
    for (auto _ : state) {
        // The sign flips in each frame, so the figures move by 0.01 and back. Their positions
        // change all the time, yet they stay on the screen.
        step = -step;
        for (Object* figure : figures) figure->SetPosition(figure->Position() + Vec3(0, 0, step));
        engine::Loop::Step(kFrame);
    }
}
BENCHMARK(PictureOfTheirTemplates)->Unit(benchmark::kMicrosecond);

void PictureOfShots(benchmark::State& state) {
    Field field;
    BulletArgs shot;
    shot.effectPath = kShot;
    shot.effectPlayLodType = static_cast<uint8_t>(EffectPlayLodType::AWLAYS);
    shot.time = 1e6f;  // they stay on the screen
    for (int i = 0; i < kShots; ++i) {
        shot.startPos = PositionOf(i);
        // A way of 1,000 over a time of 1,000,000 is a thousandth for each unit of time, so the
        // shots are in flight but hardly move.
        shot.targetPos = shot.startPos + Vec3(0, 0, 1e3f);
        field.commands.ExecuteDisplayFlow({shot.Cmd, {}, &shot});
    }
    for (int i = 0; i < 10; ++i) field.RenderFrame();
    AllocationCounter allocations(state);
    for (auto _ : state) field.RenderFrame();
}
BENCHMARK(PictureOfShots)->Unit(benchmark::kMicrosecond);

void PictureOfShotsByHand(benchmark::State& state) {
    const Field field;
    std::vector<Object*> shots;
    for (int i = 0; i < kShots; ++i) {
        shots.push_back(field.Copy(kShot));
        shots.back()->SetPosition(PositionOf(i));
    }
    for (auto _ : state) {
        // A tiny step makes the engine handle a changed position in each frame. Even 10,000 frames
        // add up to only 0.1, so the sign need not flip here.
        for (Object* shot : shots) shot->SetPosition(shot->Position() + Vec3(0, 0, 1e-5f));
        engine::Loop::Step(kFrame);
    }
}
BENCHMARK(PictureOfShotsByHand)->Unit(benchmark::kMicrosecond);

/// In each frame, one shot is fired and one arrives.
void ShotsComeAndGo(benchmark::State& state) {
    Field field;
    FlyEffectArgs shot;
    shot.effectPath = kShot;
    shot.effectPlayLodType = static_cast<uint8_t>(EffectPlayLodType::AWLAYS);
    shot.endPos = {0, 0, 4};
    shot.flyTime = 0.2f;
    // A ring of the last 12 shots. A shot is stopped 12 frames after its start, and 12 frames of
    // 1/60 s are the 0.2 of flyTime. In the first round the slots still hold 0.
    std::vector<int> ids(12);
    size_t next = 0;
    const auto run = [&] {
        field.commands.StopDisplayFlow(ids[next]);
        ids[next] = field.commands.ExecuteDisplayFlow({shot.Cmd, {}, &shot});
        next = (next + 1) % ids.size();
        field.RenderFrame();
    };
    // Goes round the ring five times, so that the measured frames always replace an earlier shot.
    for (int i = 0; i < 60; ++i) run();
    AllocationCounter allocations(state);
    for (auto _ : state) run();
}
BENCHMARK(ShotsComeAndGo)->Unit(benchmark::kMicrosecond);

/// A field that can show skill graphs which only draw.
struct Stage : Field, BattleDispayEventDispatcher {
    Stage() { BattleDisplayUtils::Register(&units, this); }
    // Ends the flows while this object can still take their commands. The Field part, which shuts
    // the commands down, is destroyed after this.
    ~Stage() override { flows.Uninit(); }
    int ExecuteDisplayFlow(const RTFlowDisplayCmdInput& input) override {
        return commands.ExecuteDisplayFlow(input);
    }
    void StopDisplayFlow(int id) override { commands.StopDisplayFlow(id); }
    // Hides nothing for reasons of detail, so each effect that asks is drawn and paid for.
    bool GetLodEffectVisable(LODEffectType, BattleActorExport*, BattleActorExport*) override {
        return true;
    }

    DisplayFlowMgr flows;
};

/// In each frame a unit gets a visible buff, lightning strikes, and the oldest of both ends.
void BuffsAndLightningComeAndGo(benchmark::State& state) {
    Stage stage;
    std::vector<std::string> graphs;
    for (const char* name : {"singed", "chilled", "held", "swept", "sticky", "frozen"}) {
        graphs.push_back("Assets/Res/data/show/" + std::string(name) + ".xml");
        const std::string look = "Assets/Res/effectPreab/Battle/" + std::string(name) + ".prefab";
        // The look of singed is kBurning, which Field has preloaded already.
        if (look != kBurning) stage.Preload(look);
    }
    stage.Preload(kBolt);
    RuntimeFlowParam param;
    param.targetActor = stage.PutShown({0, 0, 30000});
    EffectChainOnActorArgs bolt;
    bolt.effectPath = kBolt;
    bolt.effectPlayLodType = static_cast<uint8_t>(EffectPlayLodType::AWLAYS);
    bolt.startActor = BattleActorExport::Of(stage.PutShown({0, 0, 0}));
    bolt.endActor = BattleActorExport::Of(param.targetActor);
    // Each slot holds the ids of one buff and one lightning. With 12 slots and 6 graphs, slot 7
    // gets graph 1 in every round, and each graph is shown twice at a time once the slots are
    // full.
    std::array<std::pair<int, int>, 12> shown{};
    size_t frame = 0;
    const auto run = [&] {
        auto& [buff, blow] = shown[frame % shown.size()];
        stage.flows.StopFlow(buff);
        stage.StopDisplayFlow(blow);
        buff = stage.flows.ExecuteFlow(graphs[frame % graphs.size()], param);
        blow = stage.ExecuteDisplayFlow({bolt.Cmd, {}, &bolt});
        // The increment has to come after the slot and the graph were chosen, as both use the same
        // frame number.
        if (++frame % 6 == 0) stage.flows.FrameTick(100);
        stage.RenderFrame();
    };
    // 200 frames go round the 12 slots more than 16 times, so each graph has started and stopped
    // often before counting begins.
    for (int i = 0; i < 200; ++i) run();
    AllocationCounter allocations(state);
    for (auto _ : state) run();
}
BENCHMARK(BuffsAndLightningComeAndGo)->Unit(benchmark::kMicrosecond);

}  // namespace
