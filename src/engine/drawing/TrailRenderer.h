#pragma once

#include "engine/drawing/Ribbon.h"

namespace engine {

/// Draws a fading trail where its object has been.
class TrailRenderer : public Renderer {
  public:
    static void Describe(Fields& f);

    /// Lifetime of a point in seconds; 0: no trail.
    float time = 1;
    float startWidth = 1, endWidth = 0;  // at the object; at the far end
    Colour startColour, endColour{1, 1, 1, 0};
    /// The distance between two points of the trail.
    float pointDistance = 0.1f;

    void Clear();
    int PointCount() const { return static_cast<int>(m_Points.size()); }

    void Enabled() override;
    void LateFrame() override;
    Bounds WorldBounds() const override;
    void Draw(const Camera& camera, std::vector<WorldBatch>& out) override;

  private:
    // Oldest first; the last one is the object's current position.
    std::vector<Vec3> m_Points;
    std::vector<double> m_Times;
    Ribbon m_Ribbon;
};

}  // namespace engine
