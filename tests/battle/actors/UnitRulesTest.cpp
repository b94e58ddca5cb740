#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <set>
#include <tuple>
#include <utility>
#include <vector>

#include "LogCapture.h"
#include "battle/BattleScene.h"
#include "battle/actors/ActorTypes.h"
#include "battle/actors/BattleActor.h"
#include "battle/actors/BattleActorAuxSystem.h"
#include "battle/actors/BattleActorResData.h"
#include "battle/actors/attributes/BattleActorAttrMgr.h"
#include "battle/actors/kinds/BattleActorHero.h"
#include "battle/actors/kinds/FullBattleActor.h"
#include "battle/actors/moves/ActorMoveAgent.h"
#include "battle/actors/orders/BattleFormationSystem.h"
#include "battle/actors/orders/BattleTeamCmdSystem.h"
#include "battle/actors/orders/CmdRuntime.h"
#include "battle/actors/states/ActorBehaviorMgr.h"
#include "battle/actors/states/BehaviorStatusMoving.h"
#include "battle/actors/teams/BattleActorUpgradeConfiguration.h"
#include "battle/actors/teams/BattleTeam.h"
#include "battle/actors/teams/BattleTeamGroup.h"
#include "battle/ai/ActorAISystem.h"
#include "battle/core/BattleCreateUtils.h"
#include "battle/core/BattleEventMgr.h"
#include "battle/core/BattlePhases.h"
#include "battle/core/BattleSpawnUtils.h"
#include "battle/core/BattleUIDGenerate.h"
#include "battle/core/export/BattleTeamExport.h"
#include "battle/map/MapBaseInfo.h"
#include "battle/map/spawn/BattleSpawnMgr.h"
#include "battle/skills/buffs/ActorBuffMgr.h"
#include "battle/skills/buffs/BuffParams.h"
#include "battle/skills/casts/BattleActorSkillMgr.h"
#include "tables/Enumerations.h"
#include "tables/GameCoreDataMgr.h"
#include "tables/Ids.h"
#include "tables/battle/Attributes.h"
#include "tables/battle/BattleShop.h"
#include "tables/battle/BattleTypes.h"
#include "tables/battle/Buffs.h"
#include "tables/battle/Heroes.h"
#include "tables/battle/MonsterDisplay.h"
#include "tables/battle/Monsters.h"
#include "tables/battle/SkillTypes.h"
#include "tables/battle/Stages.h"
#include "tables/growth/PlayerLevels.h"
#include "tables/lobby/GlobalParameters.h"

using enum BattleTeamType;
using enum ResAttrType;

namespace {

constexpr int kFlake = 20005, kWall = 10001001, kHero = 10000003;

struct UnitRules : testing::Test, BattleScene {
    void SetUp() override {
        Start();
        StepToStart();
    }
    static BehaviorStatusMoving& Moving(const BattleActor& actor) {
        return *actor.GetActorBehaviorMgr()->GetBehaviorStatu<BehaviorStatusMoving>(
            ActorBehaviorType::Moving);
    }
    /// A Crumb that obeys orders.
    BattleActor* PutSoldier(const LogicVector3& pos) {
        BattleActor* crumb = Put(RED, kCrumb, pos);
        RowsOf(*crumb).SetCanTeamCtr(true);
        return crumb;
    }
    void OrderTo(const LogicVector3& target, const TList<int>& ids) {
        Team(RED)->GetBattleTeamCmdSystem()->OnCmdMove(false, target, false, false, 0, &ids, true,
                                                       false);
    }
};

TEST_F(UnitRules, HealthScalesWithMaximumHealth) {
    struct Case {
        int unit, maxHealth, health;
        ATTRADDTYPE kind;
        int change, raisedMost, raised, back, loweredMost, lowered;
    };
    const Case cases[] = {
        {kCrumb, 1000, 600, ATTRADDTYPE::ATTRADD_UPADD, 500, 1500, 900, 1000, 500, 300},
        {kWall, 300000, 300000, ATTRADDTYPE::ATTRADD_BASEMUL, 8000, 540000, 540000, 8000, 300000,
         300000},
        {kWall, 100000000, 100000000, ATTRADDTYPE::ATTRADD_BASEMUL, 300000, 100000000, 100000000,
         300000, 100000000, 100000000},  // the maximum
    };
    for (const Case& c : cases) {
        BattleActorAttrMgr& attrs = *Put(BLUE, c.unit, {})->GetActorAttrMgr();
        attrs.AttrOpeAdd(EN_ATTR_MAX_HP, c.maxHealth - attrs.GetHPMax(), ATTRADDTYPE::ATTRADD_BASE);
        attrs.AttrOpeSet(EN_ATTR_HP, c.health, ATTRADDTYPE::ATTRADD_BASE);
        ASSERT_EQ(std::pair(attrs.GetHPMax(), attrs.GetHP()), std::pair(c.maxHealth, c.health));
        attrs.AttrOpeAdd(EN_ATTR_MAX_HP, c.change, c.kind);
        EXPECT_EQ(std::pair(attrs.GetHPMax(), attrs.GetHP()), std::pair(c.raisedMost, c.raised));
        attrs.AttrOpeMove(EN_ATTR_MAX_HP, c.back, c.kind);
        EXPECT_EQ(std::pair(attrs.GetHPMax(), attrs.GetHP()), std::pair(c.loweredMost, c.lowered));
    }
}

TEST_F(UnitRules, AttributeCombinesFlatAndPercentageBonuses) {
    using enum ATTRADDTYPE;
    BattleActorAttrMgr& attrs = *Put(RED, kCrumb, {})->GetActorAttrMgr();
    attrs.AttrOpeSet(EN_ATTR_ATK, 1000, ATTRADD_BASE);
    const struct {
        ATTRADDTYPE part;
        int value, attack;
    } steps[] = {{ATTRADD_TEAMGROUPBASEADD, 1000, 2000},
                 {ATTRADD_UPADD, 400, 2400},
                 {ATTRADD_UPADDMUL, 5000, 2600},  // half of what was added
                 {ATTRADD_BASEMUL, 1000, 2800},   // a tenth of the base
                 {ATTRADD_ALLMUL, 1000, 3040}};   // a tenth of both
    for (const auto& [part, value, attack] : steps) {
        attrs.AttrOpeSet(EN_ATTR_ATK, value, part);
        EXPECT_EQ(attrs.GetAttr(EN_ATTR_ATK), attack) << static_cast<int>(part);
    }
}

TEST_F(UnitRules, LastOfDuplicateHeroAttributeSlotsWins) {
    ProtagonistAttrDescExport row;
    row.m_iResID = kHero;
    // The other slots are empty: they name attribute 0. Attribute 76 does not exist.
    for (const auto& [slot, type, value] : {std::tuple(0, EN_ATTR_MAX_HP, 1000),
                                            {1, EN_ATTR_MAX_HP, 2000},
                                            {36, EN_ATTR_MAX, 3},
                                            {37, EN_ATTR_MIN, 5}}) {
        row.m_Attributes[slot].m_iAttributeType = static_cast<int>(type);
        row.m_Attributes[slot].m_iAttributeParam = value;
    }
    rows.Write<ProtagonistAttrDescExport>({row});
    SetUp();
    const BattleActorAttrMgr& attrs = *PutHero(BLUE, {})->GetActorAttrMgr();
    EXPECT_EQ(attrs.GetBaseAttr(EN_ATTR_MAX_HP), 2000);
    EXPECT_EQ(attrs.GetBaseAttr(EN_ATTR_MIN), 5);
}

TEST_F(UnitRules, TeamBonusesRaiseBaseAttributesOfItsUnits) {
    const std::pair<ResAttrType, int> heros[] = {{EN_ATTR_MAX_HP, 2000},
                                                 {EN_ATTR_ATK, 100},
                                                 {EN_ATTR_ARMOR, 40},
                                                 {EN_ATTR_SKILL_RANGE, 1000}};
    ProtagonistAttrDescExport hero;
    hero.m_iResID = kHero;
    for (int i = 0; const auto& [type, value] : heros) {
        hero.m_Attributes[i].m_iAttributeType = static_cast<int>(type);
        hero.m_Attributes[i++].m_iAttributeParam = value;
    }
    rows.Write<ProtagonistAttrDescExport>({hero});
    std::vector<MonsterBaseAttrDescExport> others(2);
    for (int i = 0; const int id : {kCrumb, kWall}) {
        others[i].m_iResID = id;
        others[i].m_iMaxHP = 1000;
        others[i].m_iAttack = 100;
        others[i++].m_iArmor = 40;
    }
    rows.Write(others);
    ResSystemSummonerLevelDescExport level;
    level.m_iResID = 3;
    level.m_iAddBaseHp = 500;
    rows.Write<ResSystemSummonerLevelDescExport>({level});
    SetUp();
    TeamCreateDataParam grown;
    grown.playerLevel = 3;
    grown.iHpExtAdd = 1500;
    grown.iAtkExtAdd = 2000;
    grown.iArmorAdd = 5000;
    grown.iSkillRangeAdd = 1000;
    grown.iMonsterHpExtAdd = 500;
    grown.iMonsterAtkExtAdd = 1000;
    grown.iMonsterArmorAdd = 2500;
    grown.stDogfaceRuneAttrs[static_cast<size_t>(EN_ATTR_ATK)][0] = {ATTRADDTYPE::ATTRADD_BASE, 7};
    AddTeam(LegionType::LEGION_JUSTICE, GREEN, grown);

    const auto attributes = [](const BattleActor* actor) {
        std::vector<int> values;
        for (const auto type : {EN_ATTR_MAX_HP, EN_ATTR_ATK, EN_ATTR_ARMOR, EN_ATTR_SKILL_RANGE})
            values.push_back(AttrsOf(*actor).GetBaseAttr(type));
        return values;
    };
    EXPECT_EQ(attributes(PutHero(GREEN, {})), (std::vector{2300, 120, 60, 1100}));
    EXPECT_EQ(attributes(Put(GREEN, kCrumb, {})), (std::vector{1200, 137, 50, 0}));
    EXPECT_EQ(attributes(Put(GREEN, kWall, {})), (std::vector{1700, 130, 50, 0}));
}

TEST_F(UnitRules, SkipsUnknownSkinAttributeAndLogsIt) {
    ResMobaMonsterSkinAttrAddExport skin;
    skin.m_iResID = Put(RED, kCrumb, {})->GetModelSkinID();
    skin.m_AttrLists[0].m_iType = 76;
    skin.m_AttrLists[0].m_iValue = 5;
    skin.m_AttrLists[1].m_iType = static_cast<int>(EN_ATTR_ATK);
    skin.m_AttrLists[1].m_iValue = 7;
    const int attack = Put(RED, kCrumb, {})->GetActorAttrMgr()->GetBaseAttr(EN_ATTR_ATK);
    rows.Write<ResMobaMonsterSkinAttrAddExport>({skin});
    SetUp();
    const LogCapture log;
    EXPECT_EQ(Put(RED, kCrumb, {})->GetActorAttrMgr()->GetBaseAttr(EN_ATTR_ATK), attack + 7);
    EXPECT_THAT(log.Text(), testing::HasSubstr("has no attribute 76"));
}

TEST_F(UnitRules, AttackTypeDecidesWhetherUnitActsOnItsOwn) {
    using enum AIAttackType;
    struct Case {
        AIAttackType type;
        bool isAutomatic, looksAround;
    };
    BattleActor* crumb = Put(RED, kCrumb, {});
    ActorAISystem& ai = *crumb->GetAISystem();
    for (const Case& c :
         {Case{AIATKTYPE_AUTO, true, true}, Case{AIATKTYPE_PASSIVE, false, false},
          Case{AIATKTYPE_STATICAUTO, false, true}, Case{AIATKTYPE_GUARD_MINE_AUTO, false, false}}) {
        ai.EnableAI(false);
        crumb->SetAIAttackType(c.type);
        crumb->OnEnterBattleAiSetting();
        EXPECT_TRUE(ai.IsEnabelAI());
        EXPECT_EQ(ai.GetAutoFlag(Bev_AIAutoControlType::BEV_AUTO_FOLLOWTARGET), c.isAutomatic);
        EXPECT_EQ(ai.IsEnableCmdVisual(), c.looksAround) << static_cast<int>(c.type);
    }
}

TEST_F(UnitRules, VisitsEveryPathPointAndReportsArrivalOnce) {
    BattleActor* crumb = Put(RED, kCrumb, {});
    BehaviorStatusMoving& moving = Moving(*crumb);
    int reports = 0;
    const auto report = [&reports] { ++reports; };
    const auto enter = [crumb] {
        crumb->GetActorBehaviorMgr()->OnEnterStatus(ActorBehaviorType::Moving);
    };
    TList<LogicVector3> path;
    path.Add({0, 0, 5000});
    moving.SetMoveParam(path, report);
    enter();
    Step(30);
    ASSERT_EQ(reports, 1);

    const LogicVector3 corners[] = {{10000, 0, 5000}, {10000, 0, 15000}, {0, 0, 5000}};
    path.Clear();
    for (const LogicVector3& corner : corners) path.Add(corner);
    moving.SetMoveParam(path, report);
    enter();
    size_t passed = 0;
    for (int frame = 0; frame < 200; ++frame) {
        Step();
        if (passed < std::size(corners) && crumb->GetPosition() == corners[passed]) ++passed;
    }
    EXPECT_EQ(passed, std::size(corners));
    EXPECT_EQ(reports, 2);
}

TEST_F(UnitRules, AFlyerArrivesAboveItsTarget) {
    BattleActor* flake = Put(RED, kFlake, {});
    const LogicVector3 target(0, 0, 20000);
    int reports = 0;
    Moving(*flake).SetMoveParam(ActorMoveTargetType::TARGETTYPE_POSITION, target, 0,
                                [&reports] { ++reports; });
    flake->GetActorBehaviorMgr()->OnEnterStatus(ActorBehaviorType::Moving);
    for (int frame = 0; frame < 100 && flake->GetPosition().z != target.z; ++frame) {
        EXPECT_EQ(reports, 0);
        Step();
    }
    EXPECT_EQ(flake->GetPosition(),
              LogicVector3(0, MapBaseInfo::kGroundY + flake->GetFightY(), 20000));
    EXPECT_EQ(reports, 1);
    EXPECT_TRUE(Moving(*flake).IsPathRunFinished());
}

TEST_F(UnitRules, FormationFacesTheMoveDirection) {
    using Point = std::pair<int, int>;
    for (const int side : {-1, 1}) {
        TList<int> ids;
        std::vector<BattleActor*> crumbs;
        for (int i = 0; i < 5; ++i) {
            crumbs.push_back(PutSoldier({i * 3000 * -side, 0, side * 50000}));
            ids.Add(crumbs.back()->GetObjectID());
        }
        ids.Add(ids[0]);  // named twice
        OrderTo({}, ids);
        std::vector<Point> positions;
        for (const BattleActor* crumb : crumbs) {
            const auto& position =
                crumb->GetAISystem()->GetActorCaculatePathRequest()->formationPos;
            positions.emplace_back(position.x * -side, position.z * -side);
        }
        // Positions are assigned from the front and from the left, each to the nearest unit.
        EXPECT_THAT(positions,
                    testing::ElementsAre(Point(-10000, 5000), Point(0, 5000), Point(-10000, -5000),
                                         Point(10000, 5000), Point(10000, -5000)));
    }
}

TEST_F(UnitRules, UnitsMoveStraightToTargetWithoutFormationFile) {
    battle->GetBattleFormationSystem()->m_FormationConfig = {};
    const LogicVector3 target(0, 0, 50000);
    TList<int> ids;
    const BattleActor* crumb = PutSoldier({});
    for (const int id : {crumb->GetObjectID(), PutSoldier({9000, 0, 0})->GetObjectID()})
        ids.Add(id);
    const LogCapture log;
    OrderTo(target, ids);
    EXPECT_EQ(crumb->GetAISystem()->GetActorCaculatePathRequest()->formationPos, target);
    EXPECT_EQ(log.Text(), "") << "already logged when the battle was created";
}

TEST_F(UnitRules, OrderReachesOnlyLivingTeammatesAndEndsWhenTheyDie) {
    BattleActor* crumb = PutSoldier({});
    BattleActor* dead = PutSoldier({5000, 0, 0});
    BattleActor* stranger = Put(BLUE, kCrumb, {10000, 0, 0});
    RowsOf(*stranger).SetCanTeamCtr(true);
    dead->OnDie(nullptr);
    constexpr int kUnknownID = 12345678;
    TList<int> ids;
    for (const int id :
         {dead->GetObjectID(), kUnknownID, stranger->GetObjectID(), crumb->GetObjectID()})
        ids.Add(id);
    const LogCapture log;
    OrderTo({0, 0, 90000}, ids);
    const TList<CmdRuntime*>& active = Team(RED)->GetBattleTeamCmdSystem()->GetActiveCmdRunTime();
    ASSERT_EQ(active.Count(), 1);
    ASSERT_EQ(active[0]->GetCtrlActor().Count(), 1);
    EXPECT_EQ(active[0]->GetCtrlActor()[0], crumb);
    EXPECT_THAT(log.Text(), testing::HasSubstr("GetSteeringActorListcrlTeamError"));

    Step(3);
    EXPECT_EQ(active.Count(), 1);
    crumb->OnSuicide(nullptr, false);  // does not remove it from the order
    Step(2);
    EXPECT_EQ(active.Count(), 0);
}

TEST_F(UnitRules, EnemySpeedAttributeSlowsOpposingUnits) {
    BattleActor* crumb = Put(RED, kCrumb, {});
    Moving(*crumb).SetMoveParam(ActorMoveTargetType::TARGETTYPE_POSITION, {0, 0, 90000}, 0, [] {});
    crumb->GetActorBehaviorMgr()->OnEnterStatus(ActorBehaviorType::Moving);
    const auto stepLength = [&] {
        const int before = crumb->GetPosition().z;
        Step();
        return crumb->GetPosition().z - before;
    };
    const int usual = stepLength();
    AttrsOf(*Put(BLUE, kCrumb, {0, 0, -50000}))
        .AttrOpeSet(EN_ATTR_ENEMY_MOVE_SPEED_ADD, -5000, ATTRADDTYPE::ATTRADD_BASE);
    EXPECT_EQ(stepLength(), usual / 2);
    EXPECT_EQ(Team(BLUE)->GetMoveSpeedAdd(), 0);
}

TEST_F(UnitRules, UnitsStopMovingWhenTheBattleEnds) {
    BattleActor* crumb = Put(RED, kCrumb, {0, 0, 90000});
    crumb->GetAISystem()->EnableAI(true);
    Step(5);
    ASSERT_LT(crumb->GetPosition().z, 90000);
    battle->OnBattleResult(BattleRusult::EVIL_WIN, false);
    Step();
    const LogicVector3 position = crumb->GetPosition();
    Step(5);
    EXPECT_EQ(crumb->GetPosition(), position);
}

TEST_F(UnitRules, UnitListedTwiceChangesGroupOnce) {
    using enum BattleTeamGroupType;
    BattleTeam& team = *Team(RED);
    BattleActor* crumb = PutSoldier({});
    team.OnJoinBattleTeamGroup(TEAMGROUP1, kCrumb, crumb);
    team.OnSwitchMemberTeamGroup(false, TEAMGROUP1, TEAMGROUP3, kCrumb, -1, false, nullptr);
    EXPECT_EQ(team.GetMember(TEAMGROUP1).Count(), 1) << "a negative count moves no unit";
    TList<int> ids;
    for (int i = 0; i < 2; ++i) ids.Add(crumb->GetObjectID());
    team.OnSwitchMemberTeamGroup(false, TEAMGROUP_MAX, TEAMGROUP2, 0, 0, true, &ids);
    EXPECT_EQ(team.GetMember(TEAMGROUP1).Count(), 0);
    EXPECT_EQ(team.GetMember(TEAMGROUP2).Count(), 1);
    EXPECT_EQ(team.GetBattleTeamExport()->GetMember(TEAMGROUP2).Count(), 1);
}

TEST_F(UnitRules, UnitLeavesItsGroupWhenItJoinsAnother) {
    using enum BattleTeamGroupType;
    BattleTeam& team = *Team(RED);
    BattleActor* crumb = PutSoldier({});
    for (const auto group : {TEAMGROUP1, TEAMGROUP2, TEAMGROUP2})
        team.OnJoinBattleTeamGroup(group, kCrumb, crumb);
    for (const auto group : {TEAMGROUP1, TEAMGROUP2}) {
        EXPECT_EQ(team.GetMember(group).Count(), group == TEAMGROUP2);
        EXPECT_EQ(team.GetBattleTeamExport()->GetMember(group).Count(), group == TEAMGROUP2);
    }
}

TEST_F(UnitRules, OrdersReachTheListedUnits) {
    constexpr auto kGroup = BattleTeamGroupType::TEAMGROUP2;
    const LogicVector3 position(0, 0, 90000);
    BattleActor* soldier = PutSoldier({});
    const BattleActor* other = PutSoldier({5000, 0, 0});
    BattleActor* enemy = Put(BLUE, kCrumb, {0, 0, 20000});
    BattleTeam& team = *Team(RED);
    team.OnJoinBattleTeamGroup(BattleTeamGroupType::TEAMGROUP1, kCrumb, soldier);
    const ActorAISystem& ai = AIOf(*soldier);
    const auto named = std::make_shared<TList<int>>();
    named->Add(soldier->GetObjectID());
    const auto order = [&](const auto& args) {
        battle->GetBattleEventMgr()->AddSyncBattleEvent({RED, args});
        Step(2);
    };
    AIOf(*soldier).SetForceLockActor(true, enemy);
    order(BattleEventArgs_MoveForward{.targetPos = position, .ctrlActorID = named});
    EXPECT_FALSE(ai.m_bForceLockActor);
    EXPECT_TRUE(ai.IsBevMoveForwardTrigger());
    EXPECT_EQ(ai.GetActorCaculatePathRequest()->targetPos, position);
    order(BattleEventArgs_Attack{.targetObjID = enemy->GetObjectID(), .ctrlActorID = named});
    EXPECT_FALSE(ai.IsBevMoveForwardTrigger());
    EXPECT_TRUE(ai.IsBevAttackTrigger());
    EXPECT_EQ(ai.GetAttackTarget(), enemy);
    order(BattleEventArgs_AFloor{.targetPos = position, .ctrlActorID = named});
    EXPECT_FALSE(ai.IsBevAttackTrigger());
    EXPECT_TRUE(ai.IsBevAFloorTrigger());
    EXPECT_FALSE(AIOf(*other).IsBevAFloorTrigger());
    order(BattleEventArgs_MoveForward{position, true, true, -1, {}});
    EXPECT_TRUE(ai.IsBevMoveForwardTrigger()) << "the order is for all groups, whichever it names";
    order(BattleEventArgs_SwitchTeamGroup{
        .fromTeamGroupType = static_cast<int8_t>(BattleTeamGroupType::TEAMGROUP_MAX),
        .toTeamGroupType = static_cast<int8_t>(kGroup),
        .bAppointActors = true,
        .appointActorIds = named});
    EXPECT_EQ(soldier->GetBattleTeamGroup(), team.GetBattleTeamGroup(kGroup));
    EXPECT_NE(other->GetBattleTeamGroup(), team.GetBattleTeamGroup(kGroup));
    order(BattleEventArgs_RefudeCmd{.ctrlActorID = named});
    EXPECT_TRUE(AsFullActor(soldier)->GetRefugeToSpringState());
    order(BattleEventArgs_RefudeCmd{.ctrlActorID = named, .bCancle = true});
    EXPECT_FALSE(AsFullActor(soldier)->GetRefugeToSpringState());
    order(
        BattleEventArgs_GameEndNotify{.winLegionType = static_cast<int>(LegionType::LEGION_EVIL)});
    EXPECT_EQ(battle->GetBattleRusult(), BattleRusult::EVIL_WIN);
}

TEST_F(UnitRules, ReplacedOrderObjectsAreReused) {
    TList<int> ids;
    ids.Add(PutSoldier({})->GetObjectID());
    const TList<CmdRuntime*>& active = Team(RED)->GetBattleTeamCmdSystem()->GetActiveCmdRunTime();
    std::set<const CmdRuntime*> created;
    for (int frame = 0; frame < 1000; ++frame) {
        OrderTo({0, 0, 100000 + frame}, ids);
        for (const CmdRuntime* order : active) created.insert(order);
        Step();
        ASSERT_LE(active.Count(), 2) << frame;
    }
    EXPECT_EQ(created.size(), 3u);
    const LogCapture log;
    End();  // running orders must also return to their pool
    EXPECT_EQ(log.Text(), "");
}

TEST_F(UnitRules, AttackOrderContinuesToLastPositionOfDeadTarget) {
    const LogicVector3 position(0, 0, 60000);
    BattleActor* target = Put(BLUE, kCrumb, position);
    BattleActor* crumb = PutSoldier({});
    const ActorAISystem& ai = *crumb->GetAISystem();
    TList<int> ids;
    ids.Add(crumb->GetObjectID());
    const BattleTeamCmdSystem& orders = *Team(RED)->GetBattleTeamCmdSystem();
    Team(RED)->GetBattleTeamCmdSystem()->OnCmdAttack(false, target->GetObjectID(), false, false, 0,
                                                     &ids, true);
    Step(10);
    EXPECT_TRUE(ai.IsBevAttackTrigger());
    EXPECT_EQ(ai.GetAttackTarget(), target);
    ASSERT_NE(crumb->GetExeCmdRuntime(), nullptr);

    target->OnDie(crumb);
    Step(3);
    EXPECT_FALSE(ai.IsBevAttackTrigger());
    EXPECT_TRUE(ai.IsBevAFloorTrigger());
    EXPECT_EQ(ai.GetBevAFloorTargetPos().z, position.z);
    EXPECT_EQ(orders.GetActiveCmdRunTime().Count(), 1);
}

TEST_F(UnitRules, SpawnedUnitGetsTheLastOrderOfItsGroup) {
    constexpr auto kGroup = BattleTeamGroupType::TEAMGROUP1;
    const LogicVector3 position(0, 0, 90000);
    BattleTeam& team = *Team(RED);
    const auto join = [&](int id) {
        BattleActor* actor = Put(RED, id, {});
        RowsOf(*actor).SetCanTeamCtr(true);
        team.OnJoinBattleTeamGroup(kGroup, id, actor);
        return actor;
    };
    BattleActor* crumb = join(kCrumb);
    join(kFlake);
    TList<int> ids;
    ids.Add(crumb->GetObjectID());
    OrderTo({}, ids);  // to all units of its kind
    team.GetBattleTeamCmdSystem()->OnCmdMove(true, position, true, false, 0, nullptr, true, false);
    crumb->OnDie(nullptr);
    BattleActor* next = join(kFlake);
    team.GetBattleTeamGroup(kGroup)->OnBattleActorSpawn(next);
    EXPECT_EQ(next->GetAISystem()->GetActorCaculatePathRequest()->targetPos, position);
    EXPECT_EQ(next->GetExeCmdRuntime()->GetCmdRuntimeType(), CmdRuntimeType::MOVE);
}

TEST_F(UnitRules, ReusedFlyerObjectResetsToAirMovement) {
    BattleActor* flake = Put(RED, kFlake, {});
    flake->ChangeActorMoveType(ResActorMoveType::ACTORMOVETYPE_GROUND);
    ASSERT_EQ(flake->GetActorMoveType(), ResActorMoveType::ACTORMOVETYPE_GROUND);
    Team(RED)->RemoveActor(flake);
    BattleActor* next = BattleSpawnUtils::CreateBattleActor(
        battle, kFlake, {}, LogicVector3::forward, RED, nullptr, 0, -1, 0);
    ASSERT_EQ(next, flake) << "the object was not reused";
    EXPECT_EQ(next->GetActorMoveType(), ResActorMoveType::ACTORMOVETYPE_AIR);
}

TEST_F(UnitRules, ShopRefreshCostRisesAndPassiveLowersPrices) {
    constexpr int kGroup = 7, kGoodTrade = 6206;
    params.stSceneParams.iFreshMonsterCfgGroupID = kGroup;
    std::vector<MonsterRefreshDescExport> waves(3);
    for (int i = 0; i < 3; ++i) {
        waves[i].m_iID = waves[i].m_iSpawnWave = i + 1;
        waves[i].m_iGroupID = kGroup;
        waves[i].m_iMonsterId = kCrumb;
        waves[i].m_iEndTime = 10000;
        waves[i].m_iRefreshInterval = 3000;
        waves[i].m_iRefreshNum = waves[i].m_iMinNumLimit = waves[i].m_iMaxNumLimit = 1;
    }
    rows.Write(waves);
    rows.Edit<ResBuffDescExport>([](ResBuffDescExport& row) {
        constexpr int kDiscount = 1500;  // 15 %
        if (row.m_iBuffID == Ids::Buffs::GoodTrade) row.m_EffectInfos[0].m_Params[0] = kDiscount;
    });
    rows.Edit<ResGlobalSystemParametersDescExport>([](ResGlobalSystemParametersDescExport& row) {
        constexpr auto kRefresh = GlobalParameterType::GLOBALPARAMETERE_REFRESH_PRICE;
        if (row.m_iResID == static_cast<int>(kRefresh)) row.m_ParameterValue[0] = 20000;
    });
    SetUp();
    Step(40);
    std::vector<BattleActor*> crumbs;
    for (BattleActor* crumb : Team(RED)->GetActorList()) crumbs.push_back(crumb);
    ASSERT_EQ(crumbs.size(), 3u);
    BattleSpawnMgr& spawner = *battle->GetBattleSpawnMgr();
    for (int i = 0; i < 2; ++i) spawner.OnBattleActorDead(crumbs[i], nullptr);
    ASSERT_EQ(spawner.GetLevel(), 2);

    BattleTeam& team = *Team(BLUE);
    BattleActor* hero = BattleCreateUtils::CreateBattleHero(
        &team, BattleRowOf<ResHeroDescExport>(kHero), 1, {}, {},
        battle->GetBattleUIDGenerate()->GetUIDByType(UIDType::UID_BATTLEACTOR), 0);
    ASSERT_NE(hero, nullptr);
    team.AddMember(hero);
    auto& shop = *hero->GetActorAuxSystem()->GetBattleActorUpgradeConfiguration();
    shop.m_RefreshNum = 0;
    team.AddGold(100, ResMoneyAddType::RESMONEYADDTYPE_REPLAIRCOST);
    for (const int cost : {6, 10}) {
        const int gold = team.GetGold();
        shop.RefreshSkill();
        EXPECT_EQ(gold - team.GetGold(), cost * 10000);
    }
    shop.OnLevelUp();
    shop.m_RefreshNum = 0;
    EXPECT_EQ(shop.GetRefreshCost(), 6) << "the cost starts again at each level";
    EXPECT_EQ(shop.GetGoldsCost(40), 40);
    shop.AddGoodsGM(kGoodTrade);
    EXPECT_EQ(shop.GetGoldsCost(40), 34);
    isNetMode = true;
    shop.AddGoodsGM(kGoodTrade);
    EXPECT_EQ(shop.GetGoldsCost(40), 34) << "other devices would not know of the purchase";
}

TEST_F(UnitRules, FreeShopRefreshIsNotUsedUpWhenAllOffersAreBought) {
    constexpr int kGoodTrade = 6206;
    BattleActor* hero = PutHero(BLUE, {});
    BattleTeam& team = *Team(BLUE);
    team.AddGold(1000, ResMoneyAddType::RESMONEYADDTYPE_REPLAIRCOST);
    auto& shop = *hero->GetActorAuxSystem()->GetBattleActorUpgradeConfiguration();
    const auto isFree = [&] {
        const int gold = team.GetGold();
        shop.RefreshSkill();
        return team.GetGold() == gold;
    };
    const int freeInEachWave = shop.m_RefreshNum;
    shop.m_RefreshNum = 1;
    const auto* row = BattleRowOf<BattleShopDescExport>(kGoodTrade);
    for (int i = 0; i < 4; ++i) shop.SelectSkillFinish({.shopDescExport = row});
    EXPECT_TRUE(isFree()) << "nothing is left to buy";
    EXPECT_TRUE(isFree()) << "the free refresh has not been used up";
    EXPECT_FALSE(isFree());
    shop.OnLevelUp();
    EXPECT_EQ(shop.m_RefreshNum, freeInEachWave);
}

TEST_F(UnitRules, ShopOffersAreUniqueAndRespectPurchaseLimits) {
    constexpr int kLocked = 3, kMaxPurchases = 2, kPrice = 10;
    std::vector<BattleShopDescExport> goods(7);
    for (int i = 0; i < std::ssize(goods); ++i) {
        goods[i].m_iItemID = i + 1;
        goods[i].m_iPrice = kPrice;
        goods[i].m_Preconditionss[0].m_chType = static_cast<int8_t>(
            PassiveSkillPreconditionType::PASSIVE_SKILL_PRECONDITION_LERN_LIMIT);
        goods[i].m_Preconditionss[0].m_iParam1 = kMaxPurchases;
    }
    goods.back().m_iItemType = static_cast<int>(BattleShopGoodsType::BATTLE_SHOP_ITEM_SKILL);
    rows.Write(goods);
    SetUp();
    BattleActor* hero = PutHero(BLUE, {});
    ASSERT_TRUE(hero);
    auto& shop = *hero->GetActorAuxSystem()->GetBattleActorUpgradeConfiguration();
    const auto expectOffers = [&](std::set<int> among) {
        for (int draw = 0; draw < 10; ++draw) {
            shop.ShowLearnSkill(false);
            std::set<int> offered;
            for (const SkillSlotParam& slot : shop.m_LevelUpSkillSlotParams)
                offered.insert(slot.shopDescExport->GetItemID());
            EXPECT_EQ(offered.size(), 4u);
            EXPECT_TRUE(std::ranges::includes(among, offered));
            EXPECT_EQ(offered.contains(kLocked), among.contains(kLocked));
        }
    };
    shop.SetAutoSkillMaxNum(0);  // no room for the last offer, a skill
    shop.LockGoods(kLocked, true);
    expectOffers({1, 2, 3, 4, 5, 6});

    const auto buy = [&shop](int id) {
        shop.SelectSkillFinish({.shopDescExport = BattleRowOf<BattleShopDescExport>(id)});
    };
    buy(kLocked);
    EXPECT_EQ(shop.GetHasBuyItemCount(kLocked), 0) << "the team has no gold";
    Team(BLUE)->AddGold(2 * kMaxPurchases * kPrice, ResMoneyAddType::RESMONEYADDTYPE_REPLAIRCOST);
    for (int i = 0; i < kMaxPurchases; ++i)
        for (const int id : {kLocked, 6}) buy(id);
    EXPECT_EQ(Team(BLUE)->GetGold(), 0);
    EXPECT_EQ(shop.GetRefreshCost(), 0) << "all offers have been bought";
    expectOffers({1, 2, 4, 5});
}

TEST_F(UnitRules, BossDeathGrantsOneFreeShopItem) {
    constexpr int kItems[] = {1, 4}, kBosses = 10;
    std::vector<BattleShopDescExport> goods(6);
    for (int i = 0; BattleShopDescExport & row : goods) {
        row.m_iItemType = i % 3;  // mixes items with skills and passives
        row.m_iItemID = ++i;
        row.m_iPrice = 10;  // more than the team has
    }
    rows.Write(goods);
    SetUp();
    auto& shop = *PutHero(BLUE, {})->GetActorAuxSystem()->GetBattleActorUpgradeConfiguration();
    const auto amount = [&] {
        return shop.GetHasBuyItemCount(kItems[0]) + shop.GetHasBuyItemCount(kItems[1]);
    };
    shop.LockGoods(kItems[0], true);  // has no effect here
    for (int i = 0; i < kBosses; ++i) shop.OnBossDead();
    EXPECT_EQ(amount(), kBosses);
    battle->OnBattleResult(BattleRusult::EVIL_WIN, false);
    Step();
    shop.OnBossDead();
    EXPECT_EQ(amount(), kBosses);
}

TEST_F(UnitRules, ShopChecksPreconditionsOfGoods) {
    using enum PassiveSkillPreconditionType;
    // The hero has one stack of a buff, knows Spark and can learn Arc. An ally's wall is weak.
    constexpr int kBuff = 1, kOther = 2, kHealth = 500, kStage = 4;
    constexpr int kSpark = Ids::Skills::Spark, kArc = Ids::Skills::Arc, kGlint = Ids::Skills::Glint;
    constexpr int kLight = static_cast<int>(SkillElementType::EN_SKILLELE_LIGHT);
    constexpr int kAtMost = 1, kAbove = 2;  // comparisons of the battle's level
    const struct {
        PassiveSkillPreconditionType type;
        int params[3];
        bool holds;
    } cases[] = {
        {PASSIVE_SKILL_PRECONDITION_PASSIVE, {kBuff}, true},
        {PASSIVE_SKILL_PRECONDITION_PASSIVE, {kBuff, kBuff}, false},  // two stacks
        {PASSIVE_SKILL_PRECONDITION_BASEWALL_HP, {kHealth}, true},
        {PASSIVE_SKILL_PRECONDITION_BASEWALL_HP, {kHealth - 1}, false},
        {PASSIVE_SKILL_PRECONDITION_MUTEX_PASSIVE, {kOther}, true},
        {PASSIVE_SKILL_PRECONDITION_MUTEX_PASSIVE, {kOther, kBuff}, false},
        {PASSIVE_SKILL_PRECONDITION_AUTO_SKILL, {kSpark, 1, 2}, true},  // between these levels
        {PASSIVE_SKILL_PRECONDITION_AUTO_SKILL, {kSpark, 2, 3}, false},
        {PASSIVE_SKILL_PRECONDITION_AUTO_SKILL, {kSpark, 0, 0}, false},
        {PASSIVE_SKILL_PRECONDITION_CAN_LEARNABLE_SKILL, {kArc}, true},
        {PASSIVE_SKILL_PRECONDITION_CAN_LEARNABLE_SKILL, {kSpark}, false},  // already learned
        {PASSIVE_SKILL_PRECONDITION_CAN_LEARNABLE_SKILL, {kGlint}, false},  // not in this battle
        {PASSIVE_SKILL_PRECONDITION_AUTO_SKILL_ELE_TYPE, {kLight}, true},
        {PASSIVE_SKILL_PRECONDITION_AUTO_SKILL_ELE_TYPE, {kLight + 1}, false},
        {PASSIVE_SKILL_PRECONDITION_PASS_LEVEL, {kStage}, true},
        {PASSIVE_SKILL_PRECONDITION_PASS_LEVEL, {kStage + 1}, false},
        {PASSIVE_SKILL_PRECONDITION_BTTLE_LEVEL, {kAtMost, 0}, true},
        {PASSIVE_SKILL_PRECONDITION_BTTLE_LEVEL, {kAbove, 0}, false},
    };
    params.stSceneParams.iLevelID = kStage;
    std::vector<BattleShopDescExport> goods(std::size(cases));
    for (int id = 1; BattleShopDescExport & row : goods) {
        const auto& c = cases[id - 1];
        row.m_iItemID = id++;
        row.m_Preconditionss[0].m_chType = static_cast<int8_t>(c.type);
        row.m_Preconditionss[0].m_iParam1 = c.params[0];
        row.m_Preconditionss[0].m_iParam2 = c.params[1];
        row.m_Preconditionss[0].m_iParam3 = c.params[2];
    }
    rows.Write(goods);
    ResBuffDescExport buff;
    buff.m_iBuffID = buff.m_iGroupID = kBuff;
    buff.m_iContinueTime = -1;
    buff.m_iStackAmount = buff.m_iDoAmount = 1;
    rows.Write<ResBuffDescExport>({buff});
    SetUp();
    BattleActor* hero = PutHero(BLUE, {});
    AddTeam(LegionType::LEGION_JUSTICE, GREEN);
    AttrsOf(*Put(GREEN, kWall, {})).AttrOpeSet(EN_ATTR_HP, kHealth, ATTRADDTYPE::ATTRADD_BASE);
    BuffsOf(*hero).AttachBuff({.normalBuffId = kBuff, .heroBuffId = kBuff, .giver = hero});
    auto& shop = *hero->GetActorAuxSystem()->GetBattleActorUpgradeConfiguration();
    for (const int skill : {kSpark, kArc}) shop.AddAutoSkillID(skill * 100 + 1);
    SkillsOf(*hero).OnAddEquipSkill(kSpark * 100 + 1);
    for (int id = 1; const auto& c : cases) {
        shop.LockGoods(id, true);  // until it can no longer be offered
        shop.ShowLearnSkill(false);
        EXPECT_EQ(shop.IsLock(id), c.holds) << static_cast<int>(c.type) << " " << c.params[0];
        shop.LockGoods(id++, false);
    }
}

TEST_F(UnitRules, UnspentGoldEarnsInterestUpToLimit) {
    ResGlobalSystemParametersDescExport rate;
    rate.m_iResID = static_cast<int>(GlobalParameterType::GLOBALPARAMETERE_WAVE_GOLD_RATE);
    rate.m_ParameterValue[0] = 1000;  // 10 %
    rate.m_ParameterValue[1] = 20;    // at most
    rows.Write<ResGlobalSystemParametersDescExport>({rate});
    SetUp();
    BattleActor* hero = PutHero(BLUE, {});
    ASSERT_TRUE(hero);
    auto& shop = *hero->GetActorAuxSystem()->GetBattleActorUpgradeConfiguration();
    for (const auto& [amount, interest] : {std::pair(150, 15), {1000, 20}}) {
        Team(BLUE)->m_Gold = amount * BattleTeam::kGold;
        shop.BuyFinish();
        EXPECT_EQ(shop.GetInterestGold(), interest * BattleTeam::kGold) << amount;
    }
}

}  // namespace
