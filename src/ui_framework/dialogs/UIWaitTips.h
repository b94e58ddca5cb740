#pragma once

#include <string>

#include "engine/canvas/Text.h"
#include "ui_framework/UIIWindow.h"

/// A spinner that blocks the player's input while the game waits for something.
class UIWaitTips : public UIIWindow {
  public:
    /// Opens for at most `time` seconds and becomes visible after `delayTime`. Does nothing while a
    /// spinner is open, unless it is closing.
    static void Open(float time, float delayTime = 0);
    /// Opens at once for `time` seconds from now, with a text below the spinner.
    static void Open(float time, std::string message);
    /// Closes the spinner after half a second, or in the next frame.
    static void Hide(bool isDelay);
    static void HideAtOnce();

    void Bind(UIBinder& ui) override;
    void OnShow() override;
    void Frame() override;

  private:
    static void ShowFor(float time);

    // Static, because Hide() may be called before the window has loaded.
    static inline float m_DelayTime = 0.5f;
    static inline double m_ShowStart = 0;  // in Clock::UnscaledTime()
    static inline float m_ShowDuration = 0;
    static inline std::string m_Message;

    engine::Ref<engine::Object> m_GoBack, m_GoCircle;
    engine::Ref<engine::Text> m_TxtWhat;
};
