#include "base/fields.h"
#include "base/vector.h"
#include <gtest/gtest.h>

namespace {
const Vector3 right{1, 0, 0}, up{0, 1, 0}, away{0, 0, 1};

void ExpectNear(const Vector3& a, const Vector3& b) {
    EXPECT_LT(Distance(a, b), 1e-5f) << PrintValue(a) << " and " << PrintValue(b);
}

TEST(Vector, LerpEndsExactlyAtItsEnds) {
    const Vector2 a{0.1f, 3}, b{0.7f, -1};
    EXPECT_EQ(Lerp(a, b, 1), b);
    EXPECT_EQ(Lerp(a, b, 2), b);
    EXPECT_EQ(Lerp(a, b, -1), a);
    EXPECT_EQ(Lerp(2.0f, 4.0f, 0.25f), 2.5f);
}

TEST(Vector, RangesAndTurnsInThePlane) {
    static_assert(DistanceInRange(Vector2{0, 0}, Vector2{3, 4}, 5));
    static_assert(!DistanceInRange(Vector3{0, 0, 0}, Vector3{3, 4, 0}, 4.99f));
    static_assert(DistanceInRange(3, 4, 0, 0, 5) && !DistanceInRange(3, 4, 0, 0, 4.99f));
    EXPECT_LT(Distance(RotateDegree({1, 0}, 90), {0, 1}), 1e-6f);
    EXPECT_LT(Distance(RotateDegree({0, 2}, 90), {-2, 0}), 1e-6f);
}

TEST(Vector, EulerTurnsAboutZThenXThenY) {
    // Quarter turns are exact.
    EXPECT_EQ(Quaternion::Euler(0, 0, 90) * right, up);
    EXPECT_EQ(Quaternion::Euler(90, 0, 0) * up, away);
    EXPECT_EQ(Quaternion::Euler(0, 90, 0) * away, right);
    EXPECT_EQ(Quaternion::Euler(90, 0, 90) * right, away);
    EXPECT_EQ(Quaternion::Euler(0, 90, 90) * up, away);

    const Quaternion y = Quaternion::AngleAxis(50, up), x = Quaternion::AngleAxis(-30, right),
                     z = Quaternion::AngleAxis(200, away), all = Quaternion::Euler(-30, 50, 200);
    ExpectNear(all * Vector3{1, 2, 3}, y * (x * (z * Vector3{1, 2, 3})));
    ExpectNear(all * Vector3{1, 2, 3}, (y * x * z) * Vector3{1, 2, 3});
    ExpectNear(all.Inverse() * (all * right), right);
}

TEST(Vector, AnglesReadBack) {
    for (const Vector3 angles : {Vector3{0, 0, 0}, {330, 50, 200}, {45, 359, 1}, {90, 30, 0}, {270, 30, 0}})
        ExpectNear(Quaternion::Euler(angles).EulerAngles() / 100, angles / 100);
}

TEST(Vector, LooksWhereItIsTold) {
    for (const Vector3 to : {away, -away, right, -right, Vector3{1, 2, -3}, up, -up, Vector3{-1, 0.1f, -9}}) {
        const Quaternion look = Quaternion::LookRotation(to);
        ExpectNear(look * away, Normalized(to));
        EXPECT_GE((look * up).y, -1e-6f);
        EXPECT_NEAR((look * right).y, 0, 1e-6f);
    }
}

TEST(Vector, SlerpGoesTheShorterWayAtAnEvenPace) {
    const Quaternion from = Quaternion::Euler(0, 10, 0), to = Quaternion::Euler(0, 350, 0);
    ExpectNear(Slerp(from, to, 0.25f) * away, Quaternion::Euler(0, 5, 0) * away);
    ExpectNear(Slerp(from, from, 0.5f) * away, from * away);
}

TEST(Matrix, ScalesThenRotatesThenMoves) {
    const Matrix4 m = Matrix4::TRS({10, 20, 30}, Quaternion::Euler(0, 0, 90), {2, 0.5f, 1});
    EXPECT_EQ(m.Point({1, 1, 1}), (Vector3{9.5f, 22, 31}));
    EXPECT_EQ(m.Direction({1, 1, 1}), (Vector3{-0.5f, 2, 1}));
    EXPECT_EQ(m.Inverse().Point({9.5f, 22, 31}), (Vector3{1, 1, 1}));
    EXPECT_EQ(m.Inverse() * m, Matrix4{});

    const Matrix4 flat = Matrix4::TRS({10, 20, 30}, {}, {1, 0, 1});
    EXPECT_EQ(flat.Inverse().Point({5, 5, 5}), Vector3{});
}

TEST(Matrix, ProjectsToClipSpace) {
    const Matrix4 eye = Matrix4::Perspective(90, 2, 1, 9);
    ExpectNear(eye.Point({0, 0, 1}), {0, 0, -1});
    ExpectNear(eye.Point({18, 9, 9}), {1, 1, 1});
    ExpectNear(eye.Inverse().Point({1, 1, 1}), {18, 9, 9});

    const Matrix4 screen = Matrix4::Orthographic(0, 1024, 0, 512, -1, 1);
    EXPECT_EQ(screen.Point({0, 0, -1}), (Vector3{-1, -1, -1}));
    EXPECT_EQ(screen.Point({1024, 256, 1}), (Vector3{1, 0, 1}));
}

template <class T> void ExpectText(std::string_view text, const T& value) {
    T read;
    EXPECT_TRUE(ParseValue(text, read)) << text;
    EXPECT_EQ(read, value) << text;
    EXPECT_EQ(PrintValue(value), text);
}
TEST(VectorText, ReadsBackWhatItPrints) {
    ExpectText("1,-2.5", Vector2{1, -2.5f});
    ExpectText("0.1,1e+20,3", Vector3{0.1f, 1e20f, 3});
    ExpectText("10,20,300,40.5", Rect{10, 20, 300, 40.5f});
    ExpectText("0,0,0,1", Quaternion{});
    ExpectText("#ff0080", Color{1, 0, 128 / 255.0f});
    ExpectText("#ffffff00", Color{1, 1, 1, 0});
    ExpectText("1,0.86,0.36,1", Color{1, 0.86f, 0.36f});
}
TEST(VectorText, RefusesWhatIsNoSuchValue) {
    Vector2 v{7, 7};
    EXPECT_TRUE(ParseValue(" 1 , 2 ", v));
    for (const char* text : {"", "1", "1,", "1,2,3", "1,2x", "1 2", "nan,1", "1,inf", "1,1e99"})
        EXPECT_FALSE(ParseValue(text, v)) << text;
    EXPECT_EQ(v, (Vector2{1, 2}));
    Color c;
    for (const char* text : {"#", "#fff", "#ff00zz", "#-f00000", "ff0000", "#ff00ff00f"})
        EXPECT_FALSE(ParseValue(text, c)) << text;
    EXPECT_EQ(c, Color{});
}
static_assert(shapeOf<Vector3>.kind == Kind::Value && shapeOf<Color>.kind == Kind::Value);
}   // namespace
