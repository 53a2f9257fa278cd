#pragma once
#include <algorithm>

// Merges two sorted neighbours, [first, middle) and [middle, last).
template <class T, class First> void MergeInPlace(T* first, T* middle, T* last, const First& goesFirst) {
    if (first == middle || middle == last) return;
    if (last - first == 2) {
        if (goesFirst(*middle, *first)) std::swap(*first, *middle);
        return;
    }
    T *left, *right;
    if (middle - first > last - middle) {
        left = first + (middle - first) / 2;
        right = std::lower_bound(middle, last, *left, goesFirst);
    } else {
        right = middle + (last - middle) / 2;
        left = std::upper_bound(first, middle, *right, goesFirst);
    }
    middle = std::rotate(left, middle, right);
    MergeInPlace(first, left, middle, goesFirst);
    MergeInPlace(middle, right, last, goesFirst);
}

// Sorts where the elements are, and leaves in their order those that are equal. Unlike std::sort it also
// bears a goesFirst(a, b) that contradicts itself or throws: it stays within the range and loses nothing.
template <class T, class First> void SortInPlace(T* first, T* last, const First& goesFirst) {
    if (last - first <= 16) {
        for (T* next = first; next != last; ++next)
            std::rotate(std::upper_bound(first, next, *next, goesFirst), next, next + 1);
        return;
    }
    T* const middle = first + (last - first) / 2;
    SortInPlace(first, middle, goesFirst);
    SortInPlace(middle, last, goesFirst);
    MergeInPlace(first, middle, last, goesFirst);
}
