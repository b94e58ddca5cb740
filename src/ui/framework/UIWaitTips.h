#pragma once

#include "ui/framework/UIIWindow.h"

/// A spinner that keeps the player from touching anything while something is awaited. Its time is
/// the game's: it stands still while a battle is paused.
class UIWaitTips : public UIIWindow {
  public:
    /// For so many seconds at most; it becomes visible after the delay. One that is open stays as
    /// it is, unless it is closing.
    static void Open(float time, float delayTime = 0);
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
    static inline float m_ShowedTime = 0;
    static inline float m_ShowDuration = 0;

    engine::Ref<engine::Object> m_GoBack, m_GoCircle;
};
