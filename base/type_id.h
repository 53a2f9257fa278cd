#pragma once

// Identifies exact classes: a derived class has a different id from its base. Comparing two ids is as cheap
// as comparing two pointers.
using TypeId = const void*;

template <class T> inline constexpr char typeMark = 0;
template <class T> inline constexpr TypeId typeId = &typeMark<T>;
