#include "base/notifier.h"
#include "base/text.h"
#include <cmath>
#include <functional>
#include <gtest/gtest.h>
#include <limits>
namespace {
template <class T> struct Log : Object {
    std::vector<std::pair<T, T>> calls;
    std::function<void(T, T)> then;
    void On(T current, T last) {
        calls.emplace_back(current, last);
        if (then) then(current, last);
    }
};
template <class T> struct Write {
    const char* name;
    T start, next;
    bool notifies;
};
template <class T> void check(std::initializer_list<Write<T>> table) {
    for (const auto& row : table) {
        SCOPED_TRACE(row.name);
        TSimpleNotifier<T> n(row.start);
        auto log = make<Log<T>>();
        n.AddListener(bind<&Log<T>::On>(log.get()));
        n.SetValue(row.next);
        EXPECT_EQ(log->calls.size(), row.notifies ? 2u : 1u);
    }
}
struct Rune : Object {
    int id;
    explicit Rune(int i) : id(i) {}
    bool Equals(const Ref<Rune>& o) const { return o && o->id == id; }
};
TEST(Notifier, WhatCountsAsAChange) {
    const float nan = std::numeric_limits<float>::quiet_NaN();
    check<int>({{"same", 5, 5, false}, {"other", 5, 7, true}});
    check<float>({{"nan", nan, nan, false},
                  {"zeros", 0.f, -0.f, false},
                  {"next", 0.1f, std::nextafter(0.1f, 1.f), true}});
    check<MaybeText>({{"equal", "ab", "ab", false},
                      {"case", "ab", "aB", true},
                      {"empty over none", MaybeText{}, "", true},
                      {"none", MaybeText{}, MaybeText{}, false}});
    auto a = make<Rune>(1);
    check<Ref<Rune>>({{"none", nullptr, nullptr, false},
                      {"first", nullptr, a, true},
                      {"gone", a, nullptr, true},
                      {"twin", a, make<Rune>(1), false},
                      {"other", a, make<Rune>(2), true}});
}
using Calls = std::vector<std::pair<int, int>>;
TEST(Notifier, CallsWithCurrentAndLast) {
    TSimpleNotifier<int> n(5);
    auto log = make<Log<int>>();
    n.AddListener(bind<&Log<int>::On>(log.get()));
    for (int v : {5, 7, 7, 5}) n.SetValue(v);
    EXPECT_EQ(log->calls, (Calls{{5, 0}, {7, 5}, {5, 7}}));
    n.Clear();
    n.SetValue(0);
    EXPECT_EQ(log->calls.size(), 3u);
}
TEST(Notifier, NestedWriteGivesLaterListenersTheNewestPairTwice) {
    TSimpleNotifier<int> n(1);
    auto a = make<Log<int>>(), b = make<Log<int>>();
    a->then = [&](int c, int) {
        if (c == 2) n.SetValue(3);
    };
    n.AddListener(bind<&Log<int>::On>(a.get()));
    n.AddListener(bind<&Log<int>::On>(b.get()));
    a->calls.clear(), b->calls.clear();
    n.SetValue(2);
    EXPECT_EQ(a->calls, (Calls{{2, 1}, {3, 2}}));
    EXPECT_EQ(b->calls, (Calls{{3, 2}, {3, 2}}));
}
TEST(Notifier, ListenerThatRemovesItselfAndDiesSkipsNobody) {
    TSimpleNotifier<int> n(1);
    auto b = make<Log<int>>();
    {
        auto a = make<Log<int>>();
        a->then = [&n, p = a.get()](int c, int) {
            if (c == 2) n.RemoveListener(bind<&Log<int>::On>(p));
        };
        n.AddListener(bind<&Log<int>::On>(a.get()));
    }
    n.AddListener(bind<&Log<int>::On>(b.get()));
    n.SetValue(2);
    EXPECT_EQ(b->calls.size(), 2u);
}
TEST(Notifier, MissingCallbackIsAnErrorAndNotStored) {
    TSimpleNotifier<int> n(1);
    EXPECT_THROW(n.AddListener({}), NullReference);
}
}   // namespace
