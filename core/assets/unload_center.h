#pragma once
#include "base/singleton.h"
#include <unordered_map>

// Keeps bundles open for a while that nobody needs just now: pictures of one screen often come from those of
// the one before.
class UnloadCenter : public TSingleton<UnloadCenter> {
public:
    static constexpr double YieldTime = 5;   // seconds of game time without anybody asking for the bundle

    void AddUnloadEntity(int key);     // one reference is to be given back
    void ResetUnloadEntity(int key);   // somebody asked for it
    void RemoveUnloadEntity(int key) { waiting_.erase(key); }
    int Count() const { return int(waiting_.size()); }
    void Update();   // each frame

private:
    struct UnloadEntity {
        double time;   // when somebody asked last
        int count;     // references to give back
    };
    std::unordered_map<int, UnloadEntity> waiting_;
};
