/*
 * Hashes a position to a repeatable random number and blends such numbers into smooth noise, from
 * which the ground's colors and shapes are made. Rgb, Mix and Lit build and change the colors.
 * Nothing here keeps state, so the same place gives the same result each time.
 */
#pragma once
#include "base/vector.h"
#include "native/battle/walk_map.h"
#include <cmath>
#include <cstdint>

// Colors for the ground of battles and everything on it, and random numbers that depend only on the position.
// Positions are in meters.
namespace Ground {
inline float RandomAt(int x, int z, int salt = 0) {   // 0 to 1
    std::uint32_t hash =
        std::uint32_t(x) * 374761393u + std::uint32_t(z) * 668265263u + std::uint32_t(salt) * 2246822519u;
    // Both shifts bring high bits down, since the lowest 16 bits become the result; 0 and 1 are
    // both possible.
    hash = (hash ^ hash >> 13) * 1274126177u;
    return float((hash ^ hash >> 16) & 0xFFFF) / 65535;
}

// Expects 0 to 1; 0.25 becomes 0.156, 0.5 stays.
inline float SmoothStep(float part) { return part * part * (3 - 2 * part); }

inline float Noise(float x, float z, int salt = 0) {   // 0 to 1; similar for neighboring positions
    // floor instead of a plain cast keeps -0.5 in square -1.
    const int left = int(std::floor(x)), low = int(std::floor(z));
    const float right = SmoothStep(x - float(left)), up = SmoothStep(z - float(low));
    return std::lerp(std::lerp(RandomAt(left, low, salt), RandomAt(left + 1, low, salt), right),
                     std::lerp(RandomAt(left, low + 1, salt), RandomAt(left + 1, low + 1, salt), right), up);
}

constexpr Color Rgb(int hex) {
    return {float(hex >> 16 & 255) / 255, float(hex >> 8 & 255) / 255, float(hex & 255) / 255, 1};
}

inline Color Mix(const Color& a, const Color& b, float part) {
    return {std::lerp(a.r, b.r, part), std::lerp(a.g, b.g, part), std::lerp(a.b, b.b, part), 1};
}

inline Color Lit(const Color& color, float light) {
    return {color.r * light, color.g * light, color.b * light, 1};
}

constexpr Color sand = Rgb(0xC4A678), dry = Rgb(0x86955A), wet = Rgb(0x7A684C), bed = Rgb(0x3F7F8A),
                deep = Rgb(0x1F5570), weed = Rgb(0x4F7A3A), stone = Rgb(0x7D8290), moss = Rgb(0x5F7A56),
                wood = Rgb(0x8F6440), bank = Rgb(0xAFA08A), iron = Rgb(0x59636D);

inline Point PointAt(float x, float z) { return {Millimetres(x), Millimetres(z)}; }
}   // namespace Ground
