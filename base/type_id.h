#pragma once

// Tells classes apart, exactly: a derived class has another id than its base. Comparing two costs no more
// than comparing two pointers.
using TypeId = const void*;

template <class T> inline constexpr char typeMark = 0;
template <class T> inline constexpr TypeId typeId = &typeMark<T>;
