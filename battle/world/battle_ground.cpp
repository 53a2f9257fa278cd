#include "battle/world/battle_ground.h"
#include "battle/view/foliage_manager.h"
#include "battle/view/water_manager.h"
#include "battle/world/battle_view_business.h"
#include "core/app/universe_classes.h"
#include "core/assets/resources_mgr.h"
#include "engine/render/renderer.h"
#include "engine/render/shape.h"
#include "engine/template.h"
#include <cmath>
#include <cstring>

FIELDS(BattleGround, FIELD(map), FIELD(picture))

namespace {
// From 0 to 1, always the same at a place.
float Dice(int x, int z, int salt = 0) {
    std::uint32_t mixed =
        std::uint32_t(x) * 374761393u + std::uint32_t(z) * 668265263u + std::uint32_t(salt) * 2246822519u;
    mixed = (mixed ^ mixed >> 13) * 1274126177u;
    return float((mixed ^ mixed >> 16) & 0xFFFF) / 65535;
}
float Smooth(float part) { return part * part * (3 - 2 * part); }
float Noise(float x, float z, int salt = 0) {
    const int left = int(std::floor(x)), low = int(std::floor(z));
    const float right = Smooth(x - float(left)), up = Smooth(z - float(low));
    return std::lerp(std::lerp(Dice(left, low, salt), Dice(left + 1, low, salt), right),
                     std::lerp(Dice(left, low + 1, salt), Dice(left + 1, low + 1, salt), right), up);
}
constexpr Color Rgb(int hex) {
    return {float(hex >> 16 & 255) / 255, float(hex >> 8 & 255) / 255, float(hex & 255) / 255, 1};
}
Color Mix(const Color& a, const Color& b, float part) {
    return {std::lerp(a.r, b.r, part), std::lerp(a.g, b.g, part), std::lerp(a.b, b.b, part), 1};
}
constexpr Color sand = Rgb(0xC4A678), dry = Rgb(0x86955A), wet = Rgb(0x7A684C), bed = Rgb(0x3F7F8A),
                deep = Rgb(0x1F5570), weed = Rgb(0x4F7A3A), stone = Rgb(0x7D8290), moss = Rgb(0x5F7A56),
                wood = Rgb(0x8F6440), bank = Rgb(0xAFA08A), iron = Rgb(0x59636D);

Point At(float x, float z) { return {Millimetres(x), Millimetres(z)}; }
// How much of that ground there is. The borders of the squares are blurred.
float PartOf(const WalkMap& map, char ground, float x, float z) {
    x -= 0.5f;
    z -= 0.5f;
    const float left = std::floor(x), low = std::floor(z);
    const auto is = [&](float column, float row) {
        return map.Ground(map.CellOf(At(column + 0.5f, row + 0.5f))) == ground ? 1.f : 0.f;
    };
    const float right = Smooth(x - left), up = Smooth(z - low);
    return std::lerp(std::lerp(is(left, low), is(left + 1, low), right),
                     std::lerp(is(left, low + 1), is(left + 1, low + 1), right), up);
}
}   // namespace

float GroundLook::Part(char ground, float x, float z) const {
    // The borders wander.
    x += (Noise(x * 0.9f, z * 0.9f, 1) - 0.5f) * 0.9f;
    z += (Noise(x * 0.9f, z * 0.9f, 2) - 0.5f) * 0.9f;
    return PartOf(map_, ground, x, z);
}

namespace {
// The nearest of points that are scattered, one in each square of this size: how far it is, how far the
// second is, and a number of its own.
struct Nearest {
    float first = 9, second = 9, own = 0;
    Vector2 way;
};
Nearest Scattered(float x, float z, float size, int salt) {
    x /= size;
    z /= size;
    const int column = int(std::floor(x)), row = int(std::floor(z));
    Nearest found;
    for (int r = row - 1; r <= row + 1; ++r)
        for (int c = column - 1; c <= column + 1; ++c) {
            const Vector2 way{x - (float(c) + Dice(c, r, salt)), z - (float(r) + Dice(c, r, salt + 1))};
            const float far = way.Length();
            if (far < found.first)
                found = {far, found.first, Dice(c, r, salt + 2), way};
            else
                found.second = std::min(found.second, far);
        }
    return found;
}
Color Lit(const Color& color, float light) { return {color.r * light, color.g * light, color.b * light, 1}; }
}   // namespace

Color GroundLook::ColorAt(float x, float z) const {
    const float wide = Noise(x / 7, z / 7, 3), fine = Noise(x * 5, z * 5, 4),
                grain = Noise(x * 14, z * 14, 7);
    int trodden = 100'000;   // millimetres from the nearest way
    for (const std::vector<Point>& way : map_.Ways())
        for (std::size_t i = 0; i + 1 < way.size(); ++i) {
            const Point along = way[i + 1] - way[i], there = At(x, z) - way[i];
            const double length = double(along.x) * along.x + double(along.y) * along.y;
            const double part =
                std::clamp((double(along.x) * there.x + double(along.y) * there.y) / length, 0., 1.);
            trodden =
                std::min(trodden, Length({there.x - int(along.x * part), there.y - int(along.y * part)}));
        }
    // Sand, with the ripples that the sea has left beside the ways, ruts of barrows, pebbles and shells.
    const float off = std::clamp((float(trodden) / 1000 - 2) / 3 + (wide - 0.5f) * 1.6f, 0.f, 1.f);
    const float ripple = std::sin((x * 0.55f + z * 1.1f + Noise(x / 2, z / 2, 8) * 2.2f) * 5);
    Color color = Lit(Mix(sand, dry, off), 0.96f + 0.05f * fine + 0.05f * grain + off * 0.035f * ripple);
    const float rut = std::abs(float(trodden) / 1000 - 0.62f - 0.3f * (Noise(x / 3, z / 3, 14) - 0.5f));
    color =
        Lit(color, 1 - 0.1f * Smooth(std::max(1 - rut / 0.17f, 0.f)) * Noise(x * 0.7f, z * 0.7f, 15) * 1.5f);
    if (const Nearest flower = Scattered(x, z, 0.8f, 24);   // in clumps
        off > 0.55f && map_.Clearance(At(x, z)) > 500 &&
        flower.own < 0.9f * Smooth(std::clamp(Noise(x / 4, z / 4, 16) * 3 - 1.6f, 0.f, 1.f))) {
        constexpr Color kinds[] = {Rgb(0xFBF3E2), Rgb(0xF4C84A), Rgb(0xE58FA6)};
        const float size = 0.17f + 0.07f * flower.own;
        if (flower.first < size * 0.35f)
            color = Rgb(0xE0A030);
        else if (flower.first < size)
            color = kinds[int(Noise(x / 6, z / 6, 17) * 2.99f)];
        else if (flower.first < size + 0.07f)
            color = Mix(color, weed, 0.6f);
    }
    const Nearest pebble = Scattered(x, z, 1.3f, 20);
    if (const float size = 0.05f + pebble.own * 0.06f; pebble.own < 0.45f) {
        if (pebble.first < size)
            color = Lit(pebble.own < 0.08f ? Rgb(0xE9D9CF) : stone, 0.95f + pebble.way.y * 3);
        else if ((pebble.way + Vector2(-0.02f, 0.03f)).Length() < size + 0.015f)
            color = Lit(color, 0.78f);
    }
    for (const WalkMap::Thing& thing : map_.Things()) {
        const Vector2 way{x - Metres(thing.place.x), z - Metres(thing.place.y)};
        const float far = way.Length() + (Noise(x * 1.4f, z * 1.4f, 18) - 0.5f) * 0.5f;
        if (far > 3.2f) continue;
        if (std::strchr("OIH", thing.letter)) {   // posts stand on flags
            const Nearest flag = Scattered(x, z, 0.8f, 64);
            if (far < 2.1f)
                color = Lit(bank, flag.second - flag.first < 0.1f ? 0.66f
                                                                  : 0.78f + 0.24f * flag.own + 0.06f * fine);
        } else if (std::strchr("chr",
                               thing.letter)) {   // creatures have trodden down their camp, and lined it
            color =
                Mix(color, Lit(wet, 1.15f + 0.12f * grain), 0.75f * Smooth(std::clamp(2.7f - far, 0.f, 1.f)));
            const float turn = std::atan2(way.y, way.x) * 3.2f;
            const int number = int(std::floor(turn));
            const Vector2 here{(turn - float(number) - 0.3f - 0.4f * Dice(number, 2, 19)) * 0.75f,
                               way.Length() - 2.3f - 0.3f * Dice(number, 3, 19)};
            const float size = 0.12f + 0.16f * Dice(number, 0, 19);
            if (here.Length() < size)
                color = Lit(Mix(stone, bank, Dice(number, 1, 19)),
                            0.85f + 0.5f * way.y / way.Length() * here.y / size);
            else if (here.Length() < size + 0.06f)
                color = Lit(color, 0.7f);
        }
    }
    const auto cover = [&](char ground, const Color& with, float sharp) {
        const float part = Part(ground, x, z);
        if (part > 0) color = Mix(color, with, Smooth(std::clamp((part - 0.5f) * sharp + 0.5f, 0.f, 1.f)));
        return part;
    };
    const Nearest tile = Scattered(x, z, 1.2f, 60);   // paved, where the sides are at home
    cover('^', Lit(bank, tile.second - tile.first < 0.08f ? 0.72f : 0.84f + 0.24f * tile.own + 0.06f * fine),
          5);
    const float water = Part('~', x, z);
    if (water > 0) color = Mix(color, Lit(wet, 0.95f + 0.1f * grain), Smooth(std::min(water * 3, 1.f)));
    const float light =
        std::abs(Noise(x * 1.7f, z * 1.7f, 12) + Noise(x * 3.9f, z * 3.9f, 13) * 0.5f - 0.75f);
    cover('~',
          Mix(Lit(Mix(bed, deep, Smooth(std::clamp(water * 2 - 1, 0.f, 1.f))), 0.9f + 0.15f * fine),
              Rgb(0x9FD8D0), 0.3f * std::max(1 - light * 14, 0.f)),
          4);
    if (water > 0.44f && water < 0.5f + 0.05f * fine) color = Mix(color, Rgb(0xF4EFDD), 0.55f);   // foam
    cover('"', Lit(weed, 0.8f + 0.35f * Noise(x * 9, z * 3, 9)), 6);
    // Planks, each as long as it is, with nails near its ends.
    const float plank = x * 1.8f, number = std::floor(plank), edge = plank - number;
    const auto board = [&](float further) {
        return PartOf(map_, '=', (number + 0.5f) / 1.8f, z + further) >
               0.34f + 0.14f * Dice(int(number), 1, 5);
    };
    const auto ends = [&](float within) { return !board(within) || !board(-within); };
    float north = 0, south = 0;   // to its ends: none is very short
    while (board(0) && north < 1.5f && board(north + 0.25f)) north += 0.25f;
    while (board(0) && south < 1.5f && board(-south - 0.25f)) south += 0.25f;
    if (north + south > 1.3f) {
        color = Lit(wood, 0.8f + 0.3f * Dice(int(number), 0, 5) + 0.12f * Noise(x * 20, z * 1.5f, 11));
        if (edge < 0.07f || ends(0.06f))
            color = Lit(color, 0.45f);
        else if (std::abs(std::abs(edge - 0.5f) - 0.2f) < 0.07f && ends(0.26f) && !ends(0.18f))
            color = Lit(iron, 0.7f);
    }
    if (Part('#', x, z) > 0.5f) {   // stone: slabs with cracks between them
        const Nearest slab = Scattered(x, z, 1.7f, 30);
        color = Lit(Mix(stone, moss, Smooth(std::clamp(wide * 1.6f - 0.3f, 0.f, 1.f))),
                    0.82f + 0.25f * slab.own + 0.08f * grain);
        if (slab.second - slab.first < 0.07f) color = Lit(color, 0.7f);
        // The farther from where anybody walks, the darker.
        color = Lit(color,
                    1 - 0.5f * Smooth(std::clamp(float(-map_.Clearance(At(x, z)) - 600) / 3500, 0.f, 1.f)));
    } else {   // it is darker at the foot of the stones
        const float foot = float(std::clamp(map_.Clearance(At(x, z)), 0, 900)) / 900;
        color = Lit(color, 0.74f + 0.26f * Smooth(foot));
    }
    // The shadows of the stones, in the colour of the sky.
    float shadow = 0;
    for (float far = 0.2f; far < 1.8f; far += 0.2f)
        shadow = std::max(shadow, HeightAt(x + far * 0.57f, z - far * 0.82f) - HeightAt(x, z) - far * 1.1f);
    const float dark = Smooth(std::clamp(shadow * 4, 0.f, 1.f));
    return {color.r * (1 - 0.46f * dark), color.g * (1 - 0.4f * dark), color.b * (1 - 0.26f * dark), 1};
}

Vector2 GroundLook::InPicture(float x, float z) const {
    return {(x + around) / (Metres(map_.Size().x) + 2 * around),
            (z + around) / (Metres(map_.Size().y) + 2 * around)};
}

float GroundLook::HeightAt(float x, float z) const {
    const Point at = At(x, z);
    const int inside = -map_.Clearance(at);   // of a wall
    const float ground = Metres(map_.Height(at)), noise = Noise(x * 0.8f, z * 0.8f, 6);
    if (inside <= -300) return ground;
    const float rise = Smooth(std::clamp(float(inside + 300) / 900, 0.f, 1.f));
    return std::min(ground, 0.f) + rise * (0.9f + noise * 1.1f);
}
Vector3 GroundLook::NormalAt(float x, float z) const {
    constexpr float step = 0.25f;
    return Vector3((HeightAt(x - step, z) - HeightAt(x + step, z)) / (2 * step), 1,
                   (HeightAt(x, z - step) - HeightAt(x, z + step)) / (2 * step))
        .Normalized();
}

namespace {
constexpr float piece = 12, step = 0.5f;   // metres

Ref<Material> Look(const char* shader, bool solid) {
    const auto material = make<Material>(shader);
    material->blend = solid ? Blend::None : Blend::Alpha;
    material->depthTest = true;
    material->depthWrite = solid;
    material->queue = solid ? 2000 : 2500;
    return material;
}

void AddGround(VertexBuilder& out, const GroundLook& look, float x0, float z0, float x1, float z1) {
    const int columns = int((x1 - x0) / step), rows = int((z1 - z0) / step);
    const auto first = std::uint32_t(out.Count());
    for (int row = 0; row <= rows; ++row)
        for (int column = 0; column <= columns; ++column) {
            const float x = x0 + float(column) * step, z = z0 + float(row) * step;
            out.AddVertex({x, look.HeightAt(x, z), z}, {}, look.InPicture(x, z));
            out.vertices.back().normal = look.NormalAt(x, z);
        }
    for (int row = 0; row < rows; ++row)
        for (int column = 0; column < columns; ++column) {
            const std::uint32_t at = first + std::uint32_t(row * (columns + 1) + column),
                                up = at + std::uint32_t(columns) + 1;
            out.AddTriangle(at, up, up + 1);
            out.AddTriangle(at, up + 1, at + 1);
        }
}
// Blades that stand in a square.
void AddWeeds(VertexBuilder& out, const GroundLook& look, int column, int row) {
    constexpr int blades = 11;
    for (int i = 0; i < blades; ++i) {
        const float x = float(column) + Dice(column, row, i * 3 + 10),
                    z = float(row) + Dice(column, row, i * 3 + 11);
        const float turn = Dice(column, row, i * 3 + 12) * 6.28f, high = 0.55f + 0.4f * Dice(row, column, i);
        const Vector3 foot{x, look.HeightAt(x, z), z},
            side{std::cos(turn) * 0.09f, 0, std::sin(turn) * 0.09f};
        const Vector3 tip{foot.x + side.z * 2.5f, foot.y + high, foot.z - side.x * 2.5f};
        const auto at = std::uint32_t(out.Count());
        const Color dark = Mix(weed, {0, 0, 0, 1}, 0.3f),
                    bright = Mix(weed, Rgb(0xC9CF7A), 0.25f + 0.4f * Dice(column, i, row));
        out.AddVertex(foot - side, dark, {});
        out.AddVertex(tip, bright, {0, high});
        out.AddVertex(foot + side, dark, {});
        for (std::size_t v = at; v < at + 3; ++v) out.vertices[v].normal = {0, 1, 0};
        out.AddTriangle(at, at + 1, at + 2);
    }
}
// A stone with flat sides, or the crown of a tree.
void AddBoulder(VertexBuilder& out, const Vector3& foot, float size, int salt, int sides = 7,
                const Color* leaves = nullptr) {
    const auto corner = [&](int ring, int side) {
        side %= sides;
        const float turn = (float(side) + 0.6f * Dice(side, ring, salt)) * 6.283f / float(sides);
        const float wide = size *
                           (ring == 0   ? 1.05f
                            : ring == 1 ? 0.85f
                                        : 0.42f) *
                           (0.85f + 0.3f * Dice(ring, side, salt + 1));
        const float high = size *
                           (ring == 0   ? -0.5f
                            : ring == 1 ? 0.55f
                                        : 1.f) *
                           (0.85f + 0.3f * Dice(side, ring, salt + 2));
        return foot + Vector3(std::cos(turn) * wide, high, std::sin(turn) * wide);
    };
    const Color own =
        leaves ? *leaves : Mix(stone, Dice(salt, 1) < 0.4f ? moss : Rgb(0x9A927F), Dice(salt, 2));
    const Color top_color = Mix(own, leaves ? Rgb(0xC4C070) : moss, 0.35f);
    const auto face = [&](const Vector3& a, const Vector3& b, const Vector3& c) {
        const Vector3 normal = Cross(b - a, c - a).Normalized();
        const auto at = std::uint32_t(out.Count());
        for (const Vector3& place : {a, b, c}) {
            out.AddVertex(place, normal.y > 0.8f ? top_color : own, {});
            out.vertices.back().normal = normal;
        }
        out.AddTriangle(at, at + 1, at + 2);
    };
    const Vector3 top = foot + Vector3(0, size * 1.05f, 0);
    for (int side = 0; side < sides; ++side) {
        for (int ring = 0; ring < 2; ++ring) {
            face(corner(ring, side), corner(ring + 1, side), corner(ring, side + 1));
            face(corner(ring + 1, side), corner(ring + 1, side + 1), corner(ring, side + 1));
        }
        face(corner(2, side), top, corner(2, side + 1));
    }
}
// Rings of flat sides, one above the other: how wide they are, and how high.
void AddSpire(VertexBuilder& out, const Vector3& foot, int sides, std::span<const Vector2> rings,
              const Color& color, int salt) {
    for (std::size_t ring = 0; ring + 1 < rings.size(); ++ring)
        for (int side = 0; side < sides; ++side) {
            const auto corner = [&](std::size_t r, int s) {
                const float turn = (float(s % sides) + Dice(salt, 3)) * 6.283f / float(sides);
                return foot + Vector3(std::cos(turn) * rings[r].x, rings[r].y, std::sin(turn) * rings[r].x);
            };
            const Vector3 corners[] = {corner(ring, side), corner(ring + 1, side), corner(ring + 1, side + 1),
                                       corner(ring, side + 1)};
            const Vector3 normal = Cross(corners[1] - corners[0], corners[3] - corners[0]).Normalized();
            const auto at = std::uint32_t(out.Count());
            for (const Vector3& place : corners) {
                out.AddVertex(place, color, {});
                out.vertices.back().normal = normal;
            }
            if (rings[ring + 1].x > 0) out.AddTriangle(at, at + 1, at + 2);
            out.AddTriangle(at, rings[ring + 1].x > 0 ? at + 2 : at + 1, at + 3);
        }
}
// From there on the wind moves it, so much for each metre above its root.
void Sway(VertexBuilder& out, std::size_t first, float root, float much) {
    for (; first < out.Count(); ++first) {
        Vertex& vertex = out.vertices[first];
        vertex.uv0 = {0, std::max(vertex.position.y - root, 0.f) * much};
    }
}
// A pine, or a tree with a round crown. It is as high as it says.
void AddTree(VertexBuilder& out, const Vector3& foot, float high, bool pine, int salt) {
    const Color bark = Lit(wood, 0.6f);
    const float tone = Dice(salt, 4);
    const std::size_t first = out.Count();
    if (pine) {
        const Color needles = Mix(Rgb(0x2F6350), Rgb(0x5B8A4A), tone);
        const Vector2 trunk[] = {{0.13f, 0}, {0.1f, high * 0.35f}};
        AddSpire(out, foot, 4, trunk, bark, salt);
        for (int i = 0; i < 3; ++i) {
            const float low = high * (0.2f + 0.24f * float(i)), wide = high * (0.3f - 0.07f * float(i));
            const Vector2 skirt[] = {{wide, low}, {0, low + high * (i == 2 ? 0.32f : 0.4f)}};
            AddSpire(out, foot, 6, skirt, Lit(needles, 0.88f + 0.13f * float(i)), salt + i);
        }
        return Sway(out, first, foot.y, 0.2f);
    }
    const Color leaves = Mix(Rgb(0x4B7440), Rgb(0x86964C), tone);
    const Vector2 trunk[] = {{0.15f, 0}, {0.1f, high * 0.6f}};
    AddSpire(out, foot, 4, trunk, bark, salt);
    const float wide = high * 0.36f;
    AddBoulder(out, foot + Vector3(0, high - wide * 1.1f, 0), wide, salt, 6, &leaves);
    const Color shade = Lit(leaves, 0.85f);
    AddBoulder(out, foot + Vector3(wide * (tone - 0.5f) * 1.8f, high * 0.42f, -wide * 0.55f), wide * 0.7f,
               salt + 1, 5, &shade);
    Sway(out, first, foot.y, 0.2f);
}
// How high something may be there that hides nothing but walls: side B looks north and down, side A south.
float RoomFor(const WalkMap& ground, float x, float z, float high) {
    constexpr float step = 0.3f;
    for (float far = 0; far <= high * 1.1f; far += step)
        for (const float way : {-far, far})
            for (const float side : {-0.5f, 0.5f})
                if (ground.Clearance(At(x + side, z + way)) > -350) return std::max(far - step, 0.f) / 1.1f;
    return high;
}
// What grows at the foot of the stones: a bush, or a few blades.
void AddTuft(VertexBuilder& out, const Vector3& foot, int salt) {
    const Color green = Mix(Rgb(0x6B8C45), Rgb(0xA9A65C), Dice(salt, 5));
    if (Dice(salt, 6) < 0.3f) return AddBoulder(out, foot, 0.28f + 0.2f * Dice(salt, 7), salt, 5, &green);
    for (int i = 0; i < 7; ++i) {
        const float turn = Dice(salt, i, 8) * 6.28f, high = 0.25f + 0.3f * Dice(salt, i, 9);
        const Vector3 way{std::cos(turn), 0, std::sin(turn)}, side{way.z * 0.07f, 0, -way.x * 0.07f},
            root = foot + way * (0.22f * Dice(salt, i, 10));
        const auto at = std::uint32_t(out.Count());
        out.AddVertex(root - side, Lit(green, 0.7f), {});
        out.AddVertex(root + way * (high * 0.6f) + Vector3(0, high, 0), Lit(green, 1.15f), {0, high});
        out.AddVertex(root + side, Lit(green, 0.7f), {});
        for (std::size_t v = at; v < at + 3; ++v) out.vertices[v].normal = {0, 1, 0};
        out.AddTriangle(at, at + 1, at + 2);
        out.AddTriangle(at, at + 2, at + 1);
    }
}
// Piles that hold a bridge, beside its planks.
void AddPile(VertexBuilder& out, const WalkMap& ground, int column, int row) {
    const auto is = [&](int x, int z, char what) {
        return ground.Ground(ground.CellOf({x * 1000 + 500, z * 1000 + 500})) == what;
    };
    if (is(column, row, '=') || is(column, row, '.') || (column + row) % 2) return;
    for (const auto& [dx, dz] : {std::pair{1, 0}, {-1, 0}, {0, 1}, {0, -1}})
        if (is(column + dx, row + dz, '=')) {
            const Vector3 foot{float(column) + 0.5f + 0.2f * float(dx), -0.6f,
                               float(row) + 0.5f + 0.2f * float(dz)};
            const Vector2 pile[] = {{0.17f, 0}, {0.15f, 1.15f}, {0, 1.2f}},
                          rope[] = {{0.2f, 0.95f}, {0.2f, 1.05f}};
            AddSpire(out, foot, 6, pile, Lit(wood, 0.75f), column);
            AddSpire(out, foot, 6, rope, Rgb(0xE6D9B4), column);
            return;
        }
}
// The actors of shops aren't drawn: what they look like stands on the ground, and looks south at side B.
void AddShop(VertexBuilder& out, const WalkMap::Thing& shop) {
    constexpr const char* file = "actors/430300.prefab";
    const MaybeText text = ResourcesMgr::Instance().GetBytesFromExternal(file);
    std::vector<TemplateError> ignored;   // what only actors need
    SceneObject* const body = text ? LoadTemplate(*text, file, nullptr, &ignored) : nullptr;
    if (!body) return;
    body->SetPosition({Metres(shop.place.x), 0, Metres(shop.place.y)});
    body->SetRotation(Quaternion::Euler({0, shop.camp == 1 ? 180.f : 0.f, 0}));
    for (const SolidShape* const shape : body->GetAllBelow<SolidShape>()) {
        std::size_t at = out.Count();
        shape->Append(out);
        const Matrix4 place = shape->Owner().ToWorld();
        for (; at < out.Count(); ++at) {
            Vertex& vertex = out.vertices[at];
            vertex.position = place.Point(vertex.position);
            vertex.normal = place.Direction(vertex.normal);
        }
    }
    body->Destroy();
}
void AddWater(VertexBuilder& out, const WalkMap& ground, int column, int row) {
    constexpr float level = -0.1f;
    const Color water{0.31f, 0.56f, 0.64f, 0.62f};
    const auto reaches = [&](int x, int z) {   // as far as the bed is deeper
        for (int dx = -1; dx <= 1; ++dx)
            for (int dz = -1; dz <= 1; ++dz) {
                const int cell = ground.CellOf({(x + dx) * 1000 + 500, (z + dz) * 1000 + 500});
                if (ground.Ground(cell) == '~') return true;
            }
        return false;
    };
    if (!reaches(column, row)) return;
    const float x = float(column), z = float(row);
    const auto at = std::uint32_t(out.Count());
    for (const Vector3& corner :
         {Vector3(x, level, z), {x, level, z + 1}, {x + 1, level, z + 1}, {x + 1, level, z}})
        out.AddVertex(corner, water, {});
    out.AddTriangle(at, at + 1, at + 2);
    out.AddTriangle(at, at + 2, at + 3);
}
}   // namespace

void BattleGround::WhenStarted() {
    const MaybeText drawing = ResourcesMgr::Instance().GetBytesFromExternal(map);
    if (!drawing) return GameLogging::Error("The battle's ground lacks its map {0}", map);
    const WalkMap ground(*drawing);
    const GroundLook look(ground);
    const Ref<Material> floor = Look("Mesh/Ground", true), surface = Look("Mesh/Water", false);
    floor->queue = 1900;   // then come the shadows that lie on it, and then what stands there
    constexpr int grains = 128;
    const auto grain = make<Texture>(grains, grains, Texture::Format::Alpha);
    grain->repeats = true;
    for (int i = 0; i < grains * grains; ++i)
        grain->Pixels()[std::size_t(i)] = std::uint8_t(Dice(i, 50) * 255);
    floor->Set("_Grain", grain);
    const auto add = [&](VertexBuilder& built, const Ref<Material>& material, const Ref<Texture>& texture) {
        if (built.indices.empty()) return static_cast<MeshRenderer*>(nullptr);
        auto& renderer = SceneObject::Create("Piece", &Owner()).Add<MeshRenderer>();
        renderer.mesh = make<Mesh>();
        built.CopyTo(*renderer.mesh);
        renderer.materials = {material};
        renderer.texture = texture;
        built.Clear();
        return &renderer;
    };
    const float wide = Metres(ground.Size().x), high = Metres(ground.Size().y), around = GroundLook::around;
    VertexBuilder sand, things, water, weeds;
    // Trees and tufts are moved by the wind alone. Weeds that grow together are one plant, which heroes bend.
    const Ref<Material> moving = Look("Mesh/Foliage", true), still = Look("Mesh/Lit", true);
    constexpr int clump = 3;
    for (int row = 0; row < ground.Rows(); row += clump)
        for (int column = 0; column < ground.Columns(); column += clump) {
            for (int r = row; r < std::min(row + clump, ground.Rows()); ++r)
                for (int c = column; c < std::min(column + clump, ground.Columns()); ++c)
                    if (ground.Ground(r * ground.Columns() + c) == '"') AddWeeds(weeds, look, c, r);
            if (weeds.indices.empty()) continue;
            SceneObject& plant = SceneObject::Create("Weeds", &Owner());
            const Vector3 middle{float(column) + clump / 2.f, 0, float(row) + clump / 2.f};
            plant.SetPosition(middle);
            for (Vertex& vertex : weeds.vertices) vertex.position -= middle;
            auto& renderer = plant.Add<MeshRenderer>();
            renderer.mesh = make<Mesh>();
            weeds.CopyTo(*renderer.mesh);
            renderer.materials = {still};
            auto& foliage = plant.Add<DynamicFoliage>();
            foliage.movingMat = moving;
            foliage.stillMat = still;
            weeds.Clear();
        }
    for (float z = -around; z < high + around; z += piece)
        for (float x = -around; x < wide + around; x += piece) {
            AddGround(sand, look, x, z, x + piece, z + piece);
            for (int row = int(z); row < int(z + piece); ++row)
                for (int column = int(x); column < int(x + piece); ++column) {
                    if (column < 0 || row < 0 || column >= ground.Columns() || row >= ground.Rows()) continue;
                    const int cell = row * ground.Columns() + column;
                    AddWater(water, ground, column, row);
                    AddPile(things, ground, column, row);
                    const int inside = -ground.Clearance(ground.CentreOf(cell));
                    if (inside > 0 && inside < 700 && Dice(column, row, 47) < 0.45f) {
                        const float x = float(column) + Dice(column, row, 48),
                                    z = float(row) + Dice(column, row, 49);
                        if (const int in = -ground.Clearance(At(x, z)); in > 120 && in < 600)
                            AddTuft(things, {x, look.HeightAt(x, z) - 0.04f, z}, cell);
                    }
                    if (inside < 700 || inside > 3400) continue;
                    const Vector3 foot{float(column) + Dice(column, row, 41), 0,
                                       float(row) + Dice(column, row, 42)};
                    // Woods stand on some of the stones.
                    const float lot = Dice(column, row, 40), wood = Noise(foot.x / 9, foot.z / 9, 44);
                    const float tree = RoomFor(ground, foot.x, foot.z, 1.7f + 1.3f * Dice(column, row, 45));
                    if (lot < 0.6f * Smooth(std::clamp(wood * 3 - 0.8f, 0.f, 1.f)) && tree > 1) {
                        AddTree(things, foot + Vector3(0, look.HeightAt(foot.x, foot.z) - 0.15f, 0), tree,
                                Noise(foot.x / 6, foot.z / 6, 46) < 0.5f, cell);
                        continue;
                    }
                    if (lot < 0.78f) continue;
                    AddBoulder(things, foot + Vector3(0, look.HeightAt(foot.x, foot.z) - 0.25f, 0),
                               0.45f + 0.75f * Dice(column, row, 43), cell);
                }
            for (const WalkMap::Thing& thing : ground.Things())
                if (const float right = Metres(thing.place.x) - x, up = Metres(thing.place.y) - z;
                    thing.letter == 'S' && right >= 0 && right < piece && up >= 0 && up < piece)
                    AddShop(things, thing);
            add(sand, floor, picture);
            add(things, moving, {});
            if (MeshRenderer* const piece = add(water, surface, {}))
                if (WaterManager* const manager = WaterManager::Instance()) manager->AddSurface(*piece);
        }
}

void RegisterBattleWorld() {
    UniverseClasses::Add<BattleRecordDataMgr, BattleRecordBusiness, BattleViewBusiness>();
    RegisterComponents<BattleGround, Light>();
    RegisterComponent<SolidShape>("Shape");
}
