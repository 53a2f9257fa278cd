#pragma once
#include "base/callback.h"

// Not used yet: EventDispatcher takes plain callbacks (event_dispatcher.h).
// A callback together with an object that the listener needs; a set finds it by both.
template <class Delegate> struct EventListener {
    Delegate callback;
    Ref<Object> userData;

    bool operator==(const EventListener&) const = default;

    std::uint32_t HashCode() const noexcept {
        std::uint32_t hash = 23;
        if (callback) hash = hash * 17 + std::uint32_t(callback.Hash());
        if (!userData.Empty()) hash = hash * 17 + std::uint32_t(std::hash<const void*>{}(userData.get()));
        return hash;
    }
};

template <class Delegate> struct std::hash<EventListener<Delegate>> {
    std::size_t operator()(const EventListener<Delegate>& listener) const noexcept {
        return listener.HashCode();
    }
};
