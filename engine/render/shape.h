#pragma once
#include "engine/render/renderer.h"

// A simple body, lit and in one colour, so that things can be put together in templates:
//
//     Node Tower
//         Node Wall
//             + Shape kind=Cylinder size=2,3,2 color=#8B8D8A
//         Node Roof position=0,3,0
//             + Shape kind=Cone size=2.6,1.2,2.6 color=#E8A13A
//
// It stands on its object, or `at` a place of it and turned, as wide and high as its size. Several on one
// object are one mesh, which equal objects share.
class SolidShape : public Component {
public:
    HAS_FIELDS;
    enum class Kind : std::int32_t { Box, Sphere, Cylinder, Cone, Dome };
    Kind kind = Kind::Box;
    Vector3 size{1, 1, 1};
    Color color{1, 1, 1, 1};
    Vector3 at, turn;
    bool side = false;   // it shows whose side the thing is on:
    static constexpr Color sides[] = {{222 / 255.f, 70 / 255.f, 52 / 255.f, 1},
                                      {48 / 255.f, 136 / 255.f, 224 / 255.f, 1}};
    void Paint(const Color& other);

    void Make();   // its renderer, if that isn't there yet
    void Append(VertexBuilder& out) const;
    void WhenStarted() override { Make(); }

    static void Build(VertexBuilder& out, Kind kind, const Vector3& size, const Color& color);

private:
    void Draw(MeshRenderer& renderer, const std::vector<SolidShape*>& all) const;
    bool made_ = false;
};
