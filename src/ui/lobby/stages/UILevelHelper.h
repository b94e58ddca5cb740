#pragma once

#include <vector>

#include "player/LevelDataMgr.h"
#include "ui_framework/dialogs/UICommonAwardTipsParam.h"

/// What the windows about stages share.
class UILevelHelper {
  public:
    /// What winning a stage can bring.
    static std::vector<UICommonAwardTipsData> GetLevelAwardData(int levelId);
    /// What winning a floor of the abyss brings.
    static std::vector<UICommonAwardTipsData> GetFloorAwardData(int floor);
    static std::vector<UICommonAwardTipsData> ToAwards(const std::vector<LevelAward>& awards);
    /// Sets out to it, or says why not.
    static void StartLevel(const LevelDataInfo& level);
};
