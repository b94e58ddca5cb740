#pragma once

#include "player/EquipDataMgr.h"

namespace MobaResDBMeta {
enum class SkinType : int32_t;
}

enum class OperAttrType : int32_t { ATTR_ADD = 0, ATTR_REMOVE = 1 };

/// Applies the player's equipment and possessions to the attributes in PlayerAttrDataMgr.
/// Attributes are updated incrementally: a new item adds its values, a removed one subtracts the
/// same values. A table row holds the total for its level, so an upgrade removes the old row and
/// adds the new one. Levels below 1 and missing rows have no effect.
class EquipAttrCaculator {
  public:
    /// `effectID`: the effect of a gem, relic or find, a row of ResGemRandomGroupDesc.
    static void OperPlayerEffectAttr(int effectID, OperAttrType operAttrType);
    /// A piece of gear including its gems.
    static void OperEquipAttr(const EquipData& data, OperAttrType operAttrType);
    static void OnInitEquipAttr(const EquipDataMgr::EquipPage& page);
    static void OnChangeEquipCase(const EquipDataMgr::EquipPage& oldPage,
                                  const EquipDataMgr::EquipPage& newPage);
    /// Also reports the new attack to the server.
    static void OnEquipUpgrade(int oldEquipID, int newEquipID);
    static void LoadHalidomAttr(int halidomId, OperAttrType operAttrType);
    static void UpdateHeroSkinAttr(MobaResDBMeta::SkinType skinType, int oldSkinLv, int newSkinLv);
    static void UpdateCollectionLevelAttr(int id, int oldLv, int newLv);
    static void UpdateCollectionStarAttr(int id, int oldStarLv, int newStarLv);
};
