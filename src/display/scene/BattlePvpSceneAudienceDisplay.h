#pragma once

#include "display/scene/BattlePvpSceneDisplay.h"

/// Somebody else's battle, watched while it is fought: the viewer gives no orders.
class BattlePvpSceneAudienceDisplay : public BattlePvpSceneDisplay {
  public:
    void OnBattleFinished() override;
    void OnDestoryAllBattleWindow() override;

  protected:
    void OnStartUpUI(BattleTeamExport* controlTeam) override;
    void OnStartUpBattleEndUI() override;
};
