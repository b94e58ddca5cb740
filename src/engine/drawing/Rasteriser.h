#pragma once

#include <cstdint>
#include <utility>
#include <vector>

#include "engine/drawing/Changes.h"
#include "engine/drawing/DrawList.h"

namespace engine {

/// Draws lists as a graphics card does, but into memory: RGBA, rows from the top. Comes out the
/// same on every machine.
class Rasteriser {
  public:
    /// Draws anew only what the list before this one did not show. Answers where that is, from the
    /// top down; some of the areas may be empty.
    const std::vector<PixelArea>& Draw(const DrawList& list, int width, int height);
    const std::vector<uint32_t>& Pixels() const { return m_Pixels; }
    /// Only of one that draws no more: it would miss what it has drawn.
    std::vector<uint32_t> Take() && { return std::move(m_Pixels); }

  private:
    Changes m_Changes;
    std::vector<uint32_t> m_Pixels;
    std::vector<uint32_t> m_Ground;  // what stands still behind the rest, where that is worth it
};

/// The whole picture at once.
std::vector<uint32_t> Rasterise(const DrawList& list, int width, int height);

}  // namespace engine
