/*
 * Pins down the conventions of the maths types with small worked cases: rotations, vectors,
 * matrices, rectangles and colours. The tests are independent and share just a helper that
 * compares vectors by distance. Many cases sit where a formula could divide by zero or lose its
 * direction, such as zero vectors, opposite vectors and a pitch of 90 degrees.
 */
#include "engine/maths/Maths.h"

#include <gtest/gtest.h>

#include "engine/maths/Colour.h"
#include "engine/maths/Matrix.h"
#include "engine/maths/Rect.h"
#include "engine/maths/Rotation.h"

namespace engine {
namespace {

// Compares the length of the difference, not each coordinate, and prints both vectors if it is too
// large.
void ExpectNear(Vec3 actual, Vec3 expected, float tolerance = 1e-3f) {
    EXPECT_LT(Distance(actual, expected), tolerance)
        << actual.x << " " << actual.y << " " << actual.z << " instead of " << expected.x << " "
        << expected.y << " " << expected.z;
}

TEST(Rotation, AppliesEulerAnglesInLeftHandedSystem) {
    // Roll about z acts first, then pitch about x, then yaw about y. With {90, 90, 0}, pitch turns
    // up into forward and yaw turns that to the right, giving {1, 0, 0}; the opposite order would
    // end at {0, 0, 1}.
    const struct {
        Vec3 euler, from, to;
    } cases[] = {
        {{0, 90, 0}, {0, 0, 1}, {1, 0, 0}},   // yaw: forward to the right
        {{90, 0, 0}, {0, 0, 1}, {0, -1, 0}},  // pitch: forward to the ground
        {{90, 0, 0}, {0, 1, 0}, {0, 0, 1}},   // so a sprite lies face up
        {{0, 0, 90}, {1, 0, 0}, {0, 1, 0}},   // roll
        {{90, 90, 0}, {0, 0, 1}, {0, -1, 0}}, {{90, 90, 0}, {0, 1, 0}, {1, 0, 0}},  // yaw acts last
        {{0, 90, 90}, {0, 1, 0}, {0, 0, 1}},                                        // roll first
    };
    for (const auto& [euler, from, to] : cases) ExpectNear(Rotation::FromEuler(euler) * from, to);
}

TEST(Rotation, ReadsBackEulerAngles) {
    // Angles are read back in the range from 0 to 360, so -10 becomes 350. At a pitch of 90 or -90
    // yaw and roll turn about the same axis and cannot be told apart; roll is then read as 0 and
    // yaw takes both: 30 - 20 = 10 looking down, 30 + 20 = 50 looking up. A pitch of 89.5 must
    // still keep them separate.
    const struct {
        Vec3 written, read;
    } cases[] = {
        {{0, 0, 0}, {0, 0, 0}},
        {{10, 20, 30}, {10, 20, 30}},
        {{-10, -20, -30}, {350, 340, 330}},
        {{100, 0, 0}, {80, 180, 180}},
        {{90, 30, 0}, {90, 30, 0}},
        {{90, 30, 20}, {90, 10, 0}},
        {{-90, 30, 20}, {270, 50, 0}},
        {{89.5f, 30, 20}, {89.5f, 30, 20}},
    };
    for (const auto& [written, read] : cases) {
        ExpectNear(Rotation::FromEuler(written).Euler(), read, 0.02f);
        // Whatever angles are chosen for reading, they must describe the same rotation as the
        // written ones.
        EXPECT_EQ(Rotation::FromEuler(read), Rotation::FromEuler(written));
    }
}

TEST(Rotation, LooksAlongDirectionAndInterpolates) {
    ExpectNear(Rotation::Look({0, 0, -2}).Euler(), {0, 180, 0});
    ExpectNear(Rotation::Look({1, 1, 0}) * Vec3(0, 0, 1), Normalized(Vec3(1, 1, 0)));
    // Straight down is parallel to the up axis, which leaves the roll open, so only the forward
    // direction is compared.
    ExpectNear(Rotation::Look({0, -1, 0}) * Vec3(0, 0, 1), {0, -1, 0});
    // A zero vector has no direction and gives the default rotation.
    EXPECT_EQ(Rotation::Look({}), Rotation());
    // Opposite directions have no unique axis for the half turn, but the result must still point
    // the right way. The lengths 2 and 1 must not matter.
    ExpectNear(Rotation::FromTo({0, 2, 0}, {0, -1, 0}) * Vec3(0, 1, 0), {0, -1, 0});
    ExpectNear(Rotation::FromTo({0, 2, 0}, {3, 0, 0}) * Vec3(0, 1, 0), {1, 0, 0});

    const Rotation a = Rotation::FromEuler(0, 350, 0), b = Rotation::FromEuler(0, 30, 0);
    // The short way from 350 to 30 leads through 0 and is 40 degrees long, so its middle is 10 and
    // not 190.
    ExpectNear(Slerp(a, b, 0.5f).Euler(), {0, 10, 0});
    // A factor above 1 is cut to 1 and does not turn past the target.
    EXPECT_EQ(Slerp(a, b, 2), b);
    EXPECT_NEAR(AngleBetween(a, b), 40, 1e-3);
}

TEST(Vectors, AreEqualWithinTolerance) {
    // The tolerance of == lies between 5e-6 and 2e-5; ExactlyEqual has none.
    EXPECT_EQ(Vec3(1, 1, 1), Vec3(1, 1, 1 + 5e-6f));
    EXPECT_FALSE(ExactlyEqual(Vec3(1, 1, 1), Vec3(1, 1, 1 + 5e-6f)));
    EXPECT_NE(Vec3(1, 1, 1), Vec3(1, 1, 1 + 2e-5f));
}

TEST(Vectors, NormaliseMoveAndBlend) {
    // Normalising zero must give exactly zero, not the result of a division by zero.
    EXPECT_TRUE(ExactlyEqual(Normalized(Vec3()), Vec3()));
    ExpectNear(Normalized(Vec3(0, -4, 0)), {0, -1, 0});
    // The vectors are 0.006 degrees short of opposite, where rounding could push a cosine out of
    // the range of acos.
    EXPECT_NEAR(Angle({1, 0, 0}, {-1, 1e-4f, 0}), 180, 0.01);
    EXPECT_EQ(MoveTowards({0, 0, 0}, {3, 0, 0}, 1), Vec3(1, 0, 0));
    EXPECT_EQ(MoveTowards({0, 0, 0}, {3, 0, 0}, 4), Vec3(3, 0, 0));
    EXPECT_EQ(MoveTowards(1.0f, -1.0f, 0.5f), 0.5f);
    // Whole numbers must not make the result a whole number, which would be 1.
    EXPECT_EQ(Lerp(0, 3, 0.5f), 1.5f);
    EXPECT_EQ(Lerp(1.0f, 3.0f, 2), 3);
    EXPECT_EQ(LerpUnclamped(1.0f, 3.0f, 2), 5);

    // Direction and length are blended separately: halfway between the lengths 1 and 3 is 2, at 45
    // degrees, hence the square root of 2 on both axes.
    ExpectNear(Slerp(Vec3(1, 0, 0), {0, 3, 0}, 0.5f), Vec3(1, 1, 0) * std::sqrt(2.0f));
    // Between opposite vectors the direction is open, but the length must not shrink to zero as in
    // a straight blend.
    EXPECT_NEAR(Slerp(Vec3(1, 0, 0), {-1, 0, 0}, 0.5f).Length(), 1, 1e-5);
    ExpectNear(Slerp(Vec3(), {2, 0, 0}, 0.5f), {1, 0, 0});
}

TEST(Matrix, ProjectsPerspectiveAndOrthographicViews) {
    const Matrix view = Matrix::Perspective(60, 0.5f, 1, 100);
    // Half of the 60 degrees is kPi / 6, so this point lies on the upper edge of the far plane.
    // After division by w it lands at y = 1 and depth 1, while the near plane has depth -1.
    const Vec4 far = view.Project({0, 100 * std::tan(kPi / 6), 100});
    ExpectNear(Vec3(far.x, far.y, far.z) / far.w, {0, 1, 1});
    const Vec4 near = view.Project({0, 0, 1});
    ExpectNear(Vec3(near.x, near.y, near.z) / near.w, {0, 0, -1});
    // The view reaches 2 to the side and 1 upwards, so x = 1 ends up at 0.5 and y = 1 at the edge.
    ExpectNear(Matrix::Orthographic(2, 1, 0, 10).TransformPoint({1, 1, 10}), {0.5f, 1, 1});
}

TEST(Rect, IntersectsRectsAndExtendsBounds) {
    EXPECT_EQ((Rect{0, 0, 4, 4}.Intersection({2, 1, 9, 2})), (Rect{2, 1, 2, 2}));
    // Rectangles that do not touch give a size of zero, never a negative one.
    EXPECT_EQ((Rect{0, 0, 4, 4}.Intersection({5, 5, 1, 1}).Size()), Vec2());
    // Bounds hold a centre and half a size: this box reaches from 0 to 2 on each axis before the
    // point stretches it to 4 in x and to -1 in z.
    Bounds bounds{{1, 1, 1}, {1, 1, 1}};
    bounds.Include({4, 1, -1});
    EXPECT_EQ(bounds.Min(), Vec3(0, 0, -1));
    EXPECT_EQ(bounds.Max(), Vec3(4, 2, 2));
}

TEST(Colour, ParsesNamesAndHexCodes) {
    EXPECT_EQ(Colour::Parse("#f00"), (Colour{1, 0, 0, 1}));
    // Each digit of a short code is doubled, so 0F08 becomes 00 ff 00 88; codes without alpha are
    // opaque.
    EXPECT_EQ(Colour::Parse("#0F08")->Hex(), "00ff0088");
    EXPECT_EQ(Colour::Parse("#336699")->Hex(), "336699ff");
    EXPECT_EQ(Colour::Parse("#33669900")->Hex(), "33669900");
    EXPECT_EQ(Colour::Parse("yellow"), (Colour{1, 1, 0, 1}));
    for (const char* wrong : {"", "#", "#12", "#12345", "#gggggg", "yellowish", "336699"})
        EXPECT_FALSE(Colour::Parse(wrong)) << wrong;
}

}  // namespace
}  // namespace engine
