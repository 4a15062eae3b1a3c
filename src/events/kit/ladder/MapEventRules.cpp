/*
 * Decides for the small map events who gets the next run, which ladder and reward set it uses, and
 * how a finished run is treated. Most choices split on the purchase scheme and then on the
 * player's activity level: players of low activity get personal windows, and the others follow the
 * dated schedules. The functions keep no state of their own; they read the clock, the experiments
 * and the player's data at each call.
 */
#include "events/kit/ladder/MapEventRules.h"

#include "events/kit/ladder/MapEventSchedule.h"
#include "framework/core/TimeUtil.h"
#include "player/PlayerDataComponent.h"
#include "player/WrongClock.h"
#include "services/experiments/ABTestManager.h"
#include "services/experiments/PlayerActivityLevelModel.h"
#include "tables/DataTableComponent.h"
#include "tables/tiers/DTPlayerActivityTier.h"

namespace {
constexpr int UnlockLevel = 7;
constexpr float LowActivity = PlayerActivityLevelModel::IAP_ACTIVITY_LEVEL_LOW_THRESHOLD;
constexpr float HighActivity = PlayerActivityLevelModel::IAP_ACTIVITY_LEVEL_HIGH_THRESHOLD;

float ActivityLevel() {
    return PlayerActivityLevelModel::Instance().GetActivityLevel();
}
}  // namespace

bool MapEventRules::IsUnlocked() {
    return ShownLevel() >= UnlockLevel;
}

bool MapEventRules::GetsPersonalWindows() {
    return ABTestManager::PlayerIsIAPScheme() && ActivityLevel() < LowActivity;
}

std::int64_t MapEventRules::PersonalWindowStart() {
    // A window starts at midnight, not at the moment of opening. As it lasts 24 hours, one that is
    // opened at 15:00 has 9 hours left.
    return TimeUtil::GetLastServerMidnight(TimeUtil::GetRecentTimeStampInSeconds());
}

bool MapEventRules::IsNextRunDue(const Schedules& schedules, int cooldownDays) {
    const auto& [lastID, last, current] = schedules;
    if (!IsUnlocked()) return false;
    if (GetsPersonalWindows()) {
        const std::int64_t now = TimeUtil::GetRecentTimeStampInSeconds();
        // With 2 days of cooldown, a run that ended on Monday at 00:00 lets the next one begin
        // just after Wednesday 00:00. Without a last schedule there is nothing to wait for. The
        // current schedule plays no part here.
        return !last || now > last->EndDayTimeStamp() + cooldownDays * TimeUtil::SECONDS_PER_DAY;
    }
    if (!current) return false;
    // The personal id is larger than all dated ones, and must not keep the calendar from returning.
    if (lastID == GameConfig::DynamicActivityScheduleID) return current->scheduleID != lastID;
    // After schedule 12, 12 itself is not due again but 13 is. The second condition lets a run
    // with a smaller or equal id begin when the last one was opened by a wrong clock.
    return current->scheduleID > lastID ||
           (last && WrongClock::HasOpened(last->StartDayTimeStamp()));
}

int MapEventRules::ChooseGroup(int scheduledGroup, ActivityGroups groups) {
    if (!ABTestManager::PlayerIsIAPScheme()) return scheduledGroup;
    if (ActivityLevel() < LowActivity) return groups.low;
    // A level exactly on either threshold falls into the middle group.
    return ActivityLevel() > HighActivity ? groups.high : groups.middle;
}

int MapEventRules::FromTier(std::vector<int> (PlayerActivityTier::*list)() const, int group) {
    const PlayerActivityTier* tier = TableOrEmpty<DTPlayerActivityTier>().GetTier();
    const std::vector<int> ids = tier ? (tier->*list)() : std::vector<int>();
    // Places count from 1: in a list of three ids, group 2 gives ids[1] and group 4 gives -1. A
    // missing tier acts as an empty list.
    return 1 <= group && group <= std::ssize(ids) ? ids[group - 1] : -1;
}

int MapEventRules::EffectiveRewardSet(int keptSet, bool isRunHeld) {
    if (keptSet >= 0) return keptSet;
    // A held run without a kept set stays on set 0, so the experiment cannot change its rewards
    // midway.
    return isRunHeld ? 0 : ABTestManager::GetActivityRewardConfigDictionaryIndex();
}

MapEventRules::Ending MapEventRules::EndingOf(std::int64_t endTime, std::int64_t graceSeconds) {
    const std::int64_t now = TimeUtil::GetRecentTimeStampInSeconds();
    if (now <= endTime) return Ending::NotYet;
    // With an end at 1000 and a grace of 100 seconds, 1000 is NotYet, 1099 is Recent and 1100 is
    // LongAgo.
    return now - graceSeconds < endTime ? Ending::Recent : Ending::LongAgo;
}

int MapEventRules::Wave() {
    return GameManager::PlayerData->GetOrderSingleWaveRewardIndex();
}

int MapEventRules::ShownLevel() {
    return GameManager::PlayerData->GetAnimLevel();
}
