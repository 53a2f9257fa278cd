/*
 * Checks that an EventArg yields its value only for a matching type, and that arguments queued by
 * one thread stay valid after it has ended.
 */
#include "base/event_arg.h"
#include <gtest/gtest.h>
#include <thread>

namespace {
enum class Camp : int { Blue = 1 };

struct Row {
    int score = 0;
    std::string name;
};

struct Panel : Object {};

TEST(EventArg, ConvertsOnlyToItsExactType) {
    EXPECT_EQ(*EventArg(5).As<int>(), 5);
    EXPECT_EQ(EventArg(5).As<std::int64_t>(), nullptr);
    EXPECT_EQ(EventArg(Camp::Blue).As<int>(), nullptr);
    EXPECT_EQ(*EventArg("hi").As<std::string>(), "hi");
    EXPECT_FALSE(EventArg());
    // A null Ref leaves type_ null, so the argument counts as empty.
    EXPECT_FALSE(EventArg(Ref<Panel>()));
    Row row;
    EXPECT_EQ(EventArg::Record(row).As<Row>(), &row);
    auto panel = make<Panel>();
    EventArg arg = panel;
    EXPECT_EQ(arg.As<Panel>(), panel.get());
    EXPECT_EQ(arg.As<int>(), nullptr);
}

TEST(OwnedEventArgThreads, KeepsItsValueAlive) {
    std::vector<OwnedEventArg> queue;
    std::thread([&] {
        Row row{3, std::string(40, 'x')};
        auto panel = make<Panel>();
        // A Row can't become an EventArg by itself, so Take boxes a copy of it.
        queue.emplace_back(row);
        queue.emplace_back(std::move(panel));
        queue.emplace_back(5);
        queue.emplace_back(std::string(40, 'y'));
        queue.emplace_back();
    }).join();

    // The copy retains the boxed record, so its name can still be read after queue.clear().
    const EventArg kept = queue[0];   // a listener may keep one of these
    EXPECT_NE(queue[1].As<Panel>(), nullptr);
    EXPECT_EQ(*queue[2].As<int>(), 5);
    EXPECT_EQ(*queue[3].As<std::string>(), std::string(40, 'y'));
    EXPECT_FALSE(queue[4]);
    queue.clear();
    EXPECT_EQ(kept.As<Row>()->name, std::string(40, 'x'));
}
}   // namespace
