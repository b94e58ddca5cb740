#include "net/NetSendMsgHandler.h"

#include <gtest/gtest.h>

#include "engine_core/Json.h"
#include "net/ServedClient.h"
#include "net_messages/Account.h"
#include "net_messages/BattleHistory.h"
#include "net_messages/Tasks.h"

namespace {

struct NetSendMsgHandlerTest : testing::Test, ServedClient {};

TEST_F(NetSendMsgHandlerTest, SendsWhatNoScreenAsksFor) {
    ASSERT_TRUE(LogIn());
    NetSendMsgHandler& requests = *net.GetSendMsgHandler();
    requests.SendJsonReq("where", {{"x", 1}});
    const auto command = Receive<proto::C2sJsonReq>();
    EXPECT_EQ(command.cmd + command.jsonData, R"(where{"x":1})");
    requests.SendGameLog("fps", {{"least", 30}});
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
    Receive<proto::C2sBasicFightGuideAwardReq>();
}

}  // namespace
