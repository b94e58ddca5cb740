/*
 * Shows a queue of drops, one at a time for m_AnimTime seconds each. ON_BOSS_DROP appends to it;
 * Add() displays a drop at once only if none is showing, and Frame() moves on to the others and
 * hides the window after the last.
 */
#include "ui/battle/UIBattleDrop.h"

#include "engine/objects/Object.h"
#include "engine_core/Clock.h"
#include "tables/battle/BattleShop.h"
#include "ui_framework/EngineUtils.h"
#include "ui_framework/UIBinder.h"
#include "ui_framework/UIManager.h"
#include "ui_framework/UIWindowRegistry.h"
#include "ui_framework/graphics/UISpriteUtils.h"
#include "ui_framework/messages/Battle.h"

void UIBattleDrop::Created() {
    RegisterMessage(UIMsgIDDef::ON_BOSS_DROP, &UIBattleDrop::Add);
}

void UIBattleDrop::Bind(UIBinder& ui) {
    ui(m_ImgGoodBack, "Ani/m_TransItemParent/m_ImgGoodBack");
    ui(m_ImgRewardIcon, "Ani/m_TransItemParent/m_ImgRewardIcon");
    ui(m_TxtItemName, "Ani/m_TxtItemName");
    ui(m_TxtDesc, "Ani/miaosu/m_TxtDesc");
}

void UIBattleDrop::Add(const BattleShopDescExport* goods) {
    m_DropList.push_back(goods);
    if (m_DropList.size() > 1) return;
    // OnHide() leaves the old time: without this, a window hidden after 3 seconds would show its
    // next drop for only 2.
    m_CurAniTime = 0;
    RefreshUI(*goods);
}

void UIBattleDrop::OnHide() {
    UIIWindow::OnHide();
    // Otherwise the next drop would queue behind one that is no longer shown.
    m_DropList.clear();
}

void UIBattleDrop::Frame() {
    if (m_DropList.empty()) return;
    m_CurAniTime += engine::Clock::DeltaTime();
    if (m_CurAniTime < m_AnimTime) return;
    m_CurAniTime = 0;
    // The finished drop stays in the list until now, which is how Add() knows that one is showing.
    m_DropList.pop_front();
    if (m_DropList.empty()) return UIManager::Instance()->HideWindow("UIBattleDrop");
    RefreshUI(*m_DropList.front());
    // Restart the opening animation.
    EngineUtils::SetActive(Owner(), false);
    EngineUtils::SetActive(Owner(), true);
}

void UIBattleDrop::RefreshUI(const BattleShopDescExport& goods) {
    UISpriteUtils::SetBattleShopSkillSprite(m_ImgRewardIcon, goods.iItemID());
    UISpriteUtils::SetBattleShopItemQualitySprite(m_ImgGoodBack, goods.iQuality());
    m_TxtDesc->SetText(goods.GetItemDesc());
    m_TxtItemName->SetText(goods.GetName());
}
