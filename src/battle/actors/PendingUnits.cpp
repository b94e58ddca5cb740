/*
 * Gives ActorMgr bodies that do no work: the methods that create or look up a unit or node return
 * null, and the others are empty. Callers must be ready for a null result.
 */
#include "battle/actors/ActorMgr.h"
#include "battle/actors/BattleActor.h"
#include "battle/ai/tree/BevNode.h"

// ActorMgr.h
ActorMgr::ActorMgr() = default;
ActorMgr::~ActorMgr() = default;

void ActorMgr::State(StateVisitor&) const {}
void ActorMgr::OnInit(Battle*) {}
void ActorMgr::UnInit() {}
BattleActor* ActorMgr::CreateActor(BattleActorType, BattleTeam*, const ResActorCommonData&, int,
                                   int, const LogicVector3&, const LogicVector3&, BattleActor*) {
    return {};
}
void ActorMgr::DeleteActor(BattleActor*) {}
BattleActor* ActorMgr::GetInst(int) const {
    return {};
}
BevNode* ActorMgr::CreateBevNode(int) {
    return {};
}
void ActorMgr::DeleteBevNode(int, BevNode*) {}
DecNode* ActorMgr::CreateDecNode(int) {
    return {};
}
