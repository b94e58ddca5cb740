#pragma once

#include "battle/Names.h"

/// What a monster's row says will happen to its killer's side when it dies.
class BattleDeadEventMgr {
  public:
    void OnInit(Battle* battle) { m_Battle = battle; }
    void OnUnInit() { m_Battle = nullptr; }
    void OnFixedUpdate(int /*elapsedTime*/) {}
    void OnBattleActorDead(BattleActor* actor, BattleActor* killer);

    Battle* m_Battle = nullptr;
};
