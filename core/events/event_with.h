#pragma once
#include "base/callback.h"
#include "base/event_arg.h"
#include <vector>

class UIEventManager;

struct Nothing {};
template <class T> struct Maybe {};   // marks an argument that the event doesn't always have

namespace event_with {
template <class T> struct Argument {
    using Type = T;
    static constexpr bool optional = false;
};

template <class T> struct Argument<Maybe<T>> {
    using Type = T;
    static constexpr bool optional = true;
};

template <> struct Argument<EventArg> : Argument<Maybe<EventArg>> {};

// What a method's parameter refers to: for const Ref<Pet>&, as for Pet&, a Pet.
template <class P> struct Parameter {
    using Type = P;
};

template <class T> struct Parameter<Ref<T>> {
    using Type = T;
};

// Whether a method's parameter can take this argument.
template <class T, class P>
constexpr bool takes = std::is_convertible_v<T*, typename Parameter<std::remove_cvref_t<P>>::Type*>;
template <class P> constexpr bool takes<EventArg, P> = true;
template <class T, class P> constexpr bool takes<Maybe<T>, P> = std::is_same_v<P, const EventArg&>;

// Whether a method with these parameters can listen to an event with this argument. It may ignore the
// argument, or also take the sender.
template <class T, class Parameters> constexpr bool fits = false;
template <class T> constexpr bool fits<T, std::tuple<>> = true;
template <class T, class P> constexpr bool fits<T, std::tuple<P>> = takes<T, P>;
template <class P> constexpr bool fits<Maybe<Nothing>, std::tuple<P>> = false;
template <class T, class P> constexpr bool fits<T, std::tuple<const EventArg&, P>> = takes<T, P>;
}   // namespace event_with

// The number of an event, with the type of its argument and its bus: the class on which it is raised. An
// EventWith<Maybe<T>> may also have no argument, an EventWith<> never has one, and an EventWith<EventArg> has
// one of several types. The compiler checks where events are raised and with what, and which methods listen
// where.
template <class T = Maybe<Nothing>, class Bus = UIEventManager> struct EventWith {
    int id;
    constexpr operator int() const { return id; }

    // Wraps what the event is raised with: a value, a text, a record, or a pointer to an object. The argument
    // of another event is passed on unchecked.
    static EventArg Argument() {
        static_assert(event_with::Argument<T>::optional, "this event needs an argument");
        return {};
    }

    template <class V> static EventArg Argument(V&& value) {
        using Type = typename event_with::Argument<T>::Type;
        if constexpr (std::is_same_v<std::remove_cvref_t<V>, EventArg> || std::is_same_v<Type, EventArg> ||
                      (std::is_same_v<Type, std::string> && std::is_convertible_v<V, std::string_view>))
            return value;
        else if constexpr (requires { requires std::is_convertible_v<decltype(&*value), Type*>; })
            return value;
        else if constexpr (!std::is_same_v<std::remove_cvref_t<V>, Type> ||
                           std::is_base_of_v<Object, std::remove_cvref_t<V>>)
            static_assert(!sizeof(V), "this event carries another type");
        else if constexpr (std::is_class_v<Type>)
            return EventArg::Record(value);
        else
            return value;
    }
};

// The event's number. It must be raised on this bus.
template <class Bus, class T, class Own> constexpr int NumberOn(EventWith<T, Own> event) {
    static_assert(std::is_same_v<Own, Bus>, "this event is raised on another bus: its events.ids names it");
    return event.id;
}

// The same for a method that is to listen to the event.
template <class Bus, auto Method, class T, class Own> constexpr int NumberFor(EventWith<T, Own> event) {
    static_assert(event_with::fits<T, typename MethodOf<Method>::Arguments>,
                  "this event carries another type than the method takes (or its header isn't included)");
    return NumberOn<Bus>(event);
}
