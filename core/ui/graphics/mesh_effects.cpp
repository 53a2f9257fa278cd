/*
 * Rebuilds a graphic's mesh with recoloured, shifted copies ahead of the original: one for a
 * shadow, four for an outline, which then has five times the vertices.
 */
#include "core/ui/graphics/mesh_effects.h"

namespace GameUI {
FIELDS(Shadow, FIELD(color), FIELD(distance))

namespace {
// Adds the copies in the order of `moves`, and the original last, on top.
void AddCopies(VertexBuilder& mesh, const Color& color, std::span<const Vector2> moves) {
    const std::vector<Vertex> vertices = mesh.vertices;
    const std::vector<std::uint32_t> indices = mesh.indices;
    mesh.Clear();
    const auto add = [&](const Vector2& move, bool copy) {
        // Indices count from the start of their own copy: with four vertices each, the second copy
        // begins at 4.
        const auto first = std::uint32_t(mesh.Count());
        for (Vertex v : vertices) {
            v.position = v.position + Vector3(move);
            // The copy fades with its graphic: an alpha of 0.5 on a half-transparent vertex gives
            // about 0.25.
            if (copy) v.color = Color{color.r, color.g, color.b, color.a * float(v.color.a) / 255};
            mesh.vertices.push_back(v);
        }
        for (const std::uint32_t i : indices) mesh.indices.push_back(first + i);
    };
    for (const Vector2& move : moves) add(move, true);
    add({}, false);
}
}   // namespace

void Shadow::ModifyMesh(VertexBuilder& mesh) { AddCopies(mesh, color, {&distance, 1}); }

void Outline::ModifyMesh(VertexBuilder& mesh) {
    const Vector2& d = distance;
    const Vector2 corners[] = {d, {d.x, -d.y}, {-d.x, d.y}, -d};
    AddCopies(mesh, color, corners);
}
}   // namespace GameUI
