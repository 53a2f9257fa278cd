#pragma once
#include "base/callback.h"
#include "base/reuse_proxy.h"
#include "core/assets/asset_cache_center.h"

// An asset, loaded or loading, that the resources of all scenes share. There is one object of a picture for
// all of them; of a template each scene has its own copies, which are kept for the next scene when they are
// given back.
class ResRole final : public Object {
public:
    enum class LoadStatus { Notload, Loading, Loaded };
    using Give = std::function<void(Object* object, int asyncId)>;

    ResRole(std::string path, const AssetClass& type) : path_(std::move(path)), type_(type) {}
    LoadStatus Status() const { return status_; }

    Ref<Object> Load();                                       // at once; also answers pending requests
    int LoadAsync(const Give& callback, LoadType loadType);   // 0 if the callback was called already
    void StopAsync(int asyncId);

    void Reset() {}   // required by the reuse pools
    void Dispose();
    bool Ishared() const { return &type_ != &assetClass<SceneObject>; }
    std::string Key() const { return KeyOf(path_, type_); }

    static std::string KeyOf(const std::string& path, const AssetClass& type) {
        return path + '\n' + type.name;
    }

private:
    struct AsyncElement {
        int id;
        Give callback;
    };

    void Take(const Ref<Object>& object);
    void StopLoad();

    const std::string path_;
    const AssetClass& type_;
    Ref<Object> res_;
    LoadStatus status_ = LoadStatus::Notload;
    int loadId_ = 0;
    std::vector<AsyncElement> waiting_;
};

struct ResRoleFactory : IReuseFactory<ResRole, std::string> {
    struct Request {
        const std::string& path;
        const AssetClass& type;
    };

    Ref<ResRole> Create(const std::string& key, std::span<const EventArg> expara) override;
    std::string IdentifyKey(const ResRole& role) override { return role.Key(); }
};

// The assets of one scene: whatever its panels and businesses load and don't give back is released with it.
//
//     icon = Core()->Resource().GetRes<Sprite>(path);
class CoreRes final : public IRelease {
public:
    CoreRes() : proxy_(ReuseProxyCreator::Create<ResRoleFactory>()) {}

    template <class T> Ref<T> GetRes(const std::string& path) {
        return static_cast<T*>(Role(path, assetClass<T>)->Load().get());
    }

    // The callback gets the object, or null, and the load's number. Returns that number, or 0 if the callback
    // was called already.
    template <class T>
    int GetResAsync(const std::string& path,
                    const std::type_identity_t<Callback<void(Ref<T>, int)>>& callback,
                    LoadType loadType = LoadType::Normal) {
        return Role(path, assetClass<T>)
            ->LoadAsync(
                [callback](Object* object, int id) {
                    if (callback) callback(static_cast<T*>(object), id);
                },
                loadType);
    }

    void RecycleRes(const Ref<Object>& object);   // keeps it for the next request
    void DisposeRes(const Ref<Object>& object);   // for good, unless another scene uses it, too
    void StopAsync(int asyncId);                  // the callback is never called

    void Dispose() { proxy_->Dispose(); }            // releases everything
    void Release() override { proxy_->Release(); }   // releases what was given back

private:
    Ref<ResRole> Role(const std::string& path, const AssetClass& type);
    const std::unique_ptr<IReuseProxy<ResRole, std::string>> proxy_;
};

using IRes = CoreRes;
