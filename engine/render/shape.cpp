#include "engine/render/shape.h"
#include <map>
#include <numbers>

std::span<const EnumText> EnumTexts(SolidShape::Kind) {
    static constexpr EnumText texts[] = {
        {"Box", 0}, {"Sphere", 1}, {"Cylinder", 2}, {"Cone", 3}, {"Dome", 4}};
    return texts;
}
FIELDS(SolidShape, FIELD(kind), FIELD(size), FIELD(color), FIELD(at), FIELD(turn), FIELD(side))

namespace {
constexpr int sideCount = 14;

void Add(VertexBuilder& out, const Vector3& place, const Vector3& normal, const Color& color) {
    out.AddVertex(place, color, {});
    out.vertices.back().normal = normal;
}

// Rings from bottom to top: their radius, height, and the direction of their normals.
struct Ring {
    float radius, height, out, up;
};

void Lathe(VertexBuilder& out, std::span<const Ring> rings, const Vector3& size, const Color& color) {
    const auto first = std::uint32_t(out.Count());
    for (const Ring& ring : rings)
        for (int side = 0; side <= sideCount; ++side) {
            const float angle = float(side) * 2 * std::numbers::pi_v<float> / sideCount;
            const float x = std::cos(angle), z = std::sin(angle);
            const Vector3 normal{x * ring.out / size.x, ring.up / size.y, z * ring.out / size.z};
            Add(out, {x * ring.radius * size.x / 2, ring.height * size.y, z * ring.radius * size.z / 2},
                normal.Normalized(), color);
        }
    for (std::uint32_t ring = 0; ring + 1 < rings.size(); ++ring)
        for (std::uint32_t side = 0; side < sideCount; ++side) {
            const std::uint32_t a = first + ring * (sideCount + 1) + side, b = a + sideCount + 1;
            out.AddTriangle(a, b, b + 1);
            out.AddTriangle(a, b + 1, a + 1);
        }
}

void AddBox(VertexBuilder& out, const Vector3& size, const Color& color) {
    const Vector3 half{size.x / 2, size.y / 2, size.z / 2}, middle{0, half.y, 0};
    for (const Vector3& normal :
         {Vector3{1, 0, 0}, {-1, 0, 0}, {0, 1, 0}, {0, -1, 0}, {0, 0, 1}, {0, 0, -1}}) {
        const Vector3 side = normal.y != 0 ? Vector3{1, 0, 0} : Vector3{0, 1, 0}, other = Cross(normal, side);
        const auto first = std::uint32_t(out.Count());
        for (const auto& [u, v] : {std::pair{-1.f, -1.f}, {-1.f, 1.f}, {1.f, 1.f}, {1.f, -1.f}}) {
            const Vector3 corner = normal + side * u + other * v;
            Add(out, middle + Vector3{corner.x * half.x, corner.y * half.y, corner.z * half.z}, normal,
                color);
        }
        out.AddTriangle(first, first + 2, first + 1);
        out.AddTriangle(first, first + 3, first + 2);
    }
}
}   // namespace

void SolidShape::Build(VertexBuilder& out, Kind kind, const Vector3& size, const Color& color) {
    constexpr Ring cylinder[] = {{0, 0, 0, -1}, {1, 0, 0, -1}, {1, 0, 1, 0},
                                 {1, 1, 1, 0},  {1, 1, 0, 1},  {0, 1, 0, 1}},
                   cone[] = {{0, 0, 0, -1}, {1, 0, 0, -1}, {1, 0, 1, 0.5f}, {0.02f, 1, 1, 0.5f}};
    switch (kind) {
    case Kind::Box: return AddBox(out, size, color);
    case Kind::Cylinder: return Lathe(out, cylinder, size, color);
    case Kind::Cone: return Lathe(out, cone, size, color);
    case Kind::Sphere:
    case Kind::Dome: {
        std::vector<Ring> rings;
        constexpr int steps = 8;
        for (int step = kind == Kind::Dome ? steps / 2 : 0; step <= steps; ++step) {
            const float angle = (float(step) / steps - 0.5f) * std::numbers::pi_v<float>;
            const float wide = std::cos(angle), up = std::sin(angle);
            rings.push_back({wide, kind == Kind::Dome ? up : (up + 1) / 2, wide, up});
        }
        return Lathe(out, rings, size, color);
    }
    }
}

void SolidShape::Append(VertexBuilder& out) const {
    const std::size_t first = out.Count();
    Build(out, kind, size, color);
    if (at == Vector3() && turn == Vector3()) return;
    const Quaternion turned = Quaternion::Euler(turn);
    for (std::size_t i = first; i < out.Count(); ++i) {
        Vertex& vertex = out.vertices[i];
        vertex.position = at + turned * vertex.position;
        vertex.normal = turned * vertex.normal;
    }
}

void SolidShape::Paint(const Color& other) {
    if (other == std::exchange(color, other)) return;
    const std::vector<SolidShape*> all = Owner().GetAll<SolidShape>();
    if (MeshRenderer* const renderer = Owner().Get<MeshRenderer>(); renderer && all.front()->made_)
        Draw(*renderer, all);
}

void SolidShape::Make() {
    const std::vector<SolidShape*> all = Owner().GetAll<SolidShape>();
    if (all.front() != this || std::exchange(made_, true)) return;   // the first shape draws them all
    MeshRenderer& renderer = Owner().Add<MeshRenderer>();
    Draw(renderer, all);
    static Weak<Material> sharedMaterial;
    Ref<Material> material = sharedMaterial ? sharedMaterial.get() : nullptr;
    if (!material) {
        material = make<Material>("Mesh/Lit");
        material->blend = Blend::None;
        material->depthTest = material->depthWrite = true;
        material->queue = 2000;
        sharedMaterial = material.get();
    }
    renderer.materials = {material};
}

void SolidShape::Draw(MeshRenderer& renderer, const std::vector<SolidShape*>& all) const {
    static std::map<std::vector<float>, Weak<Mesh>> meshes;
    std::vector<float> key;
    for (const SolidShape* const shape : all)
        for (const float number :
             {float(shape->kind), shape->size.x, shape->size.y, shape->size.z, shape->at.x, shape->at.y,
              shape->at.z, shape->turn.x, shape->turn.y, shape->turn.z, shape->color.r, shape->color.g,
              shape->color.b, shape->color.a})
            key.push_back(number);
    Weak<Mesh>& sharedMesh = meshes[key];
    if (sharedMesh) {
        renderer.mesh = sharedMesh.get();
        return;
    }
    VertexBuilder built;
    for (const SolidShape* const shape : all) shape->Append(built);
    renderer.mesh = make<Mesh>();
    built.CopyTo(*renderer.mesh);
    sharedMesh = renderer.mesh.get();
}
