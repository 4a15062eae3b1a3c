/*
 * Looks up the rewards of the calendar and signs a day. Signing reads the cell's reward, advances
 * the login record, then credits that reward and the box that the new total may have reached. The
 * result tells the menu what to present.
 */
#include "gifts/signin/DailySignIn.h"

#include "gifts/signin/SignInTables.h"
#include "player/PlayerDataComponent.h"
#include "rewards/RewardManager.h"
#include "services/remote/FirebaseComponent.h"
#include "tables/DataTableComponent.h"
#include "tables/items/LazyItems.h"

namespace {
std::vector<MergeItemData> RewardsOf(const SignInAccumulatedData* row) {
    return ItemsOf(row ? row->rewardString : "");
}

// Days without a box have no reward, so nothing is credited or reported and the empty list comes
// back.
std::vector<MergeItemData> OpenBoxOfDay(int accumulatedDays) {
    const std::vector<MergeItemData> box =
        RewardsOf(TableOrEmpty<DTSignInAccumulated>().GetData(accumulatedDays));
    for (const MergeItemData& item : box)
        RewardManager::Instance().SaveRewardData(item, "DailyReward_Accumulated", false);
    if (!box.empty()) GameManager::Firebase->RecordMessageByEvent("DailyBonus_Accumulate_Claim");
    return box;
}
}  // namespace

std::optional<MergeItemData> DailySignIn::RewardOfCell(int index) {
    // Rows are numbered from 1: cell 0 reads row 1.
    const SignInDailyData* row = TableOrEmpty<DTSignInDaily>().GetData(index + 1);
    const std::vector<MergeItemData> rewards = ItemsOf(row ? row->rewardString : "");
    return rewards.empty() ? std::nullopt : std::optional(rewards.front());
}

std::vector<MergeItemData> DailySignIn::RewardsOfBox(int index) {
    return RewardsOf(TableOrEmpty<DTSignInAccumulated>().GetDataByDayIndex(index));
}

DailySignIn::Signed DailySignIn::SignDayOf(std::int64_t time) {
    PlayerDataComponent& player = *GameManager::PlayerData;
    Signed day;
    // Must be read before RecordLogin, which moves the record on; afterwards the index could point
    // at the next cell.
    day.reward = RewardOfCell(player.GetContinuousLoginDays());
    // Compared with the total after the login, so that a box is opened by a day that counted and
    // not again by one that didn't.
    const int daysBefore = player.GetAccumulatedLoginDays();
    player.RecordLogin(time);
    day.accumulatedDays = player.GetAccumulatedLoginDays();

    if (day.reward) RewardManager::Instance().AddNeedGetReward(*day.reward, "DailyReward");
    GameManager::Firebase->RecordMessageByEvent("DailyBonus_Claim");
    // A clock that was set back signs a day without counting it.
    if (day.accumulatedDays != daysBefore) day.box = OpenBoxOfDay(day.accumulatedDays);
    return day;
}
