#pragma once
#include "engine/render/renderer.h"

// A simple solid body, lit and in one color, for building things in templates:
//
//     Node Tower
//         Node Wall
//             + Shape kind=Cylinder size=2,3,2 color=#8B8D8A
//         Node Roof position=0,3,0
//             + Shape kind=Cone size=2.6,1.2,2.6 color=#E8A13A
//
// It stands at its object's position, or is moved by `at` and rotated by `turn`. Several shapes on one object
// form one mesh, which equal objects share.
class SolidShape : public Component {
public:
    HAS_FIELDS;
    enum class Kind : std::int32_t { Box, Sphere, Cylinder, Cone, Dome };
    Kind kind = Kind::Box;
    Vector3 size{1, 1, 1};
    Color color{1, 1, 1, 1};
    Vector3 at, turn;
    Vector2 top{1, 1};   // how wide and how deep the top is, compared with the foot
    float belly = 0;     // how much wider the middle is than with straight sides; below 0 for a waist
    float round = 0;     // 0 for sharp edges, 1 for the roundest that fit
    float bend = 0;      // by how many degrees it bends towards +z, from its foot to its top
    float arc = 360;     // how many degrees of a round shape there are, around +z
    float hole = 0;      // how wide the hole from foot to top is, compared with the outside
    bool side = false;   // painted in the color of its object's side:
    static constexpr Color sides[] = {{222 / 255.f, 70 / 255.f, 52 / 255.f, 1},
                                      {48 / 255.f, 136 / 255.f, 224 / 255.f, 1}};
    void Paint(const Color& other);

    void Make();   // creates its renderer, unless it exists
    void Append(VertexBuilder& out) const;
    void WhenStarted() override { Make(); }

private:
    void Build(VertexBuilder& out) const;
    void Deform(Vector3& place, Vector3& normal) const;
    void Draw(MeshRenderer& renderer, const std::vector<SolidShape*>& all) const;
    bool made_ = false;
};
