#pragma once

#include "battle/Fwd.h"

/// Lets a unit carry soldiers. No unit in the current tables has room for any.
class BattleActorCarrier {
  public:
    explicit BattleActorCarrier(BattleActor* owner) : m_Owner(owner) {}

    void State(StateVisitor& visit) const;

    void Init() {}
    void Clear() { m_CarryActorList.Clear(); }
    void OnFixedUpdate();
    void OnDie(BattleActor* attacker);
    bool IsCarrierType() const;

    void OnLoadCarryActor(BattleActor* actor);
    /// `bBreak`: the carrier was destroyed, which hurts the units.
    void OnUnLoadCarryAllActor(const LogicVector3& targetPos, bool bBreak, BattleActor* attacker);
    bool OnUnLoadCarryOneActor(BattleActor* actor, const LogicVector3& targetPos, bool bBreak,
                               BattleActor* attacker);
    TList<BattleActor*>& GetCarrayActor() { return m_CarryActorList; }

  private:
    void NotifyDisplay();

    BattleActor* const m_Owner;
    TList<BattleActor*> m_CarryActorList;  // in the order of boarding
};
