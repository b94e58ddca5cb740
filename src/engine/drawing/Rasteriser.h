#pragma once

#include <cstdint>
#include <vector>

#include "engine/drawing/DrawList.h"

namespace engine {

/// Draws a list as the window does, but into memory: RGBA, rows from the top. Comes out the same
/// on every machine.
std::vector<uint32_t> Rasterise(const DrawList& list, int width, int height);

}  // namespace engine
