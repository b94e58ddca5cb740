#pragma once

#include "display/scene/BattlePvpSceneDisplay.h"

/// A recorded battle: the viewer cannot give orders.
class BattleReplaysSceneDisplay : public BattlePvpSceneDisplay {
  public:
    void OnBattleFinished() override;
    void OnUninit() override;
    void OnDestoryAllBattleWindow() override;

  protected:
    void OnStartUpUI(BattleTeamExport* controlTeam) override;
    void OnStartUpBattleEndUI() override;
};
