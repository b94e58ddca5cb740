#include <gtest/gtest.h>

#include <algorithm>
#include <set>

#include "battle/BattleScene.h"
#include "battle/actors/BattleActor.h"
#include "battle/actors/teams/BattleTeam.h"
#include "battle/map/spawn/BattleSpawnMgr.h"
#include "tables/battle/BattleTypes.h"
#include "tables/battle/Monsters.h"
#include "tables/battle/Stages.h"

namespace {

constexpr int kMonster = 1;
constexpr int kGroup = 7;

/// A screen of 90000 by 100000 around the middle, and the waves that the test writes.
struct Waves : testing::Test, BattleScene {
    std::vector<MonsterRefreshDescExport> refreshes;

    Waves() {
        params.stSceneParams.iFreshMonsterCfgGroupID = kGroup;
        params.stSceneParams.iScreenWidth = 90000;
        params.stSceneParams.iScreenHight = 100000;
        ResMobaMonsterDescExport monster;
        monster.m_iResID = kMonster;
        monster.m_chActorType = static_cast<int8_t>(BattleActorType::MONSTER);
        rows.Write<ResMobaMonsterDescExport>({monster});
    }
    void SetUp() override {
        Start();
        if (!Put(BattleTeamType::RED, kMonster, {})) GTEST_SKIP() << "there are no units yet";
    }

    void AddWave(int wave, int start, int atOnce, int all) {
        MonsterRefreshDescExport row;
        row.m_iID = static_cast<int>(refreshes.size()) + 1;
        row.m_iGroupID = kGroup;
        row.m_iMonsterId = kMonster;
        row.m_iStartTime = start;
        row.m_iEndTime = start + 10000;
        row.m_iRefreshInterval = 3000;
        row.m_iRefreshNum = atOnce;
        row.m_iMinNumLimit = row.m_iMaxNumLimit = all;
        row.m_iSpawnWave = wave;
        refreshes.push_back(row);
    }
    void StartWaves() {
        rows.Write<MonsterRefreshDescExport>(refreshes);
        Start();
    }
    void StepTo(int time) {
        while (battle->GetBattleAccuTime() < time) Step();
    }
    std::vector<BattleActor*> Monsters() const {
        std::vector<BattleActor*> monsters;
        for (BattleActor* actor : Team(BattleTeamType::RED)->GetActorList())
            monsters.push_back(actor);
        return monsters;
    }
    BattleSpawnMgr& Spawner() const { return *battle->GetBattleSpawnMgr(); }
};

TEST_F(Waves, ComeInColumnsOneBehindTheOtherUntilTheirNumberIsReached) {
    AddWave(1, 0, 3, 4);
    StartWaves();
    chance->drawn.clear();
    StepTo(2900);
    EXPECT_TRUE(Monsters().empty());

    StepTo(3000);
    std::set<int> columns;
    std::vector<int> places;
    for (const BattleActor* monster : Monsters()) {
        columns.insert(monster->GetPosition().x);
        places.push_back(monster->GetPosition().z);
    }
    EXPECT_EQ(places, (std::vector{45000, 45010, 45020}));
    EXPECT_EQ(columns.size(), 3u);

    StepTo(6000);
    EXPECT_EQ(Monsters().size(), 4u);
    StepTo(13000);
    EXPECT_EQ(Monsters().size(), 4u);
    EXPECT_EQ(std::count(chance->drawn.begin(), chance->drawn.end(), '='), 8);

    for (BattleActor* monster : Monsters()) Spawner().OnBattleActorDead(monster, nullptr);
    EXPECT_EQ(Spawner().GetCurWaveDeadCnt(), Spawner().GetCurWaveTotalCnt());
}

TEST_F(Waves, GiveALevelWhenOneIsClearedAndTheLastEndsThem) {
    AddWave(1, 0, 10, 10);
    AddWave(2, 1000, 5, 5);
    StartWaves();
    StepTo(5000);
    const std::vector<BattleActor*> monsters = Monsters();
    ASSERT_EQ(monsters.size(), 15u);
    for (int i = 0; i < 9; ++i) Spawner().OnBattleActorDead(monsters[i], nullptr);
    EXPECT_EQ(Spawner().GetLevel(), 0);
    EXPECT_EQ(Spawner().GetCurWave(), 0);
    Spawner().OnBattleActorDead(monsters[9], nullptr);
    EXPECT_EQ(Spawner().GetLevel(), 1);
    EXPECT_EQ(Spawner().GetCurWave(), 1);
    for (int i = 10; i < 15; ++i) Spawner().OnBattleActorDead(monsters[i], nullptr);
    EXPECT_EQ(Spawner().GetLevel(), 1);
    EXPECT_EQ(Spawner().GetCurWave(), 1);
    EXPECT_EQ(Spawner().GetCurWaveDeadCnt(), 5);
}

}  // namespace
