/*
 * Ends the life of summoned units and links them to their caller. Init records the caller, kind
 * and life time, OnEnterBattle starts the clock, and OnFixedUpdate kills the unit when its time is
 * up or, if its row says so, when its caller is dead. OnDie then reports to the caller.
 */
#include "battle/actors/BattleActorSummonedAttr.h"

#include "base/StateVisitor.h"
#include "battle/actors/BattleActor.h"
#include "battle/actors/BattleActorResData.h"
#include "battle/core/Battle.h"
#include "tables/battle/Monsters.h"

using enum BattleActorSummonedType;

void BattleActorSummonedAttr::State(StateVisitor& visit) const {
    visit("m_ActorSummonedType", m_ActorSummonedType);
    visit("m_SpawnTime", m_SpawnTime);
    visit("m_LifeTime", m_LifeTime);
    visit("m_bUniqueGroup", m_bUniqueGroup);
    visit("m_CallSkillGroupID", m_CallSkillGroupID);
    visit("m_CallerActor", m_CallerActor);
    visit("m_HasCaller", m_HasCaller);
}

void BattleActorSummonedAttr::Init(const ResActorCommonData& commonData, BattleActor* caller) {
    m_CallerActor = caller;
    // Remembers that there was a caller, so a handle that later gives null can be told apart from
    // a unit that never had one.
    m_HasCaller = caller != nullptr;
    m_ActorSummonedType = commonData.summonedType;
    m_LifeTime = commonData.summonedLifeTime;
    // IsSummoned reads the type set above, so this has to come after it.
    m_Owner->SetNeedsUpdate(ActorUpdate::SUMMONED, IsSummoned());
}

void BattleActorSummonedAttr::Clear() {
    m_CallerActor = {};
    m_HasCaller = false;
    m_ActorSummonedType = BATTLEACTORSUMMONEDTYPE_NONE;
    m_SpawnTime = m_LifeTime = 0;
    m_bUniqueGroup = false;
    m_CallSkillGroupID = -1;
    m_Owner->SetNeedsUpdate(ActorUpdate::SUMMONED, false);
}

void BattleActorSummonedAttr::OnEnterBattle() {
    m_SpawnTime = m_Owner->GetBattle()->GetBattleAccuTime();
}

void BattleActorSummonedAttr::OnFixedUpdate() {
    // Nothing expires inside a carrier, but the clock runs on, so an overdue unit dies at its
    // first update after landing.
    if (m_Owner->IsInCarrier() || !m_Owner->IsALive()) return;
    const BattleActor* caller = GetCallerActor();
    const bool isCallerDead = m_HasCaller && !(caller && caller->IsALive());
    const bool diesWithCaller = m_Owner->GetActorResData()->GetBeDeadAlongSummoner();
    // A negative life time means no limit. Spawned at 12000 with 5000 to live, a unit has 1 left
    // at 16999 and dies at 17000.
    if ((diesWithCaller && isCallerDead) || (m_LifeTime >= 0 && GetRemainTime() < 1))
        m_Owner->OnDie(nullptr);
}

void BattleActorSummonedAttr::OnDie() {
    BattleActor* caller = GetCallerActor();
    // The caller may already be gone, in which case nobody is told.
    if (IsSummoned() && caller) caller->OnCallSummmonActorDead(m_Owner);
}

int BattleActorSummonedAttr::GetRemainTime() const {
    return m_LifeTime + m_SpawnTime - m_Owner->GetBattle()->GetBattleAccuTime();
}

bool BattleActorSummonedAttr::IsSummoned() const {
    return m_ActorSummonedType != BATTLEACTORSUMMONEDTYPE_NONE;
}
bool BattleActorSummonedAttr::IsCreaturesSummoned() const {
    return m_ActorSummonedType == BATTLEACTORSUMMONEDTYPE_CREATURES;
}
bool BattleActorSummonedAttr::IsStillSummoned() const {
    return m_ActorSummonedType == BATTLEACTORSUMMONEDTYPE_STILL;
}
bool BattleActorSummonedAttr::IsCharmSummoned() const {
    return m_ActorSummonedType == BATTLEACTORSUMMONEDTYPE_CHARM;
}

BattleActor* BattleActorSummonedAttr::GetCallerActor() const {
    return m_CallerActor.Get();
}
