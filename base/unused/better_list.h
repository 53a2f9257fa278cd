/*
 * Keeps the elements in one array that the list owns, with the first size_ slots in use. Whatever
 * adds elements gets its room from EnsureCapacity(), and inserting also shifts the tail in Open().
 * Removing ends in Truncate() or Pop(), which overwrite freed slots with T{} so that the list lets
 * go of what they held; only clearing plain values skips that. Arguments are checked before
 * anything changes, so the private helpers rely on valid ones.
 */
#pragma once
#include "base/element.h"
#include "base/sort.h"
#include "base/unused/throw_helper.h"
#include <initializer_list>
#include <iterator>
#include <limits>
#include <memory>
#include <span>
#include <vector>

// Common initial capacities for lists.
struct TBetterDefine {
    static constexpr int Size0 = 0, Size1 = 1, Size2 = 2, Size4 = 4, Size8 = 8, Size16 = 16, Size32 = 32,
                         Size48 = 48, Size64 = 64, Size80 = 80, Size96 = 96, Size128 = 128, Size144 = 144,
                         Size256 = 256;
};

// Not used yet: lists are std::vector, or TPooledList if they change during a loop (pooled_list.h).
// A list that tolerates misuse; also a stack. An invalid call is refused: it writes a line to the engine's
// log, changes nothing, and returns T{}, -1, false or an empty list. Loops may change the list they run over:
// they go by index, up to its current end. The hottest ones read Buffer() up to Count().
template <class T> class TBetterList {
    template <class List, class Element> class Walk;

public:
    int addPlace = 0;   // slots added when the list grows; 0: doubles its capacity

    TBetterList() = default;

    explicit TBetterList(int capacity) {
        if (capacity < 0)
            ThrowHelper::ThrowArgumentOutOfRangeException(
                ExceptionArgument::capacity, ExceptionResource::ArgumentOutOfRange_NeedNonNegNum);
        else if (capacity > 0)
            Resize(capacity);
    }

    // The constraint leaves lists of the same type to the copy and move constructors.
    template <Walkable Items>
        requires(!std::same_as<std::remove_cvref_t<Items>, TBetterList>)
    explicit TBetterList(Items&& items) {
        AddRange(items);
        // Leaves no spare slots: three items first get the minimum of 4, then exactly 3.
        Trim();
    }

    // Copies the elements and the growth step but not the spare capacity. A copy of an empty list
    // allocates nothing.
    TBetterList(const TBetterList& other) : addPlace(other.addPlace) {
        if (other.size_ == 0) return;
        Resize(other.size_);
        std::copy_n(other.Buffer(), other.size_, Buffer());
        size_ = other.size_;
    }

    // Trades places with a new list, so the other one is left empty and without storage.
    TBetterList(TBetterList&& other) noexcept { Swap(other); }

    // The parameter is already a copy or the moved list, so nothing can fail here and assigning a
    // list to itself works. The old elements go away with the parameter.
    TBetterList& operator=(TBetterList other) noexcept {
        Swap(other);
        return *this;
    }

    // All slots. The buffer moves when the list grows, and slots beyond Count() have no defined content.
    T* Buffer() noexcept { return buffer_.get(); }
    const T* Buffer() const noexcept { return buffer_.get(); }
    int Capacity() const noexcept { return capacity_; }
    int Count() const noexcept { return size_; }

    T& operator[](int index) {
        // As unsigned, a negative index becomes a huge number, so one comparison catches both
        // ends.
        if (unsigned(index) >= unsigned(size_)) [[unlikely]]
            return PlaceholderElement();
        return buffer_[index];
    }

    const T& operator[](int index) const { return const_cast<TBetterList&>(*this)[index]; }

    using value_type = T;
    using iterator = Walk<TBetterList, T>;
    using const_iterator = Walk<const TBetterList, const T>;
    iterator begin() { return {this, 0}; }
    // No real index: Walk cuts it down to the current count whenever it compares, so the end moves
    // along with the list.
    iterator end() { return {this, atEnd}; }
    const_iterator begin() const { return {this, 0}; }
    const_iterator end() const { return {this, atEnd}; }

    void EnsureCapacity(int min) {
        // Without a buffer it goes on even for a minimum of 0, and then allocates the default 4.
        if (buffer_ && min <= capacity_) return;
        const int grownCapacity = !buffer_ ? 0 : capacity_ + (addPlace != 0 ? addPlace : capacity_);
        // The largest of three wins. A full list of 4 that needs a fifth slot gets 8, or 20 with a
        // step of 16; with a step of -9 the sum is -5, and it gets just the 5 it needs.
        Resize(std::max({min, grownCapacity, defaultCapacity}));
    }

    void Trim() {
        if (0 < size_ && size_ < capacity_) Resize(size_);
    }

    // Takes the item by value, so an element of this very list can be added: it is copied before
    // the buffer moves.
    void Add(T item) {
        if (size_ == capacity_) [[unlikely]]
            EnsureCapacity(size_ + 1);
        buffer_[size_++] = std::move(item);
    }

    void Insert(int index, T item) {
        // An index equal to the count is allowed and appends.
        if (unsigned(index) > unsigned(size_))
            return ThrowHelper::ThrowArgumentOutOfRangeException(
                ExceptionArgument::index, ExceptionResource::ArgumentOutOfRange_ListInsert);
        *Open(index, 1) = std::move(item);
    }

    template <Walkable Items> void AddRange(Items&& items) { InsertRange(size_, items); }
    // Braces have no type from which Items could be deduced, so they need an overload of their
    // own.
    void AddRange(std::initializer_list<T> items) { InsertRange(size_, items); }

    template <Walkable Items> void InsertRange(int index, Items&& items) {
        if (unsigned(index) > unsigned(size_))
            return ThrowHelper::ThrowArgumentOutOfRangeException(ExceptionArgument::index,
                                                                 ExceptionResource::ArgumentOutOfRange_Index);
        std::vector<T> copy;   // `items` may come from this list
        // Some ranges, such as filtered views, don't know their size in advance.
        if constexpr (requires { std::size(items); }) copy.reserve(std::size(items));
        for (auto&& item : items) copy.push_back(std::forward<decltype(item)>(item));
        // All items are collected by now, so the tail shifts only once, by the full number.
        if (!copy.empty()) std::move(copy.begin(), copy.end(), Open(index, int(copy.size())));
    }

    bool Remove(const T& item) {
        const int index = IndexOf(item);
        if (index >= 0) RemoveAt(index);
        return index >= 0;
    }

    void RemoveAt(int index) {
        if (unsigned(index) >= unsigned(size_)) return ThrowHelper::ThrowArgumentOutOfRangeException();
        T* const slot = Buffer() + index;
        [[maybe_unused]] const T removed = std::move(*slot);   // destroyed once the list is consistent again
        // Closes the gap, which leaves a moved-from element at the end for Truncate() to reset.
        std::move(slot + 1, End(), slot);
        Truncate(size_ - 1);
    }

    void RemoveRange(int index, int count) {
        if (!ThrowHelper::CheckRange(index, count, size_) || count == 0) return;
        // Brings the removed elements to the end in one pass, the others keeping their order.
        // Removing 3 from index 1 of 5 1 1 2 2 1 1 6 leaves 5 2 1 1 6 in front, and Truncate()
        // releases the rest.
        std::rotate(Buffer() + index, Buffer() + index + count, End());
        Truncate(size_ - count);
    }

    // Returns how many it removed. Calls `match` once for each element, in order.
    template <class Match> int RemoveAll(const Match& match) {
        if (ReportIfMissing(match)) return -1;
        int keptCount = 0;
        for (int i = 0; i < size_; ++i) {
            if (match(std::as_const(buffer_[i]))) continue;
            // Swaps rather than overwrites, so that no element is lost if `match` throws later.
            // Removing the even numbers from 1 2 3 4 5 gives 1 3 2 4 5, then 1 3 5 4 2, of which
            // the first three stay.
            if (keptCount != i) std::swap(buffer_[keptCount], buffer_[i]);
            ++keptCount;
        }
        const int removed = size_ - keptCount;
        Truncate(keptCount);
        return removed;
    }

    // Keeps the storage.
    void Clear() {
        // Plain values need no release, so they stay in the buffer and clearing takes constant
        // time.
        if constexpr (std::is_trivially_destructible_v<T>)
            size_ = 0;
        else
            Truncate(0);
    }

    // Also frees the storage, unless the list is empty.
    void Dispose() {
        if (size_ == 0) return;
        Clear();
        buffer_.reset();
        capacity_ = 0;
    }

    // As a stack, whose top is the end of the list. Popping from an empty one returns T{}.
    void Push(T item) { Add(std::move(item)); }
    // Puts T{} in the slot, so that the caller alone holds the popped item.
    T Pop() { return size_ == 0 ? T{} : std::exchange(buffer_[--size_], T{}); }
    // On an empty list the index is -1, so unlike Pop() this is logged.
    T Peek() const { return (*this)[size_ - 1]; }

    int IndexOf(const T& item) const {
        for (int i = 0; i < size_; ++i)
            if (SameElement(buffer_[i], item)) return i;
        return -1;
    }

    bool Contains(const T& item) const { return IndexOf(item) >= 0; }

    template <class Match> T Find(const Match& match) const {
        const int index = FindIndex(match);
        return index < 0 ? T{} : buffer_[index];
    }

    template <class Match> T FindLast(const Match& match) const {
        const int index = FindLastIndex(match);
        return index < 0 ? T{} : buffer_[index];
    }

    template <class Match> bool Exists(const Match& match) const { return FindIndex(match) >= 0; }
    template <class Match> int FindIndex(const Match& match) const { return FindIndex(0, size_, match); }

    template <class Match> int FindIndex(int startIndex, const Match& match) const {
        return FindIndex(startIndex, size_ - startIndex, match);
    }

    template <class Match> int FindIndex(int startIndex, int count, const Match& match) const {
        if (startIndex < 0 || startIndex > size_) return ReportOutOfRange(ExceptionArgument::startIndex);
        // Subtracts instead of adding startIndex and count, whose sum could overflow.
        if (count < 0 || count > size_ - startIndex) return ReportOutOfRange(ExceptionArgument::count);
        if (ReportIfMissing(match)) return -1;
        for (int i = startIndex; i < startIndex + count; ++i)
            if (match(buffer_[i])) return i;
        return -1;
    }

    // The Last… functions search backwards from startIndex.
    template <class Match> int FindLastIndex(const Match& match) const {
        // For an empty list this passes -1 and 0, the one start that is accepted there.
        return FindLastIndex(size_ - 1, size_, match);
    }

    template <class Match> int FindLastIndex(int startIndex, const Match& match) const {
        return FindLastIndex(startIndex, startIndex + 1, match);
    }

    template <class Match> int FindLastIndex(int startIndex, int count, const Match& match) const {
        if (ReportIfMissing(match)) return -1;
        if (size_ == 0 ? startIndex != -1 : startIndex >= size_)
            return ReportOutOfRange(ExceptionArgument::startIndex);
        // At most startIndex + 1 elements lie at or before the start. This also refuses starts
        // below -1: for -5 the limit is -4, which even a count of 0 exceeds.
        if (count < 0 || count > startIndex + 1) return ReportOutOfRange(ExceptionArgument::count);
        for (int i = startIndex; i > startIndex - count; --i)
            if (match(buffer_[i])) return i;
        return -1;
    }

    template <class Match> TBetterList FindAll(const Match& match) const {
        TBetterList found;
        if (ReportIfMissing(match)) return found;
        for (int i = 0; i < size_; ++i)
            if (match(buffer_[i])) found.Add(buffer_[i]);
        return found;
    }

    TBetterList GetRange(int index, int count) const {
        if (!ThrowHelper::CheckRange(index, count, size_)) return {};
        // The new list has its own copy of the elements and no spare slots; for a count of 0 it
        // has no buffer.
        return TBetterList(std::span(Buffer() + index, count));
    }

    // comparison(a, b) is negative if a comes first, and positive if b does; or it returns whether a comes
    // first. Without a comparison, the elements' own order applies. Equal elements keep their order.
    void Sort() { Sort(0, size_); }

    template <class Comparison> void Sort(const Comparison& comparison) {
        if (!ReportIfMissing(comparison)) Sort(0, size_, comparison);
    }

    template <class Comparison = std::less<>>
    void Sort(int index, int count, const Comparison& comparison = {}) {
        if (!ThrowHelper::CheckRange(index, count, size_)) return;
        T* const first = Buffer() + index;
        SortSafely(first, first + count, [&](const T& a, const T& b) {
            // The two kinds of comparison need different tests: a bool is never less than 0, so
            // without this branch no element would come before another.
            if constexpr (std::is_same_v<decltype(comparison(a, b)), bool>)
                return comparison(a, b);
            else
                return comparison(a, b) < 0;
        });
    }

    void Reverse() { Reverse(0, size_); }

    void Reverse(int index, int count) {
        if (ThrowHelper::CheckRange(index, count, size_))
            std::reverse(Buffer() + index, Buffer() + index + count);
    }

    // The caller provides room for Count() elements from arrayIndex on.
    void CopyTo(T* array, int arrayIndex = 0) const { std::copy_n(Buffer(), size_, array + arrayIndex); }
    std::vector<T> ToArray() const { return {Buffer(), Buffer() + size_}; }

private:
    static constexpr int defaultCapacity = 4, atEnd = std::numeric_limits<int>::max();

    // Holds the list and an index instead of a pointer, so it survives a move of the buffer. When
    // a loop removes its current element, the next one slides into that place and is passed over.
    template <class List, class Element> class Walk {
    public:
        using value_type = T;
        using difference_type = std::ptrdiff_t;

        Walk() = default;
        Walk(List* list, int index) : list_(list), index_(index) {}
        typename Turn<Element>::Type operator*() const { return (*list_)[index_]; }

        Walk& operator++() {
            ++index_;
            return *this;
        }

        Walk operator++(int) { return {list_, index_++}; }
        bool operator==(const Walk& other) const { return Place() == other.Place(); }

    private:
        // In a list cut down to 3 elements, index 3 and the end both give 3, so the loop stops; so
        // does any index that is now too large.
        int Place() const { return std::min(index_, list_->Count()); }
        List* list_ = nullptr;
        int index_ = 0;
    };

    T* End() { return Buffer() + size_; }

    // The capacity must not be less than size_. The old buffer is replaced only after the elements
    // have moved, so a failed allocation leaves the list as it was.
    void Resize(int capacity) {
        auto buffer = std::make_unique<T[]>(capacity);
        std::move(Buffer(), End(), buffer.get());
        buffer_ = std::move(buffer);
        capacity_ = capacity;
    }

    // Makes room for `count` elements at `index`.
    T* Open(int index, int count) {
        // Has to come first: growing moves the buffer, and the slot is an address in it.
        EnsureCapacity(size_ + count);
        T* const slot = Buffer() + index;
        // Goes from the back, because the tail may overlap its new place. The opened slots hold
        // leftovers until the caller assigns them.
        std::move_backward(slot, End(), End() + count);
        size_ += count;
        return slot;
    }

    // The size drops before the slot is overwritten. That may destroy an object whose destructor
    // looks at this list, and the list then no longer counts the slot.
    void Truncate(int size) {
        while (size_ > size) buffer_[--size_] = T{};
    }

    void Swap(TBetterList& other) noexcept {
        std::swap(addPlace, other.addPlace);
        std::swap(buffer_, other.buffer_);
        std::swap(capacity_, other.capacity_);
        std::swap(size_, other.size_);
    }

    // Returns -1 so that the searches can report and return in one statement.
    static int ReportOutOfRange(ExceptionArgument argument) {
        ThrowHelper::ThrowArgumentOutOfRangeException(
            argument, argument == ExceptionArgument::count ? ExceptionResource::ArgumentOutOfRange_Count
                                                           : ExceptionResource::ArgumentOutOfRange_Index);
        return -1;
    }

    // True, after a report, for a function without a target, such as an empty std::function.
    template <class Function> static bool ReportIfMissing(const Function& function) {
        if (!IsMissing(function)) return false;
        ThrowHelper::ThrowArgumentNullException(ExceptionArgument::match);
        return true;
    }

    // What an index outside the list refers to. It reads as T{}, and writes to it are lost.
    [[gnu::noinline]] static T& PlaceholderElement() {
        ThrowHelper::ThrowArgumentOutOfRangeException();
        static thread_local T placeholder;
        // Reset on each use, so a value written through one bad index isn't read back through the
        // next. Each thread has its own.
        return placeholder = T{};
    }

    std::unique_ptr<T[]> buffer_;
    int capacity_ = 0, size_ = 0;
};
