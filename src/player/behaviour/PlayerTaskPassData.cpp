/*
 * Opens the seasonal pass, draws its daily quests and mends passes that were interrupted or begun
 * twice. Both CheckShouldOpen and Resume first settle which period and end apply, then forget the
 * old quests and go through DailyRefresh to DrawQuests. A refreshTimeStamp of 0 is the shared sign
 * that a draw could not be made, and CheckDataNeedRefresh tries it again later. Passes that give
 * way to another are kept in EndedSeasonModel, from where Resume can fetch them back.
 */
#include "player/behaviour/PlayerTaskPassData.h"

#include "engine/base/Numbers.h"
#include "framework/core/TimeUtil.h"
#include "framework/events/EventComponent.h"
#include "player/behaviour/taskpass/DTTaskPassQuestsPoolV2.h"
#include "player/behaviour/taskpass/TaskPassEventArgs.h"
#include "player/fronts/BoardRecords.h"
#include "player/fronts/TaskPassFront.h"
#include "player/fronts/TutorialFront.h"
#include "player/saves/EndedSeason.h"
#include "player/saves/RepairBounds.h"
#include "tables/DataTableComponent.h"

namespace {
constexpr int FirstWaveWithPass = 3;
constexpr int FirstWaveWithQuests = 2;
constexpr std::int64_t LengthOfFirstPass = 30 * TimeUtil::SECONDS_PER_DAY;
constexpr int PassGuide = static_cast<int>(MergeGuideType::MergeGuide_33_5);
constexpr const char* EndedPass = "TaskPass";

std::int64_t Now() {
    return TimeUtil::GetRecentTimeStampInSeconds();
}

// An older version may have begun the same pass anew: what was bought before counts in this one.
bool TakeOverEndedPass(PlayerTaskPassData& pass) {
    const auto ended = EndedSeason::TakeOver<PlayerTaskPassData>(
        "EndedSeason.TaskPass", EndedPass,
        [](const PlayerTaskPassData& each) { return each.DaysOnRecord(); });
    // The same first day means the same pass. Only the purchases are joined, and by "or", so
    // neither record can take away what the other one has; level and points stay those of the
    // current pass.
    if (!ended || ended->DaysOnRecord().begin != pass.DaysOnRecord().begin) return false;
    pass.hasPurchaseBP |= ended->hasPurchaseBP;
    pass.hasPurchaseSuperBP |= ended->hasPurchaseSuperBP;
    return true;
}
}  // namespace

const TaskPassPeriodData* PlayerTaskPassData::GetCurrentPeriod() const {
    const auto* periods = TableOf<DTTaskPassPeriod>();
    if (!periods) return nullptr;
    // A new version may lack the row that an open pass began with.
    const auto* own = isOpen ? periods->GetTaskPassPeriodData(taskPassPeriodID) : nullptr;
    // Without a row of its own an open pass borrows the one that runs now. With neither, the
    // result is null, and DailyRefresh puts the draw off.
    return own ? own : periods->GetNowTaskPassPeriod();
}

void PlayerTaskPassData::IsRefreshDataByNewDay() {
    DailyRefresh();
    isTaskPassEveryDayTaskShown = false;
}

void PlayerTaskPassData::Repair() {
    constexpr int MostLevels = 1000, MostPoints = 100'000, MostProgress = 1'000'000;
    const auto bound = [](auto& number, auto most) {
        if (number < 0 || number > most) number = 0;
    };
    // The level goes first because it is the limit for the two below. A value out of range becomes
    // 0, not the limit: with level 5, a shown level of 7 turns into 0.
    bound(taskPassLevel, MostLevels);
    bound(taskPassAnimLevel, taskPassLevel);
    bound(taskPassPopPurchaseLevel, taskPassLevel);
    bound(newTaskPassPoint, MostPoints);
    bound(taskPassPoint, MostPoints);
    for (auto& [id, progress] : taskIDProgressDic) bound(progress, MostProgress);
    endTimeStampInSecond = BoundedMoment(endTimeStampInSecond);
}

// An open pass that is past its end gets no new quests, and its last ones stay untouched. Without
// a period the stamp becomes 0, so that the draw is made up for later.
void PlayerTaskPassData::DailyRefresh() {
    if (!GetCurrentPeriod()) {
        refreshTimeStamp = 0;
    } else if (!isOpen || endTimeStampInSecond >= Now()) {
        DrawQuests();
    }
}

void PlayerTaskPassData::DrawQuests() {
    // Must come before the lists are cleared: what is still owed for the old quests can't be told
    // afterwards.
    TaskPassFront::Get().SettleUnclaimedDailyTaskPassScoreV2OnDailyRefresh();
    const auto* pool = TableOf<DTTaskPassQuestsPoolV2>();
    if (!pool) {
        // The old quests stay in place, already settled, until a pool is there to draw from.
        refreshTimeStamp = 0;
        return;
    }
    recentTaskIDList.clear();
    taskIDProgressDic.clear();
    taskIDTypeDic.clear();
    claimedTaskIDList.clear();
    for (auto& quest : pool->taskPassQuestsPoolV2) {
        // The size before the push is the place in the pool: the third row gets id 2. Saved ids
        // therefore depend on the order of the table's rows.
        const int id = static_cast<int>(recentTaskIDList.size());
        recentTaskIDList.push_back(id);
        taskIDProgressDic[id] = 0;
        taskIDTypeDic[id] = static_cast<int>(quest.finishType);
    }
    todayFinishedTaskNum = 0;
    todayClaimedTaskChest = false;
    taskBonusPointV2 = 0;
    todayClaimedBonusPointChestV2 = false;
    recentRecurringTaskID = 0;
    recurringTaskProgress = 0;
    finishedRecurringTaskIDList.clear();
    refreshTimeStamp = Now();
    TaskPassFront::Get().RefreshBonusPointChestRewardCache();
    if (GameManager::Event)
        GameManager::Event->Fire(TaskPassEventArgs{TaskPassEventType::TaskPassTaskProgressChange});
}

bool PlayerTaskPassData::CheckShouldOpen() {
    if (isOpen || BoardRecords::Get().GetOrderSingleWaveRewardIndex() < FirstWaveWithPass)
        return false;
    const std::int64_t now = Now();
    const auto* periods = TableOf<DTTaskPassPeriod>();
    const auto* period = periods ? periods->GetNowTaskPassPeriod() : nullptr;
    // The old pass must be put away before its period and days are overwritten below. This also
    // happens when no new period is found and the method returns false.
    if (recentTaskPassIndex > 0)
        EndedSeasonModel::Instance().Keep(EndedPass, DaysOnRecord(), EndedSeason::Write(*this));
    if (period) {
        taskPassPeriodID = period->periodID;
        // With 10 hours left, for example, the pass ends 34 hours from now.
        endTimeStampInSecond = period->EndMomentTimeStamp();
        // One that opens on the last day runs a day longer.
        if (endTimeStampInSecond - now < TimeUtil::SECONDS_PER_DAY)
            endTimeStampInSecond += TimeUtil::SECONDS_PER_DAY;
    } else if (recentTaskPassIndex == 0) {
        taskPassPeriodID = 0;
        endTimeStampInSecond = now + LengthOfFirstPass;
    } else {
        return false;
    }
    // From now on the player has had a pass, so the one without a period is not given again.
    recentTaskPassIndex = 1;
    startTimeStampInSecond = now;
    // Comes after the new end is set: DailyRefresh would otherwise compare the last pass's end
    // with now and draw nothing.
    OpenTaskPass();
    TaskPassFront::Get().UpdateTaskPassChangeSkin();
    return true;
}

SeasonDays PlayerTaskPassData::DaysOnRecord() const {
    const auto* periods = TableOf<DTTaskPassPeriod>();
    const auto* own = periods ? periods->GetTaskPassPeriodData(taskPassPeriodID) : nullptr;
    // A pass without a row in the table counts from the moment it was opened.
    return {own ? own->StartMomentTimeStamp() : startTimeStampInSecond, endTimeStampInSecond};
}

bool PlayerTaskPassData::Resume() {
    const bool hasChanged = TakeOverEndedPass(*this);
    // If the pass on record covers today, it only has to be opened again. Otherwise today's pass
    // is looked for among those put away, and the two change places.
    if (DaysOnRecord().HoldNow()) {
        if (isOpen) return hasChanged;
    } else {
        EndedSeasonModel& seasons = EndedSeasonModel::Instance();
        const auto todays = EndedSeason::Read<PlayerTaskPassData>(seasons.TakeTodays(EndedPass));
        if (!todays) return hasChanged;
        // Written before the assignment below, which replaces this whole record.
        seasons.Keep(EndedPass, DaysOnRecord(), EndedSeason::Write(*this));
        *this = *todays;
        // The record came from the store and has not been bounded yet.
        Repair();
    }
    // Unlike OpenTaskPass, this leaves level, points, claims and purchases alone; only the quests
    // start over.
    isOpen = true;
    ForgetQuests();  // all that it owed was paid as it ended
    DailyRefresh();
    TaskPassFront::Get().UpdateTaskPassChangeSkin();
    return true;
}

void PlayerTaskPassData::OpenTaskPass() {
    // Set before the draw, so that GetCurrentPeriod looks up the pass's own period first.
    isOpen = true;
    taskPassRewardGroupID = -1;
    taskPassPopPurchaseLevel = 0;
    taskPassAnimLevel = 0;
    taskPassLevel = 0;
    newTaskPassPoint = 0;
    hasPurchaseBP = false;
    hasPurchaseSuperBP = false;
    claimedTPLevelRewardList.clear();
    claimedTPPremiumRewardList.clear();
    ForgetQuests();
    DailyRefresh();
    isTaskPassOpenMenuShown = false;
    isTaskPassEveryDayTaskShown = false;
    TutorialFront::Get().RestartTargetGuide(PassGuide);
}

// Without quests there are none to settle: those of the last pass are not paid in this one.
void PlayerTaskPassData::ForgetQuests() {
    recentTaskIDList.clear();
    taskIDProgressDic.clear();
    taskIDTypeDic.clear();
    claimedTaskIDList.clear();
    todayFinishedTaskNum = 0;
    todayClaimedTaskChest = false;
    taskBonusPointV2 = 0;
    todayClaimedBonusPointChestV2 = false;
}

// Returns true only if the draw set the stamp; with the period or the pool still absent it stays
// 0, and the next call tries again.
bool PlayerTaskPassData::CheckDataNeedRefresh() {
    if (!isOpen || refreshTimeStamp != 0 ||
        BoardRecords::Get().GetOrderSingleWaveRewardIndex() < FirstWaveWithQuests)
        return false;
    DailyRefresh();
    return refreshTimeStamp != 0;
}

void PlayerTaskPassData::TrySyncTaskPassPoint() {
    if (taskPassPointSync) return;
    // 25 old points become 250, and a huge number stops at the largest int. Without old points the
    // new ones are kept.
    if (taskPassPoint > 0) newTaskPassPoint = MultiplySaturated(taskPassPoint, 10);
    taskPassPoint = 0;
    // Set even when there was nothing to turn, so that later calls leave the points alone.
    taskPassPointSync = true;
}
