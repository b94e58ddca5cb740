#pragma once

#include <memory>

class ClientSocket;

/// Accepts connections from this machine only. Non-blocking, like ClientSocket.
class ServerSocket {
  public:
    /// 0 chooses a free port: see Port().
    explicit ServerSocket(int port = 0);
    ~ServerSocket();
    ServerSocket(const ServerSocket&) = delete;
    ServerSocket& operator=(const ServerSocket&) = delete;

    /// 0 when the requested port is in use.
    int Port() const { return m_Port; }
    int Handle() const { return m_Handle; }
    /// The next waiting connection; null when there is none.
    std::unique_ptr<ClientSocket> Accept();

  private:
    int m_Handle;
    int m_Port = 0;
};
