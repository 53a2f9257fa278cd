#pragma once
#include "base/callback.h"
#include "base/listeners.h"

// Callbacks that are called together, in the order of their slots.
template <class... Args> class Multicast {
public:
    using Listener = Callback<void(Args...)>;
    void Add(const Listener& listener) { listeners_.Add(listener); }
    void Remove(const Listener& listener) { listeners_.Remove(listener); }
    void Clear() { listeners_.Clear(); }

    void operator()(Args... args) {
        listeners_.ForEach([&](const Listener& listener) { listener(args...); });
    }

    // Runs call(listener) for each listener, so that the caller can catch the errors of each one separately.
    template <class Call> void ForEach(const Call& call) { listeners_.ForEach(call); }

private:
    Listeners<Listener> listeners_;
};
