#pragma once
#include <algorithm>
#include <stdexcept>
#include <utility>
#include <vector>

// A queue with access by index: 0 is the oldest item. It grows as needed.
template <class T> class SimpleCircularBuffer {
public:
    explicit SimpleCircularBuffer(int capacity) : buffer_(Checked(capacity)) {}

    int Count() const noexcept { return count_; }
    int Capacity() const noexcept { return int(buffer_.size()); }

    // Drops the newest items that don't fit.
    void SetCapacity(int capacity) {
        std::vector<T> buffer(Checked(capacity));
        const int newCount = std::min(count_, capacity);
        for (int i = 0; i < newCount; ++i) buffer[i] = std::move(Slot(i));
        buffer_.swap(buffer);
        oldest_ = 0;
        count_ = newCount;
    }

    void Enqueue(T item) {
        if (count_ == Capacity()) SetCapacity(std::max(2 * count_, 1));
        Slot(count_++) = std::move(item);
    }

    // False if the queue is empty; the item is then T{}.
    bool TryPeek(T& item) const {
        item = (*this)[0];
        return count_ > 0;
    }

    bool TryDequeue(T& item) {
        const bool hasItem = count_ > 0;
        item = hasItem ? Dequeue() : T{};
        return hasItem;
    }

    T Dequeue() {
        if (count_ == 0) throw std::logic_error("queue exhausted");
        T item = std::exchange(Slot(0), T{});
        oldest_ = (oldest_ + 1) % Capacity();
        --count_;
        return item;
    }

    void Clear() {
        while (count_ > 0) Dequeue();
    }

    // Reading outside the queue returns T{}, and writing there does nothing.
    T operator[](int index) const { return Has(index) ? Slot(index) : T{}; }

    void Set(int index, T item) {
        if (Has(index)) Slot(index) = std::move(item);
    }

    void RemoveAt(int index) {
        if (!Has(index)) return;
        for (; index > 0; --index) std::swap(Slot(index), Slot(index - 1));
        Dequeue();
    }

private:
    static int Checked(int capacity) {
        if (capacity < 0) throw std::invalid_argument("must be positive");
        return capacity;
    }

    bool Has(int index) const { return 0 <= index && index < count_; }
    T& Slot(int index) { return buffer_[(oldest_ + index) % Capacity()]; }
    const T& Slot(int index) const { return buffer_[(oldest_ + index) % Capacity()]; }

    std::vector<T> buffer_;
    int oldest_ = 0, count_ = 0;
};
