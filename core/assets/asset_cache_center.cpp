/*
 * Caches loaded assets by path and class, and counts in out_ how often each object was handed out.
 * A request passes through Load(), which finds or loads the entry, and HandOut(), which raises the
 * counts; GiveBack() lowers them and drops the entry with its last reference. An entry's
 * references equal the sum of the counts under its key in out_. Share() stands apart: it counts
 * nothing and keeps what it loads in shared_.
 */
#include "core/assets/asset_cache_center.h"
#include "base/game_logging.h"
#include "core/assets/asset_loader_async.h"
#include "core/assets/resources_mgr.h"
#include "engine/scene_object.h"
#include "native/packages/ifs.h"

namespace {
void LogLoad(const std::string& path) {
    if (AssetCacheCenter::logsLoads) GameLogging::Info("Loading asset {0}", path);
}

Ref<Asset> LoadNow(const AssetCacheCenter::Key& key, LoadType loadType) {
    const auto& [path, type] = key;
    LogLoad(path);
    switch (loadType) {
    case LoadType::Normal: return UpdateAssetLoader::Load(path, *type);
    case LoadType::LOD: return LODAssetLoader::Load(path, *type);
    default: return nullptr;   // loading from the web is asynchronous only
    }
}

// Pictures don't need their bundle once they are loaded.
bool OutlivesBundle(const AssetClass& c) { return &c == &assetClass<Sprite> || &c == &assetClass<Texture>; }
}   // namespace

// The pointer stays valid while other entries come and go, since map nodes don't move. A failed
// load isn't remembered, so the next request tries again.
AssetCacheCenter::ResEntity* AssetCacheCenter::Load(const Key& key, LoadType loadType) {
    if (key.first.empty()) return nullptr;
    if (const auto found = cache_.find(key); found != cache_.end()) return &found->second;
    const auto shared = shared_.find(key);
    const Ref<Object> alive = shared == shared_.end() ? nullptr : shared->second;
    // An object that Share() loaded earlier is wrapped instead of being read a second time.
    const Ref<Asset> asset = alive ? make<Asset>(alive, AssetType::AssetBundle) : LoadNow(key, loadType);
    return asset ? &(cache_[key] = {asset}) : nullptr;
}

Ref<Object> AssetCacheCenter::HandOut(const Key& key, ResEntity& entity) {
    const Ref<Object> object = entity.asset->GetAsset();
    if (!object) return nullptr;
    // Counted before the loop below: a stale entry may hold the last reference under the same key,
    // and GiveBack() would then drop `entity` while it is in use. This way the count goes 1, 2, 1
    // instead of 1, 0.
    ++entity.references;
    auto out = out_.find(object.get());
    for (; out != out_.end() && out->second.object.get() != object.get(); out = out_.find(object.get()))
        GiveBack(out);   // a destroyed object that had the same address
    while (out != out_.end() && out->first == object.get() && out->second.key != key) ++out;
    if (out == out_.end() || out->first != object.get())
        out = out_.emplace(object.get(), HandedOut{object.get(), key});
    ++out->second.count;
    return object;
}

Ref<Object> AssetCacheCenter::GetRes(const std::string& path, const AssetClass& type, LoadType loadType) {
    const Key key{path, &type};
    ResEntity* const entity = Load(key, loadType);
    const Ref<Object> object = entity ? HandOut(key, *entity) : nullptr;
    // Must follow HandOut(), as Unload() finds the object through out_. After a failed load the
    // object is null and has no entry there.
    if (OutlivesBundle(type)) Unload(object);
    return object;
}

int AssetCacheCenter::GetResAsync(const std::string& path, const AssetClass& type, LoadType loadType,
                                  AssetCallback answer) {
    const Key key{path, &type};
    const auto give = [this, key, answer = std::move(answer)](ResEntity* entity) {
        // Whoever asked is gone, so an entry without references is dropped. An empty callback
        // doesn't count as abandoned; its asset stays cached, as after PreCacheRes().
        if (answer.Abandoned() && entity && entity->references == 0) cache_.erase(key);
        if (!answer) return;
        const Ref<Object> object = entity ? HandOut(key, *entity) : nullptr;
        answer(object);
        if (OutlivesBundle(*key.second)) Unload(object);
    };
    if (const auto found = cache_.find(key); found != cache_.end()) {
        give(&found->second);
        return 0;
    }
    LogLoad(path);
    // Shared because the callback needs a number that is known after the call. If the callback
    // runs within the call, it reads 0 and erases nothing; LoadAsync() then returns 0, and
    // loading_ gets no entry.
    const auto id = std::make_shared<int>(0);
    *id = AssetLoaderAsync::Instance().LoadAsync(path, type, loadType, [=, this](const Ref<Asset>& asset) {
        loading_.erase(*id);
        if (!asset) GameLogging::Error("Can't load {0} ({1})", path, ToString(loadType));
        // A synchronous request may have cached the same key meanwhile; try_emplace then keeps
        // that entry and its references.
        give(asset ? &cache_.try_emplace(key, ResEntity{asset}).first->second : nullptr);
    });
    if (*id) loading_[*id] = {path, loadType};
    return *id;
}

bool AssetCacheCenter::Stop(int loadId) {
    return loading_.erase(loadId) && AssetLoaderAsync::Instance().Stop(loadId);
}

bool AssetCacheCenter::PreCacheRes(const std::string& path, const AssetClass& type, LoadType loadType) {
    return Load({path, &type}, loadType);
}

bool AssetCacheCenter::Unload(const Ref<Object>& object) {
    bool hasUnloaded = false;
    const auto [begin, end] = out_.equal_range(object.get());
    for (auto out = begin; out != end; ++out)
        if (!std::exchange(out->second.unloaded, true)) {
            cache_.at(out->second.key).asset->Unload(ResourcesMgr::Instance().IsImmediateUnloadAB);
            hasUnloaded = true;
        }
    return hasUnloaded;
}

void AssetCacheCenter::GiveBack(Out::iterator out) {
    // Looked up first because the key is stored in the out_ entry, which the next line may erase.
    const auto entity = cache_.find(out->second.key);
    if (--out->second.count == 0) out_.erase(out);
    if (--entity->second.references > 0) return;
    const auto ended = cache_.extract(entity);   // destroying it may load and give back other assets
}

// A scene object is destroyed even if it has no entry in out_; the result tells whether it had
// one.
bool AssetCacheCenter::RecycleRes(const Ref<Object>& object) {
    const auto out = out_.find(object.get());
    const bool found = !object.Empty() && out != out_.end();
    if (found) GiveBack(out);
    if (auto* const copy = dynamic_cast<SceneObject*>(object.get()); copy && !copy->Destroyed())
        copy->Destroy();
    return found;
}

Ref<Object> AssetCacheCenter::Share(const std::string& path, const AssetClass& type) {
    const Key key{path, &type};
    if (const auto found = cache_.find(key); found != cache_.end()) return found->second.asset->GetAsset();
    if (const auto shared = shared_.find(key); shared != shared_.end()) return shared->second;
    const Ref<Asset> asset = LoadNow(key, LoadType::Normal);
    return asset ? shared_[key] = asset->GetAsset() : nullptr;
}

void AssetCacheCenter::UnloadUnused() {
    // GiveBack() erases from out_, so the addresses are collected first and each is looked up
    // again.
    std::vector<const Object*> gone;
    for (const auto& [object, out] : out_)
        if (!out.object) gone.push_back(object);
    for (const Object* object : gone)
        if (const auto out = out_.find(object); out != out_.end()) GiveBack(out);
    // A single owner means that shared_ itself holds the last reference.
    std::erase_if(shared_, [](const auto& entry) { return entry.second->Owners() == 1; });
}
