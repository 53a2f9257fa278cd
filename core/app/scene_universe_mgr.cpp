/*
 * Keeps the scenes that have been created and the one in focus, and moves the client between them.
 * A scene is created into the list, starts when it becomes a child of AppUniverse, and ends by
 * being removed from there and disposed. RunWithScene replaces all other scenes when it has to
 * create its target, while AddWithScene leaves them running.
 */
#include "core/app/scene_universe_mgr.h"
#include "core/app/app_universe.h"
#include "core/app/ports.h"
#include "core/assets/memory_mgr.h"

namespace {
void End(const Ref<SceneUniverse>& scene) {
    AppUniverse::Instance().RemoveChild(scene);   // also stops it
    scene->Dispose();
}
}   // namespace

Ref<SceneUniverse> SceneUniverseMgr::Find(SceneType type) const {
    for (const Ref<SceneUniverse>& scene : scenes_)
        if (scene->sceneType() == type) return scene;
    return nullptr;
}

bool SceneUniverseMgr::IsGuided(SceneType type) const {
    // For a guest, NewPlayerMap5V5 doesn't count as guided, although it is one of the first
    // battles.
    const bool isGuestsMatch = IsGuest() && type == SceneType::NewPlayerMap5V5;
    return !isGuestsMatch && (SceneHelper::IsFirstBattle(type) || SceneHelper::IsLesson(type));
}

void SceneUniverseMgr::RunWithScene(SceneType type) {
    if (type == SceneType::Lobby) type = Home;
    GameLogging::Info("Switching to scene {0}", ToString(type));
    Ref<SceneUniverse> scene = Find(type);
    if (scene && scene->Started()) return;
    // A preloaded scene skips this block: it is only started, and the other scenes stay.
    if (!scene) {
        Ports::RecordHelper::RecRunScene(type, "RunWithScene");
        // The new scene loads its data before the old ones release theirs, so that shared data stays loaded.
        scene = SceneUniverseCreator::Create(type);
        // Has to be read while the focus is still on the old scene.
        if (FocusScene()) lastSceneType_ = FocusScene()->sceneType();
        // The list already holds just the new scene while the old ones end, so Find no longer
        // returns them, and the loop runs over a list that nobody else can change.
        for (const Ref<SceneUniverse>& old : std::exchange(scenes_, {scene})) End(old);
        MemoryMgr::Instance().ClearMemory();
    }
    // The focus is set before the start, because a start may itself switch scenes, and that later
    // choice must not be overwritten.
    focusScene_ = scene;
    AppUniverse::Instance().AddChild(scene);
}

bool SceneUniverseMgr::PreloadScene(SceneType type) {
    if (Find(type)) return false;
    GameLogging::Info("Preloading scene {0}", ToString(type));
    // Created and initialized but not started; a later RunWithScene or AddWithScene finds it here
    // and starts it.
    scenes_.push_back(SceneUniverseCreator::Create(type));
    return true;
}

bool SceneUniverseMgr::AddWithScene(SceneType type) {
    GameLogging::Info("Starting scene {0}", ToString(type));
    Ref<SceneUniverse> scene = Find(type);
    const bool isNew = !scene;
    if (isNew)
        scene = scenes_.emplace_back(SceneUniverseCreator::Create(type));
    else if (scene->Started())
        return false;
    AppUniverse::Instance().AddChild(scene);
    if (scene) focusScene_ = scene;   // null if its start switched to another scene
    return isNew;
}

void SceneUniverseMgr::RemoveWithScene(SceneType type) {
    GameLogging::Info("Ending scene {0}", ToString(type));
    const Ref<SceneUniverse> scene = Find(type);
    if (!scene) return GameLogging::Error("Can't end scene {0}: it isn't running", ToString(type));
    if (focusScene_ == scene) focusScene_ = nullptr;
    // Leaves the list before it ends, so that Find can't return a scene that is being disposed;
    // the local reference keeps it alive until then.
    std::erase(scenes_, scene);
    End(scene);
    MemoryMgr::Instance().ClearMemory();
}

void SceneUniverseMgr::Dispose() {
    for (const Ref<SceneUniverse>& scene : std::exchange(scenes_, {})) End(scene);
    focusScene_ = nullptr;
    TSingleton::Dispose();
}

bool SceneUniverseMgrHelper::LastSceneIsBattle(const SceneUniverseMgr& manager) {
    return SceneHelper::IsBattle(manager.LastSceneType());
}
