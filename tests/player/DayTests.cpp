/*
 * Checks when a game day ends, that later starts and corrected clocks keep to it, and how dates
 * are saved. At sets the clock and has DateModel compare it with the end of day on record,
 * counting the new days that it announces. That record lives on between calls, so the order of the
 * moments in a test matters. One test runs whole frames instead and listens for the event, and
 * another checks that a failing hook does not hold up the next.
 */
#include "player/PlayerHooks.h"
#include "player/profile/CommonModel.h"
#include "player/profile/DateModel.h"
#include "tests/harness/ExpectedErrors.h"
#include "tests/player/PlayerTest.h"

namespace {
struct GameDay : PlayerTest {
    int days = 0;
    // Tests the day at this moment; says how many new days were begun.
    int At(DateTime now) {
        time->SetUtc(now);
        // An empty frame lets the engine take over the new time before the day is tested.
        Frame(0);
        // Set back at each call, so the result counts this test of the date alone.
        days = 0;
        DateModel::Instance().RefreshDate(Always([this] { ++days; }), true);
        return days;
    }
};

TEST_F(GameDay, BeginsAtSixteenHoursUtc) {
    // A reference, so the checks below see the record as it changes.
    const auto& record = DateModel::Instance().Data;
    EXPECT_EQ(At(DateTime::Of(2026, 5, 4, 10)), 1);
    EXPECT_EQ(record.TodayEndTime, DateTime::Of(2026, 5, 4, 16));
    EXPECT_EQ(record.FirstLoginDate, DateTime::Of(2026, 5, 4, 10));
    EXPECT_FALSE(CommonModel::Instance().Data.NewPlayer);
    // The last second before 16:00 still belongs to the old day, and 16:00 sharp to the new one.
    EXPECT_EQ(At(DateTime::Of(2026, 5, 4, 15, 59, 59)), 0);
    EXPECT_EQ(At(DateTime::Of(2026, 5, 4, 16)), 1);
    EXPECT_EQ(record.TodayEndTime, DateTime::Of(2026, 5, 5, 16));
    EXPECT_EQ(record.FirstLoginDate, DateTime::Of(2026, 5, 4, 10));
}

TEST_F(GameDay, IsTheSameAfterAnotherStart) {
    Player().Init();
    At(DateTime::Of(2026, 5, 4, 16, 1));
    Frame();
    Start();
    // The day begun at 16:01 runs until 16:00 on the next date, so a restart within it begins
    // none.
    EXPECT_EQ(At(DateTime::Of(2026, 5, 5, 15, 59)), 0);
    EXPECT_EQ(At(DateTime::Of(2026, 5, 5, 16)), 1);
}

TEST_F(GameDay, GoesOnAfterAClockThatWasAhead) {
    At(DateTime::Of(2027, 5, 4, 10));
    // Going back a year begins no day, yet the end recorded for 2027 must not stay in force: the
    // next 16:00 of the corrected date already counts.
    EXPECT_EQ(At(DateTime::Of(2026, 5, 4, 10)), 0);
    EXPECT_EQ(At(DateTime::Of(2026, 5, 4, 16)), 1);
}

TEST_F(GameDay, IsNoticedAfterALongSleep) {
    Player().Init();
    int passed = 0;
    Living ear;
    GameManager::Event->Subscribe<CommonEventArgs>(On(&ear, [&](const CommonEventArgs& args) {
        passed += args.Type == CommonEventType::HeartBeatFailedAndPassDay;
    }));
    Frame(3601);  // still Monday
    Frame();
    EXPECT_EQ(passed, 0);
    // Adds up with the earlier leap to a little over four hours, which crosses 16:00.
    Frame(3 * 3600 + 1);
    Frame();
    EXPECT_EQ(passed, 1);
    EXPECT_EQ(DateModel::Instance().Data.TodayEndTime, DateTime::Of(2026, 5, 5, 16));
}

TEST(NewDay, FailingHandlerDoesNotStopTheOthers) {
    ExpectError("broken: no table");
    // Static, so that the lambda reaches it without a capture; the assignment below clears it when
    // the test is repeated in one process.
    static int heard;
    heard = 0;
    // The failing hook stands first, so the other is reached only if the exception was caught
    // between them.
    const Hooks<int> hooks = {{"broken", [](int) { throw std::runtime_error("no table"); }},
                              {"fine", [](int day) { heard = day; }}};
    RunHooks(hooks, 5);
    EXPECT_EQ(heard, 5);
}

TEST_F(GameDay, PreferencesKeepDates) {
    DateTime date;
    EXPECT_FALSE(Player().GetDateTime("visit", date));
    Player().SetDateTime("visit", DateTime::Of(2026, 5, 4, 12, 30, 5));
    EXPECT_EQ(Player().GetString("visit"), "2026-05-04 12:30:05");
    EXPECT_TRUE(Player().GetDateTime("visit", date));
    EXPECT_EQ(date, DateTime::Of(2026, 5, 4, 12, 30, 5));
    // A default date counts as none: reading it back fails as it did before the first save.
    Player().SetDateTime("visit", DateTime());
    EXPECT_FALSE(Player().GetDateTime("visit", date));
}
}  // namespace
