#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>

#include "net_link/NetByteBuffer.h"

enum class SocketState : int32_t {
    StateInit = 0,
    StateConnecting = 1,
    StateConnected = 2,
    StateShutDown = 3,
    StateSocketError = 4,
};

/// One TCP connection that carries packets, each behind its length: two bytes, the high one first,
/// that don't count themselves. It is polled and never waits. Both ends may use it: see
/// ServerSocket.
class ClientSocket {
  public:
    static constexpr size_t kLongestSent = 0xFFFF;
    /// Read as a signed number, so a longer one is no length.
    static constexpr size_t kLongestReceived = 0x7FFF;

    ClientSocket() = default;
    /// Of a connection that is there already.
    explicit ClientSocket(int handle);
    ~ClientSocket() { Shutdown(); }
    ClientSocket(const ClientSocket&) = delete;
    ClientSocket& operator=(const ClientSocket&) = delete;

    /// By name or address. Success or failure follow in Update().
    void ConnectSocket(const std::string& sServer, int iPort);

    /// Notices the end of connecting, receives, and sends what could not be sent at once.
    void Update();
    /// The next packet that has come whole, valid until Update(). Empty when there is none, or when
    /// it is empty itself.
    std::string_view GetPacket();
    /// One that is too long for a packet is refused. Before the connection is up this ends it.
    void Send(std::string_view packet);
    void Shutdown();

    SocketState GetState() const { return m_iState; }
    /// Not before the last packet has been taken: what a server says before it hangs up counts.
    bool IsErrorState() const { return m_iState == SocketState::StateSocketError; }
    int32_t SocketErrorCode() const { return m_iErrorCode; }
    /// What the other end has not taken yet.
    size_t UnsentBytes() const { return m_Unsent.size(); }
    /// To wait for many at once, or to say what is no packet.
    int Handle() const { return m_stSocket; }

  private:
    struct Lookup;
    void ConnectToFound();
    void ConnectComplete();
    void ProcessSocketRecv();
    void Flush();
    void End(int32_t error);
    void SetErrorState(int32_t error);

    std::shared_ptr<Lookup> m_Lookup;  // until it has found the server
    int m_stSocket = -1;
    SocketState m_iState = SocketState::StateInit;
    int32_t m_iErrorCode = 0;  // the first one
    NetByteBuffer m_NetBuffer;
    std::string m_Unsent;
    double m_LastSendTime = 0;  // when the system last took some of it
};
