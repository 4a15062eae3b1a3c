/*
 * Keeps the save of one run of the pack and answers from it together with the tables. A run starts
 * in CheckAndStartActivity, which fixes schedule and tier; a purchase then adds a key, and
 * TryClaimDayWithKey turns that key into a taken day. Five taken days make the final prize due.
 * The claiming methods only mark and return, so whoever calls them must credit the rewards. Rows
 * are looked up again by schedule, tier and day at each call, and a missing row gives null, 0 or
 * an empty list.
 */
#include "offers/packs/combo/ComboFivePackModel.h"

#include <algorithm>
#include <charconv>

#include "ads/AdsModel.h"
#include "cards/CardCollectionManager.h"
#include "engine/base/Lists.h"
#include "engine/base/Names.h"
#include "framework/core/Pauses.h"
#include "framework/core/TimeUtil.h"
#include "offers/kit/OfferBasics.h"
#include "rewards/CreditQuietly.h"
#include "tables/DataTableComponent.h"

namespace {
constexpr int MaxDay = DTComboFivePack::MaxDay;

const DTComboFivePack& Table() {
    return *TableOf<DTComboFivePack>();
}
}  // namespace

// Days are full 24-hour steps from the start, not calendar days. 86,399 seconds after it is still
// day 1, 86,400 is day 2, and from the fifth day on the answer stays 5, even after the end.
int ComboFivePackScheduleData::GetDayID(std::int64_t now) const {
    if (now < StartMomentTimeStamp()) return 0;
    return static_cast<int>(std::min<std::int64_t>(
        (now - StartMomentTimeStamp()) / TimeUtil::SECONDS_PER_DAY + 1, MaxDay));
}

int DTComboFivePack::GetTierID(int playerGroupCode) const {
    const auto* level = Offers::FirstRow(
        ComboFivePackLevelConfig, [&](auto& row) { return row.PlayerIAPLevel == playerGroupCode; });
    // A spending group without a row plays the first tier.
    return level ? level->ConfigID : 1;
}

const ComboFivePackRewardsConfigData* DTComboFivePack::GetRewardsConfigData(int tierID,
                                                                            int dayID) const {
    return Offers::FirstRow(ComboFivePackRewardsConfig,
                            [&](auto& row) { return row.TierID == tierID && row.DayID == dayID; });
}

bool ComboFivePackModel::CheckAndStartActivity() {
    constexpr int UnlockWave = 7;
    const auto* row = DayWindow::First(Table().ComboFivePackSchedule, Offers::Now(), Edges::Both);
    if (!row || Offers::Wave() < UnlockWave) return false;
    // The run already in the save goes on until its final prize is given, after which the pack
    // counts as over even if days remain.
    if (row->scheduleID == Data.scheduleID) return !Data.finalPrizeReceived;
    // Must come before the reset: the old tier, keys and taken days decide what is owed.
    CreditQuietly(TakeLeftRewards(), "ComboFivePack Key Reissue");
    Data = {};
    Data.scheduleID = row->scheduleID;
    // The tier is stored for the whole run, so a change of spending group midway alters neither
    // packages nor rewards.
    Data.tierID = Table().GetTierID(AdsModel::Instance().PlayerIAPGroupCode());
    Data.needToPopNextTime = true;
    SaveToLocal();
    return true;
}

// The exact end second still belongs to IsRunning, so the two never hold at once. If the
// schedule's row has gone from the table, EndTime is 0 and leftovers are due immediately.
bool ComboFivePackModel::HasLeftRewards() const {
    return Data.scheduleID > 0 && Offers::Now() > EndTime() &&
           (HasPendingKeyClaims() || CanReceiveFinalPrize());
}

std::vector<MergeItemData> ComboFivePackModel::TakeLeftRewards() {
    std::vector<MergeItemData> left;
    for (int day = 1; day <= MaxDay; ++day)
        if (TryClaimDayWithKey(day)) AddAll(left, GetDayRewards(day));
    // Asked after the keys are spent, because they may complete the five. With four days taken and
    // the fifth day's key unspent, the list holds the fifth basket and the final prize.
    if (!CanReceiveFinalPrize()) return left;
    MarkFinalPrizeReceived();
    AddAll(left, GetFinalPrize());
    return left;
}

const ComboFivePackScheduleData* ComboFivePackModel::ScheduleData() const {
    if (Data.scheduleID <= 0) return nullptr;
    return Offers::FirstRow(Table().ComboFivePackSchedule,
                            [&](auto& row) { return row.scheduleID == Data.scheduleID; });
}

std::int64_t ComboFivePackModel::EndTime() const {
    return ScheduleData() ? ScheduleData()->EndMomentTimeStamp() : 0;
}

bool ComboFivePackModel::IsRunning() const {
    return !Data.finalPrizeReceived && Offers::Now() <= EndTime();
}

bool ComboFivePackModel::HasRedPoint() const {
    if (!IsRunning()) return false;
    // Compares counts, not days: on day 3 with two baskets taken, one open offer is still waiting.
    return CanReceiveFinalPrize() || BoughtCount() < CurrentDayID() || HasPendingKeyClaims();
}

bool ComboFivePackModel::HasPendingKeyClaims() const {
    for (int day = 1; day <= MaxDay; ++day)
        if (!IsBought(day) && Contains(Data.savedKeys, static_cast<int>(GetProduct(day))))
            return true;
    return false;
}

bool ComboFivePackModel::CanPopup() const {
    return SecondsSince(Data.lastPopupTimestamp) >= 2 * TimeUtil::SECONDS_PER_HOUR;
}

void ComboFivePackModel::OnPopup() {
    Data.needToPopNextTime = false;
    Data.lastPopupTimestamp = Offers::Now();
    SaveToLocal();
}

int ComboFivePackModel::CurrentDayID() const {
    return ScheduleData() ? ScheduleData()->GetDayID(Offers::Now()) : 0;
}

// May give a day that is not open yet: with days 1 and 2 taken on day 2 it gives 3, and the menu
// shows its countdown. With all five taken it stays at 5.
int ComboFivePackModel::DefaultDayID() const {
    int day = 1;
    while (day < MaxDay && IsBought(day)) ++day;
    return day;
}

std::int64_t ComboFivePackModel::GetDayUnlockTimestamp(int dayID) const {
    return (ScheduleData() ? ScheduleData()->StartMomentTimeStamp() : 0) +
           (dayID - 1) * TimeUtil::SECONDS_PER_DAY;
}

std::vector<MergeItemData> ComboFivePackModel::GetDayRewards(int dayID) const {
    std::vector<MergeItemData> rewards;
    if (const auto* row = Table().GetRewardsConfigData(TierID(), dayID))
        MergeItemData::ParseMergeItemDataList(row->Rewards, rewards);
    return rewards;
}

std::vector<MergeItemData> ComboFivePackModel::GetFinalPrize() const {
    std::vector<MergeItemData> prize = GetDayRewards(DTComboFivePack::FinalPrizeDay);
    CardCollectionManager::RemapStar34JokerToGuaranteePackInPlace(prize);
    return prize;
}

// The table may hold a name or a number. A known name wins; otherwise the leading digits count.
// Text with neither leaves `number` untouched, as from_chars writes nothing when it fails, and the
// result is None.
ProductNameType ComboFivePackModel::GetProduct(int dayID) const {
    const auto* row = Table().GetRewardsConfigData(TierID(), dayID);
    if (!row) return ProductNameType::None;
    const std::string& text = row->packageID;
    int number = static_cast<int>(ProductNameType::None);
    std::from_chars(text.data(), text.data() + text.size(), number);
    return EnumFromName<ProductNameType>(text).value_or(static_cast<ProductNameType>(number));
}

void ComboFivePackModel::AddKey(int package) {
    if (package <= 0) return;
    Data.savedKeys.push_back(package);
    SaveToLocal();
}

// Erases one key per claim, so a second key of the same package stays in the save. The opening
// time is not asked here; the menu keeps that rule by hiding its buy button.
bool ComboFivePackModel::TryClaimDayWithKey(int dayID) {
    if (dayID < 1 || dayID > MaxDay || IsBought(dayID)) return false;
    const auto key = std::ranges::find(Data.savedKeys, static_cast<int>(GetProduct(dayID)));
    if (key == Data.savedKeys.end()) return false;
    Data.savedKeys.erase(key);
    Data.boughtDayIDs.push_back(dayID);
    SaveToLocal();  // with the frame, and so together with the rewards
    return true;
}
