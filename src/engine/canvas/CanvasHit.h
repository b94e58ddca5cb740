#pragma once

#include "engine_core/Vector.h"

namespace engine {

class Camera;
class Graphic;

/// What a finger on the screen touches.
struct CanvasHit {
    Graphic* graphic = nullptr;
    Camera* camera = nullptr;  // through which it is seen; none: straight on the screen
};

/// The front-most graphic that takes hits at a screen point, on a canvas with an InputRaycaster,
/// after masks, groups and filters.
CanvasHit HitAt(Vec2 screen);

}  // namespace engine
