#pragma once

#include <algorithm>
#include <array>
#include <cstdint>
#include <memory>
#include <vector>

namespace MobaResDBMeta {
enum class CommonQualityType : int32_t;
enum class EquipType : int32_t;
}  // namespace MobaResDBMeta

/// A set. The three share the pieces and their levels; gems, relic and coat belong to one of them.
enum class EquipCaseType : int32_t {
    EquipCaseType_One = 0,
    EquipCaseType_Two = 1,
    EquipCaseType_Thr = 2,
    EquipCaseType_None = 3
};

/// One gem that the player owns.
struct GemData {
    int gemID = -1;                        // row of ResGemDesc
    int gemObjId = 0;                      // tells it apart from others of its kind
    MobaResDBMeta::EquipType equipType{};  // the piece that it fits
    MobaResDBMeta::CommonQualityType gemQualityType{};
    int effectID = 0;  // row of ResGemRandomGroupDesc
    bool bLock = false;
    std::array<int, 3> slotIndexArr{-1, -1, -1};  // where it sits in each set; -1 = nowhere
    bool bNew = false;                            // has come since the login
    bool bRank = false;                           // belongs to another player, whom a ranking shows

    bool IsSetIn(EquipCaseType caseType) const {
        return slotIndexArr[static_cast<size_t>(caseType)] >= 0;
    }
    bool IsSetInAny() const {
        return std::ranges::any_of(slotIndexArr, [](int slot) { return slot >= 0; });
    }
};

/// A piece of equipment, as one of the sets wears it.
struct EquipData {
    int equipID = 0;  // row of ResEquipDesc, and with it the level; 0 = none yet
    EquipCaseType caseType{};
    MobaResDBMeta::EquipType equipType{};
    std::array<std::shared_ptr<GemData>, 6> mosaicGemArr{};  // by slot; none = free
    bool bRank = false;  // belongs to another player, whom a ranking shows
};

/// Equal gems, which lists show in one cell.
struct GemCellData {
    int gemID = 0;
    int effectID = 0;
    std::vector<std::shared_ptr<GemData>> gamDataList;
};
