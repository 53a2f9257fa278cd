#pragma once
#include "base/singleton.h"
#include "core/assets/asset_class.h"
#include <unordered_map>

// An open bundle: the file of one asset, what was made of it, and who needs it.
class AssetBundleEntity {
public:
    AssetBundleEntity(int key, AssetFile file) : key_(key), file_(std::move(file)) {}

    int Key() const { return key_; }
    const std::string& FileName() const { return file_.name; }
    int ReferenceCount() const { return referenceCount_; }   // of loaded assets
    int LockCount() const { return lockCount_; }             // of loads that go on
    void ChangeReferenceCount(int change) { Change(referenceCount_, change, "referenceCount"); }
    void ChangeLockCount(int change) { Change(lockCount_, change, "lockCount"); }
    bool Needed() const { return referenceCount_ > 0 || lockCount_ > 0; }

    // The same object each time. None, with a line in the log at the first try, when the file is none of that
    // class.
    Ref<Object> LoadAsset(const AssetClass& wanted);

private:
    void Change(int& count, int change, const char* name);
    const int key_;
    AssetFile file_;
    int referenceCount_ = 0, lockCount_ = 0;
    std::vector<std::pair<const AssetClass*, Ref<Object>>> objects_;
};

// The bundles that are open, by the keys of their assets' paths, and the list of what each one depends on. A
// bundle is closed when it loses a reference and nobody needs it any more.
class AssetBundleManifest : public TSingleton<AssetBundleManifest> {
public:
    void Init() override { LoadManifest(); }
    // Reads the list: at first use, and again when an update has brought other files. What is open stays so.
    bool LoadManifest();

    AssetBundleEntity* Find(int key);
    AssetBundleEntity* Open(int key,
                            const std::string& file);   // null, with a line in the log: it can't be read
    AssetBundleEntity& Add(int key, AssetFile file);    // the one that is open already counts

    // Takes one reference on the bundle and on each open one that it depends on. Returns what is to be given
    // back.
    std::vector<int> AddReferences(int key);
    bool SetABReferenceCount(int key, int change);   // false: it isn't open
    void ChangeLockCount(int key, int change);
    void CloseUnneeded(int key);
    void
    UnloadAssetBundleDelay(const std::vector<int>& keys);   // gives references back when they have rested
    bool UnloadUnusedAssetBundle();                         // false: there was none

    // Opens a whole bundle until it is closed as often.
    AssetBundleEntity* LoadCommonBundle(std::string_view path);
    bool UnLoadCommonBundle(std::string_view path);

    const std::unordered_map<int, AssetBundleEntity>& Entities() const { return entities_; }

private:
    std::unordered_map<int, AssetBundleEntity> entities_;
};
