#pragma once
#include "base/callback.h"
#include "base/singleton.h"
#include "engine/routine.h"
#include <vector>

class SceneObject;

// Loads all objects in "XML/LoadingPrefabs.txt" one after another, and writes the time that each one took to
// LoadingPrefabs.csv in the cache.
class LoadingProfiler : public Object, public TSingleton<LoadingProfiler> {
public:
    static constexpr const char* TxtName = "LoadingPrefabs";

    void LoadProfiler();                       // blocks until all are loaded
    Routine TestPrefabsAsync(int testCount);   // loads the first ones of the list in the background
    int LoadedCount() const { return loadedCount_; }

private:
    bool Begin();
    void Finish();
    void OnLoaded(Ref<SceneObject> object);
    void Done(const std::string& path, const Ref<SceneObject>& object);

    bool isLoading_ = false, ready_ = true;
    int loadedCount_ = 0, totalCount_ = 0;
    std::vector<std::string> paths_;
};
