/*
 * Checks that the thread pool runs jobs side by side and survives a failing one, and that
 * ThreadSafePoolClass hands out cleared objects, even while it is emptied from another thread.
 * Latches and a promise make the order certain, so the tests don't depend on sleeping. The jobs
 * refer to local variables, so they have to end before a test returns.
 */
#include "base/log.h"
#include "base/thread_pool.h"
#include "base/unused/thread_safe_pool.h"
#include <gmock/gmock.h>
#include <latch>
#include <thread>

namespace {
struct ThreadPoolThreads : testing::Test {
    ~ThreadPoolThreads() override { ResetSingletons(); }
};

TEST_F(ThreadPoolThreads, LongJobsDontBlockOthers) {
    std::latch all(20), end(1);
    // The unique_ptr makes the job movable but not copyable, which DoJob has to accept.
    for (int i = 0; i < 20; ++i)
        EXPECT_TRUE(ThreadPoolMgr::Instance().DoJob([&, data = std::make_unique<int>(i)] {
            all.arrive_and_wait();   // waits until all jobs are running
            end.wait();
        }));
    all.wait();
    std::promise<std::thread::id> ran;
    // All twenty earlier jobs are blocked on end by now, so this one needs a further thread.
    ThreadPoolMgr::Instance().DoJob([&] { ran.set_value(std::this_thread::get_id()); });
    EXPECT_NE(ran.get_future().get(), std::this_thread::get_id());
    // Has to come before the reset, which would otherwise wait for jobs that can't end.
    end.count_down();
    ResetSingletons();   // waits for the jobs, which use variables of this test
}

TEST_F(ThreadPoolThreads, AFailingJobIsLoggedAndTheNextOnesRun) {
    const LogCapture log;
    std::latch ran(100);
    ThreadPoolMgr::Instance().DoJob([] { throw std::runtime_error("no space"); });
    for (int i = 0; i < 100; ++i) ThreadPoolMgr::Instance().DoJob([&] { ran.count_down(); });
    ran.wait();
    // The latch counts just the later jobs; the failing one may still be writing its line until
    // the pool has ended.
    ResetSingletons();
    EXPECT_THAT(log.Lines(), testing::ElementsAre("A background job failed: no space"));
}

struct Carrier {
    void Clear() { text.clear(); }
    std::string text;
};

using Pool = ThreadSafePoolClass<Carrier>;

TEST(ThreadSafePoolThreads, ReusesTheOldestObjectAfterClearingIt) {
    // The pool is static, so objects left by another test could be handed out first.
    Pool::ClearPool();
    auto first = Pool::AutoCreate(), second = Pool::AutoCreate();
    const Carrier *const one = first.get(), *const two = second.get();
    first->text = "used";
    Pool::Recycle(std::move(first));
    Pool::Recycle(std::move(second));
    Pool::Recycle(nullptr);
    first = Pool::AutoCreate();
    EXPECT_EQ(first.get(), one);
    EXPECT_EQ(first->text, "");
    EXPECT_EQ(Pool::AutoCreate().get(), two);
}

TEST(ThreadSafePoolThreads, CanBeClearedWhileThreadsUseIt) {
    // The threads join when this vector is destroyed, after the loop at the end has cleared the
    // pool alongside them.
    std::vector<std::jthread> threads;
    for (int i = 0; i < 4; ++i)
        threads.emplace_back([i] {
            for (int n = 0; n < 2000; ++n) {
                auto carrier = Pool::AutoCreate();
                EXPECT_EQ(carrier->text, "");
                carrier->text = std::to_string(i);
                Pool::Recycle(std::move(carrier));
            }
        });
    for (int n = 0; n < 200; ++n) Pool::ClearPool();
}
}   // namespace
