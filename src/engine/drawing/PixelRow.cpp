#include "engine/drawing/PixelRow.h"

#include <algorithm>
#include <cstring>

#include "engine/drawing/Texture.h"

namespace engine {
namespace {

// Four pixels are reckoned with at a time: red and blue as eight numbers of 16 bits, green and
// alpha as eight others. Nothing is lost as long as sums stay below 2^16.
using Pixels = uint32_t __attribute__((vector_size(16)));
using Lanes = uint16_t __attribute__((vector_size(16)));
using Couple = uint64_t __attribute__((vector_size(16)));
constexpr int kPixels = 4;

constexpr uint32_t kOpaque = 0xff000000;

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
    return {AsLanes(pixels) & 255, AsLanes(pixels) >> 8};
}
Pixels Joined(Lanes redBlue, Lanes greenAlpha) {
    return AsPixels(redBlue | greenAlpha << 8);
}

/// Products of two channels, divided by 255 and rounded.
Lanes Reduced(Lanes products) {
    products += 128;
    return (products + (products >> 8)) >> 8;
}

Lanes Alphas(Pixels pixels) {
    const Pixels alpha = pixels >> 24;
    return AsLanes(alpha | alpha << 16);
}

/// Each pixel of `out` becomes what `mix` makes of those in `a` and `b`.
template <class Mix>
void ForAll(const uint32_t* a, const uint32_t* b, int count, uint32_t* out, Mix mix) {
    int i = 0;
    for (; i + kPixels <= count; i += kPixels) {
        Pixels fromA, fromB;
        std::memcpy(&fromA, a + i, sizeof(Pixels));
        std::memcpy(&fromB, b + i, sizeof(Pixels));
        const Pixels mixed = mix(fromA, fromB);
        std::memcpy(out + i, &mixed, sizeof(Pixels));
    }
    for (; i < count; ++i) out[i] = mix(Pixels{a[i]}, Pixels{b[i]})[0];
}

/// Reads a texture between its pixels, with weights of 1/256.
class Sampler {
  public:
    /// The rows above and below a place.
    struct Rows {
        const uint32_t *above, *below;
        uint32_t share;  // of the one below
    };

    explicit Sampler(const Texture& texture)
        : m_Pixels(texture.Pixels().data()), m_Width(texture.Width()), m_Height(texture.Height()) {}

    Rows RowsAt(int64_t y) const {
        const int64_t place = Inside(y, m_Height), top = Whole(place);
        const uint32_t* const above = m_Pixels + top * m_Width;
        return {above, top + 1 < m_Height ? above + m_Width : above, Share(place)};
    }

    /// The colours at two places, each with the rows around it.
    void ReadTwo(int64_t x1, const Rows& rows1, int64_t x2, const Rows& rows2,
                 uint32_t* out) const {
        x1 = Inside(x1, m_Width), x2 = Inside(x2, m_Width);
        const int64_t left1 = Whole(x1), left2 = Whole(x2);
        const Channels above = Split(Pairs(rows1.above + left1, rows2.above + left2));
        const Channels below = Split(Pairs(rows1.below + left1, rows2.below + left2));
        const Lanes down = Twice(Pixels{rows1.share, rows1.share, rows2.share, rows2.share});
        const uint32_t right1 = Share(x1), right2 = Share(x2);
        const Lanes across = Twice(Pixels{256 - right1, right1, 256 - right2, right2});
        const Pixels both =
            Joined(SumOfPairs(Between(above.redBlue, below.redBlue, down) * across),
                   SumOfPairs(Between(above.greenAlpha, below.greenAlpha, down) * across));
        out[0] = both[0];
        out[1] = both[2];
    }

    /// The texture's own pixels, where the walk meets the middle of one after the other.
    const uint32_t* Straight(const TexelWalk& walk, int count) const {
        const int64_t last = walk.x + walk.stepX * (count - 1);
        const bool isInside =
            walk.x >= 0 && Whole(last) < m_Width && walk.y >= 0 && Whole(walk.y) < m_Height;
        const bool isStraight = Share(walk.x) == 0 && Share(last) == 0 && Share(walk.y) == 0 &&
                                Whole(last) - Whole(walk.x) == count - 1;
        return isInside && isStraight ? m_Pixels + Whole(walk.y) * m_Width + Whole(walk.x)
                                      : nullptr;
    }

  private:
    static int64_t Whole(int64_t place) { return place >> 32; }
    static uint32_t Share(int64_t place) { return place >> 24 & 255; }
    static int64_t Inside(int64_t place, int64_t size) {
        return std::clamp<int64_t>(place, 0, (size - 1) << 32);
    }

    static Lanes Twice(Pixels numbers) { return AsLanes(numbers | numbers << 16); }
    /// What lies right of the last pixel of a row does not count, but is read: textures have one
    /// more than they show.
    static Pixels Pairs(const uint32_t* first, const uint32_t* second) {
        uint64_t pairs[2];
        std::memcpy(&pairs[0], first, sizeof(uint64_t));
        std::memcpy(&pairs[1], second, sizeof(uint64_t));
        return reinterpret_cast<Pixels>(Couple{pairs[0], pairs[1]});
    }
    static Lanes Between(Lanes a, Lanes b, Lanes share) {
        return ((a << 8) + (b - a) * share + 128) >> 8;
    }
    static Lanes SumOfPairs(Lanes products) {
        const Pixels pixels = AsPixels(products);
        return (products + AsLanes(__builtin_shufflevector(pixels, pixels, 1, 0, 3, 2)) + 128) >> 8;
    }

    const uint32_t* m_Pixels;
    int64_t m_Width, m_Height;
};

}  // namespace

const uint32_t* Sample(const Texture& texture, TexelWalk walk, int count, uint32_t* room) {
    constexpr int64_t kHalfShare = 1 << 23;  // so that shares are rounded
    walk.x += kHalfShare;
    walk.y += kHalfShare;
    const Sampler sampler(texture);
    constexpr int kShare = 24;
    const int64_t lastY = walk.y + walk.stepY * (count - 1);
    if (walk.y >> kShare != lastY >> kShare) {
        for (int i = 0; i < count; i += 2, walk.x += 2 * walk.stepX, walk.y += 2 * walk.stepY)
            sampler.ReadTwo(walk.x, sampler.RowsAt(walk.y), walk.x + walk.stepX,
                            sampler.RowsAt(walk.y + walk.stepY), room + i);
        return room;
    }
    if (const uint32_t* pixels = sampler.Straight(walk, count)) return pixels;
    const Sampler::Rows rows = sampler.RowsAt(walk.y);
    for (int i = 0; i < count; i += 2, walk.x += 2 * walk.stepX)
        sampler.ReadTwo(walk.x, rows, walk.x + walk.stepX, rows, room + i);
    return room;
}

void Multiply(const uint32_t* a, const uint32_t* b, int count, uint32_t* out) {
    ForAll(a, b, count, out, [](Pixels x, Pixels y) {
        const Channels one = Split(x), other = Split(y);
        return Joined(Reduced(one.redBlue * other.redBlue),
                      Reduced(one.greenAlpha * other.greenAlpha));
    });
}

void Cover(const uint32_t* colours, int count, uint32_t* pixels) {
    ForAll(pixels, colours, count, pixels, [](Pixels x, Pixels y) {
        const Channels old = Split(x), colour = Split(y);
        const Lanes alpha = Alphas(y), rest = 255 - alpha;
        return Joined(Reduced(old.redBlue * rest + colour.redBlue * alpha),
                      Reduced(old.greenAlpha * rest + colour.greenAlpha * alpha)) |
               kOpaque;
    });
}

void Brighten(const uint32_t* colours, int count, uint32_t* pixels) {
    ForAll(pixels, colours, count, pixels, [](Pixels x, Pixels y) {
        const Channels old = Split(x), colour = Split(y);
        const Lanes alpha = Alphas(y);
        const auto sum = [alpha](Lanes a, Lanes b) {
            const Lanes both = a + Reduced(b * alpha);
            return (both | (0 - (both >> 8))) & 255;  // at most 255
        };
        return Joined(sum(old.redBlue, colour.redBlue), sum(old.greenAlpha, colour.greenAlpha)) |
               kOpaque;
    });
}

}  // namespace engine
