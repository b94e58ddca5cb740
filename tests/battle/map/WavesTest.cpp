/*
 * Tests how monster waves spawn from table rows, how they count as cleared, and what clearing them
 * brings. AddWave collects rows, a test may still edit them in refreshes, and StartWaves writes
 * them and restarts the battle. StepTo then lets time pass until the monsters are there. Many
 * tests report deaths straight to the spawner, which updates its counters without the unit having
 * to die in a fight, while others kill units for real and step the scene. Listeners and the
 * controlled team are shared by the whole process, so tests that replace them set them back.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <array>
#include <set>

#include "battle/BattleScene.h"
#include "battle/actors/BattleActor.h"
#include "battle/actors/attributes/BattleActorAttrMgr.h"
#include "battle/actors/teams/BattleTeam.h"
#include "battle/core/BattleCreateUtils.h"
#include "battle/core/BattleSpawnUtils.h"
#include "battle/map/spawn/BattleDeadBodyMgr.h"
#include "battle/map/spawn/BattleSpawnMgr.h"
#include "battle/map/spawn/SpawnGroupInfo.h"
#include "battle/protocol/ServerStates.h"
#include "battle/skills/perks/BattleEffect.h"
#include "tables/battle/Attributes.h"
#include "tables/battle/BattleTypes.h"
#include "tables/battle/CombatConstants.h"
#include "tables/battle/Monsters.h"
#include "tables/battle/Stages.h"
#include "tables/growth/Gems.h"

namespace {

constexpr int kMonster = 1, kWall = 2, kSeer = 3, kSoldier = 4, kElite = 5, kBoss = 6,
              kSummoner = BattleCreateUtils::m_TeamSummonerResId;
// Links the rows to the stage: the scene parameters and each row carry this group.
constexpr int kGroup = 7;

/// A screen of 90000 by 100000 around the middle, and the waves that the test writes.
struct Waves : testing::Test, BattleScene {
    // Kept across StartWaves, so a test can start the same waves more than once.
    std::vector<MonsterRefreshDescExport> refreshes;

    // Sets the stage and unit tables before the first Start. The units differ just in kind, level
    // or subtype, which is what the spawner and the rules around it look at.
    Waves() {
        params.stSceneParams.iFreshMonsterCfgGroupID = kGroup;
        params.stSceneParams.iScreenWidth = 90000;
        params.stSceneParams.iScreenHight = 100000;
        std::vector<ResMobaMonsterDescExport> units;
        for (const auto& [id, kind] : {std::pair(kMonster, BattleActorType::MONSTER),
                                       {kWall, BattleActorType::BASE},
                                       {kSeer, BattleActorType::CASTER},
                                       {kSoldier, BattleActorType::DOGFACE},
                                       {kElite, BattleActorType::MONSTER},
                                       {kBoss, BattleActorType::MONSTER},
                                       {kSummoner, BattleActorType::SUMMONER}}) {
            units.emplace_back().m_iResID = id;
            units.back().m_chActorType = static_cast<int8_t>(kind);
            units.back().m_iDeadStayTime = 5000;
            if (id == kElite) units.back().m_iMonsterLevel = static_cast<int>(MonsterLevel::ELITE);
            if (id == kBoss) units.back().m_iMonsterLevel = static_cast<int>(MonsterLevel::BOSS);
            if (id == kSeer)
                units.back().m_chActorSubType =
                    static_cast<int8_t>(BattleActorSubType::SUBTYPE_NEARTUALVISION);
        }
        rows.Write<ResMobaMonsterDescExport>(units);
    }
    // Proves without any waves that a monster can be placed, so that an empty list later means
    // that nothing has spawned. StartWaves clears this monster away.
    void SetUp() override {
        Start();
        ASSERT_TRUE(Put(BattleTeamType::RED, kMonster, {}));
    }

    // Adds a row that brings atOnce monsters every 3000 ms, within 10000 ms from start, until
    // there are all of them. Equal minimum and maximum leave no chance in the size. With start 0,
    // the first monsters come at 3000.
    void AddWave(int wave, int start, int atOnce, int all, int monster = kMonster) {
        MonsterRefreshDescExport row;
        row.m_iID = static_cast<int>(refreshes.size()) + 1;
        row.m_iGroupID = kGroup;
        row.m_iMonsterId = monster;
        row.m_iStartTime = start;
        row.m_iEndTime = start + 10000;
        row.m_iRefreshInterval = 3000;
        row.m_iRefreshNum = atOnce;
        row.m_iMinNumLimit = all;
        row.m_iMaxNumLimit = all;
        row.m_iSpawnWave = wave;
        row.m_iWaveGoldReward = 10 * wave;
        refreshes.push_back(row);
    }
    void StartWaves() {
        rows.Write<MonsterRefreshDescExport>(refreshes);
        Start();
    }
    // Places a hero for BLUE. The tests for rewards, levels and announcements need one, and they
    // add it after the waves have started because a restart would remove it.
    void PutKeeper() const {
        constexpr int kKeeper = 10000003;
        ASSERT_TRUE(BattleSpawnUtils::BuildingSpawnOneBattleHero(
            battle, kKeeper, BattleTeamType::BLUE, BattleTeamGroupType::TEAMGROUP1, {},
            LogicVector3::forward));
    }
    // Stops at the first frame that reaches the time and does nothing if it has already passed.
    void StepTo(int time) {
        while (battle->GetBattleAccuTime() < time) Step();
    }
    // Returns a copy, so that loops which report deaths do not run over the team's own list. It
    // holds every unit of RED, so heroes or summoners placed there count as well.
    std::vector<BattleActor*> Monsters() const {
        std::vector<BattleActor*> monsters;
        for (BattleActor* actor : Team(BattleTeamType::RED)->GetActorList())
            monsters.push_back(actor);
        return monsters;
    }
    BattleSpawnMgr& Spawner() const { return *battle->GetBattleSpawnMgr(); }
};

TEST_F(Waves, SpawnInSeparateColumnsUntilTheirSizeIsReached) {
    AddWave(1, 0, 3, 4);
    StartWaves();
    // Drops the draws made while starting, so that only those for spawning are counted below.
    random->drawn.clear();
    StepTo(2900);
    EXPECT_TRUE(Monsters().empty());

    StepTo(3000);
    std::set<int> columns;
    std::vector<int> positions;
    for (const BattleActor* monster : Monsters()) {
        columns.insert(PositionOf(*monster).x);
        positions.push_back(PositionOf(*monster).z);
    }
    // Monsters of one refresh stand 10 apart in depth, beginning at 45000.
    EXPECT_EQ(positions, (std::vector{45000, 45010, 45020}));
    EXPECT_EQ(columns.size(), 3u);

    StepTo(6000);
    // The row allows four in total, so the second refresh adds one instead of three.
    EXPECT_EQ(Monsters().size(), 4u);
    // The death is only reported, so the unit stays in the list and the count remains four.
    Spawner().OnBattleActorDead(Monsters()[0], nullptr);  // it is not replaced
    StepTo(13000);
    EXPECT_EQ(Monsters().size(), 4u);
    // Two draws for each of the four monsters: one for the column and one for the offset in it.
    EXPECT_EQ(std::ranges::count(random->drawn, '='), 8);

    // Reports the first monster a second time. The dead still equal the total of four, so a
    // repeated report is not counted twice.
    for (BattleActor* monster : Monsters()) Spawner().OnBattleActorDead(monster, nullptr);
    EXPECT_EQ(Spawner().GetCurWaveDeadCnt(), Spawner().GetCurWaveTotalCnt());
}

TEST_F(Waves, SpawnBetweenStartAndEndTimeInAnyRowOrder) {
    // The row that starts later is added first, so the spawner must not rely on the order of the
    // table.
    AddWave(1, 5000, 2, 100);
    AddWave(1, 0, 1, 1);
    StartWaves();
    StepTo(3000);
    EXPECT_EQ(Monsters().size(), 1u);
    StepTo(30000);
    EXPECT_EQ(Monsters().size(), 1u + 4 * 2);
    // The first row allows 100 but gets only four refreshes of two before its time ends. The total
    // must then fall to the 1 + 8 that really came, or the wave could never be cleared.
    EXPECT_EQ(Spawner().GetCurWaveTotalCnt(), 9);
}

/// A boss needs three free columns on each side, and for 3 s other monsters keep away from it.
TEST_F(Waves, KeepColumnsAroundABossFree) {
    params.stSceneParams.iScreenWidth = 65000;  // columns from -25000 to 25000, each 5000
    for (const int monster : {kMonster, kElite, kMonster}) AddWave(1, 0, 1, 1, monster);
    AddWave(1, 0, 1, 2);
    // The first monster of this row comes 100 ms after the boss and the second 3100 ms later, so
    // one falls inside the 3 s and the other outside.
    refreshes.back().m_iRefreshInterval = 3100;
    StartWaves();
    StepTo(2900);
    random->drawn.clear();
    // Pairs of a column choice and an offset, used up in the order of spawning.
    random->next = {0, 1000, 6, 2500, 7, 1000, 4, 2500, 5, 2500};
    StepTo(6200);
    // There are 11 columns, 0 to 10. Three free ones on each side leave 3 to 7 for the boss, and
    // column 6 puts it at -25000 + 6 * 5000 = 5000. That closes columns 5 to 7 for others, so
    // choice 7 of the remaining eight means column 10 and choice 4 means column 4, at -5000. Once
    // the 3 s are over the range is 0 to 10 again, and choice 5 is the middle column.
    EXPECT_EQ(random->drawn,
              "0..10=0 0..5000=1000 "    // a column, and the offset in it
              "3..7=6 0..5000=2500 "     // the boss
              "0..7=7 0..5000=1000 "     // neither in the boss's column nor next to it
              "0..7=4 0..5000=2500 "     // 100 ms later
              "0..10=5 0..5000=2500 ");  // 3 s later
    std::vector<int> positions;
    for (const BattleActor* monster : Monsters()) positions.push_back(PositionOf(*monster).x);
    EXPECT_EQ(positions, (std::vector{-24500, 5000, 24500, -5000, 0}));
}

TEST_F(Waves, RewardPlayersForBossesExceptTheFinalOne) {
    // Counts the skill choices offered for a boss and takes the place of the usual display.
    struct : BattleDispayEventDispatcher {
        int rewards = 0;
        void ShowSkillChooseUI(const TList<SkillSlotParam>&, bool isForABoss) override {
            rewards += isForABoss;
        }
    } shop;
    AddWave(1, 0, 1, 1);
    AddWave(1, 0, 1, 1, kElite);
    AddWave(1, 0, 1, 1, kBoss);
    AddWave(2, 0, 1, 1, kBoss);
    StartWaves();
    StepTo(3000);
    PutKeeper();
    const std::vector<BattleActor*> monsters = Monsters();
    ASSERT_EQ(monsters.size(), 4u);
    // Added after the monsters were listed, so it is not reported as dead. If it were rewarded
    // too, the counts would rise by two.
    PutHero(BattleTeamType::RED, {});  // not played by a player
    BattleDisplayUtils::Register(nullptr, &shop);
    std::vector<int> rewards;
    for (BattleActor* monster : monsters) {
        Spawner().OnBattleActorDead(monster, nullptr);
        rewards.push_back(shop.rewards);
    }
    // Running totals: nothing for the common monster, one each for the elite and the boss of the
    // first wave, and nothing more for the boss of the last wave.
    EXPECT_EQ(rewards, (std::vector{0, 1, 2, 2}));
    // The listener is a local object, so it must be replaced before the test ends.
    BattleDisplayUtils::Register(nullptr, &display);
}

TEST_F(Waves, RaiseTheLevelWhenClearedExceptForTheLast) {
    AddWave(1, 0, 10, 10);
    AddWave(2, 1000, 5, 5);
    AddWave(3, 2000, 1, 1);
    StartWaves();
    StepTo(5000);
    const std::vector<BattleActor*> monsters = Monsters();
    ASSERT_EQ(monsters.size(), 16u);
    PutKeeper();
    // Forgets the events of the start, so that the count at the end covers only the deaths.
    display.events.clear();
    // Nine of ten deaths must change nothing yet; the tenth clears the wave and raises both level
    // and wave.
    for (int i = 0; i < 9; ++i) Spawner().OnBattleActorDead(monsters[i], nullptr);
    EXPECT_EQ(Spawner().GetLevel(), 0);
    EXPECT_EQ(Spawner().GetCurWave(), 0);
    Spawner().OnBattleActorDead(monsters[9], nullptr);
    EXPECT_EQ(Spawner().GetLevel(), 1);
    EXPECT_EQ(Spawner().GetCurWave(), 1);
    // AddWave sets the gold to 10 times the wave number, so 10 belongs to the wave just cleared
    // and 20 to the one that follows.
    EXPECT_EQ(Spawner().GetWaveRewardGold(), 10);
    EXPECT_EQ(Spawner().GetNextWaveRewardGold(), 20);
    for (int i = 10; i < 14; ++i) Spawner().OnBattleActorDead(monsters[i], nullptr);
    EXPECT_EQ(Spawner().GetLevel(), 1);
    // Monster 14 clears the second wave and 15 the last one. The level stays at 2, and the wave
    // and its dead count are not reset, as no wave follows.
    for (int i = 14; i < 16; ++i) Spawner().OnBattleActorDead(monsters[i], nullptr);
    EXPECT_EQ(Spawner().GetLevel(), 2);
    EXPECT_EQ(Spawner().GetWaveRewardGold(), 20);
    EXPECT_EQ(Spawner().GetCurWave(), 2);
    EXPECT_EQ(Spawner().GetCurWaveDeadCnt(), 1);
    EXPECT_EQ(Spawner().GetTotleWaveDeadCnt(), 16);
    EXPECT_EQ(display.events.size(), 2u);
    EXPECT_GE(display.FrameOf("OnBattleLevelUp 1"), 0);
}

TEST_F(Waves, SpawnMonstersWithTheConfiguredBonuses) {
    MonsterBaseAttrDescExport usual;
    usual.m_iResID = kMonster;
    usual.m_iAttack = 100;
    usual.m_iMaxHP = 200;
    rows.Write<MonsterBaseAttrDescExport>({usual});
    AddWave(1, 0, 1, 1);
    // Bonuses count in ten-thousandths: 5000 adds half, 100 to 150, and 10000 doubles 200 to 400.
    // The monster must also start with its raised health, not with 200.
    refreshes[0].m_iAttackAdd = 5000;
    refreshes[0].m_iHpAdd = 10000;
    StartWaves();
    StepTo(3000);
    ASSERT_EQ(Monsters().size(), 1u);
    BattleActorAttrMgr& strong = AttrsOf(*Monsters()[0]);
    EXPECT_EQ(strong.GetAttr(ResAttrType::EN_ATTR_ATK), 150);
    EXPECT_EQ(strong.GetHPMax(), 400);
    EXPECT_EQ(strong.GetHP(), 400);
}

/// Perks and buffs can make waves larger, and levels cheaper.
TEST_F(Waves, SizeBonusAppliesOnlyToRowsThatHaveNotSpawned) {
    AddWave(1, 0, 3, 10);
    AddWave(1, 0, 5, 5);
    StartWaves();
    ASSERT_EQ(Spawner().GetCurWaveTotalCnt(), 15);
    // 2000 adds a fifth to each row: 10 becomes 12 and 5 becomes 6, together 18.
    Spawner().ChangeAddition(0, 2000);
    EXPECT_EQ(Spawner().GetCurWaveTotalCnt(), 18);
    EXPECT_EQ(Spawner().GetMaxExp(), 18);
    StepTo(3000);
    // The first refresh brings its usual 3 and 5 and at once the three extra monsters, 11 in all.
    EXPECT_EQ(Monsters().size(), 3u + 1 + 5 + 2);
    Spawner().ChangeAddition(5000, 10000);
    EXPECT_EQ(Spawner().GetCurWaveTotalCnt(), 18) << "the rows have already spawned monsters";
    // The first argument makes levels cheaper by division: 18 / 1.5 = 12.
    EXPECT_EQ(Spawner().GetMaxExp(), 12);
    StepTo(6000);
    EXPECT_EQ(Monsters().size(), 11u + 3) << "the extra monsters came with the first refresh";
}

TEST_F(Waves, TriggerPerksWhenCleared) {
    constexpr int kPerk = 1;
    ResGemRandomGroupDescExport mends;
    // The perk and its effect group share one id, which is the id that AddBattleEffect gets below.
    mends.m_iRandomID = mends.m_iEffectGroupID = kPerk;
    mends.m_chEffectType = static_cast<int8_t>(BattleEffectType::BATLE_EFFECT_FINISHEDWAVE_EFFECT);
    mends.m_chEffectTriggerType = static_cast<int8_t>(BattleEffectTrigger::EFFECT_TRIGGER_WAVEFIN);
    // 1000 ten-thousandths of the maximum health of 1000 are 100, which takes the wall from 500 to
    // 600.
    mends.m_EffectParamss[0].m_iValue = 1000;
    rows.Write<ResGemRandomGroupDescExport>({mends});
    AddWave(1, 0, 2, 2);
    AddWave(2, 1000, 1, 1);
    StartWaves();
    StepTo(5000);
    BattleEffect::AddBattleEffect(std::array{kPerk});
    BattleActorAttrMgr& wall = AttrsOf(*Put(BattleTeamType::BLUE, kWall, {0, 0, -39000}));
    wall.AttrOpeSet(ResAttrType::EN_ATTR_MAX_HP, 1000, ATTRADDTYPE::ATTRADD_BASE);
    wall.AttrOpeSet(ResAttrType::EN_ATTR_HP, 500, ATTRADDTYPE::ATTRADD_BASE);
    const std::vector<BattleActor*> monsters = Monsters();
    ASSERT_EQ(monsters.size(), 3u);
    // The first death leaves one monster of the wave alive, so the perk must not act yet.
    Spawner().OnBattleActorDead(monsters[0], nullptr);
    EXPECT_EQ(wall.GetHP(), 500);
    Spawner().OnBattleActorDead(monsters[1], nullptr);
    EXPECT_EQ(wall.GetHP(), 600);
}

TEST_F(Waves, AreAnnouncedOnlyByTheLocalPlayersHero) {
    struct : ActorDispayEventDispatcher {
        int lines = 0;
        void OnPlayTalkAudio(BattleActorExport*, int, HeroTalkAudioType) override { ++lines; }
    } talk;
    AddWave(1, 0, 1, 1);
    for (const BattleTeamType here : {BattleTeamType::RED, BattleTeamType::BLUE}) {
        // Chooses the local player's team before the battle starts. The keeper is always in BLUE,
        // so its line is heard only in the second pass.
        BattleCore::SetControlBattleTeam(0, here, {}, false, false);
        StartWaves();
        PutKeeper();
        BattleDisplayUtils::Register(&talk, &display);
        StepTo(3000);
        EXPECT_EQ(Monsters().size(), 1u);
        EXPECT_EQ(talk.lines, here == BattleTeamType::BLUE ? 1 : 0);
        // Ends the use of talk before the next restart, and before the object goes out of scope.
        BattleDisplayUtils::Register(nullptr, &display);
    }
    BattleCore::SetControlBattleTeam(0, {}, {}, false, false);  // as before
}

TEST_F(Waves, SpawnNoSeersWhenAllTeamsReachTheRankLimit) {
    // Both teams have a score of 0, so a limit of 0 is reached by all and keeps the seer away,
    // while a limit of 1 is not.
    for (const auto& [limit, comes] : {std::pair(0, false), {1, true}}) {
        ResBattleSettingDescExport setting;
        setting.m_iTypeID =
            static_cast<int>(BattleCongfigType::BATTLECONFIGTYPE_NEARTUALVISION_RANKSCORE_MINLIMIT);
        setting.m_Param[0] = limit;  // both teams have 0
        rows.Write<ResBattleSettingDescExport>({setting});
        // The setting is written first, so that the new battle reads the limit of this pass.
        Start();
        SpawnGroupInfo group;
        group.MonsterId = kSeer;
        const BattleActor* seer =
            BattleSpawnUtils::CreateBattleActor(battle, {}, BattleTeamType::RED, group, {});
        EXPECT_EQ(seer != nullptr, comes) << limit;
    }
}

TEST_F(Waves, AreWonInTheFrameTheLastMonsterDies) {
    AddWave(1, 0, 2, 2);
    StartWaves();
    StepTo(5000);
    const std::vector<BattleActor*> monsters = Monsters();
    ASSERT_EQ(monsters.size(), 2u);
    Put(BattleTeamType::BLUE, kWall, {0, 0, -39000});
    // Stays alive in RED to the end, so the win must not wait for the team to be empty.
    ASSERT_TRUE(Put(BattleTeamType::RED, kSummoner, {}));  // never dies
    for (BattleActor* monster : monsters) {
        // Checked before each kill: with one monster left the battle must still be open.
        EXPECT_EQ(battle->GetBattleRusult(), BattleRusult::RESULT_NONE);
        Kill(*monster);
        Step();
    }
    // The loop steps once after the last kill, so the result must have been shown in that very
    // frame.
    EXPECT_EQ(display.FrameOf("OnBattleResult JUSTICE_WIN"), battle->GetCurrentFrame());
}

TEST_F(Waves, CountARevivedMonsterOnlyOnce) {
    AddWave(1, 0, 2, 2);
    refreshes[0].m_iMonsterId = kSoldier;
    StartWaves();
    StepTo(5000);
    ASSERT_EQ(Monsters().size(), 2u);
    BattleActor* soldier = Monsters()[0];
    constexpr int kLane = 3;
    // Lane and group are noted before the death, because the revived unit has to carry on with
    // both.
    soldier->SetCurPathID(kLane);
    const int group = soldier->GetPvcGroupID();
    Kill(*soldier);
    // Three seconds are enough for the body to be listed and less than the 5000 ms after which it
    // would be gone.
    Step(30);
    BattleDeadBodyMgr& bodies = *battle->GetBattleDeadBodyMgr();
    ASSERT_EQ(bodies.GetDeadBodyInfoList().Count(), 1);
    bodies.OnRevivalActor(bodies.GetDeadBodyInfoList()[0].iObjectID, 10000);
    ASSERT_TRUE(IsAlive(*soldier));
    EXPECT_EQ(soldier->GetCurPathID(), kLane);
    EXPECT_EQ(soldier->GetPvcGroupID(), group);
    Kill(*soldier);
    // The same unit has now died twice, but the wave of two must count it once, or it would be
    // cleared with a monster still alive.
    EXPECT_EQ(Spawner().GetCurWaveDeadCnt(), 1);
}

}  // namespace
