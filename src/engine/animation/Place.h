#pragma once

#include "engine/canvas/RectTransform.h"
#include "engine/objects/Object.h"

namespace engine {

// Where an object stands, as templates say it: on a canvas relative to its anchors, elsewhere to
// its parent.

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
