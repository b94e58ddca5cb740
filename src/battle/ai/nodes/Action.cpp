#include "battle/ai/nodes/Action.h"

#include "base/StateVisitor.h"
#include "battle/actors/ActorTypes.h"
#include "battle/actors/moves/MoveTypes.h"
#include "battle/actors/states/ActorBehaviorMgr.h"

void Action::_DoEnter(const BevNodeInputParam& input) {
    Mind mind(input);
    Enter(mind);
}

BevRunningStatus Action::_DoExecute(const BevNodeInputParam& input, BevNodeOutputParam&) {
    Mind mind(input);
    return Run(mind);
}

void Action::_DoExit(const BevNodeInputParam& input, BevRunningStatus) {
    Mind mind(input);
    Exit(mind);
}

void Action::ActionState(StateVisitor& visit) const {
    visit("m_RunningStatus", m_RunningStatus);
    visit("m_StartTime", m_StartTime);
    visit("m_TargetPos", m_TargetPos);
}

void Action::Begin(const Mind& mind) {
    m_RunningStatus = BevRunningStatus::k_BRS_Executing;
    m_StartTime = mind.Now();
}

bool Action::Every(const Mind& mind, int interval) {
    if (Since(mind) < interval) return false;
    m_StartTime = mind.Now();
    return true;
}

OnFinishMovePathCallback Action::Arrival() {
    return OnFinishMovePathCallback::Of<&Action::OnLeaveFinished>(this);
}

BehaviorStatusMoving& Action::Moving(Mind& mind) {
    return *mind.owner.GetActorBehaviorMgr()->GetBehaviorStatu<BehaviorStatusMoving>(
        ActorBehaviorType::Moving);
}

void Action::StartMoving(Mind& mind) {
    mind.owner.GetActorBehaviorMgr()->OnEnterStatus(ActorBehaviorType::Moving);
}

void Action::StopMoving(Mind& mind) {
    mind.owner.GetActorBehaviorMgr()->OnLeaveStatus(ActorBehaviorType::Moving);
}

void Action::MoveTo(Mind& mind, const LogicVector3& place, int crowdSize,
                    OnFinishMovePathCallback callback) {
    Moving(mind).SetMoveParam(ActorMoveTargetType::TARGETTYPE_POSITION, place, crowdSize,
                              std::move(callback));
    StartMoving(mind);
}

void Action::MoveTo(Mind& mind, const BattleActor& target, const LogicVector3& place,
                    OnFinishMovePathCallback callback) {
    Moving(mind).SetMoveParam(ActorMoveTargetType::TARGETTYPE_ACTOR, place, target.GetCrowdSize(),
                              std::move(callback));
    StartMoving(mind);
}

LogicVector3 EdgeOf(const BattleActor& target, const BattleActor& from) {
    LogicVector3 way = target.GetPosition() - from.GetPosition();
    way.y = 0;
    way.NormalizeD4();
    return target.GetPosition() - way * target.GetRadius() / 10000;
}
