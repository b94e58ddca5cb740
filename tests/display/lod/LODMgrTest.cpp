/*
 * Checks which effects are shown and when their number reaches its limit at different levels of
 * detail. The fixture writes two small tables to files, loads them through the table manager and
 * then creates the level-of-detail manager. Tests choose a static value in AppSettings before they
 * call OnInit, and the fixture's destructor resets those settings so that later tests start clean.
 */
#include "display/lod/LODMgr.h"

#include <gtest/gtest.h>

#include "codec/TableFiles.h"
#include "display/effects/EffectMgr.h"
#include "session/AppSettings.h"
#include "tables/GameDataMgr.h"
#include "tables/lobby/LevelOfDetail.h"

namespace {

constexpr auto kBuff = LODEffectType::LODEFFECTTYPE_BUFF;
constexpr auto kOwn = LODTargetType::LODTARGETTYPE_SELF;
constexpr auto kEnemy = LODTargetType::LODTARGETTYPE_ENEMY;

class LODMgrTest : public testing::Test {
  protected:
    LODMgrTest() {
        ResLODEffectDescExport shown;
        shown.m_iID = 1;
        shown.m_chEffectType = static_cast<int8_t>(kBuff);
        shown.m_chCastType = static_cast<int8_t>(kEnemy);
        shown.m_chTargetType = static_cast<int8_t>(kOwn);
        shown.m_chMidFlag = 1;
        ResLODEffectDescExport invalid = shown;
        // The copy keeps the flags and both sides of the valid row, so the effect type of 100 is
        // what makes it invalid.
        invalid.m_iID = 2;
        invalid.m_chEffectType = 100;
        files.Write<ResLODEffectDescExport>({shown, invalid});
        ResLODEffectNumDescExport limit;
        limit.m_iIResID = static_cast<int>(kBuff);
        limit.m_iLowParam = 1;
        limit.m_iMidParam = 2;
        files.Write<ResLODEffectNumDescExport>({limit});
        tables.OnInit();
        lod.OnCreate();
    }
    ~LODMgrTest() override { AppSettings::Reset(); }

    TableFiles files;
    GameDataMgr tables;
    LODMgr lod;
};

TEST_F(LODMgrTest, EffectVisibilityFollowsTableAndDetailLevel) {
    AppSettings::gameQuality = GameQualitySettings::MIDDLE_QUALITY;
    lod.OnInit();
    EXPECT_TRUE(lod.GetEffectVisable(kBuff, kEnemy, kOwn));
    // The valid row has an enemy caster and an own target, so the swapped pair finds no row that
    // shows it.
    EXPECT_FALSE(lod.GetEffectVisable(kBuff, kOwn, kEnemy));
    lod.SetLOD(LODType::LODTYPE_LOW);
    // The row sets the middle flag but not a low one, so the same pair is hidden after the change
    // of level.
    EXPECT_FALSE(lod.GetEffectVisable(kBuff, kEnemy, kOwn));
    EXPECT_TRUE(lod.GetEffectVisable(kBuff, nullptr, nullptr));  // without a caster
}

TEST_F(LODMgrTest, EffectLimitDependsOnTheDetailLevel) {
    AppSettings::gameQuality = GameQualitySettings::LOWST_QUALITY;
    lod.OnInit();
    EXPECT_FALSE(lod.IsEffectAliveMax(kBuff));
    // One counted effect already reaches the low limit of 1, but stays below the middle limit of
    // 2.
    EffectMgr::InRefEffect(kBuff);
    EXPECT_TRUE(lod.IsEffectAliveMax(kBuff));
    lod.SetLOD(LODType::LODTYPE_MID);
    EXPECT_FALSE(lod.IsEffectAliveMax(kBuff));
    // The count is static and outlives the fixture, so the reference is given back here.
    EffectMgr::DeRefEffect(kBuff);
}

TEST_F(LODMgrTest, InvalidScreenPeopleSettingHasNoLimits) {
    for (const int level : {-1, 3, 1'000'000}) {
        AppSettings::screenPeople = static_cast<ScreenPeopleSettings>(level);
        lod.OnInit();
        EXPECT_EQ(lod.GetCurrentResLODSetDesc(), nullptr) << level;
    }
}

}  // namespace
