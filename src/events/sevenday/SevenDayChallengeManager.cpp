/*
 * Runs a seven-day round of tasks from opening to payout. Saved state sits in
 * SevenDayChallengeModel; here there is only a flag saying whether today's search for a due week
 * has been made. Counts enter through UpdateTask and come back from the model as the tasks they
 * finished, which then go to banners, events and reports. A claim first marks the reward as taken
 * in the model and pays it afterwards, so a repeated call finds nothing to pay. A week has to be
 * paid out before it is ended, because ending it drops the schedule that the reward lists are
 * built from.
 */
#include "events/sevenday/SevenDayChallengeManager.h"

#include <algorithm>
#include <cstdint>
#include <set>
#include <string>

#include "engine/base/Format.h"
#include "engine/data/Json.h"
#include "events/kit/ProgressReport.h"
#include "events/kit/draws/TableRows.h"
#include "events/masters/MergeMastersModel.h"
#include "framework/core/Log.h"
#include "framework/core/TimeUtil.h"
#include "framework/events/EventComponent.h"
#include "map/top/MapTopPopupBannerManager.h"
#include "player/PlayerDataComponent.h"
#include "player/WrongClock.h"
#include "player/items/Summed.h"
#include "rewards/RewardManager.h"
#include "tables/GameConfig.h"
#include "tables/tiers/DTPlayerActivityTier.h"

namespace {
using enum SevenDayChallengeInfoEventType;
using Bar = SevenDayProgressRewardInfo;

constexpr int CoinTask = static_cast<int>(TaskPassTaskType::GetGold_6);
// Used when a week is paid out after its end: 5 wheel tokens become 5 * 0.4 = 2 cards, 3 become
// 1.2, cut to 1, and 2 become 0.8, cut to 0, which adds no item.
constexpr float SpeedCardsPerWheelToken = 0.4f;

SevenDayChallengeModel& Model() {
    return SevenDayChallengeModel::Instance();
}

const DTSevenDayChallenge& Table() {
    return TableOrEmpty<DTSevenDayChallenge>();
}

std::int64_t Now() {
    return TimeUtil::GetRecentTimeStampInSeconds();
}

// A moment of a later day was noted by a clock that has been set back since.
bool IsToday(std::int64_t moment) {
    // Both ends are tested, since the upper one alone would accept a moment from tomorrow as well.
    // A moment of 0, as in a fresh week, is far in the past and never today.
    return TimeUtil::GetLastServerMidnight(moment) <= Now() &&
           TimeUtil::GetNextServerMidnight(moment) > Now();
}

bool IsUnlocked() {
    return GameManager::PlayerData->GetAnimLevel() >=
           GameConfig::UnlockSevenDayChallengeActivityLevel;
}

// Asks whether the masters are available now. The mode the goals are scaled for is saved apart
// from this as isUsingAltMode, and SetAltMode brings the two together.
bool UseAltMode() {
    return MergeMastersModel::Instance().PlayerAvailable();
}

void Tell(SevenDayChallengeInfoEventType type) {
    GameManager::Event->Fire(SevenDayChallengeInfoChangeEventArgs{type});
}

void Report(const std::string& event, const Json::Object& more = {}) {
    ReportWithWave(event, "Singlewave", more);
}

// Takes the fields by value and adds the progress to that copy. A type without a task in this week
// is still listed, with 0.
Json::Object WithTypeProgress(Json::Object fields) {
    for (int type : {1, 2, 3, 6, 12, 13, 14, 15, 16, 17})
        fields.emplace_back(Format("Type{0}Progress", type), Model().HighestProgress(type));
    return fields;
}
}  // namespace

// ---- Weeks

const SevenDayChallengeSchedule* SevenDayChallengeManager::ScheduleData() const {
    // Both 0 and -1 mean that there is no week. Null can also come from an ID whose row has left
    // the table; TryFixStaleScheduleAfterUnifiedScheduleTable looks for that case.
    return Model().Data.scheduleID >= 1 ? Table().GetScheduleData(Model().Data.scheduleID)
                                        : nullptr;
}

bool SevenDayChallengeManager::HasStarReward() const {
    return ScheduleData() && ScheduleData()->starReward > 0;
}

bool SevenDayChallengeManager::UseLinkLotteryReward() const {
    return ScheduleData() && ScheduleData()->lotteryReward > 0;
}

bool SevenDayChallengeManager::ShowEntrance() {
    if (!todayHasCheckActivityOpen) {
        // The flag takes the result of the level check, so a player below the level is looked at
        // again on each call, while an unlocked one is looked at once until the flag is cleared.
        todayHasCheckActivityOpen = IsUnlocked();
        CheckActivityOpen();
    }
    return IsRunning() && !GetAllRewardClaimed();
}

void SevenDayChallengeManager::CheckActivityOpen() {
    // A week that is over but not yet ended still has its ID here and blocks the next one, so
    // EndActivity has to come first.
    if (!IsUnlocked() || Model().Data.scheduleID >= 1) return;
    const SevenDayChallengeSchedule* current = Table().GetNowSchedule();
    // A finished week does not open twice: with 12 as the highest finished ID, week 12 stays shut
    // and week 13 opens.
    if (current && Model().Data.highestFinishedScheduleID < current->ID) StartActivity(*current);
}

// The order matters: the model first replaces its data with tasks at their ordinary goals, then
// the alternative mode rescales the coin tasks, and the event goes out last, when listeners can
// read the final goals. A player without a tier gets info 1.
void SevenDayChallengeManager::StartActivity(const SevenDayChallengeSchedule& schedule) {
    const PlayerActivityTier* tier = TableOrEmpty<DTPlayerActivityTier>().GetTier();
    const int infoID = tier ? tier->sevenDayChallengeInfoID : 1;
    const auto tasks = Table().GetTasks(infoID);
    if (tasks.empty() || tasks.front()->infoID != infoID)
        Log::Error("DTSevenDayChallenge GetInfoDic Cannot find infoID {0}", infoID);
    Model().StartActivity(schedule, infoID, tasks);
    TryApplyAltMode();
    Report("Day7mission_Open");
    Tell(ActivityStart);
}

int SevenDayChallengeManager::CalculateRecentDay() const {
    const SevenDayChallengeSchedule* week = ScheduleData();
    if (!week) return 0;
    // Whole days since the start, plus one: a day and an hour after it gives 1 + 1 = 2. Ten days
    // give 11, held at 7, and a clock before the start gives 1. The clamp works on 64 bits, before
    // the cast to int.
    return static_cast<int>(std::clamp<std::int64_t>(
        (Now() - week->StartMomentTimeStamp()) / TimeUtil::SECONDS_PER_DAY + 1, 1, Days));
}

// In a week that offers no star the flag stays set without being shown, and StartActivity of the
// model carries it on to the next week.
bool SevenDayChallengeManager::HasLostStarToShow() const {
    return Model().Data.havelostStarNeedToAnim && HasStarReward();
}

bool SevenDayChallengeManager::TodayHasPopUp() const {
    return IsToday(Model().Data.lastPopUpTimeStamp) && !HasLostStarToShow();
}

void SevenDayChallengeManager::RecordPopUp() {
    Model().Data.lastPopUpTimeStamp = Now();
    Model().SaveToLocal();
}

// A full streak chest that is still shut keeps the entrance visible even when the tasks and the
// final box are done.
bool SevenDayChallengeManager::GetAllRewardClaimed() const {
    const auto isClaimed = [](const auto& entry) { return entry.second.taskHasBeenClaimed; };
    return Model().CheckProgressHasClaimed(Bar::Final) &&
           !CheckCanClaimWinninStreakCanClaimChest() &&
           std::ranges::all_of(Model().Data.taskProgressDic, isClaimed);
}

// ---- Tasks

void SevenDayChallengeManager::UpdateTask(TaskPassTaskType type, int count) {
    // A day on which somebody only plays on the board counts, too.
    if (type != TaskPassTaskType::Login_12) TryUpdateLoginTask();
    // Checked after the login update, which may just have opened a week. That update calls
    // UpdateTask again with Login_12, which skips the login step, so the calls do not go round in
    // a circle.
    if (!IsRunning()) return;
    // These are copies of the tasks that reached their goal with this very count. Tasks finished
    // earlier are not among them, so no task gets its banner or report twice.
    const std::vector<Task> finished = Model().UpdateProgress(static_cast<int>(type), count);
    if (finished.empty()) return;
    if (auto* banners = MapTopPopupBannerManager::Instance.Get()) {
        // Tasks of later days gather progress too and may finish early. They get no banner, which
        // would point to a day that is still locked, but they are reported below.
        for (const Task& task : finished)
            if (task.taskDay <= CalculateRecentDay())
                banners->AddTask({"SevenDayChallengeAchieveProp", {task.taskID}});
    }
    // Fired only when a task was finished; a count that merely moves progress along sends no
    // event.
    Tell(FinishedTaskNumChange);
    ReportFinished(finished);
}

void SevenDayChallengeManager::ReportFinished(const std::vector<Task>& tasks) const {
    std::set<int> days;
    for (const Task& task : tasks) {
        Report("Day7mission_TaskCompleted", {{"TaskID", task.taskID}, {"DayID", task.taskDay}});
        // A set, so that two tasks of one day finished by the same count report that day once.
        days.insert(task.taskDay);
    }
    for (int day : days) {
        // Reads the tasks back from the model, which already holds the new progress. A day gets
        // here only when one of its tasks has just finished, so it passes this test with its last
        // one.
        if (!std::ranges::all_of(TasksOfDay(day), &Task::IsFinished)) continue;
        Report("Day7mission_DayCompleted", WithTypeProgress({{"DayID", day}}));
        Report(Format("Day7mission_Day{0}Completed", day));
    }
}

void SevenDayChallengeManager::TryUpdateLoginTask() {
    // Called for its side effect: it opens a week that is due, so that today's visit counts for
    // it.
    ShowEntrance();
    if (!IsRunning() || IsToday(Model().Data.lastTimeLoginTimeStamp)) return;
    // A clock that was set wrong for a visit brings no day twice.
    if (Model().HighestProgress(static_cast<int>(TaskPassTaskType::Login_12)) >=
        CalculateRecentDay())
        return;
    Model().Data.lastTimeLoginTimeStamp = Now();
    Model().SaveToLocal();
    UpdateTask(TaskPassTaskType::Login_12, 1);
}

// This one can only switch the mode on and TryEndAltMode only off, and both ask for the present
// state first. A call at the wrong moment changes nothing.
void SevenDayChallengeManager::TryApplyAltMode() {
    if (UseAltMode()) SetAltMode(true);
}

void SevenDayChallengeManager::TryEndAltMode() {
    if (!UseAltMode()) SetAltMode(false);
}

void SevenDayChallengeManager::SetAltMode(bool on) {
    // Stores the new mode and leaves if it was already set, so goals are rescaled and saved only
    // on a real switch.
    if (std::exchange(Model().Data.isUsingAltMode, on) == on) return;
    for (auto& [id, task] : Model().Data.taskProgressDic) {
        const SevenDayChallengeInfo* row =
            task.taskType == CoinTask ? GetSevenDayChallengeInfo(id) : nullptr;
        const int condition = row ? row->GetCondition() : 0;
        // A missing row or a goal of 0 leaves the task alone. Passing 0 on would set both goal and
        // progress to 0, and 0 >= 0 counts as finished.
        if (condition > 0) task.ChangeToAltMode(condition);
    }
    Model().SaveToLocal();
}

const SevenDayChallengeInfo* SevenDayChallengeManager::GetSevenDayChallengeInfo(int taskID) const {
    for (const SevenDayChallengeInfo* row : Table().GetTasks(Model().Data.infoID))
        if (row->taskID == taskID) return row;
    return nullptr;
}

std::vector<SevenDayChallengeManager::Task> SevenDayChallengeManager::TasksOfDay(int day) const {
    std::vector<Task> tasks;
    // The day is taken from the table row, not from the saved record, and the tasks come in table
    // order. The result holds copies, which do not follow later progress.
    for (const SevenDayChallengeInfo* row : Table().GetTasks(Model().Data.infoID))
        if (const Task* task = Model().GetProgressData(row->taskID); task && row->taskDay == day)
            tasks.push_back(*task);
    return tasks;
}

const SevenDayChallengeManager::Task* SevenDayChallengeManager::GetProgressData(int taskID) const {
    const Task* task = Model().GetProgressData(taskID);
    if (!task) Log::Error("SevenDayChallenge GetProgressData failed taskID = {0}", taskID);
    return task;
}

int SevenDayChallengeManager::GetTargetDayCanClaimTaskNum(int day) const {
    return static_cast<int>(std::ranges::count_if(TasksOfDay(day), &Task::CanClaim));
}

int SevenDayChallengeManager::GetAllDayCanClaimTaskNum() const {
    int count = 0;
    // Counts only days that have opened, unlike HasUnclaimedReward, which looks at all seven.
    // Without a week the day is 0 and the loop does not run.
    for (int day = CalculateRecentDay(); day >= 1; --day) count += GetTargetDayCanClaimTaskNum(day);
    return count;
}

bool SevenDayChallengeManager::GetTargetDayIsAllClaimed(int day) const {
    // A day without tasks counts as all claimed, because all_of is true for an empty list.
    return std::ranges::all_of(TasksOfDay(day), &Task::taskHasBeenClaimed);
}

std::vector<MergeItemData> SevenDayChallengeManager::TaskRewards(int taskID) const {
    const SevenDayChallengeInfo* row = GetSevenDayChallengeInfo(taskID);
    return row ? row->QuestRewardList(UseLinkLotteryReward()) : std::vector<MergeItemData>();
}

bool SevenDayChallengeManager::ClaimTaskReward(int taskID) {
    // The row is looked up first, so that a task whose rewards cannot be found is not marked as
    // claimed. ClaimTask tests and marks in one step, and a second tap ends here.
    if (!GetSevenDayChallengeInfo(taskID) || !Model().ClaimTask(taskID)) return false;
    Tell(FinishedTaskNumChange);
    RewardManager::Instance().AddRewardsWithoutAnim(TaskRewards(taskID), "SevenDayChallengeReward");
    GameManager::PlayerData->SyncAllItemData();
    return true;
}

// ---- The bar and the streak

const SevenDayProgressRewardInfo* SevenDayChallengeManager::ProgressRewardInfo() const {
    return Table().GetProgressRewardInfo(Model().Data.infoID);
}

std::vector<MergeItemData> SevenDayChallengeManager::ProgressRewards(int index) const {
    if (!ProgressRewardInfo()) return {};
    std::vector<MergeItemData> rewards =
        ProgressRewardInfo()->Rewards(index, UseLinkLotteryReward());
    // The star is not part of the bar's own row but added as an item, so it is credited together
    // with the rest of the final box.
    if (index == Bar::Final && HasStarReward())
        rewards.emplace_back(1, MergeItemData::SEVENDAY_CHALLENGE_WINNINGSTREAK_TOKEN_ID, 1);
    return rewards;
}

bool SevenDayChallengeManager::CanClaimProgress(int index) const {
    const Bar* bar = ProgressRewardInfo();
    // Claims take no ribbons away, so thresholds are measured against the week's whole total: with
    // thresholds of 10 and 25, a total of 30 reaches both.
    return bar && Model().Data.totalTokenNum >= bar->Threshold(index) &&
           !Model().CheckProgressHasClaimed(index);
}

bool SevenDayChallengeManager::CheckHaveProgressRewardToClaim() const {
    for (int index = 0; index < Bar::Count; ++index)
        if (CanClaimProgress(index)) return true;
    return false;
}

std::vector<int> SevenDayChallengeManager::ClaimProgressReward_WithOutFinalReward() {
    std::vector<int> claimed;
    // Stops short of the final box, which has its own claim and report. One call may claim several
    // boxes when a big gain passes more than one threshold.
    for (int index = 0; index < Bar::Final; ++index) {
        if (!CanClaimProgress(index)) continue;
        Model().SetProgressHasClaimed(index);
        RewardManager::Instance().AddNeedGetReward(ProgressRewards(index),
                                                   "SevenDayChallenge_ProgressReward");
        claimed.push_back(index);
    }
    return claimed;
}

bool SevenDayChallengeManager::ClaimFinalProgressReward() {
    if (!CanClaimProgress(Bar::Final)) return false;
    Model().SetProgressHasClaimed(Bar::Final);
    RewardManager::Instance().AddNeedGetReward(ProgressRewards(Bar::Final),
                                               "SevenDayChallenge_FinalReward");
    Report("Day7mission_FinalStepReward", {{"ScheduleID", Model().Data.scheduleID}});
    return true;
}

bool SevenDayChallengeManager::CheckCanClaimWinninStreakCanClaimChest() const {
    // Opening the chest sets the stars back to 0 and the flag to true. The flag lasts for the rest
    // of the week; the next week's data starts without it.
    return Model().Data.winningStreakStarNum >= SevenDayChallengeModel::StarsForChest &&
           !Model().Data.claimedWinningStreakChest;
}

bool SevenDayChallengeManager::ClaimWinningStreakStarBox() {
    if (!CheckCanClaimWinninStreakCanClaimChest()) return false;
    RewardManager::Instance().AddNeedGetReward(OpenStreakChest("Day7mission_StarReward"),
                                               "SevenDayChallenge_WinningStreakReward");
    return true;
}

// Shared by the player's own claim and the payout after the end, which differ in the report name.
// It neither checks the stars nor pays: the caller has to test first and credit the returned
// items.
std::vector<MergeItemData> SevenDayChallengeManager::OpenStreakChest(const char* report) {
    Model().Data.claimedWinningStreakChest = true;
    Model().Data.winningStreakStarNum = 0;
    Model().SaveToLocal();
    Report(report, {{"ScheduleID", Model().Data.scheduleID}});
    return Table().GetWinningStreakMIDList();
}

// ---- The end of a week

bool SevenDayChallengeManager::CheckActivityEnd() const {
    const SevenDayChallengeSchedule* week = ScheduleData();
    // False without a week, so false alone does not mean that one is running; IsRunning also asks
    // for the schedule. A week opened by a wrong clock is over at once, whatever its end time
    // says.
    return week && (week->EndMomentTimeStamp() < Now() || WrongClock::HasOpened(week));
}

bool SevenDayChallengeManager::HasUnclaimedReward() const {
    // Looks at all seven days, since tasks of days that never opened can be finished too.
    for (int day = 1; day <= Days; ++day)
        if (GetTargetDayCanClaimTaskNum(day) > 0) return true;
    return CheckHaveProgressRewardToClaim() || CheckCanClaimWinninStreakCanClaimChest();
}

bool SevenDayChallengeManager::TryHandleActivityEndForProcess() {
    if (!IsUnlocked() || !CheckActivityEnd()) return false;
    // Ending the week here would lose what is still to be claimed. The caller pays it with
    // PayUnclaimedRewards, which ends the week itself.
    if (HasUnclaimedReward()) return true;
    EndActivity();
    return false;
}

void SevenDayChallengeManager::TryCheckActivityOpenAfterScheduleEnd() {
    // The result may be ignored: if rewards are still waiting, the old ID stays, and
    // CheckActivityOpen then opens nothing.
    TryHandleActivityEndForProcess();
    CheckActivityOpen();
}

// Pays in the order in which rewards lead to each other: tasks give ribbons, ribbons reach boxes,
// the final box gives a star, and the star may fill the chest. With two stars saved, one unclaimed
// task can thus open everything up to the chest. Another order would miss rewards that only become
// due on the way.
std::vector<MergeItemData> SevenDayChallengeManager::PayUnclaimedRewards() {
    RewardManager& rewards = RewardManager::Instance();
    std::vector<MergeItemData> left;
    // Ribbons and the star count at once, since they may reach the next reward.
    const auto add = [&](const std::vector<MergeItemData>& items) {
        for (const MergeItemData& item : items) {
            // Ribbons and stars go straight to their counters and do not appear in the returned
            // list. Wheel tokens are exchanged for speed cards, and other items are kept as they
            // are.
            if (item.IsSevenDayTaskToken() || item.IsSevenDayWinningStreakToken())
                rewards.AddRewardWithoutAnim(item, "UnClaimed", true);
            else if (!item.IsLotteryWheelV2Token())
                left.push_back(item);
            else if (const int cards = static_cast<int>(static_cast<float>(item.itemNum) *
                                                        SpeedCardsPerWheelToken);
                     cards > 0)
                left.push_back(MergeItemData::AccelerateItemData(cards));
        }
    };
    for (const SevenDayChallengeInfo* row : Table().GetTasks(Model().Data.infoID))
        if (Model().ClaimTask(row->taskID)) add(TaskRewards(row->taskID));
    for (int index = 0; index < Bar::Count; ++index) {
        if (!CanClaimProgress(index)) continue;
        Model().SetProgressHasClaimed(index);
        add(ProgressRewards(index));
    }
    if (CheckCanClaimWinninStreakCanClaimChest()) add(OpenStreakChest("Day7mission_StarReward_AA"));
    rewards.AddRewardsWithoutAnim(left, "SevenDayChallenge_UnclaimedRewards");
    GameManager::PlayerData->SyncAllItemData();
    // Comes last, because the lottery and star rewards above are chosen through the schedule,
    // which cannot be found once the ID is -1.
    EndActivity();
    return Summed(left);
}

void SevenDayChallengeManager::TryFixStaleScheduleAfterUnifiedScheduleTable() {
    // Without its row such a week never counts as over, yet its ID would keep every new week from
    // opening. As the schedule is gone, the payout uses the rewards without lottery and adds no
    // star.
    if (Model().Data.scheduleID >= 1 && !ScheduleData()) PayUnclaimedRewards();
}

void SevenDayChallengeManager::EndActivity() {
    // The model changes the ID and perhaps the streak but keeps ribbons and task progress, so the
    // report below still reads the final figures. Clearing the flag lets the next ShowEntrance
    // look for a new week on the same day.
    Model().EndActivity();
    todayHasCheckActivityOpen = false;
    Report("Day7mission_Finish", WithTypeProgress({{"FinalScore", Model().Data.totalTokenNum}}));
}
