#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "base/TMap.h"
#include "tables/GameCoreDataMgr.h"

class ResDevicesScoreDescExport;

/// How many copies of an asset stay in memory.
struct ResouceCacheDes {
    int m_LoadCnt = 0;
};

/// All tables, from the second step of the client's start to its end: windows, player data and
/// display ask here. Rows are read once and never change.
class GameDataMgr : public GameCoreDataMgr {
  public:
    /// Null until OnInit(), after which nobody waits for a table.
    static GameDataMgr* Instance() { return m_instance; }

    ~GameDataMgr() override { GameDataMgr::OnDestory(); }

    void OnInit() override;
    void OnDestory() override;

    /// The graphics processors of a family, whose name is given in lower case.
    void GetResDevicesCustomList(std::string_view name,
                                 std::vector<const ResDevicesScoreDescExport*>& customList) const;
    /// By the path of the asset.
    const MOBA::TMap<std::string, ResouceCacheDes>& GetResouceCacheDes() const {
        return m_ResouceCacheDes;
    }

  private:
    void LoadClientGameTables();
    void LoadGameTablestring();

    static inline GameDataMgr* m_instance = nullptr;
    MOBA::TMap<std::string, ResouceCacheDes> m_ResouceCacheDes;
};
