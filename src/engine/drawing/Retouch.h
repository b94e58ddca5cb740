#pragma once

#include <memory>

#include "engine/drawing/Placement.h"

namespace engine {

class Texture;

/// What a material changes in the pixels of a picture. No surface can do that while it draws, so it
/// is done before, to a copy that all of them show alike.
struct Retouch {
    static constexpr int kAllGone = 24;

    /// So many steps of its way to nothing: it falls apart into shards that shrink.
    int gone = 0;
    bool goesFromAbove = false;
    /// White wherever it is thick enough to have an outline.
    bool isShape = false;
    /// Only as much of it is seen as the mask is bright and thick. Both are placed on the mesh.
    std::shared_ptr<const Texture> mask = {};
    Placement placement = {}, maskPlacement = {};

    bool operator==(const Retouch&) const = default;
    bool IsNeeded() const { return gone > 0 || isShape || mask; }

    /// The copy, which is kept for a second after it was last asked for.
    std::shared_ptr<const Texture> Of(const Texture& picture) const;
};

}  // namespace engine
