/*
 * Queues pop-ups and shows them one after another while the player is in the lobby. Enqueue
 * filters and merges requests; Update waits for the lobby and for the time set by Delay, and
 * ShowNext takes the front entry once the previous window is no longer visible. The queue belongs
 * to one player, and both Enqueue and Update empty it when the key of the current player has
 * changed.
 */
#include "ui_framework/dialogs/UITipsQueueMgr.h"

#include <any>
#include <utility>

#include "engine_core/Clock.h"
#include "engine_core/Format.h"
#include "session/GameSceneCtrl.h"
#include "session/UIMainContext.h"
#include "session/UIServersListConfig.h"
#include "ui_framework/UIManager.h"

using engine::Clock;

namespace {

// Selects the one member of TipsParam that the type uses. TIPS_1ST has none, so its window gets an
// empty parameter.
std::any ParamOf(const TipsParam& tips) {
    switch (tips.tipsType) {
        case TipsType::TIPS_AWARD:
            return tips.awardParam;
        case TipsType::TIPS_UNLOCK:
            return tips.unLockSystemParam;
        case TipsType::TIPS_PLAYERUP:
            return tips.levelUpParam;
        case TipsType::TIPS_1ST:
            break;
    }
    return {};
}

std::string PlayerKey() {
    const auto& server = UIMainContext::serverNodeInfo;
    return engine::Format("{0}@{1}.{2}", UIMainContext::AccountID, server ? server->ZoneID : 0,
                          server ? server->ServersID : 0);
}

bool IsInLobby() {
    const auto scenes = GameSceneCtrl::Instance();
    return scenes && scenes->GetCurrentScene() == SceneType::LOBBY && !scenes->IsLoadingScene();
}

}  // namespace

void UITipsQueueMgr::Enqueue(TipsParam tipsParam) {
    DropPopUpsOfOtherPlayers();
    if (IsCanEnqueue(tipsParam)) m_TipsParamList.push_back(std::move(tipsParam));
}

void UITipsQueueMgr::DropPopUpsOfOtherPlayers() {
    std::string player = PlayerKey();
    if (player == m_Owner) return;
    m_TipsParamList.clear();
    m_Owner = std::move(player);
}

/// Returns a waiting pop-up for the same system, or any waiting level-up, or null. All skills count
/// as one system.
TipsParam* UITipsQueueMgr::FindWaiting(const TipsParam& other) {
    for (TipsParam& waiting : m_TipsParamList)
        if (waiting.tipsType == other.tipsType &&
            waiting.unLockSystemParam.unLockSystemType == other.unLockSystemParam.unLockSystemType)
            return &waiting;
    return nullptr;
}

bool UITipsQueueMgr::IsCanEnqueue(const TipsParam& tipsParam) {
    // Awards are never merged; only those with an empty list are refused.
    if (tipsParam.tipsType == TipsType::TIPS_AWARD)
        return !tipsParam.awardParam.awardDataList.empty();
    if (tipsParam.tipsType == TipsType::TIPS_1ST) return true;

    TipsParam* waiting = FindWaiting(tipsParam);
    // If a level-up to 5 is waiting and one to 7 arrives, the waiting entry takes over 7 and keeps
    // its place in the queue. An equal or lower level changes nothing. In both cases the new entry
    // is not added.
    if (waiting && waiting->levelUpParam.level < tipsParam.levelUpParam.level)
        waiting->levelUpParam = tipsParam.levelUpParam;
    return !waiting;
}

void UITipsQueueMgr::Update() {
    if (m_TipsParamList.empty() || !IsInLobby() || Clock::RealTime() < m_NextTime) return;
    // The player may have changed since the last Enqueue. This can empty the list, which is why
    // ShowNext tests for that again.
    DropPopUpsOfOtherPlayers();
    ShowNext();
}

void UITipsQueueMgr::Delay(float seconds) {
    // Replaces the earlier time instead of adding to it: Delay(5) followed at once by Delay(1)
    // waits one second.
    m_NextTime = Clock::RealTime() + seconds;
}

void UITipsQueueMgr::ShowNext() {
    UIManager* ui = UIManager::Instance();
    if (m_TipsParamList.empty() || ui->IsWindowVisable(m_CurPopTipsName)) return;
    // Move the entry out before pop_front destroys it; its name and parameter are still needed
    // below.
    const TipsParam next = std::move(m_TipsParamList.front());
    m_TipsParamList.pop_front();
    m_CurPopTipsName = next.tipsPath;
    // A pop-up that cannot be shown must not block the others.
    ui->ShowWindow(next.tipsPath, ParamOf(next), {}, [](const std::string& name) {
        if (!UIManager::Instance()->GetUIWindow(name)) UIManager::Instance()->DisableWindow(name);
    });
}
