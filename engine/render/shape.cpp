#include "engine/render/shape.h"
#include <map>
#include <numbers>

std::span<const EnumText> EnumTexts(SolidShape::Kind) {
    static constexpr EnumText texts[] = {{"Box", 0}, {"Sphere", 1}, {"Cylinder", 2}, {"Cone", 3}, {"Dome", 4}};
    return texts;
}
FIELDS(SolidShape, FIELD(kind), FIELD(size), FIELD(color))

namespace {
constexpr int sides = 14;

void Add(VertexBuilder& out, const Vector3& place, const Vector3& normal, const Color& color) {
    out.AddVertex(place, color, {});
    out.vertices.back().normal = normal;
}
// Rings from below to above: how far out, how high, and where their normals look.
struct Ring {
    float radius, height, out, up;
};
void Lathe(VertexBuilder& out, std::span<const Ring> rings, const Vector3& size, const Color& color) {
    const auto first = std::uint32_t(out.Count());
    for (const Ring& ring : rings)
        for (int side = 0; side <= sides; ++side) {
            const float angle = float(side) * 2 * std::numbers::pi_v<float> / sides;
            const float x = std::cos(angle), z = std::sin(angle);
            const Vector3 normal{x * ring.out / size.x, ring.up / size.y, z * ring.out / size.z};
            Add(out, {x * ring.radius * size.x / 2, ring.height * size.y, z * ring.radius * size.z / 2},
                normal.Normalized(), color);
        }
    for (std::uint32_t ring = 0; ring + 1 < rings.size(); ++ring)
        for (std::uint32_t side = 0; side < sides; ++side) {
            const std::uint32_t a = first + ring * (sides + 1) + side, b = a + sides + 1;
            out.AddTriangle(a, b, b + 1);
            out.AddTriangle(a, b + 1, a + 1);
        }
}
void AddBox(VertexBuilder& out, const Vector3& size, const Color& color) {
    const Vector3 half{size.x / 2, size.y / 2, size.z / 2}, middle{0, half.y, 0};
    for (const Vector3& out1 : {Vector3{1, 0, 0}, {-1, 0, 0}, {0, 1, 0}, {0, -1, 0}, {0, 0, 1}, {0, 0, -1}}) {
        const Vector3 side = out1.y != 0 ? Vector3{1, 0, 0} : Vector3{0, 1, 0}, other = Cross(out1, side);
        const auto first = std::uint32_t(out.Count());
        for (const auto& [u, v] : {std::pair{-1.f, -1.f}, {-1.f, 1.f}, {1.f, 1.f}, {1.f, -1.f}}) {
            const Vector3 corner = out1 + side * u + other * v;
            Add(out, middle + Vector3{corner.x * half.x, corner.y * half.y, corner.z * half.z}, out1, color);
        }
        out.AddTriangle(first, first + 1, first + 2);
        out.AddTriangle(first, first + 2, first + 3);
    }
}
}   // namespace

void SolidShape::Build(VertexBuilder& out, Kind kind, const Vector3& size, const Color& color) {
    constexpr Ring cylinder[] = {{0, 0, 0, -1}, {1, 0, 0, -1}, {1, 0, 1, 0}, {1, 1, 1, 0}, {1, 1, 0, 1}, {0, 1, 0, 1}},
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

void SolidShape::WhenStarted() {
    static struct {
        std::map<std::array<float, 8>, Weak<Mesh>> meshes;
        Weak<Material> material;
    } known;
    Weak<Mesh>& held =
        known.meshes[{float(kind), size.x, size.y, size.z, color.r, color.g, color.b, color.a}];
    MeshRenderer& renderer = Owner().Add<MeshRenderer>();
    if (held)
        renderer.mesh = held.get();
    else {
        VertexBuilder built;
        Build(built, kind, size, color);
        renderer.mesh = make<Mesh>();
        built.CopyTo(*renderer.mesh);
        held = renderer.mesh.get();
    }
    Ref<Material> material = known.material ? known.material.get() : nullptr;
    if (!material) {
        material = make<Material>("Mesh/Lit");
        material->blend = Blend::None;
        material->depthTest = material->depthWrite = true;
        material->queue = 2000;
        known.material = material.get();
    }
    renderer.materials = {material};
}
