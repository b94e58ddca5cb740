/*
 * Finds the address in two steps: the constructor first tries to read the server as a numeric
 * address, and if that fails, a detached thread asks the resolver. The thread writes address and
 * error before it sets the atomic isDone, so a caller that has seen IsDone() can read both.
 */
#include "net_link/HostLookup.h"

#include <netdb.h>

#include <thread>

#include "foundation/LogUtils.h"
#include "foundation/Text.h"

HostLookup::HostLookup(const std::string& server, int port) {
    LogUtils::Log(Format("ConnectSocketgetIPTypenewServerIp:{0}", server), true);
    m_Answer->Resolve(server, port, AI_NUMERICHOST);
    m_Answer->isDone = m_IsNumeric = !m_Answer->error;
    if (m_IsNumeric) return;
    std::thread([answer = m_Answer, server, port] {
        answer->Resolve(server, port, 0);
        answer->isDone = true;
    }).detach();
}

void HostLookup::Answer::Resolve(const std::string& server, int port, int flags) {
    addrinfo hints{}, *found = nullptr;
    hints.ai_family = AF_INET;
    hints.ai_socktype = SOCK_STREAM;  // the address is the same for datagrams
    hints.ai_flags = AI_NUMERICSERV | flags;
    error = getaddrinfo(server.c_str(), std::to_string(port).c_str(), &hints, &found);
    if (error) return;
    // The hints admit only IPv4, whose addresses fit into a plain sockaddr. Further results are
    // ignored.
    address = *found->ai_addr;
    freeaddrinfo(found);
}

std::optional<sockaddr> HostLookup::Address() const {
    if (!m_Answer->error) return m_Answer->address;
    LogUtils::LogError("GetIPEndPointException:{0}", gai_strerror(m_Answer->error));
    LogUtils::LogError(" ConnectSocket netGateEndPoint is null");
    return std::nullopt;
}
