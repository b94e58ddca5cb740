/*
 * Makes changed copies of pictures and shares them through a list. ApplyTo looks for a copy made
 * from the same picture version with equal effects, and otherwise makes one by masking, shaping
 * and dissolving, in this order. Mask reads the original picture and overwrites all pixels, so it
 * has to come first; the others change what they find. Dissolving compares a pattern of shards,
 * computed once, with the progress of the effect.
 */
#include "engine/drawing/TextureEffects.h"

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <utility>
#include <vector>

#include "engine/drawing/DrawList.h"
#include "engine/drawing/PixelRow.h"
#include "engine/drawing/Texture.h"
#include "engine/maths/Maths.h"
#include "engine_core/Clock.h"

namespace engine {
namespace {

// The version stands for the original, so the list does not keep that alive, and a picture whose
// pixels have changed gets a new copy.
struct CachedCopy {
    uint64_t original;  // its version
    TextureEffects effects;
    std::shared_ptr<const Texture> texture;
    double lastUse;  // seconds
};

std::vector<CachedCopy>& TheCopies() {
    static auto* const copies = new std::vector<CachedCopy>;
    return *copies;
}

// --- dissolving ---

constexpr int kPattern = 128;  // pixels along each side
constexpr int kShards = 5;     // about this many shards along each side

/// Returns a pseudo-random number from 0 to 1 that only depends on the arguments.
float Noise(int x, int y, uint32_t seed) {
    // Unsigned numbers wrap around, so negative coordinates and overflow are well defined here.
    uint32_t mixed = static_cast<uint32_t>(x) * 0x9e3779b1 + static_cast<uint32_t>(y) * 0x85ebca77 +
                     seed * 0xc2b2ae3d;
    mixed = (mixed ^ mixed >> 15) * 0x2c1b3c6d;
    mixed = (mixed ^ mixed >> 12) * 0x297a2d39;
    // A float holds 24 bits exactly, so the result stays just below 1.
    return static_cast<float>((mixed ^ mixed >> 15) >> 8) / (1 << 24);
}

/// Returns when a point disappears, 0 to 1. Shards start at different times, and shrink inwards.
float DissolveTimeAt(Vec2 position) {
    constexpr float kOwnShare = 0.55f, kHalfShard = 0.45f;
    // Each cell of the grid has one shard, with its middle at a random place. A point is at most
    // 1.42 from the middle in its own cell, while those beyond the two cells on each side are at
    // least 2 away, so the loops need not go further.
    const int column = static_cast<int>(position.x), row = static_cast<int>(position.y);
    float nearest = INFINITY, second = INFINITY, own = 0;
    for (int y = row - 2; y <= row + 2; ++y)
        for (int x = column - 2; x <= column + 2; ++x) {
            const Vec2 middle{static_cast<float>(x) + Noise(x, y, 0),
                              static_cast<float>(y) + Noise(x, y, 1)};
            const float distance = Distance(position, middle);
            // Must run before `nearest` changes: when a middle at 0.3 replaces one at 0.5, the old
            // 0.5 becomes the second.
            second = std::min(second, std::max(distance, nearest));
            if (distance >= nearest) continue;
            nearest = distance;
            own = Noise(x, y, 2);
        }
    // The two distances are equal on the border between shards and differ more towards the middle.
    // A shard with an `own` of 0.4 starts to disappear at its border at 0.22 and is gone by 0.67.
    return own * kOwnShare + Clamp01((second - nearest) / 2 / kHalfShard) * (1 - kOwnShare);
}

/// When each pixel disappears, as shades of grey. All shades are equally frequent, so that the
/// picture dissolves evenly.
const Texture& TheShards() {
    static const auto* const shards = [] {
        constexpr float kEach = static_cast<float>(kShards) / kPattern;
        std::vector<std::pair<float, size_t>> times;
        for (int y = 0; y < kPattern; ++y)
            for (int x = 0; x < kPattern; ++x)
                times.emplace_back(
                    DissolveTimeAt({static_cast<float>(x) * kEach, static_cast<float>(y) * kEach}),
                    times.size());
        // Replaces the times by their ranks. Of 16384 pixels, 64 get each shade: ranks 0 to 63
        // become 0, and the last ones 255.
        std::ranges::sort(times);
        std::vector<uint32_t> pixels(times.size());
        for (size_t i = 0; i < times.size(); ++i)
            pixels[times[i].second] = static_cast<uint32_t>(i * 256 / times.size()) * 0x01010101;
        return new Texture(kPattern, kPattern, std::move(pixels));
    }();
    return *shards;
}

void Dissolve(int width, int height, const TextureEffects& effects, std::vector<uint32_t>& pixels) {
    constexpr int kSoft = 10, kEdge = 34;  // in shades
    constexpr uint32_t kEdgeColour = 0x0032200b;
    constexpr int64_t kPixel = int64_t{1} << 32;
    // Half dissolved, 12 of 24, gives 127. At 24 it is 255, which no moment exceeds, so nothing
    // remains visible.
    const int now = 255 * effects.dissolved / TextureEffects::kFullyDissolved;
    std::vector<uint32_t> buffer(static_cast<size_t>(width) + 4);
    // Stretches the pattern once over the whole picture, in fixed point with 32 bits for the
    // fraction. For a width of 256, a step is half a pattern pixel.
    const int64_t stepX = kPixel * kPattern / width, stepY = kPixel * kPattern / height;
    for (int y = 0; y < height; ++y) {
        const uint32_t* const moments = Sample(
            TheShards(), {stepX / 2 - kPixel / 2, stepY * y + stepY / 2 - kPixel / 2, stepX, 0},
            width, buffer.data());
        for (int x = 0; x < width; ++x) {
            uint32_t& pixel = pixels[static_cast<size_t>(y * width + x)];
            int moment = static_cast<int>(moments[x] & 255);
            // The row adds up to 204 and the shard at most 51, so the sum stays within 255. Upper
            // rows get smaller moments and disappear first.
            if (effects.dissolvesFromAbove) moment = moment / 5 + 204 * y / height;
            const int left = std::max(moment - now, 0);
            // Pixels with 34 or more shades left are not touched yet.
            if (left >= kEdge || pixel >> 24 == 0) continue;
            // Read before the pixel is overwritten below. The alpha falls only over the last 10
            // shades, after the colour has begun to change: with 5 left, an alpha of 200 becomes
            // 100.
            const uint32_t alpha =
                (pixel >> 24) * static_cast<uint32_t>(std::min(left, kSoft)) / kSoft;
            pixel = Mixed(kEdgeColour, pixel, static_cast<float>(left) / kEdge) & 0x00ffffff;
            pixel |= alpha << 24;
        }
    }
}

// --- shapes and masks ---

uint32_t Shape(uint32_t pixel) {
    constexpr uint32_t kMinAlpha = 0x90;  // lights and shadows are more transparent
    const uint32_t alpha = pixel >> 24;
    // Stretches the alphas above 0x90 to the full range, so that outlines keep soft edges: 145
    // becomes 2, 200 becomes 128 and 255 stays.
    return 0x00ffffff | (alpha > kMinAlpha ? (alpha - kMinAlpha) * 255 / (255 - kMinAlpha) : 0)
                            << 24;
}

void Mask(const Texture& picture, const TextureEffects& effects, std::vector<uint32_t>& pixels) {
    const int width = picture.Width(), height = picture.Height();
    for (int y = 0; y < height; ++y)
        for (int x = 0; x < width; ++x) {
            // Takes the middle of the pixel. Rows run from the top but texture coordinates from
            // the bottom, hence the subtraction from 1.
            const Vec2 uv{(static_cast<float>(x) + 0.5f) / static_cast<float>(width),
                          1 - (static_cast<float>(y) + 0.5f) / static_cast<float>(height)};
            // Reads from the picture, not from `pixels`, as the transform may lead to a pixel that
            // this loop has already overwritten.
            const uint32_t colour = picture.At(effects.uvTransform.At(uv));
            const uint32_t mask = effects.mask->At(effects.maskUvTransform.At(uv));
            // A grey of 128 with full alpha gives 32640, which turns a picture alpha of 200 into
            // 100. Dividing only at the end loses less precision, and the largest product, 255
            // cubed, fits into 32 bits.
            const uint32_t opacity = (Greyed(mask) & 255) * (mask >> 24);  // of 255 * 255
            pixels[static_cast<size_t>(y * width + x)] =
                (colour & 0x00ffffff) | (colour >> 24) * opacity / (255 * 255) << 24;
        }
}

}  // namespace

std::shared_ptr<const Texture> TextureEffects::ApplyTo(const Texture& picture) const {
    constexpr double kCacheTime = 1;  // second
    const double now = Clock::RealTime();
    std::vector<CachedCopy>& copies = TheCopies();
    for (CachedCopy& copy : copies) {
        if (copy.original != picture.Version() || copy.effects != *this) continue;
        copy.lastUse = now;
        return copy.texture;
    }
    // Old copies are removed only when a new one is made, so until then even an expired one can be
    // found and used again. Callers that still hold a removed copy keep it alive.
    std::erase_if(copies, [&](const CachedCopy& copy) { return copy.lastUse + kCacheTime < now; });
    std::vector<uint32_t> pixels(picture.Pixels().begin(), picture.Pixels().end());
    if (mask) Mask(picture, *this, pixels);
    if (isShape) std::ranges::transform(pixels, pixels.begin(), Shape);
    // Skipped at 0, because Dissolve would already remove the pixels with the earliest moments.
    if (dissolved > 0) Dissolve(picture.Width(), picture.Height(), *this, pixels);
    copies.push_back(
        {picture.Version(), *this,
         std::make_shared<Texture>(picture.Width(), picture.Height(), std::move(pixels)), now});
    return copies.back().texture;
}

}  // namespace engine
