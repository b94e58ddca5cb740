#pragma once

// Ready for use: nothing in the game needs it yet.

#include <array>

#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "engine/controls/Selectable.h"
#include "ui_framework/UIWidget.h"

/// The player's amounts of the four currencies that the shop takes.
class UIShopMainTopWidget : public UIWidget {
  public:
    void Bind(UIBinder& ui) override;
    void OnInit(UIBase* parentGUI) override;
    /// Call it from the window, which receives the message.
    void SyncMoneyNotify();

  private:
    static constexpr size_t kSlots = 4;
    std::array<engine::Ref<engine::Image>, kSlots> m_ImgMoney;
    std::array<engine::Ref<engine::Text>, kSlots> m_TxtMoney;
    std::array<engine::Ref<engine::Button>, kSlots> m_BtnAddMoney;  // without a function yet
};
