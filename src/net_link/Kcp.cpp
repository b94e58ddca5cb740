#include "net_link/Kcp.h"

#include <algorithm>
#include <bit>
#include <cstdlib>
#include <cstring>

static_assert(std::endian::native == std::endian::little, "heads are copied as they are");

namespace {

constexpr uint32_t kInterval = 10;  // ms between flushes
constexpr uint32_t kLeastPatience = 30, kMostPatience = 60'000;
constexpr uint32_t kOvertaken = 2;    // lost after so many datagrams that acknowledge later ones
constexpr uint32_t kFastResends = 5;  // after that, resend only by timeout
constexpr uint32_t kFirstAsk = 7'000, kLastAsk = 120'000;

/// `later - earlier`, also correct after the numbers have wrapped around.
int32_t Since(uint32_t later, uint32_t earlier) {
    return static_cast<int32_t>(later - earlier);
}

template <class T>
const uint8_t* Take(const uint8_t* from, T& value) {
    std::memcpy(&value, from, sizeof(value));
    return from + sizeof(value);
}

template <class T>
void Put(std::vector<uint8_t>& to, T value) {
    const auto* bytes = reinterpret_cast<const uint8_t*>(&value);
    to.insert(to.end(), bytes, bytes + sizeof(value));
}

}  // namespace

Kcp::Kcp(uint32_t conversation, Output output)
    : m_Conversation(conversation), m_Output(std::move(output)) {
    m_Datagram.reserve(kDatagram);
}

Kcp::Segment& Kcp::Make(Segments& in, Segments::iterator before, Bytes data) {
    if (m_Free.empty()) m_Free.emplace_back();
    const auto segment = m_Free.begin();
    in.splice(before, m_Free, segment);
    segment->sent = segment->overtaken = 0;
    segment->data.assign(data.begin(), data.end());
    return *segment;
}

void Kcp::Drop(Segments& from, Segments::iterator segment) {
    m_Free.splice(m_Free.begin(), from, segment);
}

// --- messages ---

bool Kcp::Send(Bytes message) {
    constexpr size_t kPiece = kDatagram - kHead;
    if (message.empty() || message.size() > kLongest) return false;
    for (size_t left = (message.size() + kPiece - 1) / kPiece; left > 0; --left) {
        const Bytes piece = message.first(std::min(message.size(), kPiece));
        message = message.subspan(piece.size());
        Make(m_Waiting, m_Waiting.end(), piece).fragmentsToCome = static_cast<uint8_t>(left - 1);
    }
    return true;
}

int Kcp::Recv(std::span<uint8_t> buffer) {
    if (m_Ready.empty() || m_Ready.size() <= m_Ready.front().fragmentsToCome) return kNothing;
    const size_t count = m_Ready.front().fragmentsToCome + size_t{1};
    size_t size = 0;
    auto end = m_Ready.begin();
    for (size_t i = 0; i < count; ++i) size += (end++)->data.size();
    if (size > buffer.size()) return kTooLong;

    const bool wasFull = m_Ready.size() >= kWindow;
    uint8_t* to = buffer.data();
    for (size_t i = 0; i < count; ++i) {
        to = std::ranges::copy(m_Ready.front().data, to).out;
        Drop(m_Ready, m_Ready.begin());
    }
    CollectReady();
    m_TellsWindow = m_TellsWindow || (wasFull && m_Ready.size() < kWindow);
    return static_cast<int>(size);
}

// --- receiving ---

Kcp::Head Kcp::ReadHead(const uint8_t* from) {
    Head head;
    from = Take(from, head.conversation);
    from = Take(from, head.command);
    from = Take(from, head.fragmentsToCome);
    from = Take(from, head.window);
    from = Take(from, head.time);
    from = Take(from, head.number);
    from = Take(from, head.nextExpected);
    Take(from, head.length);
    return head;
}

bool Kcp::Input(Bytes datagram) {
    bool hasAck = false;
    uint32_t newestAck = 0;
    while (datagram.size() >= kHead) {
        const Head head = ReadHead(datagram.data());
        datagram = datagram.subspan(kHead);
        if (head.conversation != m_Conversation || head.length > datagram.size() ||
            head.command < kData || head.command > kTellWindow)
            return false;
        m_TheirWindow = head.window;
        while (!m_UnderWay.empty() && Since(head.nextExpected, m_UnderWay.front().number) > 0)
            Drop(m_UnderWay, m_UnderWay.begin());
        if (head.command == kAck) {
            if (Since(m_Now, head.time) >= 0) OnRoundTrip(Since(m_Now, head.time));
            OnAck(head.number);
            if (!hasAck || Since(head.number, newestAck) > 0) newestAck = head.number;
            hasAck = true;
        } else if (head.command == kData) {
            OnData(head, datagram.first(head.length));
        } else if (head.command == kAskWindow) {
            m_TellsWindow = true;
        }
        m_FirstUnacked = m_UnderWay.empty() ? m_NextNumber : m_UnderWay.front().number;
        datagram = datagram.subspan(head.length);
    }
    if (hasAck)
        for (Segment& segment : m_UnderWay)
            segment.overtaken += Since(newestAck, segment.number) > 0;
    return datagram.empty();
}

void Kcp::OnAck(uint32_t number) {
    const auto found = std::ranges::find(m_UnderWay, number, &Segment::number);
    if (found != m_UnderWay.end()) Drop(m_UnderWay, found);
}

void Kcp::OnRoundTrip(int32_t time) {
    if (m_RoundTrip == 0) {
        m_RoundTrip = std::max(time, 1);
        m_RoundTripJitter = time / 2;
    } else {
        m_RoundTripJitter = (3 * m_RoundTripJitter + std::abs(time - m_RoundTrip)) / 4;
        m_RoundTrip = std::max((7 * m_RoundTrip + time) / 8, 1);
    }
    const auto jitter = static_cast<uint32_t>(4 * m_RoundTripJitter);
    m_Patience = std::clamp(static_cast<uint32_t>(m_RoundTrip) + std::max(jitter, kInterval),
                            kLeastPatience, kMostPatience);
}

void Kcp::OnData(const Head& head, Bytes data) {
    if (Since(head.number, m_NextExpected + kWindow) >= 0) return;
    m_Acks.push_back({head.number, head.time});
    if (Since(head.number, m_NextExpected) < 0) return;
    auto before = m_Early.end();
    while (before != m_Early.begin() && Since(std::prev(before)->number, head.number) > 0) --before;
    if (before != m_Early.begin() && std::prev(before)->number == head.number) return;
    Segment& segment = Make(m_Early, before, data);
    segment.number = head.number;
    segment.fragmentsToCome = head.fragmentsToCome;
    CollectReady();
}

void Kcp::CollectReady() {
    while (!m_Early.empty() && m_Early.front().number == m_NextExpected &&
           m_Ready.size() < kWindow) {
        m_Ready.splice(m_Ready.end(), m_Early, m_Early.begin());
        ++m_NextExpected;
    }
}

uint16_t Kcp::FreeWindow() const {
    return static_cast<uint16_t>(kWindow - std::min(m_Ready.size(), kWindow));
}

// --- sending ---

uint32_t Kcp::Check(uint32_t now) const {
    constexpr int32_t kFarAway = 10'000;
    if (!m_HasBegun || std::abs(Since(now, m_FlushTime)) >= kFarAway) return now;
    int32_t wait = std::min<int32_t>(std::max(Since(m_FlushTime, now), 0), kInterval);
    for (const Segment& segment : m_UnderWay)
        wait = std::min(wait, std::max(Since(segment.resendTime, now), 0));
    return now + static_cast<uint32_t>(wait);
}

void Kcp::Update(uint32_t now) {
    constexpr int32_t kFarAway = 10'000;
    m_Now = now;
    if (!m_HasBegun || std::abs(Since(now, m_FlushTime)) >= kFarAway) m_FlushTime = now;
    m_HasBegun = true;
    if (Since(now, m_FlushTime) < 0) return;
    m_FlushTime += kInterval;
    if (Since(now, m_FlushTime) >= 0) m_FlushTime = now + kInterval;
    Flush();
}

void Kcp::Flush() {
    for (const Ack& ack : m_Acks) Write(kAck, ack.number, ack.time);
    m_Acks.clear();
    FlushWindow();
    FlushData();
    WriteOut();
}

/// While the peer's window is closed, asks for its size: the notice of a change may be lost.
void Kcp::FlushWindow() {
    if (m_TheirWindow > 0) {
        m_AskPatience = 0;
    } else if (m_AskPatience == 0) {
        m_AskPatience = kFirstAsk;
        m_AskTime = m_Now + m_AskPatience;
    } else if (Since(m_Now, m_AskTime) >= 0) {
        m_AskPatience = std::min(m_AskPatience + m_AskPatience / 2, kLastAsk);
        m_AskTime = m_Now + m_AskPatience;
        Write(kAskWindow, 0, 0);
    }
    if (std::exchange(m_TellsWindow, false)) Write(kTellWindow, 0, 0);
}

void Kcp::FlushData() {
    const auto window = static_cast<uint32_t>(std::min(kWindow, m_TheirWindow));
    while (!m_Waiting.empty() && Since(m_NextNumber, m_FirstUnacked + window) < 0) {
        m_Waiting.front().number = m_NextNumber++;
        m_UnderWay.splice(m_UnderWay.end(), m_Waiting, m_Waiting.begin());
    }
    for (Segment& segment : m_UnderWay) {
        if (!IsDue(segment)) continue;
        ++segment.sent;
        segment.overtaken = 0;
        segment.resendTime = m_Now + segment.patience;
        Write(kData, segment.number, m_Now, segment.fragmentsToCome, segment.data);
    }
}

bool Kcp::IsDue(Segment& segment) const {
    if (segment.sent == 0) {
        segment.patience = m_Patience;
        return true;
    }
    if (Since(m_Now, segment.resendTime) >= 0) {
        segment.patience = std::min(segment.patience + segment.patience / 2, kMostPatience);
        return true;
    }
    return segment.overtaken >= kOvertaken && segment.sent <= kFastResends;
}

void Kcp::Write(Command command, uint32_t number, uint32_t time, uint8_t fragmentsToCome,
                Bytes data) {
    if (m_Datagram.size() + kHead + data.size() > kDatagram) WriteOut();
    Put(m_Datagram, m_Conversation);
    Put(m_Datagram, static_cast<uint8_t>(command));
    Put(m_Datagram, fragmentsToCome);
    Put(m_Datagram, FreeWindow());
    Put(m_Datagram, time);
    Put(m_Datagram, number);
    Put(m_Datagram, m_NextExpected);
    Put(m_Datagram, static_cast<uint32_t>(data.size()));
    m_Datagram.insert(m_Datagram.end(), data.begin(), data.end());
}

void Kcp::WriteOut() {
    if (!m_Datagram.empty()) m_Output(m_Datagram);
    m_Datagram.clear();
}
