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
                wood = Rgb(0x8F6440), bank = Rgb(0xAFA08A);

Point At(float x, float z) { return {Millimetres(x), Millimetres(z)}; }
}   // namespace

float GroundLook::Part(char ground, float x, float z) const {
    // The borders of the squares are blurred, and wander.
    x += (Noise(x * 0.9f, z * 0.9f, 1) - 0.5f) * 0.9f - 0.5f;
    z += (Noise(x * 0.9f, z * 0.9f, 2) - 0.5f) * 0.9f - 0.5f;
    const float left = std::floor(x), low = std::floor(z);
    const auto is = [&](float column, float row) {
        return map_.Ground(map_.CellOf(At(column + 0.5f, row + 0.5f))) == ground ? 1.f : 0.f;
    };
    const float right = Smooth(x - left), up = Smooth(z - low);
    return std::lerp(std::lerp(is(left, low), is(left + 1, low), right),
                     std::lerp(is(left, low + 1), is(left + 1, low + 1), right), up);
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
    // Sand, with the ripples that the sea has left beside the ways, pebbles and shells.
    const float off = std::clamp((float(trodden) / 1000 - 2) / 3 + (wide - 0.5f) * 1.6f, 0.f, 1.f);
    const float ripple = std::sin((x * 0.55f + z * 1.1f + Noise(x / 2, z / 2, 8) * 2.2f) * 5);
    Color color = Lit(Mix(sand, dry, off), 0.96f + 0.05f * fine + 0.05f * grain + off * 0.035f * ripple);
    const Nearest pebble = Scattered(x, z, 1.3f, 20);
    if (const float size = 0.05f + pebble.own * 0.06f; pebble.own < 0.45f) {
        if (pebble.first < size)
            color = Lit(pebble.own < 0.08f ? Rgb(0xE9D9CF) : stone, 0.95f + pebble.way.y * 3);
        else if ((pebble.way + Vector2(-0.02f, 0.03f)).Length() < size + 0.015f)
            color = Lit(color, 0.78f);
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
    if (Part('=', x, z) > 0.5f) {   // planks
        const float plank = x * 1.8f, edge = plank - std::floor(plank);
        color =
            Lit(wood, 0.8f + 0.3f * Dice(int(std::floor(plank)), 0, 5) + 0.12f * Noise(x * 20, z * 1.5f, 11));
        if (edge < 0.07f) color = Lit(color, 0.45f);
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
// A stone with flat sides.
void AddBoulder(VertexBuilder& out, const Vector3& foot, float size, int salt) {
    constexpr int sides = 7;
    const auto corner = [&](int ring, int side) {
        side %= sides;
        const float turn = (float(side) + 0.6f * Dice(side, ring, salt)) * 6.283f / sides;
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
    const Color own = Mix(stone, Dice(salt, 1) < 0.4f ? moss : Rgb(0x9A927F), Dice(salt, 2));
    const auto face = [&](const Vector3& a, const Vector3& b, const Vector3& c) {
        const Vector3 normal = Cross(b - a, c - a).Normalized();
        const auto at = std::uint32_t(out.Count());
        for (const Vector3& place : {a, b, c}) {
            out.AddVertex(place, normal.y > 0.8f ? Mix(own, moss, 0.35f) : own, {});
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
    const Ref<Material> floor = Look("Mesh/Ground", true), solid = Look("Mesh/Lit", true),
                        surface = Look("Mesh/Water", false);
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
    // Weeds that grow together are one plant, which heroes bend.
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
                    const int inside = -ground.Clearance(ground.CentreOf(cell));
                    if (inside < 700 || inside > 3400 || Dice(column, row, 40) > 0.3f) continue;
                    const Vector3 foot{float(column) + Dice(column, row, 41), 0,
                                       float(row) + Dice(column, row, 42)};
                    AddBoulder(things, foot + Vector3(0, look.HeightAt(foot.x, foot.z) - 0.25f, 0),
                               0.45f + 0.75f * Dice(column, row, 43), cell);
                }
            add(sand, floor, picture);
            add(things, solid, {});
            if (MeshRenderer* const piece = add(water, surface, {}))
                if (WaterManager* const manager = WaterManager::Instance()) manager->AddSurface(*piece);
        }
}

void RegisterBattleWorld() {
    UniverseClasses::Add<BattleRecordDataMgr, BattleRecordBusiness, BattleViewBusiness>();
    RegisterComponents<BattleGround, Light>();
    RegisterComponent<SolidShape>("Shape");
}
