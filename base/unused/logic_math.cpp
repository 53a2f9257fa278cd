/*
 * Calculates angles, vectors and rotations with scaled whole numbers, and 2x2 matrices with
 * floats. A product of two D4 values is divided by 10000 to be D4 again, which cuts towards zero,
 * so results can be a few units off. Angles reach a vector through the sine table: FromAngleAxis
 * makes a quaternion of them and Rotate applies it. Lengths go through a float square root, and
 * normalising and GetRotationTo build on them.
 */
#include "base/unused/logic_math.h"
#include "base/format.h"
#include "base/numbers.h"
#include "base/string_helper.h"
#include "base/text.h"
#include <numbers>

namespace GameLogic::LogicTransform {
namespace {
// Keeps the low 32 bits: 50000 * 50000 = 2500000000 becomes -1794967296. Callers multiply in 64
// bits first, because overflow of a signed int is undefined.
int Wrapped(std::int64_t product) { return int(std::uint32_t(std::uint64_t(product))); }
int Times(int a, int b) { return Wrapped(std::int64_t(a) * b); }

// Sines * 10000 for 0 to 90 degrees in steps of a tenth of a degree; entry 300 is 5000.
struct SinTable {
    std::array<int, 901> values;

    SinTable() {
        for (int i = 0; i <= 900; ++i)
            values[i] = int(std::lround(std::sin(i / 1800.0 * std::numbers::pi) * 10000));
    }
};
}   // namespace

// ---- Numbers

int DecimalMath::Mul(int a, int b) { return Times(a, b) / iPointUnit; }

// With 100, 200 and a blend of 2500 this is (7500 * 200 + 2500 * 100) / 10000 = 175. Only the
// product with iNum1 wraps around at 32 bits.
int DecimalMath::LerpD4(int iNum1, int iNum2, int iBlendD4) {
    return int(((lPointUnit - iBlendD4) * iNum2 + Times(iBlendD4, iNum1)) / lPointUnit);
}

// The positions are swapped, so here a blend of 0 gives pos1.
LogicVector3 DecimalMath::LerpD4Ext(const LogicVector3& pos1, const LogicVector3& pos2, int iBlendD4) {
    return LogicVector3::LerpD4(pos2, pos1, iBlendD4);
}

// Folds the angle into the table's quarter turn and restores the sign: 2100 (210 degrees) reads
// entry 300 and gives -5000. The remainder keeps the sign of a negative angle, hence the last
// step.
int DecimalMath::SinD4(int iAngleD1) {
    static const SinTable table;
    const int a = iAngleD1 % 3600, s = a < 0 ? -a : a;
    const auto at = [&](int i) { return table.values[i]; };
    const int value = s <= 900 ? at(s) : s <= 1800 ? at(1800 - s) : s <= 2700 ? -at(s - 1800) : -at(3600 - s);
    return a < 0 ? -value : value;
}

// -900000 becomes 2700000. A positive multiple of a full turn gives 3600000, while 0 and negative
// multiples give 0.
std::int64_t DecimalMath::clampAngleD4(std::int64_t angle) {
    constexpr std::int64_t fullTurn = 3600000;
    const std::int64_t remainder = angle % fullTurn;
    return remainder < 0 ? remainder + fullTurn : remainder == 0 && angle > 0 ? fullTurn : remainder;
}

QuaternionD4 DecimalMath::AngleD4ToQuat(std::int64_t angle) {
    QuaternionD4 turn;
    // The angle is reduced before the cast, so one beyond 32 bits still keeps its direction.
    turn.FromAngleAxis(int(clampAngleD4(angle)), LogicVector3::up);
    return turn;
}

LogicVector3 DecimalMath::AngleD4ToDir(std::int64_t angle) {
    return AngleD4ToQuat(angle) * LogicVector3::forward;
}

// Expects a direction of length 10000, since x alone is taken as the cosine. The clamp keeps acos
// within its domain; acos covers only half a turn, so a negative z selects the other half: {0, 0,
// -10000} gives about 270.
float DecimalMath::DirToAngleFloat(const LogicVector3& dir) {
    const double angle = std::acos(double(Clamp(dir.x, -10000, 10000)) / 10000) * 57.295799255371094;
    return float(dir.z < 0 ? 360 - angle : angle);
}

// 30 frames at 15 per second give 300000 / 15 = 20000, which is two seconds.
int DecimalMath::FramesToTimeD4(int frames) {
    return iFramesPerSecond ? Times(frames, iSecondInt) / iFramesPerSecond : 0;
}

int DecimalMath::TimeD4ToFrames(int time) { return Times(time, iFramesPerSecond) / iSecondInt; }

int DecimalMath::StringD3ToIntD4(std::string_view text) {
    // For blank text the search gives npos; min turns it into the size, because substr throws for
    // a start beyond the end.
    const auto first = std::min(text.find_first_not_of(" \t\r\n"), text.size());
    std::string digits(text.substr(first, text.find_last_not_of(" \t\r\n") + 1 - first));
    const auto point = digits.find('.');
    const std::size_t decimals = point == digits.npos ? 0 : digits.size() - point - 1;
    if (point != digits.npos) digits.erase(point, 1);
    // Without its point "1.5" is "15" with one decimal, so three zeros make it 15000; "2" gets
    // four and becomes 20000.
    if (decimals < 4) digits.append(4 - decimals, '0');
    const auto number = ParseNumber<int>(digits);
    if (!number) throw std::invalid_argument("'" + std::string(text) + "' isn't a number");
    return *number;
}

// ---- Vectors

constexpr LogicVector3 LogicVector3::forward{0, 0, 10000}, LogicVector3::back{0, 0, -10000},
    LogicVector3::right{10000, 0, 0}, LogicVector3::down{0, -10000, 0}, LogicVector3::up{0, 10000, 0},
    LogicVector3::zero, LogicVector3::one{1, 1, 1};

int LogicVector3::magnitudeSq() const {
    return Wrapped(std::int64_t(x) * x + std::int64_t(y) * y + std::int64_t(z) * z);
}

// {3000, 4000, 0} has the square 25000000, then 2500, then 0.25, whose root gives 5000. The
// whole-number division makes lengths below 100 come out as 0.
int LogicVector3::magnitudeD4() const { return int(std::sqrt(float(magnitudeSq() / 10000) / 10000) * 10000); }

void LogicVector3::NormalizeD4() {
    const std::int64_t length = magnitudeD4();
    // A vector whose length comes out as 0 stays as it is; ForwardOnDir returns zero for it
    // instead.
    if (length) *this = {int(x * 10000LL / length), int(y * 10000LL / length), int(z * 10000LL / length)};
}

LogicVector3 LogicVector3::ForwardOnDir(int distance) const {
    const int length = magnitudeD4();
    return length ? LogicVector3(Times(x, distance) / length, Times(y, distance) / length,
                                 Times(z, distance) / length)
                  : zero;
}

LogicVector3& LogicVector3::ProductD4(int factor) {
    return *this = {Times(x, factor) / 10000, Times(y, factor) / 10000, Times(z, factor) / 10000};
}

// Each product is cut on its own: {5773, 5773, 5773} with itself gives 3 * 3332 = 9996, not 10000.
int LogicVector3::DotD4(const LogicVector3& a, const LogicVector3& b) {
    return Times(a.x, b.x) / 10000 + Times(a.y, b.y) / 10000 + Times(a.z, b.z) / 10000;
}

LogicVector3 LogicVector3::CrossD4(const LogicVector3& a, const LogicVector3& b) {
    const auto part = [](int p, int q, int r, int s) {
        return Wrapped(std::int64_t(p) * q - std::int64_t(r) * s) / 10000;
    };
    return {part(a.y, b.z, a.z, b.y), part(a.z, b.x, a.x, b.z), part(a.x, b.y, a.y, b.x)};
}

// Turns a towards b: (10000, 0) by 90 degrees becomes (0, 10000). The new a is held back because b
// is still calculated from the old one.
static void Turn(int& a, int& b, int angle) {
    const double radians = angle * std::numbers::pi / 180, c = std::cos(radians), s = std::sin(radians);
    const int first = int(c * a - s * b);
    b = int(s * a + c * b);
    a = first;
}

void LogicVector3::Rotate(int angle) { Turn(x, z, angle); }
void LogicVector3::RotateH(int angle) { Turn(x, y, angle); }

QuaternionD4 LogicVector3::GetRotationTo(const LogicVector3& dest) const {
    LogicVector3 from = *this, to = dest;
    from.NormalizeD4();
    to.NormalizeD4();
    const int cosine = DotD4(from, to);
    if (cosine >= 10000) return {10000, 0, 0, 0};
    // Opposite directions have no usable cross product, so a perpendicular axis is made with
    // right, or with up if this vector lies along right.
    if (cosine < -9999) {   // half a turn
        LogicVector3 axis = CrossD4(right, *this);
        if (axis.magnitudeD4() < 100) axis = CrossD4(up, *this);
        axis.NormalizeD4();
        QuaternionD4 turn;
        turn.FromAngleAxis(1800000, axis);
        return turn;
    }
    // Gets the half angle without trigonometry: s is the root of 2 * (1 + cosine), w is s / 2 and
    // the axis is the cross product / s. From forward to right the cosine is 0, s is 14142 and f
    // is 7071, so w and y are both 7071.
    const std::int64_t s = DecimalMath::SqrtD4(2 * (10000 + std::int64_t(cosine))), f = s ? 100000000 / s : 0;
    const LogicVector3 c = CrossD4(from, to);
    QuaternionD4 turn(int(s * 5000 / 10000), int(c.x * f / 10000), int(c.y * f / 10000),
                      int(c.z * f / 10000));
    turn.normalise();
    return turn;
}

LogicVector3 LogicVector3::TransformPosAsDir2D(const LogicVector3& pos) const {
    LogicVector3 face(x, 0, z);
    face.NormalizeD4();
    // Facing {0, 0, 10000}, a pos of {20000, 0, 10000} becomes {-10000, 0, 20000}. The y of both
    // vectors is dropped.
    return face.ForwardOnDir(pos.x) + LogicVector3(-face.z, 0, face.x).ForwardOnDir(pos.z);
}

LogicVector3 LogicVector3::LerpD4(const LogicVector3& a, const LogicVector3& b, int blend) {
    using Math = DecimalMath;
    return {Math::LerpD4(a.x, b.x, blend), Math::LerpD4(a.y, b.y, blend), Math::LerpD4(a.z, b.z, blend)};
}

bool LogicVector3::Approximate(const LogicVector3& a, const LogicVector3& b) {
    return std::abs(a.x - b.x) <= 9 && std::abs(a.z - b.z) <= 9;
}

// Compares squares to avoid the root. The square of a negative length would hide its sign, so such
// a length counts as shorter than this vector.
int LogicVector3::CompareLen(std::int64_t length) const {
    const std::int64_t ownSquare = magnitudeSq(), otherSquare = length * length;
    return length < 0 || ownSquare > otherSquare ? 1 : ownSquare < otherSquare ? -1 : 0;
}

std::string LogicVector3::ToString() const {
    return Format("[LogicVector3:x={0}, y={1}, z={2}, magnitudeD4={3}]", x, y, z, magnitudeD4());
}

// ---- Rotations

void QuaternionD4::FromAngleAxis(int AngleD4, const LogicVector3& rkAxis) {
    // Dividing by 2000 halves the angle and turns D4 into the D1 that SinD4 takes: 1800000 becomes
    // 900, or 90 degrees. The axis must have length 10000 to give a unit quaternion.
    const int half = AngleD4 / 2000, sine = DecimalMath::SinD4(half);
    *this = {DecimalMath::CosD4(half), Times(rkAxis.x, sine) / 10000, Times(rkAxis.y, sine) / 10000,
             Times(rkAxis.z, sine) / 10000};
}

void QuaternionD4::Negative_FromAngleAxis(int AngleD4, const LogicVector3& rkAxis) {
    FromAngleAxis(AngleD4, rkAxis);
    *this = UnitInverse();
}

// The squared length in D4, 10000 for a unit quaternion.
int QuaternionD4::Norm() const {
    return Wrapped(std::int64_t(w) * w + std::int64_t(x) * x + std::int64_t(y) * y + std::int64_t(z) * z) /
           10000;
}

int QuaternionD4::normalise() {
    const int norm = Norm();
    const std::int64_t s = DecimalMath::SqrtD4(norm);
    // A quaternion whose root comes out as 0 is set to all zeros.
    product(s ? 100000000 / s : 0);
    return norm;
}

void QuaternionD4::product(std::int64_t f) {
    *this = {int(w * f / 10000), int(x * f / 10000), int(y * f / 10000), int(z * f / 10000)};
}

QuaternionD4 QuaternionD4::Inverse() const {
    const std::int64_t norm =
        std::int64_t(w) * w + std::int64_t(x) * x + std::int64_t(y) * y + std::int64_t(z) * z;
    // Below this, norm / 10000 would be 0 and the division below would fail. For w = 20000 alone
    // the factor is 100000000 / 40000 = 2500, giving w = 5000.
    if (norm < 10000) return {};
    QuaternionD4 inverse = UnitInverse();
    inverse.product(100000000 / (norm / 10000));
    return inverse;
}

// Adds 2w * (u x v) and 2 * (u x (u x v)) to v, which holds for unit quaternions. {7071, 0, 7071,
// 0}, a quarter turn about up, takes forward to {9999, 0, 2}.
LogicVector3 QuaternionD4::Rotate(const LogicVector3& v) const {
    const LogicVector3 u(x, y, z), uv = LogicVector3::CrossD4(u, v), uuv = LogicVector3::CrossD4(u, uv);
    const int w2 = Times(w, 20000) / 10000;
    const auto part = [&](int a, int b, int c) { return a + Times(b, w2) / 10000 + Times(c, 20000) / 10000; };
    return {part(v.x, uv.x, uuv.x), part(v.y, uv.y, uuv.y), part(v.z, uv.z, uuv.z)};
}

// The product turns by b first and then by this one, so the order matters.
QuaternionD4 QuaternionD4::operator*(const QuaternionD4& b) const {
    const auto sum = [](std::int64_t p, std::int64_t q, std::int64_t r, std::int64_t s) {
        return Wrapped(p + q + r + s) / 10000;
    };
    const std::int64_t W = w, X = x, Y = y, Z = z;
    return {sum(W * b.w, -X * b.x, -Y * b.y, -Z * b.z), sum(W * b.x, X * b.w, Y * b.z, -Z * b.y),
            sum(W * b.y, -X * b.z, Y * b.w, Z * b.x), sum(W * b.z, X * b.y, -Y * b.x, Z * b.w)};
}

// Cuts to three decimals, 7071 to 0.707. Here w comes last, while the constructor of QuaternionD4
// takes it first.
Quaternion QuaternionD4::GetEngineRot() const {
    using Math = DecimalMath;
    return {Math::IntD4ToFloatD3(x), Math::IntD4ToFloatD3(y), Math::IntD4ToFloatD3(z),
            Math::IntD4ToFloatD3(w)};
}
}   // namespace GameLogic::LogicTransform

void Matrix2x2::Add(const Matrix2x2& a, const Matrix2x2& b, Matrix2x2& result) {
    result = {a.M11 + b.M11, a.M12 + b.M12, a.M21 + b.M21, a.M22 + b.M22};
}

void Matrix2x2::Subtract(const Matrix2x2& a, const Matrix2x2& b, Matrix2x2& result) {
    result = {a.M11 - b.M11, a.M12 - b.M12, a.M21 - b.M21, a.M22 - b.M22};
}

void Matrix2x2::Negate(const Matrix2x2& m, Matrix2x2& result) { result = {-m.M11, -m.M12, -m.M21, -m.M22}; }

// The new values are complete before they are assigned, so result may be a or b itself.
void Matrix2x2::Multiply(const Matrix2x2& a, const Matrix2x2& b, Matrix2x2& result) {
    result = {a.M11 * b.M11 + a.M12 * b.M21, a.M11 * b.M12 + a.M12 * b.M22, a.M21 * b.M11 + a.M22 * b.M21,
              a.M21 * b.M12 + a.M22 * b.M22};
}

// The vector is a row on the left, so transforming by Multiply(a, b) applies a first and then b.
void Matrix2x2::Transform(const Vector2& v, const Matrix2x2& m, Vector2& result) {
    result = {v.x * m.M11 + v.y * m.M21, v.x * m.M12 + v.y * m.M22};
}

// Needs a determinant other than 0, as f is infinite otherwise.
void Matrix2x2::Invert(const Matrix2x2& m, Matrix2x2& result) {
    const float f = 1 / m.Determinant();
    result = {m.M22 * f, -m.M12 * f, -m.M21 * f, m.M11 * f};
}

std::string Matrix2x2::ToString() const { return Format("{{{0}, {1}}} {{{2}, {3}}}", M11, M12, M21, M22); }
