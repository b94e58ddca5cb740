#include <gtest/gtest.h>

#include "WrittenLog.h"
#include "battle/protocol/BattleCreation.h"
#include "battlerun/BattleRun.h"
#include "battlerun/StageRecord.h"
#include "tables/GameDataMgr.h"
#include "tables/battle/BattleTypes.h"

namespace {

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

TEST_F(StageTest, TheNextAsksForPurchases) {
    EXPECT_EQ(Fight({.stage = 3, .gear = 4}, Shopping::Close).result, BattleRusult::EVIL_WIN);
    EXPECT_EQ(Fight({.stage = 3, .gear = 4}, Shopping::Buy).result, BattleRusult::JUSTICE_WIN);
}

TEST_F(StageTest, OneThatDoesNotExistMakesNoBattle) {
    EXPECT_EQ(MakeStageRecord({.stage = 11}), nullptr);
}

}  // namespace
