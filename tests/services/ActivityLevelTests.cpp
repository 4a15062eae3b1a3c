/*
 * Checks how a player's days are recorded and how an activity level is worked out of them. Energy,
 * tasks and purchases go into the entry for today, and a new day moves them back. The level is
 * cached for the day, so a test that changes the data must clear the cache before it asks again.
 */
#include "services/experiments/PlayerActivityLevelModel.h"
#include "tests/services/ServicesTest.h"

namespace {
struct ActivityLevelTest : ServicesTest {
    ActivityLevelTest() {
        Start();
        player = &PlayerActivityLevelModel::Instance();
    }
    // The time passes in one step and the model hears of a single new day, as when a player
    // returns after an absence.
    void PassDays(int days) {
        Frame(days * 86'400.0);
        player->OnNewDay();
    }
    PlayerActivityLevelModel* player;
};

TEST_F(ActivityLevelTest, DaysMoveOnAndAbsenceGivesEarlierOnesWeight) {
    player->OnNewDay();
    EXPECT_EQ(player->Data.recordedNotLoginDaysParameter, 15) << "the very first day";
    player->Data.recordedNotLoginDaysParameter = 0;
    player->OnEnergyConsume(30);
    player->OnTaskFinish();
    player->OnIap(2.5f);
    EXPECT_EQ(player->GetTodayIAP(), 2.5f);
    PassDays(1);
    EXPECT_EQ(player->GetTodayIAP(), 0);
    // The first entry is today. One day moves the 30 to the second place, and two more move it to
    // the last.
    EXPECT_EQ(player->Data.energyConsumptionRecord, (std::vector<int>{0, 30, 0, 0}));
    EXPECT_EQ(player->Data.taskRecord, (std::vector<int>{0, 1, 0, 0}));
    EXPECT_EQ(player->Data.iapRecord, (std::vector<float>{0, 2.5f}));
    PassDays(2);
    EXPECT_EQ(player->Data.energyConsumptionRecord, (std::vector<int>{0, 0, 0, 30}));
    EXPECT_EQ(player->Data.recordedNotLoginDaysParameter, 0);
    // Three days raise the parameter from 0 to 4, where two left it alone. The next day in a row
    // takes one off again.
    PassDays(3);
    EXPECT_EQ(player->Data.recordedNotLoginDaysParameter, 4);
    PassDays(1);
    EXPECT_EQ(player->Data.recordedNotLoginDaysParameter, 3);
    PassDays(12);
    EXPECT_EQ(player->Data.recordedNotLoginDaysParameter, 12);
}

TEST_F(ActivityLevelTest, IsMeasuredTwoWeeksAfterLevelSeven) {
    auto& data = player->Data;
    data.yesterdayActivityParameter = 0.8f;
    data.todayActivityParameter = 1.2f;
    EXPECT_EQ(player->GetActivityLevel(), 1);
    player->RecordLv7();
    // The fourteenth day is still too early; one more day makes the difference.
    Frame(14 * 86'400.0);
    player->ClearCache();
    EXPECT_EQ(player->GetActivityLevel(), 1);
    Frame(86'400);
    player->ClearCache();
    EXPECT_FLOAT_EQ(player->GetActivityLevel(), 1.2f);
    data.recordedNotLoginDaysParameter = 3;
    EXPECT_FLOAT_EQ(player->GetActivityLevel(), 1.2f) << "once a day";
    player->ClearCache();
    // Three parts of the earlier 0.8 and one part of today's 1.2 make 0.9.
    EXPECT_FLOAT_EQ(player->GetActivityLevel(), 0.9f);
    data.recordedNotLoginDaysParameter = 0;
    // A purchase on record doubles the 1.2.
    data.iapRecord[1] = 9;
    player->ClearCache();
    EXPECT_FLOAT_EQ(player->GetActivityLevel(), 2.4f);
    // Not a number would spread through every later calculation, so the level falls back to 1.
    data.todayActivityParameter = std::nanf("");  // a table without expectations
    player->ClearCache();
    EXPECT_EQ(player->GetActivityLevel(), 1);
}
}  // namespace
