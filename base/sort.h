#pragma once
#include <algorithm>
#include <memory>

// Merges two sorted neighbours, [first, middle) and [middle, last). `spare` has room for the first.
template <class T, class First>
void MergeSorted(T* first, T* middle, T* last, T* spare, const First& goesFirst) {
    struct Left {
        T *next, *end, *to;
        ~Left() { std::move(next, end, to); }   // those left over fit the gap exactly, whenever it ends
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

// Leaves equal elements in their order. Unlike std::sort it also bears a goesFirst(a, b) that contradicts
// itself or throws: it stays within the range and loses nothing.
template <class T, class First> void SortSafely(T* first, T* last, const First& goesFirst) {
    std::unique_ptr<T[]> spare;
    if (last - first > 16) spare = std::make_unique<T[]>((last - first) / 2);
    SortWith(spare.get(), first, last, goesFirst);
}
