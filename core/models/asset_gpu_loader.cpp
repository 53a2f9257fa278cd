/*
 * Gathers objects in the current loader and renders them together into a tiny off-screen target,
 * then puts them back and destroys the loader. Objects have to be added before PreLoadObjects,
 * which uses up the instance; later calls do nothing until another loader starts.
 */
#include "core/models/asset_gpu_loader.h"
#include "engine/render/renderer.h"

void AssetGPULoader::WhenStarted() {
    instance_ = this;
    activeCamera_ = Owner().Get<Camera>();
    if (activeCamera_) activeCamera_->SetEnabled(false);   // only Draw() uses it
}

void AssetGPULoader::PreLoadObject(SceneObject* object) {
    if (Instance() && object) Instance()->objects_.push_back(object);
}

void AssetGPULoader::Draw() {
    constexpr int size = 16;   // the picture itself isn't needed
    if (!activeCamera_) return;
    if (!activeCamera_->target) activeCamera_->target = make<RenderTarget>(size, size);
    Renderer::Get().Render(*activeCamera_);
}

void AssetGPULoader::PreLoadObjects() {
    const Ref<AssetGPULoader> loader = Instance();
    if (!loader) return;
    std::vector<std::tuple<Ref<SceneObject>, bool, Vector3>> before;
    for (const Ref<SceneObject>& object : std::exchange(loader->objects_, {})) {
        if (!object) continue;   // destroyed in the meantime
        // Noted before the next two lines change them, so that the state can be put back after the
        // draw.
        before.emplace_back(object, object->Active(), object->WorldPosition());
        object->SetActive(true);
        object->SetWorldPosition({});
    }
    loader->Draw();
    for (const auto& [object, active, place] : before) {
        object->SetWorldPosition(place);
        object->SetActive(active);
    }
    // From here on Instance() returns null, even if the loader's object is still being destroyed.
    instance_ = {};
    loader->Owner().Destroy();
}

void AssetGPULoader::SnapshotObject(const SceneObject& object) {
    Owner().SetWorldPosition(object.WorldPosition() + Vector3{0, 0.5f, 0});
    // From half a unit above, a turn of 90 degrees about x makes the camera look straight down.
    Owner().SetRotation(Quaternion::Euler({90, 0, 0}));
    Draw();
}
