#pragma once

// Ready for use: nothing in the game needs it yet.

#include "engine/drawing/Outline.h"

/// Outlines one object, unless that has faded.
class OutLineCameraEffect : public engine::Component {
  public:
    static void Describe(engine::Fields& f);

    void LateFrame() override;
    void Disabled() override { Outline(nullptr); }

    engine::Colour OutLineColor{1, 0, 0, 1};
    float OutLineScale = 2;  // its strength: 1 lets half of what is behind shine through
    int BlurCout = 3;        // how far it reaches
    float Alpha = 1;
    engine::Ref<engine::Object> targetObject;

  private:
    void Outline(engine::Object* object);

    engine::Ref<engine::Outline> m_Outline;
};
