/*
 * Checks two sets of rules that the storage screen builds on: which pages exist and how the arrows
 * lead through them, and the number by which props are sorted. The page rules are plain arithmetic
 * and need no game. The sort keys depend on the game's tables, so they run in the fixture that
 * starts it.
 */
#include "merge/board/PropSortingManager.h"
#include "merge/inventory/storage/StoragePages.h"
#include "tables/props/DTLevelGoodsIllustrated.h"
#include "tests/harness/ExpectedErrors.h"
#include "tests/merge/inventory/storage/StoragePlayTest.h"

TEST(StoragePages, NextPageOpensJustBeforeTheLastOneIsFull) {
    // With 49 slots to a page, new pages open at 48, 97, 145 and 194, one or two slots early. Page
    // 4 stays the last.
    const std::pair<int, int> lastPageOfCapacity[] = {{7, 0},   {47, 0},  {48, 1},  {96, 1},
                                                      {97, 2},  {144, 2}, {145, 3}, {193, 3},
                                                      {194, 4}, {400, 4}};
    for (auto [capacity, last] : lastPageOfCapacity)
        EXPECT_EQ(StoragePages(capacity, 0, false).LastPage(), last) << capacity;
    // The second number opens special pages, the second of them at 48. The flag adds page 102.
    EXPECT_EQ(StoragePages(7, 47, false).All(), (std::vector{0, 100}));
    EXPECT_EQ(StoragePages(7, 48, true).All(), (std::vector{0, 100, 101, 102}));
}

TEST(StoragePages, ArrowsSkipPagesThatDoNotExist) {
    const StoragePages all(50, 1, true), noSpecial(50, 0, true), plain(50, 0, false);
    EXPECT_EQ(all.RightOf(1), 100);
    EXPECT_EQ(all.RightOf(100), 102);
    EXPECT_EQ(all.LeftOf(102), 100);
    EXPECT_EQ(all.LeftOf(100), 1);
    EXPECT_EQ(noSpecial.RightOf(1), 102);
    EXPECT_EQ(noSpecial.LeftOf(102), 1);
    EXPECT_EQ(plain.RightOf(1), 1);
    EXPECT_EQ(plain.LeftOf(0), 0);
    EXPECT_EQ(plain.Clamp(102), 1);
}

using StorageSortKey = StoragePlayTest;

TEST_F(StorageSortKey, OrdersByKindThenChainAndLevel) {
    ExpectError("sortValue");
    constexpr int Unknown = 77, Generator = 101554, Dish = 200036, Coin = 100500, Box = 100755,
                  Scissors = 102354, Empty = 0;
    const int ascending[] = {Unknown, Generator, Flower, Bread,    Bread + 1, Oven,
                             Dish,    Coin,      Box,    Scissors, Empty};
    // Each key must exceed the one before, so even the unknown prop needs one of at least 0. Empty
    // slots come last.
    int before = -1;
    for (const int id : ascending) {
        const int key = PropSortingManager::Instance().CalculateSortValue(id);
        EXPECT_GT(key, before) << id;
        before = key;
    }
    // Kind in millions, chain in hundreds, level in units: 6,117,001.
    EXPECT_EQ(PropSortingManager::Instance().CalculateSortValue(Box), 6'000'000 + 1170 * 100 + 1);
}

TEST_F(StorageSortKey, EveryPropOfTheBookHasOne) {
    for (const auto& entry : TableOf<DTLevelGoodsIllustrated>()->levelGoodsIllustratedData)
        EXPECT_NE(PropSortingManager::Instance().CalculateSortValue(entry.goodsID), 0)
            << entry.goodsID;
}
