/*
 * Stores what ties a companion to another unit: a pet holds a handle to its owner, a shadow a
 * queue of casts to repeat. SetShadowCallerSkillInfo appends to that queue, and
 * GetShadowCallerSkillInfo reads an entry without removing it, so the reader has to call
 * RemoveShadowCallerSkillInfo when done.
 */
#include "battle/actors/kinds/Companions.h"

#include "base/StateVisitor.h"
#include "battle/actors/BattleActorHiding.h"
#include "battle/actors/kinds/KindRules.h"
#include "battle/skills/casts/SkillDataCopy.h"
#include "battle/skills/damage/SkillEffect.h"

// --- pets ---

void BattleActorPet::State(StateVisitor& visit) const {
    BattleActor::State(visit);
    visit("m_PetOwner", m_PetOwner);
}

void BattleActorPet::OnCreate() {
    BattleActor::OnCreate();
    // The grass helper is tied to this pet and replaced if OnCreate runs again.
    m_ActorGrass = std::make_unique<BattleActorGrass>(this);
}

void BattleActorPet::Clear() {
    BattleActor::Clear();
    m_PetOwner = {};
}

BattleActor* BattleActorPet::GetActorPetOwner() {
    return m_PetOwner.Get();
}

// --- shadows ---

void ShadowCastSkill::State(StateVisitor& visit) const {
    visit("m_SkillBarType", m_SkillBarType);
    visit("m_SkillTargetPos", m_SkillTargetPos);
    visit("m_SkillTargetObjId", m_SkillTargetObjId);
}

void BattleActorShadow::State(StateVisitor& visit) const {
    BattleActor::State(visit);
    visit("m_ShadowCastSkill", m_ShadowCastSkill);
}

void BattleActorShadow::Clear() {
    BattleActor::Clear();
    m_ShadowCastSkill.Clear();
}

BattleActorRevivalType BattleActorShadow::OnDie(BattleActor* pAttacker) {
    const auto revival = BattleActor::OnDie(pAttacker);
    KindRules::ShowDeath(*this, pAttacker);
    return revival;
}

void BattleActorShadow::SetShadowCallerSkillInfo(const SkillEffectInParam& param) {
    // Copies the three values, so the entry does not depend on param afterwards.
    m_ShadowCastSkill.Add(
        {param.skillDataCopy->skillBarType, param.skillTargetPos, param.skillTargetObjID});
}

bool BattleActorShadow::GetShadowCallerSkillInfo(int index, ShadowCastSkill& skill) {
    // On a bad index, skill is left untouched.
    if (index < 0 || index >= m_ShadowCastSkill.Count()) return false;
    skill = m_ShadowCastSkill[index];
    return true;
}
