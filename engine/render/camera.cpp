/*
 * Converts between the world, the screen and the local space of rectangles, and keeps lists of the
 * enabled cameras and lights. ToScreen() is the base: WorldToScreen() applies it, ScreenToRay()
 * its inverse, and ScreenToWorld() follows that ray to a depth. The tests for rectangles intersect
 * the same ray with the rectangle's plane. Components enter the lists when they are enabled and
 * leave them when they are disabled.
 */
#include "engine/render/camera.h"
#include "base/fields.h"
#include "engine/rect_object.h"
#include "engine/render/renderer.h"

FIELDS(Camera, FIELD(orthographic), FIELD(orthographicSize), FIELD(fieldOfView), FIELD(nearPlane),
       FIELD(farPlane), FIELD(cullingMask), FIELD(clearColor), FIELD(clearDepth), FIELD(background),
       FIELD(depth))
FIELDS(Light, FIELD(kind), FIELD(range), FIELD(color), FIELD(intensity), FIELD(cullingMask))

namespace {
std::vector<Camera*> cameras;
std::vector<Light*> lights;
}   // namespace

Camera* Camera::Main() {
    Camera* main = nullptr;
    for (Camera* const camera : All()) {
        if (camera->orthographic) continue;
        if (!camera->target) return camera;
        // Remembers the first perspective camera with a target, in case no camera without one
        // follows.
        if (!main) main = camera;
    }
    return main;
}

const std::vector<Camera*>& Camera::All() { return cameras; }
void Camera::WhenEnabled() { cameras.push_back(this); }
void Camera::WhenDisabled() { std::erase(cameras, this); }
const std::vector<Light*>& Light::All() { return lights; }
void Light::WhenEnabled() { lights.push_back(this); }
void Light::WhenDisabled() { std::erase(lights, this); }

Vector2 Camera::TargetSize() const {
    if (target) return {float(target->Width()), float(target->Height())};
    return Renderer::ScreenSize();
}

Matrix4 Camera::ToScreen() const {
    const Vector2 size = TargetSize();
    const float aspect = size.x / size.y, high = orthographicSize, wide = high * aspect;
    // Leaves out the object's scale, which would otherwise stretch the view.
    const Matrix4 view =
        Matrix4::TRS(Owner().WorldPosition(), Owner().ToWorld().Rotation(), {1, 1, 1}).Inverse();
    return (orthographic ? Matrix4::Orthographic(-wide, wide, -high, high, nearPlane, farPlane)
                         : Matrix4::Perspective(fieldOfView, aspect, nearPlane, farPlane)) *
           view;
}

Vector3 Camera::WorldToScreen(const Vector3& point) const {
    const Vector2 size = TargetSize();
    const Vector3 p = ToScreen().Point(point);
    const Vector3 forward = Owner().ToWorld().Rotation() * Vector3(0, 0, 1);
    // Maps -1..1 to pixels: on a screen 1280 wide, 0.5 becomes 1.5 / 2 * 1280 = 960. The depth is
    // measured along the camera's axis, as ScreenToWorld() expects it.
    return {(p.x + 1) / 2 * size.x, (p.y + 1) / 2 * size.y, Dot(point - Owner().WorldPosition(), forward)};
}

Camera::Ray Camera::ScreenToRay(const Vector2& point) const {
    const Vector2 size = TargetSize();
    const Matrix4 fromScreen = ToScreen().Inverse();
    const float x = point.x / size.x * 2 - 1, y = point.y / size.y * 2 - 1;
    // The near plane is at -1 and the far plane at 1, so the ray starts on the near plane, not at
    // the camera.
    const Vector3 near = fromScreen.Point({x, y, -1});
    return {near, (fromScreen.Point({x, y, 1}) - near).Normalized()};
}

Vector3 Camera::ScreenToWorld(const Vector3& point) const {
    const Ray ray = ScreenToRay(point.XY());
    const Vector3 forward = Owner().ToWorld().Rotation() * Vector3(0, 0, 1);
    const float start = Dot(ray.origin - Owner().WorldPosition(), forward);
    // Turns depth into a length along the ray. For z = 10, a start at 0.3 and a ray 60 degrees off
    // the axis, that is 9.7 / 0.5 = 19.4.
    return ray.origin + ray.direction * ((point.z - start) / Dot(ray.direction, forward));
}

std::optional<Vector3> Camera::Ray::IntersectPlane(const Vector3& planePoint,
                                                   const Vector3& planeNormal) const {
    const float towards = Dot(direction, planeNormal);
    // The ray is parallel to the plane; dividing would give a huge or infinite distance.
    if (std::abs(towards) < 1e-6f) return std::nullopt;
    const float distance = Dot(planePoint - origin, planeNormal) / towards;
    return distance < 0 ? std::nullopt : std::optional(origin + direction * distance);
}

std::optional<Vector2> ScreenPointToLocal(const RectObject& rect, const Vector2& screenPoint,
                                          const Camera* camera) {
    const Matrix4& world = rect.ToWorld();
    // Without a camera, world units are pixels, and the ray runs straight along z from far in
    // front.
    const Camera::Ray ray = camera ? camera->ScreenToRay(screenPoint)
                                   : Camera::Ray{{screenPoint.x, screenPoint.y, -1e4f}, {0, 0, 1}};
    const auto point = ray.IntersectPlane(world.Translation(), world.Rotation() * Vector3(0, 0, 1));
    const Matrix4 toLocal = world.Inverse();
    const bool hasSize = toLocal(3, 3) != 0;   // its scale isn't 0
    return point && hasSize ? std::optional(toLocal.Point(*point).XY()) : std::nullopt;
}

bool ScreenPointInRect(const RectObject& rect, const Vector2& screenPoint, const Camera* camera) {
    const auto local = ScreenPointToLocal(rect, screenPoint, camera);
    // The local point is relative to the pivot, and so is Area(). A ray that misses the plane
    // counts as outside.
    return local && rect.Area().Contains(*local);
}
