#pragma once

#include <sys/socket.h>

#include <atomic>
#include <memory>
#include <optional>
#include <string>

/// Resolves the IPv4 address of a server. For a host name this can take many seconds, for example
/// when the first name server is down, so it then runs on a thread of its own.
class HostLookup {
  public:
    HostLookup(const std::string& server, int port);

    /// True for an IP address, which Address() returns immediately.
    bool IsNumeric() const { return m_IsNumeric; }
    bool IsDone() const { return m_Answer->isDone; }
    /// Call it only once IsDone(). Empty, with the reason in the log, when there is no address.
    std::optional<sockaddr> Address() const;

  private:
    struct Answer {
        sockaddr address{};
        int error = 0;
        std::atomic<bool> isDone = false;

        void Resolve(const std::string& server, int port, int flags);
    };

    // The thread shares ownership, as the HostLookup may be gone when the answer arrives.
    const std::shared_ptr<Answer> m_Answer = std::make_shared<Answer>();
    bool m_IsNumeric = false;
};
