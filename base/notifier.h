#pragma once
#include "base/callback.h"
#include "base/element.h"
#include "base/listeners.h"
#include <concepts>

// What all notifiers of a value share: the value, the previous value, and the listeners.
template <class T, class Listener> class TSimpleNotifierBase {
public:
    const T& Value() const noexcept { return value_; }
    const T& LastValue() const noexcept { return last_; }
    void RemoveListener(const Listener& listener) { listeners_.Remove(listener); }
    void RemoveAllListener() { listeners_.Clear(); }

    // Removes all listeners and sets the value to zero, whatever it was constructed with.
    void Clear() {
        RemoveAllListener();
        value_ = last_ = T{};
    }

protected:
    TSimpleNotifierBase(T value, T last) : value_(std::move(value)), last_(std::move(last)) {}

    template <class Tell> void Change(T value, Tell tell) {
        if (SameElement(value_, value)) return;
        last_ = std::exchange(value_, std::move(value));
        listeners_.ForEach(tell, value_, last_);
    }

    T value_, last_;
    Listeners<Listener> listeners_;
};

// A value that calls its listeners with (current, last) after each change, and a new listener at once.
template <class T> class TSimpleNotifier : public TSimpleNotifierBase<T, Callback<void(T, T)>> {
public:
    using Listener = Callback<void(T, T)>;

    explicit TSimpleNotifier(T value = T{}) : TSimpleNotifier::TSimpleNotifierBase(std::move(value), T{}) {}

    void SetValue(T value) {
        this->Change(std::move(value),
                     [](const Listener& listener, const T& now, const T& last) { listener(now, last); });
    }

    void AddListener(const Listener& listener) {
        this->listeners_.Add(listener);
        listener(this->value_, this->last_);
    }
};

template <class T> class TSimpleNotifierEnum : public TSimpleNotifier<T> {
    static_assert(std::is_enum_v<T>, "T must be an enumerated type");

public:
    using TSimpleNotifier<T>::TSimpleNotifier;
};

// A record that calls all its listeners after every write, and also when a listener is added.
template <class T> class StructValueNotifier {
public:
    using Listener = Callback<void(T)>;

    const T& Value() const noexcept { return value_; }

    void SetValue(const T& value) {
        value_ = value;
        Notify();
    }

    void AddListener(const Listener& listener) {
        listeners_.Add(listener);
        Notify();
    }

    void RemoveListener(const Listener& listener) { listeners_.Remove(listener); }
    void RemoveAllListener() { listeners_.Clear(); }
    void Clear() { value_ = T{}; }   // doesn't notify the listeners, and keeps them

private:
    void Notify() {
        listeners_.ForEach([this](const Listener& listener) { listener(value_); });
    }

    T value_{};
    Listeners<Listener> listeners_;
};
