#pragma once

#include <cstdint>

namespace engine {

class Texture;

// What happens to pixels that lie side by side in a row. They are RGBA.

inline constexpr uint32_t kOpaque = 0xff000000;

/// A walk over a texture in even steps. All numbers are 1/2^32 pixels, rows from the top; whole
/// ones are the middle of a pixel.
struct TexelWalk {
    int64_t x, y;
    int64_t stepX, stepY;
};

/// The texture's colours along the walk, each between those of the four nearest pixels; beyond its
/// edges the outermost go on. They stand in the texture itself, or are put into `room`, which is
/// for a multiple of four.
const uint32_t* Sample(const Texture& texture, TexelWalk walk, int count, uint32_t* room);

/// Each channel of `a`, as much of it as that of `b` says.
void Multiply(const uint32_t* a, const uint32_t* b, int count, uint32_t* out);
void Multiply(const uint32_t* a, uint32_t colour, int count, uint32_t* out);

/// Puts colours over the pixels, as thick as their alpha says.
void Cover(const uint32_t* colours, int count, uint32_t* pixels);
/// Adds them instead.
void Brighten(const uint32_t* colours, int count, uint32_t* pixels);

}  // namespace engine
