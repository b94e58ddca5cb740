#pragma once

#include <span>
#include <vector>

#include "engine/drawing/DrawList.h"

namespace engine {

/// True when texture coordinates lie outside 0..1. The draw list must not contain such triangles:
/// use AppendTiled() for them.
bool NeedsTiling(std::span<const Vertex> vertices);

/// Cuts triangles where the picture repeats and appends the pieces, each within 0..1. Their indices
/// count from the first vertex that this call appends.
void AppendTiled(std::span<const Vertex> vertices, std::span<const uint32_t> indices,
                 std::vector<Vertex>& outVertices, std::vector<uint32_t>& outIndices);

}  // namespace engine
