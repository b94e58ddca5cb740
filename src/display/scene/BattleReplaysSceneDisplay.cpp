#include "display/scene/BattleReplaysSceneDisplay.h"

#include "display/scene/BattleSettleParam.h"
#include "engine_core/Clock.h"
#include "net_messages/BattleHistory.h"
#include "session/AppSettings.h"
#include "session/UIBattleContext.h"
#include "ui_framework/UIManager.h"
#include "ui_framework/UIWindowRegistry.h"

void BattleReplaysSceneDisplay::OnStartUpUI(BattleTeamExport* /*controlTeam*/) {
    UIManager::Instance()->ShowWindow(
        "UIBattleReplaysMain", m_BattleExport, {},
        [](const std::string&) { UIManager::Instance()->DisableWindow("UICommonLoading"); });
}

void BattleReplaysSceneDisplay::OnDestoryAllBattleWindow() {
    UIManager::Instance()->DestroyWindow("UIBattleReplaysMain");
    BattleSceneDisplay::OnDestoryAllBattleWindow();
}

/// What a viewer has set for himself ends with the battle.
void BattleReplaysSceneDisplay::OnBattleFinished() {
    BattlePvpSceneDisplay::OnBattleFinished();
    engine::Clock::SetTimeScale(1);
    AppSettings::LoadSettings();
}

void BattleReplaysSceneDisplay::OnUninit() {
    BattlePvpSceneDisplay::OnUninit();
    engine::Clock::SetTimeScale(1);
}

/// Whoever opens a recording may say what its battle was worth, for this one time.
void BattleReplaysSceneDisplay::OnStartUpBattleEndUI() {
    m_BattleSettleParam->battleResultNotify->award_rank_score =
        std::exchange(UIBattleContext::awardRankScore, 0);
    BattlePvpSceneDisplay::OnStartUpBattleEndUI();
}
