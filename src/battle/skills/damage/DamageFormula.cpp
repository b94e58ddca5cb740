/*
 * Calculates the damage of one hit from the attributes of both units, their perks and the settings
 * of the phase. GetDamage() sums the bonuses to the attack, multiplies them with the base damage
 * and the skill's coefficient, subtracts armour, applies a critical hit, and then adds the
 * coefficient from DamageCoef. Trajectory rate, resistance and vulnerability follow, each working
 * on the result of the step before, so their order affects rounding and the outcome. The hit must
 * already say whether it is critical, because this code only reads isCri. IsImmune() and
 * GetCriRate() share the element table with the formula but are separate queries.
 */
#include "battle/skills/damage/DamageFormula.h"

#include "base/MathUtils.h"
#include "base/RandomMgr.h"
#include "battle/actors/BattleActor.h"
#include "battle/actors/attributes/BattleActorAttrMgr.h"
#include "battle/core/Battle.h"
#include "battle/skills/buffs/ActorBuffMgr.h"
#include "battle/skills/casts/SkillDataCopy.h"
#include "battle/skills/damage/ActorHealth.h"
#include "battle/skills/damage/DamageCalculator.h"
#include "battle/skills/damage/DamageCoef.h"
#include "battle/skills/damage/DamageTypes.h"
#include "battle/skills/damage/Hit.h"
#include "battle/skills/perks/BattleEffect.h"
#include "tables/battle/Attributes.h"
#include "tables/battle/BattleTypes.h"
#include "tables/battle/Buffs.h"
#include "tables/battle/Monsters.h"
#include "tables/battle/SkillPhases.h"
#include "tables/battle/SkillTypes.h"
#include "tables/battle/Skills.h"

namespace {

using enum ResAttrType;
using enum ResSkillAttrType;
using enum SkillElementType;
using enum BattleEffectType;

/// The attributes of an element; EN_ATTR_MIN for none.
struct Element {
    ResAttrType immunity = EN_ATTR_MIN;
    ResAttrType damageAdd = EN_ATTR_MIN;
    ResAttrType resistance = EN_ATTR_MIN;
    ResAttrType criRate = EN_ATTR_MIN;
    ResAttrType criDamage = EN_ATTR_MIN;
};

// The initialisers are positional and must follow the order of the fields in Element. An element
// without its own critical rate has EN_ATTR_MIN in the fourth place, which AttrOrZero() turns into
// 0. Phases of other elements get no elemental attributes at all.
Element GetElement(const ResSkillPhaseDescExport& phase) {
    switch (static_cast<SkillElementType>(phase.GetSkillElementType())) {
        case EN_SKILLELE_FIRE:
            return {EN_ATTR_IMM_FIRE_DAMAGE, EN_ATTR_FIRE_ELE_DAMADD, EN_ATTR_FIRE_ELE_RES,
                    EN_ATTR_FIRE_SKILL_CRI_ODDS, EN_ATTR_FIRE_SKILL_CRI_DAMAGE};
        case EN_SKILLELE_ICE:
            return {EN_ATTR_IMM_ICE_DAMAGE, EN_ATTR_ICE_ELE_DAMADD, EN_ATTR_ICE_ELE_RES,
                    EN_ATTR_MIN, EN_ATTR_ICE_DAM_ADD};
        case EN_SKILLELE_LIGHT:
            return {EN_ATTR_IMM_LIGHT_DAMAGE, EN_ATTR_LIGHT_ELE_DAMADD, EN_ATTR_LIGHT_ELE_RES,
                    EN_ATTR_LIGHT_SKILL_CRI_ODDS, EN_ATTR_LIGHT_DAM_ADD};
        case EN_SKILLELE_CHAOS:
            return {EN_ATTR_IMM_DARK_DAMAGE, EN_ATTR_CHAOS_ELE_DAMADD, EN_ATTR_CHAOS_ELE_RES,
                    EN_ATTR_MIN, EN_ATTR_DARK_DAM_ADD};
        case EN_SKILLELE_RAY:
            return {EN_ATTR_IMM_THUNDER_DAMAGE, EN_ATTR_RAY_ELE_DAMADD, EN_ATTR_RAY_ELE_RES,
                    EN_ATTR_MIN, EN_ATTR_ELECT_DAM_ADD};
        default:
            return {};
    }
}

int AttrOrZero(const BattleActor* actor, ResAttrType type) {
    return type == EN_ATTR_MIN ? 0 : GetActorAttr(actor, type);
}

BattleEffectOutput QueryPerks(BattleEffectType type, const Hit& hit) {
    return BattleEffect::GetEffectAttr(
        {.battleEffectType = type, .attacker = hit.attacker, .hitActor = hit.behiter});
}

int PerkDamageAdd(const Hit& hit) {
    static constexpr BattleEffectType kAdding[] = {
        BATLE_EFFECT_WAVE_ADD,
        BATLE_EFFECT_HIGHTHP_MONSTER_DAMAGE_ADD,
        BATLE_EFFECT_BASEDISMONSTER_DAMAGE,
        BATLE_EFFECT_BASELESSHP_EXTDAMAGE,
        BATLE_EFFECT_LEARNSKILL_DAMAGE_ADD,
        BATLE_EFFECT_DAMAGEADDRANDOM_EFFECT,
    };
    int add = 0;
    BattleEffectInput query{.attacker = hit.attacker, .hitActor = hit.behiter};
    // The perks add up, and one query object serves them all, with only its type changing.
    for (const BattleEffectType type : kAdding) {
        query.battleEffectType = type;
        add += BattleEffect::GetEffectAttr(query).value;
    }
    return add;
}

/// Returns the bonus against victims that are stunned, burning, paralysed or frozen.
int ControlDamageAdd(const Hit& hit, SkillDescType label) {
    using enum BuffPropertySubType;
    static constexpr struct {
        BuffPropertySubType subType;
        ResSkillAttrType add;
    } kBonuses[] = {{BUFFPROPERTYSUBTYPE_SWIM, EN_SKILLATTR_SKILL_VERTIGO_ATTR},
                    {BUFFPROPERTYSUBTYPE_BURN, EN_SKILLATTR_SKILL_BURN_ATTR},
                    {BUFFPROPERTYSUBTYPE_PALSY, EN_SKILLATTR_SKILL_PALSY_ATTR},
                    {BUFFPROPERTYSUBTYPE_FREEZE, EN_SKILLATTR_SKILL_FREEZE_ATTR}};
    int add = 0;
    // Different conditions stack, so a victim that is both stunned and burning gives both bonuses.
    // Several buffs of the same subtype count once.
    for (const auto& bonus : kBonuses)
        if (hit.behiter->GetBuffMgr()->IsHaveBuffBySubType(bonus.subType))
            add += hit.attacker->GetActorAttrMgr()->GetAttr(label, bonus.add);
    return add;
}

int VictimDamageAdd(const Hit& hit) {
    const auto level = static_cast<MonsterLevel>(hit.behiter->GetMonsterLevel());
    // This one belongs to the victim and raises the damage from whoever attacks it, while the
    // elite and boss bonuses below belong to the attacker.
    int add = GetActorAttr(hit.behiter, EN_ATTR_ENEMY_DAMAGE_ADD);
    if (level == MonsterLevel::ELITE) add += GetActorAttr(hit.attacker, EN_ATTR_ELITE_ADDDAM);
    if (level == MonsterLevel::BOSS) add += GetActorAttr(hit.attacker, EN_ATTR_PRINCES_ADDDAM);
    return add;
}

/// Returns the sum of all bonuses to the attack, in 1/10000.
int GetAttackBonus(const Hit& hit) {
    const auto label = static_cast<SkillDescType>(hit.phase->GetSkillLabelType());
    const auto property = static_cast<ResSkillAttrType>(hit.phase->GetSkillPropertyType());
    const Element element = GetElement(*hit.phase);
    // All bonuses go into one sum and do not multiply each other: 2000 and 1000 make 130 % of the
    // attack, not 120 % of 110 %.
    int add = hit.attacker->GetActorAttrMgr()->GetAttr(label, property);
    // Elemental bonuses count only for attackers of this legion. The elemental critical damage
    // further down has no such condition.
    if (hit.attacker->GetLegionType() == LegionType::LEGION_JUSTICE)
        add += GetActorAttr(hit.attacker, EN_ATTR_ALL_ELE_DAMADD) +
               AttrOrZero(hit.attacker, element.damageAdd);
    add += PerkDamageAdd(hit);
    add += ControlDamageAdd(hit, label);
    add += VictimDamageAdd(hit);
    // Joins the sum of bonuses, whereas GetDamage() multiplies by the general critical damage
    // separately.
    if (hit.isCri) add += AttrOrZero(hit.attacker, element.criDamage);
    if (property == EN_SKILLATTR_SKILL_BULLET_EXPLOSIVE_DAMAGE ||
        property == EN_SKILLATTR_SKILL_SCATTER_BULLET_EXPLOSIVE_DAMAGE)
        add += GetActorAttr(hit.attacker, EN_ATTR_DAMAGE_EXPLOSION_ADD);
    return add;
}

int AddCoefficient(int damage, const Hit& hit, const DamageCalcInputParam& input,
                   const ResSkillEffectExport& effect) {
    // Needs no initial value, since DoEffect() sets it before anything else.
    ResDataOperate mode;
    const int value = DamageCoef::DoEffect(hit.attacker, hit.behiter, input, effect, mode);
    // Comes before the check for small values because a flat coefficient may be negative and lower
    // the damage.
    if (mode == ResDataOperate::ResDataOperate_INT) return damage + value;
    // For the modes that scale, 0 means that the coefficient does not apply, not that the damage
    // is 0.
    if (value < 1) return damage;
    // Here the value is the whole share: 12000 turns 500 into 600. In the next mode it is only the
    // extra part, so 2000 gives the same 600.
    if (mode == ResDataOperate::ResDataOperate_10K) return MathUtils::Mul(damage, value);
    if (mode == ResDataOperate::ResDataOperate_10K_Add)
        return damage + MathUtils::Mul(damage, value);
    return damage;
}

/// Dark skills have a chance to ignore the victim's resistance.
bool IsResisted(const Hit& hit) {
    if (hit.skill->GetSkillElementType() != EN_SKILLELE_CHAOS) return true;
    const int odds = GetActorAttr(hit.attacker, EN_ATTR_DRAKSKILL_IGONRE_RES_ODDS);
    // Draws a random number only for dark skills whose attacker has odds of at least 1; the order
    // of the conditions ensures this. With odds of 3000, a draw of 3000 ignores the resistance and
    // 3001 does not.
    return odds < 1 || hit.attacker->GetBattle()->GetRandomMger()->RandomInt(0, 10000) > odds;
}

int GetResistance(const Hit& hit) {
    const int resistance = AttrOrZero(hit.behiter, GetElement(*hit.phase).resistance) +
                           GetActorAttr(hit.behiter, EN_ATTR_ALL_ELE_RES);
    // A negative resistance is a weakness: GetDamage() subtracts it, so -2000 turns 500 damage
    // into 600. The perk that ignores resistance must not cancel that, so it is not asked.
    if (resistance <= 0) return resistance;
    return QueryPerks(BATLE_EFFECT_IGNORE_DAMAGE_REDUCE, hit).ignoreReduce ? 0 : resistance;
}

}  // namespace

int DamageFormula::GetDamage(const Hit& hit, const DamageCalcInputParam& input,
                             const ResSkillEffectExport& effect) {
    const int add = GetAttackBonus(hit);
    const int base = GetDamageAdd(*hit.phase, effect, hit.attacker, hit.behiter);
    // Buffs can apply a phase without a skill.
    const ResSkillDescExport* skill = hit.skill->GetResSkillDesc();
    // Without a skill, 10000 leaves the base as it is. Otherwise both ratios multiply: 15000 and
    // 8000 give 12000.
    const int coefficient = MathUtils::Mul(skill ? skill->GetDamageCoefficient() : 10000, base);

    // Stays 10000 times too large until the division below, which keeps fractions through the next
    // steps, and needs 64 bits for that. An attack of 1000 with bonuses of 2000 and a coefficient
    // of 15000 gives 18000000, which stands for 1800.
    int64_t attack = int64_t{input.skillDmg} * (add + 10000) * coefficient / 10000;
    attack -= GetActorAttr(hit.behiter, EN_ATTR_ARMOR);
    // Follows the subtraction of armour, so a critical hit enlarges only what armour has left. A
    // rate of 5000 turns 1800 into 2700.
    if (hit.isCri)
        attack = attack * (GetActorAttr(hit.attacker, EN_ATTR_CRI_DAM_RATE) + 10000) / 10000;
    int damage = AddCoefficient(static_cast<int>(attack / 10000), hit, input, effect);

    // May draw a random number, so it keeps its place in the sequence even though the result is
    // used only further down.
    const bool isResisted = IsResisted(hit);
    if (hit.phase->chIsTrajectoryDamage() == 1) {
        // The rates of both units are added before they are applied, so a negative rate on one
        // side can offset the other.
        const int rate = GetActorAttr(hit.behiter, EN_ATTR_TRAJECTORY_DAMAGE_ADD) +
                         GetActorAttr(hit.attacker, EN_ATTR_TRAJECTORY_DAMAGE_ADD);
        damage += MathUtils::Mul(rate, damage);
    }
    if (isResisted) damage -= MathUtils::Mul(GetResistance(hit), damage);
    // Works on what resistance has left: 1000 damage with a resistance of 2000 is 800, and a rate
    // of 1000 then makes it 880.
    damage += MathUtils::Mul(GetActorAttr(hit.behiter, EN_ATTR_EASY_HURT_RADIO), damage);
    // Armour, a negative flat coefficient or high resistance can push the result below 0.
    return MathUtils::Max(damage, 0);
}

int DamageFormula::GetDamageAdd(const ResSkillPhaseDescExport& phase,
                                const ResSkillEffectExport& effect, BattleActor* attacker,
                                BattleActor* behiter) {
    const int changed = BattleEffect::GetEffectAttr(
                            {.battleEffectType = SKILLDESCTYPE_CHANGE_SKILL_PHASE_EFFECT_PARAM,
                             .attacker = attacker,
                             .hitActor = behiter,
                             .resSkillPhaseDescExport = &phase,
                             .resEffectExport = &effect})
                            .value;
    // A perk replaces the value from the table instead of adding to it. Its 0 means no change, so
    // a perk cannot set the base to 0.
    return changed != 0 ? changed : effect.iDamageAdd();
}

bool DamageFormula::IsImmune(const ResSkillPhaseDescExport& phase, const BattleActor* behiter) {
    // Immunity is a switch: any value from 1 on blocks the hit completely. Ground damage is
    // checked independently of the element, so either immunity is enough.
    return AttrOrZero(behiter, GetElement(phase).immunity) >= 1 ||
           (phase.chIsGroundDamage() == 1 && GetActorAttr(behiter, EN_ATTR_IMM_GROUND_DAMAGE) >= 1);
}

int DamageFormula::GetCriRate(const ResSkillPhaseDescExport& phase, const BattleActor* attacker) {
    return GetActorAttr(attacker, EN_ATTR_CRI_RATE) +
           AttrOrZero(attacker, GetElement(phase).criRate);
}
