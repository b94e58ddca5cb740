#pragma once

#include "battle/Names.h"

/// How screens and the display see a unit, and how they give it orders.
class BattleActorExport {
  public:
    explicit BattleActorExport(BattleActor* actor) : m_BattleActor(actor) {}

    void Init() {}
    void Clear() {}
    /// The unit is gone for good; whoever kept its facade reads neutral answers from now on.
    void OnDestroy() { m_BattleActor = nullptr; }
    void OnActorSpawn() {}
    void OnUpdateActorResID(int /*iResID*/) {}
    /// Tells the battle, which looks whether it is decided.
    void OnActorDie();

    BattleActor* GetBattleActor() const { return m_BattleActor; }

  private:
    BattleActor* m_BattleActor;
};
