/*
 * Feeds the same pseudo-random numbers through the fixed-point functions and compares hashes of
 * the results with stored values. The numbers, vectors, rotations and rectangle tests each have
 * their own digest, so a failure shows which group has changed. Seed, order of draws and order of
 * results are all part of the expected values: changing one of them changes the digests even if
 * the maths is untouched.
 */
#include <gtest/gtest.h>

#include <initializer_list>

#include "base/QuaternionD4.h"
#include "base/RandomMgr.h"

namespace MOBA {
namespace {

/// Hashes all results into one number, which every compiler must reproduce.
class Digest {
  public:
    // Mixes each result in with an exclusive or and then multiplies, so swapping two results gives
    // another digest. The arithmetic is unsigned because its overflow is well defined.
    void Add(std::initializer_list<int64_t> results) {
        for (const int64_t result : results)
            m_Value = (m_Value ^ static_cast<uint64_t>(result)) * 1099511628211u;
    }
    void Add(const LogicVector3& v) { Add({v.x, v.y, v.z}); }
    void Add(const QuaternionD4& q) { Add({q.x, q.y, q.z, q.w}); }
    // Lets a digest be compared directly with a plain number.
    operator uint64_t() const { return m_Value; }

  private:
    uint64_t m_Value = 14695981039346656037u;
};

/// The numbers range from small to far beyond any battle, where products overflow. The expected
/// digests were calculated with arbitrary precision and explicit wrapping.
TEST(Determinism, EveryCompilerProducesTheSameResults) {
    Digest numbers, vectors, turns, rectangles;

    RandomMgr random;
    random.OnInit(20230117);
    for (int round = 0; round < 1000; ++round) {
        // The largest range is 2^30 - 1, so the distance from -range to range is 2147483646 and
        // still fits an int.
        for (const int range : {90, 20000, 3000000, 1073741823}) {
            const auto draw = [&] { return random.RandomInt(-range, range); };
            // Variables in one declaration are initialised from left to right, which fixes the
            // order of the draws. As arguments of a function call their order would be up to the
            // compiler.
            const int k = draw(), m = draw(), n = draw();
            LogicVector3 a, b;
            for (int32_t* part : {&a.x, &a.y, &a.z, &b.x, &b.y, &b.z}) *part = draw();

            numbers.Add({MathUtils::SqrtD4(MathUtils::Abs(k)), MathUtils::SinD4(k),
                         MathUtils::CosD4(k), MathUtils::AsinD4(k), MathUtils::AcosD4(k),
                         MathUtils::Mul(k, m), MathUtils::LerpD4(k, m, n),
                         MathUtils::clampAngleD4(k)});

            // Copies, because the three methods below change the vector in place while a and b are
            // needed again. The normalised direction later serves as rotation axis and as the
            // facing of the rectangle.
            LogicVector3 scaled = a, turned = a, direction = b;
            scaled.ProductD4(k);
            turned.Rotate(k);
            direction.NormalizeD4();
            vectors.Add({a.magnitudeSq(), a.magnitudeD4(), LogicVector3::DotD4(a, b)});
            for (const LogicVector3& v : {a.CrossD4(b), a / k, a * m, scaled, turned, direction})
                vectors.Add(v);

            QuaternionD4 turn;
            turn.FromAngleAxis(k, direction);
            // Combined with the turn below, so that products and interpolation also receive
            // rotations that did not come from an angle.
            const QuaternionD4 toB = a.getRotationTo(b);
            for (const QuaternionD4& q : {turn, toB, toB * turn, QuaternionD4::Lerp(toB, turn, m)})
                turns.Add(q);
            turns.Add(turn * a);
            turns.Add(QuaternionD4Extension::RotateVec(turn, a));
            turns.Add(MathUtils::AngleD4ToDir(k));
            turns.Add({QuaternionD4::AngularDistance(toB, turn)});

            const LogicVector3 center(a.x / 2, 0, a.z / 3);
            // Whether the point is inside enters the digest as 0 or 1.
            rectangles.Add({MathUtils::InRect(a, center, direction, k, m)});
        }
    }
    EXPECT_EQ(numbers, 0x672086E75DF0C7DAu);
    EXPECT_EQ(vectors, 0x98CDA481614B46F8u);
    EXPECT_EQ(turns, 0xCB4FBE33D26E9F95u);
    EXPECT_EQ(rectangles, 0x63614613ADF0B80Du);
}

}  // namespace
}  // namespace MOBA
