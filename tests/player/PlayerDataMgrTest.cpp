#include "player/PlayerDataMgr.h"

#include <gtest/gtest.h>

#include "net/ServedClient.h"
#include "player/GonggaoInfo.h"
#include "player/GuideMgr.h"
#include "player/MailDataMgr.h"

namespace {

struct PlayerDataMgrTest : testing::Test, ServedClient {
    void LogInAs(int player) {
        proto::S2cLoginRsp welcome = Welcome();
        welcome.playerID = player;
        Comes(welcome);
    }
};

TEST_F(PlayerDataMgrTest, KnowsThatThePlayerIsElsewhereUntilTheNextLogin) {
    LogInAs(7);
    Comes(proto::S2cKickNotify());
    EXPECT_TRUE(players.IsPlayerKickLogin());
    LogInAs(7);
    EXPECT_FALSE(players.IsPlayerKickLogin());
}

TEST_F(PlayerDataMgrTest, TeachesEachPlayerStepByStep) {
    GuideMgr& guide = GuideMgr::Inst();
    LogInAs(7);
    EXPECT_EQ(guide.GetCurGuideStep(), GuideStepType::SKILL);
    guide.Over(GuideStepType::UPEQUUP);
    EXPECT_EQ(guide.GetCurGuideStep(), GuideStepType::SKILL);
    guide.Over(GuideStepType::SKILL);
    EXPECT_EQ(guide.GetCurGuideStep(), GuideStepType::EQUIPGEM);

    LogInAs(8);
    EXPECT_EQ(guide.GetCurGuideStep(), GuideStepType::SKILL);
    LogInAs(7);
    EXPECT_EQ(guide.GetCurGuideStep(), GuideStepType::EQUIPGEM);
    guide.Over(GuideStepType::EQUIPGEM);
    guide.Over(GuideStepType::SHOP);
    EXPECT_EQ(guide.GetCurGuideStep(), GuideStepType::OVER);
}

TEST_F(PlayerDataMgrTest, AsksForNewerLettersAlsoWhenThoseBeforeHaveRunOut) {
    constexpr int kPage = 100;
    ASSERT_TRUE(LogIn());
    Pass(1);
    proto::S2cViewMailRsp page;
    for (int id = 1; id <= kPage; ++id) {
        proto::MailData& mail = page.mails.emplace_back();
        mail.id = id;
        mail.del_time = 1;
    }
    Comes(page);
    EXPECT_EQ(Receive<proto::C2sViewMailReq>().last_mail_id, kPage);
}

TEST(GonggaoInfoTest, TakesWhatTheAnnouncementHas) {
    const auto info = GonggaoInfo::Parse(R"({"biaoti": "News", "neirong": "All new", "x": [1]})");
    ASSERT_TRUE(info);
    EXPECT_EQ(info->biaoti + ": " + info->neirong, "News: All new");
    EXPECT_EQ(GonggaoInfo::Parse("{}")->biaoti, "");
    for (const char* damaged : {"", "{", "[1]", R"({"biaoti": 3})", "<html>"})
        EXPECT_FALSE(GonggaoInfo::Parse(damaged)) << damaged;
}

}  // namespace
