/*
 * Renders two white tiles with red shadows into a pixel buffer and compares single pixels around
 * their edges.
 */
#include "engine/canvas/Shadow.h"

#include <gtest/gtest.h>

#include "CanvasScene.h"
#include "engine/drawing/Rasteriser.h"

namespace engine {
namespace {

TEST(Shadow, IsDrawnBehindGraphicAndExtendsBeyondIt) {
    constexpr int kSize = 750;
    // Red is the lowest byte and alpha the highest.
    constexpr uint32_t kSeen = 0xffffffff, kDark = 0xff0000ff, kNothing = 0xff000000;
    CanvasScene scene(kSize, kSize);
    const auto shadowOf = [&](Vec2 centre) {
        auto* shadow = CanvasScene::Tile(scene.Root(), centre, {100, 100})->Owner()->Add<Shadow>();
        shadow->colour = {1, 0, 0, 1};
        return shadow;
    };
    shadowOf({-200, 0});
    shadowOf({200, 0})->spread = 10;

    const std::vector<uint32_t> pixels = Rasterise(CanvasScene::Frame(), kSize, kSize);
    const auto at = [&](int x, int y) {  // from the centre, y upwards
        return pixels[static_cast<size_t>((kSize / 2 - y) * kSize + kSize / 2 + x)];
    };
    EXPECT_EQ(at(-200, 0), kSeen);
    // The tile ends 50 below its centre. One pixel further down the shadow shows, but not above
    // the tile, as it falls downwards by default.
    EXPECT_EQ(at(-200, -51), kDark);
    EXPECT_EQ(at(-200, 51), kNothing);
    EXPECT_EQ(at(200, 0), kSeen);
    // A spread of 10 carries the shadow past 55 on all four sides.
    for (const int side : {-55, 55}) {
        EXPECT_EQ(at(200 + side, 0), kDark);
        EXPECT_EQ(at(200, side), kDark);
    }
}

}  // namespace
}  // namespace engine
