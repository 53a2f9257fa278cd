#pragma once
#include "base/notifier.h"

// The arguments of a listener interface's operation: (current, last), in some cases with an index before
// them.
template <class Operation> struct ValueOperation;

template <class I, class T> struct ValueOperation<void (I::*)(T, T)> {
    using Interface = I;
    using Value = T;
    static constexpr bool indexed = false;
};

template <class I, class T> struct ValueOperation<void (I::*)(int, T, T)> {
    using Interface = I;
    using Value = T;
    static constexpr bool indexed = true;
};

template <auto Operation> using InterfaceOf = typename ValueOperation<decltype(Operation)>::Interface;
template <auto Operation> using ValueOf = typename ValueOperation<decltype(Operation)>::Value;

enum class NewListener { CalledAtOnce, Waits };

// A value whose listeners are objects that implement an interface: after each change it calls that
// interface's one operation on them.
template <auto Operation, NewListener newListener = NewListener::CalledAtOnce>
class StructNotifier : public TSimpleNotifierBase<ValueOf<Operation>, ListenerRef<InterfaceOf<Operation>>> {
    using T = ValueOf<Operation>;

public:
    using Listener = ListenerRef<InterfaceOf<Operation>>;

    explicit StructNotifier(T value = T{}, int index = 0)
        : StructNotifier::TSimpleNotifierBase(value, value), index_(index) {}

    int Index() const noexcept { return index_; }

    void SetValue(T value) {
        this->Change(std::move(value), [this](const Listener& listener, const T& now, const T& last) {
            Call(listener, now, last);
        });
    }

    void AddListener(const Listener& listener) {
        this->listeners_.Add(listener);
        if (newListener == NewListener::CalledAtOnce) Call(listener, this->value_, this->last_);
    }

private:
    void Call(const Listener& listener, const T& now, const T& last) const {
        const auto alive = listener.operator->();
        if constexpr (ValueOperation<decltype(Operation)>::indexed)
            (alive.listener->*Operation)(index_, now, last);
        else
            (alive.listener->*Operation)(now, last);
    }

    int index_;
};
