#pragma once

#include <deque>
#include <memory>
#include <string>

#include "engine_core/Clock.h"
#include "net_link/ClientSocket.h"
#include "net_link/ServerSocket.h"

/// Relays packets between a client and its logic server, with a configurable delay and breaks.
class Relay {
  public:
    explicit Relay(int server) : m_ServerPort(server) {}
    int Port() const { return m_Listener.Port(); }

    double delay = 0;  // seconds, each way
    /// The number of packets that still get through. The next one is lost, and the connection is
    /// closed once. -1: no limit.
    int packetsLeft = -1;

    /// Call between frames.
    void Step() {
        if (auto client = m_Listener.Accept()) {
            m_Client = std::move(client);
            m_Server = std::make_unique<ClientSocket>();
            m_Server->ConnectSocket("127.0.0.1", m_ServerPort);
            m_InFlight.clear();
        }
        if (!m_Client) return;
        m_Client->Update();
        m_Server->Update();
        if (m_Server->GetState() == SocketState::StateConnecting) return;
        const bool isBroken = Forward(*m_Client, *m_Server) || Forward(*m_Server, *m_Client);
        while (!m_InFlight.empty() && (isBroken || m_InFlight.front().time <= Now())) {
            m_InFlight.front().to->Send(m_InFlight.front().bytes);
            m_InFlight.pop_front();
        }
        if (!isBroken && IsConnected(*m_Client) && IsConnected(*m_Server)) return;
        m_Client.reset();
        m_Server.reset();
    }

  private:
    struct Packet {
        double time;  // arrival time
        ClientSocket* to;
        std::string bytes;
    };
    static double Now() { return engine::Clock::RealTime(); }
    static bool IsConnected(const ClientSocket& link) {
        return link.GetState() == SocketState::StateConnected;
    }
    /// True when the connection breaks.
    bool Forward(ClientSocket& from, ClientSocket& to) {
        for (std::string_view packet; !(packet = from.GetPacket()).empty();) {
            if (packetsLeft >= 0 && packetsLeft-- == 0) return true;
            m_InFlight.push_back({Now() + delay, &to, std::string(packet)});
        }
        return false;
    }

    ServerSocket m_Listener;
    const int m_ServerPort;
    std::unique_ptr<ClientSocket> m_Client, m_Server;
    std::deque<Packet> m_InFlight;
};
