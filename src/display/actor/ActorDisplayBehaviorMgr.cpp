#include "display/actor/ActorDisplayBehaviorMgr.h"

void ActorDisplayBehaviorMgr::OnCreate(ActorDisplay* /*actorDisplay*/) {}
void ActorDisplayBehaviorMgr::OnDestory() {}
void ActorDisplayBehaviorMgr::OnInit(BattleActorExport* /*actor*/) {}
void ActorDisplayBehaviorMgr::OnUpdate(float /*elaspedTime*/) {}
void ActorDisplayBehaviorMgr::OnEnterStatus(ActorBehaviorType /*type*/) {}
void ActorDisplayBehaviorMgr::OnLeaveStatus(ActorBehaviorType /*type*/) {}
void ActorDisplayBehaviorMgr::OnEndAllRunStatus() {}
ActorDisplayBehavior* ActorDisplayBehaviorMgr::GetBehaviorStatu(ActorBehaviorType /*type*/) const {
    return {};
}
bool ActorDisplayBehaviorMgr::HasBehaviorStatuRun(ActorBehaviorType /*type*/) const {
    return {};
}
