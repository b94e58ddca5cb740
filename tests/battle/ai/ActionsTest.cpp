#include <gmock/gmock.h>

#include "battle/BattleScene.h"
#include "battle/actors/attributes/BattleActorAttrMgr.h"
#include "battle/actors/kinds/BattleActorGate.h"
#include "battle/actors/kinds/BattleActorKind.h"
#include "battle/actors/states/ActorBehaviorMgr.h"
#include "battle/ai/ActorAISystem.h"
#include "battle/ai/tree/BevClasses.h"
#include "battle/map/BattleMap.h"
#include "battle/map/BattleMapMgr.h"
#include "battle/map/CurveMgr.h"
#include "battle/map/GateMgr.h"
#include "battle/skills/buffs/ActorBuffMgr.h"
#include "tables/battle/Attributes.h"
#include "tables/battle/BattleTypes.h"
#include "tables/battle/Buffs.h"
#include "tables/battle/Monsters.h"

namespace {

constexpr int kUnit = 1, kGate = 2, kPatrol = 3;

/// One action of one unit, with a speed of 3000 a frame.
struct Actions : testing::Test, BattleScene {
    BattleActor* unit = nullptr;
    std::unique_ptr<BevNode> action;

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
        rows.Write<ResMobaMonsterDescExport>({row, gate, patrol});
        params.stSceneParams.iScreenWidth = 90000;
        params.stSceneParams.iScreenHight = 100000;
    }
    void SetUp() override {
        Start();
        StepToStart();
        PutUnit(kUnit);
    }
    void PutUnit(int row) {
        unit = Put(BattleTeamType::RED, row, {0, battle->GetMapMgr()->m_Map->GetPosY({}), 0});
        ASSERT_TRUE(unit);
        AttrsOf(*unit).AttrOpeSet(ResAttrType::EN_ATTR_MOVE_SPEED, 30000,
                                  ATTRADDTYPE::ATTRADD_BASE);
    }
    void Choose(const char* name) { action = FindBevNodeClass(name)->Make(); }
    BevNodeInputParam Input() const { return {unit, nullptr}; }
    BevRunningStatus Frame() {
        BevNodeOutputParam output;
        const BevRunningStatus status = action->Tick(Input(), output);
        StatesOf(*unit).OnFixedUpdate(100);
        return status;
    }
    ActorAISystem& Mind() const { return MindOf(*unit); }
};

TEST_F(Actions, CarryOutAnOrderToMoveAndClearItOnArrival) {
    Choose("MOBA.BevNodeMoving");
    Mind().SetBevMoveForwardParam({7000, 0, 0});
    Mind().SetBevMoveForwardTrigger(true);
    for (const int x : {3000, 6000, 7000}) {
        Frame();
        EXPECT_EQ(PlaceOf(*unit).x, x);
        EXPECT_TRUE(Mind().IsBevMoveForwardTrigger());
    }
    EXPECT_EQ(Frame(), BevRunningStatus::k_BRS_Finish);
    EXPECT_FALSE(Mind().IsBevMoveForwardTrigger());
}

TEST_F(Actions, KeepAnOrderThatSomethingInterrupts) {
    Choose("MOBA.BevNodeMoving");
    Mind().SetBevMoveForwardParam({7000, 0, 0});
    Mind().SetBevMoveForwardTrigger(true);
    Frame();
    action->Transition(Input());
    StatesOf(*unit).OnFixedUpdate(100);
    EXPECT_EQ(PlaceOf(*unit).x, 3000);
    EXPECT_TRUE(Mind().IsBevMoveForwardTrigger());
    for (int i = 0; i < 3; ++i) Frame();
    EXPECT_EQ(PlaceOf(*unit).x, 7000);
    EXPECT_FALSE(Mind().IsBevMoveForwardTrigger());
}

TEST_F(Actions, GoToTheNearerFaceOfAGateHoweverItStands) {
    auto* gate = static_cast<BattleActorGate*>(Put(BattleTeamType::BLUE, kGate, {0, 0, 60000}));
    ASSERT_TRUE(gate);
    gate->SetRadius(9000);
    Step();  // it is seen
    GateConfig config;
    config.stGateSpawnTransform.stRotation.Y = 900000;  // along the way there
    GateRunConfig run;
    run.gateConfig = &config;
    gate->SetGateRunConfig(&run, nullptr);
    for (const int side : {-1, 1}) {
        Walk(*unit, {side * 20000, PlaceOf(*unit).y, 0});
        Choose("MOBA.BevNodeAtkMove");
        Mind().SetBevAttackParam(gate);
        for (int i = 0; i < 25; ++i) Frame();
        EXPECT_EQ(PlaceOf(*unit).x, side * 9000);
        EXPECT_EQ(PlaceOf(*unit).z, 60000);
    }
}

TEST_F(Actions, PatrolFromPointToPointAndLeave) {
    CurveMgr::ParseCurveXml(R"(<?xml version="1.0"?><curves><c CurveId="1"><info/><points>
<p CurveIndex="1" CurveVectorX="6000" CurveVectorY="2000" CurveVectorZ="0"/>
<p CurveIndex="2" CurveVectorX="6000" CurveVectorY="2000" CurveVectorZ="3000"/>
<p CurveIndex="3" CurveVectorX="0" CurveVectorY="2000" CurveVectorZ="3000"/></points></c></curves>)");
    PutUnit(kPatrol);
    KindOf(unit)->SetPatrolPathID(1);
    Choose("MOBA.BevNodeCurvePatrol");
    std::vector<int> way;
    while (IsAlive(*unit) && way.size() < 20) {
        const size_t frame = way.size();
        if (frame == 1 || frame == 3)  // held for two frames
            unit->GetBuffMgr()->SetBuffCtrlEffect(BuffEffectType::BUFFEFFECTTYPE_NETTRAP,
                                                  frame == 1);
        Frame();
        way.push_back(PlaceOf(*unit).x + PlaceOf(*unit).z);
    }
    EXPECT_THAT(way, testing::ElementsAre(3000, 3000, 3000, 6000, 9000, 6000, 3000, 3000));
}

TEST_F(Actions, WalkDownTheScreenAndShutTheEyesNowhereButWhereTold) {
    Choose("MOBA.BevNodeDirectionalMoving");
    for (int i = 1; i <= 3; ++i) {
        EXPECT_EQ(Frame(), BevRunningStatus::k_BRS_Executing);
        EXPECT_EQ(PlaceOf(*unit), (LogicVector3{0, PlaceOf(*unit).y, -3000 * i}));
    }
    EXPECT_TRUE(Mind().IsEnableVisual());
    action->Transition(Input());
    Choose("MOBA.BevNodeDeBuff");
    EXPECT_EQ(Frame(), BevRunningStatus::k_BRS_Finish);  // nothing holds it
    EXPECT_TRUE(Mind().IsEnableVisual());
}

}  // namespace
