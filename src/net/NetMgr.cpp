#include "net/NetMgr.h"

#include "foundation/LogUtils.h"
#include "foundation/Text.h"
#include "net/LogicNetMgr.h"
#include "net/NetRecvLogicMsgHandler.h"
#include "net/NetSendMsgHandler.h"
#include "net/messages/Codec.h"
#include "net/messages/Head.h"
#include "ui/framework/UIWaitTips.h"

NetMgr::NetMgr()
    : m_SendMsgHandler(std::make_unique<NetSendMsgHandler>()),
      m_NetRecvLogicMsgHandler(std::make_unique<NetRecvLogicMsgHandler>()),
      m_LogicNetMgr(std::make_unique<LogicNetMgr>(*this)) {}

NetMgr::~NetMgr() = default;

void NetMgr::OnInit() {
    m_NetRecvLogicMsgHandler->InitMsgHandler();
}

void NetMgr::OnFixedUpdate() {
    m_stLogicConnHandler.Update();
    m_NetRecvLogicMsgHandler->OnUpdateLogicPing();
    m_LogicNetMgr->OnFixedUpdate();
}

void NetMgr::ConnectLogicServers(const std::string& strGatewayIP, int iGatewayPort) {
    CloseLogicConnect();
    m_LogicNetMgr->StartConnect(strGatewayIP, iGatewayPort);
    ReconnectLogicServers();
}

void NetMgr::ReconnectLogicServers() {
    const std::string& host = GetLogicServerlp();
    const int port = GetLogicGatewayPort();
    LogUtils::Log(Format("ConnectLogicServers:{0}:{1}", host, port), true);
    m_stLogicConnHandler.Connect(
        host, port, engine::Callback<void()>::Of<&NetMgr::ConnectLogicGatewaySucc>(this),
        engine::Callback<void(int32_t)>::Of<&NetMgr::ProcessLogicSocketError>(this),
        engine::Callback<void(std::string_view)>::Of<&NetMgr::PraseRecvLogicData>(this));
}

void NetMgr::CloseLogicConnect() {
    m_stLogicConnHandler.Close();
    m_LogicNetMgr->CloseConnect();
    LogUtils::Log("关闭逻辑服务器连接");
}

void NetMgr::ConnectLogicGatewaySucc() {
    m_NetRecvLogicMsgHandler->OnReSet();
    m_LogicNetMgr->ConnectSucc();
}

void NetMgr::ProcessLogicSocketError(int32_t iErrorCode) {
    LogUtils::LogWarning("ProcessLogicSocketError iErrorCode: {0}", iErrorCode);
    m_stLogicConnHandler.Close();
    m_NetRecvLogicMsgHandler->ResetLogicPingTime();
    m_LogicNetMgr->ConnectFailed();
}

const std::string& NetMgr::GetLogicServerlp() const {
    return m_LogicNetMgr->GetLogicServerIp();
}
int NetMgr::GetLogicGatewayPort() const {
    return m_LogicNetMgr->GetLogicGatewayPort();
}

void NetMgr::SendLogic(const proto::Message& request, const proto::MessageInfo& info, bool bWait) {
    // Until anything comes back, whether it answers this request or not.
    constexpr float kLongest = 5, kBeforeItShows = 0.5f;
    if (bWait) UIWaitTips::Open(kLongest, kBeforeItShows);

    proto::CSPbMsgHead head;
    head.MsgID = info.id;
    proto::Encode(request, info, head.Data);
    std::string packet;
    proto::Encode(head, packet);
    m_stLogicConnHandler.Send(packet);
}

void NetMgr::PraseRecvLogicData(std::string_view packet) {
    UIWaitTips::Hide(true);
    proto::CSPbMsgHead head;
    if (proto::Decode(packet, head))
        m_NetRecvLogicMsgHandler->OnMessage(head.MsgID, head.Data);
    else
        LogUtils::LogError("The logic server sent a damaged packet of {0} bytes", packet.size());
}
