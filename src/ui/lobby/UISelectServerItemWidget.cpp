/*
 * Fills one entry of the server list and carries out the choice when the player taps it. OnShow()
 * stores the server and the window source in the widget, and the click handler later reads both.
 * The source decides whether the choice goes back to the login screen or leads to a return to the
 * login scene.
 */
#include "ui/lobby/UISelectServerItemWidget.h"

#include <utility>

#include "app/LogicCoreBehavior.h"
#include "player/AccountDataMgr.h"
#include "player/PlayerDataMgr.h"
#include "ui/framework/EngineUtils.h"
#include "ui/framework/UIBinder.h"
#include "ui/framework/UIManager.h"
#include "ui/lobby/UILoginMain.h"

void UISelectServerItemWidget::Bind(UIBinder& ui) {
    ui(m_TxtServerName, "m_TxtServerName");
    ui(m_GoRedFlag, "m_TxtServerName/m_GoRedFlag");
    ui(m_GoGryFlag, "m_TxtServerName/m_GoGryFlag");
    ui(m_GoLvFlag, "m_TxtServerName/m_GoLvFlag");
    ui(m_BtnServerItem, "m_BtnServerItem", &UISelectServerItemWidget::OnClickBtnServerItem);
}

void UISelectServerItemWidget::OnShow(UIServersListConfig::ServerNode server,
                                      UISelectServerMain::WindowSource windowSource) {
    m_ServerNodeInfo = std::move(server);
    m_WindowScource = windowSource;
    m_TxtServerName->SetText(m_ServerNodeInfo->ServersName());
    // The three tests exclude each other, so at most one flag is lit. A Status of 3, for example,
    // turns all of them off.
    EngineUtils::SetActive(m_GoRedFlag, m_ServerNodeInfo->Status == 2);
    EngineUtils::SetActive(m_GoGryFlag, m_ServerNodeInfo->Status == 0);
    EngineUtils::SetActive(m_GoLvFlag, m_ServerNodeInfo->Status == 1);
}

void UISelectServerItemWidget::OnClickBtnServerItem() {
    if (m_WindowScource == UISelectServerMain::WindowSource::Login) {
        UILoginMain::SetServerNodeInfo(m_ServerNodeInfo);
        UIManager::Instance()->DisableWindow("UISelectServerMain");
        return;
    }
    // The login screen goes on from there by itself.
    PlayerDataMgr::GetDataMgr<AccountDataMgr>()->SetAutoLoginInfo(true, m_ServerNodeInfo);
    // The choice is stored before the scene change is requested.
    LogicCoreBehavior::instance->ReBackSceneToLogin();
}
