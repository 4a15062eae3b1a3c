/*
 * Runs the arithmetic of the streak contest on one saved record. StartActivity lays out a fresh
 * record for a schedule, StartContestRound picks a table row and lines up the racers, and
 * SetPlayerPoint and CalculateRealPoint move and rank them while the clock runs.
 * FinishContestRound then turns the rank into reward score and steps the multiplier;
 * GetRewardStatusAfterAnim and CommitRewardStatus spend that score on stages. A start time above 0
 * marks a running round: ranking does nothing without it, so it is set before the first ranking
 * and cleared after the last.
 */
#include "events/streak/StreakContestModel.h"

#include "engine/base/Lists.h"
#include "engine/base/Numbers.h"
#include "events/kit/contest/Contests.h"
#include "player/WrongClock.h"
#include "player/saves/RepairBounds.h"
#include "services/experiments/ABTestManager.h"
#include "tables/tiers/DTPlayerActivityTier.h"

namespace {
constexpr int MostRivals = 7;

const DTStreakContest& Table() {
    return TableOrEmpty<DTStreakContest>();
}

// Layers count from 1, so 1 to 4 give the bits 1, 2, 4 and 8. Other layers give 0, which matches
// nothing in the mask and avoids a negative shift.
int BitOf(int layer) {
    return layer >= 1 && layer <= StreakContestModel::TopTier + 1 ? 1 << (layer - 1) : 0;
}
}  // namespace

void StreakContestModel::Repair(StreakContestModelData& record) const {
    for (int* tier :
         {&record.multiplierTierIndex, &record.lastSeeIndex, &record.lastMainMenuSeeIndex})
        *tier = std::clamp(*tier, 0, TopTier);
    ClampAtZero({&record.playerPoint, &record.rewardScore, &record.lastShowedRewardScore});

    using enum StreakContestState;
    // SetPlayerPoint uses the player's racer without a check, so a running round must have one.
    const bool isWhole = record.startTimeStamp > 0 && Racers::Player(record.playerDataList) &&
                         std::ssize(record.playerDataList) <= MostRivals + 1;
    if (record.contestState == InProgress && isWhole) return;
    // A broken round becomes a finished one without counting as a win or a loss: streak and reward
    // score stay as they were.
    record.startTimeStamp = 0;
    if (record.contestState != NotStarted && record.contestState != ActivityFinished)
        record.contestState = RoundFinished;
}

// ---- The contest

void StreakContestModel::StartActivity(const ContestScheduleData& schedule) {
    const PlayerActivityTier* tier = TableOrEmpty<DTPlayerActivityTier>().GetTier();
    // Streak, reward score, stage and entered layers start from zero. What must outlast a contest
    // has to be copied here by hand, before Data is overwritten.
    StreakContestModelData fresh;
    fresh.scheduleID = schedule.scheduleID;
    fresh.scheduleConfigID = schedule.ConfigID;
    fresh.singlewave = tier ? std::max(tier->tier, 1) : 1;
    fresh.currentMultiplier = 1;
    fresh.everFinishedScheduleIDList = Data.everFinishedScheduleIDList;
    fresh.isGuide1Finished = Data.isGuide1Finished;
    fresh.isGuide4Finished = Data.isGuide4Finished;
    Data = std::move(fresh);
    SaveToLocal();
}

const ContestScheduleData* StreakContestModel::Schedule() const {
    return Table().GetSchedule(Data.scheduleID);
}

bool StreakContestModel::CheckActivityEnd() const {
    const ContestScheduleData* schedule = Schedule();
    // The end moment itself still belongs to the contest.
    return !schedule || Contests::Now() > schedule->EndMomentTimeStamp() || IsFromAWrongClock();
}

bool StreakContestModel::IsFromAWrongClock() const {
    return WrongClock::HasOpened(Schedule());
}

void StreakContestModel::MarkActivityFinished() {
    Data.playerPoint = 0;
    Data.contestState = StreakContestState::ActivityFinished;
    Data.startTimeStamp = 0;
    Data.playerDataList.clear();
    SaveToLocal();
}

void StreakContestModel::EndActivity() {
    // The ID has to be noted before it is replaced by -1. A schedule opened by a wrong clock is
    // not listed as finished.
    if (HasActiveSchedule() && !IsFromAWrongClock())
        AddOnce(Data.everFinishedScheduleIDList, Data.scheduleID);
    Data.scheduleID = -1;
    MarkActivityFinished();
}

// ---- A round

const StreakContestRoundConfigData* StreakContestModel::GetUpcomingRoundConfig() const {
    // A layer not yet entered in this contest uses config 0, later visits the schedule's own. With
    // tier 2 the layer is 3 and its bit 4; a mask of 3 lacks it, so config 0 applies.
    const int layer = Data.multiplierTierIndex + 1;
    const int configID = Data.everEnteredStreakLayerMask & BitOf(layer) ? Data.scheduleConfigID : 0;
    return Table().GetRoundConfig(configID, Data.singlewave,
                                  Table().ClampStreakLayer(configID, Data.singlewave, layer));
}

const StreakContestRoundConfigData* StreakContestModel::GetCurrentRoundConfig() const {
    // Looks the row up by what was stored at the start, so it still finds the played round after a
    // win or loss has moved the tier.
    return Table().GetRoundConfig(Data.currentRoundConfigID, Data.singlewave,
                                  Data.currentStreakLayer);
}

bool StreakContestModel::StartContestRound() {
    const StreakContestRoundConfigData* row = GetUpcomingRoundConfig();
    if (!row) return false;
    // The bit is set after the row was chosen, because GetUpcomingRoundConfig reads the same mask.
    Data.everEnteredStreakLayerMask |= BitOf(row->StreakLayer);
    Data.playerPoint = 0;
    Data.currentRoundConfigID = row->ConfigID;
    Data.currentStreakLayer = row->StreakLayer;
    Data.currentTargetScore = row->TargetScore;
    Data.currentMultiplier = std::max(row->Multiplier, 1);
    Data.contestState = StreakContestState::InProgress;
    Data.startTimeStamp = Contests::Now();
    Data.playerDataList = BuildPlayerDataListForRound(*row);
    CalculateRealPoint();
    return true;
}

// Rivals beyond the last pool share it: with pools {3, 5}, rival 0 draws from 3 and the others
// from 5. A missing pool, kind or curve, or a target below 1, gives an empty graph instead of
// failing the round. Losses in a row feed into the finish time.
std::vector<Racer> StreakContestModel::BuildPlayerDataListForRound(
    const StreakContestRoundConfigData& row) const {
    const std::vector<int> pools = row.RobotPoolIDList();
    return Racers::LineUp<Racer>(std::min(row.RobotNum, MostRivals), [&](int rival) {
        if (pools.empty() || row.TargetScore < 1) return ScoreGraph();
        const int pool = rival < std::ssize(pools) ? pools[rival] : pools.back();
        const auto* kind = ContestTables::DrawFromPool(Table().StreakContestAIPoolConfig, pool);
        const auto* curve =
            kind ? ContestTables::DrawCurve(Table().StreakContestAICurveConfig, *kind) : nullptr;
        if (!curve) return ScoreGraph();
        return ScoreGraph::Of(*curve, kind->GetRandomFinishTime(Data.continuousFailedRoundNum),
                              row.TargetScore);
    });
}

// Takes the new total, not a gain, and places it at the seconds since the start. Ignored when no
// round runs.
void StreakContestModel::SetPlayerPoint(int points) {
    if (!RecentRoundIsOn()) return;
    Data.playerPoint = points;
    Racers::Place(*Racers::Player(Data.playerDataList),
                  {points, Contests::Now() - Data.startTimeStamp});
    CalculateRealPoint();
}

void StreakContestModel::CalculateRealPoint() {
    if (!RecentRoundIsOn()) return;
    // Points move first, since the ranks follow from them. After CloseRound this is no longer
    // reached, which freezes the final ranks.
    Racers::Advance(Data.playerDataList, Contests::Now() - Data.startTimeStamp);
    Racers::Rank(Data.playerDataList, TieOrder::ByLane);
    SaveToLocal();
}

void StreakContestModel::CommitObservedPoints() {
    for (Racer& racer : Data.playerDataList) racer.observedPoint = racer.realPoint;
    SaveToLocal();
}

int StreakContestModel::GetPlayerRank() const {
    const Racer* player = Racers::Player(Data.playerDataList);
    return player ? player->rank : 0;
}

std::vector<int> StreakContestModel::RankPrizes() const {
    const StreakContestRoundConfigData* row = GetCurrentRoundConfig();
    return row ? row->RewardScoreList() : std::vector<int>();
}

std::optional<int> StreakContestModel::PlayerPrize() const {
    const std::vector<int> prizes = RankPrizes();
    const int rank = GetPlayerRank();
    // Ranks count from 1. With prizes {30, 20, 10}, rank 2 earns 20 and rank 4 nothing; rank 0,
    // without racers, is also a loss.
    if (rank < 1 || rank > std::ssize(prizes)) return std::nullopt;
    return prizes[rank - 1];
}

bool StreakContestModel::IsRoundShouldFinish() const {
    const int target = Data.currentTargetScore;
    const auto slots = std::ssize(RankPrizes());
    if (target < 1 || slots < 1) return false;
    // The round is over when the player arrives or the rewarded places are taken. With three
    // prizes and a target of 100, a player at 60 races on while two rivals are home and has lost
    // once the third is.
    return Data.playerPoint >= target || Racers::CountAtGoal(Data.playerDataList, target) >= slots;
}

// The player keeps the time at which the points were reached, however late the round is settled.
void StreakContestModel::CloseRound() {
    // Must come before the start time is cleared, or the last ranking would be skipped.
    CalculateRealPoint();
    Data.openMenuEverPoped = false;
    Data.contestState = StreakContestState::RoundFinished;
    Data.startTimeStamp = 0;
    SaveToLocal();
}

// Call it once per round: the rank outlives the settling, so a second call would pay again. The
// multiplier is the one stored at the start, so the step after a win counts from the next round. A
// prize of 20 at multiplier 3 turns a reward score of 50 into 110.
bool StreakContestModel::FinishContestRound() {
    CloseRound();
    const std::optional<int> prize = PlayerPrize();
    if (!prize) {
        ResetStreakLayer();
        return false;
    }
    const int gain = MultiplySaturated(*prize, std::max(Data.currentMultiplier, 1));
    Data.rewardScore = AddSaturated(Data.rewardScore, gain);
    AdvanceStreakLayerOnWin();
    return true;
}

void StreakContestModel::Debug_FinishContestRoundAsFail() {
    CloseRound();
    ResetStreakLayer();
}

// ---- The multiplier

void StreakContestModel::AdvanceStreakLayerOnWin() {
    Data.continuousFailedRoundNum = 0;
    // The count of wins keeps growing, while the tier stops at TopTier.
    Data.streakLayerIndex = AddSaturated(Data.streakLayerIndex, 1);
    SetTier(Data.multiplierTierIndex + 1);
}

void StreakContestModel::ResetStreakLayer() {
    Data.streakLayerIndex = 0;
    Data.continuousFailedRoundNum = AddSaturated(Data.continuousFailedRoundNum, 1);
    // Depending on the experiment, a loss at tier 2 leads to tier 1 or straight to 0. The count of
    // wins is cleared either way.
    SetTier(ABTestManager::UseStreakContestFailDropOneLevel() ? Data.multiplierTierIndex - 1 : 0);
}

void StreakContestModel::SetTier(int tier) {
    tier = std::clamp(tier, 0, TopTier);
    // An unchanged tier means that the clamp held it at an end: a win at 3 or a loss at 0. Real
    // moves need no flag, as the menus notice the new index themselves.
    if (std::exchange(Data.multiplierTierIndex, tier) != tier) return;
    Data.pendingOpenMenuExtremeMultiplierSkeleton = true;
    Data.pendingMainMenuExtremeMultiplierSkeleton = true;
}

int StreakContestModel::RealSeeIndex() const {
    const StreakContestRoundConfigData* row = GetUpcomingRoundConfig();
    // Follows the row that the next round will really use, which may sit on another layer than the
    // tier asks for.
    return row ? std::clamp(row->StreakLayer - 1, 0, TopTier) : Data.multiplierTierIndex;
}

// True when the index differs from the one last seen, or when a held tier at either end is still
// to be announced. With mayConsume false, an unchanged index leaves the flag for a later call; a
// changed index clears it regardless. Both references point into Data, so the save keeps them.
bool StreakContestModel::Observe(int& lastSeen, bool& pending, bool mayConsume) {
    const int real = RealSeeIndex();
    const bool isAtAnEnd = real == 0 || real == TopTier;
    if (real == lastSeen && !(pending && isAtAnEnd && mayConsume)) return false;
    lastSeen = real;
    pending = false;
    SaveToLocal();
    return true;
}

bool StreakContestModel::CommitLastSeeIndex() {
    return Observe(Data.lastSeeIndex, Data.pendingOpenMenuExtremeMultiplierSkeleton, true);
}

bool StreakContestModel::CommitLastMainMenuSeeIndex(bool isRoundEnding) {
    return Observe(Data.lastMainMenuSeeIndex, Data.pendingMainMenuExtremeMultiplierSkeleton,
                   !isRoundEnding);
}

// ---- The reward track

StreakContestModel::Stages StreakContestModel::GetRewardConfigs() const {
    const Stages own = Table().GetRewardConfigs(Data.singlewave);
    return own.empty() ? Table().GetRewardConfigs(1) : own;
}

int StreakContestModel::FindNextRewardConfigIndex(const Stages& stages, int stage) {
    // A completed track has no next stage. Otherwise the stages must be sorted: after stage 1 of
    // {1, 2, 3} the result is index 1.
    if (stage < 0) return static_cast<int>(stages.size());
    const auto next = std::ranges::find_if(stages, [=](auto* row) { return row->Stage > stage; });
    return static_cast<int>(next - stages.begin());
}

const StreakContestRewardConfigData* StreakContestModel::GetNextRewardConfig() const {
    const Stages stages = GetRewardConfigs();
    const int next = FindNextRewardConfigIndex(stages, Data.rewardStage);
    return next < std::ssize(stages) ? stages[next] : nullptr;
}

// Only calculates; CommitRewardStatus stores the outcome. From stage 0 with a score of 270 and
// needs of 100, 150 and 200, two stages are reached, 20 is left and the stage is 2. Reaching the
// last one gives -1.
StreakRewardStatus StreakContestModel::GetRewardStatusAfterAnim() const {
    const Stages stages = GetRewardConfigs();
    StreakRewardStatus status{.score = Data.rewardScore, .stage = Data.rewardStage};
    for (int i = FindNextRewardConfigIndex(stages, Data.rewardStage); i < std::ssize(stages); ++i) {
        if (status.score < stages[i]->NeedScore) break;
        status.reached.push_back(stages[i]);
        status.score -= stages[i]->NeedScore;
        status.stage = stages[i] == stages.back() ? -1 : stages[i]->Stage;
    }
    return status;
}

void StreakContestModel::CommitRewardStatus(int score, int stage) {
    Data.rewardStage = stage;
    // Shown and real score become equal, so the main menu sees no unseen gain afterwards.
    Data.rewardScore = Data.lastShowedRewardScore = std::max(score, 0);
    if (stage < 0) MarkActivityFinished();
    SaveToLocal();
}
