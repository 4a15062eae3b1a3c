/*
 * Keeps the player's place on the ladder as one stored number, the claimed index: 0 before the
 * first step, MAX_ADS_NUM when all are done. The next step is the table row whose ID is that index
 * plus one, and the pause and the claims are worked out from it. A claim updates the player's
 * record first and then queues the reward with RewardManager. ClaimRewardAndStepToNext does not
 * look at the pause, so its caller has to ask CoolDownEnd beforehand.
 */
#include "offers/passes/ads/AdsActivityManager.h"

#include <algorithm>

#include "ads/limits/AdsStateManager.h"
#include "engine/base/Format.h"
#include "framework/core/Pauses.h"
#include "framework/core/TimeUtil.h"
#include "merge/orders/MergeTaskComponent.h"
#include "offers/kit/OfferBasics.h"
#include "player/PlayerDataComponent.h"
#include "player/behaviour/PlayerBehaviorModel.h"
#include "rewards/RewardManager.h"
#include "tables/DataTableComponent.h"

namespace {
PlayerBehaviorModel& Records() {
    return PlayerBehaviorModel::Instance();
}

// Null when the table has no such row. With all 11 steps claimed it looks for ID 12.
const AdsActivityData* RecentAdsActivityRow() {
    return TableOf<DTAdsActivity>()->GetSingleRow(AdsActivityManager::AdsActivityClaimedIndex() +
                                                  1);
}
}  // namespace

const AdsActivityData* DTAdsActivity::GetSingleRow(int id) const {
    const auto row = std::ranges::find(adsActivityData, id, &AdsActivityData::ID);
    return row == adsActivityData.end() ? nullptr : &*row;
}

bool AdsActivityManager::ShowEntrance() {
    constexpr int UnlockOrder = 10803;
    return !Offers::IsIAPScheme() && AdsStateManager::AllowAdsActivity() &&
           GameManager::MergeTask->GetFinishedMergeTaskIds().contains(UnlockOrder);
}

int AdsActivityManager::AdsActivityClaimedIndex() {
    // A stored -1 reads as 0 and a stored 14 as 11, so the ID of the next step stays between 1 and
    // 12.
    return std::clamp(Records().GetAdsActivityClaimedIndex(), 0, MAX_ADS_NUM);
}

bool AdsActivityManager::IsFinished() {
    return AdsActivityClaimedIndex() >= MAX_ADS_NUM;
}

std::int64_t AdsActivityManager::CoolDownEnd() {
    const AdsActivityData* next = RecentAdsActivityRow();
    // The first step needs no wait, whatever its row says.
    if (!next || AdsActivityClaimedIndex() == 0) return 0;
    const std::int64_t last = Records().GetLastAdsActivityTimeStamp();
    // With the last claim at 1000 and a pause of 300, this gives 1300 up to second 1299, and 0
    // from 1300 on.
    return SecondsSince(last) < next->coolDownTimeInSeconds ? last + next->coolDownTimeInSeconds
                                                            : 0;
}

bool AdsActivityManager::CheckNeedPopUp() {
    return SecondsSince(Records().GetLastAdsActivityAutoPopTimeStamp()) >
           2 * TimeUtil::SECONDS_PER_HOUR;
}

void AdsActivityManager::RecordLastAdsActivityAutoPopTimeStamp() {
    Records().SetLastAdsActivityAutoPopTimeStamp(Offers::Now());
}

void AdsActivityManager::ClaimRewardAndStepToNext() {
    const AdsActivityData* next = RecentAdsActivityRow();
    if (!next) return;
    Offers::Report(Format("Adspass_{0}", next->ID),
                   {{"LevelNum", GameManager::PlayerData->GetLevel()}});
    // The pause before the following step is counted from this moment.
    Records().SetLastAdsActivityTimeStamp(Offers::Now());
    // The row was found by index plus one, so storing its ID moves the index on by exactly one.
    // The pointer still refers to the claimed row, which is the one paid below.
    Records().SetAdsActivityClaimedIndex(next->ID);
    RewardManager::Instance().AddNeedGetReward(next->RewardItemData(), "AdsActivity");
}

void AdsActivityManager::PayStepOfFormerDay(int id) {
    if (const AdsActivityData* step = TableOf<DTAdsActivity>()->GetSingleRow(id))
        RewardManager::Instance().AddNeedGetReward(step->RewardItemData(), "AdsActivity");
}

bool AdsActivityManager::ClaimRestRewards() {
    // When no step is left, the chance is not spent.
    if (Records().GetAdsActivityClaimChance() < 1 || IsFinished()) return false;
    Records().SetAdsActivityClaimChance(Records().GetAdsActivityClaimChance() - 1);
    std::vector<MergeItemData> rest;
    // Must run before the index is set to its maximum, as it starts from it. With 4 steps claimed
    // it gathers rows 5 to 11, passing over an ID that has no row.
    for (int id = AdsActivityClaimedIndex() + 1; id <= MAX_ADS_NUM; ++id)
        if (const auto* row = TableOf<DTAdsActivity>()->GetSingleRow(id))
            rest.push_back(row->RewardItemData());
    Records().SetAdsActivityClaimedIndex(MAX_ADS_NUM);
    RewardManager::Instance().AddNeedGetReward(rest, "AdsActivity");
    return true;
}
