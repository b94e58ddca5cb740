/*
 * Declares a list entry that keeps its own server and window source, so that a tap can be handled
 * without asking the window that lists it.
 */
#pragma once

#include "engine/canvas/Text.h"
#include "ui/framework/UIWidget.h"
#include "ui/lobby/UISelectServerMain.h"

/// A server to choose, with a light for how it is doing.
class UISelectServerItemWidget : public UIWidget {
  public:
    void Bind(UIBinder& ui) override;
    void OnShow(UIServersListConfig::ServerNode server,
                UISelectServerMain::WindowSource windowSource);

  private:
    void OnClickBtnServerItem();

    UIServersListConfig::ServerNode m_ServerNodeInfo;
    // Login holds until OnShow() stores the source of the window; the click handler branches on
    // it.
    UISelectServerMain::WindowSource m_WindowScource = UISelectServerMain::WindowSource::Login;

    engine::Ref<engine::Text> m_TxtServerName;
    engine::Ref<engine::Object> m_GoRedFlag, m_GoGryFlag, m_GoLvFlag;
    engine::Ref<engine::Object> m_BtnServerItem;
};
