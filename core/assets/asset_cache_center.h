#pragma once
#include "core/assets/asset_loader.h"
#include <unordered_map>

// Who waits for an asset: a callback that takes a Ref<T>, and hears nothing once its object has gone.
class AssetAnswer {
public:
    AssetAnswer() = default;
    template <class T> AssetAnswer(const Callback<void(Ref<T>)>& callback) {
        if (!callback) return;
        wanted_ = [callback] { return bool(callback); };
        give_ = [callback](Object* object) { callback(static_cast<T*>(object)); };
    }
    // Answers until `owner` has gone. Whoever has no such object stops its loads before it goes.
    AssetAnswer(const Object& owner, std::function<void(Object*)> give)
        : wanted_([owner = Weak<const Object>(&owner)] { return bool(owner); }), give_(std::move(give)) {}
    explicit AssetAnswer(std::function<void(Object*)> give) : give_(std::move(give)) {}

    explicit operator bool() const { return give_ && !Abandoned(); }
    bool Abandoned() const { return wanted_ && !wanted_(); }
    void operator()(const Ref<Object>& object) const { give_(object.get()); }

private:
    std::function<bool()> wanted_;
    std::function<void(Object*)> give_;
};

// What is loaded, and how often each object was handed out. An asset goes when the last of its objects has
// come back.
class AssetCacheCenter {
public:
    Ref<Object> GetRes(const std::string& path, const AssetClass& wanted, LoadType loadType);
    // Works as ResourcesMgr::GetResAsync does.
    int GetResAsync(const std::string& path, const AssetClass& wanted, LoadType loadType, AssetAnswer answer);
    bool PreCacheRes(const std::string& path, const AssetClass& wanted, LoadType loadType);
    bool RecycleRes(const Ref<Object>& object);
    bool Unload(const Ref<Object>& object);
    Ref<Object> Share(const std::string& path, const AssetClass& wanted);
    void UnloadUnused();                    // also what was destroyed instead of being given back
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
    using Out = std::unordered_multimap<const Object*, HandedOut>;   // by how its path was written

    ResEntity* Load(const Key& key, LoadType loadType);
    Ref<Object> HandOut(const Key& key, ResEntity& entity);
    void GiveBack(Out::iterator out);

    std::map<Key, ResEntity> cache_;
    Out out_;
    std::map<Key, Ref<Object>> shared_;
    std::map<int, LoadingEntity> loading_;
};
