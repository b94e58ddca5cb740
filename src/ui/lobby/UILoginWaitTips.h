#pragma once

#include "engine/canvas/Text.h"
#include "ui_framework/UIIWindow.h"

/// Shows a text while a step of the login is running.
class UILoginWaitTips : public UIIWindow {
  public:
    static void Describe(engine::Fields& f);

    /// `time` in seconds; `code` is the language key of the text, 0 for the default.
    static void Open(float time, int code);
    /// Closes the window after half a second.
    static void Hide();

    void OnShow() override;
    void Frame() override;

  private:
    // Static, because Hide() may be called before the window has loaded.
    static inline float m_ShowedTime = 0;
    static inline float m_ShowDuration = 0;

    engine::Ref<engine::Text> m_WaitTips;
};
