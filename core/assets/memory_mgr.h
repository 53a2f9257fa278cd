#pragma once
#include "base/singleton.h"
#include <functional>

// Frees memory: at scene switches, and when the device runs low. At most once every 30 frames; a request that
// comes too early waits.
class MemoryMgr : public Object, public TSingleton<MemoryMgr> {
public:
    static constexpr int minCleanFrame = 30;

    void Init() override;
    void ClearMemory();
    void Update();   // called each frame

    void ClearPool();   // frees the idle objects of record pools

    // What only higher layers can provide.
    struct Services {
        std::function<std::pair<int, int>()> memory;   // available and total, in MB
        std::function<bool()> isInLobby;
        std::function<void()> closeNotimportantUI;   // pages that are only kept for reuse
        std::function<void()> releaseCache;   // idle objects of the scenes' pools: CoreRegistry::ReleaseAll
    };

    void SetServices(Services services) { services_ = std::move(services); }

private:
    void OnMemoryWarning();   // from the platform

    Services services_;
    int lastCleanFrame_ = 0;
    bool isNeedClean_ = false;
};
