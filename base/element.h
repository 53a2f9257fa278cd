#pragma once
#include "base/object.h"
#include <concepts>
#include <iterator>
#include <type_traits>

// Helpers that all containers share.

// Whether two elements are equal: by value, or by the objects' own Equals if they have one.
template <class T> bool SameElement(const T& a, const T& b) {
    if constexpr (std::floating_point<T>)
        return a == b || (a != a && b != b);
    else if constexpr (requires {
                           { a->Equals(b) } -> std::same_as<bool>;
                       })
        return a == b || (a && b && a->Equals(b));
    else
        return a == b;
}

template <class T>
concept Walkable = requires(T& items) {
    std::begin(items);
    std::end(items);
};

// What a loop gets for each element: a reference to a value, but a Ref to an object, since the object may
// remove itself within the loop.
template <class T> struct Turn {
    using Type = T&;
};

template <class T> struct Turn<Ref<T>> {
    using Type = Ref<T>;
};

template <class T> struct Turn<const Ref<T>> {
    using Type = Ref<T>;
};

// Whether a function is missing: an empty std::function, Callback or pointer.
template <class Function> bool IsMissing(const Function& function) {
    if constexpr (std::is_constructible_v<bool, const Function&>)
        return !static_cast<bool>(function);
    else
        return false;
}
