#pragma once
#include "base/singleton.h"
#include <unordered_map>

// Keeps unused bundles open for a while, because a screen often needs pictures from the same bundles as the
// one before it.
class UnloadCenter : public TSingleton<UnloadCenter> {
public:
    static constexpr double YieldTime = 5;   // seconds of game time without a request for the bundle

    void AddUnloadEntity(int key);     // schedules the release of one reference
    void ResetUnloadEntity(int key);   // restarts the delay, because the bundle was requested
    void RemoveUnloadEntity(int key) { waiting_.erase(key); }
    int Count() const { return int(waiting_.size()); }
    void Update();   // called each frame

private:
    struct UnloadEntity {
        double time;   // time of the last request
        int count;     // references to release
    };

    std::unordered_map<int, UnloadEntity> waiting_;
};
