#pragma once

#include <cstdint>

namespace engine {

class Texture;

// Operations on rows of adjacent RGBA pixels.

inline constexpr uint32_t kOpaque = 0xff000000;

/// A straight walk over a texture in equal steps. All numbers are in 1/2^32 pixels, with rows from
/// the top; whole numbers are pixel centres.
struct TexelWalk {
    int64_t x, y;
    int64_t stepX, stepY;
};

/// Returns `count` colours along the walk, each interpolated between the four nearest pixels.
/// Beyond the texture's edges, the edge pixels continue. The result is in the texture itself or in
/// `buffer`, which must have space for `count` rounded up to a multiple of four.
const uint32_t* Sample(const Texture& texture, TexelWalk walk, int count, uint32_t* buffer);

/// Multiplies each channel of `a` by that of `b`, where 255 counts as 1.
void Multiply(const uint32_t* a, const uint32_t* b, int count, uint32_t* out);
void Multiply(const uint32_t* a, uint32_t colour, int count, uint32_t* out);

// Where the pixels below are transparent, the result is premultiplied by its alpha.

/// Blends colours over the pixels, by their alpha.
void BlendAlpha(const uint32_t* colours, int count, uint32_t* pixels);
/// Adds colours to the pixels, multiplied by their alpha.
void BlendAdditive(const uint32_t* colours, int count, uint32_t* pixels);

}  // namespace engine
