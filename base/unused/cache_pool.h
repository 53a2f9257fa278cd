#pragma once
#include "base/unused/better_list.h"

// Not used yet: ReuseProxy keeps objects for reuse (reuse_proxy.h).
// Objects kept for reuse; last in, first out.
template <class T> class CachePool {
public:
    explicit CachePool(int size = TBetterDefine::Size8) : pool_(size) {}

    int Count() const noexcept { return pool_.Count(); }
    void Push(Ref<T> object) { pool_.Push(std::move(object)); }
    Ref<T> Pop() { return pool_.Pop(); }
    Ref<T> Peek() const { return pool_.Peek(); }

    // Disposes of all objects in it.
    void Dispose() {
        for (const auto& object : pool_) object->Dispose();
        pool_.Dispose();
    }

private:
    TBetterList<Ref<T>> pool_;
};
