// The tombola's one-plus-one pack: taking the offer unlocks a free second part.
#include <algorithm>
#include <cstdint>
#include <vector>

#include "ads/AdsModel.h"
#include "engine/base/Numbers.h"
#include "events/wheel/DTLotteryWheel.h"
#include "events/wheel/LotteryWheelModel.h"
#include "framework/core/Pauses.h"
#include "framework/core/TimeUtil.h"
#include "player/PlayerDataComponent.h"
#include "rewards/RewardManager.h"
#include "services/experiments/ABTestManager.h"
#include "services/remote/FirebaseComponent.h"
#include "tables/ProductNameType.h"
#include "tables/items/MergeItemData.h"
#include "tables/items/MergeItemDataType.h"

namespace {
// One row is the free part of one pack level: GetFreeReward hands out these three amounts
// together. The values are counts, not item kinds.
struct FreePart {
    int tokens, diamonds, energy;
};
// By pack level. The offer kinds are two groups of five numbers in a row.
constexpr FreePart FreeParts[] = {
    {1, 40, 50}, {1, 50, 50}, {2, 150, 50}, {2, 150, 100}, {3, 200, 100}};
constexpr int LevelsInGroup = std::size(FreeParts);
// GetLevelRange and GetFreeReward do arithmetic on the enum, so ten consecutive values must start
// here, each group in the order of FreeParts. The kind at offset 7 is the third of the second
// group: 7 % 5 = 2, which gives 2 tokens, 150 diamonds and 50 energy.
constexpr int FirstKind = static_cast<int>(ProductNameType::LuckySpinPack_V1_199);

bool UsePackV1() {
    return ABTestManager::RemoteConfig_UseShopPackageV2OrV3() < 2;
}

// The tier range comes back for the five kinds of the group in use, and TryChangePackLevel keeps
// packLevel inside it.
AdsModel::Range GetLevelRange() {
    const int first = UsePackV1() ? FirstKind : FirstKind + LevelsInGroup;
    std::vector<ProductNameType> group;
    for (int i = 0; i < LevelsInGroup; ++i)
        group.push_back(static_cast<ProductNameType>(first + i));
    return AdsModel::Instance().GetProductPriceTierByGroup(group);
}

std::int64_t Now() {
    return TimeUtil::GetRecentTimeStampInSeconds();
}
}  // namespace

// Levels count from 1, so level 1 reads kinds[0]. Level 0, a level past the end of the list and a
// missing schedule row all give None.
ProductNameType LotteryWheelModel::GetCurrentPackage() const {
    const LotteryWheelSchedule* schedule = Schedule();
    const std::vector<int> kinds = schedule ? schedule->Packs(UsePackV1()) : std::vector<int>{};
    if (Data.packLevel < 1 || Data.packLevel > std::ssize(kinds)) return ProductNameType::None;
    return static_cast<ProductNameType>(kinds[Data.packLevel - 1]);
}

std::vector<MergeItemData> LotteryWheelModel::GetFreeReward() const {
    const int kind = static_cast<int>(GetCurrentPackage());
    // Kinds outside the two groups have no free part. Callers test for the empty list and then
    // skip the claim step.
    if (kind < FirstKind || kind >= FirstKind + 2 * LevelsInGroup) return {};
    const FreePart& part = FreeParts[(kind - FirstKind) % LevelsInGroup];
    return {{MergeItemDataType::Item, MergeItemData::LOTTERY_WHEEL_GACHA_TOKEN, part.tokens},
            MergeItemData::DiamondItemData(part.diamonds),
            MergeItemData::EnergyItemData(part.energy)};
}

bool LotteryWheelModel::IsPackOnOffer() const {
    return Now() < PackEndTime() && GetCurrentPackage() != ProductNameType::None;
}

// A pack that was taken stays until its free part is collected: the tokens in that are worth nothing
// after the run.
std::int64_t LotteryWheelModel::PackEndTime() const {
    return Data.packPurchased ? EndTime() : Data.packEndTimestamp;
}

void LotteryWheelModel::StartPackPeriod() {
    // The end of the run cuts the last period short: started one hour before the end, it lasts
    // 3600 seconds instead of 21600.
    Change(Data.packEndTimestamp, std::min(Now() + PackPeriodSeconds, EndTime()));
}

void LotteryWheelModel::TryChangePackLevel(int level) {
    const auto [lowest, highest] = GetLevelRange();
    // Level 0 of a new save is lifted to the lowest tier here. Unlike std::clamp, this stays
    // defined if the range comes back reversed.
    Change(Data.packLevel, level < lowest ? lowest : std::min(level, highest));
}

void LotteryWheelModel::CheckAndStartNewPeriod() {
    constexpr int periodsBeforeDrop = 2;
    if (IsScheduleOver() || Now() < Data.packEndTimestamp || Data.packPurchased) return;
    StartPackPeriod();
    // Decided before the count is overwritten. After a purchase the count is 0; the next two
    // periods make it 1 and 2, the third drops a level and sets it to 1, and from then on every
    // second period without a purchase drops one more.
    const bool drops = Data.noPurchasePeriod >= periodsBeforeDrop;
    Change(Data.noPurchasePeriod, drops ? 1 : Data.noPurchasePeriod + 1);
    // Called even when nothing drops, so that the level is brought back into the current tier
    // range.
    TryChangePackLevel(AddSaturated(Data.packLevel, drops ? -1 : 0));
}

bool LotteryWheelModel::TryNotePackPopup() {
    // Status 1 means that slot 0 alone is drawn, which is the state right after a period's first
    // draw.
    const bool drewOnlyOnce = Data.level == 0 && Data.currentPoolRewardStatus == 1;
    if (Data.tokenNum > 0 || drewOnlyOnce || !IsPackOnOffer()) return false;
    if (SecondsSince(Data.lastPackPopupTimestamp) < PackPeriodSeconds) return false;
    // Stamped only after all the checks have passed, so a refused call does not use up the
    // six-hour wait.
    Change(Data.lastPackPopupTimestamp, Now());
    return true;
}

// The flag makes PackEndTime follow the run and stops new pack periods. The level stays as it is,
// because GetFreeReward must still answer for the pack that was paid; RefreshPack raises it later.
void LotteryWheelModel::PackPaid() {
    Change(Data.packPurchased, true);
    Change(Data.noPurchasePeriod, 0);
    GameManager::Firebase->RecordMessageByEvent(
        "Wheel_Purchase", {{"PackageID", EnumName(GetCurrentPackage())},
                           {"SingleWave", GameManager::PlayerData->GetOrderSingleWaveRewardIndex()},
                           {"PlayerLevel", GameManager::PlayerData->GetAnimLevel()},
                           {"StageNum", Data.level}});
}

// Read GetFreeReward before calling this, as the level changes here. The pack's end time is left
// alone, so the next pack gets only what remains of the current period.
void LotteryWheelModel::RefreshPack() {
    Change(Data.packPurchased, false);
    TryChangePackLevel(AddSaturated(Data.packLevel, 1));
}

void LotteryWheelModel::SettlePack() {
    unClaimedReawrdCache.clear();
    // The flag is cleared before paying, so a second call pays nothing and leaves the list empty.
    if (!std::exchange(Data.packPurchased, false)) return;
    unClaimedReawrdCache = GetFreeReward();
    for (const MergeItemData& reward : unClaimedReawrdCache)
        RewardManager::Instance().AddRewardWithoutAnim(reward, "Lottery Wheel 1+1 Pack Unclaimed",
                                                       true);
}
