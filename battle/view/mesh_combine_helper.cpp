/*
 * Gathers the shadows of a frame into one mesh, so that they share a single material and texture.
 * Actors call ShowShadow during the frame; EveryFrameLate then copies the quads to the mesh and
 * empties the builder for the next frame.
 */
#include "battle/view/mesh_combine_helper.h"
#include "core/settings/setting_mgr.h"

// A spot that is darkest in the center.
static Ref<Texture> SpotTexture() {
    constexpr int size = 32;
    auto texture = make<Texture>(size, size, Texture::Format::Alpha);
    for (int y = 0; y < size; ++y)
        for (int x = 0; x < size; ++x) {
            const float distance =
                Vector2((float(x) + 0.5f) * 2 / size - 1, (float(y) + 0.5f) * 2 / size - 1).Length();
            const float darkness = std::clamp(1 - distance, 0.f, 1.f);
            // The factor widens the dark core: halfway to the edge, 0.5 becomes 0.9 and is stored
            // as 229, and nearer the center it is capped at 255.
            texture->Pixels()[y * size + x] = std::uint8_t(std::min(darkness * 1.8f, 1.f) * 255);
        }
    return texture;
}

void MeshCombineHelper::WhenStarted() {
    instance_ = this;
    MeshRenderer& renderer = Owner().Add<MeshRenderer>();
    renderer.mesh = make<Mesh>();
    renderer.texture = SpotTexture();
    auto material = make<Material>("Mesh/Unlit");
    // Drawn after the ground, which may rise above the shadows, and before everything on it.
    material->queue = 1950;
    renderer.materials = {material};
    renderer_ = &renderer;
}

void MeshCombineHelper::ShowShadow(const Vector3& position, float radius) {
    if (SettingMgr::Instance().CurrentSetting().RealShadow.Value() || radius <= 0) return;
    static constexpr Color32 shade{14, 16, 28, 120};
    // Vertices are relative to this object. The small lift keeps the quad from lying exactly in
    // the ground.
    const Vector3 at = position - Owner().WorldPosition() + Vector3{0, 0.05f, 0};
    const auto first = std::uint32_t(vertices_.Count());
    vertices_.AddVertex(at + Vector3{-radius, 0, -radius}, shade, {0, 0});
    vertices_.AddVertex(at + Vector3{-radius, 0, radius}, shade, {0, 1});
    vertices_.AddVertex(at + Vector3{radius, 0, radius}, shade, {1, 1});
    vertices_.AddVertex(at + Vector3{radius, 0, -radius}, shade, {1, 0});
    // Indices continue from earlier shadows: the second one starts at 4 and uses 4, 5, 6 and 4, 6,
    // 7.
    vertices_.AddTriangle(first, first + 1, first + 2);
    vertices_.AddTriangle(first, first + 2, first + 3);
}

void MeshCombineHelper::EveryFrameLate() {
    if (!renderer_) return;
    Mesh& mesh = *renderer_->mesh;
    // Skips only if the mesh is empty too: after the last shadow has gone, one more copy must
    // erase the old ones.
    if (vertices_.indices.empty() && mesh.indices.empty()) return;
    vertices_.CopyTo(mesh);
    vertices_.Clear();
}
