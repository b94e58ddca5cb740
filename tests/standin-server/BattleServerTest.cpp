/*
 * Runs a battle server inside the test and talks to it over loopback UDP through KCP, with peers
 * that may send too much, too early or under a wrong name. Time comes from engine::Clock, which
 * RunFrames moves on by hand, so minutes of battle pass quickly. Each Peer::Step also steps the
 * server, then reads the datagrams and hands complete messages to HandleMessage, which records
 * what arrived. Tests log in, run frames, send, run more frames and look at those records.
 */
#include "standin-server/BattleServer.h"

#include <gtest/gtest.h>

#include <arpa/inet.h>
#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

#include <cstring>

#include "battle/core/LocalBattleRecord.h"
#include "battle/protocol/PlayerMessages.h"
#include "battle/protocol/StateDump.h"
#include "codec/VornError.h"
#include "engine_core/Clock.h"
#include "tables/battle/BattleTypes.h"

using namespace BattleProtocol;
using enum CS_SUB_MSGID_BATTLESVR;

namespace {

// Seconds of clock time per frame, so 10 frames make a second and 600 a minute.
constexpr double kFrame = 0.1;

/// A modified client, which sends whatever the test wants.
class Peer {
  public:
    explicit Peer(standin::BattleServer& server) : m_Server(server) {
        sockaddr_in address{};
        address.sin_family = AF_INET;
        address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        address.sin_port = htons(static_cast<uint16_t>(server.Port()));
        // On a UDP socket this only fixes the other end, so that send and recv need no address.
        connect(m_Socket, reinterpret_cast<const sockaddr*>(&address), sizeof(address));
    }
    ~Peer() { close(m_Socket); }
    // A copy would close the same socket a second time.
    Peer(const Peer&) = delete;

    // A request is a two-byte message ID followed by the packed record. The buffer starts larger
    // than needed and is cut to the bytes that pack reports as used.
    template <class Record>
    void Send(CS_SUB_MSGID_BATTLESVR id, const Record& record) {
        std::vector<uint8_t> message(4096);
        const auto kind = static_cast<uint16_t>(id);
        std::memcpy(message.data(), &kind, sizeof(kind));
        int32_t used = 0;
        const auto body = std::span(message).subspan(sizeof(kind));
        ASSERT_EQ(record.pack(body, static_cast<int32_t>(body.size()), used, 1),
                  VornError::VORN_NO_ERROR);
        message.resize(sizeof(kind) + static_cast<size_t>(used));
        m_Kcp.Send(message);
        // The next three steps may each wait up to 1 ms for an answer. Other steps do not wait,
        // which keeps runs of thousands of frames short.
        m_StepsToWait = 3;
    }
    // Sends both requests without waiting for the login's answer; isLoggedIn becomes true only
    // when the server has replied.
    void LogIn(int32_t player, const std::string& token) {
        CSBattleLoginReq request;
        request.iPlayerID = player;
        request.szAccessToken = token;
        Send(CS_SUB_MSGID_BATTLESVR_LOGIN_REQ, request);
        Send(CS_SUB_MSGID_BATTLESVR_FINISH_LOADMAP_REQ, CSFinishLoadMapReq());
    }
    // The unit ID serves as a label: the server sends it back in a frame notice, where orderFrames
    // picks it up. The event type has to be set first, since construct uses it to create the
    // matching command data.
    void Order(int32_t unit) {
        CSFrameCmdReq order;
        order.iObjID = unit;
        order.chEventType =
            static_cast<int8_t>(CSBattleFrameEventType::BATTLEFRAMEEVENT_BATTLE_STOPMOVE);
        order.stCmdData.construct(order.chEventType);
        Send(CS_SUB_MSGID_BATTLESVR_FRAME_REQ, order);
    }
    void Step() {
        // KCP takes its time in milliseconds, here from the test's clock, so resending also
        // follows simulated time.
        m_Kcp.Update(static_cast<uint32_t>(engine::Clock::RealTime() * 1000));
        m_Server.Step();
        // Some systems deliver datagrams after send() has returned.
        pollfd answer{m_Socket, POLLIN, 0};
        if (m_StepsToWait > 0) {
            --m_StepsToWait;
            poll(&answer, 1, 1);
        }
        uint8_t datagram[2048];
        // MSG_DONTWAIT makes recv return -1 once nothing is queued, which ends the loop. One
        // datagram need not be one message, so the messages are collected separately below.
        for (ssize_t size; (size = recv(m_Socket, datagram, sizeof(datagram), MSG_DONTWAIT)) > 0;)
            m_Kcp.Input(std::span(datagram).first(static_cast<size_t>(size)));
        std::vector<uint8_t> message(Kcp::kMaxMessageSize);
        for (int size; (size = m_Kcp.Recv(message)) >= 0;)
            HandleMessage(std::span(message).first(static_cast<size_t>(size)));
    }

    bool isLoggedIn = false;
    std::map<int, int> received;             // number of messages, by id
    std::map<int32_t, int32_t> orderFrames;  // by unit: the frame that contained its order

  private:
    // Messages from the server have four more bytes in front than requests: the ID is at byte 4
    // and the body starts at byte 6.
    void HandleMessage(std::span<const uint8_t> message) {
        int32_t used = 0;
        uint16_t id = 0;
        std::memcpy(&id, message.data() + sizeof(int32_t), sizeof(id));
        const auto body = message.subspan(sizeof(int32_t) + sizeof(id));
        ++received[id];
        isLoggedIn = isLoggedIn || id == static_cast<int>(CS_SUB_MSGID_BATTLESVR_LOGIN_RSP);
        if (id != static_cast<int>(CS_SUB_MSGID_BATTLESVR_FRAME_NOTIFY)) return;
        CSBattleFrameEventNotify frame;
        ASSERT_EQ(frame.unpack(body, static_cast<int32_t>(body.size()), used, 1),
                  VornError::VORN_NO_ERROR);
        // emplace keeps an existing entry, so orderFrames holds the first frame that contained a
        // unit's order, even if the order is repeated.
        for (int i = 0; i < frame.chCmdCnt; ++i)
            orderFrames.emplace(frame.astCmdList[i].stFrameCmd.iObjID, frame.iFrame);
    }

    standin::BattleServer& m_Server;
    int m_StepsToWait = 0;
    // Declared before m_Kcp, whose callback sends on this socket. The callback also captures this,
    // so a Peer must stay where it was built.
    const int m_Socket = socket(AF_INET, SOCK_DGRAM | SOCK_CLOEXEC, 0);
    Kcp m_Kcp{38183, [this](Kcp::Bytes bytes) { send(m_Socket, bytes.data(), bytes.size(), 0); }};
};

struct BattleServerTest : testing::Test {
    static constexpr int32_t kMira = 1, kTove = 2, kViewer = 3;

    BattleServerTest() {
        engine::Clock::SetRealTime(0);
        engine::Clock::SetUnixTime(1.7e9);  // set once: it advances with the real time
    }
    // The clock is global; without this, later tests would run on simulated time.
    ~BattleServerTest() override { engine::Clock::Reset(); }

    // Builds a battle with Mira and Tove as players, both on one side. kViewer is not part of it,
    // so tests that need a viewer add one to the server. It is static because it runs while the
    // fixture's members are still being initialised.
    static BattleCreateParams Record() {
        BattleCreateParams record;
        LocalBattleRecord::Begin(record, 1, "test");
        for (const int32_t player : {kMira, kTove}) {
            auto& team =
                *LocalBattleRecord::AddTeam(record, MobaResDBMeta::LegionType::LEGION_JUSTICE, "");
            team.chBIsPlayer = 1;
            team.iPlayerID = player;
        }
        return record;
    }
    // Moves the clock once per frame, but steps the server twice, once through each peer. Other
    // peers have to be stepped by the test itself.
    void RunFrames(int frames) {
        for (int frame = 0; frame < frames; ++frame) {
            engine::Clock::SetRealTime(engine::Clock::RealTime() + kFrame);
            for (Peer* peer : {&mira, &tove}) peer->Step();
        }
    }

    standin::BattleServer server{Record()};
    // Declared after server, since the peers need its port and keep a reference to it.
    Peer mira{server}, tove{server};
};

TEST_F(BattleServerTest, RejectsLoginWithAnotherPlayersToken) {
    server.AddViewer(kViewer);
    // Both tokens are genuine but belong to someone else than the player ID sent with them. A
    // refusal must not spoil the connection: the same peers log in below with matching pairs.
    mira.LogIn(kMira, server.TokenOf(kViewer));
    tove.LogIn(kTove, server.TokenOf(kMira));
    RunFrames(3);
    EXPECT_FALSE(mira.isLoggedIn || tove.isLoggedIn);
    mira.LogIn(kMira, server.TokenOf(kMira));
    tove.LogIn(kViewer, server.TokenOf(kViewer));
    RunFrames(3);
    EXPECT_TRUE(mira.isLoggedIn && tove.isLoggedIn);
}

TEST_F(BattleServerTest, IgnoresASecondLoginOnOneConnection) {
    constexpr int kTovesUnit = -7;
    // The second login, for Tove, comes over Mira's connection and must not take that connection
    // away from Mira or the place from Tove. Mira still receiving the order of Tove's unit shows
    // both.
    for (const int32_t player : {kMira, kTove}) mira.LogIn(player, server.TokenOf(player));
    RunFrames(3);
    tove.LogIn(kTove, server.TokenOf(kTove));
    RunFrames(3);
    tove.Order(kTovesUnit);
    RunFrames(5);
    EXPECT_TRUE(mira.orderFrames.contains(kTovesUnit));
}

TEST_F(BattleServerTest, OrderFloodDoesNotDelayTheOtherPlayer) {
    // Tove's unit is negative and so cannot be confused with the flood's units, 1 to 20,000.
    constexpr int kOrderCount = 20'000, kTovesUnit = -7;
    mira.LogIn(kMira, server.TokenOf(kMira));
    tove.LogIn(kTove, server.TokenOf(kTove));
    RunFrames(3);
    for (int unit = 1; unit <= kOrderCount; ++unit) mira.Order(unit);
    RunFrames(5);
    // Taken after the flood has had five frames to arrive. Tove's order must appear within two
    // frames of this one, however many of Mira's orders are still waiting.
    const int now = server.Frame();
    tove.Order(kTovesUnit);
    RunFrames(5);
    ASSERT_TRUE(mira.orderFrames.contains(kTovesUnit));
    EXPECT_LE(mira.orderFrames[kTovesUnit], now + 2);
}

TEST_F(BattleServerTest, MessageFloodDoesNotReachTheOtherPlayer) {
    constexpr int kMessageCount = 2000;
    mira.LogIn(kMira, server.TokenOf(kMira));
    tove.LogIn(kTove, server.TokenOf(kTove));
    RunFrames(3);
    CSMapLoadProgressReq progress;
    for (int i = 0; i < kMessageCount; ++i) {
        // The values run from 0 to 100 and then start again: message 101 sends 0 once more. Tove
        // should hear of each of the 101 values once, not of all 2000 messages, and of one
        // surrender.
        progress.chProgress = static_cast<int8_t>(i % 101);
        mira.Send(CS_SUB_MSGID_MAPLOAD_PROGRESS_REQ, progress);
    }
    for (int i = 0; i < kMessageCount; ++i) mira.Send(CS_SUB_MSGID_SURRENDER_REQ, CSSurrenderReq());
    RunFrames(100);
    EXPECT_EQ(tove.received[static_cast<int>(CS_SUB_MSGID_MAPLOAD_PROGRESS_NOTIFY)], 101);
    EXPECT_EQ(tove.received[static_cast<int>(CS_SUB_MSGID_SURRENDER_RESULT_NOTIFY)], 1);
}

TEST_F(BattleServerTest, IgnoresRequestsWhileManyRepliesAreUnread) {
    constexpr int kRequestCount = 5000, kOrdersPerFrame = 60;
    mira.LogIn(kMira, server.TokenOf(kMira));
    tove.LogIn(kTove, server.TokenOf(kTove));
    for (int frame = 0; frame < 100; ++frame) {
        // 6000 orders over 100 frames fill the frame notices, so that much is on its way to the
        // clients before the restart requests come.
        for (int unit = 1; unit <= kOrdersPerFrame; ++unit) mira.Order(unit);
        RunFrames(1);
    }
    for (int i = 0; i < kRequestCount; ++i)
        mira.Send(CS_SUB_MSGID_BATTLESVR_GAMERESTART_REQ, CSGameReStartReq());
    RunFrames(1000);
    const int replies = mira.received[static_cast<int>(CS_SUB_MSGID_BATTLESVR_GAMERESTART_RSP)];
    // Some requests must be answered, but not all 5000: while too many replies are unread the
    // server drops requests instead of queueing ever more answers.
    EXPECT_GT(replies, 0);
    EXPECT_LT(replies, kRequestCount);
}

TEST_F(BattleServerTest, EndsAfterATimeoutWhenOnlyOnePlayerReportsTheEnd) {
    mira.LogIn(kMira, server.TokenOf(kMira));
    tove.LogIn(kTove, server.TokenOf(kTove));
    RunFrames(3);
    mira.Send(CS_SUB_MSGID_BATTLESVR_GAMEEND_REQ, CSGameEndReq());
    // 300 frames are 30 seconds, which is too early to end; after 350 more, at about 65 seconds,
    // the wait for Tove must be over.
    RunFrames(300);
    EXPECT_FALSE(server.HasEnded()) << "the other player may still be on the way to the end";
    RunFrames(350);
    EXPECT_TRUE(server.HasEnded());
}

TEST_F(BattleServerTest, ClientsCannotKeepABattleOpen) {
    Peer viewer(server);
    server.AddViewer(kViewer);
    viewer.LogIn(kViewer, server.TokenOf(kViewer));
    mira.LogIn(kMira, server.TokenOf(kMira));
    tove.LogIn(kTove, server.TokenOf(kTove));
    RunFrames(3);
    // Each round sends one heartbeat per peer and runs 50 frames, which is 5 seconds, so 12 rounds
    // make a minute. The viewer needs its own step here, because RunFrames moves only mira and
    // tove.
    const auto stayConnected = [&](int minutes) {
        for (int i = 0; i < minutes * 12; ++i) {
            for (Peer* peer : {&tove, &viewer})
                peer->Send(CS_SUB_MSGID_BATTLE_HEARTBEAT_REQ, CSHeartBeatReq());
            viewer.Step();
            RunFrames(50);
        }
    };
    stayConnected(14);
    EXPECT_FALSE(server.HasEnded());
    // The battle is open after 14 minutes and has ended after 16, in spite of the heartbeats. The
    // viewer may keep the server needed for longer, but no longer than the 31 minutes reached
    // below.
    stayConnected(2);
    EXPECT_TRUE(server.HasEnded());
    EXPECT_TRUE(server.IsNeeded()) << "by the viewer";
    stayConnected(15);
    EXPECT_FALSE(server.IsNeeded());
}

TEST_F(BattleServerTest, EndsWhenAllPlayersHaveLeft) {
    mira.LogIn(kMira, server.TokenOf(kMira));
    tove.LogIn(kTove, server.TokenOf(kTove));
    // Neither player sends anything after the login. 5000 frames are 500 seconds and 6100 are 610,
    // so the limit for returning lies between the two.
    RunFrames(5000);
    EXPECT_FALSE(server.HasEnded()) << "the players may still come back";
    RunFrames(1100);
    EXPECT_TRUE(server.HasEnded());
}

TEST_F(BattleServerTest, IgnoresStateDigestsOfNonexistentFrames) {
    mira.LogIn(kMira, server.TokenOf(kMira));
    tove.LogIn(kTove, server.TokenOf(kTove));
    RunFrames(10);
    CSDumpInfo digest;
    // Of these only frame 5 has been played. Digests for the others must not be stored, or a
    // client could fill the map with frames of its own invention.
    for (const int frame : {-1, 5, 100'000, 100'001}) {
        digest.iFrame = frame;
        mira.Send(CS_SUB_MSGID_DUMP_INFO, digest);
    }
    RunFrames(5);
    const auto digests = server.StateDigests();
    ASSERT_EQ(digests.size(), 1u);
    EXPECT_TRUE(digests.contains(5));
}

}  // namespace
