/*
 * Computes the color, height and slope of the ground at one position from the map and repeatable
 * noise. ColorAt paints in layers: sand first, then flowers, pebbles, places, paving, water, weed,
 * planks and rock, and finally shade, so a later layer hides an earlier one. The borders of
 * paving, water, weed and rock come from GroundShare, which blurs and bends the map's squares.
 * HeightAt raises the rocks and also feeds NormalAt and the shadows in ColorAt. Nothing is stored
 * between calls.
 */
#include "battle/world/ground_look.h"
#include "battle/world/ground_colors.h"
#include <algorithm>
#include <cstring>

using namespace Ground;

namespace {
// Share of that kind of ground at the position; the borders between squares are blurred.
float ComputeShare(const WalkMap& map, char ground, float x, float z) {
    // Moves the centers of the squares to whole numbers, so the blend runs from center to center:
    // x = 3.5 gives square 3 alone, x = 4 half of 3 and half of 4.
    x -= 0.5f;
    z -= 0.5f;
    const float left = std::floor(x), low = std::floor(z);
    const auto is = [&](float column, float row) {
        return map.Ground(map.CellOf(PointAt(column + 0.5f, row + 0.5f))) == ground ? 1.f : 0.f;
    };
    const float right = SmoothStep(x - left), up = SmoothStep(z - low);
    return std::lerp(std::lerp(is(left, low), is(left + 1, low), right),
                     std::lerp(is(left, low + 1), is(left + 1, low + 1), right), up);
}

// The closest of randomly scattered points, one per square of the given size: the distances to the closest
// and second closest point, and a random number for the closest.
struct Nearest {
    // Distances count in squares of the scatter, not meters: 0.1 at a size of 1.3 is 0.13 m. 9 is
    // more than the closest point can be away.
    float first = 9, second = 9, own = 0;
    Vector2 way;
};

Nearest NearestScattered(float x, float z, float size, int salt) {
    x /= size;
    z /= size;
    const int column = int(std::floor(x)), row = int(std::floor(z));
    Nearest found;
    for (int r = row - 1; r <= row + 1; ++r)
        for (int c = column - 1; c <= column + 1; ++c) {
            // Uses salt, salt + 1 and salt + 2, so the salts of two kinds of scatter should differ
            // by at least 3.
            const Vector2 way{x - (float(c) + RandomAt(c, r, salt)),
                              z - (float(r) + RandomAt(c, r, salt + 1))};
            const float distance = way.Length();
            if (distance < found.first)
                found = {distance, found.first, RandomAt(c, r, salt + 2), way};
            else
                found.second = std::min(found.second, distance);
        }
    return found;
}

// Distance in millimeters to the closest path of the soldiers.
int DistanceToPath(const WalkMap& map, const Point& place) {
    int nearest = 100'000;
    for (const std::vector<Point>& way : map.Ways())
        for (std::size_t i = 0; i + 1 < way.size(); ++i) {
            const Point along = way[i + 1] - way[i], there = place - way[i];
            const double length = double(along.x) * along.x + double(along.y) * along.y;
            // Projects the place onto the segment and stops at its ends. For along (4000, 0) and
            // there (1000, 500), part is 0.25 and 500 mm remain.
            const double part =
                std::clamp((double(along.x) * there.x + double(along.y) * there.y) / length, 0., 1.);
            nearest =
                std::min(nearest, Length({there.x - int(along.x * part), there.y - int(along.y * part)}));
        }
    return nearest;
}

float FineNoise(float x, float z) { return Noise(x * 5, z * 5, 4); }
float GrainNoise(float x, float z) { return Noise(x * 14, z * 14, 7); }

void AddPebbles(Color& color, float x, float z) {   // also shells
    const Nearest pebble = NearestScattered(x, z, 1.3f, 20);
    if (pebble.own >= 0.45f) return;
    const float size = 0.05f + pebble.own * 0.06f;
    if (pebble.first < size)
        color = Lit(pebble.own < 0.08f ? Rgb(0xE9D9CF) : stone, 0.95f + pebble.way.y * 3);
    else if ((pebble.way + Vector2(-0.02f, 0.03f)).Length() < size + 0.015f)
        color = Lit(color, 0.78f);
}
}   // namespace

float GroundLook::GroundShare(char ground, float x, float z) const {
    // Makes the borders irregular.
    x += (Noise(x * 0.9f, z * 0.9f, 1) - 0.5f) * 0.9f;
    // Takes the x that was just moved, so swapping these two lines would change the borders. Each
    // shift is at most 0.45 m.
    z += (Noise(x * 0.9f, z * 0.9f, 2) - 0.5f) * 0.9f;
    return ComputeShare(map_, ground, x, z);
}

// Flowers grow in clumps.
void GroundLook::AddFlowers(Color& color, float x, float z) const {
    const Nearest flower = NearestScattered(x, z, 0.8f, 24);
    // Nothing grows within 0.5 m of unwalkable ground. A noise of 0.7 gives 0.7 * 3 - 1.6 = 0.5,
    // so about 45% of the scattered points flower there; below 0.53 none do.
    if (map_.Clearance(PointAt(x, z)) <= 500 ||
        flower.own >= 0.9f * SmoothStep(std::clamp(Noise(x / 4, z / 4, 16) * 3 - 1.6f, 0.f, 1.f)))
        return;
    // 2.99 keeps the index at 2 even for a noise of exactly 1, and noise squares of 6 m let
    // neighbors share a color.
    constexpr Color kinds[] = {Rgb(0xFBF3E2), Rgb(0xF4C84A), Rgb(0xE58FA6)};
    const float size = 0.17f + 0.07f * flower.own;
    if (flower.first < size * 0.35f)
        color = Rgb(0xE0A030);
    else if (flower.first < size)
        color = kinds[int(Noise(x / 6, z / 6, 17) * 2.99f)];
    else if (flower.first < size + 0.07f)
        color = Mix(color, weed, 0.6f);
}

void GroundLook::AddPlaces(Color& color, float x, float z) const {
    for (const WalkMap::Marker& marker : map_.Markers()) {
        const Vector2 way{x - Metres(marker.place.x), z - Metres(marker.place.y)};
        const float distance = way.Length() + (Noise(x * 1.4f, z * 1.4f, 18) - 0.5f) * 0.5f;
        if (distance > 3.2f) continue;
        if (std::strchr("OIH", marker.letter) && distance < 2.1f) {   // towers stand on flagstones
            const Nearest flag = NearestScattered(x, z, 0.8f, 64);
            const bool isCrack = flag.second - flag.first < 0.1f;
            color = Lit(bank, isCrack ? 0.66f : 0.78f + 0.24f * flag.own + 0.06f * FineNoise(x, z));
        }
        if (!std::strchr("chr", marker.letter)) continue;
        // Camps of creatures are trodden down and lined with stones.
        const float trodden = SmoothStep(std::clamp(2.7f - distance, 0.f, 1.f));
        // Full strength within 1.7 m, none from 2.7 m; at 2.2 m the mix is 0.75 * 0.5 = 0.375.
        color = Mix(color, Lit(wet, 1.15f + 0.12f * GrainNoise(x, z)), 0.75f * trodden);
        // Splits the circle into about 20 sectors with one stone each. A sector is about 0.75 m
        // long on the ring, hence the factor below, which turns its fraction into meters.
        const float angle = std::atan2(way.y, way.x) * 3.2f;
        const int number = int(std::floor(angle));
        const Vector2 here{(angle - float(number) - 0.3f - 0.4f * RandomAt(number, 2, 19)) * 0.75f,
                           way.Length() - 2.3f - 0.3f * RandomAt(number, 3, 19)};
        // The random numbers depend on the sector alone, so camps share the same ring of stones.
        const float size = 0.12f + 0.16f * RandomAt(number, 0, 19);
        if (here.Length() < size)
            color = Lit(Mix(stone, bank, RandomAt(number, 1, 19)),
                        0.85f + 0.5f * way.y / way.Length() * here.y / size);
        else if (here.Length() < size + 0.06f)
            color = Lit(color, 0.7f);
    }
}

// Planks of different lengths, with nails near their ends.
void GroundLook::AddPlanks(Color& color, float x, float z) const {
    const float plank = x * 1.8f, number = std::floor(plank), edge = plank - number;
    const auto board = [&](float further) {
        return ComputeShare(map_, '=', (number + 0.5f) / 1.8f, z + further) >
               0.34f + 0.14f * RandomAt(int(number), 1, 5);
    };
    if (!board(0)) return;
    float north = 0, south = 0;   // distances to its ends; very short planks are skipped
    while (north < 1.5f && board(north + 0.25f)) north += 0.25f;
    while (south < 1.5f && board(-south - 0.25f)) south += 0.25f;
    // Lengths are multiples of 0.25 m, so 1.25 m is skipped and 1.5 m stays.
    if (north + south <= 1.3f) return;
    const auto ends = [&](float within) { return !board(within) || !board(-within); };
    color = Lit(wood, 0.8f + 0.3f * RandomAt(int(number), 0, 5) + 0.12f * Noise(x * 20, z * 1.5f, 11));
    // Dark seams come first; nails sit at 0.3 and 0.7 of the width, 18 to 26 cm from an end.
    if (edge < 0.07f || ends(0.06f))
        color = Lit(color, 0.45f);
    else if (std::abs(std::abs(edge - 0.5f) - 0.2f) < 0.07f && ends(0.26f) && !ends(0.18f))
        color = Lit(iron, 0.7f);
}

Color GroundLook::ColorAt(float x, float z) const {
    const float coarse = Noise(x / 7, z / 7, 3), fine = FineNoise(x, z), grain = GrainNoise(x, z);
    // Sand, with wheel ruts on the paths and ripples next to them.
    const float pathDistance = float(DistanceToPath(map_, PointAt(x, z))) / 1000;
    // 0 is pure sand, 1 pure dry ground. At a coarse noise of 0.5 the change starts 2 m from the
    // path and is complete at 5 m.
    const float off = std::clamp((pathDistance - 2) / 3 + (coarse - 0.5f) * 1.6f, 0.f, 1.f);
    const float ripple = std::sin((x * 0.55f + z * 1.1f + Noise(x / 2, z / 2, 8) * 2.2f) * 5);
    Color color = Lit(Mix(sand, dry, off), 0.96f + 0.05f * fine + 0.05f * grain + off * 0.035f * ripple);
    const float rutDistance = std::abs(pathDistance - 0.62f - 0.3f * (Noise(x / 3, z / 3, 14) - 0.5f));
    color = Lit(color, 1 - 0.15f * SmoothStep(std::max(1 - rutDistance / 0.17f, 0.f)) *
                               Noise(x * 0.7f, z * 0.7f, 15));
    if (off > 0.55f) AddFlowers(color, x, z);
    AddPebbles(color, x, z);
    AddPlaces(color, x, z);
    // sharp narrows the blend around a share of 0.5: with 4, it runs from 0.375 to 0.625.
    const auto cover = [&](char ground, const Color& with, float sharp) {
        const float part = GroundShare(ground, x, z);
        if (part > 0)
            color = Mix(color, with, SmoothStep(std::clamp((part - 0.5f) * sharp + 0.5f, 0.f, 1.f)));
        return part;
    };
    const Nearest tile = NearestScattered(x, z, 1.2f, 60);   // paved ground at the teams' bases
    cover('^', Lit(bank, tile.second - tile.first < 0.08f ? 0.72f : 0.84f + 0.24f * tile.own + 0.06f * fine),
          5);
    const float water = GroundShare('~', x, z);
    // Must come before the water: it is full at a share of 1/3, where the water doesn't show yet,
    // and so leaves a wet rim.
    if (water > 0) color = Mix(color, Lit(wet, 0.95f + 0.1f * grain), SmoothStep(std::min(water * 3, 1.f)));
    // Near 0 only along thin curves, where the two noises add up to 0.75; below 1/14 they become
    // bright lines in the water.
    const float light =
        std::abs(Noise(x * 1.7f, z * 1.7f, 12) + Noise(x * 3.9f, z * 3.9f, 13) * 0.5f - 0.75f);
    cover('~',
          Mix(Lit(Mix(bed, deep, SmoothStep(std::clamp(water * 2 - 1, 0.f, 1.f))), 0.9f + 0.15f * fine),
              Rgb(0x9FD8D0), 0.3f * std::max(1 - light * 14, 0.f)),
          4);
    if (water > 0.44f && water < 0.5f + 0.05f * fine) color = Mix(color, Rgb(0xF4EFDD), 0.55f);   // foam
    cover('"', Lit(weed, 0.8f + 0.35f * Noise(x * 9, z * 3, 9)), 6);
    AddPlanks(color, x, z);
    // Replaces the color instead of mixing, so the layers above don't show through rock.
    if (GroundShare('#', x, z) > 0.5f) {   // rock: slabs with cracks between them
        const Nearest slab = NearestScattered(x, z, 1.7f, 30);
        color = Lit(Mix(stone, moss, SmoothStep(std::clamp(coarse * 1.6f - 0.3f, 0.f, 1.f))),
                    0.82f + 0.25f * slab.own + 0.08f * grain);
        if (slab.second - slab.first < 0.07f) color = Lit(color, 0.7f);
        // Gets darker with the distance from walkable ground.
        color = Lit(color, 1 - 0.5f * SmoothStep(std::clamp(
                                          float(-map_.Clearance(PointAt(x, z)) - 600) / 3500, 0.f, 1.f)));
    } else {   // darker at the foot of rocks
        const float foot = float(std::clamp(map_.Clearance(PointAt(x, z)), 0, 900)) / 900;
        color = Lit(color, 0.74f + 0.26f * SmoothStep(foot));
    }
    // Bluish shadows of the rocks.
    float shadow = 0;
    // Looks along one direction for ground that rises above a ray of slope 1.1. Ground 1.5 m
    // higher at 1 m gives 0.4, which is full darkness.
    for (float distance = 0.2f; distance < 1.8f; distance += 0.2f)
        shadow = std::max(shadow, HeightAt(x + distance * 0.57f, z - distance * 0.82f) - HeightAt(x, z) -
                                      distance * 1.1f);
    const float darkness = SmoothStep(std::clamp(shadow * 4, 0.f, 1.f));
    return {color.r * (1 - 0.46f * darkness), color.g * (1 - 0.4f * darkness),
            color.b * (1 - 0.26f * darkness), 1};
}

Vector2 GroundLook::ToPicture(float x, float z) const {
    return {(x + margin) / (Metres(map_.Size().x) + 2 * margin),
            (z + margin) / (Metres(map_.Size().y) + 2 * margin)};
}

float GroundLook::HeightAt(float x, float z) const {
    const Point at = PointAt(x, z);
    const int inside = -map_.Clearance(at);   // distance inside a wall
    const float groundHeight = Metres(map_.Height(at)), noise = Noise(x * 0.8f, z * 0.8f, 6);
    if (inside <= -300) return groundHeight;
    // Rises from 0.3 m outside the wall to 0.6 m inside; at 0.15 m inside, half of the full 0.9 to
    // 2 m is reached.
    const float rise = SmoothStep(std::clamp(float(inside + 300) / 900, 0.f, 1.f));
    return std::min(groundHeight, 0.f) + rise * (0.9f + noise * 1.1f);
}

Vector3 GroundLook::NormalAt(float x, float z) const {
    constexpr float step = 0.25f;
    // Compares heights 0.5 m apart; ground rising 1 m per meter toward x gives -1, so the normal
    // leans away from the higher side.
    return Vector3((HeightAt(x - step, z) - HeightAt(x + step, z)) / (2 * step), 1,
                   (HeightAt(x, z - step) - HeightAt(x, z + step)) / (2 * step))
        .Normalized();
}
