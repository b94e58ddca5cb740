#pragma once

#include <string>

class ResGemRandomGroupDescExport;

namespace MobaResDBMeta {
enum class CommonQualityType : int32_t;
enum class EquipType : int32_t;
enum class ResAttrType : int32_t;
}  // namespace MobaResDBMeta

/// What pieces, gems and their effects are called, in the player's language.
class EquipTexts {
  public:
    /// EQUIPTYPE_MAX: all of them.
    static std::string NameOf(MobaResDBMeta::EquipType type);
    static std::string NameOf(MobaResDBMeta::ResAttrType attribute);
    /// As a player reads it: per cent where the game counts in 1/10000.
    static std::string ValueOf(MobaResDBMeta::ResAttrType attribute, int value);
    static std::string NameOf(MobaResDBMeta::CommonQualityType quality);
    /// Of a row of ResGemRandomGroupDesc; empty when there is none.
    static std::string EffectOf(int effectID);
};
