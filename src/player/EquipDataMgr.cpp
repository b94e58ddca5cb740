/*
 * Holds the player's gear and gems in memory and keeps the attributes in step with the set in use.
 * Each gem is one shared object: the bag map lists it whether it is worn or not, and the pieces of
 * the sets point to the same object. The gem's `slotIndexArr` mirrors those pointers, so both
 * sides must change together, which `LoadGem` and `UnLoadGem` do. An `OnC2s` method just sends a
 * request; the state changes when the matching `OnS2c` handler accepts the reply. That handler
 * then updates the attributes, which count the current set alone, and posts a message to the UI.
 */
#include "player/EquipDataMgr.h"

#include <algorithm>

#include "foundation/LogUtils.h"
#include "net/NetRecvLogicMsgHandler.h"
#include "net_messages/Equipment.h"
#include "net_messages/Login.h"
#include "player/Awards.h"
#include "player/BagDataMgr.h"
#include "player/EquipAttrCaculator.h"
#include "player/FightValue.h"
#include "player/HalidomDataMgr.h"
#include "player/PlayerAttrDataMgr.h"
#include "player/PlayerDataMgr.h"
#include "player/Requests.h"
#include "session/UIMainContext.h"
#include "tables/GameDataMgr.h"
#include "tables/RowOf.h"
#include "tables/battle/Attributes.h"
#include "tables/growth/Economy.h"
#include "tables/growth/Equipment.h"
#include "tables/growth/Gems.h"
#include "tables/growth/Prices.h"
#include "ui_framework/UIManager.h"
#include "ui_framework/UIWindowRegistry.h"
#include "ui_framework/dialogs/UITipsQueueMgr.h"
#include "ui_framework/messages/Equipment.h"

using MobaResDBMeta::CommonQualityType;
using MobaResDBMeta::EquipType;
using MobaResDBMeta::ResAttrType;
using Effect = ResGemRandomGroupDescExport;
using enum OperAttrType;

namespace {

/// The slot of the first gem whose effect satisfies `fits`.
template <class Fits>
int FindSlot(const EquipData& piece, Fits fits) {
    // Skips empty slots and gems whose effect has no table row. Such a gem can't match any test,
    // yet it still occupies its slot for `FindFreeSlot`.
    for (size_t slot = 0; slot < piece.mosaicGemArr.size(); ++slot) {
        const auto& gem = piece.mosaicGemArr[slot];
        const Effect* effect = gem ? RowOf<Effect>(gem->effectID) : nullptr;
        if (effect && fits(*gem, *effect)) return static_cast<int>(slot);
    }
    return -1;
}

// Takes the lowest empty slot: with gems in slots 0, 1 and 3 the result is 2. A full piece gives
// -1.
int FindFreeSlot(const EquipData& piece) {
    const auto& gems = piece.mosaicGemArr;
    const auto free = std::ranges::find(gems, nullptr);
    return free == gems.end() ? -1 : static_cast<int>(free - gems.begin());
}

// Quality is not compared, so two gems of different quality can have the same effect. Callers that
// care compare `gemQualityType` themselves. Comparing the group alone is a wider test, used for
// the rule of one gem per group.
bool IsSameEffect(const Effect& one, const Effect& other) {
    return one.iGemGroupID() == other.iGemGroupID() && one.iDescGroupID() == other.iDescGroupID();
}

}  // namespace

void EquipDataMgr::OnCreate() {
    NetRecvLogicMsgHandler& server = *NetMgr::Instance()->GetNetRecvLogicMsgHandler();
    server.AddListener<&EquipDataMgr::OnS2cUseGemResp>(this);
    server.AddListener<&EquipDataMgr::OnS2cUnloadGemResp>(this);
    server.AddListener<&EquipDataMgr::OnS2cLockGemResp>(this);
    server.AddListener<&EquipDataMgr::OnS2cEquipUpResp>(this);
    server.AddListener<&EquipDataMgr::OnS2cEquipIndexResp>(this);
    server.AddListener<&EquipDataMgr::OnS2cEquipUpOfAllResp>(this);
    server.AddListener<&EquipDataMgr::OnS2cGemUpOfAllResp>(this);
    server.AddListener<&EquipDataMgr::OnS2cGemWashResp>(this);
}

// --- logging in ---

void EquipDataMgr::OnClean() {
    // Leaves the attributes and `m_curEquipCaseType` as they are; `OnInit` chooses the set again
    // right after the call.
    m_GemBagDataDic.Clear();
    m_EquippedDataDic = {};
}

// The order matters. The bag is filled first because `FillPages` finds worn gems there by object
// id. The set is chosen while the pages are empty, and the gear is applied once at the end; with
// filled pages the switch would already count the gear that `OnInitEquipAttr` then adds.
void EquipDataMgr::OnInit(const proto::S2cLoginRsp& rsp) {
    OnClean();
    for (const proto::ItemData& gem : rsp.Data->gem_bag) AddGem(gem, false);
    // No gear is loaded yet, so this applies only the set's relic.
    SetCurEquipCaseType(EquipCaseType{rsp.Data->cur_equip_index}, true);
    FillPages(*rsp.Data);
    EquipAttrCaculator::OnInitEquipAttr(m_EquippedDataDic[static_cast<size_t>(m_curEquipCaseType)]);
}

void EquipDataMgr::FillPages(const proto::PlayerData& data) {
    // `OnClean` has reset all entries to type 0 of set 0, so each gets its identity from its
    // position: entry [2][4] becomes type 4 of the third set. This also covers pieces that the
    // server doesn't send.
    for (size_t page = 0; page < m_EquippedDataDic.size(); ++page)
        for (size_t type = 0; type < m_EquippedDataDic[page].size(); ++type) {
            m_EquippedDataDic[page][type].caseType = static_cast<EquipCaseType>(page);
            m_EquippedDataDic[page][type].equipType = static_cast<EquipType>(type);
        }
    // The server sends a piece once, with one id for all sets, and its gems per set. A gem goes to
    // the piece named by its own `equipType`, and ids that are not in the bag are skipped.
    // Attributes are not touched here.
    for (const proto::EquipInfo& piece : data.equip) {
        UpdateEquip(EquipType{piece.equip_type}, piece.equip_id);
        for (const proto::EquipPageInfo& page : piece.page_info)
            for (const proto::SlotInfo& set : page.slot)
                if (const Gem gem = GetGemDataByObjID(set.gem_obj_id))
                    LoadGem(gem, EquipCaseType{page.page_index}, gem->equipType, set.slot);
    }
}

// --- the sets ---

const EquipData* EquipDataMgr::GetEquipedData(EquipCaseType caseType, EquipType equipType) const {
    // The cast turns a negative value into a huge one, so a single upper bound rejects both -1 and
    // 3 as a set.
    const auto page = static_cast<size_t>(caseType), type = static_cast<size_t>(equipType);
    if (page < m_EquippedDataDic.size() && type < MaxEquipCnt)
        return &m_EquippedDataDic[page][type];
    LogUtils::LogError("GetEquipedData.equipData is null !!! caseType = {0} equipType = {1}",
                       static_cast<int>(caseType), static_cast<int>(equipType));
    return nullptr;
}

EquipData* EquipDataMgr::Find(EquipCaseType caseType, EquipType equipType) {
    // The cast is valid because `Find` is not const, so the object it is called on can be
    // modified. It shares the range check and the log entry with the const version.
    return const_cast<EquipData*>(GetEquipedData(caseType, equipType));
}

EquipDataMgr::Gem* EquipDataMgr::FindSocket(EquipCaseType caseType, EquipType equipType,
                                            int slotIndex) {
    EquipData* piece = Find(caseType, equipType);
    if (!piece) return nullptr;
    // Slot -1, meaning not worn, also fails this test and is logged. Code that may hold such a
    // slot can ask `GetGemData`, which returns null for it without a log entry.
    if (static_cast<size_t>(slotIndex) < piece->mosaicGemArr.size())
        return &piece->mosaicGemArr[static_cast<size_t>(slotIndex)];
    LogUtils::LogError("EquipDataMgr: a piece has no slot {0}", slotIndex);
    return nullptr;
}

void EquipDataMgr::SetCurEquipCaseType(EquipCaseType caseType, bool bInit) {
    // During play an unknown set is refused and the current one stays. At login some set must be
    // chosen, so the first one takes its place.
    if (static_cast<size_t>(caseType) >= m_EquippedDataDic.size()) {
        LogUtils::LogError("SetCurEquipCaseType: there is no set {0}", static_cast<int>(caseType));
        if (!bInit) return;
        caseType = EquipCaseType::EquipCaseType_One;
    }
    // The new set is stored before the calls below, so code that they or the message trigger
    // already reads it from `GetCurEquipCaseType`.
    const EquipCaseType old = std::exchange(m_curEquipCaseType, caseType);
    EquipAttrCaculator::OnChangeEquipCase(m_EquippedDataDic[static_cast<size_t>(old)],
                                          m_EquippedDataDic[static_cast<size_t>(caseType)]);
    PlayerDataMgr::GetDataMgr<HalidomDataMgr>()->SetCurEquipCaseType(old, caseType, bInit);
    UIManager::PostMessage(UIMsgIDDef::ON_SELECT_CUREQUIPCASE, caseType);
}

void EquipDataMgr::OnC2sEquipIndexReq(int caseType) {
    proto::C2sEquipIndexReq request;
    request.equip_page = caseType;
    Requests::Send(request);
}

void EquipDataMgr::OnS2cEquipIndexResp(const proto::S2cEquipIndexResp& rsp) {
    if (!Requests::CheckReplyWithReasonText<proto::C2sEquipIndexReq>(rsp)) return;
    SetCurEquipCaseType(EquipCaseType{rsp.equip_page}, false);
    // `SetCurEquipCaseType` doesn't report the attack itself, so the switch is reported here,
    // after the attributes have changed.
    PlayerAttrDataMgr::ReportAttack();
}

// --- upgrading gear ---

int EquipDataMgr::GetMaxLevelByEquip(int equipID) {
    // Scans the whole table for rows of the same type on each call. With rows of levels 1, 2 and 3
    // for a type, any of the three ids gives 3. An unknown id gives 0.
    const auto* equip = RowOf<ResEquipDescExport>(equipID);
    if (!equip) return 0;
    int maxLevel = equip->chEquipLevel();
    for (const auto* row : GameDataMgr::Instance()->GetGameDataList<ResEquipDescExport>())
        if (row->chEquipType() == equip->chEquipType())
            maxLevel = std::max<int>(maxLevel, row->chEquipLevel());
    return maxLevel;
}

bool EquipDataMgr::IsAllEquipAtMaxLevel() const {
    // The first set is enough because `UpdateEquip` writes the same id to all of them. A piece
    // without a table row, such as one not owned yet, makes the result false.
    return std::ranges::all_of(m_EquippedDataDic.front(), [](const EquipData& piece) {
        const auto* row = RowOf<ResEquipDescExport>(piece.equipID);
        return row && row->chEquipLevel() >= GetMaxLevelByEquip(piece.equipID);
    });
}

EquipUpgradeCode EquipDataMgr::GetEquipUpgradeCode(const EquipData& equipData,
                                                   std::string& missing) const {
    using enum EquipUpgradeCode;
    // The order of the checks decides which reason the player sees: a piece at its top level
    // reports that even without gold, and missing gold hides a missing item. The price is read
    // from the row of the current level, not of the next one. `missing` is left unchanged unless
    // the result is CODE_NOITEM.
    const auto* row = RowOf<ResEquipDescExport>(equipData.equipID);
    if (!row) return CODE_ERROR;
    if (row->chEquipLevel() >= GetMaxLevelByEquip(equipData.equipID)) return CODE_MAXLV;
    using MobaResDBMeta::MoneyType;
    if (!UIMainContext::IsEnoughMoney(MoneyType::MONEYTYPE_GOLD, row->iUpResumeGold()))
        return CODE_NOMONEY;
    const BagDataMgr& bag = *PlayerDataMgr::GetDataMgr<BagDataMgr>();
    if (bag.CanPay(PricesOf(*row))) return CODE_SUCCESS;
    missing = bag.GetMissingItemName(PricesOf(*row));
    return CODE_NOITEM;
}

void EquipDataMgr::OnC2sEquipUpReq(int equip_type) {
    proto::C2sEquipUpReq request;
    request.equip_type = equip_type;
    Requests::Send(request);
}

void EquipDataMgr::OnC2sEquipUpReq() {
    Requests::Send(proto::C2sEquipUpOfAllReq());
}

// Writes the id to all sets, since they share the gear. Attributes are left to the caller:
// `Upgrade` adjusts them once, not once per set.
void EquipDataMgr::UpdateEquip(EquipType equipType, int equipID) {
    for (size_t page = 0; page < m_EquippedDataDic.size(); ++page)
        if (EquipData* piece = Find(static_cast<EquipCaseType>(page), equipType))
            piece->equipID = equipID;
}

void EquipDataMgr::Upgrade(const proto::EquipLevelInfo& info) {
    const auto type = EquipType{info.equip_type};
    const EquipData* piece = GetEquipedData(m_curEquipCaseType, type);
    if (!piece) return;
    // Stops before anything changes, so the piece and the attributes still agree on the old row.
    if (!RowOf<ResEquipDescExport>(info.equip_id))
        return LogUtils::LogError("EquipDataMgr: there is no piece {0}", info.equip_id);
    // `piece` points into the entry that `UpdateEquip` overwrites, so the old id must be copied
    // first. Otherwise the old row could not be subtracted.
    const int old = piece->equipID;
    UpdateEquip(type, info.equip_id);
    EquipAttrCaculator::OnEquipUpgrade(old, info.equip_id);
}

void EquipDataMgr::OnS2cEquipUpResp(const proto::S2cEquipUpResp& rsp) {
    if (!Requests::CheckReplyWithReasonText<proto::C2sEquipUpReq>(rsp)) return;
    // Created before the upgrade and asked for the change after it, so `Upgrade` has to stay
    // between the two.
    const FightValue attack(ResAttrType::EN_ATTR_ATK);
    if (rsp.equip_info) Upgrade(*rsp.equip_info);
    UIManager::PostMessage(UIMsgIDDef::ON_EQUIP_UPGRADE);
    attack.ShowChange();
}

void EquipDataMgr::OnS2cEquipUpOfAllResp(const proto::S2cEquipUpOfAllResp& rsp) {
    if (!Requests::CheckReplyWithReasonText<proto::C2sEquipUpOfAllReq>(rsp)) return;
    const FightValue attack(ResAttrType::EN_ATTR_ATK);
    // Each piece adjusts the attributes on its own, while the change in attack is shown once for
    // all of them.
    for (const proto::EquipLevelInfo& piece : rsp.equip_info) Upgrade(piece);
    attack.ShowChange();
    UIManager::PostMessage(UIMsgIDDef::ON_EQUIP_UPGRADE);
}

// --- gem queries ---

EquipDataMgr::Gem EquipDataMgr::GetGemData(EquipCaseType caseType, EquipType equipType,
                                           int slotIndex) const {
    // A slot out of range, including -1, quietly gives null. `RemoveGem` relies on this for sets
    // in which the gem is not worn.
    const EquipData* piece = GetEquipedData(caseType, equipType);
    const auto slot = static_cast<size_t>(slotIndex);
    return piece && slot < piece->mosaicGemArr.size() ? piece->mosaicGemArr[slot] : nullptr;
}

EquipDataMgr::Gem EquipDataMgr::GetGemDataByObjID(int gemObjID) const {
    // The map is keyed by the kind of gem, not by object id, so this walks through all gems, worn
    // ones included. When the kind is known, `GetGemDataInBag` searches just that list.
    for (const auto& [id, gems] : m_GemBagDataDic)
        for (const Gem& gem : gems)
            if (gem->gemObjId == gemObjID) return gem;
    return nullptr;
}

EquipDataMgr::Gem EquipDataMgr::GetGemDataInBag(int gemResId, int objId) const {
    const Gems& gems = GetGemDatas(gemResId);
    const auto gem = std::ranges::find(gems, objId, [](const Gem& it) { return it->gemObjId; });
    if (gem != gems.end()) return *gem;
    LogUtils::LogError("GetGemDataInEquipAble.gemDatas is null !!! gemResId:{0}  objId:{1}",
                       gemResId, objId);
    return nullptr;
}

const EquipDataMgr::Gems& EquipDataMgr::GetGemDatas(int gemId) const {
    // Static, so the returned reference stays valid for a kind the player doesn't have. For other
    // kinds it refers to the live list, which `AddGem` and `RemoveGem` change; copy it before
    // calling them.
    static const Gems none;
    const Gems* gems = m_GemBagDataDic.Find(gemId);
    return gems ? *gems : none;
}

void EquipDataMgr::GetAllGemDatas(Gems& gemDataList) const {
    gemDataList.clear();
    for (const auto& [id, gems] : m_GemBagDataDic)
        gemDataList.insert(gemDataList.end(), gems.begin(), gems.end());
}

void EquipDataMgr::GetEquipableGemDatas(Gems& gemDataList, EquipType filterEquipType,
                                        EquipCaseType filterEquipCaseType) const {
    GetAllGemDatas(gemDataList);
    // A gem worn in another set stays in the list. With `slotIndexArr` {2, -1, -1} it is dropped
    // for the first set and kept for the second. The set is used as an index without a check, so
    // it must be one of the three real sets.
    std::erase_if(gemDataList, [&](const Gem& gem) {
        const bool fits =
            filterEquipType == EquipType::EQUIPTYPE_MAX || gem->equipType == filterEquipType;
        return !fits || gem->IsSocketedIn(filterEquipCaseType);
    });
}

EquipType EquipDataMgr::GetGemEquipType(int resGemId) {
    if (const auto* row = RowOf<ResGemDescExport>(resGemId)) return EquipType{row->chEquipType()};
    LogUtils::LogError("GetGemEquipType.GetGemEquipType is null !!! resGemId:{0}", resGemId);
    return {};
}

EquipGemCode EquipDataMgr::GetCanReplaceGemSlot(const GemData* bagGemData, EquipCaseType caseType,
                                                EquipType equipType, int& slotIndex) const {
    using enum EquipGemCode;
    // Looks for a slot in three steps: an equal or better gem with the same effect, which blocks
    // the new one; then a gem of the same group; then the first free slot. If slot 1 holds a gem
    // of the same group with another effect, the result is slot 1 and CODE_AUTO_USE, even if other
    // slots are free. With six gems of other groups it is -1 and CODE_HANDLE_USE.
    slotIndex = -1;
    const Effect* effect = bagGemData ? RowOf<Effect>(bagGemData->effectID) : nullptr;
    const EquipData* piece = effect ? GetEquipedData(caseType, equipType) : nullptr;
    if (!piece) return CODE_FAIL;
    if (UIMainContext::playerLevel < effect->iUseLevel()) return CODE_NOENOUGH_LEVEL;
    slotIndex = FindSlot(*piece, [&](const GemData& gem, const Effect& other) {
        return IsSameEffect(*effect, other) && gem.gemQualityType >= bagGemData->gemQualityType;
    });
    if (slotIndex >= 0) return CODE_HASEQUIP_SAMEEFFECT_AND_HIGHTLV_GM;
    // A piece holds one gem per group, so this gem replaces the one of its group.
    slotIndex = FindSlot(*piece, [&](const GemData&, const Effect& other) {
        // Quality plays no part here: a gem with another effect of the group is replaced even if
        // its quality is higher.
        return effect->iGemGroupID() == other.iGemGroupID();
    });
    if (slotIndex < 0) slotIndex = FindFreeSlot(*piece);
    return slotIndex < 0 ? CODE_HANDLE_USE : CODE_AUTO_USE;
}

int EquipDataMgr::GetCanComposeGems(int gemId, Gems& canComposeGems) const {
    canComposeGems.clear();
    const auto* row = RowOf<ResGemDescExport>(gemId);
    if (!row) return 0;
    std::ranges::copy_if(
        GetGemDatas(gemId), std::back_inserter(canComposeGems), [](const Gem& gem) {
            // Leaves out locked gems, gems above red quality and gems worn in any set, not just
            // the current one, so composing doesn't use up a gem that is set somewhere.
            return !gem->bLock && gem->gemQualityType <= CommonQualityType::QUALITY_RED &&
                   !gem->IsSocketedInAny();
        });
    const size_t needed = static_cast<size_t>(std::max(0, row->iComposeNeedNum()));
    // Integer division drops the incomplete group: 7 gems with 3 needed give 7 / 3 * 3 = 6. The
    // result counts gems, not groups. A needed number of zero or less empties the list and avoids
    // a division by zero.
    canComposeGems.resize(needed ? canComposeGems.size() / needed * needed : 0);
    return static_cast<int>(canComposeGems.size());
}

bool EquipDataMgr::IsBetterGem(const GemData& bagGem) const {
    const Effect* effect = RowOf<Effect>(bagGem.effectID);
    const EquipData* piece = GetEquipedData(m_curEquipCaseType, bagGem.equipType);
    if (!effect || !piece || UIMainContext::playerLevel < effect->iUseLevel()) return false;
    // With the same effect, just a strictly higher quality counts as better. Otherwise the group
    // must be unused and a slot free. A gem with another effect of a group in use is therefore not
    // better, although `GetCanReplaceGemSlot` would offer to swap it in.
    const int same = FindSlot(
        *piece, [&](const GemData&, const Effect& other) { return IsSameEffect(*effect, other); });
    if (same >= 0)
        return piece->mosaicGemArr[static_cast<size_t>(same)]->gemQualityType <
               bagGem.gemQualityType;
    return !IsGroupInUse(bagGem) && FindFreeSlot(*piece) >= 0;
}

bool EquipDataMgr::IsGroupInUse(const GemData& bagGem) const {
    const Effect* effect = RowOf<Effect>(bagGem.effectID);
    const EquipData* piece = GetEquipedData(m_curEquipCaseType, bagGem.equipType);
    return effect && piece && FindSlot(*piece, [&](const GemData&, const Effect& other) {
                                  return effect->iGemGroupID() == other.iGemGroupID();
                              }) >= 0;
}

bool EquipDataMgr::IsGemInUse(const GemData& bagGem) const {
    const Effect* effect = RowOf<Effect>(bagGem.effectID);
    const EquipData* piece = GetEquipedData(m_curEquipCaseType, bagGem.equipType);
    // Equal quality counts, so a gem that is itself worn in the current set matches itself and
    // gives true.
    return effect && piece && FindSlot(*piece, [&](const GemData& gem, const Effect& other) {
                                  return IsSameEffect(*effect, other) &&
                                         gem.gemQualityType >= bagGem.gemQualityType;
                              }) >= 0;
}

// --- red dots ---

bool EquipDataMgr::IsCanUpgradeEquip(EquipType equipType) const {
    // Any set would do, since gear is shared. The name of the missing item is not needed for a red
    // dot and is dropped.
    const EquipData* piece = GetEquipedData(EquipCaseType::EquipCaseType_One, equipType);
    std::string missing;
    return piece && GetEquipUpgradeCode(*piece, missing) == EquipUpgradeCode::CODE_SUCCESS;
}

bool EquipDataMgr::IsHaveEquipCanUpgrade() const {
    for (int type = 0; type < MaxEquipCnt; ++type)
        if (IsCanUpgradeEquip(EquipType{type})) return true;
    return false;
}

bool EquipDataMgr::IsHaveGemCanCompose() const {
    // One buffer serves all kinds, as `GetCanComposeGems` clears it on entry.
    Gems gems;
    for (const auto& [id, bagGems] : m_GemBagDataDic)
        if (GetCanComposeGems(id, gems) > 0) return true;
    return false;
}

bool EquipDataMgr::IsHaveLvHighGemCanMasic() const {
    Gems gems;
    // EQUIPTYPE_MAX asks for gems of all types. Gems already in the current set are left out, and
    // `IsBetterGem` compares each remaining one with the piece of its own type.
    GetEquipableGemDatas(gems, EquipType::EQUIPTYPE_MAX, m_curEquipCaseType);
    return std::ranges::any_of(gems, [this](const Gem& gem) { return IsBetterGem(*gem); });
}

// --- getting and losing gems ---

void EquipDataMgr::AddGem(const proto::ItemData& gemstoneInfo, bool bNew) {
    // Adds the gem to the bag alone. The slots from the server are recorded in the gem, but no
    // piece points to it until `LoadGem` runs, and the attributes don't change. Duplicates are not
    // checked here; `OnS2cGemUpOfAllResp` does that before calling.
    auto gem = std::make_shared<GemData>();
    gem->gemID = gemstoneInfo.tid;
    gem->gemObjId = gemstoneInfo.obj_id;
    gem->effectID = gemstoneInfo.gemstone_attrib_id;
    gem->bLock = gemstoneInfo.lock;
    gem->bNew = bNew;
    // Without a table row the type and quality keep their zero values, and the gem is still added.
    if (const auto* row = RowOf<ResGemDescExport>(gem->gemID)) {
        gem->equipType = EquipType{row->chEquipType()};
        gem->gemQualityType = CommonQualityType{row->chGemQuality()};
    }
    for (const proto::GemPageInfo& page : gemstoneInfo.page_info)
        if (static_cast<size_t>(page.page_index) < gem->slotIndexArr.size())
            gem->slotIndexArr[static_cast<size_t>(page.page_index)] = page.slot;
        else
            LogUtils::LogError("AddGem: there is no set {0}", page.page_index);
    if (!m_GemBagDataDic.ContainsKey(gem->gemID)) m_GemBagDataDic.Add(gem->gemID, {});
    // The key is read before `push_back` takes over the pointer, so moving `gem` in the same
    // statement is fine.
    m_GemBagDataDic[gem->gemID].push_back(std::move(gem));
}

void EquipDataMgr::RemoveGem(int gemObjId) {
    // This copy keeps the gem alive until the end of the method, while the pieces and the bag let
    // go of it. An unknown id is ignored.
    const Gem gem = GetGemDataByObjID(gemObjId);
    if (!gem) return;
    for (size_t page = 0; page < gem->slotIndexArr.size(); ++page) {
        const auto set = static_cast<EquipCaseType>(page);
        const int slot = gem->slotIndexArr[page];
        // Checks that the slot really holds this gem, so an index that doesn't match the piece
        // can't remove a different gem. `UnLoadGem` subtracts the effect if the set is the current
        // one.
        if (gem == GetGemData(set, gem->equipType, slot)) UnLoadGem(set, gem->equipType, slot);
    }
    std::erase(m_GemBagDataDic[gem->gemID], gem);
}

void EquipDataMgr::OnC2sGemUpOfAllReq(std::vector<int> gemObjIds) {
    proto::C2sGemUpOfAllReq request;
    request.gem_ids = std::move(gemObjIds);
    Requests::Send(request);
}

void EquipDataMgr::OnS2cGemUpOfAllResp(const proto::S2cGemUpOfAllResp& rsp) {
    if (!Requests::CheckReplyWithReasonText<proto::C2sGemUpOfAllReq>(rsp)) return;
    // The used gems go first, which also takes them out of their slots. Ids that are already gone
    // are ignored, so a repeated answer passes this loop without effect.
    for (const int32_t used : rsp.gem_ids) RemoveGem(used);
    TipsParam tips{.tipsType = TipsType::TIPS_AWARD, .tipsPath = "UICommonAwardTips"};
    for (const proto::ItemData& gem : rsp.gem_info) {
        if (GetGemDataByObjID(gem.obj_id)) return;  // the server has repeated its answer
        AddGem(gem, true);
        tips.awardParam.awardDataList.push_back(AwardOf(gem));
    }
    UIManager& ui = *UIManager::Instance();
    ui.GetUITipsQueueMgr()->Enqueue(std::move(tips));
    UIManager::PostMessage(UIMsgIDDef::ON_FRESH_ALL_EQUIPABLEGEM);
    ui.DestroyWindow("UIEquipCompose");
}

// --- setting gems ---

void EquipDataMgr::LoadGem(const Gem& gem, EquipCaseType caseType, EquipType equipType,
                           int slotIndex) {
    // Sets the pointer and the index but leaves the attributes to the caller, so `FillPages` can
    // use it before they are applied. A gem already in the slot would keep its old index, so the
    // slot must be emptied with `UnLoadGem` first.
    Gem* socket = FindSocket(caseType, equipType, slotIndex);
    if (!socket) return;
    *socket = gem;
    // The index is within range here, because `FindSocket` has already rejected unknown sets.
    gem->slotIndexArr[static_cast<size_t>(caseType)] = slotIndex;
}

void EquipDataMgr::UnLoadGem(EquipCaseType caseType, EquipType equipType, int slotIndex) {
    Gem* socket = FindSocket(caseType, equipType, slotIndex);
    if (!socket || !*socket) return;
    // Takes the gem out of the slot but keeps it, because its index and effect are still needed
    // below.
    const Gem gem = std::exchange(*socket, nullptr);
    gem->slotIndexArr[static_cast<size_t>(caseType)] = -1;
    // Gems in the other sets were not counted in the attributes, so subtracting them would leave
    // the totals too low.
    if (caseType == m_curEquipCaseType)
        EquipAttrCaculator::OperPlayerEffectAttr(gem->effectID, ATTR_REMOVE);
    PlayerAttrDataMgr::ReportAttack();
}

void EquipDataMgr::OnC2sUseGemReq(int equip_page, int equip_slot, int gemObjId) {
    proto::C2sUseGemReq request;
    request.equip_page = equip_page;
    request.equip_slot = equip_slot;
    request.gem_obj_id = gemObjId;
    Requests::Send(request);
}

void EquipDataMgr::OnS2cUseGemResp(const proto::S2cUseGemResp& rsp) {
    if (!Requests::CheckReplyWithReasonText<proto::C2sUseGemReq>(rsp)) return;
    const auto set = EquipCaseType{rsp.equip_page};
    const auto type = EquipType{rsp.equip_type};
    // Empties the slot first, so that the previous gem loses its index and its effect is
    // subtracted. An empty slot is left alone.
    UnLoadGem(set, type, rsp.equip_slot);
    const Gem gem = GetGemDataByObjID(rsp.gem_obj_id);
    // `LoadGem` gives no result, so the slot is checked here as well; otherwise the effect of a
    // gem that was not set could be added. If the gem is unknown, the slot stays empty.
    if (gem && FindSocket(set, type, rsp.equip_slot)) {
        LoadGem(gem, set, type, rsp.equip_slot);
        if (set == m_curEquipCaseType)
            EquipAttrCaculator::OperPlayerEffectAttr(gem->effectID, ATTR_ADD);
    }
    // `UnLoadGem` may have reported the attack without either gem. This call reports it with the
    // new one included.
    PlayerAttrDataMgr::ReportAttack();
    UIManager::Instance()->DestroyWindow("UIEquipGemTips");
    UIManager::PostMessage(UIMsgIDDef::ON_LOAD_GEM_INFO, gem);
}

void EquipDataMgr::OnC2sUnloadGemReq(int equip_type, int equip_page, int equip_slot) {
    proto::C2sUnloadGemReq request;
    request.equip_type = equip_type;
    request.equip_page = equip_page;
    request.equip_slot = equip_slot;
    Requests::Send(request);
}

void EquipDataMgr::OnS2cUnloadGemResp(const proto::S2cUnloadGemResp& rsp) {
    if (!Requests::CheckReplyWithReasonText<proto::C2sUnloadGemReq>(rsp)) return;
    const auto set = EquipCaseType{rsp.equip_page};
    // The type comes from the table row of the gem, as a gem fits one type of gear.
    const EquipType type = GetGemEquipType(rsp.gem_id);
    UnLoadGem(set, type, rsp.equip_slot);
    UIManager::PostMessage(UIMsgIDDef::ON_UNLOAD_GEM_INFO, rsp.gem_id, rsp.gem_obj_id, type, set);
}

// --- changing gems ---

void EquipDataMgr::OnC2sLockGemReq(int gemObjId, bool lockState) {
    proto::C2sLockGemReq request;
    request.gem_obj_id = gemObjId;
    request.locked = lockState;
    Requests::Send(request);
}

void EquipDataMgr::OnS2cLockGemResp(const proto::S2cLockGemResp& rsp) {
    if (!Requests::CheckReplyWithReasonText<proto::C2sLockGemReq>(rsp)) return;
    // A gem that isn't found is logged, and the message is still posted, so its receivers must
    // accept null.
    const Gem gem = GetGemDataInBag(rsp.gem_id, rsp.gem_obj_id);
    if (gem) gem->bLock = rsp.gem_lock_state;
    UIManager::PostMessage(UIMsgIDDef::ON_FRESH_GEM_LOCKSTATE, gem);
}

void EquipDataMgr::OnC2sGemWashReq(int gemObjId) {
    proto::C2sGemWashReq request;
    request.gem_obj_id = gemObjId;
    Requests::Send(request);
}

void EquipDataMgr::OnS2cGemWashResp(const proto::S2cGemWashResp& rsp) {
    if (!Requests::CheckReplyWithReasonText<proto::C2sGemWashReq>(rsp)) return;
    const Gem gem = rsp.gem ? GetGemDataByObjID(rsp.gem->obj_id) : nullptr;
    if (!gem) return;
    // The bag and the sets share this object, so one write changes the effect for all of them. The
    // old id is kept because its values have to be subtracted below.
    const int old = std::exchange(gem->effectID, rsp.gem->gemstone_attrib_id);
    // If the gem is worn just in other sets, the attributes don't contain its effect yet, so there
    // is nothing to swap.
    if (gem->IsSocketedIn(m_curEquipCaseType)) {
        EquipAttrCaculator::OperPlayerEffectAttr(old, ATTR_REMOVE);
        EquipAttrCaculator::OperPlayerEffectAttr(gem->effectID, ATTR_ADD);
        PlayerAttrDataMgr::ReportAttack();
    }
    UIManager::PostMessage(UIMsgIDDef::ON_WASH_GEMDATA, gem);
}
