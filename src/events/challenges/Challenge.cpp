/*
 * Carries the rules that the challenges share, on a saved record that a derived class supplies:
 * Record() to read it, Changed() to write it. Milestones() returns a list by value, so a claim
 * shows only in a list asked for afterwards. BeginRecord opens a record and EndRecord closes it,
 * and between them they leave behind the streak from which ChooseTier picks the next offer.
 * Buying, claiming and resuming finish by firing the status event, so that listeners read the
 * changed record.
 */
#include "events/challenges/Challenge.h"

#include "engine/base/Format.h"
#include "engine/base/Numbers.h"
#include "framework/core/TimeUtil.h"
#include "framework/events/EventComponent.h"
#include "player/PlayerDataComponent.h"
#include "player/items/Summed.h"
#include "player/saves/EndedSeason.h"
#include "rewards/RewardManager.h"
#include "services/remote/FirebaseComponent.h"

namespace {
constexpr std::int64_t LongTime = 8 * TimeUtil::SECONDS_PER_DAY;

// 0 for an id that has no flag.
int FlagOf(int taskID) {
    // Stops at 30 because 1 << 31 would reach the sign bit of an int. Task 3 gives 8; task 31
    // gives 0.
    return taskID >= 0 && taskID <= 30 ? 1 << taskID : 0;
}
}  // namespace

bool Challenge::IsUnlocked() const {
    return GameManager::PlayerData->GetAnimLevel() >= traits.unlockLevel;
}

void Challenge::TellStatus() const {
    GameManager::Event->Fire(traits.statusEvent);
}

// ---- Its time

int Challenge::ChooseTier() const {
    if (!GameManager::PlayerData->IsRemoveAds()) return 0;
    const int streak = Record().continuousBuyTime;
    // A streak of 0 gives tier 1. With a longest streak of 5, a streak of 5 or more gives tier 6,
    // and so does a negative one.
    return 1 + (streak < 0 ? traits.longestStreak : std::min(streak, traits.longestStreak));
}

// Leaves continuousBuyTime alone, since the streak has to outlive the single challenge.
void Challenge::BeginRecord(int scheduleID, int packID, int taskGroupID) {
    ChallengeRecord& record = Changed();
    record.scheduleID = scheduleID;
    record.packID = packID;
    record.taskGroupID = taskGroupID;
    record.openMenuEverPoped = record.isBought = record.recordOpenMessage = false;
    record.claimFlags = 0;
}

SeasonDays Challenge::DaysOnRecord() const {
    return Record().scheduleID >= 1 ? SeasonDays{StartTime(), EndTime()} : SeasonDays();
}

void Challenge::ResumeSeason() {
    if (!EndedSeason::GiveBack(Model(), DaysOnRecord())) return;
    // The cache was built for the record as it was before, so it must go before listeners are told
    // to look again.
    ClearCache();
    TellStatus();
}

void Challenge::EndRecord() {
    // Keep and the check of isBought need the values that BeginRecord then wipes, so they come
    // first. An offer that was not taken costs one step of the streak.
    EndedSeason::Keep(Model(), DaysOnRecord());
    if (!Record().isBought) DecreaseContinuousBuyTimes();
    BeginRecord(-1, -1, 0);
}

bool Challenge::CheckActivityEndLongTimeAgo() const {
    return CheckActivityEnd() && EndTime() < TimeUtil::GetRecentTimeStampInSeconds() - LongTime;
}

void Challenge::EndIfFromAhead() {
    if (Record().scheduleID >= 1 && !Record().isBought &&
        StartTime() > TimeUtil::GetRecentTimeStampInSeconds())
        EndActivity();
}

void Challenge::PayAndEnd() {
    // The rewards are gathered before the flags are set: a flagged milestone is no longer
    // claimable, and the list would come out empty.
    RewardManager::Instance().AddNeedGetReward(GetRewardNotClaimed(), traits.name);
    for (const Milestone& each : Milestones())
        if (each.IsClaimable()) Changed().claimFlags |= FlagOf(each.taskID);
    EndActivity();
}

// ---- Its milestones

int Challenge::HasRewardToClaim() const {
    return static_cast<int>(std::ranges::count_if(Milestones(), &Milestone::IsClaimable));
}

bool Challenge::AllRewardHasBeenClaimed() const {
    // True for an empty list as well, so a challenge without milestones counts as finished.
    return std::ranges::all_of(
        Milestones(), [](const Milestone& each) { return each.IsReached() && each.isClaimed; });
}

std::vector<MergeItemData> Challenge::GetRewardNotClaimed() const {
    std::vector<MergeItemData> items;
    for (const Milestone& each : Milestones())
        if (each.IsClaimable()) items.push_back(each.reward);
    return Summed(items);
}

bool Challenge::HasLastWord() const {
    return std::ranges::any_of(Milestones(), [this](const Milestone& each) {
        return each.IsClaimable() && (Record().isBought || each.remindsLastChance);
    });
}

bool Challenge::GetTaskIDClaimed(int taskID) const {
    return (Record().claimFlags & FlagOf(taskID)) != 0;
}

bool Challenge::Claim(int taskID) {
    const std::vector<Milestone> all = Milestones();
    const auto found = std::ranges::find(all, taskID, &Milestone::taskID);
    // An id without a flag is refused, because its claim could not be noted and the reward could
    // be claimed again.
    if (!Record().isBought || found == all.end() || !found->IsClaimable() || FlagOf(taskID) == 0)
        return false;
    Changed().claimFlags |= FlagOf(taskID);
    TellStatus();
    RewardManager::Instance().AddRewardsWithoutAnim({found->reward}, traits.name);
    GameManager::PlayerData->SyncAllItemData();
    return true;
}

// ---- Its offer and its popup

void Challenge::OnKeyBought(int keyIndex) {
    if (keyIndex < 1) return;
    Changed().isBought = true;
    AddContinuousBuyTimes();
    TellStatus();
}

void Challenge::AddContinuousBuyTimes() {
    int& streak = Changed().continuousBuyTime;
    // The cap comes before the addition: with a longest streak of 5, 4 becomes 5 and 5 stays 5.
    streak = std::min(streak, traits.longestStreak - 1) + 1;
}

void Challenge::DecreaseContinuousBuyTimes() {
    int& streak = Changed().continuousBuyTime;
    // Stops at 0: 3 becomes 2, while 1, 0 and negative values all become 0.
    streak = std::max(streak, 1) - 1;
}

void Challenge::ReportFirstShow() {
    // Reported once for a record; BeginRecord clears the mark for the next one.
    if (Record().recordOpenMessage) return;
    Changed().recordOpenMessage = true;
    GameManager::Firebase->RecordMessageByEvent(traits.name + "_Show",
                                                {{"PackageID", Record().packID}});
}

void Challenge::Report(const std::string& what, Json::Object parameters) const {
    parameters.push_back({"PackageID", Record().packID});
    parameters.push_back({"PurchaseStatus", Format("{0}", Record().isBought)});
    GameManager::Firebase->RecordMessageByEvent(traits.name + "_" + what, parameters);
}
