/*
 * Keeps the saved state of the air drop and moves it from collecting energy to an open window and
 * on to its end. Nearly every question passes through RefreshActivityWindowStateIfNeeded, which
 * compares the stored times with the clock and makes up for what has happened since. Energy first
 * fills staminaTowardTrigger; once a window is open it raises activityScore, which makes
 * milestones claimable. A claim rolls its rewards into a queue of batches that outlives the
 * window. Announce saves before it fires, so listeners react to state that is already stored.
 */
#include "events/airdrop/AirDropActivityModel.h"

#include <algorithm>

#include "engine/base/DateTime.h"
#include "engine/base/Numbers.h"
#include "engine/data/Json.h"
#include "events/airdrop/AirDropActivityRewardPoolUtil.h"
#include "events/kit/ProgressReport.h"
#include "events/kit/draws/TableRows.h"
#include "framework/core/TimeUtil.h"
#include "framework/events/EventComponent.h"
#include "merge/orders/MergeTaskComponent.h"
#include "player/PlayerDataComponent.h"
#include "tables/DataTableComponent.h"
#include "tables/GameConfig.h"

namespace {
using Saved = AirDropActivityModelData;

constexpr int FallbackThreshold = 100;
constexpr int MostEnergyToTrigger = 90;
constexpr int MostOfOneProp = 99;  // in an entry of a saved batch
constexpr std::int64_t EndPopupGraceSeconds =
    GameConfig::AirDropEndPopupSilentGraceAfterScheduledEndHours * TimeUtil::SECONDS_PER_HOUR;
// Indexed by tier - 1, like the list below; EndWindow pairs the two by position.
constexpr bool Saved::*Claimed[] = {&Saved::milestone1RewardClaimed,
                                    &Saved::milestone2RewardClaimed,
                                    &Saved::milestone3RewardClaimed};
constexpr bool Saved::*LastEndedClaimed[] = {&Saved::lastEndedSessionMilestone1Claimed,
                                             &Saved::lastEndedSessionMilestone2Claimed,
                                             &Saved::lastEndedSessionMilestone3Claimed};

std::int64_t Now() {
    return TimeUtil::GetRecentTimeStampInSeconds();
}

bool IsTier(int tier) {
    return tier >= 1 && tier <= AirDropMilestone::Count;
}

const AirDropActivityConfigRow* RowOfPlayer() {
    const auto* table = TableOf<DTAirDropActivity>();
    return table ? table->GetActivityConfigAccordingToPlayerData() : nullptr;
}
}  // namespace

void AirDropActivityModel::Repair(Saved& data) const {
    data.activityScore = std::max(data.activityScore, 0);
    // Needs the score repaired first, since clamp requires its upper end not to be below 0. A
    // score of -5 with 7 observed becomes 0 and 0.
    data.lastObservedActivityScoreInMainMenu =
        std::clamp(data.lastObservedActivityScoreInMainMenu, 0, data.activityScore);
}

void AirDropActivityModel::Announce(AirDropEventType type) {
    SaveToLocal();
    GameManager::Event->Fire(AirDropEventArgs{type});
}

bool AirDropActivityModel::IsUnlockLevelReached() {
    return GameManager::PlayerData->GetAnimLevel() >= GameConfig::UnlockAirDropActivityLevel;
}

// By its date in UTC: on the device's own calendar a flight half round the world would skip a day.
int AirDropActivityModel::GetGameDayKey() {
    const DateTime begin =
        TimeUtil::TimeStampInSecondsToUtcDateTime(TimeUtil::GetLastServerMidnight(Now()));
    return begin.Year() * 10000 + begin.Month() * 100 + begin.Day();
}

// ---- The window

void AirDropActivityModel::RefreshActivityWindowStateIfNeeded() {
    const std::int64_t now = Now();
    // A clock that was ahead must neither prolong a window nor keep the next one away.
    Change(Data.activityEndTimestamp,
           std::min(Data.activityEndTimestamp, now + GameConfig::AirDropActivityDurationSeconds));
    Change(Data.cooldownUntilTimestamp,
           std::min(Data.cooldownUntilTimestamp, now + GameConfig::AirDropCooldownDurationSeconds));
    // Before the window is ended, so a new day starts its count even while a window from yesterday
    // is still open.
    ApplyDailyResetIfGameDayChanged();
    if (Data.activityEndTimestamp > 0 && now >= Data.activityEndTimestamp) OnActivityWindowEnded();
    // Read only now, because ending the window just above sets both the flag and this time.
    const std::int64_t ended = Data.pendingEndPopupReferenceScheduledEndTimestamp;
    // Counts from the scheduled end, not from when it was noticed. A player who returns after the
    // grace period has the window ended and its popup dropped in this same call, but the claimed
    // batches stay queued.
    if (Data.pendingEndPopup && ended >= 1 && now - ended >= EndPopupGraceSeconds) {
        ClearPendingEndPopup();
        Announce(AirDropEventType::StatusChange);
    }
    // The id is 0 when no row was found as the window opened; this tries again until there is one.
    if (IsActivityRunning(now) && Data.cachedActivityConfigId < 1) {
        if (const auto* row = RowOfPlayer()) Change(Data.cachedActivityConfigId, row->configID);
    }
}

void AirDropActivityModel::OnActivityWindowEnded() {
    while (const int tier = GetClaimableTier()) ClaimMilestone(tier);
    // Comes after the claims, because it clears the score and the flags that they depend on. The
    // loop above ends since each claim marks its tier, and without a row no tier is claimable.
    EndWindow(true);
}

void AirDropActivityModel::OnNewDay() {
    // At the start the orders, which choose the row, are not loaded yet: the first question refreshes.
    const MergeTaskComponent* orders = GameManager::MergeTask.Get();
    if (orders && orders->GetCurrentMergeTaskCount() > 0) RefreshActivityWindowStateIfNeeded();
}

void AirDropActivityModel::ApplyDailyResetIfGameDayChanged() {
    const int today = GetGameDayKey();
    if (today == Data.lastDailyResetDayKey) return;
    const AirDropActivityConfigRow* row = RowOfPlayer();
    Data.lastDailyResetDayKey = today;
    // Energy does not carry over: 80 of 100 spent yesterday counts for nothing today. The
    // threshold is fixed here for the whole day, and a missing row or a value below 1 gives the
    // fallback.
    Data.staminaTowardTrigger = 0;
    Data.dailyTriggerStaminaThreshold =
        row && row->dailyStaminaThreshold >= 1 ? row->dailyStaminaThreshold : FallbackThreshold;
    SaveToLocal();
}

bool AirDropActivityModel::IsActivityRunning(std::int64_t now) const {
    // The end itself no longer belongs to the window, which matches the refresh ending it at now
    // >= end.
    return Data.activityStartTimestamp >= 1 && now < Data.activityEndTimestamp;
}

bool AirDropActivityModel::RefreshAndIsActivityRunning() {
    RefreshActivityWindowStateIfNeeded();
    return IsActivityRunning(Now());
}

const AirDropActivityConfigRow* AirDropActivityModel::GetActivityConfigRowForCurrentSession()
    const {
    // The row cached for the window comes first, so its milestones stay the same even if the
    // player's data would now choose another row.
    const auto* row = TableOrEmpty<DTAirDropActivity>().GetActivityConfigRowByConfigId(
        Data.cachedActivityConfigId);
    return row ? row : RowOfPlayer();
}

void AirDropActivityModel::EndWindow(bool owesEndPopup) {
    // Moves the claims over to the ended session, where the end popup counts them, and leaves the
    // current flags clear for the next window.
    for (int i = 0; i < AirDropMilestone::Count; ++i)
        Data.*LastEndedClaimed[i] = std::exchange(Data.*Claimed[i], false);
    Data.pendingEndPopup = owesEndPopup;
    // Has to read the end time before it is set to zero below.
    Data.pendingEndPopupReferenceScheduledEndTimestamp =
        owesEndPopup ? Data.activityEndTimestamp : 0;
    Data.activityStartTimestamp = Data.activityEndTimestamp = 0;
    Data.cachedActivityConfigId = Data.activityScore = Data.lastObservedActivityScoreInMainMenu = 0;
    Announce(AirDropEventType::StatusChange);
}

// ---- Energy

bool AirDropActivityModel::CanAccumulateStaminaTowardTrigger() {
    // At most one window per game day, even if the cooldown has already passed. The refresh also
    // resets yesterday's energy before a spend is added.
    return IsUnlockLevelReached() && !RefreshAndIsActivityRunning() && !IsInCooldown(Now()) &&
           Data.lastTriggerDayKey != GetGameDayKey();
}

bool AirDropActivityModel::OnEnergyConsumeForStaminaTowardTrigger(int consumeNum) {
    if (!CanAccumulateStaminaTowardTrigger()) return false;
    Change(Data.staminaTowardTrigger, AddSaturated(Data.staminaTowardTrigger, consumeNum));
    // Reaching the threshold is not enough: with 105 of 100 spent but 120 energy left nothing
    // opens, yet the 105 is kept, and a later spend that leaves 90 or less opens the window.
    return Data.staminaTowardTrigger >= Data.dailyTriggerStaminaThreshold &&
           GameManager::PlayerData->GetCurEnergy() <= MostEnergyToTrigger &&
           TryStartActivityFromThreshold();
}

bool AirDropActivityModel::TryStartActivityFromThreshold() {
    // Batches left from an earlier window must be delivered first; the energy collected so far
    // stays.
    if (HasPendingAirDropRewardBatches()) return false;
    const AirDropActivityConfigRow* row = RowOfPlayer();
    Data.activityStartTimestamp = Now();
    Data.activityEndTimestamp = Now() + GameConfig::AirDropActivityDurationSeconds;
    // Runs from the start of the window, not from its end.
    Data.cooldownUntilTimestamp = Now() + GameConfig::AirDropCooldownDurationSeconds;
    Data.cachedActivityConfigId = row ? row->configID : 0;
    Data.lastTriggerDayKey = GetGameDayKey();
    Data.staminaTowardTrigger = Data.activityScore = Data.lastObservedActivityScoreInMainMenu = 0;
    ClearMilestoneRewardClaimFlags();
    Announce(AirDropEventType::StatusChange);
    ReportWithLevel("Helicopter_Open", "singlewave");
    return true;
}

void AirDropActivityModel::OnActivityEnergyConsume(int consumeNum, Transform& source) {
    if (!CanAccumulateActivityScore()) return;
    // Stored by the Announce that follows. The second event carries the amount and its source,
    // which the score event does not.
    Data.activityScore = AddSaturated(Data.activityScore, consumeNum);
    Announce(AirDropEventType::ScoreChange);
    GameManager::Event->Fire(
        AirDropEventArgs{AirDropEventType::EnergyConsumeRewardFly, consumeNum, &source});
}

void AirDropActivityModel::SetLastObservedActivityScoreInMainMenu(int score) {
    Change(Data.lastObservedActivityScoreInMainMenu, std::max(score, 0));
}

// ---- Milestones

bool AirDropActivityModel::IsMilestoneRewardClaimed(int tier) const {
    // The tier is tested first, as it would otherwise index outside the list.
    return IsTier(tier) && Data.*Claimed[tier - 1];
}

bool AirDropActivityModel::HasAllMilestoneRewardsClaimed() const {
    return std::ranges::all_of(Claimed, [this](auto claimed) { return Data.*claimed; });
}

int AirDropActivityModel::GetClaimableTier() const {
    const AirDropActivityConfigRow* row = GetActivityConfigRowForCurrentSession();
    // Lowest tier first. With points of 50, 100 and 200 and a score of 120 this gives 1, then 2
    // once 1 is claimed, and then 0.
    for (int tier = 1; row && IsTier(tier); ++tier)
        if (!IsMilestoneRewardClaimed(tier) && Data.activityScore >= row->Milestone(tier).point)
            return tier;
    return 0;
}

void AirDropActivityModel::ClaimMilestone(int tier) {
    const AirDropActivityConfigRow* row = GetActivityConfigRowForCurrentSession();
    // Without a row the tier stays unclaimed.
    if (!row) return;
    const AirDropMilestone milestone = row->Milestone(tier);
    MarkMilestoneClaimedAndEnqueuePendingRewards(
        tier, AirDropActivityRewardPoolUtil::RollRewardsFromPool(milestone.rewardPool,
                                                                 milestone.randomCount));
}

void AirDropActivityModel::MarkMilestoneClaimedAndEnqueuePendingRewards(
    int tier, const std::vector<MergeItemData>& rolled) {
    // A repeated claim stops here, so it neither queues a second batch nor reports again.
    if (!IsTier(tier) || IsMilestoneRewardClaimed(tier)) return;
    MarkMilestoneRewardClaimed(tier);
    EnqueuePendingAirDropRewards(tier, rolled);
    ReportWithLevel("Helicopter_StageCompleted", "singlewave", {{"StageID", tier}});
    // Can only be reached by the claim that completes the set, hence once per window.
    if (HasAllMilestoneRewardsClaimed()) ReportWithLevel("Helicopter_AllCompleted", "singlewave");
}

void AirDropActivityModel::MarkMilestoneRewardClaimed(int tier) {
    if (!IsTier(tier) || IsMilestoneRewardClaimed(tier)) return;
    Data.*Claimed[tier - 1] = true;
    Announce(AirDropEventType::MilestoneClaimChange);
}

void AirDropActivityModel::EnqueuePendingAirDropRewards(int tier,
                                                        const std::vector<MergeItemData>& rewards) {
    // An empty roll adds no batch, although its milestone counts as claimed.
    if (!IsTier(tier) || rewards.empty()) return;
    AirDropPendingRewardBatch& batch = Data.pendingAirDropRewardBatches.emplace_back();
    batch.milestoneTier = tier;
    for (const MergeItemData& item : rewards) batch.rewardItemStrings.push_back(item.ToString());
    SaveToLocal();
}

void AirDropActivityModel::ClearMilestoneRewardClaimFlags() {
    for (const auto claimed : Claimed) Data.*claimed = false;
}

// ---- Batches

std::vector<MergeItemData> AirDropActivityModel::PeekFirstPendingAirDropRewardBatch() const {
    std::vector<MergeItemData> items;
    if (!HasPendingAirDropRewardBatches()) return items;
    for (const std::string& text : Data.pendingAirDropRewardBatches.front().rewardItemStrings) {
        if (text.empty()) continue;
        const MergeItemData item(text);
        // A stack of props is spread into single ones: 3 gives three items, 0 still gives one, and
        // 500 gives 99. Anything else stays one item with its amount, and is left out if that is
        // not positive.
        if (item.IsMergeProp())
            items.insert(items.end(), std::clamp(item.itemNum, 1, MostOfOneProp),
                         MergeItemData::FromSinglePropID(item.itemID));
        else if (item.itemNum > 0)
            items.push_back(item);
    }
    return items;
}

void AirDropActivityModel::NoteDelivered(const MergeItemData& item) {
    std::vector<MergeItemData> left = PeekFirstPendingAirDropRewardBatch();
    const auto found = std::ranges::find(left, item);
    // Also covers an empty queue, for which the peek returns nothing; past this line there is a
    // first batch.
    if (found == left.end()) return;
    left.erase(found);
    auto& texts = Data.pendingAirDropRewardBatches.front().rewardItemStrings;
    // Writes the batch back in its spread form: after one of a stack of 3 is delivered, two single
    // entries remain. A batch emptied this way stays in the queue until
    // RemoveFirstPendingAirDropRewardBatch takes it out.
    texts.clear();
    for (const MergeItemData& each : left) texts.push_back(each.ToString());
    SaveToLocal();
}

void AirDropActivityModel::RemoveFirstPendingAirDropRewardBatch() {
    if (!HasPendingAirDropRewardBatches()) return;
    Data.pendingAirDropRewardBatches.erase(Data.pendingAirDropRewardBatches.begin());
    SaveToLocal();
}

// ---- Popups

bool AirDropActivityModel::ShouldShowStartPopup() {
    RefreshActivityWindowStateIfNeeded();
    return IsUnlockLevelReached() && Data.pendingStartPopup;
}

bool AirDropActivityModel::ShouldShowEndPopup() {
    // Refreshed first, since a window that has just run out sets pendingEndPopup in the process.
    const bool isRunning = RefreshAndIsActivityRunning();
    if (!IsUnlockLevelReached()) return false;
    // The second case ends a window early: everything is claimed and delivered while time is still
    // left.
    return Data.pendingEndPopup ||
           (isRunning && HasAllMilestoneRewardsClaimed() && !HasPendingAirDropRewardBatches());
}

int AirDropActivityModel::ClaimedCountForEndPopup() {
    // In a window finished early the claims have not been moved to the ended session yet, so the
    // list below would still tell of the one before.
    if (RefreshAndIsActivityRunning() && HasAllMilestoneRewardsClaimed())
        return AirDropMilestone::Count;
    return static_cast<int>(
        std::ranges::count_if(LastEndedClaimed, [this](auto claimed) { return Data.*claimed; }));
}

void AirDropActivityModel::OnAirDropEndMenuDismissed() {
    // The player has just seen the end menu, so the window closes without owing another.
    if (RefreshAndIsActivityRunning() && HasAllMilestoneRewardsClaimed()) return EndWindow(false);
    ClearPendingEndPopup();
}

void AirDropActivityModel::ClearPendingEndPopup() {
    Change(Data.pendingEndPopup, false);
    Change(Data.pendingEndPopupReferenceScheduledEndTimestamp, 0);
}
