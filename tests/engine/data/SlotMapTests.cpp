/*
 * Checks the order in which SlotSet and SlotMap walk their members after removals, copies and
 * clearing. A removal leaves a free place, a later insertion takes the one freed last, and a walk
 * passes over those still free.
 */
#include "engine/base/SlotMap.h"
#include "engine/base/SlotSet.h"

#include <gtest/gtest.h>

namespace {
std::vector<int> Walk(const SlotSet<int>& set) {
    return {set.begin(), set.end()};
}
}  // namespace

TEST(SlotSet, ANewMemberTakesThePlaceFreedLast) {
    SlotSet<int> set{1, 2, 3, 4};
    set.erase(2);
    set.erase(4);
    EXPECT_EQ(Walk(set), (std::vector<int>{1, 3}));
    set.insert(5);
    set.insert(6);
    set.insert(7);
    // 4 went last, so 5 takes the fourth place, 6 the second, and 7 finds none free and goes to
    // the end.
    EXPECT_EQ(Walk(set), (std::vector<int>{1, 6, 3, 5, 7}));
    EXPECT_FALSE(set.insert(6));
    set.clear();
    set.insert(9);
    set.insert(8);
    EXPECT_EQ(Walk(set), (std::vector<int>{9, 8}));
}

TEST(SlotMap, AMemberMayBeRemovedWhileItIsWalked) {
    SlotMap<int, std::string> map{{1, "a"}, {2, "b"}, {3, "c"}};
    std::string seen;
    for (auto& [key, value] : map) {
        seen += value;
        map.erase(key);
    }
    EXPECT_EQ(seen, "abc");
    EXPECT_TRUE(map.empty());
}

TEST(SlotMap, CopiesKeepOrderAndFreePlaces) {
    SlotMap<std::string, int> map{{"a", 1}, {"b", 2}, {"c", 3}};
    map.erase("a");
    SlotMap<std::string, int> copy;
    copy = map;
    copy["d"] = 4;
    EXPECT_EQ(copy.begin()->first, "d");
    EXPECT_EQ(map.begin()->first, "b");
    EXPECT_NE(copy, map);
    map["d"] = 4;
    EXPECT_EQ(copy, map);
}
