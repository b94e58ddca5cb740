#include "display/scene/BattleReplaysSceneDisplay.h"

#include "engine_core/Clock.h"
#include "ui_framework/UIManager.h"
#include "ui_framework/UIWindowRegistry.h"

void BattleReplaysSceneDisplay::OnStartUpUI(BattleTeamExport* /*controlTeam*/) {
    UIManager::Instance()->ShowWindow(
        "UIBattleReplaysMain", m_BattleExport, {},
        [](const std::string&) { UIManager::Instance()->DisableWindow("UICommonLoading"); });
}

void BattleReplaysSceneDisplay::OnDestoryAllBattleWindow() {
    UIManager::Instance()->DestroyWindow("UIBattleReplaysMain");
}

void BattleReplaysSceneDisplay::OnUninit() {
    BattlePvpSceneDisplay::OnUninit();
    engine::Clock::SetTimeScale(1);
}
