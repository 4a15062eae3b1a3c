/*
 * Keeps the progress of one week and the streak that runs across weeks. StartActivity builds a new
 * record and takes over only the few fields that outlive a week; progress, claims and stars then
 * change that record until EndActivity marks it with the ID -1. A week that ends in the ordinary
 * way is also kept as a copy, from which the streak can be restored after a week that a wrong
 * clock had opened.
 */
#include "events/sevenday/SevenDayChallengeModel.h"

#include <algorithm>

#include "events/kit/ProgressReport.h"
#include "events/kit/draws/TableRows.h"
#include "player/WrongClock.h"
#include "player/saves/EndedSeason.h"
#include "player/saves/RepairBounds.h"

// With 50 of 200 done and a new goal of 30, progress becomes 30 * 50 / 200 = 7, rounded down. A
// full task lands exactly on the new goal and an unfinished one stays below it. The old goal is
// needed for the division, so it is replaced last, and the product is 64 bits wide so that big
// goals do not overflow.
void SevenDayChallengeTaskProgressData::ChangeToAltMode(int newCondition) {
    taskProgress =
        condition > 0 ? static_cast<int>(std::int64_t{newCondition} * taskProgress / condition) : 0;
    condition = newCondition;
}

void SevenDayChallengeModel::Repair(SevenDayChallengeModelData& data) const {
    for (auto& [id, task] : data.taskProgressDic) {
        task.taskID = id;
        // The goal is raised to 0 first, because std::clamp is undefined when its upper bound lies
        // below the lower one.
        task.condition = std::max(task.condition, 0);
        task.taskProgress = std::clamp(task.taskProgress, 0, task.condition);
    }
    // The schedule ID is left out on purpose: -1 is a valid value there and marks an ended week.
    ClampAtZero({&data.highestFinishedScheduleID, &data.totalTokenNum});
    BoundCounts({&data.winningStreakStarNum});
    BoundMoments({&data.lastTimeLoginTimeStamp, &data.lastPopUpTimeStamp});
}

void SevenDayChallengeModel::StartActivity(const SevenDayChallengeSchedule& schedule, int infoID,
                                           const std::vector<const SevenDayChallengeInfo*>& tasks) {
    // Works on the old record, so it must run before the stars are copied below. A week that
    // brought a star costs nothing.
    if (!Data.gotStarThisSchedule) LoseStars(schedule.ID);
    // Whatever is not copied starts afresh: ribbons, claimed boxes, the chest, and the times of
    // the last visit and opening. The first visit therefore counts in the new week even if the old
    // one had one today.
    SevenDayChallengeModelData week;
    week.scheduleID = schedule.ID;
    // Saved with the week, so that a change of tier in the middle of it does not swap the tasks.
    week.infoID = infoID;
    week.useLinkLotteryReward = schedule.lotteryReward > 0;
    week.highestFinishedScheduleID = Data.highestFinishedScheduleID;
    week.winningStreakStarNum = Data.winningStreakStarNum;
    week.havelostStarNeedToAnim = Data.havelostStarNeedToAnim;
    // If the table lists a task ID twice, the first row wins.
    for (const SevenDayChallengeInfo* row : tasks)
        if (!week.taskProgressDic.contains(row->taskID))
            week.taskProgressDic[row->taskID] = {row->taskID, row->taskDay, row->TaskType(),
                                                 row->Condition()};
    Data = std::move(week);
    SaveToLocal();
}

// One star for each week since the last one that was played.
void SevenDayChallengeModel::LoseStars(int newScheduleID) {
    // With 10 as the highest finished ID and 2 stars, week 11 costs 1 star and week 12 costs 2.
    // The loss never exceeds the stars there are, and an ID below the last one gives 0.
    const int lost = std::max(
        0, std::min(newScheduleID - Data.highestFinishedScheduleID, Data.winningStreakStarNum));
    Data.winningStreakStarNum -= lost;
    if (lost > 0) Data.havelostStarNeedToAnim = true;
    ReportWithWave("Day7mission_StarLost", "Singlewave",
                   {{"ScheduleID", newScheduleID}, {"StarLostNum", lost}});
}

void SevenDayChallengeModel::EndActivity() {
    const auto* week = TableOrEmpty<DTSevenDayChallenge>().GetScheduleData(Data.scheduleID);
    // The highest finished ID is not raised in this case, so the same week can open again on its
    // proper date.
    if (WrongClock::HasOpened(week)) {  // it comes again
        RestoreStreak();
    } else if (week) {
        // The copy is taken before the ID becomes -1, because RestoreStreak compares the ID in it
        // with the highest finished one.
        EndedSeason::Keep(*this, SeasonDays::Of(week));
        Data.highestFinishedScheduleID = std::max(Data.highestFinishedScheduleID, Data.scheduleID);
    }
    Change(Data.scheduleID, -1);
}

void SevenDayChallengeModel::RestoreStreak() {
    const auto last = EndedSeason::Read<SevenDayChallengeModelData>(
        EndedSeasonModel::Instance().GetLatest(TypeName()));
    // Only the copy of the very week recorded as the highest finished one is used. Restoring
    // gotStarThisSchedule matters as much as the stars: without it the next start would take a
    // star from a player who had earned one.
    if (Data.gotStarThisSchedule || !last || last->scheduleID != Data.highestFinishedScheduleID)
        return;
    Data.gotStarThisSchedule = last->gotStarThisSchedule;
    Data.winningStreakStarNum = last->winningStreakStarNum;
    Data.havelostStarNeedToAnim = last->havelostStarNeedToAnim;
}

void SevenDayChallengeModel::ResumeActivity() {
    const auto daysOf = [](const SevenDayChallengeModelData& week) {
        return SeasonDays::Of(TableOrEmpty<DTSevenDayChallenge>().GetScheduleData(week.scheduleID));
    };
    EndedSeason::TakeOver<SevenDayChallengeModelData>("EndedSeason.SevenDayChallenge", TypeName(),
                                                      daysOf);
    EndedSeason::GiveBack(*this, daysOf(Data));
}

std::vector<SevenDayChallengeModel::Task> SevenDayChallengeModel::UpdateProgress(int taskType,
                                                                                 int count) {
    std::vector<Task> finished;
    for (auto& [id, task] : Data.taskProgressDic) {
        if (task.taskType != taskType || task.IsFinished()) continue;
        // Adds at most what is missing, so progress stops at the goal and the sum cannot overflow:
        // at 8 of 10, a count of 5 adds 2.
        Change(task.taskProgress,
               task.taskProgress + std::min(count, task.condition - task.taskProgress));
        if (task.IsFinished()) finished.push_back(task);
    }
    return finished;
}

const SevenDayChallengeModel::Task* SevenDayChallengeModel::GetProgressData(int taskID) const {
    return Data.taskProgressDic.Find(taskID);
}

// Tests and marks together, so a caller may pay whenever this returns true. An unknown, unfinished
// or already claimed task gives false.
bool SevenDayChallengeModel::ClaimTask(int taskID) {
    const Task* task = GetProgressData(taskID);
    if (!task || !task->CanClaim()) return false;
    Change(Data.taskProgressDic[taskID].taskHasBeenClaimed, true);
    return true;
}

void SevenDayChallengeModel::AddStar() {
    // This flag spares the player from LoseStars when the next week starts.
    Data.gotStarThisSchedule = true;
    Change(Data.winningStreakStarNum, Data.winningStreakStarNum + 1);
}

// The highest and not the sum, as tasks of one type count the same actions: after 5 visits, goals
// of 3 and 7 stand at 3 and 5, and the answer is 5.
int SevenDayChallengeModel::HighestProgress(int taskType) const {
    int highest = 0;
    for (auto& [id, task] : Data.taskProgressDic)
        if (task.taskType == taskType) highest = std::max(highest, task.taskProgress);
    return highest;
}
