#pragma once

#include "engine/controls/Slider.h"
#include "ui_framework/UIIWindow.h"

/// Covers the screen while scenes change, and shows the progress of loading.
class UICommonLoading : public UIIWindow {
  public:
    void Bind(UIBinder& ui) override;
    void OnShow() override;
    void Frame() override;

  private:
    engine::Ref<engine::Slider> m_SliderProgress;
};

/// Covers the screen with black.
class UIEmptyLoading : public UIWindowEmpty {
  public:
    void Frame() override;
};
