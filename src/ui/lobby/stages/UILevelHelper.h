#pragma once

#include <vector>

#include "player/LevelDataMgr.h"
#include "ui_framework/dialogs/UICommonAwardTipsParam.h"

/// Helpers for the windows about stages.
class UILevelHelper {
  public:
    /// The possible rewards of a stage.
    static std::vector<UICommonAwardTipsData> GetLevelAwardData(int levelId);
    /// The rewards of a floor of the abyss.
    static std::vector<UICommonAwardTipsData> GetFloorAwardData(int floor);
    static std::vector<UICommonAwardTipsData> ToAwards(const std::vector<LevelAward>& awards);
    /// Starts a stage, or tells the player why it is not possible.
    static void StartLevel(const LevelDataInfo& level);
};
