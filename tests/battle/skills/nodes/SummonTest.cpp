/*
 * Casts skills whose graphs summon units, use dead bodies or load a carrier, and checks the units
 * or the log marks they leave. CastBy lets any unit cast at its own position, and Summoned lists
 * the living units it has called. The other tests write their own graph for Glint, run SetUp again
 * and count how often a DebugFlowNode was reached. That count covers the whole log, so it adds up
 * over the casts of a test.
 */
#include "battle/actors/ActorTypes.h"
#include "battle/actors/BattleActor.h"
#include "battle/actors/teams/BattleTeam.h"
#include "battle/ai/ActorAISystem.h"
#include "battle/core/Battle.h"
#include "battle/core/BattleSpawnUtils.h"
#include "battle/map/spawn/BattleDeadBodyMgr.h"
#include "battle/skills/CastScene.h"
#include "battle/skills/nodes/GraphNodes.h"

namespace {

constexpr int kLowTide = 20008, kLampCall = 17011, kChipCall = 21003;

struct SummonTest : CastScene {
    void CastBy(BattleActor* actor, int group) {
        BattleActorSkillMgr& skills = SkillsOf(*actor);
        // The skill is added on the first cast and kept for later ones. Its ID is the group times
        // 100 plus 1, such as 1701101 for kLampCall.
        if (!skills.GetSkillByGroupID(group))
            skills.AddSkillByEvent(group * 100 + 1, SkillType::SKILLTYPE_AUTO);
        SkillTriggerParam aim;
        aim.skillCastPos = PositionOf(*actor);
        skills.GetSkillByGroupID(group)->CastSkill(aim, SkillInputCastType::AUTO);
    }
    /// Returns how often flows have reached a DebugFlowNode.
    int CountDebugBreaks() const {
        const std::string text = log.Text(), mark = "Debug Break";
        int marks = 0;
        for (size_t at = 0; (at = text.find(mark, at)) != std::string::npos; at += mark.size())
            ++marks;
        return marks;
    }
    /// Returns the units summoned by this one, and their positions: "20009 at -8000,30000; ".
    std::string Summoned(const BattleActor* caller) const {
        std::string summoned;
        // Searches the caller's own team in the order of its list, which decides the order in the
        // text.
        for (const BattleActor* actor : caller->GetBattleTeam()->GetActorList())
            if (actor->GetCallerActor() == caller && IsAlive(*actor))
                summoned += std::to_string(actor->GetResID()) + " at " +
                            std::to_string(PositionOf(*actor).x) + "," +
                            std::to_string(PositionOf(*actor).z) + "; ";
        return summoned;
    }
};

TEST_F(SummonTest, LowTideSummonsTwoChipsInFrontOfIt) {
    BattleActor* tide = Put(BattleTeamType::RED, kLowTide, {0, 0, 30000});
    CastBy(tide, kChipCall);
    // The chips stand 15000 ahead of the summoner's z of 30000, and 8000 to each side.
    EXPECT_EQ(Summoned(tide), "20009 at -8000,45000; 20009 at 8000,45000; ");
}

TEST_F(SummonTest, SummonedLampStandsBesideItsSummonerAndShoots) {
    Turn(*lamp, LogicVector3::right);
    CastBy(lamp, kLampCall);
    EXPECT_EQ(Summoned(lamp), "20101 at 3000,-9999; ");
    EXPECT_TRUE(Cast(kGlint)) << "the summoner cannot cast again";
    Step(20);
    // Adds up three units, so it does not matter which of them is hit.
    EXPECT_LT(AttrsOf(*stray).GetHP() + AttrsOf(*neighbour).GetHP() + AttrsOf(*crumb).GetHP(), 500);
    CastBy(lamp, kLampCall);
    EXPECT_EQ(Summoned(lamp), "20101 at 3000,-9999; 20101 at 2998,9999; ") << "one on each side";
}

TEST_F(SummonTest, DeadBodiesAtTheAimedPositionAreUsed) {
    WriteGraph("Glint",
               "<OpDeadBodyNode ID='3'><f name='mDeadBodyCnt' val='1'/>"
               "<f name='mDeadBodyTargetType' val='3'/><f name='mOutHitName' val='place'/>"
               "</OpDeadBodyNode>" +
                   DebugNode(4),
               {{3, "mOutput", 4}});
    SetUp();
    ASSERT_TRUE(Cast(kGlint));
    Step(10);
    EXPECT_EQ(CountDebugBreaks(), 0);
    battle->GetBattleDeadBodyMgr()->AddUIDeadBody({0, 0, 0}, 5000);
    ASSERT_TRUE(Cast(kGlint));
    // Nodes behind the target node start 300 ms after the cast, so four steps are enough.
    Step(4);
    EXPECT_EQ(CountDebugBreaks(), 1);
}

TEST_F(SummonTest, CarrierWithoutCapacityReportsUnitsInRange) {
    const std::string keys =
        "<f name='mCarrierRange' val='20000'/><f name='mOutOneName' val='one'/>"
        "<f name='mHitInterVal' val='500'/><f name='mTimeout' val='1000'/>";
    WriteGraph("Glint",
               "<CarrierLoadActorNode ID='3'>" + keys + "</CarrierLoadActorNode>" + DebugNode(4),
               {{3, "mOutputFinish2", 4}});
    SetUp();
    lamp->SetBattleTeamGroup(
        lamp->GetBattleTeam()->GetBattleTeamGroup(BattleTeamGroupType::TEAMGROUP1));
    // The range excludes its own limit: with 20000, a unit at 19999 is inside and one at 20000 is
    // not. The AI is switched off, as a single unit of movement could change the result.
    for (const int x : {19999, 20000})  // the second unit is too far away
        BattleSpawnUtils::CreateBattleActor(battle, kCrumb, {x, 0, 0}, LogicVector3::forward,
                                            BattleTeamType::BLUE, lamp, false, nullptr)
            ->GetAISystem()
            ->EnableAI(false);
    ASSERT_TRUE(Cast(kGlint));
    Step(20);
    EXPECT_EQ(CountDebugBreaks(), 3);  // at once, after 500 ms and after 1000 ms
}

}  // namespace
