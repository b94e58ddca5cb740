#include "ui/lobby/UISelectServerMain.h"

#include "ui/framework/EngineUtils.h"
#include "ui/framework/UIBinder.h"
#include "ui/framework/UIDeviceConfig.h"
#include "ui/framework/UIManager.h"
#include "ui/lobby/UISelectServerItemWidget.h"
#include "ui/lobby/UISelectServerRangeItemWidget.h"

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

void UISelectServerMain::OnShow() {
    if (const auto* source = Param<WindowSource>()) m_WindowSource = *source;
    OnInitServerListData();
    OnShowServerListView();
}

void UISelectServerMain::OnInitServerListData() {
    const UIManager& ui = *UIManager::Instance();
    const UIServersListConfig& config = *ui.GetServersListConfig();
    const std::vector<ServerNode>& servers = config.GetServersList();

    m_LastServerGroupIndex = kRecent;
    m_ServerGroupList.clear();
    for (size_t i = 0; i < servers.size(); ++i) {
        if (i % ServerCntPerGroup == 0) m_ServerGroupList.emplace_back();
        m_ServerGroupList.back().push_back(servers[i]);
    }

    m_RecentServerList.clear();
    ServerNode last =
        config.GetGetServersByServersID(ui.GetDeviceConfig()->GetDevLastLoginServersID());
    if (!last) last = config.GetGetServersByIndex(0);
    if (last) m_RecentServerList.push_back(last);
}

void UISelectServerMain::OnShowServerListView() {
    const int pages = static_cast<int>(m_ServerGroupList.size());
    CreateWidgetWithRoot(m_TransRangeItemParent, m_RangeItem, pages,
                         m_UISelectServerRangeItemWidgetList);
    for (int page = 0; page < pages; ++page)
        m_UISelectServerRangeItemWidgetList[page]->OnShow(page, page == m_LastServerGroupIndex);
    EngineUtils::SetActive(m_GoLastLight, m_LastServerGroupIndex == kRecent);
    OnShowSeverListItemView();
}

void UISelectServerMain::OnShowSeverListItemView() {
    const std::vector<ServerNode>& servers = m_LastServerGroupIndex == kRecent
                                                 ? m_RecentServerList
                                                 : m_ServerGroupList[m_LastServerGroupIndex];
    CreateWidgetWithRoot(m_TransServerItemParent, m_ServerItem, static_cast<int>(servers.size()),
                         m_UISelectServerItemWidgetList);
    for (size_t i = 0; i < servers.size(); ++i)
        m_UISelectServerItemWidgetList[i]->OnShow(servers[i], m_WindowSource);
    m_TransServerItemParent->Box()->SetAnchoredPosition({});  // the page before may be scrolled
}

void UISelectServerMain::OnClickBtnServerRangeItem(int serverGroupKey) {
    m_LastServerGroupIndex = serverGroupKey;
    OnShowServerListView();
}

void UISelectServerMain::OnClickBtnLastLogin() {
    m_LastServerGroupIndex = kRecent;
    OnShowServerListView();
}
