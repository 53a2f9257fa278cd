#pragma once
#include <algorithm>
#include <memory>

// Merges two adjacent sorted ranges, [first, middle) and [middle, last). `spare` has room for the first one.
template <class T, class First>
void MergeSorted(T* first, T* middle, T* last, T* spare, const First& goesFirst) {
    struct Left {
        T *next, *end, *to;
        ~Left() { std::move(next, end, to); }   // the rest fits the gap exactly, even after an exception
    } left{spare, std::move(first, middle, spare), first};
    while (left.next != left.end && middle != last)
        *left.to++ = std::move(goesFirst(*middle, *left.next) ? *middle++ : *left.next++);
}

template <class T, class First> void SortWith(T* spare, T* first, T* last, const First& goesFirst) {
    if (last - first > 16) {
        T* const middle = first + (last - first) / 2;
        SortWith(spare, first, middle, goesFirst);
        SortWith(spare, middle, last, goesFirst);
        return MergeSorted(first, middle, last, spare, goesFirst);
    }
    for (T* next = first; next != last; ++next) {
        T* const place = std::upper_bound(first, next, *next, goesFirst);
        T item = std::move(*next);
        std::move_backward(place, next, next + 1);
        *place = std::move(item);
    }
}

// Keeps the order of equal elements. Unlike std::sort it also tolerates a goesFirst(a, b) that contradicts
// itself or throws: it stays within the range and loses nothing.
template <class T, class First> void SortSafely(T* first, T* last, const First& goesFirst) {
    std::unique_ptr<T[]> spare;
    if (last - first > 16) spare = std::make_unique<T[]>((last - first) / 2);
    SortWith(spare.get(), first, last, goesFirst);
}
