/*
 * Checks when reminders fall due and when they are handed to the device. The plan tests call
 * ReminderPlan directly with fixed hours and compare exact results. The component tests run an
 * engine, move the app's focus and count what the scripted client has scheduled.
 */
#include "engine/frame/Engine.h"
#include "player/energy/MergePlayerDataComponent.h"
#include "player/fronts/BoardRecords.h"
#include "services/notifications/DTNotificationData.h"
#include "services/notifications/NotificationModel.h"
#include "services/notifications/ReminderPlan.h"
#include "tests/services/ServicesTest.h"

namespace {
using testing::ElementsAre;

DateTime At(int day, int hour, int minute = 0, int second = 0) {
    return DateTime::Of(2026, 5, day, hour, minute, second, DateKind::Local);
}

TEST(Reminders, ComeTwiceADayForTwoDays) {
    // At 8:00 both of the day's times are still ahead, and with the next day's two that makes
    // four. At 20:00 today's 11:58 and 19:10 have passed, so the next day's pair is left.
    EXPECT_EQ(ReminderPlan::Daily(At(4, 8)).size(), 4u);
    EXPECT_THAT(ReminderPlan::Daily(At(4, 20)),
                ElementsAre(Reminder{NotificationKey::MV_Static_Noon, At(5, 11, 58)},
                            Reminder{NotificationKey::MV_Static_Evening, At(5, 19, 10)}));
}

TEST(Reminders, LetPlayersSleep) {
    // Night runs from 21:00 to 9:00 and moves a reminder forward to 9:00: 22:30 on the 4th lands
    // on the 5th, 6:00 stays on the 4th. The two edges themselves come back unchanged.
    EXPECT_EQ(ReminderPlan::CheckSleepZone(At(4, 22, 30)), At(5, 9));
    EXPECT_EQ(ReminderPlan::CheckSleepZone(At(4, 6)), At(4, 9));
    EXPECT_EQ(ReminderPlan::CheckSleepZone(At(4, 21)), At(4, 21));
    EXPECT_EQ(ReminderPlan::CheckSleepZone(At(4, 9)), At(4, 9));
}

struct Waiting {
    GameInProgress game;
    std::vector<Reminder> reminders;
};
struct WaitingTest : testing::TestWithParam<Waiting> {};

TEST_P(WaitingTest, PlayerIsRemindedOfWhatWaits) {
    EXPECT_EQ(ReminderPlan::Dynamic(At(4, 12), GetParam().game), GetParam().reminders);
}

constexpr auto Energy = NotificationKey::MV_Dynamic_EnergyFull;
constexpr auto Generator = NotificationKey::MV_Dynamic_Generator;
constexpr auto Cooking = NotificationKey::MV_Dynamic_CookingFinished;
// The fields after the energy are the times of the generator and of the cooking. An energy of 49
// gives a reminder 102 minutes after noon, 50 gives none. At 14:00 and 15:00, a full hour apart,
// both are kept, cooking first, and the vector comparison checks that order.
INSTANTIATE_TEST_SUITE_P(
    Games, WaitingTest,
    testing::Values(Waiting{{49, {}, {}, {}}, {{Energy, At(4, 13, 42)}}},
                    Waiting{{50, {}, {}, {}}, {}},
                    // Both wait for the morning: the first kind counts.
                    Waiting{{50, At(4, 23), At(5, 2), {}}, {{Generator, At(5, 9)}}},
                    // The later of two within an hour.
                    Waiting{{50, At(4, 14), At(4, 14, 30), {}}, {{Cooking, At(4, 14, 30)}}},
                    Waiting{{50, At(4, 14), At(4, 15), {}},
                            {{Cooking, At(4, 15)}, {Generator, At(4, 14)}}},
                    // Not worth a reminder, and worth one.
                    Waiting{{50, {}, At(4, 12, 4), {}}, {}},
                    Waiting{{50, At(4, 12, 1), {}, {}}, {{Generator, At(4, 12, 1)}}}));

struct NotificationTest : ServicesTest {
    NotificationTest() { Start(); }
    std::size_t Scheduled() const { return outside->notifications->scheduled.size(); }
};

TEST_F(NotificationTest, PlansWhenThePlayerLeavesAndForgetsWhenBack) {
    GameManager::Notification->Init();
    const std::size_t daily = Scheduled();
    EXPECT_GE(daily, 2u);
    // Spent energy has to refill, which adds one reminder to the daily ones when focus is lost. It
    // goes on return; the daily ones stay.
    GameManager::PlayerData->UseEnergy(80);
    App::focused(false);
    EXPECT_EQ(Scheduled(), daily + 1);
    App::focused(true);
    EXPECT_EQ(Scheduled(), daily);
    GameManager::CurState = "RewardedAd";
    App::focused(false);
    EXPECT_EQ(Scheduled(), daily) << "the player only looks at an ad";
    GameManager::CurState = "";
    NotificationModel::Instance().SetNotificationMuted(true);
    GameManager::Notification->RefreshScheduling();
    EXPECT_EQ(Scheduled(), 0u);
}

TEST_F(NotificationTest, PermissionGivenInTheDevicesSettingsSwitchesRemindersOn) {
    using Permission = NotificationClient::Permission;
    NotificationComponent& reminders = *GameManager::Notification;
    reminders.Init();
    NotificationModel::Instance().SetNotificationMuted(true);
    // The permission changes while the app is out of focus, as it would in the device's settings.
    // It lifts the mute if OpenSystemSettings was called before the visit and the permission was
    // given.
    const auto isOnAfterVisit = [&](Permission given) {
        App::focused(false);
        outside->notifications->permission = given;
        App::focused(true);
        return Scheduled() > 0;
    };
    EXPECT_FALSE(isOnAfterVisit(Permission::Allowed)) << "nobody asked for reminders";
    reminders.OpenSystemSettings();
    EXPECT_FALSE(isOnAfterVisit(Permission::Denied));
    reminders.OpenSystemSettings();
    EXPECT_TRUE(isOnAfterVisit(Permission::Allowed));
}

TEST_F(NotificationTest, WeakDevicesAreLeftAlone) {
    megabytes = 2000;
    // The constructor has already started with 8000 megabytes, so the engine must start again to
    // see 2000.
    Start();
    GameManager::Notification->Init();
    App::focused(false);
    EXPECT_EQ(Scheduled(), 0u);
}

TEST(ReminderTable, FindsRowsByKeyAndByTheirPlaceInTheWeek) {
    using enum NotificationKey;
    const DTNotificationData table{{{TileMatch_Normal, 1, 12, 0},
                                    {TileMatch_TurnTable, 1, 12, 30},
                                    {TileMatch_Normal, 2, 12, 0}}};
    const auto& rows = table.notificationData;
    // Two rows share this key, and the first wins. Results are pointers into the table's own rows,
    // so the checks compare addresses.
    EXPECT_EQ(table.GetNotificationData(TileMatch_Normal), &rows[0]);
    EXPECT_EQ(table.GetNotificationData(MV_Static_Noon), nullptr);
    EXPECT_THAT(table.GetNotificationData(DayOfWeek::Monday), ElementsAre(&rows[0], &rows[1]));
    EXPECT_THAT(table.GetNotificationData(DayOfWeek::Monday, 12, 30), ElementsAre(&rows[1]));
}
}  // namespace
