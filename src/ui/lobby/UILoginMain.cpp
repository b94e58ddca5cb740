/*
 * Runs the login screen, from the choice of a server to the entry into the lobby. OnOpen picks a
 * server, the SDK supplies the account, and a tap or the automatic login leads through
 * OnDoEnterGame to a connection. Once connected, the login request goes out, and its reply opens
 * the role creation or the lobby, or shows a refusal. The chosen server and the account live in
 * UIMainContext, shared with the other login windows, so they outlast this window.
 */
#include "ui/lobby/UILoginMain.h"

#include <utility>

#include "engine/device/LoginSdk.h"
#include "engine/drawing/Camera.h"
#include "engine_core/Random.h"
#include "foundation/LogUtils.h"
#include "net/NetMgr.h"
#include "net/NetSendMsgHandler.h"
#include "net_messages/Login.h"
#include "platform/SDKMgr.h"
#include "platform/UIVersionConfig.h"
#include "platform/VersionUpdateMgr.h"
#include "player/AccountDataMgr.h"
#include "player/PlayerDataMgr.h"
#include "session/BuildFlags.h"
#include "session/GameSceneCtrl.h"
#include "session/UIBattleContext.h"
#include "session/UIMainContext.h"
#include "session/UIServersListConfig.h"
#include "texts/General.h"
#include "texts/Login.h"
#include "ui/lobby/UILoginWaitTips.h"
#include "ui/lobby/UISelectServerMain.h"
#include "ui_framework/EngineUtils.h"
#include "ui_framework/UIBinder.h"
#include "ui_framework/UIDeviceConfig.h"
#include "ui_framework/UIManager.h"
#include "ui_framework/UIWindowRegistry.h"
#include "ui_framework/dialogs/LoadFailureDialog.h"
#include "ui_framework/dialogs/UICommonTips.h"
#include "ui_framework/dialogs/UIWaitTips.h"
#include "ui_framework/messages/Login.h"

namespace {

AccountDataMgr& Account() {
    return *PlayerDataMgr::GetDataMgr<AccountDataMgr>();
}

/// Keeps the login screen until the next one has loaded, so that the player never sees an empty
/// screen.
void ShowCreateRole() {
    UIManager::Instance()->ShowWindow("UILoginCreateRole", {}, {}, [](const std::string& name) {
        UIManager& ui = *UIManager::Instance();
        // No instance after the load means that it failed. The dialog receives this same function,
        // and the login windows stay open behind it.
        if (!ui.GetUIWindow("UILoginCreateRole"))
            return AskAfterFailedLoad(name, &ShowCreateRole, LoadFallback::GoOn, {});
        // The player may have tapped again meanwhile. Once connected, the new screen would create a
        // role, with a name that the player has not chosen.
        NetMgr::Instance()->CloseLogicConnect();
        UIWaitTips::Hide(true);
        ui.DisableWindow("UISelectServerMain");  // the role is created on the current server
        ui.DisableWindow("UILoginMain");
    });
}

}  // namespace

// Refers to the shared value itself, so it changes with the next SetServerNodeInfo and may be null
// when no server is known.
const ServerNode& UILoginMain::ServerNodeInfo() {
    return UIMainContext::serverNodeInfo;
}

void UILoginMain::SetServerNodeInfo(ServerNode server) {
    NetMgr::Instance()->CloseLogicConnect();  // a late answer would log in to the previous server
    UIMainContext::serverNodeInfo = std::move(server);
    UIManager& ui = *UIManager::Instance();
    ui.DisableWindow("UILoginCreateRole");  // may be loading for the previous server
    // The name is updated only if the window exists; the choice itself is stored either way.
    if (auto* shown = ui.GetUIWindow<UILoginMain>("UILoginMain")) shown->SetLoginServerName();
}

void UILoginMain::Bind(UIBinder& ui) {
    ui(m_TxtServerName, "account/serverRoot/m_TxtServerName");
    ui(m_BtnServer, "account/serverRoot/m_BtnServer", &UILoginMain::OnClickBtnServer);
    ui(m_GoAccountRoot, "account/m_GoAccountRoot");
    ui(m_InputAccountName, "account/m_GoAccountRoot/m_InputAccountName",
       &UILoginMain::OnInputAccountNameChanged);
    ui(m_BtnRandomName, "account/m_GoAccountRoot/m_BtnRandomName",
       &UILoginMain::OnClickBtnRandomName);
    ui(m_BtnLogin, "account/m_BtnLogin", &UILoginMain::OnClickBtnLogin);
    ui(m_TxtVersion, "m_TxtVersion");
    ui(m_Btngonggao, "gr_R/m_Btngonggao", &UILoginMain::OnClickBtngonggao);
}

void UILoginMain::Created() {
    UILoginStep::Created();
    RegisterMessage(UIMsgIDDef::SDK_LOGIN_SUCCESS, &UILoginMain::OnSdkLoginSuccess);
    RegisterMessage(UIMsgIDDef::SDK_LOGIN_FAILED, &UILoginMain::OnSdkLoginFailed);
}

void UILoginMain::OnOpen() {
    const SceneType* previousScene = Param<SceneType>();
    // Without a version manager the label keeps its text.
    if (const VersionUpdateMgr* versions = VersionUpdateMgr::Instance())
        m_TxtVersion->SetText(versions->GetUIVersionConfig()->GetClientVersion());
    EngineUtils::SetActiveFalse(m_GoAccountRoot);
    // The server must be chosen before its name can be shown.
    OnInitLastServer();
    SetLoginServerName();
    // The channel's login starts by itself only when the parameter says that no scene came before.
    // After a return from another scene, or without a parameter, it waits for a tap on the login
    // button.
    if (previousScene && *previousScene == SceneType::NONE) SDKMgr::Inst().onLogin();
}

void UILoginMain::OnInitLastServer() {
    const AutoLoginInfo& autoLogin = Account().GetAutoLoginInfo();
    const UIManager& ui = *UIManager::Instance();
    const UIServersListConfig& servers = *ui.GetServersListConfig();
    // Three sources are tried in order: the server of a pending automatic login, the one saved on
    // the device, then the first of the list. If the flag is off and the saved ID matches nothing,
    // the entry at index 0 is used.
    ServerNode server = autoLogin.bLoginFlag ? autoLogin.serverNodeInfo : nullptr;
    if (!server)
        server = servers.GetGetServersByServersID(ui.GetDeviceConfig()->GetDevLastLoginServersID());
    UIMainContext::serverNodeInfo = server ? std::move(server) : servers.GetGetServersByIndex(0);
}

void UILoginMain::SetLoginServerName() {
    if (const auto& server = ServerNodeInfo()) m_TxtServerName->SetText(server->ServersName());
}

void UILoginMain::OnSdkLoginSuccess(const engine::SdkUser& user) {
    // Only stores the account. Entering the game still takes a tap or a pending automatic login.
    UIMainContext::AccountID = user.uid;
    UIMainContext::SDKToken = user.token;
    UIMainContext::ChannelCode = engine::LoginSdk::ParentChannelType();
}

void UILoginMain::OnSdkLoginFailed(const engine::SdkError& error) {
    UICommonTips::Show(error.errMsg);
}

void UILoginMain::OnClickBtnServer() {
    // With this flag set the player stays on the server chosen by OnInitLastServer.
    if (BuildFlags::bGov) return;
    UIManager::Instance()->ShowWindow("UISelectServerMain",
                                      UISelectServerMain::WindowSource::Login);
}

void UILoginMain::OnClickBtngonggao() {
    UIManager::Instance()->ShowWindow("UIGonggao");
}

void UILoginMain::OnClickBtnLogin() {
    UIManager::Instance()->GetCamera()->clearFlags = engine::ClearFlags::Depth;
    OnDoEnterGame();
}

void UILoginMain::OnInputAccountNameChanged(const std::string& text) {
    // Replaces the account of the channel, as both are kept in the same field.
    UIMainContext::AccountID = text;
}

void UILoginMain::OnClickBtnRandomName() {
    m_InputAccountName->SetText(std::to_string(engine::Random::Int(1000, 100000)));
}

/// Logs in automatically after the player was sent back here, or has switched servers.
void UILoginMain::OnUpdateAutoLogin() {
    const AutoLoginInfo& autoLogin = Account().GetAutoLoginInfo();
    // Runs in every frame, so it leaves at once unless a login is pending with a known server.
    if (!autoLogin.bLoginFlag || !autoLogin.serverNodeInfo) return;
    // The request stays pending during a scene load and is tried again in the next frame. This
    // check comes before SetServerNodeInfo, which would close the connection.
    if (GameSceneCtrl::Instance()->IsLoadingScene()) return;
    SetServerNodeInfo(autoLogin.serverNodeInfo);
    OnDoEnterGame();
    // Cleared after one attempt, or Frame would close the connection and connect anew in each
    // frame.
    Account().SetAutoLoginInfo(false, nullptr);
}

void UILoginMain::OnDoEnterGame() {
    // Checks what is missing, in order: without a server a window opens, without an account the
    // channel's login starts, and only with both does it connect. After the channel's login the
    // player has to tap again, since its handler does not continue here.
    if (!ServerNodeInfo())
        UIManager::Instance()->ShowWindow("UIAccLevelUpTips");
    else if (UIMainContext::AccountID.empty())
        SDKMgr::Inst().onLogin();
    else
        loginSuccesstoConnect();
}

void UILoginMain::loginSuccesstoConnect() {
    const auto& addresses = ServerNodeInfo()->IpAddr;
    if (addresses.empty()) return UICommonTips::Show(Texts::ServerIsDown);
    // Spreads the players over the addresses of the server. The upper bound has to be exclusive:
    // with three addresses the index runs from 0 to 2.
    const int index = engine::Random::Int(0, static_cast<int>(addresses.size()));
    ConnectServers(addresses[index].ServersIP, addresses[index].ServerrsPort);
}

void UILoginMain::OnConnectLogicSucc() {
    LogUtils::Log("====OnConnectLogicSucc====");
    // A connection made by a tap also drops a pending automatic login, which would otherwise cut
    // it in the next frame.
    Account().SetAutoLoginInfo(false, nullptr);
    NetMgr::Instance()->GetSendMsgHandler()->OnLogicLoginReq();
}

void UILoginMain::OnLoginSucc(const proto::S2cLoginRsp& rsp) {
    LogUtils::Log("UILoginMain:rsp.RetCode{0}rsp.InRoom{1}", rsp.RetCode, rsp.InRoom);
    UILoginWaitTips::Hide();
    UIManager& ui = *UIManager::Instance();
    // Without the SDK the account is saved on the device under the ID that was used.
    if (!SDKMgr::Inst().IsUseSDK())
        ui.GetDeviceConfig()->SetDevLastLoginAccID(UIMainContext::AccountID);
    // Comes before the check for a role, so the server is remembered even for an account that has
    // none there.
    RememberServer();

    if (rsp.reason == "ErrPlayerNotExist") {
        // A new role is created over a new connection. The server would soon cut this one.
        NetMgr::Instance()->CloseLogicConnect();
        return ShowCreateRole();
    }
    const bool isInRoom = rsp.InRoom == 1;
    // Written in both cases, so that no value from an earlier login remains.
    UIMainContext::bLogin_InRoom = isInRoom;
    if (isInRoom) {
        // Data is read only for a player in a room. The group number is stored before the way to
        // the lobby begins.
        UIBattleContext::m_GroupNum = rsp.Data->battle_group_num;
        GoToLobbyLater();
    } else {
        GameSceneCtrl::Instance()->ChangeScene(SceneType::LOBBY, "lobby");
    }
}

void UILoginMain::OnLoginFailed(const proto::S2cLoginRsp& rsp) {
    UILoginWaitTips::Hide();
    // The two reasons about names get a tip of their own and leave the window open for another
    // try.
    if (rsp.reason == "ErrNameBlackword") return UICommonTips::Show(Texts::NameIsRude);
    if (rsp.reason == "ErrNameConflict") return UICommonTips::Show(Texts::NameIsTaken);
    // An outdated client and an unsupported GPU pass true; all remaining reasons pass false.
    ShowRefusal(rsp, rsp.reason == "ErrClientVersionOld" || rsp.reason == "ErrGpuLimited");
}
