#pragma once

#include "engine/canvas/RectTransform.h"
#include "engine/objects/Object.h"

namespace engine {

// An object's position like the `pos` of a template: relative to its anchors on a canvas, and to
// its parent elsewhere.

inline Vec3 PlaceOf(const Object& object) {
    if (!object.Box()) return object.LocalPosition();
    const Vec2 anchored = object.Box()->AnchoredPosition();
    return {anchored.x, anchored.y, object.LocalPosition().z};
}

inline void SetPlace(Object& object, Vec3 place) {
    if (!object.Box()) return object.SetLocalPosition(place);
    object.Box()->SetAnchoredPosition(place);
    const Vec3 local = object.LocalPosition();
    if (local.z != place.z) object.SetLocalPosition({local.x, local.y, place.z});
}

}  // namespace engine
