#pragma once

#include "battle/core/Battle.h"

/// A stage: one player against waves of monsters, without a server.
class PVCMobaBattle : public Battle {
  public:
    PVCMobaBattle(int iSceneID, const MobaPvpConfig* config);

    void OnInit(int iRandSeed) override;
    void UpdateBattleFinished() override;
    void RestartBattle() override;
};
