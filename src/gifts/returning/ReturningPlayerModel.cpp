/*
 * Decides whether an absence earns a gift, keeps the record of the running one and pays out its
 * days. A login sets the level, the panel's filter asks whether a day is due, and a claim credits
 * that day and moves the count on. A level of 0 means that no gift runs, and the third claim
 * returns the record to that state.
 */
#include "gifts/returning/ReturningPlayerModel.h"

#include "framework/core/Log.h"
#include "framework/core/TimeUtil.h"
#include "player/PlayerDataComponent.h"
#include "rewards/RewardManager.h"
#include "tables/GameConfig.h"
#include "tables/items/LazyItems.h"

namespace {
struct GiftLevel {
    int leastDaysAway;
    const char* rewards[ReturningPlayerModel::Days];
};

// clang-format off
constexpr GiftLevel Levels[] = {
    {5,  {"1|1004|20;1|1003|2;2|100620|1", "1|1004|30;1|1003|5;2|100756|1",  "1|1004|50;1|1003|10;2|100750|1"}},
    {15, {"1|1004|30;1|1003|3;2|100620|1", "1|1004|40;1|1003|7;2|100756|1",  "1|1004|80;1|1003|15;2|100751|1"}},
    {31, {"1|1004|40;1|1003|5;2|100620|1", "1|1004|60;1|1003|10;2|100756|1", "1|1004|100;1|1003|20;2|100754|1"}},
};
// clang-format on

bool IsUnlocked() {
    return GameManager::PlayerData->GetAnimLevel() >= GameConfig::UnlockReturningPlayerLevel;
}

std::int64_t Now() {
    return TimeUtil::GetRecentTimeStampInSeconds();
}
}  // namespace

void ReturningPlayerModel::CheckNeedToTriggerReturningReward(DateTime lastLogin) {
    if (!IsUnlocked()) return;
    // Whole days, rounded down: 4 days and 23 hours give 4, which is short of the first level.
    const std::int64_t daysAway =
        (Now() - TimeUtil::DateTimeToTimeStampInSeconds(lastLogin)) / TimeUtil::SECONDS_PER_DAY;
    // The number of thresholds reached is the level, which needs the rows in ascending order.
    // After 20 days away 5 and 15 are reached but 31 is not, so the level is 2.
    const auto level = std::ranges::count_if(
        Levels, [&](const GiftLevel& each) { return daysAway >= each.leastDaysAway; });
    if (level > 0) StartActivity(static_cast<int>(level));
}

void ReturningPlayerModel::StartActivity(int level) {
    // Clearing the last claim time as well makes the first day due at once.
    Data = {};
    Data.returningRewardLevel = level;
    Data.startTimeStamp = Now();
    SaveToLocal();
}

void ReturningPlayerModel::EndActivity() {
    Data = {};
    SaveToLocal();
}

bool ReturningPlayerModel::NeedToPopUpReturningReward() {
    if (!IsUnlocked()) return false;
    if (Data.accumulatedClaimedRewardNum >= Days) {
        Log::Error("This should not happen");
        // Ending resets the level to 0, so the return below yields false.
        EndActivity();
    }
    const std::int64_t lastClaim = Data.lastClaimRewardTimeStamp;
    // The server's midnight counts, not 24 hours: a claim at 23:50 lets the next day open ten
    // minutes later.
    const bool isNewDay = TimeUtil::GetLastServerMidnight(Now()) > lastClaim;
    // A claim that lies ahead was noted by a clock that has been set back since.
    return Data.returningRewardLevel > 0 && (isNewDay || lastClaim > Now());
}

void ReturningPlayerModel::ClaimReturningReward(Action<> landed) {
    RewardManager& rewards = RewardManager::Instance();
    // The list must be fetched before the count rises, because the count is the index of the day
    // being paid.
    rewards.AddNeedGetReward(GetRewardMIDList(Data.accumulatedClaimedRewardNum), "ReturningPlayer");
    Data.lastClaimRewardTimeStamp = Now();
    if (++Data.accumulatedClaimedRewardNum >= Days) EndActivity();
    SaveToLocal();
    rewards.ShowNeedGetRewards(RewardPanelType::None, true, std::move(landed));
}

std::vector<MergeItemData> ReturningPlayerModel::GetRewardMIDList(int dayIndex) const {
    const int level = Data.returningRewardLevel;
    // Levels other than 1 and 2 use the last row, so the index stays inside the table; the day
    // index below is bounded likewise.
    const GiftLevel& gift = Levels[level == 1 || level == 2 ? level - 1 : 2];
    return ItemsOf(gift.rewards[dayIndex == 0 || dayIndex == 1 ? dayIndex : 2]);
}

void ReturningPlayerModel::Repair(ReturningPlayerModelData& record) const {
    // The count doubles as a day index and so must not be negative.
    record.accumulatedClaimedRewardNum = std::max(record.accumulatedClaimedRewardNum, 0);
}
