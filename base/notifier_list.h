#pragma once
#include "base/callback.h"
#include "base/element.h"
#include "base/listeners.h"
#include <algorithm>
#include <iterator>
#include <vector>

// A list of objects that calls its listeners with the whole list after each change, even if it changed
// nothing, and a new listener at once.
template <class T> class TSimpleNotifierList {
public:
    using List = std::vector<Ref<T>>;
    using Listener = Callback<void(const List&)>;

    int Count() const noexcept { return int(list_.size()); }
    Ref<T> Get(int index = 0) const { return index < Count() ? list_.at(index) : nullptr; }   // or null
    const List& GetAll() const noexcept { return list_; }

    void Add(Ref<T> item) {
        list_.push_back(std::move(item));
        NotifyChanged();
    }

    void AddRange(List items) {
        std::move(items.begin(), items.end(), std::back_inserter(list_));
        NotifyChanged();
    }

    void Set(List items) {
        list_ = std::move(items);
        NotifyChanged();
    }

    void Remove(const Ref<T>& item) {
        const auto found =
            std::find_if(list_.begin(), list_.end(), [&](auto& other) { return SameElement(other, item); });
        if (found != list_.end()) list_.erase(found);
        NotifyChanged();
    }

    void Clear() {
        list_.clear();
        NotifyChanged();
    }

    // comparison(a, b) is negative if a comes first, and positive if b does.
    template <class Comparison> void Sort(Comparison comparison) {
        // std::stable_sort also survives a comparison that contradicts itself.
        std::stable_sort(list_.begin(), list_.end(),
                         [&](const Ref<T>& a, const Ref<T>& b) { return comparison(*a, *b) < 0; });
        NotifyChanged();
    }

    // Listening doesn't change the list, so read access is enough for it.
    void AddListener(const Listener& listener) const {
        listeners_.Add(listener);
        listener(list_);
    }

    void RemoveListener(const Listener& listener) const { listeners_.Remove(listener); }
    void RemoveAllListener() { listeners_.Clear(); }

    void NotifyChanged() const {
        listeners_.ForEach([this](const Listener& listener) { listener(list_); });
    }

private:
    List list_;
    mutable Listeners<Listener> listeners_;
};

// How a model hands out such a list: views may read it and listen to it, the business may also change it.
template <class T> using INotifier = const TSimpleNotifierList<T>;
template <class T> using IUIData = const TSimpleNotifierList<T>;
template <class T> using IBusinessData = TSimpleNotifierList<T>;

template <class T> class TSNList {
public:
    INotifier<T>& NotifierData() const noexcept { return list_; }
    IUIData<T>& UIData() const noexcept { return list_; }
    IBusinessData<T>& BusinessData() noexcept { return list_; }
    void Clear() { list_.Clear(); }

private:
    TSimpleNotifierList<T> list_;
};
