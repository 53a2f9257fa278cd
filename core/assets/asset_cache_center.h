#pragma once
#include "base/callback.h"
#include "core/assets/asset_loader.h"
#include <map>
#include <unordered_map>

// The callback for a requested asset: it takes a Ref<T>, and isn't called if its object has been destroyed.
class AssetCallback {
public:
    AssetCallback() = default;

    template <class T> AssetCallback(const Callback<void(Ref<T>)>& callback) {
        if (!callback) return;
        wanted_ = [callback] { return bool(callback); };
        give_ = [callback](Object* object) { callback(static_cast<T*>(object)); };
    }

    // Calls `give` only while `owner` exists. Without an owner, the caller must stop its loads before it is
    // destroyed.
    AssetCallback(const Object& owner, std::function<void(Object*)> give)
        : wanted_([owner = Weak<const Object>(&owner)] { return bool(owner); }), give_(std::move(give)) {}

    explicit AssetCallback(std::function<void(Object*)> give) : give_(std::move(give)) {}

    explicit operator bool() const { return give_ && !Abandoned(); }
    bool Abandoned() const { return wanted_ && !wanted_(); }
    void operator()(const Ref<Object>& object) const { give_(object.get()); }

private:
    std::function<bool()> wanted_;
    std::function<void(Object*)> give_;
};

// The loaded assets, and how often each object was handed out. An asset is unloaded when the last of its
// objects is given back.
class AssetCacheCenter {
public:
    Ref<Object> GetRes(const std::string& path, const AssetClass& type, LoadType loadType);
    // See ResourcesMgr::GetResAsync.
    int GetResAsync(const std::string& path, const AssetClass& type, LoadType loadType, AssetCallback answer);
    bool PreCacheRes(const std::string& path, const AssetClass& type, LoadType loadType);
    bool RecycleRes(const Ref<Object>& object);
    bool Unload(const Ref<Object>& object);
    Ref<Object> Share(const std::string& path, const AssetClass& type);
    void UnloadUnused();                    // also objects that were destroyed instead of being given back
    static inline bool logsLoads = false;   // for developers

    using Key = std::pair<std::string, const AssetClass*>;

    struct ResEntity {
        Ref<Asset> asset;
        int references = 0;
    };

    const std::map<Key, ResEntity>& Entities() const { return cache_; }

    struct LoadingEntity {
        std::string path;
        LoadType loadType;
    };

    const std::map<int, LoadingEntity>& Loading() const { return loading_; }   // by load id
    bool Stop(int loadId);

private:
    struct HandedOut {
        Weak<Object> object;
        Key key;
        int count = 0;
        bool unloaded = false;
    };

    // By object; one has several entries if its path was written in different ways.
    using Out = std::unordered_multimap<const Object*, HandedOut>;

    ResEntity* Load(const Key& key, LoadType loadType);
    Ref<Object> HandOut(const Key& key, ResEntity& entity);
    void GiveBack(Out::iterator out);

    std::map<Key, ResEntity> cache_;
    Out out_;
    std::map<Key, Ref<Object>> shared_;
    std::map<int, LoadingEntity> loading_;
};
