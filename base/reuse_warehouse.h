#pragma once
#include "base/cache_set.h"
#include "base/class_name.h"
#include "base/game_logging.h"
#include "base/ordered_map.h"

// Objects in reuse pools are called roles. Reset() is called when a role becomes idle, Dispose() at its end.
template <class T>
concept IReuse = requires(T& role) {
    role.Reset();
    role.Dispose();
};

// A class whose roles, or some of them, are shared by all who request the same key.
template <class T>
concept IShared = requires(T& role) {
    { role.Ishared() } -> std::same_as<bool>;
};

// The idle roles of a reuse pool by key, longest idle first.
template <class T, class K> class ReuseWarehouse {
public:
    // Null if none is idle.
    Ref<T> Get(const K& key) { return idle_[key].Pop(); }

    void Recycle(const K& key, const Ref<T>& role) {
        static_assert(IReuse<T>);
        if (role.Empty()) return;
        if constexpr (requires { key.empty(); })
            if (key.empty())
                return GameLogging::Fatal(9010, "Can't return a {1} to the pool of {0}: it has no key",
                                          ClassName(typeid(T)), ClassName(typeid(*role)));
        CacheSet<T>& idle = idle_[key];
        role->Reset();
        idle.Push(role);
    }

    // Disposes of a role, idle or not.
    void Release(const K& key, const Ref<T> role) {
        const auto idle = idle_.find(key);
        if (role.Empty() || idle == idle_.end()) return;
        idle->second.Remove(role);
        role->Dispose();
    }

    void Release() {
        while (!idle_.empty()) {
            CacheSet<T> idle = std::move(idle_.begin()->second);
            idle_.erase(idle_.begin());
            idle.Dispose();
        }
    }

private:
    OrderedMap<K, CacheSet<T>> idle_;
};
