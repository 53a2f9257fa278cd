/*
 * Builds the meshes of a battle's ground from its map file when the component starts. WhenStarted
 * reads the map once and cuts the area, with a margin around it, into square pieces. A piece gets
 * a mesh for the sand, one for the things standing on it and, where the bed is low enough, one for
 * the water. Weeds become objects of their own, because they change their material separately. The
 * helpers append to VertexBuilders that the pieces share, so a builder has to be emptied before
 * the next piece is filled.
 */
#include "battle/world/battle_ground.h"
#include "battle/view/foliage_manager.h"
#include "battle/view/water_manager.h"
#include "battle/world/ground_colors.h"
#include "battle/world/scenery.h"
#include "core/assets/resources_mgr.h"
#include "engine/render/renderer.h"

FIELDS(BattleGround, FIELD(map), FIELD(picture))

using namespace Ground;

namespace {
// A piece has 12 / 0.5 = 24 squares a side, so 25 * 25 = 625 vertices and 24 * 24 * 2 = 1152
// triangles. The size has to be a multiple of the step, or the truncation in AddGround would leave
// gaps.
constexpr float pieceSize = 12, step = 0.5f;   // meters

// See-through materials test the depth but don't write it, and come later in the queue, so that
// they blend over the solid things already drawn and don't hide one another.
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
            out.AddVertex({x, look.HeightAt(x, z), z}, {}, look.ToPicture(x, z));
            out.vertices.back().normal = look.NormalAt(x, z);
        }
    for (int row = 0; row < rows; ++row)
        for (int column = 0; column < columns; ++column) {
            // Each row has one vertex more than it has squares. With 24 columns, row 1 and column
            // 2 give vertex 1 * 25 + 2 = 27, and the one above it is 27 + 25 = 52.
            const std::uint32_t vertex = first + std::uint32_t(row * (columns + 1) + column),
                                up = vertex + std::uint32_t(columns) + 1;
            out.AddTriangle(vertex, up, up + 1);
            out.AddTriangle(vertex, up + 1, vertex + 1);
        }
}

// The maximum height of an object there that hides nothing but walls. Team B looks north and down, team A
// south.
float MaxObjectHeight(const WalkMap& ground, float x, float z, float maxHeight) {
    constexpr float step = 0.3f;
    // Both directions are searched, since the teams look from opposite sides. With maxHeight 2 the
    // search goes to 2.2; ground first found at distance 1.5 gives (1.5 - 0.3) / 1.1, about 1.09.
    // Ground found at distance 0 gives 0.
    for (float distance = 0; distance <= maxHeight * 1.1f; distance += step)
        for (const float way : {-distance, distance})
            for (const float side : {-0.5f, 0.5f})
                if (ground.Clearance(PointAt(x + side, z + way)) > -350)
                    return std::max(distance - step, 0.f) / 1.1f;
    return maxHeight;
}

// Plants and stones on a rock, for one square of the map: tufts at its foot, trees and boulders on top.
void AddRock(VertexBuilder& out, const WalkMap& ground, const GroundLook& look, int column, int row) {
    // Clearance is negative inside a rock, so inside grows with the depth behind its edge.
    const int cell = row * ground.Columns() + column, inside = -ground.Clearance(ground.CentreOf(cell));
    const auto on = [&](int salt, float depth) {
        const float x = float(column) + RandomAt(column, row, salt),
                    z = float(row) + RandomAt(column, row, salt + 1);
        return Vector3(x, look.HeightAt(x, z) - depth, z);
    };
    if (inside > 0 && inside < 700 && RandomAt(column, row, 47) < 0.45f) {
        const Vector3 foot = on(48, 0.04f);
        // The random spot may lie far from the center that was tested, so its own depth is checked
        // too.
        if (const int in = -ground.Clearance(PointAt(foot.x, foot.z)); in > 120 && in < 600)
            AddTuft(out, foot, cell);
    }
    if (inside < 700 || inside > 3400) return;
    const Vector3 foot = on(41, 0.15f);
    const float random = RandomAt(column, row, 40), woods = Noise(foot.x / 9, foot.z / 9, 44),
                height = MaxObjectHeight(ground, foot.x, foot.z, 1.7f + 1.3f * RandomAt(column, row, 45));
    // Woods below about 0.27 give no trees, and from 0.6 on a tree stands wherever random is below
    // 0.6 and the height allows it. Boulders need 0.78 or more, so one square never gets both.
    if (height > 1 && random < 0.6f * SmoothStep(std::clamp(woods * 3 - 0.8f, 0.f, 1.f)))
        AddTree(out, foot, height, Noise(foot.x / 6, foot.z / 6, 46) < 0.5f, cell);
    else if (random >= 0.78f)
        AddBoulder(out, foot - Vector3(0, 0.1f, 0), 0.45f + 0.75f * RandomAt(column, row, 43), cell);
}

// The river's surface above this ground. Shallow water is clear, so that the shore has no hard edge.
VertexBuilder WaterAbove(const VertexBuilder& ground) {
    constexpr float level = -0.1f, maxDepth = 0.15f, maxOpacity = 0.3f;
    VertexBuilder water;
    for (const Vertex& bed : ground.vertices) {
        // A bed at -0.15 lies 0.05 deep and gets the opacity 0.3 * 0.05 / 0.15 = 0.1; from a depth
        // of 0.15 on it stays at 0.3.
        const float depth = std::clamp(level - bed.position.y, 0.f, maxDepth);
        water.AddVertex({bed.position.x, level, bed.position.z},
                        Color{0.31f, 0.56f, 0.64f, maxOpacity * depth / maxDepth}, {});
    }
    // Water has one vertex for each vertex of the ground, so the ground's indices fit. A triangle
    // with a single wet corner is kept, and its dry corners have opacity 0, which fades the shore.
    for (std::size_t i = 0; i < ground.indices.size(); i += 3) {
        const auto corners = std::span(ground.indices).subspan(i, 3);
        if (std::ranges::any_of(corners, [&](auto one) { return ground.vertices[one].position.y < level; }))
            water.AddTriangle(corners[0], corners[1], corners[2]);
    }
    return water;
}

Ref<Texture> DrawGrain() {
    constexpr int size = 128;
    const auto grain = make<Texture>(size, size, Texture::Format::Alpha);
    grain->repeats = true;
    for (int i = 0; i < size * size; ++i) grain->Pixels()[i] = std::uint8_t(RandomAt(i, 50) * 255);
    return grain;
}

// Neighboring weeds form one plant, which heroes can bend.
void AddPlants(SceneObject& parent, const WalkMap& ground, const GroundLook& look,
               const Ref<Material>& moving) {
    const Ref<Material> still = Look("Mesh/Lit", true);
    constexpr int clump = 3;
    for (int row = 0; row < ground.Rows(); row += clump)
        for (int column = 0; column < ground.Columns(); column += clump) {
            VertexBuilder weeds;
            for (int r = row; r < std::min(row + clump, ground.Rows()); ++r)
                for (int c = column; c < std::min(column + clump, ground.Columns()); ++c)
                    if (ground.Ground(r * ground.Columns() + c) == '"') AddWeeds(weeds, look, c, r);
            if (weeds.indices.empty()) continue;
            SceneObject& plant = SceneObject::Create("Weeds", &parent);
            // Vertices are stored relative to the middle, which the object's position adds again,
            // so each plant has its own origin.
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
        }
}
}   // namespace

void BattleGround::WhenStarted() {
    const MaybeText drawing = ResourcesMgr::Instance().GetBytesFromExternal(map);
    if (!drawing) return GameLogging::Error("The map of the battle ground is missing: {0}", map);
    const WalkMap ground(*drawing);
    const GroundLook look(ground);
    const Ref<Material> floor = Look("Mesh/Ground", true), surface = Look("Mesh/Water", false);
    floor->queue = 1900;   // followed by the shadows on it, and then the objects
    floor->Set("_Grain", DrawGrain());
    const Ref<Material> moving = Look("Mesh/Foliage", true);   // trees and tufts only move in the wind
    AddPlants(Owner(), ground, look, moving);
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
    const float width = Metres(ground.Size().x), height = Metres(ground.Size().y),
                margin = GroundLook::margin;
    VertexBuilder sand, things;
    for (float z = -margin; z < height + margin; z += pieceSize)
        for (float x = -margin; x < width + margin; x += pieceSize) {
            AddGround(sand, look, x, z, x + pieceSize, z + pieceSize);
            // The water takes its shape from the sand, so this has to come before add() clears it.
            VertexBuilder water = WaterAbove(sand);
            for (int row = int(z); row < int(z + pieceSize); ++row)
                for (int column = int(x); column < int(x + pieceSize); ++column) {
                    if (column < 0 || row < 0 || column >= ground.Columns() || row >= ground.Rows()) continue;
                    AddPile(things, ground, column, row);
                    AddRock(things, ground, look, column, row);
                }
            // The lower edges belong to a piece and the upper ones to the next, so a shop on a
            // border is built once.
            for (const WalkMap::Marker& marker : ground.Markers())
                if (const float right = Metres(marker.place.x) - x, up = Metres(marker.place.y) - z;
                    marker.letter == 'S' && right >= 0 && right < pieceSize && up >= 0 && up < pieceSize)
                    AddShop(things, ground, marker);
            add(sand, floor, picture);
            add(things, moving, {});
            if (MeshRenderer* const piece = add(water, surface, {}))
                if (WaterManager* const manager = WaterManager::Instance()) manager->AddSurface(*piece);
        }
}
