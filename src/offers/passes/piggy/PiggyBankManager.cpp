/*
 * Runs one bank at a time, from its start through filling to its being taken or lost. Spent energy
 * is added up in the saved model, the stored diamonds are worked out from that total, and the fill
 * state, the payout and the popup checks all follow from them. The table row of the running bank
 * is cached in the manager, so whatever changes infoID must also replace or clear that cache
 * before it fires an event. Ending a bank moves the tier up or down and sets the cooldown, and the
 * next start picks its row from that tier.
 */
#include "offers/passes/piggy/PiggyBankManager.h"

#include <algorithm>

#include "ads/AdsModel.h"
#include "engine/base/Lists.h"
#include "engine/base/Numbers.h"
#include "framework/core/Log.h"
#include "framework/core/Pauses.h"
#include "framework/core/TimeUtil.h"
#include "framework/events/CommonEventType.h"
#include "framework/events/EventComponent.h"
#include "offers/catalogue/TakeOffer.h"
#include "offers/kit/OfferBasics.h"
#include "offers/kit/TierLadder.h"
#include "player/PlayerDataComponent.h"
#include "player/saves/EndedSeason.h"
#include "player/saves/RepairBounds.h"
#include "rewards/RewardManager.h"
#include "tables/DataTableComponent.h"
#include "tables/GameConfig.h"
#include "tables/items/MergeItemData.h"

namespace {
// A 64-bit factor, so that hours from the table, which are plain ints, are multiplied without
// overflowing.
constexpr std::int64_t Hour = TimeUtil::SECONDS_PER_HOUR;

// The saved data itself, not a copy: a change made through it lasts only if SaveToLocal follows.
PiggyBankModelData& Bank() {
    return PiggyBankModel::Instance().Data;
}
}  // namespace

// With 25 percent and thresholds of 120 and 200 the points are 50, 100, 150 and 200, and 120 is
// sorted in between. A percentage of 0 or less skips the loop, which would otherwise never end,
// and leaves just the two thresholds. SpendEnergy relies on the ascending order.
std::vector<int> PiggyBankInfo::NoticeThresholdList() const {
    std::vector<int> points;
    for (int percent = noticePercentage; percent > 0 && percent < 100; percent += noticePercentage)
        points.push_back(percent * diamondNumThreshold2 / 100);
    points.push_back(diamondNumThreshold2);
    AddOnce(points, diamondNumThreshold1);
    std::ranges::sort(points);
    return points;
}

// The answer points into the table's own vector, so it must not outlive or survive a change of
// that vector.
const PiggyBankInfo* DTPiggyBank::GetPiggyBankInfo(int id) const {
    for (const PiggyBankInfo& row : piggyBankInfoData)
        if (row.ID == id) return &row;
    Log::Error("GetPiggyBankInfo inputID {0}", id);
    return piggyBankInfoData.empty() ? nullptr : &piggyBankInfoData[0];
}

const PiggyBankInfo* DTPiggyBank::GetPiggyBankInfoFromPackageVersionAndTier(int version,
                                                                            int tier) const {
    for (const PiggyBankInfo& row : piggyBankInfoData)
        if (row.useShopPackageV2 == version && row.tierID == tier) return &row;
    Log::Error("GetPiggyBankInfoFromPackageVersionAndTier inputShopPackageType {0} inputTierID {1}",
               version, tier);
    return piggyBankInfoData.empty() ? nullptr : &piggyBankInfoData[0];
}

void PiggyBankModel::StartActivity(int infoID, int tierID, std::int64_t endTime) {
    // Clears the diamonds, the energy and the popup records of the bank before, so each bank
    // starts empty.
    Data = {};
    Data.infoID = infoID;
    Data.recentTierID = Data.nextTierID = tierID;
    Data.activityEndTimeStamp = Data.nextActivityStartTimeStamp = endTime;
    SaveToLocal();
}

void PiggyBankModel::EndActivity(std::int64_t nextStartTime, bool taken) {
    // Must be read before recentTierID is zeroed below. From tier 3 a taken bank leads to 4, a
    // lost one to 2. The result may leave the ladder; StartActivity clamps it.
    Data.nextTierID = AddSaturated(Data.recentTierID, taken ? 1 : -1);
    Data.infoID = Data.recentTierID = 0;
    Data.activityEndTimeStamp = 0;
    Data.nextActivityStartTimeStamp = nextStartTime;
    SaveToLocal();
}

// Without this a moment in the far future would keep every later bank away.
void PiggyBankModel::Repair(PiggyBankModelData& data) const {
    BoundMoments({&data.activityEndTimeStamp, &data.nextActivityStartTimeStamp,
                  &data.lastPopUpAfterReachThreshold2});
}

// The row is looked up once and then kept. Null is not remembered, so the lookup is tried again on
// the next call. An infoID that the table no longer has goes on with the first row.
const PiggyBankInfo* PiggyBankManager::GetPiggyBankInfo() const {
    if (!piggyBankInfo && Bank().infoID >= 1 && !Offers::IsIAPScheme())
        piggyBankInfo = TableOf<DTPiggyBank>()->GetPiggyBankInfo(Bank().infoID);
    return piggyBankInfo;
}

// The states are ordered, so callers compare with CanBeTaken, and NoBank falls below it too. With
// thresholds of 100 and 200, 100 stored is still NotEnough, 101 to 199 CanBeTaken, and 200 Full.
int PiggyBankManager::IsFullState() const {
    const PiggyBankInfo* row = GetPiggyBankInfo();
    if (!row) return NoBank;
    if (Bank().accumulatedDiamondStorage <= row->diamondNumThreshold1) return NotEnough;
    return Bank().accumulatedDiamondStorage < row->diamondNumThreshold2 ? CanBeTaken : Full;
}

// With thresholds of 100 and 200, 150 stored diamonds pay 100. The call to IsFullState also fills
// piggyBankInfo, which is why it can be read here without a null check.
int PiggyBankManager::DiamondsToTake() const {
    if (IsFullState() < CanBeTaken) return 0;
    return IsFullState() == Full ? piggyBankInfo->diamondNumThreshold2
                                 : piggyBankInfo->diamondNumThreshold1;
}

std::int64_t PiggyBankManager::ActivityEndTimeStamp() {
    return Bank().activityEndTimeStamp;
}

int PiggyBankManager::AccumulatedDiamondStorage() {
    return Bank().accumulatedDiamondStorage;
}

// Only asks and changes nothing, so filters may call it as often as they like.
bool PiggyBankManager::CheckActivityStart() {
    constexpr std::int64_t LongestPause = 7 * TimeUtil::SECONDS_PER_DAY;
    return !Offers::IsIAPScheme() && Bank().infoID <= 0 &&
           Offers::ShownLevel() >= GameConfig::UnlockPiggyBankLevel &&
           SecondsUntil(Bank().nextActivityStartTimeStamp, LongestPause) == 0;
}

void PiggyBankManager::StartActivity() {
    if (Offers::IsIAPScheme()) return;
    const int version = Offers::TableVersion();
    const auto cheapest =
        version == 1 ? ProductNameType::PiggyBankV1_199 : ProductNameType::PiggyBankV2_399;
    // The saved tier can lie one step beyond either end of the ladder after EndActivity, or be 0
    // in a fresh save.
    const int tier = TierLadder(Offers::Ladder(cheapest, 9)).Clamp(Bank().nextTierID);
    const PiggyBankInfo* row =
        TableOf<DTPiggyBank>()->GetPiggyBankInfoFromPackageVersionAndTier(version, tier);
    if (!row) return;
    // Saves the tier of the row, not the one asked for: the lookup may have fallen back to the
    // first row, and the next step up or down should start from the bank really in use.
    PiggyBankModel::Instance().StartActivity(row->ID, row->tierID,
                                             Offers::Now() + row->activityDurationInHrs * Hour);
    // Set before the event and the report, both of which may ask for the running bank.
    piggyBankInfo = row;
    GameManager::Event->Fire(CommonEventType::StartPiggyBank);
    Report("PiggyBank_Open");
}

void PiggyBankManager::SpendEnergy(int energy) {
    const PiggyBankInfo* row = GetPiggyBankInfo();
    const int before = Bank().accumulatedDiamondStorage;
    // A full bank takes in no more, and energy spent from then on is not counted.
    if (!row || before >= row->diamondNumThreshold2) return;
    Bank().accumulatedEnergySpent =
        AddSaturated(std::max(Bank().accumulatedEnergySpent, 0), energy);
    const int rate = row->progressOneEveryXEnergy;
    // Diamonds come from the whole total, not from this one amount, so remainders are not lost: at
    // 5 energy each, 12 spent gives 2, and 3 more make 15 and give 3. A rate of 0 stores nothing
    // instead of dividing by zero.
    const int stored =
        rate > 0 ? std::min(Bank().accumulatedEnergySpent / rate, row->diamondNumThreshold2) : 0;
    Bank().accumulatedDiamondStorage = stored;
    // Saved even if no diamond was added, since the energy total has changed.
    PiggyBankModel::Instance().SaveToLocal();
    if (stored == before) return;

    // Open below and closed above, so a point counts on the step that reaches it and not on the
    // next one.
    const auto wasPassed = [&](int point) { return before < point && point <= stored; };
    // The last passed point wins: a jump from 40 to 110 over 50 and 100 gives one notice, for 100.
    // With none passed it stays 0, and the event still goes out to refresh the entrance.
    int notice = 0;
    for (const int point : row->NoticeThresholdList())
        if (wasPassed(point)) notice = point;
    GameManager::Event->Fire(
        PiggyBankInfoChangeEventArgs{PiggyBankInfoEventType::DiaProgressChange, notice});
    if (wasPassed(row->diamondNumThreshold1)) Report("PiggyBank_Step1Completed");
    if (wasPassed(row->diamondNumThreshold2)) Report("PiggyBank_Step2Completed");
}

bool PiggyBankManager::BuyPiggy() {
    if (IsFullState() < CanBeTaken) return false;
    // Fixed before the offer is taken and copied into the callback, because ending the bank clears
    // the row from which the amount is worked out.
    const int diamonds = DiamondsToTake();
    return TakeOffer(piggyBankInfo->shopPackageID, On(this, [=, this] {
                         RewardManager::Instance().AddNeedGetReward(
                             MergeItemData::DiamondItemData(diamonds), "BuyPiggyBank");
                         EndActivity(true);
                     }));
}

void PiggyBankManager::EndActivity(bool taken) {
    const PiggyBankInfo* row = GetPiggyBankInfo();
    if (!row) return Log::Error("EndActivity called PiggyBankInfo == null");
    // Has to come before the model's EndActivity, which zeroes the infoID and the end time that
    // Days needs. A taken bank is not kept, as its diamonds have been paid out.
    if (!taken) EndedSeason::Keep(PiggyBankModel::Instance(), Days());
    PiggyBankModel::Instance().EndActivity(Offers::Now() + row->activityCoolDownInHrs * Hour,
                                           taken);
    // Cleared before the event, so that listeners find no running bank.
    ClearCache();
    GameManager::Event->Fire(PiggyBankInfoChangeEventArgs{PiggyBankInfoEventType::ActivityEnd});
}

// The start is not saved but reckoned back from the end: a bank of 48 hours began 172800 seconds
// before it.
SeasonDays PiggyBankManager::Days() const {
    const PiggyBankInfo* row = GetPiggyBankInfo();
    const std::int64_t end = Bank().activityEndTimeStamp;
    return row ? SeasonDays{end - row->activityDurationInHrs * Hour, end} : SeasonDays();
}

void PiggyBankManager::OnLogin() {
    if (!EndedSeason::GiveBack(PiggyBankModel::Instance(), Days())) return;
    // The model now holds the returned bank, so the row must be looked up afresh before the
    // entrance hears of it.
    ClearCache();
    GameManager::Event->Fire(CommonEventType::StartPiggyBank);
}

bool PiggyBankManager::CheckActivityEndAndEndSilentlyIfNeeded() {
    constexpr std::int64_t LastChance = 72 * Hour;
    if (!GetPiggyBankInfo() || Offers::Now() <= Bank().activityEndTimeStamp) return false;
    // A bank with enough diamonds that ended 10 hours ago answers true and stays in the save,
    // which also keeps a new one from starting. After 80 hours, or with too few diamonds, it is
    // closed as not taken and the tier drops.
    if (Offers::Now() - LastChance <= Bank().activityEndTimeStamp && IsFullState() >= CanBeTaken)
        return true;
    EndActivity(false);
    return false;
}

bool PiggyBankManager::NeedToAutoPopUp_Check_I() const {
    return IsFullState() == Full && !Bank().everPopedAfterThreshold2;
}

bool PiggyBankManager::NeedToAutoPopUp_Check_I_And_II() const {
    return NeedToAutoPopUp_Check_I() ||
           (IsFullState() == Full && SecondsSince(Bank().lastPopUpAfterReachThreshold2) > 2 * Hour);
}

// A full bank sets both the flag for the board and the time for the map, so a popup on either one
// counts for both.
void PiggyBankManager::RecordAutoPopUp() {
    if (IsFullState() < CanBeTaken) return;
    if (IsFullState() == Full) {
        Bank().everPopedAfterThreshold2 = true;
        Bank().lastPopUpAfterReachThreshold2 = Offers::Now();
    } else {
        Bank().everPopedAfterThreshold1 = true;
    }
    PiggyBankModel::Instance().SaveToLocal();
}

void PiggyBankManager::Report(const std::string& event) const {
    const PiggyBankInfo* row = GetPiggyBankInfo();
    Offers::Report(event, {{"singlewave", Offers::Wave()},
                           {"playerlevel", GameManager::PlayerData->GetLevel()},
                           {"PlayerGroup", AdsModel::Instance().PlayerIAPGroupCode()},
                           {"tierID", Offers::ActivityTier()},
                           {"diamondNum", GameManager::PlayerData->GetDiamondNum()},
                           {"shopPackageID", row ? static_cast<int>(row->shopPackageID) : 0}});
}
