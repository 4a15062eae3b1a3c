/*
 * Joins the streak contest to a schedule, tells which popup is due, and settles rounds and pays
 * reward stages on top of the model's state. Most questions go through HasSchedule, which may
 * itself start an activity. A round runs from StartContest through AddPlayerPoint and Update to
 * CompleteContest, and its outcome is reported and announced to the rest of the game. Once the
 * schedule is over, TryFinishAfterScheduleEnd pays what is still owed and closes the activity.
 */
#include "events/streak/StreakContestManager.h"

#include "engine/base/Lists.h"
#include "engine/base/Numbers.h"
#include "framework/events/EventComponent.h"
#include "rewards/CreditQuietly.h"
#include "tables/GameConfig.h"
#include "ui/GameUIComponent.h"

namespace {
// Puts the player's tier and level into each event, so callers pass just what is special to
// theirs.
void Report(const std::string& event, const Json::Object& more = {}) {
    Json::Object parameters{{"Singlewave", StreakContestModel::Instance().Data.singlewave},
                            {"PlayerLevel", Contests::ShownLevel()}};
    AddAll(parameters, more);
    Contests::Report(event, parameters);
}
}  // namespace

bool StreakContestManager::HasSchedule() {
    // An activity already joined is kept without asking for the level again.
    if (Model().HasActiveSchedule()) return true;
    if (Contests::ShownLevel() < GameConfig::UnlockStreakContestActivityLevel) return false;
    const auto* schedule =
        ContestTables::ScheduleToJoin(TableOrEmpty<DTStreakContest>().StreakContestSchedule,
                                      Model().Data.everFinishedScheduleIDList);
    if (!schedule) return false;
    // Starts before the report, which reads the tier from the model's data.
    Model().StartActivity(*schedule);
    Report("Hamburger_Open");
    return true;
}

std::int64_t StreakContestManager::EndTime() const {
    const ContestScheduleData* schedule = Model().Schedule();
    return schedule ? schedule->EndMomentTimeStamp() : 0;
}

ContestPhase StreakContestManager::Phase() const {
    // A round that is due to be finished no longer counts as running for the phase.
    return Contests::PhaseOf(EndTime(), IsInProgress() && !Model().IsRoundShouldFinish());
}

bool StreakContestManager::IsBetweenRounds() const {
    return State() == StreakContestState::NotStarted ||
           State() == StreakContestState::RoundFinished;
}

bool StreakContestManager::ShowEntrance() {
    return HasSchedule() && State() != StreakContestState::ActivityFinished;
}

bool StreakContestManager::ShowMergeBarUnit() {
    return HasSchedule() && (IsInProgress() || State() == StreakContestState::RoundFinished);
}

// Not the opposite of IsScheduleEnded: without a schedule both are false.
bool StreakContestManager::ActivityIsNowOpen() {
    return HasSchedule() && !Model().CheckActivityEnd();
}

bool StreakContestManager::IsScheduleEnded() {
    return HasSchedule() && Model().CheckActivityEnd();
}

bool StreakContestManager::ShouldShowOpenPopup() {
    return ActivityIsNowOpen() && IsBetweenRounds() && !Model().Data.openMenuEverPoped;
}

bool StreakContestManager::ShouldShowMainPopup() {
    if (!HasSchedule() || !IsInProgress()) return false;
    // The points are brought up to date first, since whether the round should finish is judged
    // from the model's state.
    Model().CalculateRealPoint();
    return Model().IsRoundShouldFinish();
}

bool StreakContestManager::ShouldShowEndPopup() {
    // More than a question: asking can pay the reached stages and mark the activity finished.
    return HasSchedule() && TryFinishAfterScheduleEnd();
}

const char* StreakContestManager::MenuBetweenRounds() const {
    const StreakContestModelData& data = Model().Data;
    // Score that has been earned but not yet shown, say 100 against 40 shown, leads to the reward
    // menu, as long as there is a further stage to reach.
    const bool owesBoats =
        data.lastShowedRewardScore < data.rewardScore && Model().GetNextRewardConfig();
    return owesBoats ? "StreakContestRewardMenu" : "StreakContestOpenMenu";
}

void StreakContestManager::OpenFromEntrance() {
    if (!HasSchedule()) return;
    const char* form = IsInProgress() ? "StreakContestMainMenu" : MenuBetweenRounds();
    // Comes last because a finished activity overrides whatever the round would have opened.
    if (TryFinishAfterScheduleEnd()) form = "StreakContestEndMenu";
    GameManager::UI->ShowUIFormWithGlobalMask(form);
}

void StreakContestManager::Update(float elapseSeconds) {
    if (!IsInProgress() || !refreshTimer.IsDue(elapseSeconds)) return;
    // The rank is read before the recalculation, so the event is fired when the rank changes and
    // not for each gain in points.
    const int before = Model().GetPlayerRank();
    Model().CalculateRealPoint();
    if (Model().GetPlayerRank() != before) GameManager::Event->Fire(StreakContestEventArgs{});
}

bool StreakContestManager::StartContest() {
    // StartContestRound changes the model, so it stands last and runs only if both checks have
    // passed.
    if (!ActivityIsNowOpen() || !IsBetweenRounds() || !Model().StartContestRound()) return false;
    NotifyContestStateChange();
    return true;
}

void StreakContestManager::AddPlayerPoint(int points) {
    // Zero and negative points are ignored, and a sum too large for an int stops at the limit
    // instead of wrapping round.
    if (points > 0 && IsInProgress())
        Model().SetPlayerPoint(AddSaturated(Model().Data.playerPoint, points));
}

bool StreakContestManager::CompleteContest() {
    // False also means that no round was running, so it does not by itself tell of a defeat.
    if (!IsInProgress()) return false;
    const bool hasWon = Model().FinishContestRound();
    OnRoundSettled(hasWon);
    return hasWon;
}

bool StreakContestManager::Debug_ForceFailSettle() {
    if (!IsInProgress()) return false;
    Model().Debug_FinishContestRoundAsFail();
    OnRoundSettled(false);
    return true;
}

// Call it after the model has finished the round: the multiplier, streak and score reported are
// those the settlement left behind.
void StreakContestManager::OnRoundSettled(bool hasWon) {
    const StreakContestModelData& data = Model().Data;
    if (hasWon) {
        Report("Hamburger_Success", {{"Multiple", data.currentMultiplier},
                                     {"SuccessTimes", data.streakLayerIndex},
                                     {"RewardScore", data.rewardScore}});
    } else {
        Report("Hamburger_Failed", {{"Multiple", data.currentMultiplier},
                                    {"FailedTimes", data.continuousFailedRoundNum}});
    }
    NotifyContestStateChange();
}

StreakRewardStatus StreakContestManager::PayReachedStages() {
    const StreakRewardStatus status = Model().GetRewardStatusAfterAnim();
    // Committed before anything is credited, so that a repeated call does not find the same stages
    // and pay them again. The status is taken beforehand because it holds the list of stages to
    // pay.
    Model().CommitRewardStatus(status.score, status.stage);
    for (const auto* stage : status.reached)
        CreditQuietly(stage->RewardList(), "Streak Contest Reward");
    return status;
}

bool StreakContestManager::ClaimRewards() {
    // A negative stage means the track is completed. So true is returned just once, by the claim
    // that completes it.
    if (Model().Data.rewardStage < 0) return false;
    const StreakRewardStatus status = PayReachedStages();
    // One event for each item: a stage with two rewards reports twice.
    for (const auto* stage : status.reached)
        for (const MergeItemData& reward : stage->RewardList())
            Report("Hamburger_GainReward",
                   {{"RewardStageNum", stage->Stage}, {"RewardPropID", reward.itemID}});
    if (status.stage >= 0) return false;
    Report("Hamburger_AllCompleted");
    return true;
}

bool StreakContestManager::TryFinishAfterScheduleEnd() {
    // Still true on later calls, so the end popup can be asked for again without paying again.
    if (State() == StreakContestState::ActivityFinished) return true;
    if (!IsScheduleEnded() || runningClaim) return false;
    // A round whose row has left the table can never be decided, and is not waited for.
    if (IsInProgress() && Model().GetCurrentRoundConfig()) return false;
    // Pays without the events that ClaimRewards sends for each reward, and before the activity is
    // marked as finished.
    PayReachedStages();
    Model().MarkActivityFinished();
    NotifyContestStateChange();
    return true;
}

void StreakContestManager::FinishActivity() {
    Model().EndActivity();
    NotifyContestStateChange();
}

// For changes of state. A mere change of rank in Update fires just the first of these events.
void StreakContestManager::NotifyContestStateChange() {
    GameManager::Event->Fire(StreakContestEventArgs{});
    GameManager::Event->Fire(CommonEventType::TaskUnitExtraActivityStateChange);
    GameManager::Event->Fire(CommonEventType::StreakContestStatusChange);
}
