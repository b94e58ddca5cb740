#pragma once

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

    void Enabled() override;
    void Disabled() override;
};

}  // namespace engine
