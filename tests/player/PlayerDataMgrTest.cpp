/*
 * Checks what a login reply resets and what it keeps, then how mail and announcements are handled.
 * Much of the state lives in UIMainContext and in manager singletons that outlast a single login,
 * so the tests log in repeatedly with equal or different player IDs and compare. The mail tests
 * deliver pages and replies to the mail manager and watch its list, red dot and requests. The
 * announcement test is a plain parser test without a client.
 */
#include "player/PlayerDataMgr.h"

#include <gtest/gtest.h>

#include "net/ServedClient.h"
#include "net_messages/Heroes.h"
#include "net_messages/Rank.h"
#include "player/GonggaoInfo.h"
#include "player/GuideMgr.h"
#include "player/MailDataMgr.h"
#include "player/RankDataMgr.h"

namespace {

struct PlayerDataMgrTest : testing::Test, ServedClient {
    // Changes nothing but the player ID in the common reply, so two logins differ in who the
    // player is and in nothing else.
    void LogInAs(int player) {
        proto::S2cLoginRsp reply = LoginReply();
        reply.playerID = player;
        Deliver(reply);
    }
};

TEST_F(PlayerDataMgrTest, RemembersAKickUntilTheNextLogin) {
    LogInAs(7);
    Deliver(proto::S2cKickNotify());
    EXPECT_TRUE(players.IsPlayerKickLogin());
    LogInAs(7);
    EXPECT_FALSE(players.IsPlayerKickLogin());
}

TEST_F(PlayerDataMgrTest, RepeatedLoginAnswerDoesNotUndoChanges) {
    ASSERT_TRUE(LogIn());
    UIMainContext::SetPlayerName("Newname");
    proto::S2cLoginRsp repeated = LoginReply();
    // The same token marks this reply as a repetition of the login already handled, not as a new
    // one.
    repeated.ServerToken = UIMainContext::ServerToken;
    Send(repeated);
    // Sent after the repeated reply as a marker: once level 99 shows, the reply before it has been
    // handled, so the name check cannot pass too early.
    proto::S2cLevelUp next;
    next.level = 99;
    Send(next);
    ASSERT_TRUE(WaitUntil([] { return UIMainContext::GetPlayerLevel() == 99; }));
    EXPECT_EQ(UIMainContext::GetPlayerData_Name(), "Newname");
}

TEST_F(PlayerDataMgrTest, TracksTutorialStepsForEachPlayer) {
    GuideMgr& guide = GuideMgr::Inst();
    LogInAs(7);
    EXPECT_EQ(guide.GetCurGuideStep(), GuideStepType::SKILL);
    // Finishing a step that is not the current one leaves the progress where it is.
    guide.Over(GuideStepType::UPEQUUP);
    EXPECT_EQ(guide.GetCurGuideStep(), GuideStepType::SKILL);
    guide.Over(GuideStepType::SKILL);
    EXPECT_EQ(guide.GetCurGuideStep(), GuideStepType::EQUIPGEM);

    LogInAs(8);
    EXPECT_EQ(guide.GetCurGuideStep(), GuideStepType::SKILL);
    // Progress is kept per player: the login of player 8 started at SKILL without erasing the step
    // that player 7 had reached.
    LogInAs(7);
    EXPECT_EQ(guide.GetCurGuideStep(), GuideStepType::EQUIPGEM);
    guide.Over(GuideStepType::EQUIPGEM);
    guide.Over(GuideStepType::SHOP);
    EXPECT_EQ(guide.GetCurGuideStep(), GuideStepType::OVER);
}

TEST_F(PlayerDataMgrTest, ForgetsALostBattleOnlyWhenAnotherPlayerLogsIn) {
    LogInAs(7);
    UIMainContext::bLastBattleLose = true;
    LogInAs(7);
    EXPECT_TRUE(UIMainContext::bLastBattleLose);
    LogInAs(8);
    EXPECT_FALSE(UIMainContext::bLastBattleLose);
}

TEST_F(PlayerDataMgrTest, KeepsRedDotOfRankingOnlyForTheSamePlayer) {
    const auto& ranks = *PlayerDataMgr::GetDataMgr<RankDataMgr>();
    LogInAs(7);
    proto::S2cFetchRankListRsp progress;
    progress.rank_type = 1;
    progress.list.resize(1);  // its reward has not been claimed
    Deliver(progress);
    proto::S2cLoginRsp reconnected = LoginReply();
    reconnected.ReConnect = 1;
    Deliver(reconnected);
    EXPECT_TRUE(ranks.IsVisiableRedPoint());

    // After Clean() nothing of the earlier session may return, even though the same reply still
    // has ReConnect set to 1.
    net.CloseLogicConnect();
    players.Clean();
    Deliver(reconnected);  // as some servers answer when a role has been created
    EXPECT_FALSE(ranks.IsVisiableRedPoint());
}

TEST_F(PlayerDataMgrTest, RequestsNewerMailWhenAWholePageHasExpired) {
    constexpr int kPage = 100;
    ASSERT_TRUE(LogIn());
    // Moves time on so that a del_time of 1 counts as expired.
    AdvanceClock(1);
    proto::S2cViewMailRsp page;
    for (int id = 1; id <= kPage; ++id) {
        proto::MailData& mail = page.mails.emplace_back();
        mail.id = id;
        mail.del_time = 1;
    }
    Deliver(page);
    // Continues after the highest ID of the expired page; otherwise the same hundred mails would
    // come back.
    EXPECT_EQ(Receive<proto::C2sViewMailReq>().last_mail_id, kPage);
}

TEST_F(PlayerDataMgrTest, UpdatesMailOnlyAfterTheServerConfirms) {
    ASSERT_TRUE(LogIn());
    proto::S2cViewMailRsp page;
    // A del_time of 0 does not expire, so the three mails stay listed. Mail 1 has no attachment
    // and can just be read; 2 and 3 have one to claim.
    for (int id = 1; id <= 3; ++id) {
        proto::MailData& mail = page.mails.emplace_back();
        mail.id = id;
        if (id > 1) mail.attachments.resize(1);
    }
    Deliver(page);
    const auto& mails = *PlayerDataMgr::GetDataMgr<MailDataMgr>();
    // Writes the whole list as text, so a change to the wrong mail is noticed too. Mail 2, once
    // claimed, reads "2 taken until 80; ".
    const auto letters = [&] {
        std::string all;
        for (const proto::MailData& it : mails.GetMailDataList())
            all += engine::Format("{0}{1}{2} until {3}; ", it.id, it.read ? " read" : "",
                                  it.is_taken ? " taken" : "", it.del_time);
        return all;
    };
    // Takes the reply by value so that it can be delivered twice, first with `ok` unset and then
    // set. The red dot must still show before each confirmation, as some mail is then still open.
    const auto answer = [&](auto reply, const char* after) {
        const std::string before = letters();
        Deliver(reply);  // refused
        EXPECT_EQ(letters(), before);
        EXPECT_TRUE(mails.IsVisiableRedpoint());
        reply.ok = true;
        Deliver(reply);
        EXPECT_EQ(letters(), after);
    };
    proto::S2cReadMailRsp read;
    read.mail_id = 1;
    read.del_time = 70;
    answer(read, "1 read until 70; 2 until 0; 3 until 0; ");
    proto::S2cFetchMailRsp taken;
    taken.mail_id = 2;
    taken.is_taken = 1;
    taken.del_time = 80;
    answer(taken, "1 read until 70; 2 taken until 80; 3 until 0; ");
    proto::S2cOneKeyFetchMailRsp all;
    proto::MailTakenList& last = all.succ_list.emplace_back();
    last.id = 3;
    last.is_taken = 1;
    last.del_time = 90;
    answer(all, "1 read until 70; 2 taken until 80; 3 taken until 90; ");
    // Claiming mail 2 on its own sent no such request; the first to arrive comes from the claim of
    // several at once.
    EXPECT_EQ(Receive<proto::C2sReadMailReq>().mail_id, 3)
        << "its gift was claimed before it was read";
    EXPECT_FALSE(mails.IsVisiableRedpoint());
}

TEST(GonggaoInfoTest, ParsesAnnouncementsAndRejectsDamagedOnes) {
    // The unknown key "x" is skipped together with its array.
    const auto info = GonggaoInfo::Parse(R"({"biaoti": "News", "neirong": "All new", "x": [1]})");
    ASSERT_TRUE(info);
    EXPECT_EQ(info->biaoti + ": " + info->neirong, "News: All new");
    // A null counts as a missing text and does not spoil the rest, unlike the number in the list
    // below, which rejects the whole announcement.
    EXPECT_EQ(GonggaoInfo::Parse(R"({"biaoti": null, "neirong": "All new"})")->neirong, "All new");
    for (const char* damaged : {"", "{", "[1]", R"({"biaoti": 3})", "<html>"})
        EXPECT_FALSE(GonggaoInfo::Parse(damaged)) << damaged;
}

}  // namespace
