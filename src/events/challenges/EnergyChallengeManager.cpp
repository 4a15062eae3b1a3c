/*
 * Runs the energy challenge: it picks a schedule row, fills the track with earned coins, and rests
 * for some days after a challenge closes. ShowEntrance drives it, since it closes outdated
 * records, then finds or starts a challenge through PrepareRecentActivityInfo. The row found is
 * kept in recentScheduleInfo, while dates, progress and mode live in the saved record. Gains
 * arrive through UpdateTask and are read back as milestones. In alt mode the same progress fields
 * hold points instead of coins, so switching the mode converts them.
 */
#include "events/challenges/EnergyChallengeManager.h"

#include "ads/AdsModel.h"
#include "engine/base/Numbers.h"
#include "events/kit/contest/Contests.h"
#include "events/masters/MergeMastersModel.h"
#include "framework/core/Log.h"
#include "framework/core/Pauses.h"
#include "framework/core/TimeUtil.h"
#include "player/saves/RepairBounds.h"
#include "tables/GameConfig.h"

using Contests::Now;

namespace {
// Rows from this id on take their dates from the saved record, lower ones from the table.
constexpr int FirstPersonalID = 100;
constexpr int LastRetiredID = 90;  // challenges of rows up to this one are ended at sight
// Must be no shorter than the longest entry in Rests, now 10 days, or IsResting would dismiss a
// genuine rest.
constexpr std::int64_t Day = TimeUtil::SECONDS_PER_DAY, LongestRest = 10 * Day;

const DTEnergyChallenge& Table() {
    return TableOrEmpty<DTEnergyChallenge>();
}

// The last row that runs now, or else the last of all.
const ECScheduleData* GetNowScheduleData() {
    const auto& rows = Table().ecScheduleData;
    const ECScheduleData* running = DayWindow::Last(rows, Now(), Edges::Both);
    // Null only when the table is empty.
    return running || rows.empty() ? running : &rows.back();
}
}  // namespace

void EnergyChallengeModel::Repair(EnergyChallengeModelData& data) const {
    ClampAtZero({&data.coinProgress, &data.observedCoinProgress, &data.needToFlyCoinNum,
                 &data.coinGotAfterEndTime});
    BoundMoments({&data.lastMainBoardPopupTimeStamp, &data.dynamicScheduleEndTimeStamp,
                  &data.nextDynamicScheduleCoolDownTimeStamp},
                 1);
}

// A longest streak of 5 makes ChooseTier return at most 6, the last of the seven tiers in a
// schedule row. Raise one only together with the other.
EnergyChallengeManager::EnergyChallengeManager()
    : Challenge({.name = "EnergyChallenge",
                 .unlockLevel = GameConfig::UnlockEnergyChallengeLevel,
                 .longestStreak = 5,
                 .statusEvent = CommonEventType::EnergyChallengeStatusChange,
                 .claimMask = GlobalMaskReason::EnergyChallengeAnim}) {}

const EnergyChallengeModelData& EnergyChallengeManager::Record() const {
    return EnergyChallengeModel::Instance().Data;
}

EnergyChallengeModelData& EnergyChallengeManager::Changed() {
    // The caller writes through the reference after this call, so ask for Changed() only when a
    // change follows.
    EnergyChallengeModel::Instance().SaveToLocal();
    return EnergyChallengeModel::Instance().Data;
}

// ---- Its time

bool EnergyChallengeManager::ShowEntrance() {
    if (!IsUnlocked()) return false;
    // Closed even when the offer was taken. This has to happen before the preparation below, which
    // would otherwise take up the retired row again.
    if (Record().scheduleID >= 1 && Record().scheduleID <= LastRetiredID) CloseRecord();
    EndIfFromAhead();
    PrepareRecentActivityInfo();
    // The row stays cached after its time is up, so the dates decide. Both ends count as running.
    return recentScheduleInfo && Record().dynamicScheduleStartTimeStamp <= Now() &&
           Now() <= Record().dynamicScheduleEndTimeStamp;
}

// A rest that ends later than any can was noted by a clock that was ahead.
bool EnergyChallengeManager::IsResting() const {
    // With 3 days left it rests; with 12 days left, or a moment already past, it does not.
    const std::int64_t left = Record().nextDynamicScheduleCoolDownTimeStamp - Now();
    return 0 <= left && left <= LongestRest;
}

void EnergyChallengeManager::PrepareRecentActivityInfo() {
    if (recentScheduleInfo) return;
    const bool isOnRecord = Record().scheduleID >= 1;
    // The rest only holds back a new challenge; one on record is always taken up again.
    if (!isOnRecord && IsResting()) return;
    // A recorded id that is gone from the table gives null, and no other challenge starts in its
    // place while the record stands.
    recentScheduleInfo = isOnRecord
                             ? GetScheduleDataFromID(Table().ecScheduleData, Record().scheduleID)
                             : GetNowScheduleData();
    if (!recentScheduleInfo) return;

    if (!isOnRecord) StartActivity(*recentScheduleInfo);
    // Replaces the personal days that StartActivity has just written. It also runs when a recorded
    // challenge is taken up again, so changed days in the table reach it.
    if (recentScheduleInfo->scheduleID < FirstPersonalID) {
        Changed().dynamicScheduleStartTimeStamp = recentScheduleInfo->StartMomentTimeStamp();
        Changed().dynamicScheduleEndTimeStamp = recentScheduleInfo->EndMomentTimeStamp();
    }
    // A running challenge can leave alt mode here but not enter it, as only StartActivity applies
    // it.
    TryEndAltMode();
}

// A personal challenge runs today and on the three days that follow.
void EnergyChallengeManager::StartActivity(const ECScheduleData& schedule) {
    const ChallengeTier tier = schedule.Tiers()[ChooseTier()];
    BeginRecord(schedule.scheduleID, tier.packID, tier.taskGroupID);
    EnergyChallengeModelData& data = Changed();
    data.dynamicScheduleStartTimeStamp = TimeUtil::GetLastServerMidnight(Now());
    // Begun on a Monday at noon, it starts at Monday's midnight and ends at the midnight after
    // Thursday.
    data.dynamicScheduleEndTimeStamp = TimeUtil::GetNextServerMidnight(Now() + 3 * Day);
    // Coins earned after the last challenge ended open the new one. They count as already
    // observed, so the goals they reach do not set off the board popup.
    data.coinProgress = data.observedCoinProgress = std::exchange(data.coinGotAfterEndTime, 0);
    data.needToFlyCoinNum = 0;
    data.useAltMode = false;
    // Comes after the progress is set, so that carried coins are converted too.
    TryApplyAltMode();
}

std::int64_t EnergyChallengeManager::EndTime() const {
    if (Record().scheduleID >= FirstPersonalID) return Record().dynamicScheduleEndTimeStamp;
    const auto* row = GetScheduleDataFromID(Table().ecScheduleData, Record().scheduleID);
    // With 0 for a missing row, CheckActivityEnd holds and the stranded record can still be
    // settled.
    return row ? row->EndMomentTimeStamp() : 0;
}

bool EnergyChallengeManager::CheckActivityEnd() const {
    return Record().scheduleID >= 1 && EndTime() < Now();
}

void EnergyChallengeManager::EndActivity() {
    recentScheduleInfo = nullptr;
    CloseRecord();
    TellStatus();
}

void EnergyChallengeManager::CloseRecord() {
    // Must come before the dates are cleared below, as the days it keeps are read from the record.
    EndRecord();
    const int code = AdsModel::Instance().PlayerIAPGroupCode();
    const int days = CalculateCDDaysAccordingToIAPGroupCode(code);
    Log::Warning("End Activity IAPGroupCode: {0} CDDays: {1}", code, days);
    EnergyChallengeModelData& data = Changed();
    data.everFinishedScheduleIDList.clear();
    data.useAltMode = false;
    data.coinProgress = data.observedCoinProgress = data.needToFlyCoinNum = 0;
    // The rest counts from the planned end, not from now: with 5 days of rest, a challenge settled
    // 3 days late leaves 2. It has to be worked out before the next line clears that end.
    data.nextDynamicScheduleCoolDownTimeStamp = data.dynamicScheduleEndTimeStamp + days * Day;
    data.dynamicScheduleStartTimeStamp = data.dynamicScheduleEndTimeStamp = 0;
}

int EnergyChallengeManager::CalculateCDDaysAccordingToIAPGroupCode(int code) {
    constexpr struct {
        int first, last, days;
    } Rests[] = {{1111, 1112, 5}, {1123, 1123, 5}, {1211, 1213, 6}, {2221, 2226, 6},
                 {2211, 2216, 7}, {3221, 3226, 7}, {1221, 1223, 8}, {3211, 3216, 8},
                 {2111, 2116, 9}, {3111, 3116, 10}};
    // Both bounds are included and the ranges do not overlap, so their order is free: 2213 gives 7
    // days, and a code outside them, such as 1130, gives 4.
    for (const auto& rest : Rests)
        if (rest.first <= code && code <= rest.last) return rest.days;
    return 4;
}

// ---- Its milestones

void EnergyChallengeManager::UpdateTask(TaskPassTaskType type, int count, bool useAltMode) {
    // While the record is in alt mode, gains reported in plain coins are left out, as they would
    // mix two units.
    if (type != TaskPassTaskType::GetGold_6 || (Record().useAltMode && !useAltMode)) return;
    EnergyChallengeModelData& data = Changed();
    if (recentScheduleInfo && data.dynamicScheduleEndTimeStamp < Now()) {
        // After the end, gains are set aside for the next challenge if the last noted rest is
        // over; otherwise the store is emptied.
        const bool isKept = data.nextDynamicScheduleCoolDownTimeStamp < Now();
        data.coinGotAfterEndTime = isKept ? AddSaturated(data.coinGotAfterEndTime, count) : 0;
        return;
    }
    data.coinProgress = AddSaturated(data.coinProgress, count);
    data.needToFlyCoinNum = AddSaturated(data.needToFlyCoinNum, count);
    TellStatus();
}

std::vector<Milestone> EnergyChallengeManager::Milestones() const {
    const EnergyChallengeModelData& data = Record();
    std::vector<Milestone> milestones;
    for (const ECTaskGroupData& row : Table().ecTaskGroupData) {
        if (row.taskGroupID != data.taskGroupID) continue;
        // The milestones share one running total, and only the goal depends on the mode. That
        // works because SetAltMode converts the total at the switch.
        milestones.push_back({.taskID = row.taskID,
                              .goal = data.useAltMode ? row.scoreToCollect : row.coinToCollect,
                              .progress = data.coinProgress,
                              .observed = data.observedCoinProgress,
                              .reward = MergeItemData(row.rewardString),
                              .remindsLastChance = row.needToRemindLastChance >= 1,
                              .isClaimed = GetTaskIDClaimed(row.taskID)});
    }
    return milestones;
}

void EnergyChallengeManager::ObserveProgress() {
    Changed().observedCoinProgress = Record().coinProgress;
}

int EnergyChallengeManager::TakeProgressToFly() {
    // Reading empties the counter, so a second call returns 0 until more is gained.
    return std::exchange(Changed().needToFlyCoinNum, 0);
}

int EnergyChallengeManager::HasRewardToClaim() const {
    // Without a cached row nothing is offered, even if the record still has claimable milestones.
    return recentScheduleInfo ? Challenge::HasRewardToClaim() : 0;
}

std::vector<MergeItemData> EnergyChallengeManager::GetRewardNotClaimed() const {
    int energy = 0;
    // Adds up the amounts whatever the item, so the rewards of this track must all be energy: 25,
    // 50 and 25 become one item of 100.
    for (const MergeItemData& item : Challenge::GetRewardNotClaimed())
        energy = AddSaturated(energy, item.itemNum);
    if (energy < 1) return {};
    return {MergeItemData::EnergyItemData(energy)};
}

// ---- Among the merge masters

bool EnergyChallengeManager::ShouldUseAltMode() {
    return MergeMastersModel::Instance().PlayerAvailable();
}

void EnergyChallengeManager::TryApplyAltMode() {
    if (ShouldUseAltMode()) SetAltMode(true);
}

void EnergyChallengeManager::TryEndAltMode() {
    if (!ShouldUseAltMode()) SetAltMode(false);
}

void EnergyChallengeManager::SetAltMode(bool on) {
    constexpr std::int64_t Points = 5, Coins = 9;
    // Keeps a repeated call from converting the amounts twice.
    if (Record().useAltMode == on) return;
    EnergyChallengeModelData& data = Changed();
    data.useAltMode = on;
    data.needToFlyCoinNum = 0;
    for (int* amount : {&data.observedCoinProgress, &data.coinProgress, &data.coinGotAfterEndTime})
        *amount = Saturated(on ? *amount * Points / Coins : *amount * Coins / Points);
}

// ---- Its popups

bool EnergyChallengeManager::HaveRecentlyPopuped() const {
    return SecondsSince(Record().lastMainBoardPopupTimeStamp) < TimeUtil::SECONDS_PER_HOUR;
}

bool EnergyChallengeManager::NeedPopUpInMainMenu() {
    // ShowEntrance goes first because a challenge that it starts clears openMenuEverPoped.
    return ShowEntrance() && !HaveRecentlyPopuped() && !AllRewardHasBeenClaimed() &&
           !Record().openMenuEverPoped;
}

bool EnergyChallengeManager::NeedPopUpOnMainBoard() {
    // Needs a goal reached since progress was last observed: with a goal of 100, 80 observed and
    // 120 now, it pops up.
    return ShowEntrance() && !HaveRecentlyPopuped() && !Record().isBought &&
           std::ranges::any_of(Milestones(), &Milestone::IsNewlyReached);
}

void EnergyChallengeManager::RecordPopupTimeStamp() {
    Changed().lastMainBoardPopupTimeStamp = Now();
}
