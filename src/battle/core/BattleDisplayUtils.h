#pragma once

#include "battle/core/ActorDispayEventDispatcher.h"
#include "battle/core/BattleDispayEventDispatcher.h"

/// Gives access to the display of the battle. Ask for it at every call and never keep it, as a
/// display may come and go in the middle of a battle.
class BattleDisplayUtils {
  public:
    /// Null stands for no display. A display that registers must unregister itself again.
    static void Register(ActorDispayEventDispatcher* actors, BattleDispayEventDispatcher* battle);
    static ActorDispayEventDispatcher& GetActorDispayEvent();
    static BattleDispayEventDispatcher& GetBattleDispayEvent();
};
