/*
 * Checks the text that describes the AI teams of a battle: none without a battle, then one entry
 * for a team given known food, wood, gold and a group.
 */
#include "app/developer/BattleDebugTools.h"

#include <gmock/gmock.h>

#include "battle/BattleScene.h"
#include "battle/actors/teams/BattleTeam.h"
#include "tables/battle/BattleTypes.h"

namespace {

TEST(BattleDebugTools, ReportsTheStateOfEachAITeam) {
    // Has to run before a scene starts, while there is no battle to report.
    EXPECT_THAT(BattleDebugTools::GetTeamAIRuntimeInfo(), testing::IsEmpty());
    BattleScene scene;
    scene.Start();
    scene.StepToStart();
    BattleTeam* team = scene.Team(BattleTeamType::RED);
    BattleActor* crumb = scene.Put(BattleTeamType::RED, BattleScene::kCrumb, {0, 0, 50000});
    team->OnJoinBattleTeamGroup(BattleTeamGroupType::TEAMGROUP2, BattleScene::kCrumb, crumb);
    team->ChangeMaxFood(8);
    team->AddFood(3);
    team->AddWood(21, {});
    team->AddGold(12, {});
    // ElementsAre accepts exactly one entry, so no second team may be listed.
    EXPECT_THAT(BattleDebugTools::GetTeamAIRuntimeInfo(),
                testing::ElementsAre("队伍：RED\t敌人\n卡组ID：0\t决策ID：10000\t人口：3/8\t"
                                     "金币：12\n木材：21\n\n编队2\t当前节点：\n"));
}

}  // namespace
