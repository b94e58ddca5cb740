/*
 * Creates the helper parts of a unit and passes battle events on to them. The constructor decides
 * once, by whether the owner is a hero, which parts exist; they then live as long as this object.
 * Clear resets the hero parts but does not delete them, so the same objects serve again
 * afterwards.
 */
#include "battle/actors/BattleActorAuxSystem.h"

#include "base/StateVisitor.h"
#include "battle/actors/BattleActor.h"
#include "battle/actors/orders/BattleActorEventMgr.h"
#include "battle/actors/teams/BattleActorUpgradeConfiguration.h"
#include "battle/actors/teams/BattleTeam.h"
#include "battle/skills/casts/BattleActorSkillMgr.h"

BattleActorAuxSystem::BattleActorAuxSystem(BattleActor* owner)
    : m_Owner(owner), m_BattleActorAuxEventSystem(std::make_unique<BattleActorEventAuxSystem>()) {
    if (!owner->IsHero()) return;
    m_BattleActorSkillSystem = std::make_unique<BattleActorSkillSystem>();
    m_BattleActorSkillSystem->OnCreate(owner);
    owner->SetNeedsUpdate(ActorUpdate::SKILL_POINTS, true);
    m_BattleActorUpgradeConfiguration = std::make_unique<BattleActorUpgradeConfiguration>();
    m_BattleActorUpgradeConfiguration->OnCreate(owner);
}

// Defaulted here because the header only declares the held types, and unique_ptr needs them
// complete to delete them.
BattleActorAuxSystem::~BattleActorAuxSystem() = default;

void BattleActorAuxSystem::State(StateVisitor& visit) const {
    visit("m_BattleActorSkillSystem", m_BattleActorSkillSystem);
    visit("m_BattleActorUpgradeConfiguration", m_BattleActorUpgradeConfiguration);
}

void BattleActorAuxSystem::Init() {
    if (m_BattleActorUpgradeConfiguration) m_BattleActorUpgradeConfiguration->OnInit();
}

void BattleActorAuxSystem::Clear() {
    if (m_BattleActorUpgradeConfiguration) m_BattleActorUpgradeConfiguration->Clear();
    if (m_BattleActorSkillSystem) m_BattleActorSkillSystem->Clear();
}

// The owner must be a hero, since no other unit has a skill system.
void BattleActorAuxSystem::OnFixedUpdate(int escapeTime) {
    m_BattleActorSkillSystem->OnFixedUpdate(escapeTime);
}

void BattleActorAuxSystem::OnEnterBattle() {
    if (m_BattleActorUpgradeConfiguration) m_BattleActorUpgradeConfiguration->OnEnterBattle();
}

/// Offers are drawn at random, so all devices must do it for every team with a human player.
void BattleActorAuxSystem::OnBattleActorLevelUp() {
    if (m_BattleActorSkillSystem) m_BattleActorSkillSystem->OnLevelUp();
    // The skill system hears of each level a hero gains, but the upgrades only when its team
    // passes IsPlayer.
    if (m_BattleActorUpgradeConfiguration && m_Owner->GetBattleTeam()->IsPlayer())
        m_BattleActorUpgradeConfiguration->OnLevelUp();
}
