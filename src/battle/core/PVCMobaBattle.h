#pragma once

#include "battle/core/Battle.h"

/// A stage: waves of monsters against one player, on his device alone. It is not the versus battle
/// with less: it makes its parts in an order of its own, and steps neither gates nor mines.
class PVCMobaBattle : public Battle {
  public:
    PVCMobaBattle(int iSceneID, const MobaPvpConfig* config);

    void OnInit(int iRandSeed) override;
    void DeInit() override;
    void OnFixedUpdate(int delayTime) override;
    void UpdateBattleFinished() override;
    void OnBattleCreateFinished() override;
    void OnReadyLoadBatle() override;
    void OnReadyBattle() override;
    void OnStartBattle() override;
    void RestartBattle() override;

    /// After a death: lost without a wall, won when the last wave is dead.
    void CheckBattleResult();
};
