#pragma once

#include <vector>

#include "engine/objects/Component.h"

namespace engine {

class Object;

/// Marks an object that covers everything drawn before it on the canvases, like the dark background
/// of a dialog. Endless animations under it are paused: the player does not look at them, and every
/// frame with changes would redraw the whole screen.
class Veil : public Component {
  public:
    static void Describe(Fields&) {}
    static bool Covers(const Object& object);
    /// Returns the numbers of the visible veils. A veil gets a new number each time it appears.
    static std::vector<int> Visible();

    void Enabled() override;
    void Disabled() override;

  private:
    int m_Number = 0;
    static inline int s_LastNumber = 0;
};

}  // namespace engine
