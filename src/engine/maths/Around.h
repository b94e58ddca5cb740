#pragma once

#include "engine_core/Vector.h"

namespace engine {

/// The ways in which copies are moved that together make an edge; each has the length 1.
inline constexpr Vec2 kAround[] = {{1, 0},  {0.7071f, 0.7071f},   {0, 1},  {-0.7071f, 0.7071f},
                                   {-1, 0}, {-0.7071f, -0.7071f}, {0, -1}, {0.7071f, -0.7071f}};

}  // namespace engine
