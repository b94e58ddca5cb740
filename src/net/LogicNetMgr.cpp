#include "net/LogicNetMgr.h"

#include <algorithm>

#include "engine/device/Application.h"
#include "engine_core/Clock.h"
#include "foundation/LogUtils.h"
#include "net/NetMgr.h"
#include "net/NetRecvLogicMsgHandler.h"
#include "net/NetSendMsgHandler.h"
#include "net_messages/Login.h"
#include "session/GameSceneCtrl.h"
#include "session/LogicCoreBehavior.h"
#include "texts/Connection.h"
#include "ui_framework/UIManager.h"
#include "ui_framework/UIWindowRegistry.h"
#include "ui_framework/dialogs/UICommonTips.h"
#include "ui_framework/dialogs/UIMessageBox.h"
#include "ui_framework/dialogs/UIWaitTips.h"
#include "ui_framework/messages/Login.h"
#include "ui_framework/messages/UIMessager.h"
#include "ui_framework/texts/TextOf.h"

using engine::Clock;
using Status = LogicNetConnectStatus;

namespace {

constexpr int kMaxLogicRetries = 8;
constexpr double kRetryInterval = 5;  // seconds
/// After such a long absence, a lost connection is retried only once before the player is asked.
constexpr double m_LogicSwitchBackstageTime = 180;  // seconds

bool WasLongAway() {
    const auto root = LogicCoreBehavior::instance;
    return root && root->GetTimeAway() >= m_LogicSwitchBackstageTime;
}

SceneType CurrentScene() {
    const auto scenes = GameSceneCtrl::Instance();
    return scenes ? scenes->GetCurrentScene() : SceneType::NONE;
}

/// Shows that the client is reconnecting, but never during a battle, nor over a question whose
/// answers both end the connection.
void ShowReconnecting() {
    if (NetMgr::Instance()->GetLogicNetMgr()->HasDisconnectMessage()) return;
    const SceneType scene = CurrentScene();
    if (scene == SceneType::LOGIN || scene == SceneType::LOBBY)
        UIWaitTips::Open(kRetryInterval + 1,
                         UIManager::Instance()->GetLanguageByKey(Texts::RestoringConnection));
}

bool CanAsk() {
    const auto scenes = GameSceneCtrl::Instance();
    return !UIManager::Instance()->IsWindowVisable("UIMessageBox") &&
           !(scenes && scenes->IsLoadingScene());
}

}  // namespace

void LogicNetMgr::StartConnect(std::string strGatewayIP, int iGatewayPort) {
    m_strLogicGatewayIP = std::move(strGatewayIP);
    m_iLogicGatewayPort = iGatewayPort;
    m_LogicNetConnectStatus = Status::CONNECTING;
    m_LogicReconnectCnt = 0;
}

void LogicNetMgr::CloseConnect() {
    m_LogicNetConnectStatus = Status::NONE;
    m_LogicNetLoginStatus = LogicNetLoginStatus::NONE;
    m_DisconnectMessage.reset();
}

void LogicNetMgr::DisconnectWithMessage(std::string why) {
    m_Net.CloseLogicConnect();
    m_Net.CloseBattleServers();  // or two devices would keep taking the battle from each other
    m_DisconnectMessage = std::move(why);
    m_IsClientOld = false;
    AskPlayer();
}

void LogicNetMgr::OfferUpdate(std::string why) {
    m_DisconnectMessage = std::move(why);
    m_IsClientOld = true;
}

void LogicNetMgr::ConnectSucc() {
    ++m_LinkNumber;
    m_IsRetryDue = false;
    UIWaitTips::Hide(true);
    if (IsAskingToRetry()) UIMessageBox::Hide();

    // A retry can also succeed while the player is already being asked.
    const bool isReconnect =
        m_LogicNetConnectStatus == Status::CONNECT_RETRY || IsLogiceNetLoginSucc();
    m_LogicNetConnectStatus = Status::CONNECT_SUCC;
    if (isReconnect) {
        LogUtils::Log("Reconnect to logic Gateway succ...", true);
        UIManager::PostMessage(UIMsgIDDef::NetReConnectLogic_Succ);
        if (!IsLogiceNetLoginSucc()) return;
        m_Net.GetSendMsgHandler()->OnLogicReLoginReq();
        ShowReconnecting();  // a server may ignore what players do before it has accepted the login
    } else {
        // The code that opened the connection sends the first message.
        LogUtils::Log("Connect to logic Gateway succ...", true);
        UIManager::PostMessage(UIMsgIDDef::NetConnectLogic_Succ);
        UI::UIMessager::Broadcast(UILogicMsgIDDef::BATTLE_AUTO_CONNECTSERVER_SUC);
    }
}

void LogicNetMgr::ConnectFailed() {
    if (m_LogicNetConnectStatus == Status::CONNECT_SUCC) {
        m_LogicNetConnectStatus = Status::CONNECT_RETRY;
        m_LastLogicReconnectTime = Clock::RealTime();
        if (WasLongAway())
            m_LogicReconnectCnt = std::max(m_LogicReconnectCnt, kMaxLogicRetries - 1);
        if (IsLogiceNetLoginSucc()) {
            UIWaitTips::Hide(true);  // no answer will come, and the spinner would cover a battle
            ShowReconnecting();
        }
    }
    UIManager::PostMessage(UIMsgIDDef::NetLogic_NetError);
}

void LogicNetMgr::OnLoginRsp(const proto::S2cLoginRsp& rsp) {
    if (rsp.RetCode != 0) return;
    m_LogicNetLoginStatus = LogicNetLoginStatus::LOGIN_SUCC;
    m_LogicReconnectCnt = 0;  // not earlier: a gateway may answer for a dead server
}

void LogicNetMgr::OnFixedUpdate() {
    if (m_LogicNetConnectStatus == Status::CONNECT_RETRY) UpdateLogicReConnect();
    const bool needsAnswer =
        m_DisconnectMessage || m_LogicNetConnectStatus == Status::CONNECT_RETRY_END;
    if (needsAnswer && CanAsk()) AskPlayer();
}

void LogicNetMgr::UpdateLogicReConnect() {
    if (Clock::RealTime() - m_LastLogicReconnectTime >= kRetryInterval) {
        // In a stage, the question to the player would cover the battle, which goes on.
        const bool isInStage = CurrentScene() == SceneType::PVCBATTLE;
        if (m_LogicReconnectCnt >= kMaxLogicRetries && !isInStage) return GiveUp();
        Retry();
    }
    // Resolving the server's name can make an attempt last longer than kRetryInterval. The next one
    // then waits for its end: if each one replaced the last, none would ever succeed.
    if (!m_IsRetryDue || m_Net.IsConnectingLogicServer()) return;
    m_IsRetryDue = false;
    m_Net.ReconnectLogicServers();
}

void LogicNetMgr::GiveUp() {
    m_LogicNetConnectStatus = Status::CONNECT_RETRY_END;
    m_LogicReconnectCnt = 0;
    UIWaitTips::Hide(true);
}

void LogicNetMgr::Retry() {
    ShowReconnecting();
    m_LogicNetConnectStatus = Status::CONNECT_RETRY;
    m_LastLogicReconnectTime = Clock::RealTime();
    ++m_LogicReconnectCnt;
    m_IsRetryDue = true;
}

/// Called repeatedly until the player answers, as a scene change closes the question and other
/// message boxes may come first.
void LogicNetMgr::AskPlayer() {
    const auto leave = [] { LogicCoreBehavior::instance->ReBackSceneToLogin(); };
    if (m_DisconnectMessage && m_IsClientOld) {
        // Wait for the end of the battle: either answer would end it, and a won stage still counts
        // after the update. While connected, also let the player see the rewards.
        const bool isOver = m_LogicNetConnectStatus == Status::NONE &&
                            UIManager::Instance()->IsWindowVisable("UIBattleResult");
        if (isOver || !IsBattleScene(CurrentScene()))
            LogicCoreBehavior::instance->ShowErrClientVersion(*m_DisconnectMessage);
    } else if (m_DisconnectMessage) {
        UIMessageBox::Show({.content = *m_DisconnectMessage,
                            .confirmCallback = leave,
                            .m_SureStr = TextOf(Texts::BackToLogin)});
    } else {
        UIMessageBox::Show({TextOf(Texts::ConnectionLost), MessageBoxType::MESSAGEBOXTYPE_FULL,
                            engine::Callback<void()>::Of<&LogicNetMgr::Retry>(this), leave,
                            TextOf(Texts::Reconnect), TextOf(Texts::BackToLogin)});
    }
}

bool LogicNetMgr::IsAskingToRetry() {
    const std::any param = UIManager::Instance()->GetParam("UIMessageBox");
    const auto* box = std::any_cast<UIMessageBox::InputParam>(&param);
    return box && UIManager::Instance()->IsWindowVisable("UIMessageBox") &&
           box->confirmCallback == engine::Callback<void()>::Of<&LogicNetMgr::Retry>(this);
}

bool LogicNetMgr::IsNetworkDelay() const {
    constexpr int kSlowPing = 500;  // milliseconds
    return engine::Application::Network() == engine::Reachability::None ||
           m_Net.GetNetRecvLogicMsgHandler()->GetLogicPingTime() >= kSlowPing;
}

bool LogicNetMgr::ShowNetworkDelayTips() {
    const NetMgr* net = NetMgr::Instance();
    const LogicNetMgr* link = net ? net->GetLogicNetMgr() : nullptr;
    if (link && !link->IsNetworkDelay()) return false;
    UICommonTips::Show(Texts::ConnectionIsSlow);
    return true;
}
