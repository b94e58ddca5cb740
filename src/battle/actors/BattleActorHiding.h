#pragma once

#include <array>

#include "battle/Fwd.h"

/// Hides a unit while it stands in grass, except for a while after it has attacked. Not updated in
/// frames, as units of the game are never in grass.
class BattleActorGrass {
  public:
    explicit BattleActorGrass(BattleActor* owner) : m_Owner(owner) {}

    void State(StateVisitor& visit) const;

    void Init();
    void Clear();
    void OnFixedUpdate(int elapsedTime);
    void OnEnterBattle();
    void OnExitBattle();
    void OnDie() { OnExitBattle(); }
    void OnPositionMove();
    void OnAttack(BattleActor* attacker, SkillEffectDoDamageType doDmgtype);

    int GetCurGrassId() const { return m_CurGrassId; }
    /// Visible in spite of the grass.
    bool IsGrassStatusInvalid() const { return m_StatusInvalid; }

  private:
    void OnGrassChange(int newId);
    int FindGrassId() const;
    int Now() const;

    BattleActor* const m_Owner;
    MapGrassMgr* m_MapGrassMgr = nullptr;
    int m_CurGrassId = 0;  // 0: none
    bool m_bDelayGrassing = false;
    int m_DelayTime = 500;  // ms in grass until hidden
    int m_DelayStartTime = 0;
    bool m_StatusInvalid = false;
    int m_InvalidStartTime = 0;
    int m_InvalDuraTime = 5000;  // ms visible after an attack
};

/// Records when a unit last attacked each legion, to reveal it to that legion for a second. Nothing
/// reads this, and there is no fog of war.
class BattleActorFog {
  public:
    explicit BattleActorFog(BattleActor* owner) : m_Owner(owner) { Clear(); }

    void State(StateVisitor& visit) const;

    void Clear() { m_AttackVisbleTimeArr.fill(-1100); }
    void OnTransfer() { Clear(); }
    void OnDie() { Clear(); }
    bool GetFogVisibleByLegionType(LegionType /*legionType*/) const { return true; }
    bool IsAttackVisble(LegionType legionType) const;
    void SetAttackVisibleByLegionType(LegionType legionType);

  private:
    static constexpr int m_AttackVisbleInterval = 1000;  // ms

    BattleActor* const m_Owner;
    std::array<int, 3> m_AttackVisbleTimeArr;  // by LegionType; -1100: never attacked
};
