#pragma once
#include "core/app/core_util.h"
#include "core/app/progress.h"
#include "core/assets/asset_class.h"

// Loads the engine scenes of a map in addition to those already loaded, and unloads them again.
class SyncEngineScene {
public:
    explicit SyncEngineScene(std::vector<std::string> sceneName) : sceneName_(std::move(sceneName)) {}
    void Load();
    void Unload();   // takes several frames
    bool Loaded() const { return loaded_; }

private:
    const std::vector<std::string> sceneName_;
    std::vector<Ref<SceneAsset>> scenes_;
    bool loaded_ = false;
};

// Loads the engine scenes of a map one after another over several frames, and reports their common progress.
class AsyncEngineScene final : public IProgressor {
public:
    explicit AsyncEngineScene(std::vector<std::string> sceneName) : sceneName_(std::move(sceneName)) {}
    const ProgressPercent& LoadSync() { return Start(true); }
    const ProgressPercent& UnloadSync() { return Start(false); }

    int Weight() const override { return 100; }
    const ProgressPercent& Progress() const override { return progress_; }
    ProgressorIdentify Identify() const override { return ProgressorIdentify::BattleLoading; }

private:
    const ProgressPercent& Start(bool loading);
    Routine Run(bool loading);

    const std::vector<std::string> sceneName_;
    std::vector<Ref<SceneAsset>> scenes_;
    ProgressPercent progress_;
    SceneCoroutineProxy routines_;
};
