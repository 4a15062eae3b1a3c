// Reminders by the day of the week. Nothing reads them: ReminderPlan has fixed times.
#pragma once

#include <vector>

#include "engine/data/Fields.h"
#include "services/notifications/ReminderPlan.h"

struct NotificationData {
    NotificationKey Key = NotificationKey::None;
    int DayOfWeek = 0;  // 0 is Sunday
    int Hours = 0;
    int Minutes = 0;
    FIELDS(NotificationData, Key, DayOfWeek, Hours, Minutes)
};

struct DTNotificationData {
    std::vector<NotificationData> notificationData;
    FIELDS(DTNotificationData, notificationData)

    const NotificationData* GetNotificationData(NotificationKey key) const;  // the first, or none
    std::vector<const NotificationData*> GetNotificationData(DayOfWeek day) const;
    std::vector<const NotificationData*> GetNotificationData(DayOfWeek day, int hours,
                                                             int minutes) const;
};
