/*
 * Reads the tables of the weeks, tasks and rewards for the current player. ByScheme chooses
 * between the normal and the IAP cell, and Pick adds the choice of the linked reward on top, so
 * that callers pass only whether the link applies. GetCondition also reads the shared
 * SevenDayChallengeModel, so its result can change with the mode. The lookups return pointers into
 * the table's own vectors, which must not be changed while these are held.
 */
#include "events/sevenday/DTSevenDayChallenge.h"

#include <array>
#include <cstdint>

#include "events/kit/draws/TableRows.h"
#include "events/sevenday/SevenDayChallengeModel.h"
#include "framework/core/TimeUtil.h"
#include "services/experiments/ABTestManager.h"
#include "tables/items/LazyItems.h"

namespace {
template <class Cell>
const Cell& ByScheme(const Cell& normal, const Cell& iap) {
    return ABTestManager::PlayerIsIAPScheme() ? iap : normal;
}

// The linked cell counts only if it is filled for the player's own scheme. For an IAP player with
// an empty linkLotteryIap the result is iap, even if linkLottery has a value.
std::vector<MergeItemData> Pick(bool isLinked, const std::string& normal, const std::string& iap,
                                const std::string& linkLottery, const std::string& linkLotteryIap) {
    const std::string& linked = ByScheme(linkLottery, linkLotteryIap);
    return ItemsOf(isLinked && !linked.empty() ? linked : ByScheme(normal, iap));
}
}  // namespace

int SevenDayChallengeInfo::TaskType() const {
    return ByScheme(taskType, taskType_IAP);
}

int SevenDayChallengeInfo::Condition() const {
    return ByScheme(condition, condition_IAP);
}

int SevenDayChallengeInfo::AltCondition() const {
    return ByScheme(altCondition, altCondition_IAP);
}

int SevenDayChallengeInfo::GetCondition() const {
    // An alternative condition of 0 falls back to the usual one, also while the mode is on.
    const bool isAlt = SevenDayChallengeModel::Instance().Data.isUsingAltMode && AltCondition() > 0;
    return isAlt ? AltCondition() : Condition();
}

std::vector<MergeItemData> SevenDayChallengeInfo::QuestRewardList(bool linkLottery) const {
    return Pick(linkLottery, questRewardString, questRewardString_IAP,
                questRewardString_LinkLottery, questRewardString_LinkLotteryIAP);
}

int SevenDayProgressRewardInfo::Threshold(int index) const {
    // An index outside 0 to 4 makes at() throw std::out_of_range.
    return std::array{tokenNumThreshold1, tokenNumThreshold2, tokenNumThreshold3,
                      tokenNumThreshold4, tokenNumThreshold5}
        .at(index);
}

std::vector<MergeItemData> SevenDayProgressRewardInfo::Rewards(int index, bool linkLottery) const {
    switch (index) {
        case 0:
            return Pick(linkLottery, rewardString1, rewardString1_IAP, rewardString1_LinkLottery,
                        rewardString1_LinkLotteryIAP);
        case 1:
            return Pick(linkLottery, rewardString2, rewardString2_IAP, rewardString2_LinkLottery,
                        rewardString2_LinkLotteryIAP);
        case 2:
            return Pick(linkLottery, rewardString3, rewardString3_IAP, rewardString3_LinkLottery,
                        rewardString3_LinkLotteryIAP);
        case 3:
            return Pick(linkLottery, rewardString4, rewardString4_IAP, rewardString4_LinkLottery,
                        rewardString4_LinkLotteryIAP);
        default:
            // The final reward has no linked variant, so linkLottery is ignored here. Unlike in
            // Threshold, an index out of range does not throw but ends up here too.
            return ItemsOf(ByScheme(finalRewardString, finalRewardString_IAP));
    }
}

const SevenDayChallengeSchedule* DTSevenDayChallenge::GetScheduleData(int scheduleID) const {
    return RowWithId<SevenDayChallengeSchedule>(sevenDayChallengeSchedule,
                                                &SevenDayChallengeSchedule::ID, scheduleID);
}

const SevenDayChallengeSchedule* DTSevenDayChallenge::GetNowSchedule() const {
    const std::int64_t now = TimeUtil::GetRecentTimeStampInSeconds();
    // The end moment itself no longer belongs to the week. If weeks overlap, the first in table
    // order wins.
    for (const auto& row : sevenDayChallengeSchedule)
        if (row.StartMomentTimeStamp() <= now && now < row.EndMomentTimeStamp()) return &row;
    return nullptr;
}

std::vector<const SevenDayChallengeInfo*> DTSevenDayChallenge::GetTasks(int infoID) const {
    std::vector<const SevenDayChallengeInfo*> tasks;
    for (const auto& row : sevenDayChallengeInfo)
        if (row.infoID == infoID) tasks.push_back(&row);
    // The test for 1 stops the recursion when set 1 is empty as well; the result is then an empty
    // list.
    return tasks.empty() && infoID != 1 ? GetTasks(1) : tasks;
}

const SevenDayProgressRewardInfo* DTSevenDayChallenge::GetProgressRewardInfo(int infoID) const {
    return RowWithId(sevenDayProgressRewardInfo, &SevenDayProgressRewardInfo::infoID, infoID);
}

std::vector<MergeItemData> DTSevenDayChallenge::GetWinningStreakMIDList() const {
    // Only the first row is used, and front() must not be called on an empty vector.
    if (sevenDayWinningStreakStarReward.empty()) return {};
    return ItemsOf(sevenDayWinningStreakStarReward.front().rewardString);
}
