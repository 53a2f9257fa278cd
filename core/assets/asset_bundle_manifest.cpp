/*
 * Opens bundles from the packages and closes them when nobody needs them. Open() puts a bundle
 * into entities_ with both counts at zero; assets then add references through AddReferences, and
 * whole bundles through LoadCommonBundle. SetABReferenceCount is where references change, and a
 * decrease erases the bundle if no reference or lock is left. Pointers to an entity are valid only
 * until then.
 */
#include "core/assets/asset_bundle_manifest.h"
#include "base/game_logging.h"
#include "core/assets/unload_center.h"
#include "native/packages/file_manager.h"
#include "native/packages/ifs.h"

void AssetBundleEntity::Change(int& count, int change, const char* name) {
    count += change;
    if (count < 0) GameLogging::Error("{0} of {2} is {1}: released too often", name, count, key_);
}

Ref<Object> AssetBundleEntity::LoadAsset(const AssetClass& type) {
    // Classes are compared by address, so each must be a single object that outlives the bundle.
    for (const auto& [knownType, object] : objects_)
        if (knownType == &type) return object;
    Ref<Object> object;
    try {
        object = type.read(file_);
    } catch (const std::exception& error) {
        GameLogging::Error("Can't read {0} as a {1}: {2}", file_.name, type.name, error.what());
    }
    // A null from a failed read is stored as well, so the file isn't read again for that class.
    objects_.emplace_back(&type, object);
    return object;
}

bool AssetBundleManifest::LoadManifest() {
    const std::string path = FileManager::CombinePath(FileManager::PlatformFolder, "manifest.dat");
    const bool loaded = IFS_LoadManifest(path);
    if (!loaded) GameLogging::Error("Can't read the package list: {0}", path);
    return loaded;
}

AssetBundleEntity* AssetBundleManifest::Find(int key) {
    const auto entity = entities_.find(key);
    return entity == entities_.end() ? nullptr : &entity->second;
}

AssetBundleEntity& AssetBundleManifest::Add(int key, AssetFile file) {
    // The first key is the map's, the second goes to the entity's constructor.
    return entities_.try_emplace(key, key, std::move(file)).first->second;
}

AssetBundleEntity* AssetBundleManifest::Open(int key, const std::string& file) {
    if (AssetBundleEntity* const open = Find(key)) return open;
    std::optional<std::string> content = IFS_LoadFileContent(file);
    if (content) return &Add(key, AssetFile(file, std::move(*content)));
    GameLogging::Error("Can't read package {0}", file);
    return nullptr;
}

std::vector<int> AssetBundleManifest::AddReferences(int key) {
    std::vector<int> keys;
    if (SetABReferenceCount(key, 1)) keys.push_back(key);
    // Dependencies that aren't open are left out of the result, so they aren't released later
    // either. If 5 depends on 7 and 9 and only 9 is closed, the result is 5 and 7.
    for (const int dependency : IFS_GetDependencies(key))
        if (SetABReferenceCount(dependency, 1)) keys.push_back(dependency);
    return keys;
}

bool AssetBundleManifest::SetABReferenceCount(int key, int change) {
    AssetBundleEntity* const entity = Find(key);
    if (!entity) return false;
    entity->ChangeReferenceCount(change);
    if (change >= 0)
        UnloadCenter::Instance().ResetUnloadEntity(key);
    else
        CloseIfUnused(key);
    return true;
}

// Unlike a lost reference, a lost lock doesn't close the bundle; that takes a call of
// CloseIfUnused.
void AssetBundleManifest::ChangeLockCount(int key, int change) {
    if (AssetBundleEntity* const entity = Find(key)) entity->ChangeLockCount(change);
}

void AssetBundleManifest::CloseIfUnused(int key) {
    if (const AssetBundleEntity* const entity = Find(key); entity && !entity->Needed()) entities_.erase(key);
}

void AssetBundleManifest::UnloadAssetBundleDelay(const std::vector<int>& keys) {
    for (const int key : keys) UnloadCenter::Instance().AddUnloadEntity(key);
}

bool AssetBundleManifest::UnloadUnusedAssetBundle() {
    return std::erase_if(entities_, [](const auto& entity) { return !entity.second.Needed(); }) != 0;
}

AssetBundleEntity* AssetBundleManifest::LoadCommonBundle(std::string_view path) {
    int key = 0;
    std::string file;
    if (IFS_ExistHash(path, key, file) != ZFE_OK) {
        GameLogging::Warn("No package contains {0} (hash {1}, {2})", path, key, file);
        return nullptr;
    }
    AssetBundleEntity* const entity = Open(key, file);
    // Counts this bundle only, not its dependencies.
    if (entity) SetABReferenceCount(key, 1);
    return entity;
}

bool AssetBundleManifest::UnLoadCommonBundle(std::string_view path) {
    int key = 0;
    std::string file;
    // Also false if the package is known but its bundle isn't open.
    if (IFS_ExistHash(path, key, file) == ZFE_OK) return SetABReferenceCount(key, -1);
    GameLogging::Warn("Can't release {0}: no package contains it (hash {1}, {2})", path, key, file);
    return false;
}
