#pragma once
#include "base/callback.h"
#include "base/pooled_list.h"
#include <concepts>

// Whether writing `next` over `current` changes nothing. Objects decide by their own Equals.
template <class T> bool SameValue(const T& current, const T& next) {
    if constexpr (std::floating_point<T>)
        return current == next || (current != current && next != next);
    else
        return current == next;
}
template <class T> bool SameValue(const Ref<T>& current, const Ref<T>& next) {
    return current == nullptr ? next == nullptr : current->Equals(next);
}

// A value that calls its listeners with (current, last) after each change, and a new listener at once.
template <class T> class TSimpleNotifier {
public:
    using Listener = Callback<void(T, T)>;

    explicit TSimpleNotifier(T value = T{}) : value_(std::move(value)) {}

    const T& Value() const noexcept { return value_; }
    const T& LastValue() const noexcept { return last_; }
    void SetValue(T value) {
        if (SameValue(value_, value)) return;
        last_ = std::exchange(value_, std::move(value));
        for (std::size_t i = 0; i < listeners_.EndIndex(); ++i)
            if (const Listener listener = listeners_[i]) listener(value_, last_);
    }
    void AddListener(const Listener& listener) {
        listeners_.Add(listener);
        listener(value_, last_);
    }
    void RemoveListener(const Listener& listener) { listeners_.Remove(listener); }
    void RemoveAllListener() { listeners_.Clear(); }
    void Clear() {
        RemoveAllListener();
        value_ = last_ = T{};
    }

private:
    T value_, last_{};
    TPooledList<Listener> listeners_;
};
