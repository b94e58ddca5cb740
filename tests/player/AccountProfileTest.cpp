/*
 * Checks the parts of the account that concern profiles: unviewed portraits, looked-up players and
 * the battle history. State is built from delivered messages, and a later login must replace what
 * belonged to the previous player.
 */
#include <gmock/gmock.h>

#include "net/ServedClient.h"
#include "net_messages/Heroes.h"
#include "player/AccountDataMgr.h"
#include "player/PlayerDataMgr.h"
#include "tables/lobby/PlayerLooks.h"

using enum MobaResDBMeta::SystemMutiPlayMode;

namespace {

struct AccountProfileTest : testing::Test, ServedClient {
    AccountDataMgr& account = *PlayerDataMgr::GetDataMgr<AccountDataMgr>();
};

TEST_F(AccountProfileTest, CountsUnviewedPortraits) {
    proto::S2cLoginRsp reply = LoginReply();
    // The login and the notice below each add id 7, and duplicates count: 1 + 1 = 2. Each accepted
    // view then removes one entry.
    reply.Data.Mutable().icons.Mutable().un_views = {7};
    Deliver(reply);
    proto::S2cAddHeadNotify head;
    head.resid = 7;
    Deliver(head);
    EXPECT_EQ(account.GetAvatarAndFrameCtn(), 2);

    proto::S2cViewIconAndEdgeRsp seen;
    seen.res_id = 7;
    Deliver(seen);  // refused
    EXPECT_EQ(account.GetAvatarAndFrameCtn(), 2);
    seen.ok = true;
    Deliver(seen);
    EXPECT_TRUE(account.IsUnViewIconOrEdge(7, true)) << "it was there twice";
    EXPECT_FALSE(account.IsUnViewIconOrEdge(7, false));
    Deliver(seen);
    EXPECT_EQ(account.GetAvatarAndFrameCtn(), 0);
}

TEST_F(AccountProfileTest, RequestsTheSameProfileAtMostOncePerMinute) {
    ASSERT_TRUE(LogIn());
    proto::S2cGetPlayerDataRsp rsp;
    proto::PlayerData& other = rsp.Data.Mutable();
    other.uuid = 5;
    other.rank.resize(2);
    other.rank[0].season_battle_count = 10;
    other.rank[1].season_battle_count = 20;
    other.glory.resize(1);
    other.glory[0].ssn_game_cnt = 3;

    account.ReqGetPlayerData(5);
    EXPECT_EQ(Receive<proto::C2sGetPlayerDataReq>().uuid, 5);
    Deliver(rsp);
    // One second short of a minute, so player 5 is not requested again, while player 6 has a limit
    // of its own.
    AdvanceClock(59);
    account.ReqGetPlayerData(5);
    account.ReqGetPlayerData(6);
    EXPECT_EQ(Receive<proto::C2sGetPlayerDataReq>().uuid, 6) << "no other request before it";

    // All modes together give 10 + 20 from the ranks and 3 from glory. Mode 2 alone reads the
    // second rank entry.
    EXPECT_EQ(account.GetLookHeroBattleTimes(SYTEMVSMUTIPLAYMODE_ALL), 33);
    EXPECT_EQ(account.GetLookHeroBattleTimes(MobaResDBMeta::SystemMutiPlayMode{2}), 20);
    Deliver(LoginReply());
    EXPECT_EQ(account.GetLookHeroBattleTimes(SYTEMVSMUTIPLAYMODE_ALL), 0)
        << "another player has logged in";
}

TEST_F(AccountProfileTest, SortsBattleHistoryByNewestWithoutDuplicates) {
    const auto battle = [](const char* id, int end) {
        proto::BattleHistory history;
        history.battle_unique_id = id;
        history.battle_end_time = end;
        return history;
    };
    proto::S2cSyncBattleHistoryNotify page;
    page.historys = {battle("a", 10), battle("b", 30)};
    Deliver(page);
    // Battle a is already known and keeps its end time 10, so the order is b (30), c (20), a (10).
    // Taking over the 99 would put a first.
    page.historys = {battle("a", 99), battle("c", 20)};
    Deliver(page);
    std::string ids;
    for (const auto& entry : account.BattleHistroyDetailList()) ids += entry.battle_unique_id;
    EXPECT_EQ(ids, "bca");
}

}  // namespace
