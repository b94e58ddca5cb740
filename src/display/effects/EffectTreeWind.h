#pragma once

// Not used by the game yet.

#include "engine/objects/Component.h"

/// Sets random wind on a tree's material, which does not show it.
class EffectTreeWind : public engine::Component {
  public:
    void FirstFrame() override;
};
