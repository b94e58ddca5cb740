#pragma once

#include <cstdint>
#include <span>
#include <vector>

#include "engine/drawing/DrawList.h"

namespace engine {

/// Cuts the triangles of a water surface on the screen into pieces, and appends them with the
/// texture coordinates at which they show a picture of the whole screen through the waves. They are
/// transparent where the surface's own `texture`, which may be null, is. `force` is how far the
/// waves displace the picture, as a fraction of the screen's height.
void Refract(std::span<const Vertex> surface, std::span<const uint32_t> triangles,
             const Texture* texture, Vec2 screen, float force, std::vector<Vertex>& vertices,
             std::vector<uint32_t>& indices);

}  // namespace engine
