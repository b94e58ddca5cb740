/*
 * Makes two armies march about under a fixed schedule of orders, to exercise the path of orders
 * through the battle. The constructor places the units and switches off their own decisions. After
 * each frame, GiveNextOrder first lets units start on orders that have reached them, then sends a
 * new one to a single squad through the battle's event queue. Everything is derived from indices
 * and the frame number, so two drills with the same battle and unit count get the same orders.
 */
#include "battlerun/Drill.h"

#include "battle/actors/ActorTypes.h"
#include "battle/actors/BattleActor.h"
#include "battle/actors/BattleActorResData.h"
#include "battle/actors/attributes/BattleActorAttrMgr.h"
#include "battle/actors/states/ActorBehaviorMgr.h"
#include "battle/actors/states/BehaviorStatusMoving.h"
#include "battle/actors/teams/TeamTypes.h"
#include "battle/ai/ActorAISystem.h"
#include "battle/core/Battle.h"
#include "battle/core/BattleEventInput.h"
#include "battle/core/BattleEventMgr.h"
#include "battle/core/BattleSpawnUtils.h"
#include "tables/Ids.h"
#include "tables/battle/Attributes.h"
#include "tables/battle/BattleTypes.h"

namespace {

constexpr int kSquads = 10;

// Squads alternate between the sides. As kSquads is even, the next squad is an opponent even when
// 9 wraps round to 0.
BattleTeamType TeamOf(int squad) {
    return squad % 2 == 0 ? BattleTeamType::RED : BattleTeamType::BLUE;
}

/// Returns one of many places spread over the field, always the same for a number.
LogicVector3 PositionFor(int number) {
    // The steps share no factor with the width and depth, so places repeat late. Number 5 gives x
    // = 39,595 - 30,000 = 9595 and z = 50,035 - 30,000 = 20,035.
    constexpr int kWidth = 60000, kDepth = 120000, kStepX = 7919, kStepZ = 10007;
    return {number * kStepX % kWidth - kWidth / 2, 0, number * kStepZ % kDepth - kDepth / 4};
}

}  // namespace

Drill::Drill(Battle& battle, int units) : m_Battle(battle) {
    for (int i = 0; i < units; ++i) Put(i);
}

/// Every third unit flies. All have enough health to survive the drill.
void Drill::Put(int index) {
    constexpr int kHealth = 50'000'000;
    using Unit = Ids::Units;
    BattleActor* actor = BattleSpawnUtils::CreateBattleActor(
        &m_Battle, index % 3 == 0 ? Unit::Flake : Unit::Crumb, PositionFor(index),
        LogicVector3::forward, TeamOf(index % kSquads), BattleTeamGroupType::TEAMGROUP1);
    if (!actor) return;
    BattleActorAttrMgr& attributes = *actor->GetActorAttrMgr();
    for (const ResAttrType type : {ResAttrType::EN_ATTR_MAX_HP, ResAttrType::EN_ATTR_HP})
        attributes.AttrOpeAdd(type, kHealth, ATTRADDTYPE::ATTRADD_BASE);
    actor->GetActorResData()->SetCanTeamCtr(true);
    // With both off, ExecuteOrder alone decides when a unit moves.
    actor->GetAISystem()->EnableAutoAI(false);
    actor->GetAISystem()->EnableBevTree(false);
    m_Soldiers.push_back({actor});
}

bool Drill::GiveNextOrder() {
    for (Soldier& soldier : m_Soldiers) ExecuteOrder(soldier);
    Order();
    return m_Battle.GetCurrentFrame() < kFrames;
}

void Drill::Order() {
    const int frame = m_Battle.GetCurrentFrame();
    // Each squad gets one order in ten frames, and the kind changes every round. Frame 23 is squad
    // 3 in round 2, so soldiers 3, 13, 23 and so on attack soldier 4.
    const int squad = frame % kSquads, round = frame / kSquads;
    auto ids = std::make_shared<TList<int>>();
    for (size_t i = static_cast<size_t>(squad); i < m_Soldiers.size(); i += kSquads)
        ids->Add(m_Soldiers[i].actor->GetObjectID());
    const auto give = [&](auto order) {
        order.ctrlActorID = ids;
        m_Battle.GetBattleEventMgr()->AddSyncBattleEvent({TeamOf(squad), std::move(order)});
    };
    if (round % 3 == 0) {
        give(BattleEventArgs_MoveForward{.targetPos = PositionFor(frame), .ctrlActorID = {}});
    } else if (round % 3 == 1) {
        give(BattleEventArgs_AFloor{.targetPos = PositionFor(frame), .ctrlActorID = {}});
    } else {
        // A unit of the next squad, which is on the other side
        const size_t target = static_cast<size_t>((squad + 1) % kSquads);
        if (target < m_Soldiers.size())
            give(BattleEventArgs_Attack{.targetObjID = m_Soldiers[target].actor->GetObjectID(),
                                        .ctrlActorID = {}});
    }
}

/// Does what a behaviour tree would: starts once per order, and reports the arrival.
void Drill::ExecuteOrder(Soldier& soldier) {
    BattleActor* actor = soldier.actor;
    // The command's number tells a new order from the one already started, so the movement is not
    // restarted in each frame.
    if (actor->GetExeCmdID() == soldier.order) return;
    AINodeInputParam& orders = *actor->GetAISystem()->GetAINodeInputParam();
    LogicVector3 destination;
    if (orders.moveForwardParam.bTrigger)
        destination = orders.moveForwardParam.targetPos;
    else if (orders.afloorParam.bTrigger)
        destination = orders.afloorParam.targetPos;
    else if (const BattleActor* target = actor->GetAISystem()->GetAttackTarget())
        destination = target->GetPosition();
    else
        return;
    // Noted only once a destination is known; otherwise the order is tried again after the next
    // frame.
    soldier.order = actor->GetExeCmdID();
    ActorBehaviorMgr& states = *actor->GetActorBehaviorMgr();
    // The destination must be set before the state is entered. For an attack it is the place where
    // the target stands now, and is not updated as the target moves.
    states.GetBehaviorStatu<BehaviorStatusMoving>(ActorBehaviorType::Moving)
        ->SetMoveParam(ActorMoveTargetType::TARGETTYPE_POSITION, destination, 0, [&orders] {
            // Clearing both triggers marks the order as done. The callback keeps a reference into
            // the actor's AI system, which must still exist when it runs.
            orders.moveForwardParam.bTrigger = orders.afloorParam.bTrigger = false;
        });
    states.OnEnterStatus(ActorBehaviorType::Moving);
}
