#include "base/event_arg.h"
#include "base/notifier.h"
#include <gtest/gtest.h>

namespace {
enum class Camp : int { Blue = 1 };
struct Row {
    int score = 0;
};
struct Panel : Object {
    TSimpleNotifier<int> level{3};
    int seen = 0;
    Panel() { level.AddListener(bind<&Panel::OnLevel>(this)); }   // safe in a constructor, and no leak
    void OnLevel(int now, int) { seen = now; }
};

TEST(EventArg, AnswersOnlyToItsExactType) {
    EXPECT_EQ(*EventArg(5).As<int>(), 5);
    EXPECT_EQ(EventArg(5).As<std::int64_t>(), nullptr);
    EXPECT_EQ(EventArg(Camp::Blue).As<int>(), nullptr);
    EXPECT_EQ(*EventArg("hi").As<std::string>(), "hi");
    EXPECT_FALSE(EventArg());
    Row row;
    EventArg::Record(row).As<Row>()->score = 7;
    EXPECT_EQ(row.score, 7);
    auto panel = make<Panel>();
    EventArg arg = panel;
    EXPECT_EQ(arg.As<Panel>(), panel.get());
    EXPECT_EQ(arg.As<int>(), nullptr);
}

TEST(Callback, WithItsObjectGoneIsEmpty) {
    TSimpleNotifier<int> outside(1);
    auto panel = make<Panel>();
    outside.AddListener(bind<&Panel::OnLevel>(panel.get()));
    panel = nullptr;
    outside.SetValue(2);
}
}   // namespace
