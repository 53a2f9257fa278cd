#pragma once
#include "base/callback.h"
#include "base/pooled_list.h"

// Callbacks that are called together, in the order of their slots. They may add, remove or destroy one
// another meanwhile.
template <class... Args> class Multicast {
public:
    using Listener = Callback<void(Args...)>;
    void Add(const Listener& listener) { listeners_.Add(listener); }
    void Remove(const Listener& listener) { listeners_.Remove(listener); }
    void Clear() { listeners_.Clear(); }
    void operator()(Args... args) const {
        for (std::size_t i = 0; i < listeners_.EndIndex(); ++i)
            if (const Listener listener = listeners_[i]) listener(args...);
    }

private:
    TPooledList<Listener> listeners_;
};
