#pragma once

#include "engine/objects/Component.h"

/// Makes taps on its object heard.
class UIButtonAudio : public engine::Component {
  public:
    void PointerClick(engine::PointerEvent& event) override;
};
