#pragma once
#include "base/better_list.h"

// Objects that wait their turn, each once; the first that came goes first.
template <class T> class CacheSet {
public:
    explicit CacheSet(int capacity = TBetterDefine::Size8) : list_(capacity) {}

    int Count() const noexcept { return list_.Count(); }
    Ref<T> operator[](int index) const { return index < Count() ? list_[index] : nullptr; }
    auto begin() const { return list_.begin(); }
    auto end() const { return list_.end(); }

    void Push(Ref<T> object) {
        if (!list_.Contains(object)) list_.Add(std::move(object));
    }
    Ref<T> Pop() {
        const Ref<T> first = Peek();
        if (Count() > 0) list_.RemoveAt(0);
        return first;
    }
    Ref<T> Peek() const { return (*this)[0]; }
    void Remove(const Ref<T>& object) { list_.Remove(object); }
    // Disposes all that it holds.
    void Dispose() {
        for (const auto& object : list_) object->Dispose();
        list_.Clear();
    }

private:
    TBetterList<Ref<T>> list_;
};
