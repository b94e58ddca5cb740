/*
 * Lets the AI fight large battles and checks that they are repeatable, that charges are used in
 * time, and that an early end leaves nothing behind. Begin() places the same units in the same
 * order each time, so runs can be compared frame by frame. Random draws and battle state go into
 * one hash per frame, and the first run supplies the expected values.
 */
#include "battle/ai/ActorAISystem.h"
#include "battle/skills/StrikeScene.h"

namespace {

using Skills = Ids::Skills;
using Units = Ids::Units;

/// 20 Small Lamps with the keeper's skills at a wall, attacked by 20 Crumbs. None can be killed.
struct FightTest : StrikeScene {
    // Empty, so that a test can choose its display before it calls Begin(), or call
    // StrikeScene::SetUp() for the small scene.
    void SetUp() override {}

    void Begin() {
        Start();
        StepToStart();
        const auto put = [this](BattleTeamType team, int resID, const LogicVector3& position) {
            BattleActor* actor = Put(team, resID, position);
            SetHealth(*actor, 50'000'000);
            AIOf(*actor).EnableAI(true);
            return actor;
        };
        put(BattleTeamType::BLUE, Units::SeaWall, {0, 0, -39000});
        // The pairs stand 3000 apart, from x = -30000 to x = 27000.
        for (int i = 0; i < 20; ++i) {
            put(BattleTeamType::RED, Units::Crumb, {(i - 10) * 3000, 0, 20000});
            BattleActor* fighter =
                put(BattleTeamType::BLUE, Units::SmallLamp, {(i - 10) * 3000, 0, -36000});
            MakePermanent(*fighter);
            constexpr int kSkills[] = {Skills::EmberFan, Skills::Arc, Skills::FrostLob,
                                       Skills::Undertow, Skills::Sweep};
            // Each of the five skills goes to four lamps; lamp 7, for example, gets kSkills[2],
            // FrostLob.
            SkillsOf(*fighter).AddSkillByEvent(kSkills[i % 5] * 100 + 1, SkillType::SKILLTYPE_AUTO);
        }
    }
};

TEST_F(FightTest, IsDeterministicWithOrWithoutDisplayAndWithReusedPools) {
    constexpr int kFrames = 3000;
    std::vector<uint64_t> first;
    EverythingShown shown;
    FixedAnchors anchors;
    for (int run = 0; run < 3; ++run) {
        // The display is chosen before the battle begins, so its start is covered as well.
        if (run == 0) BattleDisplayUtils::Register(nullptr, nullptr);
        if (run == 1) BattleDisplayUtils::Register(&anchors, &shown);
        if (run == 2) BattleDisplayUtils::Register(nullptr, &display);
        Begin();
        for (int frame = 0; frame < kFrames; ++frame) {
            Step();
            StateHash state;
            if (frame % 10 == 9) battle->State(state);  // a difference never disappears again
            state("drawn", random->drawn);
            // Cleared so that each hash covers the draws of its own frame, which shows where two
            // runs part even between full states.
            random->drawn.clear();
            if (run == 0) first.push_back(state.Value());
            ASSERT_EQ(state.Value(), first[frame]) << "run " << run << ", frame " << frame;
        }
        EXPECT_EQ(battle->GetCurBattlePhase(), BATTLEPHASE::BATTLE_RUNNING);
    }
    // Frames 2989 and 2999 both end in 9, so both hashes include the full state.
    EXPECT_NE(first[kFrames - 11], first[kFrames - 1]);  // they fight until the end
}

TEST_F(FightTest, AICastsLampCallAsSoonAsAChargeIsReady) {
    StrikeScene::SetUp();
    MakePermanent(*lamp);
    // With Glint gone, LampCall doesn't have to compete with it for the AI's choice.
    SkillsOf(*lamp).RemoveSkillByEvent(kGlint * 100 + 1, SkillType::SKILLTYPE_AUTO);
    for (BattleActor* enemy : {crumb, neighbour, stray}) SetHealth(*enemy, 50'000'000);
    Put(BattleTeamType::BLUE, Units::SeaWall, {0, 0, -39000});  // without a wall, the battle ends
    Learn(Skills::LampCall);
    AIOf(*lamp).EnableAI(true);
    std::string times;
    int last = 0, start = 0;
    for (int i = 0; i < 300; ++i) {
        Step();
        const int cast = Skill(Skills::LampCall)->GetSkillLastCastTime();
        // An unchanged time means that there was no new cast. Times are reported relative to the
        // first one.
        if (cast == last) continue;
        if (last == 0) start = cast;
        last = cast;
        times += std::to_string(cast - start) + " ";
    }
    EXPECT_EQ(times, "0 1100 12100 24100 ");
}

TEST_F(FightTest, BattleEndedEarlyReturnsAllPooledObjects) {
    int atTheStart = -1;
    for (const int frames : {60, 73, 97, 150}) {
        Begin();
        const int inUse = BattleObjectPoolMgr::Inst->CountInUse();
        if (atTheStart < 0) atTheStart = inUse;
        EXPECT_EQ(inUse, atTheStart);
        Step(frames);
        // Makes sure that a skill is really running when the battle ends; otherwise the test would
        // prove nothing.
        EXPECT_GT(battle->GetSkillMgr()->GetActiveSkillRunTime().Count(), 0);
        End();
        EXPECT_EQ(log.Text(), "") << "ended after frame " << frames;
    }
}

}  // namespace
