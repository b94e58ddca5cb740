#include "engine/drawing/ShaderSettings.h"

#include <algorithm>
#include <vector>

#include "engine/drawing/Texture.h"

namespace engine {
namespace {

/// Enough for all effects of one frame. The limit removes textures of the old size after the screen
/// size has changed.
constexpr size_t kMostKept = 8;

std::vector<std::shared_ptr<Texture>>& Kept() {
    static auto* const textures = new std::vector<std::shared_ptr<Texture>>;
    return *textures;
}

}  // namespace

ShaderSettings& GetShaderSettings() {
    static ShaderSettings settings;
    return settings;
}

std::shared_ptr<Texture> TemporaryTextures::Take(int width, int height) {
    const auto fits = [&](const auto& texture) {
        return texture->Width() == width && texture->Height() == height;
    };
    auto& kept = Kept();
    const auto found = std::ranges::find_if(kept, fits);
    if (found == kept.end()) return std::make_shared<Texture>(width, height);
    auto texture = std::move(*found);
    kept.erase(found);
    return texture;
}

void TemporaryTextures::GiveBack(const std::shared_ptr<Texture>& texture) {
    auto& kept = Kept();
    if (!texture || std::ranges::find(kept, texture) != kept.end()) return;
    if (kept.size() == kMostKept) kept.erase(kept.begin());
    kept.push_back(texture);
}

}  // namespace engine
