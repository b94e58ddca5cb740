#include "display/scene/BattleReplaysSceneDisplay.h"

#include "engine/core/Clock.h"
#include "ui/framework/UIManager.h"
#include "ui/framework/UIWindowRegistry.h"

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
