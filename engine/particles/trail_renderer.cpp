/*
 * Records where the object was in recent frames and draws a band through these points, narrower
 * and fainter towards the old end. Each frame ages the points, drops the expired ones, may add one
 * at the object's place, and rebuilds the mesh. Points are kept in world space, but the mesh
 * belongs to a child of the object, so they are converted back every frame.
 */
#include "engine/particles/trail_renderer.h"
#include "base/fields.h"
#include "engine/engine.h"

FIELDS(TrailRenderer, FIELD(time), FIELD(width), FIELD(minTurn), FIELD(color))

// The band stays in the world, and doesn't move with the object.
void TrailRenderer::WhenStarted() {
    SceneObject& band = SceneObject::Create("Trail", &Owner());
    band.SetLayer(Owner().Layer());
    MeshRenderer& renderer = band.Add<MeshRenderer>();
    renderer.mesh = make<Mesh>();
    static const Ref<Material> bandMaterial = [] {
        auto material = make<Material>("Mesh/Unlit");
        material->blend = Blend::Add;
        material->depthTest = true;
        return material;
    }();
    renderer.materials = {bandMaterial};
    renderer_ = &renderer;
}

void TrailRenderer::EveryFrameLate() {
    if (!renderer_) return;
    for (Point& point : points_) point.age += Engine::Get().DeltaTime();
    std::erase_if(points_, [&](const Point& point) { return point.age > time; });
    const Matrix4& toWorld = Owner().ToWorld();
    const Vector3 place = toWorld.Translation();
    // An object that suddenly is elsewhere leaves no band in between.
    constexpr float maxStepMeters = 2;
    if (!points_.empty() && Distance(points_.back().place, place) > maxStepMeters) points_.clear();
    const Vector3 up = toWorld.Direction({0, 1, 0}), direction = up.Normalized();
    // Both are unit vectors, so their distance is nearly the angle in radians: 0.1 gives about 5.7
    // degrees.
    const float turn =
        ToDegrees(Distance(std::exchange(direction_, direction), direction));   // for small angles
    const bool isFast = turn >= minTurn * Engine::Get().DeltaTime();
    // A slow turn adds no point, but existing ones still fade. The minimum distance keeps an
    // object that turns on the spot from piling up points.
    if (isFast && (points_.empty() || Distance(points_.back().place, place) > 0.02f))
        points_.push_back({place, up * (width / 2), 0});

    static VertexBuilder band;
    band.Clear();
    const Matrix4 toLocal = toWorld.Inverse();
    for (const Point& point : points_) {
        const float left = 1 - point.age / time;
        const Color faded{color.r, color.g, color.b, color.a * left};
        const auto vertexIndex = std::uint32_t(band.Count());
        band.AddVertex(toLocal.Point(point.place - point.side * left), faded, {});
        band.AddVertex(toLocal.Point(point.place + point.side * left), faded, {});
        // Each point adds two vertices, and two triangles join them to the previous pair. The
        // first point has no such pair.
        if (vertexIndex < 2) continue;
        band.AddTriangle(vertexIndex - 2, vertexIndex - 1, vertexIndex + 1);
        band.AddTriangle(vertexIndex - 2, vertexIndex + 1, vertexIndex);
    }
    // Skipped only if the mesh is empty too: once the last points expire, an empty band must still
    // replace the old one.
    if (band.indices.empty() && renderer_->mesh->indices.empty()) return;
    band.CopyTo(*renderer_->mesh);
}
