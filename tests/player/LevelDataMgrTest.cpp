/*
 * Checks how stage progress, reward boxes, sweeps and abyss floors follow from what the server
 * sends. The fixture loads the tables, then passes one login reply with a main and an abyss entry
 * to the player managers, and the tests read the outcome through two manager references. Later
 * messages come in through Deliver(), and the client's own requests are read back with Receive().
 */
#include "player/LevelDataMgr.h"

#include <gtest/gtest.h>

#include "TestTables.h"
#include "net/ServedClient.h"
#include "net_messages/Login.h"
#include "player/AbyssDataMgr.h"
#include "player/MatchDataMgr.h"
#include "tables/Ids.h"
#include "tables/battle/BattleTypes.h"
#include "tables/growth/Economy.h"

namespace {

using enum AwardState;
using enum MobaResDBMeta::BattleLevelType;

// Entry i of `taken` belongs to reward box i; by default none of the three has been claimed.
proto::level_info Stage(int32_t id, int32_t stars, std::vector<bool> taken = {0, 0, 0}) {
    proto::level_info stage;
    stage.cur_level_id = id;
    stage.starts_num = stars;
    stage.reward_request_index_flag.assign(taken.begin(), taken.end());
    return stage;
}

struct StagesTest : testing::Test, ServedClient {
    StagesTest() {
        tables.OnInit();
        proto::S2cLoginRsp rsp = LoginReply();
        proto::all_level_info& main = rsp.Data.Mutable().game_level.emplace_back();
        main.stage_type = static_cast<int32_t>(LEVEL_MAIN);
        main.level_info = {Stage(1, 3, {1, 1, 1}), Stage(2, 2, {1, 0, 0}), Stage(3, 0)};
        main.double_award_times = 2;
        proto::all_level_info& abyss = rsp.Data.Mutable().game_level.emplace_back();
        abyss.stage_type = static_cast<int32_t>(LEVEL_ABYSS);
        abyss.unlock_max_level_id = 2;
        players.OnInit(rsp);
        UIMainContext::SetMoney(MobaResDBMeta::MoneyType::MONEYTYPE_PASSCARD_VIGOR, 6);
    }
    std::vector<AwardState> Boxes(int stage) const {
        std::vector<AwardState> states;
        for (const auto& box : stages.GetLevelDataByID(stage)->levelAwardInfo)
            states.push_back(box.awardState);
        return states;
    }
    // As a member, this is built before the constructor body runs, so the lobby tables are in
    // place when tables.OnInit() is called.
    TestTables files{TestTables::OfLobby};
    LevelDataMgr& stages = *PlayerDataMgr::GetDataMgr<LevelDataMgr>();
    AbyssDataMgr& abyss = *PlayerDataMgr::GetDataMgr<AbyssDataMgr>();
};

TEST_F(StagesTest, TracksUnlocksStarsAndRewardBoxes) {
    EXPECT_EQ(stages.GetMaxPassLevelID(), 2);
    EXPECT_EQ(stages.GetMaxUnLockLevelID(), 3);
    // Two stars open the first two boxes; the first was claimed before login, and the third still
    // needs another star.
    EXPECT_EQ(Boxes(2), (std::vector{has_get, can_get, forbit_get}));
    EXPECT_EQ(stages.GetLevelDataByID(1)->levelAwardInfo[1].levelAwardList.size(), 2u);
    EXPECT_EQ(stages.GetLeftLevelDoubleRewardCnt(), 1);

    // The lower star count is ignored, but the flags are replaced: box 0 becomes claimable again,
    // and box 1 stays claimable because two stars still count.
    stages.UpdateLevelInfo(Stage(2, 1), false);
    EXPECT_EQ(stages.GetLevelDataByID(2)->starNum, 2) << "stars are never lost";
    EXPECT_EQ(Boxes(2), (std::vector{can_get, can_get, forbit_get}));
    int target = 0;
    // The stage asked about does not count itself. From stage 3 the search finds stage 2, as the
    // boxes of stage 1 are claimed.
    EXPECT_FALSE(stages.IsCanJumpLevelReward(2, target));
    EXPECT_TRUE(stages.IsCanJumpLevelReward(3, target));
    EXPECT_EQ(target, 2);

    proto::S2cZelvoRequestLevelRewardResp rsp;
    rsp.reward_level_id = 2;
    // Index 7 is past the last box and must be skipped without stopping the valid indexes 0 and 1.
    rsp.reward_index = {0, 1, 7};
    Deliver(rsp);  // refused
    EXPECT_EQ(Boxes(2), (std::vector{can_get, can_get, forbit_get}));
    rsp.ok = true;
    Deliver(rsp);
    EXPECT_EQ(Boxes(2), (std::vector{has_get, has_get, forbit_get}));
}

TEST_F(StagesTest, SweepNeedsOilAndRemainingTries) {
    auto code = LevelMopUpCode::OK;
    EXPECT_TRUE(stages.IsCanLevelMopUp(false, code));
    UIMainContext::SetMoney(MobaResDBMeta::MoneyType::MONEYTYPE_PASSCARD_VIGOR, 5);
    EXPECT_FALSE(stages.IsCanLevelMopUp(false, code));
    EXPECT_EQ(code, LevelMopUpCode::NOVIGER);
    proto::S2cSyncQuickPassTimes used;
    used.quick_pass_times.emplace_back().stage_type = static_cast<int32_t>(LEVEL_MAIN);
    used.quick_pass_times[0].times = 5;
    Deliver(used);
    // Vigor is still short at 5, so this also fixes the order of the checks: used-up tries are
    // reported first.
    EXPECT_FALSE(stages.IsCanLevelMopUp(false, code));
    EXPECT_EQ(code, LevelMopUpCode::NOMOPUPCNT);
    Deliver(proto::S2cSyncQuickPassTimes());  // a new day
    EXPECT_FALSE(stages.IsCanLevelMopUp(false, code));
    EXPECT_EQ(code, LevelMopUpCode::NOVIGER);
}

/// Some servers answer a sweep only when they refuse it.
TEST_F(StagesTest, NextSweepWaitsForTheServerToCountTheLastOne) {
    ASSERT_TRUE(LogIn());
    stages.OnC2sStateQuickPassReq(false, 1, LEVEL_MAIN);
    stages.OnC2sStateQuickPassReq(false, 2, LEVEL_MAIN);  // still pending
    Deliver(proto::S2cSyncQuickPassTimes());
    stages.OnC2sStateQuickPassReq(false, 3, LEVEL_MAIN);
    // The request for 2 was dropped, not queued, so 3 follows 1.
    EXPECT_EQ(Receive<proto::C2sStageQuickPassReq>().times, 1);
    EXPECT_EQ(Receive<proto::C2sStageQuickPassReq>().times, 3);
}

TEST_F(StagesTest, AbyssFloorsUnlockOneByOne) {
    const std::vector<int> floors = abyss.GetAllFloorIDs();
    EXPECT_GT(floors.front(), floors.back()) << "the deepest first";
    EXPECT_EQ(abyss.GetAbyssState(1), AbyssState::MOUUP);
    EXPECT_EQ(abyss.GetAbyssState(2), AbyssState::CHALLENGE);
    EXPECT_EQ(abyss.GetAbyssState(3), AbyssState::LOCK);
    // The value 99 is expected to be cut to the deepest floor, which also turns floor 1 from MOUUP
    // to PASS.
    abyss.UpdateCurChallengeFloor(99);
    EXPECT_EQ(abyss.GetChallengeFloorID(), floors.front());
    EXPECT_EQ(abyss.GetAbyssState(1), AbyssState::PASS);
}

}  // namespace
