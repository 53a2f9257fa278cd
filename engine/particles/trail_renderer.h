#pragma once
#include "engine/render/renderer.h"

// Leaves a band behind its moving object, which fades after `time` seconds: the trail of a blade.
//
//     Node Tip position=0,1.2,0
//         + TrailRenderer time=0.25 width=0.5 color=#ffe9b0
class TrailRenderer : public Component {
public:
    HAS_FIELDS;
    float time = 0.3f, width = 0.3f;
    // The object leaves a trail only while it turns faster, in degrees per second: a blow turns a blade, a
    // step hardly.
    float minTurn = 0;
    Color color;
    void Clear() { points_.clear(); }
    void WhenStarted() override;
    void WhenDisabled() override { Clear(); }
    void EveryFrameLate() override;

private:
    struct Point {
        Vector3 place, side;
        float age;
    };

    std::vector<Point> points_;
    Vector3 direction_;   // in the last frame
    Weak<MeshRenderer> renderer_;
};
