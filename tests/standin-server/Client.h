/*
 * Lets a test use the asynchronous ClientSocket as if its calls were blocking. Every wait goes
 * through WaitUntil, which alternates the step callback with link.Update until a condition holds
 * or the time is up. Requests are encoded into a head that carries their message ID, and answers
 * are unpacked in the reverse order. Waiting for one kind of message discards those that come
 * before it, so a test must receive messages in the order of their arrival.
 */
#pragma once

#include <gtest/gtest.h>

#include <chrono>
#include <functional>
#include <optional>
#include <string>

#include "net_link/ClientSocket.h"
#include "net_messages/Codec.h"
#include "net_messages/Head.h"
#include "net_messages/Login.h"
#include "standin-server/Server.h"

/// A connection to a server, controlled by the test.
class Client {
  public:
    static constexpr int kTimeout = 10000;  // ms

    /// `step` is called while waiting; a server in this process needs it.
    Client(int port, std::function<void()> step) : m_Step(std::move(step)) {
        link.ConnectSocket("127.0.0.1", port);
        // Also ends when the connection fails; the constructor reports nothing, and the state can
        // be read from link.
        WaitUntil([this] { return link.GetState() != SocketState::StateConnecting; });
    }
    // The callback keeps a reference to the server, which therefore has to outlive the client.
    explicit Client(standin::Server& server)
        : Client(server.Port(), [&server] { server.Step(); }) {}

    template <class Request>
    void Send(const Request& request) {
        proto::CSPbMsgHead head;
        std::string packet;
        head.MsgID = Request::Info.id;
        proto::Encode(request, head.Data);
        proto::Encode(head, packet);
        link.Send(packet);
    }
    /// None when the server disconnects.
    std::optional<proto::CSPbMsgHead> Next() {
        std::string_view packet;
        // The packet is looked at before the error state, so a message that arrived before a
        // disconnect is still returned. After a timeout the packet is empty too and gives the same
        // result as a disconnect.
        WaitUntil([&] { return !(packet = link.GetPacket()).empty() || link.IsErrorState(); });
        proto::CSPbMsgHead head;
        if (packet.empty() || !proto::Decode(packet, head)) return std::nullopt;
        return head;
    }
    /// Skips all messages before it. None when the server disconnects.
    template <class T>
    std::optional<T> Await() {
        T message;
        // The timeout applies to each message, not to the whole wait. A message with the right ID
        // that cannot be decoded is skipped like any other.
        while (const auto head = Next())
            if (head->MsgID == T::Info.id && proto::Decode(head->Data, message)) return message;
        return std::nullopt;
    }
    template <class T>
    T Receive() {
        // A missing message fails the test but does not stop it: the caller goes on with a default
        // T.
        const std::optional<T> message = Await<T>();
        EXPECT_TRUE(message) << "no " << T::Info.name;
        return message.value_or(T());
    }
    template <class Reply, class Request>
    Reply SendRequest(const Request& request) {
        Send(request);
        return Receive<Reply>();
    }

    proto::S2cLoginRsp LogIn(const std::string& account, const std::string& token = {}) {
        proto::C2sLoginReq request;
        request.OpenID = account;
        request.ServerToken = token;
        // A login with a token counts as a reconnect, one without as a new login.
        request.ReConnect = !token.empty();
        return SendRequest<proto::S2cLoginRsp>(request);
    }
    proto::S2cLoginRsp Create(const std::string& account, const std::string& name) {
        proto::C2sCreatePlayerReq request;
        request.OpenID = account;
        request.Name = name;
        return SendRequest<proto::S2cLoginRsp>(request);
    }

    template <class Condition>
    bool WaitUntil(Condition condition) {
        // Uses real time, so the limit holds even where a test sets engine::Clock. The condition
        // is checked before the first step, and what has already arrived costs no wait.
        const auto end = std::chrono::steady_clock::now() + std::chrono::milliseconds(kTimeout);
        while (!condition()) {
            if (std::chrono::steady_clock::now() > end) return false;
            m_Step();
            link.Update();
        }
        return true;
    }

    ClientSocket link;

  private:
    const std::function<void()> m_Step;
};
