#include "native/battle/point.h"
#include <algorithm>
#include <cmath>
#include <numbers>
#include <utility>

namespace {
constexpr int one = 1 << 14;   // the value of 1.0 for sines

// The sine of an angle from 0 up to a quarter turn, which is 16384. Uses the series up to the ninth power.
int QuarterSine(int angle) {
    constexpr std::int64_t scale = 1 << 28, halfPi = 421657428;   // in units of 1 / 2^28
    const std::int64_t x = halfPi * angle / 16384, square = x * x / scale;
    std::int64_t sum = scale - square / 72;
    sum = scale - square * sum / scale / 42;
    sum = scale - square * sum / scale / 20;
    sum = scale - square * sum / scale / 6;
    return int((x * sum / scale + scale / one / 2) / (scale / one));
}

int Sine(Face face) {
    const int angle = face & 0x3FFF, sine = QuarterSine(face & 0x4000 ? 0x4000 - angle : angle);
    return face & 0x8000 ? -sine : sine;
}

int Cosine(Face face) { return Sine(Face(face + 0x4000)); }

int Rounded(std::int64_t value, std::int64_t unit) {
    return int((value >= 0 ? value + unit / 2 : value - unit / 2) / unit);
}
}   // namespace

int Length(Point way) {
    // The square root of a double is exact on every machine.
    return int(std::sqrt(double(std::int64_t(way.x) * way.x + std::int64_t(way.y) * way.y)));
}

Point Toward(Face face, int length) {
    return {Rounded(std::int64_t(Cosine(face)) * length, one),
            Rounded(std::int64_t(Sine(face)) * length, one)};
}

Point WithLength(Point way, int length) {
    const int now = Length(way);
    if (!now) return {};
    return {Rounded(std::int64_t(way.x) * length, now), Rounded(std::int64_t(way.y) * length, now)};
}

Face FaceOf(Point way) {
    const std::int64_t x = std::abs(std::int64_t(way.x)), y = std::abs(std::int64_t(way.y));
    if (!x && !y) return 0;
    // atan(z) is about z * (pi / 4 + 0.273 * (1 - z)); the sine of the difference corrects the rest.
    const std::int64_t z = std::min(x, y) * one / std::max(x, y);
    int angle = int(z * (8192 + 2847 * (one - z) / one) / one);
    if (y > x) angle = 16384 - angle;
    if (way.x < 0) angle = 32768 - angle;
    if (way.y < 0) angle = -angle;
    const std::int64_t across =
        std::int64_t(way.y) * Cosine(Face(angle)) - std::int64_t(way.x) * Sine(Face(angle));
    const std::int64_t length = std::max(Length(way), 1);
    return Face(angle + Rounded(across * 10430, length * one));   // 65536 / (2 * pi)
}

int Millimetres(float metres) {
    constexpr float maxMetres = 1000;
    return std::isfinite(metres) ? int(std::lround(std::clamp(metres, -maxMetres, maxMetres) * 1000)) : 0;
}

float Radians(Face face) { return float(face) * float(std::numbers::pi / 32768); }

Face FaceOfRadians(float radians) {
    return std::isfinite(radians)
               ? Face(std::llround(std::fmod(radians, 2 * std::numbers::pi) * (32768 / std::numbers::pi)))
               : 0;
}
