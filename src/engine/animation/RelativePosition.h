#pragma once

#include "engine/canvas/RectTransform.h"
#include "engine/objects/Object.h"

namespace engine {

// An object's position like the `pos` of a template: relative to its anchors on a canvas, and to
// its parent elsewhere.

inline Vec3 RelativePosition(const Object& object) {
    if (!object.Box()) return object.LocalPosition();
    const Vec2 anchored = object.Box()->AnchoredPosition();
    return {anchored.x, anchored.y, object.LocalPosition().z};
}

inline void SetRelativePosition(Object& object, Vec3 position) {
    if (!object.Box()) return object.SetLocalPosition(position);
    object.Box()->SetAnchoredPosition(position);
    const Vec3 local = object.LocalPosition();
    if (local.z != position.z) object.SetLocalPosition({local.x, local.y, position.z});
}

}  // namespace engine
