/*
 * Tests Kcp in three settings. Most tests connect two ends by a line in simulated time, which
 * delays, reorders and may lose their datagrams. One passes chosen datagrams by hand to see when a
 * lost one is sent again. The last talks to a separate process over UDP in real time and itself
 * drops and delays datagrams in both directions. In all of them data takes the same path: Send
 * queues a message, Update is given the time in milliseconds, the callback gets datagrams for the
 * other end's Input, and Recv returns whole messages.
 */
#include "net_link/Kcp.h"

#include <gtest/gtest.h>

#include <arpa/inet.h>
#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

#include <chrono>
#include <cstdio>
#include <deque>
#include <map>
#include <random>

#include "engine_core/Files.h"

namespace {

using Message = std::vector<uint8_t>;

/// Two ends, connected by a line that loses some of the datagrams and reorders the others.
class Line {
  public:
    explicit Line(int loss, uint32_t begin = 0) : lossPercent(loss), now(begin) {}

    // The callbacks refer to this line and to members constructed after the ends. The line must
    // therefore not be moved, and no datagram may leave while it is being constructed.
    Kcp ends[2] = {{7, [this](Kcp::Bytes datagram) { Transmit(1, datagram); }},
                   {7, [this](Kcp::Bytes datagram) { Transmit(0, datagram); }}};

    void Run(uint32_t milliseconds) {
        for (; milliseconds > 0; --milliseconds, ++now) {
            for (auto& flight : m_InFlight) {
                while (!flight.empty() && flight.begin()->first <= m_Age) {
                    // The queues are indexed by destination, so the position of the queue is also
                    // the number of the end that receives.
                    ends[&flight - m_InFlight].Input(flight.begin()->second);
                    flight.erase(flight.begin());
                }
            }
            for (Kcp& end : ends) end.Update(now);
            ++m_Age;
        }
    }

  private:
    void Transmit(int to, Kcp::Bytes datagram) {
        EXPECT_LE(datagram.size(), Kcp::kDatagramSize);
        if (static_cast<int>(m_Random() % 100) < lossPercent) return;
        // Arrival is 50 to 249 ms away, which lets later datagrams overtake earlier ones. Several
        // may arrive in the same millisecond, hence a multimap. The bytes are copied because they
        // are kept after the callback returns.
        m_InFlight[to].emplace(m_Age + 50 + m_Random() % 200,
                               Message(datagram.begin(), datagram.end()));
    }

    std::mt19937 m_Random{1};
    // Arrival times use this count and not the clock given to the ends, which may wrap and would
    // then put them in the wrong order.
    uint64_t m_Age = 0;
    std::multimap<uint64_t, Message> m_InFlight[2];

  public:
    // Read for each datagram as it is sent, so a test can change the loss between runs. Datagrams
    // already under way still arrive.
    int lossPercent;
    uint32_t now;
};

Message Make(size_t size, uint8_t first) {
    Message message(size);
    // Make(4, 10) gives 10, 17, 24, 31. The pattern repeats only after 256 bytes, so parts of a
    // message joined in the wrong order are likely to be noticed.
    for (size_t i = 0; i < size; ++i) message[i] = static_cast<uint8_t>(first + i * 7);
    return message;
}

TEST(KcpTest, DeliversMessagesInOrderDespitePacketLoss) {
    // The start is 4096 ms before the 32-bit limit, so the clock wraps in the 41st step of 100 ms.
    Line line(20, 0xFFFFF000);  // the clock wraps around during the test
    std::deque<Message> sent[2];
    for (uint8_t i = 0; i < 100; ++i) {
        for (int from = 0; from < 2; ++from) {
            // Every 25th message has the greatest length allowed, and the others grow from 1 to
            // 1667 bytes.
            sent[from].push_back(Make(i % 25 == 24 ? Kcp::kMaxMessageSize : 1 + i * 17, i));
            ASSERT_TRUE(line.ends[from].Send(sent[from].back()));
        }
    }
    Message buffer(Kcp::kMaxMessageSize);
    for (int step = 0; step < 300 && !(sent[0].empty() && sent[1].empty()); ++step) {
        line.Run(100);
        for (int from = 0; from < 2; ++from) {
            for (int size; (size = line.ends[1 - from].Recv(buffer)) >= 0;) {
                ASSERT_FALSE(sent[from].empty());
                ASSERT_EQ(Message(buffer.begin(), buffer.begin() + size), sent[from].front());
                sent[from].pop_front();
            }
        }
    }
    EXPECT_EQ(sent[0].size() + sent[1].size(), 0u);
}

TEST(KcpTest, SenderResumesWhenTheReceiverReadsAgain) {
    Line line(0);
    for (int i = 0; i < 300; ++i) line.ends[0].Send(Make(400, 0));
    // For 20 seconds nobody reads, so the 300 messages can't all be handed over and the sender has
    // to stop.
    line.Run(20'000);
    Message buffer(Kcp::kMaxMessageSize);
    int received = 0;
    for (int round = 0; round < 30; ++round) {
        while (line.ends[1].Recv(buffer) >= 0) ++received;
        // The first round empties the receiver, but whatever either end sends in the following
        // second is lost. The sender must still find out later that it may go on, or the count
        // stays below 300.
        line.lossPercent = round ? 0 : 100;  // the notice that there is room again is lost
        line.Run(1000);
    }
    EXPECT_EQ(received, 300);
}

TEST(KcpTest, RejectsOversizedMessagesAndInvalidDatagrams) {
    Line line(0);
    EXPECT_FALSE(line.ends[0].Send(Make(Kcp::kMaxMessageSize + 1, 0)));
    EXPECT_FALSE(line.ends[0].Input(Make(10, 0)));
    EXPECT_FALSE(line.ends[0].Input(Make(100, 0)));
    Message datagram;
    Kcp other(7, [&](Kcp::Bytes bytes) { datagram.assign(bytes.begin(), bytes.end()); });
    other.Send(Make(30, 0));
    other.Update(0);
    // The copy lacks the last byte. The whole datagram is kept for the checks below.
    Message cut(datagram.begin(), datagram.end() - 1), buffer(100);
    EXPECT_FALSE(line.ends[0].Input(cut));
    Kcp stranger(8, [&](Kcp::Bytes) {});
    EXPECT_FALSE(stranger.Input(datagram)) << "a datagram of another conversation";
    EXPECT_EQ(line.ends[0].Recv(buffer), Kcp::kNothing);
    // The same bytes are accepted when complete and in the right conversation, so the refusals
    // above were due to just those differences.
    EXPECT_TRUE(line.ends[0].Input(datagram));
    // The message has 30 bytes. A buffer of 29 gives an error and not a part of the message.
    EXPECT_EQ(line.ends[0].Recv(std::span(buffer).first(29)), Kcp::kTooLong);
}

TEST(KcpTest, FastRetransmitsAfterTwoLaterAcknowledgements) {
    std::vector<Message> outgoing, incoming;
    const auto appendTo = [](std::vector<Message>& datagrams) {
        return
            [&datagrams](Kcp::Bytes bytes) { datagrams.emplace_back(bytes.begin(), bytes.end()); };
    };
    Kcp local(7, appendTo(outgoing)), remote(7, appendTo(incoming));
    // Two halves and their headers do not fit into one datagram, so each message travels in its
    // own.
    for (int i = 0; i < 3; ++i) local.Send(Make(Kcp::kDatagramSize / 2, 0));
    local.Update(0);
    // Emptying the list here means that whatever it holds later has been sent again.
    const std::vector<Message> sent = std::exchange(outgoing, {});
    ASSERT_EQ(sent.size(), 3u);
    // The first datagram is never passed on. The acknowledgement of the second causes nothing yet;
    // that of the third, at 20 ms, makes the sender repeat the one that is missing.
    for (const uint32_t later : {1, 2}) {
        remote.Input(sent[later]);
        remote.Update(10 * later);
        local.Input(incoming.back());
        local.Update(10 * later);
        EXPECT_EQ(outgoing.size(), later == 2 ? 1u : 0u) << "overtaken by " << later;
    }
}

/// Runs in real time, as the other implementation does. It sends everything back.
TEST(KcpTest, InteroperatesWithAnotherKcpImplementation) {
    constexpr uint32_t kConversation = 38183;
    constexpr int kMessages = 1000, kLossPercent = 5, kMaxDelay = 4;
    // The quotes let the shell accept a folder name with spaces.
    FILE* peer =
        popen(("'" + engine::Files::ProgramFolder() + "/tests/net_link/kcppeer'").c_str(), "r");
    // The peer prints the port it listens on, and reading waits until it has done so.
    int port = 0;
    ASSERT_EQ(std::fscanf(peer, "%d", &port), 1)
        << "kcppeer does not run; ./test installs what it needs";
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    address.sin_port = htons(static_cast<uint16_t>(port));
    const int line = socket(AF_INET, SOCK_DGRAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0);
    // For UDP this only fixes the address, so that send and recv need none. It does not show that
    // the peer is there.
    ASSERT_EQ(connect(line, reinterpret_cast<sockaddr*>(&address), sizeof(address)), 0);

    const auto begin = std::chrono::steady_clock::now();
    uint32_t now = 0;
    std::mt19937 random{1};
    std::multimap<uint32_t, Message> outgoing, incoming;  // by arrival time
    // Each direction loses about 5 of 100 datagrams and delays the others by 0 to 4 ms, which also
    // reorders them.
    const auto transmit = [&](std::multimap<uint32_t, Message>& datagrams, Kcp::Bytes datagram) {
        if (random() % 100 >= kLossPercent)
            datagrams.emplace(now + random() % (kMaxDelay + 1),
                              Message(datagram.begin(), datagram.end()));
    };
    const auto deliver = [&](std::multimap<uint32_t, Message>& datagrams, auto&& handle) {
        // An entry is erased only after it has been handled, as the handler gets a reference to
        // its bytes.
        for (; !datagrams.empty() && datagrams.begin()->first <= now;
             datagrams.erase(datagrams.begin()))
            handle(datagrams.begin()->second);
    };
    Kcp end(kConversation, [&](Kcp::Bytes datagram) { transmit(outgoing, datagram); });
    const auto message = [](int i) {
        // Message 10 has 31 bytes and message 998 has 2995; every 25th has the greatest length.
        return Make(i % 25 == 24 ? Kcp::kMaxMessageSize : 1 + static_cast<size_t>(i) * 3,
                    static_cast<uint8_t>(i));
    };
    for (int i = 0; i < kMessages; ++i) ASSERT_TRUE(end.Send(message(i)));

    Message buffer(Kcp::kMaxMessageSize);
    int received = 0;
    // The time limit is one minute of real time. A failed check inside a lambda does not leave
    // this function, so the loop asks for failures itself.
    while (received < kMessages && now < 60'000 && !HasFailure()) {
        pollfd waits{line, POLLIN, 0};
        // Waits for a datagram, but no longer than 1 ms, because Update must run even when nothing
        // arrives.
        poll(&waits, 1, 1);
        now = static_cast<uint32_t>(std::chrono::duration_cast<std::chrono::milliseconds>(
                                        std::chrono::steady_clock::now() - begin)
                                        .count());
        // The socket does not block, so recv returns -1 once it is empty and the loop ends.
        for (ssize_t size; (size = recv(line, buffer.data(), buffer.size(), 0)) > 0;)
            transmit(incoming, Kcp::Bytes(buffer).first(static_cast<size_t>(size)));
        // Arrivals go in before Update and departures are sent after it, so an answer can leave in
        // the same round.
        deliver(incoming, [&](const Message& datagram) { end.Input(datagram); });
        end.Update(now);
        deliver(outgoing, [&](const Message& datagram) {
            EXPECT_GT(send(line, datagram.data(), datagram.size(), 0), 0);
        });
        for (int size; (size = end.Recv(buffer)) >= 0; ++received)
            ASSERT_EQ(Message(buffer.begin(), buffer.begin() + size), message(received))
                << "message " << received;
    }
    EXPECT_EQ(received, kMessages);
    send(line, nullptr, 0, 0);  // tells the peer to exit
    close(line);
    // This waits for the peer to exit, so the empty datagram must be sent first.
    EXPECT_EQ(pclose(peer), 0);
}

}  // namespace
