#pragma once
#include "base/object.h"
#include <algorithm>
#include <vector>

// Objects that wait their turn, each once; the first that came goes first.
template <class T> class CacheSet {
public:
    int Count() const noexcept { return int(list_.size()); }
    Ref<T> operator[](int index) const { return index < Count() ? list_.at(std::size_t(index)) : nullptr; }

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
    // Disposes all that it holds.
    void Dispose() {
        for (const auto& object : std::exchange(list_, {})) object->Dispose();
    }

private:
    std::vector<Ref<T>> list_;
};
