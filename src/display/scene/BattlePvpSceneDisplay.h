#pragma once

#include "display/scene/BattleSceneDisplay.h"
#include "net_messages/BattleHistoryFwd.h"

/// A battle against or alongside other players, driven by a server.
class BattlePvpSceneDisplay : public BattleSceneDisplay {
  public:
    void OnInit(std::shared_ptr<BattleExport> battle) override;
    void OnStart() override;
    void OnUninit() override;
    void OnDestoryAllBattleWindow() override;

    void OnBattleStart() override;
    void OnBattleFinished() override;
    void OnUnControlWarning(BattleTeamType teamType) override;
    /// Viewers of live or recorded battles can switch the player they watch, and the speed.
    void OnChangeControlPlayer(BattleTeamType teamType) override;
    void SetGamePlayTimeScale(float scale) override;

  protected:
    virtual void OnStartUpUI(BattleTeamExport* controlTeam);
    void UpdateBattleFinishUI() override;
    virtual void OnStartUpBattleEndUI();

  private:
    bool IsWatched() const;
    void OnBattleResultNotify(const proto::S2cBattleResultNotify& notify);

    bool m_bBattleResultVisibled = false;
};
