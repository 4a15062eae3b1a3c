/*
 * Keeps the rules and the saved state of the dance: which period the player is in, which reward
 * IDs are left in the pool, and whether a draw is held. CheckAndStartActivity opens a period with
 * a fresh pool and one held draw, and each Draw takes a prize out until TryClaimFinalChest can end
 * the dance. The number of the next draw is not stored but follows from how many IDs are gone, and
 * price and odds depend on it. Rewards are handed to RewardManager, which the screens then ask to
 * show them.
 */
#include "events/rockparty/RockPartyModel.h"

#include <algorithm>
#include <numeric>

#include "cards/CardCollectionManager.h"
#include "engine/base/Chance.h"
#include "engine/base/Lists.h"
#include "events/kit/draws/Odds.h"
#include "events/kit/draws/TableRows.h"
#include "events/kit/ladder/MapEventRules.h"
#include "framework/core/Pauses.h"
#include "framework/core/TimeUtil.h"
#include "player/PlayerDataComponent.h"
#include "player/WrongClock.h"
#include "player/fronts/ItemLooks.h"
#include "rewards/RewardManager.h"
#include "tables/GameConfig.h"
#include "tables/reading/DayWindow.h"

namespace {
constexpr std::int64_t PopupInterval = 7200;

const DTRockPartySchedule& Schedules() {
    return TableOrEmpty<DTRockPartySchedule>();
}

const DTRockPartyRewardPool& Pools() {
    return TableOrEmpty<DTRockPartyRewardPool>();
}
}  // namespace

void RockPartyModel::Repair(RockPartyData& data) const {
    std::vector<int> ids;
    // Drops IDs outside the range and duplicates: 3, 3, 99, 5 becomes 3, 5. A duplicate would
    // distort both the odds and the draw index, which is derived from the size of this list.
    for (int id : data.restRewardIDsInPool)
        if (id >= ChestID && id <= PrizeCount) AddOnce(ids, id);
    data.restRewardIDsInPool = ids;
}

// ---- Periods

bool RockPartyModel::ActivityAvailable() const {
    return Schedules().FindCurrentSchedule() && IsRunning();
}

bool RockPartyModel::IsRecentScheduleCurrent() const {
    const RockPartyScheduleData* current = Schedules().FindCurrentSchedule();
    return current && current->scheduleID == Data.recentSchedule;
}

std::int64_t RockPartyModel::GetCurrentEndTime() const {
    if (Data.recentSchedule == 0) return DayWindow::Never;
    const RockPartyScheduleData* recent = Schedules().GetScheduleData(Data.recentSchedule);
    // A schedule that is no longer in the table counts as long over, while no schedule at all,
    // just above, never ends.
    return recent ? recent->EndMomentTimeStamp() : 0;
}

bool RockPartyModel::CheckAndStartActivity() {
    if (GameManager::PlayerData->GetAnimLevel() < GameConfig::UnlockRockPartyLevelAfterSpecificTime)
        return false;
    const RockPartyScheduleData* current = Schedules().FindCurrentSchedule();
    if (!current) return false;
    // A period that was already finished is not started a second time.
    if (current->scheduleID == Data.recentSchedule) return IsRunning();
    // An old dance that still runs has to be settled first, through CheckLastChanceAndEnd.
    // Schedule IDs must rise with time, as a lower one than the last is refused.
    if (IsRunning() || current->scheduleID < Data.recentSchedule) return false;
    Start(current->scheduleID);
    return true;
}

void RockPartyModel::Start(int scheduleID) {
    // A draw that was held and not used counts as reached.
    const int reached = CurrentDrawIndex() - (Data.readyToDraw ? 0 : 1);
    const RockPartyRewardPoolData* step = Pools().GetRow(Data.currentPoolID, reached);
    Data.recentSchedule = scheduleID;
    Data.currentPoolID = step ? step->nextPoolID : 1;
    Data.readyToDraw = true;
    Data.currentPoolIndex = 0;
    Data.restRewardIDsInPool = Pools().GetRewardIDs(CurrentPoolID());
    SaveToLocal();
}

bool RockPartyModel::CheckLastChanceAndEnd() {
    const RockPartyScheduleData* recent = Schedules().GetScheduleData(Data.recentSchedule);
    const bool hasTime =
        recent && TimeUtil::GetRecentTimeStampInSeconds() < recent->EndMomentTimeStamp();
    if (!IsRunning() || hasTime) return false;
    // True asks for the last chance popup: a bought draw is unused, or a single ID is left. Draw
    // never takes out ChestID, so that one is the chest.
    if (HoldsBoughtDraw() || Data.restRewardIDsInPool.size() == 1) return true;
    EndActivity();
    return false;
}

void RockPartyModel::TryFixStaleScheduleAfterUnifiedScheduleTable() {
    const RockPartyScheduleData* own = Schedules().GetScheduleData(Data.recentSchedule);
    const bool wasWrongClock = WrongClock::HasOpened(own);
    const bool hasBegun = Data.recentSchedule >= 1 && IsRunning();
    if (hasBegun && (!own || wasWrongClock)) {
        // The held draw comes first, because it may take the last prize and so make the chest due.
        if (HoldsBoughtDraw()) Draw();
        if (!TryClaimFinalChest()) EndActivity();
    }
    // CheckAndStartActivity refuses the recent ID and lower ones, so it must go back to 0.
    if (wasWrongClock) Change(Data.recentSchedule, 0);  // for the dance of the right date to begin
}

bool RockPartyModel::CanPopup() const {
    return SecondsSince(Data.lastPopupTimestamp) >= PopupInterval;
}

void RockPartyModel::OnPopup() {
    Change(Data.lastPopupTimestamp, TimeUtil::GetRecentTimeStampInSeconds());
}

// ---- Draws

const RockPartyRewardPoolData* RockPartyModel::Row(int rewardID) const {
    // Callers pass a reward ID or a draw number: row 3 holds prize 3 and also the price and group
    // level of draw 3.
    return Pools().GetRow(CurrentPoolID(), rewardID);
}

int RockPartyModel::CurrentDrawIndex() const {
    // Counts from 1: a pool of 13 IDs with 10 left gives 4, the number of the next draw.
    const auto drawn =
        std::ssize(Pools().GetRewardIDs(CurrentPoolID())) - std::ssize(Data.restRewardIDsInPool);
    return static_cast<int>(drawn) + 1;
}

int RockPartyModel::GetCurrentPriceLevel() const {
    const RockPartyRewardPoolData* step = Row(CurrentDrawIndex());
    // -1 for a missing row, to tell it from 0, which means free.
    return step ? step->priceLevel : -1;
}

bool RockPartyModel::IsDrawn(int rewardID) const {
    return !Contains(Data.restRewardIDsInPool, rewardID);
}

std::vector<MergeItemData> RockPartyModel::RewardsOf(int rewardID) const {
    std::vector<MergeItemData> items;
    if (const RockPartyRewardPoolData* row = Row(rewardID))
        MergeItemData::ParseMergeItemDataList(row->rewardString, items);
    // The chest's content is left as the table has it; an ID without a row gives an empty list.
    if (rewardID != ChestID) CardCollectionManager::RemapStar34JokerToGuaranteePackInPlace(items);
    return items;
}

RockPartyModel::Probabilities RockPartyModel::GetProbabilities() const {
    if (!HasPrizesLeft()) return {};
    const RockPartyRewardPoolData* step = Row(CurrentDrawIndex());
    Probabilities left;
    std::optional<std::size_t> certain;
    for (int id : Data.restRewardIDsInPool) {
        const RockPartyRewardPoolData* row = Row(id);
        if (id == ChestID || !row) continue;
        // Prizes of the same group level as the current draw use their raised weight, the others
        // their normal one.
        const bool isFavoured = step && row->rewardGroupLevel == step->rewardGroupLevel;
        const int weight = isFavoured ? row->raisedWeight : row->normalWeight;
        // A negative weight makes a prize certain; if there are several, the first one wins.
        if (weight < 0 && !certain) certain = left.chances.size();
        left.rewardIDs.push_back(id);
        left.chances.push_back(weight);
    }

    const double sum = std::accumulate(left.chances.begin(), left.chances.end(), 0.0);
    // If no weight is positive, the last prize is taken as certain, which also avoids a division
    // by zero.
    if (!certain && sum <= 0) certain = left.chances.size() - 1;
    for (std::size_t i = 0; i < left.chances.size(); ++i)
        left.chances[i] = certain ? (i == certain ? 1 : 0) : left.chances[i] / sum;
    return left;
}

std::optional<RockPartyModel::Prize> RockPartyModel::Draw() {
    // Does not check that a draw is held; callers do that, and this only clears the flag.
    const Probabilities left = GetProbabilities();
    const int picked = Odds::Pick(left.chances, Chance::Unit());
    if (picked == Odds::Nothing) return std::nullopt;

    Prize prize{left.rewardIDs[picked]};
    const std::vector<MergeItemData> items = RewardsOf(prize.rewardID);
    if (const auto joker = std::ranges::find_if(items, &MergeItemData::IsJokerCard);
        joker != items.end())
        prize.jokerCardStar = ItemLooks::ResolveJokerCardStar(joker->itemID);
    Data.readyToDraw = false;
    std::erase(Data.restRewardIDsInPool, prize.rewardID);
    // The pool and the flag are saved before the reward is queued.
    SaveToLocal();
    RewardManager::Instance().AddNeedGetReward(items, "Rock Party GaCha");
    return prize;
}

bool RockPartyModel::TryClaimFinalChest() {
    if (!IsRunning() || HasPrizesLeft()) return false;
    EndActivity();
    // Looked up after EndActivity, so the current pool ID has to survive that call.
    RewardManager::Instance().AddNeedGetReward(RewardsOf(ChestID), "Rock Party Final Chest");
    return true;
}
