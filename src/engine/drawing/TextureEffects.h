#pragma once

#include <memory>

#include "engine/drawing/UvTransform.h"

namespace engine {

class Texture;

/// Changes that a material makes to the pixels of a picture. Drawing cannot do this, so it is done
/// in advance, to a copy that all users share.
struct TextureEffects {
    static constexpr int kFullyDissolved = 24;

    /// How far the picture has dissolved into shrinking shards, 0 to kFullyDissolved.
    int dissolved = 0;
    bool dissolvesFromAbove = false;
    /// Makes the picture white where it is opaque enough for an outline, and transparent elsewhere.
    bool isShape = false;
    /// Its brightness and alpha multiply the opacity. Picture and mask each have a transform.
    std::shared_ptr<const Texture> mask = {};
    UvTransform uvTransform = {}, maskUvTransform = {};

    bool operator==(const TextureEffects&) const = default;
    bool IsNeeded() const { return dissolved > 0 || isShape || mask; }

    /// Returns the changed copy. It is cached for at least a second after its last use.
    std::shared_ptr<const Texture> ApplyTo(const Texture& picture) const;
};

}  // namespace engine
