#pragma once

// Ready for use: nothing in the game needs it yet.

#include <vector>

#include "engine/canvas/Text.h"
#include "session/ServerNode.h"
#include "ui_framework/UIIWindow.h"
#include "ui_framework/UIWidget.h"

/// A server to choose for the next login.
class UILoginServersNode : public UIWidget {
  public:
    void Bind(UIBinder& ui) override;
    void OnInit(ServerNode server);

  private:
    using UIWidget::OnInit;

    ServerNode m_ServerNodeInfo;
    engine::Ref<engine::Text> m_ServerName;
    engine::Ref<engine::Object> m_ServerMaintain, m_ServerSmooth, m_ServerFull;
    engine::Ref<engine::Object> m_BtnServer;
};

/// All servers on one page: a simple UISelectServerMain for clients with few servers.
class UILoginServersList : public UIIWindow {
  public:
    void Bind(UIBinder& ui) override;
    void OnOpen() override;

  private:
    engine::Ref<engine::Object> m_BtnClose, m_ServersGridRoot, m_ServerNode;
    engine::Ref<engine::Text> m_TxtServerTips;
    std::vector<engine::Ref<UILoginServersNode>> m_ServerNodes;
};
