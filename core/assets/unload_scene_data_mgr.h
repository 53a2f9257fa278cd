#pragma once
#include "base/notifier.h"
#include "base/ordered_map.h"
#include "base/singleton.h"

// Whether scenes are still being unloaded: a tip says so meanwhile, and the end of a battle waits for it.
class UnloadSceneDataMgr : public TDataSingleton<UnloadSceneDataMgr> {
public:
    // The first note of a kind counts from `info` on, each further one 1 more.
    void AddInfo(int key, int info);
    void ClearInfo();
    std::string GetInfo() const;   // all counts, for the log
    TSimpleNotifier<bool>& UnLoading() { return unLoading_; }

protected:
    void OnUnload() override {
        unLoading_.Clear();
        unloadInfo_.clear();
    }

private:
    OrderedMap<int, int> unloadInfo_;
    TSimpleNotifier<bool> unLoading_;
};
