/*
 * Declares the chain that decides when a spawn event is due: a manager owns triggers, and each
 * trigger owns one condition that it asks during updates until it is finished.
 */
#pragma once

#include <memory>

#include "battle/Fwd.h"

/// The condition of a spawn event.
class BattleSpawnEventCond {
  public:
    virtual ~BattleSpawnEventCond() = default;
    void OnInit(Battle* battle, const PvpSpawnEventCfg* condConfig);
    // Not a plain query: an implementation may count its hits, as the looping one does, so ask
    // once per step.
    virtual bool ExternalCondition() = 0;
    virtual PvpSpawnEventType GetSpawnEventType() const = 0;
    virtual void State(StateVisitor& visit) const = 0;

  protected:
    Battle* m_Battle = nullptr;
    // Not owned; set by OnInit, which must run before ExternalCondition reads it.
    const PvpSpawnEventCfg* m_CondConfigParam = nullptr;
};

/// A condition and its effect. There are no effects yet.
class BattleSpawnEventTrigger {
  public:
    void OnInit(Battle* battle, const PvpSpawnEventCfg* condCfg, const PvpSpawnEventCfg* eventCfg);
    void OnUnInit();
    void OnFixedUpdate();
    void OnBeBattleTrig(PvPSpawnTrigEventType type, int param1, int param2);
    bool IsFinished() const;
    bool IsTrigger() const;

    void State(StateVisitor& visit) const;

  private:
    Battle* m_Battle = nullptr;
    PvPSpawnTrigEventType m_PvPSpawnTrigEventType{};
    const PvpSpawnEventCfg* m_EventConfigParam = nullptr;
    // Starts over in OnInit, which is also the only way out of the end phase.
    BattleSpawnEventPhase m_BattleTriggerPhase{};
    // Null when the configured event id has no condition class.
    std::unique_ptr<BattleSpawnEventCond> m_SpawnEventCond;
};

/// The spawn events of a battle. No map defines any.
class BattleSpawnEventMgr {
  public:
    void OnInit(Battle* battle) { m_Battle = battle; }
    void OnUnInit();
    void AddPVPSpawnTirgEvent(const MobaPvpConfig& /*pvpCongfig*/) {}
    void OnFixedUpdate();
    void TrigBattleEvent(int eventType);
    void RemoveAllTrigger();

    void State(StateVisitor& visit) const;

  private:
    Battle* m_Battle = nullptr;
    TList<std::unique_ptr<BattleSpawnEventTrigger>> m_SpawnEventTriggerList;
};
