/*
 * Checks the geometry types by known results: small hand-computed cases, round trips through
 * angles and inverses, and text forms. Comparisons are exact where rotations or values at the end
 * must be exact, and otherwise allow a small distance. Most rotation checks turn a sample vector
 * instead of comparing quaternions, since different components or angles can describe the same
 * rotation.
 */
#include "base/vector.h"
#include <gtest/gtest.h>

namespace {
constexpr float near = 1e-5f;
// The limit is on the distance between the points, not on single coordinates. A NaN fails too,
// because no comparison with it is true.
void ExpectNear(const Vector3& a, const Vector3& b) { EXPECT_LT((a - b).Length(), near) << PrintValue(a); }

TEST(Vector, RotationsTurnAboutZThenXThenY) {
    ExpectNear(Quaternion::Euler({0, 90, 0}) * Vector3(0, 0, 1), {1, 0, 0});
    ExpectNear(Quaternion::Euler({90, 0, 0}) * Vector3(0, 0, 1), {0, -1, 0});
    // Shows the order: z takes (1,0,0) to (0,1,0), then x takes that to (0,0,1). With x first, the
    // result would be (0,1,0).
    ExpectNear(Quaternion::Euler({90, 0, 90}) * Vector3(1, 0, 0), {0, 0, 1});
    for (const Vector3 degrees : {Vector3(30, -40, 50), Vector3(-80, 170, 10), Vector3(0, 180, 0)}) {
        const Quaternion q = Quaternion::Euler(degrees);
        // The angles themselves may differ from the input, as -40 comes back as 320 at the
        // nearest, so the effect on a vector is compared.
        ExpectNear(Quaternion::Euler(q.EulerAngles()) * Vector3(1, 2, 3), q * Vector3(1, 2, 3));
    }
}

TEST(Vector, QuarterTurnsAreExact) {
    const Vector3 right{1, 0, 0}, up{0, 1, 0}, away{0, 0, 1};
    EXPECT_EQ(Quaternion::Euler({0, 0, 90}) * right, up);
    EXPECT_EQ(Quaternion::Euler({90, 0, 0}) * up, away);
    EXPECT_EQ(Quaternion::Euler({0, 90, 0}) * away, right);
    const Matrix4 m = Matrix4::TRS({10, 20, 30}, Quaternion::Euler({0, 0, 90}), {2, 0.5f, 1});
    // Scaling gives (2,0.5,1), the quarter turn (-0.5,2,1), the translation (9.5,22,31).
    EXPECT_EQ(m.Point({1, 1, 1}), Vector3(9.5f, 22, 31));
    EXPECT_EQ(m.Inverse() * m, Matrix4{});
}

TEST(Vector, LookRotationFacesItsTarget) {
    for (const Vector3 to :
         {Vector3(0, 0, 1), Vector3(0, 0, -1), Vector3(1, 2, -3), Vector3(0, 1, 0), Vector3(-1, 0.1f, -9)}) {
        const Quaternion rotation = Quaternion::LookRotation(to);
        ExpectNear(rotation * Vector3(0, 0, 1), to.Normalized());
        // The x axis must stay level, even for (0,1,0), where the default `up` is parallel to the
        // target and can't decide the roll.
        EXPECT_NEAR((rotation * Vector3(1, 0, 0)).y, 0, 1e-6f);
    }
    const Quaternion from = Quaternion::Euler({0, 10, 0}), to = Quaternion::Euler({0, 350, 0});
    // The shorter way from 10 to 350 degrees is 20 degrees through 0, and a quarter of it ends at
    // 5. The long way would end at 95.
    ExpectNear(Slerp(from, to, 0.25f) * Vector3(0, 0, 1), Quaternion::Euler({0, 5, 0}) * Vector3(0, 0, 1));
}

TEST(Vector, DistanceRotationAndInterpolation) {
    static_assert(DistanceInRange(Vector2{0, 0}, Vector2{3, 4}, 5));
    static_assert(!DistanceInRange(Vector3{0, 0, 0}, Vector3{3, 4, 0}, 4.99f));
    static_assert(DistanceInRange(3, 4, 0, 0, 5) && !DistanceInRange(3, 4, 0, 0, 4.99f));
    EXPECT_LT(Distance(RotateDegree({1, 0}, 90), Vector2(0, 1)), 1e-6f);
    EXPECT_EQ(Lerp(Vector2(0.1f, 3), Vector2(0.7f, -1), 1), Vector2(0.7f, -1));
}

TEST(Vector, MatricesDecomposeAndInvert) {
    for (const Vector3 degrees :
         {Vector3(30, -40, 50), Vector3(0, 180, 0), Vector3(180, 0, 90), Vector3(170, 170, 5)}) {
        const Quaternion q = Quaternion::Euler(degrees);
        const Matrix4 m = Matrix4::TRS({1, 2, 3}, q, {2, 3, 4});
        ExpectNear(m.Scale(), {2, 3, 4});
        ExpectNear(m.Rotation() * Vector3(1, 2, 3), q * Vector3(1, 2, 3));
        ExpectNear(m.Inverse().Point(m.Point({5, 6, 7})), {5, 6, 7});
    }
    EXPECT_EQ(Matrix4::TRS({3, 0, 0}, {}, {2, 2, 2}).Inverse().Point({4, 1, 0}), Vector3(0.5f, 0.5f, 0));
}

TEST(Vector, ProjectionsMapToNormalizedCoordinates) {
    const Matrix4 p = Matrix4::Perspective(90, 2, 1, 10);
    // At 90 degrees and distance 1, the view reaches 1 up and, with aspect 2, 2 to the right, so
    // this is a corner of the near plane. Depth runs from -1 to 1.
    ExpectNear(p.Point({2, 1, 1}), {1, 1, -1});
    ExpectNear(p.Point({0, 0, 10}), {0, 0, 1});
    ExpectNear(Matrix4::Orthographic(0, 4, 0, 2, -1, 1).Point({4, 1, 0}), {1, 0, 0});
}

TEST(Vector, TextForms) {
    Vector3 v;
    EXPECT_TRUE(ParseValue("1, -2.5,3e2", v));
    EXPECT_EQ(PrintValue(v), "1,-2.5,300");
    for (const char* bad : {"", "1,2", "1,2,3,4", "1,2,x", "1,2,nan", "1;2;3"})
        EXPECT_FALSE(ParseValue(bad, v)) << bad;
    // Failed parsing must leave the value alone, even if, as in "1,2,x", the first numbers were
    // good.
    EXPECT_EQ(v, Vector3(1, -2.5f, 300));
    Color c;
    EXPECT_TRUE(ParseValue("#ff000080", c));
    EXPECT_EQ(PrintValue(c), "#ff000080");
    EXPECT_TRUE(ParseValue("#00ff00", c));
    EXPECT_EQ(c, (Color{0, 1, 0, 1}));
    EXPECT_FALSE(ParseValue("#12345", c));
}
}   // namespace
