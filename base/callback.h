#pragma once
#include "base/object.h"

template <class Signature> class Callback;

template <auto Method> struct MethodOf;
template <class C, class R, class... Args, R (C::*M)(Args...)> struct MethodOf<M> { using Class = C; };
template <class C, class R, class... Args, R (C::*M)(Args...) const> struct MethodOf<M> {
    using Class = const C;
};

// What a listener's registrations hang on while it listens; see Subscriptions.
struct Tie final : Object {
    explicit Tie(Object* o) : owner(o) {}
    void Cut() {
        MarkDestroyed();
        owner = nullptr;
    }
    Object* owner;
};

// A method bound to an object: 16 bytes, no allocation, equal when made afresh from the same two.
// It doesn't keep its object alive, except while it is being called; with its object gone or destroyed it is
// empty.
template <class R, class... Args> class Callback<R(Args...)> {
public:
    Callback() = default;

    template <auto Method> static Callback To(typename MethodOf<Method>::Class* object) {
        using Class = typename MethodOf<Method>::Class;
        Callback callback;
        callback.object_ = Weak<Object>(object);
        callback.call_ = [](Object* target, Args... args) -> R {
            return (static_cast<Class*>(target)->*Method)(static_cast<Args&&>(args)...);
        };
        return callback;
    }
    template <auto Method> static Callback Through(Tie* tie) {
        using Class = typename MethodOf<Method>::Class;
        Callback callback;
        callback.object_ = Weak<Object>(tie);
        callback.call_ = [](Object* target, Args... args) -> R {
            const Ref<Object> owner = static_cast<Tie*>(target)->owner;
            return (static_cast<Class&>(*owner).*Method)(static_cast<Args&&>(args)...);
        };
        return callback;
    }

    R operator()(Args... args) const {
        const Ref<Object> alive = object_.get();
        if (!alive) [[unlikely]]
            throw NullReference();
        return call_(alive.get(), static_cast<Args&&>(args)...);
    }
    explicit operator bool() const noexcept {
        const Object* object = object_.get();
        return object && !object->Destroyed();
    }
    bool operator==(const Callback&) const = default;

private:
    Weak<Object> object_;
    R (*call_)(Object*, Args...) = nullptr;
};

template <auto Method> struct Bound {
    typename MethodOf<Method>::Class* object;
    template <class Signature> operator Callback<Signature>() const {
        return Callback<Signature>::template To<Method>(object);
    }
};

// level.AddListener(bind<&Panel::OnLevel>(this));
template <auto Method> Bound<Method> bind(typename MethodOf<Method>::Class* object) { return {object}; }
