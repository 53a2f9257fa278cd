#pragma once
#include "core/app/core_util.h"
#include "core/app/progress.h"
#include "core/assets/asset_class.h"

// Brings the engine's scenes of a map in, beside what is there, and out again.
class SyncEngineScene {
public:
    explicit SyncEngineScene(std::vector<std::string> sceneName) : sceneName_(std::move(sceneName)) {}
    void Load();
    void Unload();   // over the next frames
    bool Loaded() const { return loaded_; }

private:
    const std::vector<std::string> sceneName_;
    std::vector<Ref<SceneAsset>> lsScenes_;
    bool loaded_ = false;
};

// Brings the scenes of a map in one after the other, over several frames, with the progress of all.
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
    std::vector<Ref<SceneAsset>> lsScenes_;
    ProgressPercent progress_;
    SceneCoroutineProxy routines_;
};
