#pragma once

#include "engine/canvas/Image.h"
#include "engine/canvas/MeshBuilder.h"

namespace engine {

/// The ways in which a sprite covers a rectangle.
class SpriteMesh {
  public:
    SpriteMesh(MeshBuilder& mesh, const Sprite* sprite, Rect area, Colour colour);

    void Whole();
    /// Borders keep their size; the rest is stretched, or repeated in its own size.
    void Sliced();
    void Tiled();
    void Filled(FillMethod method, int origin, bool clockwise, float amount);

    /// Canvas units of a sprite's pixel.
    static float UnitsPerPixel(const Sprite& sprite);

  private:
    struct Bands;  // of one axis, from border to border
    struct Turn;
    Bands BandsOf(Axis axis) const;
    /// Shares of the area, 0..1 each way.
    void Part(Vec2 from, Vec2 to);
    void Sector(Vec2 pivot, Vec2 from, Vec2 to, float share);
    void Around(const Turn& turn, bool clockwise, float amount);
    int Corner(Vec2 share);

    MeshBuilder& m_Mesh;
    const Sprite* m_Sprite;
    Rect m_Area, m_UV;
    Colour m_Colour;
};

}  // namespace engine
