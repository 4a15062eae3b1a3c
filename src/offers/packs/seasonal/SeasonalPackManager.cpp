/*
 * Keeps the seasonal offer in the player's login record as a base, an offset from 0 to 2 and a
 * start time. No timer drives it: the getters for the package and the end time first call
 * RefreshSeasonalPackIfOver, which starts the next period when four hours have passed. Purchases
 * move it on at once through RefreshNextSeasonalPackAfterBuy. Both routes end in
 * StartRecentSeasonalPack, which writes the new state and saves it.
 */
#include "offers/packs/seasonal/SeasonalPackManager.h"

#include <algorithm>

#include "engine/base/Numbers.h"
#include "framework/core/Pauses.h"
#include "offers/kit/OfferBasics.h"
#include "player/PlayerDataComponent.h"
#include "player/behaviour/MergePlayerLoginData.h"
#include "player/behaviour/PlayerBehaviorModel.h"
#include "tables/DataTableComponent.h"

namespace {
constexpr std::int64_t PackDuration = 4 * TimeUtil::SECONDS_PER_HOUR;
constexpr int SaleBase = static_cast<int>(ProductNameType::SeasonalSale_1);
constexpr int LowestBase = static_cast<int>(ProductNameType::SeasonalPack_01);
constexpr int HighestBase = static_cast<int>(ProductNameType::SeasonalPack_6);
constexpr int HighestPackage = static_cast<int>(ProductNameType::SeasonalPack_8);

MergePlayerLoginData& Record() {
    return PlayerBehaviorModel::Instance().Data.LoginData;
}

int NextOffset() {
    // Clamped before use, so a saved value outside the range still gives 0 to 2: 0 leads to 1, 2
    // to 0, and a stray 7 counts as 2.
    return (std::clamp(Record().seasonalPackRotateOffset, 0, 2) + 1) % 3;
}

void StartRecentSeasonalPack(int base, int offset) {
    MergePlayerLoginData& record = Record();
    record.seasonalPackRotateBase = base;
    record.seasonalPackRotateOffset = offset;
    // The saturated sum keeps an extreme saved base from overflowing the integer.
    record.recentSeasonalPackType = static_cast<ProductNameType>(AddSaturated(base, offset));
    record.recentSeasonalPackEverPopUp = record.recentSeasonalPackEverPopUp_NoDia = false;
    record.recentSeasonalPackStartTime = Offers::Now();
    // Also saves the no-purchase time, which the callers change just before without saving.
    PlayerBehaviorModel::Instance().SaveToLocal();
}

bool CheckLongTimeNoBuy() {
    std::int64_t& since = Record().seasonalLongTimeNoBuyTimeStamp;
    // A time of 0 means that the clock has not started: it starts now and nothing sinks. After
    // more than two days it restarts, so the next drop needs two further days.
    const bool isLong = since != 0 && SecondsSince(since) > 2 * TimeUtil::SECONDS_PER_DAY;
    if (since == 0 || isLong) since = Offers::Now();
    return isLong;
}

void RefreshSeasonalPackIfOver() {
    if (SecondsSince(Record().recentSeasonalPackStartTime) <= PackDuration) return;
    int base = Record().seasonalPackRotateBase;
    if (base < SaleBase || base > HighestPackage)
        base = GameManager::PlayerData->IsRemoveAds() ? LowestBase : SaleBase;
    // The check has a side effect, so it is made once, and only after the period is known to be
    // over. In the usual case the base stays and the offset moves on.
    if (!CheckLongTimeNoBuy()) return StartRecentSeasonalPack(base, NextOffset());
    // A sunk base begins again at offset 0. A base at or below LowestBase, or above HighestBase,
    // does not sink.
    if (base > LowestBase && base <= HighestBase) return StartRecentSeasonalPack(base - 1, 0);
    StartRecentSeasonalPack(base, Record().seasonalPackRotateOffset);
}
}  // namespace

const SeasonalPackData* DTSeasonalPack::GetNowSeasonalPackData() const {
    // The first row that runs wins if seasons overlap.
    for (const SeasonalPackData& row : seasonalPackData)
        if (row.outOfBuild == 0 && DayWindow::Runs(row, Offers::Now())) return &row;
    return nullptr;
}

const SeasonalPackData* DTSeasonalPack::GetSeasonalPackData(int periodID) const {
    const auto row = std::ranges::find(seasonalPackData, periodID, &SeasonalPackData::periodID);
    return row == seasonalPackData.end() ? nullptr : &*row;
}

bool SeasonalPackManager::NeedShowEntrance() {
    return Offers::IsIAPScheme() && GameManager::PlayerData->WelcomePackPart1Finished() &&
           TableOf<DTSeasonalPack>()->GetNowSeasonalPackData();
}

std::string SeasonalPackManager::GetRecentProductSeriesName() {
    const SeasonalPackData* season = TableOf<DTSeasonalPack>()->GetNowSeasonalPackData();
    return season ? season->productSeriesName : "";
}

std::int64_t SeasonalPackManager::SeasonalPackEndTime() {
    RefreshSeasonalPackIfOver();
    return Record().recentSeasonalPackStartTime + PackDuration;
}

ProductNameType SeasonalPackManager::RecentSeasonalPackType() {
    RefreshSeasonalPackIfOver();
    return Record().recentSeasonalPackType;
}

void SeasonalPackManager::RefreshNextSeasonalPackAfterBuy() {
    Record().seasonalLongTimeNoBuyTimeStamp = Offers::Now();
    const int taken = static_cast<int>(Record().recentSeasonalPackType);
    // A package from outside the pack range, such as a sale one, leads to the lowest pack.
    if (taken < LowestBase || taken > HighestPackage) return StartRecentSeasonalPack(LowestBase, 0);
    // Counts from the package taken, not from the old base: taking the one at offset 2 lifts the
    // base by 3. From HighestBase upwards the base stays and just the offset turns.
    if (taken < HighestBase) return StartRecentSeasonalPack(taken + 1, 0);
    StartRecentSeasonalPack(Record().seasonalPackRotateBase, NextOffset());
}
