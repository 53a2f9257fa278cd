#pragma once
#include <atomic>
#include <cstddef>
#include <memory>
#include <utility>

// Passes items in order from exactly one thread to exactly one other, without locks, such as a connection's
// messages to the main thread. It holds `capacity` items and allocates only in its constructor.
template <class T> class ThreadSafeQueue_SPSC {
public:
    explicit ThreadSafeQueue_SPSC(std::size_t capacity)
        : capacity_(capacity), slots_(std::make_unique<T[]>(capacity)) {}

    // Called by the producer. False if the queue is full; the caller then still has the item.
    bool TryEnqueue(T&& item) {
        const std::size_t count = in_.count.load(std::memory_order_relaxed);
        if (count - in_.otherCount == capacity_) {
            in_.otherCount = out_.count.load(std::memory_order_acquire);
            if (count - in_.otherCount == capacity_) return false;
        }
        slots_[in_.slot] = std::move(item);
        Advance(in_, count);
        return true;
    }

    // Called by the consumer, like everything below. False if the queue is empty; the item is then T{}.
    bool TryDequeue(T& item) {
        const std::size_t count = out_.count.load(std::memory_order_relaxed);
        if (count == out_.otherCount) {
            out_.otherCount = in_.count.load(std::memory_order_acquire);
            if (count == out_.otherCount) {
                item = T{};
                return false;
            }
        }
        item = std::move(slots_[out_.slot]);
        Advance(out_, count);
        return true;
    }

    std::size_t Count() const {
        return in_.count.load(std::memory_order_acquire) - out_.count.load(std::memory_order_relaxed);
    }

    // Drops what is in the queue now; the producer may go on meanwhile.
    void Clear() {
        T dropped;
        for (std::size_t left = Count(); left > 0; --left) TryDequeue(dropped);
    }

private:
    // Data of one thread, on its own cache line; the other thread only reads the count.
    struct alignas(64) End {
        std::atomic<std::size_t> count = 0;   // items that ever went through this end
        std::size_t otherCount = 0;           // as last read
        std::size_t slot = 0;
    };

    void Advance(End& end, std::size_t count) {
        if (++end.slot == capacity_) end.slot = 0;
        end.count.store(count + 1, std::memory_order_release);
    }

    const std::size_t capacity_;
    const std::unique_ptr<T[]> slots_;
    End in_, out_;
};
