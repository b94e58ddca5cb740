/*
 * Samples, multiplies and blends rows of packed pixels with vector arithmetic, four pixels per
 * step. Sample() rounds the walk's start and then tries the cheapest way first: a pointer into the
 * texture itself, then one row blended from two, then four texture pixels for each result. The
 * multiplying and blending functions pass a small formula to ForAll(), which splits the row into
 * groups of four and a remainder. No state is kept between calls.
 */
#include "engine/drawing/PixelRow.h"

#include <algorithm>
#include <cstring>

#include "engine/drawing/Texture.h"

namespace engine {
namespace {

// Four pixels are processed at a time: red and blue as eight 16-bit numbers, green and alpha as
// eight others. Sums must stay below 2^16.
using Pixels = uint32_t __attribute__((vector_size(16)));
using Lanes = uint16_t __attribute__((vector_size(16)));
using PixelPairs = uint64_t __attribute__((vector_size(16)));
constexpr int kPixels = 4;

struct Channels {
    Lanes redBlue, greenAlpha;  // each 0..255
};

Lanes AsLanes(Pixels pixels) {
    return reinterpret_cast<Lanes>(pixels);
}
Pixels AsPixels(Lanes lanes) {
    return reinterpret_cast<Pixels>(lanes);
}
Channels Split(Pixels pixels) {
    // Red is the lowest byte and alpha the highest, so each 16-bit half holds red or blue below
    // green or alpha.
    return {AsLanes(pixels) & 255, AsLanes(pixels) >> 8};
}
Pixels Joined(Lanes redBlue, Lanes greenAlpha) {
    // Both inputs must be 255 at most: a higher red or blue would spill into green or alpha.
    return AsPixels(redBlue | greenAlpha << 8);
}

/// Divides products of two channels by 255, with rounding.
Lanes Reduced(Lanes products) {
    // Adding 1/256 of the product turns the division by 256 into one by 255. For 255 * 255 =
    // 65025, the sums are 65153 and 65153 + 254 = 65407, which still fits in 16 bits, and the
    // result is 255.
    products += 128;
    return (products + (products >> 8)) >> 8;
}

Pixels Product(Pixels a, Pixels b) {
    const Channels one = Split(a), other = Split(b);
    return Joined(Reduced(one.redBlue * other.redBlue), Reduced(one.greenAlpha * other.greenAlpha));
}

Lanes Alphas(Pixels pixels) {
    const Pixels alpha = pixels >> 24;
    return AsLanes(alpha | alpha << 16);
}

/// Sets each pixel of `out` to the result of `mix` for the pixels of `a` and `b`.
template <class Mix>
void ForAll(const uint32_t* a, const uint32_t* b, int count, uint32_t* out, Mix mix) {
    int i = 0;
    // Both inputs are loaded before the result is stored, so `out` may be the same row as `a` or
    // `b`; the blend functions rely on it. memcpy permits rows that are not aligned to 16 bytes.
    for (; i + kPixels <= count; i += kPixels) {
        Pixels fromA, fromB;
        std::memcpy(&fromA, a + i, sizeof(Pixels));
        std::memcpy(&fromB, b + i, sizeof(Pixels));
        const Pixels mixed = mix(fromA, fromB);
        std::memcpy(out + i, &mixed, sizeof(Pixels));
    }
    // Up to three remaining pixels go through the same formula in the first lane, so nothing
    // beyond `count` is read or written.
    for (; i < count; ++i) out[i] = mix(Pixels{a[i]}, Pixels{b[i]})[0];
}

/// Interpolates from `a` to `b`, with weights in 1/256.
Pixels Between(Pixels a, Pixels b, Pixels weights) {
    const Lanes weight = AsLanes(weights | weights << 16);
    const auto mix = [weight](Lanes x, Lanes y) {
        // `y - x` may wrap below zero, but the whole sum is 128..65408 and therefore right again
        // modulo 2^16. From 200 to 100 with weight 64: 51200 - 6400 + 128 = 44928, which gives 175
        // after the shift.
        return ((x << 8) + (y - x) * weight + 128) >> 8;
    };
    const Channels one = Split(a), other = Split(b);
    return Joined(mix(one.redBlue, other.redBlue), mix(one.greenAlpha, other.greenAlpha));
}

/// Four pixels from different places, and the right neighbour of each.
struct Neighbours {
    Pixels left, right;

    Neighbours(const uint32_t* a, const uint32_t* b, const uint32_t* c, const uint32_t* d) {
        const Pixels first = Pairs(a, b), second = Pairs(c, d);
        left = __builtin_shufflevector(first, second, 0, 2, 4, 6);
        right = __builtin_shufflevector(first, second, 1, 3, 5, 7);
    }
    static Pixels Pairs(const uint32_t* one, const uint32_t* other) {
        uint64_t pairs[2];
        std::memcpy(&pairs[0], one, sizeof(uint64_t));
        std::memcpy(&pairs[1], other, sizeof(uint64_t));
        return reinterpret_cast<Pixels>(PixelPairs{pairs[0], pairs[1]});
    }
};

int64_t IntegerPart(int64_t position) {
    // Rounds down, also for negative positions: -0.25 gives -1 here and a fractional part of 192,
    // which is three quarters of the way from -1 to 0.
    return position >> 32;
}
/// Returns the fractional part in 1/256, which is the weight of the next pixel.
uint32_t FractionalPart(int64_t position) {
    return position >> 24 & 255;
}
int64_t ClampInside(int64_t position, int64_t size) {
    return std::clamp<int64_t>(position, 0, (size - 1) << 32);
}

/// The rows above and below a position.
struct Rows {
    const uint32_t *above, *below;
    uint32_t down;  // the weight of the row below

    Rows(const Texture& texture, int64_t y) {
        const int64_t position = ClampInside(y, texture.Height()), top = IntegerPart(position);
        above = texture.Pixels().data() + top * texture.Width();
        below = top + 1 < texture.Height() ? above + texture.Width() : above;
        down = FractionalPart(position);
    }
};

/// The four texture pixels around a position, and their weights.
struct BilinearSample {
    const uint32_t *above, *below;
    uint32_t across, down;

    BilinearSample(const Texture& texture, const TexelWalk& walk) {
        const Rows rows(texture, walk.y);
        const int64_t position = ClampInside(walk.x, texture.Width()), left = IntegerPart(position);
        above = rows.above + left;
        below = rows.below + left;
        across = FractionalPart(position);
        down = rows.down;
    }
    /// Does not check the texture's edges.
    BilinearSample(const uint32_t* pixels, int64_t width, const TexelWalk& walk)
        : above(pixels + IntegerPart(walk.y) * width + IntegerPart(walk.x)),
          below(above + width),
          across(FractionalPart(walk.x)),
          down(FractionalPart(walk.y)) {}
};

/// Computes each pixel along the walk from four texture pixels.
template <class SampleAt>
void MixAlong(TexelWalk walk, int count, uint32_t* out, const SampleAt& sampleAt) {
    const auto next = [&] {
        const BilinearSample sample = sampleAt(walk);
        walk.x += walk.stepX;
        walk.y += walk.stepY;
        return sample;
    };
    for (int i = 0; i < count; i += kPixels) {
        // These are initialised from left to right, so the four calls take successive positions.
        const BilinearSample a = next(), b = next(), c = next(), d = next();
        const Neighbours above(a.above, b.above, c.above, d.above);
        const Neighbours below(a.below, b.below, c.below, d.below);
        const Pixels down{a.down, b.down, c.down, d.down};
        const Pixels across{a.across, b.across, c.across, d.across};
        const Pixels mixed = Between(Between(above.left, below.left, down),
                                     Between(above.right, below.right, down), across);
        std::memcpy(out + i, &mixed, sizeof(Pixels));
    }
}

/// Works for any walk.
void SampleTurned(const Texture& texture, TexelWalk walk, int count, uint32_t* out) {
    // The index of the last pixel that MixAlong() computes, as it fills whole groups of four: 7
    // for a `count` of 5.
    const int steps = (count + kPixels - 1) / kPixels * kPixels - 1;
    const auto staysWithin = [steps](int64_t from, int64_t step, int size) {
        const int64_t to = from + step * steps, end = int64_t{size - 1} << 32;
        // The walk is straight, so checking its two ends is enough. `end` itself is excluded
        // because the unchecked sample needs a pixel to the right and a row below.
        return std::min(from, to) >= 0 && std::max(from, to) < end;
    };
    if (staysWithin(walk.x, walk.stepX, texture.Width()) &&
        staysWithin(walk.y, walk.stepY, texture.Height()))
        MixAlong(walk, count, out,
                 [pixels = texture.Pixels().data(), width = int64_t{texture.Width()}](
                     const TexelWalk& at) { return BilinearSample(pixels, width, at); });
    else
        MixAlong(walk, count, out,
                 [&texture](const TexelWalk& at) { return BilinearSample(texture, at); });
}

/// Samples a single row, without checking where it ends.
void SampleRow(const uint32_t* row, int64_t x, int64_t step, int count, uint32_t* out) {
    // The fractions are stepped as 32-bit numbers that wrap at whole pixels, while `x` keeps the
    // full position for the addresses.
    const auto fractionAt = [&](int n) { return static_cast<uint32_t>(x + n * step); };
    Pixels across{fractionAt(0), fractionAt(1), fractionAt(2), fractionAt(3)};
    const uint32_t acrossStep = static_cast<uint32_t>(kPixels * step);
    for (int i = 0; i < count; i += kPixels, x += kPixels * step, across += acrossStep) {
        const auto at = [&](int n) { return row + IntegerPart(x + n * step); };
        const Neighbours four(at(0), at(1), at(2), at(3));
        const Pixels mixed = Between(four.left, four.right, across >> 24);
        std::memcpy(out + i, &mixed, sizeof(Pixels));
    }
}

/// For a walk that stays between two rows: first blends them into one. False when that row would be
/// too long, or the walk is outside the texture.
bool SampleUpright(const Texture& texture, TexelWalk walk, int count, uint32_t* out) {
    constexpr int64_t kMaxLength = 1024;
    // Reaches past the surplus pixels of the last group of four. The 2 added below covers the
    // right neighbour, and one more because `end` is exclusive.
    const int64_t lastX = walk.x + walk.stepX * (count + kPixels - 1);
    const int64_t first = IntegerPart(std::min(walk.x, lastX)),
                  end = IntegerPart(std::max(walk.x, lastX)) + 2;
    const int64_t from = std::max<int64_t>(first, 0), to = std::min<int64_t>(end, texture.Width());
    if (from >= to || end - first > kMaxLength) return false;

    const Rows rows(texture, walk.y);
    uint32_t row[kMaxLength];
    // Entry 0 of `row` stands for column `first`, which may be negative: if it is -3, the
    // texture's pixels begin at entry 3, and entries 0 to 2 repeat the first of them.
    uint32_t* const inside = row + (from - first);
    uint32_t* const behind = row + (to - first);
    ForAll(rows.above + from, rows.below + from, static_cast<int>(to - from), inside,
           [down = Pixels{} + rows.down](Pixels a, Pixels b) { return Between(a, b, down); });
    std::fill(row, inside, *inside);
    std::fill(behind, row + (end - first), behind[-1]);
    SampleRow(row, walk.x - (first << 32), walk.stepX, count, out);
    return true;
}

/// Returns the texture's own pixels if the walk goes from pixel centre to pixel centre, else null.
const uint32_t* FindStraight(const Texture& texture, const TexelWalk& walk, int count) {
    const int64_t lastX = walk.x + walk.stepX * (count - 1);
    // With both ends on pixel centres and `count - 1` pixels between them, each step is one pixel
    // to the right, apart from a drift too small to change a weight.
    const bool isStraight = FractionalPart(walk.x) == 0 && FractionalPart(lastX) == 0 &&
                            FractionalPart(walk.y) == 0 &&
                            IntegerPart(lastX) - IntegerPart(walk.x) == count - 1;
    if (!isStraight || walk.x < 0 || IntegerPart(lastX) >= texture.Width()) return nullptr;
    // `walk.y` needs no range check, as Rows clamps it.
    return Rows(texture, walk.y).above + IntegerPart(walk.x);
}

}  // namespace

const uint32_t* Sample(const Texture& texture, TexelWalk walk, int count, uint32_t* buffer) {
    constexpr int64_t kHalfWeight = 1 << 23;  // so that weights are rounded
    // FractionalPart() cuts off, so half of 1/256 is added first: 2.999 becomes about 3.001 and
    // counts as the centre of pixel 3.
    walk.x += kHalfWeight;
    walk.y += kHalfWeight;
    const int64_t lastY = walk.y + walk.stepY * (count - 1);
    // If the first and the last pixel share their rows and weight, so do those between, and one
    // blended row serves them all.
    const bool isUpright = IntegerPart(walk.y) == IntegerPart(lastY) &&
                           FractionalPart(walk.y) == FractionalPart(lastY);
    if (isUpright)
        if (const uint32_t* pixels = FindStraight(texture, walk, count)) return pixels;
    if (!isUpright || !SampleUpright(texture, walk, count, buffer))
        SampleTurned(texture, walk, count, buffer);
    return buffer;
}

void Multiply(const uint32_t* a, const uint32_t* b, int count, uint32_t* out) {
    ForAll(a, b, count, out, Product);
}

void Multiply(const uint32_t* a, uint32_t colour, int count, uint32_t* out) {
    // The formula ignores its second input, so `a` is passed twice. Adding to a zero vector copies
    // `colour` into all four lanes.
    ForAll(a, a, count, out,
           [by = Pixels{} + colour](Pixels pixels, Pixels) { return Product(pixels, by); });
}

void BlendAlpha(const uint32_t* colours, int count, uint32_t* pixels) {
    ForAll(pixels, colours, count, pixels, [](Pixels old, Pixels colour) {
        // The colour's own alpha is replaced by 255 so that the alpha channel is blended like the
        // others: over a transparent pixel, a channel of 200 with alpha 128 has weight 129 and
        // gives 101, with a resulting alpha of 128.
        const Pixels alpha = colour >> 24;
        return Between(old, colour | kOpaque, alpha + (alpha >> 7));  // 256 is fully opaque
    });
}

void BlendAdditive(const uint32_t* colours, int count, uint32_t* pixels) {
    ForAll(pixels, colours, count, pixels, [](Pixels x, Pixels y) {
        const Channels old = Split(x), colour = Split(y | kOpaque);
        const Lanes alpha = Alphas(y);
        const auto sum = [alpha](Lanes a, Lanes b) {
            const Lanes both = a + Reduced(b * alpha);
            // A sum above 255 has bit 8 set, so the subtraction gives all ones and the result is
            // 255, as for 200 + 100. Smaller sums pass unchanged.
            return (both | (0 - (both >> 8))) & 255;  // at most 255
        };
        return Joined(sum(old.redBlue, colour.redBlue), sum(old.greenAlpha, colour.greenAlpha));
    });
}

}  // namespace engine
