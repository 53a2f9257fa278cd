#pragma once
#include "base/object.h"
#include <algorithm>
#include <vector>

// A queue that holds each object only once; first in, first out.
template <class T> class CacheSet {
public:
    int Count() const noexcept { return int(list_.size()); }
    Ref<T> operator[](int index) const { return index < Count() ? list_.at(index) : nullptr; }

    void Push(Ref<T> object) {
        if (std::ranges::find(list_, object) == list_.end()) list_.push_back(std::move(object));
    }

    Ref<T> Pop() {
        const Ref<T> first = Peek();
        if (Count() > 0) list_.erase(list_.begin());
        return first;
    }

    Ref<T> Peek() const { return (*this)[0]; }
    void Remove(const Ref<T>& object) { std::erase(list_, object); }

    // Disposes of all objects in it.
    void Dispose() {
        for (const auto& object : std::exchange(list_, {})) object->Dispose();
    }

private:
    std::vector<Ref<T>> list_;
};
