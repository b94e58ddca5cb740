/*
 * Checks the static state that describes a battle's players, its scene and whose view is shown.
 * Hero and scene tables are written to files first and loaded by GameDataMgr, because skins and
 * scene names are looked up there. The state is shared by both tests, and each ends by checking
 * what ResetData clears.
 */
#include "session/UIBattleContext.h"

#include <gtest/gtest.h>

#include "codec/TableFiles.h"
#include "session/UIMainContext.h"
#include "tables/GameDataMgr.h"
#include "tables/battle/Heroes.h"
#include "tables/battle/Stages.h"

namespace {

using Context = UIBattleContext;
using MobaResDBMeta::LegionType;

TEST(UIBattleContextTest, ReturnsPlayerNamesHeroSkinsAndSceneName) {
    TableFiles files;
    ResMobaSceneDescExport scene;
    scene.m_iSceneID = 5001;
    scene.m_szSpawnName = "harbour";
    files.Write<ResMobaSceneDescExport>({scene});
    ResHeroDescExport hero;
    hero.m_iResID = 7;
    hero.m_HeroSkins[0] = 70;
    files.Write<ResHeroDescExport>({hero});
    GameDataMgr tables;
    tables.OnInit();

    Context::OnInit();
    auto &justice = Context::justiceSelectTeamInfo, &evil = Context::evilSelectTeamInfo;
    Context::SetDebugBattleSelectTeamInfo(0, 1, "Keeper", LegionType::LEGION_JUSTICE, justice, 7);
    // Player ID 1 is now on both sides; the lookup below must return the justice entry, Keeper.
    Context::SetDebugBattleSelectTeamInfo(0, 1, "Double", LegionType::LEGION_EVIL, evil, 0);
    Context::SetDebugBattleSelectTeamInfo(1, 2, "Tide", LegionType::LEGION_EVIL, evil, 0);
    Context::SetDebugBattleSelectTeamInfo(3, 3, "Late", LegionType::LEGION_EVIL, evil, 0);
    // Hero 7 was passed without a skin, so the first skin of its table row, 70, is taken.
    EXPECT_EQ(justice[0].mainSkinInfo.skinID, 70);
    Context::justicePlayerCnt = 1;
    Context::evilPlayerCnt = 2;
    EXPECT_EQ(Context::GetPlayerName(1), "Keeper");
    EXPECT_EQ(Context::GetPlayerName(2), "Tide");
    // Tide is still stored at index 1, but a count of 1 covers index 0 alone, so the name comes
    // back empty.
    Context::evilPlayerCnt = 1;
    EXPECT_EQ(Context::GetPlayerName(2), "");

    Context::sceneID = 5001;
    EXPECT_EQ(Context::GetSceneName(), "harbour");
    Context::ResetData();
    EXPECT_EQ(Context::GetSceneName(), "");
}

TEST(UIBattleContextTest, BattlePlayerIsTheOneBeingWatched) {
    UIMainContext::playerID = 1;
    EXPECT_EQ(Context::GetBattlePlayerID(), 1);
    Context::isInReplayMode = true;
    Context::replayPlayerId = 2;
    EXPECT_EQ(Context::GetBattlePlayerID(), 2);
    Context::watchPlayerID = 3;
    Context::audiencelist = {8, 9};
    // Player 1 is not in the audience {8, 9}, so watchPlayerID is ignored and the replay's player
    // counts. Once 1 joins the list, the watched player 3 takes precedence over the replay.
    EXPECT_EQ(Context::GetBattlePlayerID(), 2);
    Context::audiencelist.push_back(1);
    EXPECT_EQ(Context::GetBattlePlayerID(), 3);
    Context::ResetData();
    EXPECT_EQ(Context::GetBattlePlayerID(), 1);
}

}  // namespace
