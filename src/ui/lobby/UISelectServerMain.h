#pragma once

#include <vector>

#include "engine/canvas/Text.h"
#include "session/ServerNode.h"
#include "ui_framework/UIIWindow.h"
#include "ui_framework/UIWidget.h"

class UISelectServerItemWidget;
class UISelectServerRangeItemWidget;

/// Lets the player choose a server: ten on each page, and the last one played on its own page. The
/// parameter is the WindowSource that opened it.
class UISelectServerMain : public UIIWindow {
  public:
    enum class WindowSource : int32_t {
        Login = 0,   // the server is for the next login
        person = 1,  // the player logs out, then logs in there
    };

    static constexpr int ServerCntPerGroup = 10;

    void Bind(UIBinder& ui) override;
    void OnOpen() override;

    void OnClickBtnServerRangeItem(int serverGroupKey);

  private:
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

/// A server to choose, with a light for its status.
class UISelectServerItemWidget : public UIWidget {
  public:
    void Bind(UIBinder& ui) override;
    void OnShow(ServerNode server, UISelectServerMain::WindowSource windowSource);

  private:
    void OnClickBtnServerItem();

    ServerNode m_ServerNodeInfo;
    UISelectServerMain::WindowSource m_WindowScource = UISelectServerMain::WindowSource::Login;

    engine::Ref<engine::Text> m_TxtServerName;
    engine::Ref<engine::Object> m_GoRedFlag, m_GoGryFlag, m_GoLvFlag;
    engine::Ref<engine::Object> m_BtnServerItem;
};

/// The button for a page of servers.
class UISelectServerRangeItemWidget : public UIWidget {
  public:
    void Bind(UIBinder& ui) override;
    void OnInit(UIBase* parentGUI) override;
    /// `key`: the number of the page, from 0.
    void OnShow(int key, bool isCurSelect);

  private:
    engine::Ref<UISelectServerMain> m_UISelectServerMain;
    int m_ServerGroupKey = 0;

    engine::Ref<engine::Object> m_BtnServerRangeItem, m_GoLight;
    engine::Ref<engine::Text> m_TxtServerRange;
};
