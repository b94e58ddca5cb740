#pragma once

#include "app/battle/GameSceneBattleEnter.h"

class BattleNetImport;

/// A battle against or beside other players. The battle server's record makes it, and the server's
/// frames drive it.
class GameScenePvpBattleEnter : public GameSceneBattleEnter {
  public:
    GameScenePvpBattleEnter();
    ~GameScenePvpBattleEnter() override;

    void Created() override;
    void OnSceneLoadFinished() override;
    void Destroyed() override;

  protected:
    void OnLoadBattleScene() override;
    std::unique_ptr<BattleSceneDisplay> MakeDisplay() const override;

  private:
    bool CreateBattle();
    void SetControlBattleTeam();
    void OnReStartFinishedNotify();
    void OnReConnectGameEnd();
    void OnReConnectError();

    std::unique_ptr<BattleNetImport> m_BattleNetImport;
    bool m_bHasBattleReStart = false;  // it runs already
    bool m_bLoadingError = false;
};
