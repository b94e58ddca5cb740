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
    if (ElapsedTime(mind) < interval) return false;
    m_StartTime = mind.Now();
    return true;
}

OnFinishMovePathCallback Action::ArrivalCallback() {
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

void Action::MoveTo(Mind& mind, const LogicVector3& pos, int crowdSize,
                    OnFinishMovePathCallback callback) {
    Moving(mind).SetMoveParam(ActorMoveTargetType::TARGETTYPE_POSITION, pos, crowdSize,
                              std::move(callback));
    StartMoving(mind);
}

void Action::MoveTo(Mind& mind, const BattleActor& target, const LogicVector3& pos,
                    OnFinishMovePathCallback callback) {
    Moving(mind).SetMoveParam(ActorMoveTargetType::TARGETTYPE_ACTOR, pos, target.GetCrowdSize(),
                              std::move(callback));
    StartMoving(mind);
}

LogicVector3 EdgeOf(const BattleActor& target, const BattleActor& from) {
    LogicVector3 direction = target.GetPosition() - from.GetPosition();
    direction.y = 0;
    direction.NormalizeD4();
    return target.GetPosition() - direction * target.GetRadius() / 10000;
}
