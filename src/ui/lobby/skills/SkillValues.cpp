/*
 * Turns the table lines of a skill into the label and number shown to the player. The line's type
 * picks both: LabelOf looks up the text, and ValueOf picks the formula that adds the player's
 * attributes. Those are read through PlayerAttributes, built anew for each value, so a redraw
 * picks up changed attributes. Ratios and most amounts are integers in ten-thousandths, scaled
 * down by division that drops the fraction. UISkillConfig separately gives an element its label.
 */
#include "ui/lobby/skills/SkillValues.h"

#include "engine_core/Format.h"
#include "player/PlayerAttrDataMgr.h"
#include "player/PlayerDataMgr.h"
#include "tables/battle/Attributes.h"
#include "tables/battle/SkillTypes.h"
#include "tables/battle/Skills.h"
#include "texts/Skills.h"
#include "ui_framework/texts/TextOf.h"

using namespace MobaResDBMeta;
using enum ResAttrType;
using enum ResSkillAttrType;

namespace {

// The integer that stands for 1.0, or 100 percent: 2500 is a quarter.
constexpr int kFixedPointOne = 10000;

/// Attributes of the player and of one kind of skill. In 64 bits: large attacks are multiplied.
class PlayerAttributes {
  public:
    explicit PlayerAttributes(const ResSkillDescExport& skill)
        : m_Element(skill.chSkillElementType()), m_Kind{skill.chSkillDescType()} {}

    int64_t Get(ResAttrType attr) const { return m_Player.GetAttr(attr); }
    int64_t Get(ResSkillAttrType attr) const { return m_Player.GetAttr(m_Kind, attr); }
    int64_t GetAddBonus(ResSkillAttrType attr) const {
        return m_Player.GetAttr_UpAdd(m_Kind, attr);
    }
    int64_t GetMultiplyBonus(ResSkillAttrType attr) const {
        return m_Player.GetAttr_UpMul(m_Kind, attr);
    }

    // The bonuses are added together, not multiplied with each other. With a bonus of 2000, an
    // element bonus of 1000, attack 500 and ratio 15000: 13000 * 500 / 10000 = 650, then 650 *
    // 15000 / 10000 = 975. Both divisions round down, so changing their order can change the shown
    // number.
    int64_t Damage(int64_t ratio, ResSkillAttrType bonus) const {
        return (Get(bonus) + ElementDamage() + kFixedPointOne) * Get(EN_ATTR_ATK) / kFixedPointOne *
               ratio / kFixedPointOne;
    }
    int64_t CooldownReduction() const {
        return Get(EN_ATTR_CD_REDUCTION) + Get(EN_SKILLATTR_SKILL_KILL_COOLDOWN) +
               ElementCooldown();
    }

  private:
    int64_t ElementDamage() const {
        constexpr struct {
            SkillElementType element;
            ResAttrType bonus;
        } kBonuses[] = {{SkillElementType::EN_SKILLELE_FIRE, EN_ATTR_FIRE_ELE_DAMADD},
                        {SkillElementType::EN_SKILLELE_ICE, EN_ATTR_ICE_ELE_DAMADD},
                        {SkillElementType::EN_SKILLELE_LIGHT, EN_ATTR_LIGHT_ELE_DAMADD},
                        {SkillElementType::EN_SKILLELE_CHAOS, EN_ATTR_CHAOS_ELE_DAMADD},
                        {SkillElementType::EN_SKILLELE_RAY, EN_ATTR_RAY_ELE_DAMADD}};
        // The bonus for all elements counts even for a skill whose element is not in the table; a
        // matching row adds its own on top.
        int64_t sum = Get(EN_ATTR_ALL_ELE_DAMADD);
        for (const auto& [element, bonus] : kBonuses)
            if (element == m_Element) sum += Get(bonus);
        return sum;
    }
    int64_t ElementCooldown() const {
        using enum SkillDescType;
        // Chosen by the kind of skill, not by its element as the damage bonus is. Kinds not named
        // here get 0.
        if (m_Kind == SKILL_DESCATTRTYPE_ICEARROW || m_Kind == SKILL_DESCATTRTYPE_ICE_SPELL)
            return Get(EN_ATTR_ICE_SKILL_CD_REDUCE);
        return m_Kind == SKILL_DESCATTRTYPE_LIGHTNING_WHIRL ? Get(EN_ATTR_ELE_SKILL_CD_REDUCE) : 0;
    }

    const PlayerAttrDataMgr& m_Player = *PlayerDataMgr::GetDataMgr<PlayerAttrDataMgr>();
    int m_Element;
    SkillDescType m_Kind;
};

std::string FormatOneDecimal(int64_t value) {
    return engine::Format("{0:F1}", static_cast<double>(value) / kFixedPointOne);
}

}  // namespace

std::string SkillValues::LabelOf(const ResSkillAttrShowExport& line) {
    // The index is the line's type, so the order must match the cases in ValueOf. Types start at 1
    // and slot 0 only fills the gap. A negative type becomes a huge size_t and fails the range
    // check too.
    constexpr int kLabels[] = {0,
                               Texts::SkillDamage,
                               Texts::SkillPierce,
                               Texts::SkillCooldown,
                               Texts::SkillAreaDamage,
                               Texts::SkillArea,
                               Texts::SkillDuration,
                               Texts::SkillInterval};
    const auto type = static_cast<size_t>(line.chType());
    return type && type < std::size(kLabels) ? TextOf(kLabels[type]) : std::string();
}

std::string SkillValues::ValueOf(const ResSkillDescExport& skill,
                                 const ResSkillAttrShowExport& line) {
    const PlayerAttributes player(skill);
    const int64_t value = line.iParam();
    switch (line.chType()) {
        case 1:
            return std::to_string(player.Damage(value, EN_SKILLATTR_SKILL_DAMAGE_BONUS));
        case 2:
            return std::to_string(
                (value + player.Get(EN_ATTR_PIERCE_ADD) + player.Get(EN_SKILLATTR_PENETRATION)) /
                kFixedPointOne);
        case 3:
            // The reduction is a share of the base: 80000 with a reduction of 2500 loses 20000 and
            // shows as 6.0.
            return FormatOneDecimal(value - player.CooldownReduction() * value / kFixedPointOne);
        case 4:
            return std::to_string(player.Damage(value, EN_SKILLATTR_SKILL_BULLET_EXPLOSIVE_DAMAGE));
        case 5: {
            constexpr auto kRadius = EN_SKILLATTR_SKILL_BULLET_EXPLOSION_RADIUS;
            // The flat bonus goes in before the percentage, so it is enlarged too: (20000 + 5000)
            // * 12000 / 10000 / 10000 = 3.
            return std::to_string((value + player.GetAddBonus(kRadius)) *
                                  (player.GetMultiplyBonus(kRadius) + kFixedPointOne) /
                                  kFixedPointOne / kFixedPointOne);
        }
        case 6: {
            const int64_t durationBonus = player.Get(EN_SKILLATTR_SKILL_SKILL_DURATION);
            return std::to_string((value + durationBonus * value / kFixedPointOne + durationBonus) /
                                  kFixedPointOne);
        }
        case 7:
            return FormatOneDecimal(value);
        default:
            return {};
    }
}

std::string UISkillConfig::GetSkillTag(SkillElementType element) {
    switch (element) {
        case SkillElementType::EN_SKILLELE_FIRE:
            return TextOf(Texts::TagFire);
        case SkillElementType::EN_SKILLELE_ICE:
            return TextOf(Texts::TagIce);
        case SkillElementType::EN_SKILLELE_LIGHT:
            return TextOf(Texts::TagLight);
        case SkillElementType::EN_SKILLELE_CHAOS:
            return TextOf(Texts::TagDark);
        case SkillElementType::EN_SKILLELE_RAY:
            return TextOf(Texts::TagShock);
        default:
            return {};
    }
}
