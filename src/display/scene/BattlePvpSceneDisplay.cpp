/*
 * Runs the display of a battle that a server drives, and is the base for live viewing and
 * recordings. The server's result arrives as a message at any time and is stored in
 * m_BattleSettleParam. UpdateBattleFinishUI() waits for the end of the battle, fills in an empty
 * result if none has come, and then starts the end screen once. Derived classes replace the main
 * window and the end screen through virtual methods, while the waiting stays the same for all.
 */
#include "display/scene/BattlePvpSceneDisplay.h"

#include "battle/core/BattleCore.h"
#include "battle/core/export/BattleExport.h"
#include "display/actor/ActorDisplayMgr.h"
#include "display/scene/BattleSettleParam.h"
#include "display/scene/BattleUIHelper.h"
#include "engine_core/Clock.h"
#include "foundation/LogUtils.h"
#include "net/BattleAutoTestDebug.h"
#include "net_messages/BattleHistory.h"
#include "session/BattleDebug.h"
#include "session/LogicCoreBehavior.h"
#include "session/UIBattleContext.h"
#include "texts/Connection.h"
#include "ui_framework/UIManager.h"
#include "ui_framework/UIWindowRegistry.h"
#include "ui_framework/dialogs/UIMessageBox.h"
#include "ui_framework/messages/UIMessager.h"
#include "ui_framework/texts/TextOf.h"

using engine::Clock;
using UI::UIMessager;
using Display = BattlePvpSceneDisplay;
using ResultHandler = UIMessage<proto::S2cBattleResultNotify>::Handler;

void BattlePvpSceneDisplay::OnInit(std::shared_ptr<BattleExport> battle) {
    BattleSceneDisplay::OnInit(std::move(battle));
    UIMessager::AddListener(UILogicMsgIDDef::NetBattleResultNotify,
                            ResultHandler::Of<&Display::OnBattleResultNotify>(this));
}

void BattlePvpSceneDisplay::OnUninit() {
    BattleSceneDisplay::OnUninit();
    // The handler must name the same method and object as in OnInit(), so that the listener added
    // there is the one removed.
    UIMessager::RemoveListener(UILogicMsgIDDef::NetBattleResultNotify,
                               ResultHandler::Of<&Display::OnBattleResultNotify>(this));
}

void BattlePvpSceneDisplay::OnStart() {
    BattleTeamExport* const team = m_BattleExport->GetTeam(BattleCore::GetControlBattleTeamType());
    if (BattleUIHelper* helper = BattleUIHelper::Ins()) helper->OnInit(team);
    BattleSceneDisplay::OnStart();
    // Virtual, so that viewers and recordings open their own main window instead of UIBattleMain.
    OnStartUpUI(team);
}

void BattlePvpSceneDisplay::OnStartUpUI(BattleTeamExport* controlTeam) {
    ShowBattleMain(controlTeam);
}

void BattlePvpSceneDisplay::OnDestoryAllBattleWindow() {
    UIManager::Instance()->DestroyWindow("UIBattleMain");
    BattleSceneDisplay::OnDestoryAllBattleWindow();
}

void BattlePvpSceneDisplay::OnBattleStart() {
    LogUtils::Log("OnBattleStart >>>>>>>>>>>>>>>>>>", true);
}

void BattlePvpSceneDisplay::OnBattleFinished() {
    // Also a virtual call: a derived class closes the main window that it opened itself.
    OnDestoryAllBattleWindow();
    BattleSceneDisplay::OnBattleFinished();
}

/// Warns the player that the team has no commander. Appears again only after it was confirmed.
void BattlePvpSceneDisplay::OnUnControlWarning(BattleTeamType teamType) {
    if (BattleDebug::Ins && BattleDebug::Ins->debugMode) return;
    if (!BattleCore::DecisionDisplay(teamType, false, false)) return;
    // Any open message box blocks the warning, whatever it says, so boxes do not pile up while the
    // warning keeps being raised.
    if (!UIManager::Instance()->GetUIWindow("UIMessageBox"))
        UIMessageBox::Show({.content = TextOf(Texts::TakeCommand)});
}

bool BattlePvpSceneDisplay::IsWatched() const {
    return m_BattleExport->IsAudienceMode() || m_BattleExport->IsReplaysMode();
}

void BattlePvpSceneDisplay::OnChangeControlPlayer(BattleTeamType teamType) {
    // One null check covers two cases: a player in a normal battle, who may not switch, and a team
    // type that the battle does not have.
    BattleTeamExport* team = IsWatched() ? m_BattleExport->GetTeam(teamType) : nullptr;
    if (!team) return;
    BattleCore::ChangeControlBattleTeam(team);
    m_ActorDisplayMgr->OnChangeAudienceViewForPlayer(teamType);
}

void BattlePvpSceneDisplay::SetGamePlayTimeScale(float scale) {
    // Ignored for players who take part, as only watched battles may run at another speed.
    if (IsWatched()) Clock::SetTimeScale(scale);
}

/// True when the client went into the background a moment ago, and may have missed messages.
static bool WasRecentlyPaused() {
    constexpr double kMoment = 5;  // seconds
    const LogicCoreBehavior* root = LogicCoreBehavior::instance;
    // Without a root object the pause time is unknown, and the client is treated as recently
    // paused. A pause 3 seconds ago counts, one 5 seconds ago does not.
    return !root || Clock::RealTime() - root->GetApplicationPauseTime() < kMoment;
}

/// Waits half a second longer for the server's result than the battle takes to end. Recorded
/// battles have no such result.
void BattlePvpSceneDisplay::UpdateBattleFinishUI() {
    // If the wait time is 2 seconds, a networked battle shows its result after 2.5 seconds and a
    // recorded one after 2.
    const float serverDelay = m_BattleExport->IsNetMode() ? 0.5f : 0;
    // The start time is negative until the battle begins to finish. The flag makes sure that the
    // end screen starts only once.
    if (m_BattleFinishingStartTime < 0 || m_bBattleResultVisibled) return;
    if (Clock::RealTime() - m_BattleFinishingStartTime < m_BattleFinishingWaitTime + serverDelay)
        return;
    SetBattleStatistics();
    // Still null here means that no result for this room came in time. That is an error only for a
    // networked battle.
    if (!m_BattleSettleParam->battleResultNotify) {
        if (m_BattleExport->IsNetMode()) {
            LogUtils::LogError(
                "BattlePvpSceneDisplay OnBattleResultNotify TimeOut SetEmptyBattleResultNotify!");
            // The flag is only ever switched on here, so an earlier true is kept. A client that
            // was recently in the background does not set it, as the missing result may be due to
            // the pause.
            UIBattleContext::bHasHoldBackTillEnd |= !WasRecentlyPaused();
        }
        // The code after this can rely on battleResultNotify being set. BattleReplaysSceneDisplay
        // dereferences it without a check.
        SetEmptyBattleResultNotify();
    }
    m_bBattleResultVisibled = true;
    OnStartUpBattleEndUI();
}

void BattlePvpSceneDisplay::OnStartUpBattleEndUI() {
    if (BattleAutoTestDebug::IsDebugMode()) {
        BattleAutoTestInfo::Instance().Init();
        // An automatic test gets a message instead of the result window, so it can go on without
        // anybody closing a window.
        return UIMessager::Broadcast(UILogicMsgIDDef::BATTLE_AUTO_BATTLE_END);
    }
    m_BattleSettleParam->m_bOnlyShowScore = false;
    UIManager::Instance()->ShowWindow("UIBattleResult",
                                      BattleResultParam{m_BattleExport, m_BattleSettleParam});
}

void BattlePvpSceneDisplay::OnBattleResultNotify(const proto::S2cBattleResultNotify& notify) {
    // A result of another room, such as a late one from an earlier battle, must not be shown as
    // the result of this one.
    if (notify.RoomID != UIBattleContext::roomID)
        return LogUtils::LogError(
            "BattlePvpSceneDisplayOnBattleResultNotifyRoomIDnotfind:{0},curRoomID:{1}",
            notify.RoomID, UIBattleContext::roomID);
    // Stores a copy of its own, as the message is only lent for the length of this call. A second
    // result for the same room replaces the first.
    m_BattleSettleParam->battleResultNotify =
        std::make_shared<proto::S2cBattleResultNotify>(notify);
    UIBattleContext::isMsgArrived = true;
}
