#pragma once

#include "engine/controls/Slider.h"
#include "ui_framework/UIIWindow.h"

/// Covers the screen while scenes change, and shows how far the loading has come.
class UICommonLoading : public UIIWindow {
  public:
    void Bind(UIBinder& ui) override;
    void OnShow() override;
    void Frame() override;

  private:
    engine::Ref<engine::Slider> m_SliderProgress;
};

/// Covers it with black.
class UIEmptyLoading : public UIWindowEmpty {
  public:
    void Frame() override;
};
