/*
 * Checks which collider a ray meets first. The tests place boxes and spheres, cast rays straight
 * down through HitFrom and compare the names of the objects hit. The fixture resets the loop after
 * each test.
 */
#include "engine/device/Rays.h"

#include <gtest/gtest.h>

#include "engine/objects/Loop.h"
#include "engine/objects/Object.h"

namespace engine {
namespace {

constexpr Vec3 kDown(0, -1, 0);

class RaysTest : public testing::Test {
  protected:
    ~RaysTest() override { Loop::Reset(); }

    template <class Shape>
    static Object* AddShape(const char* name, Vec3 position) {
        Object* object = Object::Create(name);
        object->SetPosition(position);
        object->Add<Shape>();
        return object;
    }
    static std::string HitFrom(Vec3 origin, uint32_t layers = kDefaultRayLayers) {
        const auto hit = CastRay({origin, kDown}, 100, layers);
        // An empty name stands for a miss.
        return hit ? hit->object->Name() : "";
    }
};

TEST_F(RaysTest, HitNearestEnabledCollider) {
    // A unit box scaled like this reaches from -10 to 10 in x and has its top at 0.5. The sphere
    // has a radius of 0.5, so it is hit at x = 3.4 but passed at 3.6.
    AddShape<BoxCollider>("ground", {0, 0, 0})->SetLocalScale({20, 1, 20});
    Object* tower = AddShape<SphereCollider>("tower", {3, 4, 0});
    EXPECT_EQ(HitFrom({0, 10, 0}), "ground");
    EXPECT_EQ(HitFrom({3.4f, 10, 0}), "tower");
    EXPECT_EQ(HitFrom({3.6f, 10, 0}), "ground");
    EXPECT_EQ(HitFrom({11, 10, 0}), "");
    EXPECT_EQ(HitFrom({3, -10, 0}), "") << "the ray points away from them";

    // The direction has a length of 5, but the distance is still in units of the world: 10 - 4.5 =
    // 5.5. A limit of 5.4 therefore ends just above the sphere.
    const auto hit = CastRay({{3, 10, 0}, kDown * 5});
    ASSERT_TRUE(hit);
    EXPECT_EQ(hit->point, Vec3(3, 4.5f, 0));
    EXPECT_FLOAT_EQ(hit->distance, 5.5f);
    EXPECT_FALSE(CastRay({{3, 10, 0}, kDown}, 5.4f));

    tower->Get<Collider>()->SetOn(false);
    EXPECT_EQ(HitFrom({3, 10, 0}), "ground");
}

TEST_F(RaysTest, HitRotatedBoxes) {
    Object* wall = AddShape<BoxCollider>("wall", {0, 0, 0});
    // Reaches 5 to each side in x but only 0.5 in z. A quarter turn about the vertical axis swaps
    // the two.
    wall->Get<BoxCollider>()->size = {10, 1, 1};
    EXPECT_EQ(HitFrom({4, 9, 0}), "wall");
    EXPECT_EQ(HitFrom({0, 9, 4}), "");
    wall->SetEuler({0, 90, 0});
    EXPECT_EQ(HitFrom({4, 9, 0}), "");
    EXPECT_EQ(HitFrom({0, 9, 4}), "wall");
}

TEST_F(RaysTest, IgnoreLayersOutsideMask) {
    Object* box = AddShape<BoxCollider>("box", {0, 0, 0});
    // Layer 2 is not in the default mask. Masks have one bit for each layer, hence the shift.
    box->SetLayer(2);
    EXPECT_EQ(HitFrom({0, 9, 0}), "");
    EXPECT_EQ(HitFrom({0, 9, 0}, 1u << 2), "box");
}

}  // namespace
}  // namespace engine
