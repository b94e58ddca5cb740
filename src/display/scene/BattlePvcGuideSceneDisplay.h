#pragma once

#include "display/scene/BattlePvcSceneDisplay.h"

/// The scripted battle that teaches the game. Its end gives back the settings that the script has
/// changed, and looks at what fell.
class BattlePvcGuideSceneDisplay final : public BattlePvcSceneDisplay {
  public:
    void OnInit(std::shared_ptr<BattleExport> battle) override;
    void OnUninit() override;

    void OnUpdate(float elaspedTime) override;
    void OnBattleResult(BattleRusult result, bool bTimeOver) override;
    void OnBattleFinishing() override;
    void OnBattleFinished() override { BattleSceneDisplay::OnBattleFinished(); }

  private:
    /// What the battle used is given back first; the result comes with the next picture.
    bool IsReadyForResult() override;
    /// The battle is decided by its bases.
    static bool IsKillBaseEndJudget();
    static bool IsWin(BattleRusult result);
    void KillBaseEndJudgetHandle(BattleRusult result, bool bTimeOver);

    void OnCommitNewGuidTask(int taskID);
    /// The server's word on what the player has earned.
    template <class Award>
    void OnGuideAwardRsp(const Award& rsp);
    /// Adds its listeners, or takes them off.
    template <class Change>
    void ForListeners(Change change);
};
