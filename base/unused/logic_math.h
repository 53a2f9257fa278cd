#pragma once
#include "base/vector.h"
#include <algorithm>
#include <functional>
#include <vector>

// Not used yet: battles calculate with the whole numbers of native/battle/.
// Integer mathematics, which gives the same results everywhere. D4 is a value * 10000: 1.5 is 15000. A D1
// angle is degrees * 10, a D4 angle degrees * 10000. Products marked as 32 bits wrap around beyond that.
namespace GameLogic::LogicTransform {

struct LogicVector3;
struct QuaternionD4;

struct DecimalMath {
    static constexpr int iPointUnit = 10000, iSecondInt = 10000, iFixedFramesPerSecond = 15;
    static constexpr std::int64_t lPointUnit = 10000;
    static inline int iFramesPerSecond = 15;

    static int Abs(int v) { return v < 0 ? int(-unsigned(v)) : v; }

    static std::int64_t Clamp(std::int64_t a, std::int64_t from, std::int64_t to) {
        return a < from ? from : a > to ? to : a;
    }

    static int Mul(int a, int b);   // the product wraps around at 32 bits
    static std::int64_t Product(std::int64_t a, std::int64_t b) { return a * b / lPointUnit; }
    static int Div(int a, int b) { return b ? int(std::int64_t(a) * lPointUnit / b) : 0; }
    static std::int64_t Divide(std::int64_t a, std::int64_t b) { return b ? a * lPointUnit / b : 0; }
    static std::int64_t SqrtD4(std::int64_t n) { return std::int64_t(std::sqrt(float(n) / 10000) * 10000); }
    static int LerpD4(int iNum1, int iNum2, int iBlendD4);   // a blend of 0 gives iNum2
    static int LerpD4Ext(int iNum1, int iNum2, int iBlendD4) { return LerpD4(iNum2, iNum1, iBlendD4); }
    static LogicVector3 LerpD4Ext(const LogicVector3& pos1, const LogicVector3& pos2, int iBlendD4);

    static int SinD4(int iAngleD1);
    static int CosD4(int iAngleD1) { return SinD4(iAngleD1 + 900); }
    static std::int64_t clampAngleD4(std::int64_t angle);    // from 0 up to a full turn, inclusive
    static QuaternionD4 AngleD4ToQuat(std::int64_t angle);   // about the vertical axis
    static LogicVector3 AngleD4ToDir(std::int64_t angle);
    static float DirToAngleFloat(const LogicVector3& dir);   // degrees, from x towards z

    static int FramesToTimeD4(int frames);
    static int TimeD4ToFrames(int time);
    static float IntD4ToFloatD3(int v) { return float(v / 10) / 1000; }
    static int FloatD3ToIntD4(float f) { return int((f + 0.0001f) * 1000) * 10; }
    static int StringD3ToIntD4(std::string_view text);   // throws if it isn't a number

    // Equal elements keep their order.
    template <class T>
    static void StableSort(std::vector<T>& list, const std::function<int(const T&, const T&)>& compare) {
        std::stable_sort(list.begin(), list.end(), [&](const T& a, const T& b) { return compare(a, b) < 0; });
    }
};

// y is up.
struct LogicVector3 {
    int x = 0, y = 0, z = 0;
    constexpr LogicVector3() = default;
    constexpr LogicVector3(int x, int y, int z) : x(x), y(y), z(z) {}
    explicit LogicVector3(const Vector3& v) : x(int(v.x * 10000)), y(int(v.y * 10000)), z(int(v.z * 10000)) {}
    static const LogicVector3 forward, back, right, down, up, zero, one;
    static const LogicVector3& Zero() { return zero; }
    static const LogicVector3& One() { return one; }
    void Set(int X, int Y, int Z) { *this = {X, Y, Z}; }
    void Set(const LogicVector3& v) { *this = v; }
    void FromVector3(const Vector3& v) { *this = LogicVector3(v); }
    Vector3 ToVector3() const { return {float(x) / 10000, float(y) / 10000, float(z) / 10000}; }

    int magnitudeSq() const;   // 32 bits: correct up to a length of 4.6
    int magnitudeD4() const;
    void NormalizeD4();
    LogicVector3 ForwardOnDir(int distance) const;
    LogicVector3& ProductD4(int factor);
    static int DotD4(const LogicVector3& a, const LogicVector3& b);
    static LogicVector3 CrossD4(const LogicVector3& a, const LogicVector3& b);
    LogicVector3 CrossD4(const LogicVector3& b) const { return CrossD4(*this, b); }
    void Rotate(int angle);    // whole degrees, on the ground
    void RotateH(int angle);   // whole degrees, in the vertical x-y plane
    QuaternionD4 GetRotationTo(const LogicVector3& dest) const;
    // `pos` turned into this direction on the ground: x points forward, z sideways.
    LogicVector3 TransformPosAsDir2D(const LogicVector3& pos) const;
    LogicVector3 TransformPosAsDir3D(const LogicVector3& pos) const { return TransformPosAsDir2D(pos); }
    static LogicVector3 LerpD4(const LogicVector3& a, const LogicVector3& b, int blend);
    static bool Approximate(const LogicVector3& a, const LogicVector3& b);   // ignores y
    bool IsZero() const { return *this == zero; }
    int CompareLen(std::int64_t length) const;   // -1 if it is shorter

    constexpr bool operator==(const LogicVector3&) const = default;
    LogicVector3 operator+(const LogicVector3& o) const { return {x + o.x, y + o.y, z + o.z}; }
    LogicVector3 operator-(const LogicVector3& o) const { return {x - o.x, y - o.y, z - o.z}; }
    LogicVector3 operator*(std::int64_t f) const { return {int(x * f), int(y * f), int(z * f)}; }

    LogicVector3 operator/(std::int64_t f) const {
        return f ? LogicVector3(int(x / f), int(y / f), int(z / f)) : zero;
    }

    std::string ToString() const;
};

struct QuaternionD4 {
    int x = 0, y = 0, z = 0, w = 0;
    constexpr QuaternionD4() = default;
    constexpr QuaternionD4(int w, int x, int y, int z) : x(x), y(y), z(z), w(w) {}
    static constexpr LogicVector3 DefaultDir{0, 0, 10000};
    void FromAngleAxis(int AngleD4, const LogicVector3& rkAxis);
    void Negative_FromAngleAxis(int AngleD4, const LogicVector3& rkAxis);
    int Norm() const;
    int normalise();   // returns the norm before
    void product(std::int64_t f);
    QuaternionD4 Inverse() const;
    QuaternionD4 UnitInverse() const { return {w, -x, -y, -z}; }
    LogicVector3 Rotate(const LogicVector3& v) const;
    LogicVector3 operator*(const LogicVector3& v) const { return Rotate(v); }
    QuaternionD4 operator*(const QuaternionD4& b) const;
    Quaternion GetEngineRot() const;
};
}   // namespace GameLogic::LogicTransform

struct Matrix2x2 {
    float M11 = 0, M12 = 0, M21 = 0, M22 = 0;   // row by row
    static void Add(const Matrix2x2& a, const Matrix2x2& b, Matrix2x2& result);
    static void Subtract(const Matrix2x2& a, const Matrix2x2& b, Matrix2x2& result);
    static void Negate(const Matrix2x2& m, Matrix2x2& result);
    static void Multiply(const Matrix2x2& a, const Matrix2x2& b, Matrix2x2& result);
    static void Transform(const Vector2& v, const Matrix2x2& m, Vector2& result);
    static void Transpose(const Matrix2x2& m, Matrix2x2& result) { result = {m.M11, m.M21, m.M12, m.M22}; }
    void Transpose() { std::swap(M12, M21); }
    static void Invert(const Matrix2x2& m, Matrix2x2& result);
    static void CreateScale(float s, Matrix2x2& result) { result = {s, 0, 0, s}; }
    float Determinant() const { return M11 * M22 - M12 * M21; }
    std::string ToString() const;
};
