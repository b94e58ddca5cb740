/*
 * Shows the icons and amounts of four currencies in numbered slots. OnInit sets the icons once and
 * then fills in the amounts, which SyncMoneyNotify can refresh later by itself.
 */
#include "ui/lobby/shop/UIShopMainTopWidget.h"

#include "engine_core/Format.h"
#include "session/UIMainContext.h"
#include "tables/Ids.h"
#include "tables/growth/Economy.h"
#include "ui_framework/CommonFuncUtil.h"
#include "ui_framework/UIBinder.h"
#include "ui_framework/graphics/UISpriteUtils.h"

using enum MobaResDBMeta::MoneyType;

void UIShopMainTopWidget::Bind(UIBinder& ui) {
    for (size_t i = 0; i < kSlots; ++i) {
        // Slots are numbered from 1 in the layout: index 0 binds "gr/Money1/m_ImgMoney1".
        const std::string slot = engine::Format("gr/Money{0}/", i + 1);
        ui(m_ImgMoney[i], engine::Format("{0}m_ImgMoney{1}", slot, i + 1));
        ui(m_TxtMoney[i], engine::Format("{0}m_TxtMoney{1}", slot, i + 1));
        ui(m_BtnAddMoney[i], engine::Format("{0}m_BtnAddMoney{1}", slot, i + 1));
    }
}

void UIShopMainTopWidget::OnInit(UIBase*) {
    constexpr int kItems[kSlots] = {Ids::Items::Gold, Ids::Items::Pearl, Ids::Items::CopperKey,
                                    Ids::Items::SilverKey};
    for (size_t i = 0; i < kSlots; ++i) UISpriteUtils::SetGoodsIconSprite(m_ImgMoney[i], kItems[i]);
    SyncMoneyNotify();
}

void UIShopMainTopWidget::SyncMoneyNotify() {
    // The order must match kItems in OnInit, or an amount would stand beside the wrong icon.
    constexpr MobaResDBMeta::MoneyType kKinds[kSlots] = {MONEYTYPE_GOLD, MONEYTYPE_DIAMOND,
                                                         MONEYTYPE_RAREKEY, MONEYTYPE_PREFECTKEY};
    for (size_t i = 0; i < kSlots; ++i)
        m_TxtMoney[i]->SetText(CommonFuncUtil::ToStringW(UIMainContext::GetMoney(kKinds[i])));
}
