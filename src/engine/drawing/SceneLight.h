#pragma once

#include "engine/maths/Colour.h"
#include "engine_core/Vector.h"

namespace engine {

class Material;

/// What light reaches the things of a scene, as tints. All of them lie flat, as on a battlefield.
/// Without a word in the material that all share, nothing is tinted.
class SceneLight {
  public:
    SceneLight() = default;
    explicit SceneLight(const Material& all);

    /// `distance` along the camera's view.
    Colour At(float height, float distance) const;

  private:
    Colour m_Light, m_LowFog, m_FarFog;
    Vec4 m_Fog;  // from this height down to this one, and from this distance to this one
};

}  // namespace engine
