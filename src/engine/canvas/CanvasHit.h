#pragma once

#include "engine_core/Vector.h"

namespace engine {

class Camera;
class Graphic;

/// The graphic at a point of the screen.
struct CanvasHit {
    Graphic* graphic = nullptr;
    Camera* camera = nullptr;  // that shows it; null: drawn directly on the screen
};

/// Returns the front-most graphic that receives hits at a screen point. Its canvas must have an
/// InputRaycaster; masks, groups and filters can exclude it.
CanvasHit HitAt(Vec2 screen);

}  // namespace engine
