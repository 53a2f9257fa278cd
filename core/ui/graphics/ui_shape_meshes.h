#pragma once
#include "core/ui/graphics/ui_mesh_tool.h"

namespace GameUI {
// Not used yet: layouts have UIRegularPolygonMesh.
// Cuts a convex polygon out of its graphic. The points follow its edge in order: (0, 0) is the center, (0.5,
// 0.5) the upper right corner.
//
//     UIImage Map sprite=…
//         + UIPolygonMesh points="-0.5,0 0,0.5 0.5,0 0,-0.5"
class UIPolygonMesh : public UIMeshTool {
public:
    HAS_FIELDS;
    const std::vector<Vector2>& Vertices() const { return vertices_; }
    void Draw(VertexBuilder& toFill, const Vector4& vertBound, const Vector4& outerUv,
              const Color& color) override;

private:
    std::vector<Vector2> vertices_;
};

// Cuts a regular polygon out of its graphic; with many corners it is a disc.
class UIRegularPolygonMesh : public UIMeshTool {
public:
    HAS_FIELDS;
    int PolygonSegment() const { return polygonSegment_; }   // number of corners
    float Radius() const { return radius_; }   // the radius and the pivot are fractions of the shorter side
    void SetRadius(float radius) { Set(radius_, radius); }
    // The angle of the first corner, counterclockwise from the right.
    float StartAngle() const { return startAngle_; }
    void SetStartAngle(float degrees) { Set(startAngle_, degrees); }
    const Vector2& Pivot() const { return pivot_; }   // from the center
    void SetPivot(const Vector2& pivot) { Set(pivot_, pivot); }
    void Draw(VertexBuilder& toFill, const Vector4& vertBound, const Vector4& outerUv,
              const Color& color) override;

private:
    int polygonSegment_ = 36;
    float radius_ = 0.5f, startAngle_ = 0;
    Vector2 pivot_;
};

// Not used yet. Rounds the corners of its graphic.
class UIRoundCornerMesh : public UIMeshTool {
public:
    HAS_FIELDS;
    int RoundSegment() const { return roundSegment_; }   // number of straight lines per corner
    float RoundRadius() const { return roundRadius_; }
    void Draw(VertexBuilder& toFill, const Vector4& vertBound, const Vector4& outerUv,
              const Color& color) override;

private:
    int roundSegment_ = 3;
    float roundRadius_ = 5;
};

// Not used yet. Shows its graphic upside down.
class UIOverturnMesh : public UIMeshTool {
public:
    void Draw(VertexBuilder& toFill, const Vector4& vertBound, const Vector4& outerUv,
              const Color& color) override;
};
}   // namespace GameUI
