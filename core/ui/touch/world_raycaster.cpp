/*
 * Picks the object under a screen point: the main camera turns the point into a ray, WayTo
 * measures each drawn mesh on a layer of the mask, and the shortest way is kept.
 */
#include "core/ui/touch/world_raycaster.h"
#include "engine/render/renderer.h"
#include <limits>

// The part of the way to the mesh's bounding box; infinity if it misses the box. `from` and `way` are in the
// mesh's own space.
static float WayTo(const Mesh& mesh, const Vector3& from, const Vector3& way) {
    constexpr float noHit = std::numeric_limits<float>::infinity();
    const Vector3 low = mesh.Min(), high = mesh.Max();
    float enter = 0, leave = noHit;
    const auto between = [&](float start, float step, float near, float far) {
        // Along an axis on which the ray doesn't move, the division below would be by zero, so the
        // start itself has to lie between the two sides.
        if (step == 0) return near <= start && start <= far;
        const auto [in, out] = std::minmax((near - start) / step, (far - start) / step);
        enter = std::max(enter, in);
        leave = std::min(leave, out);
        return enter <= leave;
    };
    const bool isHit = between(from.x, way.x, low.x, high.x) && between(from.y, way.y, low.y, high.y) &&
                       between(from.z, way.z, low.z, high.z);
    return isHit ? enter : noHit;
}

SceneObject* WorldRaycaster::Raycast(const Vector2& screenPoint) const {
    const Camera* const camera = enabled ? Camera::Main() : nullptr;
    if (!camera) return nullptr;
    const Camera::Ray ray = camera->ScreenToRay(screenPoint);
    SceneObject* nearest = nullptr;
    float shortest = std::numeric_limits<float>::infinity();
    for (const MeshRenderer* const renderer : MeshRenderer::All()) {
        const int layer = renderer->Owner().Layer();
        if (layer < 0 || !(layerMask >> layer & 1) || !renderer->mesh) continue;
        const Matrix4 toOwn = renderer->Owner().ToWorld().Inverse();
        const Vector3 from = toOwn.Point(ray.origin);
        // Both points go through the same matrix, so the result is a part of the ray's direction
        // and not a length in the mesh's space; objects of different scale can be compared by it.
        const float found = WayTo(*renderer->mesh, from, toOwn.Point(ray.origin + ray.direction) - from);
        // Misses drop out here too, as infinity is never below the shortest way so far.
        if (found >= shortest) continue;
        shortest = found;
        nearest = &renderer->Owner();
    }
    return nearest;
}
