#pragma once

#include <memory>

#include "engine/drawing/Renderer.h"
#include "engine/objects/Object.h"

/// Returns the material of the renderer on the component's object, or null without a renderer. A
/// change to the shared material affects all its users.
inline std::shared_ptr<engine::Material> SharedMaterialOf(const engine::Component& part) {
    const auto* renderer = part.Owner()->Get<engine::Renderer>();
    return renderer ? renderer->SharedMaterial() : nullptr;
}
inline std::shared_ptr<engine::Material> OwnMaterialOf(const engine::Component& part) {
    auto* renderer = part.Owner()->Get<engine::Renderer>();
    return renderer ? renderer->OwnMaterial() : nullptr;
}
