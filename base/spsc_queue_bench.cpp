/*
 * Measures how fast one thread hands a million ints to another through the queue, with a bare ring
 * as the yardstick. Each iteration times both on fresh objects, and only the queue's time is
 * reported as the benchmark's own.
 */
#include "base/spsc_queue.h"
#include <benchmark/benchmark.h>
#include <chrono>
#include <thread>

namespace {
// The minimum that passes items across: two indices and an array.
struct BareRing {
    bool TryEnqueue(int item) {
        const unsigned index = in.load(std::memory_order_relaxed);
        // The indices run on and wrap as unsigned numbers, so the difference stays right: in = 2
        // and out = 4294967294 give 4 items. The acquire pairs with the consumer's release, so a
        // slot is overwritten only after it was read.
        if (index - out.load(std::memory_order_acquire) == 1024) return false;
        items[index % 1024] = item;
        in.store(index + 1, std::memory_order_release);
        return true;
    }

    bool TryDequeue(int& item) {
        const unsigned index = out.load(std::memory_order_relaxed);
        if (index == in.load(std::memory_order_acquire)) return false;
        item = items[index % 1024];
        out.store(index + 1, std::memory_order_release);
        return true;
    }

    alignas(64) std::atomic<unsigned> in = 0;
    alignas(64) std::atomic<unsigned> out = 0;
    alignas(64) int items[1024];
};

constexpr int items = 1'000'000;

template <class Queue> double SecondsToCarry(Queue& queue) {
    const auto start = std::chrono::steady_clock::now();
    const std::jthread producer([&queue] {
        for (int i = 0; i < items; ++i)
            while (!queue.TryEnqueue(int(i))) std::this_thread::yield();
    });
    int item = 0;
    for (int i = 0; i < items; ++i)
        while (!queue.TryDequeue(item)) std::this_thread::yield();
    benchmark::DoNotOptimize(item);
    // The time is taken before the jthread's destructor joins the producer, so joining isn't
    // measured.
    return std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
}

// speed: relative to the bare ring, with both passing the same items in turn.
void SpscQueue(benchmark::State& state) {
    double queueTime = 0, bareTime = 0;
    for (auto _ : state) {
        BareRing bare;
        ThreadSafeQueue_SPSC<int> queue(1024);
        bareTime += SecondsToCarry(bare);
        const double seconds = SecondsToCarry(queue);
        queueTime += seconds;
        state.SetIterationTime(seconds);
    }
    state.SetItemsProcessed(state.iterations() * items);
    // Above 1 the queue was faster: 3 s for the ring and 2 s for the queue give 1.5.
    state.counters["speed"] = bareTime / queueTime;
}

BENCHMARK(SpscQueue)->UseManualTime()->Unit(benchmark::kMillisecond);
}   // namespace
