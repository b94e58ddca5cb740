/*
 * Checks the battle's random source against a written table and against the plain RandomMgr. One
 * test stores rows, loads them through a table manager and looks constants up by percentage; the
 * other runs two generators from the same seed side by side and follows a static call counter.
 */
#include "battle/core/PRDMgr.h"

#include <gmock/gmock.h>

#include "LogCapture.h"
#include "codec/TableFiles.h"
#include "tables/GameCoreDataMgr.h"
#include "tables/battle/CombatConstants.h"

namespace {

class Tables : public GameCoreDataMgr {
  public:
    Tables() {
        LoadSingleDB<ResPseudoRandomDescExport>();
        OnStart();
    }
};

TEST(PRDMgr, LooksUpTheConstantForEachProbability) {
    TableFiles files;
    std::vector<ResPseudoRandomDescExport> rows(100);  // 37 percent is missing
    for (int i = 0; i < 100; ++i) {
        // Index 36 holds 36 and index 37 holds 38, so the rows reach 100 without a 37.
        rows[i].m_iProbability = i < 37 ? i : i + 1;
        rows[i].m_iParamC = 10 * rows[i].m_iProbability;
    }
    files.Write(rows);
    const Tables tables;
    const LogCapture log;
    MOBA::PRDMgr random;
    random.OnInit(5);

    EXPECT_EQ(random.GetPRD_C(0), 0);
    EXPECT_EQ(random.GetPRD_C(100), 1000);
    EXPECT_EQ(random.GetPRD_C(37), 0);
    EXPECT_EQ(random.GetPRD_C(-1), 0);
    EXPECT_EQ(random.GetPRD_C(101), 0);
    EXPECT_THAT(log.Text(), testing::EndsWith(":ResPseudoRandomDescExportisnull,id:37\n"));
}

TEST(PRDMgr, DrawsLikeRandomMgrAndCountsCalls) {
    MOBA::RandomMgr base;
    base.OnInit(77);
    MOBA::PRDMgr random;
    random.OnInit(77);
    random.RandomInt(5, 5);  // draws nothing
    for (int i = 0; i < 10; ++i) EXPECT_EQ(random.RandomInt(0, 10000), base.RandomInt(0, 10000));
    // The call that draws nothing counts too: 1 + 10 = 11.
    EXPECT_EQ(MOBA::PRDMgr::CurRdCnt, 11);
    random.OnInit(77);
    EXPECT_EQ(MOBA::PRDMgr::CurRdCnt, 0);
}

}  // namespace
