#pragma once

#include "engine/objects/Component.h"

/// Plays a sound when its object is tapped.
class UIButtonAudio : public engine::Component {
  public:
    void PointerClick(engine::PointerEvent& event) override;
};
