// Saves name a season by its number in the schedule. A further row between those that players know
// would give it another one, and an album or a bought pass would end in the middle.
#include <gtest/gtest.h>

#include "cards/tables/DTCardCollectionSchedule.h"
#include "events/bingo/DTWC26.h"
#include "events/challenges/ChallengeTables.h"
#include "events/sevenday/DTSevenDayChallenge.h"
#include "events/wheelv2/DTLotteryWheelV2.h"
#include "tools/content/references/TableSheets.h"

namespace {
template <class Row, class Member>
int NumberOf(const std::vector<Row>& season, Member number, const std::string& firstDay) {
    const auto row = std::ranges::find(season, firstDay, &Row::startDay);
    return row == season.end() ? 0 : (*row).*number;
}

TEST(SeasonNumbers, StayAsPlayersHaveThem) {
    content::Report report;
    const content::Compiler compiler("content", "build/assets", true, report);
    const content::TableSheets<DTCardCollectionSchedule> album(compiler);
    const content::TableSheets<DTPackChallenge> club(compiler);
    const content::TableSheets<DTSevenDayChallenge> chores(compiler);
    const content::TableSheets<DTLotteryWheelV2> carousel(compiler);
    const content::TableSheets<DTWC26> bingo(compiler);
    EXPECT_EQ(NumberOf(album->cardCollectionScheduleData, &CardCollectionScheduleData::scheduleID,
                       "2027/2/1"),
              10);
    EXPECT_EQ(NumberOf(club->ccScheduleData, &CCScheduleData::scheduleID, "2027/1/27"), 14);
    EXPECT_EQ(
        NumberOf(chores->sevenDayChallengeSchedule, &SevenDayChallengeSchedule::ID, "2027/2/1"),
        15);
    EXPECT_EQ(NumberOf(carousel->lotteryWheelV2Schedules, &LotteryWheelV2Schedule::scheduleID,
                       "2027/2/8"),
              8);
    EXPECT_EQ(
        NumberOf(bingo->wc26ActivitySchedules, &WC26ActivitySchedule::scheduleID, "2027/2/22"), 2);
}
}  // namespace
