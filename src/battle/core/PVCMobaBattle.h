#pragma once

#include "battle/core/Battle.h"

/// A stage: waves of monsters against one player, on his device alone.
class PVCMobaBattle : public Battle {
  public:
    PVCMobaBattle(int iSceneID, const MobaPvpConfig* config);

    void OnInit(int iRandSeed) override;
    void UpdateBattleFinished() override;
    void RestartBattle() override;
};
