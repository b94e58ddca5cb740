/*
 * Runs the client's battle networking against a simulated server on a loopback UDP socket. The
 * fixture starts a battle, connects and consumes the login, so each test begins with an open
 * session. Next() alternates one client step with one Peer::Receive() until a message arrives; the
 * same loop also carries the server's queued messages to the client, as the peer's KCP side is
 * updated only while receiving. What reaches the display or a window is appended to g_Events,
 * which TakeEvents() returns and clears. The clock moves by 0.02 s per step, so timeouts are
 * reached by stepping, not by waiting.
 */
#include <arpa/inet.h>
#include <lzo/lzo1x.h>
#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

#include <optional>

#include "battle/BattleScene.h"
#include "battle/Wire.h"
#include "battle/actors/BattleActor.h"
#include "battle/actors/orders/BattleActorEventMgr.h"
#include "battle/actors/teams/BattleTeam.h"
#include "battle/core/BattleCreateUtils.h"
#include "battle/core/BattleEventInput.h"
#include "battle/core/BattleEventMgr.h"
#include "battle/core/BattleOrderTypes.h"
#include "battle/core/PVPBattleHandler.h"
#include "battle/protocol/Connection.h"
#include "battle/protocol/FrameCommands.h"
#include "battle/protocol/PlayerMessages.h"
#include "net/BattleNetImport.h"
#include "net/BattleNetMgr.h"
#include "net/ServedClient.h"
#include "net_link/UdpSocket.h"
#include "tables/battle/BattleTypes.h"
#include "ui_framework/UIWindowRegistry.h"
#include "ui_framework/dialogs/UIMessageBox.h"
#include "ui_framework/messages/Battle.h"
#include "ui_framework/messages/UIMessager.h"
#include "ui_framework/texts/UILanguageConfig.h"

using namespace BattleProtocol;
using enum CS_SUB_MSGID_BATTLESVR;

namespace {

// Builds a message as the server sends it: four zero bytes, the kind with its low byte first, then
// the body. Kind 7777 is 0x1E61 and becomes 61 1E. Messages from the client lack the frame number
// and begin with the kind, which is why the tests compare their first four digits.
Bytes Message(int kind, const Bytes& body) {
    Bytes message(4);  // frame number
    message.push_back(static_cast<uint8_t>(kind));
    message.push_back(static_cast<uint8_t>(kind >> 8));
    message.insert(message.end(), body.begin(), body.end());
    return message;
}

// Needs an even number of digits, two for each byte. std::stoi throws on a pair that does not
// start with a hexadecimal digit.
Bytes FromHex(const std::string& digits) {
    Bytes bytes;
    for (size_t i = 0; i < digits.size(); i += 2)
        bytes.push_back(static_cast<uint8_t>(std::stoi(digits.substr(i, 2), nullptr, 16)));
    return bytes;
}

/// A simulated battle server.
class Peer {
  public:
    // m_Client starts with port 0, so the system picks a free port and getsockname writes it back.
    // Until the first datagram arrives, m_Client therefore holds the peer's own address; nothing
    // can be sent to the client before Receive() has heard from it.
    Peer() {
        m_Client.sin_family = AF_INET;
        m_Client.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        socklen_t size = sizeof(m_Client);
        auto* address = reinterpret_cast<sockaddr*>(&m_Client);
        EXPECT_EQ(bind(m_Socket, address, size), 0);
        getsockname(m_Socket, address, &size);
        port = ntohs(m_Client.sin_port);
    }
    ~Peer() { close(m_Socket); }

    /// The message received, as hexadecimal digits; empty when there is none. Waits a moment, as
    /// some systems deliver datagrams after send() has returned.
    std::string Receive() {
        pollfd arriving{m_Socket, POLLIN, 0};
        poll(&arriving, 1, kDelivery);
        uint8_t datagram[2048];
        socklen_t size = sizeof(m_Client);
        // The socket does not block, so the loop ends with -1 once it is empty. Each datagram also
        // refreshes the client's address, to which the answers go.
        for (ssize_t length;
             (length = recvfrom(m_Socket, datagram, sizeof(datagram), 0,
                                reinterpret_cast<sockaddr*>(&m_Client), &size)) > 0;)
            m_Kcp.Input({datagram, static_cast<size_t>(length)});
        // Update comes after Input so that acknowledgements for what has just arrived can go out,
        // along with messages queued by Send().
        m_Kcp.Update(UdpSocket::GetCurrentTime());
        Bytes message(Kcp::kMaxMessageSize);
        // Recv gives a negative length while no message is complete, which becomes an empty string
        // below.
        const int length = m_Kcp.Recv(message);
        message.resize(static_cast<size_t>(std::max(length, 0)));
        return Hex(message);
    }
    template <class Record>
    void Send(CS_SUB_MSGID_BATTLESVR id, const Record& record) {
        Send(Message(static_cast<int>(id), Packed(record)));
    }
    // Only queues the message. It leaves during the Update in a later Receive(), so a test must
    // call Next() or TakeEvents() afterwards.
    void Send(const Bytes& message) { m_Kcp.Send(message); }
    // Takes the datagrams off the socket without showing them to KCP. They are never acknowledged,
    // so for the client they are lost on the way.
    void DropDatagrams() const {
        for (uint8_t datagram[2048]; recv(m_Socket, datagram, sizeof(datagram), 0) > 0;) {
        }
    }
    // Puts raw bytes on the client's socket at once, bypassing the queue and the KCP header.
    void SendWithoutKcp(const Bytes& datagram) const {
        sendto(m_Socket, datagram.data(), datagram.size(), 0,
               reinterpret_cast<const sockaddr*>(&m_Client), sizeof(m_Client));
    }

    int port = 0;

  private:
    static constexpr int kDelivery = 2;  // ms

    // Declared before m_Kcp, whose callback sends through this socket. The callback also captures
    // `this`, so a Peer must stay where it was built.
    const int m_Socket = socket(AF_INET, SOCK_DGRAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0);
    sockaddr_in m_Client{};
    Kcp m_Kcp{UdpSocket::kConversation, [this](Kcp::Bytes datagram) {
                  sendto(m_Socket, datagram.data(), datagram.size(), 0,
                         reinterpret_cast<const sockaddr*>(&m_Client), sizeof(m_Client));
              }};
};

// Global because the handlers in Votes capture nothing. Text that a test leaves here would turn up
// in the next one of the same run.
std::string g_Events;

/// Records the signals between players, as the battle's display and a window receive them.
class Display : public BattleDispayEventDispatcher {
  public:
    // Of the position only z is recorded, so a test has to set that coordinate to see it in the
    // text.
    void OnNetEventMinimapEvent(BattleTeamType teamType, CSMiniMapEvent eventType,
                                const LogicVector3& pos, bool bReplay, int replyCode,
                                bool bPlayEffect) override {
        g_Events +=
            engine::Format("ping {0} {1} at {2} {3} {4} {5}; ", static_cast<int>(teamType),
                           static_cast<int>(eventType), pos.z, bReplay, replyCode, bPlayEffect);
    }
    void OnNetEventShortSignalEvent(int eventId, BattleTeamType teamType,
                                    const std::string& extraStr, const std::string& iconPath,
                                    const LogicVector3& position, bool bReplay) override {
        g_Events +=
            engine::Format("signal {0} {1} '{2}' '{3}' at {4} {5}; ", eventId,
                           static_cast<int>(teamType), extraStr, iconPath, position.z, bReplay);
    }
};

// Listens for the messages that go to windows rather than to the battle's display. Both write to
// the same string, so the order of events across the two can be compared as well.
class Votes : public UIIWindow {
  public:
    void Created() override {
        RegisterMessage(UIMsgIDDef::ON_SURRENDER_AGRESS,
                        [](int32_t player) { g_Events += engine::Format("{0} agrees; ", player); });
        RegisterMessage(UIMsgIDDef::ON_SURRENDER_DISAGRESS, [](int32_t player) {
            g_Events += engine::Format("{0} refuses; ", player);
        });
        RegisterMessage(
            UIMsgIDDef::NetMapLoadProcessNotify, [](const CSMapLoadProgressNotify& notify) {
                g_Events +=
                    engine::Format("{0} has loaded {1}%; ", notify.iPlayerID, notify.chProgress);
            });
    }
};

class BattleMessagesTest : public testing::Test {
  protected:
    BattleMessagesTest() {
        engine::Clock::SetRealTime(100);
        engine::Clock::SetUnixTime(1'700'000'000);
        // The name given here is the tag used in the template below. The window has to be open
        // before a test sends anything, as its handlers are registered in Created().
        engine::Classes::Get().Add<Votes>("Votes");
        client.scene.AddTemplate("UIPersonRename", "<Votes/>");
        client.scene.ui.ShowWindow("UIPersonRename");
        client.scene.Settle();
        field.emplace().Start();  // from here on, the table files of `field` are used
        BattleDisplayUtils::Register(nullptr, &m_Display);
        client.net.ConnectBattleServers("127.0.0.1", server.port, {}, {});
        // This also tells the peer the client's address, without which its later messages would go
        // nowhere useful.
        EXPECT_TRUE(Next().starts_with("0100"));  // the login
    }

    void Step() {
        engine::Clock::BeginFrame(0.02);
        client.net.OnFixedUpdate();
    }
    /// The next message from the client; empty when none arrives.
    std::string Next() {
        std::string message;
        // Ten rounds are 0.2 s of simulated time. An expected empty result uses up all of them, so
        // it means that nothing came in that time, not merely nothing yet.
        for (int i = 0; i < 10 && message.empty(); ++i) {
            Step();
            message = server.Receive();
        }
        return message;
    }
    /// Reads the next message, which must be of the given type (as hexadecimal digits).
    template <class Record>
    void Read(const char* kind, Record& record) {
        const std::string message = Next();
        // A failed assertion leaves only this function. The caller goes on with `record` as it
        // was.
        ASSERT_TRUE(message.starts_with(kind)) << message;
        ASSERT_EQ(Unpack(record, FromHex(message.substr(4))), VornError::VORN_NO_ERROR);
    }
    /// The events that the client has raised since the last call.
    std::string TakeEvents() {
        // The message itself is of no interest; the call gives queued server messages the rounds
        // they need to arrive.
        Next();
        return std::exchange(g_Events, {});
    }

    ServedClient client;
    std::optional<BattleScene> field;
    Peer server;

  private:
    Display m_Display;
};

TEST_F(BattleMessagesTest, RequestsUseTheWireFormatAndDifferForSpectators) {
    BattleNetImport link;
    NetSendMsgHandler& requests = *client.net.GetSendMsgHandler();
    // The coordinates 1, 2 and 3 as 32-bit integers, lowest byte first.
    const std::string position = "010000000200000003000000";
    link.OnMinimapEvent(CSMiniMapEvent::MINIMAPEVENT_ATTACK, {1, 2, 3}, true, 4, true);
    EXPECT_EQ(Next(),
              "2000"
              "03" +
                  position + "010401");
    link.OnShortSignalEvent(5, "ab", "c", {1, 2, 3}, true);
    // A text is preceded by two numbers: its length as the sender states it, then the length on
    // the wire including the final null. "ab" is thus 2, then 3, then 61 62 00.
    EXPECT_EQ(Next(),
              "f203"
              "05000000"
              "02000000"
              "03000000616200"
              "01000000"
              "020000006300" +
                  position + "01");
    link.OnShortSignalEvent(5, std::string(128, 'a'), "", {}, true);
    EXPECT_EQ(Next(), "") << "the text is too long";
    requests.OnSendAgreeReq();
    EXPECT_EQ(Next(),
              "2400"
              "00");
    requests.OnSendRefuseReq();
    EXPECT_EQ(Next(),
              "2500"
              "00");
    requests.OnMotifyPlaySpeed(4);
    EXPECT_EQ(Next(), "") << "only for viewers";

    // The running battle ends before its core is replaced. From here on the same connection
    // belongs to a viewer, so the rules for votes and playing speed are reversed.
    field->End();
    field->core = std::make_unique<LocalBattleCore>();
    field->core->OnInit();
    field->core->AddBattle(
        BattleCreateUtils::CreatePVPBattle(&field->map, field->params, false, true, {}));
    requests.OnSendAgreeReq();
    requests.OnSendRefuseReq();
    link.OnShortSignalEvent(5, "ab", "", {}, true);
    EXPECT_EQ(Next(), "") << "viewers send no votes or signals";
    requests.OnMotifyPlaySpeed(4);
    EXPECT_EQ(Next(),
              "6400"
              "04");
    // The previous speed was sent at most ten steps of 0.02 s ago. The second request is dropped,
    // not delayed until it is allowed.
    requests.OnMotifyPlaySpeed(2);
    EXPECT_EQ(Next(), "") << "too soon";
}

TEST_F(BattleMessagesTest, SendsLzoCompressedMessages) {
    CSGmCommand command;
    command.szGm_command = std::string(200, 'a');
    NetMgr::PacketAndSendBattleLzo(CS_SUB_MSGID_GM_COMMAND, command);
    const std::string digits = Next();
    ASSERT_TRUE(digits.starts_with("8403"));
    // Uncompressed, the 200 letters alone would take 400 digits.
    EXPECT_LT(digits.size(), 200u);
    // Only the body is compressed. The kind in front of it stays readable, so the receiver knows
    // what to unpack.
    const Bytes packed = FromHex(digits.substr(4));
    Bytes record(1000);
    // On the way in this is the room available, on the way out the number of bytes written. The
    // buffer is cut to it before the comparison, which would otherwise include unused zeros.
    lzo_uint size = record.size();
    ASSERT_EQ(lzo1x_decompress_safe(packed.data(), packed.size(), record.data(), &size, nullptr),
              LZO_E_OK);
    record.resize(size);
    EXPECT_EQ(record, Packed(command));
}

TEST_F(BattleMessagesTest, PlayerNotificationsReachTheDisplayAndWindows) {
    const int player = field->battle->GetTeamList()[0]->GetPlayerID(), nobody = 999;
    CSMiniMapEventNotify ping;
    CSShortSignalEventNotify signal;
    // The unknown sender comes first. Its two messages must produce log entries and no event, so
    // the expected text holds one ping and one signal only, both with the team found through the
    // player's number.
    for (const int sender : {nobody, player}) {
        ping.iPlayerID = signal.iPlayerID = sender;
        ping.chEvent = 3;
        ping.stTargetPos.z = 40;
        ping.bReplyCode = 2;
        ping.bIsShowEffect = 1;
        signal.stData.iEventID = 5;
        signal.stData.szExtraStr = "come here";
        signal.stData.iExtraLength = 4;  // this length counts, not that of the text
        signal.stData.szIconPath = "flag";
        // Longer than the text, so the whole of "flag" is shown, whereas the 4 above cuts "come
        // here" to "come".
        signal.stData.iIconLength = 100;
        signal.stData.bIsReply = 1;
        server.Send(CS_SUB_MSGID_MINIMAP_EVENT_NOTIFY, ping);
        server.Send(CS_SUB_MSGID_SHORT_SINGNAL_EVENT_NOTIFY, signal);
    }
    EXPECT_EQ(TakeEvents(), "ping 1 3 at 40 False 2 True; signal 5 1 'come' 'flag' at 0 True; ");
    for (const char* words :
         {"OnMiniMapEventNotify team is null", "OnShortSignalEventNotify team is null"})
        EXPECT_NE(client.log.Text().find(words), std::string::npos);

    CSSurrenderAgreeNotify agrees;
    agrees.iPlayerID = 7;
    CSSurrenderRefuseNotify refuses;
    refuses.iPlayerID = 8;
    CSMapLoadProgressNotify progress;
    progress.iPlayerID = 9;
    progress.chProgress = 20;
    CSMotifyWatchSpeedRsp speed;
    speed.chSpeed = 4;
    server.Send(CS_SUB_MSGID_SURRENDER_AGREE_NOTIFY, agrees);
    server.Send(CS_SUB_MSGID_SURRENDER_REFUSE_NOTIFY, refuses);
    server.Send(CS_SUB_MSGID_MAPLOAD_PROGRESS_NOTIFY, progress);
    server.Send(CS_SUB_MSGID_PLAYER_SPEEDUP_RSP, speed);
    EXPECT_EQ(TakeEvents(), "7 agrees; 8 refuses; 9 has loaded 20%; ");
    // The speed raises no event; it is just stored in the session and has to be read there.
    EXPECT_EQ(client.net.GetBattleNetMgr()->m_WatchBattle_ServerPlaySpeed, 4);
}

TEST_F(BattleMessagesTest, ShowsAWarningToAnIdlePlayer) {
    constexpr const char* kBox = "UIMessageBox";
    UIManager& ui = client.scene.ui;
    // The file must exist before ChangeLanguage is called, as that is what makes the client use
    // the new texts.
    field->rows.WriteAsset("Assets/Res/data/UI/LanguageKey_SimChinese.txt",
                           "[Language]\n95001=Idle: {0} of {1}\n95002=Still idle\n");
    ui.GetLanguageConfig()->ChangeLanguage(LanguageDefine::SIM_CHINESE);
    for (const auto& [state, warning] :
         {std::pair(0, ""), {1, "Idle: 2 of 3"}, {2, "Still idle"}}) {
        CSPlayerHangUpStateNotify notify;
        notify.bHangUpState = static_cast<uint8_t>(state);
        server.Send(CS_SUB_MSGID_PLAYER_HANGUPSTATE_NOTIFY, notify);
        Next();
        // Kept in a variable because `box` points into it. The pointer is null when no box was
        // shown, as for state 0, and then counts as an empty warning.
        const std::any shown = ui.GetParam(kBox);
        const auto* box = std::any_cast<UIMessageBox::InputParam>(&shown);
        EXPECT_EQ(box ? box->content : "", warning);
        // Otherwise the box for one state would still be there when the next one is examined.
        ui.DestroyWindow(kBox);
    }
}

/// Damaged messages are logged, and later ones still arrive.
TEST_F(BattleMessagesTest, DamagedMessagesAreLoggedAndIgnored) {
    constexpr int kUnknown = 7777;
    CSShortSignalEventNotify signal;
    signal.stData.szExtraStr = "come here";
    // Both start as the same valid message. One is then given a wrong length, the other loses its
    // second half.
    Bytes longText = Packed(signal), cut = longText;
    // Bytes 0 to 11 are the player, the event and the stated text length. Byte 12 starts the wire
    // length, which grows from 10, for nine letters and a null, to 255 and so reaches past the end
    // of the message.
    longText[12] = 0xFF;  // length of the text
    cut.resize(cut.size() / 2);
    const auto kind = static_cast<int>(CS_SUB_MSGID_SHORT_SINGNAL_EVENT_NOTIFY);
    const std::pair<Bytes, const char*> damaged[] = {
        {Bytes(3), "PraseRecvPackageerror,len=3"},
        {Message(static_cast<int>(CS_SUB_MSGID_BATTLESVR_FRAME_NOTIFY), {}),
         "PraseRecvPackage error, battleHandler is null"},
        {Message(kUnknown, {}), "msgHandlerisnull,wSubMsgID=7777"},
        {Message(kind, cut), "unpackerror,type:CSShortSignalEventNotify"},
        {Message(kind, longText), "unpackerror,type:CSShortSignalEventNotify"}};
    for (const auto& [message, words] : damaged) {
        // The last two cases log the same words, so the search starts where the log ended before
        // this message.
        const size_t before = client.log.Text().size();
        // A datagram that is no KCP packet comes ahead of each message and must not disturb the
        // connection.
        server.SendWithoutKcp(Bytes(100, 7));
        server.Send(message);
        Next();
        EXPECT_NE(client.log.Text().find(words, before), std::string::npos) << words;
    }
    CSSurrenderAgreeNotify agrees;
    server.Send(CS_SUB_MSGID_SURRENDER_AGREE_NOTIFY, agrees);
    EXPECT_EQ(TakeEvents(), "0 agrees; ");
}

TEST_F(BattleMessagesTest, MessagesAfterDisconnectAreIgnored) {
    // Held in a variable because the same callback is needed again to remove it. It captures the
    // fixture and must not remain registered beyond this test.
    const engine::Callback<void(int32_t)> leave = [this](int32_t) {
        client.net.CloseBattleServers();
    };
    UI::UIMessager::AddListener(UILogicMsgIDDef::LOGIC_MAPLOAD_PROGRESS_NOTIFY, leave);
    // Both messages are queued before the client steps, so they go out in the same update.
    // Handling the first closes the connection, and the second must then raise no "agrees" event.
    server.Send(CS_SUB_MSGID_MAPLOAD_PROGRESS_NOTIFY, CSMapLoadProgressNotify());
    server.Send(CS_SUB_MSGID_SURRENDER_AGREE_NOTIFY, CSSurrenderAgreeNotify());
    EXPECT_EQ(TakeEvents(), "0 has loaded 0%; ");
    UI::UIMessager::RemoveListener(UILogicMsgIDDef::LOGIC_MAPLOAD_PROGRESS_NOTIFY, leave);
}

TEST_F(BattleMessagesTest, LostMessagesAreResentAfterSystemClockChanges) {
    for (const double hour : {-3600, 3600}) {
        client.net.GetSendMsgHandler()->OnSendAgreeReq();
        // The client steps without the peer reading, so the request lies in the socket until it is
        // dropped.
        for (int i = 0; i < 2; ++i) Step();
        server.DropDatagrams();
        // The clock goes back an hour in the first pass and forward again in the second. Resending
        // must not depend on it: a jump back could otherwise postpone it for an hour.
        engine::Clock::SetUnixTime(engine::Clock::UnixTime() + hour);
        std::string message;
        for (int i = 0; i < 10 && message.empty(); ++i) message = Next();
        EXPECT_EQ(message, "240000") << hour;
    }
}

/// The system reports immediately that no server is listening, but one may be about to start.
TEST_F(BattleMessagesTest, ConnectionAttemptTimesOutAfterEightSeconds) {
    const BattleNetMgr& session = *client.net.GetBattleNetMgr();
    // The temporary peer closes its socket at the end of this statement, which leaves a port where
    // nobody listens.
    client.net.ConnectBattleServers("127.0.0.1", Peer().port, {}, {});
    // The limit of 20 s only keeps the loop from running forever. Eight seconds are 400 steps, and
    // the tolerance of 0.1 s allows five more or fewer.
    const double begin = engine::Clock::RealTime();
    while (session.GetBattleReconnectCnt() == 0 && engine::Clock::RealTime() < begin + 20) Step();
    EXPECT_NEAR(engine::Clock::RealTime() - begin, 8, 0.1);
}

/// Failed attempts at the battle's previous address must not count at the new one.
TEST_F(BattleMessagesTest, ConnectsToANewAddressAfterFailedAttempts) {
    constexpr int kMaxAttempts = 7;
    BattleNetMgr& session = *client.net.GetBattleNetMgr();
    // A recording may be on the screen. Its end does not concern the connection.
    BattleCore::CurBattle()->OnBattleResult(BattleRusult::JUSTICE_WIN, false);
    session.ReconnectTo("127.0.0.1", Peer().port);
    // 5000 steps are 100 s of simulated time, an upper limit in case the count never gets there.
    for (int i = 0; i < 5000 && session.GetBattleReconnectCnt() < kMaxAttempts; ++i) Step();
    ASSERT_EQ(session.GetBattleReconnectCnt(), kMaxAttempts);
    Peer elsewhere;
    session.ReconnectTo("127.0.0.1", elsewhere.port);
    std::string login;
    // Next() would read from `server`, but this login must reach the other peer.
    for (int i = 0; i < 10 && login.empty(); ++i) {
        Step();
        login = elsewhere.Receive();
    }
    EXPECT_TRUE(login.starts_with("0100")) << login;
}

/// Resolving a host name can take longer than the pause between two attempts.
TEST_F(BattleMessagesTest, AttemptsLastUntilTheHostNameIsResolved) {
    BattleNetMgr& session = *client.net.GetBattleNetMgr();
    // Each call jumps six seconds ahead with a single update, while hardly any real time passes
    // for the name lookup.
    const auto wait = [&] {
        engine::Clock::SetRealTime(engine::Clock::RealTime() + 6);
        client.net.OnFixedUpdate();
    };
    Peer elsewhere;
    session.ReconnectTo(std::string(64, 'x'), elsewhere.port);  // too long for a name
    while (session.GetBattleReconnectCnt() < 2) wait();
    EXPECT_NE(client.log.Text().find("GetIPEndPointException:"), std::string::npos);

    session.ReconnectTo("localhost", elsewhere.port);
    // If every jump ended the attempt still waiting for its name and began a new lookup, this loop
    // could not finish.
    while (session.IsBattleReconnect()) {
        wait();
        client.net.GetSendMsgHandler()->OnSendAgreeReq();  // lost, as the login must come first
    }
    EXPECT_EQ(session.GetNetConnectStatus(), BattleNetConnectStatus::CONNECT_SUCC);
    // The first message to arrive is the login, although votes were requested all through the
    // loop.
    Step();
    EXPECT_TRUE(elsewhere.Receive().starts_with("0100"));
}

TEST_F(BattleMessagesTest, ReportsTheBattleResultToTheServer) {
    CSStatisticsBattle statistics;
    statistics.chBattleResult = static_cast<int8_t>(BattleRusult::EVIL_WIN);
    BattleNetImport link;
    link.OnBattleFinishReq(900, statistics, {});
    CSGameEndReq report;
    Read("0800", report);
    EXPECT_EQ(report.iFrame, 900);
    EXPECT_EQ(report.stStatisticsBattle.chBattleResult, statistics.chBattleResult);
}

/// The client carries out only the orders that the server sends back, including its own.
TEST_F(BattleMessagesTest, OrdersHaveTheSameEffectAfterTheNetworkRoundTrip) {
    constexpr auto kTeam = BattleTeamType::BLUE;
    constexpr LogicVector3 position{1, 2, 3}, other{4, 5, 6};
    const auto units = std::make_shared<TList<int>>();
    for (const int id : {7, 8}) units->Add(id);
    // One order of each kind, with a second MoveForward that has its flags off and a list of
    // units. Except for flags deliberately turned off, the numbers are mostly non-zero, so a field
    // lost on the wire would change the result.
    const decltype(BattleEventInput::args) orders[] = {
        BattleEventArgs_MoveForward{position, true, true, 2, {}},
        BattleEventArgs_MoveForward{position, false, false, 2, units},
        BattleEventArgs_Attack{4, false, false, 2, units},
        BattleEventArgs_AFloor{position, 4, true, true, 2, units, true},
        BattleEventArgs_MoveOut{position, 4},
        BattleEventArgs_SetAssemblyPos{position, 2},
        BattleEventArgs_SwitchTeamGroup{true, 1, 2, 3, 4, true, units},
        BattleEventArgs_ChangeTeamGroup{BattleTeamGroupType::TEAMGROUP2},
        BattleEventArgs_RefudeCmd{{}, units, true},
        BattleEventArgs_SwitchCastSkillRModeCmd{SkillRCastMode::AUTO},
        BattleEventArgs_EventNotify{CSBattleEventType{2}, 3, 4, position},
        BattleEventArgs_GmCmd{"help"},
        BattleEventArgs_GmScaleTimeCmd{50}};
    BattleNetImport link;
    // Gives the same orders by two routes. Without the server they go directly into the event
    // queues; with it they are packed, sent, read back from the peer and passed to a handler as
    // frames. CompareRuns returns an empty text when both runs have the same effect.
    const auto sendOrders = [&](bool isServed) {
        // Fetched in each call rather than captured, since the handler and the unit below must
        // belong to the battle of the current run.
        Battle& battle = *field->battle;
        BattleActor* unit = field->Put(kTeam, BattleScene::kSmallLamp, {});
        const BattleActorEventInput ordersToUnit[] = {
            BattleActorEventArgs_CastSkill{.skillGroupID = 4,
                                           .inputTarget = SkillCastInputMode::EN_SKILLINPUT_POS,
                                           .skillCastPos = position,
                                           .target = unit,
                                           .bSeekTarget = true,
                                           .extParam1 = 5,
                                           .extParamPos = other},
            BattleActorEventArgs_SkillEvent{4, SkillEventType{2}, 5, position, other, {}}};
        PVPBattleHandler handler;
        handler.OnInit(&battle);
        // Plays the server's part: the command just received is put unchanged into a frame of its
        // own. The frame is handed to the handler directly instead of travelling back over the
        // socket.
        const auto deliver = [&] {
            CSBattleFrameEventNotify frame;
            frame.chCmdCnt = 1;
            Read("1e00", frame.astCmdList[0].stFrameCmd);
            handler.OnBattleFrameEventNotify(frame);
        };
        for (const auto& order : orders) {
            if (isServed) {
                link.OnFrameCmdBattle({kTeam, order});
                // Delivered one by one, so the orders take effect in the same sequence as in the
                // run without a server.
                deliver();
            } else {
                battle.GetBattleEventMgr()->AddSyncBattleEvent({kTeam, order});
            }
        }
        for (const auto& order : ordersToUnit) {
            if (isServed) {
                link.OnFrameCmdActor(kTeam, BattleScene::IdOf(*unit), order);
                deliver();
            } else {
                unit->GetActorEventMgr()->AddSyncEventCmd(order);
            }
        }
    };
    // The second round follows in the same process, so data left in a list by the first would show
    // up as a difference.
    for (const char* lists : {"new", "reused"})
        EXPECT_EQ(field->CompareRuns(0, sendOrders), "") << "with " << lists << " lists of units";
}

TEST_F(BattleMessagesTest, OrdersContainAtMostFortyFiveUnits) {
    constexpr size_t kMaxUnits = 45;
    BattleNetImport link;
    auto units = std::make_shared<TList<int>>();
    for (int id = 1; id <= 60; ++id) units->Add(id);
    BattleEventArgs_MoveForward move;
    move.ctrlActorID = units;
    link.OnFrameCmdBattle({BattleTeamType::BLUE, move});
    const std::string order = Next();
    // These are the numbers 44 and 45. The first 45 units are kept and the other 15 are cut off,
    // without the order itself being refused.
    EXPECT_TRUE(order.ends_with("2c0000002d000000")) << order;
    // Two digits per byte: 2 for the kind, 22 for the fixed part and 180 for the units make 204
    // bytes, or 408 digits.
    EXPECT_EQ(order.size(), 2 * (2 + 6 + 16 + 4 * kMaxUnits));
}

}  // namespace
