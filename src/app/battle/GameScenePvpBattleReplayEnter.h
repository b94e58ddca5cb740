#pragma once

#include "app/battle/GameSceneBattleEnter.h"

/// A battle between players that was recorded, fought again as it was. Ready for use: nothing in
/// the game leads there yet.
class GameScenePvpBattleReplayEnter : public GameSceneBattleEnter {
  public:
    void Created() override;
    void OnSceneLoadFinished() override;

  protected:
    void OnLoadBattleScene() override;
    std::unique_ptr<BattleSceneDisplay> MakeDisplay() const override;

  private:
    void SetControlBattleTeam() const;
};
