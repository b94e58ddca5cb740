/*
 * Provides reliable, ordered messages on top of datagrams. Send() cuts a message into segments in
 * m_Waiting; Update() moves them to m_InFlight as the window allows and resends them until they
 * are acknowledged. Input() removes acknowledged segments and sorts received data into
 * m_OutOfOrder, from where gapless runs move to m_Ready for Recv() to join into messages. Output
 * happens only in Update(), so acknowledgements and window reports wait there for the next flush.
 */
#include "net_link/Kcp.h"

#include <algorithm>
#include <bit>
#include <cstdlib>
#include <cstring>

static_assert(std::endian::native == std::endian::little, "headers are copied as they are");

namespace {

constexpr uint32_t kInterval = 10;  // ms between flushes
constexpr uint32_t kMinTimeout = 30, kMaxTimeout = 60'000;
constexpr uint32_t kOvertaken = 2;    // lost after so many datagrams that acknowledge later ones
constexpr uint32_t kFastResends = 5;  // after that, resend only by timeout
constexpr uint32_t kFirstProbeDelay = 7'000, kMaxProbeDelay = 120'000;

/// `later - earlier`, also correct after the numbers have wrapped around.
int32_t Since(uint32_t later, uint32_t earlier) {
    // For later = 2 and earlier = 0xFFFFFFFE the result is 4. It holds while the two are less than
    // 2^31 apart.
    return static_cast<int32_t>(later - earlier);
}

template <class T>
const uint8_t* Read(const uint8_t* from, T& value) {
    // Data of any length can precede a header, so the fields may be unaligned; memcpy copes with
    // that.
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
    m_Datagram.reserve(kDatagramSize);
}

Kcp::Segment& Kcp::Make(Segments& in, Segments::iterator before, Bytes data) {
    if (m_Free.empty()) m_Free.emplace_back();
    const auto segment = m_Free.begin();
    in.splice(before, m_Free, segment);
    // A reused segment keeps its other old values: the callers set number and fragmentsToCome, and
    // the first sending sets timeout and resendTime.
    segment->sent = segment->overtaken = 0;
    segment->data.assign(data.begin(), data.end());
    return *segment;
}

void Kcp::Drop(Segments& from, Segments::iterator segment) {
    m_Free.splice(m_Free.begin(), from, segment);
}

// --- messages ---

bool Kcp::Send(Bytes message) {
    constexpr size_t kPiece = kDatagramSize - kHeaderSize;
    if (message.empty() || message.size() > kMaxMessageSize) return false;
    // Rounds up: 1000 bytes in pieces of 488 make (1000 + 487) / 488 = 3 segments of 488, 488 and
    // 24 bytes, with 2, 1 and 0 fragments to come.
    for (size_t left = (message.size() + kPiece - 1) / kPiece; left > 0; --left) {
        const Bytes piece = message.first(std::min(message.size(), kPiece));
        message = message.subspan(piece.size());
        Make(m_Waiting, m_Waiting.end(), piece).fragmentsToCome = static_cast<uint8_t>(left - 1);
    }
    return true;
}

int Kcp::Recv(std::span<uint8_t> buffer) {
    // Whole messages are removed, so the front segment begins one. If it has 2 fragments to come,
    // at least 3 segments must be ready.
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
    // Segments that arrived while m_Ready was full can move up now.
    CollectReady();
    // The peer may have stopped at a window of 0, so it is told when there is room again.
    m_NeedsWindowReport = m_NeedsWindowReport || (wasFull && m_Ready.size() < kWindow);
    return static_cast<int>(size);
}

// --- receiving ---

Kcp::Header Kcp::ReadHeader(const uint8_t* from) {
    Header header;
    from = Read(from, header.conversation);
    from = Read(from, header.command);
    from = Read(from, header.fragmentsToCome);
    from = Read(from, header.window);
    from = Read(from, header.time);
    from = Read(from, header.number);
    from = Read(from, header.nextExpected);
    Read(from, header.length);
    return header;
}

bool Kcp::Input(Bytes datagram) {
    bool hasAck = false;
    uint32_t newestAck = 0;
    while (datagram.size() >= kHeaderSize) {
        const Header header = ReadHeader(datagram.data());
        datagram = datagram.subspan(kHeaderSize);
        if (header.conversation != m_Conversation || header.length > datagram.size() ||
            header.command < kData || header.command > kReportWindow)
            return false;
        m_PeerWindow = header.window;
        // nextExpected acknowledges everything before it, in segments of every command, which
        // makes up for lost acknowledgements.
        while (!m_InFlight.empty() && Since(header.nextExpected, m_InFlight.front().number) > 0)
            Drop(m_InFlight, m_InFlight.begin());
        if (header.command == kAck) {
            // An acknowledgement returns the time written into the data segment. Each resend
            // carries a new time, so the sample belongs to the copy that was acknowledged.
            if (Since(m_Now, header.time) >= 0) OnRoundTrip(Since(m_Now, header.time));
            OnAck(header.number);
            if (!hasAck || Since(header.number, newestAck) > 0) newestAck = header.number;
            hasAck = true;
        } else if (header.command == kData) {
            OnData(header, datagram.first(header.length));
        } else if (header.command == kProbeWindow) {
            m_NeedsWindowReport = true;
        }
        m_FirstUnacked = m_InFlight.empty() ? m_NextNumber : m_InFlight.front().number;
        datagram = datagram.subspan(header.length);
    }
    // Counts once per datagram, however many acknowledgements it holds. If 4 and 5 are in flight
    // and 7 is acknowledged, both gain one; a second such datagram makes them due in IsDue().
    if (hasAck)
        for (Segment& segment : m_InFlight)
            segment.overtaken += Since(newestAck, segment.number) > 0;
    return datagram.empty();
}

void Kcp::OnAck(uint32_t number) {
    const auto found = std::ranges::find(m_InFlight, number, &Segment::number);
    if (found != m_InFlight.end()) Drop(m_InFlight, found);
}

void Kcp::OnRoundTrip(int32_t time) {
    if (m_RoundTrip == 0) {
        // At least 1, as 0 stands for "not known yet".
        m_RoundTrip = std::max(time, 1);
        m_RoundTripJitter = time / 2;
    } else {
        m_RoundTripJitter = (3 * m_RoundTripJitter + std::abs(time - m_RoundTrip)) / 4;
        m_RoundTrip = std::max((7 * m_RoundTrip + time) / 8, 1);
    }
    // A first sample of 80 gives a jitter of 40 and a timeout of 80 + 160 = 240. A second one of
    // 120 gives a jitter of (120 + 40) / 4 = 40, a round trip of (560 + 120) / 8 = 85 and a
    // timeout of 245.
    const auto jitter = static_cast<uint32_t>(4 * m_RoundTripJitter);
    m_ResendTimeout = std::clamp(static_cast<uint32_t>(m_RoundTrip) + std::max(jitter, kInterval),
                                 kMinTimeout, kMaxTimeout);
}

void Kcp::OnData(const Header& header, Bytes data) {
    // Beyond the window there is no acknowledgement either, so the peer will resend the segment.
    if (Since(header.number, m_NextExpected + kWindow) >= 0) return;
    // Comes before the checks for duplicates: the earlier acknowledgement may have been lost, and
    // the peer would go on resending.
    m_Acks.push_back({header.number, header.time});
    if (Since(header.number, m_NextExpected) < 0) return;
    // Searches from the end, where segments arriving in order belong. With 5, 7 and 8 in the list,
    // 6 passes 8 and 7 and is inserted after 5.
    auto before = m_OutOfOrder.end();
    while (before != m_OutOfOrder.begin() && Since(std::prev(before)->number, header.number) > 0)
        --before;
    if (before != m_OutOfOrder.begin() && std::prev(before)->number == header.number) return;
    Segment& segment = Make(m_OutOfOrder, before, data);
    segment.number = header.number;
    segment.fragmentsToCome = header.fragmentsToCome;
    CollectReady();
}

void Kcp::CollectReady() {
    // If 5 is expected and 5, 6 and 8 are here, 5 and 6 move and 8 waits for 7.
    while (!m_OutOfOrder.empty() && m_OutOfOrder.front().number == m_NextExpected &&
           m_Ready.size() < kWindow) {
        m_Ready.splice(m_Ready.end(), m_OutOfOrder, m_OutOfOrder.begin());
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
    for (const Segment& segment : m_InFlight)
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
    // After a long pause, flushes once instead of catching up. With a flush time of 100, an update
    // at 104 schedules 110, but one at 125 schedules 135.
    if (Since(now, m_FlushTime) >= 0) m_FlushTime = now + kInterval;
    Flush();
}

void Kcp::Flush() {
    for (const Ack& ack : m_Acks) Write(kAck, ack.number, ack.time);
    m_Acks.clear();
    FlushWindow();
    FlushData();
    SendDatagram();
}

/// While the peer's window is closed, asks for its size: the notice of a change may be lost.
void Kcp::FlushWindow() {
    if (m_PeerWindow > 0) {
        m_ProbeDelay = 0;
    } else if (m_ProbeDelay == 0) {
        // Only starts the timer; the first probe follows after 7 s, the next ones after a further
        // 10.5 s, 15.75 s and so on, up to 120 s.
        m_ProbeDelay = kFirstProbeDelay;
        m_ProbeTime = m_Now + m_ProbeDelay;
    } else if (Since(m_Now, m_ProbeTime) >= 0) {
        m_ProbeDelay = std::min(m_ProbeDelay + m_ProbeDelay / 2, kMaxProbeDelay);
        m_ProbeTime = m_Now + m_ProbeDelay;
        Write(kProbeWindow, 0, 0);
    }
    if (std::exchange(m_NeedsWindowReport, false)) Write(kReportWindow, 0, 0);
}

void Kcp::FlushData() {
    const auto window = static_cast<uint32_t>(std::min(kWindow, m_PeerWindow));
    // With m_FirstUnacked = 20 and a window of 4, the numbers 20 to 23 may go out. A window of 0
    // holds back new segments, but those in flight are still resent below.
    while (!m_Waiting.empty() && Since(m_NextNumber, m_FirstUnacked + window) < 0) {
        m_Waiting.front().number = m_NextNumber++;
        m_InFlight.splice(m_InFlight.end(), m_Waiting, m_Waiting.begin());
    }
    for (Segment& segment : m_InFlight) {
        if (!IsDue(segment)) continue;
        ++segment.sent;
        segment.overtaken = 0;
        segment.resendTime = m_Now + segment.timeout;
        Write(kData, segment.number, m_Now, segment.fragmentsToCome, segment.data);
    }
}

// Also sets segment.timeout, from which FlushData() then derives resendTime. Each expiry lengthens
// it by half, such as 200, 300, 450; a resend because of overtaking leaves it as it is.
bool Kcp::IsDue(Segment& segment) const {
    if (segment.sent == 0) {
        segment.timeout = m_ResendTimeout;
        return true;
    }
    if (Since(m_Now, segment.resendTime) >= 0) {
        segment.timeout = std::min(segment.timeout + segment.timeout / 2, kMaxTimeout);
        return true;
    }
    return segment.overtaken >= kOvertaken && segment.sent <= kFastResends;
}

void Kcp::Write(Command command, uint32_t number, uint32_t time, uint8_t fragmentsToCome,
                Bytes data) {
    // A piece has at most 488 bytes, so with its header it fits into an empty datagram. The order
    // of the fields below must match ReadHeader().
    if (m_Datagram.size() + kHeaderSize + data.size() > kDatagramSize) SendDatagram();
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

void Kcp::SendDatagram() {
    if (!m_Datagram.empty()) m_Output(m_Datagram);
    m_Datagram.clear();
}
