#pragma once

#include "engine/objects/Object.h"

/// Restarts the tweens of a part of the window whenever the window opens.
class UIWindowStartEffect : public engine::Component {
  public:
    static void Describe(engine::Fields& f);
    engine::Ref<engine::Object> uiEffectObject;
    void Enabled() override;
};
