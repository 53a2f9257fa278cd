/*
 * Measures, copies and clears triangle data. What changes a mesh here also raises its change
 * count, and IsSeen() compares that count with its own copy to know when the cached bounding box
 * is stale. A VertexBuilder has no such count: vertices gather there, and CopyTo() hands them over
 * and marks the mesh.
 */
#include "engine/render/mesh.h"
#include <algorithm>
#include <cmath>
#include <limits>

Color32::Color32(const Color& c) {
    // Clamped first, as a value outside 0..1 would wrap around in a byte; 0.3 gives 76.5 and
    // rounds to 77.
    const auto byte = [](float f) { return std::uint8_t(std::lround(std::clamp(f, 0.f, 1.f) * 255)); };
    *this = {byte(c.r), byte(c.g), byte(c.b), byte(c.a)};
}

// With 24 indices and partEnds {6, 18}, material 0 gets {0, 6}, 1 gets {6, 12}, 2 gets {18, 6} and
// 3 gets {24, 0}.
std::pair<std::uint32_t, std::uint32_t> Mesh::Part(std::size_t material) const {
    const auto all = std::uint32_t(indices.size());
    const auto endOf = [&](std::size_t i) { return i < partEnds.size() ? std::min(partEnds[i], all) : all; };
    const std::uint32_t first = material && !partEnds.empty() ? endOf(material - 1) : 0,
                        end = endOf(material);
    // Ends out of order give an empty part; subtracting them would wrap around.
    return {first, end > first ? end - first : 0};
}

void Mesh::Clear() {
    if (vertices.empty() && indices.empty()) return;
    vertices.clear();
    indices.clear();
    partEnds.clear();
    Changed();
}

void Mesh::CopyFrom(const Mesh& other) {
    vertices = other.vertices;
    indices = other.indices;
    partEnds = other.partEnds;
    Changed();
}

Vector3 Mesh::Min() const {
    constexpr float far = std::numeric_limits<float>::max();
    Vector3 min = vertices.empty() ? Vector3() : Vector3(far, far, far);
    for (const Vertex& v : vertices)
        min = {std::min(min.x, v.position.x), std::min(min.y, v.position.y), std::min(min.z, v.position.z)};
    return min;
}

Vector3 Mesh::Max() const {
    constexpr float far = std::numeric_limits<float>::lowest();
    Vector3 max = vertices.empty() ? Vector3() : Vector3(far, far, far);
    for (const Vertex& v : vertices)
        max = {std::max(max.x, v.position.x), std::max(max.y, v.position.y), std::max(max.z, v.position.z)};
    return max;
}

bool Mesh::IsSeen(const Matrix4& toScreen) const {
    // Stores the current count and tests the previous one. That starts at 0 and changeCount_ at 1,
    // so the first call measures.
    if (std::exchange(measuredChangeCount_, changeCount_) != changeCount_) {
        min_ = Min();
        max_ = Max();
    }
    int cornersOutside[6]{};   // by side
    for (int corner = 0; corner < 8; ++corner) {
        const Vector4 p = toScreen * Vector4(corner & 1 ? max_.x : min_.x, corner & 2 ? max_.y : min_.y,
                                             corner & 4 ? max_.z : min_.z, 1);
        // Compared with w, not divided by it, so that a corner behind the eye isn't mirrored into
        // view.
        const bool outside[] = {p.x<-p.w, p.x> p.w, p.y<-p.w, p.y> p.w, p.z<-p.w, p.z> p.w};
        for (int side = 0; side < 6; ++side) cornersOutside[side] += outside[side];
    }
    // Hidden only if all eight corners are beyond the same side. A box near a corner of the view
    // may count as seen though it isn't.
    return std::ranges::find(cornersOutside, 8) == std::end(cornersOutside);
}

void VertexBuilder::Clear() {
    vertices.clear();
    indices.clear();
}

void VertexBuilder::AddVertex(const Vector3& position, const Color32& color, const Vector2& uv) {
    vertices.push_back({position, color, uv});
}

void VertexBuilder::AddQuad(const Vertex (&corners)[4]) {
    const auto first = std::uint32_t(vertices.size());
    vertices.insert(vertices.end(), corners, corners + 4);
    AddTriangle(first, first + 1, first + 2);
    AddTriangle(first + 2, first + 3, first);
}

void VertexBuilder::AddQuad(const Vector2& min, const Vector2& max, const Color32& color,
                            const Vector2& uvMin, const Vector2& uvMax) {
    AddQuad({{min, color, uvMin},
             {Vector2{min.x, max.y}, color, {uvMin.x, uvMax.y}},
             {max, color, uvMax},
             {Vector2{max.x, min.y}, color, {uvMax.x, uvMin.y}}});
}

void VertexBuilder::CopyTo(Mesh& mesh) const {
    mesh.vertices = vertices;
    mesh.indices = indices;
    // The builder knows no parts; old ends would split the new indices.
    mesh.partEnds.clear();
    mesh.Changed();
}

void VertexBuilder::CopyFrom(const Mesh& mesh) {
    vertices = mesh.vertices;
    indices = mesh.indices;
}
