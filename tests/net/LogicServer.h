/*
 * Plays the server's half of the login connection over a real local socket, in the same thread as
 * the client. A wait therefore has to run the client between two checks, and the derived class
 * says how in StepClient. Accept has to succeed before Send or Receive, because both go through
 * peer and throw without it. On the wire, a message is an encoded body inside an encoded
 * CSPbMsgHead, which Packed builds and Next opens.
 */
#pragma once

#include <chrono>
#include <memory>
#include <optional>
#include <stdexcept>
#include <string>

#include "net_link/ClientSocket.h"
#include "net_link/ServerSocket.h"
#include "net_messages/Codec.h"
#include "net_messages/Equipment.h"
#include "net_messages/Head.h"
#include "net_messages/Login.h"
#include "net_messages/MessageInfo.h"

/// A simulated logic server, using a real socket.
class LogicServer {
  public:
    virtual ~LogicServer() = default;

    /// Runs the client until the condition holds. False on timeout.
    template <class Condition>
    bool WaitUntil(Condition condition) {
        // The limit is real time, so moving a simulated clock neither shortens nor extends it. The
        // condition is tested before the first step, so the client does not run if it already
        // holds.
        const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(10);
        while (!condition()) {
            if (std::chrono::steady_clock::now() > end) return false;
            StepClient();
        }
        return true;
    }

    bool Accept() {
        return WaitUntil([this] { return (peer = listener->Accept()) != nullptr; });
    }
    /// Returns the next request, which must be a T. Skips pings and reports of the player's attack
    /// value, which the client sends by itself.
    template <class T>
    T Receive() {
        // T is exempt from the skipping, so Receive<proto::C2sPingReq>() still returns a ping.
        const auto isExtra = [](int id) {
            return id != T::Info.id &&
                   (id == proto::C2sPingReq::Info.id || id == proto::C2sSyncAttrAttackReq::Info.id);
        };
        proto::CSPbMsgHead head = Next();
        while (isExtra(head.MsgID)) head = Next();
        T request;
        if (head.MsgID != T::Info.id || !proto::Decode(head.Data, request))
            throw std::runtime_error(std::string("no ") + T::Info.name);
        return request;
    }
    template <class T>
    void Send(const T& message) {
        Peer().Send(Packed(message));
    }
    template <class T>
    static std::string Packed(const T& message) {
        proto::CSPbMsgHead head;
        head.MsgID = T::Info.id;
        proto::Encode(message, head.Data);
        std::string packet;
        proto::Encode(head, packet);
        return packet;
    }

    static proto::S2cLoginRsp LoginReply() {
        // Counts over the whole process, so each reply carries a new token: "server-secret1", then
        // "server-secret2".
        static int logins = 0;
        proto::S2cLoginRsp reply;
        reply.playerID = 7;
        reply.ServerToken = "server-secret" + std::to_string(++logins);
        reply.Data.Mutable().name = "Mira";
        return reply;
    }

    std::optional<ServerSocket> listener{std::in_place};
    std::unique_ptr<ClientSocket> peer;

  private:
    /// The next packet; empty when none arrives.
    proto::CSPbMsgHead Next() {
        // The view does not own its bytes, so they are decoded before the peer is updated again.
        std::string_view packet;
        WaitUntil([&] {
            Peer().Update();
            return !(packet = Peer().GetPacket()).empty();
        });
        proto::CSPbMsgHead head;
        proto::Decode(packet, head);
        return head;
    }
    ClientSocket& Peer() const {
        if (!peer) throw std::runtime_error("the client has not connected");
        return *peer;
    }
    virtual void StepClient() = 0;
};
