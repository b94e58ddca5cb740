/*
 * Declares the lobby's top bar, which reads its values from UIMainContext and stores only
 * references to controls. Bind must come first, then OnShow for a full refresh, then the single
 * refreshes as values change.
 */
#pragma once

#include <array>

#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "engine/controls/Slider.h"
#include "ui/framework/UICurrencyBarWidget.h"

/// Who the player is and what he has: his portrait, name, level and money.
class UIHallTopWidget : public UIWidget {
  public:
    void Bind(UIBinder& ui) override;
    void OnShow();

    void OnFreshName();
    void OnFreshLevel();
    void OnFreshCurrencyBars();
    void SyncMoneyNotify(MobaResDBMeta::MoneyType kind);

  private:
    // Runs after a change of level or of experience, since the bar depends on both.
    void OnFreshExp();

    engine::Ref<engine::Text> m_TxtPlayerName, m_TxtPlayerLevel;
    engine::Ref<engine::Slider> m_SliderPlayerExp;
    engine::Ref<engine::Image> m_ImgTouXiangIconFrame, m_ImgTouXiangIcon;
    engine::Ref<engine::Object> m_BtnTouXiang, m_TransGm, m_BtnGm;
    std::array<engine::Ref<UICurrencyBarWidget>, 3> m_UICurrencyBarWidgets;
};
