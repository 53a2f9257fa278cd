/*
 * Maps progress t, from 0 to 1, to eased progress, and reads and prints easings as text.
 * EaseTime() uses the type as an index into curves, so the order of that table, the values of
 * EaseType and the numbers in EnumTexts() have to agree. All curves share one signature, but only
 * the elastic and rate curves use the second argument, as a period or an exponent.
 */
#include "core/panels/actions/easer.h"
#include "base/format.h"
#include "base/numbers.h"
#include <cmath>

namespace GameUI {
namespace {
constexpr float halfPi = 1.57079f;   // not quite: a sine ends a little before 1
constexpr float pi = 3.1415927f, overshoot = 1.70158f, widerOvershoot = overshoot * 1.525f;

// n has to be at least 1, or the recursion doesn't end.
float Power(float t, int n) { return n == 1 ? t : t * Power(t, n - 1); }

// t^n, its mirror, and both halves of them. An even power mirrors with the other sign.
template <int n> float In(float t, float) { return Power(t, n); }
// At t = 0.5 the square gives -(0.25 - 1) = 0.75 and the cube -0.125 + 1 = 0.875.
template <int n> float Out(float t, float) { return n % 2 ? Power(t - 1, n) + 1 : -(Power(t - 1, n) - 1); }
// Each half covers a range of 1 after the doubling. For n = 2 and t = 0.75, t becomes 1.5 and the
// result -0.5 * (0.25 - 2) = 0.875.
template <int n> float InOut(float t, float) {
    t *= 2;
    if (t < 1) return 0.5f * Power(t, n);
    return n % 2 ? 0.5f * (Power(t - 2, n) + 2) : -0.5f * (Power(t - 2, n) - 2);
}

float SineIn(float t, float) { return 1 - std::cos(halfPi * t); }
float SineOut(float t, float) { return std::sin(halfPi * t); }
float SineInOut(float t, float) { return -0.5f * (std::cos(pi * t) - 1); }

// The test gives an exact 0 at the start; the end is 0.999, not 1.
float ExpoIn(float t, float) { return t == 0 ? 0 : std::exp2(10 * (t - 1)) - 0.001f; }
float ExpoOut(float t, float) { return t == 1 ? 1 : 1 - std::exp2(-10 * t); }
float ExpoInOut(float t, float) {
    const float u = 2 * t - 1;
    return u < 0 ? 0.5f * std::exp2(10 * u) : 0.5f * (2 - std::exp2(-10 * u));
}

// t has to stay within 0 and 1 for these: CircIn above 1 and CircOut below 0 take the root of a
// negative number, which is NaN.
float CircIn(float t, float) { return -(std::sqrt(1 - t * t) - 1); }
float CircOut(float t, float) { return std::sqrt(1 - (t - 1) * (t - 1)); }
float CircInOut(float t, float) {
    t *= 2;
    return t < 1 ? -0.5f * (std::sqrt(1 - t * t) - 1) : 0.5f * (std::sqrt(1 - (t - 2) * (t - 2)) + 1);
}

float Wave(float u, float period) { return std::sin((u - period / 4) * pi / period); }
// The ends are returned as they are, because the wave isn't zero there. The period must not be 0,
// since Wave() divides by it.
float ElasticIn(float t, float period) {
    return t == 0 || t == 1 ? t : -std::exp2(10 * (t - 1)) * Wave(t - 1, period);
}
float ElasticOut(float t, float period) {
    return t == 0 || t == 1 ? t : std::exp2(-10 * t) * Wave(t, period) + 1;
}
float ElasticInOut(float t, float period) {
    if (t == 0 || t == 1) return t;
    const float u = 2 * t - 1;
    return u < 0 ? -0.5f * std::exp2(10 * u) * Wave(u, period)
                 : 0.5f * std::exp2(-10 * u) * Wave(u, period) + 1;
}

// Dips below 0 before it rises: t = 0.5 gives 0.25 * (1.35079 - 1.70158), about -0.088.
float BackIn(float t, float) { return t * t * ((overshoot + 1) * t - overshoot); }
float BackOut(float t, float) {
    const float u = t - 1;
    return u * u * ((overshoot + 1) * u + overshoot) + 1;
}
float BackInOut(float t, float) {
    constexpr float s = widerOvershoot;
    t *= 2;
    if (t < 1) return 0.5f * t * t * ((s + 1) * t - s);
    const float u = t - 2;
    return 0.5f * u * u * ((s + 1) * u + s) + 1;
}

// Four pieces of the same parabola, each moved to its own lowest point. t = 0.5 falls in the
// second, 7.5625 * 0.002066 + 0.75, about 0.766; the last one reaches 1 at t = 1.
float BounceOut(float t, float = 0) {
    const auto arc = [t](float middle, float rest) { return 7.5625f * (t - middle) * (t - middle) + rest; };
    if (double(t) < 1 / 2.75) return arc(0, 0);
    if (double(t) < 2 / 2.75) return arc(0.54545456f, 0.75f);
    return t < 0.90909094f ? arc(0.8181818f, 0.9375f) : arc(0.95454544f, 0.984375f);
}
float BounceIn(float t, float = 0) { return 1 - BounceOut(1 - t); }
float BounceInOut(float t, float) {
    return t < 0.5f ? 0.5f * BounceIn(2 * t) : 0.5f * BounceOut(2 * t - 1) + 0.5f;
}

float RateIn(float t, float rate) { return std::pow(t, rate); }
float RateOut(float t, float rate) { return std::pow(t, 1 / rate); }
float RateInOut(float t, float rate) {
    return 2 * t < 1 ? 0.5f * std::pow(2 * t, rate) : 1 - 0.5f * std::pow(2 - 2 * t, rate);
}

constexpr float (*curves[])(float t, float parameter) = {
    In<1>,     SineIn,   SineOut,   SineInOut,   In<2>,     Out<2>,     InOut<2>,     In<3>,  Out<3>,
    InOut<3>,  In<4>,    Out<4>,    InOut<4>,    In<5>,     Out<5>,     InOut<5>,     ExpoIn, ExpoOut,
    ExpoInOut, CircIn,   CircOut,   CircInOut,   ElasticIn, ElasticOut, ElasticInOut, BackIn, BackOut,
    BackInOut, BounceIn, BounceOut, BounceInOut, RateIn,    RateOut,    RateInOut};
// Notices a missing or extra curve, but not two that are swapped.
static_assert(std::size(curves) == std::size_t(EaseType::EaseInOut) + 1);
}   // namespace

float Easer::EaseTime(float t) const { return curves[std::size_t(type)](t, parameter); }

std::span<const EnumText> EnumTexts(EaseType) {
// Relies on the in, out and in-out values of a family being consecutive: EASINGS(Quad, 4) names 4,
// 5 and 6.
#define EASINGS(name, in)                                                                                    \
    {#name "_EaseIn", in}, {#name "_EaseOut", in + 1}, { #name "_EaseInOut", in + 2 }
    static constexpr EnumText texts[] = {
        {"Linear", 0},       EASINGS(Sine, 1),  EASINGS(Quad, 4),  EASINGS(Cubic, 7),    EASINGS(Quart, 10),
        EASINGS(Quint, 13),  EASINGS(Expo, 16), EASINGS(Circ, 19), EASINGS(Elastic, 22), EASINGS(Back, 25),
        EASINGS(Bounce, 28), {"EaseIn", 31},    {"EaseOut", 32},   {"EaseInOut", 33}};
#undef EASINGS
    return texts;
}
// Takes a type's name, optionally followed by a colon and a number, as in "Elastic_EaseOut:0.5".
// It fills a local Easer first, so a failure leaves the caller's unchanged, and an omitted number
// leaves the default.
bool ParseValue(std::string_view text, Easer& easer) {
    Easer read;
    // Without a colon, npos becomes the text's size and the whole text is the name.
    const std::size_t colon = std::min(text.find(':'), text.size());
    if (!ParseField(shapeOf<EaseType>, text.substr(0, colon), &read.type)) return false;
    // EaseTime() doesn't check its index, so a type beyond the table is refused here.
    if (std::size_t(read.type) >= std::size(curves)) return false;
    if (colon < text.size()) {
        const auto parameter = parseNumber<float>(text.substr(colon + 1));
        if (!parameter) return false;
        read.parameter = *parameter;
    }
    easer = read;
    return true;
}
std::string PrintValue(const Easer& easer) {
    const std::string name = PrintField(shapeOf<EaseType>, &easer.type);
    // A default parameter is left out, as ParseValue() supplies it again.
    return easer.parameter == Easer().parameter ? name : Format("{0}:{1}", name, easer.parameter);
}
}   // namespace GameUI
