// The rules that the small map events share: who gets the next run and how hard it is, and how long
// after its end a run still says goodbye.
#pragma once

#include <cstdint>
#include <vector>

struct MapEventSchedule;
struct PlayerActivityTier;

namespace MapEventRules {
bool IsUnlocked();

// Players of the purchase scheme who play little get personal windows instead of the calendar.
bool GetsPersonalWindows();
// The begin of a personal window that opens now: that of the game's day.
std::int64_t PersonalWindowStart();

struct Schedules {
    int lastID = 0;                             // of the last run; 0 when there was none
    const MapEventSchedule* last = nullptr;     // null when the table has lost it
    const MapEventSchedule* current = nullptr;  // what runs now
};
// Whether a player whose last run has ended gets another. A dated schedule is played once; personal
// windows lie `cooldownDays` apart.
bool IsNextRunDue(const Schedules& schedules, int cooldownDays);

// Places, counted from 1, in the list of ladders that the player's tier has for an event.
struct ActivityGroups {
    int low = 4, middle = 3, high = 2;
};
// The schedule's group, or in the purchase scheme the one for the player's activity level.
int ChooseGroup(int scheduledGroup, ActivityGroups groups = {});
// The id at such a place of one of the tier's lists; -1 when the list is too short.
int FromTier(std::vector<int> (PlayerActivityTier::*list)() const, int group);
// The reward experiment's set for a run. `keptSet` is the one of its start, or -1 when the run is
// older than the experiment.
int EffectiveRewardSet(int keptSet, bool isRunHeld);

enum class Ending {
    NotYet,
    Recent,  // within the grace time: a screen tells the player
    LongAgo  // the run is settled in silence
};
Ending EndingOf(std::int64_t endTime, std::int64_t graceSeconds);

// What the events' analytics say of the player.
int Wave();
int ShownLevel();
}  // namespace MapEventRules
