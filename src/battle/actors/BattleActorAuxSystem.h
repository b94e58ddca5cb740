#pragma once

#include <memory>

#include "battle/Names.h"

class BattleActorEventAuxSystem;
class BattleActorSkillSystem;
class BattleActorUpgradeConfiguration;

/// What goes beside a unit's fight: its answer to what it summons and, for heroes, skill points and
/// what the player chooses for them in battle.
class BattleActorAuxSystem {
  public:
    explicit BattleActorAuxSystem(BattleActor* owner);
    ~BattleActorAuxSystem();

    void State(StateVisitor& visit) const;

    void Init();
    void Clear();
    void OnFixedUpdate(int escapeTime);
    void OnEnterBattle();
    void OnBattleActorLevelUp();
    void OnBattleActorDead(BattleActor* /*killer*/) {}
    void OnActorRevival() {}
    void OnBeAttacked(BattleActor* /*attacker*/) {}
    void OnKillTarget(BattleActor* /*target*/) {}
    void OnMoneyChange(int /*gold*/) {}

    /// None for all but heroes, as is the next.
    BattleActorSkillSystem* GetBattleActorSkillSystem() const {
        return m_BattleActorSkillSystem.get();
    }
    BattleActorUpgradeConfiguration* GetBattleActorUpgradeConfiguration() const {
        return m_BattleActorUpgradeConfiguration.get();
    }
    BattleActorEventAuxSystem* GetBattleActorAuxEventSystem() const {
        return m_BattleActorAuxEventSystem.get();
    }

  private:
    BattleActor* const m_Owner;
    std::unique_ptr<BattleActorSkillSystem> m_BattleActorSkillSystem;
    std::unique_ptr<BattleActorEventAuxSystem> m_BattleActorAuxEventSystem;
    std::unique_ptr<BattleActorUpgradeConfiguration> m_BattleActorUpgradeConfiguration;
};
