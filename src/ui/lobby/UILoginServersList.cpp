/*
 * Fills a grid with one entry per server of the configured list and lets a tap choose one. OnOpen
 * hands each server to an entry's OnInit, which keeps it, and the tap handler set in Bind later
 * passes it to UILoginMain.
 */
#include "ui/lobby/UILoginServersList.h"

#include <utility>

#include "session/UIServersListConfig.h"
#include "texts/Login.h"
#include "ui/lobby/UILoginMain.h"
#include "ui_framework/EngineUtils.h"
#include "ui_framework/UIBinder.h"
#include "ui_framework/UIManager.h"

void UILoginServersList::Bind(UIBinder& ui) {
    ui(m_BtnClose, "m_BtnClose", [this] { Close(); });
    ui(m_TxtServerTips, "Right/m_TxtServerTips", Texts::ChooseServer);
    ui(m_ServersGridRoot, "Right/sc/m_ServersGridRoot");
    ui(m_ServerNode, "Right/sc/m_ServersGridRoot/m_ServerNode");
}

void UILoginServersList::OnOpen() {
    ShowEntries(m_ServersGridRoot, m_ServerNode, m_ServerNodes,
                UIManager::Instance()->GetServersListConfig()->GetServersList(),
                [](UILoginServersNode& node, const ServerNode& server) { node.OnInit(server); });
}

void UILoginServersNode::Bind(UIBinder& ui) {
    // Reads m_ServerNodeInfo at the moment of the tap, so it passes on the server from the latest
    // OnInit, which runs after Bind.
    ui(m_BtnServer, "m_BtnServer", [this] { UILoginMain::SetServerNodeInfo(m_ServerNodeInfo); });
    ui(m_ServerName, "m_ServerName");
    ui(m_ServerMaintain, "m_ServerMaintain");
    ui(m_ServerSmooth, "m_ServerSmooth");
    ui(m_ServerFull, "m_ServerFull");
}

void UILoginServersNode::OnInit(ServerNode server) {
    m_ServerNodeInfo = std::move(server);
    m_ServerName->SetText(m_ServerNodeInfo->ServersName());
    // Each mark tests the same Status for a different number, so at most one shows: 1 shows only
    // m_ServerSmooth, and 3 would hide them all.
    EngineUtils::SetActive(m_ServerMaintain, m_ServerNodeInfo->Status == 0);
    EngineUtils::SetActive(m_ServerSmooth, m_ServerNodeInfo->Status == 1);
    EngineUtils::SetActive(m_ServerFull, m_ServerNodeInfo->Status == 2);
}
