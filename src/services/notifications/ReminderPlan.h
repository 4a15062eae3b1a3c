// Which reminders a player gets who closes the game now, and when. All times are local.
#pragma once

#include <vector>

#include "engine/base/DateTime.h"
#include "engine/base/Names.h"

// The names are those of the texts: "Notification.MV_Static_Noon_Title" and "..._Body".
// Those that begin with "Normal" share one title.
#define NOTIFICATION_KEYS(X)            \
    X(None, 0)                          \
    X(TileMatch_Normal, 1)              \
    X(TileMatch_TurnTable, 2)           \
    X(Normal_RandomTerm_1, 101)         \
    X(Normal_RandomTerm_2, 102)         \
    X(Normal_RandomTerm_3, 103)         \
    X(Normal_RandomTerm_4, 104)         \
    X(Normal_RandomTerm_5, 105)         \
    X(Normal_RandomTerm_6, 106)         \
    X(Normal_RandomTerm_7, 107)         \
    X(MV_Dynamic_EnergyFull, 1001)      \
    X(MV_Dynamic_Generator, 1002)       \
    X(MV_Dynamic_CookingFinished, 1003) \
    X(MV_Dynamic_BoxOpen, 1004)         \
    X(MV_Static_Noon, 2001)             \
    X(MV_Static_Evening, 2002)
NAMED_ENUM(NotificationKey, NOTIFICATION_KEYS)

struct Reminder {
    NotificationKey key;
    DateTime due;
    bool operator==(const Reminder&) const = default;
};

// What is going on in the game. A time that is over needs no reminder.
struct GameInProgress {
    int energy = 0;
    DateTime generator, cooking, chestOpen;
};

namespace ReminderPlan {
// Twice a day, for today and tomorrow.
std::vector<Reminder> Daily(DateTime now);
// At least an hour apart, and none at night.
std::vector<Reminder> Dynamic(DateTime now, const GameInProgress& game);
// Nights, from 21:00 to 9:00, are over before a reminder comes.
DateTime CheckSleepZone(DateTime due);
}  // namespace ReminderPlan
