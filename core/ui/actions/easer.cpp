/*
 * Turns linear progress into eased progress through a table of curve functions. EaseTime picks the
 * row by the number of the type and passes on t and the parameter, which many curves ignore. Class
 * and EnumTexts read the same table, so its row order must follow EaseType. ParseValue and
 * PrintValue convert an easer from and to its text form.
 */
#include "core/ui/actions/easer.h"
#include "base/format.h"
#include "base/game_logging.h"
#include "base/numbers.h"
#include <array>
#include <cmath>

namespace GameUI {
namespace {
constexpr float halfPi = 1.57079f;   // slightly too small: sine curves end a little below 1
constexpr float pi = 3.1415927f, overshoot = 1.70158f, widerOvershoot = overshoot * 1.525f;

// n must be at least 1, because the recursion ends only there.
float Power(float t, int n) { return n == 1 ? t : t * Power(t, n - 1); }

// t^n, its mirrored curve, and half of each. Even powers are mirrored with the opposite sign.
template <int n> float In(float t, float) { return Power(t, n); }
template <int n> float Out(float t, float) { return n % 2 ? Power(t - 1, n) + 1 : -(Power(t - 1, n) - 1); }

// The second half is the mirrored curve, continuing from 0.5. With n = 2 and t = 0.75, t becomes
// 1.5 and the result is -0.5 * (0.25 - 2) = 0.875.
template <int n> float InOut(float t, float) {
    t *= 2;
    if (t < 1) return 0.5f * Power(t, n);
    return n % 2 ? 0.5f * (Power(t - 2, n) + 2) : -0.5f * (Power(t - 2, n) - 2);
}

float SineIn(float t, float) { return 1 - std::cos(halfPi * t); }
float SineOut(float t, float) { return std::sin(halfPi * t); }
float SineInOut(float t, float) { return -0.5f * (std::cos(pi * t) - 1); }

float ExpoIn(float t, float) { return t == 0 ? 0 : std::exp2(10 * (t - 1)) - 0.001f; }
// The formula reaches only about 0.999 at the end, so t == 1 is answered with an exact 1.
float ExpoOut(float t, float) { return t == 1 ? 1 : 1 - std::exp2(-10 * t); }

float ExpoInOut(float t, float) {
    const float u = 2 * t - 1;
    return u < 0 ? 0.5f * std::exp2(10 * u) : 0.5f * (2 - std::exp2(-10 * u));
}

float CircIn(float t, float) { return -(std::sqrt(1 - t * t) - 1); }
float CircOut(float t, float) { return std::sqrt(1 - (t - 1) * (t - 1)); }

float CircInOut(float t, float) {
    t *= 2;
    return t < 1 ? -0.5f * (std::sqrt(1 - t * t) - 1) : 0.5f * (std::sqrt(1 - (t - 2) * (t - 2)) + 1);
}

// The period is a divisor and must not be 0.
float Wave(float u, float period) { return std::sin((u - period / 4) * pi / period); }

float ElasticIn(float t, float period) {
    // The ends are returned as they are, since the wave is not zero there: at t = 1 the formula
    // would give -sin(-pi / 4), about 0.71.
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

// Negative at first, which pulls the value back before it advances: t = 0.5 gives 0.25 * (1.35 -
// 1.70), about -0.09.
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

float BounceOut(float t, float = 0) {
    // A parabola with its lowest value `rest` at `middle`. Neighboring arcs meet at 1: at t = 1 /
    // 2.75 the first gives 1 + 0 and the second 0.25 + 0.75.
    const auto arc = [t](float middle, float rest) { return 7.5625f * (t - middle) * (t - middle) + rest; };
    if (double(t) < 1 / 2.75) return arc(0, 0);
    if (double(t) < 2 / 2.75) return arc(0.54545456f, 0.75f);
    return t < 0.90909094f ? arc(0.8181818f, 0.9375f) : arc(0.95454544f, 0.984375f);
}

float BounceIn(float t, float = 0) { return 1 - BounceOut(1 - t); }

float BounceInOut(float t, float) {
    return t < 0.5f ? 0.5f * BounceIn(2 * t) : 0.5f * BounceOut(2 * t - 1) + 0.5f;
}

// A rate above 1 starts slowly: rate 2 turns 0.5 into 0.25. Below 1 it is the reverse: the default
// parameter 0.5 turns 0.25 into 0.5.
float RateIn(float t, float rate) { return std::pow(t, rate); }
float RateOut(float t, float rate) { return std::pow(t, 1 / rate); }

float RateInOut(float t, float rate) {
    return 2 * t < 1 ? 0.5f * std::pow(2 * t, rate) : 1 - 0.5f * std::pow(2 - 2 * t, rate);
}

struct Easing {
    const char *type, *easer;
    float (*curve)(float t, float parameter);
};

// The type's number is the index, so a row in the wrong place gives a type the curve and name of
// another.
constexpr auto easings = std::to_array<Easing>({
    // in the order of EaseType
    {"Linear", "", In<1>},
    {"Sine_EaseIn", "SinInEaser", SineIn},
    {"Sine_EaseOut", "SineOutEaser", SineOut},
    {"Sine_EaseInOut", "SineInOutEaser", SineInOut},
    {"Quad_EaseIn", "QuadInEaser", In<2>},
    {"Quad_EaseOut", "QuadOutEaser", Out<2>},
    {"Quad_EaseInOut", "QuadInOutEaser", InOut<2>},
    {"Cubic_EaseIn", "CubicInEaser", In<3>},
    {"Cubic_EaseOut", "CubicOutEaser", Out<3>},
    {"Cubic_EaseInOut", "CubicInOutEaser", InOut<3>},
    {"Quart_EaseIn", "QuartInEaser", In<4>},
    {"Quart_EaseOut", "QuartOutEaser", Out<4>},
    {"Quart_EaseInOut", "QuartInOutEaser", InOut<4>},
    {"Quint_EaseIn", "QuintInEaser", In<5>},
    {"Quint_EaseOut", "QuintOutEaser", Out<5>},
    {"Quint_EaseInOut", "QuintInOutEaser", InOut<5>},
    {"Expo_EaseIn", "ExpoInEaser", ExpoIn},
    {"Expo_EaseOut", "ExpoOutEaser", ExpoOut},
    {"Expo_EaseInOut", "ExpoInOutEaser", ExpoInOut},
    {"Circ_EaseIn", "CircInEaser", CircIn},
    {"Circ_EaseOut", "CircOutEaser", CircOut},
    {"Circ_EaseInOut", "CircInOutEaser", CircInOut},
    {"Elastic_EaseIn", "ElasticInEaser", ElasticIn},
    {"Elastic_EaseOut", "ElasticOutEaser", ElasticOut},
    {"Elastic_EaseInOut", "ElasticInOutEaser", ElasticInOut},
    {"Back_EaseIn", "BackInEaser", BackIn},
    {"Back_EaseOut", "BackOutEaser", BackOut},
    {"Back_EaseInOut", "BackInOutEaser", BackInOut},
    {"Bounce_EaseIn", "BounceInEaser", BounceIn},
    {"Bounce_EaseOut", "BounceOutEaser", BounceOut},
    {"Bounce_EaseInOut", "BounceInOutEaser", BounceInOut},
    {"EaseIn", "InEaser", RateIn},
    {"EaseOut", "OutEaser", RateOut},
    {"EaseInOut", "InOutEaser", RateInOut},
});
// Checks the number of rows, not their order. A type added behind EaseInOut must replace it here.
static_assert(easings.size() == std::size_t(EaseType::EaseInOut) + 1);
}   // namespace

float Easer::EaseTime(float t) const {
    // The cast turns negative numbers into huge ones, so one comparison rejects both kinds of bad
    // values.
    if (std::size_t(type) < easings.size()) return easings[std::size_t(type)].curve(t, parameter);
    GameLogging::Error("Unknown easing type {0}", int(type));
    return 0;
}

// Throws std::out_of_range for an unknown type, where EaseTime logs an error and returns 0.
std::string_view Easer::Class() const { return easings.at(std::size_t(type)).easer; }

std::span<const EnumText> EnumTexts(EaseType) {
    static constexpr auto texts = [] {
        std::array<EnumText, easings.size()> all{};
        for (std::size_t i = 0; i < all.size(); ++i) all[i] = {easings[i].type, std::int32_t(i)};
        return all;
    }();
    return texts;
}

bool ParseValue(std::string_view text, Easer& easer) {
    // Filled first and copied at the end, so that `easer` stays unchanged if the text is rejected.
    Easer read;
    // Without a colon, find returns npos, and the minimum makes the whole text the name. In
    // "Elastic_EaseIn:0.3" the colon is at 14.
    const std::size_t colon = std::min(text.find(':'), text.size());
    if (!ParseField(shapeOf<EaseType>, text.substr(0, colon), &read.type)) return false;
    if (std::size_t(read.type) >= easings.size()) return false;
    if (colon < text.size()) {
        const auto parameter = ParseNumber<float>(text.substr(colon + 1));
        if (!parameter) return false;
        read.parameter = *parameter;
    }
    easer = read;
    return true;
}

std::string PrintValue(const Easer& easer) {
    const std::string name = PrintField(shapeOf<EaseType>, &easer.type);
    // The default parameter is left out; ParseValue gets it back from a new Easer.
    return easer.parameter == Easer().parameter ? name : Format("{0}:{1}", name, easer.parameter);
}
}   // namespace GameUI
