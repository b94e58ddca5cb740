#pragma once

#include <cstddef>
#include <cstdint>
#include <list>
#include <span>
#include <vector>

#include "engine_core/Callback.h"

/// Transfers complete messages in order over datagrams that may be lost, delayed or reordered. Both
/// ends run a Kcp with the same conversation number; there is no handshake.
///
/// Tuned for low latency rather than low traffic: a segment is resent as soon as two datagrams have
/// acknowledged later ones, and loss does not slow the sender down. Times are milliseconds and may
/// wrap around.
class Kcp {
  public:
    using Bytes = std::span<const uint8_t>;
    using Output = engine::Callback<void(Bytes datagram)>;

    static constexpr size_t kWindow = 128;  // segments in flight, and segments buffered on receipt
    static constexpr size_t kDatagramSize = 512, kHeaderSize = 24;
    /// A longer message could never be received completely.
    static constexpr size_t kMaxMessageSize = kWindow * (kDatagramSize - kHeaderSize);
    // Recv() returns kNothing without a complete message, and kTooLong when the next message is
    // longer than the buffer. That message stays in the queue.
    static constexpr int kNothing = -1, kTooLong = -2;

    Kcp(uint32_t conversation, Output output);

    /// Queues a message for the next Update(). False if it is empty or too long.
    bool Send(Bytes message);
    /// The number of segments that wait until the peer has room for them.
    size_t GetBacklog() const { return m_Waiting.size(); }
    /// False when the datagram is damaged or belongs to another conversation; the rest of it is
    /// then ignored.
    bool Input(Bytes datagram);
    /// Copies the next message into `buffer`. Returns its length, kNothing or kTooLong.
    int Recv(std::span<uint8_t> buffer);
    /// The time at which Update() next has something to do.
    uint32_t Check(uint32_t now) const;
    void Update(uint32_t now);

  private:
    enum Command : uint8_t { kData = 81, kAck = 82, kProbeWindow = 83, kReportWindow = 84 };
    struct Header {
        uint32_t conversation = 0;
        uint8_t command = 0;
        uint8_t fragmentsToCome = 0;
        uint16_t window = 0;
        uint32_t time = 0, number = 0, nextExpected = 0, length = 0;
    };
    struct Segment {
        uint8_t fragmentsToCome = 0;
        uint32_t number = 0;
        uint32_t resendTime = 0, timeout = 0;
        uint32_t sent = 0, overtaken = 0;  // how often
        std::vector<uint8_t> data;
    };
    /// Segments are moved between lists to reuse their memory.
    using Segments = std::list<Segment>;
    struct Ack {
        uint32_t number, time;
    };

    static Header ReadHeader(const uint8_t* from);
    Segment& Make(Segments& in, Segments::iterator before, Bytes data);
    void Drop(Segments& from, Segments::iterator segment);

    void OnAck(uint32_t number);
    void OnRoundTrip(int32_t time);
    void OnData(const Header& header, Bytes data);
    void CollectReady();
    void Flush();
    void FlushWindow();
    void FlushData();
    bool IsDue(Segment& segment) const;
    void Write(Command command, uint32_t number, uint32_t time, uint8_t fragmentsToCome = 0,
               Bytes data = {});
    void SendDatagram();
    uint16_t FreeWindow() const;

    const uint32_t m_Conversation;
    const Output m_Output;
    Segments m_Free;
    Segments m_Waiting, m_InFlight;  // to be sent; sent but not acknowledged
    Segments m_OutOfOrder, m_Ready;  // received: with gaps before them, and in order
    std::vector<Ack> m_Acks;
    std::vector<uint8_t> m_Datagram;

    uint32_t m_NextNumber = 0;    // next segment to send
    uint32_t m_FirstUnacked = 0;  // first one not acknowledged
    uint32_t m_NextExpected = 0;  // next one to receive
    size_t m_PeerWindow = kWindow;
    bool m_NeedsWindowReport = false;
    uint32_t m_ProbeTime = 0, m_ProbeDelay = 0;  // used while the peer's window is closed

    int32_t m_RoundTrip = 0, m_RoundTripJitter = 0;  // ms; 0: not known yet
    uint32_t m_ResendTimeout = 200;                  // ms until a segment counts as lost
    uint32_t m_Now = 0, m_FlushTime = 0;
    bool m_HasBegun = false;
};
