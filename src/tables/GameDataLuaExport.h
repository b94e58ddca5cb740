#pragma once

// Ready for use: nothing in the game needs it yet.

#include "tables/GameDataMgr.h"
#include "tables/RecordsFwd.h"
#include "tables/TableLists.h"

class ResCDKExchangeDescExport;  // in tables/growth/GiftBags.h; never loaded

/// Gives scripts access to the tables with a single key, by functions that take only a number:
///
///     GameDataLuaExport::GetGameData_ResSkillDescExport(1001)
///
/// Returns null before the tables are loaded, and for tables that are not loaded or have more keys.
class GameDataLuaExport {
  public:
#define TABLE(Record)                                                       \
    static const Record##Export* GetGameData_##Record##Export(int iResID) { \
        return Find<Record##Export>(iResID);                                \
    }
    BATTLE_TABLES(TABLE)
    CLIENT_TABLES(TABLE)
    UNLOADED_TABLES(TABLE)
    TABLE(ResCDKExchangeDesc)
#undef TABLE

  private:
    template <class T>
    static const T* Find(int iResID) {
        const GameDataMgr* tables = GameDataMgr::Instance();
        return tables ? tables->GetGameData<T>(iResID) : nullptr;
    }
};
