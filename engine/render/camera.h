#pragma once
#include "base/multicast.h"
#include "engine/render/render_device.h"
#include "engine/scene_object.h"

// Sees the scene from its object's position, along its z axis.
class Camera : public Component {
public:
    HAS_FIELDS;
    bool orthographic = false;
    float orthographicSize = 5;   // half the height of what it sees
    float fieldOfView = 60;       // from bottom to top, in degrees
    float nearPlane = 0.3f, farPlane = 1000;
    std::uint32_t cullingMask = 0xFFFFFFFF;   // a bit for each layer it sees
    bool clearColor = true, clearDepth = true;
    Color background{0, 0, 0, 1};
    int depth = 0;   // lower ones draw first
    Ref<RenderTarget> target;
    bool onlyIfShown = false;         // draws only if another camera shows its target
    Ref<Material> replacement;        // if set, draws all meshes instead of their own materials
    std::vector<DrawCall> drawings;   // drawn besides the scene, until somebody changes them
    Multicast<> BeforeDrawing;
    Multicast<> AfterDrawing;   // listeners may draw on top of what this camera sees

    Vector2 TargetSize() const;
    Matrix4 ToScreen() const;   // from the world to -1..1
    // Screen points are in pixels from the lower left corner; z is the distance from the camera.
    Vector3 WorldToScreen(const Vector3& point) const;
    Vector3 ScreenToWorld(const Vector3& point) const;

    struct Ray {
        Vector3 origin, direction;
        std::optional<Vector3> IntersectPlane(const Vector3& planePoint, const Vector3& planeNormal) const;
    };

    Ray ScreenToRay(const Vector2& point) const;

    static const std::vector<Camera*>& All();
    // The first perspective camera, preferably one without a target; null if there is none.
    static Camera* Main();
    void WhenEnabled() override;
    void WhenDisabled() override;
};

// Hides what is far away from perspective cameras: starts at `begin` and is complete at `end`.
struct DistanceFog {
    bool on = false;
    Color color{0.5f, 0.5f, 0.5f, 1};
    float begin = 0, end = 300;

    static DistanceFog& Present() {
        static DistanceFog fog;
        return fog;
    }
};

// Lights the objects on its layers: a directional light everywhere, along its object's z axis; the others in
// all directions, up to their range.
class Light : public Component {
public:
    HAS_FIELDS;
    enum class Kind : std::int32_t { Spot, Directional, Point, Area };
    Kind kind = Kind::Directional;
    float range = 10;
    Color color;
    float intensity = 1;
    std::uint32_t cullingMask = 0xFFFFFFFF;

    static const std::vector<Light*>& All();
    void WhenEnabled() override;
    void WhenDisabled() override;
};

// Whether a screen point is within a rectangle, as seen by its camera; without a camera, the rectangle is
// directly on the screen.
bool ScreenPointInRect(const RectObject& rect, const Vector2& screenPoint, const Camera* camera);
// Nothing if the ray doesn't meet the rectangle's plane.
std::optional<Vector2> ScreenPointToLocal(const RectObject& rect, const Vector2& screenPoint,
                                          const Camera* camera);
