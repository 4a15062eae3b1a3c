/*
 * Keeps the state of one climb and decides its draws. CheckAndStartActivity ties the saved
 * progress to the current schedule row. A draw is made ready by the start, a purchase or a free
 * layer; Draw then picks a prize, and GetRewardAndSaveAndRise books it and may raise the layer. At
 * the chest, ClaimFinalReward pays out and ends the climb. The methods share `Data`, and several
 * of them change its fields first and then call SetReadyToDraw, which saves.
 */
#include "offers/packs/climbing/ClimbingPackModel.h"

#include <algorithm>
#include <utility>

#include "engine/base/Lists.h"
#include "engine/base/Numbers.h"
#include "framework/core/Pauses.h"
#include "framework/core/TimeUtil.h"
#include "framework/events/CommonEventType.h"
#include "framework/events/EventComponent.h"
#include "offers/kit/OfferBasics.h"
#include "rewards/RewardManager.h"
#include "tables/DataTableComponent.h"
#include "tables/GameConfig.h"
#include "tables/reading/WeightedPick.h"

const ClimbingPackScheduleRow* DTClimbingPackSchedule::FindCurrentSchedule() const {
    return DayWindow::First(ClimbingPackScheduleData, Offers::Now(), Edges::None);
}

const ClimbingPackScheduleRow* DTClimbingPackSchedule::GetScheduleData(int scheduleID) const {
    return Offers::FirstRow(ClimbingPackScheduleData,
                            [&](auto& row) { return row.scheduleID == scheduleID; });
}

std::vector<const ClimbingPrize*> DTClimbingPackRewardPool::GetRewardsByStage(int poolID,
                                                                              int stage) const {
    const auto keyOf = [](const ClimbingPrize& row) { return std::pair(row.poolID, row.rewardID); };
    std::vector<const ClimbingPrize*> prizes;
    // Comparing addresses drops repeated rows, even across stages: if reward 7 of pool 1 stands in
    // stage 2 and again in stage 3, stage 3 goes without it.
    for (const ClimbingPrize& prize : ClimbingPackRewardPoolData)
        if (prize.poolID == poolID && prize.rewardStage == stage &&
            index.Find(ClimbingPackRewardPoolData, keyOf(prize), keyOf) == &prize)
            prizes.push_back(&prize);
    // The order matters beyond display: the prize with the lowest ID comes first, and
    // GetCurrentProduct reads the layer's package from it.
    std::ranges::stable_sort(prizes, {}, &ClimbingPrize::rewardID);
    return prizes;
}

void ClimbingPackModel::Repair(ClimbingPackData& data) const {
    // The menu uses this value as an index into its layers, so a saved 9 becomes 5.
    data.layerIndex = std::clamp(data.layerIndex, 0, ChestLayer);
}

// ---- The run

bool ClimbingPackModel::CheckAndStartActivity() {
    const ClimbingPackScheduleRow* row = TableOf<DTClimbingPackSchedule>()->FindCurrentSchedule();
    if (Offers::ShownLevel() < GameConfig::UnlockClimbingPackLevel || !row) return false;
    // An ended climb keeps its schedule ID, so it ends up here and stays ended while its row is
    // current.
    if (row->scheduleID == Data.recentSchedule) {
        EnsureFreeLayerKey();
        return IsStarted();
    }
    // A climb with prizes drawn is settled first. One without any gives way, also to an earlier one:
    // then a clock that was ahead has begun it.
    const bool isEarlier = row->scheduleID < Data.recentSchedule;
    // With row 5 ended, row 4 is refused and row 6 begins. With row 5 running and nothing drawn,
    // either one replaces it.
    if (IsStarted() ? !Data.LayerToUPRewardID.empty() : isEarlier) return false;
    Data.currentPoolID = 1;
    Data.recentSchedule = row->scheduleID;
    Data.layerIndex = Data.ifStart = 0;
    Data.LayerToUPRewardID.clear();
    // The first draw is ready whatever the first layer costs. This comes last because it fires the
    // event and saves the fields set above.
    SetReadyToDraw(true);
    return true;
}

bool ClimbingPackModel::IsInItsTime() const {
    const ClimbingPackScheduleRow* row = TableOf<DTClimbingPackSchedule>()->FindCurrentSchedule();
    return row && row->scheduleID == Data.recentSchedule;
}

std::int64_t ClimbingPackModel::GetCurrentEndTime() const {
    const ClimbingPackScheduleRow* row =
        TableOf<DTClimbingPackSchedule>()->GetScheduleData(Data.recentSchedule);
    return row ? row->EndMomentTimeStamp() : 0;
}

bool ClimbingPackModel::CheckLastChanceAndEnd() {
    // A climb whose row has left the table has the end time 0 and so counts as over.
    if (!IsStarted() || Offers::Now() < GetCurrentEndTime()) return false;
    // A ready draw on the lowest layer earns no last chance; the same draw on layer 2 does.
    if (Data.layerIndex > 0 && (Data.readyToDraw || HasUnclaimedFinalReward())) return true;
    EndActivity();
    return false;
}

void ClimbingPackModel::EndActivity() {
    Data.ifStart = -1;
    SetReadyToDraw(false);
}

bool ClimbingPackModel::CanPopup() const {
    return SecondsSince(Data.lastPopupTimestamp) >= 2 * TimeUtil::SECONDS_PER_HOUR;
}

void ClimbingPackModel::OnPopup() {
    Change(Data.lastPopupTimestamp, Offers::Now());
}

bool ClimbingPackModel::ShouldShowEntranceRed() {
    // The chest is ruled out first, as a chest row without a package would otherwise pass for a
    // free layer.
    const bool isFreeLayer =
        Data.layerIndex < ChestLayer && GetCurrentProduct() == ProductNameType::None;
    return IsStarted() && (Data.readyToDraw || HasUnclaimedFinalReward() || isFreeLayer);
}

void ClimbingPackModel::DebugReset() {
    Data.recentSchedule = 0;
    EndActivity();
}

// ---- Layers

ClimbingPackModel::Prizes ClimbingPackModel::GetPrizes(int layer) const {
    // Layers count from 0 and stages from 1, so layer 5, the chest, reads stage 6.
    return TableOf<DTClimbingPackRewardPool>()->GetRewardsByStage(Data.currentPoolID, layer + 1);
}

bool ClimbingPackModel::IsRewardCollected(int layer, int rewardID) {
    // The key is tested before the list is read, because the presence of a key has a meaning of
    // its own: EnsureFreeLayerKey takes it as a sign that the layer has been drawn from.
    return Data.LayerToUPRewardID.contains(layer) &&
           Contains(Data.LayerToUPRewardID[layer], rewardID);
}

std::string ClimbingPackModel::GetAllClaimedRewardID() {
    std::string ids;
    for (int layer = 0; layer <= ChestLayer; ++layer)
        for (const ClimbingPrize* prize : GetPrizes(layer))
            if (IsRewardCollected(layer, prize->rewardID))
                ids += (ids.empty() ? "" : ",") + std::to_string(prize->rewardID);
    return ids;
}

ProductNameType ClimbingPackModel::GetCurrentProduct() const {
    const Prizes prizes = GetPrizes(Data.layerIndex);
    return prizes.empty() || prizes[0]->packageID < 1
               ? ProductNameType::None
               : static_cast<ProductNameType>(prizes[0]->packageID);
}

void ClimbingPackModel::SetReadyToDraw(bool isReady) {
    // The event fires on a real change only, after the new value is in place, while the save below
    // happens on each call.
    if (std::exchange(Data.readyToDraw, isReady) != isReady)
        GameManager::Event->Fire(CommonEventType::ClimbingPackReadyToDrawStateChange);
    SaveToLocal();
}

void ClimbingPackModel::EnsureFreeLayerKey() {
    if (!IsStarted() || Data.readyToDraw || Data.layerIndex >= ChestLayer ||
        GetCurrentProduct() != ProductNameType::None)
        return;
    // Later draws on a free layer need no ready flag, since the menu lets them start without one.
    if (!Data.LayerToUPRewardID.contains(Data.layerIndex)) SetReadyToDraw(true);
}

// ---- Draws

std::vector<ClimbingPackModel::Odds> ClimbingPackModel::RecalculateProbability() {
    Prizes left = GetPrizes(Data.layerIndex);
    std::erase_if(left, [&](const ClimbingPrize* prize) {
        return IsRewardCollected(Data.layerIndex, prize->rewardID);
    });
    int raisedGroup = 0;
    for (const ClimbingPrize* prize : left)
        if (prize->rewardGroup > 0 && (raisedGroup == 0 || prize->rewardGroup < raisedGroup))
            raisedGroup = prize->rewardGroup;

    std::vector<Odds> odds;
    int sum = 0;
    for (const ClimbingPrize* prize : left) {
        const int weight = raisedGroup == 0 || prize->rewardGroup == raisedGroup
                               ? prize->raisedWeight
                               : prize->normalWeight;
        // The first prize with a negative weight, in ID order, displaces the whole list and has
        // the chance 1.
        if (weight < 0) return {{prize, 1, 1}};
        odds.push_back({prize, weight, 0});
        sum = AddSaturated(sum, weight);
    }
    for (Odds& each : odds) {
        // When the weights are all 0 the prizes share evenly: three of them get 1/3 each.
        if (sum == 0) each.weight = 1;
        each.chance =
            static_cast<float>(each.weight) / static_cast<float>(sum > 0 ? sum : std::ssize(odds));
    }
    return odds;
}

const ClimbingPrize* ClimbingPackModel::Draw() {
    const std::vector<Odds> odds = RecalculateProbability();
    if (odds.empty()) return nullptr;
    std::vector<int> weights;
    for (const Odds& each : odds) weights.push_back(each.weight);
    // The weights were pushed in the order of `odds`, so the picked index fits both lists.
    return odds[static_cast<std::size_t>(WeightedPick::Fair(weights))].prize;
}

bool ClimbingPackModel::GetRewardAndSaveAndRise(const ClimbingPrize& prize) {
    // The draw is used up before anything else, even if the prize turns out to be collected
    // already.
    SetReadyToDraw(false);
    if (IsRewardCollected(Data.layerIndex, prize.rewardID)) return false;
    Data.LayerToUPRewardID[Data.layerIndex].push_back(prize.rewardID);
    RewardManager::Instance().AddNeedGetReward(prize.Rewards(), "Climbing Pack");
    // An "up" prize on layer 4 leads to 5, the chest, and there the climb stops. Prizes left on
    // the old layer are not drawn any more.
    if (prize.IsUp != 1 || Data.layerIndex >= ChestLayer) return false;
    ++Data.layerIndex;
    return true;
}

bool ClimbingPackModel::HasUnclaimedFinalReward() {
    const Prizes chest = GetPrizes(ChestLayer);
    return IsStarted() && Data.layerIndex >= ChestLayer && !chest.empty() &&
           !IsRewardCollected(ChestLayer, chest[0]->rewardID);
}

bool ClimbingPackModel::ClaimFinalReward() {
    if (!HasUnclaimedFinalReward()) return false;
    // The list is a temporary, but its pointers lead into the table, so the reference outlives it.
    const ClimbingPrize& chest = *GetPrizes(ChestLayer)[0];
    Data.LayerToUPRewardID[ChestLayer].push_back(chest.rewardID);
    // After this HasUnclaimedFinalReward is false, so a second claim gives nothing.
    EndActivity();
    RewardManager::Instance().AddNeedGetReward(chest.Rewards(), "Climbing Pack Final Chest");
    return true;
}
