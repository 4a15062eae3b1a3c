// Orders of a player's first week are counted, and certain numbers are reported once.
#include "merge/board/model/MergeModel.h"
#include "player/profile/DateModel.h"
#include "tests/services/ServicesTest.h"

namespace {
// Counts the orders finished in the 168 hours after a player's first login and checks which tiers
// are reported as events. Begin connects, sets both the clock and the first login, and drops
// earlier events; Finish then records orders, and Reported lists only the events since it was last
// asked.
struct FirstWeek : ServicesTest {
    void Begin(DateTime firstLogin) {
        Start();
        Connect();
        clock->SetUtc(firstLogin);
        Frame();
        DateModel::Instance().Data.FirstLoginDate = firstLogin;
        NewEvents();
    }
    static void Finish(int orders) {
        for (int i = 0; i < orders; ++i)
            MergeModel::Instance().RecordCompletedTaskForAdValueOrder168h();
    }
    static int Counted() { return MergeModel::Instance().Data.completedTaskForAdValueOrder168h; }
    // The tiers that were reported since the last question.
    std::string Reported() {
        std::string tiers;
        for (; heard < outside->GetEvents().size(); ++heard)
            tiers += Format("{0}:{1} ", outside->GetEvents()[heard].name,
                            *outside->GetEvents()[heard].parameters[2].second.AsWhole());
        return tiers;
    }
};

TEST_F(FirstWeek, EachTierIsReportedOnce) {
    // Without these remote values orders are still counted but no tier is reported, as the second
    // test shows.
    for (const char* tier : {"T1", "T2", "T3", "T4"})
        remote->numbers[std::string("ad_value_order_") + tier] = 0.5;
    Begin(DateTime::Of(2026, 10, 27, 16));
    Finish(29);
    EXPECT_EQ(Reported(), "");
    Finish(1);
    EXPECT_EQ(Reported(), "ad_value_order_168h:1 ");
    // 30 and 69 make 99 orders, which reach the second tier only. The next hundred pass the last
    // two at once, and the count stops at 120.
    Finish(69);
    EXPECT_EQ(Reported(), "ad_value_order_168h:2 ");
    Finish(100);
    EXPECT_EQ(Reported(), "ad_value_order_168h:3 ad_value_order_168h:4 ");
    EXPECT_EQ(Counted(), 120);
}

TEST_F(FirstWeek, OthersAreNotCounted) {
    // One minute before the first login of the other test, and the player is not counted.
    Begin(DateTime::Of(2026, 10, 27, 15, 59));
    Finish(1);
    EXPECT_EQ(Counted(), 0);
    Begin(DateTime::Of(2026, 10, 28));
    Finish(30);
    EXPECT_EQ(Reported(), "") << "no values were set";
    // The window is over at 168 hours, so the next order leaves the count at 30.
    Frame(168 * 3600);
    Finish(1);
    EXPECT_EQ(Counted(), 30);
}
}  // namespace
