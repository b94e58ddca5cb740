#pragma once

#include "engine/maths/Colour.h"
#include "engine_core/Vector.h"

namespace engine {

class Material;

/// The light and fog of a scene, as tints. All surfaces are lit as if they were flat on the ground.
/// Without settings in the global material, nothing is tinted.
class SceneLight {
  public:
    SceneLight() = default;
    explicit SceneLight(const Material& all);

    /// Returns the tint at a height and a distance along the camera's view.
    Colour At(float height, float distance) const;

  private:
    Colour m_Light, m_LowFog, m_FarFog;
    Vec4 m_Fog;  // heights x to y, distances z to w
};

}  // namespace engine
