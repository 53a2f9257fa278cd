#pragma once
#include <cmath>
#include <concepts>
#include <iosfwd>
#include <string>
#include <string_view>

// Vectors, colours, rectangles and rotations of the screen and the scene, in single precision.
// x points right, y up and z away from the viewer (left-handed). Angles are in degrees unless named radians.

struct Vector2 {
    float x = 0, y = 0;
    constexpr bool operator==(const Vector2&) const = default;
};
struct Vector3 {
    float x = 0, y = 0, z = 0;
    constexpr bool operator==(const Vector3&) const = default;
    constexpr Vector2 XY() const { return {x, y}; }
};
struct Vector4 {
    float x = 0, y = 0, z = 0, w = 0;
    constexpr bool operator==(const Vector4&) const = default;
};
struct Color {
    float r = 0, g = 0, b = 0, a = 1;
    constexpr bool operator==(const Color&) const = default;
    static const Color White, Black, Clear;
};
inline constexpr Color Color::White{1, 1, 1, 1}, Color::Black{0, 0, 0, 1}, Color::Clear{0, 0, 0, 0};

template <class V>
concept AnyVector = std::same_as<V, Vector2> || std::same_as<V, Vector3> || std::same_as<V, Vector4> ||
    std::same_as<V, Color>;

template <AnyVector V, class Step> constexpr V Componentwise(const V& a, const V& b, Step step) {
    if constexpr (std::same_as<V, Color>)
        return {step(a.r, b.r), step(a.g, b.g), step(a.b, b.b), step(a.a, b.a)};
    else if constexpr (std::same_as<V, Vector4>)
        return {step(a.x, b.x), step(a.y, b.y), step(a.z, b.z), step(a.w, b.w)};
    else if constexpr (std::same_as<V, Vector3>)
        return {step(a.x, b.x), step(a.y, b.y), step(a.z, b.z)};
    else
        return {step(a.x, b.x), step(a.y, b.y)};
}
template <AnyVector V> constexpr V operator+(const V& a, const V& b) {
    return Componentwise(a, b, [](float p, float q) { return p + q; });
}
template <AnyVector V> constexpr V operator-(const V& a, const V& b) {
    return Componentwise(a, b, [](float p, float q) { return p - q; });
}
template <AnyVector V> constexpr V operator*(const V& a, const V& b) {
    return Componentwise(a, b, [](float p, float q) { return p * q; });
}
template <AnyVector V> constexpr V operator-(const V& v) {
    return Componentwise(v, v, [](float p, float) { return -p; });
}
template <AnyVector V> constexpr V operator*(const V& v, float s) {
    return Componentwise(v, v, [s](float p, float) { return p * s; });
}
template <AnyVector V> constexpr V operator*(float s, const V& v) { return v * s; }
template <AnyVector V> constexpr V operator/(const V& v, float s) {
    return Componentwise(v, v, [s](float p, float) { return p / s; });
}
template <AnyVector V> constexpr V& operator+=(V& a, const V& b) { return a = a + b; }
template <AnyVector V> constexpr V& operator-=(V& a, const V& b) { return a = a - b; }
template <AnyVector V> constexpr V& operator*=(V& a, const V& b) { return a = a * b; }
template <AnyVector V> constexpr V& operator*=(V& v, float s) { return v = v * s; }
template <AnyVector V> constexpr V& operator/=(V& v, float s) { return v = v / s; }

constexpr float Dot(const Vector2& a, const Vector2& b) { return a.x * b.x + a.y * b.y; }
constexpr float Dot(const Vector3& a, const Vector3& b) { return a.x * b.x + a.y * b.y + a.z * b.z; }
constexpr float Dot(const Vector4& a, const Vector4& b) {
    return a.x * b.x + a.y * b.y + a.z * b.z + a.w * b.w;
}
constexpr Vector3 Cross(const Vector3& a, const Vector3& b) {
    return {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x};
}
template <AnyVector V> float Length(const V& v) { return std::sqrt(Dot(v, v)); }
template <AnyVector V> float Distance(const V& a, const V& b) { return Length(b - a); }
// Zero stays zero.
template <AnyVector V> V Normalized(const V& v) {
    const float length = Length(v);
    return length > 0 ? v / length : V{};
}
// From a to b and never beyond, whatever t is; exactly b at 1.
template <class T>
requires AnyVector<T> || std::same_as<T, float>
constexpr T Lerp(const T& a, const T& b, float t) { return t <= 0 ? a : t >= 1 ? b : a + (b - a) * t; }

// Ranges are compared by their squares, which spares the root.
template <AnyVector V> constexpr float DistanceSquareEx(const V& a, const V& b) { return Dot(b - a, b - a); }
constexpr bool CompareSquare(float distanceSquare, float range) { return distanceSquare <= range * range; }
template <AnyVector V> constexpr bool DistanceInRange(const V& a, const V& b, float range) {
    return CompareSquare(DistanceSquareEx(a, b), range);
}
constexpr bool DistanceInRange(float x1, float y1, float x2, float y2, float range) {
    return DistanceInRange(Vector2{x1, y1}, Vector2{x2, y2}, range);
}

// Counter-clockwise.
inline Vector2 Rotate(const Vector2& v, float radians) {
    const float sin = std::sin(radians), cos = std::cos(radians);
    return {v.x * cos - v.y * sin, v.x * sin + v.y * cos};
}
inline Vector2 RotateDegree(const Vector2& v, float degrees) { return Rotate(v, degrees * 0.017453292f); }

// From its lower left corner.
struct Rect {
    float x = 0, y = 0, width = 0, height = 0;
    constexpr bool operator==(const Rect&) const = default;

    constexpr float XMax() const { return x + width; }
    constexpr float YMax() const { return y + height; }
    constexpr Vector2 Min() const { return {x, y}; }
    constexpr Vector2 Max() const { return {XMax(), YMax()}; }
    constexpr Vector2 Size() const { return {width, height}; }
    constexpr Vector2 Center() const { return {x + width / 2, y + height / 2}; }
    // The right and upper edges belong to the neighbours.
    constexpr bool Contains(const Vector2& p) const {
        return p.x >= x && p.x < XMax() && p.y >= y && p.y < YMax();
    }
    constexpr bool Overlaps(const Rect& other) const {
        return other.x < XMax() && other.XMax() > x && other.y < YMax() && other.YMax() > y;
    }
};

// A rotation. Quarter turns map whole numbers to whole numbers, exactly.
struct Quaternion {
    float x = 0, y = 0, z = 0, w = 1;
    constexpr bool operator==(const Quaternion&) const = default;

    // About z first, then x, then y.
    static Quaternion Euler(const Vector3& degrees);
    static Quaternion Euler(float x, float y, float z) { return Euler({x, y, z}); }
    static Quaternion AngleAxis(float degrees, const Vector3& axis);
    // Turns z to `forward` and y as near to `up` as that allows.
    static Quaternion LookRotation(const Vector3& forward, const Vector3& up = {0, 1, 0});
    Vector3 EulerAngles() const;   // each from 0 up to 360

    constexpr Quaternion Inverse() const { return {-x, -y, -z, w}; }
};
// The right one turns first.
Quaternion operator*(const Quaternion& a, const Quaternion& b);
Vector3 operator*(const Quaternion& rotation, const Vector3& v);
// The shorter way round at an even pace; like Lerp it stays between the two.
Quaternion Slerp(const Quaternion& a, const Quaternion& b, float t);

// Column after column, as the graphics library takes it.
struct Matrix4 {
    float m[16] = {1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1};
    constexpr bool operator==(const Matrix4&) const = default;
    constexpr float& operator()(int row, int column) { return m[column * 4 + row]; }
    constexpr float operator()(int row, int column) const { return m[column * 4 + row]; }

    // Scales, then rotates, then moves.
    static Matrix4 TRS(const Vector3& position, const Quaternion& rotation, const Vector3& scale);
    // From a camera that looks along z to the clip space of the graphics library: near is -1, far is 1.
    static Matrix4 Perspective(float verticalDegrees, float aspect, float near, float far);
    static Matrix4 Orthographic(float left, float right, float bottom, float top, float near, float far);

    // All zeros if there is none, as after a scale of 0; such a matrix takes every point to the origin.
    Matrix4 Inverse() const;
    Vector3 Point(const Vector3& p) const;       // with the division by w
    Vector3 Direction(const Vector3& d) const;   // without the move
};
Matrix4 operator*(const Matrix4& a, const Matrix4& b);
Vector4 operator*(const Matrix4& matrix, const Vector4& v);

// Text forms: `1,2.5,3` for what is made of numbers, `x,y,width,height` for rectangles, `#rrggbb` or
// `#rrggbbaa` for colours, and `r,g,b,a` for those that have no such form. What is printed reads back as the
// same value.
bool ParseValue(std::string_view text, Vector2& value);
bool ParseValue(std::string_view text, Vector3& value);
bool ParseValue(std::string_view text, Vector4& value);
bool ParseValue(std::string_view text, Quaternion& value);
bool ParseValue(std::string_view text, Rect& value);
bool ParseValue(std::string_view text, Color& value);
std::string PrintValue(const Vector2& value);
std::string PrintValue(const Vector3& value);
std::string PrintValue(const Vector4& value);
std::string PrintValue(const Quaternion& value);
std::string PrintValue(const Rect& value);
std::string PrintValue(const Color& value);

// How tests show them.
template <class T>
requires requires(const T& value) { PrintValue(value); }
void PrintTo(const T& value, std::ostream* out) { *out << PrintValue(value); }
