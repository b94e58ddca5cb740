#pragma once

#include <cstdint>
#include <optional>

#include "engine/drawing/DrawList.h"
#include "engine/drawing/Texture.h"

namespace engine {

/// Returns how many indices from `index` on form a shape: 6 for two triangles that make an
/// axis-aligned rectangle with evenly interpolated texture and colours, 3 for any other triangle.
uint32_t ShapeIndexCount(const DrawList& list, const DrawList::Batch& batch, uint32_t index);

/// An axis-aligned rectangle that is opaque except where its texture is transparent.
class AxisAlignedQuad {
  public:
    /// Returns nullopt when the shape of six corners from `index` on is anything else, or too small
    /// to hide much.
    static std::optional<AxisAlignedQuad> At(const DrawList& list, const DrawList::Batch& batch,
                                             uint32_t index, int screenHeight);

    /// Returns the columns that it covers completely in the screen rows from `top` to before
    /// `bottom`. A few pixels at the edges may be missing.
    PixelRange HiddenColumns(int top, int bottom) const;

  private:
    /// One axis of the rectangle, on the screen and in the texture.
    struct Side {
        double begin, end;       // pixels of the screen
        double texel, perPixel;  // position in the texture at `begin`, and its change per pixel

        Side(double a, double b, double texelA, double texelB);
        bool IsValid() const;
        double TexelAt(double position) const { return texel + (position - begin) * perPixel; }
        /// How far a texture pixel is blended with its neighbours.
        double Blur() const;
        /// Returns the screen pixels whose centre shows this range of the texture.
        PixelRange Showing(double from, double to) const;
        /// Returns the screen pixels whose centre lies on the rectangle.
        PixelRange Covered() const;
    };
    AxisAlignedQuad(const Texture* texture, const Side& across, const Side& down)
        : m_Texture(texture), m_Across(across), m_Down(down) {}
    /// Returns the texture rows that are visible in these screen rows.
    PixelRange TexelRows(int top, int bottom) const;

    const Texture* m_Texture;  // null: a plain colour
    Side m_Across, m_Down;
};

}  // namespace engine
