/*
 * Translates equipment, gems, relics, hero skins and finds into changes of the player's
 * attributes. No state is kept here: the table rows of a source are looked up and their values
 * added to or subtracted from PlayerAttrDataMgr. Gems, relics and the stars of finds share the
 * path through OperPlayerEffectAttr. Callers have to remove exactly what they added before, with
 * the same ids and levels, or a remainder stays in the totals.
 */
#include "player/EquipAttrCaculator.h"

#include "player/PlayerAttrDataMgr.h"
#include "player/PlayerDataMgr.h"
#include "tables/RowOf.h"
#include "tables/battle/Attributes.h"
#include "tables/growth/Collections.h"
#include "tables/growth/Equipment.h"
#include "tables/growth/Gems.h"
#include "tables/growth/HeroSkins.h"
#include "tables/growth/Relics.h"

using namespace MobaResDBMeta;
using enum ATTRADDTYPE;
using enum OperAttrType;

namespace {

PlayerAttrDataMgr& Attributes() {
    return *PlayerDataMgr::GetDataMgr<PlayerAttrDataMgr>();
}

void ChangeAttr(int attr, int value, ATTRADDTYPE part, OperAttrType oper) {
    // An attribute of 0 or less, or from EN_ATTR_MAX up, is skipped. Removal adds the negated
    // value to the same part: 50 goes in as 50 and comes out as -50.
    if (attr <= 0 || attr >= static_cast<int>(ResAttrType::EN_ATTR_MAX)) return;
    Attributes().AttrOpeAdd(ResAttrType{attr}, oper == ATTR_ADD ? value : -value, part);
}

void ChangeSkills(const GemAttrExport& attr, OperAttrType oper) {
    // For skills, the two parameters select a SkillDescType and a ResSkillAttrType; for other
    // targets, the first parameter is the attribute itself.
    const auto kind = SkillDescType{attr.GetAttrTypeParam(0)};
    const auto type = ResSkillAttrType{attr.GetAttrTypeParam(1)};
    const int sign = oper == ATTR_ADD ? 1 : -1;
    Attributes().AttrOpeAdd(kind, type, sign * attr.iAttrValue(), ATTRADD_UPADD);
    Attributes().AttrOpeAdd(kind, type, sign * attr.iAttrPercent(), ATTRADD_UPADDMUL);
}

void ChangeEquip(int equipID, OperAttrType oper) {
    if (const auto* piece = RowOf<ResEquipDescExport>(equipID))
        ChangeAttr(piece->chEquipAttrType(), piece->iEquipAttrValue(), ATTRADD_BASE, oper);
}

void ChangeSkin(SkinType type, int level, OperAttrType oper) {
    const auto* row = RowOf<ResSystemHeroSkinUpLvDescExport>(static_cast<int>(type), level);
    // `row &&` in the condition covers a level without a row. Entries with a value of 0 or less
    // are skipped, and each entry names the part it belongs to.
    for (int i = 0; row && i < row->GetSkinAttrs_Length(); ++i) {
        const SkinAttrExport& attr = *row->GetSkinAttrs(i);
        if (attr.iAttrParam() > 0)
            ChangeAttr(attr.chAttrType(), attr.iAttrParam(), ATTRADDTYPE{attr.chAttrOpType()},
                       oper);
    }
}

void ChangeCollectionLevel(int id, int level, OperAttrType oper) {
    if (const auto* row = RowOf<ResCollectionUpLevelDescExport>(id, level))
        ChangeAttr(row->chAttrType(), row->iAttrParam(), ATTRADDTYPE{row->chAttrOpType()}, oper);
}

void ChangeCollectionStar(int id, int star, OperAttrType oper) {
    if (const auto* row = RowOf<ResCollectionUpStarDescExport>(id, star))
        EquipAttrCaculator::OperPlayerEffectAttr(row->iEffectID(), oper);
}

/// Replaces the attributes of the old level with those of the new one.
template <class Key>
void ReplaceLevel(void (*change)(Key, int, OperAttrType), Key key, int oldLevel, int newLevel) {
    // Level 0 stands for nothing to count. From 0 to 3, only row 3 is added; from 3 to 4, row 3 is
    // removed and row 4 added. Each row must therefore hold the full amount for its level, not the
    // step from the one before.
    if (oldLevel > 0) change(key, oldLevel, ATTR_REMOVE);
    if (newLevel > 0) change(key, newLevel, ATTR_ADD);
}

}  // namespace

void EquipAttrCaculator::OperPlayerEffectAttr(int effectID, OperAttrType operAttrType) {
    const auto* effect = RowOf<ResGemRandomGroupDescExport>(effectID);
    for (int i = 0; effect && i < effect->GetAttrs_Length(); ++i) {
        const GemAttrExport& attr = *effect->GetAttrs(i);
        if (GemUseTargetType::GEM_ATTR_SKILL == attr.chUseTargetType()) {
            ChangeSkills(attr, operAttrType);
        } else {
            // One entry carries both a fixed amount and a percentage, and they go to different
            // parts.
            ChangeAttr(attr.GetAttrTypeParam(0), attr.iAttrValue(), ATTRADD_UPADD, operAttrType);
            ChangeAttr(attr.GetAttrTypeParam(0), attr.iAttrPercent(), ATTRADD_BASEMUL,
                       operAttrType);
        }
    }
}

void EquipAttrCaculator::OperEquipAttr(const EquipData& data, OperAttrType operAttrType) {
    // Without a table row for the piece, its gems are left out too, both when adding and when
    // removing.
    if (!RowOf<ResEquipDescExport>(data.equipID)) return;
    ChangeEquip(data.equipID, operAttrType);
    for (const auto& gem : data.mosaicGemArr)
        if (gem) OperPlayerEffectAttr(gem->effectID, operAttrType);
}

void EquipAttrCaculator::OnInitEquipAttr(const EquipDataMgr::EquipPage& page) {
    for (const EquipData& piece : page) OperEquipAttr(piece, ATTR_ADD);
}

void EquipAttrCaculator::OnChangeEquipCase(const EquipDataMgr::EquipPage& oldPage,
                                           const EquipDataMgr::EquipPage& newPage) {
    // The old page must be passed as it was when its attributes were added.
    for (const EquipData& piece : oldPage) OperEquipAttr(piece, ATTR_REMOVE);
    OnInitEquipAttr(newPage);
}

void EquipAttrCaculator::OnEquipUpgrade(int oldEquipID, int newEquipID) {
    // The gems are not touched, as just the piece's own value is swapped. The request comes last,
    // so that it does not fall between the two changes.
    ChangeEquip(oldEquipID, ATTR_REMOVE);
    ChangeEquip(newEquipID, ATTR_ADD);
    Attributes().OnC2sSyncAttrAttackReq();
}

void EquipAttrCaculator::LoadHalidomAttr(int halidomId, OperAttrType operAttrType) {
    const auto* relic = RowOf<ResHalidomUpgradeDescExport>(halidomId);
    for (int i = 0; relic && i < relic->GetEffectIDs_Length(); ++i)
        OperPlayerEffectAttr(relic->GetEffectIDs(i)->iEffectId(), operAttrType);
}

void EquipAttrCaculator::UpdateHeroSkinAttr(SkinType skinType, int oldSkinLv, int newSkinLv) {
    ReplaceLevel(&ChangeSkin, skinType, oldSkinLv, newSkinLv);
}
void EquipAttrCaculator::UpdateCollectionLevelAttr(int id, int oldLv, int newLv) {
    ReplaceLevel(&ChangeCollectionLevel, id, oldLv, newLv);
}
void EquipAttrCaculator::UpdateCollectionStarAttr(int id, int oldStarLv, int newStarLv) {
    ReplaceLevel(&ChangeCollectionStar, id, oldStarLv, newStarLv);
}
