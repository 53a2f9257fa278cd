/*
 * Checks order, the full and empty cases and clearing, first on one thread and then between two.
 * The items are unique_ptrs, so the queue has to move them.
 */
#include "base/spsc_queue.h"
#include <gtest/gtest.h>
#include <thread>

namespace {
using Item = std::unique_ptr<int>;

TEST(SpscQueueThreads, KeepsItsOrderWhenItWrapsAround) {
    ThreadSafeQueue_SPSC<Item> queue(3);
    Item item = std::make_unique<int>(7);
    EXPECT_FALSE(queue.TryDequeue(item));
    EXPECT_FALSE(item);
    int in = 0, out = 0;
    // Round 0 puts in 0, 1, 2 and takes 0, 1; each later round adds two and takes two, so the
    // three slots wrap around.
    for (int round = 0; round < 5; ++round) {
        while (queue.Count() < 3) EXPECT_TRUE(queue.TryEnqueue(std::make_unique<int>(in++)));
        Item refused = std::make_unique<int>(99);
        EXPECT_FALSE(queue.TryEnqueue(std::move(refused)));
        // std::move is only a cast: a full queue returns before it moves the item.
        EXPECT_EQ(*refused, 99);
        for (int i = 0; i < 2; ++i) {
            EXPECT_TRUE(queue.TryDequeue(item));
            EXPECT_EQ(*item, out++);
        }
    }
    queue.Clear();
    EXPECT_EQ(queue.Count(), 0u);
    EXPECT_TRUE(queue.TryEnqueue(std::make_unique<int>(1)));
    EXPECT_TRUE(queue.TryDequeue(item));
    EXPECT_EQ(*item, 1);
}

TEST(SpscQueueThreads, DeliversInOrderAndCanBeClearedMeanwhile) {
    constexpr int total = 100'000;
    ThreadSafeQueue_SPSC<Item> queue(64);
    std::atomic<bool> done = false;
    const std::jthread producer([&] {
        for (int i = 0; i < total; ++i) {
            Item item = std::make_unique<int>(i);
            while (!queue.TryEnqueue(std::move(item))) std::this_thread::yield();
        }
        done = true;
    });
    int next = 0, lost = 0, disordered = 0;
    // `done` is read before Count(): once it is true, all items are counted, so none is left
    // behind.
    while (!done || queue.Count() > 0) {
        Item item;
        if (next > total / 2 && next % 7 == 0) queue.Clear();
        if (!queue.TryDequeue(item)) {
            std::this_thread::yield();
            continue;
        }
        disordered += *item < next;
        // Clearing starts only beyond the half, so up to there each item must be exactly the
        // expected one.
        lost += *item != next && next <= total / 2;
        next = *item + 1;
    }
    EXPECT_EQ(disordered, 0);
    EXPECT_EQ(lost, 0);
}
}   // namespace
