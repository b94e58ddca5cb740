/*
 * Fetches rankings and keeps the latest list of each type. The request methods only send; the
 * listeners registered in OnCreate() store the answer and then post NetS2cRankDataChange with the
 * type, after which the getters return the new state. Information about an observed player is
 * passed on in a message and not stored.
 */
#include "player/RankDataMgr.h"

#include <algorithm>

#include "net/LogicNetMgr.h"
#include "net/NetRecvLogicMsgHandler.h"
#include "net_messages/Rank.h"
#include "player/Requests.h"
#include "session/UIMainContext.h"
#include "tables/Enumerations.h"
#include "ui_framework/UIManager.h"
#include "ui_framework/messages/Letters.h"

using enum MobaResDBMeta::RankType;
using proto::PlayerBasicInfo;

void RankDataMgr::OnCreate() {
    NetRecvLogicMsgHandler& server = *NetMgr::Instance()->GetNetRecvLogicMsgHandler();
    server.AddListener<&RankDataMgr::OnS2cFetchRankListRsp>(this);
    server.AddListener<&RankDataMgr::OnS2cGetRankProgressAwardRsp>(this);
    server.AddListener<&RankDataMgr::OnS2cFetchObserveInfoRsp>(this);
}

void RankDataMgr::OnClean() {
    // Keep the lists while the same player reconnects: otherwise, the red dot would go out until
    // the player opens the ranking.
    if (NetMgr::Instance()->GetLogicNetMgr()->IsLogiceNetLoginSucc()) return;
    m_DicRank.clear();
    m_myPlayerBasicInfo = {};
}

// A type that has not been fetched yields a shared empty list, so callers need no null check. The
// reference points into the map: the next answer for this type changes the list behind it, and
// OnClean() may remove it.
const RankDataMgr::Players& RankDataMgr::GetRankDataByRankType(RankType rankType) const {
    static const Players none;
    const auto players = m_DicRank.find(rankType);
    return players == m_DicRank.end() ? none : players->second;
}

// UIMainContext keeps the player's uuid as text, hence the conversion.
bool RankDataMgr::IsOwnEntry(const PlayerBasicInfo& entry) {
    return std::to_string(entry.uuid) == UIMainContext::playerUID;
}

// The rank is the place in the list as the server sent it: an own entry at index 0 gives 1. A list
// that has not been fetched also gives -1.
int RankDataMgr::GetMyRankPos() const {
    const Players& players = GetRankDataByRankType(LEVEL_PASS);
    const auto me = std::ranges::find_if(players, IsOwnEntry);
    return me == players.end() ? -1 : static_cast<int>(me - players.begin()) + 1;
}

// True while at least one fetched LEVEL_PROGRESS entry has its award unclaimed; false for an empty
// list.
bool RankDataMgr::IsVisiableRedPoint() const {
    const auto isOpen = [](const PlayerBasicInfo& player) { return !player.progress_award; };
    return std::ranges::any_of(GetRankDataByRankType(LEVEL_PROGRESS), isOpen);
}

void RankDataMgr::ReqListRank(RankType rankType) {
    proto::C2sFetchRankListReq request;
    request.rank_type = static_cast<int32_t>(rankType);
    // Bypasses Requests, so a repeated call sends again and a lost request is not resent after a
    // reconnect.
    NetMgr::PacketAndSendLogic(request);
}

void RankDataMgr::OnS2cFetchRankListRsp(const proto::S2cFetchRankListRsp& rsp) {
    const auto type = RankType{rsp.rank_type};
    // Refers to the stored list, not to a copy, so the sorting below changes what the getters
    // return.
    Players& players = m_DicRank[type] = rsp.list;
    m_myPlayerBasicInfo = rsp.my_rank ? *rsp.my_rank : PlayerBasicInfo();
    // Ascending: stages 30, 10, 20 become 10, 20, 30. Entries with equal stages keep the server's
    // order.
    if (type == LEVEL_PROGRESS)
        std::ranges::stable_sort(players, {}, &PlayerBasicInfo::stage_level);
    UIManager::PostMessage(UIMsgIDDef::NetS2cRankDataChange, type);
}

void RankDataMgr::ReqProgressReward() {
    Requests::Send(proto::C2sGetRankProgressAwardReq());
}

void RankDataMgr::OnS2cGetRankProgressAwardRsp(const proto::S2cGetRankProgressAwardRsp& rsp) {
    if (!Requests::CheckReply<proto::C2sGetRankProgressAwardReq>(rsp)) return;
    // One granted request marks all entries as claimed, which turns off IsVisiableRedPoint()
    // without fetching the list again. After a refusal the flags stay as they are.
    for (PlayerBasicInfo& player : m_DicRank[LEVEL_PROGRESS]) player.progress_award = true;
    UIManager::PostMessage(UIMsgIDDef::NetS2cRankDataChange, LEVEL_PROGRESS);
}

void RankDataMgr::ReqObserveInfo(int id) {
    proto::C2sFetchObserveInfoReq request;
    request.id = id;
    NetMgr::PacketAndSendLogic(request);
}

void RankDataMgr::OnS2cFetchObserveInfoRsp(const proto::S2cFetchObserveInfoRsp& rsp) {
    UIManager::PostMessage(UIMsgIDDef::NetS2cObserveInfoChange, rsp);
}
