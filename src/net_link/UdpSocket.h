#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine_core/Callback.h"
#include "net_link/HostLookup.h"
#include "net_link/Kcp.h"

/// Exchanges complete messages, in order, with one battle server.
class UdpSocket {
  public:
    using RcvMsg = engine::Callback<void(Kcp::Bytes message)>;
    static constexpr uint32_t kConversation = 38183;

    explicit UdpSocket(RcvMsg onMessage);
    ~UdpSocket() { Close(); }
    UdpSocket(const UdpSocket&) = delete;
    UdpSocket& operator=(const UdpSocket&) = delete;

    /// Opens the socket without sending anything: only an answer shows whether the server is there.
    bool Connect(const sockaddr& server);
    void Update();
    /// Queues a message for the next Update(). A message that is too long closes the connection.
    void Send(Kcp::Bytes message);
    void Close();
    bool IsOpen() const { return mUdpSocket >= 0; }
    /// The IP address of the server.
    std::string Address() const;

    /// Milliseconds of real time, truncated to 32 bits. The calendar time would not do: if it were
    /// set back by an hour, resends would be delayed by an hour.
    static uint32_t GetCurrentTime();

  private:
    void Receive();
    void OnKcpOutput(Kcp::Bytes datagram) const;

    const RcvMsg m_OnMessage;
    Kcp mKcp;
    int mUdpSocket = -1;
    std::vector<uint8_t> mPackageReceiveBuf;
};

/// A reusable connection to a battle server. Callbacks may close it or open another.
class TUdpServerHandler {
  public:
    enum Error : int32_t { kConnectFailed = 1, kDisconnected = 2 };

    /// Calls `connected` or `failed` before it returns, or within Update() when a host name must be
    /// resolved first. If the connection ends later, Update() calls `failed`.
    void Connect(const std::string& sServerName, int iPort, engine::Callback<void()> connected,
                 engine::Callback<void(int32_t iErrorCode)> failed, UdpSocket::RcvMsg received);
    void Update();
    /// The message is lost when there is no connection.
    void Send(Kcp::Bytes message);
    /// No callbacks run after this.
    void Close();
    /// True while the host name is being resolved.
    bool IsResolving() const { return m_Lookup.has_value(); }
    /// The IP address of the server; empty when there is no connection.
    std::string Address() const { return m_stMySocket ? m_stMySocket->Address() : ""; }

  private:
    void ConnectTo(const std::optional<sockaddr>& server);

    std::optional<HostLookup> m_Lookup;       // until the server's address is resolved
    std::shared_ptr<UdpSocket> m_stMySocket;  // null when closed
    engine::Callback<void()> m_fConnectedSuccessDelegate;
    engine::Callback<void(int32_t)> m_fErrorHandleDelegate;
    UdpSocket::RcvMsg m_fRecvPackageDelegate;
};
