#include "engine/drawing/Rasteriser.h"

#include <gmock/gmock.h>

#include "engine/drawing/Sorting.h"

namespace engine {
namespace {

constexpr uint32_t kRed = 0xff0000ff, kGreen = 0xff00ff00;

void AddQuad(DrawList& list, Rect area, uint32_t colour, const DrawStyle& style = {}) {
    const Vertex corners[] = {{{area.x, area.y}, {0, 0}, colour},
                              {{area.x, area.Top()}, {0, 1}, colour},
                              {{area.Right(), area.Top()}, {1, 1}, colour},
                              {{area.Right(), area.y}, {1, 0}, colour}};
    const uint32_t indices[] = {0, 1, 2, 0, 2, 3};
    list.Add(style, corners, indices);
}

TEST(Rasteriser, NeighboursCoverEachPixelOnceAndLeaveNoGap) {
    DrawList list;
    list.Clear(kBlack);
    const DrawStyle adding{nullptr, Blend::Additive};
    // A fan around a crooked centre: pixels hit twice would be brighter than 0x40.
    const Vertex fan[] = {{{7.3f, 9.1f}, {}, 0xff000040}, {{0, 0}, {}, 0xff000040},
                          {{0, 16}, {}, 0xff000040},      {{5.5f, 16}, {}, 0xff000040},
                          {{16, 16}, {}, 0xff000040},     {{16, 0}, {}, 0xff000040}};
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
    EXPECT_THAT(Rasterise(list, 3, 1), testing::ElementsAre(0xff7f0080, 0xff7fff80, 0xff4c4c4c));
}

}  // namespace
}  // namespace engine
