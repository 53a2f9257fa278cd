/*
 * Does the arithmetic of rotations and 4x4 matrices, and converts vectors, rectangles, rotations
 * and colors to and from text. Angles go through Turn, and a quaternion is expanded into Axes
 * before it is applied; both work in double precision, and results are rounded to float at the
 * end. Matrices are stored column by column. In a product of matrices or quaternions, the right
 * factor acts first. Input without a direction or an inverse yields a default or zero value
 * instead of an error.
 */
#include "base/vector.h"
#include <algorithm>
#include <charconv>
#include <fmt/format.h>
#include <numbers>
#include <span>

namespace {
// Sine and cosine, exact at every quarter turn.
struct Turn {
    // The angle is split into quarter turns and a rest of at most 45 degrees either way, so
    // multiples of 90 have a rest of exactly 0. For 100 degrees, quarters is 1 and the rest 10:
    // the sine is cos 10, the cosine -sin 10.
    explicit Turn(double degrees) {
        int quarters;
        const double rest = std::remquo(degrees, 90.0, &quarters) * (std::numbers::pi / 180);
        const double s = std::sin(rest), c = std::cos(rest);
        const double sines[] = {s, c, -s, -c};   // a quarter turn apart
        // & 3 also maps negative counts into the table: -1 becomes 3, so -90 degrees has the sine
        // -1.
        sin = sines[quarters & 3];
        cos = sines[(quarters + 1) & 3];
    }

    double sin, cos;
};

// The directions that a rotation gives the axes: at[column][row]. In double precision, where products of
// floats are exact, and for a quaternion of any length.
struct Axes {
    explicit Axes(const Quaternion& q) {
        const double x = q.x, y = q.y, z = q.z, w = q.w;
        const double square = x * x + y * y + z * z + w * w;
        // Dividing by the squared length makes up for a quaternion that isn't normalized; the zero
        // quaternion gets zero axes instead of NaN.
        const double s = square > 0 ? 1 / square : 0;
        at[0][0] = (w * w + x * x - y * y - z * z) * s;
        at[0][1] = 2 * (x * y + w * z) * s;
        at[0][2] = 2 * (x * z - w * y) * s;
        at[1][0] = 2 * (x * y - w * z) * s;
        at[1][1] = (w * w - x * x + y * y - z * z) * s;
        at[1][2] = 2 * (y * z + w * x) * s;
        at[2][0] = 2 * (x * z + w * y) * s;
        at[2][1] = 2 * (y * z - w * x) * s;
        at[2][2] = (w * w - x * x - y * y + z * z) * s;
    }

    double at[3][3];
};

Quaternion FromDouble(double x, double y, double z, double w) {
    return {float(x), float(y), float(z), float(w)};
}
}   // namespace

// The product of the turns about y, x and z in that order, multiplied out: a vector is turned
// about z first, then x, then y. EulerAngles() takes the same order apart.
Quaternion Quaternion::Euler(const Vector3& degrees) {
    const Turn x(degrees.x / 2.0), y(degrees.y / 2.0), z(degrees.z / 2.0);
    return FromDouble(
        y.cos * x.sin * z.cos + y.sin * x.cos * z.sin, y.sin * x.cos * z.cos - y.cos * x.sin * z.sin,
        y.cos * x.cos * z.sin - y.sin * x.sin * z.cos, y.cos * x.cos * z.cos + y.sin * x.sin * z.sin);
}

Quaternion Quaternion::AngleAxis(float degrees, const Vector3& axis) {
    const Turn half(degrees / 2.0);
    const Vector3 unit = axis.Normalized();
    if (unit == Vector3{}) return {};
    return FromDouble(unit.x * half.sin, unit.y * half.sin, unit.z * half.sin, half.cos);
}

Quaternion Quaternion::LookRotation(const Vector3& forward, const Vector3& up) {
    const Vector3 z = forward.Normalized();
    if (z == Vector3{}) return {};
    Vector3 x = Cross(up, z).Normalized();
    // up gives no sideways direction if it is parallel to forward, so another axis has to do: y,
    // unless forward is too close to it, then z. Looking along (0, 1, 0) gives x = (-1, 0, 0).
    if (x == Vector3{}) x = Cross(std::abs(z.y) < 0.5f ? Vector3{0, 1, 0} : Vector3{0, 0, 1}, z).Normalized();
    const Vector3 y = Cross(z, x);
    // The largest of the four is calculated from the diagonal; the others follow from it without
    // cancellation.
    const double squares[] = {1.0 + x.x - y.y - z.z, 1.0 - x.x + y.y - z.z, 1.0 - x.x - y.y + z.z,
                              1.0 + x.x + y.y + z.z};
    // Each entry is four times a squared component. For a rotation they add up to 4, so the
    // largest is at least about 1 and the division by twice stays accurate.
    const int largest = int(std::max_element(squares, squares + 4) - squares);
    const double twice = std::sqrt(squares[largest]), s = 0.5 / twice;
    switch (largest) {
    case 0: return FromDouble(twice / 2, (y.x + x.y) * s, (z.x + x.z) * s, (y.z - z.y) * s);
    case 1: return FromDouble((y.x + x.y) * s, twice / 2, (z.y + y.z) * s, (z.x - x.z) * s);
    case 2: return FromDouble((z.x + x.z) * s, (z.y + y.z) * s, twice / 2, (x.y - y.x) * s);
    default: return FromDouble((y.z - z.y) * s, (z.x - x.z) * s, (x.y - y.x) * s, twice / 2);
    }
}

Vector3 Quaternion::EulerAngles() const {
    const Axes axes(*this);
    const auto degrees = [](double radians) {
        const float angle = float(radians * (180 / std::numbers::pi));
        // Brings angles into [0, 360). A tiny negative angle plus 360 rounds to 360 as a float,
        // which is why it becomes 0.
        return angle >= 0 ? angle : angle + 360 < 360 ? angle + 360 : 0;
    };
    // Rounding can push the sine just past 1, where asin() gives NaN.
    const double sine = std::clamp(-axes.at[2][1], -1.0, 1.0);
    if (std::abs(sine) > 0.9999999)   // straight up or down: y and z turn about the same axis
        return {degrees(std::asin(sine)), degrees(std::atan2(-axes.at[0][2], axes.at[0][0])), 0};
    return {degrees(std::asin(sine)), degrees(std::atan2(axes.at[2][0], axes.at[2][2])),
            degrees(std::atan2(axes.at[0][1], axes.at[1][1]))};
}

Quaternion operator*(const Quaternion& a, const Quaternion& b) {
    const double x = a.x, y = a.y, z = a.z, w = a.w;
    return FromDouble(w * b.x + x * b.w + y * b.z - z * b.y, w * b.y + y * b.w + z * b.x - x * b.z,
                      w * b.z + z * b.w + x * b.y - y * b.x, w * b.w - x * b.x - y * b.y - z * b.z);
}

Vector3 operator*(const Quaternion& rotation, const Vector3& v) {
    const auto& [x, y, z] = Axes(rotation).at;
    return {float(x[0] * v.x + y[0] * v.y + z[0] * v.z), float(x[1] * v.x + y[1] * v.y + z[1] * v.z),
            float(x[2] * v.x + y[2] * v.y + z[2] * v.z)};
}

Quaternion Slerp(const Quaternion& a, const Quaternion& b, float t) {
    if (t <= 0) return a;
    if (t >= 1) return b;
    double cosine = double(a.x) * b.x + double(a.y) * b.y + double(a.z) * b.z + double(a.w) * b.w;
    // A quaternion and its negative are the same rotation. Flipping b when the cosine is negative
    // takes the shorter way round.
    const double side = cosine < 0 ? -1 : 1;
    cosine = std::min(cosine * side, 1.0);
    const double angle = std::acos(cosine), sine = std::sin(angle);
    // The flip limits the angle to 90 degrees, so a small sine means nearly equal rotations.
    // Linear weights then avoid a division by about 0.
    const bool areClose = sine < 1e-6;
    const double p = areClose ? 1.0 - t : std::sin((1.0 - t) * angle) / sine;
    const double q = (areClose ? t : std::sin(t * angle) / sine) * side;
    return FromDouble(a.x * p + b.x * q, a.y * p + b.y * q, a.z * p + b.z * q, a.w * p + b.w * q);
}

// Scales first, then rotates, then moves: the columns are the turned axes times their scale, and
// the last one is the position.
Matrix4 Matrix4::TRS(const Vector3& position, const Quaternion& rotation, const Vector3& scale) {
    const Axes axes(rotation);
    const float scales[] = {scale.x, scale.y, scale.z};
    Matrix4 result;
    for (int column = 0; column < 3; ++column)
        for (int row = 0; row < 3; ++row) result(row, column) = float(axes.at[column][row] * scales[column]);
    result(0, 3) = position.x;
    result(1, 3) = position.y;
    result(2, 3) = position.z;
    return result;
}

// The view is along +z, and w receives z for the later division. Depth runs from -1 at near to 1
// at far: with 1 and 3, the row is 2z - 3, which gives -1 / 1 and 3 / 3. near and far must differ,
// and the angle must not be 0.
Matrix4 Matrix4::Perspective(float verticalDegrees, float aspect, float near, float far) {
    const Turn half(verticalDegrees / 2.0);
    const double zoom = half.cos / half.sin, depth = double(far) - near;
    Matrix4 result;
    result(0, 0) = float(zoom / aspect);
    result(1, 1) = float(zoom);
    result(2, 2) = float((double(far) + near) / depth);
    result(2, 3) = float(-2.0 * far * near / depth);
    result(3, 2) = 1;
    result(3, 3) = 0;
    return result;
}

Matrix4 Matrix4::Orthographic(float left, float right, float bottom, float top, float near, float far) {
    const float from[] = {left, bottom, near}, to[] = {right, top, far};
    Matrix4 result;
    for (int axis = 0; axis < 3; ++axis) {
        const double size = double(to[axis]) - from[axis];
        // Maps each range to -1..1: from 0 to 4, the factor is 0.5 and the offset -1.
        result(axis, axis) = float(2 / size);
        result(axis, 3) = float(-(double(to[axis]) + from[axis]) / size);
    }
    return result;
}

Matrix4 Matrix4::Inverse() const {
    // Turns this matrix into the identity row by row, and applies the same steps to an identity matrix.
    double rows[4][8] = {};
    for (int row = 0; row < 4; ++row) {
        for (int column = 0; column < 4; ++column) rows[row][column] = (*this)(row, column);
        rows[row][4 + row] = 1;
    }
    Matrix4 result;
    for (int column = 0; column < 4; ++column) {
        // The largest remaining cell of the column becomes the divisor, which keeps rounding
        // errors small. If even that is 0, the matrix has no inverse and the result is all zeros.
        int pivot = column;
        for (int row = column + 1; row < 4; ++row)
            if (std::abs(rows[row][column]) > std::abs(rows[pivot][column])) pivot = row;
        const double divisor = rows[pivot][column];
        if (divisor == 0) {
            for (float& cell : result.m) cell = 0;
            return result;
        }
        std::swap(rows[column], rows[pivot]);
        for (double& cell : rows[column]) cell /= divisor;
        for (int row = 0; row < 4; ++row) {
            const double factor = rows[row][column];
            if (row == column || factor == 0) continue;
            // factor is a copy because this loop overwrites the cell it came from.
            for (int i = 0; i < 8; ++i) rows[row][i] -= factor * rows[column][i];
        }
    }
    for (int row = 0; row < 4; ++row)
        for (int column = 0; column < 4; ++column) result(row, column) = float(rows[row][4 + column]);
    return result;
}

Vector3 Matrix4::Point(const Vector3& p) const {
    // The 1 lets the translation count. Dividing by the resulting w completes a perspective
    // projection; a point whose w is 0 has no image and gives a default Vector3.
    const Vector4 moved = *this * Vector4{p.x, p.y, p.z, 1};
    return moved.w == 0 ? Vector3{} : Vector3{moved.x, moved.y, moved.z} / moved.w;
}

Vector3 Matrix4::Direction(const Vector3& d) const {
    // With w = 0, the translation drops out.
    const Vector4 turned = *this * Vector4{d.x, d.y, d.z, 0};
    return {turned.x, turned.y, turned.z};
}

Matrix4 Matrix4::operator*(const Matrix4& o) const {
    Matrix4 result;
    for (int column = 0; column < 4; ++column) {
        const float* c = o.m.data() + column * 4;
        const Vector4 product = *this * Vector4{c[0], c[1], c[2], c[3]};
        float* to = result.m.data() + column * 4;
        to[0] = product.x;
        to[1] = product.y;
        to[2] = product.z;
        to[3] = product.w;
    }
    return result;
}

Vector4 operator*(const Matrix4& matrix, const Vector4& v) {
    const auto row = [&](int i) {
        return float(double(matrix(i, 0)) * v.x + double(matrix(i, 1)) * v.y + double(matrix(i, 2)) * v.z +
                     double(matrix(i, 3)) * v.w);
    };
    return {row(0), row(1), row(2), row(3)};
}

// The columns are the scaled axes, so their lengths are the scale. Which axis was mirrored can't
// be told: (1, -1, 1) comes back as (-1, 1, 1), and Rotation() then includes a half turn about z
// that makes up for it.
Vector3 Matrix4::Scale() const {
    const Vector3 x{m[0], m[1], m[2]}, y{m[4], m[5], m[6]}, z{m[8], m[9], m[10]};
    const float side = Dot(Cross(x, y), z) < 0 ? -1 : 1;   // a mirrored matrix gets a negative x scale
    return {side * x.Length(), y.Length(), z.Length()};
}

Quaternion Matrix4::Rotation() const {
    const Vector3 s = Scale();
    if (s.x == 0 || s.y == 0 || s.z == 0) return {};
    const float a = m[0] / s.x, b = m[5] / s.y, c = m[10] / s.z;
    const auto part = [](float v) { return std::sqrt(std::max(0.f, v)) / 2; };
    Quaternion q{part(1 + a - b - c), part(1 - a + b - c), part(1 - a - b + c), part(1 + a + b + c)};
    // The cell differences are 4wx, 4wy and 4wz, so with a positive w they carry the signs of x, y
    // and z. With w near 0, they would be mostly rounding error.
    if (q.w > 0.1f) {
        q.x = std::copysign(q.x, m[6] / s.y - m[9] / s.z);
        q.y = std::copysign(q.y, m[8] / s.z - m[2] / s.x);
        q.z = std::copysign(q.z, m[1] / s.x - m[4] / s.y);
        return q;
    }
    // Near a half turn, the signs follow from the largest component.
    const float xy = m[1] / s.x + m[4] / s.y, xz = m[8] / s.z + m[2] / s.x, yz = m[6] / s.y + m[9] / s.z;
    const float wx = m[6] / s.y - m[9] / s.z, wy = m[8] / s.z - m[2] / s.x, wz = m[1] / s.x - m[4] / s.y;
    // The largest component is taken as positive, as both signs of a quaternion mean the same
    // turn; its products with the others supply their signs.
    if (q.x >= q.y && q.x >= q.z)
        return {q.x, std::copysign(q.y, xy), std::copysign(q.z, xz), std::copysign(q.w, wx)};
    if (q.y >= q.z) return {std::copysign(q.x, xy), q.y, std::copysign(q.z, yz), std::copysign(q.w, wy)};
    return {std::copysign(q.x, xz), std::copysign(q.y, yz), q.z, std::copysign(q.w, wz)};
}

namespace {
// Reads exactly as many numbers as `values` has, separated by commas.
bool ParseNumbers(std::string_view text, std::span<float> values) {
    // Numbers are collected here first, so a failure leaves values untouched. Four is the most a
    // caller may ask for.
    std::array<float, 4> read{};
    const char *at = text.data(), *end = at + text.size();
    for (std::size_t i = 0; i < values.size(); ++i) {
        if (i && (at == end || *at++ != ',')) return false;
        while (at != end && *at == ' ') ++at;
        const auto [next, error] = std::from_chars(at, end, read[i]);
        // from_chars() also accepts "inf" and "nan".
        if (error != std::errc() || !std::isfinite(read[i])) return false;
        at = next;
        while (at != end && *at == ' ') ++at;
    }
    if (at != end) return false;
    std::copy_n(read.begin(), values.size(), values.begin());
    return true;
}
}   // namespace

// The fields are filled as one array, so they must follow each other in the order of the text.
bool ParseValue(std::string_view text, Vector2& v) { return ParseNumbers(text, {&v.x, 2}); }
bool ParseValue(std::string_view text, Vector3& v) { return ParseNumbers(text, {&v.x, 3}); }
bool ParseValue(std::string_view text, Vector4& v) { return ParseNumbers(text, {&v.x, 4}); }
bool ParseValue(std::string_view text, Rect& v) { return ParseNumbers(text, {&v.x, 4}); }

bool ParseValue(std::string_view text, Quaternion& v) {
    Vector3 degrees;
    if (!ParseNumbers(text, {&degrees.x, 3})) return false;
    v = Quaternion::Euler(degrees);
    return true;
}

bool ParseValue(std::string_view text, Color& v) {
    if (text.empty() || text[0] != '#') return ParseNumbers(text, {&v.r, 4});
    std::uint32_t bits = 0;
    const char* end = text.data() + text.size();
    // Six or eight hex digits have to fill the text to its end.
    if ((text.size() != 7 && text.size() != 9) || std::from_chars(text.data() + 1, end, bits, 16).ptr != end)
        return false;
    // Without alpha, the color is opaque: "#ff8000" becomes ff8000ff.
    if (text.size() == 7) bits = bits << 8 | 0xFF;
    const auto part = [&](int shift) { return float(bits >> shift & 0xFF) / 255; };
    v = {part(24), part(16), part(8), part(0)};
    return true;
}

std::string PrintValue(const Vector2& v) { return fmt::format("{},{}", v.x, v.y); }
std::string PrintValue(const Vector3& v) { return fmt::format("{},{},{}", v.x, v.y, v.z); }
std::string PrintValue(const Vector4& v) { return fmt::format("{},{},{},{}", v.x, v.y, v.z, v.w); }
std::string PrintValue(const Rect& v) { return fmt::format("{},{},{},{}", v.x, v.y, v.w, v.h); }
// As angles in degrees, the form that ParseValue() reads.
std::string PrintValue(const Quaternion& v) { return PrintValue(v.EulerAngles()); }

std::string PrintValue(const Color& v) {
    const auto byte = [](float f) { return int(std::lround(std::clamp(f, 0.f, 1.f) * 255)); };
    const std::string text =
        fmt::format("#{:02x}{:02x}{:02x}{:02x}", byte(v.r), byte(v.g), byte(v.b), byte(v.a));
    // Reads the text back to see what was lost: 0.5 becomes the byte 128, which is 128 / 255,
    // about 0.502.
    Color parsed;
    ParseValue(text, parsed);
    return parsed == v ? text : fmt::format("{},{},{},{}", v.r, v.g, v.b, v.a);   // bytes can't hold it
}
