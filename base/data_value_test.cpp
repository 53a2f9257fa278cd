/*
 * Checks how changes of a value reach its listeners, and how a group treats types that it doesn't
 * hold. Bar records each notification as type, new value and old value, so one list shows the
 * order across both groups.
 */
#include "base/data_value.h"
#include <gmock/gmock.h>
#include <gtest/gtest.h>

namespace {
using Change = std::array<int, 3>;

struct Bar : Object, IDataEvent {
    std::vector<Change> changes;

    void OnDataChange(int type, int value, int lastValue) override {
        changes.push_back({type, value, lastValue});
    }
};

TEST(DataValues, ReportTheirTypeAndNewAndOldValue) {
    enum { Level = 1, Mana, Gold, Missing };
    DecorateDataGroup hero, copy;
    for (int type : {Level, Mana}) hero.AddData(type, RangedDecoratedData::Create(type));
    for (int type : {Mana, Gold}) copy.AddData(type, RangedDecoratedData::Create(type));
    auto bar = make<Bar>();
    hero.ModifyCurrentValue(Mana, 7);
    // Adding a listener reports the current value at once, which gives the first entry, 7 after 0.
    EXPECT_TRUE(hero.AddDataChangeListener(Mana, bar.get()));
    hero.IncCurrentValue(Mana);
    // The value is already 8, so nothing is reported.
    hero.ModifyCurrentValue(Mana, 8);
    hero.AddData(Mana, RangedDecoratedData::Create(Mana));   // the first one of a type stays
    EXPECT_EQ(hero.GetValue(Mana), 8);

    copy.ModifyCurrentValue(Gold, 9);
    copy.AddDataChangeListener(Mana, bar.get());
    // Only Mana is in both groups: Level is skipped, and Gold keeps its 9.
    hero.CopyValueTo(copy);
    EXPECT_EQ(copy.GetValue(Gold), 9);
    EXPECT_THAT(bar->changes, testing::ElementsAre(Change{Mana, 7, 0}, Change{Mana, 8, 7}, Change{Mana, 0, 0},
                                                   Change{Mana, 8, 0}));

    EXPECT_FALSE(hero.GetValue(Missing));
    EXPECT_FALSE(hero.ModifyCurrentValue(Missing, 1));
    EXPECT_FALSE(hero.AddDataChangeListener(Missing, bar.get()));
    hero.Clear();
    EXPECT_EQ(hero.GetData(Mana), nullptr);
}

TEST(DataValues, AGroupCanBeClearedByItsListener) {
    struct Death : Object, IDataEvent {
        DecorateDataGroup* group;

        void OnDataChange(int, int value, int) override {
            // The 0 reported when the listener is added must not clear the group.
            if (value < 0) group->Clear();
        }
    };
    DecorateDataGroup hero;
    hero.AddData(1, RangedDecoratedData::Create(1));
    auto death = make<Death>();
    death->group = &hero;
    hero.AddDataChangeListener(1, death.get());
    // The listener destroys the data while its notification is still running. The result is true
    // all the same, because the group doesn't touch the data after the step.
    EXPECT_TRUE(hero.ModifyCurrentValue(1, -1));
    EXPECT_FALSE(hero.GetValue(1));
}
}   // namespace
