#pragma once

#include "engine/objects/Component.h"

/// Lets a tree sway in a wind of its own, on devices that show much detail.
class EffectTreeWind : public engine::Component {
  public:
    void FirstFrame() override;
};
