/*
 * Keeps the contest's saved record and settles its duels. StartActivity opens a fresh record for a
 * schedule, and StartContestRound copies a table row's figures into it and draws the opponent's
 * attack moments. From then on the player's hit points are worked out from the clock and those
 * moments, so RefreshCombatFromTimeline has to run before a result is decided. FinishContestRound
 * leaves a win's gain pending, ApplyPendingVictoryReward moves it into the reward total, and
 * CollectPendingRewards turns that total into stages. Real and observed hit points are kept apart
 * so that a screen can still play what happened while it was closed.
 */
#include "events/penguin/PenguinContestModel.h"

#include "engine/base/Chance.h"
#include "engine/base/Lists.h"
#include "engine/base/Numbers.h"
#include "events/kit/contest/Contests.h"
#include "events/kit/contest/Racer.h"
#include "player/WrongClock.h"

using enum PenguinContestRoundState;

namespace {
constexpr int MostHitPoints = 1'000'000;

const DTPenguinContest& Table() {
    return TableOrEmpty<DTPenguinContest>();
}

// Layer 1 is bit 0 and layer 6 is bit 5, value 32. Layers outside 1 to 6 share the nearest of
// these bits, so the shift stays in range.
int BitOf(int layer) {
    return 1 << (std::clamp(layer, 1, PenguinContestModel::MaxLookupStreakLayer) - 1);
}

int Limited(int multiplier) {
    return std::clamp(multiplier, 1, PenguinContestModel::MaxMultiplier);
}
}  // namespace

PenguinContestBotCurve PenguinContestBotCurve::Of(const std::vector<float>& timeRatios,
                                                  int finishTime, int hp) {
    PenguinContestBotCurve curve{.finishTimeInSecond = std::max(finishTime, 1)};
    // Rounds up so that the last attack brings the hit points to 0: 200 hit points need (200 + 59)
    // / 60 = 4 attacks, although 4 * 60 overshoots. With 0 hit points there are no attacks and the
    // loop does not run.
    const int attacks = (hp + AttackDamage - 1) / AttackDamage;
    const auto steps = std::ssize(timeRatios);
    for (int attack = 1; attack <= attacks; ++attack) {
        // Stretches or thins the ratios to fit the number of attacks. With 3 ratios and 4 attacks
        // the indexes are 0, 0, 1 and 2; the max catches the first, which would be -1. The last
        // attack takes the last ratio whatever the two counts are.
        const float ratio =
            steps == 0 ? static_cast<float>(attack) / static_cast<float>(attacks)
                       : timeRatios[std::max<std::ptrdiff_t>(attack * steps / attacks - 1, 0)];
        curve.attackTimeOffsets.push_back(
            ContestTables::Share(std::clamp(ratio, 0.0f, 1.0f), curve.finishTimeInSecond));
    }
    return curve;
}

int PenguinContestBotCurve::GetDueAttackCount(std::int64_t elapsedSeconds) const {
    // Unlike a racer's step, an attack counts in its own second.
    return Racers::StepsPassed(attackTimeOffsets, elapsedSeconds + 1);
}

void PenguinContestModel::Repair(PenguinContestModelData& record) const {
    record.claimedRewardIndex = std::clamp(record.claimedRewardIndex, -1, MostHitPoints);
    record.currentMultiplier = Limited(record.currentMultiplier);
    // Comes before the loop below, which uses it as the upper bound. A negative bound would make
    // std::clamp undefined.
    record.roundMaxHP = std::clamp(record.roundMaxHP, 0, MostHitPoints);
    for (int* hp :
         {&record.realHP, &record.observedHP, &record.opponent.hp, &record.observedOpponentHP})
        *hp = std::clamp(*hp, 0, record.roundMaxHP);
    for (int* count : {&record.contestScore, &record.totalRewardScore, &record.roundRewardScore,
                       &record.pendingVictoryRewardGain, &record.appliedNpcAttackCount,
                       &record.winStreakCount, &record.failCount, &record.totalFailCount})
        *count = std::clamp(*count, 0, 1'000'000'000);

    // An unknown state, or a running round without a start time, becomes RoundFinished, because
    // StartContestRound can go on from there. With a start of 0 the whole clock reading would
    // count as elapsed time.
    const bool isKnown = record.contestState >= NotStarted && record.contestState <= End;
    if (!isKnown || (record.contestState == InProgress && record.startTimeStamp < 1))
        record.contestState = RoundFinished;
}

// ---- The contest

void PenguinContestModel::StartActivity(const ContestScheduleData& schedule) {
    // Starts from defaults, so score, streaks, reward total and claimed stages of the previous
    // contest are dropped. What must outlive a contest has to be copied here by hand: the finished
    // schedules and the two lessons.
    PenguinContestModelData fresh;
    fresh.scheduleID = schedule.scheduleID;
    fresh.scheduleConfigID = schedule.ConfigID;
    fresh.singlewave = std::max(Contests::Wave(), 1);
    fresh.endTimeStamp = schedule.EndMomentTimeStamp();
    fresh.everFinishedScheduleIDList = Data.everFinishedScheduleIDList;
    fresh.isGuide1Finished = Data.isGuide1Finished;
    fresh.isGuide2Finished = Data.isGuide2Finished;
    Data = std::move(fresh);
    SaveToLocal();
}

// The end saved at the start wins over the table, so a later change of the table does not move a
// contest that already has one. The table is asked when the record holds no end.
std::int64_t PenguinContestModel::EndTime() const {
    if (Data.endTimeStamp > 0) return Data.endTimeStamp;
    const ContestScheduleData* schedule = Table().GetSchedule(Data.scheduleID);
    return schedule ? schedule->EndMomentTimeStamp() : 0;
}

bool PenguinContestModel::CheckActivityEnd() const {
    // An unknown end, 0, does not count as over. In the very second of the end the contest is
    // still open, because the comparison is strict.
    return (EndTime() > 0 && EndTime() < Contests::Now()) || IsFromAWrongClock();
}

bool PenguinContestModel::IsFromAWrongClock() const {
    return WrongClock::HasOpened(Table().GetSchedule(Data.scheduleID));
}

// Needs the schedule ID, so EndActivity calls this before it clears it. A schedule that a wrong
// clock had opened is not listed as finished, and AddOnce keeps a repeated call from listing an ID
// twice.
void PenguinContestModel::MarkActivityFinished() {
    if (HasActiveSchedule() && !IsFromAWrongClock())
        AddOnce(Data.everFinishedScheduleIDList, Data.scheduleID);
    Data.startTimeStamp = 0;
    Data.contestState = End;
    SaveToLocal();
}

void PenguinContestModel::EndActivity() {
    MarkActivityFinished();
    Data.scheduleID = -1;
}

// ---- A round

const PenguinContestRoundConfigData* PenguinContestModel::GetUpcomingRoundConfig() const {
    // The upcoming layer is one above the streak: no wins give layer 1, two wins give layer 3, and
    // five or more stay at 6.
    const int layer = std::min(Data.winStreakCount + 1, MaxLookupStreakLayer);
    const auto rowOf = [&](int configID) {
        return Table().GetRoundConfig(configID, Data.singlewave,
                                      Table().ClampStreakLayer(configID, Data.singlewave, layer));
    };
    // While the layer's bit is unset, the row of config 0 is preferred, which lets the table give
    // a first visit its own round. If config 0 has no such row, the schedule's own config is used.
    const auto* firstEntry = Data.everEnteredMultiplierMask & BitOf(layer) ? nullptr : rowOf(0);
    return firstEntry ? firstEntry : rowOf(Data.scheduleConfigID);
}

const PenguinContestRoundConfigData* PenguinContestModel::GetCurrentRoundConfig() const {
    const auto* current =
        Table().GetRoundConfig(Data.currentRoundConfigID, Data.singlewave, Data.currentStreakLayer);
    return current ? current : GetUpcomingRoundConfig();
}

const PenguinContestRoundConfigData* PenguinContestModel::GetRoundConfig(int wave,
                                                                         int streakLayer) const {
    const int configID = Data.scheduleConfigID;
    return Table().GetRoundConfig(configID, wave,
                                  Table().ClampStreakLayer(configID, wave, streakLayer));
}

int PenguinContestModel::GetRoundMultiplier() const {
    const PenguinContestRoundConfigData* round = GetCurrentRoundConfig();
    return round ? Limited(round->Multiplier) : 1;
}

float PenguinContestModel::ScoreMultiplierVersusJungleBasis() const {
    const PenguinContestRoundConfigData* round = GetCurrentRoundConfig();
    return round && round->ExtraPoint > 0 ? round->ExtraPoint : 2;
}

bool PenguinContestModel::StartContestRound() {
    if (!HasActiveSchedule() || IsInProgress() || Data.contestState == End) return false;
    const PenguinContestRoundConfigData* round = GetUpcomingRoundConfig();
    if (!round) return false;
    Data.currentStreakLayer = round->StreakLayer;
    Data.currentMultiplier = Limited(round->Multiplier);
    Data.currentRoundConfigID = round->ConfigID;
    Data.everEnteredMultiplierMask |= BitOf(round->StreakLayer);
    Data.appliedNpcAttackCount = 0;
    // At least 1, since a round that began with 0 hit points would count as lost at once.
    Data.realHP = Data.roundMaxHP = std::clamp(round->RoundHP, 1, MostHitPoints);
    Data.roundRewardScore = std::max(round->RewardScore, 0);
    Data.startTimeStamp = Contests::Now();
    Data.contestState = InProgress;
    // Needs roundMaxHP, which the opponent takes as its own hit points and as the measure for its
    // attacks. CommitObservedHP follows so that the observed values start equal to the real ones,
    // and it also saves the new round.
    Data.opponent = BuildOpponent(*round);
    CommitObservedHP();
    return true;
}

// Without a pool it never attacks.
PenguinContestOpponentData PenguinContestModel::BuildOpponent(
    const PenguinContestRoundConfigData& round) const {
    const RivalLook look = RivalLook::Draw(1).front();
    PenguinContestOpponentData opponent{look.name, look.portraitID, look.frameID, Data.roundMaxHP};
    const std::vector<int> pools = round.RobotPoolIDList();
    if (pools.empty()) return opponent;
    const int pool = pools[Chance::Range(0, static_cast<int>(pools.size()))];
    const RivalKindData* kind =
        ContestTables::DrawFromPool(Table().PenguinContestAIPoolConfig, pool);
    // Without a kind the attack curve stays empty as well. A kind without a curve still attacks,
    // at even intervals: 180 hit points and a finish time of 90 seconds give attacks at about 30,
    // 60 and 90.
    if (!kind) return opponent;

    const RivalCurveData* curve =
        ContestTables::DrawCurve(Table().PenguinContestAICurveConfig, *kind);
    opponent.botCurve =
        PenguinContestBotCurve::Of(curve ? curve->TimeRatioList() : std::vector<float>(),
                                   kind->GetRandomFinishTime(Data.failCount), Data.roundMaxHP);
    return opponent;
}

void PenguinContestModel::AddContestScore(int score) {
    // Score that arrives outside a round, or once the player is down, is dropped. What was
    // collected and not spent is carried into the next round.
    if (score > 0 && IsInProgress() && !IsPlayerFailed())
        Change(Data.contestScore, AddSaturated(Data.contestScore, score));
}

// Hits that only a clock that was ahead had brought are taken back once it is right.
void PenguinContestModel::RefreshCombatFromTimeline() {
    // Once the opponent is down, the clock can no longer hurt the player, so a win that is not
    // settled yet cannot turn into a loss.
    if (!IsInProgress() || Data.opponent.hp < 1) return;
    const int due = Data.opponent.botCurve.GetDueAttackCount(Contests::Now() - Data.startTimeStamp);
    if (due == Data.appliedNpcAttackCount) return;
    const int damage = MultiplySaturated(PenguinContestBotCurve::AttackDamage, due);
    // Counted from the full hit points and not from the last value, so repeated calls do not hit
    // twice and a long absence is caught up in one call. With 180 hit points and 2 attacks due, 60
    // are left.
    Data.realHP = std::max(Data.roundMaxHP - damage, 0);
    // Observed hit points stay at the old, higher value until a screen has shown the hit, which is
    // what NeedsPlayerHitCatchUp tests. They are raised here when hits are taken back, so they do
    // not fall below the real ones.
    Data.observedHP = std::max(Data.observedHP, Data.realHP);
    Data.appliedNpcAttackCount = due;
    SaveToLocal();
}

DuelResult PenguinContestModel::TryPlayerAttack(int damage) {
    if (!IsInProgress() || damage < 1 || !HasEnoughAttackScore()) return DuelResult::Undecided;
    // Brings the hits up to date before the throw is paid. A player who is already down by the
    // clock loses the round and keeps the score.
    RefreshCombatFromTimeline();
    if (IsPlayerFailed()) return FinishContestRound(false);
    Data.contestScore -= AttackCostScore;
    Data.opponent.hp = std::max(Data.opponent.hp - damage, 0);
    SaveToLocal();
    return TrySettleIfEitherSideDown();
}

DuelResult PenguinContestModel::TrySettleIfEitherSideDown() {
    if (!IsInProgress()) return DuelResult::Undecided;
    RefreshCombatFromTimeline();
    if (Data.opponent.hp < 1) return FinishContestRound(true);
    return IsPlayerFailed() ? FinishContestRound(false) : DuelResult::Undecided;
}

DuelResult PenguinContestModel::FinishContestRound(bool hasWon) {
    Data.pendingVictorySettle = hasWon;
    Data.pendingFailShow = !hasWon;
    Data.pendingVictoryRewardGain =
        hasWon ? MultiplySaturated(Data.roundRewardScore, Data.currentMultiplier) : 0;
    // Has to be read before currentMultiplier is replaced below, as does the gain above. It is a
    // member outside the saved record, so it is gone after a restart.
    pendingFailMultiplierFrom = hasWon ? 0 : Data.currentMultiplier;
    if (hasWon) {
        // Must come before GetUpcomingRoundConfig, which reads the streak: after the first win it
        // has to look up layer 2.
        ++Data.winStreakCount;
        Data.failCount = 0;
    } else {
        Data.winStreakCount = 0;
        ++Data.failCount;
        ++Data.totalFailCount;
    }
    const PenguinContestRoundConfigData* next = hasWon ? GetUpcomingRoundConfig() : nullptr;
    Data.currentMultiplier = next ? Limited(next->Multiplier) : 1;
    Data.startTimeStamp = 0;
    Data.contestState = RoundFinished;
    SaveToLocal();
    return hasWon ? DuelResult::Won : DuelResult::Lost;
}

void PenguinContestModel::CommitObservedHP() {
    Data.observedHP = Data.realHP;
    Data.observedOpponentHP = Data.opponent.hp;
    SaveToLocal();
}

void PenguinContestModel::SetCurrentMultiplier(int multiplier) {
    Change(Data.currentMultiplier, Limited(multiplier));
}

void PenguinContestModel::SetGuidesFinished(bool first, bool second) {
    Change(Data.isGuide1Finished, first);
    Change(Data.isGuide2Finished, second);
}

// ---- The reward track

PenguinStages PenguinContestModel::GetRewardConfigs() const {
    const int band = Table().ResolveSingleWaveID(Data.scheduleConfigID, Data.singlewave);
    return band < 1 ? PenguinStages() : Table().GetRewardConfigs(band);
}

int PenguinContestModel::ApplyPendingVictoryReward() {
    // Clearing the flag makes a second call return 0, so a win is not added twice.
    if (!std::exchange(Data.pendingVictorySettle, false)) return 0;
    const int gain = std::exchange(Data.pendingVictoryRewardGain, 0);
    Data.totalRewardScore = AddSaturated(Data.totalRewardScore, gain);
    SaveToLocal();
    return gain;
}

PenguinStages PenguinContestModel::CollectPendingRewards() {
    const PenguinStages stages = GetRewardConfigs();
    // The index is that of the last claimed stage, so -1 means none. With index 1 and 4 stages
    // reached, stages 2 and 3 are returned and the index becomes 3. It moves before the caller
    // credits anything, so a caller that drops the result loses those rewards.
    const int claimed = Data.claimedRewardIndex + 1;
    const int reached = DTPenguinContest::CountReached(stages, Data.totalRewardScore);
    if (reached <= claimed) return {};
    Change(Data.claimedRewardIndex, reached - 1);
    return {stages.begin() + claimed, stages.begin() + reached};
}

bool PenguinContestModel::AreAllRewardStagesClaimed() const {
    const PenguinStages stages = GetRewardConfigs();
    // An empty track does not count as claimed; otherwise a contest whose stages are not found
    // would look completed.
    return !stages.empty() && Data.claimedRewardIndex + 1 >= std::ssize(stages);
}
