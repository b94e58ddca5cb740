/*
 * Drives pairs of Kcp ends in simulated time, without sockets. An end hands its outgoing datagrams
 * to a callback, the line holds them for a random delay, and Run passes them to the opposite end's
 * Input before it calls Update for that millisecond. The tests queue messages with Send, let the
 * line run and compare what Recv returns with what was sent.
 */
#include "net/link/Kcp.h"

#include <gtest/gtest.h>

#include <deque>
#include <map>
#include <random>

namespace {

using Message = std::vector<uint8_t>;

/// Two ends, and between them a line that loses a share of all datagrams and mixes up the others.
class Line {
  public:
    explicit Line(int lossPercent, uint32_t begin = 0) : m_Loss(lossPercent), now(begin) {}

    // The callbacks use members that are constructed after the ends, so they may run only once the
    // line is complete. They also hold its address, so the line must stay where it is.
    Kcp ends[2] = {{7, [this](Kcp::Bytes datagram) { Carry(1, datagram); }},
                   {7, [this](Kcp::Bytes datagram) { Carry(0, datagram); }}};

    void Run(uint32_t milliseconds) {
        for (; milliseconds > 0; --milliseconds, ++now) {
            for (auto& flight : m_Flights) {
                while (!flight.empty() && flight.begin()->first <= m_Age) {
                    // Carry files a datagram under its destination, so the position in the array
                    // is the number of the receiving end.
                    ends[&flight - m_Flights].Input(flight.begin()->second);
                    flight.erase(flight.begin());
                }
            }
            for (Kcp& end : ends) end.Update(now);
            ++m_Age;
        }
    }

  private:
    void Carry(int to, Kcp::Bytes datagram) {
        EXPECT_LE(datagram.size(), Kcp::kDatagram);
        if (static_cast<int>(m_Chance() % 100) < m_Loss) return;
        // The delay is 50 to 249 ms, so a datagram may overtake one sent up to 198 ms earlier.
        m_Flights[to].emplace(m_Age + 50 + m_Chance() % 200,
                              Message(datagram.begin(), datagram.end()));
    }

    const int m_Loss;
    std::mt19937 m_Chance{1};
    // Counts from 0 in 64 bits, so arrival times stay in order when the 32-bit clock wraps.
    uint64_t m_Age = 0;
    std::multimap<uint64_t, Message> m_Flights[2];

  public:
    uint32_t now;
};

Message Make(size_t size, uint8_t first) {
    Message message(size);
    for (size_t i = 0; i < size; ++i) message[i] = static_cast<uint8_t>(first + i * 7);
    return message;
}

TEST(KcpTest, DeliversAllMessagesInOrderOverABadLine) {
    Line line(20, 0xFFFFF000);  // the clock wraps on the way
    std::deque<Message> sent[2];
    for (uint8_t i = 0; i < 100; ++i) {
        for (int from = 0; from < 2; ++from) {
            // Messages 24, 49, 74 and 99 have the greatest length; the others have 1 to 1667
            // bytes.
            sent[from].push_back(Make(i % 25 == 24 ? Kcp::kLongest : 1 + i * 17, i));
            ASSERT_TRUE(line.ends[from].Send(sent[from].back()));
        }
    }
    Message buffer(Kcp::kLongest);
    // One round is 100 ms, so the exchange gets 30 simulated seconds at most.
    for (int second = 0; second < 300 && !(sent[0].empty() && sent[1].empty()); ++second) {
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

TEST(KcpTest, WaitsForAnEndThatTakesNothing) {
    Line line(0);
    for (int i = 0; i < 300; ++i) line.ends[0].Send(Make(400, 0));
    line.Run(20'000);
    Message buffer(Kcp::kLongest);
    int received = 0;
    for (int round = 0; round < 30; ++round) {
        while (line.ends[1].Recv(buffer) >= 0) ++received;
        line.Run(1000);
    }
    EXPECT_EQ(received, 300);
}

TEST(KcpTest, RefusesWhatCannotArriveAndWhatIsNoDatagram) {
    Line line(0);
    EXPECT_FALSE(line.ends[0].Send(Make(Kcp::kLongest + 1, 0)));
    EXPECT_FALSE(line.ends[0].Input(Make(10, 0)));
    EXPECT_FALSE(line.ends[0].Input(Make(100, 0)));
    Message datagram;
    Kcp other(7, [&](Kcp::Bytes bytes) { datagram.assign(bytes.begin(), bytes.end()); });
    other.Send(Make(30, 0));
    other.Update(0);
    // The callback must have run by now: there has to be a byte to remove.
    datagram.pop_back();
    EXPECT_FALSE(line.ends[0].Input(datagram));
    Message buffer(100);
    EXPECT_EQ(line.ends[0].Recv(buffer), Kcp::kNothing);
}

}  // namespace
