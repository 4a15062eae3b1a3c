/*
 * Runs one timed cooking shift: it starts the run, turns order scores into stages and gives a prop
 * for submitted orders. TrySyncAcivityStates begins a run with fresh data when level, cooldown and
 * day allow it. AddOrderScore then raises the score and the stage, and once a reward stage is
 * reached OnOrderSubmitted selects a prop by the stage's return rate, gives it and announces it.
 * Whether a run is going is read from its end time alone.
 */
#include "events/cooking/CookingManiaActivityModel.h"

#include "engine/base/Numbers.h"
#include "events/cooking/CookingManiaRewardSelector.h"
#include "events/kit/ProgressReport.h"
#include "events/kit/draws/PropGift.h"
#include "events/kit/ladder/MapEventRules.h"
#include "framework/core/Log.h"
#include "framework/core/TimeUtil.h"
#include "framework/events/EventComponent.h"
#include "framework/events/GameEvents.h"
#include "merge/board/BoardEvents.h"
#include "merge/orders/MergeTaskComponent.h"
#include "player/WrongClock.h"
#include "player/saves/RepairBounds.h"
#include "tables/DataTableComponent.h"
#include "tables/tiers/DTPlayerActivityTier.h"

namespace {
std::int64_t Now() {
    return TimeUtil::GetRecentTimeStampInSeconds();
}
}  // namespace

void CookingManiaActivityModel::Repair(CookingManiaActivityModelData& data) const {
    // Other methods take the stage as lying between 0 and LastStage, for instance when they ask
    // for the threshold of the next one.
    data.currentStage = std::clamp(data.currentStage, 0, LastStage);
    data.score = std::max(data.score, 0);
    BoundMoments({&data.currentActivityEndTimestamp, &data.nextAvailableStartTimestamp});
}

MergeItemData CookingManiaActivityModel::ScoreItem(int orderScore) {
    const float score = static_cast<float>(orderScore) * ScoreRate;
    // Halves go to the even neighbour, so 2.5 becomes 2 and 3.5 becomes 4. A negative score yields
    // a count of 0, which the entrance refuses.
    return {MergeItemDataType::Item, MergeItemData::COOKING_MANIA_SCORE_ITEM,
            std::max(ToInt(RoundHalfEven(score)), 0)};
}

bool CookingManiaActivityModel::AcivityStarted() const {
    // The end second itself no longer counts, and an end time of 0 means no run.
    return Now() < Data.currentActivityEndTimestamp;
}

const CookingManiaActivityConfig* CookingManiaActivityModel::GetConfig(int stage) const {
    return TableOrEmpty<DTCookingManiaActivity>().GetConfig(Data.configID, stage);
}

int CookingManiaActivityModel::GetThreshold(int stage) const {
    const CookingManiaActivityConfig* config = GetConfig(stage);
    return config ? config->token : 0;
}

float CookingManiaActivityModel::GetProgressToNextStage() const {
    // The last stage has no next threshold, so its bar is simply full.
    if (Data.currentStage == LastStage) return 1;
    const auto from = static_cast<float>(GetThreshold(Data.currentStage));
    const auto to = static_cast<float>(GetThreshold(Data.currentStage + 1));
    // Equal, falling or missing thresholds would divide by zero or turn the bar around. With
    // thresholds 100 and 300, a score of 150 gives 0.25.
    if (to - from < 1) return 0;
    return std::clamp((static_cast<float>(Data.score) - from) / (to - from), 0.0f, 1.0f);
}

void CookingManiaActivityModel::TrySyncAcivityStates() {
    if (WrongClock::HasOpened(Data.currentActivityEndTimestamp)) {
        // Both times are cleared together, so neither the run nor its cooldown outlasts the clock
        // problem. The mark for today stays, and a second start on the same day is still refused.
        Data.currentActivityEndTimestamp = Data.nextAvailableStartTimestamp = 0;
        SaveToLocal();
    }
    if (MapEventRules::ShownLevel() < UnlockLevel) return;
    if (Now() < Data.nextAvailableStartTimestamp || Data.hasStartedToday) return;
    const auto* schedule = TableOrEmpty<DTCookingManiaActivity>().GetStartSchedule();
    if (!schedule) return;
    const int configID =
        MapEventRules::FromTier(&PlayerActivityTier::CookingManiaActivityConfigDictionary,
                                schedule->configIndexInPlayerTier);
    // Leaving before the reset keeps the old data when the player's tier has no config.
    if (configID < 0) return;

    // The reset wipes score, stage and flags of the last run, so everything that follows must be
    // set after it.
    Data = {};
    Data.configID = configID;
    Data.pendingStartPopup = Data.hasStartedToday = true;
    Data.currentActivityEndTimestamp = Now() + DurationSeconds;
    // The cooldown is counted from the end of the run, not from its start.
    Data.nextAvailableStartTimestamp = Data.currentActivityEndTimestamp + CooldownSeconds;
    SaveToLocal();
    ReportWithWave("CookingMania_Open", "SingleWave");
}

void CookingManiaActivityModel::AddOrderScore(int deltaScore) {
    if (deltaScore < 1 || !AcivityStarted() || Data.currentStage == LastStage) return;
    // The sum stops at the integer limit instead of wrapping to a negative score.
    Data.score = AddSaturated(Data.score, deltaScore);
    SaveToLocal();
    // Searches from the top so that a large score can skip stages and is reported once. With
    // thresholds 100, 200 and 300 for stages 1 to 3, a score of 250 at stage 0 fails stage 3 and
    // takes stage 2, and the loop then ends because the current stage has caught up. Stages
    // without a config are passed over.
    for (int stage = LastStage; stage > Data.currentStage; --stage) {
        const CookingManiaActivityConfig* config = GetConfig(stage);
        if (!config || Data.score < config->token) continue;
        Data.currentStage = stage;
        Data.pendingStageUpgradePopup = true;
        ReportWithWave("CookingMania_StageActive", "SingleWave", {{"StageNum", stage}});
    }
}

void CookingManiaActivityModel::OnOrderSubmitted(int taskID) {
    const int stage = GetRewardStage();
    if (!AcivityStarted() || stage < 1) return;
    const CookingManiaActivityConfig* config = GetConfig(stage);
    // The finite test is needed because NaN compares false with everything and would slip past the
    // check for negative rates.
    if (!config || !std::isfinite(config->returnRate) || config->returnRate < 0)
        return Log::Error("CookingMania invalid reward config: configID={0}, stage={1}",
                          Data.configID, stage);
    const MergeTaskData* order = taskID >= 1 ? GameManager::MergeTask->GetRow(taskID) : nullptr;
    if (!order)
        return Log::Error("CookingMania failed to resolve submitted order: taskID={0}", taskID);
    const auto choice = CookingManiaRewardSelector::Select(*order, config->returnRate);
    if (choice.propId <= 0)
        return Log::Error("CookingMania failed to select reward: {0}", choice.failure);

    const PropGift gift = PropGift::Give(choice.propId);
    // The layout event is fired only when the gift holds a prop.
    if (gift.prop) GameManager::Event->Fire(ChessboardLayoutChangeEventArgs{});
    ReportWithWave("CookingMania_RewardGet", "Singlewave",
                   {{"StageNum", stage},
                    {"TaskScore", CookingManiaRewardSelector::WorthOf(*order)},
                    {"TaskID", taskID},
                    {"RewardPropID", choice.propId}});
    // This is sent even without a placed prop; the prop id travels along, so the receiver still
    // knows what was won.
    GameManager::Event->Fire(CookingManiaStateChangeEventArgs{
        CookingManiaStateChangeType::DistributeReward, {taskID, gift.prop, choice.propId}});
}
