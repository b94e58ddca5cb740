/*
 * Plays a recorded battle with its own main window, on top of the networked battle display. The
 * end of the battle follows the base class, with the stored rank score put into the result just
 * before the window opens. The viewer can change the speed, so normal speed is restored on the way
 * out.
 */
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
    // Skips the version in BattlePvpSceneDisplay, which would close UIBattleMain, a window that a
    // recording does not open.
    BattleSceneDisplay::OnDestoryAllBattleWindow();
}

/// Also restores the settings that the viewer changed.
void BattleReplaysSceneDisplay::OnBattleFinished() {
    BattlePvpSceneDisplay::OnBattleFinished();
    engine::Clock::SetTimeScale(1);
    AppSettings::LoadSettings();
}

void BattleReplaysSceneDisplay::OnUninit() {
    BattlePvpSceneDisplay::OnUninit();
    // Repeated here for a recording that is closed before OnBattleFinished() runs, as the time
    // scale outlives this object.
    engine::Clock::SetTimeScale(1);
}

/// Shows the score that was set when the recording was opened, once.
void BattleReplaysSceneDisplay::OnStartUpBattleEndUI() {
    // UpdateBattleFinishUI() has filled in at least an empty result by now, so the pointer is set.
    // The exchange leaves 0 behind, so that the next recording does not show this score.
    m_BattleSettleParam->battleResultNotify->award_rank_score =
        std::exchange(UIBattleContext::awardRankScore, 0);
    BattlePvpSceneDisplay::OnStartUpBattleEndUI();
}
