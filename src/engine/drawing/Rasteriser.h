#pragma once

#include <cstdint>
#include <utility>
#include <vector>

#include "engine/drawing/DirtyTiles.h"
#include "engine/drawing/DrawList.h"

namespace engine {

/// Draws lists into memory, in software. Pixels are RGBA, with rows from the top. The result is the
/// same on every machine.
class Rasteriser {
  public:
    /// Draws only what differs from the previous list. Returns the changed areas, from top to
    /// bottom; some may be empty.
    const std::vector<PixelArea>& Draw(const DrawList& list, int width, int height);
    /// On a transparent background, colours are premultiplied by their alpha.
    const std::vector<uint32_t>& Pixels() const { return m_Pixels; }
    /// Moves the pixels out. Do not draw after that, as Draw() builds on the previous picture.
    std::vector<uint32_t> TakePixels() && { return std::move(m_Pixels); }

  private:
    DirtyTiles m_DirtyTiles;
    std::vector<uint32_t> m_Pixels;
    std::vector<uint32_t> m_CachedBackground;  // only where keeping it is worthwhile
};

/// Draws a whole picture, as textures need it: colours are not premultiplied.
std::vector<uint32_t> Rasterise(const DrawList& list, int width, int height);

}  // namespace engine
