/*
 * Adds the client's tables to those of a battle, builds a map from asset path to cache size out of
 * one of them, and searches the graphics processors. Rows are read through the inherited registry.
 */
#include "tables/GameDataMgr.h"

#include "engine_core/Parse.h"
#include "foundation/LogUtils.h"
#include "tables/AllTables.h"
#include "tables/TableLists.h"

void GameDataMgr::OnInit() {
    LoadGameTables();
    m_instance = this;
    LoadClientGameTables();
    // Last, as it reads ResResourceCacheDescExport, one of the client tables.
    LoadGameTablestring();
}

void GameDataMgr::OnDestory() {
    if (m_instance == this) m_instance = nullptr;
    m_ResouceCacheDes.Clear();
    GameCoreDataMgr::OnDestory();
}

void GameDataMgr::LoadClientGameTables() {
#define TABLE(Record) LoadSingleDB<Record##Export>();
    CLIENT_TABLES(TABLE)
#undef TABLE
}

void GameDataMgr::LoadGameTablestring() {
    for (const ResResourceCacheDescExport* row : GetGameDataList<ResResourceCacheDescExport>()) {
        if (row->iID() <= 0) continue;
        const std::string& path = row->GetResPath();
        // Of two rows with one path, the first counts.
        if (m_ResouceCacheDes.ContainsKey(path))
            LogUtils::LogWarning("ResResourceCacheDeschassamekey:{0}", path);
        else
            m_ResouceCacheDes.Add(path, {row->GetResCacheCnt_Andorid()});
    }
}

void GameDataMgr::GetResDevicesCustomList(
    std::string_view name, std::vector<const ResDevicesScoreDescExport*>& customList) const {
    customList.clear();
    for (const ResDevicesScoreDescExport* row : GetGameDataList<ResDevicesScoreDescExport>()) {
        // Only the row's text is lowered, so a capital in `name` matches nothing; an empty `name`
        // matches every row.
        if (engine::Lowered(row->GetGpuFirm()).find(name) != std::string::npos)
            customList.push_back(row);
    }
}
