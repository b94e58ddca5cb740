/*
 * Declares the window that lists the wheel's prizes with their odds and the widget for one line of
 * it, which holds no data of its own beyond what it last drew.
 */
#pragma once

#include <array>
#include <string>
#include <vector>

#include "engine/canvas/Text.h"
#include "player/ZhuanpanDataMgr.h"
#include "ui/widgets/UICommonRewardItem.h"
#include "ui_framework/UIIWindow.h"
#include "ui_framework/UIWidget.h"

/// A prize and its odds.
class UIZhuanpanGailvItemWidget : public UIWidget {
  public:
    void Bind(UIBinder& ui) override;
    void OnShow(const ZhuanpanItemData& field);

    /// "12.50%" for 1250.
    static std::string ChanceOf(int weight);

  private:
    // An array of one, since Bind names the parent object and not the item itself.
    std::array<engine::Ref<UICommonRewardItem>, 1> m_Reward;
    engine::Ref<engine::Text> m_TxtGailv;
};

/// The odds of the wheel.
class UIZhuanpanGailv : public UIIWindow {
  public:
    void Bind(UIBinder& ui) override;
    void OnShow() override;

  private:
    engine::Ref<engine::Object> m_BtnCloseBg, m_BtnQuit, m_TransItemParent, m_Template;
    std::vector<engine::Ref<UIZhuanpanGailvItemWidget>> m_UIZhuanpanGailvItemWidgets;
};
