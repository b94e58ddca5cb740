#pragma once

#include "battle/core/Battle.h"

/// A stage: waves of monsters against one player, on his device alone.
class PVCMobaBattle : public Battle {
  public:
    PVCMobaBattle(int iSceneID, const MobaPvpConfig* config);

    void OnInit(int iRandSeed) override;
    void UpdateBattleFinished() override;
    void RestartBattle() override;

    /// After a death: lost without a wall, won when the last wave is dead.
    void CheckBattleResult();

  private:
    bool IsLastWaveDead() const;
};
