#pragma once

#include "engine/maths/Colour.h"
#include "engine/objects/Component.h"

/// Covers the screen with a colour that goes from one to the next and on to a third, and then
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

    engine::Colour cStart, cEnd;  // the first way
    float fTime = 1;              // seconds
    engine::Colour cStart2, cEnd2;
    float fTime2 = 1;

  private:
    float fStartTime = 0;  // seconds since it was switched on
    engine::Colour m_Colour = engine::kClear;
};

/// Sees more with a camera whose screen is not as wide as the design's, once.
class CameraScale : public engine::Component {
  public:
    void Created() override;
};
