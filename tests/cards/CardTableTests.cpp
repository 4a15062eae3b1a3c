/*
 * Checks the lookup rules of the card tables on rows built in place: which season a moment falls
 * in, which reward string an album level picks, what a pack yields, and which row wins when ranges
 * overlap. Each test fills its own data, so rows can be changed in one without touching the
 * others. Only the season test needs the time, and it puts a clock of its own in place before
 * every lookup.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "cards/tables/CardPackTables.h"
#include "cards/tables/CardTables.h"
#include "cards/tables/DTCardCollectionSchedule.h"
#include "engine/frame/Clock.h"
#include "framework/core/TimeUtil.h"

namespace {
using testing::ElementsAre;

// Days are year/month/day text, and a day may go without its leading zero, as "2024/12/1" below
// does.
CardCollectionScheduleData Season(int id, const char* preview, const char* start, const char* end) {
    CardCollectionScheduleData season;
    season.scheduleID = id;
    season.previewStartDay = preview;
    season.startDay = start;
    season.endDay = end;
    return season;
}

TEST(CardSeasons, RunFromTheirPreviewToTheirLastSecond) {
    DTCardCollectionSchedule table;
    // The second preview opens on the 29th while the first season runs until the 30th, so for a
    // while both rows fit.
    table.cardCollectionScheduleData = {Season(1, "2024/11/24", "2024/11/26", "2024/11/30"),
                                        Season(2, "2024/11/29", "2024/12/1", "2024/12/5")};
    const auto clock = std::make_shared<HandClock>(DateTime::Of(2024, 11, 25));
    // Gives the id of the season found at that second, or 0 for a null result; no row here has the
    // id 0.
    const auto now = [&](std::int64_t time) {
        clock->SetUtc(DateTime::FromUnixSeconds(time));
        Clock::Start(clock);
        const auto* season = table.GetNowSchedule();
        return season ? season->scheduleID : 0;
    };
    const auto& first = table.cardCollectionScheduleData[0];
    // The preview start is inclusive, the end exclusive.
    EXPECT_EQ(now(first.PreviewStartMomentTimeStamp() - 1), 0);
    EXPECT_EQ(now(first.PreviewStartMomentTimeStamp()), 1);
    EXPECT_EQ(now(first.EndMomentTimeStamp() - 1), 1) << "the next one is announced already";
    EXPECT_EQ(now(first.EndMomentTimeStamp()), 2);
}

TEST(CardSeasons, RewardTheAlbumByItsLevel) {
    CardCollectionScheduleData season;
    season.rewardString = "1|1002|10";
    season.rewardStringUpgraded = "1|1002|11";
    season.rewardStringUpgraded2 = "1|1002|12";
    season.rewardStringWhenUpgrading = "1|1002|21";
    season.rewardStringWhenSecondUpgrading = "1|1002|22";
    std::vector<int> coins;
    // The last number of each reward string differs, so the amount tells which string was picked.
    // Levels below 1 take the base one, levels above 2 stay with the last.
    for (const int level : {-1, 0, 1, 2, 5})
        coins.push_back(season.GetFinalReward(level)[0].itemNum);
    for (const int level : {1, 2}) coins.push_back(season.GetUpgradeReward(level)[0].itemNum);
    EXPECT_THAT(coins, ElementsAre(10, 10, 11, 12, 12, 21, 22));
}

TEST(CardPacks, HoldPromisedStarsFirst) {
    // Promises read star|count: "3|1;1|2" is one card of 3 stars, then two of 1 star. Random
    // entries read star|weight.
    CardPackData pack;
    pack.cardCount = 5;
    pack.guaranteeCardString = "3|1;1|2";
    pack.randomCardsString = "4|0;5|1";
    for (int i = 0; i < 3; ++i) EXPECT_THAT(pack.OpenPack(), ElementsAre(3, 1, 1, 5, 5));
    // Here a single random card follows the three promised ones, not the two that would fill
    // cardCount.
    EXPECT_THAT(pack.OpenPack_RandomOnly(), ElementsAre(3, 1, 1, 5));
    // With no weight at all the draw still ends, on the first entry.
    pack.randomCardsString = "4|0;5|0";
    EXPECT_THAT(pack.OpenPack(), ElementsAre(3, 1, 1, 4, 4));
    pack.randomCardsString = "";
    for (int i = 0; i < 3; ++i) EXPECT_THAT(pack.OpenPack(), ElementsAre(3, 1, 1));
}

// Row 3 covers 1 to 100 and both rows 5 cover 50 to 60. At 50 the higher infoID wins, and the
// first of its two equal rows; at 61 only row 3 is left.
TEST(CardPacks, AnOrderCountsForTheLatestAlbum) {
    DTCardPackProgress table;
    table.cardPackProgressData = {{3, 1, 100, 0.1f}, {5, 50, 60, 0.2f}, {5, 50, 60, 0.3f}};
    EXPECT_EQ(table.GetProgressData(50)->star1ProgressEachNormalTask, 0.2f);
    EXPECT_EQ(table.GetProgressData(61)->infoID, 3);
    EXPECT_EQ(table.GetProgressData(101), nullptr);
}

// The upper bound is exclusive: 49 fits both rows and takes the first, 50 only the second, and 90
// none.
TEST(CardPacks, LuckIsBoundWithinRanges) {
    DTCardGuarantedConfig table;
    table.DTCardGuarantedConfig_Negative = {{1, 0, 50, 10}, {1, 40, 90, 20}};
    EXPECT_EQ(table.GetNegativeData(1, 49)->NewCardMax, 10);
    EXPECT_EQ(table.GetNegativeData(1, 50)->NewCardMax, 20);
    EXPECT_EQ(table.GetNegativeData(1, 90), nullptr);
    EXPECT_EQ(table.GetNegativeData(2, 0), nullptr);
}
}  // namespace
