/*
 * Checks what depends on the time or on the player: which card pack is on sale and when that
 * changes, which event plans are valid for a test group, and which tier the orders lead to.
 * SetTime sets the game's clock, while Choices and Orders answer for the player. Those two are
 * static objects that outlive a test, so the tests put them back when they are done.
 */
#include <gtest/gtest.h>

#include "engine/base/EngineLog.h"
#include "engine/frame/Clock.h"
#include "framework/core/Log.h"
#include "framework/core/TimeUtil.h"
#include "tables/GameConfig.h"
#include "tables/fronts/OrderProgress.h"
#include "tables/fronts/TableChoices.h"
#include "tables/schedules/DTActivityScheduleABTest0506.h"
#include "tables/schedules/DTGuaranteeCardPackSchedule.h"
#include "tables/tiers/DTPlayerActivityTier.h"
#include "tests/harness/ExpectedErrors.h"

namespace {
class Schedules : public testing::Test {
protected:
    Schedules() {
        Log::SetLogHelper(std::make_unique<DefaultLogHelper>());
        EngineLog::Heard().Add(
            Always([this](LogLevel, const std::string& line) { log.push_back(line); }));
    }
    ~Schedules() override { EngineLog::Heard().Clear(); }
    // The clock of the game shows this UTC time.
    static void SetTime(int month, int day, int hour, int minute = 0, int second = 0) {
        // The year is fixed at 2025, the same as in the rows of the tests.
        Clock::Start(std::make_shared<HandClock>(
            DateTime::Of(2025, month, day, hour, minute, second, DateKind::Utc)));
    }
    // Fields not set here keep their defaults; a test that needs outOfBuild or stars sets them
    // afterwards.
    static GuaranteeCardScheduleData Row(int id, const char* from, const char* to) {
        GuaranteeCardScheduleData row;
        row.ID = id;
        row.startDay = from;
        row.endDay = to;
        return row;
    }
    std::vector<std::string> log;
};

// Expected moments are written in UTC, so they do not depend on the time zone of the machine.
std::int64_t Utc(int year, int month, int day, int hour, int minute = 0, int second = 0) {
    return DateTime::Of(year, month, day, hour, minute, second, DateKind::Utc).UnixSeconds();
}
}  // namespace

TEST_F(Schedules, ADayLastsFromFourInTheAfternoonBeforeIt) {
    const auto row = Row(1, "2025/3/1", "2025/3/1");
    // Midnight at UTC+8 is 16:00 UTC on the day before, here 28 February. The end is the last
    // second of the same day, not the first of the next.
    EXPECT_EQ(row.StartMomentTimeStamp(), Utc(2025, 2, 28, 16));
    EXPECT_EQ(row.EndMomentTimeStamp(), Utc(2025, 3, 1, 15, 59, 59));
}

TEST_F(Schedules, ARowWithoutAProperDayNeverRuns) {
    ExpectError("A row never runs");
    // 30 February has the right form but does not exist; "soon" is no date at all. One bad edge is
    // enough, even if the other is proper. Taking the rows by reference lets both questions go to
    // the same object, which reports itself once.
    for (auto& row : {Row(1, "2025/2/30", "2025/5/8"), Row(2, "2025/5/6", "soon")}) {
        EXPECT_FALSE(DayWindow::Runs(row, Utc(2025, 5, 7, 0)));
        EXPECT_FALSE(DayWindow::Runs(row, Utc(2025, 5, 7, 0)));
    }
    EXPECT_EQ(log.size(), 2u) << "each is said once";
}

TEST_F(Schedules, TheCardPackOnSaleAndTheNextChange) {
    DTGuaranteeCardPackSchedule table;
    table.guaranteeCardPackScheduleData = {Row(1, "2025/5/6", "2025/5/8"),
                                           Row(2, "2025/5/7", "2025/5/9"),
                                           Row(3, "2025/5/20", "2025/5/21")};
    // This row would be on sale from 5 May 16:00 UTC, before the first case. That nothing is on
    // sale then shows that it is left out.
    table.guaranteeCardPackScheduleData[0].outOfBuild = 1;
    struct Case {
        int day, hour, minute, second, onSale;
        std::int64_t change;
    };
    // The edges of row 2, the only one on sale in these cases.
    const std::int64_t begin = Utc(2025, 5, 6, 16), end = Utc(2025, 5, 9, 15, 59, 59);
    // The start counts as on sale, the end does not: at 15:59:58 the pack is there, at 15:59:59 it
    // is gone. The change is the end of the running pack or, if none runs, the start of the next,
    // 19 May 16:00 for row 3. When nothing follows it is Never.
    for (const Case& at :
         {Case{6, 15, 59, 59, 0, begin}, Case{6, 16, 0, 0, 2, end}, Case{9, 15, 59, 58, 2, end},
          Case{9, 15, 59, 59, 0, Utc(2025, 5, 19, 16)}, Case{25, 0, 0, 0, 0, DayWindow::Never}}) {
        SetTime(5, at.day, at.hour, at.minute, at.second);
        std::int64_t change = 0;
        const auto* row = table.GetNowGuaranteePackSchedule(change);
        EXPECT_EQ(row ? row->ID : 0, at.onSale) << at.day;
        EXPECT_EQ(change, at.change) << at.day;
    }
}

TEST_F(Schedules, APackHoldsStarsByTheirWeights) {
    auto row = Row(1, "", "");
    EXPECT_TRUE(row.OpenPack(3).empty()) << "no stars to draw from";
    row.randomCardsString = "3|1;4|0";
    // 4 has weight 0 and is never drawn, so the result is certain despite the draw. A count below
    // zero gives an empty pack.
    EXPECT_EQ(row.OpenPack(3), (std::vector{3, 3, 3}));
    EXPECT_TRUE(row.OpenPack(-1).empty());
}

namespace {
// One lasting object, so a test can change the arm after it was installed.
struct Choices : TableChoices {
    static Choices& Instance() {
        static Choices choices;
        return choices;
    }
    int GetEffectiveActivityScheduleABTestArm() const override { return arm; }
    int arm = 0;
};
struct Orders : OrderProgress {
    static Orders& Instance() {
        static Orders orders;
        return orders;
    }
    std::optional<int> SmallestCurrentOrderID() const override { return current; }
    std::optional<int> LargestFinishedOrderID() const override { return finished; }
    // An empty value means there is no such order, which is different from order 0.
    std::optional<int> current, finished;
};
}  // namespace

TEST_F(Schedules, EachGroupOfPlayersHasItsPlan) {
    ExpectError("Get Single Row Failed activityType:PetalActivity");
    TableChoices::Install<Choices>();
    DTActivityScheduleABTest0506 table;
    ActivityScheduleABTest0506Data row;
    row.name = "JungleActivity";
    row.original = "1;2";
    row.groupA = "3";
    row.groupB = "4";
    table.activityScheduleABTest0506Datas = {row};
    // 5 stands in no list of the row and is therefore valid for everyone. The other IDs hold only
    // for their own group: arms 0 and 1 use the original list, 2 uses group A and 3 group B. An
    // arm without a list, such as 7, lets all of them through.
    for (auto& [arm, plan] :
         std::map<int, std::string>{{0, "125"}, {1, "125"}, {2, "35"}, {3, "45"}, {7, "12345"}}) {
        Choices::Instance().arm = arm;
        std::string valid;
        for (int id = 1; id <= 5; ++id)
            if (table.IsVaild(ScheduleTestActivity::JungleActivity, id))
                valid += std::to_string(id);
        EXPECT_EQ(valid, plan) << arm;
    }
    Choices::Instance().arm = 0;
    EXPECT_TRUE(log.empty());
    // Without a row for the activity nothing is valid, not even 5, and the failure is logged.
    EXPECT_FALSE(table.IsVaild(ScheduleTestActivity::PetalActivity, 5));
    EXPECT_EQ(log.at(0),
              "ActivityScheduleABTest0506Data Get Single Row Failed activityType:PetalActivity "
              "scheduleID:5");
}

// A player whose first orders belong to the recipe event has finished none: the first tier serves.
TEST_F(Schedules, TheTierFollowsTheOrders) {
    OrderProgress::Install<Orders>();
    DTPlayerActivityTier table;
    // Without rows there is no first tier to fall back on, so the answer is null.
    EXPECT_EQ(table.GetTier(), nullptr);
    // Both ends belong to a tier: order 50 is still tier 1 and 51 already tier 2.
    for (auto [tier, from, to] : {std::tuple{1, 1, 50}, {2, 51, 200}, {3, 201, 100000}}) {
        PlayerActivityTier row;
        row.tier = tier;
        row.taskIDFrom = from;
        row.taskIDTo = to;
        table.playerActivityTierData.push_back(row);
    }
    struct Case {
        std::optional<int> current, finished;
        int tier;
    };
    constexpr auto none = std::nullopt;
    // The current order decides before the finished one: 51 gives tier 2 despite 300. 1005 is not
    // judged by its number, which would be tier 3; the finished 80 decides instead, or the first
    // tier if nothing is finished. 0 lies in no range and also gives the first tier, without a
    // look at 300.
    for (const Case& at :
         {Case{37, none, 1}, Case{51, 300, 2}, Case{none, 300, 3}, Case{1005, 80, 2},
          Case{1005, none, 1}, Case{none, none, 1}, Case{0, 300, 1}}) {
        Orders::Instance().current = at.current;
        Orders::Instance().finished = at.finished;
        EXPECT_EQ(table.GetTier()->tier, at.tier) << at.current.value_or(-1);
    }
    Orders::Instance().current = Orders::Instance().finished = none;
}

TEST(GameConfig, EarliestDateIsTheYear2000AndTheSavePasswordIsStable) {
    EXPECT_EQ(GameConfig::DateTimeMin, DateTime::Of(2000, 1, 1));
    // The password has ten characters and comes out the same at each call.
    EXPECT_EQ(GameConfig::EncryptPW().size(), 10u);
    EXPECT_EQ(GameConfig::EncryptPW(), GameConfig::EncryptPW());
}
