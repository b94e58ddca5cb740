#pragma once

#include "engine/canvas/Image.h"
#include "engine/canvas/MeshBuilder.h"

namespace engine {

/// Builds the triangles of a sprite that covers a rectangle.
class SpriteMesh {
  public:
    SpriteMesh(MeshBuilder& mesh, const Sprite* sprite, Rect area, Colour colour);

    void Simple();
    /// Sliced() stretches the middle and keeps the size of the borders. Tiled() repeats the whole
    /// sprite in its own size.
    void Sliced();
    void Tiled();
    void Filled(FillMethod method, int origin, bool clockwise, float amount);

    /// Returns the size of a sprite's pixel in canvas units.
    static float UnitsPerPixel(const Sprite& sprite);

  private:
    struct Bands;  // the borders and the middle along one axis
    struct Sweep;
    Bands BandsOf(Axis axis) const;
    /// Adds a part of the sprite. Both corners are fractions of the area, 0..1.
    void Part(Vec2 from, Vec2 to);
    void Sector(Vec2 pivot, Vec2 from, Vec2 to, float fraction);
    void AddSweep(const Sweep& sweep, bool clockwise, float amount);
    int Corner(Vec2 fraction);

    MeshBuilder& m_Mesh;
    const Sprite* m_Sprite;
    Rect m_Area, m_UV;
    Colour m_Colour;
};

}  // namespace engine
