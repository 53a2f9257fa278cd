/*
 * Measures how long the listed assets take to load, either in one blocking run or in a routine
 * that waits for one asset after another. Both start with Begin, which refuses a second run while
 * one is going on, pass each asset through Done, and end with Finish, which writes the table and
 * allows the next run.
 */
#include "platform/diagnostics/loading_profiler.h"
#include "base/stopwatch_mgr.h"
#include "base/text.h"
#include "core/assets/asset_bundle_manifest.h"
#include "core/assets/resources_mgr.h"
#include "engine/scene_object.h"
#include "platform/diagnostics/res_profiler.h"

bool LoadingProfiler::Begin() {
    if (isLoading_) {
        GameLogging::Info("Assets are already being measured");
        return false;
    }
    const MaybeText list =
        ResourcesMgr::Instance().GetStreamReaderFromExternal(Format("XML/{0}.txt", TxtName));
    paths_ = list ? Split(*list, "\n") : std::vector<std::string>();
    if (!paths_.empty() && paths_.back().empty()) paths_.pop_back();   // the text after the last line break
    if (paths_.empty()) {
        GameLogging::Error("XML/{0}.txt lists no assets to measure", TxtName);
        return false;
    }
    isLoading_ = true;
    loadedCount_ = 0;
    totalCount_ = int(paths_.size());
    StopwatchMgr::BeginStopwatch(TxtName);
    return true;
}

void LoadingProfiler::Done(const std::string& path, const Ref<SceneObject>& object) {
    if (object) {
        object->SetScale({1, 1, 1});
        object->SetPosition({0, 0, 10});
    }
    // Stopped before the object is recycled and bundles are unloaded, so that work isn't measured.
    // An asset that failed to load is timed and counted as well.
    ResProfiler::EndStopwatch(path);
    ++loadedCount_;
    if (object) ResourcesMgr::Instance().RecycleRes(object);
    AssetBundleManifest::Instance().UnloadUnusedAssetBundle();
}

void LoadingProfiler::Finish() {
    isLoading_ = false;
    GameLogging::Info("Measured {1} of {0} assets", totalCount_, loadedCount_);
    ResProfiler::SaveLoadCostTime(Format("{0}.csv", TxtName));
    StopwatchMgr::EndStopwatch(TxtName);
}

void LoadingProfiler::LoadProfiler() {
    if (!Begin()) return;
    for (const std::string& path : paths_) {
        ResProfiler::BeginStopwatch(path);
        Done(path, ResourcesMgr::Instance().GetRes<SceneObject>(path));
    }
    Finish();
}

Routine LoadingProfiler::TestPrefabsAsync(int testCount) {
    if (!Begin()) co_return;
    // Keeps the index within the list: with two paths, a count of 5 becomes 2, and a negative one
    // 0.
    totalCount_ = std::clamp(testCount, 0, totalCount_);
    while (loadedCount_ < totalCount_) {
        // Cleared before the request, so the loop below also ends if the callback comes before
        // GetResAsync returns.
        ready_ = false;
        ResProfiler::BeginStopwatch(paths_[loadedCount_]);
        ResourcesMgr::Instance().GetResAsync<SceneObject>(paths_[loadedCount_],
                                                          bind<&LoadingProfiler::OnLoaded>(this));
        while (!ready_) co_await EndOfFrame{};
    }
    Finish();
}

void LoadingProfiler::OnLoaded(Ref<SceneObject> object) {
    // loadedCount_ is still the index of the requested path here; Done then moves it on to the
    // next one, before ready_ lets the routine continue.
    Done(paths_[loadedCount_], object);
    ready_ = true;
}
