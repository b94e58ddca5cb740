/*
 * Drives one connection by polling. Update() advances the socket, announces the connection, hands
 * over received packets and then looks for an error or the timeout; both of these end in Fail(),
 * which empties the handler before it reports. The callbacks may call Close() or Connect() in the
 * middle of Update(), so it holds its own reference to the socket and compares that with
 * m_stMySocket to notice a change.
 */
#include "net_link/DravelServerHandler.h"

#include "engine_core/Clock.h"
#include "net_link/ClientSocket.h"
#include "net_link/SocketErrors.h"

namespace {

/// Further packets wait for the next Update(), so that a flood of packets does not freeze the game.
constexpr int kPacketsPerUpdate = 99;

}  // namespace

DravelServerHandler::DravelServerHandler() = default;
DravelServerHandler::~DravelServerHandler() = default;

void DravelServerHandler::Connect(const std::string& sServerName, int iPort,
                                  DravelSocketEventDelegate connectedDelegate,
                                  DravelSocketErrorHandleDelegate errorHandleDelegate,
                                  UnpackDelegate parseDataBuffDelegate, float iConnectTimeout) {
    m_iServerState = DravelServerState::StateInit;
    m_fConnectedSuccessDelegate = std::move(connectedDelegate);
    m_fErrorHandleDelegate = std::move(errorHandleDelegate);
    m_fParseDataBuffDelegate = std::move(parseDataBuffDelegate);
    m_iConnectTimeout = iConnectTimeout;
    m_lConnectingStartTime = engine::Clock::RealTime();
    m_stMySocket = std::make_shared<ClientSocket>();
    m_stMySocket->ConnectSocket(sServerName, iPort);
}

void DravelServerHandler::Update() {
    // Keeps the socket alive, as callbacks may close the connection or open another.
    const std::shared_ptr<ClientSocket> socket = m_stMySocket;
    if (!socket) return;
    // Name servers may take longer than the timeout, for example when the first one is down.
    if (socket->IsResolving()) m_lConnectingStartTime = engine::Clock::RealTime();
    socket->Update();
    const bool isUp = socket->GetState() == SocketState::StateConnected;
    // The state changes before the callback runs, so that IsConnected() is already true inside it
    // and the next Update() does not announce the connection again.
    if (isUp && m_iServerState == DravelServerState::StateInit) {
        m_iServerState = DravelServerState::StateConnected;
        m_fConnectedSuccessDelegate();
    }
    // Ends once a callback has closed or replaced the connection, as the delegate is then empty or
    // belongs to the new one. With 250 packets waiting, three updates pass on 99, 99 and 52.
    for (int i = 0; i < kPacketsPerUpdate && socket == m_stMySocket; ++i) {
        const std::string_view packet = socket->GetPacket();
        if (packet.empty()) break;
        m_fParseDataBuffDelegate(packet);
    }
    if (socket != m_stMySocket) return;

    const double waited = engine::Clock::RealTime() - m_lConnectingStartTime;
    if (socket->IsErrorState())
        Fail(socket->SocketErrorCode());
    else if (m_iServerState == DravelServerState::StateInit && waited >= m_iConnectTimeout)
        Fail(SocketErrors::TimedOut);
}

void DravelServerHandler::Send(std::string_view packet) {
    if (m_stMySocket) m_stMySocket->Send(packet);
}

void DravelServerHandler::Close() {
    m_stMySocket.reset();
    m_iServerState = DravelServerState::StateClosed;
    m_fConnectedSuccessDelegate = {};
    m_fErrorHandleDelegate = {};
    m_fParseDataBuffDelegate = {};
}

void DravelServerHandler::Fail(int32_t iErrorCode) {
    // Close() clears the delegate, hence the copy. The call comes last, so that a connection
    // opened by the callback is not closed again here.
    const auto callback = m_fErrorHandleDelegate;
    Close();
    callback(iErrorCode);
}
