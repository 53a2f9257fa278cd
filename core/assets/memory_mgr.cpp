/*
 * Cleanup frees the record pools, then unused assets, then unused bundles, and finally hands free
 * heap memory back to the system. ClearMemory does this at once or, if the last cleanup is too
 * recent, leaves a flag that Update checks each frame. A low-memory warning in the lobby takes the
 * same route after closing pages and releasing caches.
 */
#include "core/assets/memory_mgr.h"
#include "base/game_logging.h"
#include "base/pool_class_mgr.h"
#include "core/assets/asset_bundle_manifest.h"
#include "core/assets/events.h"
#include "core/assets/resources_mgr.h"
#include "core/assets/unload_center.h"
#include "core/events/game_event_manager.h"
#include "engine/engine.h"
#include <malloc.h>

void MemoryMgr::Init() {
    GameEventManager::Instance().AddEventListener(LevelEventDefine::DEVICE_MEMORY_WARNING,
                                                  bind<&MemoryMgr::OnMemoryWarning>(this));
}

void MemoryMgr::ClearMemory() {
    const int frame = Engine::Get().FrameNumber();
    // After a cleanup at frame 100, requests up to frame 129 wait and one at frame 130 runs. The
    // same assignment clears the flag when the cleanup goes ahead.
    isNeedClean_ = frame - lastCleanFrame_ < minCleanFrame;
    if (isNeedClean_) return;
    lastCleanFrame_ = frame;
    ClearPool();
    ResourcesMgr::Instance().Assets().UnloadUnused();
    AssetBundleManifest::Instance().UnloadUnusedAssetBundle();
    malloc_trim(0);
    GameLogging::Debug("Released unused memory");
}

void MemoryMgr::Update() {
    UnloadCenter::Instance().Update();
    // More than 30 frames have passed here, so ClearMemory can't defer the request again.
    if (isNeedClean_ && Engine::Get().FrameNumber() - lastCleanFrame_ > minCleanFrame) ClearMemory();
}

// Outside the lobby, the warning is only logged.
void MemoryMgr::OnMemoryWarning() {
    const auto [available, total] = services_.memory ? services_.memory() : std::pair(0, 0);
    GameLogging::Error("Low memory: {0} of {1} MB free", available, total);
    if (!services_.isInLobby || !services_.isInLobby()) return;
    if (services_.closeNotimportantUI) services_.closeNotimportantUI();
    if (services_.releaseCache) services_.releaseCache();
    // ClearMemory may defer its work, so the pools are emptied here in any case.
    ClearPool();
    ClearMemory();
}

// Pools of records register with TPoolClassMgr; the client has none so far.
void MemoryMgr::ClearPool() { TPoolClassMgr::Instance().DoClear(); }
