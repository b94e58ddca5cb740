/*
 * Checks how the client keeps its connection to the logic server: retries, repeated login, pending
 * requests and pings. The fixture is itself a ServedClient, so the tests use its listener, its
 * peer and the client directly. Breaking the connection, moving the clock and updating are
 * separate steps, which lets a test stop between a retry falling due and the client noticing it.
 * Retries are five seconds apart, and the number of attempts is read from the log.
 */
#include "net/LogicNetMgr.h"

#include <gmock/gmock.h>
#include <sys/socket.h>

#include "engine/device/Application.h"
#include "foundation/LogUtils.h"
#include "net/ServedClient.h"
#include "net_messages/Shop.h"
#include "player/Requests.h"
#include "ui_framework/dialogs/UIMessageBox.h"

using testing::ElementsAre;

namespace {

constexpr std::string_view kBox = "UIMessageBox";

struct LogicNetMgrTest : testing::Test, ServedClient {
    const LogicNetMgr& session = *net.GetLogicNetMgr();

    bool IsBoxShown() const { return scene.ui.IsWindowVisable(kBox); }
    // Call this only while the box is shown: any_cast throws when there is no such parameter.
    UIMessageBox::InputParam Box() const {
        return std::any_cast<UIMessageBox::InputParam>(scene.ui.GetParam(kBox));
    }

    /// The times, in seconds, at which the client tries to connect until it asks the player.
    std::vector<int> AttemptsUntilPrompt() {
        std::vector<int> attempts;
        // The clock moves after the body, so it stands one second past the pass in which the box
        // appeared. The limit of 100 ends the loop if no question is ever asked.
        for (int second = 0; second < 100 && !IsBoxShown(); ++second, AdvanceClock(1)) {
            const size_t before = CountAttempts();
            net.OnFixedUpdate();
            if (CountAttempts() > before) attempts.push_back(second);
            // Gives the client another update at the same time. An attempt begun here would not be
            // listed, as the next pass counts it as already there.
            net.OnFixedUpdate();
        }
        return attempts;
    }
    size_t CountAttempts() const {
        const std::string text = log.Text(), sign = "ConnectLogicServers:";
        size_t count = 0;
        // The log is never cleared here, so the count covers the whole test and callers have to
        // compare two readings.
        for (size_t at = 0; (at = text.find(sign, at)) != std::string::npos; ++at) ++count;
        return count;
    }

    /// Sends only the first `size` bytes of the login answer, as if the connection had broken.
    void SendBeginning(const proto::S2cLoginRsp& reply, size_t size) {
        const std::string packet = Packed(reply);
        // Two length bytes, high byte first, precede the packet. The high one is fixed at 0, so
        // the answer has to stay below 256 bytes.
        const std::string frame = std::string{'\0', static_cast<char>(packet.size())} + packet;
        // MSG_NOSIGNAL turns a write to a closed connection into an error instead of a signal that
        // would end the test program.
        send(peer->Handle(), frame.data(), size, MSG_NOSIGNAL);
    }
    static size_t SizeOf(const proto::S2cLoginRsp& reply) { return 2 + Packed(reply).size(); }
};

TEST_F(LogicNetMgrTest, RetriesLostConnectionThenAsksThePlayer) {
    // Remembered because the client returns to the same address; a later listener must use this
    // port again.
    const int port = listener->Port();
    ASSERT_TRUE(LogIn());
    listener.reset();
    ASSERT_TRUE(Disconnect());
    EXPECT_THAT(AttemptsUntilPrompt(), ElementsAre(5, 10, 15, 20, 25, 30, 35, 40));
    // The eighth attempt starts at 40 and has until 45. The box appears in that pass, and the
    // clock then moves on once more.
    EXPECT_EQ(engine::Clock::RealTime(), 46) << "the last attempt gets its full time, too";
    EXPECT_EQ(session.GetLogicNetConnectStatus(), LogicNetConnectStatus::CONNECT_RETRY_END);

    // The player chooses to reconnect, and this time the server answers.
    listener.emplace(port);
    Box().confirmCallback();
    ASSERT_TRUE(Accept());
    EXPECT_EQ(Receive<proto::C2sLoginReq>().ReConnect, 1);
    EXPECT_FALSE(IsBoxShown());
}

TEST_F(LogicNetMgrTest, RetriesWaitUntilTheNameIsResolved) {
    const int port = listener->Port();
    ASSERT_TRUE(LogIn("localhost"));
    ASSERT_TRUE(Disconnect());
    const size_t before = CountAttempts();
    AdvanceClock(5);
    net.OnFixedUpdate();
    AdvanceClock(5);  // the name server is slow
    net.OnFixedUpdate();
    // The second retry fell due while the first was still looking up the name. It must wait rather
    // than start a lookup of its own.
    EXPECT_EQ(CountAttempts(), before + 1);
    ASSERT_TRUE(Accept());
    EXPECT_EQ(Receive<proto::C2sLoginReq>().ReConnect, 1);

    // A retry that had to wait starts as soon as the previous one has failed.
    listener.reset();
    ASSERT_TRUE(Disconnect());
    AdvanceClock(5);
    net.OnFixedUpdate();
    AdvanceClock(5);
    // The clock has already reached the next retry here. Once the failure is reported, that retry
    // must start without any further time passing, which is why no AdvanceClock follows.
    ASSERT_TRUE(WaitForUIMessage("105"));
    listener.emplace(port);
    EXPECT_TRUE(Accept());
}

TEST_F(LogicNetMgrTest, LogsInAgainAfterReconnect) {
    // The most detailed level is used so that everything about the login that can be logged is
    // searched below.
    LogUtils::SetLogLevel(LogUtils::LogLevel::Lvl_Verbose);
    UIMainContext::SDKToken = "sdk-secret";
    UIMainContext::AccountID = "mira";
    ASSERT_TRUE(LogIn());
    ASSERT_TRUE(Disconnect());
    // An unrelated question is open during the reconnect. It must still be there afterwards, as
    // the client may close only its own box.
    UIMessageBox::Show("Another question", MessageBoxType::MESSAGEBOXTYPE_FULL);
    AdvanceClock(5);
    ASSERT_TRUE(Accept());
    const auto request = Receive<proto::C2sLoginReq>();
    EXPECT_EQ(request.ReConnect, 1);
    EXPECT_THAT(request.ServerToken, testing::StartsWith("server-secret"));
    EXPECT_EQ(request.SDKToken, "sdk-secret");
    EXPECT_EQ(request.PelkorToken, "sdk-secret");
    EXPECT_EQ(request.PelkorUid, "mira");
    EXPECT_THAT(TakeUIMessages(), ElementsAre("101"));
    EXPECT_TRUE(IsBoxShown());

    proto::S2cLoginRsp reply = LoginReply();
    reply.ReConnect = 1;
    Send(reply);
    EXPECT_TRUE(WaitForUIMessage("103"));
    // Shows that the login was logged at all; without this, an empty log would satisfy the next
    // check.
    EXPECT_THAT(log.Text(), testing::HasSubstr("AccountID:"));
    EXPECT_THAT(log.Text(), Not(testing::HasSubstr("secret")));
    LogUtils::SetLogLevel(LogUtils::LogLevel::Lvl_Error);
}

TEST_F(LogicNetMgrTest, RecoversFromATruncatedLoginResponse) {
    proto::S2cLoginRsp reply = LoginReply();
    // Every incomplete length is tried, from nothing at all to one byte short. Each pass also
    // proves that the fragment of the previous one does not spoil a new connection.
    for (size_t size = 0; size < SizeOf(reply); ++size) {
        ASSERT_TRUE(Connect());
        net.GetSendMsgHandler()->OnLogicLoginReq();
        Receive<proto::C2sLoginReq>();
        SendBeginning(reply, size);
        ASSERT_TRUE(Disconnect()) << size;
    }
    // The player reconnects. From then on the client reconnects by itself, and occasionally asks.
    ASSERT_TRUE(LogIn());
    ASSERT_TRUE(Disconnect());
    reply.ReConnect = 1;
    size_t questions = 0;
    // Here the complete answer is included as the last size, and it alone ends the series.
    for (size_t size = 0; size <= SizeOf(reply); ++size) {
        AdvanceClock(5);
        net.OnFixedUpdate();
        if (IsBoxShown()) {
            Box().confirmCallback();
            ++questions;
        }
        ASSERT_TRUE(Accept());
        Receive<proto::C2sLoginReq>();
        SendBeginning(reply, size);
        // After the complete answer the connection has to stay open, so it is not broken in that
        // pass.
        ASSERT_TRUE(size == SizeOf(reply) || Disconnect()) << size;
    }
    EXPECT_TRUE(WaitForUIMessage("103"));
    // Being accepted without a complete login does not restart the count of retries. Sizes 0 to 7
    // use up eight, so the player is asked at size 8, then at 16 and so on.
    EXPECT_EQ(questions, SizeOf(reply) / 8);
}

TEST_F(LogicNetMgrTest, PendingRequestIsResentOnceAndThenDropped) {
    ASSERT_TRUE(LogIn());
    Requests::Send(proto::C2sBuyShopItemReq());
    proto::S2cLoginRsp reply = LoginReply();
    reply.ReConnect = 1;
    // The request is never answered. It survives the first new login, where it is sent again, and
    // is given up at the second.
    for (const bool isSentAgain : {true, false}) {
        ASSERT_TRUE(Disconnect());
        AdvanceClock(5);
        ASSERT_TRUE(Accept());
        Receive<proto::C2sLoginReq>();
        Send(reply);
        EXPECT_TRUE(WaitForUIMessage("103"));
        EXPECT_EQ(Requests::IsPending<proto::C2sBuyShopItemReq>(), isSentAgain);
    }
}

TEST_F(LogicNetMgrTest, ReconnectsWhenPingsAreNotAnswered) {
    ASSERT_TRUE(LogIn());
    // The loop stops at 34 s, the last moment at which the unanswered pings are still tolerated.
    for (int second = 1; second < 35; ++second) {
        SetTime(second);
        net.OnFixedUpdate();
    }
    EXPECT_TRUE(session.IsLogicNetConnectSucc());
    SetTime(35);
    net.OnFixedUpdate();
    EXPECT_EQ(session.GetLogicNetConnectStatus(), LogicNetConnectStatus::CONNECT_RETRY);
    // The pings wait in the peer's socket until now. The seventh carries 35000 ms, so it was still
    // sent in the update that gave up the connection.
    for (int ping = 1; ping <= 7; ++ping)
        EXPECT_EQ(Receive<proto::C2sPingReq>().PingTime, ping * 5000);
}

TEST_F(LogicNetMgrTest, ReportsNetworkDelayFromHalfASecondPing) {
    ASSERT_TRUE(LogIn());
    for (const int delay : {499, 500}) {
        AdvanceClock(5);
        net.OnFixedUpdate();
        proto::S2cPingRsp reply;
        // The server returns the time from the request, and the client takes the difference to its
        // own clock as the delay.
        reply.PingTime = Receive<proto::C2sPingReq>().PingTime;
        AdvanceClock(delay / 1000.0);
        Send(reply);
        // The answer travels over a real socket, so the test waits until exactly this delay is
        // known before it checks the limit.
        EXPECT_TRUE(WaitUntil([this, ping = delay] {
            return net.GetNetRecvLogicMsgHandler()->GetLogicPingTime() == ping;
        }));
        EXPECT_EQ(session.IsNetworkDelay(), delay == 500);
    }
    net.GetNetRecvLogicMsgHandler()->ResetLogicPingTime();
    EXPECT_FALSE(session.IsNetworkDelay());
    // Without a network the delay is reported even though no ping time is stored. The setting is
    // global and is undone below.
    engine::Application::SetNetwork(engine::Reachability::None);
    EXPECT_TRUE(session.IsNetworkDelay());
    engine::Application::Reset();
}

}  // namespace
