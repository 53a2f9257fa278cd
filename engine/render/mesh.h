#pragma once
#include "base/object.h"
#include "base/vector.h"
#include <vector>

struct Color32 {
    std::uint8_t r = 255, g = 255, b = 255, a = 255;
    constexpr Color32() = default;

    constexpr Color32(std::uint8_t r, std::uint8_t g, std::uint8_t b, std::uint8_t a = 255)
        : r(r), g(g), b(b), a(a) {}

    Color32(const Color& c);
    constexpr explicit operator Color() const { return {r / 255.f, g / 255.f, b / 255.f, a / 255.f}; }
    constexpr bool operator==(const Color32&) const = default;
};

struct Vertex {
    Vector3 position;
    Color32 color;
    Vector2 uv0, uv1;
    Vector3 normal{0, 0, -1};
    Vector4 tangent{1, 0, 0, -1};
    bool operator==(const Vertex&) const = default;
};

// Triangles that a device draws. Call Changed() after changing the vectors.
class Mesh : public Object {
public:
    std::string name;
    std::vector<Vertex> vertices;
    std::vector<std::uint32_t> indices;   // three per triangle
    // Where each part ends in `indices`; each has its own material. Empty: one part.
    std::vector<std::uint32_t> partEnds;

    void Changed() { ++changeCount_; }
    std::uint32_t ChangeCount() const { return changeCount_; }
    // First index and count of what the material with that number draws. Without parts, every material draws
    // everything.
    std::pair<std::uint32_t, std::uint32_t> Part(std::size_t material) const;
    void Clear();
    void CopyFrom(const Mesh& other);
    Vector3 Min() const;   // corners of its bounding box
    Vector3 Max() const;
    // Whether any of the bounding box is visible through this matrix, which leads to -1..1.
    bool IsSeen(const Matrix4& toScreen) const;

private:
    std::uint32_t changeCount_ = 1;
    mutable std::uint32_t measuredChangeCount_ = 0;   // changeCount_ when the box was measured
    mutable Vector3 min_, max_;
};

// Collects vertices and triangles for a mesh. Clearing and refilling it allocates nothing.
class VertexBuilder {
public:
    std::vector<Vertex> vertices;
    std::vector<std::uint32_t> indices;

    std::size_t Count() const { return vertices.size(); }
    void Clear();
    void AddVertex(const Vector3& position, const Color32& color, const Vector2& uv);

    void AddTriangle(std::uint32_t a, std::uint32_t b, std::uint32_t c) {
        indices.insert(indices.end(), {a, b, c});
    }

    // A rectangle between two corners. Its vertices: lower left, upper left, upper right, lower right.
    void AddQuad(const Vector2& min, const Vector2& max, const Color32& color, const Vector2& uvMin,
                 const Vector2& uvMax);
    void AddQuad(const Vertex (&corners)[4]);   // in the same order
    void CopyTo(Mesh& mesh) const;
    void CopyFrom(const Mesh& mesh);
};
