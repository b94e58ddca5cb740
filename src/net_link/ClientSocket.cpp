/*
 * Moves packets over a non-blocking TCP socket. ConnectSocket() starts, and repeated Update()
 * calls carry the connection through name lookup and connecting. Once connected, Update() reads
 * into m_NetBuffer, which GetPacket() cuts into packets, and sends what Send() left in m_Unsent. A
 * failure while receiving or sending only sets m_iErrorCode; GetPacket() changes the state when no
 * complete packet is left, so callers must keep calling it to notice the end.
 */
#include "net_link/ClientSocket.h"

#include <netinet/in.h>
#include <netinet/tcp.h>
#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

#include <cerrno>
#include <utility>

#include "engine_core/Clock.h"
#include "foundation/LogUtils.h"
#include "net_link/SocketErrors.h"

namespace {

constexpr size_t kHeader = 2;
constexpr size_t kReadSize = 65535;
/// Limits the time of one Update() when much data arrives.
constexpr int kReadsPerUpdate = 9;
constexpr double kSendTimeout = 30;  // seconds

void Set(int handle, int level, int option, int value) {
    setsockopt(handle, level, option, &value, sizeof value);
}

void SetOptions(int handle) {
    constexpr int kSystemBuffer = 65536;
    Set(handle, SOL_SOCKET, SO_KEEPALIVE, 1);
    Set(handle, SOL_SOCKET, SO_SNDBUF, kSystemBuffer);
    Set(handle, SOL_SOCKET, SO_RCVBUF, kSystemBuffer);
    Set(handle, IPPROTO_TCP, TCP_NODELAY, 1);
}

// Neither error ends the connection: a later Update() tries again.
bool WouldBlock(int error) {
    return error == EAGAIN || error == EINTR;
}

// The casts keep bytes from 0x80 up from turning negative where char is signed. 01 2C gives 256 +
// 44 = 300.
size_t LengthAt(const char* header) {
    return static_cast<size_t>(static_cast<uint8_t>(header[0]) << 8 |
                               static_cast<uint8_t>(header[1]));
}

}  // namespace

ClientSocket::ClientSocket(int handle) : m_stSocket(handle), m_iState(SocketState::StateConnected) {
    SetOptions(handle);
}

void ClientSocket::ConnectSocket(const std::string& sServer, int iPort) {
    m_iState = SocketState::StateConnecting;
    m_Lookup.emplace(sServer, iPort);
    if (m_Lookup->IsNumeric()) ConnectToAddress();
}

void ClientSocket::ConnectToAddress() {
    const auto address = m_Lookup->Address();
    m_Lookup.reset();
    if (!address) return SetErrorState(SocketErrors::HostNotFound);
    m_stSocket = socket(AF_INET, SOCK_STREAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0);
    SetOptions(m_stSocket);
    // EINPROGRESS is the normal answer here. Even after immediate success the state stays
    // StateConnecting until Update() has polled the socket.
    if (connect(m_stSocket, &*address, sizeof *address) && errno != EINPROGRESS)
        SetErrorState(SocketErrors::Of(errno));
}

void ClientSocket::Update() {
    if (m_iState == SocketState::StateConnecting) return ConnectComplete();
    if (m_iState != SocketState::StateConnected) return;
    ProcessSocketRecv();
    Flush();
}

void ClientSocket::ConnectComplete() {
    if (m_Lookup) {
        if (m_Lookup->IsDone()) ConnectToAddress();
        return;
    }
    pollfd connecting{m_stSocket, POLLOUT, 0};
    // The socket becomes ready on failure as well as on success; SO_ERROR tells them apart.
    if (poll(&connecting, 1, 0) <= 0) return;
    int error = 0;
    socklen_t size = sizeof error;
    getsockopt(m_stSocket, SOL_SOCKET, SO_ERROR, &error, &size);
    if (error) return SetErrorState(SocketErrors::Of(error));
    m_iState = SocketState::StateConnected;
}

void ClientSocket::ProcessSocketRecv() {
    for (int i = 0; i < kReadsPerUpdate; ++i) {
        const std::span<char> buffer = m_NetBuffer.FreeSpace(kReadSize);
        if (buffer.empty()) return;
        const ssize_t size = recv(m_stSocket, buffer.data(), buffer.size(), MSG_DONTWAIT);
        if (size < 0 && WouldBlock(errno)) return;
        // Zero bytes mean that the other side has closed the connection.
        if (size <= 0) return End(size ? SocketErrors::Of(errno) : SocketErrors::Disconnecting);
        m_NetBuffer.Push(static_cast<size_t>(size));
    }
}

std::string_view ClientSocket::GetPacket() {
    if (m_iState != SocketState::StateConnected) return {};
    const std::string_view received = m_NetBuffer.Data();
    const size_t size = received.size() < kHeader ? 0 : LengthAt(received.data());
    if (size > kMaxReceivedSize) {
        LogUtils::LogError("[ClientSocket]m_nCurPacketSizeerror:{0},{1}", size, kMaxReceivedSize);
        SetErrorState(SocketErrors::NoBufferSpace);
        return {};
    }
    // With 00 05 and three more bytes, 5 < 7: the packet waits for its rest, unless an error means
    // that none will come.
    if (received.size() < kHeader + size) {
        if (m_iErrorCode) m_iState = SocketState::StateSocketError;
        return {};
    }
    // The returned view still points to these bytes, so Pop() must leave them in place.
    m_NetBuffer.Pop(kHeader + size);
    return received.substr(kHeader, size);
}

void ClientSocket::Send(std::string_view packet) {
    if (packet.size() > kMaxSentSize) {
        LogUtils::LogError("[ClientSocket]packet of {0} bytes is too long", packet.size());
        return;
    }
    if (IsResolving()) return;
    if (m_iState != SocketState::StateConnected) return SetErrorState(SocketErrors::NotConnected);
    // Only for an empty queue: otherwise idle time would count as a stall, or each new packet
    // would postpone the timeout.
    if (m_Unsent.empty()) m_LastSendTime = engine::Clock::RealTime();
    m_Unsent += static_cast<char>(packet.size() >> 8);
    m_Unsent += static_cast<char>(packet.size());
    m_Unsent += packet;
    Flush();
}

void ClientSocket::Flush() {
    while (!m_Unsent.empty() && !m_iErrorCode) {
        // Without MSG_NOSIGNAL, sending on a closed connection could end the process with SIGPIPE.
        const ssize_t size =
            send(m_stSocket, m_Unsent.data(), m_Unsent.size(), MSG_DONTWAIT | MSG_NOSIGNAL);
        const double now = engine::Clock::RealTime();
        if (size >= 0) {
            m_Unsent.erase(0, static_cast<size_t>(size));
            m_LastSendTime = now;
        } else if (!WouldBlock(errno)) {
            End(SocketErrors::Of(errno));
        } else {
            if (now - m_LastSendTime >= kSendTimeout) End(SocketErrors::TimedOut);
            return;
        }
    }
}

void ClientSocket::Shutdown() {
    m_iState = SocketState::StateShutDown;
    // The handle becomes -1, so the destructor does not close it a second time.
    if (m_stSocket >= 0) close(std::exchange(m_stSocket, -1));
}

void ClientSocket::End(int32_t error) {
    if (!m_iErrorCode) m_iErrorCode = error;
}

// Unlike End(), takes effect at once, and packets still in m_NetBuffer can no longer be taken.
void ClientSocket::SetErrorState(int32_t error) {
    End(error);
    m_iState = SocketState::StateSocketError;
}
