#pragma once
#include "base/tools/better_list.h"

// Objects kept for reuse; last in, first out.
template <class T> class CachePool {
public:
    explicit CachePool(int size = TBetterDefine::Size8) : listPool_(size) {}

    int Count() const noexcept { return listPool_.Count(); }
    void Push(Ref<T> object) { listPool_.Push(std::move(object)); }
    Ref<T> Pop() { return listPool_.Pop(); }
    Ref<T> Peek() const { return listPool_.Peek(); }
    // Disposes of all objects in it.
    void Dispose() {
        for (const auto& object : listPool_) object->Dispose();
        listPool_.Dispose();
    }

private:
    TBetterList<Ref<T>> listPool_;
};
