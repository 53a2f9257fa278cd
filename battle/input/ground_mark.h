#pragma once
#include "engine/render/renderer.h"

// A flat figure that lies on the ground of a battle and follows its hills: how far a skill goes, what it
// hits. Lengths are metres.
class GroundMark {
public:
    enum class Shape {
        None,
        Ring,     // length: its radius
        Circle,   // length: its radius
        Sector,   // length, and width: its angle in degrees
        Bar,      // length and width, from its place on
        Arrow,    // length and width, from its place on
        Cross,    // length: of its arms
        Wall      // length: to each side
    };

    explicit GroundMark(Shape shape) : shape_(shape) {}
    ~GroundMark();
    GroundMark(const GroundMark&) = delete;
    GroundMark& operator=(const GroundMark&) = delete;

    void SetShow(bool show);
    void SetColor(const Color& color);   // its alpha is that of the edge
    void Lay(const Vector3& at, const Vector3& direction, float length, float width = 0);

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
    Weak<MeshRenderer> renderer_;   // made when it is first shown
    VertexBuilder built_;
};
