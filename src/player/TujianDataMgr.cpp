/*
 * Builds the bestiary from its table at login and tracks which rewards can be claimed. OnInit
 * sorts the rows into one list per type, then marks the entries that the server reports as
 * claimed. The state of an entry follows from the highest stage played, held in m_MaxBattleLevel,
 * and from the claimed flag on the entry. After login, a change to either posts the same UI
 * message.
 */
#include "player/TujianDataMgr.h"

#include <algorithm>

#include "net/NetRecvLogicMsgHandler.h"
#include "net_messages/Login.h"
#include "net_messages/Tasks.h"
#include "player/Requests.h"
#include "tables/GameDataMgr.h"
#include "tables/RowOf.h"
#include "ui_framework/UIManager.h"
#include "ui_framework/messages/Growth.h"

void TujianDataMgr::OnCreate() {
    NetMgr::Instance()
        ->GetNetRecvLogicMsgHandler()
        ->AddListener<&TujianDataMgr::OnS2cGetHandbookAwardRsp>(this);
}

void TujianDataMgr::OnInit(const proto::S2cLoginRsp& rsp) {
    for (auto& entries : m_TujianDatas) entries.clear();
    for (const auto* row : GameDataMgr::Instance()->GetGameDataList<ResTuJianDescExport>()) {
        // The cast turns a negative type into a huge index, so the one comparison below drops
        // values at both ends: -1 and 3 are skipped alike.
        const auto type = static_cast<size_t>(row->iType());
        if (type >= m_TujianDatas.size()) continue;
        m_TujianDatas[type].push_back(
            std::make_shared<TujianData>(TujianData{.ID = row->iID(),
                                                    .unlockLevel = row->iUnLockLevel(),
                                                    .tuJianType = TuJianType{row->iType()}}));
    }
    // Stable, so entries unlocked by the same stage keep their table order.
    for (auto& entries : m_TujianDatas)
        std::ranges::stable_sort(entries, {}, [](const Tujian& it) { return it->unlockLevel; });

    // Reset before the early return, or a login without handbook data would keep the previous
    // maximum.
    m_MaxBattleLevel = 0;
    if (!rsp.Data->handbook) return;
    m_MaxBattleLevel = rsp.Data->handbook->max_stage_id;
    for (const int32_t id : rsp.Data->handbook->monster_ids)
        if (const Tujian entry = GetTujianDatas(id)) entry->bGetReward = true;
}

const std::vector<TujianDataMgr::Tujian>& TujianDataMgr::GetTujianDatas(TuJianType type) const {
    // Static, so that the returned reference stays valid after the call.
    static const std::vector<Tujian> none;
    const auto index = static_cast<size_t>(type);
    return index < m_TujianDatas.size() ? m_TujianDatas[index] : none;
}

TujianDataMgr::Tujian TujianDataMgr::GetTujianDatas(int id) const {
    for (const auto& entries : m_TujianDatas)
        for (const Tujian& entry : entries)
            if (entry->ID == id) return entry;
    return nullptr;
}

TujianDataMgr::AwardState TujianDataMgr::GetAwardState(TuJianType type, int id) const {
    const auto* row = RowOf<ResTuJianDescExport>(id);
    // With a maximum of 7, an entry for stage 7 is open and one for stage 8 is LOCK, as is an id
    // without a row.
    if (!row || m_MaxBattleLevel < row->iUnLockLevel()) return AwardState::LOCK;
    const bool isClaimed = std::ranges::any_of(GetTujianDatas(type), [id](const Tujian& entry) {
        return entry->ID == id && entry->bGetReward;
    });
    return isClaimed ? AwardState::HAVE_AWARD : AwardState::CAN_AWARD;
}

bool TujianDataMgr::IsVisiableRedPoint(TuJianType type, int id) const {
    return GetAwardState(type, id) == AwardState::CAN_AWARD;
}
bool TujianDataMgr::IsVisiableRedPoint(TuJianType type) const {
    return std::ranges::any_of(GetTujianDatas(type), [&](const Tujian& entry) {
        return IsVisiableRedPoint(type, entry->ID);
    });
}
bool TujianDataMgr::IsVisiableRedPoint() const {
    using enum MobaResDBMeta::TuJianType;
    return IsVisiableRedPoint(TUJIAN_LITTLE) || IsVisiableRedPoint(TUJIAN_ELITE) ||
           IsVisiableRedPoint(TUJIAN_BOSS);
}

void TujianDataMgr::UpdateMaxBattleLevel(int level) {
    // Playing stage 5 again leaves a maximum of 12 unchanged.
    m_MaxBattleLevel = std::max(m_MaxBattleLevel, level);
    UIManager::PostMessage(UIMsgIDDef::ON_TUJIANG_ETREWARD);  // the lobby may already be open
}

void TujianDataMgr::OnC2sHandbookReq(int monsterID) {
    proto::C2sGetHandbookAwardReq request;
    request.monster_id = monsterID;
    Requests::Send(request);
}

void TujianDataMgr::OnS2cGetHandbookAwardRsp(const proto::S2cGetHandbookAwardRsp& rsp) {
    if (!Requests::CheckReplyWithReasonText<proto::C2sGetHandbookAwardReq>(rsp)) return;
    const Tujian entry = GetTujianDatas(rsp.monster_id);
    if (!entry) return;
    // Set before the message goes out, so that a listener asking for the state gets HAVE_AWARD.
    entry->bGetReward = true;
    UIManager::PostMessage(UIMsgIDDef::ON_TUJIANG_ETREWARD);
}
