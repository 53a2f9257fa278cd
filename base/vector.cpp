#include "base/vector.h"
#include <algorithm>
#include <charconv>
#include <fmt/format.h>
#include <span>

namespace {
constexpr float toRadians = 0.017453292f;

// Exactly as many numbers as `values` has, with commas between them.
bool Numbers(std::string_view text, std::span<float> values) {
    std::array<float, 4> read{};
    const char *at = text.data(), *end = at + text.size();
    for (std::size_t i = 0; i < values.size(); ++i) {
        if (i && (at == end || *at++ != ',')) return false;
        while (at != end && *at == ' ') ++at;
        const auto [next, error] = std::from_chars(at, end, read[i]);
        if (error != std::errc() || !std::isfinite(read[i])) return false;
        at = next;
        while (at != end && *at == ' ') ++at;
    }
    if (at != end) return false;
    std::copy_n(read.begin(), values.size(), values.begin());
    return true;
}
}   // namespace

Quaternion Quaternion::Around(const Vector3& axis, float degrees) {
    const float half = degrees * toRadians / 2;
    const Vector3 v = axis.Normalized() * std::sin(half);
    return {v.x, v.y, v.z, std::cos(half)};
}
Quaternion Quaternion::Euler(const Vector3& d) {
    return Around({0, 1, 0}, d.y) * Around({1, 0, 0}, d.x) * Around({0, 0, 1}, d.z);
}
Quaternion Quaternion::operator*(const Quaternion& o) const {
    return {w * o.x + x * o.w + y * o.z - z * o.y, w * o.y - x * o.z + y * o.w + z * o.x,
            w * o.z + x * o.y - y * o.x + z * o.w, w * o.w - x * o.x - y * o.y - z * o.z};
}
Vector3 Quaternion::operator*(const Vector3& v) const {
    const Vector3 axis{x, y, z}, t = Cross(axis, v) * 2;
    return v + t * w + Cross(axis, t);
}
Vector3 Quaternion::EulerDegrees() const {
    const float sine = std::clamp(2 * (w * x - y * z), -1.f, 1.f);
    if (std::abs(sine) > 0.99999f)   // straight up or down: all the rest is a turn about y
        return {std::asin(sine) / toRadians, 2 * std::atan2(y, w) / toRadians, 0};
    return {std::asin(sine) / toRadians, std::atan2(2 * (w * y + x * z), 1 - 2 * (x * x + y * y)) / toRadians,
            std::atan2(2 * (w * z + x * y), 1 - 2 * (x * x + z * z)) / toRadians};
}
Quaternion Slerp(const Quaternion& a, const Quaternion& b, float t) {
    t = std::clamp(t, 0.f, 1.f);
    float cosine = a.x * b.x + a.y * b.y + a.z * b.z + a.w * b.w;
    const float side = cosine < 0 ? -1 : 1;
    cosine *= side;
    float from = 1 - t, to = t;
    if (cosine < 0.9995f) {
        const float angle = std::acos(cosine), sine = std::sin(angle);
        from = std::sin((1 - t) * angle) / sine;
        to = std::sin(t * angle) / sine;
    }
    to *= side;
    Quaternion q{a.x * from + b.x * to, a.y * from + b.y * to, a.z * from + b.z * to, a.w * from + b.w * to};
    const float length = std::sqrt(q.x * q.x + q.y * q.y + q.z * q.z + q.w * q.w);
    return {q.x / length, q.y / length, q.z / length, q.w / length};
}

Matrix4 Matrix4::TRS(const Vector3& p, const Quaternion& q, const Vector3& s) {
    const float x2 = q.x + q.x, y2 = q.y + q.y, z2 = q.z + q.z;
    const float xx = q.x * x2, yy = q.y * y2, zz = q.z * z2, xy = q.x * y2, xz = q.x * z2, yz = q.y * z2;
    const float wx = q.w * x2, wy = q.w * y2, wz = q.w * z2;
    return {{(1 - yy - zz) * s.x, (xy + wz) * s.x, (xz - wy) * s.x, 0, (xy - wz) * s.y, (1 - xx - zz) * s.y,
             (yz + wx) * s.y, 0, (xz + wy) * s.z, (yz - wx) * s.z, (1 - xx - yy) * s.z, 0, p.x, p.y, p.z, 1}};
}
Matrix4 Matrix4::Orthographic(float left, float right, float bottom, float top, float near, float far) {
    return {{2 / (right - left), 0, 0, 0, 0, 2 / (top - bottom), 0, 0, 0, 0, 2 / (far - near), 0,
             -(right + left) / (right - left), -(top + bottom) / (top - bottom), -(far + near) / (far - near),
             1}};
}
Matrix4 Matrix4::Perspective(float verticalDegrees, float aspect, float near, float far) {
    const float scale = 1 / std::tan(verticalDegrees * toRadians / 2);
    return {{scale / aspect, 0, 0, 0, 0, scale, 0, 0, 0, 0, (far + near) / (far - near), 1, 0, 0,
             -2 * far * near / (far - near), 0}};
}
Matrix4 Matrix4::operator*(const Matrix4& o) const {
    Matrix4 r;
    for (int column = 0; column < 4; ++column)
        for (int row = 0; row < 4; ++row) {
            float sum = 0;
            for (int k = 0; k < 4; ++k) sum += m[k * 4 + row] * o.m[column * 4 + k];
            r.m[column * 4 + row] = sum;
        }
    return r;
}
Matrix4 Matrix4::Inverse() const {
    // Cofactors by 2x2 minors, in double: results such as 0.5 stay exact.
    std::array<double, 16> a;
    std::copy(m.begin(), m.end(), a.begin());
    const double s0 = a[0] * a[5] - a[4] * a[1], s1 = a[0] * a[9] - a[8] * a[1],
                 s2 = a[0] * a[13] - a[12] * a[1], s3 = a[4] * a[9] - a[8] * a[5],
                 s4 = a[4] * a[13] - a[12] * a[5], s5 = a[8] * a[13] - a[12] * a[9];
    const double c5 = a[10] * a[15] - a[14] * a[11], c4 = a[6] * a[15] - a[14] * a[7],
                 c3 = a[6] * a[11] - a[10] * a[7], c2 = a[2] * a[15] - a[14] * a[3],
                 c1 = a[2] * a[11] - a[10] * a[3], c0 = a[2] * a[7] - a[6] * a[3];
    const double det = s0 * c5 - s1 * c4 + s2 * c3 + s3 * c2 - s4 * c1 + s5 * c0;
    if (det == 0) return {};
    const double d = 1 / det;
    const auto f = [d](double v) { return float(v * d); };
    return {{f(a[5] * c5 - a[9] * c4 + a[13] * c3), f(-a[1] * c5 + a[9] * c2 - a[13] * c1),
             f(a[1] * c4 - a[5] * c2 + a[13] * c0), f(-a[1] * c3 + a[5] * c1 - a[9] * c0),
             f(-a[4] * c5 + a[8] * c4 - a[12] * c3), f(a[0] * c5 - a[8] * c2 + a[12] * c1),
             f(-a[0] * c4 + a[4] * c2 - a[12] * c0), f(a[0] * c3 - a[4] * c1 + a[8] * c0),
             f(a[7] * s5 - a[11] * s4 + a[15] * s3), f(-a[3] * s5 + a[11] * s2 - a[15] * s1),
             f(a[3] * s4 - a[7] * s2 + a[15] * s0), f(-a[3] * s3 + a[7] * s1 - a[11] * s0),
             f(-a[6] * s5 + a[10] * s4 - a[14] * s3), f(a[2] * s5 - a[10] * s2 + a[14] * s1),
             f(-a[2] * s4 + a[6] * s2 - a[14] * s0), f(a[2] * s3 - a[6] * s1 + a[10] * s0)}};
}
Vector3 Matrix4::Point(const Vector3& p) const {
    const Vector3 r = Direction(p) + Translation();
    const float w = m[3] * p.x + m[7] * p.y + m[11] * p.z + m[15];
    return w == 1 || w == 0 ? r : r / w;
}
Vector3 Matrix4::Direction(const Vector3& d) const {
    return {m[0] * d.x + m[4] * d.y + m[8] * d.z, m[1] * d.x + m[5] * d.y + m[9] * d.z,
            m[2] * d.x + m[6] * d.y + m[10] * d.z};
}
Vector3 Matrix4::Scale() const {
    const Vector3 x{m[0], m[1], m[2]}, y{m[4], m[5], m[6]}, z{m[8], m[9], m[10]};
    const float side = Dot(Cross(x, y), z) < 0 ? -1 : 1;   // a mirrored one shows it in x
    return {side * x.Length(), y.Length(), z.Length()};
}
Quaternion Matrix4::Rotation() const {
    const Vector3 s = Scale();
    if (s.x == 0 || s.y == 0 || s.z == 0) return {};
    const float a = m[0] / s.x, b = m[5] / s.y, c = m[10] / s.z;
    const auto part = [](float v) { return std::sqrt(std::max(0.f, v)) / 2; };
    Quaternion q{part(1 + a - b - c), part(1 - a + b - c), part(1 - a - b + c), part(1 + a + b + c)};
    if (q.w > 0.1f) {
        q.x = std::copysign(q.x, m[6] / s.y - m[9] / s.z);
        q.y = std::copysign(q.y, m[8] / s.z - m[2] / s.x);
        q.z = std::copysign(q.z, m[1] / s.x - m[4] / s.y);
        return q;
    }
    // Near a half turn the signs come from the largest part.
    const float xy = m[1] / s.x + m[4] / s.y, xz = m[8] / s.z + m[2] / s.x, yz = m[6] / s.y + m[9] / s.z;
    const float wx = m[6] / s.y - m[9] / s.z, wy = m[8] / s.z - m[2] / s.x, wz = m[1] / s.x - m[4] / s.y;
    if (q.x >= q.y && q.x >= q.z)
        return {q.x, std::copysign(q.y, xy), std::copysign(q.z, xz), std::copysign(q.w, wx)};
    if (q.y >= q.z) return {std::copysign(q.x, xy), q.y, std::copysign(q.z, yz), std::copysign(q.w, wy)};
    return {std::copysign(q.x, xz), std::copysign(q.y, yz), q.z, std::copysign(q.w, wz)};
}

bool ParseValue(std::string_view text, Vector2& v) { return Numbers(text, {&v.x, 2}); }
bool ParseValue(std::string_view text, Vector3& v) { return Numbers(text, {&v.x, 3}); }
bool ParseValue(std::string_view text, Vector4& v) { return Numbers(text, {&v.x, 4}); }
bool ParseValue(std::string_view text, Rect& v) { return Numbers(text, {&v.x, 4}); }
bool ParseValue(std::string_view text, Quaternion& v) {
    Vector3 degrees;
    if (!Numbers(text, {&degrees.x, 3})) return false;
    v = Quaternion::Euler(degrees);
    return true;
}
bool ParseValue(std::string_view text, Color& v) {
    if (text.empty() || text[0] != '#') return Numbers(text, {&v.r, 4});
    std::uint32_t bits = 0;
    const char* end = text.data() + text.size();
    if ((text.size() != 7 && text.size() != 9) || std::from_chars(text.data() + 1, end, bits, 16).ptr != end)
        return false;
    if (text.size() == 7) bits = bits << 8 | 0xFF;
    const auto part = [&](int shift) { return float(bits >> shift & 0xFF) / 255; };
    v = {part(24), part(16), part(8), part(0)};
    return true;
}

std::string PrintValue(const Vector2& v) { return fmt::format("{},{}", v.x, v.y); }
std::string PrintValue(const Vector3& v) { return fmt::format("{},{},{}", v.x, v.y, v.z); }
std::string PrintValue(const Vector4& v) { return fmt::format("{},{},{},{}", v.x, v.y, v.z, v.w); }
std::string PrintValue(const Rect& v) { return fmt::format("{},{},{},{}", v.x, v.y, v.w, v.h); }
std::string PrintValue(const Quaternion& v) { return PrintValue(v.EulerDegrees()); }
std::string PrintValue(const Color& v) {
    const auto byte = [](float f) { return int(std::lround(std::clamp(f, 0.f, 1.f) * 255)); };
    const std::string text =
        fmt::format("#{:02x}{:02x}{:02x}{:02x}", byte(v.r), byte(v.g), byte(v.b), byte(v.a));
    Color back;
    ParseValue(text, back);
    return back == v ? text : fmt::format("{},{},{},{}", v.r, v.g, v.b, v.a);   // one that bytes can't hold
}
