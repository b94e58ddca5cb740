#pragma once

#include "engine/drawing/Ribbon.h"

namespace engine {

/// Leaves a fading band where its object has been.
class TrailRenderer : public Renderer {
  public:
    static void Describe(Fields& f);

    /// Seconds that a point stays; at 0 there is no trail.
    float time = 1;
    float startWidth = 1, endWidth = 0;  // at the object; at the far end
    Colour startColour, endColour{1, 1, 1, 0};
    /// The object's way between two points.
    float pointDistance = 0.1f;

    void Clear();
    int PointCount() const { return static_cast<int>(m_Points.size()); }

    void Enabled() override;
    void LateFrame() override;
    Bounds WorldBounds() const override;
    void Draw(const Camera& camera, std::vector<WorldBatch>& out) override;

  private:
    // Oldest first; the last one is the object's present place.
    std::vector<Vec3> m_Points;
    std::vector<double> m_Times;
    Ribbon m_Ribbon;
};

}  // namespace engine
