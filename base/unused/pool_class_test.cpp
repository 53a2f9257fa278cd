/*
 * Checks that a pool hands back what it got last, cleared, and that the manager can empty it, also
 * when clear functions are registered from several threads. Pools are static and outlive a test,
 * so the first two tests use different types.
 */
#include "base/unused/pool_class.h"
#include <gmock/gmock.h>
#include <thread>

namespace {
struct Price {
    int gold = 0;
    void Clear() { gold = 0; }
};

struct Finger {
    void Clear() {}
};

TEST(PoolClass, ReusesTheLatestObjectAfterClearingIt) {
    auto a = TPoolClass<Price>::AutoCreate(), b = TPoolClass<Price>::AutoCreate();
    Price *const first = a.get(), *const second = b.get();
    first->gold = second->gold = 5;
    TPoolClass<Price>::Recycle(std::move(a));
    TPoolClass<Price>::Recycle(std::move(b));
    TPoolClass<Price>::Recycle(nullptr);
    b = TPoolClass<Price>::AutoCreate();
    // second was returned last and comes out first; the null after it added no entry.
    EXPECT_EQ(b.get(), second);
    EXPECT_EQ(b->gold, 0);
    EXPECT_EQ(TPoolClass<Price>::AutoCreate().get(), first);
}

struct Counted {
    static inline int alive = 0;
    Counted() { ++alive; }

    ~Counted() {
        --alive;
        TPoolClass<Finger>::AutoCreate();   // first use of another pool while pools are being cleared
    }

    void Clear() {}
};

TEST(PoolClass, TheManagerClearsAllPools) {
    TPoolClass<Counted>::Recycle(TPoolClass<Counted>::AutoCreate());
    EXPECT_EQ(Counted::alive, 1);
    TPoolClassMgr::Instance().DoClear();
    EXPECT_EQ(Counted::alive, 0);
}

TEST(PoolClassThreads, PoolsCanRegisterFromOtherThreads) {
    static int cleared;
    cleared = 0;
    const TPoolClassMgr::ClearFunction clear = [] { ++cleared; };
    TPoolClassMgr& pools = TPoolClassMgr::Instance();
    std::vector<std::jthread> threads(4);
    for (auto& thread : threads) thread = std::jthread([&] { pools.RegisterClearFunction(clear); });
    pools.DoClear();
    // Joins the threads: only now have all four registered, so the count below is exact, unlike
    // that of the first DoClear().
    threads.clear();
    cleared = 0;
    pools.DoClear();
    EXPECT_EQ(cleared, 4);
    // One removal more than there are registrations; the extra one finds nothing to remove.
    for (int i = 0; i < 5; ++i) pools.UnRegisterClearFunction(clear);
    pools.DoClear();
    EXPECT_EQ(cleared, 4);
}
}   // namespace
