#pragma once

#include <memory>

class ClientSocket;

/// The door of a server on this machine: nobody else reaches it. It is polled, too.
class ServerSocket {
  public:
    /// 0: a port that is free; see Port().
    explicit ServerSocket(int port = 0);
    ~ServerSocket();
    ServerSocket(const ServerSocket&) = delete;
    ServerSocket& operator=(const ServerSocket&) = delete;

    /// 0 when the wanted one is taken.
    int Port() const { return m_Port; }
    int Handle() const { return m_Handle; }
    /// Whoever has come next, or none.
    std::unique_ptr<ClientSocket> Accept();

  private:
    int m_Handle;
    int m_Port = 0;
};
