#include "core/app/engine_scene.h"
#include "base/game_logging.h"
#include "core/app/ports.h"
#include "engine/engine.h"

namespace {
std::vector<Ref<SceneAsset>> Resolve(const std::vector<std::string>& names) {
    Ports::AssetQualityMgr::SetLODQuality(AssetStyle::Scene);
    std::vector<Ref<SceneAsset>> assets;
    for (const std::string& name : names)
        if (Ref<SceneAsset> asset = Ports::ResourcesMgr::GetScene(name)) assets.push_back(std::move(asset));
    return assets;
}
}   // namespace

void SyncEngineScene::Load() {
    lsScenes_ = Resolve(sceneName_);
    for (const Ref<SceneAsset>& scene : lsScenes_) {
        Engine::Get().Scenes().Load(scene->name);
        Ports::ResourcesMgr::Unload(scene);
    }
    loaded_ = true;
}
void SyncEngineScene::Unload() {
    for (const Ref<SceneAsset>& scene : std::exchange(lsScenes_, {})) {
        Engine::Get().Scenes().UnloadAsync(scene->name);
        Ports::ResourcesMgr::RecycleRes(scene);
    }
    loaded_ = false;
}

const ProgressPercent& AsyncEngineScene::Start(bool loading) {
    routines_.Dispose();
    if (loading) lsScenes_ = Resolve(sceneName_);
    progress_.Clear();
    routines_.Start(Run(loading));
    return progress_;
}

Routine AsyncEngineScene::Run(bool loading) {
    Scenes& scenes = Engine::Get().Scenes();
    float finished = 0;
    for (const Ref<SceneAsset>& scene : lsScenes_) {
        const Ref<SceneOperation> operation =
            loading ? scenes.LoadAsync(scene->name) : scenes.UnloadAsync(scene->name);
        loading ? Ports::ResourcesMgr::Unload(scene) : Ports::ResourcesMgr::RecycleRes(scene);
        if (!operation) {
            GameLogging::Error("The engine neither loads nor unloads the scene {0}", scene->path);
            continue;
        }
        for (; !operation->done; co_await EndOfFrame{})
            progress_.Tick(int((finished + operation->progress) / float(sceneName_.size()) * 99.0f));
        ++finished;
    }
    progress_.Tick(100);
}
