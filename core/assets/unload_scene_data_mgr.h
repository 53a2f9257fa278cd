#pragma once
#include "base/notifier.h"
#include "base/ordered_map.h"
#include "base/singleton.h"

// Whether scenes are still being unloaded: a tip is shown meanwhile, and the end of a battle waits for it.
class UnloadSceneDataMgr : public TDataSingleton<UnloadSceneDataMgr> {
public:
    // The first call for a key starts its count at `info`; each further call adds 1.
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
