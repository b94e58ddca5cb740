/*
 * Answers HTTP requests from a thread of its own, so that a test can talk to a real socket in the
 * same process. The constructor opens the port and starts the thread, which reads a request,
 * passes it to the callback and sends back what that returns. The callback runs on this thread, so
 * data it shares with the test needs care.
 */
#pragma once

#include <arpa/inet.h>
#include <sys/socket.h>
#include <unistd.h>

#include <functional>
#include <string>
#include <thread>

/// Runs a web server on this machine as long as it exists, for one request at a time. `answer` gets
/// each request as it was sent, and returns the whole response, including the status line.
class WebServer {
  public:
    using Answer = std::function<std::string(const std::string& request)>;

    explicit WebServer(Answer answer) : m_Answer(std::move(answer)) {
        sockaddr_in address{};
        address.sin_family = AF_INET;
        address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        auto* const any = reinterpret_cast<sockaddr*>(&address);
        socklen_t size = sizeof address;
        // The port is still 0 here, so the system picks a free one, and getsockname() then tells
        // which.
        bind(m_Listener, any, size);
        listen(m_Listener, 16);
        getsockname(m_Listener, any, &size);
        m_Port = ntohs(address.sin_port);
        m_Thread = std::thread([this] { Serve(); });
    }
    // The order matters: shutdown() makes the waiting accept() fail, which ends Serve(), and only
    // then can the thread be joined and the socket closed.
    ~WebServer() {
        shutdown(m_Listener, SHUT_RDWR);
        m_Thread.join();
        close(m_Listener);
    }
    WebServer(const WebServer&) = delete;

    std::string operator/(const std::string& path) const {
        return "http://127.0.0.1:" + std::to_string(m_Port) + "/" + path;
    }

    static std::string MakeResponse(const std::string& body, const std::string& status = "200 OK") {
        return "HTTP/1.1 " + status +
               "\r\nConnection: close\r\nContent-Length: " + std::to_string(body.size()) +
               "\r\n\r\n" + body;
    }

  private:
    void Serve() {
        for (int client; (client = accept(m_Listener, nullptr, nullptr)) >= 0; close(client)) {
            const std::string answer = m_Answer(Read(client));
            // Without MSG_NOSIGNAL, a client that has already hung up would end the whole test
            // with SIGPIPE.
            send(client, answer.data(), answer.size(), MSG_NOSIGNAL);
        }
    }

    static std::string Read(int client) {
        std::string request;
        char bytes[4096];
        while (!IsComplete(request)) {
            const ssize_t count = recv(client, bytes, sizeof bytes, 0);
            if (count <= 0) break;
            request.append(bytes, static_cast<size_t>(count));
        }
        return request;
    }
    static bool IsComplete(const std::string& request) {
        constexpr std::string_view kHeaderEnd = "\r\n\r\n", kLength = "Content-Length: ";
        const size_t end = request.find(kHeaderEnd), length = request.find(kLength);
        if (end == std::string::npos) return false;
        // Without the header, `length` is npos, which is not below `end`, so the body counts as
        // empty. With the header's end at 50 and a length of 10, the request is complete at 50 + 4
        // + 10 = 64 bytes.
        const size_t body = length < end ? std::stoul(request.substr(length + kLength.size())) : 0;
        return request.size() >= end + kHeaderEnd.size() + body;
    }

    Answer m_Answer;
    int m_Listener = socket(AF_INET, SOCK_STREAM, 0);
    int m_Port = 0;
    std::thread m_Thread;
};
