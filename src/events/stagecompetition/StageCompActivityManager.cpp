/*
 * Decides when a round may begin, turns the player's order waves into points, and closes the round
 * with its rewards. CheckNeedToStartStageComp is the question and StartActivity the act; once a
 * round runs, finished orders and paid waves go through UpdatePlayerRealPoint to the model, which
 * ranks and saves. Both endings, by rank or out of time, meet in PayAndEnd. All state lives in the
 * model, so whatever needs the round's ID, points or rank has to read it before the model's
 * EndActivity wipes them.
 */
#include "events/stagecompetition/StageCompActivityManager.h"

#include "engine/assets/Assets.h"
#include "engine/scene/SceneObject.h"
#include "events/kit/ProgressReport.h"
#include "events/kit/contest/ContestPopup.h"
#include "events/kit/contest/Contests.h"
#include "events/stagecompetition/screens/StageCompActivityJumpStageRoot.h"
#include "framework/core/Pauses.h"
#include "framework/events/EventComponent.h"
#include "framework/steps/HandOver.h"
#include "merge/fronts/MergeMastersFront.h"
#include "merge/orders/MergeTaskComponent.h"
#include "merge/orders/OrderWaves.h"
#include "plugins/popups/PopupStep.h"
#include "rewards/RewardManager.h"
#include "tables/GameConfig.h"
#include "ui/forms/FormShowing.h"
#include "ui/popups/FormChain.h"

namespace {
const DTStageCompActivity& Table() {
    return TableOrEmpty<DTStageCompActivity>();
}

// The current wave is part of the round, hence the minus one: at wave 12 a round of 5 covers waves
// 12 to 16, and only the last of them, 16, is looked up.
bool SoManyWavesAreLeft(int count) {
    return !GameManager::MergeTask->GetTargetSingleWaveTasks(Contests::Wave() + count - 1).empty();
}

// Holds the conditions the model and the views build on: no more waves than the views have room
// for, and at least one curve, since each rival draws one from that list. A null round, from a
// table without rows, is refused first.
bool CanBeRun(const StageCompSingleRoundData* round) {
    return round && round->waveNum <= StageCompActivityModel::MostWaves &&
           SoManyWavesAreLeft(round->waveNum) &&
           !Table().GetAllAvailableCurveDataList(round->waveNum).empty();
}
}  // namespace

bool StageCompActivityManager::CheckNeedToStartStageComp() const {
    if (Contests::Wave() < GameConfig::UnlockStageCompSingleWave || IsRoundRunning()) return false;
    const MergeMastersFront& masters = MergeMastersFront::Get();
    if (masters.MergeMastersRound() || masters.MergeMastersAreDue()) return false;
    const std::int64_t lastWave = Data().lastFinishSingleWaveTimeStamp;
    // Without a recorded wave there is no gap to measure. The week must be exceeded: exactly seven
    // days after the last start or end still refuse.
    if (lastWave < 1 ||
        SecondsSince(Data().lastStageCompFinishedTimeStamp) <= ACTIVITY_CD_THRESHOLD)
        return false;
    const StageCompSingleRoundData* round = Table().GetPlayerRecentSingleRoundData();
    return CanBeRun(round) && SecondsSince(lastWave) > round->triggerActivityThresholdInSeconds;
}

void StageCompActivityManager::StartActivity() {
    const StageCompSingleRoundData* round = Table().GetPlayerRecentSingleRoundData();
    // Tested again here because the model draws from the curve list without looking whether it is
    // empty.
    if (!CanBeRun(round)) return;
    Model().StartActivity(*round, Table().GetAllAvailableCurveDataList(round->waveNum));
    Announce(StageCompEventType::ActivityStart);
    ReportWithWave("StageComp_Open", "SingleWave");
}

std::int64_t StageCompActivityManager::GetActivityEndTimeStamp() const {
    return Data().startTimeStamp < 1 ? Contests::Now() : Data().startTimeStamp + Model().Duration();
}

// The end second itself already counts as over, in step with WasFinishedInTime, which wants a
// finish before it.
bool StageCompActivityManager::TimeIsOver() const {
    return IsRoundRunning() && Contests::Now() >= GetActivityEndTimeStamp();
}

// The time is recorded with or without a round, because the wait for the next invitation is
// measured from it.
void StageCompActivityManager::OnWavePaid() {
    Model().RecordFinishSingleWaveTimeStamp();
    UpdatePlayerRealPoint();
}

// A wave counts from its last order on, also while its silver dish is still to be paid. Points that
// have not changed keep the time at which they were reached, and with it the rank.
void StageCompActivityManager::UpdatePlayerRealPoint() {
    if (!IsRoundRunning()) return;
    const int next =
        Contests::Wave() + (OrderWaves::Instance().PredictOrderSingleWaveReward() ? 1 : 0);
    // This is the number of waves since the start. A round of 5 begun at wave 12 has target 17; at
    // wave 14 with the last order done, next is 15 and the result 15 + 5 - 17 = 3. The sum is made
    // in 64 bits so that saved values cannot overflow it.
    const std::int64_t waves = std::int64_t{next} + Data().waveNumCache - Data().targetWaveNum;
    const auto points = static_cast<int>(std::clamp<std::int64_t>(waves, 0, next));
    if (points == Data().playerPoint) return;
    Model().SetPlayerPointAndUpdateAllPoint(points);
    ReportStanding("StageComp_StageCompleted");
}

// Each read also re-ranks and saves. The reference is to the model's own list, which the end of
// the round empties, so a caller that sorts or keeps it needs a copy.
const std::vector<StageCompActivityPlayerData>& StageCompActivityManager::PlayerDataList() {
    Model().CalculateRealPoint();
    return Data().playerDataList;
}

std::vector<MergeItemData> StageCompActivityManager::RewardsOf(int rank) const {
    const StageCompSingleRoundData* round = Table().GetSingleRoundFromID(Data().roundID);
    return round ? round->RewardsOf(rank) : std::vector<MergeItemData>();
}

std::vector<MergeItemData> StageCompActivityManager::FinishThisRound() {
    Contests::Report("StageComp_AllCompleted",
                     {{"SingleWave", Contests::Wave()}, {"PlayerLevel", Contests::Level()}});
    // The rank is taken as an argument, before PayAndEnd lets the model clear the racers.
    return PayAndEnd(Model().GetPlayerRank());
}

std::vector<MergeItemData> StageCompActivityManager::FailThisRound() {
    ReportStanding("StageComp_Fail");
    return PayAndEnd(StageCompSingleRoundData::TimeOutRank);
}

// Who finished in time and left before the result was shown keeps that rank.
std::vector<MergeItemData> StageCompActivityManager::SettleAfterTimeIsOver() {
    // Ranks are brought up to the present first, as FinishThisRound pays by the rank stored in the
    // list.
    Model().CalculateRealPoint();
    return Model().WasFinishedInTime() ? FinishThisRound() : FailThisRound();
}

std::vector<MergeItemData> StageCompActivityManager::PayAndEnd(int rank) {
    // Looked up before EndActivity, which sets the round ID to -1 and so would leave no row to
    // find. The announcement comes last, so that listeners already see the round as ended.
    const std::vector<MergeItemData> rewards = RewardsOf(rank);
    RewardManager::Instance().AddNeedGetReward(rewards, Source);
    Model().EndActivity(rank);
    Announce(StageCompEventType::ActivityEnd);
    return rewards;
}

bool StageCompActivityManager::CheckNeedToPlayStageCompAnim(bool fromFinishTask) {
    if (!IsRoundRunning()) return false;
    ActionList nextCheck;
    nextCheck.Append(On(this, [fromFinishTask] {
        OrderWaves::Instance().CheckOrderMultiWaveRewardAndTaskPassOpen(fromFinishTask);
    }));
    FormChain::ShowNext(HandOver(std::move(nextCheck)), "StageCompActivityJumpStageMenu");
    return true;
}

// A finished round whose result was never shown is taken up, too.
bool StageCompActivityManager::CheckNeedToPlayStageCompAnimFromReissue() {
    // Once a round has ended, its racers are gone and both questions answer false, so the result
    // is not offered twice.
    return (Model().HavePlayerStageRootAnimToPlay() || Model().RecentRoundIsFinished()) &&
           CheckNeedToPlayStageCompAnim(false);
}

void StageCompActivityManager::ShowStages(SceneObject& holder, FormShowing& showing) {
    const auto show = [&showing](const AssetRequest& made) {
        auto* view =
            made.Succeeded() ? made.GetObject()->Find<StageCompActivityJumpStageRoot>() : nullptr;
        if (view) view->ShowInWavePanel(showing);
    };
    showing.Own(Assets::Instantiate("StageCompActivityJumpStageRoot", &holder, On(showing, show)));
}

// The second event lets the silver dish in the order bar raise or lower its flag.
void StageCompActivityManager::Announce(StageCompEventType type) {
    GameManager::Event->Fire(StageCompActivityEventArgs{type});
    GameManager::Event->Fire(CommonEventType::OrderSingleWaveRewardProgressChanged);
}

void StageCompActivityManager::ReportStanding(const std::string& event) const {
    Contests::Report(event, {{"StageID", Data().playerPoint},
                             {"RankNum", Model().GetPlayerRank()},
                             {"SingleWave", Contests::Wave()},
                             {"PlayerLevel", Contests::Level()}});
}
