#pragma once

#include <memory>

#include "engine/drawing/Renderer.h"
#include "engine/objects/Object.h"

/// The material that an effect's component drives: that of the renderer beside it, none when there
/// is no renderer. The shared one changes with every user of it.
inline std::shared_ptr<engine::Material> SharedMaterialOf(const engine::Component& part) {
    const auto* renderer = part.Owner()->Get<engine::Renderer>();
    return renderer ? renderer->SharedMaterial() : nullptr;
}
inline std::shared_ptr<engine::Material> OwnMaterialOf(const engine::Component& part) {
    auto* renderer = part.Owner()->Get<engine::Renderer>();
    return renderer ? renderer->OwnMaterial() : nullptr;
}
