/*
 * Runs one battle over UDP: collects the orders of the players, puts them into numbered frames,
 * ten a second, and sends the same frames to everyone. Step() drives it all and has to be called
 * often, as nothing happens between calls. Datagrams pass through `fromClients` into the link of
 * their address, whose complete messages OnMessage() hands to the handlers; what links send leaves
 * through `toClients`. A login ties a link to a seat, which stands for a player or viewer and
 * outlives its links. Frames stay in m_Frames, so that a seat can catch up from whatever frame it
 * needs.
 */
#include "standin-server/BattleServer.h"

#include <arpa/inet.h>
#include <sys/socket.h>
#include <unistd.h>

#include <algorithm>
#include <cstring>
#include <random>
#include <stdexcept>
#include <utility>

#include "battle/protocol/PlayerMessages.h"
#include "battle/protocol/StateDump.h"
#include "codec/VornError.h"
#include "engine_core/Clock.h"
#include "net_link/UdpSocket.h"
#include "tables/battle/BattleTypes.h"

using namespace BattleProtocol;
using enum CS_SUB_MSGID_BATTLESVR;
using enum CSBattleFrameEventType;
using MobaResDBMeta::BattleRusult;
using MobaResDBMeta::LegionType;

namespace standin {
namespace {

// Both ends of a KCP connection must use the same number.
constexpr uint32_t kConversation = 38183;
// Seconds. After kMaxWait the battle starts without those who have not loaded yet.
constexpr double kFrameTime = 0.1, kMaxWait = 10;
/// A quarter of an hour, longer than any battle takes. Without a limit, a client that never reports
/// the end, or never stops watching, would prevent the next battle.
constexpr int kMaxFrames = 9000;
// Per frame. The notice of the battle's end takes one of these places.
constexpr int kMaxOrders = 60;
constexpr int kMaxFrameSize = 8088;  // a larger frame would not fit into a reply
// Frames, so ten seconds of the battle.
constexpr int kStoredBatchSize = 100;
constexpr size_t kMaxBacklog = 4096;  // segments for a client, about 2 MB

template <class Record>
bool Read(Kcp::Bytes body, Record& record) {
    // Required by unpack(), but not looked at: bytes after the record are accepted.
    int32_t used = 0;
    return record.unpack(body, static_cast<int32_t>(body.size()), used, 1) ==
           VornError::VORN_NO_ERROR;
}

/// Returns a packet: the frame, the kind of the message and a record.
template <class Record>
BattleServer::Message Pack(int32_t frame, CS_SUB_MSGID_BATTLESVR id, const Record& record) {
    // Large enough for packing; cut to the real size below.
    BattleServer::Message message(32768);
    const auto kind = static_cast<uint16_t>(id);
    std::memcpy(message.data(), &frame, sizeof(frame));
    std::memcpy(message.data() + sizeof(frame), &kind, sizeof(kind));
    constexpr size_t kHeaderSize = sizeof(frame) + sizeof(kind);
    int32_t used = 0;
    const auto body = std::span(message).subspan(kHeaderSize);
    if (record.pack(body, static_cast<int32_t>(body.size()), used, 1) != VornError::VORN_NO_ERROR)
        throw std::runtime_error("a record does not fit into a message");
    message.resize(kHeaderSize + static_cast<size_t>(used));
    message.shrink_to_fit();  // frames are kept until the battle ends
    return message;
}

uint64_t KeyOf(const sockaddr_in& address) {
    return uint64_t{address.sin_addr.s_addr} << 16 | address.sin_port;
}

}  // namespace

// The connection with one address. It exists from the first datagram on, before anyone has logged
// in. The seat is an index, because a pointer would become invalid when AddViewer() makes the list
// of seats grow.
struct Link {
    Link(sockaddr_in to, Kcp::Output output) : address(to), kcp(kConversation, std::move(output)) {}

    sockaddr_in address;
    Kcp kcp;
    int seat = -1;  // none before the login
};

// Gives a seat to each team that is led by a player; the others in the record get none. Viewers
// are added later.
BattleServer::BattleServer(const BattleCreateParams& record) : m_Record(record) {
    for (const BattleTeamCreateParams& team : record.astTeamStateParams)
        if (team.chBIsPlayer) m_Seats.push_back({team.iPlayerID, team.chTeamType});
    // Must not block: Receive() reads until nothing is left, and would otherwise hang there.
    m_Socket = socket(AF_INET, SOCK_DGRAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0);
    // The port stays 0, so the system picks a free one. getsockname() then tells which.
    sockaddr_in address{};
    address.sin_family = AF_INET;
    // Only programs on this machine can reach the server.
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    socklen_t size = sizeof(address);
    auto* generic = reinterpret_cast<sockaddr*>(&address);
    if (bind(m_Socket, generic, size) != 0 || getsockname(m_Socket, generic, &size) != 0)
        throw std::runtime_error("no port is free for battles");
    m_Port = ntohs(address.sin_port);
}

BattleServer::~BattleServer() {
    close(m_Socket);
}

// --- participants ---

const BattleServer::Seat* BattleServer::FindSeat(int32_t player) const {
    const auto seat = std::ranges::find(m_Seats, player, &Seat::playerID);
    return seat == m_Seats.end() ? nullptr : &*seat;
}

// Dropping const is allowed here, because this object itself is not const.
BattleServer::Seat* BattleServer::FindSeat(int32_t player) {
    return const_cast<Seat*>(std::as_const(*this).FindSeat(player));
}

std::string BattleServer::NewToken() {
    std::random_device random;
    return std::to_string(random()) + std::to_string(random());
}

std::string BattleServer::TokenOf(int32_t player) const {
    const Seat* seat = FindSeat(player);
    return seat ? seat->token : "";
}

// Viewers are not waited for.
bool BattleServer::HaveAllLoaded() const {
    return std::ranges::all_of(m_Seats,
                               [](const Seat& seat) { return seat.isViewer || seat.hasLoaded; });
}

void BattleServer::AddViewer(int32_t player) {
    Seat& seat = m_Seats.emplace_back();
    seat.playerID = player;
    seat.isViewer = true;
    // Counts as a message, so that IsNeeded() gives the viewer ten seconds to log in, even if the
    // battle is already over.
    seat.lastMessageTime = engine::Clock::RealTime();
}

// Has an effect in OnLoaded(): the seat then gets no frames until it asks for them. A later login
// does not reset it.
void BattleServer::ExpectCatchUp(int32_t player) {
    if (Seat* seat = FindSeat(player)) seat->needsCatchUp = true;
}

std::vector<int32_t> BattleServer::Viewers() const {
    std::vector<int32_t> viewers;
    for (const Seat& seat : m_Seats)
        if (seat.isViewer) viewers.push_back(seat.playerID);
    return viewers;
}

bool BattleServer::IsNeeded() const {
    constexpr double kTimeout = 10;
    // No frames are made after the end, so this is the time when the last one was due. With a
    // start at 1000 and 600 frames it is 1060, and viewers can keep the server until 1960 at the
    // latest.
    const double now = engine::Clock::RealTime(), end = m_StartTime + kFrameTime * Frame();
    if (m_HasEnded && now - end >= kFrameTime * kMaxFrames) return false;
    return !m_HasEnded || std::ranges::any_of(m_Seats, [now](const Seat& seat) {
        return seat.isViewer && !seat.hasEnded && now - seat.lastMessageTime < kTimeout;
    });
}

// --- the connection ---

void BattleServer::Step() {
    // The order matters: orders that have just arrived can still get into a frame of this step,
    // and new frames reach the links before these are updated. Updating makes the links put
    // datagrams into `toClients`, so that is emptied last.
    Receive();
    MakeFrames();
    SendFrames();
    const uint32_t now = UdpSocket::GetCurrentTime();
    for (const auto [address, link] : m_Links) link->kcp.Update(now);
    toClients.Deliver(engine::Clock::RealTime(), [this](const BadConnection::Datagram& datagram) {
        // The address precedes the datagram.
        sockaddr_in to;
        std::memcpy(&to, datagram.data(), sizeof(to));
        // Checked when the datagram leaves, not when it was put in, so a change also affects those
        // under way.
        if (!IsReachable(to)) return;
        // The result does not matter: a datagram that could not be sent is like a lost one, and
        // KCP repeats it.
        sendto(m_Socket, datagram.data() + sizeof(to), datagram.size() - sizeof(to), 0,
               reinterpret_cast<const sockaddr*>(&to), sizeof(to));
    });
}

// With 0, everybody is reachable. Otherwise only the address from which that player last logged in
// is, so the same player cannot come back from another address, and nobody gets through if that
// player has not logged in.
bool BattleServer::IsReachable(const sockaddr_in& address) const {
    if (!onlyConnectedPlayer) return true;
    const auto seat = std::ranges::find(m_Seats, onlyConnectedPlayer, &Seat::playerID);
    return seat != m_Seats.end() && seat->link && KeyOf(seat->link->address) == KeyOf(address);
}

void BattleServer::Receive() {
    const double now = engine::Clock::RealTime();
    // The sender's address goes in front of the bytes, because `fromClients` keeps nothing but
    // bytes and may deliver them in a later step.
    BadConnection::Datagram datagram(sizeof(sockaddr_in) + 2048);
    for (;;) {
        sockaddr_in from{};
        socklen_t length = sizeof(from);
        const ssize_t size = recvfrom(m_Socket, datagram.data() + sizeof(from), 2048, 0,
                                      reinterpret_cast<sockaddr*>(&from), &length);
        // Usually there is just nothing more to read. Other errors end the loop too, until the
        // next step.
        if (size < 0) break;
        std::memcpy(datagram.data(), &from, sizeof(from));
        fromClients.Put(std::span(datagram).first(sizeof(from) + static_cast<size_t>(size)), now);
    }
    fromClients.Deliver(now, [&](const BadConnection::Datagram& arrived) {
        sockaddr_in from;
        std::memcpy(&from, arrived.data(), sizeof(from));
        if (!IsReachable(from)) return;
        // The link keeps this function, so the address is captured by value.
        const auto send = [this, from](Kcp::Bytes bytes) {
            Message addressed(sizeof(from) + bytes.size());
            std::memcpy(addressed.data(), &from, sizeof(from));
            std::ranges::copy(bytes, addressed.begin() + sizeof(from));
            toClients.Put(addressed, engine::Clock::RealTime());
        };
        if (!m_Links.ContainsKey(KeyOf(from)))
            m_Links.Add(KeyOf(from), std::make_unique<Link>(from, send));
        // OnLogin() may remove another link of the same player, but not this one, which is still
        // in use below.
        const auto& link = m_Links[KeyOf(from)];
        link->kcp.Input(std::span(arrived).subspan(sizeof(from)));
        Message message(Kcp::kMaxMessageSize);
        // One datagram can complete several messages, or none while parts are missing. A negative
        // size means that no complete message is left.
        for (int size; (size = link->kcp.Recv(message)) >= 0;)
            OnMessage(*link, std::span(message).first(static_cast<size_t>(size)));
    });
}

template <class Record>
void BattleServer::Send(Link& link, MsgID id, const Record& record) {
    // The frame number is 0, as this is not a frame of the battle. Frames are packed in
    // MakeFrame() and sent as they are.
    link.kcp.Send(Pack(0, id, record));
}

// --- messages from clients ---

/// Ignores clients that request more than they read: the replies would fill the memory.
void BattleServer::OnMessage(Link& link, Kcp::Bytes message) {
    // Unlike the packets from Pack(), messages from clients begin with their kind, without a frame
    // number.
    uint16_t id = 0;
    if (message.size() < sizeof(id) || link.kcp.GetBacklog() > kMaxBacklog) return;
    std::memcpy(&id, message.data(), sizeof(id));
    const auto body = message.subspan(sizeof(id));
    // Comes before the check of the seat, because it is the login that assigns one.
    if (id == static_cast<int>(CS_SUB_MSGID_BATTLESVR_LOGIN_REQ)) return OnLogin(link, body);
    if (link.seat < 0) return;
    Seat& seat = m_Seats[static_cast<size_t>(link.seat)];
    if (seat.link != &link) return;  // the player has reconnected from another address
    // Any message counts as a sign of life, even one of an unknown kind. IsNeeded(),
    // IsEndConfirmed() and IsAbandoned() rely on this time.
    seat.lastMessageTime = engine::Clock::RealTime();
    // These are open to players and viewers, those in the second switch to players only.
    switch (static_cast<MsgID>(id)) {
        case CS_SUB_MSGID_BATTLESVR_FINISH_LOADMAP_REQ:
            return OnLoaded(seat);
        case CS_SUB_MSGID_BATTLESVR_GAMERESTART_REQ:
            return OnRestart(seat, body);
        case CS_SUB_MSGID_FETCH_FRAME_DATA_REQ:
            return OnFetch(seat, body);
        case CS_SUB_MSGID_BATTLE_HEARTBEAT_REQ: {
            CSHeartBeatReq beat;
            CSHeartBeatRsp echo;
            // The client gets its own time back. An unreadable request is still answered, with the
            // default time.
            if (Read(body, beat)) echo.iClientTime = beat.iClientTime;
            return Send(link, CS_SUB_MSGID_BATTLE_HEARTBEAT_RSP, echo);
        }
        case CS_SUB_MSGID_DUMP_INFO:
            return OnDigest(seat, body);
        case CS_SUB_MSGID_PLAYER_QUIT_WATCH_REQ:
            return OnQuitWatch(seat);
        default:
            break;
    }
    // Viewers must not influence the battle: no orders, no surrender and no report of its end.
    if (seat.isViewer) return;
    switch (static_cast<MsgID>(id)) {
        case CS_SUB_MSGID_MAPLOAD_PROGRESS_REQ:
            return OnProgress(seat, body);
        case CS_SUB_MSGID_BATTLESVR_FRAME_REQ:
            return OnOrder(seat, body);
        case CS_SUB_MSGID_SURRENDER_REQ:
            return OnSurrender(seat);
        case CS_SUB_MSGID_BATTLESVR_GAMEEND_REQ:
            return OnEnd(seat, body);
        default:
            return;
    }
}

// Ties the link and the seat to each other when the token is right. Wrong or unreadable requests
// get no reply. A player may log in again on the same link, which is then kept, or on a new one,
// which replaces the old.
void BattleServer::OnLogin(Link& link, Kcp::Bytes body) {
    CSBattleLoginReq request;
    if (!Read(body, request)) return;
    Seat* seat = FindSeat(request.iPlayerID);
    if (!seat || request.szAccessToken != seat->token) return;
    // The distance from the first seat is the index of this one.
    const auto number = static_cast<int>(seat - m_Seats.data());
    if (link.seat >= 0 && link.seat != number) return;  // one player per connection
    seat->watchType = static_cast<LoginWatchType>(request.chWatchType);
    // Adds to what ExpectCatchUp() may have set before the login.
    seat->needsCatchUp |=
        request.chLoginType == static_cast<int8_t>(LoginConnectType::EN_LOGINRECONNECT_BREAK);
    seat->lastMessageTime = engine::Clock::RealTime();
    if (m_FirstLogin < 0) m_FirstLogin = seat->lastMessageTime;
    link.seat = number;
    // The player has reconnected: the old connection is dead.
    if (Link* old = std::exchange(seat->link, &link); old && old != &link)
        m_Links.Remove(KeyOf(old->address));
    // A new connection starts from the first frame, unless OnRestart() names a later one. Nothing
    // is sent until the client has loaded the map or asks for frames.
    seat->nextFrame = 1;
    seat->sending = Sending::Nothing;
    CSBattleLoginRsp reply;
    reply.iPlayerID = request.iPlayerID;
    reply.chLoginType = request.chLoginType;
    reply.chWatchType = request.chWatchType;
    reply.stCreateParams = m_Record;
    if (m_HasEnded && !seat->isViewer)  // viewers may still have to see the battle
        reply.iRetCode = static_cast<int>(ErrCodeDefine::ERR_BATTLESVR_LOGIN_FAILED_BATTLEFINISHED);
    Send(link, CS_SUB_MSGID_BATTLESVR_LOGIN_RSP, reply);
}

/// Viewers repeat this message until it is acknowledged, unless they watch live. Late viewers and
/// returning players request their frames themselves.
void BattleServer::OnLoaded(Seat& seat) {
    seat.hasLoaded = true;
    const bool requestsFrames =
        seat.needsCatchUp || seat.watchType == LoginWatchType::EN_LOGINREWATCHTYPE_THREEMIN;
    // Only a seat that gets nothing yet is switched: a repeated message must not take one out of
    // its catch-up. Going live also brings the frames made so far, as nextFrame is still 1.
    if (seat.sending == Sending::Nothing && !requestsFrames) seat.sending = Sending::Live;
    if (!seat.isViewer) return;
    CSMapLoadProgressNotify notify;
    notify.iPlayerID = seat.playerID;
    notify.chProgress = 100;
    // The link is set: OnMessage() calls the handlers only for the current link of a seat.
    Send(*seat.link, CS_SUB_MSGID_MAPLOAD_PROGRESS_NOTIFY, notify);
}

/// Viewers are left out: they would take it for the answer to their own progress. Each value is
/// sent once: a client that repeats its progress would delay the frames for the other players.
void BattleServer::OnProgress(Seat& seat, Kcp::Bytes body) {
    CSMapLoadProgressReq progress;
    // After 30, another 30 or a 20 is dropped, and a 50 is passed on.
    if (!Read(body, progress) || progress.chProgress <= seat.progress) return;
    seat.progress = progress.chProgress;
    CSMapLoadProgressNotify notify;
    notify.iPlayerID = seat.playerID;
    notify.chProgress = progress.chProgress;
    for (const Seat& other : m_Seats)
        if (other.link && &other != &seat && !other.isViewer)
            Send(*other.link, CS_SUB_MSGID_MAPLOAD_PROGRESS_NOTIFY, notify);
}

void BattleServer::OnQuitWatch(Seat& seat) {
    // IsNeeded() no longer waits for a viewer who has quit.
    seat.hasEnded = true;
    seat.sending = Sending::Nothing;
    Send(*seat.link, CS_SUB_MSGID_PLAYER_QUIT_WATCH_RSP, CSQuitWatchGameRsp());
}

/// The team comes from the login, not from the order. The limit on waiting orders is higher than
/// players can reach by hand.
void BattleServer::OnOrder(Seat& seat, Kcp::Bytes body) {
    constexpr size_t kMaxWaitingOrders = 200;
    CSFrameCmdReq order;
    // Orders have types from 1 up to, but not including, BATTLEFRAMEEVENT_BATTLE_GM_CMD. Checking
    // the number of waiting orders first saves reading one that would be dropped.
    if (seat.orders.size() >= kMaxWaitingOrders || !Read(body, order) || order.chEventType < 1 ||
        order.chEventType >= static_cast<int>(BATTLEFRAMEEVENT_BATTLE_GM_CMD))
        return;
    order.chTeamType = seat.team;
    seat.orders.push_back(std::move(order));
}

/// The player's side loses.
void BattleServer::OnSurrender(const Seat& seat) {
    // The winner is already certain: a second surrender must not turn the result around.
    if (m_Winner) return;
    // The number of the team is also its index in the record.
    const bool isJustice = m_Record.astTeamStateParams[seat.team].chLegionType ==
                           static_cast<int>(LegionType::LEGION_JUSTICE);
    CSSurrenderResult result;
    result.chLoseLegionType = m_Record.astTeamStateParams[seat.team].chLegionType;
    for (const Seat& recipient : m_Seats)
        if (recipient.link) Send(*recipient.link, CS_SUB_MSGID_SURRENDER_RESULT_NOTIFY, result);
    End(isJustice ? LegionType::LEGION_EVIL : LegionType::LEGION_JUSTICE);
}

void BattleServer::OnEnd(Seat& seat, Kcp::Bytes body) {
    CSGameEndReq report;
    if (!Read(body, report)) return;
    // Does not end the battle for the others: IsEndConfirmed() decides that from the reports of
    // all players.
    seat.hasEnded = true;
    // Replaces the result from End() or from an earlier report.
    m_Result = static_cast<BattleRusult>(report.stStatisticsBattle.chBattleResult);
    CSGameEndNotify notify;
    notify.bWinner = static_cast<uint8_t>(m_Result);
    Send(*seat.link, CS_SUB_MSGID_BATTLESVR_GAMEEND_NOTIFY, notify);
}

/// True when a player has reported the end, and the others have too or have been silent for a
/// minute. Until then they may still be on the way to the last frame.
bool BattleServer::IsEndConfirmed() const {
    constexpr double kTimeout = 60;
    const double now = engine::Clock::RealTime();
    const auto hasReported = [](const Seat& seat) { return !seat.isViewer && seat.hasEnded; };
    // If one player reports the end and another was last heard at 90, the end is confirmed at 150,
    // or earlier if the other reports it too.
    const auto isStillPlaying = [now](const Seat& seat) {
        return !seat.isViewer && !seat.hasEnded && now - seat.lastMessageTime < kTimeout;
    };
    // Silence alone is not enough: without a report, the players may just have lost their
    // connections.
    return std::ranges::any_of(m_Seats, hasReported) &&
           std::ranges::none_of(m_Seats, isStillPlaying);
}

/// True when all players have been silent for ten minutes: they are not coming back.
bool BattleServer::IsAbandoned() const {
    constexpr double kTimeout = 600;
    const double now = engine::Clock::RealTime();
    return std::ranges::none_of(m_Seats, [now](const Seat& seat) {
        return !seat.isViewer && now - seat.lastMessageTime < kTimeout;
    });
}

bool BattleServer::HasPlayer(int32_t player) const {
    return FindSeat(player) != nullptr;
}

// Stays true when the player falls silent: a link is not removed for that, only replaced at the
// next login.
bool BattleServer::HasJoined(int32_t player) const {
    const Seat* seat = FindSeat(player);
    return seat && seat->link;
}

void BattleServer::OnDigest(const Seat& seat, Kcp::Bytes body) {
    CSDumpInfo info;
    // Frames that do not exist yet are ignored, so a client cannot make m_Digests grow beyond the
    // length of the battle.
    if (!Read(body, info) || info.iFrame < 0 || info.iFrame > Frame()) return;
    Digests& digests = m_Digests[info.iFrame];
    // A repeated digest replaces the player's earlier one for this frame.
    const Digest& current =
        digests[seat.playerID] = {info.szDumpInfo.ToString(), info.szProtoMD5.ToString()};
    const auto differs = [&](const auto& entry) {  // viewers do not count
        return entry.second != current && !FindSeat(entry.first)->isViewer;
    };
    // Only the first difference found is announced. Digests of viewers are stored, but neither
    // cause a difference nor count as one.
    if (seat.isViewer || m_FirstDifference > 0 || std::ranges::none_of(digests, differs)) return;
    m_FirstDifference = info.iFrame;
    CSDumpInfoRet answer;
    answer.iFrame = info.iFrame;
    for (const Seat& other : m_Seats)
        if (other.link) Send(*other.link, CS_SUB_MSGID_DUMP_INFO_RET, answer);
}

int BattleServer::ComparedFrames() const {
    const auto players = static_cast<size_t>(std::ranges::count(m_Seats, false, &Seat::isViewer));
    return static_cast<int>(std::ranges::count_if(
        m_Digests, [&](const auto& entry) { return entry.second.size() == players; }));
}

std::map<int, std::string> BattleServer::StateDigests() const {
    std::map<int, std::string> states;
    // One digest stands for the frame. There is at least one, because OnDigest() stores it as soon
    // as it creates the entry.
    for (const auto& [frame, digests] : m_Digests) states[frame] = digests.begin()->second.state;
    return states;
}

// --- catching up ---

void BattleServer::OnRestart(Seat& seat, Kcp::Bytes body) {
    CSGameReStartReq request;
    if (!Read(body, request)) return;
    // Whoever asks for frames has loaded the map, even if the message about it has not come.
    seat.hasLoaded = true;
    // The client names the last frame it has. With 50 frames, 20 leads to 21, and -5 to 1. With 80
    // it is 51, the next frame to be made.
    seat.nextFrame = std::clamp(request.iLastFrame, 0, Frame()) + 1;
    // Without frames there is nothing to catch up on, and the seat goes live at once.
    seat.sending = m_Frames.empty() ? Sending::Live : Sending::Stored;
    if (seat.sending == Sending::Stored) SendStored(seat);
}

void BattleServer::OnFetch(Seat& seat, Kcp::Bytes body) {
    CSFetchFrameDataReq request;
    if (!Read(body, request)) return;
    const bool isLate = seat.watchType == LoginWatchType::EN_LOGINREWATCHTYPE_THREEMIN;
    // Late viewers begin their catch-up with this request; the others do so with OnRestart().
    if (seat.sending == Sending::Nothing && isLate && !m_Frames.empty())
        seat.sending = Sending::Stored;
    if (seat.sending != Sending::Stored) return;
    // SendFrames() goes on from nextFrame, so no frame is missed or sent twice at the change.
    if (request.bFinish)
        seat.sending = Sending::Live;
    else
        SendStored(seat);
}

/// Viewers who watch late or from the start get small batches. Their catch-up ends when the newest
/// frame has arrived, not when it has been shown: a large batch would leave them far behind.
void BattleServer::SendStored(Seat& seat) {
    using enum LoginWatchType;
    const bool isLate = seat.watchType == EN_LOGINREWATCHTYPE_THREEMIN;
    const bool isSlow = isLate || seat.watchType == EN_LOGINREWATCHTYPE_START_OVER;
    // Late viewers are kept viewerDelay frames behind: with 3000 frames and a delay of 1800, the
    // newest for them is 1200.
    const int newest = isLate ? std::max(Frame() - viewerDelay, 1) : Frame();
    const int begin = seat.nextFrame;
    // For slow viewers this is a strict limit: from frame 1 they get at most 100. The others get
    // full replies until at least 100 frames are sent: if 40 fit into one, three replies with 120
    // frames.
    const int last = isSlow ? std::min(newest, begin + kStoredBatchSize - 1) : newest;
    // Runs at least once: even when no frame is left, the client gets a reply with the number of
    // the newest.
    do {
        CSGameReStartRsp reply;
        reply.chState = static_cast<int8_t>(GameReStartState::GAMERESTARTSTATE_SYNC);
        reply.iStartFrame = seat.nextFrame;
        reply.iServersFrame = reply.iChaseFrame = newest;
        size_t size = 0;
        for (; seat.nextFrame <= last; ++seat.nextFrame, ++reply.iFrameCnt) {
            // Frame numbers start at 1, indexes at 0.
            const Message& frame = m_Frames[static_cast<size_t>(seat.nextFrame - 1)];
            const auto length = static_cast<int16_t>(frame.size());
            // The frame goes into the next reply. It fits there, because kMaxFrameSize limits its
            // size, so each round makes progress and the loop ends.
            if (size + sizeof(length) + frame.size() > sizeof(reply.szFrameDataBuff)) break;
            // The length stands in front of each frame, so that the client can separate them.
            std::memcpy(reply.szFrameDataBuff + size, &length, sizeof(length));
            std::memcpy(reply.szFrameDataBuff + size + sizeof(length), frame.data(), frame.size());
            size += sizeof(length) + frame.size();
        }
        reply.iFrameDataBuffSize = static_cast<int32_t>(size);
        Send(*seat.link, CS_SUB_MSGID_BATTLESVR_GAMERESTART_RSP, reply);
    } while (seat.nextFrame <= last && seat.nextFrame - begin < kStoredBatchSize);
}

// --- frames ---

void BattleServer::MakeFrames() {
    const double now = engine::Clock::RealTime();
    // The wait counts from the first login: without one, the time alone does not start the battle.
    const bool isReady = HaveAllLoaded() || (m_FirstLogin >= 0 && now - m_FirstLogin >= kMaxWait);
    if (m_StartTime < 0 && isReady) m_StartTime = now;
    m_HasEnded = m_HasEnded || IsEndConfirmed();
    // End() only names the winner. The next frame tells the clients, and m_HasEnded is set there.
    if (m_StartTime >= 0 && !m_HasEnded && (IsAbandoned() || Frame() >= kMaxFrames))
        End(LegionType::LEGION_EVIL);
    // Due times count from the start, so delays do not add up: with a start at 100 and 5 frames
    // made, frames 6, 7 and 8 are made at 100.85, and frame 9 has to wait until 100.9.
    while (m_StartTime >= 0 && !m_HasEnded && now - m_StartTime >= kFrameTime * (Frame() + 1))
        MakeFrame();
}

/// Takes one order of each player in turn, so that no player can delay the others' orders. Orders
/// that do not fit go into the next frame.
void BattleServer::MakeFrame() {
    if (Frame() + 1 == endsAt) End(LegionType::LEGION_JUSTICE);
    CSBattleFrameEventNotify notify;
    notify.iFrame = Frame() + 1;
    // The frame without orders is the first valid result. It is stored if nothing is added, so the
    // numbers have no gaps.
    Message frame = Pack(notify.iFrame, CS_SUB_MSGID_BATTLESVR_FRAME_NOTIFY, notify);
    // Adds an order if the frame stays small enough, which only packing it again can tell.
    // Swapping avoids copies, and swapping back leaves a refused order as it was, ready for the
    // next frame.
    const auto add = [&](CSFrameCmdReq& order) {
        if (notify.chCmdCnt >= kMaxOrders) return false;
        CSFrameCmdReq& slot = notify.astCmdList[notify.chCmdCnt++].stFrameCmd;
        std::swap(slot, order);
        Message longer = Pack(notify.iFrame, CS_SUB_MSGID_BATTLESVR_FRAME_NOTIFY, notify);
        if (longer.size() <= kMaxFrameSize) {
            frame = std::move(longer);
            return true;
        }
        std::swap(slot, order);
        --notify.chCmdCnt;
        return false;
    };
    // Comes before the players' orders, so that they cannot take its place. All clients thus learn
    // of the end in the same frame.
    if (m_Winner) {
        CSFrameCmdReq order;
        order.chEventType = static_cast<int8_t>(BATTLEFRAMEEVENT_BATTLE_GAME_END_NOTIFY);
        // Creates the part of the data that belongs to this type; the next line writes to it.
        order.stCmdData.construct(order.chEventType);
        order.stCmdData.stBattleGameEndNotify->chWinerLegionType = static_cast<int8_t>(*m_Winner);
        // Stops MakeFrames() after this frame.
        m_HasEnded = add(order);
    }
    // Goes round until a round has added nothing. If one player has three orders and the next has
    // one, they are taken as first, second, first, first.
    for (bool isOver = false; !std::exchange(isOver, true);)
        for (Seat& seat : m_Seats) {
            // A player's later orders wait behind one that does not fit, so they keep their
            // sequence.
            if (seat.orders.empty() || !add(seat.orders.front())) continue;
            seat.orders.erase(seat.orders.begin());
            isOver = false;
        }
    m_Frames.push_back(std::move(frame));
}

// Sends each live seat what it lacks, which can be many frames at once after a login. Frames for a
// live seat without a link wait until it has one.
void BattleServer::SendFrames() {
    for (Seat& seat : m_Seats)
        while (seat.sending == Sending::Live && seat.link && seat.nextFrame <= Frame())
            seat.link->kcp.Send(m_Frames[static_cast<size_t>(seat.nextFrame++ - 1)]);
}

// Decides the winner without ending the battle at once: MakeFrame() still has to put the result
// into a frame.
void BattleServer::End(LegionType winner) {
    m_Result =
        winner == LegionType::LEGION_JUSTICE ? BattleRusult::JUSTICE_WIN : BattleRusult::EVIL_WIN;
    m_Winner = winner;
}

}  // namespace standin
