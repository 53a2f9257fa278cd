#pragma once
// For benchmarks: counts the program's calls of malloc, including those by `new`. Include it in exactly one
// source.
#include <cstddef>

inline std::size_t allocations = 0;
extern "C" void* __libc_malloc(std::size_t size);
extern "C" void* malloc(std::size_t size) noexcept {
    ++allocations;
    return __libc_malloc(size);
}
