/*
 * Checks what the different kinds of units do when they are placed, moved, hit or killed, and how
 * doors, gates, mines and teams deal with them. StartWithChip() writes the kind under test into
 * the row of one unit and starts a new battle; PutChip() or Put() then places that unit. From
 * there, tests let the battle run in steps of 100 ms, or call a hook of an actor or a condition of
 * the behaviour trees by hand. Changes to tables, settings and the map's configuration come before
 * the start of the battle that uses them.
 */
#include "battle/actors/ActorMgr.h"
#include "battle/actors/ActorTypes.h"
#include "battle/actors/BattleActorAuxSystem.h"
#include "battle/actors/BattleActorBlackboard.h"
#include "battle/actors/BattleActorHiding.h"
#include "battle/actors/BattleActorSummonedAttr.h"
#include "battle/actors/BattleActorUtils.h"
#include "battle/actors/kinds/BattleActorGate.h"
#include "battle/actors/kinds/Companions.h"
#include "battle/actors/kinds/GoldMine.h"
#include "battle/actors/kinds/Soldiers.h"
#include "battle/actors/states/ActorBehaviorMgr.h"
#include "battle/actors/states/BehaviorStatusMoving.h"
#include "battle/actors/states/BehaviorStatusStand.h"
#include "battle/actors/teams/BattleTeam.h"
#include "battle/actors/teams/BattleTeamRuneMgr.h"
#include "battle/ai/ActorAIConfig.h"
#include "battle/ai/ActorAISystem.h"
#include "battle/ai/ActorAIVision.h"
#include "battle/ai/tree/BevClasses.h"
#include "battle/core/BattleCreateUtils.h"
#include "battle/core/BattlePhases.h"
#include "battle/core/BattleSpawnUtils.h"
#include "battle/core/BattleUIDGenerate.h"
#include "battle/core/BattleUtils.h"
#include "battle/core/TeamCreateDataParam.h"
#include "battle/core/export/BattleActorExport.h"
#include "battle/core/export/BattleExport.h"
#include "battle/map/BattleMap.h"
#include "battle/map/BattleMapMgr.h"
#include "battle/map/GateMgr.h"
#include "battle/map/MapGrassMgr.h"
#include "battle/map/PopulationTypes.h"
#include "battle/skills/CastScene.h"
#include "battle/skills/buffs/ActorBuffMgr.h"
#include "battle/skills/buffs/BuffParams.h"
#include "battle/skills/casts/SkillDataCopy.h"
#include "battle/skills/casts/SkillMgr.h"
#include "battle/skills/damage/SkillEffect.h"
#include "battle/skills/phases/SkillDamagePhaseMgr.h"
#include "battle/skills/phases/SkillUtils.h"
#include "tables/Enumerations.h"
#include "tables/GameCoreDataMgr.h"
#include "tables/battle/Buffs.h"
#include "tables/battle/CombatConstants.h"
#include "tables/battle/Monsters.h"

using enum BattleActorType;
using enum BattleTeamType;

namespace {

// Chip is the unit whose kind the tests change; the other ID is that of a hero.
constexpr int kChip = 20009, kKeeper = 10000003;

struct KindsTest : CastScene {
    /// Starts a battle in which the unit Chip is of this kind.
    void StartWithChip(BattleActorType kind, BattleActorSubType subKind = {}) {
        // The rows of Crumb and SmallLamp go in unchanged beside that of Chip. Chip has to come
        // last, as back() is taken for its row below.
        std::vector<ResMobaMonsterDescExport> units;
        for (const int id : {kCrumb, kSmallLamp, kChip})
            units.push_back(*BattleRowOf<ResMobaMonsterDescExport>(id));
        units.back().m_chActorType = static_cast<int8_t>(kind);
        units.back().m_chActorSubType = static_cast<int8_t>(subKind);
        if (kind == TOWER) units.back().m_chActorSummonedType = 0;
        units.back().m_chCrowdSize = 1;
        rows.Write(units);
        // Comes after the rows are written, so that the battle starts with them. Use the fixture's
        // units, such as crumb and lamp, only as they are after this call.
        SetUp();
    }
    // The cast isn't checked, so Kind must be a class that fits the kind given to StartWithChip().
    template <class Kind>
    Kind* PutChip(BattleTeamType team, const LogicVector3& pos) {
        return static_cast<Kind*>(Put(team, kChip, pos));
    }
};

TEST_F(KindsTest, TeleportedUnitIsVisibleAtItsDestination) {
    for (const auto kind : {HERO, DOGFACE, MONSTER, COMMON}) {
        SCOPED_TRACE(static_cast<int>(kind));
        StartWithChip(kind);
        BattleActor* chip = PutChip<BattleActor>(BLUE, {0, 0, 47000});
        // Hidden in the fog first, as the last check would otherwise pass without the teleport
        // changing anything.
        chip->GetBattleActorExport()->SetActorInMapFog(true);
        AsFullActor(chip)->OnTransfer(chip->GetPosition(), {10000, 0, 20000}, LogicVector3::forward,
                                      true, nullptr);
        EXPECT_EQ(chip->GetPosition().z, 20000);
        EXPECT_FALSE(chip->GetBattleActorExport()->GetInMapFogCulled());
    }
}

TEST_F(KindsTest, ShadowRepeatsEachCastOfItsSummonerOnce) {
    StartWithChip(SHADOW);
    auto* shadow = PutChip<BattleActorShadow>(BLUE, {0, 0, 47000});
    SkillDataCopy cast;
    // Stands for a cast of the summoner. The shadow is given a pointer to it below, so it has to
    // live until the last question is asked.
    cast.Init(*shadow->GetActorSkillMgr()->GetNormalSkillByIndex(0));
    AsFullActor(shadow)->SetShadowCallerSkillInfo({.skillDataCopy = &cast,
                                                   .skillTargetPos = {0, 0, 50000},
                                                   .skillTargetObjID = crumb->GetObjectID()});
    // The condition is looked up by its name and asked by hand, so the shadow needs no running
    // behaviour tree.
    const auto condition = FindBevConditionClass("MOBA.BevDogfaceCondCallerLastSkill")->Make();
    // Asking changes the state: the first call hands the cast on to the shadow's AI, with the
    // crumb as the target, and the second finds nothing left to repeat.
    EXPECT_TRUE(condition->ExternalCondition({shadow, nullptr}));
    EXPECT_EQ(shadow->GetAISystem()->GetBevCmdCastSkillParam()->lockTarget, crumb);
    EXPECT_FALSE(condition->ExternalCondition({shadow, nullptr}));
}

TEST_F(KindsTest, PetFollowsAndAssistsOwnerUntilOwnerIsRemoved) {
    StartWithChip(ACTORPET);
    // The crumb is passed twice: as the summoner, and at the end as the owner whom a pet follows.
    BattleActor* pet = BattleSpawnUtils::CreateBattleActor(
        battle, kChip, {0, 0, 0}, LogicVector3::forward, RED, crumb, false, crumb);
    ASSERT_NE(pet, nullptr);
    EXPECT_TRUE(pet->IsPet());
    EXPECT_FALSE(pet->CanBeSelect());
    EXPECT_EQ(AsFullActor(pet)->GetActorPetOwner(), crumb);
    // The owner is made to attack the lamp, and the pet's condition has to take over that target.
    AIOf(*crumb).SetBevAttackParam(lamp);
    AIOf(*crumb).SetBevAttackTrigger(true);
    EXPECT_TRUE(FindBevConditionClass("MOBA.BevCommonCondPetAttackRoot")
                    ->Make()
                    ->ExternalCondition({pet, nullptr}));
    EXPECT_EQ(AIOf(*pet).GetAttackTarget(), lamp);

    const auto follows = FindBevConditionClass("MOBA.BevCommonCondPetFollowTarget")->Make();
    AIOf(*pet).EnableAutoAI(true);
    // The pet stands at 0, so it follows at a distance of 40000 but stays where it is at 39000.
    constexpr int kFar = 40000;
    for (const int distance : {kFar, kFar - 1000}) {
        Teleport(*crumb, {0, 0, distance});
        EXPECT_EQ(follows->ExternalCondition({pet, nullptr}), distance == kFar);
    }
    EXPECT_EQ(AIOf(*pet).GetFollowParamTarget(), crumb);
    // The owner is still at 39000, where the distance alone gave no reason to follow.
    StatesOf(*crumb).OnEnterStatus(ActorBehaviorType::Moving);
    EXPECT_TRUE(follows->ExternalCondition({pet, nullptr})) << "the owner is moving";

    // The object of the removed crumb serves the next one at the same address. A pet that relied
    // on the bare pointer would take this stranger for its owner.
    Team(RED)->RemoveActor(crumb);
    Put(RED, kCrumb, {0, 0, 50000});  // reuses the object
    EXPECT_EQ(AsFullActor(pet)->GetActorPetOwner(), nullptr);
}

TEST_F(KindsTest, GateBlocksItsCellsUntilDestroyed) {
    StartWithChip(GATE);
    auto* gate = PutChip<BattleActorGate>(RED, {0, 0, 20000});
    const GateConfig config;
    GateRunConfig run;
    run.gateConfig = &config;
    // Centred at x = 0, the gate reaches from -10000 to 10000, so 5000 is blocked and 30000 is
    // free.
    run.m_GateWidth = run.m_GateHeight = 20000;
    const auto closedFor = [this](const LogicVector3& pos) {
        return battle->GetMapMgr()->GetCurrentMap()->GetBlockId(pos);
    };
    gate->SetGateRunConfig(&run, nullptr);
    // A blocked cell gives the number of the gate's side plus 1, while 0 means free.
    EXPECT_EQ(closedFor({5000, 0, 20000}), static_cast<int>(LegionType::LEGION_EVIL) + 1);
    EXPECT_EQ(closedFor({30000, 0, 20000}), 0);
    // Three cells next to the gate must stay free, too.
    LogicVector3 result;
    const auto canBuild = [&](int x) {
        const LogicVector3 pos(x, 0, 20000);
        const SpawnBuildRetCode code =
            battle->GetBattleExport()->IsCanBuildBuiding(kChip, BLUE, pos);
        // The two ways to ask must agree.
        EXPECT_EQ(BattleSpawnUtils::IsCanBuildTower(battle, kChip, pos, result), code);
        return code;
    };
    // 15000 is beyond the gate's edge at 10000, but still among the cells next to it that must
    // stay free. At 16000 building is allowed.
    EXPECT_EQ(canBuild(15000), SpawnBuildRetCode::BUILD_BUILDBLOCK);
    EXPECT_EQ(canBuild(16000), SpawnBuildRetCode::BUILD_SUCC);
    // Death has to free the gate's own cells as well as the margin for buildings.
    gate->OnDie(nullptr);
    EXPECT_EQ(closedFor({5000, 0, 20000}), 0);
    EXPECT_EQ(canBuild(15000), SpawnBuildRetCode::BUILD_SUCC);
    gate = PutChip<BattleActorGate>(RED, {0, 0, 20000});
    gate->SetGateRunConfig(&run, nullptr);
    EXPECT_NE(closedFor({5000, 0, 20000}), 0);
    // Another way to go, which doesn't pass through the call to OnDie() tested above, has to free
    // the cells too.
    gate->OnSuicide(nullptr, false);
    EXPECT_EQ(closedFor({5000, 0, 20000}), 0) << "it died without a killer";
}

TEST_F(KindsTest, MinersDieWithMineAndFirstMinerLossStartsTheTimer) {
    StartWithChip(GOLDMINE);
    auto* mine = PutChip<BattleActorGoldMine>(RED, {});
    GoldMineRunConfig run;
    std::vector<BattleActorMiner*> miners;
    for (int i = 0; i < 3; ++i) {
        const int id = battle->GetBattleUIDGenerate()->GetUIDByType(UIDType::UID_BATTLEACTOR);
        const auto* row = BattleRowOf<ResMobaMonsterDescExport>(kCrumb);
        // The kind is passed here because the miners borrow the row of Crumb, which isn't a miner.
        // Made this way, they also have to be added to their team by hand.
        auto* miner = static_cast<BattleActorMiner*>(BattleCreateUtils::CreateBattleActor(
            MINER, Team(RED), row, {}, LogicVector3::forward, id, 1, nullptr));
        Team(RED)->AddMember(miner);
        run.m_GoldMiners.Add({GoldMinerType::Gold, i, true, {}, {}, id});
        miner->SetMinerRunConfig(mine, run.m_GoldMiners[i]);
        miners.push_back(miner);
    }
    // Set once the list of miners is complete. The mine gets a pointer, so run has to last until
    // the end of the test.
    mine->SetMineRunConfig(&run, nullptr);
    miners[0]->OnDie(nullptr);
    // The first loss starts the timer. If the second loss, three steps later, started it again,
    // the time would differ by 300 ms.
    const int firstLoss = AsFullActor(mine)->GetLastCreateGoldMinerTime();
    EXPECT_EQ(firstLoss, battle->GetBattleAccuTime());
    Step(3);
    miners[1]->OnDie(nullptr);
    EXPECT_EQ(AsFullActor(mine)->GetLastCreateGoldMinerTime(), firstLoss);
    // Still alive after the other two have died, so it is the death of the mine that kills it.
    EXPECT_TRUE(miners[2]->IsALive());
    mine->OnDie(nullptr);
    EXPECT_FALSE(miners[2]->IsALive());
}

TEST_F(KindsTest, DoorTeleportsAllWaitingUnitsWhenFirstWaitEnds) {
    // The transfer has to be in the map's configuration before the battle starts. Its group, 7,
    // links it to the door, which gets the same number below.
    map.stNeutralConfig.chAreaCnt = 1;
    auto& area = map.stNeutralConfig.astAreaConfigs[0];
    area.chTransferCnt = 1;
    area.astTransfers[0].iTransferGroupID = 7;
    area.astTransfers[0].iRadius = 20000;
    // The wait of 1000 ms is shared: it runs from the first unit that enters, and those who come
    // later don't begin one of their own.
    area.astTransfers[0].iCheckTime = 1000;
    area.astTransfers[0].stTransferOutPos.Z = -50000;
    StartWithChip(TRANSFERDOOR);
    const auto* row = BattleRowOf<ResMobaMonsterDescExport>(kChip);
    // Made by hand and not with PutChip(), so that the door has its group before it joins the
    // team.
    BattleActor* door = BattleCreateUtils::CreateBattleActor(
        TRANSFERDOOR, Team(BLUE), row, {0, 0, 50000}, LogicVector3::forward,
        battle->GetBattleUIDGenerate()->GetUIDByType(UIDType::UID_BATTLEACTOR), 1, nullptr);
    door->SetSpawnBatchInfo(nullptr, 7);
    Team(BLUE)->AddMember(door);
    ASSERT_NE(AsFullActor(door)->MapAreaTransferConfig(), nullptr);

    const LogicVector3 beyond(0, 2000, -90000);
    AIOf(*crumb).SetBevMoveForwardParam(beyond);  // as an order would
    TList<LogicVector3> path;
    // The neighbour gets the same destination through its moving state, not through an order to
    // its AI. Both have to survive the teleport.
    StatesOf(*neighbour)
        .GetBehaviorStatu<BehaviorStatusMoving>(ActorBehaviorType::Moving)
        ->SetMoveParam(ActorMoveTargetType::TARGETTYPE_POSITION, beyond, 0, path, {});
    BattleActor* called = Put(RED, kCrumb, {-5000, 0, 50000});  // leaves before the teleport
    // These two enter first. The neighbour follows 500 ms later, when called leaves again, and
    // stray doesn't enter at all.
    for (BattleActor* actor : {called, crumb}) actor->SetEnterTransferDoor(true);
    Step(5);
    neighbour->SetEnterTransferDoor(true);
    called->SetEnterTransferDoor(false);
    // The door is at 50000 and its exit at -50000, so the sign of z tells who has been carried.
    const auto isCarried = [](const BattleActor* actor) { return actor->GetPosition().z < 0; };
    int frames = 0;
    // Stops in the step that carries the crumb, so the neighbour must have been carried by then as
    // well. The limit of 50 keeps a failure from running on forever.
    for (; frames < 50 && !isCarried(crumb); ++frames) Step();
    EXPECT_LE(frames, 11);
    EXPECT_TRUE(isCarried(neighbour));
    EXPECT_FALSE(isCarried(called) || isCarried(stray));
    Step();
    // Both have to go on to where they were heading before the teleport.
    for (const BattleActor* actor : {crumb, neighbour}) {
        EXPECT_TRUE(AIOf(*actor).IsBevMoveForwardTrigger());
        EXPECT_EQ(AIOf(*actor).GetAINodeInputParam()->moveForwardParam.targetPos, beyond);
    }
}

TEST_F(KindsTest, PathIntoAnotherAreaLeadsToItsDoor) {
    constexpr int kDoor = 30000;
    map.stNeutralConfig.chAreaCnt = 2;
    MapAreaConfig& main = map.stNeutralConfig.astAreaConfigs[0];
    MapAreaConfig& island = map.stNeutralConfig.astAreaConfigs[1];
    main.chMapAreaType = static_cast<int8_t>(MapAreaType::ARAETYPE_MAIN);
    main.chTransferCnt = 1;
    // Sets the island's ID and the door's destination together, so that the two agree.
    main.astTransfers[0].chTransferOutAreaID = island.chAreaID = 1;
    main.astTransfers[0].stTransferInPos.Z = kDoor;
    main.astTransfers[0].stTransferOutPos.Z = 80000;
    island.chMapAreaType = static_cast<int8_t>(MapAreaType::ARAETYPE_ISLAND);
    // The island spans 70000 to 110000 on z. So 100000 is on it and is reached through the door,
    // while 50000 isn't and is its own next stop.
    island.stCenterPos.Z = 90000;
    island.iRadius = 20000;
    SetUp();
    const auto firstOnTheWayTo = [this](int z) {
        LogicVector3 result;
        BattleUtils::GetMapTransferInPos(battle, {}, {0, 0, z}, result);
        return result.z;
    };
    EXPECT_EQ(firstOnTheWayTo(100000), kDoor);
    EXPECT_EQ(firstOnTheWayTo(50000), 50000) << "not on the island";
}

TEST_F(KindsTest, SpringHealsNearbyUnitsAndItsCooldownChangesLater) {
    std::vector<ResBattleSettingDescExport> settings(3);
    // Each line has a type and then its parameters; those left out are 0. The reach of the spring
    // is 50000, and from 3000 ms on its cooldown is 5000.
    const int values[][5] = {{38, 50000, kGlint * 100 + 1}, {47, 3000}, {48, 5000}};
    for (int i = 0; i < 3; ++i) {
        settings[i].m_iTypeID = values[i][0];
        for (int k = 1; k < 5; ++k) settings[i].m_Param[k - 1] = values[i][k];
    }
    rows.Write(settings);
    StartWithChip(RECOVERPOINT);
    BattleActor* spring = Put(RED, kChip, {});
    spring->GetActorSkillMgr()->AddSkillByEvent(kGlint * 100 + 1, SkillType::SKILLTYPE_AUTO);
    MobaSkill* skill = spring->GetSkillByID(kGlint * 100 + 1);
    ASSERT_NE(skill, nullptr);
    const auto mayCast = FindBevConditionClass("MOBA.BevRecoverPointCastSkill")->Make();
    // Moved out of reach, so that the crumb alone decides whether the spring may cast.
    neighbour->SetPosition({0, 0, 90000}, BattleActorPosChangeReason::SPAWN);
    crumb->SetPosition({0, 0, 51000}, BattleActorPosChangeReason::SPAWN);
    Step(2);
    EXPECT_FALSE(skill->IsInCDing());
    EXPECT_FALSE(mayCast->ExternalCondition({spring, nullptr}));
    // Exactly 50000 away still counts as near, while 51000 did not.
    crumb->SetPosition({0, 0, 50000}, BattleActorPosChangeReason::SPAWN);
    EXPECT_TRUE(mayCast->ExternalCondition({spring, nullptr}));
    // The spring casts by itself during these steps, and the condition has to stay false while the
    // skill cools down.
    Step(2);
    EXPECT_TRUE(skill->IsInCDing());
    EXPECT_FALSE(mayCast->ExternalCondition({spring, nullptr}));

    while (battle->GetBattleAccuTime() < 3000) Step();
    // The step that reaches 3000 ms doesn't bring the new cooldown yet; the one after it does.
    EXPECT_NE(skill->GetSkillCDData().realTimeCD, 5000);
    Step();
    EXPECT_EQ(skill->GetSkillCDData().realTimeCD, 5000);
}

TEST_F(KindsTest, ComputerSpringWaitsUntilNearbyUnitsLostHalfTheirHealth) {
    ResBattleSettingDescExport point;
    point.m_iTypeID = 38;
    // Parameter 1 is the skill, parameter 3 the share of health that must be lost, and parameter 4
    // the distance within which units count.
    point.m_Param[1] = kGlint * 100 + 1;
    point.m_Param[3] = 500;  // in 1/1000
    point.m_Param[4] = 40000;
    rows.Write<ResBattleSettingDescExport>({point});
    // Of 200 health, a loss of 100 is exactly half and not enough, while 101 is. With an unhurt
    // soldier beside the first it is 101 of 400, which is too little. For BLUE, even a loss of 101
    // doesn't lead to a cast.
    const struct {
        BattleTeamType team;
        std::vector<int> lost;  // health lost by soldiers with 200 health
        bool casts;
    } cases[] = {
        {RED, {100}, false}, {RED, {101}, true}, {RED, {101, 0}, false}, {BLUE, {101}, false}};
    for (const auto& [team, lost, casts] : cases) {
        StartWithChip(RECOVERPOINT);
        // Put at exactly 40000, the edge of the distance set above, which still counts.
        for (const int health : lost)
            Put(team, kCrumb, {0, 0, 40000})
                ->GetActorAttrMgr()
                ->AttrOpeAdd(ResAttrType::EN_ATTR_HP, -health, ATTRADDTYPE::ATTRADD_BASE);
        const auto mayCast = FindBevConditionClass("MOBA.BevRecoverAutoCastSkill")->Make();
        // The spring is put last, when the soldiers have already lost their health.
        EXPECT_EQ(mayCast->ExternalCondition({Put(team, kChip, {}), nullptr}), casts)
            << static_cast<int>(team) << " " << lost.size() << " " << lost[0];
    }
}

TEST_F(KindsTest, SoldiersRetreatAutomaticallyAtLowHealth) {
    constexpr int kSpringBuff = 913010201, kNoRetreat = 7;
    // Makes a buff with a single effect that acts every 1000 ms, five times in all.
    const auto buff = [](int id, BuffEffectType effect, std::initializer_list<int> params) {
        ResBuffDescExport row;
        row.m_iBuffID = id;
        row.m_iGroupID = id;
        row.m_iContinueTime = 60000;
        row.m_iInterTime = 1000;
        row.m_iDoAmount = 5;
        row.m_iStackAmount = 1;
        row.m_EffectInfos[0].m_chType = static_cast<int8_t>(effect);
        for (int i = 0; const int param : params) row.m_EffectInfos[0].m_Params[i++] = param;
        return row;
    };
    // Restores 10 % of full health five times.
    rows.Write<ResBuffDescExport>(
        {buff(kSpringBuff, BuffEffectType::BUFFEFFECTTYPE_SETATTR, {9, 1, 2, 1000}),
         buff(kNoRetreat, BuffEffectType::BUFFEFFECTTYPE_NOTRETREAT, {})});
    StartWithChip(DOGFACE);
    auto* soldier = PutChip<BattleActorDogface>(BLUE, {0, 0, 30000});
    soldier->GetActorSummonedAttr()->Clear();
    ActorAIConfig& config = *soldier->GetBattleTeam()->GetActorAIConfig();
    config.SetRefudeMode(RefugeMode::AUTO);
    // The soldier retreats at 30 and below. Its full health is 100, so the numbers in this test
    // can be read as percentages.
    config.SetRefudeMinHpValue(soldier->GetResID(), 30);
    // Runs the check for ending a retreat before the one for beginning it. The state lasts from
    // one call to the next, so the expectations below depend on their order: 99 alone would be no
    // reason to flee.
    const auto flees = [&](int health) {
        soldier->GetActorAttrMgr()->AttrOpeSet(ResAttrType::EN_ATTR_HP, health,
                                               ATTRADDTYPE::ATTRADD_BASE);
        soldier->OnUpdateExitRefugeState();
        soldier->OnUpdateRefugeToSpring();
        return AsFullActor(soldier)->GetRefugeToSpringState();
    };
    EXPECT_FALSE(flees(31));
    EXPECT_TRUE(flees(30));
    EXPECT_TRUE(flees(99)) << "until fully healed";
    EXPECT_FALSE(flees(100));

    // A soldier that was called back doesn't flee again at 30, though its health is as low as
    // before.
    AsFullActor(soldier)->CmdRefugeToSpring(false);
    EXPECT_FALSE(flees(30)) << "called back";
    // Lifts that ban only when health has recovered: at 30 it changes nothing, but after a call at
    // 50 the soldier flees again at 30.
    soldier->OnUpdateForceEnterWaitRefugeListState();
    EXPECT_FALSE(flees(30));
    soldier->GetActorAttrMgr()->AttrOpeSet(ResAttrType::EN_ATTR_HP, 50, ATTRADDTYPE::ATTRADD_BASE);
    soldier->OnUpdateForceEnterWaitRefugeListState();
    EXPECT_TRUE(flees(30));

    const auto attach = [&](int id) {
        soldier->GetBuffMgr()->AttachBuff({.normalBuffId = id, .heroBuffId = id, .giver = crumb});
    };
    // The soldier is fleeing at this moment, so the buff has to end a retreat and not just prevent
    // one.
    attach(kNoRetreat);
    EXPECT_FALSE(flees(30));
    soldier->GetBuffMgr()->RemoveBuffByBuffID(kNoRetreat);
    EXPECT_TRUE(flees(30));
    attach(kSpringBuff);
    // Raised to 70, so that 59 and 60 are both low enough to flee. What decides between them is
    // the healing that the spring's buff still has to give.
    config.SetRefudeMinHpValue(soldier->GetResID(), 70);
    EXPECT_TRUE(flees(59)) << "59 + 4 * 10 is less than full health";
    EXPECT_FALSE(flees(60)) << "60 + 4 * 10 is full health";
}

TEST_F(KindsTest, OtherUnitTypesSpawnDieAndFreeTheirMemory) {
    struct Kind {
        BattleActorType type;
        // Null leaves out this check for the kind.
        bool (BattleActor::*isOfType)() const;
        bool isBuilding, canBeSelected;
    };
    const Kind kinds[] = {
        {COMMON, nullptr, false, true},
        {MONSTER, &BattleActor::IsMonster, false, true},
        {STASISTRAP, &BattleActor::IsStasisTrap, false, true},
        {SCENEOBJECT, &BattleActor::IsSceneObject, true, true},
        {MECHINE, &BattleActor::IsMechine, true, true},
        {CAMP, &BattleActor::IsBarracks, true, true},
        {CASTER, &BattleActor::IsCaster, false, true},
        {ENEGYTOWER, &BattleActor::IsEnegyTower, true, false},
        {SHOWOBJ, nullptr, true, true},
        {CAPTUREBOSS, nullptr, false, true},
        {WATCHTOWER, &BattleActor::IsWatchTower, true, false},
        {PATROLDRAGON, nullptr, false, true},
        {SCOUT, &BattleActor::IsScout, false, true},
    };
    for (const Kind& kind : kinds) {
        SCOPED_TRACE(NamesOf(kind.type).NameOf(static_cast<int>(kind.type)));
        StartWithChip(kind.type);
        BattleActor* one = Put(RED, kChip, {0, 0, 20000});
        ASSERT_NE(one, nullptr);
        EXPECT_EQ(one->GetActorType(), kind.type);
        EXPECT_EQ(one->IsBuilding(), kind.isBuilding);
        EXPECT_EQ(one->CanBeSelect(), kind.canBeSelected);
        EXPECT_TRUE(!kind.isOfType || (one->*kind.isOfType)());
        // The AI of each kind runs for two seconds, which must neither kill the unit nor write to
        // the log.
        one->GetAISystem()->EnableAI(true);
        Step(20);
        EXPECT_TRUE(one->IsALive());
        // Noted before the death, because the object may stand for another unit later.
        const int id = one->GetObjectID();
        one->OnDie(lamp);
        EXPECT_TRUE(one->IsDead());
        // Waits until the manager has let go of the dead unit, for at most 100 steps. Its object
        // can be reused only then.
        for (int i = 0; i < 100 && battle->GetActorMgr()->GetInst(id); ++i) Step();
        EXPECT_EQ(battle->GetActorMgr()->GetInst(id), nullptr);
        EXPECT_EQ(Put(RED, kChip, {0, 0, 20000}), one) << "the object is reused";
    }
    EXPECT_EQ(log.Text(), "");
}

TEST_F(KindsTest, TrapsAreHitOnlyByNormalAttacksAimedAtThem) {
    WritePhase(SkillPointAreaType::SKILLPOINTAREA_CIRCLE, 12000);
    StartWithChip(STASISTRAP);
    // Within the 12000 around the crumb that the phase searches.
    BattleActor* trap = PutChip<BattleActor>(RED, {0, 0, 55000});
    SkillDataCopy skill;
    skill.Init(*Skill(kGlint));
    // A copy, so that the flag can be switched without changing the table.
    ResSkillPhaseDescExport phase = *skill.GetSkillPhaseDescByIndex(0);
    SkillDamagePhaseMgr& phases = *battle->GetSkillMgr()->GetSkillDamagePhaseMgr();

    PhaseSearch search;
    search.center = PositionOf(*crumb);
    TList<BattleActor*> found;
    // The search that finds the trap has to come second: its result goes to the cull below, which
    // needs a trap to remove.
    for (const bool looksForTraps : {false, true}) {
        phase.m_chIsSearchStasisTrap = looksForTraps;
        phases.DoSearchTarget(&skill, phase, lamp, search, found);
        EXPECT_TRUE(found.Contains(crumb));
        EXPECT_EQ(found.Contains(trap), looksForTraps);
    }
    SkillUtils::DoSkillTargetStatusCull(Skill(kGlint), found, {});
    EXPECT_TRUE(found.Contains(crumb));
    EXPECT_FALSE(found.Contains(trap)) << "the AI does not target traps";

    // A trap takes damage only from a normal attack that is aimed at it. The first two blows meet
    // one condition each and do nothing; the third meets both and does 70 / 2 = 35.
    const struct {
        bool isNormalAttack;
        BattleActor* aim;
        int damage;  // half of the lamp's attack
    } blows[] = {{true, crumb, 0}, {false, trap, 0}, {true, trap, 35}};
    for (const auto& [isNormalAttack, aim, damage] : blows) {
        skill.bNormalSkill = isNormalAttack;
        // New for each blow, so that a 0 can't be left over or hidden by the blow before.
        SkillEffectOutParam blow;
        phases.DoEffect({.skillPhaseDesc = &phase,
                         .castActor = lamp,
                         .targetActor = trap,
                         .skillDataCopy = &skill,
                         .skillTargetObjID = IdOf(*aim)},
                        blow);
        EXPECT_EQ(blow.lastDmg, damage);
    }
}

TEST_F(KindsTest, GrassHidesSoldierUntilItAttacks) {
    constexpr int kGrass = 3, kJustice = static_cast<int>(LegionType::LEGION_JUSTICE);
    StartWithChip(DOGFACE);
    BattleMapMgr& ground = *battle->GetMapMgr();
    MapBaseInfo& cells = ground.GetCurrentMap()->GetMapBaseInfo();
    // Grass everywhere, so it doesn't matter where the soldier stands.
    for (MapOneCell& cell : cells.cellInfo) cell.grassAreaId = kGrass;
    cells.grassIDs = {kGrass};
    // The manager was set up with the cells as they were before, so it has to be set up again to
    // know the grass.
    ground.GetMapGrassMgr()->OnInit(battle, &ground);

    BattleActorGrass& hiding = *crumb->GetActorGrass();
    // Asks for the side opposite to that of the crumb.
    const auto isVisible = [&] { return ground.GetMapGrassMgr()->IsVisiable(kJustice, crumb); };
    const auto wait = [&](int frames) {
        Step(frames);
        hiding.OnFixedUpdate(100);
    };
    // The grass came to the soldier and not the other way round, so it has to be told by hand that
    // its place may have changed.
    hiding.OnPositionMove();
    wait(4);
    EXPECT_TRUE(isVisible()) << "the grass hides it after half a second";
    wait(1);
    EXPECT_EQ(hiding.GetCurGrassId(), kGrass);
    EXPECT_FALSE(isVisible());
    // An attack gives it away at once; after five seconds without another it has to be hidden
    // again.
    hiding.OnAttack(lamp, SkillEffectDoDamageType::SKILLEFFECTDODAMAGE_DIRECT);
    EXPECT_TRUE(isVisible());
    wait(50);
    EXPECT_FALSE(isVisible());
}

TEST_F(KindsTest, StandingFlyersPushEachOtherApart) {
    constexpr int kFlake = 20005;
    BattleActor* one = Put(RED, kFlake, {0, 0, 20000});
    BattleActor* other = Put(RED, kFlake, {2000, 0, 20000});
    for (BattleActor* flake : {one, other}) {
        auto& standing = *flake->GetActorBehaviorMgr()->GetBehaviorStatu<BehaviorStatusStand>(
            ActorBehaviorType::Stand);
        // Filled in before OnEnter(), so that standing begins with these values.
        standing.m_Scatter = {
            .warnRadius = 10000, .fixedSpeed = 50000, .fixedMoveTime = 500, .randomDir = {}};
        standing.OnEnter();
    }
    // Updates both by 100 ms and returns their distance on x. It has a sign, so flyers that passed
    // through each other would show up as a decrease.
    const auto push = [&] {
        for (BattleActor* flake : {one, other})
            flake->GetActorBehaviorMgr()
                ->GetBehaviorStatu<BehaviorStatusStand>(ActorBehaviorType::Stand)
                ->UpdateMoveAndCollideState(100);
        return other->GetPosition().x - one->GetPosition().x;
    };
    // They start 2000 apart, well within the radius of 10000. No update may bring them closer, and
    // after 50 of them they must be at least 10000 apart.
    int distance = 2000;
    for (int i = 0; i < 50; ++i) {
        const int now = push();
        EXPECT_GE(now, distance);
        distance = now;
    }
    EXPECT_GE(distance, 10000);
    // They differ only in x, so the push mustn't move them along z.
    EXPECT_EQ(one->GetPosition().z, 20000);
}

TEST_F(KindsTest, SoldierAndHeroRunesRaiseOnlyTheirOwnUnits) {
    constexpr auto kAttack = ResAttrType::EN_ATTR_ATK;
    constexpr auto kAdd = ATTRADDTYPE::ATTRADD_BASE;
    TeamCreateDataParam data;
    // The first index is the attribute. The slot in the second doesn't matter: the values are in
    // slots 1, 0 and 2 and are all found.
    data.stDogfaceRuneAttrs[static_cast<size_t>(kAttack)][1] = {kAdd, 30};
    data.stHeroRuneAttrs[static_cast<size_t>(kAttack)][0] = {kAdd, 500};
    data.stTeamRuneAttrs[4][2] = {kAdd, 7};
    BattleTeamRuneMgr runes;
    runes.OnInit(&data);
    // The soldier gains 30 and the hero 500, neither of them 530, as each takes the runes of its
    // own kind.
    for (const auto& [actor, more] : {std::pair(crumb, 30), {PutHero(RED, {}), 500}}) {
        const int before = AttrsOf(*actor).GetAttr(kAttack);
        runes.OnBattleActorSpawn(actor);
        EXPECT_EQ(AttrsOf(*actor).GetAttr(kAttack), before + more);
    }
    EXPECT_EQ(runes.GetTeamRuneAttr(static_cast<ResTeamRuneAttrType>(4)), 7);
    // Without a rune, the team's attribute is 0, while the soldier's below is a null pointer that
    // callers have to check for.
    EXPECT_EQ(runes.GetTeamRuneAttr(static_cast<ResTeamRuneAttrType>(42)), 0);
    EXPECT_EQ(runes.GetDogfaceRuneAttr(66), nullptr);
}

TEST_F(KindsTest, FindsNearestBarracksOfGivenType) {
    StartWithChip(CAMP, BattleActorSubType::SUBTYPE_HEAVYBARRACKS);
    // The farther one is put first, so that returning the first match wouldn't pass.
    Put(RED, kChip, {0, 0, 80000});
    BattleActor* near = Put(RED, kChip, {0, 0, 30000});
    const auto find = [this](BarracksType type) {
        return BattleActorUtils::GetNearestBuildByBarrackType(Team(RED), type, {});
    };
    EXPECT_EQ(find(BarracksType::HEAVY_BARRACKS), near);
    EXPECT_EQ(find(BarracksType::LIGHT_BARRACKS), nullptr);
    // The crumb is on this team itself and mustn't be found as the actor nearest to it.
    EXPECT_EQ(BattleActorUtils::GetMinNearlyActor(Team(RED)->GetActorList(), crumb), neighbour);
}

// --- units placed by screens and developers ---

TEST_F(KindsTest, SpawnsUnitsButNotHeroesAtGivenPosition) {
    constexpr int kFlake = 20005;
    constexpr auto kGroup = BattleTeamGroupType::TEAMGROUP2;
    const auto put = [this](int id) {
        return BattleSpawnUtils::CreateBattleActor(battle, id, {0, 0, 20000}, LogicVector3::forward,
                                                   RED, kGroup);
    };
    // The next two random numbers scatter the place: 3 is taken from x and 4 is added to z, so {0,
    // 0, 20000} becomes -3 and 20004.
    random->next = {3, 4};
    const BattleActor* flake = put(kFlake);
    ASSERT_NE(flake, nullptr);
    // The height comes from the flyer itself and not from the position that was asked for.
    EXPECT_EQ(flake->GetPosition(), LogicVector3(-3, flake->GetFightY(), 20004));
    BattleActor* soldier = put(kCrumb);
    ASSERT_NE(soldier, nullptr);
    EXPECT_EQ(soldier->GetBattleTeamGroup(), Team(RED)->GetBattleTeamGroup(kGroup));
    EXPECT_TRUE(soldier->GetAISystem()->IsEnabelAI());
    // Half of full health, in 1/10000. The update then turns the soldier into another unit in
    // place, and half has to stay half of the new maximum.
    soldier->GetActorAttrMgr()->FillHpPrecent(5000);
    BattleSpawnUtils::SpawnTechBuildUpdate(kChip, soldier);
    EXPECT_EQ(soldier->GetResID(), kChip);
    EXPECT_EQ(soldier->GetActorAttrMgr()->GetHP(), soldier->GetActorAttrMgr()->GetHPMax() / 2);
    // Checked before the attempt with a hero, whose refusal is logged.
    EXPECT_EQ(log.Text(), "");
    StartWithChip(HERO);
    EXPECT_EQ(put(kChip), nullptr);
    EXPECT_THAT(log.Text(), testing::HasSubstr("CreateBattleActornotfindmonsterType:1"));
}

TEST_F(KindsTest, BuildingLevelFollowsPlayerLevelsOfItsSide) {
    // In scene 5101 the level is 7, which is (0 + 13 + 10) / 3 rounded down. In scene 5001 it is
    // 10, the level of the team that is asked about.
    for (const auto& [scene, level] : {std::pair(5001, 10), std::pair(5101, 7)}) {
        params.stSceneParams.iSceneID = scene;
        SetUp();
        const BattleTeam* team = nullptr;
        for (const auto& [type, players] : {std::pair(YELLOW, 13), {GREEN, 10}}) {
            TeamCreateDataParam data;
            data.playerLevel = players;
            // After the loop, team is the last one added, GREEN.
            team = AddTeam(LegionType::LEGION_JUSTICE, type, data);  // BLUE has level 0
        }
        EXPECT_EQ(BattleSpawnUtils::SetArchitectureLevel(team), level) << scene;
    }
}

TEST_F(KindsTest, TowersCannotBeBuiltWithoutNearbyMine) {
    using enum SpawnBuildRetCode;
    StartWithChip(TOWER);
    LogicVector3 result;
    const auto canBuildTower = [&](int id, const LogicVector3& pos) {
        return BattleSpawnUtils::IsCanBuildTower(battle, id, pos, result);
    };
    EXPECT_EQ(canBuildTower(kChip, {}), BUILD_BUILDINGNEARLY);
    // Crumb isn't a tower, so it needs no mine; Chip was refused at nearly the same place.
    EXPECT_EQ(canBuildTower(kCrumb, {1, 5, 1}), BUILD_SUCC);
    EXPECT_EQ(result.y, 5);
    // Checked before the calls that fail, so it covers just the ones above.
    EXPECT_EQ(log.Text(), "");
    // Two ways to fail: a place far too distant, and the ID of an unknown unit.
    EXPECT_EQ(canBuildTower(kCrumb, {900000, 0, 0}), BUILD_FAILED);
    EXPECT_EQ(canBuildTower(1, {}), BUILD_FAILED);
}

TEST_F(KindsTest, NearbyTowersDefendHeroAndHeroRespawnsAtHome) {
    StartWithChip(TOWER);
    const auto put = [this](BattleTeamType team, const LogicVector3& pos) {
        return BattleSpawnUtils::BuildingSpawnOneBattleHero(
            battle, kKeeper, team, BattleTeamGroupType::TEAMGROUP1, pos, LogicVector3::forward);
    };
    // Where the hero first appears, and where he has to come back after his death.
    const LogicVector3 home(0, 0, 10000);
    BattleActor* hero = put(BLUE, home);
    BattleActor* enemy = put(RED, {0, 0, 20000});
    ASSERT_TRUE(hero && enemy);
    const auto targetOf = [](const BattleActor* tower) {
        return tower->GetAISystem()->GetActorAIVision()->GetTarget();
    };
    const auto build = [this](int z) {
        BattleActor* tower = PutChip<BattleActor>(BLUE, {0, 0, z});
        tower->GetActorSkillMgr()->AddSkillByEvent(kGlint * 100 + 1, SkillType::SKILLTYPE_AUTO);
        return tower;
    };
    // One tower is 1000 away from the hero and has to help him; the other is 100000 away, which is
    // too far.
    const BattleActor *tower = build(9000), *farAway = build(-90000);
    const SkillDataCopy blow;
    // Only the hook is called, without a step after it, so the tower must choose its target within
    // this call.
    hero->OnBeAttacked(enemy, 1, 0, false, SkillDmgType::SKILLDMGTYPE_PHY, &blow,
                       SkillEffectDoDamageType::SKILLEFFECTDODAMAGE_DIRECT, 0);
    EXPECT_EQ(targetOf(tower), enemy);
    EXPECT_EQ(targetOf(farAway), nullptr);

    // He dies away from home, so that coming back there can be told from rising on the spot.
    hero->SetPosition({0, 0, 30000}, BattleActorPosChangeReason::AUTOMOVE);
    hero->OnDie(enemy);
    // After 3000 ms he must still be dead, and 500 ms later alive, at full health and with his AI
    // running.
    Step(30);
    EXPECT_FALSE(hero->IsALive());
    Step(5);
    EXPECT_TRUE(hero->IsALive());
    EXPECT_EQ(hero->GetPosition(), home);
    EXPECT_TRUE(hero->GetActorAttrMgr()->IsHPFull());
    EXPECT_TRUE(hero->GetAISystem()->IsEnabelAI());
}

TEST_F(KindsTest, HeroRecordsWhenItLastHadSkillPoints) {
    BattleActor* hero = BattleSpawnUtils::BuildingSpawnOneBattleHero(
        battle, kKeeper, BLUE, BattleTeamGroupType::TEAMGROUP1, {}, LogicVector3::forward);
    ASSERT_NE(hero, nullptr);
    BattleActorSkillSystem& points = *hero->GetActorAuxSystem()->GetBattleActorSkillSystem();
    Step(3);
    // While he has points to spend, the time is renewed, so it has to equal that of the last step.
    const int last = points.GetBattleActorRecSkillAddPoint().GetAddPointActiveTime();
    EXPECT_EQ(last, battle->GetBattleAccuTime());
    // Without points the time has to stand still, though another 300 ms pass.
    points.ClearRemainSkillPoint();
    Step(3);
    EXPECT_EQ(points.GetBattleActorRecSkillAddPoint().GetAddPointActiveTime(), last);
}

}  // namespace
