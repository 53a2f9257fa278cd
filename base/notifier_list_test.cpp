/*
 * Takes one list through adding, sorting, removing and clearing, and compares the contents its
 * listener was given at each call.
 */
#include "base/notifier_list.h"
#include "base/test_listener.h"
#include <gmock/gmock.h>
#include <gtest/gtest.h>

namespace {
struct Record : Object {
    int time;
    explicit Record(int t) : time(t) {}
};

TEST(NotifierList, CallsWithTheWholeListAfterEachChange) {
    TSNList<Record> model;
    std::vector<std::string> lists;
    const TestListener onChange = [&](const std::vector<Ref<Record>>& list) {
        lists.emplace_back();
        for (const auto& record : list) lists.back() += std::to_string(record->time);
    };
    model.NotifierData().AddListener(onChange);

    auto& list = model.BusinessData();
    const auto two = make<Record>(2);
    list.Add(two);
    list.AddRange({make<Record>(1), make<Record>(3)});
    // Negative when a has the greater time, so later times come first: 213 becomes 321.
    list.Sort([](const Record& a, const Record& b) { return b.time - a.time; });
    list.Remove(two);
    // Finds nothing the second time but still notifies, hence the second "31".
    list.Remove(two);
    EXPECT_EQ(model.UIData().Get()->time, 3);
    // Two records are left, so index 2 gives null.
    EXPECT_FALSE(model.UIData().Get(2));
    model.Clear();
    EXPECT_FALSE(model.UIData().Get());
    EXPECT_THAT(lists, testing::ElementsAre("", "2", "213", "321", "31", "31", ""));
}
}   // namespace
