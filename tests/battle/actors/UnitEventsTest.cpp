#include <set>

#include "battle/actors/BattleActor.h"
#include "battle/actors/BattleActorBlackboard.h"
#include "battle/actors/orders/BattleActorEventMgr.h"
#include "battle/actors/teams/BattleTeam.h"
#include "battle/core/BattleSpawnUtils.h"
#include "battle/core/export/BattleExport.h"
#include "battle/map/spawn/BattleDeadBodyMgr.h"
#include "battle/protocol/Statistics.h"
#include "battle/skills/StrikeScene.h"
#include "tables/Enumerations.h"
#include "tables/battle/CombatConstants.h"
#include "tables/battle/Monsters.h"
#include "tables/battle/SkillTypes.h"
#include "tables/battle/Skills.h"

namespace {

struct UnitEventsTest : StrikeScene {
    /// Starts a battle in which the lamp chants. Its own actions break the chant at some levels;
    /// actions against it break it from `weakness` on.
    void StartChant(int level, SkillPassiveBreakType weakness = {}) {
        rows.WriteAsset("Assets/Res/data/Skill/Glint.xml",
                        GraphText("<StartNode ID='1'/><ChantNode ID='2'>"
                                  "<f name='mInterTime' val='300'/></ChantNode>",
                                  {{1, "mOutput", 2}}));
        ResSkillDescExport chant = *BattleRowOf<ResSkillDescExport>(kGlint * 100 + 1);
        chant.m_chHasChat = 1;
        chant.m_iSkillChatTime = 1000;
        chant.m_chSkillAutoBeakType = static_cast<int8_t>(level);
        chant.m_chSkillPassiveBeakType = static_cast<int8_t>(weakness);
        rows.Write<ResSkillDescExport>({chant});
        SetUp();
        ASSERT_TRUE(Cast(kGlint));
        Step(2);
        ASSERT_TRUE(AIOf(*lamp).IsSkillChatting());
    }
};

TEST_F(UnitEventsTest, OwnActionsInterruptOnlyChantsConfiguredForThem) {
    using enum SkillAutoBreakBehaviType;
    const std::pair<SkillAutoBreakBehaviType, std::set<int>> cases[] = {
        {SKILLAUTOBREAKBEHAVITYPE_SKILLBEFOREROLL, {1, 3, 4}},
        {SKILLAUTOBREAKBEHAVITYPE_AUTOCASTSKILL, {5, 6}},
        {SKILLAUTOBREAKBEHAVITYPE_MOVE, {3, 4, 6}},
        {SKILLAUTOBREAKBEHAVITYPE_CMD, {7}}};
    for (int level = 1; level <= 7; ++level) {
        for (const auto& [action, levels] : cases) {
            StartChant(level);
            lamp->OnBreakCastSkill(action);
            EXPECT_EQ(AIOf(*lamp).IsSkillChatting(), !levels.contains(level))
                << level << " by " << static_cast<int>(action);
        }
    }
    constexpr int kBrokenBySteps = 3;
    StartChant(kBrokenBySteps);
    Teleport(*lamp, {0, 0, 1000});
    EXPECT_FALSE(AIOf(*lamp).IsSkillChatting());
}

TEST_F(UnitEventsTest, OrdersInterruptChantUnlessUnitIsTaunted) {
    constexpr int kBrokenByOrders = 7;
    for (const bool isTaunted : {false, true}) {
        for (int order = 0; order < 3; ++order) {
            StartChant(kBrokenByOrders);
            BuffsOf(*lamp).SetBuffCtrlEffect(BuffEffectType::BUFFEFFECTTYPE_SNEER, isTaunted);
            const BattleActorEventInput orders[] = {BattleActorEventArgs_MoveForward{},
                                                    BattleActorEventArgs_Attack{crumb},
                                                    BattleActorEventArgs_AFloor{}};
            lamp->GetActorEventMgr()->AddSyncEventCmd(orders[order]);
            Step();
            EXPECT_EQ(AIOf(*lamp).IsSkillChatting(), isTaunted) << order;
        }
    }
}

TEST_F(UnitEventsTest, HitInterruptsChantOnlyIfConfigured) {
    using enum SkillPassiveBreakType;
    const SkillDataCopy blow;
    for (const auto& [weakness, isBroken] :
         {std::pair(SKILLPASSIVEBREAKTYPE_ALL, true), {SKILLPASSIVEBREAKTYPE_SOFTBUFF, false}}) {
        StartChant(1, weakness);
        lamp->OnBeAttacked(crumb, 1, 0, false, SkillDmgType::SKILLDMGTYPE_PHY, &blow,
                           SkillEffectDoDamageType::SKILLEFFECTDODAMAGE_DIRECT, 0);
        EXPECT_EQ(AIOf(*lamp).IsSkillChatting(), !isBroken);
    }
}

TEST_F(UnitEventsTest, HeroRevivesInPlaceThroughItsOwnSkill) {
    // Health restored: an amount, a share, an amount plus more for each of 3 levels, or all 1000.
    const struct {
        int mode, amount, perLevel, health;
    } cases[] = {{0, 300, 50, 300}, {1, 2500, 50, 250}, {2, 300, 50, 450}, {3, 300, 50, 1000}};
    const LogicVector3 position(0, 0, -20000);
    for (const auto& [mode, amount, perLevel, health] : cases) {
        ResSkillDescExport skill = *BattleRowOf<ResSkillDescExport>(kGlint * 100 + 1);
        skill.m_chSubType = static_cast<int8_t>(SkillSubType::SKILLSUBTYPE_SELFREVIVAL);
        skill.m_chSkillPointType = static_cast<int8_t>(SkillPointType::SKILLPOINTTYPE_SLFE);
        skill.m_chSkillTargetType = static_cast<int8_t>(SkillTargetType::SKILL_TARGETTYPE_SELF);
        skill.m_chAutoTrigCastType = static_cast<int8_t>(SkillTrigCastType::SKILLTRIGTYPE_DEAD);
        for (int i = 0; const int param : {6000, mode, amount, perLevel})
            skill.m_AutoTrigCastCondParams[i++] = param;
        rows.Write<ResSkillDescExport>({skill});
        SetUp();
        BattleActor* hero = PutHero(BattleTeamType::BLUE, {});
        SkillsOf(*hero).AddSkillByEvent(kGlint * 100 + 1, SkillType::SKILLTYPE_AUTO);
        SetLevel(*hero, 3);
        SetHealth(*hero, 1000);
        Teleport(*hero, position);
        Kill(*hero);
        Step(60);  // longer than other bodies stay
        EXPECT_FALSE(IsAlive(*hero));
        Step(5);
        ASSERT_TRUE(IsAlive(*hero));
        EXPECT_EQ(Health(*hero), health) << mode;
        EXPECT_EQ(PositionOf(*hero).z, position.z);
    }
    SkillsOf(*crumb).AddSkillByEvent(kGlint * 100 + 1, SkillType::SKILLTYPE_AUTO);
    Kill(*crumb);
    EXPECT_EQ(battle->GetBattleDeadBodyMgr()->GetDeadBodyInfoList().Count(), 1)
        << "only heroes revive themselves";
}

TEST_F(UnitEventsTest, RevivedUnitFightsUnlessItIsPassive) {
    constexpr int kHealthRatio = 2500;  // a quarter of full health
    for (const auto& [type, fights] : {std::pair(AIAttackType::AIATKTYPE_AUTO, true),
                                       {AIAttackType::AIATKTYPE_PASSIVE, false}}) {
        BattleActor* soldier = Put(BattleTeamType::BLUE, kCrumb, {});
        SetHealth(*soldier, 1000);
        soldier->SetAIAttackType(type);
        Kill(*soldier);
        soldier->OnActorBeRevival({0, 0, 9000}, LogicVector3::right, kHealthRatio);
        EXPECT_TRUE(IsAlive(*soldier));
        EXPECT_EQ(Health(*soldier), 250);
        EXPECT_EQ(PositionOf(*soldier), LogicVector3(0, 0, 9000));
        EXPECT_EQ(DirectionOf(*soldier), LogicVector3::right);
        EXPECT_TRUE(AIOf(*soldier).IsEnabelAI());
        EXPECT_EQ(AIOf(*soldier).IsEnableBevTree(), fights);
    }
}

TEST_F(UnitEventsTest, BoundSummonsDieWithTheirSummoner) {
    for (const bool isBound : {false, true}) {
        std::vector<ResMobaMonsterDescExport> units;
        for (const int id : {Ids::Units::Chip, kCrumb, kSmallLamp})
            units.push_back(*BattleRowOf<ResMobaMonsterDescExport>(id));
        units[0].m_chDeadAlongSummoner = isBound;
        rows.Write(units);
        SetUp();
        BattleActor* called =
            BattleSpawnUtils::CreateBattleActor(battle, Ids::Units::Chip, {}, LogicVector3::forward,
                                                BattleTeamType::BLUE, lamp, false, nullptr);
        MakePermanent(*called);
        Step();
        EXPECT_TRUE(IsAlive(*called));
        Kill(*lamp);
        Step();
        EXPECT_EQ(IsAlive(*called), !isBound);
    }
}

TEST_F(UnitEventsTest, KillsInARowAreAnnounced) {
    std::vector<ResBattleSettingDescExport> settings(2);
    using enum BattleCongfigType;
    settings[0].m_iTypeID = static_cast<int>(BATTLECONFIGTYPE_GANKKILLEVENTPARAM);
    for (int i = 0; i < 3; ++i) settings[0].m_Param[i] = 3 + i;
    settings[1].m_iTypeID = static_cast<int>(BATTLECONFIGTYPE_KILLDOGFACEEVENTPARAM);
    settings[1].m_Param[1] = 1000;
    rows.Write(settings);
    SetUp();
    BattleActor* hero = PutHero(BattleTeamType::RED, {});
    const auto kill = [&](BattleActor* target, int times) {
        std::string announced;
        for (; times > 0; --times) {
            display.events.clear();
            lamp->OnKillTarget(target, 1, nullptr);
            for (const std::string& event : display.events)
                announced += event.substr(event.find(' '));
            announced += ';';
        }
        return announced;
    };
    // The CSBattleGankKillEvent, the number of kills in a row, and the number at once.
    EXPECT_EQ(kill(hero, 6), " 1 1 1; 5 2 1; 2 3 1; 3 4 1; 4 5 1; 4 6 1;");
    Kill(*PutHero(BattleTeamType::BLUE, {}));
    EXPECT_EQ(kill(hero, 1), " 5 1 1;") << "the streak ended with the loss of a hero";
    EXPECT_EQ(kill(crumb, 3), " 1; 2; 3;");
    Step(10);
    EXPECT_EQ(kill(crumb, 1), " 4;");
    Step(11);
    EXPECT_EQ(kill(crumb, 1), " 1;") << "too late";
    AddTeam(LegionType::LEGION_EVIL, BattleTeamType::GREEN);
    BattleActor* ally = PutHero(BattleTeamType::GREEN, {});
    EXPECT_EQ(kill(hero, 1), " 5 2 1;");
    EXPECT_EQ(kill(ally, 1), " 2 3 2;") << "the second kill at once, of another team";
    Step();
    EXPECT_EQ(kill(hero, 1), " 3 4 1;") << "too late";
}

TEST_F(UnitEventsTest, KillGrantsConfiguredBuffsToKillerOrItsSide) {
    constexpr int kForHeroes = 1, kForOthers = 2, kSeer = 20009;
    rows.Write<ResBuffDescExport>(
        {BuffRow(kForHeroes, BuffEffectType::BUFFEFFECTTYPE_TARGETVISION),
         BuffRow(kForOthers, BuffEffectType::BUFFEFFECTTYPE_TARGETVISION)});
    const struct {
        const char* target;
        int to, first;         // parameters of the row
        const char* expected;  // to the killer, another soldier, the hero, the seer, an ally
    } cases[] = {{"the killer", 1, kForHeroes, "2----"},
                 {"heroes of its team", 2, kForHeroes, "--1--"},
                 {"heroes of its side", 3, kForHeroes, "--1-1"},
                 {"heroes and soldiers of its side", 4, kForHeroes, "221-1"},
                 {"the teams of its side", 5, kForHeroes, "111-1"},
                 {"casters of its side", 6, kSeer, "---2-"}};
    for (const auto& [target, to, first, expected] : cases) {
        std::vector<ResMobaMonsterDescExport> units;
        for (const int id : {kCrumb, kSmallLamp, kSeer})
            units.push_back(*BattleRowOf<ResMobaMonsterDescExport>(id));
        MonsterDeadEventDescExport& event = units[0].m_DeadEventss[0];
        event.m_chType =
            static_cast<int8_t>(ActorDeadTrigEventType::ACTORDEADTRIGEVENT_KILLERADDBUFF);
        for (int i = 0; const int param : {to, first, kForOthers}) event.m_Params[i++] = param;
        units[2].m_chActorType = static_cast<int8_t>(BattleActorType::CASTER);
        rows.Write(units);
        SetUp();
        AddTeam(LegionType::LEGION_JUSTICE, BattleTeamType::GREEN);
        BattleActor* const side[] = {
            Put(BattleTeamType::BLUE, kCrumb, {}), Put(BattleTeamType::BLUE, kCrumb, {}),
            PutHero(BattleTeamType::BLUE, {}), Put(BattleTeamType::BLUE, kSeer, {}),
            PutHero(BattleTeamType::GREEN, {})};
        Kill(*crumb, side[0]);
        std::string buffs;
        for (const BattleActor* actor : side)
            buffs += BuffsOf(*actor).IsHaveBuffId(kForHeroes)   ? '1'
                     : BuffsOf(*actor).IsHaveBuffId(kForOthers) ? '2'
                                                                : '-';
        EXPECT_EQ(buffs, expected) << target;
    }
}

TEST_F(UnitEventsTest, StatisticsCountKillsUntilTheBattleEnds) {
    while (battle->GetBattleAccuTime() < 2800) Step();
    battle->SetBattleID(7);
    const CSStatisticsBattle& report = *battle->GetBattleExport()->GetCSStatisticsBattle();
    const int16_t& kills = report.astTeamsStatistic[static_cast<int>(BattleTeamType::BLUE)]
                               .stDmgStatistics.nKillDogfaceCnt;
    const auto killBy = [this](BattleActor* killer) {
        Kill(*Put(BattleTeamType::RED, kCrumb, {}), killer);
    };
    killBy(lamp);
    EXPECT_EQ(kills, 1);
    killBy(Put(BattleTeamType::BLUE, kCrumb, {}));
    EXPECT_EQ(kills, 1) << "by a soldier without a group";
    killBy(PutHero(BattleTeamType::BLUE, {}));
    EXPECT_EQ(kills, 3) << "kills by heroes count twice";
    battle->OnBattleResult(BattleRusult::EVIL_WIN, false);
    Step();
    EXPECT_EQ(report.chBattleResult, static_cast<int>(BattleRusult::EVIL_WIN));
    EXPECT_EQ(report.chWinerLegionType, static_cast<int>(LegionType::LEGION_EVIL));
    EXPECT_EQ(report.nBattleTime, 2) << "whole seconds";
    EXPECT_EQ(report.nBattleSceneID, params.stSceneParams.iSceneID);
    EXPECT_EQ(report.ullBattleID, 7u);
    killBy(lamp);
    EXPECT_EQ(kills, 3);
}

TEST_F(UnitEventsTest, SkillDamageRecordIncludesDamageBySummonedUnits) {
    constexpr int kSpark = Ids::Skills::Spark, kPhase = kGlint * 1000 + 10;
    BattleActor* hero = PutHero(BattleTeamType::BLUE, {});
    SkillsOf(*hero).OnAddEquipSkill(kSpark * 100 + 1);
    SetHealth(*crumb, 10000);
    const auto counted = [hero] { return BlackboardOf(*hero).GetSkillDpsRecord(kSpark * 100 + 1); };
    const MobaSkill* spark = SkillsOf(*hero).GetSkillByGroupID(kSpark);
    const int damage = Strike(*hero, *crumb, kPhase, spark).lastDmg;
    ASSERT_GT(damage, 0);
    EXPECT_EQ(counted(), damage);
    BattleActor* called = BattleSpawnUtils::CreateBattleActor(
        battle, kSmallLamp, {}, LogicVector3::forward, BattleTeamType::BLUE, hero, false, nullptr);
    called->SetCallSkillGroupID(kSpark);
    Set(*called, ResAttrType::EN_ATTR_ATK, 100);
    const int itsOwn = Strike(*called, *crumb, kPhase).lastDmg;
    ASSERT_GT(itsOwn, 0);
    EXPECT_EQ(counted(), damage + itsOwn);
}

TEST_F(UnitEventsTest, BuildingLeavesCombatFiveSecondsAfterLastHit) {
    BattleActor* wall = Put(BattleTeamType::BLUE, Ids::Units::SeaWall, {});
    Strike(*crumb, *wall, Ids::Skills::Grind * 1000 + 10);
    Step(49);
    EXPECT_TRUE(AIOf(*wall).IsInBattle());
    Step();
    EXPECT_FALSE(AIOf(*wall).IsInBattle());
}

}  // namespace
