// The board's shop, and offers of energy.
#include "framework/core/TimeUtil.h"
#include "framework/events/EventComponent.h"
#include "framework/events/GameEvents.h"
#include "player/behaviour/PlayerBehaviorModel.h"
#include "tables/GameConfig.h"

namespace {
// None for places that the area does not have.
int* At(std::vector<int>& counts, int slot) {
    const bool isThere = slot >= 0 && slot < static_cast<int>(counts.size());
    return isThere ? &counts[static_cast<std::size_t>(slot)] : nullptr;
}
int CountAt(std::vector<int>& counts, int slot) {
    const int* count = At(counts, slot);
    return count ? *count : 0;
}
}  // namespace

// The record, with everything renewed that is due.
PlayerShopData& PlayerBehaviorModel::Shop() {
    // May draw new goods and set the purchases back to 0, so a caller that only reads can still
    // cause a save.
    if (Data.ShopData.CheckDataAvailable()) SaveToLocal();
    return Data.ShopData;
}

// A slot that the area does not have counts as never bought.
int PlayerBehaviorModel::GetDailyPropArea1BuyTimes(int slotIndex) {
    return CountAt(Shop().dailyPropArea1BuyTimesArray, slotIndex);
}
int PlayerBehaviorModel::GetDailyPropArea2BuyTimes(int slotIndex) {
    return CountAt(Shop().dailyPropArea2BuyTimesArray, slotIndex);
}
const std::vector<int>& PlayerBehaviorModel::GetDailyPropArea1IDArray() {
    return Shop().area1PropIDArray;
}
const std::vector<int>& PlayerBehaviorModel::GetDailyPropArea2IDArray() {
    // Shop renews what is due first, and only then are gaps in the goods looked at. The result is
    // a reference into the record, so later draws show through it.
    if (Shop().CheckArea2PropIDLegal()) SaveToLocal();
    return Data.ShopData.area2PropIDArray;
}

void PlayerBehaviorModel::RecordDailyPropBuy(int areaID, int slotID) {
    // Taken without renewing. A draw at this moment would clear the counts, and the purchase would
    // be booked on goods that have just replaced the bought ones.
    PlayerShopData& shop = Data.ShopData;
    if (areaID != 1 && areaID != 2) return;
    int* count = At(
        areaID == 1 ? shop.dailyPropArea1BuyTimesArray : shop.dailyPropArea2BuyTimesArray, slotID);
    if (!count) return;
    // Counted before the event is fired, so listeners that ask for the count find this purchase in
    // it.
    Add(*count);
    if (areaID == 2 && GameManager::Event)
        GameManager::Event->Fire(CommonEventType::MergeShopDailyAvailablePropChange);
}

void PlayerBehaviorModel::ManualRefreshArea2PropIDArray() {
    Data.ShopData.ManualRefreshArea2PropIDArray();
    SaveToLocal();
}

int PlayerBehaviorModel::GetNormalBarBuyTimes(int id) const {
    // Reads without adding the id. The counts are cleared whenever the shop is refreshed, so 0
    // means not bought since then.
    const int* times = Data.ShopData.normalBarBuyTimesDic.Find(id);
    return times ? *times : 0;
}
void PlayerBehaviorModel::AddNormalBarBuyTimes(int id) {
    Add(Data.ShopData.normalBarBuyTimesDic[id]);
}

bool PlayerBehaviorModel::RecentHasPopEnergyEmptyPack(std::int64_t now) const {
    // Below 0 when the clock has been set back since.
    const std::int64_t age = now - Data.ShopData.lastPopEnergyEmptyPackPopupTimeStamp;
    // The end is not included: at exactly the full duration the pack is no longer recent.
    return 0 <= age && age < GameConfig::ENERGY_EMPTY_PACK_DURATION;
}

void PlayerBehaviorModel::TriggerMoreEnergyPack(std::int64_t now) {
    Data.ShopData.TriggerMoreEnergyPack(now);
    SaveToLocal();
}

int PlayerBehaviorModel::GetDailyPackAreaBuyTimes(int slotIndex) {
    return CountAt(Shop().dailyPackAreaBuyTimesArray, slotIndex);
}

void PlayerBehaviorModel::RecordDailyPackBuy(int slotIndex) {
    // As with the props, the shop is not renewed first, and a slot outside the list is ignored.
    if (int* count = At(Data.ShopData.dailyPackAreaBuyTimesArray, slotIndex)) Add(*count);
}

bool PlayerBehaviorModel::RecentHasPopActivityPack() const {
    // True while less than the interval has passed. A time in the future, left by a clock that was
    // set back, counts as recent too, unlike for the energy pack above.
    return TimeUtil::GetRecentTimeStampInSeconds() - GameConfig::ACTIVITY_PACK_POP_INTERVAL <
           GetLastPopActivityPackTimeStamp();
}
