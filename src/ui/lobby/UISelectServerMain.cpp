/*
 * Shows the servers in pages and lets the player pick one. Opening the window rebuilds the pages
 * and the recent list from the server configuration, then draws the page buttons and the entries
 * of the current page. A page button calls back into the window, which changes
 * m_LastServerGroupIndex and draws both lists again, so that index alone decides what is shown and
 * lit. A tap on an entry ends the choice, in a way that depends on the window source handed down
 * to it.
 */
#include "ui/lobby/UISelectServerMain.h"

#include <utility>

#include "player/AccountDataMgr.h"
#include "player/PlayerDataMgr.h"
#include "session/LogicCoreBehavior.h"
#include "session/UIServersListConfig.h"
#include "texts/Login.h"
#include "ui/lobby/UILoginMain.h"
#include "ui_framework/EngineUtils.h"
#include "ui_framework/UIBinder.h"
#include "ui_framework/UIDeviceConfig.h"
#include "ui_framework/UIManager.h"
#include "ui_framework/UIWindowRegistry.h"

void UISelectServerMain::Bind(UIBinder& ui) {
    ui(m_BtnCloseBg, "m_BtnCloseBg", [this] { Close(); });
    ui(m_BtnQuit, "m_BtnQuit", [this] { Close(); });
    ui(m_BtnLastLogin, "scL/gr/zuijin/m_BtnLastLogin", &UISelectServerMain::OnClickBtnLastLogin);
    ui(m_GoLastLight, "scL/gr/zuijin/m_BtnLastLogin/m_GoLastLight");
    ui(m_TransRangeItemParent, "scL/gr/m_TransRangeItemParent");
    ui(m_RangeItem, "scL/gr/m_TransRangeItemParent/UISelectServerRangeItemWidget");
    ui(m_TransServerItemParent, "sc2/m_TransServerItemParent");
    ui(m_ServerItem, "sc2/m_TransServerItemParent/UISelectServerItemWidget");
}

void UISelectServerMain::OnOpen() {
    // Without a parameter the window keeps the source it already has, which is Login at first.
    if (const auto* source = Param<WindowSource>()) m_WindowSource = *source;
    OnInitServerListData();
    OnShowServerListView();
}

void UISelectServerMain::OnInitServerListData() {
    const UIManager& ui = *UIManager::Instance();
    const UIServersListConfig& config = *ui.GetServersListConfig();
    const std::vector<ServerNode>& servers = config.GetServersList();

    m_ServerGroupList.clear();
    for (size_t i = 0; i < servers.size(); ++i) {
        // A new page starts at servers 0, 10, 20 and so on, so 23 servers give pages of 10, 10 and
        // 3. Index 0 also passes this test, so back() below has a page to work on from the first
        // server.
        if (i % ServerCntPerGroup == 0) m_ServerGroupList.emplace_back();
        m_ServerGroupList.back().push_back(servers[i]);
    }

    // Goes back to the recent page because the pages were just rebuilt, and an index from an
    // earlier opening might lie beyond their end.
    m_LastServerGroupIndex = kRecent;
    m_RecentServerList.clear();
    ServerNode last =
        config.GetGetServersByServersID(ui.GetDeviceConfig()->GetDevLastLoginServersID());
    // New players see the server that the login screen has chosen for them.
    if (!last) last = config.GetGetServersByIndex(0);
    // A null server is kept out of the list, since the entry widgets read through it. The recent
    // page is then empty.
    if (last) m_RecentServerList.push_back(std::move(last));
}

void UISelectServerMain::OnShowServerListView() {
    const int pages = static_cast<int>(m_ServerGroupList.size());
    // The loop below indexes one widget for each page, so the widget list has to be filled first.
    CreateWidgetWithRoot(m_TransRangeItemParent, m_RangeItem, pages,
                         m_UISelectServerRangeItemWidgetList);
    for (int page = 0; page < pages; ++page)
        m_UISelectServerRangeItemWidgetList[page]->OnShow(page, page == m_LastServerGroupIndex);
    // Pages count from 0 and never equal kRecent, which is -1. On the recent page this light is
    // therefore on and the page buttons are all dark.
    EngineUtils::SetActive(m_GoLastLight, m_LastServerGroupIndex == kRecent);
    OnShowSeverListItemView();
}

void UISelectServerMain::OnShowSeverListItemView() {
    // The index must be kRecent or a page that exists, as it is not checked against the list here.
    // The reference avoids a copy of the page.
    const std::vector<ServerNode>& servers = m_LastServerGroupIndex == kRecent
                                                 ? m_RecentServerList
                                                 : m_ServerGroupList[m_LastServerGroupIndex];
    CreateWidgetWithRoot(m_TransServerItemParent, m_ServerItem, static_cast<int>(servers.size()),
                         m_UISelectServerItemWidgetList);
    for (size_t i = 0; i < servers.size(); ++i)
        m_UISelectServerItemWidgetList[i]->OnShow(servers[i], m_WindowSource);
    m_TransServerItemParent->Box()->SetAnchoredPosition({});  // scroll back to the top
}

void UISelectServerMain::OnClickBtnServerRangeItem(int serverGroupKey) {
    // The key comes from a page button, which got it from the loop in OnShowServerListView(), so
    // it is the index of a page.
    m_LastServerGroupIndex = serverGroupKey;
    OnShowServerListView();
}

void UISelectServerMain::OnClickBtnLastLogin() {
    m_LastServerGroupIndex = kRecent;
    OnShowServerListView();
}

void UISelectServerItemWidget::Bind(UIBinder& ui) {
    ui(m_TxtServerName, "m_TxtServerName");
    ui(m_GoRedFlag, "m_TxtServerName/m_GoRedFlag");
    ui(m_GoGryFlag, "m_TxtServerName/m_GoGryFlag");
    ui(m_GoLvFlag, "m_TxtServerName/m_GoLvFlag");
    ui(m_BtnServerItem, "m_BtnServerItem", &UISelectServerItemWidget::OnClickBtnServerItem);
}

void UISelectServerItemWidget::OnShow(ServerNode server,
                                      UISelectServerMain::WindowSource windowSource) {
    // The parameter is moved from here, so the lines below read the member instead.
    m_ServerNodeInfo = std::move(server);
    m_WindowScource = windowSource;
    m_TxtServerName->SetText(m_ServerNodeInfo->ServersName());
    EngineUtils::SetActive(m_GoRedFlag, m_ServerNodeInfo->Status == 2);
    EngineUtils::SetActive(m_GoGryFlag, m_ServerNodeInfo->Status == 0);
    EngineUtils::SetActive(m_GoLvFlag, m_ServerNodeInfo->Status == 1);
}

void UISelectServerItemWidget::OnClickBtnServerItem() {
    // From the login screen it is enough to hand over the server and disable the window. Any other
    // source goes on to the automatic login.
    if (m_WindowScource == UISelectServerMain::WindowSource::Login) {
        UILoginMain::SetServerNodeInfo(m_ServerNodeInfo);
        UIManager::Instance()->DisableWindow("UISelectServerMain");
        return;
    }
    // The login screen then logs in automatically.
    PlayerDataMgr::GetDataMgr<AccountDataMgr>()->SetAutoLoginInfo(true, m_ServerNodeInfo);
    LogicCoreBehavior::instance->ReBackSceneToLogin();
}

void UISelectServerRangeItemWidget::Bind(UIBinder& ui) {
    // The key is read at the time of the tap, so this one binding stays right when OnShow() gives
    // the widget another page.
    ui(m_BtnServerRangeItem, "m_BtnServerRangeItem",
       [this] { m_UISelectServerMain->OnClickBtnServerRangeItem(m_ServerGroupKey); });
    ui(m_GoLight, "m_GoLight");
    ui(m_TxtServerRange, "m_TxtServerRange");
}

void UISelectServerRangeItemWidget::OnInit(UIBase* parentGUI) {
    // The parent has to be a UISelectServerMain: the cast gives null for another type, and a tap
    // calls through this pointer.
    m_UISelectServerMain = dynamic_cast<UISelectServerMain*>(parentGUI);
}

void UISelectServerRangeItemWidget::OnShow(int key, bool isCurSelect) {
    constexpr int kCount = UISelectServerMain::ServerCntPerGroup;
    m_ServerGroupKey = key;
    // Turns the page number into server numbers that count from 1: key 0 gives 1 to 10, key 2
    // gives 21 to 30. A last page with fewer servers still names the full range.
    m_TxtServerRange->SetText(UIManager::Instance()->GetLanguageByKey(
        Texts::ServersFromTo, key * kCount + 1, (key + 1) * kCount));
    EngineUtils::SetActive(m_GoLight, isCurSelect);
}
