/*
 * Runs the end of the tutorial battle and feeds its rewards into the result. When the battle ends,
 * the changed settings are put back and a wait is chosen. The PvC base class counts that wait
 * down, then asks IsReadyForResult() until the cleanup is done. Meanwhile, answers from the server
 * arrive as UI messages and write into m_BattleSettleParam, which the result window receives
 * later. The templates are defined here because only this file instantiates them.
 */
#include "display/scene/BattlePvcGuideSceneDisplay.h"

#include "battle/core/BattleCore.h"
#include "battle/core/export/BattleExport.h"
#include "display/scene/BattleSettleParam.h"
#include "display/scene/BattleUIHelper.h"
#include "engine/device/Input.h"
#include "foundation/LogUtils.h"
#include "net_messages/BattleHistory.h"
#include "net_messages/Tasks.h"
#include "session/AppSettings.h"
#include "session/UIBattleContext.h"
#include "session/UIUserConfig.h"
#include "tables/GameCoreDataMgr.h"
#include "tables/battle/Stages.h"
#include "ui_framework/UIManager.h"
#include "ui_framework/messages/UIMessager.h"

using UI::UIMessager;

template <class Change>
void BattlePvcGuideSceneDisplay::ForListeners(Change change) {
    using Self = BattlePvcGuideSceneDisplay;
    // The lambda deduces Award from the type of the message, so each message is paired with the
    // OnGuideAwardRsp() made for its own answer type.
    const auto award = [&]<class Award>(UIMessage<Award> message) {
        change(message,
               UIMessage<Award>::Handler::template Of<&Self::OnGuideAwardRsp<Award>>(this));
    };
    change(UILogicMsgIDDef::NetS2cCommitQuestRsp,
           UIMessage<int32_t>::Handler::Of<&Self::OnCommitNewGuidTask>(this));
    award(UILogicMsgIDDef::NetS2cMiddleGuideAwardRsp);
    award(UILogicMsgIDDef::NetS2cBasicFightGuideAwardRsp);
    award(UILogicMsgIDDef::NetS2cRankGuideAwardRsp);
}

void BattlePvcGuideSceneDisplay::OnInit(std::shared_ptr<BattleExport> battle) {
    BattlePvcSceneDisplay::OnInit(std::move(battle));
    m_bInitPlayerSetttingFinish = false;
    // Adding and removing both go through ForListeners(), so a message that is added to that list
    // is also removed in OnUninit(), before this object can go away.
    ForListeners([](auto message, auto handler) { UIMessager::AddListener(message, handler); });
}

void BattlePvcGuideSceneDisplay::OnUninit() {
    BattlePvcSceneDisplay::OnUninit();
    ForListeners([](auto message, auto handler) { UIMessager::RemoveListener(message, handler); });
}

void BattlePvcGuideSceneDisplay::OnUpdate(float elaspedTime) {
    BattlePvcSceneDisplay::OnUpdate(elaspedTime);
    // Hidden key that skips the tutorial.
    if (engine::Input::Released(engine::KeyCode::J))
        m_BattleExport->OnBattleResult(BattleRusult::JUSTICE_WIN);
}

// --- the end ---

bool BattlePvcGuideSceneDisplay::IsKillBaseEndJudget() {
    // A scene without a table row counts as not decided by bases, which gives the short delay and
    // no camera move.
    const auto* scene = BattleRowOf<ResMobaSceneDescExport>(UIBattleContext::sceneID);
    return scene && static_cast<BattleEndJudgeType>(scene->GetBattleEndJudgeType()) ==
                        BattleEndJudgeType::BATTLEENDJUDGETYPE_KILLALLBASE;
}

bool BattlePvcGuideSceneDisplay::IsWin(BattleRusult result) {
    // The result names the winning side, not the player's, so it must be compared with the
    // player's own legion. NO_WIN matches neither case and is not a win.
    const LegionType ownLegion = BattleCore::GetSrcControlLegionType();
    return (result == BattleRusult::EVIL_WIN && ownLegion == LegionType::LEGION_EVIL) ||
           (result == BattleRusult::JUSTICE_WIN && ownLegion == LegionType::LEGION_JUSTICE);
}

void BattlePvcGuideSceneDisplay::OnBattleResult(BattleRusult result, bool bTimeOver) {
    constexpr float kWinDelay = 6, kDefaultDelay = 0.5f;  // seconds
    LogUtils::LogError(">>>>>>>>>>>>>>>>>>>>>>>>>>>>>>>>>>>>>>>>>> 清理新手节点");
    UIManager::Instance()->GetUserConfig()->SaveConfig();
    AppSettings::RecoveryUserConfig();
    AppSettings::ClearGuideSingleSelectActorMode();
    AppSettings::ClearGuideLRBattleUISideTypeSetting();
    AppSettings::ClearGuideBottomLRBattleUISideTypeSetting();
    // Replaces the delay of the base class, whose OnBattleResult() is not called. A win in a
    // battle decided by bases waits 6 seconds, which leaves 1.5 seconds after the camera delay of
    // 4.5. Any other end waits 0.5 seconds.
    m_BattleFinishingWaitTime = IsKillBaseEndJudget() && IsWin(result) ? kWinDelay : kDefaultDelay;
    KillBaseEndJudgetHandle(result, bTimeOver);
    HideGround();
}

void BattlePvcGuideSceneDisplay::KillBaseEndJudgetHandle(BattleRusult result, bool bTimeOver) {
    constexpr float kCameraDelay = 4.5f;  // seconds
    // OnBattleResult() calls this for every kind of end, so the check has to be made here.
    if (!IsKillBaseEndJudget()) return;
    ShowLostBase(FindLostBases(result).fallen, bTimeOver);
    ShowSurrender();
    if (BattleUIHelper* helper = BattleUIHelper::Ins()) helper->PlayDlayMoveCamera(kCameraDelay);
}

void BattlePvcGuideSceneDisplay::OnBattleFinishing() {
    BattlePvcSceneDisplay::OnBattleFinishing();
    if (!UIBattleContext::IsGuideBattlePVE()) return;
    // The flags must be set before the broadcast, as it hands the same settle parameters to the
    // listeners.
    m_BattleSettleParam->m_bNewGuide = m_BattleSettleParam->m_bWeakGuide = true;
    UIMessager::Broadcast(UILogicMsgIDDef::LOGIC_GAME_STATE, *m_BattleSettleParam);
}

bool BattlePvcGuideSceneDisplay::IsReadyForResult() {
    // Until m_GCFinish is set, each call cleans up and returns false, so UpdateBattleFinishUI()
    // asks again on its next run. OnBattleFinished() skips the PvC version here, which would close
    // the windows, so they are closed explicitly after it.
    if (m_GCFinish) return true;
    OnBattleFinished();
    OnDestoryAllBattleWindow();
    return false;
}

// --- reward ---

void BattlePvcGuideSceneDisplay::OnCommitNewGuidTask(int taskID) {
    constexpr int kLastTask = 101;
    // Only the last task prepares a result. Answers for other tasks are ignored.
    if (taskID == kLastTask) SetEmptyBattleResultNotify();
}

template <class Award>
void BattlePvcGuideSceneDisplay::OnGuideAwardRsp(const Award& rsp) {
    // Comes first, as the next line dereferences battleResultNotify. UpdateBattleFinishUI() makes
    // an empty result only when there is none, so the values stored here survive until the window
    // opens.
    SetEmptyBattleResultNotify();
    proto::S2cBattleResultNotify& notify = *m_BattleSettleParam->battleResultNotify;
    notify.award_exp = rsp.award_exp;
    notify.award_gold = rsp.award_gold;
    notify.surrender_flag = surrender_flag;
}
