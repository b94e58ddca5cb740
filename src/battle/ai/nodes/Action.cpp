/*
 * Translates the tree's enter, execute and exit calls into Enter(), Run() and Exit(), with a new
 * AIContext for each call. Movement goes through the unit's Moving state: parameters first, then
 * the status change, then a callback into the action on arrival. The status and start time live in
 * the action between calls, so Begin() has to come before a move whose callback may finish at
 * once.
 */
#include "battle/ai/nodes/Action.h"

#include "base/StateVisitor.h"
#include "battle/actors/ActorTypes.h"
#include "battle/actors/moves/MoveTypes.h"
#include "battle/actors/states/ActorBehaviorMgr.h"

void Action::_DoEnter(const BevNodeInputParam& input) {
    AIContext context(input);
    Enter(context);
}

BevRunningStatus Action::_DoExecute(const BevNodeInputParam& input, BevNodeOutputParam&) {
    AIContext context(input);
    return Run(context);
}

// The exit status is not passed on; an action that must know how it ended keeps its own flag, as
// BackFormation does.
void Action::_DoExit(const BevNodeInputParam& input, BevRunningStatus) {
    AIContext context(input);
    Exit(context);
}

void Action::ActionState(StateVisitor& visit) const {
    visit("m_RunningStatus", m_RunningStatus);
    visit("m_StartTime", m_StartTime);
    visit("m_TargetPos", m_TargetPos);
}

void Action::Begin(const AIContext& context) {
    m_RunningStatus = BevRunningStatus::k_BRS_Executing;
    m_StartTime = context.Now();
}

bool Action::Every(const AIContext& context, int interval) {
    if (ElapsedTime(context) < interval) return false;
    // Restarts from now, so a late frame shifts the rhythm: with an interval of 100, a call at 130
    // makes the next one due at 230, not 200. ElapsedTime() restarts as well.
    m_StartTime = context.Now();
    return true;
}

OnFinishMovePathCallback Action::ArrivalCallback() {
    // The member is virtual, so an override in a subclass receives the arrival.
    return OnFinishMovePathCallback::Of<&Action::OnLeaveFinished>(this);
}

BehaviorStatusMoving& Action::Moving(AIContext& context) {
    return *context.owner.GetActorBehaviorMgr()->GetBehaviorStatu<BehaviorStatusMoving>(
        ActorBehaviorType::Moving);
}

void Action::StartMoving(AIContext& context) {
    context.owner.GetActorBehaviorMgr()->OnEnterStatus(ActorBehaviorType::Moving);
}

void Action::StopMoving(AIContext& context) {
    context.owner.GetActorBehaviorMgr()->OnLeaveStatus(ActorBehaviorType::Moving);
}

void Action::MoveTo(AIContext& context, const LogicVector3& pos, int crowdSize,
                    OnFinishMovePathCallback callback) {
    // The parameters must be in place before the state is entered, because entering it starts the
    // move.
    Moving(context).SetMoveParam(ActorMoveTargetType::TARGETTYPE_POSITION, pos, crowdSize,
                                 std::move(callback));
    StartMoving(context);
}

void Action::MoveTo(AIContext& context, const BattleActor& target, const LogicVector3& pos,
                    OnFinishMovePathCallback callback) {
    Moving(context).SetMoveParam(ActorMoveTargetType::TARGETTYPE_ACTOR, pos, target.GetCrowdSize(),
                                 std::move(callback));
    StartMoving(context);
}

LogicVector3 EdgeOf(const BattleActor& target, const BattleActor& from) {
    LogicVector3 direction = target.GetPosition() - from.GetPosition();
    direction.y = 0;
    direction.NormalizeD4();
    // Directions have length 10000. With the target at x 50000, `from` at x 0 and a radius of
    // 5000, the result is x 45000. Multiplying before dividing keeps the fraction that integers
    // would lose.
    return target.GetPosition() - direction * target.GetRadius() / 10000;
}
