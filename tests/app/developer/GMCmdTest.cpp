/*
 * Tests developer commands, which consist of a name and a list of arguments that may itself hold
 * further commands. They reach the battle in two ways: directly through ExecuteCmd, or as JSON
 * text in a synchronised battle event, which also needs a setting in the tables. The fixture is
 * itself a BattleScene, so the tests start, step and end the battle with its methods and read the
 * effects from teams, actors and the captured log.
 */
#include "app/developer/GMCmd.h"

#include <gtest/gtest.h>

#include "LogCapture.h"
#include "battle/BattleScene.h"
#include "battle/actors/attributes/BattleActorAttrMgr.h"
#include "battle/actors/teams/BattleTeam.h"
#include "battle/actors/teams/BattleTeamGroup.h"
#include "battle/core/Battle.h"
#include "battle/core/BattleEventInput.h"
#include "battle/core/BattleEventMgr.h"
#include "battle/map/spawn/BattleSpawnMgr.h"
#include "tables/Ids.h"
#include "tables/battle/Attributes.h"
#include "tables/battle/BattleTypes.h"
#include "tables/battle/CombatConstants.h"

namespace {

constexpr int kRed = static_cast<int>(BattleTeamType::RED);

// The command handler is installed globally, so the destructor removes it again before the scene
// underneath is destroyed.
struct GMCmdTest : testing::Test, BattleScene {
    GMCmdTest() { GMCmd::Install(); }
    ~GMCmdTest() override { BattleGmInterface::Install(nullptr); }

    /// Passes a command to the battle as a server does.
    void Receive(const std::string& text) {
        battle->GetBattleEventMgr()->AddSyncBattleEvent(
            {BattleTeamType::BLUE, BattleEventArgs_GmCmd{text}});
        // The event only waits in the event manager until the battle takes a step.
        Step();
    }
    int Attack(const BattleActor* actor) const {
        return AttrsOf(*actor).GetAttr(ResAttrType::EN_ATTR_ATK);
    }
    LogCapture log;
};

TEST_F(GMCmdTest, RunsOnlyKnownCommandsWithValidArguments) {
    Start();
    StepToStart();
    const BattleActor* crumb = Put(BattleTeamType::RED, 20001, {0, 0, 50000});
    const int attack = Attack(crumb);
    // The second argument is a command of its own, a name followed by its arguments, applied to
    // the team in the first. Attack rises by 10000.
    GMCmd::ExecuteCmd("EffectTeamBuff", {{kRed}, {GMArgs{{"SetAddAtk"}, {true}}}});
    EXPECT_EQ(Attack(crumb), attack + 10000);
    // A team number of -1 is ignored without a log entry.
    GMCmd::ExecuteCmd("EffectTeamBuff", {{-1}, {GMArgs{{"SetAddAtk"}, {true}}}});
    EXPECT_EQ(log.Text(), "");

    GMCmd::ExecuteCmd("EnableTeamGod", {{kRed}, {1}});  // a number instead of a flag
    // Here the flag is missing altogether. Neither this call nor the one with the wrong type may
    // switch god mode on.
    GMCmd::ExecuteCmd("EnableTeamGod", {{kRed}});
    GMCmd::ExecuteCmd("system", {{"ls"}});
    EXPECT_FALSE(Team(BattleTeamType::RED)->IsEnableGMGod());
    EXPECT_NE(log.Text().find("There is no command system"), std::string::npos);
    EXPECT_EQ(Attack(crumb), attack + 10000);

    // Each round wraps the previous command in another EffectTeam, ten levels deep. There is no
    // expectation: the test passes if the call returns and the battle can still step.
    GMArgs nested{{kRed}, {GMArgs{{"LevelUp"}}}};
    for (int i = 0; i < 10; ++i) nested = {{kRed}, {GMArgs{{"EffectTeam"}, nested[0], nested[1]}}};
    GMCmd::ExecuteCmd("EffectTeam", nested);
    Step();
}

TEST_F(GMCmdTest, TeamGroupSetPosMovesTheGroup) {
    Start();
    StepToStart();
    BattleTeam* team = Team(BattleTeamType::RED);
    BattleActor* crumb = Put(BattleTeamType::RED, 20001, {0, 0, 50000});
    const auto first = BattleTeamGroupType::TEAMGROUP1;
    team->OnJoinBattleTeamGroup(first, 20001, crumb);
    // The group is addressed by its exported number, and the position is one nested list of x, y
    // and z.
    GMCmd::ExecuteCmd("TeamGroupSetPos",
                      {{team->GetBattleTeamGroup(first)->GetBattleTeamGroupExport()},
                       {GMArgs{{20000}, {0}, {30000}}}});
    EXPECT_EQ(PositionOf(*crumb).x, 20000);
    EXPECT_EQ(PositionOf(*crumb).z, 30000);
    GMCmd::ExecuteCmd("OnDropItem", {{1}, {2}, {3}, {4}, {5}});
    EXPECT_EQ(log.Text(), "");
}

TEST_F(GMCmdTest, TestMonsterFliesAndDoesNotCountForAWave) {
    Start();
    StepToStart();
    // The requested height is 0, yet the monster must end up above the ground.
    GMCmd::ExecuteCmd("SpwanOneTestMonster", {{Ids::Units::Flake}, {GMArgs{{0}, {0}, {50000}}}});
    const TList<BattleActor*>& monsters =
        Team(BattleTeamType::RED)->GetMember(BattleActorType::DOGFACE);
    ASSERT_EQ(monsters.Count(), 1);
    EXPECT_GT(PositionOf(*monsters[0]).y, 0);
    // Kills the test monster with its team; the wave's death count must remain 0.
    GMCmd::ExecuteCmd("KillAllArm", {{kRed}});
    EXPECT_EQ(battle->GetBattleSpawnMgr()->GetTotleWaveDeadCnt(), 0);
}

TEST_F(GMCmdTest, RunsServerCommandsOnlyWhenTheTablesAllowIt) {
    Start();
    StepToStart();
    // The text form is a JSON array holding the name and then the array of arguments.
    const std::string god = "[\"EnableTeamGod\",[" + std::to_string(kRed) + ",true]]";
    Receive(god);
    EXPECT_FALSE(Team(BattleTeamType::RED)->IsEnableGMGod());
    // The first battle ends before the row is written, so the second one starts with commands
    // allowed.
    End();

    ResBattleSettingDescExport allowed;
    allowed.m_iTypeID = GMCmd::kServerCommandsSetting;
    allowed.m_Param[0] = 1;
    rows.Write<ResBattleSettingDescExport>({allowed});
    Start();
    StepToStart();
    // Broken or incomplete texts must leave the battle running, because the valid command sent
    // after them has to work.
    for (const char* nonsense : {"", "{}", "[\"AddBuff\"]", "[1,2]", "[[[[[["}) Receive(nonsense);
    EXPECT_NE(log.Text().find("ExecuteStringCmd failed! JSON= [\"AddBuff\"]"), std::string::npos);
    Receive(god);
    EXPECT_TRUE(Team(BattleTeamType::RED)->IsEnableGMGod());
}

}  // namespace
