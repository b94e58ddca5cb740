#pragma once

#include <string>

class ResGemRandomGroupDescExport;

namespace MobaResDBMeta {
enum class CommonQualityType : int32_t;
enum class EquipType : int32_t;
enum class ResAttrType : int32_t;
}  // namespace MobaResDBMeta

/// Names of gear, gems and their effects, in the player's language.
class EquipTexts {
  public:
    /// EQUIPTYPE_MAX: all pieces.
    static std::string NameOf(MobaResDBMeta::EquipType type);
    static std::string NameOf(MobaResDBMeta::ResAttrType attribute);
    /// Formats a value for players: armour as a decimal number; less damage, cooldown reduction and
    /// critical hits as percentages; all others unchanged.
    static std::string ValueOf(MobaResDBMeta::ResAttrType attribute, int value);
    static std::string NameOf(MobaResDBMeta::CommonQualityType quality);
    /// Describes a row of ResGemRandomGroupDesc; empty if it does not exist.
    static std::string EffectOf(int effectID);
};
