/*
 * Loads and releases the battle's tables.
 */
#include "tables/GameCoreDataMgr.h"

#include "tables/AllTables.h"
#include "tables/TableLists.h"

void GameCoreDataMgr::LoadGameTables() {
#define TABLE(Record) LoadSingleDB<Record##Export>();
    BATTLE_TABLES(TABLE)
#undef TABLE
}

void GameCoreDataMgr::OnDestory() {
    UnInitGameTables();
    OnEnd();
}

void GameCoreDataMgr::OnEnd() {
    // GameDataMgr also gets here, and its end must leave a battle's instance in place.
    if (m_sInstance == this) m_sInstance = nullptr;
}
