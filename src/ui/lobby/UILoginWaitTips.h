#pragma once

#include "engine/canvas/Text.h"
#include "ui_framework/UIIWindow.h"

/// A text for as long as a step of the login may take.
class UILoginWaitTips : public UIIWindow {
  public:
    static void Describe(engine::Fields& f);

    /// `time` in seconds; `code` is the language key of the text, 0 for the usual one.
    static void Open(float time, int code);
    /// It stays for half a second more.
    static void Hide();

    void OnShow() override;
    void Frame() override;

  private:
    // Shared by all openings: it can be told to close before it has loaded.
    static inline float m_ShowedTime = 0;
    static inline float m_ShowDuration = 0;

    engine::Ref<engine::Text> m_WaitTips;
};
