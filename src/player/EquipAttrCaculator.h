#pragma once

#include "player/EquipDataMgr.h"

namespace MobaResDBMeta {
enum class SkinType : int32_t;
}

enum class OperAttrType : int32_t { ATTR_ADD = 0, ATTR_REMOVE = 1 };

/// What the things that a player wears and owns do to his attributes. Nothing is worked out anew:
/// whatever comes is added to PlayerAttrDataMgr, and whatever goes is taken from the same parts. A
/// row holds all that its level does, so a rise takes back the old row and adds the new one.
/// Levels below 1 and rows that do not exist do nothing.
class EquipAttrCaculator {
  public:
    /// An effect of gems, relics and collections: a row of ResGemRandomGroupDesc.
    static void OperPlayerEffectAttr(int effectID, OperAttrType operAttrType);
    /// A piece together with its gems.
    static void OperEquipAttr(const EquipData& data, OperAttrType operAttrType);
    static void OnInitEquipAttr(const EquipDataMgr::EquipPage& page);
    static void OnChangeEquipCase(const EquipDataMgr::EquipPage& oldPage,
                                  const EquipDataMgr::EquipPage& newPage);
    /// The server is told the attack.
    static void OnEquipUpgrade(int oldEquipID, int newEquipID);
    static void LoadHalidomAttr(int halidomId, OperAttrType operAttrType);
    static void UpdateHeroSkinAttr(MobaResDBMeta::SkinType skinType, int oldSkinLv, int newSkinLv);
    static void UpdateCollectionLevelAttr(int id, int oldLv, int newLv);
    static void UpdateCollectionStarAttr(int id, int oldStarLv, int newStarLv);
};
