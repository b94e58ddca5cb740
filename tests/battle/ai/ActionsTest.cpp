/*
 * Runs single behaviour tree actions and conditions by hand on a unit whose own AI is switched
 * off. The fixture writes the unit rows, starts a battle and puts one unit at the origin; tests
 * that need another kind replace it. A test then stores an order in the unit's AI records, creates
 * an action by its class name and runs it frame by frame. Each frame ticks the action first and
 * then steps the battle, which carries out the movement. The results are read from the unit's
 * position, the order's trigger, and the vision and skill state.
 */
#include <gmock/gmock.h>

#include "battle/BattleScene.h"
#include "battle/actors/ActorTypes.h"
#include "battle/actors/BattleActor.h"
#include "battle/actors/attributes/BattleActorAttrMgr.h"
#include "battle/actors/kinds/BattleActorGate.h"
#include "battle/actors/kinds/FullBattleActor.h"
#include "battle/actors/orders/BattleTeamCmdSystem.h"
#include "battle/actors/orders/CmdParams.h"
#include "battle/actors/states/ActorBehaviorMgr.h"
#include "battle/actors/teams/BattleTeam.h"
#include "battle/actors/teams/BattleTeamBlackboard.h"
#include "battle/ai/ActorAISystem.h"
#include "battle/ai/ActorAIVision.h"
#include "battle/ai/tree/BevClasses.h"
#include "battle/core/BattleSpawnUtils.h"
#include "battle/map/BattleMap.h"
#include "battle/map/BattleMapMgr.h"
#include "battle/map/CurveMgr.h"
#include "battle/map/GateMgr.h"
#include "battle/skills/buffs/ActorBuffMgr.h"
#include "battle/skills/casts/BattleActorSkillMgr.h"
#include "battle/skills/casts/MobaSkill.h"
#include "tables/battle/Attributes.h"
#include "tables/battle/BattleTypes.h"
#include "tables/battle/Buffs.h"
#include "tables/battle/Monsters.h"
#include "tables/battle/SkillTypes.h"

namespace {

constexpr int kUnit = 1, kGate = 2, kPatrol = 3, kBase = 4, kSpring = 5, kSoldier = 6, kZigzag = 7,
              kArcher = 8, kFlyer = 9, kScout = 10, kGlint = 21004;
// The speed is set to ten times this per second and a frame lasts 100 ms. 10000 units are 1 m, so
// a unit walks 0.3 m per frame, and expected stopping points are often multiples of 3000.
constexpr int kFrame = 3000;  ///< distance per frame
// The trace radius of the soldiers, which limits how far they chase a target.
constexpr int kTrace = 300000;

/// Runs a single action of a unit.
struct Actions : testing::Test, BattleScene {
    BattleActor* unit = nullptr;
    std::unique_ptr<BevNode> action;

    // Rows are made by copying an earlier one and changing what differs, so a change to one
    // reaches its copies: the base can be selected because the gate can, and the archer has the
    // soldier's skill and trace radius. All of them must be written before the battle starts.
    Actions() {
        ResMobaMonsterDescExport row;
        row.m_iResID = kUnit;
        row.m_chActorType = static_cast<int8_t>(BattleActorType::MONSTER);
        ResMobaMonsterDescExport gate = row;
        gate.m_iResID = kGate;
        gate.m_chActorType = static_cast<int8_t>(BattleActorType::GATE);
        gate.m_chCanBeSelect = 1;
        ResMobaMonsterDescExport patrol = row;
        patrol.m_iResID = kPatrol;
        patrol.m_chActorType = static_cast<int8_t>(BattleActorType::PATROLDRAGON);
        ResMobaMonsterDescExport base = gate;
        base.m_iResID = kBase;
        base.m_chActorType = static_cast<int8_t>(BattleActorType::BASE);
        ResMobaMonsterDescExport spring = row;
        spring.m_iResID = kSpring;
        spring.m_chActorType = static_cast<int8_t>(BattleActorType::RECOVERPOINT);
        ResMobaMonsterDescExport soldier = row;
        soldier.m_iResID = kSoldier;
        soldier.m_chActorType = static_cast<int8_t>(BattleActorType::DOGFACE);
        soldier.m_chCanBeSelect = soldier.m_chCanTeamCtr = 1;
        // The ID of the skill is its group times 100 plus a level of 1, which lets the tests look
        // the skill up by its group.
        soldier.m_NormalSkills[0] = kGlint * 100 + 1;
        soldier.m_iTraceRadius = kTrace;
        ResMobaMonsterDescExport zigzag = row;
        zigzag.m_iResID = kZigzag;
        zigzag.m_iMovePathType = static_cast<int32_t>(MovePathType::MOVEPATH_CURVE);
        ResMobaMonsterDescExport archer = soldier;
        archer.m_iResID = kArcher;
        archer.m_iKeepAtkDis = 60000;
        ResMobaMonsterDescExport flyer = row;
        flyer.m_iResID = kFlyer;
        flyer.m_chMoveType = static_cast<int8_t>(ResActorMoveType::ACTORMOVETYPE_AIR);
        ResMobaMonsterDescExport scout = row;
        scout.m_iResID = kScout;
        scout.m_chActorType = static_cast<int8_t>(BattleActorType::SCOUT);
        rows.Write<ResMobaMonsterDescExport>(
            {row, gate, patrol, base, spring, soldier, zigzag, archer, flyer, scout});
        params.stSceneParams.iScreenWidth = 90000;
        params.stSceneParams.iScreenHight = 100000;
    }
    ~Actions() override { End(); }  // before `action` is destroyed, as its unit may still use it
    // Tests with several cases call this again for each of them, to begin with a new battle and a
    // new unit.
    void SetUp() override {
        Start();
        StepToStart();
        PutUnit(kUnit);
    }
    // Replaces the unit that the helpers work on, but does not remove the former one from the
    // battle. With a caller the unit is created as one summoned by it. The AI is switched off so
    // that its own tree gives no orders beside the tested action, and the speed is the same for
    // every row.
    void PutUnit(int row, BattleActor* caller = nullptr) {
        const LogicVector3 position(0, battle->GetMapMgr()->m_Map->GetPosY({}), 0);
        unit = caller ? BattleSpawnUtils::CreateBattleActor(
                            battle, row, position, LogicVector3::forward, BattleTeamType::RED,
                            caller, false, nullptr)
                      : Put(BattleTeamType::RED, row, position);
        ASSERT_TRUE(unit);
        AI().EnableAI(false);
        AttrsOf(*unit).AttrOpeSet(ResAttrType::EN_ATTR_MOVE_SPEED, 10 * kFrame,
                                  ATTRADDTYPE::ATTRADD_BASE);
    }
    // A new action starts without any state of the one before. A test that replaces an action
    // which is still running can call its transition first, so that it cleans up after itself.
    void CreateAction(const char* name) { action = FindBevNodeClass(name)->Make(); }
    BevNodeInputParam Input() const { return {unit, nullptr}; }
    // The status comes from the tick before the step, so an action that sees its goal reached
    // reports this one frame after the unit got there.
    BevRunningStatus RunFrame() {
        BevNodeOutputParam output;
        const BevRunningStatus status = action->Tick(Input(), output);
        Step();
        return status;
    }
    /// Stops after 9 s.
    BevRunningStatus RunToEnd() {
        // Returns the last status, so a result other than finished means that the limit of 90
        // frames was hit.
        BevRunningStatus status = RunFrame();
        for (int frame = 1; frame < 90 && status != BevRunningStatus::k_BRS_Finish; ++frame)
            status = RunFrame();
        return status;
    }
    void SetTrapped(bool isTrapped) {
        unit->GetBuffMgr()->SetBuffCtrlEffect(BuffEffectType::BUFFEFFECTTYPE_NETTRAP, isTrapped);
    }
    ActorAISystem& AI() const { return AIOf(*unit); }
};

TEST_F(Actions, MoveOrderSurvivesInterruption) {
    CreateAction("MOBA.BevNodeMoving");
    AI().SetBevMoveForwardParam({7000, 0, 0});
    AI().SetBevMoveForwardTrigger(true);
    RunFrame();
    // The interruption stops the walk at 3000, and the extra step shows that no movement is left
    // over. The order itself stays, so the action takes it up again and needs 6000 and 7000 as its
    // next stops, plus a frame to finish and clear the trigger.
    action->Transition(Input());
    Step();
    EXPECT_EQ(PositionOf(*unit).x, 3000);
    EXPECT_TRUE(AI().IsBevMoveForwardTrigger());
    for (int i = 0; i < 3; ++i) RunFrame();
    EXPECT_EQ(PositionOf(*unit).x, 7000);
    EXPECT_FALSE(AI().IsBevMoveForwardTrigger());
}

/// The target is moved farther away after one frame, which some actions ignore.
TEST_F(Actions, MoveActionsStopOnArrivalOrWhenTrapped) {
    constexpr int kFirst = 30000, kFarther = 60000;
    using Order = std::pair<bool&, LogicVector3&>;
    // The goals tell how an action treats changes on the way. With 60000 it follows the moved
    // target, and with 30000 it keeps to the first one. A cancelled goal of one frame's distance
    // means that it watches its trigger, while a full distance means that it walks on regardless.
    const struct {
        const char* name;
        int goal, goalIfCancelled;
        bool staysPending;  // whether the order survives an interruption
        // Gives access to the trigger and the target inside the AI's own records, so that one loop
        // can serve all the actions.
        Order (*orderIn)(AINodeInputParam& records);
    } cases[] = {
        {"Moving", kFarther, kFrame, true,
         [](auto& records) {
             return Order(records.moveForwardParam.bTrigger, records.moveForwardParam.targetPos);
         }},
        {"AFloorMoving", kFarther, kFrame, false,
         [](auto& records) {
             return Order(records.afloorParam.bTrigger, records.afloorParam.targetPos);
         }},
        {"MoveOut", kFirst, kFirst, false,
         [](auto& records) {
             return Order(records.moveOutParamParam.trigger, records.moveOutParamParam.targetPos);
         }},
        {"BackFormation", kFirst, kFrame, true,
         [](auto& records) {
             return Order(records.backFormationParam.bTrigger,
                          records.backFormationParam.targetPos);
         }},
        {"Retreat", kFarther, kFarther, false,
         [](auto& records) {
             return Order(records.retreatParam.bTrigger, records.retreatParam.targetPos);
         }},
        {"SeekPosition", kFirst, kFirst, false,
         [](auto& records) {
             return Order(records.seekTargetPosParam.bTrigger,
                          records.seekTargetPosParam.targetPos);
         }},
        {"MoveToBuilding", kFirst - 9000, kFrame, true,  // less than 1 m short
         [](auto& records) {
             return Order(records.moveToBuildingParam.bTrigger,
                          records.moveToBuildingParam.targetPos);
         }},
    };
    const LogicVector3 start = PositionOf(*unit);
    const std::string trapped = "trapped", cancelled = "cancelled";
    for (const auto& [name, goal, goalIfCancelled, staysPending, orderIn] : cases)
        for (const auto& [event, expected] :
             {std::pair(std::string(), goal), {trapped, kFrame}, {cancelled, goalIfCancelled}}) {
            SCOPED_TRACE(name + (" " + event));
            CreateAction((std::string("MOBA.BevNode") + name).c_str());
            // The pair holds references, so assigning to these two names changes the orders of the
            // unit and not copies.
            auto [isOrdered, position] = orderIn(*AI().GetAINodeInputParam());
            Teleport(*unit, start);
            isOrdered = true;
            position = {kFirst, 0, 0};
            RunFrame();
            // One frame has passed and the unit is at 3000. The target moves in every case, and
            // the event is applied at the same moment.
            position = {kFarther, 0, 0};
            isOrdered = event != cancelled;
            SetTrapped(event == trapped);
            RunToEnd();
            EXPECT_EQ(PositionOf(*unit).x, expected);
            // A cancelled order was cleared by the test itself. Of the other two endings, only
            // being trapped may leave the trigger set, and only for actions that resume.
            EXPECT_EQ(isOrdered, event == trapped && staysPending);
            // The same unit runs all the cases, so the net must be gone before the next one.
            SetTrapped(false);
        }
}

/// The target is 10 m away, and then moves 10 m farther.
TEST_F(Actions, FollowActionsStopNearTheTargetOrWhenTrapped) {
    using enum BattleTeamType;
    constexpr int kReach = 90000;  // of Glint, which they attack and cast with
    constexpr int kRadius = 9000;  // of the target
    // The distance at which an action stops is measured between centres. Where the target's radius
    // counts, the limit is 90000 + 9000 = 99000, and casting at it uses the bare reach of 90000.
    const struct {
        const char* name;
        BattleTeamType team;
        int nearest;
        void (*tell)(ActorAISystem& ai, BattleActor* other);
    } cases[] = {
        {"AtkMove", BLUE, kReach + kRadius,
         [](auto& ai, auto* other) { ai.SetBevAttackParam(other); }},
        {"AFloorAtkMove", BLUE, kReach + kRadius,
         [](auto& ai, auto* other) { ai.SetBevAFloorFreeTarget(other); }},
        {"SeekTarget", BLUE, kReach + kRadius - 20000,  // leaves room for the target to step back
         [](auto& ai, auto* other) { ai.GetActorAIVision()->m_CurTarget = other; }},
        {"SkillSeekTarget", BLUE, kReach + kRadius,
         [](auto& ai, auto* other) {
             ai.SetSkillSeekTargetParam(other, SkillsOf(*ai.m_Owner).GetSkillByGroupID(kGlint));
         }},
        {"SkillMove", BLUE, kReach,
         [](auto& ai, auto* other) {
             ai.SetInputParamCmdSkill(SkillsOf(*ai.m_Owner).GetSkillByGroupID(kGlint), {}, {},
                                      other);
         }},
        {"FollowTarget", RED, 40000, [](auto& ai, auto* other) { ai.SetFollowParamTarget(other); }},
    };
    for (const auto& [name, team, nearest, tell] : cases)
        for (const bool isTrapped : {false, true}) {
            SCOPED_TRACE(name);
            SetUp();
            PutUnit(kSoldier);
            BattleActor* other = Put(team, kSoldier, {0, 0, 100000});
            ASSERT_TRUE(other);
            other->SetRadius(kRadius);
            Step();  // makes the target visible
            tell(AI(), other);
            CreateAction((std::string("MOBA.BevNode") + name).c_str());
            // At 100000 the target is just beyond the largest limit of 99000, so each action has
            // to start walking before the target moves on.
            RunFrame();
            Teleport(*other, {0, 0, 200000});
            SetTrapped(isTrapped);
            RunToEnd();
            // Walking in steps of 3000 overshoots the limit by less than one step. With a limit of
            // 99000 the unit stops at 102000, which leaves 98000, and that is more than the 96000
            // required below.
            const int distance = 200000 - PositionOf(*unit).z;
            if (isTrapped) {
                EXPECT_EQ(distance, 200000 - kFrame);
            } else {
                EXPECT_LE(distance, nearest);
                EXPECT_GT(distance, nearest - kFrame) << "too near";
            }
            // Vision has to be on after either ending, or the unit would no longer notice enemies.
            EXPECT_TRUE(AI().IsEnableVisual());
        }
}

TEST_F(Actions, ChaseEndsWhenTargetDiesOrIsTooFarAway) {
    for (const char* name : {"MOBA.BevNodeSeekTarget", "MOBA.BevNodeSkillSeekTarget"})
        for (const bool dies : {true, false}) {
            SCOPED_TRACE(name);
            SetUp();
            PutUnit(kSoldier);
            BattleActor* other = Put(BattleTeamType::BLUE, kSoldier, {0, 0, 200000});
            Step();  // makes the target visible
            // Each of the two actions reads its target from a different place, so both are filled
            // in.
            AI().GetActorAIVision()->m_CurTarget = other;
            AI().SetSkillSeekTargetParam(other, SkillsOf(*unit).GetSkillByGroupID(kGlint));
            // Gives the unit a place in the formation at the origin, where it also starts.
            AI().SetBackFormationParam(true, {});
            CreateAction(name);
            // One unit short of the trace radius the chase goes on, and at exactly 300000 it ends.
            // By then the unit has walked a frame towards the target, so the limit is not the
            // distance between the two but the one from where the unit started.
            Teleport(*other, {0, 0, kTrace - 1});
            EXPECT_EQ(RunFrame(), BevRunningStatus::k_BRS_Executing);
            if (dies)
                Kill(*other);
            else
                Teleport(*other, {0, 0, kTrace});
            EXPECT_EQ(RunFrame(), BevRunningStatus::k_BRS_Finish);
        }
}

TEST_F(Actions, StopNextToEnemyBaseAndBlinkNextToSummoner) {
    using enum BattleTeamType;
    BattleActor* base = Put(BLUE, kBase, {0, 0, 60000});
    BattleActor* caller = Put(RED, kSoldier, {60000, 0, 0});
    // Both actions stop at the edge of the other unit, so the radius is part of the result: 60000
    // - 9000 = 51000.
    for (BattleActor* other : {base, caller}) other->SetRadius(9000);
    AI().EnableAutoAI(true);
    CreateAction("MOBA.BevNodeSeekEnemyBase");
    RunToEnd();
    EXPECT_EQ(PositionOf(*unit).z, 51000);
    Teleport(*unit, {});
    AI().SetFollowParamTarget(caller);
    CreateAction("MOBA.BevNodeFollowTargetBlink");
    // The blink covers in one frame what would take 17 frames on foot.
    EXPECT_EQ(RunFrame(), BevRunningStatus::k_BRS_Finish);
    EXPECT_EQ(PositionOf(*unit).x, 51000);
}

TEST_F(Actions, RetreatingUnitStopsNearTheSpring) {
    PutUnit(kSoldier);
    Put(BattleTeamType::RED, kSpring, {0, 0, 100000});
    const auto flees = FindBevConditionClass("MOBA.BevDogfaceCondCmdRefuedMoveToSpring")->Make();
    EXPECT_FALSE(flees->ExternalCondition(Input())) << "without an order";
    AI().GetAINodeInputParam()->refugeToSpring.bTrigger = true;
    CreateAction("MOBA.BevNodeMoveToSpring");
    // The condition ends the walk here and not the status of the action. At 18000 there are 82000
    // left, and at 21000 the 79000 are below the limit of 80000. The frame count only keeps a
    // failure from running forever.
    for (int frame = 0; frame < 90 && flees->ExternalCondition(Input()); ++frame) RunFrame();
    EXPECT_EQ(PositionOf(*unit).z, 21000) << "less than 8 m before it";
}

TEST_F(Actions, ScoutMovesToTargetPositionOfItsSummoningCast) {
    // The position has to be recorded before the scout is created, because the scout takes its
    // goal from the cast that summons it.
    Team(BattleTeamType::RED)->GetTeamBlackboard()->OnAddCastSkillExtraPosRecord({30000, 0, 0});
    PutUnit(kScout);
    const auto hasArrived = FindBevConditionClass("MOBA.BevDogfaceCondScoutCheck")->Make();
    EXPECT_FALSE(hasArrived->ExternalCondition(Input()));
    CreateAction("MOBA.BevNodeScoutMoveToPoint");
    RunToEnd();
    EXPECT_EQ(PositionOf(*unit).x, 21000) << "less than 1 m before it";
    EXPECT_TRUE(hasArrived->ExternalCondition(Input()));
}

TEST_F(Actions, CastActionsCastTheOrderedSkill) {
    for (const char* name : {"NormalSkill", "AutoSkill", "Skill"}) {
        SetUp();
        PutUnit(kSoldier);
        BattleActor* other = Put(BattleTeamType::BLUE, kSoldier, {0, 0, 50000});
        MobaSkill* skill = SkillsOf(*unit).GetSkillByGroupID(kGlint);
        // The actions read different orders, so both get the same skill and target, and one set-up
        // serves all three names.
        AI().SetInputParamCmdSkill(skill, {}, {}, other);
        AI().SetInputParamCmdNormalSkill(skill, {}, {}, other);
        CreateAction((std::string("MOBA.BevNode") + name).c_str());
        RunFrame();
        // A cooldown starts only with a cast, so it proves that the skill was really used.
        EXPECT_TRUE(skill->IsInCDing()) << name;
    }
}

TEST_F(Actions, AttackAndAutoCastsWaitForWindUpUntilTimeout) {
    using enum Bev_SkillCastState;
    const struct {
        const char* name;
        // An attack or automatic cast takes one more frame to notice that the wind-up is over,
        // hence 100. If it never ends, they give up after 5 and 10 s, again with a frame on top.
        // The ordered skill does not wait at all.
        int whenItEnds, atMost;  // ms
    } cases[] = {{"NormalSkill", 100, 5100}, {"AutoSkill", 100, 10100}, {"Skill", 0, 0}};
    for (const auto& [name, whenItEnds, atMost] : cases)
        for (const bool ends : {true, false}) {
            SCOPED_TRACE(name);
            CreateAction((std::string("MOBA.BevNode") + name).c_str());
            // The state is set by hand and no skill is running, so nothing but the loop below can
            // end the wind-up.
            AI().SetCastSkillState(BEVSKILL_CAST_BEFOREROCK);
            int waited = 0;
            for (; RunFrame() != BevRunningStatus::k_BRS_Finish; waited += 100) {
                // While it waits, the action keeps vision off and marks the unit as busy with a
                // skill. Both must be undone on finishing, after a timeout too.
                EXPECT_FALSE(AI().IsEnableVisual());
                EXPECT_TRUE(unit->IsInSkill());
                if (ends) AI().SetCastSkillState(BEVSKILL_CAST_FINISHED);
            }
            EXPECT_EQ(waited, ends ? whenItEnds : atMost);
            EXPECT_TRUE(AI().IsEnableVisual());
            EXPECT_FALSE(unit->IsInSkill());
        }
}

TEST_F(Actions, ReturningUnitLeavesCombatAtItsSpawnPoint) {
    CreateAction("MOBA.BevNodeBackSpawn");
    for (const bool isTrapped : {true, false}) {
        Teleport(*unit, {7000, PositionOf(*unit).y, 0});
        AI().SetBackSpwanTrigger(true);
        AI().SetEnterBattle(true);
        // The first frame takes the unit from 7000 to 4000, which is where the net then holds it.
        // In the second round the net is lifted and the unit gets all the way to 0.
        RunFrame();
        SetTrapped(isTrapped);
        // The action finishes in both rounds, so its status does not tell whether the unit came
        // home. The trigger and the combat state do.
        EXPECT_EQ(RunToEnd(), BevRunningStatus::k_BRS_Finish);
        EXPECT_EQ(PositionOf(*unit).x, isTrapped ? 4000 : 0);
        EXPECT_EQ(AI().GetBackSpwanTrigger(), isTrapped) << "the order stays pending";
        EXPECT_EQ(AI().IsInBattle(), isTrapped);
    }
}

/// The action ends before the unit has moved.
TEST_F(Actions, KeepDistanceActionEndsWithoutMoving) {
    PutUnit(kArcher);
    const LogicVector3 position = PositionOf(*unit);
    AI().SetBevKeepAtkDistanceParam(true, {0, 0, 10000}, 0);
    CreateAction("MOBA.BevNodeKeepAtkDistance");
    EXPECT_EQ(RunFrame(), BevRunningStatus::k_BRS_Finish);
    EXPECT_FALSE(AI().IsBevKeepAtkDistanceTrigger());
    EXPECT_EQ(PositionOf(*unit), position);
}

TEST_F(Actions, FlyersSlideBackIntoFormationBetweenAttacks) {
    PutUnit(kFlyer);
    AI().SetAtkBackFormationTargetParam({5000, 0, 0}, 0);
    AI().SetAtkBackFormationTriggerParam(true);
    CreateAction("MOBA.BevNodeAttackBackFormation");
    RunFrame();
    // A frame covers 1800 instead of 3000, so the way of 5000 takes three frames, the last of them
    // shortened to end exactly on the place.
    EXPECT_EQ(PositionOf(*unit).x, 1800) << "slower than normal flight";
    RunToEnd();
    EXPECT_EQ(PositionOf(*unit).x, 5000);
    EXPECT_FALSE(AI().IsAtkBackFormationTrigger());
}

TEST_F(Actions, AttackersApproachNearestSideOfRotatedGate) {
    auto* gate = static_cast<BattleActorGate*>(Put(BattleTeamType::BLUE, kGate, {0, 0, 60000}));
    ASSERT_TRUE(gate);
    gate->SetRadius(9000);
    Step();  // makes the gate visible
    GateConfig config;
    // Angles are in units of 1/10000 degree, so this is a quarter turn.
    config.stGateSpawnTransform.stRotation.Y = 900000;  // parallel to the way there
    GateRunConfig run;
    run.gateConfig = &config;
    gate->SetGateRunConfig(&run, nullptr);
    // Coming from either side, the unit goes to the flank nearest to it, one radius of 9000 from
    // the centre, and not to the end of the gate that faces the origin.
    for (const int side : {-1, 1}) {
        Teleport(*unit, {side * 20000, PositionOf(*unit).y, 0});
        CreateAction("MOBA.BevNodeAtkMove");
        AI().SetBevAttackParam(gate);
        // The way is about 61000 long, which takes 21 frames, so the rest of them show that the
        // unit stays there.
        for (int i = 0; i < 25; ++i) RunFrame();
        EXPECT_EQ(PositionOf(*unit).x, side * 9000);
        EXPECT_EQ(PositionOf(*unit).z, 60000);
    }
}

TEST_F(Actions, BlockedUnitAttacksGateThenResumesItsOrder) {
    using enum BattleTeamType;
    constexpr auto kGroup = BattleTeamGroupType::TEAMGROUP1;
    const LogicVector3 goal{0, 0, 120000};
    PutUnit(kSoldier);
    Team(RED)->OnJoinBattleTeamGroup(kGroup, kSoldier, unit);
    BattleActor* gate = Put(BLUE, kGate, {0, 0, 60000});
    Put(BLUE, kBase, {0, 0, 900000});  // keeps the battle running without the gate
    Step(20);                          // until the vision is updated
    // Updates the vision once more by hand, so that the gate is known as a target before the order
    // is given.
    AI().GetActorAIVision()->OnFixedUpate(0);
    // The order goes through the team's command system and not straight into the AI records, so
    // the group knows the goal that has to be restored later.
    Team(RED)->GetBattleTeamCmdSystem()->OnCmdAFloor(true, goal, true, false,
                                                     static_cast<int8_t>(kGroup), nullptr, false);
    Step();
    CreateAction("MOBA.BevNodeAFloorMoving");
    RunFrame();
    // Without speed the unit has an order to move but makes no progress, which is what being
    // blocked looks like to the condition.
    AttrsOf(*unit).AttrOpeSet(ResAttrType::EN_ATTR_MOVE_SPEED, 0, ATTRADDTYPE::ATTRADD_BASE);
    const auto isStopped = FindBevConditionClass("MOBA.BevTeamGroupCondAttackObstacle")->Make();
    // The condition is asked before each frame and must hold only after 300 ms without progress. A
    // shorter delay would turn brief stops into attacks.
    for (const int ms : {0, 100, 200, 300}) {
        EXPECT_EQ(isStopped->ExternalCondition(Input()), ms == 300) << ms;
        RunFrame();
    }
    action->Transition(Input());

    CreateAction("MOBA.BevNodeAttackObstacle");
    // The attack on the gate replaces the order to move, which has to come back unchanged once the
    // gate is destroyed.
    RunFrame();
    EXPECT_EQ(RunFrame(), BevRunningStatus::k_BRS_Executing);
    EXPECT_TRUE(AI().IsBevAttackTrigger());
    EXPECT_EQ(AI().GetAttackTarget(), gate);
    Kill(*gate);
    EXPECT_EQ(RunFrame(), BevRunningStatus::k_BRS_Finish);
    EXPECT_TRUE(AI().IsBevAFloorTrigger());
    EXPECT_EQ(AI().GetBevAFloorTargetPos(), goal);
}

TEST_F(Actions, AttackOrderBecomesAttackMoveToTargetPosition) {
    using enum BattleTeamType;
    PutUnit(kSoldier);
    Team(RED)->OnJoinBattleTeamGroup(BattleTeamGroupType::TEAMGROUP1, kSoldier, unit);
    AI().SetBevAttackParam(Put(BLUE, kSoldier, {0, 0, 60000}));
    AI().SetBevAttackTrigger(true);
    CreateAction("MOBA.BevNodeAFloorAttack");
    EXPECT_EQ(RunFrame(), BevRunningStatus::k_BRS_Finish);
    // One frame turns the attack order into an order to move while attacking, aimed at the
    // target's position at that time. The old trigger must be cleared, or both orders would be
    // pending at once.
    EXPECT_FALSE(AI().IsBevAttackTrigger());
    EXPECT_TRUE(AI().IsBevAFloorTrigger());
    EXPECT_EQ(AI().GetBevAFloorTargetPos().z, 60000);
}

TEST_F(Actions, SpawnedUnitStopsNearItsGroup) {
    using enum BattleTeamType;
    PutUnit(kSoldier);
    BattleActor* settled = Put(RED, kSoldier, {0, 0, 700000});
    for (BattleActor* member : {unit, settled})
        Team(RED)->OnJoinBattleTeamGroup(BattleTeamGroupType::TEAMGROUP1, kSoldier, member);
    // Only the new unit is still on its way. The other one counts as having arrived, so the
    // group's position is its own 700000.
    AI().SetSpawnBackTeamTrigger(true);
    AIOf(*settled).SetSpawnBackTeamTrigger(false);
    Step(10);  // until the group's position is updated
    CreateAction("BevNodeSpawnBackTeam");
    RunToEnd();
    // At 99000 there are 601000 left, and one frame later 598000, which is below the limit of
    // 600000.
    EXPECT_EQ(PositionOf(*unit).z, 102000) << "less than 60 m before it";
    EXPECT_FALSE(AI().GetSpawnBackTeamTrigger());
}

TEST_F(Actions, UnitReturnsToMotherShipAndDisappears) {
    PutUnit(kSoldier, Put(BattleTeamType::RED, kSoldier, {0, 0, 100000}));
    CreateAction("MOBA.BevNodeBackMotherShip");
    RunToEnd();
    // The unit needs less than 50000 to the ship, and 100000 - 51000 = 49000 is the first distance
    // in steps of 3000 that meets this.
    EXPECT_EQ(PositionOf(*unit).z, 51000) << "the ship takes units aboard within 5 m";
    EXPECT_FALSE(IsAlive(*unit));
}

TEST_F(Actions, PatrolFollowsCurvePointsAndThenLeaves) {
    CurveMgr::ParseCurveXml(R"(<?xml version="1.0"?><curves><c CurveId="1"><info/><points>
<p CurveIndex="1" CurveVectorX="6000" CurveVectorY="2000" CurveVectorZ="0"/>
<p CurveIndex="2" CurveVectorX="6000" CurveVectorY="2000" CurveVectorZ="3000"/>
<p CurveIndex="3" CurveVectorX="0" CurveVectorY="2000" CurveVectorZ="3000"/></points></c></curves>)");
    // The curve has to be parsed before the patrol gets its ID. The path leads along x to 6000,
    // then 3000 along z, and back to x 0.
    PutUnit(kPatrol);
    AsFullActor(unit)->SetPatrolPathID(1);
    CreateAction("MOBA.BevNodeCurvePatrol");
    std::vector<int> positions;
    // The patrol disappears at the end of its path, which ends the loop. The limit of 20 keeps a
    // patrol that never leaves from hanging the test.
    while (IsAlive(*unit) && positions.size() < 20) {
        const size_t frame = positions.size();
        if (frame == 1 || frame == 3)  // held in a net for two frames
            unit->GetBuffMgr()->SetBuffCtrlEffect(BuffEffectType::BUFFEFFECTTYPE_NETTRAP,
                                                  frame == 1);
        RunFrame();
        // The sum of both coordinates is enough to follow this path, as each part of it changes
        // only one of them.
        positions.push_back(PositionOf(*unit).x + PositionOf(*unit).z);
    }
    // The net holds the unit at 3000 for frames 1 and 2. It then reaches the corners at 6000 and
    // 9000, and after two steps back along x it is at 3000, where one more frame removes it.
    EXPECT_THAT(positions, testing::ElementsAre(3000, 3000, 3000, 6000, 9000, 6000, 3000, 3000));
}

/// The screen is 9 m wide. The units walk diagonally, which is 2121 to the side per frame.
TEST_F(Actions, ZigzagWalkTurnsAtBothScreenEdges) {
    // Multiplying by the side mirrors the second walk onto the first, so both edges share one list
    // of expected positions.
    for (const int side : {-1, 1}) {
        PutUnit(kZigzag);
        Teleport(*unit, {side * 40000, 0, 0});
        unit->SetCurveLeftMove(side < 0);
        CreateAction("MOBA.BevNodeDirectionalMoving");
        std::vector<int> positions;
        for (int frame = 0; frame < 6; ++frame) {
            RunFrame();
            positions.push_back(side * PositionOf(*unit).x);
        }
        // The edge is at 45000, half the screen width. The unit turns only after a step has taken
        // it across, so it gets to 46363 before it comes back.
        EXPECT_THAT(positions, testing::ElementsAre(42121, 44242, 46363, 44242, 42121, 40000));
        action->Transition(Input());
    }
}

TEST_F(Actions, WalkingKeepsVisionAndCrowdControlDisablesIt) {
    CreateAction("MOBA.BevNodeDirectionalMoving");
    for (int i = 1; i <= 3; ++i) {
        EXPECT_EQ(RunFrame(), BevRunningStatus::k_BRS_Executing);
        // Without an order the unit walks straight towards negative z.
        EXPECT_EQ(PositionOf(*unit), (LogicVector3{0, PositionOf(*unit).y, -3000 * i}));
    }
    EXPECT_TRUE(AI().IsEnableVisual());
    // Ends the walk properly before another action takes over the same unit.
    action->Transition(Input());
    for (const auto& [name, effect] :
         {std::pair("MOBA.BevNodeDeBuff", BuffEffectType::BUFFEFFECTTYPE_SWIM),
          {"MOBA.BevNodeSoftBuff", BuffEffectType::BUFFEFFECTTYPE_FEAR}}) {
        CreateAction(name);
        // These actions last exactly as long as their effect. They must give vision back when it
        // ends, or the unit would stay blind afterwards.
        for (const bool isActive : {true, false}) {
            unit->GetBuffMgr()->SetBuffCtrlEffect(effect, isActive);
            EXPECT_EQ(RunFrame() == BevRunningStatus::k_BRS_Finish, !isActive) << name;
            EXPECT_EQ(AI().IsEnableVisual(), !isActive) << name;
        }
    }
}

}  // namespace
