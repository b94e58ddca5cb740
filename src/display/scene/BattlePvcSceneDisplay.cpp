/*
 * Shows a local battle from its main window to its result. OnBattleResult() sets how long to wait,
 * and UpdateBattleFinishUI() compares that with real time and opens the result window once.
 * Derived classes can hold the window back through IsReadyForResult(). No server result is
 * required, as an empty one is filled in when nothing has been stored.
 */
#include "display/scene/BattlePvcSceneDisplay.h"

#include "battle/core/BattleCore.h"
#include "battle/core/export/BattleExport.h"
#include "display/scene/BattleSettleParam.h"
#include "display/scene/BattleUIHelper.h"
#include "display/scene/GameSpeedManager.h"
#include "engine_core/Clock.h"
#include "net/BattleAutoTestDebug.h"
#include "net_messages/BattleHistory.h"
#include "session/UIBattleContext.h"
#include "ui_framework/UIManager.h"
#include "ui_framework/UIWindowRegistry.h"
#include "ui_framework/messages/Battle.h"

using engine::Clock;

void BattlePvcSceneDisplay::OnInit(std::shared_ptr<BattleExport> battle) {
    BattleSceneDisplay::OnInit(std::move(battle));
    m_bShowBattleResultUI = false;
}

void BattlePvcSceneDisplay::OnStart() {
    BattleTeamExport* const team = m_BattleExport->GetTeam(BattleCore::GetControlBattleTeamType());
    BattleSceneDisplay::OnStart();
    if (BattleUIHelper* helper = BattleUIHelper::Ins()) helper->OnInit(team);
    ShowBattleMain(team);
}

void BattlePvcSceneDisplay::OnDestoryAllBattleWindow() {
    UIManager::Instance()->DestroyWindow("UIBattleMain");
    BattleSceneDisplay::OnDestoryAllBattleWindow();
}

void BattlePvcSceneDisplay::OnBattleResult(BattleRusult result, bool bTimeOver) {
    constexpr float kWinDelay = 1.5f;  // seconds
    // A win stays on screen for 1.5 seconds. With any other result the wait is 0, so the window
    // may open at the first check after the finish time is set.
    m_BattleFinishingWaitTime = result == BattleRusult::JUSTICE_WIN ? kWinDelay : 0;
    // The wall may fall just as the shop opens, and the paused game would then never end.
    GameSpeedManager::Instance().Resume(GameSpeedCtlType::UIBattleShop);
    UIManager::Instance()->DestroyWindow("UIBattleShop");
    // The sea that floods a lost wall covers the monsters, but not their bars.
    if (result != BattleRusult::JUSTICE_WIN) UIManager::Instance()->HideBackCavas();
    // Running out of time matters only for a battle without a winner, so the flag is left alone
    // otherwise.
    if (result == BattleRusult::NO_WIN) m_BattleSettleParam->m_bTimeOver = bTimeOver;
}

/// Shows the result after a delay in real time, as game time may be paused.
void BattlePvcSceneDisplay::UpdateBattleFinishUI() {
    // A negative start time means that the battle is not finishing yet. The flag keeps the window
    // from opening again on later updates.
    if (m_BattleFinishingStartTime < 0 || m_bShowBattleResultUI) return;
    if (Clock::RealTime() - m_BattleFinishingStartTime < m_BattleFinishingWaitTime) return;
    // Must stay before the flag is set: a false answer then leaves everything unchanged, and the
    // next update asks again.
    if (!IsReadyForResult()) return;
    m_bShowBattleResultUI = true;
    SetBattleStatistics();
    // Keeps a result that is already there, such as the rewards that the tutorial stores when the
    // server answers.
    if (!m_BattleSettleParam->battleResultNotify) SetEmptyBattleResultNotify();
    m_BattleSettleParam->m_bOnlyShowScore = false;
    ShowRequiredWindow("UIBattleResult", BattleResultParam{m_BattleExport, m_BattleSettleParam});
}

void BattlePvcTestSceneDisplay::OnStart() {
    BattlePvcSceneDisplay::OnStart();
    UIManager::PostMessage(UIMsgIDDef::ON_PVC_BATTLE_START);
}

void BattlePvcTestSceneDisplay::OnDestoryAllBattleWindow() {
    BattlePvcSceneDisplay::OnDestoryAllBattleWindow();
    // Clears the state of the automatic test once the windows of this battle are gone.
    BattleAutoTestInfo::Instance().Init();
}
