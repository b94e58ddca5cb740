#pragma once

#include <memory>

#include "battle/Fwd.h"

class BattleActorEventAuxSystem;
class BattleActorSkillSystem;
class BattleActorUpgradeConfiguration;

/// The parts of a unit outside combat: a handler for when it is summoned and, for heroes, skill
/// points and the upgrades chosen during the battle.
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

    /// These two are null unless the unit is a hero.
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
