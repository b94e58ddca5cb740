/*
 * Ties the client's two server sockets to the objects that track the sessions and to the message
 * handlers. Logic requests are encoded into a body, which is wrapped in a head with the message
 * ID; battle records are packed behind a two-byte message type. Incoming packets are unwrapped
 * here and go straight to a handler, except battle frames, which are copied and queued for the
 * battle. The socket callbacks report success and failure to LogicNetMgr and BattleNetMgr, which
 * are told of a new connection before their socket starts to connect.
 */
#include "net/NetMgr.h"

#include "battle/core/PVPBattleHandler.h"
#include "battle/core/export/BattleExport.h"
#include "battle/protocol/Connection.h"
#include "codec/VornError.h"
#include "foundation/LogUtils.h"
#include "foundation/Text.h"
#include "net/BattleNetMgr.h"
#include "net/LogicNetMgr.h"
#include "net/NetRecvBattleMsgHandler.h"
#include "net/NetRecvLogicMsgHandler.h"
#include "net/NetSendMsgHandler.h"
#include "net_messages/Codec.h"
#include "net_messages/Head.h"
#include "ui_framework/dialogs/UIWaitTips.h"

// The sockets are declared after these four members, so they do not exist yet when the two
// managers receive *this. A manager's constructor may keep the reference but must not use a
// connection through it.
NetMgr::NetMgr()
    : m_SendMsgHandler(std::make_unique<NetSendMsgHandler>()),
      m_NetRecvLogicMsgHandler(std::make_unique<NetRecvLogicMsgHandler>()),
      m_LogicNetMgr(std::make_unique<LogicNetMgr>(*this)),
      m_BattleNetMgr(std::make_unique<BattleNetMgr>(*this)) {}

// Defined here because the header only declares the owned classes, and unique_ptr needs their
// complete types to delete them.
NetMgr::~NetMgr() = default;

void NetMgr::OnInit() {
    m_NetRecvLogicMsgHandler->InitMsgHandler();
}

void NetMgr::OnFixedUpdate() {
    // The sockets come first, so that a ping answer received in this update counts before
    // OnUpdateLogicPing() tests for the timeout.
    m_stLogicConnHandler.Update();
    m_stBattleConnHandler.Update();
    m_NetRecvLogicMsgHandler->OnUpdateLogicPing();
    m_LogicNetMgr->OnFixedUpdate();
    m_BattleNetMgr->OnFixedUpdate();
}

void NetMgr::ConnectLogicServers(const std::string& strGatewayIP, int iGatewayPort) {
    CloseLogicConnect();
    // ReconnectLogicServers() takes no address and reads it back from LogicNetMgr, so this call
    // has to come first.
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
    // Restarts the ping clock before the session counts as connected. Otherwise the silence since
    // the previous connection would count against the new one.
    m_NetRecvLogicMsgHandler->OnReSet();
    m_LogicNetMgr->ConnectSucc();
}

void NetMgr::ProcessLogicSocketError(int32_t iErrorCode) {
    LogUtils::LogWarning("ProcessLogicSocketError iErrorCode: {0}", iErrorCode);
    // The socket is closed before ConnectFailed(), so the session learns of the failure when the
    // old connection is already gone. Resetting the ping count also keeps the timeout from being
    // reported again before a new ping is sent.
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
    // Shown until any message arrives, whether or not it answers this request.
    constexpr float kTimeout = 5, kShowDelay = 0.5f;
    if (bWait) UIWaitTips::Open(kTimeout, kShowDelay);

    // The body is encoded on its own into head.Data, so the receiver can read MsgID and choose the
    // type before it decodes the body.
    proto::CSPbMsgHead head;
    head.MsgID = info.id;
    proto::Encode(request, info, head.Data);
    std::string packet;
    proto::Encode(head, packet);
    m_stLogicConnHandler.Send(packet);
}

void NetMgr::PraseRecvLogicData(std::string_view packet) {
    // Hidden before decoding, so a damaged packet ends the wait too.
    UIWaitTips::Hide(true);
    proto::CSPbMsgHead head;
    if (proto::Decode(packet, head))
        m_NetRecvLogicMsgHandler->OnMessage(head.MsgID, head.Data);
    else
        LogUtils::LogError("The logic server sent a damaged packet of {0} bytes", packet.size());
}

// --- the battle server ---

void NetMgr::ConnectBattleServers(const std::string& host, int port,
                                  BattleProtocol::LoginConnectType connectType,
                                  BattleProtocol::LoginWatchType watchType) {
    LogUtils::Log(Format("ConnectBattleServers:{0}:{1}connectType:{2}watchType:{3}", host, port,
                         connectType, watchType),
                  true);
    m_BattleNetMgr->StartConnect(host, port, connectType, watchType);
    m_stBattleConnHandler.Connect(
        host, port, engine::Callback<void()>::Of<&NetMgr::ConnectBattleGatewaySucc>(this),
        engine::Callback<void(int32_t)>::Of<&NetMgr::ProcessBattleSocketError>(this),
        UdpSocket::RcvMsg::Of<&NetMgr::PraseRecvPackage>(this));
}

void NetMgr::CloseBattleServers() {
    m_stBattleConnHandler.Close();
    m_BattleNetMgr->CloseConnect();
    LogUtils::Log("关闭战斗服务器连接");
}

void NetMgr::ConnectBattleGatewaySucc() {
    m_BattleNetMgr->ConnectSucc(m_stBattleConnHandler.Address());
}

void NetMgr::ProcessBattleSocketError(int32_t iErrorCode) {
    LogUtils::Log(Format("BattlesocketiErrorCode:{0}", iErrorCode), true);
    m_stBattleConnHandler.Close();
    m_BattleNetMgr->ConnectFailed();
}

void NetMgr::OnBattleRestartReq(int lastFrame) {
    BattleProtocol::CSGameReStartReq request;
    request.iLastFrame = lastFrame;
    PacketAndSendBattle(BattleMsgID::CS_SUB_MSGID_BATTLESVR_GAMERESTART_REQ, request);
    LogUtils::Log("OnBattleRestartReq!,iLastFrame:{0}", lastFrame);
}

Kcp::Bytes NetMgr::Pack(std::span<uint8_t> packet, BattleMsgID msgId,
                        const VornRecordInterface& request, std::string_view failure) {
    // The result is a view into `packet`, which must outlive it and hold at least the message
    // type. With a 32768-byte buffer the record has 32766 bytes of room; a record that uses 10
    // bytes gives a 12-byte message. `failure` is a format string: {0} is the error, {1} the
    // message type.
    const auto id = static_cast<uint16_t>(msgId);
    std::memcpy(packet.data(), &id, kMsgIdSize);
    const auto body = packet.subspan(kMsgIdSize);
    int32_t used = 0;
    const auto result = request.pack(body, static_cast<int32_t>(body.size()), used, 0);
    if (result == VornError::VORN_NO_ERROR)
        return packet.first(kMsgIdSize + static_cast<size_t>(used));
    LogUtils::LogError(failure, result, id);
    return {};
}

void NetMgr::SendBattle(BattleMsgID msgId, const VornRecordInterface& request) {
    uint8_t packet[kMaxRequestSize];
    const Kcp::Bytes message =
        Pack(packet, msgId, request, "PacketAndSendBattlepackerror:{0},msgId:{1}");
    // A packed message has at least the two bytes of its type, so an empty one can only mean
    // failure.
    if (!message.empty()) m_stBattleConnHandler.Send(message);
}

/// A message consists of the frame number, the message type and the record. Orders are stored
/// undecoded until their frame is run.
void NetMgr::PraseRecvPackage(Kcp::Bytes message) {
    int32_t frame = 0;
    uint16_t id = 0;
    constexpr size_t kHeaderSize = sizeof(frame) + sizeof(id);
    if (message.size() < kHeaderSize)
        return LogUtils::LogError("PraseRecvPackageerror,len={0}", message.size());
    // The frame is in bytes 0 to 3, the type in 4 and 5, and the record starts at byte 6. memcpy
    // is used because the message need not be aligned for these types.
    std::memcpy(&frame, message.data(), sizeof(frame));
    std::memcpy(&id, message.data() + sizeof(frame), sizeof(id));
    if (static_cast<BattleMsgID>(id) != BattleMsgID::CS_SUB_MSGID_BATTLESVR_FRAME_NOTIFY)
        return NetRecvBattleMsgHandler::OnMessage(id, message.subspan(kHeaderSize));

    if (!BattleExport::GetInstance())
        return LogUtils::LogError("PraseRecvPackage error, battle is null");
    auto* handler = BattleExport::GetPVPBattleHandler();
    if (!handler) return LogUtils::LogError("PraseRecvPackage error, battleHandler is null");
    // The frame is run after this call, so the message is copied. The copy keeps the six header
    // bytes, which a reader of `data` has to skip. The buffer then belongs to the handler.
    auto packet = BufferPool::GetInst().GetBuffer(message.size());
    std::ranges::copy(message, packet->data.begin());
    packet->dataLen = message.size();
    packet->frame = frame;
    handler->AddCachedFrameEventNotifyBuffer(std::move(packet));
}
