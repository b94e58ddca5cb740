#pragma once

#include "display/scene/BattlePvcSceneDisplay.h"

/// The scripted tutorial battle. At its end, it restores the settings that the script has changed,
/// and moves the camera to the lost base.
class BattlePvcGuideSceneDisplay final : public BattlePvcSceneDisplay {
  public:
    void OnInit(std::shared_ptr<BattleExport> battle) override;
    void OnUninit() override;

    void OnUpdate(float elaspedTime) override;
    void OnBattleResult(BattleRusult result, bool bTimeOver) override;
    void OnBattleFinishing() override;
    void OnBattleFinished() override { BattleSceneDisplay::OnBattleFinished(); }

  private:
    /// Releases what the battle used first, and lets the result follow in the next frame.
    bool IsReadyForResult() override;
    /// True when destroying bases decides the battle.
    static bool IsKillBaseEndJudget();
    static bool IsWin(BattleRusult result);
    void KillBaseEndJudgetHandle(BattleRusult result, bool bTimeOver);

    void OnCommitNewGuidTask(int taskID);
    /// Handles the server's answer with the player's reward.
    template <class Award>
    void OnGuideAwardRsp(const Award& rsp);
    /// Adds or removes all listeners.
    template <class Change>
    void ForListeners(Change change);
};
