#include "net/NetMgr.h"

#include "net/LogicNetMgr.h"
#include "net/NetRecvLogicMsgHandler.h"
#include "net/NetSendMsgHandler.h"

NetMgr::NetMgr()
    : m_SendMsgHandler(std::make_unique<NetSendMsgHandler>()),
      m_NetRecvLogicMsgHandler(std::make_unique<NetRecvLogicMsgHandler>()),
      m_LogicNetMgr(std::make_unique<LogicNetMgr>()) {}

NetMgr::~NetMgr() = default;

void NetMgr::OnCreate() {
    m_instance = this;
}

void NetMgr::OnDestory() {
    m_instance = nullptr;
}

void NetMgr::OnInit() {}
void NetMgr::OnFixedUpdate() {}
void NetMgr::ConnectLogicServers(std::string_view, int) {}
void NetMgr::CloseLogicConnect() {}
void NetMgr::ProcessLogicSocketError(int32_t) {}
void NetMgr::SendLogic(const proto::Message&, const proto::MessageInfo&) {}
