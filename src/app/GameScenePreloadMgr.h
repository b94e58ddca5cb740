#pragma once

#include <string>
#include <vector>

#include "app/BaseScenePreloadCtrl.h"

/// The preloads of the client, each for one purpose and as long as the process.
class GameScenePreloadMgr {
  public:
    /// What the managers read when they are initialised.
    static BaseScenePreloadCtrl& GetGameStartPreloadCtrl();
    /// Windows, sound banks, configuration and all game tables: for the first login scene.
    static BaseScenePreloadCtrl& GetLoginPreLoadCtrl();
    static BaseScenePreloadCtrl& GetLobbyPreloadCtrl();
    static BaseScenePreloadCtrl& GetBattlePreloadCtrl();
    /// The graphs of all skills, and of what buffs, fields, births and deaths show.
    static std::vector<std::string> GetBattleFlows();
};
