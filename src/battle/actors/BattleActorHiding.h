#pragma once

#include <array>

#include "battle/Names.h"

/// Hides a unit while it stands in grass, but not for a while after it has struck. Nothing in a
/// frame drives it: units of the game's battles are never in grass.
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
    /// Seen although it stands in grass.
    bool IsGrassStatusInvalid() const { return m_StatusInvalid; }

  private:
    void OnGrassChange(int newId);
    int GrassHere() const;
    int Now() const;

    BattleActor* const m_Owner;
    MapGrassMgr* m_MapGrassMgr = nullptr;
    int m_CurGrassId = 0;  // 0: none
    bool m_bDelayGrassing = false;
    int m_DelayTime = 500;  // ms until grass hides it
    int m_DelayStartTime = 0;
    bool m_StatusInvalid = false;
    int m_InvalidStartTime = 0;
    int m_InvalDuraTime = 5000;  // ms that a strike gives it away
};

/// Whom a unit has attacked lately sees it for a moment, whatever hides it. Fog hides nobody.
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
    std::array<int, 3> m_AttackVisbleTimeArr;  // by LegionType; -1100: not yet
};
