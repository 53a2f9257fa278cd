/*
 * Gives graphics outlines other than their plain rectangle. The polygon and round corner tools
 * create a Shape, which clears the mesh, and add the points of the outline in order; Shape joins
 * them to triangles and takes the texture coordinates from each position, so the picture is cut
 * rather than distorted. UIOverturnMesh keeps the rectangle and swaps the lower and upper texture
 * coordinates.
 */
#include "core/ui/graphics/ui_shape_meshes.h"

namespace GameUI {
FIELDS(UIPolygonMesh, FIELD_AS("points", vertices_))
FIELDS(UIRegularPolygonMesh, FIELD_AS("segments", polygonSegment_), FIELD_AS("radius", radius_),
       FIELD_AS("startAngle", startAngle_), FIELD_AS("pivot", pivot_))
FIELDS(UIRoundCornerMesh, FIELD_AS("segments", roundSegment_), FIELD_AS("radius", roundRadius_))

namespace {
// Adds points relative to the center of a rectangle, each with the matching point of the texture.
class Shape {
public:
    Shape(VertexBuilder& to, const Vector4& bounds, const Vector4& uv, const Color& color)
        : size{bounds.z - bounds.x, bounds.w - bounds.y},
          to_(to),
          middle_{(bounds.x + bounds.z) / 2, (bounds.y + bounds.w) / 2},
          uv_(uv),
          color_(color) {
        to.Clear();
    }

    const Vector2 size;

    void Add(const Vector2& point) {
        // Turns the distance from the center into a fraction of the rectangle: x = -50 in a width
        // of 200 gives -0.25 + 0.5 = 0.25, a quarter of the way through the texture's part.
        const Vector2 part{point.x / size.x + 0.5f, point.y / size.y + 0.5f};
        to_.AddVertex(middle_ + point, color_,
                      {uv_.x + (uv_.z - uv_.x) * part.x, uv_.y + (uv_.w - uv_.y) * part.y});
        // Builds a fan around the first point: five points give (0, 1, 2), (0, 2, 3) and (0, 3,
        // 4). This needs a convex outline, and a mesh that was empty at the start, since vertex 0
        // must be the shape's own.
        if (const auto last = std::uint32_t(to_.Count()) - 1; last >= 2) to_.AddTriangle(0, last - 1, last);
    }

private:
    VertexBuilder& to_;
    const Vector2 middle_;
    const Vector4 uv_;
    const Color32 color_;
};
}   // namespace

void UIPolygonMesh::Draw(VertexBuilder& toFill, const Vector4& vertBound, const Vector4& outerUv,
                         const Color& color) {
    Shape shape(toFill, vertBound, outerUv, color);
    // The mesh is already cleared here, so too few points leave the graphic empty.
    if (vertices_.size() < 3) return;
    for (const Vector2& point : vertices_) shape.Add({point.x * shape.size.x, point.y * shape.size.y});
}

void UIRegularPolygonMesh::Draw(VertexBuilder& toFill, const Vector4& vertBound, const Vector4& outerUv,
                                const Color& color) {
    Shape shape(toFill, vertBound, outerUv, color);
    const float side = std::min(shape.size.x, shape.size.y);
    // With 4 segments and a start angle of 0 the corners are at 0, 90, 180 and 270 degrees. In a
    // rectangle of 200 by 100, a radius of 0.5 puts them 50 from the pivot.
    for (int i = 0; i < polygonSegment_; ++i)
        shape.Add(pivot_ * side +
                  RotateDegree({side * radius_, 0}, startAngle_ + 360 * float(i) / float(polygonSegment_)));
}

void UIRoundCornerMesh::Draw(VertexBuilder& toFill, const Vector4& vertBound, const Vector4& outerUv,
                             const Color& color) {
    Shape shape(toFill, vertBound, outerUv, color);
    const Vector2 half = shape.size / 2;
    // At most half the shorter side, or the arcs would overlap: 30 becomes 10 in a rectangle of
    // 100 by 20. The inner maximum keeps the upper limit from falling below the lower one, which
    // std::clamp requires.
    const float radius = std::clamp(roundRadius_, 0.f, std::max(std::min(half.x, half.y), 0.f));
    // At least 1, as the angle is divided by it. Each corner gets one point more than it has
    // segments, so 3 segments make 16 points in all.
    const int segments = std::max(roundSegment_, 1);
    // Clockwise, starting at the lower left corner.
    for (const auto& [x, y, from] : {std::tuple{-1, -1, 270}, {-1, 1, 180}, {1, 1, 90}, {1, -1, 0}})
        for (int i = 0; i <= segments; ++i)
            shape.Add(Vector2{float(x) * (half.x - radius), float(y) * (half.y - radius)} +
                      RotateDegree({radius, 0}, float(from) - 90 * float(i) / float(segments)));
}

void UIOverturnMesh::Draw(VertexBuilder& toFill, const Vector4& vertBound, const Vector4& outerUv,
                          const Color& color) {
    toFill.Clear();
    toFill.AddQuad({vertBound.x, vertBound.y}, {vertBound.z, vertBound.w}, color, {outerUv.x, outerUv.w},
                   {outerUv.z, outerUv.y});
}
}   // namespace GameUI
