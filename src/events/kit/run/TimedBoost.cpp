/*
 * Decides when a timed boost may start, whether it is running, and what a claim pays. Reset picks
 * a config for the run, and the event's unlock step then selects the entry in it that sets
 * duration, idle hours and rewards. TryStartActivityBoost stores an end time, and Claim pays while
 * that time lies ahead and the reward is unclaimed. All lasting state sits in the event's record,
 * so each change is followed by a save through the event, except in Reset, which leaves that to
 * its caller.
 */
#include "events/kit/run/TimedBoost.h"

#include <algorithm>

#include "engine/base/DateTime.h"
#include "engine/base/Format.h"
#include "engine/base/Numbers.h"
#include "events/kit/board/BoardReport.h"
#include "events/kit/run/StagedEventModel.h"
#include "framework/core/Pauses.h"
#include "framework/core/TimeUtil.h"
#include "rewards/RewardManager.h"
#include "services/experiments/PlayerActivityLevelModel.h"
#include "tables/fronts/TableChoices.h"
#include "tables/tiers/DTPlayerActivityTier.h"

namespace {
std::int64_t Now() {
    return TimeUtil::GetRecentTimeStampInSeconds();
}

// Players of the purchase scheme have a config for each level of activity.
std::size_t PlaceInTierList() {
    if (!TableChoices::Get().PlayerIsIAPScheme()) return 0;
    const float activity = PlayerActivityLevelModel::Instance().GetActivityLevel();
    // Exactly 0.7 and exactly 1.3 both fall into the middle band, place 2.
    if (activity < 0.7f) return 3;
    return activity > 1.3f ? 1 : 2;
}
}  // namespace

void TimedBoost::Reset(const PlayerActivityTier& tier) {
    constexpr std::size_t FullList = 4;
    data.currBoostEndTimestamp = 0;
    data.boostTriggerTimes = 0;
    data.boostPoped = false;
    if (rules.isStrict) data.boostRewardAlreadyClaimed = false;

    const std::vector<int> ids = tier.WishActivityBoostConfigDictionary();
    const std::size_t place = PlaceInTierList();
    // A list of three has no place 3, so the least active players get no config from it. Strict
    // rules turn down such a short list for everyone, even where the place exists.
    const bool hasOne =
        rules.isEnabled && place < ids.size() && (!rules.isStrict || ids.size() >= FullList);
    data.currBoostConfigID = hasOne ? ids[place] : 0;
}

const EventBoostConfig* TimedBoost::Config() const {
    return rules.isEnabled ? event.Table().GetBoostConfig(data.currBoostConfigID) : nullptr;
}

EventBoostConfig::Step TimedBoost::CurrentStep() const {
    const EventBoostConfig* config = Config();
    return config ? config->GetStep(data.unlockStep) : EventBoostConfig::Step();
}

bool TimedBoost::HasStep() const {
    // Without strict rules an entry that is not valid still passes here; Claim then returns
    // nothing if it has no rewards.
    return Config() && event.CurrentUnlockInfo() && (!rules.isStrict || CurrentStep().isValid);
}

bool TimedBoost::ActivityBoostAvailable() const {
    // Strict rules also end the boost with the run; otherwise the stored time alone decides.
    const std::int64_t end = rules.isStrict ? EndTime() : data.currBoostEndTimestamp;
    return Now() < end && !data.boostRewardAlreadyClaimed && HasStep();
}

std::int64_t TimedBoost::EndTime() const {
    return std::min(data.currBoostEndTimestamp, event.EndTime());
}

bool TimedBoost::IsPoped() const {
    return data.boostPoped;
}

void TimedBoost::RecordBoostPoped() {
    event.Set(data.boostPoped, true);
}

// Both moments are cut to their dates, so the day changes with the calendar and not 24 hours after
// the start.
int TimedBoost::DayOfRun() const {
    const DateTime firstDay =
        TimeUtil::TimeStampInSecondsToLocalDateTime(data.activityStartTimeStamp).Date();
    return ToInt(TimeUtil::Now().Date().SecondsSince(firstDay) / TimeUtil::SECONDS_PER_DAY);
}

bool TimedBoost::IsDue() const {
    const EventBoostConfig* config = Config();
    if (!config) return false;
    // unlockStep is the step still to be opened, so with a daily target of 4 a player at step 3 is
    // behind and one at step 4 is not.
    const bool isBehind = data.unlockStep < config->DailyTarget(DayOfRun());
    const bool isIdle = SecondsSince(data.lastUnlockTimestamp) >=
                        CurrentStep().inactiveHours * TimeUtil::SECONDS_PER_HOUR;
    return isBehind || isIdle || event.Table().GetCurrentBoostSchedule();
}

std::int64_t TimedBoost::EndOfNewBoost() const {
    return Now() + CurrentStep().lastMinutes * TimeUtil::SECONDS_PER_MINUTE;
}

// The whole list is built before anything is tested, so each entry has to cope with a missing
// config or window even when an earlier condition fails.
std::vector<TimedBoost::Condition> TimedBoost::StartConditions() const {
    const EventBoostConfig::Step step = CurrentStep();
    const EventBoostSchedule* window = event.Table().GetCurrentBoostSchedule();
    // Reset leaves the end at 0, so the first boost of a run has no day to wait.
    const std::int64_t sinceLast = SecondsSince(data.currBoostEndTimestamp);
    return {
        {"the run's schedule has boosts",
         event.Schedule() && rules.schedules.Holds(data.recentScheduleID),
         Format("schedule {0}, enabled {1}", data.recentScheduleID, rules.isEnabled)},
        {"the step has an entry in the run's config", HasStep(),
         Format("step {0} of {1}: {2} minutes, after {3} hours without an unlock", data.unlockStep,
                event.UnlockStepCount(), step.lastMinutes, step.inactiveHours)},
        {"no boost is running", !ActivityBoostAvailable()},
        {"fewer than three were started", data.boostTriggerTimes < BOOST_TRIGGER_TIMES_THRESHOLD,
         Format("{0} of {1}", data.boostTriggerTimes, BOOST_TRIGGER_TIMES_THRESHOLD)},
        {"the last one ended a day ago", sinceLast >= TimeUtil::SECONDS_PER_DAY,
         Format("{0} s since {1}", sinceLast, data.currBoostEndTimestamp)},
        {"the player is behind or idle, or a boost window is open", IsDue(),
         Format("day {0}, target {1}, {2} s since the last unlock, window {3}", DayOfRun(),
                Config() ? Config()->DailyTarget(DayOfRun()) : 0,
                SecondsSince(data.lastUnlockTimestamp), window ? window->scheduleID : 0)},
        {"its whole time fits into the run", EndOfNewBoost() <= event.EndTime(),
         Format("until {0}, the run until {1}", EndOfNewBoost(), event.EndTime())}};
}

bool TimedBoost::TryStartActivityBoost() {
    // Nothing in the record changes unless every condition holds.
    if (!std::ranges::all_of(StartConditions(), &Condition::holds)) return false;
    data.currBoostEndTimestamp = EndOfNewBoost();
    // Each new boost has its panel shown afresh.
    data.boostPoped = false;
    ++data.boostTriggerTimes;
    event.Save();
    BoardReport::Send("SmallBroadGift_Open", {{"OpenTimes", data.boostTriggerTimes}});
    return true;
}

std::vector<MergeItemData> TimedBoost::Claim() {
    const EventBoostConfig::Step step = CurrentStep();
    // A second call finds the reward claimed and returns empty, so one boost pays once.
    if (!ActivityBoostAvailable() || step.rewards.empty()) return {};
    data.boostRewardAlreadyClaimed = true;
    // The day until the next boost counts from this one's start.
    data.currBoostEndTimestamp -= step.lastMinutes * TimeUtil::SECONDS_PER_MINUTE;
    // The claim is saved before the rewards are credited.
    event.Save();

    const EventUnlockInfo* target = event.GetUnlockInfo(data.unlockStep + (rules.isStrict ? 0 : 1));
    BoardReport::Send("SmallBroadGift_Completed", {{"TargetID", target ? target->unlockByProp : -1},
                                                   {"OpenTimes", data.boostTriggerTimes}});
    RewardManager::Instance().AddRewardsWithoutAnim(step.rewards, event.Traits().Named("Boost"));
    return step.rewards;
}
