/*
 * Opens a non-blocking listening socket on the loopback address and wraps accepted connections in
 * a ClientSocket. The constructor shows failure only through Port(), which stays 0 unless both
 * bind() and listen() succeed.
 */
#include "net_link/ServerSocket.h"

#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>

#include "net_link/ClientSocket.h"

ServerSocket::ServerSocket(int port)
    : m_Handle(socket(AF_INET, SOCK_STREAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0)) {
    const int isReused = 1;  // lets a restarted server reuse its port immediately
    setsockopt(m_Handle, SOL_SOCKET, SO_REUSEADDR, &isReused, sizeof isReused);
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    address.sin_port = htons(static_cast<uint16_t>(port));
    auto* const any = reinterpret_cast<sockaddr*>(&address);
    socklen_t size = sizeof address;
    if (bind(m_Handle, any, size) || listen(m_Handle, SOMAXCONN)) return;
    // For port 0 the system has chosen one in bind(). `any` points to `address`, so this call
    // fills in the actual port.
    getsockname(m_Handle, any, &size);
    m_Port = ntohs(address.sin_port);
}

ServerSocket::~ServerSocket() {
    close(m_Handle);
}

std::unique_ptr<ClientSocket> ServerSocket::Accept() {
    const int visitor = accept4(m_Handle, nullptr, nullptr, SOCK_CLOEXEC);
    return visitor < 0 ? nullptr : std::make_unique<ClientSocket>(visitor);
}
