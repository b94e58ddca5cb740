#pragma once

#include "engine_core/Vector.h"

namespace engine {

/// Eight unit directions. Copies of a shape, shifted in these directions, form its outline.
inline constexpr Vec2 kEightDirections[] = {
    {1, 0},  {0.7071f, 0.7071f},   {0, 1},  {-0.7071f, 0.7071f},
    {-1, 0}, {-0.7071f, -0.7071f}, {0, -1}, {0.7071f, -0.7071f}};

}  // namespace engine
