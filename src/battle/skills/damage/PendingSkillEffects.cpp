/*
 * Returns a value-initialized handler and zero, whatever the arguments are.
 */
#include "battle/skills/damage/SkillEffect.h"

// SkillEffect.h
SkillEffect::Skill_Effect_Fun SkillEffect::Handler(SkillEffectType) {
    return {};
}
int64_t SkillEffect::SkillEffectCalSkillDmg(const SkillEffectInParam&) {
    return {};
}
