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

/// One of three equipment sets. They share the gear and its levels, but each has its own gems,
/// relic and coat.
enum class EquipCaseType : int32_t {
    EquipCaseType_One = 0,
    EquipCaseType_Two = 1,
    EquipCaseType_Thr = 2,
    EquipCaseType_None = 3
};

/// One gem that the player owns.
struct GemData {
    int gemID = -1;                        // row of ResGemDesc
    int gemObjId = 0;                      // distinguishes gems of the same kind
    MobaResDBMeta::EquipType equipType{};  // the piece of gear that this gem fits
    MobaResDBMeta::CommonQualityType gemQualityType{};
    int effectID = 0;  // row of ResGemRandomGroupDesc
    bool bLock = false;
    std::array<int, 3> slotIndexArr{-1, -1, -1};  // slot in each set; -1 when not worn
    bool bNew = false;                            // received since the login
    bool bRank = false;                           // belongs to another player, shown in a ranking

    bool IsSocketedIn(EquipCaseType caseType) const {
        return slotIndexArr[static_cast<size_t>(caseType)] >= 0;
    }
    bool IsSocketedInAny() const {
        return std::ranges::any_of(slotIndexArr, [](int slot) { return slot >= 0; });
    }
};

/// A piece of gear as worn in one of the sets.
struct EquipData {
    int equipID = 0;  // row of ResEquipDesc, which also gives the level; 0 = no piece yet
    EquipCaseType caseType{};
    MobaResDBMeta::EquipType equipType{};
    std::array<std::shared_ptr<GemData>, 6> mosaicGemArr{};  // by slot; null = empty
    bool bRank = false;  // belongs to another player, shown in a ranking
};

/// Identical gems, which lists show in one cell.
struct GemCellData {
    int gemID = 0;
    int effectID = 0;
    std::vector<std::shared_ptr<GemData>> gamDataList;
};
