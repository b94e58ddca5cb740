#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

#include "net_link/HostLookup.h"
#include "net_link/NetByteBuffer.h"

enum class SocketState : int32_t {
    StateInit = 0,
    StateConnecting = 1,
    StateConnected = 2,
    StateShutDown = 3,
    StateSocketError = 4,
};

/// A non-blocking TCP connection that transfers packets, to be polled with Update(). Each packet
/// follows its length: two bytes, big-endian, which do not count themselves. Used by clients and,
/// through ServerSocket, by servers.
class ClientSocket {
  public:
    static constexpr size_t kMaxSentSize = 0xFFFF;
    /// The length is read as a signed number, so larger values are invalid.
    static constexpr size_t kMaxReceivedSize = 0x7FFF;

    ClientSocket() = default;
    /// Takes over an established connection.
    explicit ClientSocket(int handle);
    ~ClientSocket() { Shutdown(); }
    ClientSocket(const ClientSocket&) = delete;
    ClientSocket& operator=(const ClientSocket&) = delete;

    /// Starts to connect to a host name or address. Update() continues; see GetState(). Call it
    /// only once: each connection needs a new object.
    void ConnectSocket(const std::string& sServer, int iPort);

    /// Completes the connection, receives, and sends what could not be sent immediately.
    void Update();
    /// The next complete packet, valid until Update(). Empty when there is none, or when the packet
    /// itself is empty.
    std::string_view GetPacket();
    /// Refuses packets that are too long. The packet is lost while the host name is being resolved;
    /// after that, sending before the connection is established ends it with an error.
    void Send(std::string_view packet);
    void Shutdown();

    SocketState GetState() const { return m_iState; }
    /// True while the host name is being resolved.
    bool IsResolving() const { return m_Lookup.has_value(); }
    /// True only after all received packets have been taken: the last one may explain the end.
    bool IsErrorState() const { return m_iState == SocketState::StateSocketError; }
    int32_t SocketErrorCode() const { return m_iErrorCode; }
    /// The number of bytes that wait to be sent.
    size_t UnsentBytes() const { return m_Unsent.size(); }
    /// For polling many sockets at once, or for sending raw bytes.
    int Handle() const { return m_stSocket; }

  private:
    void ConnectToAddress();
    void ConnectComplete();
    void ProcessSocketRecv();
    void Flush();
    void End(int32_t error);
    void SetErrorState(int32_t error);

    std::optional<HostLookup> m_Lookup;  // until the server's address is resolved
    int m_stSocket = -1;
    SocketState m_iState = SocketState::StateInit;
    int32_t m_iErrorCode = 0;  // the first error
    NetByteBuffer m_NetBuffer;
    std::string m_Unsent;
    double m_LastSendTime = 0;  // when sending `m_Unsent` began or last made progress
};
