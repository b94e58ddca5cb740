#pragma once

#include <cstdint>
#include <optional>

#include "engine/drawing/DrawList.h"
#include "engine/drawing/Texture.h"

namespace engine {

/// How many indices from there on belong together: 6 for the two triangles of an upright rectangle
/// over which the picture and its colours run evenly, 3 for any other triangle.
uint32_t CountOfShape(const DrawList& list, const DrawList::Batch& batch, uint32_t index);

/// Two triangles that show a picture upright and let nothing through but where their texture does.
class UprightQuad {
  public:
    /// None when the six corners from `index` on, a shape, are anything else, or it is too small to
    /// hide much.
    static std::optional<UprightQuad> At(const DrawList& list, const DrawList::Batch& batch,
                                         uint32_t index, int screenHeight);

    /// The columns in which nothing behind it is seen, from one row of the screen to before
    /// another. A few pixels at the edges may be missing.
    Stretch Hiding(int top, int bottom) const;

  private:
    /// One way across the screen, and across the texture.
    struct Side {
        double begin, end;       // pixels of the screen
        double texel, perPixel;  // where `begin` lies in the texture, and how it goes on

        Side(double a, double b, double texelA, double texelB);
        bool IsSound() const;
        double TexelAt(double place) const { return texel + (place - begin) * perPixel; }
        /// How far a pixel of the texture mixes with those beside it.
        double Blur() const;
        /// The pixels of the screen whose middle lies within this part of the texture.
        Stretch Showing(double from, double to) const;
        /// Those whose middle lies on the picture.
        Stretch Covered() const;
    };
    UprightQuad(const Texture* texture, const Side& across, const Side& down)
        : m_Texture(texture), m_Across(across), m_Down(down) {}
    /// The texture's rows that are seen there.
    Stretch TexelRows(int top, int bottom) const;

    const Texture* m_Texture;  // none: a plain colour
    Side m_Across, m_Down;
};

}  // namespace engine
