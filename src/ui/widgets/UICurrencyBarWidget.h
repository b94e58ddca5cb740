#pragma once

#include <span>

#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "ui_framework/UIWidget.h"

namespace MobaResDBMeta {
enum class MoneyType : int32_t;
}

/// The player's amount of a currency or item. Lamp Oil also shows when the next drop is due.
class UICurrencyBarWidget : public UIWidget {
  public:
    void Bind(UIBinder& ui) override;
    /// `goodsId`: the id in the item table. Call it again whenever the amount changes.
    void OnShow(int goodsId, engine::Callback<void()> onClickCall = {});
    void Frame() override;

  private:
    engine::Ref<engine::Image> m_ImgIcon;
    engine::Ref<engine::Text> m_TxtValue;
    engine::Ref<engine::Object> m_BtnCurrency;
    engine::Ref<engine::Text> m_TxtStrengthTime;  // only where the template has one
    MobaResDBMeta::MoneyType m_MoneyType{};
    engine::Callback<void()> m_ClickCall;
};

/// Shows Gold and Pearls, which both lead to the shop, and Lamp Oil if there is a third bar.
void ShowMoney(std::span<const engine::Ref<UICurrencyBarWidget>> bars,
               const engine::Callback<void()>& toShop);
