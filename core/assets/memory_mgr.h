#pragma once
#include "base/event_arg.h"
#include "base/singleton.h"
#include <functional>

// Gives memory back: at scene switches, and when the device runs short of it. Not more often than every 30
// frames; a request that comes too early waits.
class MemoryMgr : public Object, public TSingleton<MemoryMgr> {
public:
    static constexpr int minCleanFrame = 30;

    void Init() override;
    void ClearMemory();
    void Update();   // each frame

    void ClearPool();   // what pools of records hold idle

    // What only the layers above can tell and do.
    struct Services {
        std::function<std::pair<int, int>()> memory;   // available and in all, in MB
        std::function<bool()> isInLobby;
        std::function<void()> closeNotimportantUI;   // pages that are kept for their next show
        std::function<void()> releaseCache;   // what the scenes' pools hold idle: CoreRegistry::ReleaseAll
    };
    void SetServices(Services services) { services_ = std::move(services); }

private:
    void OnMemoryWarning(const EventArg&, const EventArg&);   // of the platform

    Services services_;
    int lastCleanFrame_ = 0;
    bool isNeedClean_ = false;
};
