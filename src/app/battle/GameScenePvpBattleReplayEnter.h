#pragma once

#include "app/battle/GameSceneBattleEnter.h"

/// Replays a recorded battle between players. Nothing in the game opens it yet.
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
