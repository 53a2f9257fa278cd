#pragma once
#include "base/object.h"
#include <concepts>
#include <iterator>
#include <type_traits>

// What the containers have in common about their elements.

// Whether two elements count as the same: values by value, objects by their own Equals if they have one.
template <class T> bool SameElement(const T& a, const T& b) {
    if constexpr (std::floating_point<T>)
        return a == b || (a != a && b != b);
    else if constexpr (requires {
                           { a->Equals(b) } -> std::same_as<bool>;
                       })
        return a == b || (a != nullptr && b != nullptr && a->Equals(b));
    else
        return a == b;
}

template <class T>
concept Walkable = requires(T& items) {
    std::begin(items);
    std::end(items);
};

// What a walk gives for each element: values where they are, objects held for their turn, since they may
// remove themselves in it.
template <class T> struct Turn {
    using Type = T&;
};
template <class T> struct Turn<Ref<T>> {
    using Type = Ref<T>;
};
template <class T> struct Turn<const Ref<T>> {
    using Type = Ref<T>;
};

// Whether a function was left out: a std::function, a Callback or a pointer that is empty.
template <class Function> bool IsMissing(const Function& function) {
    if constexpr (std::is_constructible_v<bool, const Function&>)
        return !static_cast<bool>(function);
    else
        return false;
}
