/*
 * Saves pixels as a png by wrapping them in a temporary SDL surface, and refuses a list too short
 * for the given size.
 */
#include "engine/window/PngFile.h"

#include <SDL_image.h>

namespace engine {

bool WritePng(const std::string& file, int width, int height, const std::vector<uint32_t>& pixels) {
    if (pixels.size() < static_cast<size_t>(width) * static_cast<size_t>(height)) return false;
    // The surface borrows the pixels: saving just reads them, and freeing it leaves them alone.
    SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormatFrom(
        const_cast<uint32_t*>(pixels.data()), width, height, 32, width * 4, SDL_PIXELFORMAT_RGBA32);
    if (!surface) return false;
    const bool written = IMG_SavePNG(surface, file.c_str()) == 0;
    SDL_FreeSurface(surface);
    return written;
}

}  // namespace engine
