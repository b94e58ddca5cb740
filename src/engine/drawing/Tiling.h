#pragma once

#include <span>
#include <vector>

#include "engine/drawing/DrawList.h"

namespace engine {

/// Graphics cards are asked for texture coordinates within 0..1 only. True when some lie beyond.
bool NeedsTiling(std::span<const Vertex> vertices);

/// Cuts triangles where the picture repeats and appends the pieces, each within 0..1.
void AppendTiled(std::span<const Vertex> vertices, std::span<const uint32_t> indices,
                 std::vector<Vertex>& outVertices, std::vector<uint32_t>& outIndices);

}  // namespace engine
