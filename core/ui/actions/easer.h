#pragma once
#include "base/fields.h"

namespace GameUI {
enum class EaseType : int {
    Linear,
    Sine_EaseIn,
    Sine_EaseOut,
    Sine_EaseInOut,
    Quad_EaseIn,
    Quad_EaseOut,
    Quad_EaseInOut,
    Cubic_EaseIn,
    Cubic_EaseOut,
    Cubic_EaseInOut,
    Quart_EaseIn,
    Quart_EaseOut,
    Quart_EaseInOut,
    Quint_EaseIn,
    Quint_EaseOut,
    Quint_EaseInOut,
    Expo_EaseIn,
    Expo_EaseOut,
    Expo_EaseInOut,
    Circ_EaseIn,
    Circ_EaseOut,
    Circ_EaseInOut,
    Elastic_EaseIn,
    Elastic_EaseOut,
    Elastic_EaseInOut,
    Back_EaseIn,
    Back_EaseOut,
    Back_EaseInOut,
    Bounce_EaseIn,
    Bounce_EaseOut,
    Bounce_EaseInOut,
    EaseIn,
    EaseOut,
    EaseInOut
};

// An easing curve: it makes a movement speed up, slow down, overshoot or bounce. In files it is written as
// "Back_EaseOut", or with a parameter as "Elastic_EaseIn:0.3".
struct Easer {
    EaseType type = EaseType::Linear;
    float parameter = 0.5f;   // the period of elastic curves; the rate of the last three types

    float EaseTime(float t) const;    // t: from 0 to 1
    std::string_view Class() const;   // its name in stored actions: "BackOutEaser"; empty for Linear
    bool operator==(const Easer&) const = default;
};

bool ParseValue(std::string_view text, Easer& easer);
std::string PrintValue(const Easer& easer);

std::span<const EnumText> EnumTexts(EaseType);
}   // namespace GameUI
