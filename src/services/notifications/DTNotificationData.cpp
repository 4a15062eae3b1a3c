/*
 * Searches the table of reminders from start to end, by key, by day or by day and time. The
 * results point into `notificationData`, so they hold only until that vector changes.
 */
#include "services/notifications/DTNotificationData.h"

const NotificationData* DTNotificationData::GetNotificationData(NotificationKey key) const {
    const auto found = std::ranges::find(notificationData, key, &NotificationData::Key);
    return found == notificationData.end() ? nullptr : &*found;
}

std::vector<const NotificationData*> DTNotificationData::GetNotificationData(DayOfWeek day) const {
    std::vector<const NotificationData*> rows;
    for (auto& row : notificationData)
        if (row.DayOfWeek == static_cast<int>(day)) rows.push_back(&row);
    return rows;
}

std::vector<const NotificationData*> DTNotificationData::GetNotificationData(DayOfWeek day,
                                                                             int hours,
                                                                             int minutes) const {
    auto rows = GetNotificationData(day);
    // Narrows the day's rows to the exact hour and minute; the order of the table remains.
    std::erase_if(rows, [&](auto* row) { return row->Hours != hours || row->Minutes != minutes; });
    return rows;
}
