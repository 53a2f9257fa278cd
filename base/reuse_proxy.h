#pragma once
#include "base/event_arg.h"
#include "base/reference_tool.h"
#include "base/reuse_warehouse.h"
#include "base/singleton.h"
#include <memory>
#include <span>
#include <unordered_map>
#include <vector>

// Reuse pools keep objects that are costly to create: actors, effects, skill buttons, loaded assets. They are
// requested by key: an id, a path.

// Creates the roles of one kind.
template <class T, class K> struct IReuseFactory {
    using Role = T;
    using Key = K;
    virtual ~IReuseFactory() = default;
    virtual Ref<T> Create(const K& key, std::span<const EventArg> expara) = 0;   // may return null
    virtual K IdentifyKey(const T& role) = 0;
};

// The pool itself. It counts how often each role was taken and not yet released, and disposes of the role
// when none are left.
template <class T, class K> class ReuseProxyGlobal final : public Object {
public:
    using Expara = std::span<const EventArg>;

    explicit ReuseProxyGlobal(std::unique_ptr<IReuseFactory<T, K>> factory) : factory_(std::move(factory)) {}

    IReuseFactory<T, K>& Factory() const { return *factory_; }

    Ref<T> Get(const K& key, Expara expara) {
        const auto shared = shared_.find(key);
        Ref<T> role = shared != shared_.end() ? shared->second : warehouse_.Get(key);
        if (!role) role = factory_->Create(key, expara);
        if (!role) return nullptr;
        reference_.Add(role);
        if (IsShareRole(*role)) shared_[key] = role;
        return role;
    }

    std::vector<Ref<T>> Cache(const K& key, int number, Expara expara) {
        std::vector<Ref<T>> roles;
        while (int(roles.size()) < number) {
            const Ref<T> role = factory_->Create(key, expara);
            if (!role) break;
            warehouse_.Recycle(key, role);
            roles.push_back(role);
            reference_.Add(role);
            if (IsShareRole(*role)) break;
        }
        return roles;
    }

    void Recycle(const Ref<T>& role) {
        if (!role.Empty() && !IsShareRole(*role)) warehouse_.Recycle(factory_->IdentifyKey(*role), role);
    }

    void Release(const Ref<T>& role, int refNum) {
        if (reference_.Sub(role, refNum) >= 1) return;
        reference_.Remove(role);
        const K key = factory_->IdentifyKey(*role);
        if (IsShareRole(*role)) {
            warehouse_.Recycle(key, role);
            shared_.erase(key);
        }
        warehouse_.Release(key, role);
    }

private:
    static bool IsShareRole(T& role) {
        if constexpr (IShared<T>)
            return role.Ishared();
        else
            return false;
    }

    const std::unique_ptr<IReuseFactory<T, K>> factory_;
    ReuseWarehouse<T, K> warehouse_;
    ReferenceTool<T> reference_;
    std::unordered_map<K, Ref<T>> shared_;   // shared roles that are in use
};

// Can release its idle objects when memory runs short.
struct IRelease {
    virtual void Release() = 0;

protected:
    ~IRelease() = default;
};

// One owner's access to a pool, such as a universe's. It remembers what the owner took and returned, so that
// exactly that is released when the owner ends.
template <class T, class K> class ReuseProxy final : public IRelease {
public:
    using Expara = std::initializer_list<EventArg>;   // what the factory may need besides the key

    explicit ReuseProxy(Ref<ReuseProxyGlobal<T, K>> global) : global_(std::move(global)) {}
    ReuseProxy(const ReuseProxy&) = delete;
    ReuseProxy& operator=(const ReuseProxy&) = delete;
    ~ReuseProxy() { Dispose(); }

    // Returns the key's shared role, an idle one, or a new one; null if the factory makes none.
    Ref<T> Get(const K& key, Expara expara = {}) {
        Ref<T> role = global_->Get(key, expara);
        if (role) reference_.Add(role);
        return role;
    }

    // Creates idle roles ahead of use.
    std::vector<Ref<T>> Cache(const K& key, int number = 1, Expara expara = {}) {
        std::vector<Ref<T>> roles = global_->Cache(key, number, expara);
        for (const auto& role : roles) {
            reference_.Add(role);
            referenceRecycle_.Add(role);
        }
        return roles;
    }

    // Returns a role, which is then idle and available to any owner.
    void Recycle(const Ref<T>& role) {
        if (role.Empty()) return;
        referenceRecycle_.Add(role);
        global_->Recycle(role);
    }

    // Returns a role for good. It is disposed of unless another owner has taken it, too.
    void Destroy(const Ref<T> role) {
        if (role.Empty()) return;
        const int referenceCount = reference_.GetReference(role);
        if (referenceCount == 0)
            return GameLogging::Error("Can't destroy an object that belongs to another owner");
        Recycle(role);
        reference_.Remove(role);
        referenceRecycle_.Remove(role);
        global_->Release(role, referenceCount);
    }

    // Disposes of the roles that the owner has returned, unless another owner has taken them since.
    void Release() override {
        const auto returned = std::exchange(referenceRecycle_, {});
        for (const auto& [role, count] : returned) {
            global_->Release(role, count);
            if (reference_.Sub(role, count) <= 0) reference_.Remove(role);
        }
    }

    // Releases everything that the owner took.
    void Dispose() {
        while (reference_.begin() != reference_.end()) {   // disposing of a role may release others
            const auto [role, count] = *reference_.begin();
            reference_.Remove(role);
            global_->Release(role, count);
        }
        referenceRecycle_.Clear();
    }

private:
    const Ref<ReuseProxyGlobal<T, K>> global_;
    ReferenceTool<T> reference_, referenceRecycle_;
};

template <class T, class K> using IReuseProxy = ReuseProxy<T, K>;

// Gives each owner its access. Every factory class has one pool, which is created on first use and destroyed
// with the singletons.
//     fxActor_ = ReuseProxyCreator::Create<FxActorFactory>();
class ReuseProxyCreator {
    template <class Factory> using Global = ReuseProxyGlobal<typename Factory::Role, typename Factory::Key>;

public:
    template <class Factory>
    static std::unique_ptr<IReuseProxy<typename Factory::Role, typename Factory::Key>> Create() {
        Ref<Global<Factory>>& pool = global<Factory>;
        if (!pool) {
            pool = make<Global<Factory>>(std::make_unique<Factory>());
            KeepSingleton(nullptr, [](void*) { global<Factory> = nullptr; });
        }
        return std::make_unique<IReuseProxy<typename Factory::Role, typename Factory::Key>>(pool);
    }

private:
    template <class Factory> static inline Ref<Global<Factory>> global;
};
