#pragma once

#include "display/scene/BattlePvpSceneDisplay.h"

/// Another player's battle, watched live: the viewer cannot give orders.
class BattlePvpSceneAudienceDisplay : public BattlePvpSceneDisplay {
  public:
    void OnBattleFinished() override;
    void OnDestoryAllBattleWindow() override;

  protected:
    void OnStartUpUI(BattleTeamExport* controlTeam) override;
    void OnStartUpBattleEndUI() override;
};
