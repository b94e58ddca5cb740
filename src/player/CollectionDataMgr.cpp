/*
 * Builds the finds from the tables, overlays what the player owns, and handles upgrades of levels
 * and stars. OnInit must run before the queries can find an item. An upgrade request changes
 * nothing locally; the reply handler sets the new value, swaps the attributes through
 * EquipAttrCaculator, posts a message and then shows the result. Queries hand out shared pointers
 * to the same objects, so holders see later upgrades. Red dots combine the limits set in OnInit
 * with the price check of BagDataMgr.
 */
#include "player/CollectionDataMgr.h"

#include <algorithm>
#include <tuple>

#include "audio/AudioMgr.h"
#include "audio/AudioPath.h"
#include "foundation/LogUtils.h"
#include "net/NetRecvLogicMsgHandler.h"
#include "net_messages/Equipment.h"
#include "net_messages/Login.h"
#include "player/BagDataMgr.h"
#include "player/EquipAttrCaculator.h"
#include "player/FightValue.h"
#include "player/PlayerDataMgr.h"
#include "player/Requests.h"
#include "tables/GameDataMgr.h"
#include "tables/RowOf.h"
#include "tables/battle/Attributes.h"
#include "tables/growth/Collections.h"
#include "tables/growth/Prices.h"
#include "ui_framework/UIManager.h"
#include "ui_framework/messages/Growth.h"

using MobaResDBMeta::ResAttrType;
using CollectionLevelRow = ResCollectionUpLevelDescExport;
using CollectionStarRow = ResCollectionUpStarDescExport;

namespace {

template <class Row>
bool CanUpgradeTo(int id, int step) {
    // The row of a step holds the price of reaching it: at level 4, the row for level 5 is read. A
    // missing row is logged and counts as not upgradable, so no price is read from null.
    const Row* row = RowOf<Row>(id, step);
    if (!row)
        LogUtils::LogError("ResCollectionUpLevelDescExport is invalid resID:", id, "  ", step);
    return row && PlayerDataMgr::GetDataMgr<BagDataMgr>()->CanPay(PricesOf(*row));
}

// `attack` must be created before the attributes change, as both reply handlers do.
void ShowUpgrade(const FightValue& attack) {
    if (attack.HasChanged())
        attack.ShowChange();  // plays the same sound
    else
        AudioMgr::Ins()->PlayAudio(AudioPath::EquipLevelUp, AudioMgr::AudioType::AUDIO_EFFECT);
}

}  // namespace

void CollectionDataMgr::OnCreate() {
    NetRecvLogicMsgHandler& server = *NetMgr::Instance()->GetNetRecvLogicMsgHandler();
    server.AddListener<&CollectionDataMgr::OnS2cCollectionLevelUpRsp>(this);
    server.AddListener<&CollectionDataMgr::OnS2cCollectionStarUpRsp>(this);
}

void CollectionDataMgr::OnInit(const proto::S2cLoginRsp& rsp) {
    const GameDataMgr& tables = *GameDataMgr::Instance();
    // The steps build on each other: base rows create the finds as locked at level 1, level and
    // star rows raise the limits, and the login data fills in what is owned. The later loops look
    // finds up by id, so an id without a base row is skipped.
    m_AllCollections.Clear();
    for (const auto* row : tables.GetGameDataList<ResCollectionBaseDescExport>()) {
        const int quality = row->iQuality();
        if (!m_AllCollections.ContainsKey(quality)) m_AllCollections.Add(quality, {});
        m_AllCollections[quality].push_back(
            std::make_shared<CollectionData>(CollectionData{.id = row->iID(), .quality = quality}));
    }
    // Takes the highest level among the rows, in whatever order they come. A find without level
    // rows keeps the limit of 1.
    for (const CollectionLevelRow* row : tables.GetGameDataList<CollectionLevelRow>())
        if (const Collection item = GetCollectionData(row->iID()))
            item->maxLevel = std::max(item->maxLevel, row->iLevel());
    for (const CollectionStarRow* row : tables.GetGameDataList<CollectionStarRow>())
        if (const Collection item = GetCollectionData(row->iID()))
            item->maxStarlevel = std::max(item->maxStarlevel, row->iLevel());
    for (const proto::CollectionData& owned : rsp.Data->collection)
        if (const Collection item = GetCollectionData(owned.collection_id)) {
            item->level = owned.level;
            item->starlevel = owned.star;
        }
    Collections unlocked;
    GetUnLockCollectionDatas(unlocked);
    for (const Collection& item : unlocked) {
        // The old level 0 means that nothing has to be removed first. Locked finds are not in this
        // list and add nothing, although their level is already 1.
        EquipAttrCaculator::UpdateCollectionLevelAttr(item->id, 0, item->level);
        EquipAttrCaculator::UpdateCollectionStarAttr(item->id, 0, item->starlevel);
    }
}

// --- queries ---

CollectionDataMgr::Collection CollectionDataMgr::GetCollectionData(int collectionId) const {
    for (const auto& [quality, items] : m_AllCollections)
        for (const Collection& item : items)
            if (item->id == collectionId) return item;
    return nullptr;
}

const CollectionDataMgr::Collections& CollectionDataMgr::GetCollectionDatas(int quality) const {
    // Static, so that the returned reference stays valid for a quality without finds.
    static const Collections none;
    const Collections* items = m_AllCollections.Find(quality);
    return items ? *items : none;
}

void CollectionDataMgr::GetCollectionQualitys(
    std::vector<MobaResDBMeta::CommonQualityType>& qualityList) const {
    for (const auto& [quality, items] : m_AllCollections)
        qualityList.push_back(MobaResDBMeta::CommonQualityType{quality});
}

void CollectionDataMgr::GetUnLockCollectionDatas(Collections& list) const {
    for (const auto& [quality, items] : m_AllCollections)
        std::ranges::copy_if(items, std::back_inserter(list),
                             [](const Collection& item) { return item->Unlock(); });
}

void CollectionDataMgr::Sort(Collections& dataList) {
    // Compares quality, then stars, then level: quality 4 with 1 star comes before quality 3 with
    // 5 stars. Equal finds keep their order.
    std::ranges::stable_sort(dataList, std::greater(), [](const Collection& item) {
        return std::tuple(item->quality, item->starlevel, item->level);
    });
}

// --- red dots ---

bool CollectionDataMgr::IsVisiableRedPoint(bool bAll) const {
    for (const auto& [quality, items] : m_AllCollections)
        for (const Collection& item : items)
            if ((bAll || item->Unlock()) && IsVisiableRedPoint(*item)) return true;
    return false;
}

bool CollectionDataMgr::IsVisiableRedPoint(const CollectionData& data) {
    return IsStarUpVisiableRedPoint(data) || IsLevelUpVisiableRedPoint(data);
}
bool CollectionDataMgr::IsStarUpVisiableRedPoint(const CollectionData& data) {
    // Unlock() is not tested: a locked find has 0 stars, so the row for star 1 is checked, and
    // that is what marks a find that can be unlocked.
    return data.starlevel < data.maxStarlevel &&
           CanUpgradeTo<CollectionStarRow>(data.id, data.starlevel + 1);
}
bool CollectionDataMgr::IsLevelUpVisiableRedPoint(const CollectionData& data) {
    // Needs Unlock() because a locked find already has level 1 and would otherwise be checked for
    // level 2.
    return data.Unlock() && data.level < data.maxLevel &&
           CanUpgradeTo<CollectionLevelRow>(data.id, data.level + 1);
}

bool CollectionDataMgr::IsVisiableRedPoint(int collectionId) const {
    const Collection item = GetCollectionData(collectionId);
    return item && IsVisiableRedPoint(*item);
}
bool CollectionDataMgr::IsStarUpVisiableRedPoint(int collectionId) const {
    const Collection item = GetCollectionData(collectionId);
    return item && IsStarUpVisiableRedPoint(*item);
}
bool CollectionDataMgr::IsLevelUpVisiableRedPoint(int collectionId) const {
    const Collection item = GetCollectionData(collectionId);
    return item && IsLevelUpVisiableRedPoint(*item);
}

// --- upgrading ---

void CollectionDataMgr::OnC2sCollectionLevelUpReq(int id) {
    proto::C2sCollectionLevelUpReq request;
    request.collection_id = id;
    Requests::Send(request);
}

void CollectionDataMgr::OnS2cCollectionLevelUpRsp(const proto::S2cCollectionLevelUpRsp& rsp) {
    if (!Requests::CheckReplyWithReasonText<proto::C2sCollectionLevelUpReq>(rsp)) return;
    const Collection item = GetCollectionData(rsp.collection_id);
    if (!item) return;
    // The order matters: `attack` comes before the change, and `old` keeps the level whose
    // attributes have to be removed. The new level is taken from the reply, not counted up here.
    const FightValue attack(ResAttrType::EN_ATTR_ATK);
    const int old = std::exchange(item->level, rsp.level);
    EquipAttrCaculator::UpdateCollectionLevelAttr(item->id, old, item->level);
    UIManager::PostMessage(UIMsgIDDef::UI_COLLECTION_LEVEL_CHANGGE);
    ShowUpgrade(attack);
}

void CollectionDataMgr::OnC2sCollectionStarUpReq(int id) {
    proto::C2sCollectionStarUpReq request;
    request.collection_id = id;
    Requests::Send(request);
}

void CollectionDataMgr::OnS2cCollectionStarUpRsp(const proto::S2cCollectionStarUpRsp& rsp) {
    if (!Requests::CheckReplyWithReasonText<proto::C2sCollectionStarUpReq>(rsp)) return;
    const Collection item = GetCollectionData(rsp.collection_id);
    if (!item) return;
    const FightValue attack(ResAttrType::EN_ATTR_ATK);
    const int old = std::exchange(item->starlevel, rsp.star);
    // OnInit leaves out the level attributes of locked finds, so the first star has to add those
    // of level 1 as well. Going from 0 to 1 star adds the rows for level 1 and star 1; going from
    // 1 to 2 replaces just the star row.
    if (!old && rsp.star == 1) EquipAttrCaculator::UpdateCollectionLevelAttr(item->id, 0, 1);
    EquipAttrCaculator::UpdateCollectionStarAttr(item->id, old, rsp.star);
    UIManager::PostMessage(UIMsgIDDef::UI_COLLECTION_STAR_CHANGGE);
    ShowUpgrade(attack);
}
