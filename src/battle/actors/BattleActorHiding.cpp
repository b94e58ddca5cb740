/*
 * Tracks which patch of grass a unit stands in and registers the unit there with the map's grass
 * manager. A move either starts a delay or changes the patch at once, the fixed update completes
 * delayed entries, and both go through OnGrassChange. All times are read from the battle's
 * accumulated clock. Init has to run first, because it fetches the grass manager. The fog class at
 * the end keeps one attack time per legion and compares it with the same clock.
 */
#include "battle/actors/BattleActorHiding.h"

#include "base/StateVisitor.h"
#include "battle/actors/BattleActor.h"
#include "battle/actors/kinds/FullBattleActor.h"
#include "battle/core/Battle.h"
#include "battle/map/BattleMapMgr.h"
#include "battle/map/MapGrassMgr.h"
#include "foundation/LogUtils.h"
#include "tables/Enumerations.h"
#include "tables/GameCoreDataMgr.h"
#include "tables/battle/CombatConstants.h"

// --- grass ---

void BattleActorGrass::State(StateVisitor& visit) const {
    visit("m_CurGrassId", m_CurGrassId);
    visit("m_bDelayGrassing", m_bDelayGrassing);
    visit("m_DelayStartTime", m_DelayStartTime);
    visit("m_StatusInvalid", m_StatusInvalid);
    visit("m_InvalidStartTime", m_InvalidStartTime);
}

void BattleActorGrass::Init() {
    m_MapGrassMgr = m_Owner->GetBattle()->GetMapMgr()->GetMapGrassMgr();
    Clear();
    const auto* row = BattleRowOf<ResBattleSettingDescExport>(
        static_cast<int>(BattleCongfigType::BATTLECONFIGTYPE_GRASSPARAM));
    // Clear does not touch the two durations, so without this row they keep their values, at first
    // 500 and 5000.
    if (!row) return LogUtils::LogError("resBattleSettingDesc is null BATTLECONFIGTYPE_GRASSPARAM");
    m_DelayTime = row->GetParam(0);
    m_InvalDuraTime = row->GetParam(1);
}

void BattleActorGrass::Clear() {
    m_CurGrassId = m_DelayStartTime = m_InvalidStartTime = 0;
    m_bDelayGrassing = m_StatusInvalid = false;
}

int BattleActorGrass::Now() const {
    return m_Owner->GetBattle()->GetBattleAccuTime();
}

int BattleActorGrass::FindGrassId() const {
    return m_MapGrassMgr->GetGrassId(m_Owner->GetPosition());
}

void BattleActorGrass::OnPositionMove() {
    // Moves are ignored while a delay runs; OnFixedUpdate looks up the patch again when it ends.
    if (!m_MapGrassMgr || m_bDelayGrassing) return;
    const int id = FindGrassId();
    if (id == m_CurGrassId) return;
    // Only a step from open ground into grass waits. Going from patch 3 to patch 5, or out to 0,
    // applies at once.
    if (id > 0 && m_CurGrassId < 1) {
        m_bDelayGrassing = true;
        m_DelayStartTime = Now();
    } else {
        OnGrassChange(id);
    }
}

void BattleActorGrass::OnFixedUpdate(int /*elapsedTime*/) {
    if (m_StatusInvalid && Now() - m_InvalidStartTime >= m_InvalDuraTime) m_StatusInvalid = false;
    if (!m_bDelayGrassing || Now() - m_DelayStartTime < m_DelayTime) return;
    m_bDelayGrassing = false;
    // A unit that has left the grass during the delay finds 0 again, equal to the current id, and
    // nothing changes.
    if (const int id = FindGrassId(); id != m_CurGrassId) OnGrassChange(id);
}

void BattleActorGrass::OnGrassChange(int newId) {
    // Removal needs the old id, so it comes before m_CurGrassId is overwritten.
    m_MapGrassMgr->RemoveBattleActor(m_CurGrassId, m_Owner);
    m_MapGrassMgr->AddBattleActor(newId, m_Owner);
    m_CurGrassId = newId;
    AsFullActor(m_Owner)->OnGrassAreaChanged(newId);
}

void BattleActorGrass::OnEnterBattle() {
    if (!m_MapGrassMgr) return;
    m_bDelayGrassing = false;
    // A unit that enters battle inside grass is registered without the delay.
    if (const int id = FindGrassId(); id > 0) OnGrassChange(id);
}

void BattleActorGrass::OnExitBattle() {
    m_bDelayGrassing = false;
    if (m_CurGrassId > 0 && m_MapGrassMgr) m_MapGrassMgr->RemoveBattleActor(m_CurGrassId, m_Owner);
    m_CurGrassId = 0;
}

void BattleActorGrass::OnAttack(BattleActor* /*attacker*/, SkillEffectDoDamageType doDmgtype) {
    if (doDmgtype != SkillEffectDoDamageType::SKILLEFFECTDODAMAGE_DIRECT) return;
    // Every further direct hit restarts the full duration.
    m_StatusInvalid = true;
    m_InvalidStartTime = Now();
}

// --- visibility after an attack ---

void BattleActorFog::State(StateVisitor& visit) const {
    visit("m_AttackVisbleTimeArr", m_AttackVisbleTimeArr);
}

bool BattleActorFog::IsAttackVisble(LegionType legionType) const {
    const int last = m_AttackVisbleTimeArr.at(static_cast<size_t>(legionType));
    // The initial -1100 keeps a unit from counting as visible at time 0: 0 + 1100 is more than
    // 1000.
    return m_Owner->GetBattle()->GetBattleAccuTime() - last <= m_AttackVisbleInterval;
}

void BattleActorFog::SetAttackVisibleByLegionType(LegionType legionType) {
    m_AttackVisbleTimeArr.at(static_cast<size_t>(legionType)) =
        m_Owner->GetBattle()->GetBattleAccuTime();
}
