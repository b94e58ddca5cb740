/*
 * Keeps popups in a queue and opens them one at a time, in the lobby only. Enqueue drops awards
 * without contents, and unlocks and level-ups that repeat one still waiting. Each Update lets
 * ShowNext open the front one, once the last is no longer visible.
 */
#include "ui/framework/UITipsQueueMgr.h"

#include <utility>

#include "app/GameSceneCtrl.h"
#include "ui/framework/UIManager.h"

namespace {

// TIPS_1ST has no parameter and gives an empty std::any.
std::any WhatItShows(const TipsParam& tips) {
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

bool IsInLobby() {
    const auto scenes = GameSceneCtrl::Instance();
    return scenes && scenes->GetCurrentScene() == SceneType::LOBBY && !scenes->IsLoadingScene();
}

}  // namespace

void UITipsQueueMgr::Enqueue(TipsParam tipsParam) {
    if (IsCanEnqueue(tipsParam)) m_TipsParamList.push_back(std::move(tipsParam));
}

/// Only unlocks name a system; level-ups are all alike.
TipsParam* UITipsQueueMgr::FindWaiting(TipsType type, MobaResDBMeta::ResSystemType system) {
    for (TipsParam& waiting : m_TipsParamList)
        if (waiting.tipsType == type && waiting.unLockSystemParam.unLockSystemType == system)
            return &waiting;
    return nullptr;
}

bool UITipsQueueMgr::IsCanEnqueue(const TipsParam& tipsParam) {
    if (tipsParam.tipsType == TipsType::TIPS_AWARD)
        return !tipsParam.awardParam.awardDataList.empty();
    if (tipsParam.tipsType == TipsType::TIPS_1ST) return true;

    // A repeat does not join the queue but may raise the level that waits: with 5 waiting, a
    // level-up to 7 turns it into 7, and one to 4 changes nothing. Both are refused.
    TipsParam* waiting =
        FindWaiting(tipsParam.tipsType, tipsParam.unLockSystemParam.unLockSystemType);
    if (waiting && waiting->levelUpParam.level < tipsParam.levelUpParam.level)
        waiting->levelUpParam = tipsParam.levelUpParam;
    return !waiting;
}

void UITipsQueueMgr::Update() {
    if (!m_TipsParamList.empty() && IsInLobby()) ShowNext();
}

void UITipsQueueMgr::ShowNext() {
    UIManager* ui = UIManager::Instance();
    if (m_TipsParamList.empty() || ui->IsWindowVisable(m_CurPopTipsName)) return;
    // Taken out before the window opens, so a failed show is not repeated.
    const TipsParam next = std::move(m_TipsParamList.front());
    m_TipsParamList.pop_front();
    // Kept for the next call, which waits while this window is visible.
    m_CurPopTipsName = next.tipsPath;
    // One that cannot be shown must not keep back the others.
    ui->ShowWindow(next.tipsPath, WhatItShows(next), {}, [](const std::string& name) {
        if (!UIManager::Instance()->GetUIWindow(name)) UIManager::Instance()->DisableWindow(name);
    });
}
