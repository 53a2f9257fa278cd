#pragma once
#include "engine/render/renderer.h"

// A flat shape on the ground of a battle that follows its slopes: the range of a skill, or the area that it
// hits. Lengths are in meters.
class GroundMark {
public:
    enum class Shape {
        None,
        Ring,     // length: radius
        Circle,   // length: radius
        Sector,   // length: radius; width: angle in degrees
        Bar,      // length and width; starts at its position
        Arrow,    // length and width; starts at its position
        Cross,    // length: of each arm
        Wall      // length: to each side
    };

    explicit GroundMark(Shape shape) : shape_(shape) {}
    ~GroundMark();
    GroundMark(const GroundMark&) = delete;
    GroundMark& operator=(const GroundMark&) = delete;

    void SetShow(bool show);
    void SetColor(const Color& color);   // alpha is that of the edge
    void SetPlace(const Vector3& at, const Vector3& direction, float length, float width = 0);

private:
    struct Place {
        Vector3 at, direction;
        float length = 0, width = 0;
        bool operator==(const Place&) const = default;
    };

    void Build();

    const Shape shape_;
    Color color_;
    Place place_;
    Weak<MeshRenderer> renderer_;   // created when first shown
    VertexBuilder vertices_;
};
