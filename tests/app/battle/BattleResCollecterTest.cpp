/*
 * Checks which asset paths a battle asks to have loaded before it starts. A helper enters a stage
 * through a debug component and then asks a new collecter for its lists of models, AI trees, skill
 * graphs and scene parts. Stage and battle mode do not travel as arguments but through static
 * fields of UIBattleContext, so each test has to set or enter what it wants before it collects.
 */
#include "app/battle/BattleResCollecter.h"

#include <gmock/gmock.h>

#include "app/RunningClient.h"
#include "session/BattleDebug.h"
#include "session/UIBattleContext.h"
#include "tables/GameDataMgr.h"
#include "tables/Ids.h"
#include "tables/battle/Stages.h"

namespace {

using testing::Contains, testing::IsSupersetOf, testing::Not, testing::UnorderedElementsAre;

struct BattleResCollecterTest : RunningClient {
    BattleResCollecterTest() {
        StartClient();
        EXPECT_TRUE(WaitUntil(IsAtLogin)) << Log();
    }
    /// Returns the assets of a stage, for a player with Spark and `skills`.
    static BattleResCollecter::CollectResList AssetsOf(int stage, std::vector<int> skills = {}) {
        // The fields have to be filled before EnterBattle, which takes no arguments.
        auto* debug = engine::Object::Create("debug")->Add<BattleDebug>();
        debug->levelId = stage;
        // A group becomes the id of one of its skills: group 12 gives 1201.
        for (const int group : skills) debug->chooseSkillIds.push_back(group * 100 + 1);
        debug->EnterBattle();
        return BattleResCollecter().GetBattleLoadResList();
    }
    static std::string Model(const std::string& name) {
        return "Assets/Res/Model/" + name + ".prefab";
    }
    static std::string HeadBar(const std::string& name) {
        return "Assets/Res/UI/Prefab/" + name + ".prefab";
    }
};

TEST_F(BattleResCollecterTest, ListsOnlyAssetsThatTheStageNeeds) {
    // Stale values are planted on purpose: the checks hold only if entering stage 1 replaces them.
    UIBattleContext::levelType = MobaResDBMeta::BattleLevelType::LEVEL_ABYSS;  // previous battle
    UIBattleContext::abyssID = 2;
    const auto list = AssetsOf(1);
    EXPECT_THAT(list.modelList, IsSupersetOf({Model("Keeper"), Model("SeaWall"), Model("Crumb"),
                                              Model("Skitter"), HeadBar("HPMyTeam_Wall")}));
    EXPECT_THAT(list.modelList, Not(Contains(Model("Slab"))));
    // This matcher is exact, so a third id or a repeated one fails as well.
    EXPECT_THAT(list.allAIIdList, UnorderedElementsAre(101, 201));
    EXPECT_THAT(list.skillflow, Contains("Assets/Res/data/Skill/Spark.xml"));
    EXPECT_THAT(list.sceneResList, Contains("Assets/Res/Scene/Background/HarbourDusk.prefab"));
    EXPECT_TRUE(list.teamResCollecter.front().bControlTeam);
}

/// There are more floors than stages.
TEST_F(BattleResCollecterTest, ListsTheAssetsOfTheDeepestAbyssFloor) {
    // Entering a stage fills the rest of the context; the lines below then change just the mode
    // and the ids, and a second collecter reads the result.
    AssetsOf(1);
    UIBattleContext::levelType = MobaResDBMeta::BattleLevelType::LEVEL_ABYSS;
    UIBattleContext::levelID = UIBattleContext::abyssID = 20;
    const auto list = BattleResCollecter().GetBattleLoadResList();
    EXPECT_THAT(list.modelList, Contains(Model("OldReef")));
    const auto stages = GameDataMgr::Instance()->GetGameDataList<ResLevelBaseDescExport>();
    // Floor 20 has no stage of its own, so the background expected is that of the last row, at
    // index size - 1.
    EXPECT_THAT(list.sceneResList, Contains(stages[stages.size() - 1]->GetBattleBgPath()));
    // The mode is static and outlives this test, so it is set back.
    UIBattleContext::levelType = MobaResDBMeta::BattleLevelType::LEVEL_MAIN;
}

/// Skills add their own graphs, and those of their buffs and summoned units, each once.
TEST_F(BattleResCollecterTest, ListsAssetsOfSkillsAndTheirSummonsOnce) {
    const auto list = AssetsOf(10, {Ids::Skills::EmberFan, Ids::Skills::LampCall});
    // Times(1) fails both when a summoned unit is missing and when it is listed twice.
    for (const char* called : {"Chip", "SmallLamp"})
        EXPECT_THAT(list.modelList, Contains(Model(called)).Times(1));
    EXPECT_THAT(list.skillflow, Contains("Assets/Res/data/show/singed.xml").Times(1));
    // This skill was not among the two chosen, so its graph must stay out.
    EXPECT_THAT(list.skillflow, Not(Contains("Assets/Res/data/Skill/TarPool.xml")));
}

}  // namespace
