/*
 * Finds the assets of engine scenes and loads or unloads these scenes, either in one call or over
 * several frames. The engine asks for a scene's file by name, so Resolve() enters the assets in a
 * common table and makes FindFile() the source before a load starts. Unloading goes through the
 * assets that loading left in scenes_, so it does nothing without a load before it.
 */
#include "core/app/engine_scene.h"
#include "base/game_logging.h"
#include "core/assets/asset_quality_mgr.h"
#include "core/assets/resources_mgr.h"
#include "engine/engine.h"

namespace {
// The engine requests a scene's file by name.
std::map<std::string, Weak<SceneAsset>> resolved;

std::optional<Scenes::File> FindFile(const std::string& name) {
    const Ref<SceneAsset> scene = resolved[name].get();
    return scene ? std::optional(Scenes::File{scene->path, scene->text}) : std::nullopt;
}

std::vector<Ref<SceneAsset>> Resolve(const std::vector<std::string>& names) {
    AssetQualityMgr::Instance().SetLODQuality(AssetStyle::Scene);
    std::vector<Ref<SceneAsset>> assets;
    // A name without an asset is left out, so the result can be shorter than the list of names.
    for (const std::string& name : names)
        if (const Ref<SceneAsset> asset = ResourcesMgr::Instance().GetRes<SceneAsset>(name, LoadType::LOD)) {
            assets.push_back(asset);
            // The key is the asset's own name, not the requested path, because loading passes that
            // name to the engine.
            resolved[asset->name] = asset.get();
        }
    Engine::Get().Scenes().Source = FindFile;
    return assets;
}
}   // namespace

void SyncEngineScene::Load() {
    scenes_ = Resolve(sceneName_);
    for (const Ref<SceneAsset>& scene : scenes_) {
        Engine::Get().Scenes().Load(scene->name);
        ResourcesMgr::Instance().Unload(scene);
    }
    loaded_ = true;
}

void SyncEngineScene::Unload() {
    // Emptied before the loop, so a second call unloads nothing twice.
    for (const Ref<SceneAsset>& scene : std::exchange(scenes_, {})) {
        Engine::Get().Scenes().UnloadAsync(scene->name);
        ResourcesMgr::Instance().RecycleRes(scene);
    }
    loaded_ = false;
}

const ProgressPercent& AsyncEngineScene::Start(bool loading) {
    // Stops a run still under way, so that two never report to the same progress_.
    routines_.Dispose();
    if (loading) scenes_ = Resolve(sceneName_);
    progress_.Clear();
    routines_.Start(Run(loading));
    return progress_;
}

Routine AsyncEngineScene::Run(bool loading) {
    Scenes& scenes = Engine::Get().Scenes();
    float finished = 0;
    for (const Ref<SceneAsset>& scene : scenes_) {
        const Ref<SceneOperation> operation =
            loading ? scenes.LoadAsync(scene->name) : scenes.UnloadAsync(scene->name);
        if (loading)
            ResourcesMgr::Instance().Unload(scene);
        else
            ResourcesMgr::Instance().RecycleRes(scene);
        if (!operation) {
            GameLogging::Error("Can't load or unload the engine scene {0}", scene->path);
            if (loading) co_return;   // the loading stops here, because nothing can go on without the scene
            continue;
        }
        // Reports at most 99 until all are finished. The divisor counts names, not assets: with
        // three names, one without an asset, the second scene starts at 1 / 3 * 99 = 33.
        for (; !operation->done; co_await EndOfFrame{})
            progress_.Tick(int((finished + operation->progress) / float(sceneName_.size()) * 99.0f));
        ++finished;
    }
    progress_.Tick(100);
}
