#pragma once

#include "engine/objects/Component.h"

namespace engine {

/// Base class of components that advance in the animation step of every frame. They restart when
/// their object becomes active, and continue when only the component is switched off and on.
class AnimationComponent : public Component {
  public:
    // Overrides must call the base version.
    void Enabled() override;
    void Disabled() override;

    /// For the frame loop.
    static void StepAll();

  protected:
    virtual void Restart() = 0;
    virtual void Step() = 0;
    /// True for parts that never end by themselves. They pause while a Veil covers them.
    virtual bool IsEndless() const { return false; }
    /// Returns the duration of this frame in scaled time. With `runsWhilePaused`, it is in unscaled
    /// time while the time scale is 0.
    static float Elapsed(bool runsWhilePaused);
    /// Makes the part restart when it is next switched on, even if its object stayed active.
    void RestartWhenEnabled() { m_NeedsRestart = true; }

  private:
    bool m_NeedsRestart = true;
};

}  // namespace engine
