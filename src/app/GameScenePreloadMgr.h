#pragma once

#include <string>
#include <vector>

#include "app/BaseScenePreloadCtrl.h"

/// The client's preloads. Each lives as long as the process.
class GameScenePreloadMgr {
  public:
    /// The files that the managers read in OnInit().
    static BaseScenePreloadCtrl& GetGameStartPreloadCtrl();
    /// For the first login scene: windows, sound banks, configuration and all game tables.
    static BaseScenePreloadCtrl& GetLoginPreLoadCtrl();
    static BaseScenePreloadCtrl& GetLobbyPreloadCtrl();
    static BaseScenePreloadCtrl& GetBattlePreloadCtrl();
    /// Paths of the graphs of all skills, and of the effects of buffs, fields, spawns and deaths.
    static std::vector<std::string> GetBattleFlows();
};
