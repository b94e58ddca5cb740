#include "engine/drawing/ShaderSettings.h"

#include <algorithm>
#include <vector>

#include "engine/drawing/Texture.h"

namespace engine {
namespace {

/// Enough for all effects of one frame. The limit removes textures of the old size after the screen
/// size has changed.
constexpr size_t kMaxPoolSize = 8;

std::vector<std::shared_ptr<Texture>>& Pool() {
    static auto* const textures = new std::vector<std::shared_ptr<Texture>>;
    return *textures;
}

}  // namespace

ShaderSettings& GetShaderSettings() {
    static ShaderSettings settings;
    return settings;
}

std::shared_ptr<Texture> TemporaryTextures::Acquire(int width, int height) {
    const auto fits = [&](const auto& texture) {
        return texture->Width() == width && texture->Height() == height;
    };
    auto& pool = Pool();
    const auto found = std::ranges::find_if(pool, fits);
    if (found == pool.end()) return std::make_shared<Texture>(width, height);
    auto texture = std::move(*found);
    pool.erase(found);
    return texture;
}

void TemporaryTextures::Release(const std::shared_ptr<Texture>& texture) {
    auto& pool = Pool();
    if (!texture || std::ranges::find(pool, texture) != pool.end()) return;
    if (pool.size() == kMaxPoolSize) pool.erase(pool.begin());
    pool.push_back(texture);
}

}  // namespace engine
