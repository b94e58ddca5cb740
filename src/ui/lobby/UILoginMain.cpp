#include "ui/lobby/UILoginMain.h"

#include <utility>

#include "app/ProcedureCheckVersion.h"
#include "engine/core/Random.h"
#include "engine/device/LoginSdk.h"
#include "engine/drawing/Camera.h"
#include "foundation/LogUtils.h"
#include "platform/SDKMgr.h"
#include "platform/VersionUpdateMgr.h"
#include "ui/framework/EngineUtils.h"
#include "ui/framework/UIBinder.h"
#include "ui/framework/UICommonTips.h"
#include "ui/framework/UIDeviceConfig.h"
#include "ui/framework/UIManager.h"
#include "ui/framework/UIWaitTips.h"
#include "ui/lobby/UIMainContext.h"
#include "ui/lobby/UIVersionConfig.h"

const UIServersListConfig::ServerNode& UILoginMain::ServerNodeInfo() {
    return UIMainContext::serverNodeInfo;
}

void UILoginMain::SetServerNodeInfo(UIServersListConfig::ServerNode server) {
    UIMainContext::serverNodeInfo = std::move(server);
    if (auto* shown = UIManager::Instance()->GetUIWindow<UILoginMain>("UILoginMain"))
        shown->SetLoginServerName();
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
    RegisterMessage(UIMsgIDDef::SDK_LOGIN_SUCCESS, &UILoginMain::OnSdkLoginSuccess);
    RegisterMessage(UIMsgIDDef::SDK_LOGIN_FAILED, &UILoginMain::OnSdkLoginFailed);
}

void UILoginMain::OnShow() {
    const SceneType* comesFrom = Param<SceneType>();
    if (const VersionUpdateMgr* versions = VersionUpdateMgr::Instance())
        m_TxtVersion->SetText(versions->GetUIVersionConfig()->GetClientVersion());
    EngineUtils::SetActiveFalse(m_GoAccountRoot);
    OnInitLastServer();
    SetLoginServerName();
    if (comesFrom && *comesFrom == SceneType::NONE) SDKMgr::Inst().onLogin();
}

void UILoginMain::OnInitLastServer() {
    const UIManager& ui = *UIManager::Instance();
    const UIServersListConfig& servers = *ui.GetServersListConfig();
    UIServersListConfig::ServerNode last =
        servers.GetGetServersByServersID(ui.GetDeviceConfig()->GetDevLastLoginServersID());
    UIMainContext::serverNodeInfo = last ? std::move(last) : servers.GetGetServersByIndex(0);
}

void UILoginMain::SetLoginServerName() {
    if (ServerNodeInfo()) m_TxtServerName->SetText(ServerNodeInfo()->ServersName());
}

void UILoginMain::OnSdkLoginSuccess(const engine::SdkUser& user) {
    UIMainContext::AccountID = user.uid;
    UIMainContext::SDKToken = user.token;
    UIMainContext::ChannelCode = engine::LoginSdk::ParentChannelType();
    LogUtils::Log("UILoginMain: logged in as {0}", user.uid);
}

void UILoginMain::OnSdkLoginFailed(const engine::SdkError& error) {
    UICommonTips::Show(error.errMsg);
}

void UILoginMain::OnClickBtnServer() {
    if (!ProcedureCheckVersion::bGov) UIManager::Instance()->ShowWindow("UISelectServerMain");
}

void UILoginMain::OnClickBtngonggao() {
    UIManager::Instance()->ShowWindow("UIGonggao");
}

void UILoginMain::OnClickBtnLogin() {
    UIManager::Instance()->GetCamera()->clearFlags = engine::ClearFlags::Depth;
    OnDoEnterGame();
}

void UILoginMain::OnInputAccountNameChanged(const std::string& text) {
    UIMainContext::AccountID = text;
}

void UILoginMain::OnClickBtnRandomName() {
    m_InputAccountName->SetText(std::to_string(engine::Random::Int(1000, 100000)));
}

void UILoginMain::OnDoEnterGame() {
    constexpr float kLongestWait = 5, kBeforeSpinner = 0.5f;  // seconds
    if (!ServerNodeInfo())
        UIManager::Instance()->ShowWindow("UIAccLevelUpTips");
    else if (UIMainContext::AccountID.empty())
        SDKMgr::Inst().onLogin();
    else
        UIWaitTips::Open(kLongestWait, kBeforeSpinner);
}
