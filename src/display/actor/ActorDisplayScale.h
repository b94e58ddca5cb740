/*
 * Holds the state of a single scale animation, so a new SetScaleAnimation replaces a running one.
 */
#pragma once

#include "display/Fwd.h"

/// Scales a unit smoothly, over 0.4 s of game time.
class ActorDisplayScale {
  public:
    void OnCreate(ActorDisplay* actorDisplay);
    void OnDestory();
    void OnInit() { m_bEnableScaleAnimation = false; }
    // Stops the animation but leaves the display at the scale last set.
    void OnClear() { m_bEnableScaleAnimation = false; }
    void SetScaleAnimation(float startScale, float tosScale);
    void OnUpdate(float elaspedTime);

  private:
    static constexpr float m_ScaleTime = 0.4f;

    engine::Ref<ActorDisplay> m_ActorDisplay;
    float m_ToScale = 1, m_StartScale = 1;
    double m_StartScaleTime = 0;
    bool m_bEnableScaleAnimation = false;
};
