#include "net/NetRecvLogicMsgHandler.h"

#include "engine/core/Clock.h"
#include "foundation/LogUtils.h"
#include "foundation/Text.h"
#include "net/LogicNetMgr.h"
#include "net/NetMgr.h"
#include "net/NetSendMsgHandler.h"
#include "net/messages/Account.h"
#include "net/messages/BattleHistory.h"
#include "net/messages/Codec.h"
#include "net/messages/Login.h"
#include "platform/SDKMgr.h"
#include "player/GuideMgr.h"
#include "player/MatchDataMgr.h"
#include "player/PlayerAttrDataMgr.h"
#include "player/PlayerDataMgr.h"
#include "session/AppSettings.h"
#include "session/UIMainContext.h"
#include "texts/Connection.h"
#include "texts/Login.h"
#include "ui/framework/UIManager.h"
#include "ui/framework/UIMessager.h"
#include "ui/framework/UIUserConfig.h"
#include "ui/framework/UIWindowRegistry.h"
#include "ui/lobby/UILoginStep.h"
#include "ui/messages/Account.h"
#include "ui/messages/Login.h"

using engine::Clock;

namespace {

// Seconds.
constexpr double m_SendPingInterval = 5;
constexpr double m_RunPingTimeOut = 30;
/// What a link whose pings stay unanswered is reported with.
constexpr int32_t kNoPingReply = 999;

/// The account has no role here yet. That is no failure: the player makes one now.
constexpr std::string_view kPlayerNotExist = "ErrPlayerNotExist";

/// Wraps after 24 days, like what the server sends back.
int32_t Milliseconds(double seconds) {
    return static_cast<int32_t>(static_cast<int64_t>(seconds * 1000));
}

void ForgetPlayer() {
    UIMainContext::playerID = 0;
    UIMainContext::playerGender = 0;
    UIMainContext::NickName = UIManager::Instance()->GetLanguageByKey(Texts::NewPlayer);
    UIMainContext::nationalID = 0;
    UIMainContext::loginServerTime = 0;
    UIMainContext::loginTime = Clock::RealTime();
}

void RememberPlayer(const std::shared_ptr<proto::S2cLoginRsp>& rsp) {
    proto::PlayerData& player = rsp->Data.Make();
    UIMainContext::playerID = rsp->playerID;
    UIMainContext::playerGender = player.gender;
    UIMainContext::nationalID = player.country;
    UIMainContext::loginServerTime = player.server_time;
    UIMainContext::loginTime = Clock::RealTime();
    UIMainContext::openServerTime = player.server_open_time;
    UIMainContext::createRoleTime = player.create_time;
    UIMainContext::ServerToken = rsp->ServerToken;
    UIMainContext::NickName = player.name;
    UIMainContext::curVigorNextRestoreTime = player.physical_strength_time;
    UIMainContext::playerLevel = player.level;
    UIMainContext::playerUID = std::to_string(player.uuid);
    UIMainContext::playerIcons = std::shared_ptr<proto::Icons>(rsp, &player.icons.Make());
    UIMainContext::playerIconEdge = std::shared_ptr<proto::IconEdge>(rsp, &player.icon_edge.Make());
    UIMainContext::bRealName = player.draw_real_auth_reward_state != 0;
    // Some currencies come as items, which are added: those of the last login must be gone.
    UIMainContext::ResetMoney();
    for (const proto::MoneyData& money : player.wallet)
        UIMainContext::SetMoney(static_cast<UIMainContext::MoneyType>(money.money_type), money.num);
}

/// The screens on which players log in and make their role say themselves why that was refused.
/// Here is the rest: a login after a lost link, and refusals that making another role won't mend.
void OnLoginRefused(const proto::S2cLoginRsp& rsp) {
    const UIManager& ui = *UIManager::Instance();
    const bool isFinal = rsp.reason == "ErrLoginPunish" || rsp.reason == "ErrLoginKeyMismatch";
    if (ui.IsWindowVisable("UILoginMain")) return;
    if (ui.IsWindowVisable("UILoginCreateRole") && !isFinal) return;

    if (rsp.reason == "ErrClientVersionOld")
        MatchDataMgr::ShowErrClientVersionOld(rsp.reason);
    else
        NetMgr::Instance()->GetLogicNetMgr()->SendAway(UILoginStep::TextOfRefusal(rsp));
}

}  // namespace

// --- listeners ---

void NetRecvLogicMsgHandler::Add(const proto::MessageInfo& info, Handler handler) {
    const bool isNew =
        m_MsgHandlerList.try_emplace(info.id, LogicMsgHandlerBody{&info, std::move(handler)})
            .second;
    if (!isNew) LogUtils::LogError("{0} has a listener already", info.name);
}

void NetRecvLogicMsgHandler::InitMsgHandler() {
    AddListener<&NetRecvLogicMsgHandler::OnLoginRsp>(this);
    AddListener<&NetRecvLogicMsgHandler::OnPingRsp>(this);
    AddListener<&NetRecvLogicMsgHandler::OnSyncPhysicalStrengthReplyNotify>(this);
    AddListener<&NetRecvLogicMsgHandler::OnBattleResultNotify>(this);
    AddListener<&NetRecvLogicMsgHandler::OnS2cKickNotify>(this);
}

void NetRecvLogicMsgHandler::OnMessage(int32_t msgID, std::string_view data) {
    const auto found = m_MsgHandlerList.find(msgID);
    if (found == m_MsgHandlerList.end()) return;
    const auto& [info, func] = found->second;
    if (std::shared_ptr<proto::Message> message = proto::Decode(data, *info))
        func(std::move(message));
    else
        LogUtils::LogError("The logic server sent a damaged {0}", info->name);
}

// --- pings ---

void NetRecvLogicMsgHandler::ResetLogicPingTime() {
    m_PingTime = 0;
    m_PingTimes = 0;
}

void NetRecvLogicMsgHandler::OnReSet() {
    ResetLogicPingTime();
    m_SendPingTime = m_RecvPingTime = Clock::RealTime();
}

void NetRecvLogicMsgHandler::OnUpdateLogicPing() {
    NetMgr& net = *NetMgr::Instance();
    const LogicNetMgr& session = *net.GetLogicNetMgr();
    if (!session.IsLogiceNetLoginSucc() || !session.IsLogicNetConnectSucc()) return;
    const double now = Clock::RealTime();
    if (now - m_SendPingTime >= m_SendPingInterval) {
        m_SendPingTime = now;
        if (++m_PingTimes == 1) m_RecvPingTime = now;
        net.GetSendMsgHandler()->OnUpdateLogicPing(Milliseconds(now));
    }
    if (m_PingTimes > 0 && now - m_RecvPingTime >= m_RunPingTimeOut)
        net.ProcessLogicSocketError(kNoPingReply);
}

void NetRecvLogicMsgHandler::OnPingRsp(const proto::S2cPingRsp& rsp) {
    m_RecvPingTime = Clock::RealTime();
    m_PingTime = Milliseconds(m_RecvPingTime) - rsp.PingTime;
}

// --- logging in ---

void NetRecvLogicMsgHandler::OnLoginRsp(const std::shared_ptr<proto::S2cLoginRsp>& rsp) {
    LogUtils::Log(Format("OnLoginRspcode:{0},reason:{1},reconnect:{2}", rsp->RetCode, rsp->reason,
                         rsp->ReConnect),
                  true);
    PlayerDataMgr::Instance()->Clean();
    const bool isNewcomer = rsp->reason == kPlayerNotExist;
    if (rsp->RetCode == 0 && !isNewcomer && !rsp->Data) {
        rsp->RetCode = -1;
        rsp->reason = "ErrLoginWithoutData";
    }
    const int32_t lastPlayer = UIMainContext::playerID;
    if (isNewcomer) {
        ForgetPlayer();
    } else if (rsp->RetCode == 0) {
        m_PingTimes = 0;
        RememberPlayer(rsp);
        PlayerDataMgr::Instance()->OnInit(*rsp);
        PlayerDataMgr::GetDataMgr<PlayerAttrDataMgr>()->OnC2sSyncAttrAttackReq();
        if (rsp->Data->settings) AppSettings::LoadServerSetting(*rsp->Data->settings);
        rsp->is_create ? SDKMgr::Inst().createRole() : SDKMgr::Inst().enterGame();
    } else {
        UIManager::PostMessage(UIMsgIDDef::NetLogicLogin_Failed, *rsp);
        UI::UIMessager::Broadcast(UILogicMsgIDDef::BATTLE_AUTO_LOGIN_FAILED, *rsp);
        return OnLoginRefused(*rsp);
    }
    NetMgr::Instance()->GetLogicNetMgr()->OnLoginRsp(*rsp);

    // Coming back must not undo what this player has done since, but the one who has just got a
    // role comes back as somebody else.
    if (!rsp->ReConnect || lastPlayer != UIMainContext::playerID)
        UIManager::Instance()->GetUserConfig()->OnInit();
    GuideMgr::Inst().OnInit();
    if (rsp->ReConnect) {
        UIManager::PostMessage(UIMsgIDDef::NetLogicReLogin_Succ, *rsp);
        UIManager::Instance()->OnNetResume();
    } else {
        UIManager::PostMessage(UIMsgIDDef::NetLogicLogin_Succ, *rsp);
    }
}

void NetRecvLogicMsgHandler::OnS2cKickNotify(const proto::S2cKickNotify&) {
    PlayerDataMgr::Instance()->OnS2cKickLoginNotify();
    NetMgr::Instance()->GetLogicNetMgr()->SendAway(
        UIManager::Instance()->GetLanguageByKey(Texts::LoggedInElsewhere));
}

// --- the rest ---

void NetRecvLogicMsgHandler::OnSyncPhysicalStrengthReplyNotify(
    const proto::S2cPhysicalStrengthReplyNotify& notify) {
    UIMainContext::curVigorNextRestoreTime = notify.physical_strength_time;
    UIManager::PostMessage(UIMsgIDDef::ON_FRESH_PLAYER_VIGOR);
}

void NetRecvLogicMsgHandler::OnBattleResultNotify(const proto::S2cBattleResultNotify& notify) {
    UI::UIMessager::Broadcast(UILogicMsgIDDef::NetBattleResultNotify, notify);
}
