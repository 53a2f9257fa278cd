/*
 * Exercises the containers through their public functions: linked and indexed lists, a ring
 * buffer, two caches, a reference counter, a map that keeps insertion order and a jagged array.
 * Most tests run one container through a sequence of changes, so each expectation depends on the
 * steps before it. Misuse is expected to give a default value, a logged line or an exception,
 * depending on the container; LogCapture collects the lines from where it is declared.
 */
#include "base/cache_set.h"
#include "base/log.h"
#include "base/reference_tool.h"
#include "base/simple_circular_buffer.h"
#include "base/unused/array_of_arrays.h"
#include "base/unused/better_indexed_list.h"
#include "base/unused/cache_pool.h"
#include <gmock/gmock.h>

namespace {
using testing::ElementsAre;
const std::string changed = "Invalid list operation: the list was changed during iteration";

template <class List> std::vector<int> Items(const List& list) {
    std::vector<int> items;
    for (const int item : list) items.push_back(item);
    return items;
}

TEST(BetterLinkedList, AddsAndRemovesNodes) {
    TBetterLinkedList<int> list(std::vector{1, 2, 3, 4});
    const auto second = list.Find(2);
    EXPECT_TRUE(list.Remove(1));
    EXPECT_TRUE(list.Remove(second));
    // The node was unlinked by the line before, so removing it again must fail, and it must no
    // longer lead to a neighbour.
    EXPECT_FALSE(list.Remove(second));
    EXPECT_FALSE(list.Remove(2));
    EXPECT_FALSE(second->Next());
    EXPECT_EQ(list.First()->Next()->Previous(), list.First());
    // Peek looks at the front but Pop takes from the back: of 3 and 4, Peek gives 3 and Pop gives
    // 4.
    EXPECT_EQ(list.Peek(), 3);
    EXPECT_EQ(list.Pop(), 4);
    EXPECT_EQ(list.Last()->Value(), 3);
    list.Push(5);
    EXPECT_THAT(Items(list), ElementsAre(3, 5));

    std::array<int, 3> array{};
    list.CopyTo(array, 1);
    EXPECT_THAT(array, ElementsAre(0, 3, 5));
    const LogCapture log;
    // Two items don't fit into an array of three from index 2 on.
    list.CopyTo(array, 2);
    EXPECT_THAT(log.Lines(), ElementsAre("Invalid list argument startIndex: not enough elements"));
    list.Clear();
    // On an empty list, Pop and Peek return the default value instead of failing.
    EXPECT_EQ(list.Pop() + list.Peek() + list.Count(), 0);
}

TEST(BetterLinkedList, ChangesDuringIterationAreLogged) {
    TBetterLinkedList<int> list(std::vector{1, 2, 3});
    LogCapture log;
    std::vector<int> seen;
    for (const int item : list) {
        seen.push_back(item);
        // Appending 4 doesn't stop the walk, which still reaches 2. Removing the current node
        // does: 3 and 4 are not visited, and a single line is logged for both changes.
        if (item == 1) list.Add(4);
        if (item == 2) list.Remove(2);
    }
    EXPECT_THAT(seen, ElementsAre(1, 2));
    EXPECT_THAT(log.Lines(), ElementsAre(changed));
}

TEST(BetterIndexedList, HoldsEachItemOnce) {
    TBetterIndexedList<std::string> list;
    EXPECT_EQ(list.First() + list.Last() + list.Pop(), "");
    for (const char* item : {"a", "b", "c"}) list.Add(item);
    const LogCapture log;
    // The second "b" is refused, so the list still holds three items and index 3 is out of range.
    list.Add("b");
    EXPECT_EQ(list[3], "");
    EXPECT_THAT(log.Lines(), ElementsAre("Invalid list operation: the node is already in a list",
                                         "List index out of range"));
    // Only "a" has a successor; the last item and an unknown one both give an empty string, which
    // leaves "b" as the sum.
    EXPECT_EQ(list.GetNext("a") + list.GetNext("c") + list.GetNext("x"), "b");
    EXPECT_TRUE(list.Remove("b"));
    // Later items move up to close the gap, so "c" goes from index 2 to 1.
    EXPECT_EQ(list[1], "c");
    EXPECT_EQ(list.Pop(), "c");
    EXPECT_FALSE(list.Contains("c"));
    EXPECT_EQ(list.Peek(), "a");
}

template <class T> std::vector<T> Items(const SimpleCircularBuffer<T>& queue) {
    std::vector<T> items;
    for (int i = 0; i < queue.Count(); ++i) items.push_back(queue[i]);
    return items;
}

TEST(SimpleCircularBuffer, KeepsItsOrderWhenItWrapsAround) {
    SimpleCircularBuffer<int> queue(4);
    for (int i = 1; i <= 4; ++i) queue.Enqueue(i);
    EXPECT_EQ(queue.Dequeue() + queue.Dequeue(), 3);
    // 5 and 6 take the slots freed by 1 and 2, so the capacity stays 4 while the contents wrap
    // around. Only 7 finds the buffer full and doubles it, and the order must survive that move.
    queue.Enqueue(5);
    queue.Enqueue(6);
    EXPECT_EQ(queue.Capacity(), 4);
    queue.Enqueue(7);
    EXPECT_EQ(queue.Capacity(), 8);
    EXPECT_THAT(Items(queue), ElementsAre(3, 4, 5, 6, 7));
    queue.RemoveAt(1);
    // Positions past the end are ignored by RemoveAt and Set, and reading one gives the default
    // value. Of the four calls here, only the removal of 4 and the change of 3 to 2 take effect.
    queue.RemoveAt(9);
    queue.Set(0, 2);
    queue.Set(4, 9);
    EXPECT_THAT(Items(queue), ElementsAre(2, 5, 6, 7));
    EXPECT_EQ(queue[4], 0);
    // Shrinking below the count drops the newest item, 7, and keeps the oldest ones.
    queue.SetCapacity(3);
    EXPECT_THAT(Items(queue), ElementsAre(2, 5, 6));
    int item = 9;
    EXPECT_TRUE(queue.TryPeek(item));
    EXPECT_EQ(item, 2);
    queue.Clear();
    EXPECT_FALSE(queue.TryDequeue(item));
    // A failed TryDequeue still overwrites its output, here the former 2 with 0.
    EXPECT_EQ(item, 0);
    EXPECT_THROW(queue.Dequeue(), std::logic_error);
    EXPECT_THROW(queue.SetCapacity(-1), std::invalid_argument);
    // Growth must also work from a capacity of 0, where doubling alone would stay at 0.
    queue.SetCapacity(0);
    queue.Enqueue(8);
    EXPECT_THAT(Items(queue), ElementsAre(8));
}

struct Role : Object {
    int disposed = 0;
    void Dispose() { ++disposed; }
};

TEST(Caches, SetIsFifoAndPoolIsLifo) {
    const auto a = make<Role>(), b = make<Role>();
    CacheSet<Role> set;
    CachePool<Role> pool;
    // The set ignores the second a, while the pool stores it again. After one Pop each, the set
    // holds b and the pool holds a and b, so disposing of both reaches a once and b twice.
    for (const auto& role : {a, b, a}) {
        set.Push(role);
        pool.Push(role);
    }
    EXPECT_EQ(set.Count(), 2);
    EXPECT_EQ(set[1], b);
    EXPECT_FALSE(set[2]);
    EXPECT_EQ(set.Pop(), a);
    EXPECT_EQ(pool.Pop(), a);
    EXPECT_EQ(pool.Peek(), b);
    set.Dispose();
    pool.Dispose();
    EXPECT_EQ(a->disposed, 1);
    EXPECT_EQ(b->disposed, 2);
    EXPECT_FALSE(set.Pop());
}

TEST(ReferenceTool, IteratesInTheOrderOfFirstUse) {
    ReferenceTool<Role> counts;
    std::vector<Ref<Role>> roles;
    for (int i = 0; i < 20; ++i) counts.Add(roles.emplace_back(make<Role>()));
    counts.Add(roles[3]);
    // This role was counted twice, so subtracting 2 gives 0. An entry with a count of 0 stays
    // until Remove takes it out.
    EXPECT_EQ(counts.Sub(roles[3], 2), 0);
    EXPECT_TRUE(counts.Contains(roles[3]));
    counts.Remove(roles[3]);
    roles.erase(roles.begin() + 3);
    std::vector<Ref<Role>> walked;
    for (const auto& [role, count] : counts) walked.push_back(role);
    // Removing an entry from the middle must not disturb the order of the others.
    EXPECT_EQ(walked, roles);

    const LogCapture log;
    EXPECT_EQ(counts.Sub(make<Role>(), 3), 0);
    EXPECT_THAT(log.Lines(),
                ElementsAre(testing::AllOf(testing::HasSubstr("9010"),
                                           testing::HasSubstr("Role was never counted; can't subtract 3"))));
}

TEST(OrderedMap, CopiesKeepInsertionOrder) {
    OrderedMap<std::string, int> map;
    // The right side of an assignment is evaluated first, so size() doesn't yet include the new
    // key: c is 0, a is 1, d is 2 and b is 3.
    for (const char* key : {"c", "a", "d", "b"}) map[key] = int(map.size());
    EXPECT_FALSE(map.try_emplace("a", 9).second);
    OrderedMap copy = map;
    map.clear();
    std::string walked;
    for (auto entry = copy.begin(); entry != copy.end();) {
        walked += entry->first + std::to_string(entry->second);
        // Adds "e" in the first round and merely sets it again later. The iterator must survive
        // the insertion, and the walk must reach the new last entry.
        copy["e"] = 4;
        entry = entry->first == "a" ? copy.erase(entry) : std::next(entry);
    }
    EXPECT_EQ(walked, "c0a1d2b3e4");
    // "a" was erased during the walk and counts 0, "e" counts 1.
    EXPECT_EQ(copy.erase("a") + copy.erase("e"), 1u);
    EXPECT_EQ(copy.find("e"), copy.end());
}

TEST(ArrayOfArrays, RowsMayBeReplaced) {
    ArrayOfArrays grid(2, 3);
    grid[0][2] = 7;
    EXPECT_EQ(grid[1][2], 0);
    grid[1] = ArrayOfArrays::CustomArray(5);
    EXPECT_EQ(grid[1][4], 0);
    // Y() keeps the width given at construction, even though row 1 now has five elements.
    EXPECT_EQ(grid.Y(), 3);
    EXPECT_THROW(grid[0][3], std::out_of_range);
    EXPECT_EQ(ArrayOfArrays(0, 5).array.size(), 0u);
    // Compares addresses: the description of the outer array must refer to the row type's own
    // field table.
    EXPECT_EQ(ArrayOfArrays::fields.Find("array")->shape->element->record,
              &ArrayOfArrays::CustomArray::fields);
}
}   // namespace
