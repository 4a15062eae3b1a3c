/*
 * Steers the penguin contest between its model and the screens: it joins a schedule, runs the
 * duels, grants the stages and ends the activity. HasSchedule stands at the head of most questions
 * and may itself start an activity. During a duel, Update replays the opponent's hits from the
 * timeline, while score and attacks come in through AddContestScore and TryPlayerAttack. A decided
 * duel goes through OnRoundFinished, which reports it and may finish the contest. The model
 * changes first and the events follow, so listeners read the new state.
 */
#include "events/penguin/PenguinContestManager.h"

#include "engine/base/Lists.h"
#include "events/penguin/screens/PenguinContestMainMenu.h"
#include "events/penguin/screens/PenguinScreens.h"
#include "framework/events/EventComponent.h"
#include "map/MapTopPanelManager.h"
#include "map/top/MapTopPopupBannerManager.h"
#include "rewards/CreditQuietly.h"
#include "rewards/RewardManager.h"
#include "tables/GameConfig.h"
#include "ui/GameUIComponent.h"

using enum PenguinContestRoundState;

namespace {
// A reference to the live data, so a value needed from before a model call must be copied first,
// as the methods below do.
const PenguinContestModelData& Data() {
    return PenguinContestModel::Instance().Data;
}

void Report(const std::string& event, const Json::Object& more = {}) {
    Json::Object parameters{{"PlayerLevel", Contests::ShownLevel()},
                            {"Singlewave", Data().singlewave}};
    AddAll(parameters, more);
    Contests::Report(event, parameters);
}
}  // namespace

// Not a mere query: when no schedule is active and one can be joined, it is started here. The
// level matters for joining alone; an activity that runs already goes on regardless.
bool PenguinContestManager::HasSchedule() {
    if (Model().HasActiveSchedule()) return true;
    if (Contests::ShownLevel() < GameConfig::UnlockPenguinContestActivityLevel) return false;
    const auto* schedule = ContestTables::ScheduleToJoin(
        TableOrEmpty<DTPenguinContest>().PenguinContestSchedule, Data().everFinishedScheduleIDList);
    if (!schedule) return false;
    Model().StartActivity(*schedule);
    Report("SoloCompetition_Open");
    return true;
}

bool PenguinContestManager::IsBetweenRounds() const {
    return RoundState() == NotStarted || RoundState() == RoundFinished;
}

const char* PenguinContestManager::ResolveEntrancePlayerIdleAnim() const {
    // Equal HP counts as blue.
    return Data().realHP < Data().opponent.hp ? "red_idle" : "blue_idle";
}

bool PenguinContestManager::ShowEntrance() {
    return HasSchedule() && RoundState() != End;
}

bool PenguinContestManager::ActivityIsNowOpen() {
    return ShowEntrance() && !Model().CheckActivityEnd();
}

bool PenguinContestManager::IsScheduleEnded() {
    return HasSchedule() && Model().CheckActivityEnd();
}

// Between duels the alert means a finished round to look at; within one, that the player is down
// or has the score for an attack.
bool PenguinContestManager::ShouldShowEntranceAlert() {
    if (!ShowEntrance()) return false;
    if (!Model().IsInProgress()) return RoundState() == RoundFinished;
    return Model().IsPlayerFailed() || Model().HasEnoughAttackScore();
}

bool PenguinContestManager::ShouldShowOpenPopup() {
    return ActivityIsNowOpen() && IsBetweenRounds() && !Data().openMenuEverPoped;
}

// A duel that has outlived the schedule, and was decided meanwhile, does not wait to be looked at.
bool PenguinContestManager::ShouldShowEndPopup() {
    if (IsScheduleEnded() && Model().IsInProgress()) {
        Model().RefreshCombatFromTimeline();
        TrySettleIfEitherSideDown();
    }
    // An undecided duel is still in progress here, so the end is held back until it is settled.
    return HasSchedule() && TryFinishAfterScheduleEnd();
}

void PenguinContestManager::OpenFromEntrance() {
    if (!HasSchedule()) return;
    // The end comes before the opening popup and the main menu, so an activity whose time is up
    // leads to neither, unless a duel is still running.
    if (TryFinishAfterScheduleEnd())
        return GameManager::UI->ShowUIFormWithGlobalMask<PenguinContestEndMenu>();
    if (ShouldShowOpenPopup())
        return GameManager::UI->ShowUIFormWithGlobalMask<PenguinContestOpenMenu>();

    // The menu plays the hits that were missed; no banner is needed for them.
    Model().RefreshCombatFromTimeline();
    // The attack panel opens at once only if nothing has to come before it: no missed hits to play
    // and no unfinished guide.
    const bool openOnConsumePanel = TakesScore() && Model().HasEnoughAttackScore() &&
                                    !Model().NeedsPlayerHitCatchUp() && Data().isGuide2Finished;
    GameManager::UI->ShowUIFormWithGlobalMask<PenguinContestMainMenu>({}, {}, openOnConsumePanel);
}

void PenguinContestManager::Update(float elapseSeconds) {
    // Forgotten as soon as the duel is settled or the player stands again, so a late popup can't
    // show a defeat that is over.
    isDefeatDue = isDefeatDue && Model().IsInProgress() && Model().IsPlayerFailed();
    if (isDefeatDue && MapTopPanelManager::IsAtRest()) {
        // Cleared before opening, so that the next frame doesn't open the menu again.
        isDefeatDue = false;
        return OpenFromEntrance();
    }
    // The timer is asked only during a duel, so time between rounds is not counted towards the
    // next refresh.
    if (!Model().IsInProgress() || !refreshTimer.IsDue(elapseSeconds)) return;
    const int before = Data().realHP;
    RefreshCombatFromTimeline();
    // The refresh tells the entrance but sends no score event; that is left to its callers, so
    // AddContestScore can send one for both of its changes.
    if (Data().realHP != before) NotifyScoreChange();
}

void PenguinContestManager::SetContestScore(int score) {
    Model().SetContestScore(score);
    NotifyScoreChange();
}

// Brings the player's HP up to date with the timeline and tells of the difference. It compares
// with the values from before, so a call that changes nothing stays silent and may be repeated
// freely.
void PenguinContestManager::RefreshCombatFromTimeline() {
    const int before = Data().realHP;
    const bool wasDown = Model().IsPlayerFailed();
    Model().RefreshCombatFromTimeline();
    if (Data().realHP == before) return;
    // HP that rose gets no banner, but the entrance is still refreshed, since its idle pose
    // depends on both sides' HP.
    if (Data().realHP < before) ShowAttackBanner(before, Data().realHP);
    NotifyEntranceIdleRefresh();
    // Who is down gets no more score, so the order cards must stop offering it.
    if (Model().IsPlayerFailed() != wasDown)
        GameManager::Event->Fire(CommonEventType::TaskUnitExtraActivityStateChange);
}

void PenguinContestManager::ShowAttackBanner(int fromHp, int toHp) {
    MapTopPopupBannerManager* banners = MapTopPopupBannerManager::Instance.Get();
    // With the main menu open, the player sees the hits there.
    if (!banners || GameManager::UI->HasUIForm<PenguinContestMainMenu>()) return;
    banners->AddTask(
        {"PenguinContestPopupBanner",
         {fromHp, toHp, Data().opponent.hp, Data().roundMaxHP, Data().opponent.playerName}});
}

bool PenguinContestManager::StartContest() {
    // The order matters: the model is asked to start a round only when the schedule is open. A
    // refusal sends no events.
    if (!ActivityIsNowOpen() || !Model().StartContestRound()) return false;
    NotifyContestStateChange();
    NotifyEntranceIdleRefresh();
    return true;
}

void PenguinContestManager::AddContestScore(int score) {
    if (score < 1 || !Model().IsInProgress()) return;
    // First the score: it was promised while the player still stood, as far as anybody could see.
    Model().AddContestScore(score);
    RefreshCombatFromTimeline();
    NotifyScoreChange();
}

DuelResult PenguinContestManager::TryPlayerAttack(int damage) {
    if (!Model().IsInProgress()) return DuelResult::Undecided;
    // Both are taken before the attack, because it may settle the round and change them; the
    // reports must name the multiplier that the round was fought with.
    const int multiplier = Data().currentMultiplier, before = Data().opponent.hp;
    const DuelResult result = Model().TryPlayerAttack(damage);
    // An attack that took no HP is not reported, and the damage reported is the HP that was lost,
    // not the argument.
    if (Data().opponent.hp < before)
        Report("SoloCompetition_PlayerAttack",
               {{"Multiple", multiplier}, {"Damage", before - Data().opponent.hp}});
    NotifyScoreChange();
    NotifyEntranceIdleRefresh();
    // Comes after the score events, so listeners hear of the hit before they hear that the round
    // is over.
    OnRoundFinished(result, multiplier);
    return result;
}

DuelResult PenguinContestManager::TrySettleIfEitherSideDown() {
    // Copied before settling, for the same reason as in TryPlayerAttack.
    const int multiplier = Data().currentMultiplier;
    const DuelResult result = Model().TrySettleIfEitherSideDown();
    OnRoundFinished(result, multiplier);
    return result;
}

// The common end of a duel, whether an attack or the timeline decided it. An undecided result
// passes through without effect, so callers needn't test for it.
void PenguinContestManager::OnRoundFinished(DuelResult result, int multiplier) {
    if (result == DuelResult::Undecided) return;
    if (result == DuelResult::Won) {
        Report("SoloCompetition_Win", {{"Multiple", multiplier},
                                       {"SuccessTimes", Data().winStreakCount},
                                       {"RewardScore", Data().pendingVictoryRewardGain}});
    } else {
        Report("SoloCompetition_Failed",
               {{"Multiple", multiplier}, {"FailedTimes", Data().totalFailCount}});
    }
    NotifyContestStateChange();
    // A round may end with all stages claimed already, and then nothing is left to play for. This
    // sends a second state change, now for the end.
    TryFinishWhenAllRewardsClaimed();
}

void PenguinContestManager::ClaimReachedStages() {
    for (const auto* stage : Model().CollectPendingRewards()) {
        // A stage without rewards is neither granted nor reported.
        if (stage->RewardList().empty()) continue;
        RewardManager::Instance().AddNeedGetReward(stage->RewardList(),
                                                   "PenguinContest_ProgressReward");
        Contests::Report("SoloCompetition_GainReward", {{"Singlewave", Data().singlewave},
                                                        {"PlayerLevel", Contests::ShownLevel()},
                                                        {"RewardStageNum", stage->Stage}});
    }
}

bool PenguinContestManager::TryFinishWhenAllRewardsClaimed() {
    // A running duel is fought to its end even when no stage is left.
    if (!Model().AreAllRewardStagesClaimed() || Model().IsInProgress()) return false;
    // Repeated calls still answer true, but don't report the completion twice.
    if (RoundState() == End) return true;
    Report("SoloCompetition_AllCompleted");
    Model().MarkActivityFinished();
    NotifyContestStateChange();
    return true;
}

// True means that the contest is over, whether it ended just now or before. Because the state is
// tested first, the leftover rewards are credited a single time.
bool PenguinContestManager::TryFinishAfterScheduleEnd() {
    if (RoundState() == End) return true;
    if (!IsScheduleEnded() || Model().IsInProgress()) return false;
    // The gain of the last victory has to count before the stages are collected, or those it
    // reaches would be left out.
    Model().ApplyPendingVictoryReward();
    for (const auto* stage : Model().CollectPendingRewards())
        CreditQuietly(stage->RewardList(), "Penguin Contest Reward");
    Model().MarkActivityFinished();
    NotifyContestStateChange();
    return true;
}

void PenguinContestManager::FinishActivity() {
    Model().EndActivity();
    NotifyContestStateChange();
}

void PenguinContestManager::NotifyContestStateChange() {
    GameManager::Event->Fire(PenguinContestEventArgs{PenguinContestEventType::StateChange});
    // Order cards depend on whether a duel takes score, so they are told of each change of state.
    // A mere change of score doesn't concern them, and NotifyScoreChange leaves this event out.
    GameManager::Event->Fire(CommonEventType::TaskUnitExtraActivityStateChange);
    GameManager::Event->Fire(CommonEventType::PenguinContestStatusChange);
}

void PenguinContestManager::NotifyScoreChange() {
    GameManager::Event->Fire(PenguinContestEventArgs{PenguinContestEventType::ScoreChange});
    GameManager::Event->Fire(CommonEventType::PenguinContestStatusChange);
}

void PenguinContestManager::NotifyEntranceIdleRefresh() {
    // Kept apart from the score event, because HP can change without any score.
    GameManager::Event->Fire(PenguinContestEventArgs{PenguinContestEventType::EntranceIdleRefresh});
}
