#include "battle/ai/ActorAISystem.h"

#include "battle/ai/ActorAIVision.h"
#include "battle/skills/CastScene.h"
#include "tables/GameCoreDataMgr.h"
#include "tables/Ids.h"
#include "tables/battle/SkillTypes.h"
#include "tables/battle/Skills.h"

namespace {

struct ActorAISystemTest : CastScene {};

TEST_F(ActorAISystemTest, ForgetsOrdersAfterAFrameAndMarksAfterTheirTime) {
    constexpr auto kStop = Bev_Command::BEVCMD_STOP_SEEKPATH;
    ActorAISystem& mind = MindOf(*crumb);
    ActorAICmdSystem& orders = mind.m_ActorAICmdSystem;
    ActorAISkillDecision& marks = mind.m_ActorAISkillDecision;
    mind.EnableAI(true);
    marks.AddSkillMutexFilter(7, 200);
    marks.AddSkillMutexFilter(8, 300);
    for (const int frame : {1, 2, 3}) {
        orders.PostMessage(kStop);
        EXPECT_TRUE(orders.HasCurFrameCmd(kStop));
        Step();
        EXPECT_FALSE(orders.HasCurFrameCmd(kStop));
        EXPECT_EQ(marks.HasSkillMutexFilter(7), frame < 2);
        EXPECT_EQ(marks.HasSkillMutexFilter(8), frame < 3);
    }
}

/// The crumb is the nearest one, and the stray is out of reach.
TEST_F(ActorAISystemTest, AimsAtTheGivenTargetUnlessItsSkillPrefersAnother) {
    const struct {
        bool onlyNearest, takesOthers;
        BattleActor* CastScene::*given;
        BattleActor* CastScene::*aim;  // null for nobody
    } cases[] = {{false, false, &CastScene::neighbour, &CastScene::neighbour},
                 {false, false, &CastScene::stray, nullptr},
                 {false, true, &CastScene::stray, &CastScene::crumb},
                 {true, false, &CastScene::neighbour, nullptr},
                 {true, true, &CastScene::neighbour, &CastScene::crumb}};
    for (const auto& [onlyNearest, takesOthers, given, aim] : cases) {
        ResSkillDescExport row =
            *GameCoreDataMgr::Instance()->GetGameData<ResSkillDescExport>(kGlint * 100 + 1);
        row.m_TargetFilters[0].m_chType =
            onlyNearest ? static_cast<int8_t>(SkillTargetFilterType::SKILLTARGETFILTERTYPE_DISTANCE)
                        : 0;
        row.m_chIsCanCastNotTarget = takesOthers;
        rows.Write<ResSkillDescExport>({row});
        SetUp();
        Step(10);  // until it looks around
        MindOf(*lamp).GetActorAIVision()->OnFixedUpate(0);
        ActorAISkillFilter filter;
        filter.OnCreate(lamp);
        EXPECT_EQ(filter.DoFilterSkillTarget(Skill(kGlint), false, this->*given),
                  aim ? this->*aim : nullptr)
            << onlyNearest << takesOthers;
    }
}

TEST_F(ActorAISystemTest, CastsWhatMattersMostOfWhatIsReady) {
    using Skills = Ids::Skills;
    for (const int group : {Skills::FrostLob, Skills::EmberFan, Skills::Spark}) Learn(group);
    Step(10);
    MindOf(*lamp).GetActorAIVision()->OnFixedUpate(0);
    const MobaSkill* chosen = MindOf(*lamp).m_ActorAISkillDecision.DecisionSkill(false, crumb, 0);
    ASSERT_TRUE(chosen);
    EXPECT_EQ(chosen->GetSkillGroupID(), Skills::FrostLob);
}

TEST_F(ActorAISystemTest, TheKeeperAimsAtLeadersThatAreNearThenAtWhoShootsThenAtTheNearest) {
    using Units = Ids::Units;
    constexpr int kNear = 40000, kFar = 70000;
    const struct {
        int unit, distance;
    } kComing[] = {{Units::Spitter, kFar},
                   {Units::Crumb, 20000},
                   {Units::Spitter, kNear},
                   {Units::ShardCaptain, kNear + 10000}};
    for (BattleActor* actor : {crumb, neighbour, stray}) Kill(*actor);
    BattleActor* keeper = PutHero(BattleTeamType::BLUE, {});
    ASSERT_TRUE(keeper);
    SkillsOf(*keeper).OnAddEquipSkill(Ids::Skills::Spark * 100 + 1);
    ActorAIVision& eyes = *MindOf(*keeper).GetActorAIVision();
    for (const auto& [unit, distance] : kComing) {
        const BattleActor* next = Put(BattleTeamType::RED, unit, {0, 0, distance});
        Step(20);  // until he looks around
        eyes.OnFixedUpate(0);
        EXPECT_EQ(eyes.GetSuitableTarget(), next) << unit << " at " << distance;
    }
}

}  // namespace
