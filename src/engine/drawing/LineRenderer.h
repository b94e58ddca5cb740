#pragma once

#include "engine/drawing/Ribbon.h"

namespace engine {

/// Draws a line through points, as a ribbon that faces the camera.
class LineRenderer : public Renderer {
  public:
    static void Describe(Fields& f);

    std::vector<Vec3> points;
    float startWidth = 1, endWidth = 1;
    Colour startColour, endColour;
    /// When false, the points are relative to the object.
    bool worldSpace = true;

    void SetWidth(float width) { startWidth = endWidth = width; }
    int PointCount() const { return static_cast<int>(points.size()); }
    void SetPointCount(int count);
    /// Ignored when the index is out of range.
    void SetPoint(int index, Vec3 point);

    Bounds WorldBounds() const override;
    void Draw(const Camera& camera, std::vector<WorldBatch>& out) override;

  private:
    std::span<const Vec3> WorldPoints() const;
    mutable std::vector<Vec3> m_WorldPoints;
    Ribbon m_Ribbon;
};

}  // namespace engine
