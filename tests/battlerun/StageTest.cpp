#include <gtest/gtest.h>

#include "WrittenLog.h"
#include "battle/core/BattleDisplayUtils.h"
#include "battle/protocol/BattleCreation.h"
#include "battlerun/BattleRun.h"
#include "battlerun/StageRecord.h"
#include "tables/GameDataMgr.h"
#include "tables/battle/BattleTypes.h"

namespace {

/// Says yes to everything, and strange places and numbers.
class StrangeRun : public BattleRun, public ActorDispayEventDispatcher {
  public:
    explicit StrangeRun(const BattleCreateParams& record) : BattleRun(record, Shopping::Buy) {
        BattleDisplayUtils::Register(this, this);
    }

    int ExecuteBattleDispayFlow(const std::string&, const RuntimeFlowParam&) override {
        return ++m_Last;
    }
    int ExecuteDisplayFlow(const RTFlowDisplayCmdInput&) override { return ++m_Last; }
    bool GetLodEffectVisable(LODEffectType, BattleActorExport*, BattleActorExport*) override {
        return true;
    }
    bool IsMapFOWVisiable(const LogicVector3&) override { return true; }
    int GetSpawnPosZ() override { return -12345; }
    engine::Vec3 GetAnchorPos(BattleActorExport*, const std::string&,
                              const engine::Vec3&) override {
        return {7, 3, -5};
    }
    LogicVector3 GetAnchorLogicPos(BattleActorExport*, const std::string&) override {
        return {70000, 30000, -50000};
    }
    int GetActorAnimationAttackAnimIdx(BattleActorExport*) override { return 3; }

  private:
    int m_Last = 0;
};

class StageTest : public testing::Test {
  protected:
    StageTest() { m_Tables.OnInit(); }

    static BattleRun::Result Fight(const StageChoice& choice, Shopping shopping) {
        const auto record = MakeStageRecord(choice);
        BattleRun run(*record, shopping);
        while (run.Step()) {
        }
        return run.Outcome();
    }

    const WrittenLog m_Log;
    GameDataMgr m_Tables;
};

TEST_F(StageTest, TheFirstCanBeWonWithoutTheShop) {
    for (int seed = 1; seed <= 5; ++seed) {
        const auto run = Fight({.stage = 1, .seed = seed}, Shopping::Close);
        EXPECT_EQ(run.result, BattleRusult::JUSTICE_WIN);
        EXPECT_EQ(run.kills, 46);
        EXPECT_EQ(run.gold, 286);  // 92 fell, four waves brought 40 each, and the rest is interest
    }
    EXPECT_EQ(m_Log.Text(), "");
}

/// Whoever never buys wins the first stage only. Whoever buys wins them all, from the sixth on with
/// the gear that a stage expects.
TEST_F(StageTest, AllCanBeWonAsPlanned) {
    constexpr int kRuns = 10, kMost = 7, kFew = 5, kGearCounts = 6;
    const auto wins = [](int stage, int gear, Shopping shopping) {
        int count = 0;
        for (int seed = 1; seed <= kRuns; ++seed)
            count += Fight({stage, seed, gear}, shopping).result == BattleRusult::JUSTICE_WIN;
        return count;
    };
    for (int stage = 2; stage <= 10; ++stage) {
        SCOPED_TRACE(stage);
        const int gear = 2 * (stage - 1);
        EXPECT_EQ(wins(stage, gear, Shopping::Close), 0);
        EXPECT_GE(wins(stage, gear, Shopping::Buy), kMost);
        if (stage >= kGearCounts) {
            EXPECT_LE(wins(stage, 0, Shopping::Buy), kFew);
        }
    }
    EXPECT_EQ(m_Log.Text(), "");
}

TEST_F(StageTest, EndsTheSameWhenFoughtAgainWithAStrangeDisplay) {
    for (const StageChoice choice : {StageChoice{.stage = 1}, {.stage = 10, .gear = 18}}) {
        std::vector<uint64_t> hashes;
        const auto record = MakeStageRecord(choice);
        {
            BattleRun run(*record, Shopping::Buy);
            do hashes.push_back(run.Outcome().hash);
            while (run.Step());
        }
        StrangeRun again(*record);
        for (const uint64_t hash : hashes) {
            ASSERT_EQ(again.Outcome().hash, hash) << "frame " << again.Outcome().frame;
            again.Step();
        }
    }
}

TEST_F(StageTest, OneThatDoesNotExistMakesNoBattle) {
    EXPECT_EQ(MakeStageRecord({.stage = 11}), nullptr);
}

}  // namespace
