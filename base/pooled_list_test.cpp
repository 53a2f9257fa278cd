/*
 * Checks which slots the pooled lists give to new items, and that destroyed objects count as empty
 * slots. Slots() reads by index and so shows the holes, while a loop over the list skips them.
 */
#include "base/callback.h"
#include "base/pooled_list.h"
#include <gmock/gmock.h>

namespace {
using testing::ElementsAre;

template <class List> std::vector<int> Slots(const List& list) {
    std::vector<int> slots;
    for (std::size_t i = 0; i < list.EndIndex(); ++i) slots.push_back(list[i]);
    return slots;
}

TEST(PooledList, NewItemsReuseFreedSlots) {
    TPooledList<int> list;
    for (int item : {1, 2, 3}) list.Add(item);
    EXPECT_TRUE(list.Remove(2));
    EXPECT_FALSE(list.Remove(2));
    EXPECT_EQ(list.size(), 2);
    EXPECT_EQ(list.GetFreeSlotIndex(), 1);
    EXPECT_EQ(list.AddItem(4), 1);
    // Equal items may be listed twice. No slot is free now, so this one goes to the end.
    EXPECT_EQ(list.AddItem(4), 3);
    // 0 marks an empty slot here, so it can't be added.
    EXPECT_EQ(list.AddItem(0), -1);
    // Takes out only the first 4, in slot 1; the one in slot 3 stays.
    list.Remove(4);
    EXPECT_THAT(Slots(list), ElementsAre(1, 0, 3, 4));
    list.RemoveAt(3);
    list.RemoveAt(2);
    list.RemoveAt(2);
    EXPECT_THAT(Slots(list), ElementsAre(1, 0));   // a hole below the end remains
    // The list ends before slot 2, so index 3 is ignored, index 2 appends and index 0 replaces.
    list.Set(3, 9);
    list.Set(2, 5);
    list.Set(0, 6);
    EXPECT_THAT(Slots(list), ElementsAre(6, 0, 5));
    EXPECT_TRUE(list.Contains(5));
    EXPECT_FALSE(list.Contains(0));
    list.Release();
    EXPECT_EQ(list.AddItem(7), 0);
    EXPECT_THROW(TPooledList<int>(-1), std::out_of_range);
}

TEST(PooledList, ACustomValueCanMarkEmptySlots) {
    TPooledValueList<int> list(0, -1);
    for (int item : {0, 5, 6}) list.Add(item);
    list.Remove(0);
    EXPECT_THAT(Slots(list), ElementsAre(-1, 5, 6));
    EXPECT_EQ(list.AddItem(0), 0);
}

struct Listener : Object {
    void On() {}
    void Destroy() { MarkDestroyed(); }
};

TEST(PooledList, DestroyedItemsFreeTheirSlots) {
    TPooledList<Callback<void()>> list;
    auto first = make<Listener>();
    const auto second = make<Listener>();
    list.Add(bind<&Listener::On>(first.get()));
    list.Add(bind<&Listener::On>(second.get()));
    // Drops the only Ref, so the listener is deleted and its callback's slot becomes free.
    first = nullptr;
    EXPECT_EQ(list.size(), 1);
    EXPECT_EQ(list.AddItem(bind<&Listener::On>(second.get())), 0);

    TPooledList<Ref<Listener>> objects;
    for (int i = 0; i < 3; ++i) objects.Add(make<Listener>());
    // Only marks it: the list's Ref still keeps the object in memory, but the slot counts as
    // empty.
    objects[0]->Destroy();
    objects.RemoveAt(1);
    for (const auto& object : objects) EXPECT_EQ(object, objects[2]);
    EXPECT_EQ(objects.GetFreeSlotIndex(), 0);
}

TEST(PooledList, CanChangeDuringIteration) {
    TPooledList<int> list;
    for (int item : {1, 2, 3, 4}) list.Add(item);
    std::vector<int> seen;
    for (const int item : list) {
        seen.push_back(item);
        if (item == 2) {
            list.Remove(1);
            list.Remove(2);
            list.Remove(3);
            // The first two fill slots that the loop has passed.
            for (int more : {5, 6, 7, 8, 9}) list.Add(more);
        }
    }
    // Removing 1, 2 and 3 frees slots 0 to 2, which take 5, 6 and 7; 8 and 9 go behind 4. The loop
    // stood at slot 1 and goes on with slot 2.
    EXPECT_THAT(seen, ElementsAre(1, 2, 7, 4, 8, 9));
}
}   // namespace
