/*
 * Holds the profile data of the logged-in player and of the player being looked at, and keeps it
 * in step with the server. Requests only send a message; the answers arrive later in the OnS2c
 * handlers that OnCreate registers, and those change the members that the getters read. The two
 * lists of ids not looked at yet start from the login data, grow and shrink with notifications,
 * and their handlers post UI messages so that screens can refresh. The look-up and battle history
 * handlers only store their data, without posting anything.
 */
#include "player/AccountProfile.h"

#include <algorithm>
#include <functional>

#include "engine_core/Clock.h"
#include "net/NetMgr.h"
#include "net/NetRecvLogicMsgHandler.h"
#include "net_messages/Heroes.h"
#include "net_messages/Login.h"
#include "net_messages/Rank.h"
#include "session/AppSettings.h"
#include "session/UIMainContext.h"
#include "tables/GameDataMgr.h"
#include "tables/lobby/PlayerLooks.h"
#include "ui_framework/UIManager.h"
#include "ui_framework/dialogs/UICommonTips.h"
#include "ui_framework/messages/Account.h"

using MobaResDBMeta::SystemMutiPlayMode;

namespace {

template <class Row>
int CountRows() {
    return static_cast<int>(GameDataMgr::Instance()->GetGameDataList<Row>().size());
}
/// Null when the index is out of range.
template <class Row>
const Row* RowAt(int index) {
    // The cast turns a negative index into a huge unsigned number, so one comparison rejects both
    // ends of the range: -1 fails just as an index equal to the number of rows does.
    const auto rows = GameDataMgr::Instance()->GetGameDataList<Row>();
    return static_cast<size_t>(index) < rows.size() ? rows[static_cast<size_t>(index)] : nullptr;
}

// Turns a table row into a request that carries its resource id. The member pointer says which
// field receives the id, and the request type is deduced from it, so portraits and frames share
// this code. True only means that the request was sent; whether the server accepts it is known
// when HandleUseReply runs.
template <class Row, class Request>
bool SendUseRequest(const Row* row, int32_t Request::*field) {
    if (!row) return false;
    Request request;
    request.*field = row->iResID();
    NetMgr::PacketAndSendLogic(request);
    return true;
}

// Erases the first match only and leaves the list alone when the id is absent. Removing 7 from {7,
// 9, 7} gives {9, 7}, so 7 would still count as not looked at.
void RemoveOne(std::vector<int32_t>& ids, int32_t id) {
    const auto found = std::ranges::find(ids, id);
    if (found != ids.end()) ids.erase(found);
}
// The messages are posted once, after the loop, so that listeners see the list with all the
// removals done.
void RemoveEach(std::vector<int32_t>& ids, const std::vector<int32_t>& removed) {
    for (const int32_t id : removed) RemoveOne(ids, id);
    UIManager::PostMessage(UIMsgIDDef::UI_ACCOUNT_HEAD_VIEW_CHANG);
    UIManager::PostMessage(UIMsgIDDef::UI_ACCOUNT_HEAD_BACK_CHANG);
}

// Works for any reply that has ok and reason. Nothing is stored on success; a refusal is shown to
// the player with the server's reason.
template <class Reply>
void HandleUseReply(const Reply& reply) {
    if (reply.ok)
        UIManager::PostMessage(UIMsgIDDef::UI_ACCOUNT_HEAD_BACK_CHANG);
    else
        UICommonTips::ShowServerErrror(reply.reason);
}

/// 0 stands for the player themselves.
int32_t PlayerOrSelf(int id) {
    return id ? id : UIMainContext::playerID;
}

/// The sum over all modes, or the count of one mode.
template <class Entry>
int SumOf(const std::vector<Entry>& entries, int32_t Entry::*count, SystemMutiPlayMode mode) {
    // The position in the list is the rank index of the mode. A single mode with index 1 adds
    // entries[1] alone, and gives 0 if the list is shorter than that. A mode without ranks has
    // index -1, which equals no position, so its sum is 0 as well.
    int sum = 0;
    for (size_t i = 0; i < entries.size(); ++i)
        if (mode == SystemMutiPlayMode::SYTEMVSMUTIPLAYMODE_ALL ||
            AccountProfile::GetRankIndex(mode) == static_cast<int>(i))
            sum += entries[i].*count;
    return sum;
}

}  // namespace

// A new handler also needs a line here, since declaring it in the class does not connect it to its
// message.
void AccountProfile::OnCreate() {
    NetRecvLogicMsgHandler& server = *NetMgr::Instance()->GetNetRecvLogicMsgHandler();
    server.AddListener<&AccountProfile::OnS2cAddHeadNotify>(this);
    server.AddListener<&AccountProfile::OnS2cAddHeadFrameNotify>(this);
    server.AddListener<&AccountProfile::OnS2cRemoveIconNotify>(this);
    server.AddListener<&AccountProfile::OnS2cRemoveIconEdgeNotify>(this);
    server.AddListener<&AccountProfile::OnS2cViewIconAndEdgeRsp>(this);
    server.AddListener<&AccountProfile::OnS2cUseIconRsp>(this);
    server.AddListener<&AccountProfile::OnS2cUseIconEdgeRsp>(this);
    server.AddListener<&AccountProfile::OnS2cGetPlayerDataRsp>(this);
    server.AddListener<&AccountProfile::OnS2cSyncBattleHistoryAbstract>(this);
    server.AddListener<&AccountProfile::OnS2cSyncBattleHistoryNotify>(this);
}

void AccountProfile::OnInit(const proto::S2cLoginRsp& rsp) {
    const proto::PlayerData& data = *rsp.Data;
    // OnClean does not touch these two lists, so they must be replaced here even when the login
    // data has no entry for them. Otherwise the ids of the previous account would stay.
    m_AddAvatarIdList = data.icons ? data.icons->un_views : std::vector<int32_t>();
    m_AddAvatarFrameIdList = data.icon_edge ? data.icon_edge->un_views : std::vector<int32_t>();
}

/// Clears what belongs to the previous account.
void AccountProfile::OnClean() {
    // m_fGetPlayerTime can keep its old value: with m_LookData empty, ReqGetPlayerData sends a
    // request whatever the time is.
    m_LookData.reset();
    m_LookHero = {};
    m_BattleHistoryAbstract.reset();
    m_BattleHistroyDetailList.clear();
    AppSettings::m_UserRating_CheckFlag = 0;
}

// --- portraits ---

int AccountProfile::GetHeadNum() {
    return CountRows<ResSystemPlayerIconDescExport>();
}
int AccountProfile::GetHeadBackNum() {
    return CountRows<ResSystemHeadFrameDescExport>();
}

HeadIconAndBack AccountProfile::GetAccountHeadByIndex(int headId) const {
    HeadIconAndBack head;
    head.resHeadiconCfg = RowAt<ResSystemPlayerIconDescExport>(headId);
    head.IsNew = IsUnViewIconOrEdge(head.resHeadiconCfg ? head.resHeadiconCfg->iResID() : -1, true);
    return head;
}
HeadIconAndBack AccountProfile::GetAccountHeadBackByIndex(int headBackId) const {
    HeadIconAndBack frame;
    frame.resHeadBackCfg = RowAt<ResSystemHeadFrameDescExport>(headBackId);
    frame.IsNew =
        IsUnViewIconOrEdge(frame.resHeadBackCfg ? frame.resHeadBackCfg->iResID() : -1, false);
    return frame;
}

// Takes a position in the table, which is turned into a resource id before sending.
// SendUseRankEdge differs: it expects the resource id itself and does not check it.
bool AccountProfile::SendUseHeadIcon(int index) {
    return SendUseRequest(RowAt<ResSystemPlayerIconDescExport>(index),
                          &proto::C2sUseIconReq::select_icon);
}
bool AccountProfile::SendUseHeadBack(int headOrBackId) {
    return SendUseRequest(RowAt<ResSystemHeadFrameDescExport>(headOrBackId),
                          &proto::C2sUseIconEdgeReq::select_edge);
}
void AccountProfile::SendUseRankEdge(int resId) {
    proto::C2sUseRankEdgeReq request;
    request.resid = resId;
    NetMgr::PacketAndSendLogic(request);
}

bool AccountProfile::IsUnViewIconOrEdge(int resID, bool isIcon) const {
    return std::ranges::count(isIcon ? m_AddAvatarIdList : m_AddAvatarFrameIdList, resID) > 0;
}
// Changes the local list only. To tell the server that an item has been looked at, use
// OnC2sViewIconAndEdgeReq.
void AccountProfile::RemoveAvatarIdList(int resID) {
    RemoveOne(m_AddAvatarIdList, resID);
}
void AccountProfile::RemoveAvatarFrameIdList(int resID) {
    RemoveOne(m_AddAvatarFrameIdList, resID);
}
// Leaves the lists alone. The id is dropped in OnS2cViewIconAndEdgeRsp, once the server has
// confirmed it.
void AccountProfile::OnC2sViewIconAndEdgeReq(int resID, bool isIcon) {
    proto::C2sViewIconAndEdgeReq request;
    request.res_id = resID;
    // The reply uses the same coding: 0 is a portrait, anything else a frame.
    request.res_type = isIcon ? 0 : 1;
    NetMgr::PacketAndSendLogic(request);
}

void AccountProfile::OnS2cAddHeadNotify(const proto::S2cAddHeadNotify& notify) {
    m_AddAvatarIdList.push_back(notify.resid);
    UIManager::PostMessage(UIMsgIDDef::UI_ACCOUNT_HEAD_BACK_CHANG);
}
void AccountProfile::OnS2cAddHeadFrameNotify(const proto::S2cAddHeadFrameNotify& notify) {
    m_AddAvatarFrameIdList.push_back(notify.resid);
    UIManager::PostMessage(UIMsgIDDef::UI_ACCOUNT_HEAD_BACK_CHANG);
}
void AccountProfile::OnS2cRemoveIconNotify(const proto::S2cRemoveIconNotify& notify) {
    RemoveEach(m_AddAvatarIdList, notify.resids);
}
void AccountProfile::OnS2cRemoveIconEdgeNotify(const proto::S2cRemoveIconEdgeNotify& notify) {
    RemoveEach(m_AddAvatarFrameIdList, notify.resids);
}
void AccountProfile::OnS2cViewIconAndEdgeRsp(const proto::S2cViewIconAndEdgeRsp& rsp) {
    // After a refusal the id stays in its list, so the item is still marked as new.
    if (!rsp.ok) return;
    RemoveOne(rsp.res_type ? m_AddAvatarFrameIdList : m_AddAvatarIdList, rsp.res_id);
    UIManager::PostMessage(UIMsgIDDef::UI_ACCOUNT_HEAD_VIEW_CHANG);
}
void AccountProfile::OnS2cUseIconRsp(const proto::S2cUseIconRsp& rsp) {
    HandleUseReply(rsp);
}
void AccountProfile::OnS2cUseIconEdgeRsp(const proto::S2cUseIconEdgeRsp& rsp) {
    HandleUseReply(rsp);
}

// --- another player ---

void AccountProfile::ReqGetPlayerData(int iPlayId) {
    constexpr double kMaxAge = 60;
    const double now = engine::Clock::RealTime();
    // All conditions must hold to skip the request, so asking for a different player sends one at
    // once. The age counts from the last request, not from its reply: after a request at 100, the
    // held data serves until just before 160. Until a reply arrives m_LookData still holds the
    // earlier one, so a repeated call for the new player sends again.
    if (m_LookData && m_LookData->Data && m_LookData->Data->uuid == iPlayId &&
        now - m_fGetPlayerTime < kMaxAge)
        return;
    m_fGetPlayerTime = now;
    proto::C2sGetPlayerDataReq request;
    request.uuid = iPlayId;
    NetMgr::PacketAndSendLogic(request);
}
void AccountProfile::OnS2cGetPlayerDataRsp(const proto::S2cGetPlayerDataRsp& rsp) {
    // Replaces the held reply as a whole, even if the new one has no Data; the battle counts are
    // then 0.
    m_LookData = rsp;
}

int AccountProfile::GetRankIndex(PlayMode mode) {
    // Mode values 1 to 3 become 0 to 2, and all others -1. SumOf relies on -1 never matching a
    // list position.
    const int index = static_cast<int>(mode) - 1;
    return index >= 0 && index < 3 ? index : -1;
}
int AccountProfile::GetLookHeroBattleTimes(PlayMode mode) const {
    if (!m_LookData || !m_LookData->Data) return 0;
    const proto::PlayerData& player = *m_LookData->Data;
    // Adds the season counts of two separate lists that share the same index. With rank counts
    // {10, 4, 0} and glory counts {2, 1, 0}, a single mode with index 1 gives 4 + 1 = 5, and all
    // modes together give 17.
    return SumOf(player.rank, &proto::Rank::season_battle_count, mode) +
           SumOf(player.glory, &proto::Glory::ssn_game_cnt, mode);
}
int AccountProfile::GetLookHeroBattleWinTimes(PlayMode mode) const {
    if (!m_LookData || !m_LookData->Data) return 0;
    const proto::PlayerData& player = *m_LookData->Data;
    return SumOf(player.rank, &proto::Rank::season_win_count, mode) +
           SumOf(player.glory, &proto::Glory::ssn_win_cnt, mode);
}

// --- battles ---

void AccountProfile::SendC2SFetchBattleStatReq(int iPlayId, bool isSeason) {
    proto::C2sFetchBattleStatReq request;
    request.uuid = PlayerOrSelf(iPlayId);
    request.is_season = isSeason;
    NetMgr::PacketAndSendLogic(request);
}
void AccountProfile::SendC2sFetchHeroStatReq(int iPalyId, bool isSeason) {
    proto::C2sFetchHeroStatReq request;
    request.uuid = PlayerOrSelf(iPalyId);
    request.is_season = isSeason;
    NetMgr::PacketAndSendLogic(request);
}
void AccountProfile::SendC2SFetchBattleHistoryReq(const std::vector<std::string>& battleKeys,
                                                  int iPlayid) {
    proto::C2sFetchBattleHistoryReq request;
    request.uuid = PlayerOrSelf(iPlayid);
    request.battle_keys = battleKeys;
    NetMgr::PacketAndSendLogic(request);
}

// Looks only at the detailed records, not at the abstracts, so a battle can be listed in the
// abstract and still be reported as absent here.
bool AccountProfile::CheckHasBattleHistroyByID(const std::string& battleID) const {
    return std::ranges::count(m_BattleHistroyDetailList, battleID,
                              &proto::BattleHistory::battle_unique_id) > 0;
}
void AccountProfile::OnS2cSyncBattleHistoryAbstract(
    const proto::S2cSyncBattleHistoryAbstract& notify) {
    // Each notification replaces the whole abstract, unlike the detailed records, which
    // accumulate.
    m_BattleHistoryAbstract = notify;
    // The sort is stable, so battles with equal times keep the order in which the server sent
    // them.
    std::ranges::stable_sort(m_BattleHistoryAbstract->battle_abstract, std::greater(),
                             &proto::BattleAbstract::time);
}
void AccountProfile::OnS2cSyncBattleHistoryNotify(const proto::S2cSyncBattleHistoryNotify& notify) {
    // The check runs against the growing list, so a battle repeated within one notification is
    // also added just once. A record that is already held is kept, and the new copy is ignored.
    for (const proto::BattleHistory& battle : notify.historys)
        if (!CheckHasBattleHistroyByID(battle.battle_unique_id))
            m_BattleHistroyDetailList.push_back(battle);
    // New records are appended, so the whole list has to be sorted again: end times {50, 30} with
    // 40 added become {50, 40, 30}.
    std::ranges::stable_sort(m_BattleHistroyDetailList, std::greater(),
                             &proto::BattleHistory::battle_end_time);
}
