#pragma once

#include "engine/maths/Colour.h"
#include "engine/objects/Component.h"

/// Covers the screen with a colour that fades from cStart to cEnd, then from cStart2 to cEnd2. Then
/// switches itself off.
class CameraFade : public engine::Component {
  public:
    static void Describe(engine::Fields& f);

    engine::Colour GetColor() const { return m_Colour; }

    void Enabled() override {
        fStartTime = 0;
        m_Colour = cStart;
    }
    void FixedStep() override;
    void Paint(engine::Painter& painter) override;

    engine::Colour cStart, cEnd;  // the first fade
    float fTime = 1;              // seconds
    engine::Colour cStart2, cEnd2;
    float fTime2 = 1;

  private:
    float fStartTime = 0;  // seconds since it was switched on
    engine::Colour m_Colour = engine::kClear;
};

/// Widens a camera's field of view, once, on screens at most 1136 pixels wide.
class CameraScale : public engine::Component {
  public:
    void Created() override;
};
