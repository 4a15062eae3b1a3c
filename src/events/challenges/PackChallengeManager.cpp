/*
 * Counts the cards that the player gets by their number of stars and turns the counts into the
 * progress of milestones. PrepareRecentActivityInfo picks a schedule row, starts a record for it
 * if none is open, and subscribes to the card events that lead to CountCard. The saved record
 * holds what was counted, what the player has seen of it and what still has to fly to the
 * entrance. Cards that come after the end can wait there, and the next record starts with them.
 */
#include "events/challenges/PackChallengeManager.h"

#include "cards/CardCollectionManager.h"
#include "engine/base/Numbers.h"
#include "events/kit/contest/Contests.h"
#include "framework/events/EventComponent.h"
#include "rewards/CreditQuietly.h"
#include "tables/GameConfig.h"

using Contests::Now;

namespace {
constexpr int Stars = PackChallengeModelData::Stars;

const DTPackChallenge& Table() {
    return TableOrEmpty<DTPackChallenge>();
}

const CCScheduleData* GetNowScheduleData() {
    return DayWindow::First(Table().ccScheduleData, Now(), Edges::Both);
}

// A star outside 1 to 5 reads as 0 instead of indexing past the list.
int OfStar(const std::vector<int>& counts, int star) {
    return star >= 1 && star <= Stars ? counts[star - 1] : 0;
}
}  // namespace

// A saved list may have another length; the resize makes star - 1 a valid index for each star that
// CountCard lets through.
void PackChallengeModel::Repair(PackChallengeModelData& data) const {
    for (auto* counts :
         {&data.cardNumObservedProgress, &data.cardNumProgress, &data.cardNumGotAfterEndTime}) {
        counts->resize(Stars);
        for (int& count : *counts) count = std::max(count, 0);
    }
}

PackChallengeManager::PackChallengeManager()
    : Challenge({.name = "PackChallenge",
                 .unlockLevel = GameConfig::UnlockPackChallengeLevelAfterSpecificTime,
                 .longestStreak = 2,
                 .statusEvent = CommonEventType::PackChallengeStatusChange,
                 .claimMask = GlobalMaskReason::PackChallengeAnim}) {}

const PackChallengeModelData& PackChallengeManager::Record() const {
    return PackChallengeModel::Instance().Data;
}

PackChallengeModelData& PackChallengeManager::Changed() {
    PackChallengeModel::Instance().SaveToLocal();
    return PackChallengeModel::Instance().Data;
}

// ---- Its time

bool PackChallengeManager::ShowEntrance() {
    if (!IsUnlocked()) return false;
    EndIfFromAhead();
    PrepareRecentActivityInfo();
    return recentScheduleInfo && DayWindow::Runs(*recentScheduleInfo, Now(), Edges::Both);
}

void PackChallengeManager::PrepareRecentActivityInfo() {
    if (recentScheduleInfo) return;
    // An open record keeps its own row even when its days are over; only without one is the row
    // that runs now taken.
    const bool isOnRecord = Record().scheduleID >= 1;
    recentScheduleInfo = isOnRecord
                             ? GetScheduleDataFromID(Table().ccScheduleData, Record().scheduleID)
                             : GetNowScheduleData();
    if (!recentScheduleInfo) return;

    if (!isOnRecord) {
        const ChallengeTier tier = recentScheduleInfo->Tiers()[ChooseTier()];
        BeginRecord(recentScheduleInfo->scheduleID, tier.packID, tier.taskGroupID);
        PackChallengeModelData& data = Changed();
        // The exchange moves the waiting cards into the new count and leaves five zeros behind, so
        // a later challenge does not get them again.
        data.cardNumProgress = std::exchange(data.cardNumGotAfterEndTime, std::vector<int>(Stars));
        data.needToFlyCardNum = 0;
        // Marks the carried cards as seen: with 4 of them, observed and progress both start at 4
        // and no bar has to run up.
        ObserveProgress();
    }
    // Neither ClearCache nor EndActivity resets the flag, so the handler is subscribed once and a
    // card is not counted twice.
    if (!std::exchange(isCounting, true))
        GameManager::Event->Subscribe<CardNumChangeEventArgs>(
            On(this, &PackChallengeManager::OnCardNumChange));
}

std::int64_t PackChallengeManager::StartTime() const {
    const auto* row = GetScheduleDataFromID(Table().ccScheduleData, Record().scheduleID);
    return row ? row->StartMomentTimeStamp() : 0;
}

std::int64_t PackChallengeManager::EndTime() const {
    const auto* row = GetScheduleDataFromID(Table().ccScheduleData, Record().scheduleID);
    return row ? row->EndMomentTimeStamp() : 0;
}

bool PackChallengeManager::CheckActivityEnd() const {
    // A row that has left the table gives the end time 0, so its record counts as ended. At the
    // end moment itself the challenge still runs, as in CountCard.
    return Record().scheduleID >= 1 && EndTime() < Now();
}

void PackChallengeManager::EndActivity() {
    recentScheduleInfo = nullptr;
    EndRecord();
    PackChallengeModelData& data = Changed();
    // cardNumGotAfterEndTime is left alone here, because the next record starts with it.
    data.cardNumProgress = data.cardNumObservedProgress = std::vector<int>(Stars);
    data.needToFlyCardNum = 0;
}

void PackChallengeManager::TryFixStaleScheduleAfterUnifiedScheduleTable() {
    const int id = Record().scheduleID;
    if (id < 1 || GetScheduleDataFromID(Table().ccScheduleData, id)) return;
    // Milestones takes its progress from the counts that EndActivity zeroes, so the rewards are
    // credited first, and only with the paid track.
    if (Record().isBought) CreditQuietly(GetRewardNotClaimed(), traits.name);
    EndActivity();
}

bool PackChallengeManager::NeedPopUp() {
    return ShowEntrance() && !AllRewardHasBeenClaimed() && !Record().openMenuEverPoped;
}

// ---- Its milestones

void PackChallengeManager::OnCardNumChange(const CardNumChangeEventArgs& event) {
    if (const auto* card = TableOrEmpty<DTCardConfig>().GetCardInfoData(event.CardID))
        CountCard(card->cardType);
}

void PackChallengeManager::CountCard(int star) {
    if (star < 1 || star > Stars) return;
    const auto raise = [](int& count) { count = AddSaturated(count, 1); };
    // Up to and including the end moment, or while no row is cached, a card counts at once: three
    // stars raise index 2 and the number to fly. After the end it is kept for the next challenge
    // if some schedule runs now, and is dropped otherwise.
    if (!recentScheduleInfo || Now() <= recentScheduleInfo->EndMomentTimeStamp()) {
        raise(Changed().cardNumProgress[star - 1]);
        raise(Changed().needToFlyCardNum);
    } else if (GetNowScheduleData()) {
        raise(Changed().cardNumGotAfterEndTime[star - 1]);
    }
}

// Built anew from the table and the record at each call, so a copy that a screen holds keeps the
// counts of its moment.
std::vector<Milestone> PackChallengeManager::Milestones() const {
    std::vector<Milestone> milestones;
    for (const CCTaskGroupData& row : Table().ccTaskGroupData) {
        if (row.taskGroupID != Record().taskGroupID) continue;
        milestones.push_back({.taskID = row.taskID,
                              .cardStar = row.cardStar,
                              .goal = row.cardToCollect,
                              .progress = OfStar(Record().cardNumProgress, row.cardStar),
                              .observed = OfStar(Record().cardNumObservedProgress, row.cardStar),
                              .reward = CardCollectionManager::RemapStar34JokerToGuaranteePack(
                                  MergeItemData(row.rewardString)),
                              .remindsLastChance = row.needToRemindLastChance >= 1,
                              .isClaimed = GetTaskIDClaimed(row.taskID)});
    }
    return milestones;
}

void PackChallengeManager::ObserveProgress() {
    Changed().cardNumObservedProgress = Record().cardNumProgress;
}

int PackChallengeManager::TakeProgressToFly() {
    return std::exchange(Changed().needToFlyCardNum, 0);
}

int PackChallengeManager::HasRewardToClaim() const {
    // With no row cached, as after ClearCache, 0 rewards are reported whatever the record holds.
    return recentScheduleInfo ? Challenge::HasRewardToClaim() : 0;
}
