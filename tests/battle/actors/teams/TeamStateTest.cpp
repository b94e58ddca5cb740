/*
 * Checks the state a team keeps for its units during a running battle: blocked skill groups, team
 * buffs, group lists and a stack limit that depends on time. Most buff tests go through one helper
 * that writes a single buff row and starts the battle. They then give the buff to the team's
 * storage and look at the buffs of the individual units. Time passes only through steps of 100 ms,
 * so the step counts and the durations in the tables belong together.
 */
#include <gtest/gtest.h>

#include "../../BattleScene.h"
#include "battle/actors/BattleActor.h"
#include "battle/actors/BattleActorResData.h"
#include "battle/actors/teams/BattleTeam.h"
#include "battle/actors/teams/BattleTeamBlackboard.h"
#include "battle/actors/teams/BattleTeamBuffStorage.h"
#include "battle/actors/teams/TeamTypes.h"
#include "battle/core/export/BattleTeamExport.h"
#include "battle/skills/buffs/ActorBuffMgr.h"
#include "tables/battle/BattleTypes.h"
#include "tables/battle/Buffs.h"
#include "tables/battle/CombatConstants.h"

namespace {

constexpr int kBuff = 1;
constexpr int kForEver = -1;

struct TeamState : testing::Test, BattleScene {
    /// `duration` is in ms.
    void StartWithBuff(int duration, BuffMergeType merge = {}) {
        // The row has to be written before the battle starts. Each call describes the same buff
        // ID, so a test that calls this twice must end the first battle before the second call.
        ResBuffDescExport row;
        row.m_iBuffID = row.m_iGroupID = kBuff;
        row.m_iContinueTime = duration;
        row.m_chMergeType = static_cast<int8_t>(merge);
        row.m_iStackAmount = row.m_iDoAmount = 1;
        rows.Write<ResBuffDescExport>({row});
        Start();
        StepToStart();
    }
};

TEST_F(TeamState, SkillMutexExpiresAfterItsDuration) {
    Start();
    Step(10);
    BattleTeamBlackboard& blackboard = *Team(BattleTeamType::BLUE)->GetTeamBlackboard();
    blackboard.OnAddCastSkillMutex(7, 500);
    blackboard.OnAddCastSkillMutex(8, 100);
    // After 400 ms the entry of 500 ms is still there, and it goes with the fifth step.
    Step(4);
    EXPECT_TRUE(blackboard.HasAddCastSkillMutex(7));
    EXPECT_FALSE(blackboard.HasAddCastSkillMutex(8));
    Step();
    EXPECT_FALSE(blackboard.HasAddCastSkillMutex(7));
}

// Units are reused after death, so a pointer kept by the old team can come to mean a new unit of
// another team. The red buff must not take the blue one away from that unit when it expires.
TEST_F(TeamState, ExpiringTeamBuffSkipsUnitsThatLeftTheTeam) {
    StartWithBuff(4000);
    BattleTeam& red = *Team(BattleTeamType::RED);
    BattleTeam& blue = *Team(BattleTeamType::BLUE);
    const auto give = [](const BattleTeam& team) {
        team.GetBattleTeamBuffStorage()->AddTeamBuff(kBuff, 1,
                                                     BattleTeamBuffTargetType::HER0ANDDOGFACE, 0);
    };
    BattleActor* traitor = Put(BattleTeamType::RED, kCrumb, {});
    give(red);
    ASSERT_TRUE(BuffsOf(*traitor).IsHaveBuffId(kBuff));
    // The unit leaves its old team before its own team changes, and joins the new one afterwards,
    // so that each list is edited while it matches the unit.
    red.RemoveMemberBySwitchTeam(traitor);
    traitor->ChangeBattleTeam(&blue);
    blue.AddMemberBySwitchTeam(traitor);
    Kill(*traitor);
    // These 2.5 s let the dead unit become free for reuse while the red buff of 4 s is still
    // running.
    Step(25);

    give(blue);
    BattleActor* next = Put(BattleTeamType::BLUE, kCrumb, {});
    // Without reuse the rest of the test would pass without having tested anything.
    ASSERT_EQ(next, traitor) << "the object was not reused";
    // The red buff is now 5 s old and has expired, while the blue one has had only 2.5 s of its 4
    // s.
    Step(25);
    EXPECT_FALSE(red.GetBattleTeamBuffStorage()->IsHaveBattleTeamBuffByBuffID(kBuff));
    EXPECT_TRUE(BuffsOf(*next).IsHaveBuffId(kBuff));
}

TEST_F(TeamState, GivesPermanentBuffToSpawnedAndRevivedUnits) {
    StartWithBuff(kForEver);
    Team(BattleTeamType::BLUE)
        ->GetBattleTeamBuffStorage()
        ->AddTeamBuff(kBuff, 1, BattleTeamBuffTargetType::HER0ANDDOGFACE, 0);
    Step(10);
    // Both units appear a second after the buff was given, so they can only get it on spawning.
    BattleActor* hero = PutHero(BattleTeamType::BLUE, {});
    BattleActor* soldier = Put(BattleTeamType::BLUE, kCrumb, {});
    const auto hasBuff = [](const BattleActor* unit) { return BuffsOf(*unit).IsHaveBuffId(kBuff); };
    EXPECT_TRUE(hasBuff(hero) && hasBuff(soldier));
    for (BattleActor* actor : {hero, soldier}) Kill(*actor);
    ASSERT_FALSE(hasBuff(hero) || hasBuff(soldier));
    // Heroes and soldiers come back through different calls, and both have to hand out the team's
    // buffs again.
    hero->OnActorRevival(BattleActorRevivalType::EN_ACTORREVIVALTYPE_DEAD, 10000);
    soldier->OnActorBeRevival({}, LogicVector3::forward, 10000);
    EXPECT_TRUE(hasBuff(hero) && hasBuff(soldier));
}

TEST_F(TeamState, StacksRepeatedBuffOnlyIfItsMergeTypeAllowsIt) {
    // The number is the expected stack count after the same buff was given twice. Go by it and not
    // by the names: the first merge type stays at 1 and the second reaches 2.
    for (const auto& [merge, times] : {std::pair(BuffMergeType::BUFFERMERGRES_CASTERSTACK, 1),
                                       {BuffMergeType::BUFFERMERGRES_GROUPIDREPLACE, 2}}) {
        StartWithBuff(kForEver, merge);
        BattleTeamBuffStorage& buffs = *Team(BattleTeamType::BLUE)->GetBattleTeamBuffStorage();
        for (int i = 0; i < 2; ++i)
            buffs.AddTeamBuff(kBuff, 1, BattleTeamBuffTargetType::HER0ANDDOGFACE, 0);
        EXPECT_EQ(buffs.GetBattleTeamBuffList()[0]->m_CurStack, times);
        End();
    }
}

TEST_F(TeamState, AppliesBuffAfterDelayAndRemovesItFromAllUnits) {
    StartWithBuff(kForEver);
    BattleTeamBuffStorage& buffs = *Team(BattleTeamType::BLUE)->GetBattleTeamBuffStorage();
    const BattleActor* soldier = Put(BattleTeamType::BLUE, kCrumb, {});
    const BattleActor* hero = PutHero(BattleTeamType::BLUE, {});
    const auto hasBuff = [](const BattleActor* unit) { return BuffsOf(*unit).IsHaveBuffId(kBuff); };
    buffs.AddTeamBuff(kBuff, 1, BattleTeamBuffTargetType::HER0ANDDOGFACE, 500);
    // A delay of 500 ms has not led to the buff after five steps. The sixth applies it to both
    // units.
    Step(5);
    EXPECT_FALSE(hasBuff(soldier) || hasBuff(hero));
    Step();
    EXPECT_TRUE(hasBuff(soldier) && hasBuff(hero));
    buffs.RemoveTeamBuff(kBuff);
    EXPECT_FALSE(hasBuff(soldier) || hasBuff(hero));
}

/// The unit has left its group, and joins no other.
TEST_F(TeamState, ListsUnitThatChangedTeamsInTheActiveGroup) {
    constexpr auto kLed = BattleTeamGroupType::TEAMGROUP2;
    Start();
    BattleTeam& red = *Team(BattleTeamType::RED);
    BattleTeam& blue = *Team(BattleTeamType::BLUE);
    BattleActor* traitor = Put(BattleTeamType::RED, kCrumb, {});
    RowsOf(*traitor).SetCanTeamCtr(true);
    red.RemoveMemberBySwitchTeam(traitor);
    traitor->ChangeBattleTeam(&blue);
    blue.SetTeamGroupType(kLed);
    blue.AddMemberBySwitchTeam(traitor);
    // The list is held by reference, so the second check sees the removal without asking for the
    // list again.
    const auto& shown = blue.GetBattleTeamExport()->GetMember(kLed);
    EXPECT_TRUE(shown.Contains(traitor->GetBattleActorExport()));
    blue.RemoveMemberBySwitchTeam(traitor);
    EXPECT_EQ(shown.Count(), 0);
    // Puts the unit back into the team it names as its own before the battle ends.
    blue.AddMemberBySwitchTeam(traitor);
}

TEST_F(TeamState, BuildingDamageStackLimitGrowsWithBattleTime) {
    std::vector<ResBattleSettingDescExport> settings(3);
    for (int i = 0; i < 3; ++i) settings[i].m_iTypeID = 40 + i;
    // The first row holds the ends of the periods and the third the stack limits at the same
    // index. The steps below cross 800 and 1000 ms, and -1 means that the last period has no end.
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
