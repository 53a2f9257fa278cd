#pragma once
#include "base/callback.h"

// Everything that an object listens to while it is shown, or for as long as it lives. Clear() ends all of it
// at once, whatever has become of the sources.
//
//     void Panel::OnShow() {
//         player.Level.AddListener(listening_.bind<&Panel::OnLevel>(this));
//         hero->Alive.AddListener(listening_.listener(this));   // Panel is an IAliveEvent
//     }
//     void Panel::OnHide() { listening_.Clear(); }
//
// Both functions take the object that owns this member. To leave a single source:
// RemoveListener(bind<…>(this)).
class Subscriptions {
public:
    Subscriptions() = default;
    Subscriptions(const Subscriptions&) = delete;
    Subscriptions& operator=(const Subscriptions&) = delete;
    ~Subscriptions() { Clear(); }

    template <auto Method> Bound<Method> bind(typename MethodOf<Method>::Class* owner) {
        return {Tie(owner)};
    }

    template <class T> struct Tied {
        Weak<Object> tie;
        T* owner;
        template <class Interface> operator ListenerRef<Interface>() const { return {tie, owner}; }
    };

    template <class T> Tied<T> listener(T* owner) { return {Tie(owner), owner}; }

    void Clear() {
        if (tie_.life_) tie_.life_->object = nullptr;
        tie_ = {};
    }

private:
    const Weak<Object>& Tie(const Object* owner) {
        if (!tie_.life_) tie_.life_ = new Object::Life{owner, 1};
        return tie_;
    }

    Weak<Object> tie_;   // a separate weak reference to the owner: Clear() cuts it, and no others
};
