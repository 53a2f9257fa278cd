/*
 * Loads scenes as objects below the engine's root and keeps a list of them for lookup by name. The
 * async calls only queue an operation, and OnFrameEnd carries out one per call, in the order of
 * the requests.
 */
#include "engine/scenes.h"
#include "base/log.h"
#include "engine/template.h"

SceneObject* Scenes::Find(const std::string& name) const {
    for (auto scene = loaded_.rbegin(); scene != loaded_.rend(); ++scene)
        if (*scene && (*scene)->Name() == name) return scene->get();
    return nullptr;
}

bool Scenes::Load(const std::string& name) {
    const auto file = Source ? Source(name) : std::nullopt;
    if (!file) {
        EngineError("Missing scene '{0}'", name);
        return false;
    }
    SceneObject& scene = SceneObject::Create(name);
    // Listed before its content is loaded, so Find already returns the scene while the template is
    // being read.
    loaded_.emplace_back(&scene);
    LoadTemplate(file->text, file->path, &scene);
    return true;
}

void Scenes::Unload(const std::string& name) {
    const Ref<SceneObject> scene = Find(name);
    if (!scene) return;
    // Taken off the list first, so hooks that run during Destroy no longer find it.
    std::erase(loaded_, scene);
    scene->Destroy();
}

Ref<SceneOperation> Scenes::LoadAsync(const std::string& name) {
    if (!Source || !Source(name)) return nullptr;
    auto operation = pending_.emplace_back(make<SceneOperation>());
    operation->name = name;
    return operation;
}

Ref<SceneOperation> Scenes::UnloadAsync(const std::string& name) {
    if (!Find(name)) return nullptr;
    auto operation = pending_.emplace_back(make<SceneOperation>());
    operation->name = name;
    operation->loading = false;
    return operation;
}

void Scenes::OnFrameEnd() {
    if (pending_.empty()) return;
    const Ref<SceneOperation> operation = pending_.front();
    // Removed before the work starts, so requests made meanwhile simply join the queue.
    pending_.erase(pending_.begin());
    if (operation->loading)
        Load(operation->name);
    else
        Unload(operation->name);
    operation->progress = 1;
    operation->done = true;
}
