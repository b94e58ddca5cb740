/*
 * Tests how table files become rows in the client's manager and in the battle's own one. The
 * fixture first writes a one-row file for every table in the two lists. A test then overwrites the
 * files it cares about and calls OnInit() only afterwards, since that is when they are read.
 * Lookups through GameDataLuaExport find nothing until a GameDataMgr has loaded its tables.
 */
#include "tables/GameDataMgr.h"

#include <gmock/gmock.h>

#include "AllRecords.h"
#include "LogCapture.h"
#include "codec/TableFiles.h"
#include "tables/GameDataLuaExport.h"

namespace {

using testing::ElementsAre;

/// Uses table files with a single row of zeros.
class GameDataMgrTest : public testing::Test {
  protected:
    GameDataMgrTest() {
#define TABLE(Record) WriteRow(Record##Export::Info);
        BATTLE_TABLES(TABLE)
        CLIENT_TABLES(TABLE)
#undef TABLE
    }

    void WriteRow(const codec::RecordInfo& info) {
        // The file is a 136-byte header followed by one row. Only the row size, at offset 8, is
        // filled in. All other bytes stay zero, so the row's keys are 0.
        std::string file(136 + static_cast<size_t>(info.rowSize), '\0');
        file.replace(8, 4, reinterpret_cast<const char*>(&info.rowSize), 4);
        m_Files.WriteBytes(info.table, file);
    }

    const LogCapture m_Log;
    TableFiles m_Files;
};

TEST_F(GameDataMgrTest, LoadsAllTables) {
    GameDataMgr tables;
    tables.OnInit();
#define TABLE(Record) EXPECT_EQ(tables.GetGameDataList<Record##Export>().size(), 1u) << #Record;
    BATTLE_TABLES(TABLE)
    CLIENT_TABLES(TABLE)
#undef TABLE
    EXPECT_NE(tables.GetGameData<HeroBaseAttrDescExport>(0, 0), nullptr);
    EXPECT_EQ(m_Log.Text(), "");
}

TEST_F(GameDataMgrTest, BattleLoadsItsOwnCopyOfRows) {
    ResSkillDescExport skill;
    skill.m_iSkillID = 1001;
    m_Files.Write<ResSkillDescExport>({skill});
    EXPECT_EQ(GameDataLuaExport::GetGameData_ResSkillDescExport(1001), nullptr);

    GameDataMgr all;
    all.OnInit();
    EXPECT_EQ(GameDataMgr::Instance(), &all);
    EXPECT_EQ(GameCoreDataMgr::Instance(), nullptr) << "no battle runs";
    const ResSkillDescExport* row = all.GetGameData<ResSkillDescExport>(1001);
    ASSERT_NE(row, nullptr);
    EXPECT_EQ(GameDataLuaExport::GetGameData_ResSkillDescExport(1001), row);
    EXPECT_EQ(GameDataLuaExport::GetGameData_HeroBaseAttrDescExport(0), nullptr) << "two keys";

    GameCoreDataMgr battle;
    battle.OnInit();
    battle.OnStart();
    ASSERT_EQ(GameCoreDataMgr::Instance(), &battle);
    // A different address for the same key shows that the battle has a copy of its own. Destroying
    // the battle's tables below must therefore leave `row` in place.
    EXPECT_NE(battle.GetGameData<ResSkillDescExport>(1001), row);
    EXPECT_EQ(battle.GetGameData<ResSystemItemDescExport>(0), nullptr) << "not the battle's";
    battle.OnDestory();
    EXPECT_EQ(GameCoreDataMgr::Instance(), nullptr);
    EXPECT_EQ(all.GetGameData<ResSkillDescExport>(1001), row);
}

TEST_F(GameDataMgrTest, FindsGraphicsProcessorsByLowercaseFamily) {
    std::vector<ResDevicesScoreDescExport> rows(3);
    const char* firms[] = {"Adreno (TM)", "Mali", "adreno"};
    for (int i = 0; i < 3; ++i) {
        rows[i].m_iID = i + 1;
        rows[i].m_szGpuFirm = firms[i];
    }
    m_Files.Write(rows);
    GameDataMgr tables;
    tables.OnInit();

    const auto idsOf = [&](std::string_view name) {
        // Starts with five null entries. The call has to discard them, or the loop below would
        // dereference null.
        std::vector<const ResDevicesScoreDescExport*> found(5);
        tables.GetResDevicesCustomList(name, found);
        std::vector<int> ids;
        for (const auto* row : found) ids.push_back(row->iID());
        return ids;
    };
    EXPECT_THAT(idsOf("adreno"), ElementsAre(1, 3));
    EXPECT_THAT(idsOf("Adreno"), ElementsAre());
}

TEST_F(GameDataMgrTest, KeepsFirstCacheCountOfDuplicateAssetPath) {
    std::vector<ResResourceCacheDescExport> rows(3);
    for (int i = 0; i < 3; ++i) {
        // The counts for the one path are 0, 10 and 20. The entry must hold the 10 of the middle
        // row, neither the 0 before it nor the 20 after it.
        rows[i].m_iID = i;
        rows[i].m_szResPath = "a/b";
        rows[i].m_nResCacheCnt_Andorid = static_cast<int16_t>(10 * i);
    }
    m_Files.Write(rows);
    GameDataMgr tables;
    tables.OnInit();
    EXPECT_EQ(tables.GetResouceCacheDes().Size(), 1);
    EXPECT_EQ(tables.GetResouceCacheDes()["a/b"].m_LoadCnt, 10);
}

}  // namespace
