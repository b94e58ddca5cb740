#include "battle/core/BattleDisplayUtils.h"

namespace {

ActorDispayEventDispatcher noActors;
BattleDispayEventDispatcher noBattle;
ActorDispayEventDispatcher* currentActors = &noActors;
BattleDispayEventDispatcher* currentBattle = &noBattle;

}  // namespace

void BattleDisplayUtils::Register(ActorDispayEventDispatcher* actors,
                                  BattleDispayEventDispatcher* battle) {
    currentActors = actors ? actors : &noActors;
    currentBattle = battle ? battle : &noBattle;
}

ActorDispayEventDispatcher& BattleDisplayUtils::GetActorDispayEvent() {
    return *currentActors;
}

BattleDispayEventDispatcher& BattleDisplayUtils::GetBattleDispayEvent() {
    return *currentBattle;
}
