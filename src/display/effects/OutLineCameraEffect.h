#pragma once

// Not used by the game yet.

#include "engine/drawing/Outline.h"

/// Outlines one object, unless that is faded out.
class OutLineCameraEffect : public engine::Component {
  public:
    static void Describe(engine::Fields& f);

    void LateFrame() override;
    void Disabled() override { Outline(nullptr); }

    engine::Colour OutLineColor{1, 0, 0, 1};
    float OutLineScale = 2;  // opacity: 2 is opaque, 1 half transparent
    int BlurCout = 3;        // centimetres added to the width
    float Alpha = 1;
    engine::Ref<engine::Object> targetObject;

  private:
    void Outline(engine::Object* object);

    engine::Ref<engine::Outline> m_Outline;
};
