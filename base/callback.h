#pragma once
#include "base/object.h"
#include <functional>
#include <tuple>

class EventArg;

template <auto Method> struct MethodOf;

template <class C, class R, class... Args, R (C::*M)(Args...)> struct MethodOf<M> {
    using Class = C;
    using Arguments = std::tuple<Args...>;
};

template <class C, class R, class... Args, R (C::*M)(Args...) const> struct MethodOf<M> {
    using Class = const C;
    using Arguments = std::tuple<Args...>;
};

// Extracts the value that a handler expects from the event's argument; specialized for EventArg.
template <class Argument, class T> struct Unpack;

// A method bound to an object, in 16 bytes. It keeps its object alive only during a call, and tests false
// once the object is gone or destroyed. Two callbacks are equal if they call the same method of the same
// object. The method may leave out the last arguments, or all. From an event it takes the value; see
// EventArg.
template <class Signature> class Callback;

template <class R, class... Args> class Callback<R(Args...)> {
public:
    Callback() = default;

    template <auto Method> static Callback To(Weak<Object> object) {
        using Class = typename MethodOf<Method>::Class;
        using Wanted = typename MethodOf<Method>::Arguments;
        constexpr std::size_t count = std::tuple_size_v<Wanted>;
        constexpr bool isEvent = (std::is_same_v<Args, const EventArg&> || ...);
        static_assert(!isEvent || count <= sizeof...(Args), "this event has no sender");
        Callback callback;
        callback.object_ = std::move(object);
        callback.call_ = [](Object* target, Args... args) -> R {
            if constexpr (std::is_invocable_v<decltype(Method), Class*, Args...>)
                return (static_cast<Class*>(target)->*Method)(static_cast<Args&&>(args)...);
            else if constexpr (count == 0)
                return (static_cast<Class*>(target)->*Method)();
            else if constexpr (!isEvent)
                return CallWithFirst<Method>(*static_cast<Class*>(target), std::make_index_sequence<count>(),
                                             std::forward_as_tuple(static_cast<Args&&>(args)...));
            else {   // passes the value held by the last argument, behind the first one if it wants both
                using Value = std::remove_cvref_t<std::tuple_element_t<count - 1, Wanted>>;
                const auto all = std::tie(args...);
                const auto& last = std::get<sizeof...(Args) - 1>(all);
                const auto value = Unpack<std::remove_cvref_t<decltype(last)>, Value>::From(last);
                if (!value) return;
                if constexpr (count == 1)
                    (static_cast<Class*>(target)->*Method)(*value);
                else
                    (static_cast<Class*>(target)->*Method)(std::get<0>(all), *value);
            }
        };
        return callback;
    }

    R operator()(Args... args) const {
        const Ref<Object> alive = object_.get();
        if (!alive) [[unlikely]]
            throw NullReference();
        return call_(alive.get(), static_cast<Args&&>(args)...);
    }

    explicit operator bool() const noexcept { return bool(object_); }

    bool operator==(const Callback& other) const noexcept {
        return call_ == other.call_ && object_.get() == other.object_.get();
    }

    std::size_t Hash() const noexcept {
        return std::hash<const void*>{}(object_.get()) * 31 + std::hash<decltype(call_)>{}(call_);
    }

private:
    template <auto Method, class Class, std::size_t... I, class All>
    static R CallWithFirst(Class& target, std::index_sequence<I...>, All&& all) {
        return (target.*Method)(std::get<I>(std::move(all))...);
    }

    Weak<Object> object_;
    R (*call_)(Object*, Args...) = nullptr;
};

template <auto Method> struct Bound {
    Weak<Object> object;

    template <class Signature> operator Callback<Signature>() const {
        return Callback<Signature>::template To<Method>(object);
    }
};

// level.AddListener(bind<&Panel::OnLevel>(this));
template <auto Method> Bound<Method> bind(typename MethodOf<Method>::Class* object) { return {object}; }

// Refers to an object that listens by implementing an interface; like a callback, it keeps the object alive
// only during a call. Any object that implements the interface converts: actor.Alive.AddListener(this).
template <class Interface> class ListenerRef {
public:
    ListenerRef() = default;
    template <class T> ListenerRef(T* listener) : object_(listener), listener_(listener) {}

    template <class T>
    ListenerRef(Weak<Object> object, T* listener) : object_(std::move(object)), listener_(listener) {}

    struct Alive {
        Ref<Object> object;
        Interface* listener;
        Interface* operator->() const noexcept { return listener; }
    };

    // Keeps the object alive until the call has returned.
    Alive operator->() const {
        Ref<Object> object = object_.get();
        if (!object) [[unlikely]]
            throw NullReference();
        return {std::move(object), listener_};
    }

    explicit operator bool() const noexcept { return bool(object_); }

    bool operator==(const ListenerRef& other) const noexcept {
        return listener_ == other.listener_ && object_.get() == other.object_.get();
    }

private:
    Weak<Object> object_;
    Interface* listener_ = nullptr;
};
