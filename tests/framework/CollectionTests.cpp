/*
 * Checks the containers of the framework and the CollectionHelper functions for standard
 * containers. Much of it concerns what happens at the edges: absent keys, empty containers,
 * duplicates and indexes out of range, which give a default value in some calls and an exception
 * in others. Two tests compare memory addresses to show that nodes and lists are used again
 * instead of being allocated anew. The tests are independent of each other and build their own
 * data.
 */
#include <gtest/gtest.h>

#include "framework/util/collections/CollectionHelper.h"
#include "framework/util/collections/GameFrameworkMultiDictionary.h"
#include "framework/util/collections/MultiKeyDictionary.h"
#include "framework/util/collections/OrderDictionary.h"
#include "framework/util/collections/StoreData.h"
#include "framework/util/collections/ZeroGCMultiValueDictionary.h"

namespace {
using Ints = std::vector<int>;

// Collects the values with a range-based for loop, so it also tests begin and end of the container
// it is given.
template <class Walked>
Ints Walk(Walked&& walked) {
    Ints values;
    for (const int value : walked) values.push_back(value);
    return values;
}

TEST(LinkedList, UsesRemovedNodesAgain) {
    GameFrameworkLinkedList<int> list;
    list.AddAfter(list.AddFirst(1), 3);
    // The address of the value stands for its node: the 4 that is added after the removal of 2
    // must lie in the same place.
    const int* memory = &*list.AddBefore(list.Last(), 2);
    EXPECT_EQ(Walk(list), (Ints{1, 2, 3}));
    EXPECT_TRUE(list.Remove(2));
    EXPECT_FALSE(list.Remove(2));
    EXPECT_EQ(&*list.AddLast(4), memory);
    EXPECT_EQ(Walk(list), (Ints{1, 3, 4}));

    list.Clear();
    EXPECT_EQ(list.Count(), 0);
    // Three nodes were ever made, since 4 took over the one of 2, and Clear keeps all three for
    // later use.
    EXPECT_EQ(list.CachedNodeCount(), 3);
    EXPECT_THROW(list.RemoveFirst(), FrameworkError);
    EXPECT_THROW(list.RemoveLast(), FrameworkError);
}

TEST(LinkedList, FindsTheFirstAndTheLastEqualValue) {
    GameFrameworkLinkedList<int> list;
    for (const int value : {7, 8, 7}) list.AddLast(value);
    // The comparison is between iterators, because the two sevens could not be told apart by
    // value.
    EXPECT_EQ(list.Find(7), list.First());
    EXPECT_EQ(list.FindLast(7), list.Last());
    EXPECT_EQ(list.FindLast(9), list.end());
}

TEST(MultiDictionary, KeepsEachKeysValuesInOrder) {
    GameFrameworkMultiDictionary<std::string, int> places;
    // The keys take turns, so neither key's values are added in one run, and each key must still
    // give its own in order.
    for (const int place : {3, 1, 2}) {
        places.Add("tea", place);
        places.Add("jam", place * 10);
    }
    EXPECT_EQ(Walk(places["tea"]), (Ints{3, 1, 2}));
    EXPECT_FALSE(places.Contains("tea", 0));  // the value of the terminal node
    // Removing the first and then the last value moves both ends of the range for "tea"; the 5
    // added next must follow the remaining 1 and leave "jam" alone.
    EXPECT_TRUE(places.Remove("tea", 3));
    EXPECT_TRUE(places.Remove("tea", 2));
    places.Add("tea", 5);
    EXPECT_EQ(Walk(places["tea"]), (Ints{1, 5}));
    EXPECT_EQ(Walk(places["jam"]), (Ints{30, 10, 20}));
}

TEST(MultiDictionary, DropsAKeyWithItsLastValue) {
    GameFrameworkMultiDictionary<std::string, int> places;
    places.Add("tea", 3);
    places.Add("jam", 4);
    // The value 4 exists, but under "jam", and must not be found through "tea".
    EXPECT_FALSE(places.Remove("tea", 4));
    EXPECT_TRUE(places.Remove("tea", 3));
    EXPECT_TRUE(places.RemoveAll("jam"));
    EXPECT_FALSE(places.RemoveAll("jam"));
    EXPECT_EQ(places.Count(), 0);
    // An absent key gives an invalid range that can be counted as 0 but not walked.
    EXPECT_FALSE(places["tea"].IsValid());
    EXPECT_EQ(places["tea"].Count(), 0);
    EXPECT_THROW(Walk(places["tea"]), FrameworkError);
}

TEST(OrderDictionary, RemembersTheOrderOfItsKeys) {
    OrderDictionary<std::string, int> map;
    EXPECT_EQ(map.GetLastKey(), "");
    EXPECT_EQ(map.GetLastValue(), 0);
    map.Add("c", 1);
    map.Add("b", 2);
    // Set adds a key that is absent, whereas Add below throws for one that is there.
    map.Set("a", 3);
    map.Remove("b");
    EXPECT_EQ(map.GetLastKey(), "a");
    Ints values;
    for (const auto& [key, value] : map.ToDictionary()) values.push_back(value);
    EXPECT_EQ(values, (Ints{1, 3}));
    EXPECT_THROW(map.Add("a", 4), FrameworkError);
    // Reading a removed key throws and does not insert it, as std::map would.
    EXPECT_THROW(map["b"], FrameworkError);
}

TEST(OrderDictionary, SharesTheMapThatItWasMadeFrom) {
    const auto shared = std::make_shared<SlotMap<int, int>>(SlotMap<int, int>{{1, 10}});
    // The dictionary works on the map it is given and not on a copy, so the new key also appears
    // in `shared`.
    OrderDictionary<int, int> map(shared);
    map.Add(2, 20);
    EXPECT_EQ(map.Keys(), (Ints{1, 2}));
    EXPECT_TRUE(shared->contains(2));
}

TEST(ZeroGCMultiValueDictionary, FillsClearedListsAgain) {
    ZeroGCMultiValueDictionary<int, int> index;
    index.Add(1, 5);
    index.Add(1, 5);
    EXPECT_EQ(*index.GetValues(1), (Ints{5, 5}));
    const int* memory = index.GetValues(1)->data();
    index.Clear();
    // A second Clear must not put the one spare list aside twice, or keys 2 and 1 would both write
    // into it below.
    index.Clear();
    EXPECT_FALSE(index.ContainsKey(1));
    EXPECT_EQ(index.GetValues(1), nullptr);
    index.Add(2, 6);
    index.Add(1, 7);
    // The first key added after Clear gets the list that key 1 had, emptied but with its memory
    // kept.
    EXPECT_EQ(index.GetValues(2)->data(), memory);
    EXPECT_EQ(*index.GetValues(2), Ints{6});
    EXPECT_EQ(index.ActiveKeys(), (Ints{2, 1}));
}

TEST(MultiKeyDictionary, FailsWithoutTheFirstKeyAlone) {
    MultiKeyDictionary<int, int, std::string> table;
    std::string cell = "old";
    EXPECT_FALSE(table.IsContain(1, 2, cell));
    // A failed lookup overwrites the output as well, so the old text is gone.
    EXPECT_EQ(cell, "");
    EXPECT_THROW(table.Get(1, 2), std::out_of_range);
    EXPECT_THROW(table.Add(1, 2, "tea"), std::out_of_range);
    // Indexing with the first key creates its row, and from here on Get and Add no longer throw
    // out_of_range.
    table[1];
    // Get returns a default for the absent second key without storing it; otherwise the Add that
    // follows would find the cell taken.
    EXPECT_EQ(table.Get(1, 2), "");
    table.Add(1, 2, "tea");
    EXPECT_THROW(table.Add(1, 2, "jam"), std::invalid_argument);
    EXPECT_TRUE(table.IsContain(1, 2, cell));
    EXPECT_EQ(cell, "tea");
}

TEST(StoreData, KeepsValuesOfAnyTypeInOrder) {
    StoreData bag = StoreData::Create({"tea", 2});
    bag.Add(2.5f);
    EXPECT_EQ(bag.Data().at(0).Or<std::string>(""), "tea");
    // Or names the type to read and the value to fall back on; the order of adding is the order of
    // the indexes.
    EXPECT_EQ(bag.Data().at(2).Or(0.f), 2.5f);
    bag.Clear();
    EXPECT_TRUE(bag.Data().empty());
}

TEST(CollectionHelper, ReadsAndWritesBeyondTheEndOfAList) {
    Ints list;
    // Setting index 2 of an empty list fills the places before it with 0.
    CollectionHelper::Set(list, 2, 5);
    EXPECT_EQ(list, (Ints{0, 0, 5}));
    EXPECT_EQ(CollectionHelper::Get(list, 2), 5);
    EXPECT_EQ(CollectionHelper::Get(list, 3), 0);
    EXPECT_EQ(CollectionHelper::Get(list, -1), 0);
    // A set is sorted, so its first element is the smallest and not the one named first.
    EXPECT_EQ(CollectionHelper::First(std::set{7, 3}), 3);
    EXPECT_EQ(CollectionHelper::First(std::set<int>()), 0);

    list = {5, 1};
    // With the last argument true a value may stand in one place: the 5 at index 0 gives way to
    // the filler 0 before it appears at index 1.
    CollectionHelper::Set(list, 1, 5, 0, true);
    EXPECT_EQ(list, (Ints{0, 5}));
    // A negative index takes the 5 out of its old place without storing it anywhere.
    CollectionHelper::Set(list, -1, 5, 0, true);
    EXPECT_EQ(list, (Ints{0, 0}));
}

struct RangeCase {
    int index, count;
    Ints range;
};
struct TryGetRange : testing::TestWithParam<RangeCase> {};
TEST_P(TryGetRange, GivesWhatThereIs) {
    const auto& [index, count, range] = GetParam();
    EXPECT_EQ(CollectionHelper::TryGetRange(Ints{1, 2, 3, 4, 5}, index, count), range);
}
// A range that runs over the end is cut short, and one that starts beyond it is empty; neither is
// an error.
INSTANTIATE_TEST_SUITE_P(Ranges, TryGetRange,
                         testing::Values(RangeCase{1, 2, {2, 3}}, RangeCase{3, 10, {4, 5}},
                                         RangeCase{7, 1, {}}, RangeCase{0, 0, {}}));
TEST(CollectionHelper, RefusesANegativeRange) {
    EXPECT_THROW(CollectionHelper::TryGetRange(Ints{1}, -1, 1), std::out_of_range);
    EXPECT_THROW(CollectionHelper::TryGetRange(Ints{1}, 0, -1), std::out_of_range);
}

TEST(CollectionHelper, TakesWhatIsPresentOutOfASharedList) {
    std::mutex lock;
    int a = 1, b = 2;
    std::vector<int*> shared{&a, nullptr, &b};
    // Both calls skip null pointers, but Filter leaves the shared list as it is, while Load
    // empties it.
    EXPECT_EQ(CollectionHelper::Filter(shared, lock), (std::vector{&a, &b}));
    EXPECT_EQ(shared.size(), 3u);
    EXPECT_EQ(CollectionHelper::Load(shared, lock), (std::vector{&a, &b}));
    EXPECT_TRUE(shared.empty());
}

TEST(CollectionHelper, KeepsTheNewestOfAFullQueue) {
    std::queue<int> queue;
    // The limit of 3 drops the oldest value: when 4 arrives, 1 has to go.
    for (const int value : {1, 2, 3, 4}) CollectionHelper::Enqueue(queue, value, 3);
    EXPECT_EQ(queue.size(), 3u);
    EXPECT_EQ(queue.front(), 2);
}

TEST(CollectionHelper, CountsInTypedAndUntypedMaps) {
    CollectionHelper::Map<std::string, int> counts;
    CollectionHelper::Increase(counts, "tea", 2);
    CollectionHelper::Increase(counts, "tea", 3);
    EXPECT_EQ(counts["tea"], 5);

    CollectionHelper::Untyped<std::string> data{{"text", "7"}, {"real", 2.5}, {"flag", true}};
    // Numbers kept as text can be counted too: "7" becomes 8. An absent key starts from zero.
    CollectionHelper::Increase(data, "text", 1);
    CollectionHelper::Increase(data, "absent", 1);
    EXPECT_EQ(CollectionHelper::GetInt(data, "text"), 8);
    EXPECT_EQ(CollectionHelper::GetInt(data, "absent"), 1);
    EXPECT_EQ(CollectionHelper::GetInt(data, "real"), 2);
    EXPECT_EQ(CollectionHelper::GetDouble(data, "real"), 2.5);
    EXPECT_TRUE(CollectionHelper::GetBool(data, "flag"));
    data["list"] = Ints{1};
    EXPECT_THROW(CollectionHelper::GetInt(data, "list"), std::invalid_argument);
    // Three thousand million does not fit into an int, and GetInt throws instead of cutting it
    // down.
    data["large"] = 3e9;
    EXPECT_THROW(CollectionHelper::GetInt(data, "large"), std::out_of_range);
}

TEST(CollectionHelper, CombineFailsAtAKeyThatIsThere) {
    CollectionHelper::Map<int, int> map{{1, 10}};
    CollectionHelper::Combine(map, {{2, 20}});
    EXPECT_EQ(map.size(), 2u);
    // The clash leaves the old value 10 in place.
    EXPECT_THROW(CollectionHelper::Combine(map, {{1, 30}}), std::invalid_argument);
    EXPECT_EQ(map[1], 10);
    CollectionHelper::TryRemove(map, 1);
    // Removing an absent key does nothing, so key 2 is still there afterwards.
    CollectionHelper::TryRemove(map, 1);
    EXPECT_EQ(map.size(), 1u);
}

TEST(CollectionHelper, DropsAListsKeyWithItsLastValue) {
    CollectionHelper::Map<int, Ints> lists;
    // With true as the last argument a value that is already in the list is not added again, so
    // the second 4 is dropped.
    for (const int value : {4, 4, 5}) CollectionHelper::Add(lists, 1, value, true);
    EXPECT_EQ(lists[1], (Ints{4, 5}));
    // The 5 is still in the list, so the key stays; it goes when the next call removes the last
    // value.
    CollectionHelper::Remove(lists, 1, [](int value) { return value == 4; });
    EXPECT_TRUE(lists.contains(1));
    CollectionHelper::Remove(lists, 1, [](int) { return true; });
    EXPECT_FALSE(lists.contains(1));
}
}  // namespace
