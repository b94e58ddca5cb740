/*
 * Decodes a picture with whichever SDL_image decoder recognises it, and copies the pixels into a
 * texture as RGBA. A failure in any of the SDL steps ends in the same null surface, and returns
 * null with SDL's message.
 */
#include "engine/window/Pictures.h"

#include <SDL_image.h>

#include "engine/drawing/Texture.h"

namespace engine {
namespace {

using Surface = std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)>;

Surface Owned(SDL_Surface* surface) {
    return {surface, &SDL_FreeSurface};
}

}  // namespace

std::shared_ptr<Texture> DecodePicture(const std::string& bytes, std::string& error) {
    constexpr int kCloseStream = 1;
    SDL_RWops* stream = SDL_RWFromConstMem(bytes.data(), static_cast<int>(bytes.size()));
    // SDL_image closes the stream, even when decoding fails.
    Surface surface = Owned(stream ? IMG_Load_RW(stream, kCloseStream) : nullptr);
    if (surface && surface->format->format != SDL_PIXELFORMAT_RGBA32)
        surface = Owned(SDL_ConvertSurfaceFormat(surface.get(), SDL_PIXELFORMAT_RGBA32, 0));
    if (!surface) {
        error = SDL_GetError();
        return nullptr;
    }
    const auto width = static_cast<size_t>(surface->w), height = static_cast<size_t>(surface->h);
    std::vector<uint32_t> pixels;
    pixels.reserve(width * height + 1);  // as a texture wants it
    const auto* row = static_cast<const uint32_t*>(surface->pixels);
    // Moves by the pitch, not the width, as rows of a surface may end in padding.
    for (size_t y = 0; y < height; ++y, row += surface->pitch / sizeof(uint32_t))
        pixels.insert(pixels.end(), row, row + width);
    return std::make_shared<Texture>(surface->w, surface->h, std::move(pixels));
}

}  // namespace engine
