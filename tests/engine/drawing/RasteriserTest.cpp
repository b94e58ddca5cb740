/*
 * Checks the software rasteriser by its pixels in three ways: against colours worked out by hand,
 * against a slow reference calculation for textured parallelograms, and by comparing a Rasteriser
 * that is kept between frames with a one-off Rasterise of the same scene. The last way covers
 * redrawing of changed areas and skipping of hidden pictures, where remembered state could leave
 * stale pixels. Textures come from seeded noise, so failures repeat. Colours are packed with red
 * in the lowest byte and alpha in the highest; drawing coordinates go upwards, while pixel rows
 * start at the top.
 */
#include "engine/drawing/Rasteriser.h"

#include <gmock/gmock.h>

#include <random>

#include "engine/drawing/Texture.h"
#include "engine/maths/Maths.h"

namespace engine {
namespace {

constexpr uint32_t kRed = 0xff0000ff, kGreen = 0xff00ff00;

// Corners go from lower left to upper left, upper right and lower right, with v = 1 at the top.
// The two triangles share the diagonal from lower left to upper right.
void AddQuad(DrawList& list, Rect area, uint32_t colour, const DrawStyle& style = {}) {
    const Vertex corners[] = {{{area.x, area.y}, {0, 0}, colour},
                              {{area.x, area.Top()}, {0, 1}, colour},
                              {{area.Right(), area.Top()}, {1, 1}, colour},
                              {{area.Right(), area.y}, {1, 0}, colour}};
    const uint32_t indices[] = {0, 1, 2, 0, 2, 3};
    list.Add(style, corners, indices);
}

TEST(Rasteriser, AdjacentTrianglesCoverEachPixelExactlyOnce) {
    DrawList list;
    list.Clear(kBlack);
    const DrawStyle adding{nullptr, Blend::Additive};
    // A fan around an odd centre: pixels drawn twice would be brighter than 0x40.
    const Vertex fan[] = {{{7.3f, 9.1f}, {}, 0xff000040}, {{0, 0}, {}, 0xff000040},
                          {{0, 16}, {}, 0xff000040},      {{5.5f, 16}, {}, 0xff000040},
                          {{16, 16}, {}, 0xff000040},     {{16, 0}, {}, 0xff000040}};
    // Two of the five triangles, 0 4 3 and 0 1 5, wind the other way round, so both directions
    // must be filled. A pixel missed at a shared edge would stay black.
    const uint32_t indices[] = {0, 1, 2, 0, 2, 3, 0, 4, 3, 0, 4, 5, 0, 1, 5};
    list.Add(adding, fan, indices);
    EXPECT_THAT(Rasterise(list, 16, 16), testing::Each(0xff000040));
}

TEST(Rasteriser, BlendsAndClips) {
    DrawList list;
    list.Clear({0, 0, 1, 1});
    AddQuad(list, {0, 0, 3, 1}, 0x800000ff);
    AddQuad(list, {0, 0, 3, 1}, kGreen, {nullptr, Blend::Additive, false, true, {1, 0, 1, 1}});
    AddQuad(list, {2, 0, 1, 1}, kRed, {nullptr, Blend::Alpha, true});
    // Half-transparent red over blue gives red 255 * 128 / 255 = 0x80 and leaves blue at 0x7f. The
    // clip lets green reach the middle pixel alone. In the last pixel, opaque red turned grey is
    // 0.299 * 255 = 76 = 0x4c in each channel.
    EXPECT_THAT(Rasterise(list, 3, 1), testing::ElementsAre(0xff7f0080, 0xff7fff80, 0xff4c4c4c));
}

TEST(Rasteriser, SkipsShapesWithInvalidCoordinates) {
    DrawList list;
    list.Clear(kBlack);
    AddQuad(list, {0, NAN, 8, 8}, kRed);
    // Cut to the image, this quad would paint it red; it is expected to be dropped as a whole
    // instead.
    AddQuad(list, {0, 0, 1e30f, 8}, kRed);
    EXPECT_THAT(Rasterise(list, 8, 8), testing::Each(0xff000000));
    // The positions are valid here, so the triangle is really drawn and the bad texture
    // coordinates reach the sampling code.
    Vertex corners[] = {{{0, 0}, {NAN, 0}}, {{0, 8}, {0, NAN}}, {{8, 0}, {0, INFINITY}}};
    const uint32_t indices[] = {0, 1, 2};
    list.Add({std::make_shared<Texture>(2, 2)}, corners, indices);
    Rasterise(list, 8, 8);  // must not read outside the texture
}

using Pixel = std::array<float, 4>;

Pixel ToPixel(uint32_t colour) {
    Pixel pixel;
    // Multiplication binds tighter than the shift, and the shift tighter than the mask, so channel
    // i is byte i: red, green, blue, alpha, each from 0 to 255.
    for (int i = 0; i < 4; ++i) pixel[i] = static_cast<float>(colour >> 8 * i & 255);
    return pixel;
}

/// `clearEdge` is the width of its transparent edges.
std::shared_ptr<Texture> Noise(int width, int height, int clearEdge = 0) {
    // The standard fixes the output of mt19937 for a given seed, so the texture is the same on
    // each platform.
    std::mt19937 random(1);
    std::vector<uint32_t> pixels(static_cast<size_t>(width * height));
    for (int i = 0; i < width * height; ++i) {
        const int x = i % width, y = i / width;
        const uint32_t pixel = random();
        // The distance to the nearest border is 0 on the outermost pixels, so a clearEdge of 0
        // clears nothing.
        const bool isClear = std::min({x, y, width - 1 - x, height - 1 - y}) < clearEdge;
        // Only alpha is removed. The random colour stays and still takes part in filtering,
        // because TexelAt blends each channel on its own.
        pixels[static_cast<size_t>(i)] = isClear ? pixel & 0x00ffffff : pixel;
    }
    return std::make_shared<Texture>(width, height, std::move(pixels));
}

/// A picture drawn as a parallelogram, and the expected colours of its pixels.
struct Picture {
    const char* name;
    // `corner` is where the texture's lower left lands; `across` and `up` are the edges starting
    // there. They must not be parallel, since At divides by the area they span.
    Vec2 corner, across, up;
    int width = 13, height = 9;  // of the texture
    // `colour` tints the lower edge and `colourAbove` the upper one, with a linear change between
    // them.
    uint32_t colour = 0xffffffff, colourAbove = 0xffffffff;
    bool grey = false;
    Blend blend = Blend::Alpha;
    int clearEdge = 0;

    void AddTo(DrawList& list, const std::shared_ptr<Texture>& texture) const {
        const Vertex corners[] = {{corner, {0, 0}, colour},
                                  {corner + up, {0, 1}, colourAbove},
                                  {corner + across + up, {1, 1}, colourAbove},
                                  {corner + across, {1, 0}, colour}};
        const uint32_t indices[] = {0, 1, 2, 0, 2, 3};
        list.Add({texture, blend, grey}, corners, indices);
    }

    /// `x` and `y` are in texture pixels from the centre of the upper left one.
    static Pixel TexelAt(const Texture& texture, float x, float y) {
        // Clamping repeats the outermost texels across the outer half texel, and lets a texture of
        // width or height 1 work.
        x = std::clamp(x, 0.0f, texture.Width() - 1.0f);
        y = std::clamp(y, 0.0f, texture.Height() - 1.0f);
        Pixel sum{};
        for (int row = 0; row < texture.Height(); ++row)
            for (int column = 0; column < texture.Width(); ++column) {
                // The weight falls linearly to 0 at a distance of one texel, so at most four
                // texels count and their weights add up to 1. For x = 2.25, column 2 gets 0.75 and
                // column 3 gets 0.25.
                const float weight = std::max(0.0f, 1 - std::abs(x - column)) *
                                     std::max(0.0f, 1 - std::abs(y - row));
                const Pixel texel = ToPixel(texture.Pixels()[row * texture.Width() + column]);
                for (int i = 0; i < 4; ++i) sum[i] += texel[i] * weight;
            }
        return sum;
    }

    /// Returns nullopt near the edges and outside.
    std::optional<Pixel> At(Vec2 middle, const Texture& texture, Pixel background) const {
        const Vec2 from = middle - corner;
        // Solves from = u * across + v * up by Cramer's rule. The area is signed, which keeps
        // mirrored pictures right: for "mirrored", the point (27, 12) gives size -520, u = -260 /
        // -520 = 0.5 and v = 0.5.
        const float size = across.x * up.y - across.y * up.x;
        const float u = (from.x * up.y - from.y * up.x) / size;
        const float v = (across.x * from.y - across.y * from.x) / size;
        // Leaves out a border of 2 % on each side, where a tiny difference in the edge decides
        // whether a pixel is covered at all.
        if (std::min(u, v) < 0.02f || std::max(u, v) > 0.98f) return std::nullopt;
        // Texel centres lie at halves, hence the 0.5, and rows count from the top, hence 1 - v.
        // With a width of 13, u = 0.5 gives 6, the middle column.
        Pixel pixel = TexelAt(texture, u * width - 0.5f, (1 - v) * height - 0.5f);
        const Pixel low = ToPixel(colour), high = ToPixel(colourAbove);
        // Dividing by 255 makes white a neutral tint. Alpha is tinted as well, and the blending
        // below uses the result.
        for (int i = 0; i < 4; ++i) pixel[i] *= Lerp(low[i], high[i], v) / 255;
        if (grey)
            pixel[0] = pixel[1] = pixel[2] =
                0.299f * pixel[0] + 0.587f * pixel[1] + 0.114f * pixel[2];
        const float alpha = pixel[3] / 255;
        // Additive keeps the whole background, so sums can pass 255 and are capped. Alpha itself
        // is not blended, which is why the test compares three channels.
        for (int i = 0; i < 3; ++i)
            pixel[i] = std::min(
                255.0f, background[i] * (blend == Blend::Alpha ? 1 - alpha : 1) + pixel[i] * alpha);
        return pixel;
    }
};

TEST(Rasteriser, DrawsTransformedPicturesWithExpectedColours) {
    // Each entry changes one or two things from the plain case. Where `colourAbove` is left out it
    // stays opaque white, so "shaded" goes from alpha 0x20 at the bottom to 0xff at the top.
    const Picture pictures[] = {
        {.name = "as it is", .corner = {4, 5}, .across = {13, 0}, .up = {0, 9}},
        {.name = "between pixels", .corner = {4.4f, 5.3f}, .across = {13, 0}, .up = {0, 9}},
        {.name = "stretched", .corner = {1, 2}, .across = {300, 0}, .up = {0, 31}},
        {.name = "smaller", .corner = {1, 2}, .across = {8, 0}, .up = {0, 7}},
        {.name = "mirrored", .corner = {40, 2}, .across = {-26, 0}, .up = {0, 20}},
        {.name = "upside down", .corner = {1, 39}, .across = {13, 0}, .up = {0, -9}},
        {.name = "turned", .corner = {20, 3}, .across = {25, 12}, .up = {-11, 21}},
        {.name = "on its side", .corner = {20, 3}, .across = {0, 13}, .up = {-9, 0}},
        {.name = "a line", .corner = {2, 2}, .across = {30, 0}, .up = {0, 20}, .width = 1},
        {.name = "a dot",
         .corner = {2, 2},
         .across = {30, 5},
         .up = {0, 20},
         .width = 1,
         .height = 1},
        {.name = "tinted",
         .corner = {4, 5},
         .across = {13, 0},
         .up = {0, 9},
         .colour = 0x80ff8040,
         .colourAbove = 0x80ff8040},
        {.name = "shaded",
         .corner = {4, 5},
         .across = {30, 0},
         .up = {0, 30},
         .colour = 0x20ff8040},
        {.name = "grey", .corner = {4, 5}, .across = {30, 0}, .up = {0, 30}, .grey = true},
        {.name = "bright",
         .corner = {4, 5},
         .across = {13, 0},
         .up = {0, 9},
         .blend = Blend::Additive},
        {.name = "with clear edges",
         .corner = {4, 3},
         .across = {130, 0},
         .up = {0, 40},
         .clearEdge = 3},
        {.name = "turned, with clear edges",
         .corner = {40, 3},
         .across = {70, 12},
         .up = {-31, 29},
         .clearEdge = 2},
    };
    constexpr int kWidth = 320, kHeight = 45;
    // The largest accepted difference in a channel, in steps of 255.
    constexpr float kRounding = 2.5f;
    // The same colour as in the Clear call below, packed with blue first; change both together.
    constexpr uint32_t kBackground = 0xff604020;
    for (const Picture& picture : pictures) {
        const auto texture = Noise(picture.width, picture.height, picture.clearEdge);
        DrawList list;
        list.Clear({0x20 / 255.0f, 0x40 / 255.0f, 0x60 / 255.0f, 1});
        picture.AddTo(list, texture);
        const std::vector<uint32_t> drawn = Rasterise(list, kWidth, kHeight);
        int compared = 0;
        float worst = 0;
        for (int i = 0; i < kWidth * kHeight; ++i) {
            // Turns the index into a pixel centre with y upwards: index 0, the upper left pixel,
            // is at (0.5, 44.5).
            const Vec2 middle{i % kWidth + 0.5f, kHeight - i / kWidth - 0.5f};
            const auto expected = picture.At(middle, *texture, ToPixel(kBackground));
            if (!expected) continue;
            ++compared;
            for (int channel = 0; channel < 3; ++channel)
                worst =
                    std::max(worst, std::abs(ToPixel(drawn[i])[channel] - (*expected)[channel]));
        }
        // Keeps a picture from passing because nothing was compared, for instance if it lay off
        // the screen. Even the smallest, 8 by 7, gives 56 pixels.
        EXPECT_GT(compared, 30) << picture.name;
        EXPECT_LE(worst, kRounding) << picture.name;
    }
}

/// Draws several lists in turn with the same Rasteriser.
class RedrawTest : public testing::Test {
  protected:
    static constexpr int kWidth = 300, kHeight = 200;

    // Draws a first frame, so that the first Draw in a test already has a predecessor to compare
    // with.
    RedrawTest() { Draw(); }

    DrawList List() const {
        DrawList list;
        list.Clear(kBlack);
        AddQuad(list, {0, 0, kWidth, kHeight}, 0xff402010);
        for (const auto& [area, style] : quads) AddQuad(list, area, 0xc0ffffff, style);
        return list;
    }
    /// Returns how many pixels were drawn again.
    int Draw(int width = kWidth) {
        // Each call also checks the kept image against one drawn from scratch, so a test that
        // merely calls Draw still verifies every pixel. Areas that overlapped would be counted
        // twice.
        const DrawList list = List();
        int count = 0;
        for (const PixelArea& area : m_Rasteriser.Draw(list, width, kHeight))
            count += (area.right - area.left) * (area.bottom - area.top);
        EXPECT_EQ(m_Rasteriser.Pixels(), Rasterise(list, width, kHeight));
        return count;
    }

    // Must stay declared before `quads`, whose initialiser uses it.
    std::shared_ptr<Texture> page = Noise(64, 64);
    std::vector<std::pair<Rect, DrawStyle>> quads{{{20.5f, 20, 31, 30}, {page}},
                                                  {{40, 30, 20, 40}, {page, Blend::Additive}},
                                                  {{200, 150, 64, 32}, {}}};

  private:
    Rasteriser m_Rasteriser;
};

TEST_F(RedrawTest, RedrawsOnlyChangedAreas) {
    EXPECT_EQ(Draw(), 0) << "nothing has changed";
    // More than nothing, but less than a quarter of the 60000 pixels.
    const auto isLittle = testing::AllOf(testing::Gt(0), testing::Lt(kWidth * kHeight / 4));

    quads[2].first.x += 3;
    EXPECT_THAT(Draw(), isLittle) << "moved";
    // The two overlap from x = 40 to 51.5 and y = 30 to 50, and they blend differently, so their
    // order shows.
    std::swap(quads[0], quads[1]);
    EXPECT_THAT(Draw(), isLittle) << "another one is in front";
    quads[0].second.clipped = true;
    quads[0].second.clip = {45, 35, 9, 9};
    EXPECT_THAT(Draw(), isLittle) << "cut off";
    quads.erase(quads.begin() + 2);
    EXPECT_THAT(Draw(), isLittle) << "gone";

    // As when a font adds a glyph to its page.
    page->SetPixels({0, 0, 8, 8}, std::vector<uint32_t>(64, kRed));
    // The list itself compares equal to the last one here; the change can be noticed only through
    // the texture.
    EXPECT_THAT(Draw(), isLittle) << "the same list with other pixels";
    *page = Texture(64, 64);
    EXPECT_THAT(Draw(), isLittle) << "a new texture at the same address";
    // No pixel of the old image can be kept, so all 290 * 200 = 58000 count.
    EXPECT_EQ(Draw(kWidth - 10), (kWidth - 10) * kHeight) << "another size";
}

TEST_F(RedrawTest, CachedBackgroundStaysCorrectWhenItChanges) {
    quads.push_back({{100, 90, 20, 20}, {page}});
    for (int picture = 0; picture < 12; ++picture) {
        // The last quad moves in each frame while the ones behind it mostly stand still. The
        // exceptions are frame 5, where one of them moves, and frame 8, where a new one at the
        // front of the list shifts the position of all others.
        quads.back().first.x += 3;
        if (picture == 5) quads[1].first.y -= 9;  // a part of the background
        if (picture == 8) quads.insert(quads.begin(), {{90, 60, 90, 90}, {page}});
        Draw();
    }
}

/// Overlapping upright pictures with transparent edges and an opaque middle.
class HidingTest : public testing::Test {
  protected:
    static constexpr int kWidth = 300, kHeight = 200;

    HidingTest() {
        std::vector<uint32_t> pixels(page->Pixels().begin(), page->Pixels().end());
        // Makes columns 12 to 59 and rows 9 to 49 opaque. Around them remain the clear border of 4
        // pixels and, on some sides, a strip of random alpha, so the opaque part is not centred.
        for (int y = 9; y < 50; ++y)
            for (int x = 12; x < 60; ++x) pixels[static_cast<size_t>(y * 64 + x)] |= 0xff000000;
        page->SetPixels({0, 0, 64, 64}, pixels);
    }
    /// Without `asPictures`, draws separate triangles, which are not recognised as hiding anything.
    DrawList List(bool asPictures) const {
        DrawList list;
        list.Clear(kBlack);
        for (const Rect& area : areas) {
            const Vertex corners[] = {{{area.x, area.y}, {0, 0}},
                                      {{area.x, area.Top()}, {0, 1}},
                                      {{area.Right(), area.Top()}, {1, 1}},
                                      {{area.Right(), area.y}, {1, 0}}};
            // Both variants use these corners and indices and cover the same pixels; they differ
            // only in how the triangles are handed over.
            const uint32_t indices[] = {0, 1, 2, 0, 2, 3};
            if (asPictures) {
                list.Add({page}, corners, indices);
                continue;
            }
            list.Add({page}, corners, std::span(indices).first(3));
            list.Add({page}, corners, std::span(indices).last(3));
        }
        return list;
    }
    static bool IsEmpty(const PixelArea& area) { return area.left == area.right; }

    std::shared_ptr<Texture> page = Noise(64, 64, 4);
    std::vector<Rect> areas;
};

TEST_F(HidingTest, SkippingHiddenPicturesDoesNotChangeResult) {
    std::mt19937 random(1);
    const auto randomBetween = [&](int min, int max) {
        // Gives multiples of 1/256 of the range, including min but not max. Plain arithmetic is
        // used because the results of standard distributions differ between libraries.
        return static_cast<float>(min) + static_cast<float>(random() % 256 * (max - min)) / 256;
    };
    Rasteriser rasteriser;
    for (int round = 0; round < 100; ++round) {
        if (areas.size() > 8) areas.erase(areas.begin() + random() % 8);
        // Widths may be negative, which mirrors the picture. Braces evaluate their values from
        // left to right, so the random numbers are used in a fixed order.
        areas.push_back({randomBetween(-100, 250), randomBetween(-100, 150),
                         randomBetween(-300, 300), randomBetween(9, 300)});
        // The same rasteriser serves all rounds, so skipping is tested together with partial
        // redrawing. The reference is drawn anew, without skipping.
        rasteriser.Draw(List(true), kWidth, kHeight);
        ASSERT_EQ(rasteriser.Pixels(), Rasterise(List(false), kWidth, kHeight)) << round;
    }
}

TEST_F(HidingTest, DoesNotRedrawMovementBehindOpaquePicture) {
    areas = {{100, 80, 50, 50}, {0, 0, kWidth, kHeight}};
    Rasteriser rasteriser;
    rasteriser.Draw(List(true), kWidth, kHeight);
    // Stretched to 300 by 200, the front picture is opaque from about x = 56 to 281 and y = 44 to
    // 172. The small one moves from 100–150 to 109–159 in x, within that part.
    areas[0].x += 9;
    EXPECT_THAT(rasteriser.Draw(List(true), kWidth, kHeight),
                testing::Each(testing::Truly(IsEmpty)));
    // Now it spans x = 0 to 50, behind the see-through left side, so the move must be redrawn.
    areas[0].x = 0;
    EXPECT_THAT(rasteriser.Draw(List(true), kWidth, kHeight),
                testing::Contains(testing::Not(testing::Truly(IsEmpty))));
}

}  // namespace
}  // namespace engine
