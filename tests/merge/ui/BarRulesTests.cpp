/*
 * Checks the arithmetic behind the bar with plain numbers, without a board or a running game.
 * Times become short texts and prices, a dish is suggested from the materials at hand, and the row
 * of materials is scrolled to the right slot. The cases sit at the limits where a result changes.
 */
#include "merge/ui/bottombar/BarRules.h"
#include "merge/ui/bottombar/CookingRules.h"
#include "tables/cooking/DTMergeLevelGoodsCooking.h"

namespace {
TEST(BarRules, ATimeHasTwoUnitsAtMost) {
    // Minutes run on to 60m59s, and hours begin only at 3660 seconds. From there seconds are
    // dropped and zero minutes left out, so 7259 gives 2h.
    const std::pair<float, const char*> cases[] = {{-3, "0s"},       {0, "0s"},      {59.9f, "59s"},
                                                   {60, "1m"},       {90, "1m30s"},  {3600, "60m"},
                                                   {3659, "60m59s"}, {3660, "1h1m"}, {7259, "2h"}};
    for (auto [seconds, text] : cases)
        EXPECT_EQ(BarRules::GetTimeString(seconds, {"h", "m", "s"}), text);
}

TEST(BarRules, EveryFullFiveMinutesCostADiamond) {
    // Whole steps of 300 seconds are counted, with one as the least: 599 holds one step, 600 two.
    // An endless wait also costs one.
    const std::pair<float, int> cases[] = {{0, 1},   {599, 1}, {600, 2},
                                           {899, 2}, {900, 3}, {INFINITY, 1}};
    for (auto [seconds, price] : cases)
        EXPECT_EQ(BarRules::SkipPriceOfTime(seconds), price) << seconds;
}

TEST(CookingRules, ASkipCostsItsShareOfTheTime) {
    EXPECT_EQ(CookingRules::CardsToSpend(12, 10), 3);
    EXPECT_EQ(CookingRules::CardsToSpend(12, 2), 2);
    EXPECT_EQ(CookingRules::SkipPrice(300, 600, 10), 5);
    // A fraction is rounded up: 301 of 600 seconds at a full price of 10 is 5.02, so 6.
    EXPECT_EQ(CookingRules::SkipPrice(301, 600, 10), 6);
    EXPECT_EQ(CookingRules::SkipPrice(1, 600, 10), 1);
    EXPECT_EQ(CookingRules::SkipPrice(300, 600, 0), 0);
}

TEST(CookingRules, TheRecipeThatLacksLeastIsSuggested) {
    const CookingRules::Recipe ofAnother{10, 2, "1|1"}, twice{11, 1, "1|1;2|1;2|1"},
        other{12, 1, "1|1;3|1;4|1"};
    // A material needed twice must be there twice: with 1, 2 and 3 both dishes lack one. In a tie
    // the earlier recipe wins, here 11.
    const std::pair<std::vector<int>, int> cases[] = {
        {{1}, 11}, {{1, 3}, 12}, {{1, 2, 3}, 11}, {{1, 2, 3, 4}, 12}, {{1, 2, 2, 3, 4}, 11}};
    for (auto& [available, dish] : cases)
        EXPECT_EQ(
            CookingRules::FindClosestRecipe({&ofAnother, &twice, &other}, 1, available)->goodsID,
            dish);
    EXPECT_FALSE(CookingRules::FindClosestRecipe({&ofAnother}, 1, {1}));
}

TEST(CookingRules, TheLastHeldMaterialStaysInView) {
    EXPECT_EQ(CookingRules::FirstSlotInView(2, 2, 3), 0);
    EXPECT_EQ(CookingRules::FirstSlotInView(1, 5, 3), 0);
    EXPECT_EQ(CookingRules::FirstSlotInView(2, 5, 3), 1);
    // One before the fourth would be 3, but the view may start at 5 - 3 = 2 at the latest.
    EXPECT_EQ(CookingRules::FirstSlotInView(4, 5, 3), 2);
}
}  // namespace
