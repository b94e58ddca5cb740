#pragma once

#include "engine/objects/Object.h"

/// Plays the tweens of a part of the window anew whenever the window opens.
class UIWindowStartEffect : public engine::Component {
  public:
    static void Describe(engine::Fields& f);
    engine::Ref<engine::Object> uiEffectObject;
    void Enabled() override;
};
