/*
 * Runs DravelServerHandler against a listening socket in the same process, over the loopback
 * interface. The link's callbacks append text to a shared list of events: "connected", "error"
 * with its code, or the packet itself. Tests let the link proceed by calling Update: Poll does so
 * once, Wait and WaitForError until an event is there, and each takes the events it returns out of
 * the list. Time-outs follow the engine clock, which stands at 100 seconds until a test moves it.
 */
#include "net_link/DravelServerHandler.h"

#include <gmock/gmock.h>
#include <linux/sockios.h>
#include <sys/ioctl.h>
#include <sys/socket.h>

#include "LogCapture.h"
#include "engine_core/Clock.h"
#include "net_link/ClientSocket.h"
#include "net_link/ServerSocket.h"
#include "net_link/SocketErrors.h"

using engine::Clock;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::SizeIs;
using namespace std::string_literals;

namespace {

// Puts the length before the body as two bytes, the high one first: "hello" becomes 00 05 and five
// letters. The body may have 65535 bytes at most, or the length would be cut.
std::string Packet(const std::string& body) {
    return std::string{static_cast<char>(body.size() >> 8), static_cast<char>(body.size())} + body;
}

struct DravelServerHandlerTest : testing::Test {
    DravelServerHandlerTest() { Clock::SetRealTime(100); }
    ~DravelServerHandlerTest() override { Clock::Reset(); }

    void Connect(const std::string& host, int port) {
        link.Connect(
            host, port, [this] { events.push_back("connected"); },
            [this](int32_t error) { events.push_back("error " + std::to_string(error)); },
            [this](std::string_view packet) {
                // The packet is recorded before the test's own callback runs, so it is still
                // reported if that callback closes the link.
                events.emplace_back(packet);
                onPacket();
            });
    }
    std::vector<std::string> Poll() {
        link.Update();
        return std::exchange(events, {});
    }
    /// Polls until a callback runs.
    std::vector<std::string> Wait() {
        while (events.empty()) link.Update();
        return std::exchange(events, {});
    }
    // Packets that arrived before the error stay in the result, so a test can check their order. A
    // packet must not itself begin with "error", or the wait would end early.
    std::vector<std::string> WaitForError() {
        while (events.empty() || !events.back().starts_with("error")) link.Update();
        return std::exchange(events, {});
    }
    void ConnectToPeer(const std::string& host = "127.0.0.1") {
        Connect(host, listener.Port());
        while (!(peer = listener.Accept())) link.Update();
        EXPECT_THAT(Wait(), ElementsAre("connected"));
    }
    /// Sends the bytes and waits until all have reached the client.
    void SendAndWait(const std::string& bytes) {
        // Without this flag, sending to a closed connection would end the test program with a
        // signal.
        send(peer->Handle(), bytes.data(), bytes.size(), MSG_NOSIGNAL);
        // For a TCP socket, the system counts the bytes that the other side has not acknowledged
        // yet. At 0 all are in the client's receive queue, where a single Poll can find them. The
        // initial 1 makes the loop ask at least once.
        int unsent = 1;
        while (unsent) ioctl(peer->Handle(), SIOCOUTQ, &unsent);
    }

    ServerSocket listener;
    std::unique_ptr<ClientSocket> peer;
    std::vector<std::string> events;
    engine::Callback<void()> onPacket;
    DravelServerHandler link;
};

TEST_F(DravelServerHandlerTest, DeliversOnlyCompletePackets) {
    ConnectToPeer("localhost");
    // The packet has seven bytes. Before each is sent, the link has only 0 to 6 of them and must
    // deliver nothing.
    for (const char byte : Packet("hello")) {
        EXPECT_THAT(Poll(), IsEmpty());
        SendAndWait({byte});
    }
    EXPECT_THAT(Poll(), ElementsAre("hello"));

    SendAndWait(Packet("") + Packet("an empty one does no harm"));
    EXPECT_THAT(Wait(), ElementsAre("an empty one does no harm"));

    const std::string longest(ClientSocket::kMaxReceivedSize, 'x');
    for (int i = 0; i < 40; ++i) {
        peer->Send(longest);
        EXPECT_THAT(Wait(), ElementsAre(longest));
    }
}

TEST_F(DravelServerHandlerTest, LimitsThePacketsDeliveredPerPoll) {
    ConnectToPeer();
    std::string flood;
    // One Update delivers at most 99 packets. The other 51 must wait for the next one, not get
    // lost.
    for (int i = 0; i < 150; ++i) flood += Packet("drop");
    SendAndWait(flood);
    EXPECT_THAT(Poll(), SizeIs(99));
    EXPECT_THAT(Poll(), SizeIs(51));
}

TEST_F(DravelServerHandlerTest, ReportsEachConnectionErrorOnce) {
    LogCapture log;
    // Checks that an error arrives alone, ends the connection and is not repeated by the next
    // Update.
    const auto expectEnd = [&](int32_t error) {
        EXPECT_THAT(WaitForError(), ElementsAre("error " + std::to_string(error)));
        EXPECT_FALSE(link.IsConnected());
        EXPECT_THAT(Poll(), IsEmpty());
        peer.reset();
    };
    Connect("", 1);
    expectEnd(SocketErrors::HostNotFound);
    EXPECT_THAT(log.Text(), HasSubstr("GetIPEndPointException:"));

    // The temporary socket is closed at the end of this statement, so nothing listens on its port
    // any more.
    const int unused = ServerSocket().Port();
    Connect("127.0.0.1", unused);
    expectEnd(SocketErrors::ConnectionRefused);

    ConnectToPeer();
    peer->Send("goodbye");
    peer->Shutdown();
    // A packet sent just before the connection ends must be delivered ahead of the error.
    EXPECT_THAT(WaitForError(), ElementsAre("goodbye", "error 10101"));
    peer.reset();

    ConnectToPeer();
    // Lingering for 0 seconds makes the system reset the connection on closing instead of ending
    // it in an orderly way.
    const linger atOnce{1, 0};
    setsockopt(peer->Handle(), SOL_SOCKET, SO_LINGER, &atOnce, sizeof atOnce);
    peer->Shutdown();
    expectEnd(SocketErrors::ConnectionReset);

    ConnectToPeer();
    // The suffix keeps the zero byte in the string. The two bytes announce a body of 32768 bytes,
    // and the length alone is enough for the error: no body follows.
    SendAndWait("\x80\0"s);
    expectEnd(SocketErrors::NoBufferSpace);
    EXPECT_THAT(log.Text(), HasSubstr("m_nCurPacketSizeerror:32768,"));

    Connect("127.0.0.1", listener.Port());
    link.Send("too early");
    expectEnd(SocketErrors::NotConnected);
}

TEST_F(DravelServerHandlerTest, ConnectTimesOutAfterFiveSeconds) {
    // The server accepts no connections: once one is queued, the system ignores all others.
    listen(listener.Handle(), 0);
    ClientSocket waiting[2];
    for (ClientSocket& socket : waiting) socket.ConnectSocket("127.0.0.1", listener.Port());
    while (waiting[0].GetState() != SocketState::StateConnected) waiting[0].Update();

    Connect("127.0.0.1", listener.Port());
    // The attempt began at 100, so it is still alive after 4.9 seconds and fails at exactly 5.
    Clock::SetRealTime(104.9);
    EXPECT_THAT(Poll(), IsEmpty());
    Clock::SetRealTime(105);
    EXPECT_THAT(Poll(), ElementsAre("error 10060"));
    EXPECT_THAT(Poll(), IsEmpty());
}

TEST_F(DravelServerHandlerTest, ConnectingBeginsOnceTheNameIsResolved) {
    Connect("localhost", listener.Port());
    // While the name is being resolved, a packet is dropped without an error. With a numeric
    // address, as in the test of errors, sending too early ends the attempt.
    link.Send("lost");
    // Six seconds have passed since Connect, more than an attempt may take, but the time for it
    // starts after the name is resolved.
    Clock::SetRealTime(106);
    EXPECT_THAT(Wait(), ElementsAre("connected"));
}

TEST_F(DravelServerHandlerTest, CallbacksMayCloseOrReopenTheConnection) {
    ConnectToPeer();
    // The second packet has already arrived when the first closes the link, and must not be
    // delivered after that.
    onPacket = [this] { link.Close(); };
    SendAndWait(Packet("first") + Packet("second"));
    EXPECT_THAT(Poll(), ElementsAre("first"));
    EXPECT_THAT(Poll(), IsEmpty());

    peer.reset();
    ConnectToPeer();
    // The rest of the old connection's data must not appear in the new one. The test need not
    // accept the new connection, as the system completes it while it is queued.
    onPacket = [this] { Connect("127.0.0.1", listener.Port()); };
    SendAndWait(Packet("first") + Packet("second"));
    EXPECT_THAT(Poll(), ElementsAre("first"));
    EXPECT_THAT(Wait(), ElementsAre("connected"));
}

TEST_F(DravelServerHandlerTest, BuffersPacketsAndTimesOutWhenSendingIsBlocked) {
    LogCapture log;
    ConnectToPeer();
    // The longest body has 65535 bytes, the most that a two-byte length can express. A longer one
    // is logged and dropped, and the connection remains usable.
    link.Send(std::string(ClientSocket::kMaxSentSize + 1, 'x'));
    EXPECT_THAT(log.Text(), HasSubstr("65536 bytes is too long"));

    const std::string longest(ClientSocket::kMaxReceivedSize, 'x');
    constexpr int kCount = 300;
    // This is more than the sockets take at once, so the link must keep the rest and send it
    // during later updates, while the peer reads.
    for (int i = 0; i < kCount; ++i) link.Send(longest);
    for (int i = 0; i < kCount;) {
        link.Update();
        peer->Update();
        for (std::string_view packet; !(packet = peer->GetPacket()).empty(); ++i)
            ASSERT_EQ(packet, longest);
    }
    EXPECT_THAT(Poll(), IsEmpty());

    // Now the peer reads nothing, so data stays unsent while the clock moves on by 30 seconds.
    for (int i = 0; i < kCount; ++i) link.Send(longest);
    Clock::SetRealTime(130);
    EXPECT_THAT(Poll(), ElementsAre("error 10060"));
}

}  // namespace
