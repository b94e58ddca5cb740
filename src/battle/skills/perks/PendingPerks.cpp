/*
 * Defines BattleEffect members with empty bodies: calls change nothing, and those with a result
 * return a default one, leaving the int reference argument of GetReplaceEffectID untouched.
 */
#include "battle/skills/perks/BattleEffect.h"

// BattleEffect.h
void BattleEffect::OnInitBattleEffect() {}
void BattleEffect::AddBattleEffect(std::span<const int32_t>) {}
void BattleEffect::AttachEffectAttr(int) {}
void BattleEffect::TriggerEffect(BattleEffectTrigger, const BattleEffectInput&) {}
BattleEffectOutput BattleEffect::GetEffectAttr(const BattleEffectInput&) {
    return {};
}
bool BattleEffect::GetReplaceEffectID(int, int&) {
    return {};
}
void BattleEffect::ResetState() {}
void BattleEffect::State(StateVisitor&) {}
