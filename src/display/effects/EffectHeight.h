#pragma once

#include "engine/objects/Component.h"
#include "engine_core/Vector.h"

/// Seen from straight above, height is size: a part of a thrown effect that grows as it rises, or a
/// shadow that falls away from it.
class EffectHeight : public engine::Component {
  public:
    static void Describe(engine::Fields& f);
    void FirstFrame() override;
    void LateFrame() override;

    float m_Grows = 0;      // share of its size, for each metre of height
    engine::Vec3 m_Falls;   // to where, for each metre of height
    float m_Highest = 1.5;  // m; a long throw rises higher than looks right

  private:
    engine::Vec3 m_Scale, m_Place;  // as in the template
};
