#pragma once

// Ready for use: nothing in the game needs it yet.

#include "engine/objects/Component.h"

/// Tells a tree's material of a wind of its own, which is not seen.
class EffectTreeWind : public engine::Component {
  public:
    void FirstFrame() override;
};
