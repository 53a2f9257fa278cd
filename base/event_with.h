#pragma once
#include "base/callback.h"
#include "base/event_arg.h"
#include <vector>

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

// What a method's parameter refers to: for const Ref<Pet>&, as for Pet&, a Pet.
template <class P> struct Parameter {
    using Type = P;
};
template <class T> struct Parameter<Ref<T>> {
    using Type = T;
};

// Whether a method with these parameters can listen to an event with this argument.
template <class T, class Parameters> constexpr bool fits = true;   // methods may ignore the argument
template <class T, class P>
constexpr bool fits<T, std::tuple<P>> =
    std::is_same_v<P, const EventArg&> ||
    (!Argument<T>::optional && std::is_convertible_v<T*, typename Parameter<std::remove_cvref_t<P>>::Type*>);
}   // namespace event_with

// The number of an event, with the type of its argument. An EventWith<Maybe<T>> may also have none, and an
// EventWith<> never has one. The compiler checks what events are raised with, and which methods listen.
template <class T = Maybe<Nothing>> struct EventWith {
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
        if constexpr (std::is_same_v<std::remove_cvref_t<V>, EventArg> ||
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

// The number of an event that this method can listen to.
template <auto Method> struct EventFor {
    int id;
    EventFor(int event) : id(event) {}
    template <class T> EventFor(EventWith<T> event) : id(event) {
        static_assert(event_with::fits<T, typename MethodOf<Method>::Arguments>,
                      "this event carries another type than the method takes (or its header isn't included)");
    }
    operator int() const { return id; }
};
