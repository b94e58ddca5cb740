/*
 * Combines the table's rows, one per relic level, into one entry per relic group, and records
 * which group each equipment set wears. The server names a relic by a row, so its ids are
 * translated into a group and a level before they are stored. Requests change nothing locally.
 * Successful replies update the entries first, then exchange the current set's attributes by
 * removing the old row and adding the new one.
 */
#include "player/HalidomDataMgr.h"

#include <algorithm>

#include "foundation/LogUtils.h"
#include "net/NetRecvLogicMsgHandler.h"
#include "net_messages/Equipment.h"
#include "net_messages/Login.h"
#include "player/EquipAttrCaculator.h"
#include "player/PlayerAttrDataMgr.h"
#include "player/PlayerDataMgr.h"
#include "player/Requests.h"
#include "session/UIMainContext.h"
#include "tables/GameDataMgr.h"
#include "tables/RowOf.h"
#include "tables/growth/SkillUpgrades.h"
#include "ui_framework/UIManager.h"
#include "ui_framework/messages/Equipment.h"

using MobaResDBMeta::SkillUnLockConditionType;
using RelicRow = ResHalidomUpgradeDescExport;
using enum OperAttrType;

namespace {

// Marks an empty slot in m_EquipHalidomGroupIDs and also stands for an unknown row, group or
// level.
constexpr int kNone = -1;

const RelicRow* RelicRowOf(int id) {
    const RelicRow* row = RowOf<RelicRow>(id);
    if (!row)
        LogUtils::LogError("HalidomDataMgr.GetHalidomGroupIDById.halidomDesc is null !!! id: {0}",
                           id);
    return row;
}

/// Replaces the attributes of the old relic in the current set with those of the new one.
void ReplaceRelic(int oldHalidomID, int newHalidomID) {
    // The ids are table rows, not groups, since the attributes belong to a level. Either may be
    // kNone when a set has no relic.
    EquipAttrCaculator::LoadHalidomAttr(oldHalidomID, ATTR_REMOVE);
    EquipAttrCaculator::LoadHalidomAttr(newHalidomID, ATTR_ADD);
}

EquipCaseType CurrentSet() {
    return PlayerDataMgr::GetDataMgr<EquipDataMgr>()->GetCurEquipCaseType();
}

}  // namespace

void HalidomDataMgr::OnCreate() {
    NetRecvLogicMsgHandler& server = *NetMgr::Instance()->GetNetRecvLogicMsgHandler();
    server.AddListener<&HalidomDataMgr::OnS2cHalidomEquipResp>(this);
    server.AddListener<&HalidomDataMgr::OnS2cHalidomLevelUpResp>(this);
}

void HalidomDataMgr::OnClean() {
    m_HalidomDataDic.Clear();
    // Zero-initialised slots would read as group 0, so they are set to kNone explicitly.
    m_EquipHalidomGroupIDs.fill(kNone);
}

/// Does not apply the relic of the current set yet: EquipDataMgr does that when it is initialised.
void HalidomDataMgr::OnInit(const proto::S2cLoginRsp& rsp) {
    // The entries must be empty before the loop, or each row would be appended to its relic a
    // second time.
    OnClean();
    for (const RelicRow* row : GameDataMgr::Instance()->GetGameDataList<RelicRow>()) {
        const int group = row->iHalidomGroupID();
        // A group's first row in the table supplies its starting level and its unlock condition.
        // Later rows only raise maxLevel and extend the list: levels 1, 2, 3 give current level 1
        // and maximum 3.
        if (!m_HalidomDataDic.ContainsKey(group))
            m_HalidomDataDic.Add(
                group, std::make_shared<HalidomData>(HalidomData{
                           .halidomGroupID = group,
                           .curHalidomLevel = row->iHalidomLevel(),
                           .curUnLockType = SkillUnLockConditionType{row->chUnLockConditionType()},
                           .curUnLockParam = row->iUnLockConditionParam(),
                           .maxLevel = row->iHalidomLevel(),
                           .curHalidomUpgradeDesc = row,
                           .allHalidomUpgradeDescs = {}}));
        HalidomData& halidom = *m_HalidomDataDic[group];
        halidom.maxLevel = std::max(halidom.maxLevel, row->iHalidomLevel());
        halidom.allHalidomUpgradeDescs.push_back(row);
    }
    // Needs the complete dictionary from the loop above. These are the player's own relics, and
    // each id moves its group from the starting level to the level of that row.
    for (const int32_t id : rsp.Data->halidom)
        UpGradeHalidomGroup(GetHalidomGroupIDByID(id), GetHalidomLevelByID(id));
    // The cast turns a negative page into a huge index, which the comparison rejects. An id of 0
    // or less leaves the slot at kNone.
    for (const proto::Halidom_info& equipped : rsp.Data->cur_halidom_id)
        if (static_cast<size_t>(equipped.page_index) < m_EquipHalidomGroupIDs.size() &&
            equipped.halidom_id > 0)
            m_EquipHalidomGroupIDs[static_cast<size_t>(equipped.page_index)] =
                GetHalidomGroupIDByID(equipped.halidom_id);
    UpdateUnLockHalidoms();
}

// --- queries ---

int HalidomDataMgr::GetHalidomGroupIDByID(int id) {
    const RelicRow* row = RelicRowOf(id);
    return row ? row->iHalidomGroupID() : kNone;
}

int HalidomDataMgr::GetHalidomLevelByID(int id) {
    const RelicRow* row = RelicRowOf(id);
    return row ? row->iHalidomLevel() : kNone;
}

HalidomDataMgr::Halidom HalidomDataMgr::GetHalidomGroupUpgradeByGroupId(int groupId) const {
    // The returned pointer shares the stored entry, so a change made through it, as in
    // UpGradeHalidomGroup(), is seen by every holder.
    const Halidom* halidom = m_HalidomDataDic.Find(groupId);
    return halidom ? *halidom : nullptr;
}

HalidomDataMgr::Halidom HalidomDataMgr::GetEquipedHalidomDataByCaseType(
    EquipCaseType equipCaseType) const {
    const auto page = static_cast<size_t>(equipCaseType);
    return page < m_EquipHalidomGroupIDs.size()
               ? GetHalidomGroupUpgradeByGroupId(m_EquipHalidomGroupIDs[page])
               : nullptr;
}

int HalidomDataMgr::GetCurEquipedHalidomGroupID() const {
    return m_EquipHalidomGroupIDs[static_cast<size_t>(CurrentSet())];
}

int HalidomDataMgr::GetEquipedHalidomID(EquipCaseType equipCaseType) const {
    // The result follows the relic's current level. A caller that needs the previous row has to
    // ask before it changes the slot or the level.
    const Halidom halidom = GetEquipedHalidomDataByCaseType(equipCaseType);
    return halidom ? halidom->curHalidomUpgradeDesc->iHalidomID() : kNone;
}

// --- changes ---

void HalidomDataMgr::UpdateUnLockHalidoms() {
    // Other unlock conditions are left as they are. With a parameter of 10, level 9 keeps the
    // relic locked and level 10 unlocks it.
    for (auto [group, halidom] : m_HalidomDataDic)
        if (halidom->curUnLockType == SkillUnLockConditionType::PLAYERLEVEL_UNLOCK)
            halidom->bUnLock = UIMainContext::playerLevel >= halidom->curUnLockParam;
}

void HalidomDataMgr::SetCurEquipCaseType(EquipCaseType oldCaseType, EquipCaseType newCaseType,
                                         bool bInit) {
    // At login no attributes have been added for a previous set, so there is nothing to remove.
    ReplaceRelic(bInit ? kNone : GetEquipedHalidomID(oldCaseType),
                 GetEquipedHalidomID(newCaseType));
}

void HalidomDataMgr::UpGradeHalidomGroup(int halidomGroupId, int halidomLevel) {
    const Halidom halidom = GetHalidomGroupUpgradeByGroupId(halidomGroupId);
    if (!halidom)
        return LogUtils::LogError("UpGradeHalidomGroup: there is no relic {0}", halidomGroupId);
    halidom->curHalidomLevel = halidomLevel;
    const auto& rows = halidom->allHalidomUpgradeDescs;
    const auto row = std::ranges::find(rows, halidomLevel, &RelicRow::iHalidomLevel);
    // If the relic has no row of this level, the previous row stays in use.
    if (row != rows.end()) halidom->curHalidomUpgradeDesc = *row;
}

void HalidomDataMgr::OnC2sHalidomEquipReq(EquipCaseType equipCaseType, int halidomID) {
    proto::C2sHalidomEquipReq request;
    request.equip_page = static_cast<int32_t>(equipCaseType);
    request.halidom_id = halidomID;
    Requests::Send(request);
}

void HalidomDataMgr::OnS2cHalidomEquipResp(const proto::S2cHalidomEquipResp& rsp) {
    if (!Requests::CheckReplyWithReasonText<proto::C2sHalidomEquipReq>(rsp)) return;
    const auto page = static_cast<size_t>(rsp.equip_page);
    if (page >= m_EquipHalidomGroupIDs.size())
        return LogUtils::LogError(
            "OnS2cHalidomEquipResp.equipCaseType is viod !!! rsp.equip_page:{0}", rsp.equip_page);
    const auto set = EquipCaseType{rsp.equip_page};
    // The old row has to be read before the slot is overwritten, or its attributes could no longer
    // be removed.
    const int old = GetEquipedHalidomID(set), group = GetHalidomGroupIDByID(rsp.halidom_id);
    m_EquipHalidomGroupIDs[page] = group;
    // Another set's relic has no effect on the attributes, so for such a set only the slot
    // changes.
    if (set == CurrentSet()) ReplaceRelic(old, GetEquipedHalidomID(set));
    PlayerAttrDataMgr::ReportAttack();
    UIManager::PostMessage(UIMsgIDDef::ON_EQUIPED_HALIDOM, group);
}

void HalidomDataMgr::OnC2sHalidomLevelUpReq(int halidomID) {
    proto::C2sHalidomLevelUpReq request;
    request.halidom_id = halidomID;
    Requests::Send(request);
}

void HalidomDataMgr::OnS2cHalidomLevelUpResp(const proto::S2cHalidomLevelUpResp& rsp) {
    if (!Requests::CheckReplyWithReasonText<proto::C2sHalidomLevelUpReq>(rsp)) return;
    const int group = GetHalidomGroupIDByID(rsp.halidom_id);
    // Read before the upgrade, which makes the same call return the new row. If the worn relic
    // goes from row 101 to row 102, 101 is removed and 102 added. The slots hold groups, so they
    // need no update, and any other set wearing this relic gets the new level too.
    const int old = GetEquipedHalidomID(CurrentSet());
    UpGradeHalidomGroup(group, GetHalidomLevelByID(rsp.halidom_id));
    // Has no effect if another relic was upgraded.
    ReplaceRelic(old, GetEquipedHalidomID(CurrentSet()));
    PlayerAttrDataMgr::ReportAttack();
    UIManager::PostMessage(UIMsgIDDef::ON_UPGRADE_HALIDOM, group);
}
