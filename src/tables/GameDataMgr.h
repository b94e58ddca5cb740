#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "base/TMap.h"
#include "tables/GameCoreDataMgr.h"

class ResDevicesScoreDescExport;

/// How many copies of an asset are kept in memory.
struct ResouceCacheDes {
    int m_LoadCnt = 0;
};

/// All game tables, for windows, player data and display. Loaded in the second step of the client's
/// start and kept until its end. Rows never change.
class GameDataMgr : public GameCoreDataMgr {
  public:
    /// Null until OnInit(), which loads all tables.
    static GameDataMgr* Instance() { return m_instance; }

    ~GameDataMgr() override { GameDataMgr::OnDestory(); }

    void OnInit() override;
    void OnDestory() override;

    /// Finds the graphics processors whose name contains `name`, which must be in lower case.
    void GetResDevicesCustomList(std::string_view name,
                                 std::vector<const ResDevicesScoreDescExport*>& customList) const;
    /// By asset path.
    const MOBA::TMap<std::string, ResouceCacheDes>& GetResouceCacheDes() const {
        return m_ResouceCacheDes;
    }

  private:
    void LoadClientGameTables();
    void LoadGameTablestring();

    static inline GameDataMgr* m_instance = nullptr;
    MOBA::TMap<std::string, ResouceCacheDes> m_ResouceCacheDes;
};
