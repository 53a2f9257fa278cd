#pragma once
#include <array>
#include <cmath>
#include <cstdint>
#include <iosfwd>
#include <string>
#include <string_view>

// Vectors, colors, rectangles, rotations and matrices, in single precision. y is up, x to the right, z away
// from the viewer. All except matrices also have a text form for layouts and other files.

struct Vector2 {
    float x = 0, y = 0;
    constexpr Vector2() = default;
    constexpr Vector2(float x, float y) : x(x), y(y) {}
    constexpr bool operator==(const Vector2&) const = default;
    constexpr Vector2 operator+(const Vector2& o) const { return {x + o.x, y + o.y}; }
    constexpr Vector2 operator-(const Vector2& o) const { return {x - o.x, y - o.y}; }
    constexpr Vector2 operator-() const { return {-x, -y}; }
    constexpr Vector2 operator*(float f) const { return {x * f, y * f}; }
    constexpr Vector2 operator/(float f) const { return {x / f, y / f}; }
    constexpr Vector2& operator+=(const Vector2& o) { return *this = *this + o; }
    constexpr Vector2& operator-=(const Vector2& o) { return *this = *this - o; }
    constexpr float LengthSquared() const { return x * x + y * y; }
    float Length() const { return std::sqrt(LengthSquared()); }

    Vector2 Normalized() const {
        const float length = Length();
        return length > 1e-5f ? *this / length : Vector2();
    }
};

struct Vector3 {
    float x = 0, y = 0, z = 0;
    constexpr Vector3() = default;
    constexpr Vector3(float x, float y, float z) : x(x), y(y), z(z) {}
    constexpr Vector3(const Vector2& v, float z = 0) : x(v.x), y(v.y), z(z) {}
    constexpr bool operator==(const Vector3&) const = default;
    constexpr Vector3 operator+(const Vector3& o) const { return {x + o.x, y + o.y, z + o.z}; }
    constexpr Vector3 operator-(const Vector3& o) const { return {x - o.x, y - o.y, z - o.z}; }
    constexpr Vector3 operator-() const { return {-x, -y, -z}; }
    constexpr Vector3 operator*(float f) const { return {x * f, y * f, z * f}; }
    constexpr Vector3 operator/(float f) const { return {x / f, y / f, z / f}; }
    constexpr Vector3& operator+=(const Vector3& o) { return *this = *this + o; }
    constexpr Vector3& operator-=(const Vector3& o) { return *this = *this - o; }
    constexpr float LengthSquared() const { return x * x + y * y + z * z; }
    float Length() const { return std::sqrt(LengthSquared()); }

    Vector3 Normalized() const {
        const float length = Length();
        return length > 1e-5f ? *this / length : Vector3();
    }

    constexpr Vector2 XY() const { return {x, y}; }
};

struct Vector4 {
    float x = 0, y = 0, z = 0, w = 0;
    constexpr bool operator==(const Vector4&) const = default;
};

constexpr Vector2 operator*(float f, const Vector2& v) { return v * f; }
constexpr Vector3 operator*(float f, const Vector3& v) { return v * f; }
constexpr float Dot(const Vector2& a, const Vector2& b) { return a.x * b.x + a.y * b.y; }
constexpr float Dot(const Vector3& a, const Vector3& b) { return a.x * b.x + a.y * b.y + a.z * b.z; }

constexpr Vector3 Cross(const Vector3& a, const Vector3& b) {
    return {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x};
}

template <class V> float Distance(const V& a, const V& b) { return (b - a).Length(); }

// The value between a and b, never beyond them, whatever t is; exactly b at 1.
template <class T> constexpr T Lerp(const T& a, const T& b, float t) {
    return t <= 0 ? a : t >= 1 ? b : a + (b - a) * t;
}

// Compares distances by their squares, which saves the square root.
template <class V> constexpr float DistanceSquareEx(const V& a, const V& b) {
    return (b - a).LengthSquared();
}

constexpr bool CompareSquare(float distanceSquare, float range) { return distanceSquare <= range * range; }

template <class V> constexpr bool DistanceInRange(const V& a, const V& b, float range) {
    return CompareSquare(DistanceSquareEx(a, b), range);
}

constexpr bool DistanceInRange(float x1, float y1, float x2, float y2, float range) {
    return DistanceInRange(Vector2{x1, y1}, Vector2{x2, y2}, range);
}

constexpr float ToRadians(float degrees) { return degrees * 0.017453292f; }
constexpr float ToDegrees(float radians) { return radians * 57.29578f; }

// Turns a vector counter-clockwise.
inline Vector2 Rotate(const Vector2& v, float radians) {
    const float sin = std::sin(radians), cos = std::cos(radians);
    return {v.x * cos - v.y * sin, v.x * sin + v.y * cos};
}

inline Vector2 RotateDegree(const Vector2& v, float degrees) { return Rotate(v, ToRadians(degrees)); }

struct Color {
    float r = 1, g = 1, b = 1, a = 1;
    constexpr bool operator==(const Color&) const = default;
    constexpr Color operator+(const Color& o) const { return {r + o.r, g + o.g, b + o.b, a + o.a}; }
    constexpr Color operator-(const Color& o) const { return {r - o.r, g - o.g, b - o.b, a - o.a}; }
    constexpr Color operator*(const Color& o) const { return {r * o.r, g * o.g, b * o.b, a * o.a}; }
    constexpr Color operator*(float f) const { return {r * f, g * f, b * f, a * f}; }
};

struct Rect {
    float x = 0, y = 0, w = 0, h = 0;   // the lower left corner and the size
    constexpr bool operator==(const Rect&) const = default;
    constexpr float Right() const { return x + w; }
    constexpr float Top() const { return y + h; }
    constexpr Vector2 Center() const { return {x + w / 2, y + h / 2}; }

    constexpr bool Overlaps(const Rect& o) const {
        return o.x < Right() && o.Right() > x && o.y < Top() && o.Top() > y;
    }

    // The right and upper edges belong to the neighbors.
    constexpr bool Contains(const Vector2& p) const {
        return p.x >= x && p.x < x + w && p.y >= y && p.y < y + h;
    }
};

// A rotation. Quarter turns map whole numbers to whole numbers, exactly.
struct Quaternion {
    float x = 0, y = 0, z = 0, w = 1;
    constexpr bool operator==(const Quaternion&) const = default;

    // Rotates about z first, then x, then y.
    static Quaternion Euler(const Vector3& degrees);
    static Quaternion AngleAxis(float degrees, const Vector3& axis);
    // Turns z to `forward` and y as near to `up` as that allows.
    static Quaternion LookRotation(const Vector3& forward, const Vector3& up = {0, 1, 0});
    Vector3 EulerAngles() const;   // each from 0 up to 360

    constexpr Quaternion Inverse() const { return {-x, -y, -z, w}; }
};

// Applies the right rotation first.
Quaternion operator*(const Quaternion& a, const Quaternion& b);
Vector3 operator*(const Quaternion& rotation, const Vector3& v);
// Interpolates the shorter way round at a constant speed; like Lerp, it never goes beyond a or b.
Quaternion Slerp(const Quaternion& a, const Quaternion& b, float t);

struct Matrix4 {
    std::array<float, 16> m{1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1};   // column by column
    constexpr bool operator==(const Matrix4&) const = default;
    constexpr float& operator()(int row, int column) { return m[column * 4 + row]; }
    constexpr float operator()(int row, int column) const { return m[column * 4 + row]; }
    static Matrix4 TRS(const Vector3& position, const Quaternion& rotation, const Vector3& scale);
    static Matrix4 Orthographic(float left, float right, float bottom, float top, float near, float far);
    static Matrix4 Perspective(float verticalDegrees, float aspect, float near, float far);
    Matrix4 operator*(const Matrix4& o) const;
    // All zeros if there is no inverse, as after a scale of 0; such a matrix takes every point to the origin.
    Matrix4 Inverse() const;
    Vector3 Point(const Vector3& p) const;       // divided by w
    Vector3 Direction(const Vector3& d) const;   // without the translation
    Vector3 Translation() const { return {m[12], m[13], m[14]}; }
    Quaternion Rotation() const;
    Vector3 Scale() const;
};

Vector4 operator*(const Matrix4& matrix, const Vector4& v);

// "1,2", "1,2,3", "1,2,3,4"; a color also as "#rrggbb" or "#rrggbbaa"; a rectangle as x,y,w,h; a rotation in
// degrees about x, y and z.
bool ParseValue(std::string_view text, Vector2& value);
bool ParseValue(std::string_view text, Vector3& value);
bool ParseValue(std::string_view text, Vector4& value);
bool ParseValue(std::string_view text, Color& value);
bool ParseValue(std::string_view text, Rect& value);
bool ParseValue(std::string_view text, Quaternion& value);
std::string PrintValue(const Vector2& value);
std::string PrintValue(const Vector3& value);
std::string PrintValue(const Vector4& value);
std::string PrintValue(const Color& value);
std::string PrintValue(const Rect& value);
std::string PrintValue(const Quaternion& value);

// How tests print such values.
template <class T>
    requires requires(const T& value) { PrintValue(value); }
void PrintTo(const T& value, std::ostream* out) {
    *out << PrintValue(value);
}
