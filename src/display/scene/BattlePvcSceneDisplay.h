#pragma once

#include "display/scene/BattleSceneDisplay.h"

/// A stage that runs on this device only.
class BattlePvcSceneDisplay : public BattleSceneDisplay {
  public:
    void OnInit(std::shared_ptr<BattleExport> battle) override;
    void OnStart() override;
    void OnDestoryAllBattleWindow() override;

    void OnBattleResult(BattleRusult result, bool bTimeOver) override;
    void OnBattleFinished() override { OnDestoryAllBattleWindow(); }

  protected:
    /// Called before the result is shown, until it returns true.
    virtual bool IsReadyForResult() { return true; }

  private:
    void UpdateBattleFinishUI() override;

    bool m_bShowBattleResultUI = false;
};

/// A battle that a developer starts.
class BattlePvcTestSceneDisplay final : public BattlePvcSceneDisplay {
  public:
    void OnStart() override;
    void OnDestoryAllBattleWindow() override;
};
