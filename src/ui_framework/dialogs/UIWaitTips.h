#pragma once

#include <string>

#include "engine/canvas/Text.h"
#include "ui_framework/UIIWindow.h"

/// A spinner that keeps the player from touching anything while something is awaited.
class UIWaitTips : public UIIWindow {
  public:
    /// For so many seconds at most; it becomes visible after the delay. One that is open stays as
    /// it is, unless it is closing.
    static void Open(float time, float delayTime = 0);
    /// Says below the spinner what is awaited, at once and for so many seconds from now on.
    static void Open(float time, std::string what);
    /// It closes after half a second, or in the next frame.
    static void Hide(bool isDelay);
    static void HideAtOnce();

    void Bind(UIBinder& ui) override;
    void OnShow() override;
    void Frame() override;

  private:
    static void ShowFor(float time);

    // Shared by all openings: it can be told to close before it has loaded.
    static inline float m_DelayTime = 0.5f;
    static inline double m_ShowedSince = 0;  // as Clock::UnscaledTime() tells it
    static inline float m_ShowDuration = 0;
    static inline std::string m_What;

    engine::Ref<engine::Object> m_GoBack, m_GoCircle;
    engine::Ref<engine::Text> m_TxtWhat;
};
