/*
 * Shows the state of a running battle to someone who does not play it. Frame reads the clock, the
 * wave and the wall from the current battle each time and keeps no copy. The two screens share all
 * of this and differ in leaving: a replay changes the scene itself, while a live spectator only
 * sets a flag on the battle.
 */
#include "ui/battle/UIBattleReplaysMain.h"

#include "battle/core/export/BattleActorExport.h"
#include "battle/core/export/BattleExport.h"
#include "battle/core/export/BattleSpawnExport.h"
#include "battle/core/export/BattleTeamExport.h"
#include "foundation/Text.h"
#include "session/GameSceneCtrl.h"
#include "ui_framework/UIBinder.h"
#include "ui_framework/messages/Battle.h"

void UIBattleReplaysMain::Bind(UIBinder& ui) {
    ui(m_TxtWaves, "BattleWatched/Top/m_TxtWaves");
    ui(m_TxtTimeCounter, "BattleWatched/Top/m_TxtTimeCounter");
    ui(m_SliderWall, "BattleWatched/Top/m_SliderWall");
    // The handler is virtual, so this one binding also reaches the override in
    // UIBattleAudienceMain.
    ui(m_BtnLeave, "BattleWatched/m_BtnLeave", &UIBattleReplaysMain::OnClickBtnLeave);
}

void UIBattleReplaysMain::Frame() {
    constexpr int kMinute = 60000, kSecond = 1000;
    const BattleExport* battle = BattleExport::GetInstance();
    if (!battle) return;
    const int time = battle->GetBattleAccuTime();
    // The time is in milliseconds: 125000 gives 2 minutes and 5 seconds, shown as 02:05.
    m_TxtTimeCounter->SetText(Format("{0:D2}:{1:D2}", time / kMinute, time % kMinute / kSecond));
    // The level counts from 0, hence the + 1. The cap keeps the display at 10/10 when the level
    // itself reaches 10 of 10.
    if (const BattleSpawnExport* waves = battle->GetBattleSpawnExport())
        m_TxtWaves->SetText(Format("{0}/{1}", std::min(waves->GetLevel() + 1, waves->GetMaxLevel()),
                                   waves->GetMaxLevel()));
    const BattleTeamExport* team = battle->GetControlBattleTeam();
    const BattleActorExport* wall = team ? team->GetLegionAliveBase() : nullptr;
    // A fallen wall gives null and empties the bar; the check on the maximum also prevents a
    // division by zero.
    const bool hasWall = wall && wall->GetHPMax() > 0;
    m_SliderWall->SetValue(
        hasWall ? static_cast<float>(wall->GetHP()) / static_cast<float>(wall->GetHPMax()) : 0);
}

void UIBattleReplaysMain::OnClickBtnLeave() {
    GameSceneCtrl::Instance()->ChangeScene(SceneType::LOBBY, "lobby");
}

/// The server can also remove the spectator.
void UIBattleAudienceMain::Created() {
    RegisterMessage(UIMsgIDDef::Net_S2cAudienceLeaveRoom, [this] { OnClickBtnLeave(); });
}

/// Ends the battle for the spectator; its display then returns to the lobby.
void UIBattleAudienceMain::OnClickBtnLeave() {
    if (BattleExport* battle = BattleExport::GetInstance()) battle->SetAudienceLeaveFlag(true);
}
