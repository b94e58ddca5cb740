/*
 * Joins pictures into one row at half their size and saves it as WebP. Load brings each picture
 * into one pixel format, Join scales it into its place in the row, and Save encodes the result. A
 * picture that cannot be read makes Join return null, and main then saves nothing.
 */
#include <SDL_image.h>
#include <webp/encode.h>

#include <iostream>
#include <memory>
#include <string>

#include "engine_core/Files.h"

namespace {

constexpr int kGap = 12;
constexpr float kQuality = 95;  // percent

struct Free {
    void operator()(SDL_Surface* picture) const { SDL_FreeSurface(picture); }
};
using Picture = std::unique_ptr<SDL_Surface, Free>;

Picture Load(const char* file) {
    const Picture loaded(IMG_Load(file));
    if (!loaded) std::cerr << file << " cannot be read\n";
    // One format for all: SDL_SoftStretchLinear needs the same one on both sides, and
    // WebPEncodeRGBA reads bytes in the order of RGBA32.
    return Picture(loaded ? SDL_ConvertSurfaceFormat(loaded.get(), SDL_PIXELFORMAT_RGBA32, 0)
                          : nullptr);
}

/// Puts pictures side by side at half their size. Null when one cannot be read.
Picture Join(int count, char** files) {
    Picture row;
    for (int i = 0; i < count; ++i) {
        const Picture picture = Load(files[i]);
        if (!picture) return nullptr;
        const int width = picture->w / 2, height = picture->h / 2;
        // The first picture sets the height and width for all. Three pictures 200 wide need (100 +
        // 12) * 3 - 12 = 324 pixels, as no gap follows the last. A new surface is all zeros, so
        // the gaps are transparent.
        if (!row)
            row.reset(SDL_CreateRGBSurfaceWithFormat(0, (width + kGap) * count - kGap, height, 32,
                                                     SDL_PIXELFORMAT_RGBA32));
        SDL_Rect target{(width + kGap) * i, 0, width, height};
        SDL_SoftStretchLinear(picture.get(), nullptr, row.get(), &target);
    }
    return row;
}

bool Save(const SDL_Surface& row, const std::string& file) {
    uint8_t* bytes = nullptr;
    // Returns 0 on failure. Then nothing is written, and bytes is still null, which WebPFree
    // accepts.
    const size_t size = WebPEncodeRGBA(static_cast<const uint8_t*>(row.pixels), row.w, row.h,
                                       row.pitch, kQuality, &bytes);
    const bool isSaved =
        size && engine::Files::Write(file, {reinterpret_cast<const char*>(bytes), size});
    WebPFree(bytes);
    if (!isSaved) std::cerr << file << " cannot be written\n";
    return isSaved;
}

}  // namespace

int main(int count, char** arguments) {
    if (count < 3) {
        std::cerr << "picturerow ROW.webp PICTURE...: shows pictures of one size side by side, at\n"
                     "half that size and with clear gaps\n";
        return 2;
    }
    const Picture row = Join(count - 2, arguments + 2);
    return row && Save(*row, arguments[1]) ? 0 : 1;
}
