/*
 * Moves spawn event triggers from waiting to triggered, by battle time or by an event from
 * outside. On each step the manager updates its triggers, and each asks its condition, built from
 * the configuration by MakeCondition, whether the moment has come. An outside event takes the
 * other path, through TrigBattleEvent, and skips the condition. A trigger needs OnInit before its
 * first update, and after OnUnInit it ignores both paths.
 */
#include "battle/map/spawn/BattleSpawnEventMgr.h"

#include "base/StateVisitor.h"
#include "battle/core/Battle.h"
#include "battle/map/PopulationTypes.h"
#include "battle/map/SpawnGroups.h"

namespace {

/// True within a span of battle time.
class FixedTime : public BattleSpawnEventCond {
  public:
    bool ExternalCondition() override {
        const int now = m_Battle->GetBattleAccuTime();
        return now >= m_CondConfigParam->iParam1 && now < m_CondConfigParam->iParam2;
    }
    PvpSpawnEventType GetSpawnEventType() const override {
        return PvpSpawnEventType::PVE_SPAWN_TIMEDIFF;
    }
    void State(StateVisitor&) const override {}
};

/// True once within each of several spans.
class LoopTime : public BattleSpawnEventCond {
  public:
    // The count shifts the span: each hit moves the next one iParam4 further on. With iParam1 0,
    // iParam2 1000, iParam3 5000 and iParam4 10000 the first hit comes at 5000; then the count is
    // 1, and at 5033 the time is -9967, so the next hit waits until 15000. The count moves only on
    // a hit, so the calls must come often enough to land in each span.
    bool ExternalCondition() override {
        const PvpSpawnEventCfg& param = *m_CondConfigParam;
        const int time = m_Battle->GetBattleAccuTime() - param.iParam3 - param.iParam4 * m_LoopCnt;
        if (time < param.iParam1 || time >= param.iParam2) return false;
        ++m_LoopCnt;
        return true;
    }
    PvpSpawnEventType GetSpawnEventType() const override {
        return PvpSpawnEventType::PVE_SPAWN_TIMELOOPDIFF;
    }
    void State(StateVisitor& visit) const override { visit("m_LoopCnt", m_LoopCnt); }

  private:
    int m_LoopCnt = 0;
};

std::unique_ptr<BattleSpawnEventCond> MakeCondition(const PvpSpawnEventCfg& config) {
    if (config.iEventID == PvpSpawnEventType::PVE_SPAWN_TIMEDIFF)
        return std::make_unique<FixedTime>();
    if (config.iEventID == PvpSpawnEventType::PVE_SPAWN_TIMELOOPDIFF)
        return std::make_unique<LoopTime>();
    // The trigger copes with null: it then reacts to outside events only.
    return nullptr;
}

}  // namespace

// Stores both pointers without a copy, so the battle and the configuration must outlive the
// condition.
void BattleSpawnEventCond::OnInit(Battle* battle, const PvpSpawnEventCfg* condConfig) {
    m_Battle = battle;
    m_CondConfigParam = condConfig;
}

void BattleSpawnEventTrigger::OnInit(Battle* battle, const PvpSpawnEventCfg* condCfg,
                                     const PvpSpawnEventCfg* eventCfg) {
    m_Battle = battle;
    m_EventConfigParam = eventCfg;
    m_BattleTriggerPhase = BattleSpawnEventPhase::SPAWNEVENT_PHASE_START;
    m_SpawnEventCond = MakeCondition(*condCfg);
    if (m_SpawnEventCond) m_SpawnEventCond->OnInit(battle, condCfg);
}

void BattleSpawnEventTrigger::OnUnInit() {
    m_SpawnEventCond.reset();
    m_Battle = nullptr;
    m_EventConfigParam = nullptr;
    // The end phase makes later updates and events return early, before they reach the condition
    // that is gone.
    m_BattleTriggerPhase = BattleSpawnEventPhase::SPAWNEVENT_PHASE_END;
}

void BattleSpawnEventTrigger::OnFixedUpdate() {
    if (IsFinished() || !m_SpawnEventCond) return;
    if (m_SpawnEventCond->ExternalCondition())
        m_BattleTriggerPhase = BattleSpawnEventPhase::SPAWNEVENT_PHASE_BERIGGER;
    const bool isLoop =
        m_SpawnEventCond->GetSpawnEventType() == PvpSpawnEventType::PVE_SPAWN_TIMELOOPDIFF;
    // A looping trigger is ready again within the same call, so IsTrigger is false once the update
    // returns. Other triggers stay triggered, even after their span has ended.
    if (IsTrigger() && isLoop) m_BattleTriggerPhase = BattleSpawnEventPhase::SPAWNEVENT_PHASE_START;
}

void BattleSpawnEventTrigger::OnBeBattleTrig(PvPSpawnTrigEventType type, int, int) {
    if (type == m_PvPSpawnTrigEventType && !IsFinished())
        m_BattleTriggerPhase = BattleSpawnEventPhase::SPAWNEVENT_PHASE_BERIGGER;
}

bool BattleSpawnEventTrigger::IsFinished() const {
    return m_BattleTriggerPhase == BattleSpawnEventPhase::SPAWNEVENT_PHASE_END;
}
bool BattleSpawnEventTrigger::IsTrigger() const {
    return m_BattleTriggerPhase == BattleSpawnEventPhase::SPAWNEVENT_PHASE_BERIGGER;
}

void BattleSpawnEventTrigger::State(StateVisitor& visit) const {
    visit("m_BattleTriggerPhase", m_BattleTriggerPhase);
    visit("m_SpawnEventCond", m_SpawnEventCond);
}

void BattleSpawnEventMgr::OnUnInit() {
    RemoveAllTrigger();
    m_Battle = nullptr;
}

void BattleSpawnEventMgr::OnFixedUpdate() {
    for (const auto& trigger : m_SpawnEventTriggerList) trigger->OnFixedUpdate();
}

void BattleSpawnEventMgr::TrigBattleEvent(int eventType) {
    for (const auto& trigger : m_SpawnEventTriggerList)
        trigger->OnBeBattleTrig(static_cast<PvPSpawnTrigEventType>(eventType), 0, 0);
}

void BattleSpawnEventMgr::RemoveAllTrigger() {
    m_SpawnEventTriggerList.Release();
}

void BattleSpawnEventMgr::State(StateVisitor& visit) const {
    visit("m_SpawnEventTriggerList", m_SpawnEventTriggerList);
}
