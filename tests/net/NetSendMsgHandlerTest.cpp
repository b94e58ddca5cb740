/*
 * Calls the request methods of the client and checks what arrives at the simulated server after
 * encoding, transport and decoding. Each request is received before the next one is made, because
 * Receive throws if another kind of request comes first, apart from pings and attack reports. The
 * login requests need only a connection; the others are sent after a full login.
 */
#include "net/NetSendMsgHandler.h"

#include <gtest/gtest.h>

#include "engine_core/Json.h"
#include "net/ServedClient.h"
#include "net_messages/Account.h"
#include "net_messages/BattleHistory.h"
#include "net_messages/Login.h"
#include "net_messages/Tasks.h"
#include "platform/UIVersionConfig.h"
#include "ui_framework/UIDeviceConfig.h"

namespace {

struct NetSendMsgHandlerTest : testing::Test, ServedClient {};

/// Servers need this to refuse outdated clients.
TEST_F(NetSendMsgHandlerTest, LoginRequestsContainVersionLanguageAndChannel) {
    version.GetUIVersionConfig()->m_ClientVersion = "1.2.3.4";
    scene.ui.GetDeviceConfig()->SetLanguage(LanguageDefine::ENGLISH);
    UIMainContext::ChannelCode = "harbour";
    ASSERT_TRUE(Connect());
    NetSendMsgHandler& requests = *net.GetSendMsgHandler();
    // Generic, because the two login requests are unrelated types that share these field names.
    const auto expectThisClient = [](const auto& request) {
        EXPECT_EQ(request.ClientVersion, "1.2.3.1.2.3") << "of the program and of its content";
        EXPECT_EQ(request.LanguageType, static_cast<int>(LanguageDefine::ENGLISH));
        EXPECT_EQ(request.ChannelCode, "harbour");
    };
    requests.OnLogicLoginReq();
    expectThisClient(Receive<proto::C2sLoginReq>());
    requests.OnLogicCreatePlayerReq("mira", "key", "Mira", 3, 1);
    expectThisClient(Receive<proto::C2sCreatePlayerReq>());
}

TEST_F(NetSendMsgHandlerTest, SendsJsonLogAndGuideRequests) {
    ASSERT_TRUE(LogIn());
    NetSendMsgHandler& requests = *net.GetSendMsgHandler();
    requests.SendJsonReq("where", {{"x", 1}});
    const auto command = Receive<proto::C2sJsonReq>();
    // Joining both fields checks the command and its data in one comparison.
    EXPECT_EQ(command.cmd + command.jsonData, R"(where{"x":1})");
    requests.SendGameLog("fps", {{"least", 30}});
    // Only the data is compared; the name "fps" is not checked here.
    EXPECT_EQ(Receive<proto::C2sGameLog>().logData, R"({"least":30})");
    requests.OnC2sFinishNewGuideReq(5);
    EXPECT_EQ(Receive<proto::C2sFinishNewGuide>().step, 5);
    requests.OnC2sPvc1v1AwardReq(1, 90, 1001);
    const auto battle = Receive<proto::C2sPvc1v1AwardReq>();
    EXPECT_EQ(battle.battle_result, 1);
    EXPECT_EQ(battle.battle_time, 90);
    EXPECT_EQ(battle.hero_resid, 1001);
    requests.OnC2sMiddleGuideAwardReq(60);
    EXPECT_EQ(Receive<proto::C2sMiddleGuideAwardReq>().battle_time, 60);
    requests.OnC2sRankGuideAwardReq(70);
    EXPECT_EQ(Receive<proto::C2sRankGuideAwardReq>().battle_time, 70);
    requests.OnC2sBasicFightGuideAwardReq();
    // Nothing is compared in this request. Receive throws if it does not arrive, and that fails
    // the test.
    Receive<proto::C2sBasicFightGuideAwardReq>();
}

}  // namespace
