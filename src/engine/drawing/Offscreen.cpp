/*
 * Keeps the shared shader settings, a small pool of textures and recorded drawing commands. A
 * CommandList only stores its steps in the order of the calls.
 */
#include "engine/drawing/Offscreen.h"

#include <algorithm>

#include "engine/drawing/Texture.h"

namespace engine {
namespace {

/// Enough for every effect of one frame; more are left over when the screen changes its size.
constexpr size_t kMostKept = 8;

// Never deleted, so textures can still be given back while other statics are destroyed.
std::vector<std::shared_ptr<Texture>>& Kept() {
    static auto* const textures = new std::vector<std::shared_ptr<Texture>>;
    return *textures;
}

}  // namespace

ShaderSettings& GetShaderSettings() {
    static ShaderSettings settings;
    return settings;
}

// Reuses a kept texture only if its size matches exactly, and does not clear it. The texture
// leaves the pool, so no second caller gets it before GiveBack().
std::shared_ptr<Texture> TemporaryTextures::Take(int width, int height) {
    const auto fits = [&](const auto& texture) {
        return texture->Width() == width && texture->Height() == height;
    };
    auto& kept = Kept();
    const auto found = std::find_if(kept.begin(), kept.end(), fits);
    if (found == kept.end()) return std::make_shared<Texture>(width, height);
    auto texture = std::move(*found);
    kept.erase(found);
    return texture;
}

void TemporaryTextures::GiveBack(const std::shared_ptr<Texture>& texture) {
    auto& kept = Kept();
    // A texture that was kept twice would be handed to two callers at once.
    if (!texture || std::find(kept.begin(), kept.end(), texture) != kept.end()) return;
    // Drops the texture that was given back longest ago, so sizes no longer in use disappear over
    // time.
    if (kept.size() == kMostKept) kept.erase(kept.begin());
    kept.push_back(texture);
}

void CommandList::SetTarget(std::shared_ptr<Texture> target) {
    m_Commands.push_back({.kind = Kind::SetTarget, .target = std::move(target)});
}

void CommandList::Clear(Colour colour) {
    m_Commands.push_back({.kind = Kind::Clear, .colour = colour});
}

void CommandList::Draw(Renderer* renderer, std::shared_ptr<Material> material) {
    m_Commands.push_back(
        {.kind = Kind::Draw, .material = std::move(material), .renderer = renderer});
}

void CommandList::Copy(std::shared_ptr<Texture> source, std::shared_ptr<Texture> target,
                       std::shared_ptr<Material> material, int pass) {
    // Filled by position, so the arguments must follow the order of the members of Command.
    m_Commands.push_back(
        {Kind::Copy, std::move(source), std::move(target), std::move(material), pass});
}

}  // namespace engine
