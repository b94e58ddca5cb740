/*
 * Shows a short toast for each purchase. The static OnShow opens the window and queues an entry;
 * Frame takes entries out one at a time, at least loopInterval apart, and retires each toast after
 * its own duration. Widgets move between an active and an inactive list, so they are reused
 * instead of created anew. The window closes itself when no toast is active.
 */
#include "ui/battle/UIBattleShopTips.h"

#include "engine/objects/Object.h"
#include "engine_core/Clock.h"
#include "tables/battle/BattleShop.h"
#include "ui/battle/UIBattleShop.h"
#include "ui_framework/EngineUtils.h"
#include "ui_framework/UIBinder.h"
#include "ui_framework/UIManager.h"
#include "ui_framework/UIWindowRegistry.h"
#include "ui_framework/graphics/UISpriteUtils.h"

using engine::Clock;

// --- a toast ---

void UIBattleShopTipsItem::Bind(UIBinder& ui) {
    ui(m_TransAwardParent, "gr/m_TransAwardParent");
    ui(m_ImgGoodBack, "gr/m_TransAwardParent/m_ImgGoodBack");
    ui(m_ImgRewardIcon, "gr/m_TransAwardParent/m_ImgRewardIcon");
    ui(m_TxtName, "gr/m_TxtName");
}

// Rewinds the clips first, as a reused widget still stands where its last toast ended.
void UIBattleShopTipsItem::OnShow(const UIBattleShopTipsParam& param) {
    m_Animation = Owner()->Get<engine::Animation>();
    if (m_Animation)
        for (const auto& state : m_Animation->States()) {
            state->speed = 1;
            state->time = 0;
        }
    if (!param.shopDesc) return;
    m_TxtName->SetText(param.shopDesc->GetName());
    UISpriteUtils::SetBattleShopSkillSprite(m_ImgRewardIcon, param.shopDesc->iItemID());
    UISpriteUtils::SetBattleShopItemQualitySprite(m_ImgGoodBack, param.shopDesc->iQuality());
}

void UIBattleShopTipsItem::Frame() {
    if (!m_Animation) return;
    // Moved on by unscaled time, so toasts keep playing while the shop has paused the game.
    for (const auto& state : m_Animation->States()) state->time += Clock::UnscaledDeltaTime();
}

// --- the window ---

void UIBattleShopTips::OnShow(const UIBattleShopTipsParam& param) {
    // Entries left by a window that was closed while loading belong to an earlier battle.
    if (!UIManager::Instance()->IsWindowVisable("UIBattleShopTips"))
        m_UICommonLoopTipsParamQueue.clear();
    UIManager::Instance()->ShowWindow("UIBattleShopTips", param);
    m_UICommonLoopTipsParamQueue.push_back(param);
}

void UIBattleShopTips::Bind(UIBinder& ui) {
    ui(m_TransNodeParent, "m_TransNodeParent");
}

void UIBattleShopTips::Created() {
    UIBattleShop::FitAboveTheWall(*m_TransNodeParent);  // fits between the shop's upper buttons
}

// Puts toasts still on screen back among the inactive ones. A last time of 0 makes the first entry
// due at once instead of after an interval.
void UIBattleShopTips::OnOpen() {
    while (!m_ActiveUIWidgetNodes.empty()) Deactivate(m_ActiveUIWidgetNodes.size() - 1);
    if (const auto* param = Param<UIBattleShopTipsParam>()) loopInterval = param->loopInterval;
    lastDequeueTime = 0;
}

// The queue is static and outlives the window, so it is emptied here and in Destroyed.
void UIBattleShopTips::OnHide() {
    UIIWindow::OnHide();
    m_UICommonLoopTipsParamQueue.clear();
}

void UIBattleShopTips::Destroyed() {
    m_UICommonLoopTipsParamQueue.clear();
}

void UIBattleShopTips::Frame() {
    const double now = Clock::UnscaledTime();
    if (!m_UICommonLoopTipsParamQueue.empty() && now - lastDequeueTime > loopInterval)
        ShowNext(now);
    // Runs backwards because Deactivate erases: removing index 1 of 3 moves index 2 down, which
    // has already been checked.
    for (size_t i = m_ActiveUIWidgetNodes.size(); i-- > 0;) {
        const UIBattleShopTipsNode& node = m_ActiveUIWidgetNodes[i];
        if (now - node.startActiveTime >= node.activeTotleTime) Deactivate(i);
    }
    // Tested after ShowNext, so a toast started in this frame keeps the window open. Keep loopTime
    // above loopInterval, so that one toast is still active when the next is due.
    if (m_ActiveUIWidgetNodes.empty()) Close();
}

void UIBattleShopTips::ShowNext(double now) {
    // A copy, as pop_front destroys the original.
    const UIBattleShopTipsParam param = m_UICommonLoopTipsParamQueue.front();
    m_UICommonLoopTipsParamQueue.pop_front();
    lastDequeueTime = now;
    if (m_UnActiveUIWidgetNodes.empty())
        m_UnActiveUIWidgetNodes.push_back({CreateWidget<UIBattleShopTipsItem>(m_TransNodeParent)});
    UIBattleShopTipsNode node = m_UnActiveUIWidgetNodes.back();
    m_UnActiveUIWidgetNodes.pop_back();
    node.startActiveTime = now;
    node.activeTotleTime = param.loopTime;
    // A reused widget keeps its old place among its siblings; this moves it behind the toasts
    // already shown.
    node.widget->Owner()->SetAsLastSibling();
    EngineUtils::SetActive(node.widget->Owner(), true);
    node.widget->OnShow(param);
    m_ActiveUIWidgetNodes.push_back(node);
}

void UIBattleShopTips::Deactivate(size_t index) {
    const auto at = m_ActiveUIWidgetNodes.begin() + static_cast<std::ptrdiff_t>(index);
    if (at->widget) EngineUtils::SetActiveFalse(at->widget->Owner());
    // Must precede the erase, which invalidates `at`. Only the widget is kept, as ShowNext sets
    // new times.
    m_UnActiveUIWidgetNodes.push_back({at->widget});
    m_ActiveUIWidgetNodes.erase(at);
}
