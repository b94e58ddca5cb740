/*
 * Keeps copies of textures on the graphics card, up to two for each original: one coloured and one
 * grey, in separate maps keyed by the original's address. A request creates the copy if needed and
 * uploads the pixels when the stored version differs from the original's. The maps hold the
 * originals weakly, so a copy does not keep its texture alive.
 */
#include "engine/window/GpuTextures.h"

#include <SDL.h>

#include <algorithm>

#include "engine/drawing/DrawList.h"
#include "engine/drawing/Texture.h"

namespace engine {

void GpuTextures::Destroy::operator()(SDL_Texture* texture) const {
    SDL_DestroyTexture(texture);
}

SDL_Texture* GpuTextures::Get(const std::shared_ptr<const Texture>& texture, bool grey) {
    Copy& copy = (grey ? m_Grey : m_Coloured)[texture.get()];
    if (copy.original.expired()) {  // new, or at the address of a former texture
        // Set even if the card then refuses the texture: later requests get null without another
        // attempt, until the entry is dropped.
        copy.original = texture;
        copy.version = 0;
        copy.texture.reset(SDL_CreateTexture(m_Renderer, SDL_PIXELFORMAT_RGBA32,
                                             SDL_TEXTUREACCESS_STATIC, texture->Width(),
                                             texture->Height()));
        if (copy.texture) SDL_SetTextureScaleMode(copy.texture.get(), SDL_ScaleModeLinear);
    }
    if (copy.texture && copy.version != texture->Version()) {
        Upload(*texture, grey, copy);
        texture->FreePixels();
    }
    return copy.texture.get();
}

void GpuTextures::Upload(const Texture& texture, bool grey, Copy& copy) {
    copy.version = texture.Version();
    const int bytesPerRow = texture.Width() * 4;
    if (!grey) {
        SDL_UpdateTexture(copy.texture.get(), nullptr, texture.Pixels().data(), bytesPerRow);
        return;
    }
    // Greyed into a buffer of its own, as the coloured copy is made from the same original pixels.
    std::vector<uint32_t> pixels(texture.Pixels().size());
    std::ranges::transform(texture.Pixels(), pixels.begin(), Greyed);
    SDL_UpdateTexture(copy.texture.get(), nullptr, pixels.data(), bytesPerRow);
}

// Without this, the copies of deleted textures would fill the card until a new texture happened to
// get the same address.
void GpuTextures::DropUnused() {
    const auto isUnused = [](const auto& entry) { return entry.second.original.expired(); };
    std::erase_if(m_Coloured, isUnused);
    std::erase_if(m_Grey, isUnused);
}

void GpuTextures::Clear() {
    m_Coloured.clear();
    m_Grey.clear();
}

}  // namespace engine
