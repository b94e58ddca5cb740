#pragma once

#include <netinet/in.h>

#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "base/TMap.h"
#include "battle/protocol/BattleCreation.h"
#include "battle/protocol/Connection.h"
#include "battle/protocol/FrameCommands.h"
#include "battle/protocol/MessageIds.h"
#include "net_link/Kcp.h"
#include "standin-server/BadConnection.h"

namespace MobaResDBMeta {
enum class BattleRusult : int32_t;
enum class LegionType : int32_t;
}  // namespace MobaResDBMeta

namespace standin {

struct Link;

/// Runs one battle between players: collects their orders into numbered frames, sends these to all
/// clients and compares the resulting states. Does not compute the battle itself.
class BattleServer {
  public:
    using Message = std::vector<uint8_t>;
    using MsgID = BattleProtocol::CS_SUB_MSGID_BATTLESVR;

    /// The record has the players.
    explicit BattleServer(const BattleProtocol::BattleCreateParams& record);
    ~BattleServer();
    BattleServer(const BattleServer&) = delete;
    BattleServer& operator=(const BattleServer&) = delete;

    /// Unique, unlike room numbers, which restart at 1 with the server.
    const std::string id = NewToken();
    int Port() const { return m_Port; }
    /// Answers messages that have arrived, and makes the frames that are due by engine::Clock.
    void Step();
    /// Ends the battle in the next frame.
    void End(MobaResDBMeta::LegionType winner);

    /// Lets a player watch.
    void AddViewer(int32_t player);
    /// Call this when calling a player or viewer into the running battle: their client then
    /// requests the frames that it has missed.
    void ExpectCatchUp(int32_t player);
    std::vector<int32_t> Viewers() const;

    bool HasEnded() const { return m_HasEnded; }
    /// True until the battle has ended and its viewers have left or had enough time to see it.
    bool IsNeeded() const;
    /// The winner, as the players have computed it.
    MobaResDBMeta::BattleRusult Result() const { return m_Result; }
    bool HasPlayer(int32_t player) const;
    /// True when the player has logged in at least once.
    bool HasJoined(int32_t player) const;
    /// The secret for the player's login to the battle; empty for players who are not in it.
    std::string TokenOf(int32_t player) const;
    const BattleProtocol::BattleCreateParams& Creation() const { return m_Record; }

    int Frame() const { return static_cast<int>(m_Frames.size()); }
    /// The first frame in which the clients differ; 0 for none.
    int FirstDifference() const { return m_FirstDifference; }
    /// Number of frames for which all players have sent a digest; viewers do not count.
    int ComparedFrames() const;
    /// The digest of the state, as one of the clients has sent it, by frame.
    std::map<int, std::string> StateDigests() const;

    BadConnection toClients, fromClients;
    int32_t onlyConnectedPlayer = 0;  // 0: the connections of all players work
    int endsAt = 0;                   // the frame in which the ebb gives up; 0: never
    int viewerDelay = 1800;           // frames that late viewers are behind

  private:
    /// Which frames a client gets: none yet, each new one, or stored ones, in reply to requests.
    enum class Sending { Nothing, Live, Stored };
    struct Seat {
        int32_t playerID = 0;
        int8_t team = 0;
        bool isViewer = false;
        std::string token = NewToken();
        BattleProtocol::LoginWatchType watchType{};
        bool needsCatchUp = false;   // will request the frames so far
        double lastMessageTime = 0;  // real time
        int8_t progress = -1;        // of loading, in per cent, as the others know it
        bool hasLoaded = false, hasEnded = false;
        int nextFrame = 1;  // the next frame to send
        Sending sending = Sending::Nothing;
        Link* link = nullptr;
        std::vector<BattleProtocol::CSFrameCmdReq> orders{};  // for the next frames
    };
    struct Digest {
        std::string state, packet;  // each cut off at its first zero byte
        bool operator==(const Digest&) const = default;
    };
    using Digests = std::map<int32_t, Digest>;  // by player

    static std::string NewToken();
    void Receive();
    bool IsReachable(const sockaddr_in& address) const;
    void OnMessage(Link& link, Kcp::Bytes message);
    void OnLogin(Link& link, Kcp::Bytes body);
    void OnProgress(Seat& seat, Kcp::Bytes body);
    void OnLoaded(Seat& seat);
    void OnQuitWatch(Seat& seat);
    void OnOrder(Seat& seat, Kcp::Bytes body);
    void OnRestart(Seat& seat, Kcp::Bytes body);
    void OnFetch(Seat& seat, Kcp::Bytes body);
    void OnSurrender(const Seat& seat);
    void OnEnd(Seat& seat, Kcp::Bytes body);
    void OnDigest(const Seat& seat, Kcp::Bytes body);
    void MakeFrames();
    void MakeFrame();
    void SendFrames();
    void SendStored(Seat& seat);
    const Seat* FindSeat(int32_t player) const;
    Seat* FindSeat(int32_t player);
    // These ignore viewers.
    bool HaveAllLoaded() const;
    bool IsEndConfirmed() const;
    bool IsAbandoned() const;
    template <class Record>
    void Send(Link& link, MsgID id, const Record& record);

    BattleProtocol::BattleCreateParams m_Record;
    int m_Socket = -1;
    int m_Port = 0;
    /// By address and port, in order of arrival. Sorted by port, which differs in each run, the
    /// simulated bad connection would lose different datagrams each time.
    MOBA::TMap<uint64_t, std::unique_ptr<Link>> m_Links;
    std::vector<Seat> m_Seats;
    std::vector<Message> m_Frames;  // from frame 1 on, as they are sent
    double m_StartTime = -1;        // time of frame 0; negative: not yet
    double m_FirstLogin = -1;
    std::optional<MobaResDBMeta::LegionType> m_Winner;  // to be announced in the next frame
    bool m_HasEnded = false;
    MobaResDBMeta::BattleRusult m_Result{};
    std::map<int, Digests> m_Digests;  // by frame
    int m_FirstDifference = 0;
};

}  // namespace standin
