/*
 * Collects the references to release for each bundle, and gives them back together after a quiet
 * period.
 */
#include "core/assets/unload_center.h"
#include "core/assets/asset_bundle_manifest.h"
#include "engine/engine.h"

// A further call also delays the earlier references: after calls at 0 s and 4 s, both are released
// once 9 s have passed.
void UnloadCenter::AddUnloadEntity(int key) {
    UnloadEntity& entity = waiting_[key];
    entity.time = Engine::Get().GameTime();
    ++entity.count;
}

void UnloadCenter::ResetUnloadEntity(int key) {
    if (const auto entity = waiting_.find(key); entity != waiting_.end())
        entity->second.time = Engine::Get().GameTime();
}

void UnloadCenter::Update() {
    const double now = Engine::Get().GameTime();
    std::erase_if(waiting_, [&](const auto& entry) {
        const auto& [key, entity] = entry;
        if (now - entity.time <= YieldTime) return false;
        for (int i = 0; i < entity.count; ++i) AssetBundleManifest::Instance().SetABReferenceCount(key, -1);
        return true;
    });
}
