#pragma once

#include "battle/Fwd.h"

/// Runs the events that a monster's row defines for its death, in favour of the killer's side.
class BattleDeadEventMgr {
  public:
    void OnInit(Battle* battle) { m_Battle = battle; }
    void OnUnInit() { m_Battle = nullptr; }
    void OnFixedUpdate(int /*elapsedTime*/) {}
    void OnBattleActorDead(BattleActor* actor, BattleActor* killer);

    Battle* m_Battle = nullptr;
};
