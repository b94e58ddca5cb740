#pragma once

#include "engine/objects/Component.h"
#include "engine_core/Vector.h"

/// Shows height in the view from above: scales up a part of a thrown effect as it rises, or moves
/// its shadow away from it.
class EffectHeight : public engine::Component {
  public:
    static void Describe(engine::Fields& f);
    void FirstFrame() override;
    void LateFrame() override;

    float m_Grows = 0;      // added scale per metre of height
    engine::Vec3 m_Falls;   // offset per metre of height
    float m_Highest = 1.5;  // metres; limits long throws, which would look too high

  private:
    engine::Vec3 m_Scale, m_Position;  // as in the template
};
