/*
 * Runs a battle in steps of 100 ms and checks what a team remembers over time: skill groups that
 * are blocked for a while, and a stack limit that rises as the battle goes on. Table rows have to
 * be written before the battle starts.
 */
#include <gtest/gtest.h>

#include "../../BattleScene.h"
#include "battle/actors/teams/BattleTeam.h"
#include "battle/actors/teams/BattleTeamBlackboard.h"
#include "battle/actors/teams/BattleTeamBuffStorage.h"
#include "tables/battle/BattleTypes.h"
#include "tables/battle/CombatConstants.h"

namespace {

struct TeamMemory : testing::Test, BattleScene {};

TEST_F(TeamMemory, KeepsAGroupOfSkillsForTheCasterAsLongAsHeSaid) {
    Start();
    Step(10);
    BattleTeamBlackboard& blackboard = *Team(BattleTeamType::BLUE)->GetTeamBlackboard();
    blackboard.OnAddCastSkillMutex(7, 500);
    blackboard.OnAddCastSkillMutex(8, 100);
    // Four steps are 400 ms, so the entry of 500 ms still holds and the one of 100 ms is gone. One
    // more step ends the first as well.
    Step(4);
    EXPECT_TRUE(blackboard.HasAddCastSkillMutex(7));
    EXPECT_FALSE(blackboard.HasAddCastSkillMutex(8));
    Step();
    EXPECT_FALSE(blackboard.HasAddCastSkillMutex(7));
}

TEST_F(TeamMemory, LimitsTheBonusAgainstBuildingsByTheTimeOfTheBattle) {
    std::vector<ResBattleSettingDescExport> settings(3);
    for (int i = 0; i < 3; ++i) settings[i].m_iTypeID = 40 + i;
    // These are the ends of three periods, and the -1 leaves the last one open, so its limit of 3
    // stays.
    const int times[] = {800, 1000, -1};
    for (int i = 0; i < 3; ++i) {
        settings[0].m_Param[i] = times[i];
        settings[2].m_Param[i] = i + 1;  // stacks
    }
    rows.Write<ResBattleSettingDescExport>(settings);
    Start();
    const BattleTeamBuffStorage& buffs = *Team(BattleTeamType::BLUE)->GetBattleTeamBuffStorage();
    const int limits[] = {1, 2, 2, 3, 3};
    Step(6);
    for (const int limit : limits) {
        Step();
        EXPECT_EQ(buffs.GetCurBuildDmgLimit().m_StackLimit, limit)
            << battle->GetBattleAccuTime() << " ms";
    }
}

}  // namespace
