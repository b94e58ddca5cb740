#pragma once

#include <cstdint>
#include <vector>

#include "engine/drawing/DrawList.h"

namespace engine {

/// Finds out where a draw list shows something else than the one before it.
class Changes {
  public:
    static constexpr int kTile = 16;

    /// From the top of the picture to its bottom, band by band of so many rows, the part of each in
    /// which something differs; it may be empty. All does in a picture of another size.
    const std::vector<PixelArea>& Find(const DrawList& list, int width, int height);

  private:
    void Add(const DrawList& list, const DrawList::Batch& batch);

    int m_Width = 0, m_Height = 0;
    /// For each tile a number made of all triangles that touch it, in their order.
    std::vector<uint64_t> m_Sums, m_LastSums;
    std::vector<PixelArea> m_Bands;
};

}  // namespace engine
