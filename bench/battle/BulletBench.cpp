/*
 * Measures the skill system while one volley of bullets flies through a field of units, next to a
 * plain loop over all pairs. BulletScene writes its own skill row and graph, starts the battle
 * from them and places one shooter and its enemies. FrameOfBullets then ticks only the skill
 * manager, and fires again whenever the flight time has passed.
 */
#include "../engine/Allocations.h"
#include "base/MathUtils.h"
#include "battle/BattleScene.h"
#include "battle/actors/BattleActor.h"
#include "battle/core/Battle.h"
#include "battle/protocol/FrameCommands.h"
#include "battle/skills/casts/BattleActorSkillMgr.h"
#include "battle/skills/casts/MobaSkill.h"
#include "battle/skills/casts/SkillMgr.h"
#include "tables/battle/BattleTypes.h"
#include "tables/battle/SkillPhases.h"

// A frame of 300 bullets among 600 units, compared with testing each bullet against each unit.

namespace {

// kBullets must equal m_ScatterBaseNum in the graph, or the two benchmarks compare different
// amounts of work.
constexpr int kBullets = 300, kFlightFrames = 200;

// The start node leads to the scatter node, which writes its end points to 'end', and the bullet
// node reads its target from there. A distance of 200000 at speed 10000 takes 20 seconds, which
// are the 200 ticks of 100 in kFlightFrames.
const char* const kGraph = R"(<?xml version='1.0'?><flow><head/><nodes><StartNode ID='1'/>
<ScatterAttackNode ID='2'><f name='m_ScatterMode' val='SPECIFIED_DIRECTIONAL'/>
<f name='m_ScatterBaseNum' val='300'/><f name='m_OffsetAngle' val='12000'/>
<f name='mBAddDis' val='true'/><f name='mFlyMaxDis' val='200000'/>
<f name='m_StartInputName' val='attacker'/><f name='m_EndInputName' val='target'/>
<f name='m_EndOutputName' val='end'/></ScatterAttackNode>
<BulletNode ID='3'><f name='mStartName' val='attacker'/><f name='mTargetName' val='end'/>
<f name='mSpeed' val='10000'/><f name='mBFlySerch' val='RealTimeSearch'/></BulletNode>
</nodes><links><link><src node_id='1' name='mOutput'/><dst node_id='2' name='mIput'/></link>
<link><src node_id='2' name='mOutput'/><dst node_id='3' name='mIput'/></link></links></flow>)";

struct BulletScene : BattleScene {
    BattleActor* lamp;
    std::vector<BattleActor*> crumbs;

    BulletScene() {
        constexpr int kGlint = 21004;
        ResSkillPhaseDescExport phase;
        phase.m_iResID = kGlint * 1000 + 10;
        phase.m_chTargetType = static_cast<int8_t>(SkillTargetType::SKILL_TARGETTYPE_ALLENEMY);
        phase.m_chAreaType = static_cast<int8_t>(SkillPointAreaType::ASKILLPOINTAREA_RECTANGLE);
        phase.m_AreaParam[0] = 5000;
        // The row and the graph must be written before Start(), so that the battle finds them when
        // it loads.
        rows.Write<ResSkillPhaseDescExport>({phase});
        rows.WriteAsset("Assets/Res/data/Skill/Glint.xml", kGraph);
        Start();
        StepToStart();
        lamp = Put(BattleTeamType::BLUE, kSmallLamp, {});
        // 20 columns of 30 make 600 units, with x from -190000 to 190000 and z from -290000 to
        // 290000. The shift by 10000 keeps the origin, where the shooter stands, free.
        for (int x = -10; x < 10; ++x)
            for (int z = -15; z < 15; ++z)
                crumbs.push_back(
                    Put(BattleTeamType::RED, kCrumb, {x * 20000 + 10000, 0, z * 20000 + 10000}));
    }
    void Shoot() {
        SkillTriggerParam aim;
        aim.inputTargetType = SkillCastInputMode::EN_SKILLINPUT_ACTOR;
        aim.targetActor = crumbs[0];
        lamp->GetActorSkillMgr()->GetSkillByGroupID(21004)->CastSkill(aim,
                                                                      SkillInputCastType::AUTO);
    }
};

void FrameOfBullets(benchmark::State& state) {
    BulletScene scene;
    SkillMgr& skills = *scene.battle->GetSkillMgr();
    // Ticks until no skill is running before it casts, so that volleys don't overlap. It would not
    // return if a skill never ended.
    const auto shoot = [&] {
        while (skills.GetActiveSkillRunTime().Count() > 0) skills.OnFrameTick(100);
        scene.Shoot();
    };
    // The second call first plays the volley of the first one to its end, which warms up a whole
    // flight. Its own volley is in the air when the timing starts.
    shoot();
    shoot();
    int frame = 0;
    AllocationCounter allocations(state);
    for (auto _ : state) {
        // True at frames 200, 400 and so on. Casting is not timed, only the flight is.
        if (++frame % kFlightFrames == 0) {
            state.PauseTiming();
            shoot();
            state.ResumeTiming();
        }
        skills.OnFrameTick(100);
    }
}
BENCHMARK(FrameOfBullets)->Unit(benchmark::kMicrosecond);

// 300 * 600 = 180,000 tests per iteration. The direction {7071, 0, 7071} is a diagonal of length
// 10000, as 7071 is 10000 divided by the square root of 2.
void EachAgainstEach(benchmark::State& state) {
    BulletScene scene;
    for (auto _ : state)
        for (int i = 0; i < kBullets; ++i)
            for (const BattleActor* crumb : scene.crumbs)
                benchmark::DoNotOptimize(MathUtils::InRect(crumb->GetPosition(), {i * 100, 0, 0},
                                                           {7071, 0, 7071}, 5000, 1000));
}
BENCHMARK(EachAgainstEach)->Unit(benchmark::kMicrosecond);

}  // namespace
