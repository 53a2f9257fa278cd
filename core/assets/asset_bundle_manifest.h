#pragma once
#include "base/singleton.h"
#include "core/assets/asset_class.h"
#include <unordered_map>

// An open bundle: the file of one asset, the objects made from it, and the counts of its users.
class AssetBundleEntity {
public:
    AssetBundleEntity(int key, AssetFile file) : key_(key), file_(std::move(file)) {}

    int Key() const { return key_; }
    const std::string& FileName() const { return file_.name; }
    int ReferenceCount() const { return referenceCount_; }   // number of loaded assets that use it
    int LockCount() const { return lockCount_; }             // number of loads in progress that use it
    void ChangeReferenceCount(int change) { Change(referenceCount_, change, "referenceCount"); }
    void ChangeLockCount(int change) { Change(lockCount_, change, "lockCount"); }
    bool Needed() const { return referenceCount_ > 0 || lockCount_ > 0; }

    // Returns the same object each time. Returns null if the file can't be read as that class, and logs this
    // the first time.
    Ref<Object> LoadAsset(const AssetClass& type);

private:
    void Change(int& count, int change, const char* name);
    const int key_;
    AssetFile file_;
    int referenceCount_ = 0, lockCount_ = 0;
    std::vector<std::pair<const AssetClass*, Ref<Object>>> objects_;
};

// The open bundles, by the keys of their assets' paths, and the list of each bundle's dependencies. A bundle
// is closed when it loses a reference and is no longer needed.
class AssetBundleManifest : public TSingleton<AssetBundleManifest> {
public:
    void Init() override { LoadManifest(); }
    // Reads the list: on first use, and again when an update has replaced the files. Open bundles stay open.
    bool LoadManifest();

    AssetBundleEntity* Find(int key);
    AssetBundleEntity* Open(int key, const std::string& file);   // null if it can't be read, which is logged
    AssetBundleEntity& Add(int key, AssetFile file);             // returns the open bundle if there is one

    // Adds a reference to the bundle and to each open bundle that it depends on. Returns the keys of these
    // bundles, for releasing the references later.
    std::vector<int> AddReferences(int key);
    bool SetABReferenceCount(int key, int change);   // false if it isn't open
    void ChangeLockCount(int key, int change);
    void CloseIfUnused(int key);
    void UnloadAssetBundleDelay(const std::vector<int>& keys);   // releases references after a delay
    bool UnloadUnusedAssetBundle();                              // false if there was none

    // Opens a whole bundle. Close it as many times as it was opened.
    AssetBundleEntity* LoadCommonBundle(std::string_view path);
    bool UnLoadCommonBundle(std::string_view path);

    const std::unordered_map<int, AssetBundleEntity>& Entities() const { return entities_; }

private:
    std::unordered_map<int, AssetBundleEntity> entities_;
};
