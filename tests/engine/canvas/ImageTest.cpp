/*
 * Tests the meshes that an image builds for partial fills and for sliced sprites. The fixture
 * calls BuildMesh directly on a 200 by 100 tile, without drawing a frame, and the mesh is cleared
 * before it is used again. Positions are relative to the tile's centre, so x runs from -100 to 100
 * and y from -50 to 50. AreaOf tells how much is covered and Covers tells where.
 */
#include "engine/canvas/Image.h"

#include <gtest/gtest.h>

#include <cmath>

#include "CanvasScene.h"

namespace engine {
namespace {

float AreaOf(const MeshBuilder& mesh) {
    float area = 0;
    for (size_t i = 0; i + 2 < mesh.indices.size(); i += 3) {
        const Vec3 a = mesh.vertices[mesh.indices[i]].position;
        const Vec3 b = mesh.vertices[mesh.indices[i + 1]].position - a;
        const Vec3 c = mesh.vertices[mesh.indices[i + 2]].position - a;
        // Half the cross product of two edges. The absolute value makes the winding irrelevant,
        // but overlapping triangles count twice.
        area += std::abs(b.x * c.y - b.y * c.x) / 2;
    }
    return area;
}

bool Covers(const MeshBuilder& mesh, Vec2 point) {
    // Tells on which side of the line from a to b the point lies. A point inside a triangle is on
    // the same side of all three edges, whichever way the triangle winds.
    const auto side = [point](Vec2 a, Vec2 b) {
        return (b.x - a.x) * (point.y - a.y) - (b.y - a.y) * (point.x - a.x) > 0;
    };
    for (size_t i = 0; i + 2 < mesh.indices.size(); i += 3) {
        const Vec2 a = mesh.vertices[mesh.indices[i]].position;
        const Vec2 b = mesh.vertices[mesh.indices[i + 1]].position;
        const Vec2 c = mesh.vertices[mesh.indices[i + 2]].position;
        if (side(a, b) == side(b, c) && side(b, c) == side(c, a)) return true;
    }
    return false;
}

class ImageTest : public testing::Test {
  protected:
    CanvasScene scene;
    Image* image = scene.Tile(scene.Root(), {}, {200, 100});
    MeshBuilder mesh;
};

TEST_F(ImageTest, PartialFillStartsAtItsOrigin) {
    // The points lie 5 units inside the edges. For example, a quarter filled horizontally from
    // origin 0 covers x from -100 to -50: it contains -95, while 95 is reached only by the full
    // image.
    const struct {
        FillMethod method;
        int origin;
        bool clockwise;
        Vec2 first, last;  // covered at a quarter, and only when full
    } cases[] = {
        {FillMethod::Horizontal, 0, true, {-95, 0}, {95, 0}},
        {FillMethod::Horizontal, 1, true, {95, 0}, {-95, 0}},
        {FillMethod::Vertical, 1, true, {0, 45}, {0, -45}},
        {FillMethod::Radial90, 0, true, {-95, 45}, {95, -45}},
        {FillMethod::Radial90, 2, false, {-95, 45}, {95, -45}},
        {FillMethod::Radial180, 0, true, {-95, -45}, {95, -45}},
        {FillMethod::Radial180, 2, false, {-95, 45}, {95, 45}},
        {FillMethod::Radial360, 2, true, {5, 45}, {-5, 45}},
        {FillMethod::Radial360, 2, false, {-5, 45}, {5, 45}},
    };
    image->SetType(ImageType::Filled);
    for (const auto& [method, origin, clockwise, first, last] : cases) {
        SCOPED_TRACE(testing::Message() << static_cast<int>(method) << " from " << origin);
        image->SetFill(method, origin, clockwise);
        for (const float amount : {0.25f, 0.5f, 1.0f}) {
            image->SetFillAmount(amount);
            mesh.Clear();
            image->BuildMesh(mesh);
            // A quarter of the angle is not always a quarter of the area.
            if (amount != 0.25f) {
                // The full tile is 200 * 100 = 20000, and half of it is 10000 for every method
                // here.
                EXPECT_NEAR(AreaOf(mesh), 20000 * amount, 1);
            }
            EXPECT_TRUE(Covers(mesh, first));
            EXPECT_EQ(Covers(mesh, last), amount == 1);
        }
    }
    // An amount below zero must leave no triangles, not turned or mirrored ones.
    image->SetFillAmount(-3);
    mesh.Clear();
    image->BuildMesh(mesh);
    EXPECT_TRUE(mesh.indices.empty());
}

TEST_F(ImageTest, KeepsTheBordersOfSlicedSprites) {
    auto sprite = Sprite::FromTexture(std::make_shared<Texture>(40, 40));
    // Left 10 and right 20 of 40 texels, with 5 at the bottom and top. The inner corners then have
    // u = 10/40 = 0.25 and 20/40 = 0.5, and v = 5/40 = 0.125 and 35/40 = 0.875.
    sprite->border = {10, 5, 20, 5};
    image->SetSprite(sprite);
    image->SetType(ImageType::Sliced);
    image->BuildMesh(mesh);
    EXPECT_NEAR(AreaOf(mesh), 20000, 1);
    // Returns the uv of the first vertex at exactly this position, or (-1, -1), which no expected
    // value equals.
    const auto uvAt = [this](Vec2 position) {
        for (const UIVertex& vertex : mesh.vertices)
            if (Vec2(vertex.position) == position) return vertex.uv;
        return Vec2{-1, -1};
    };
    EXPECT_EQ(uvAt({-90, -45}), (Vec2{0.25f, 0.125f}));
    EXPECT_EQ(uvAt({80, 45}), (Vec2{0.5f, 0.875f}));

    // The borders need 30 but have 15, so both are halved to 5 and 10. The left one ends at -7.5 +
    // 5 = -2.5 and keeps its u of 0.25. The right one begins at the same place, so the lookup
    // relies on the left vertex coming first.
    image->Box()->SetSizeDelta({15, 100});  // no room for both borders
    mesh.Clear();
    image->BuildMesh(mesh);
    EXPECT_EQ(uvAt({-2.5f, 45}), (Vec2{0.25f, 0.875f}));
}

}  // namespace
}  // namespace engine
