#pragma once

#include <vector>

#include "ui/framework/UIIWindow.h"
#include "ui/framework/UIServersListConfig.h"

class UISelectServerItemWidget;
class UISelectServerRangeItemWidget;

/// Lets the player choose a server: ten on each page, and the one played last on a page of its own.
/// Its parameter is the WindowSource that it was opened from.
class UISelectServerMain : public UIIWindow {
  public:
    enum class WindowSource : int32_t {
        Login = 0,   // the server is for the next login
        person = 1,  // the player logs out and in again there
    };

    static constexpr int ServerCntPerGroup = 10;

    void Bind(UIBinder& ui) override;
    void OnShow() override;

    void OnClickBtnServerRangeItem(int serverGroupKey);

  private:
    using ServerNode = UIServersListConfig::ServerNode;

    void OnInitServerListData();
    void OnShowServerListView();
    void OnShowSeverListItemView();
    void OnClickBtnLastLogin();

    static constexpr int kRecent = -1;

    WindowSource m_WindowSource = WindowSource::Login;
    int m_LastServerGroupIndex = kRecent;  // the page that is shown
    std::vector<ServerNode> m_RecentServerList;
    std::vector<std::vector<ServerNode>> m_ServerGroupList;

    engine::Ref<engine::Object> m_BtnCloseBg, m_BtnQuit;
    engine::Ref<engine::Object> m_BtnLastLogin, m_GoLastLight;
    engine::Ref<engine::Object> m_TransRangeItemParent, m_RangeItem;
    engine::Ref<engine::Object> m_TransServerItemParent, m_ServerItem;
    std::vector<engine::Ref<UISelectServerRangeItemWidget>> m_UISelectServerRangeItemWidgetList;
    std::vector<engine::Ref<UISelectServerItemWidget>> m_UISelectServerItemWidgetList;
};
