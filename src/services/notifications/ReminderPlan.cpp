/*
 * Works out times for reminders from the given moment and state, and schedules nothing itself.
 * Daily uses fixed hours; Dynamic collects what the player waits for, moves it out of the night
 * and then thins it out.
 */
#include "services/notifications/ReminderPlan.h"

#include <map>

#include "player/energy/MergePlayerDataComponent.h"

namespace {
constexpr double Minute = 60, Hour = 3600;
// Seconds since midnight, as CheckSleepZone compares them.
constexpr double WakeUp = 9 * Hour, Sleep = 21 * Hour;
constexpr int FullEnergy = 100, LowEnergy = 50;
// What takes less than this is not worth a reminder.
constexpr double ShortWait = 5 * Minute;
}  // namespace

std::vector<Reminder> ReminderPlan::Daily(DateTime now) {
    std::vector<Reminder> reminders;
    for (int day = 0; day < 2; ++day) {
        const DateTime date = now.Date().AddDays(day);
        reminders.push_back(
            {NotificationKey::MV_Static_Noon, date.AddSeconds(11 * Hour + 58 * Minute)});
        reminders.push_back(
            {NotificationKey::MV_Static_Evening, date.AddSeconds(19 * Hour + 10 * Minute)});
    }
    // At 15:00 today's 11:58 is dropped, which leaves 19:10 and both of tomorrow's.
    std::erase_if(reminders, [&](const Reminder& each) { return each.due <= now; });
    return reminders;
}

DateTime ReminderPlan::CheckSleepZone(DateTime due) {
    const DateTime day = due.Date();
    const double time = due.SecondsSince(day);
    if (time < WakeUp) return day.AddSeconds(WakeUp);
    // 22:30 moves to 9:00 the next day and 3:00 to 9:00 the same day; exactly 21:00 stays.
    return time > Sleep ? day.AddDays(1).AddSeconds(WakeUp) : due;
}

std::vector<Reminder> ReminderPlan::Dynamic(DateTime now, const GameInProgress& game) {
    // Of two that are due at the same moment the first one counts.
    std::map<DateTime, NotificationKey> pending;
    const auto add = [&](NotificationKey key, DateTime due) {
        // Moved before it is stored, so several that fall into one night meet at 9:00 and the one
        // added first remains.
        pending.emplace(CheckSleepZone(due), key);
    };
    if (game.energy < LowEnergy) {
        // With 40 energy 60 are missing, and the reminder comes after 60 times the restore
        // interval.
        const int missing = FullEnergy - game.energy;
        add(NotificationKey::MV_Dynamic_EnergyFull,
            now.AddSeconds(missing * MergePlayerDataComponent::RestoreEnergyInterbalInSecond));
    }
    if (now < game.generator) add(NotificationKey::MV_Dynamic_Generator, game.generator);
    if (now.AddSeconds(ShortWait) < game.cooking)
        add(NotificationKey::MV_Dynamic_CookingFinished, game.cooking);
    if (now.AddSeconds(ShortWait) < game.chestOpen)
        add(NotificationKey::MV_Dynamic_BoxOpen, game.chestOpen);

    std::vector<Reminder> reminders;
    for (auto each = pending.rbegin(); each != pending.rend(); ++each) {
        const auto& [due, key] = *each;
        // Goes from the latest to the earliest and compares with the last one kept: of 18:00,
        // 18:30 and 19:15 it keeps 19:15 and 18:00. The result therefore has the latest first.
        if (reminders.empty() || reminders.back().due.SecondsSince(due) >= Hour)
            reminders.push_back({key, due});
    }
    return reminders;
}
