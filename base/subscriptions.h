#pragma once
#include "base/callback.h"

// What an object listens to while it is shown, or for as long as it lives. Clear() ends all of it at once,
// whatever became of the sources.
//
//     void Panel::OnShow() { player.Level.AddListener(listening_.bind<&Panel::OnLevel>(this)); }
//     void Panel::OnHide() { listening_.Clear(); }
class Subscriptions {
public:
    Subscriptions() = default;
    Subscriptions(const Subscriptions&) = delete;
    ~Subscriptions() { Clear(); }

    template <auto Method> struct Tied {
        Tie* tie;
        template <class Signature> operator Callback<Signature>() const {
            return Callback<Signature>::template Through<Method>(tie);
        }
    };
    // Always of the object whose member this is.
    template <auto Method> Tied<Method> bind(typename MethodOf<Method>::Class* owner) {
        if (tie_ == nullptr) tie_ = make<Tie>(const_cast<Object*>(static_cast<const Object*>(owner)));
        return {tie_.get()};
    }

    void Clear() {
        if (tie_ == nullptr) return;
        tie_->Cut();
        tie_ = nullptr;
    }

private:
    Ref<Tie> tie_;
};
