/*
 * Carries Kcp messages over a UDP socket. TUdpServerHandler resolves the host, creates a UdpSocket
 * for the address and then polls it; the socket feeds received datagrams to its Kcp, delivers
 * complete messages and lets the Kcp send through OnKcpOutput(). A fatal receive error or a
 * message of unsuitable length closes the socket, which the handler's Update() then finds closed
 * and reports as kDisconnected.
 */
#include "net_link/UdpSocket.h"

#include <arpa/inet.h>
#include <sys/socket.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <cstring>
#include <utility>

#include "engine_core/Clock.h"
#include "foundation/LogUtils.h"

UdpSocket::UdpSocket(RcvMsg onMessage)
    : m_OnMessage(std::move(onMessage)),
      mKcp(kConversation, Kcp::Output::Of<&UdpSocket::OnKcpOutput>(this)),
      mPackageReceiveBuf(65536) {}

uint32_t UdpSocket::GetCurrentTime() {
    // The step through int64_t makes the value wrap around after about 49.7 days; converting a
    // double that is too large directly to uint32_t is undefined.
    return static_cast<uint32_t>(static_cast<int64_t>(engine::Clock::RealTime() * 1000));
}

bool UdpSocket::Connect(const sockaddr& server) {
    mUdpSocket = socket(AF_INET, SOCK_DGRAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0);
    // For UDP, connect() only fixes the peer address and exchanges nothing, so success does not
    // show that a server is listening.
    if (mUdpSocket >= 0 && connect(mUdpSocket, &server, sizeof server) == 0) return true;
    LogUtils::LogError("Udp.Connecterror:{0}", std::strerror(errno));
    Close();
    return false;
}

std::string UdpSocket::Address() const {
    sockaddr_in peer{};
    socklen_t size = sizeof peer;
    char text[INET_ADDRSTRLEN] = "";
    getpeername(mUdpSocket, reinterpret_cast<sockaddr*>(&peer), &size);
    inet_ntop(AF_INET, &peer.sin_addr, text, sizeof text);
    return text;
}

void UdpSocket::Update() {
    Receive();
    const uint32_t now = GetCurrentTime();
    if (IsOpen() && static_cast<int32_t>(now - mKcp.Check(now)) >= 0) mKcp.Update(now);
}

/// Errors with which hosts, routers and firewalls report a rejected datagram. They only mean that
/// an earlier datagram was lost.
static bool IsPacketLoss(int error) {
    constexpr int kReported[] = {ECONNREFUSED, EHOSTUNREACH, ENETUNREACH, EHOSTDOWN,
                                 ENONET,       ENOPROTOOPT,  EMSGSIZE};
    return std::ranges::count(kReported, error) > 0;
}

void UdpSocket::Receive() {
    uint8_t datagram[2048];
    while (IsOpen()) {
        const ssize_t size = recv(mUdpSocket, datagram, sizeof(datagram), 0);
        // recv() has also cleared the reported error, so the loop can go on reading.
        if (size < 0 && IsPacketLoss(errno)) continue;
        if (size < 0 && errno == EAGAIN) return;
        if (size < 0) {
            LogUtils::Log("Udp.Receiveerror:{0}", std::strerror(errno));
            return Close();
        }
        mKcp.Input({datagram, static_cast<size_t>(size)});
        int length = 0;
        // The callback may close the socket, so this is checked before each message. `length` then
        // still holds the last message's length, and the outer loop ends.
        while (IsOpen() && (length = mKcp.Recv(mPackageReceiveBuf)) >= 0)
            m_OnMessage({mPackageReceiveBuf.data(), static_cast<size_t>(length)});
        if (length != Kcp::kTooLong) continue;
        LogUtils::LogError("The battle server sent a message that is too long");
        Close();
    }
}

void UdpSocket::Send(Kcp::Bytes message) {
    // Kcp::Send() refuses empty messages as well as long ones; the empty ones are dropped here
    // without ending the connection.
    if (message.empty() || mKcp.Send(message)) return;
    LogUtils::LogError("Kcp.Sendpackage:package-len={0}", message.size());
    Close();
}

void UdpSocket::OnKcpOutput(Kcp::Bytes datagram) const {
    // A datagram that could not be sent counts as lost, and the Kcp resends its data. ECONNREFUSED
    // concerns an earlier datagram and is not logged.
    if (IsOpen() && send(mUdpSocket, datagram.data(), datagram.size(), 0) < 0 &&
        errno != ECONNREFUSED)
        LogUtils::Log("Udp.Senderror:{0}", std::strerror(errno));
}

void UdpSocket::Close() {
    if (!IsOpen()) return;
    close(std::exchange(mUdpSocket, -1));
    LogUtils::Log("disconnect");
}

// With a numeric address or invalid arguments, a callback runs before this returns; with a host
// name, it runs in a later Update().
void TUdpServerHandler::Connect(const std::string& sServerName, int iPort,
                                engine::Callback<void()> connected,
                                engine::Callback<void(int32_t)> failed,
                                UdpSocket::RcvMsg received) {
    Close();
    m_fConnectedSuccessDelegate = std::move(connected);
    m_fErrorHandleDelegate = std::move(failed);
    m_fRecvPackageDelegate = std::move(received);
    if (sServerName.empty() || iPort <= 0 || iPort > 65535) {
        LogUtils::LogError("UdpSocket::Connectfailed:{0},{1}", sServerName, iPort);
        return ConnectTo(std::nullopt);
    }
    m_Lookup.emplace(sServerName, iPort);
    if (m_Lookup->IsNumeric()) ConnectTo(m_Lookup->Address());
}

void TUdpServerHandler::ConnectTo(const std::optional<sockaddr>& server) {
    // Ends the lookup, so that Update() does not connect a second time.
    m_Lookup.reset();
    m_stMySocket = std::make_shared<UdpSocket>(m_fRecvPackageDelegate);
    if (server && m_stMySocket->Connect(*server)) {
        m_fConnectedSuccessDelegate();
        return LogUtils::Log("connected");
    }
    Close();
    m_fErrorHandleDelegate(kConnectFailed);
    LogUtils::Log("connect failed");
}

void TUdpServerHandler::Update() {
    if (m_Lookup && m_Lookup->IsDone()) ConnectTo(m_Lookup->Address());
    const auto socket = m_stMySocket;  // keeps the socket alive, as callbacks may close it
    if (!socket) return;
    socket->Update();
    // A different m_stMySocket means that a callback has called Close() or Connect(); such an end
    // is not reported.
    if (socket->IsOpen() || m_stMySocket != socket) return;
    Close();
    m_fErrorHandleDelegate(kDisconnected);
}

void TUdpServerHandler::Close() {
    if (m_stMySocket) m_stMySocket->Close();  // it may be about to deliver another message
    m_stMySocket.reset();
    m_Lookup.reset();
}

void TUdpServerHandler::Send(Kcp::Bytes message) {
    if (m_stMySocket) m_stMySocket->Send(message);
}
