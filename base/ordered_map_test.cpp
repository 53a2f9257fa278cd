/*
 * Checks the order and independence of maps by comparing all their pairs as one string, then
 * changes during a loop, and that type ids differ between classes.
 */
#include "base/ordered_map.h"
#include "base/type_id.h"
#include <gtest/gtest.h>

namespace {
std::string Keys(const OrderedMap<std::string, int>& map) {
    std::string keys;
    for (const auto& [key, value] : map) keys += key + std::to_string(value) + ' ';
    return keys;
}

TEST(OrderedMap, IteratesInInsertionOrder) {
    OrderedMap<std::string, int> map{{"z", 1}, {"a", 2}, {"m", 3}, {"z", 9}};
    map["a"] = 5;
    EXPECT_EQ(Keys(map), "z1 a5 m3 ");
    EXPECT_TRUE(map.erase("z"));
    EXPECT_FALSE(map.erase("z"));
    // A key that was removed and added again goes to the end, whereas assigning to "a" above kept
    // its place.
    map["z"] = 7;
    EXPECT_EQ(Keys(map), "a5 m3 z7 ");
    EXPECT_EQ(map.at(std::string_view("m")), 3);
    EXPECT_THROW(map.at("b"), std::out_of_range);
}

TEST(OrderedMap, CopiesAndMovedMapsAreIndependent) {
    OrderedMap<std::string, int> map{{"b", 1}, {"a", 2}};
    OrderedMap<std::string, int> copy = map;
    copy["c"] = 3;
    OrderedMap<std::string, int> moved = std::move(map);
    map["x"] = 4;
    moved.erase("b");
    EXPECT_EQ(Keys(copy), "b1 a2 c3 ");
    EXPECT_EQ(Keys(moved), "a2 ");
    EXPECT_EQ(Keys(map), "x4 ");
    EXPECT_TRUE(copy.contains("b"));
}

TEST(OrderedMap, CanChangeDuringIteration) {
    OrderedMap<int, int> map{{1, 10}, {2, 20}, {3, 30}};
    int sum = 0;
    // Visits 1, 2 and 4: 10 + 20 + 40 = 70. Key 3 is removed before the loop gets there, and key 4
    // is added behind it. Elements 1 and 4 remain.
    for (auto at = map.begin(); at != map.end();) {
        sum += at->second;
        if (at->first == 1) {
            map.erase(3);
            map[4] = 40;
        }
        at = at->first == 2 ? map.erase(at) : std::next(at);
    }
    EXPECT_EQ(sum, 70);
    EXPECT_EQ(map.size(), 2u);
}

TEST(TypeId, DistinguishesBaseAndDerivedClasses) {
    struct Panel {};
    struct ChatPanel : Panel {};
    EXPECT_EQ(typeId<Panel>, typeId<Panel>);
    EXPECT_NE(typeId<Panel>, typeId<ChatPanel>);
}
}   // namespace
