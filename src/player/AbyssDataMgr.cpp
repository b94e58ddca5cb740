/*
 * Tracks how far the player has climbed and which hang-up awards are waiting. A login fills the
 * state, then UpdateCurChallengeFloor() and the listeners from OnCreate() keep it current, partly
 * with messages to the UI. The highest passed floor and the state of a floor are not stored but
 * derived from m_CurChallengeFloor.
 */
#include "player/AbyssDataMgr.h"

#include <algorithm>

#include "net/NetMgr.h"
#include "net/NetRecvLogicMsgHandler.h"
#include "net_messages/Login.h"
#include "net_messages/Stage.h"
#include "player/Requests.h"
#include "tables/GameDataMgr.h"
#include "tables/battle/BattleTypes.h"
#include "tables/lobby/Abyss.h"
#include "ui_framework/UIManager.h"
#include "ui_framework/messages/Stages.h"

using MobaResDBMeta::BattleLevelType;

void AbyssDataMgr::OnCreate() {
    NetRecvLogicMsgHandler& server = *NetMgr::Instance()->GetNetRecvLogicMsgHandler();
    server.AddListener<&AbyssDataMgr::OnS2cGetAbyssHangUpAwardRsp>(this);
    server.AddListener<&AbyssDataMgr::OnS2cAbyssHangupAwardNotify>(this);
}

void AbyssDataMgr::OnInit(const proto::S2cLoginRsp& rsp) {
    InitAbyssDatas(*rsp.Data);
}

void AbyssDataMgr::InitAbyssDatas(const proto::PlayerData& playerData) {
    m_CurChallengeFloor = 0;
    m_AllAbyssFloors.clear();
    for (const auto* floor : GameDataMgr::Instance()->GetGameDataList<ResAbyssDescExport>())
        m_AllAbyssFloors.push_back(floor->iFloorID());
    // Gives the descending order as long as the table ascends. The list has to be complete before
    // UpdateCurChallengeFloor(), which clamps to its highest floor and would give 0 for an empty
    // list.
    std::ranges::reverse(m_AllAbyssFloors);
    for (const proto::all_level_info& floors : playerData.game_level)
        if (floors.stage_type == static_cast<int32_t>(BattleLevelType::LEVEL_ABYSS))
            UpdateCurChallengeFloor(floors.unlock_max_level_id);
    m_Abyss_hangup_time = playerData.abyss_hangup_time;
    m_AbyssHangupShowAwardDatas = playerData.abyss_hangup_award;
}

void AbyssDataMgr::UpdateCurChallengeFloor(int curChallengeFloor) {
    m_CurChallengeFloor = std::min(curChallengeFloor, GetMaxAbyssFloorID());
    UIManager::PostMessage(UIMsgIDDef::UI_ABYSS_CHALLENGE);
}

int AbyssDataMgr::GetMaxAbyssFloorID() const {
    int highest = 0;
    for (const int floor : m_AllAbyssFloors) highest = std::max(highest, floor);
    return highest;
}

int AbyssDataMgr::GetMaxPassFloorID() const {
    return std::max(0, m_CurChallengeFloor - 1);
}

// With floor 7 to challenge, 8 is LOCK, 7 CHALLENGE, 6 MOUUP and 5 PASS.
AbyssState AbyssDataMgr::GetAbyssState(int floor) const {
    if (floor > m_CurChallengeFloor) return AbyssState::LOCK;
    if (floor == m_CurChallengeFloor) return AbyssState::CHALLENGE;
    return floor + 1 == m_CurChallengeFloor ? AbyssState::MOUUP : AbyssState::PASS;
}

void AbyssDataMgr::OnC2sGetAbyssHangUpAwardReq() {
    Requests::Send(proto::C2sGetAbyssHangupAwardReq());
}

void AbyssDataMgr::OnS2cGetAbyssHangUpAwardRsp(const proto::S2cGetAbyssHangupAwardRsp& rsp) {
    // A refusal leaves the old time in place. The award list changes with the notification below,
    // not here.
    if (!Requests::CheckReplyWithReasonText<proto::C2sGetAbyssHangupAwardReq>(rsp)) return;
    m_Abyss_hangup_time = rsp.abyss_hangup_time;
}

void AbyssDataMgr::OnS2cAbyssHangupAwardNotify(const proto::S2cAbyssHangupAwardNotify& notify) {
    // Replaces the list, so an empty one also clears the red point.
    m_AbyssHangupShowAwardDatas = notify.award;
    UIManager::PostMessage(UIMsgIDDef::UI_ABYSS_AWARDNOTIFY);
}
