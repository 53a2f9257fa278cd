/*
 * Builds plants, boulders, bridge piles and shops as triangles and appends them to the caller's
 * mesh. AddBlade, AddLump and AddSpire make the basic shapes; the functions for plants, boulders
 * and piles choose sizes and colors, partly from random numbers that depend on the position or
 * salt, so the same input gives the same mesh. Faces of these shapes don't share vertices, because
 * each vertex carries the normal of its face. Code that changes new vertices later remembers the
 * count from before it added them.
 */
#include "battle/world/scenery.h"
#include "battle/world/ground_colors.h"
#include "core/assets/resources_mgr.h"
#include "engine/render/shape.h"
#include "engine/template.h"
#include <algorithm>
#include <span>

using namespace Ground;

namespace {
void AddBlade(VertexBuilder& out, const Vector3& root, const Vector3& side, const Vector3& toTip,
              const Color& dark, const Color& bright) {
    const auto firstVertex = std::uint32_t(out.Count());
    out.AddVertex(root - side, dark, {});
    out.AddVertex(root + toTip, bright, {0, toTip.y});
    out.AddVertex(root + side, dark, {});
    // The normals point up instead of across the blade, so its light doesn't depend on how it is
    // turned.
    for (std::size_t v = firstVertex; v < firstVertex + 3; ++v) out.vertices[v].normal = {0, 1, 0};
    out.AddTriangle(firstVertex, firstVertex + 1, firstVertex + 2);
}

// A rounded shape with flat faces.
void AddLump(VertexBuilder& out, const Vector3& foot, float size, int salt, int sides, const Color& color,
             const Color& above) {
    // The lowest ring lies about half a size below the foot, which hides the underside of a
    // boulder in the ground.
    constexpr float wide[] = {1.05f, 0.85f, 0.42f}, high[] = {-0.5f, 0.55f, 1};   // for each ring
    const auto corner = [&](int ring, int side) {
        // Must come before the random numbers, so that the corner after the last is exactly the
        // first and the shape closes.
        side %= sides;
        // The random shift stays below a whole side, so corners keep their order around the ring.
        const float angle = (float(side) + 0.6f * RandomAt(side, ring, salt)) * 6.283f / float(sides),
                    distance = size * wide[ring] * (0.85f + 0.3f * RandomAt(ring, side, salt + 1));
        return foot + Vector3(std::cos(angle) * distance,
                              size * high[ring] * (0.85f + 0.3f * RandomAt(side, ring, salt + 2)),
                              std::sin(angle) * distance);
    };
    const auto face = [&](const Vector3& a, const Vector3& b, const Vector3& c) {
        const Vector3 normal = Cross(b - a, c - a).Normalized();
        const auto firstVertex = std::uint32_t(out.Count());
        for (const Vector3& place : {a, b, c}) {
            out.AddVertex(place, normal.y > 0.8f ? above : color, {});
            out.vertices.back().normal = normal;
        }
        out.AddTriangle(firstVertex, firstVertex + 1, firstVertex + 2);
    };
    const Vector3 top = foot + Vector3(0, size * 1.05f, 0);
    for (int side = 0; side < sides; ++side) {
        for (int ring = 0; ring < 2; ++ring) {
            // The order of the corners makes the normal point outward. Each side gets two faces
            // per gap and one to the top: 7 sides give 35 triangles.
            face(corner(ring, side), corner(ring + 1, side), corner(ring, side + 1));
            face(corner(ring + 1, side), corner(ring + 1, side + 1), corner(ring, side + 1));
        }
        face(corner(2, side), top, corner(2, side + 1));
    }
}

void AddLeaves(VertexBuilder& out, const Vector3& foot, float size, int salt, int sides, const Color& green) {
    AddLump(out, foot, size, salt, sides, green, Mix(green, Rgb(0xC4C070), 0.35f));
}

// Stacked rings of flat faces; each ring has a width and a height.
void AddSpire(VertexBuilder& out, const Vector3& foot, int sides, std::span<const Vector2> rings,
              const Color& color, int salt) {
    for (std::size_t ring = 0; ring + 1 < rings.size(); ++ring)
        for (int side = 0; side < sides; ++side) {
            // One random turn for the whole spire, so the rings stay aligned; % closes the circle.
            const auto corner = [&](std::size_t r, int s) {
                const float angle = (float(s % sides) + RandomAt(salt, 3)) * 6.283f / float(sides);
                return foot + Vector3(std::cos(angle) * rings[r].x, rings[r].y, std::sin(angle) * rings[r].x);
            };
            const Vector3 corners[] = {corner(ring, side), corner(ring + 1, side), corner(ring + 1, side + 1),
                                       corner(ring, side + 1)};
            // Takes corners 1 and 3, since corners 1 and 2 coincide when the upper ring has width
            // 0. The first triangle below is then empty and the second is the face.
            const Vector3 normal = Cross(corners[1] - corners[0], corners[3] - corners[0]).Normalized();
            const auto firstVertex = std::uint32_t(out.Count());
            for (const Vector3& place : corners) {
                out.AddVertex(place, color, {});
                out.vertices.back().normal = normal;
            }
            out.AddTriangle(firstVertex, firstVertex + 1, firstVertex + 2);
            out.AddTriangle(firstVertex, firstVertex + 2, firstVertex + 3);
        }
}
}   // namespace

void AddWeeds(VertexBuilder& out, const GroundLook& look, int column, int row) {
    const Color dark = Mix(weed, {0, 0, 0, 1}, 0.3f);
    constexpr int blades = 11;
    for (int i = 0; i < blades; ++i) {
        const float x = float(column) + RandomAt(column, row, i * 3 + 10),
                    z = float(row) + RandomAt(column, row, i * 3 + 11);
        const float angle = RandomAt(column, row, i * 3 + 12) * 6.28f,
                    high = 0.55f + 0.4f * RandomAt(row, column, i);
        const Vector3 side{std::cos(angle) * 0.09f, 0, std::sin(angle) * 0.09f};
        // The tip leans at right angles to the side, by 0.09 * 2.5 = 0.225 m.
        AddBlade(out, {x, look.HeightAt(x, z), z}, side, {side.z * 2.5f, high, side.x * -2.5f}, dark,
                 Mix(weed, Rgb(0xC9CF7A), 0.25f + 0.4f * RandomAt(column, i, row)));
    }
}

void AddBoulder(VertexBuilder& out, const Vector3& foot, float size, int salt) {
    const Color color = Mix(stone, RandomAt(salt, 1) < 0.4f ? moss : Rgb(0x9A927F), RandomAt(salt, 2));
    AddLump(out, foot, size, salt, 7, color, Mix(color, moss, 0.35f));
}

void AddTree(VertexBuilder& out, const Vector3& foot, float height, bool isPine, int salt) {
    const float tone = RandomAt(salt, 4);
    // Remembered for the loop at the end, so it must be read before the first part is added.
    std::size_t index = out.Count();
    const Vector2 trunk[] = {{isPine ? 0.13f : 0.15f, 0}, {0.1f, height * (isPine ? 0.35f : 0.6f)}};
    AddSpire(out, foot, 4, trunk, Lit(wood, 0.6f), salt);
    if (isPine) {
        const Color needles = Mix(Rgb(0x2F6350), Rgb(0x5B8A4A), tone);
        for (int i = 0; i < 3; ++i) {
            // The cones overlap: a pine of 5 m has them from 1 to 3, 2.2 to 4.2 and 3.4 to 5 m, so
            // the last tip is at the full height.
            const float low = height * (0.2f + 0.24f * float(i)), width = height * (0.3f - 0.07f * float(i));
            const Vector2 skirt[] = {{width, low}, {0, low + height * (i == 2 ? 0.32f : 0.4f)}};
            AddSpire(out, foot, 6, skirt, Lit(needles, 0.88f + 0.13f * float(i)), salt + i);
        }
    } else {
        const Color leaves = Mix(Rgb(0x4B7440), Rgb(0x86964C), tone);
        const float width = height * 0.36f;
        AddLeaves(out, foot + Vector3(0, height - width * 1.1f, 0), width, salt, 6, leaves);
        AddLeaves(out, foot + Vector3(width * (tone - 0.5f) * 1.8f, height * 0.42f, -width * 0.55f),
                  width * 0.7f, salt + 1, 5, Lit(leaves, 0.85f));
    }
    for (; index < out.Count(); ++index) {   // sways less than weeds
        Vertex& vertex = out.vertices[index];
        // max keeps vertices below the foot still; the tip of a 5 m pine gets 1.
        vertex.uv0 = {0, std::max(vertex.position.y - foot.y, 0.f) * 0.2f};
    }
}

// A bush, or a few blades of grass.
void AddTuft(VertexBuilder& out, const Vector3& foot, int salt) {
    const Color green = Mix(Rgb(0x6B8C45), Rgb(0xA9A65C), RandomAt(salt, 5));
    if (RandomAt(salt, 6) < 0.3f)
        return AddLeaves(out, foot, 0.28f + 0.2f * RandomAt(salt, 7), salt, 5, green);
    for (int i = 0; i < 7; ++i) {
        const float angle = RandomAt(salt, i, 8) * 6.28f, height = 0.25f + 0.3f * RandomAt(salt, i, 9);
        const Vector3 way{std::cos(angle), 0, std::sin(angle)};
        // Blades start up to 0.22 m from the middle and lean outward by 0.6 of their height, with
        // their side at right angles to that.
        AddBlade(out, foot + way * (0.22f * RandomAt(salt, i, 10)), {way.z * 0.07f, 0, way.x * -0.07f},
                 way * (height * 0.6f) + Vector3(0, height, 0), Lit(green, 0.7f), Lit(green, 1.15f));
    }
}

void AddPile(VertexBuilder& out, const WalkMap& ground, int column, int row) {
    const auto is = [&](int x, int z, char kind) {
        return ground.Ground(ground.CellOf({x * 1000 + 500, z * 1000 + 500})) == kind;
    };
    // Takes every second square, like one color of a chessboard, so piles keep a distance.
    if (is(column, row, '=') || is(column, row, '.') || (column + row) % 2) return;
    for (const auto& [dx, dz] : {std::pair{1, 0}, {-1, 0}, {0, 1}, {0, -1}})
        if (is(column + dx, row + dz, '=')) {
            // Moves the pile 0.2 m toward the bridge. From -0.6 it reaches up to 0.6, with the
            // rope at 0.35 to 0.45.
            const Vector3 foot{float(column) + 0.5f + 0.2f * float(dx), -0.6f,
                               float(row) + 0.5f + 0.2f * float(dz)};
            const Vector2 pile[] = {{0.17f, 0}, {0.15f, 1.15f}, {0, 1.2f}},
                          rope[] = {{0.2f, 0.95f}, {0.2f, 1.05f}};
            AddSpire(out, foot, 6, pile, Lit(wood, 0.75f), column);
            return AddSpire(out, foot, 6, rope, Rgb(0xE6D9B4), column);
        }
}

// The actors of shops aren't drawn. Instead, their model is part of the ground. It faces its team's camera:
// north for team A, south for team B.
void AddShop(VertexBuilder& out, const WalkMap& ground, const WalkMap::Marker& shop) {
    constexpr const char* file = "actors/430300.prefab";
    const MaybeText text = ResourcesMgr::Instance().GetBytesFromExternal(file);
    std::vector<TemplateError> ignored;   // errors about components that only actors need
    SceneObject* const body = text ? LoadTemplate(*text, file, nullptr, &ignored) : nullptr;
    // Without the file or a usable model the shop is left out.
    if (!body) return;
    body->SetPosition({Metres(shop.place.x), Metres(ground.Height(shop.place)), Metres(shop.place.y)});
    body->SetRotation(Quaternion::Euler({0, shop.camp == 1 ? 180.f : 0.f, 0}));
    for (const SolidShape* const shape : body->GetAllBelow<SolidShape>()) {
        // Append writes the shape in its own coordinates, so just its new vertices are moved into
        // the world; normals are turned but not shifted.
        std::size_t index = out.Count();
        shape->Append(out);
        const Matrix4 place = shape->Owner().ToWorld();
        for (; index < out.Count(); ++index) {
            Vertex& vertex = out.vertices[index];
            vertex.position = place.Point(vertex.position);
            vertex.normal = place.Direction(vertex.normal);
        }
    }
    // The body was only a source of shapes; it must live until the loop has copied them.
    body->Destroy();
}
