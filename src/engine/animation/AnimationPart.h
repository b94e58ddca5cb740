#pragma once

#include "engine/objects/Component.h"

namespace engine {

/// A component that the animation step of every frame moves on. It starts anew whenever its object
/// becomes active; switched off and on by itself, it goes on where it stood.
class AnimationPart : public Component {
  public:
    // Whoever overrides one of these calls it too.
    void Enabled() override;
    void Disabled() override;

    /// For the frame loop.
    static void StepAll();

  protected:
    virtual void StartAnew() = 0;
    virtual void Step() = 0;
    /// Such parts stand still while a Veil lies over them.
    virtual bool IsEndless() const { return false; }
    /// The time of this frame. What runs on while the game holds time at 0 still keeps step with a
    /// game that runs faster or slower.
    static float Elapsed(bool runsOn);
    /// Though only the component is switched on again.
    void StartAnewNextTime() { m_StartsAnew = true; }

  private:
    bool m_StartsAnew = true;
};

}  // namespace engine
