#pragma once

#include "battle/core/ActorDispayEventDispatcher.h"
#include "battle/core/BattleDispayEventDispatcher.h"

/// Who shows the battle. Asked at every call and never kept, as a display may come and go in the
/// middle of a battle.
class BattleDisplayUtils {
  public:
    /// None for nobody. Whoever registers himself takes himself off again.
    static void Register(ActorDispayEventDispatcher* actors, BattleDispayEventDispatcher* battle);
    static ActorDispayEventDispatcher& GetActorDispayEvent();
    static BattleDispayEventDispatcher& GetBattleDispayEvent();
};
