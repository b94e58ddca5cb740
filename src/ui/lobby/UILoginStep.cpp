#include "ui/lobby/UILoginStep.h"

#include "device/Android.h"
#include "engine_core/Clock.h"
#include "engine_core/Settings.h"
#include "net/LogicNetMgr.h"
#include "net/NetMgr.h"
#include "net_messages/Login.h"
#include "player/PlayerDataMgr.h"
#include "session/GameSceneCtrl.h"
#include "session/UIMainContext.h"
#include "session/UIServersListConfig.h"
#include "session/UIUserConfig.h"
#include "texts/Connection.h"
#include "ui_framework/UIDeviceConfig.h"
#include "ui_framework/UIManager.h"
#include "ui_framework/dialogs/UICommonTips.h"
#include "ui_framework/dialogs/UIMessageBox.h"
#include "ui_framework/dialogs/UIWaitTips.h"
#include "ui_framework/messages/Login.h"
#include "ui_framework/texts/TextOf.h"

namespace {

constexpr float kTimeout = 5, kSpinnerDelay = 0.5f;  // seconds

const LogicNetMgr& Session() {
    return *NetMgr::Instance()->GetLogicNetMgr();
}

std::string OwnServerSetting() {
    return UIMainContext::AccountID + "own_server";
}

}  // namespace

void UILoginStep::Created() {
    RegisterMessage(UIMsgIDDef::NetConnectLogic_Succ, &UILoginStep::OnConnected);
    RegisterMessage(UIMsgIDDef::NetLogic_NetError, &UILoginStep::OnLogicNetError);
    RegisterMessage(UIMsgIDDef::NetLogicLogin_Succ, &UILoginStep::OnLoginSucc);
    RegisterMessage(UIMsgIDDef::NetLogicLogin_Failed, &UILoginStep::OnLoginRefused);
}

void UILoginStep::ConnectServers(const std::string& host, int port) {
    if (Session().IsLogiceNetLoginSucc()) return;  // double tap: the next scene is already loading
    // Over a slow connection, a player who keeps tapping would otherwise never get in.
    const bool isConnecting = Session().GetLogicNetConnectStatus() != LogicNetConnectStatus::NONE;
    if (isConnecting && engine::Clock::RealTime() < m_GiveUpTime) return;
    UIWaitTips::Open(kTimeout, kSpinnerDelay);
    // Connecting ends by itself, but can take longer when a name server is down.
    if (!NetMgr::Instance()->IsConnectingLogicServer())
        NetMgr::Instance()->ConnectLogicServers(host, port);
    StartTimeout();
}

void UILoginStep::OnConnected() {
    StartTimeout();  // the server gets its full time, however long connecting took
    OnConnectLogicSucc();
}

void UILoginStep::StartTimeout() {
    m_GiveUpTime = engine::Clock::RealTime() + kTimeout;
    StopRoutines();
    Start(WaitForAnswer());
}

/// Shows a tip if the server does not answer in time. A later answer still counts.
engine::Routine UILoginStep::WaitForAnswer() {
    co_await engine::Seconds(kTimeout);
    const bool isWaiting = Session().GetLogicNetConnectStatus() != LogicNetConnectStatus::NONE;
    if (isWaiting && !Session().IsLogiceNetLoginSucc()) UICommonTips::Show(Texts::ServerOutOfReach);
}

/// After the login a broken connection is restored automatically. Before it, the player retries by
/// hand, so the automatic attempts are stopped.
void UILoginStep::OnLogicNetError() {
    if (Session().IsLogiceNetLoginSucc()) return;
    NetMgr::Instance()->CloseLogicConnect();
    UIWaitTips::Hide(true);
    UICommonTips::Show(Texts::ServerOutOfReach);
}

void UILoginStep::RememberServer() {
    UIManager& ui = *UIManager::Instance();
    if (const auto& server = UIMainContext::serverNodeInfo) {
        ui.GetDeviceConfig()->SetDevLastLoginServersID(server->ServersID);
        const bool hasRole = UIMainContext::playerID != 0;
        if (hasRole) engine::Settings::SetInt(OwnServerSetting(), server->ServersID);
    }
    ui.GetUserConfig()->SaveConfig();
}

void UILoginStep::ReturnToOwnServer() {
    const UIManager& ui = *UIManager::Instance();
    const int server = engine::Settings::GetInt(OwnServerSetting());
    if (ui.GetServersListConfig()->GetGetServersByServersID(server))
        ui.GetDeviceConfig()->SetDevLastLoginServersID(server);
}

void UILoginStep::GoToLobbyLater() {
    UIWaitTips::Open(kTimeout, kSpinnerDelay);
    Start(WaitForLobby());
}

engine::Routine UILoginStep::WaitForLobby() {
    co_await engine::Seconds(kTimeout);
    const bool isLoggedIn = Session().IsLogiceNetLoginSucc();
    if (isLoggedIn) GameSceneCtrl::Instance()->ChangeScene(SceneType::LOBBY, "lobby");
}

void UILoginStep::OnLoginRefused(const proto::S2cLoginRsp& rsp) {
    NetMgr::Instance()->CloseLogicConnect();
    // The next attempt must log in to the channel again, as this key would fail again.
    if (rsp.reason == "ErrLoginKeyMismatch") UIMainContext::AccountID.clear();
    OnLoginFailed(rsp);
}

void UILoginStep::ShowRefusal(const proto::S2cLoginRsp& rsp, bool restarts) {
    UIMessageBox::InputParam box{.content = PlayerDataMgr::TextOfRefusal(rsp)};
    if (restarts) {
        box.confirmCallback = [] { Android::ReStartApp(); };
        box.m_SureStr = TextOf(Texts::Restart);
    }
    UIMessageBox::Show(std::move(box));
}
