#include "display/scene/BattlePvpSceneAudienceDisplay.h"

#include "battle/core/export/BattleExport.h"
#include "battle/protocol/Connection.h"
#include "engine_core/Clock.h"
#include "foundation/LogUtils.h"
#include "net/NetMgr.h"
#include "net/NetSendMsgHandler.h"
#include "session/AppSettings.h"
#include "session/GameSceneCtrl.h"
#include "ui_framework/UIManager.h"
#include "ui_framework/UIWindowRegistry.h"

using BattleProtocol::LoginWatchType;

void BattlePvpSceneAudienceDisplay::OnStartUpUI(BattleTeamExport* /*controlTeam*/) {
    UIManager::Instance()->ShowWindow(
        "UIBattleAudienceMain", m_BattleExport, {},
        [](const std::string&) { UIManager::Instance()->DisableWindow("UICommonLoading"); });
}

void BattlePvpSceneAudienceDisplay::OnDestoryAllBattleWindow() {
    UIManager::Instance()->DestroyWindow("UIBattleAudienceMain");
    BattleSceneDisplay::OnDestoryAllBattleWindow();
}

/// Viewers with a delay tell the server when they have finished, as it waits for them. Also
/// restores the settings that the viewer changed.
void BattlePvpSceneAudienceDisplay::OnBattleFinished() {
    BattlePvpSceneDisplay::OnBattleFinished();
    const auto type = static_cast<LoginWatchType>(m_BattleExport->GetLoginWatchType());
    if (type == LoginWatchType::EN_LOGINREWATCHTYPE_START_OVER ||
        type == LoginWatchType::EN_LOGINREWATCHTYPE_THREEMIN) {
        engine::Clock::SetTimeScale(1);
        LogUtils::Log(">>AudienceFinishedtype:{0}", type);
        NetMgr::Instance()->GetSendMsgHandler()->OnSendQuitWatch();
    }
    AppSettings::LoadSettings();
}

/// Shows no result to a viewer who has left.
void BattlePvpSceneAudienceDisplay::OnStartUpBattleEndUI() {
    if (!m_BattleExport->GetAudienceLeaveFlag())
        return BattlePvpSceneDisplay::OnStartUpBattleEndUI();
    GameSceneCtrl::Instance()->ChangeScene(SceneType::LOBBY, "lobby");
}
