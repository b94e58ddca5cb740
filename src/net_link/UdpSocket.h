#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine_core/Callback.h"
#include "net_link/Kcp.h"

/// Whole messages to and from one battle server, in order.
class UdpSocket {
  public:
    using RcvMsg = engine::Callback<void(Kcp::Bytes message)>;
    static constexpr uint32_t kConversation = 38183;

    explicit UdpSocket(RcvMsg onMessage);
    ~UdpSocket() { Close(); }
    UdpSocket(const UdpSocket&) = delete;
    UdpSocket& operator=(const UdpSocket&) = delete;

    /// Sends nothing yet: whether anybody is there, only his answers tell.
    bool Connect(const std::string& host, int port);
    void Update();
    /// Leaves with the next Update(). One that is too long ends the link.
    void Send(Kcp::Bytes message);
    void Close();
    bool IsOpen() const { return mUdpSocket >= 0; }
    /// Where it leads, in numbers.
    std::string Address() const;

    /// ms, cut to 32 bits. Not those of the calendar: were that set back by an hour, what is lost
    /// would be sent again an hour later.
    static uint32_t GetCurrentTime();

  private:
    void Receive();
    void OnKcpOutput(Kcp::Bytes datagram) const;

    const RcvMsg m_OnMessage;
    Kcp mKcp;
    int mUdpSocket = -1;
    std::vector<uint8_t> mPackageReceiveBuf;
};

/// The link to a battle server, again and again. Whoever is told something may close it or open
/// another.
class TUdpServerHandler {
  public:
    enum Error : int32_t { kConnectFailed = 1, kDisconnected = 2 };

    void Connect(const std::string& sServerName, int iPort, engine::Callback<void()> connected,
                 engine::Callback<void(int32_t iErrorCode)> failed, UdpSocket::RcvMsg received);
    void Update();
    /// Without a link the message is lost.
    void Send(Kcp::Bytes message);
    /// Nothing more is told.
    void Close();
    /// Of the server, in numbers, while there is a link.
    std::string Address() const { return m_stMySocket ? m_stMySocket->Address() : ""; }

  private:
    std::shared_ptr<UdpSocket> m_stMySocket;  // none when closed
    engine::Callback<void(int32_t)> m_fErrorHandleDelegate;
};
