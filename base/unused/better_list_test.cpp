/*
 * Checks the list from outside: how it grows, what it refuses, how it sorts and searches, and what
 * happens when it changes during a loop. Plain ints serve where values are enough. Runes, which
 * are counted objects, show whether an element is still alive and whether equal ones kept their
 * order. LogCapture collects the lines that misuse writes, so a test can also require that there
 * are none.
 */
#include "base/log.h"
#include "base/unused/better_list.h"
#include <gmock/gmock.h>
#include <limits>
#include <ranges>

namespace {
using testing::ElementsAre;
using List = TBetterList<int>;

// The list has no spare slots, so the capacities that follow from it are predictable.
List ListOf(std::initializer_list<int> items) { return List(items); }

TEST(BetterList, GrowsByDoublingOrByItsStep) {
    struct Case {
        const char* name;
        int capacity, addPlace, count, grown;
    };
    // `grown` is the capacity after `count` calls of Add(). The sixth element doubles an own
    // capacity of 5 to 10; a step of 16 turns the first 4 into 20; a step of -9 would shrink the
    // list, so it gets just the 5 it needs.
    for (const Case& c : {Case{"first", 0, 0, 1, 4}, Case{"fifth", 0, 0, 5, 8}, Case{"ninth", 0, 0, 9, 16},
                          Case{"own capacity", 5, 0, 6, 10}, Case{"at least 4", 1, 0, 2, 4},
                          Case{"step", 0, 16, 5, 20}, Case{"bad step", 0, -9, 5, 5}}) {
        SCOPED_TRACE(c.name);
        List list(c.capacity);
        list.addPlace = c.addPlace;
        for (int i = 0; i < c.count; ++i) list.Add(i);
        EXPECT_EQ(list.Capacity(), c.grown);
        EXPECT_EQ(list[c.count - 1], c.count - 1);
    }
    List list;
    EXPECT_EQ(list.Buffer(), nullptr);
    list.EnsureCapacity(0);
    EXPECT_EQ(list.Capacity(), 4);
    list.EnsureCapacity(5);
    EXPECT_EQ(list.Capacity(), 8);
    // More than double the 8, so it gets exactly what it asks for.
    list.EnsureCapacity(20);
    EXPECT_EQ(list.Capacity(), 20);
    list.Add(1);
    list.Trim();
    EXPECT_EQ(list.Capacity(), 1);
}

TEST(BetterList, InvalidArgumentsAreLoggedAndChangeNothing) {
    const std::string range = "List index out of range", null = "Missing list argument ",
                      offset = "Invalid list operation: not enough elements";
    const std::function<bool(int)> none;
    const auto any = [](int) { return true; };
    struct Case {
        std::string line;
        std::function<void(List&)> call;
    };
    // Each call gets a list of 3, 1, 2 and must write exactly one line. The numbers lie right at
    // the limits: inserting at 3 would be fine, at 4 it isn't. The largest int as a count would
    // overflow if it were added to the index.
    for (const Case& c : std::initializer_list<Case>{
             {"Invalid list argument capacity: must not be negative", [](List&) { List(-1); }},
             {range, [](List& l) { EXPECT_EQ(l[3], 0); }},
             {range, [](List& l) { l[-1] = 9; }},
             {range, [](List& l) { l.RemoveAt(3); }},
             {range, [](List&) { EXPECT_EQ(List().Peek(), 0); }},
             {"Invalid list argument index: can't insert there", [](List& l) { l.Insert(4, 9); }},
             {"Invalid list argument index: out of range",
              [](List& l) { l.InsertRange(-1, std::vector{9}); }},
             {"Invalid list argument index: must not be negative", [](List& l) { l.RemoveRange(-1, 1); }},
             {"Invalid list argument count: must not be negative", [](List& l) { l.Sort(0, -1); }},
             {offset, [](List& l) { l.Reverse(2, 2); }},
             {offset, [](List& l) { EXPECT_EQ(l.GetRange(1, std::numeric_limits<int>::max()).Count(), 0); }},
             {"Invalid list argument startIndex: out of range",
              [=](List& l) { EXPECT_EQ(l.FindIndex(4, 0, any), -1); }},
             {"Invalid list argument count: out of range",
              [=](List& l) { EXPECT_EQ(l.FindIndex(3, 1, any), -1); }},
             {"Invalid list argument startIndex: out of range",
              [=](List& l) { EXPECT_EQ(l.FindLastIndex(3, 1, any), -1); }},
             {"Invalid list argument count: out of range",
              [=](List& l) { EXPECT_EQ(l.FindLastIndex(0, 2, any), -1); }},
             {null + "match", [=](List& l) { EXPECT_EQ(l.RemoveAll(none), -1); }},
             {null + "match", [=](List& l) { EXPECT_FALSE(l.Exists(none)); }},
             {null + "match", [=](List& l) { l.Sort(std::function<int(int, int)>()); }},
         }) {
        SCOPED_TRACE(c.line);
        const LogCapture log;
        List list = ListOf({3, 1, 2});
        c.call(list);
        EXPECT_THAT(list, ElementsAre(3, 1, 2));
        EXPECT_THAT(log.Lines(), ElementsAre(c.line));
    }
    // Borderline calls on an empty list that are valid, so nothing may be logged.
    const LogCapture log;
    List empty;
    EXPECT_EQ(empty.Pop(), 0);
    EXPECT_EQ(empty.FindLastIndex(-1, 0, any), -1);
    EXPECT_EQ(empty.FindIndex(0, 0, any), -1);
    empty.Sort();
    EXPECT_EQ(empty.GetRange(0, 0).Buffer(), nullptr);
    EXPECT_THAT(log.Lines(), ElementsAre());
}

TEST(BetterList, AddsAndRemovesAnywhere) {
    List list = ListOf({1, 2});
    // The source is the list itself, which must be read before its tail shifts.
    list.InsertRange(1, list);
    EXPECT_THAT(list, ElementsAre(1, 1, 2, 2));
    // This view reads the list only while it is walked, so adding directly would feed it its own
    // additions.
    list.AddRange(list | std::views::filter([](int n) { return n == 1; }));
    EXPECT_THAT(list, ElementsAre(1, 1, 2, 2, 1, 1));
    list.Insert(0, 5);
    // Index 7 equals the count, so this appends.
    list.Insert(7, 6);
    list.RemoveRange(1, 3);
    EXPECT_THAT(list, ElementsAre(5, 2, 1, 1, 6));
    // Only the first of the two goes.
    EXPECT_TRUE(list.Remove(1));
    EXPECT_FALSE(list.Remove(7));
    EXPECT_THAT(list, ElementsAre(5, 2, 1, 6));
    // The slot that became free is reset.
    EXPECT_EQ(list.Buffer()[4], 0);
    EXPECT_EQ(list.Pop(), 6);
    EXPECT_EQ(list.Peek(), 1);

    const List copy = list;
    list.Clear();
    EXPECT_EQ(list.Buffer()[1], 2);   // plain values remain in the buffer
    EXPECT_THAT(copy, ElementsAre(5, 2, 1));
    EXPECT_EQ(copy.ToArray(), (std::vector{5, 2, 1}));
    // The list is empty already, so its 8 slots stay; with an element in it, the second call frees
    // them.
    list.Dispose();
    EXPECT_EQ(list.Capacity(), 8);
    list.Add(1);
    list.Dispose();
    EXPECT_EQ(list.Capacity(), 0);
}

TEST(BetterList, FindsForwardsAndBackwards) {
    const List list = ListOf({1, 2, 3, 4, 5});
    const auto even = [](int n) { return n % 2 == 0; };
    EXPECT_EQ(list.Find(even), 2);
    EXPECT_EQ(list.FindLast(even), 4);
    EXPECT_EQ(list.FindIndex(2, even), 3);
    EXPECT_EQ(list.FindLastIndex(2, even), 1);
    // A count of 1 looks at index 2 alone, which holds 3. The line before goes on to index 1 and
    // finds 2.
    EXPECT_EQ(list.FindLastIndex(2, 1, even), -1);
    EXPECT_THAT(list.FindAll(even), ElementsAre(2, 4));
    EXPECT_THAT(list.GetRange(1, 2), ElementsAre(2, 3));
}

TEST(BetterList, RemoveAllLosesNothingWhenAMatchThrows) {
    List list = ListOf({1, 2, 3, 4, 5});
    EXPECT_EQ(list.RemoveAll([](int n) { return n % 2 == 0; }), 2);
    EXPECT_THAT(list, ElementsAre(1, 3, 5));
    EXPECT_EQ(list.Buffer()[3], 0);
    // 1 matches, and 3 swaps places with it before 5 throws. The list is then 3 1 5: complete, but
    // in another order.
    EXPECT_ANY_THROW(list.RemoveAll([](int n) { return n == 5 ? throw 1 : n == 1; }));
    EXPECT_THAT(list, testing::UnorderedElementsAre(1, 3, 5));
}

struct Rune : Object {
    int level = 0, order = 0;
    std::function<void()> act;
    Rune(int l, int o) : level(l), order(o) {}
};

TEST(BetterList, SortIsStableAndToleratesBadComparisons) {
    TBetterList<Ref<Rune>> runes;
    // The levels run 0, 9, 8 and so on down to 1, over and over, so 100 runes share each level.
    for (int i = 0; i < 1000; ++i) runes.Add(make<Rune>(i * 7919 % 10, i));
    runes.Sort([](const auto& a, const auto& b) { return a->level - b->level; });
    // The order stays below 1000, so the sum rises throughout only if the levels are sorted and
    // runes of one level kept their order.
    for (int i = 1; i < 1000; ++i)
        ASSERT_LT(runes[i - 1]->level * 1000 + runes[i - 1]->order, runes[i]->level * 1000 + runes[i]->order);

    unsigned seed = 1;   // one comparison that shuffles, and one that throws half-way
    runes.Sort(
        [&](const auto&, const auto&) { return int((seed = seed * 1103515245 + 12345) >> 16) % 3 - 1; });
    int calls = 0;
    EXPECT_ANY_THROW(runes.Sort(
        [&](const auto& a, const auto& b) { return ++calls == 5000 ? throw 1 : a->order - b->order; }));
    // Orders 0 to 999 in sequence prove that neither bad sort lost or doubled a rune. This
    // comparison returns a bool, the earlier ones a number.
    runes.Sort([](const auto& a, const auto& b) { return a->order < b->order; });
    for (int i = 0; i < 1000; ++i) ASSERT_EQ(runes[i]->order, i);

    List numbers = ListOf({3, 1, 2, 0});
    numbers.Sort(1, 3);
    EXPECT_THAT(numbers, ElementsAre(3, 0, 1, 2));
}

TEST(BetterList, CanChangeDuringIteration) {
    TBetterList<Ref<Rune>> runes;
    std::vector<int> seen;
    for (int i = 0; i < 4; ++i) runes.Add(make<Rune>(0, i));
    // Removes itself, so that only this loop still holds it, then adds more elements than the list has room
    // for.
    runes[1]->act = [&] {
        runes.RemoveAt(1);
        // The list has 3 runes left in 4 slots, so adding 5 moves the buffer under the running
        // loop.
        for (int i = 4; i < 9; ++i) runes.Add(make<Rune>(0, i));
    };
    for (const auto& rune : runes) {
        // The loop's own hold on the rune keeps `act` alive while it runs, though the list has let
        // go of it.
        if (rune->act) rune->act();
        seen.push_back(rune->order);
    }
    // 2 is missing because it slid to index 1 when rune 1 left, and the loop went on at index 2.
    EXPECT_THAT(seen, ElementsAre(0, 1, 3, 4, 5, 6, 7, 8));
    for (const auto& rune : runes) {
        // Ends the loop after its first turn, while the rune in hand can still be read.
        runes.Clear();
        seen.push_back(rune->order);
    }
    EXPECT_EQ(seen.back(), 0);
    EXPECT_EQ(seen.size(), 9u);
}

TEST(BetterList, ReleasesRemovedItems) {
    TBetterList<Ref<Rune>> runes;
    const Ref<Rune> rune = make<Rune>(0, 0);
    const Weak<Rune> other = make<Rune>(0, 1).get();
    for (int way = 0; way < 6; ++way) {
        SCOPED_TRACE(way);
        // Only the list holds the first rune, so it must die as soon as its slot is released.
        runes.AddRange({make<Rune>(0, 1), rune});
        const Weak<Rune> gone = runes[0].get();
        if (way == 0) runes.Clear();
        if (way == 1) runes.RemoveAt(0);
        if (way == 2) runes.RemoveRange(0, 2);
        if (way == 3) runes.RemoveAll([](const auto& r) { return r->order == 1; });
        if (way == 4) runes.Dispose();
        if (way == 5) {
            // Puts that rune last, where Pop() takes it.
            runes.Reverse();
            runes.Pop();
        }
        EXPECT_EQ(gone.get(), nullptr);
        // Some ways leave the second rune behind; the next round needs its new one at index 0.
        runes.Clear();
    }
}

struct Skin : Object {
    int id;
    explicit Skin(int i) : id(i) {}
    // Reads the other skin's id, so a null must be dealt with before this is called.
    bool Equals(const Ref<Skin>& other) const { return id == other->id; }
};

TEST(BetterList, FindsItemsByTheirOwnEquality) {
    const float nan = std::numeric_limits<float>::quiet_NaN();
    TBetterList<float> numbers;
    // NaN is not equal to itself under ==, and -0 differs from 0 in its bits, yet both must be
    // found.
    numbers.AddRange({1, nan, -0.f});
    EXPECT_EQ(numbers.IndexOf(nan), 1);
    EXPECT_EQ(numbers.IndexOf(0.f), 2);
    TBetterList<Ref<Skin>> skins;
    skins.AddRange({make<Skin>(1), nullptr, make<Skin>(2)});
    // Another object with the same id; the search has to get past the null before it.
    EXPECT_EQ(skins.IndexOf(make<Skin>(2)), 2);
    EXPECT_EQ(skins.IndexOf(nullptr), 1);
    EXPECT_FALSE(skins.Contains(make<Skin>(3)));
    TBetterList<bool> flags;
    // The flags pass through a std::vector<bool>, which packs its bits and has no real references
    // to them.
    flags.AddRange({false, true});
    EXPECT_EQ(flags.IndexOf(true), 1);
}
}   // namespace
