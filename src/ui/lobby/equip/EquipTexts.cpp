/*
 * Turns gear types, attributes, qualities and gem effects into text for the player. Names come
 * from text IDs or a keyword table, values are scaled from whole numbers according to their
 * attribute, and effects fill a description from a table row. The functions share no state and can
 * be called in any order.
 */
#include "ui/lobby/equip/EquipTexts.h"

#include "engine_core/Format.h"
#include "tables/RowOf.h"
#include "tables/battle/Attributes.h"
#include "tables/growth/Equipment.h"
#include "tables/growth/Gems.h"
#include "tables/growth/GenKeywordStr.h"
#include "texts/Equipment.h"
#include "texts/Items.h"
#include "ui_framework/texts/TextOf.h"

using namespace MobaResDBMeta;
using enum ResAttrType;

namespace {

// Rounds to one decimal place and drops a zero there: 12.5 stays "12.5", while 12.0 becomes "12".
std::string Decimal(double value) {
    std::string text = engine::Format("{0:F1}", value);
    if (text.ends_with(".0")) text.resize(text.size() - 2);
    return text;
}

}  // namespace

std::string EquipTexts::NameOf(EquipType type) {
    // The IDs from Texts::Hood on must follow the order of EquipType without gaps.
    return TextOf(Texts::Hood + static_cast<int>(type));
}

std::string EquipTexts::NameOf(ResAttrType attribute) {
    switch (attribute) {
        case EN_ATTR_MAX_HP:
            return TextOf(Texts::AttrHealth);
        case EN_ATTR_ATK:
            return TextOf(Texts::AttrAttack);
        case EN_ATTR_ARMOR:
        case EN_ATTR_ENEMY_DAMAGE_ADD:
            return TextOf(Texts::AttrLessDamage);
        case EN_ATTR_CD_REDUCTION:
            return TextOf(Texts::AttrCooldown);
        case EN_ATTR_CRI_RATE:
            return TextOf(Texts::AttrCritical);
        case EN_ATTR_CRI_DAM_RATE:
            return TextOf(Texts::AttrCriticalDamage);
        default:
            // The enum value is the index, so it must lie inside the array.
            return std::string(GenKeywordStr::ResAttrTypeStr[static_cast<int>(attribute)]);
    }
}

std::string EquipTexts::ValueOf(ResAttrType attribute, int value) {
    switch (attribute) {
        case EN_ATTR_ARMOR:
            // 25000 gives "2.5".
            return Decimal(value / 10000.0);  // subtracted from the damage of a hit
        case EN_ATTR_ENEMY_DAMAGE_ADD:        // described to players as a reduction
            // A stored -1500 gives "15%".
            return Decimal(-value / 100.0) + "%";
        case EN_ATTR_CD_REDUCTION:
        case EN_ATTR_CRI_RATE:
        case EN_ATTR_CRI_DAM_RATE:
            // 1250 gives "12.5%".
            return Decimal(value / 100.0) + "%";
        default:
            return std::to_string(value);
    }
}

std::string EquipTexts::NameOf(CommonQualityType quality) {
    return TextOf(Texts::FirstQuality + static_cast<int>(quality));
}

std::string EquipTexts::EffectOf(int effectID) {
    const auto* row = RowOf<ResGemRandomGroupDescExport>(effectID);
    if (!row) return {};
    // The row must hold three parameters, which the format numbers from 0 to 2.
    return engine::Format(row->GetDesc(), row->GetDescParam(0)->GetValue(),
                          row->GetDescParam(1)->GetValue(), row->GetDescParam(2)->GetValue());
}
