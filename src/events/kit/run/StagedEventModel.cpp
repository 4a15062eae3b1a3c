/*
 * Runs the staged kind of board event on one saved record. Spent energy becomes items or queued
 * props, and an item becomes a prop of a weighted level. Points gather in the score until a stage
 * is claimed, which takes its target off the score and pays its rewards. Beside this, unlock steps
 * open the board and move its top row. OnStart has to set up the record before a run is played,
 * and the timed boost shares that record, above all the unlock step and the time of the last
 * unlock.
 */
#include "events/kit/run/StagedEventModel.h"

#include <algorithm>
#include <map>

#include "engine/base/Lists.h"
#include "engine/base/Numbers.h"
#include "engine/scene/Transform.h"
#include "events/kit/board/EnergyTarget.h"
#include "events/kit/board/SavedBoard.h"
#include "events/kit/board/Settlement.h"
#include "events/kit/run/BoardEventTraits.h"
#include "events/kit/run/EventTables.h"
#include "framework/core/GameManager.h"
#include "framework/core/TimeUtil.h"
#include "framework/events/EventComponent.h"
#include "player/saves/RepairBounds.h"
#include "player/saves/SavedModel.h"
#include "rewards/RewardManager.h"
#include "tables/items/MergeItemData.h"
#include "tables/reading/WeightedPick.h"
#include "tables/tiers/DTPlayerActivityTier.h"

void StagedRunData::Repair() {
    // Stages are paid as they are reached, so little is ever left over.
    constexpr int MostScore = 20'000;
    constexpr int Far = 1'000'000;  // beyond any table, and safe to count on from
    // The base goes first, because the lower bound of unlockStep depends on its recentScheduleID.
    BoardRunData::Repair();
    // -1 has to survive the repair, as it marks a run that has ended.
    stage = std::clamp(stage, -1, Far);
    score = std::clamp(score, 0, MostScore);
    // Steps count from 1, so 0 is only kept while no schedule was recorded.
    unlockStep = std::clamp(unlockStep, recentScheduleID > 0 ? 1 : 0, Far);
    currentTopRow = std::clamp(currentTopRow, 0, Far);
    BoundMoments({&activityStartTimeStamp, &lastUnlockTimestamp, &currBoostEndTimestamp});
    std::erase_if(propInStatueList, [](int propID) { return propID < 1; });
}

void StagedEventModel::OnStart(const PlayerActivityTier& tier) {
    data.propInStatueList.clear();
    data.stage = data.score = data.currentTopRow = 0;
    data.unlockStep = 1;
    // Both targets start at the plain cost; the random range first comes in when energy is spent.
    data.nextItemTarget = data.nextItemExpectedTarget = Config()->energyCostPerItem;
    data.boardClear = false;
    data.activityStartTimeStamp = data.lastUnlockTimestamp =
        TimeUtil::GetRecentTimeStampInSeconds();
    Boost().Reset(tier);
}

// A stage is owed only when the score lies above its target, and never a repeated one.
void StagedEventModel::AddOwed(Settlement& owed, const Rewards& ofBook) const {
    // Works on a local sum, so settling leaves the saved score and stage as they are.
    int score = AddSaturated(data.score, owed.Score());
    for (int stage = data.stage; stage < StageCount(); ++stage) {
        const EventStageRewardInfo* row = GetRewardInfo(stage);
        // With targets 10 and 20, a score of 30 pays the first stage and leaves 20, which does not
        // lie above 20, so the second is not owed. TryClaimStageReward differs here: it pays as
        // soon as the target is met.
        if (!row || score <= row->nextStageScoreTarget) break;
        owed.Add(row->Rewards());
        score -= row->nextStageScoreTarget;
    }
    owed.Add(ofBook);
}

// Walks on from the saved step for as long as the saved board has a free prop for each next one.
// If all are covered, the result is one past the last step.
int StagedEventModel::FirstClosedStep() const {
    std::vector<SavedBoard::FreeProp> props = SavedBoard::FreeProps(data.activityBoardSaveString);
    int step = data.unlockStep;
    for (const EventUnlockInfo* row = GetUnlockInfo(step); row; row = GetUnlockInfo(++step)) {
        const auto opener =
            std::ranges::find(props, row->unlockByProp, &SavedBoard::FreeProp::propID);
        if (opener == props.end()) break;
        // One prop opens one step, so two steps that ask for the same prop need two of them.
        props.erase(opener);
    }
    return step;
}

BoardEventModel::PropsToCome StagedEventModel::GetPropsToCome() const {
    PropsToCome coming = BoardEventModel::GetPropsToCome();
    AddAll(coming.shown, data.propInStatueList);
    return coming;
}

// Counts the rows as if the steps whose props lie free were already opened, whereas RowsToMove
// goes by the saved step alone.
int StagedEventModel::RowsToCome() const {
    const EventUnlockInfo* opened = GetUnlockInfo(FirstClosedStep() - 1);
    return opened ? std::max(opened->topRowAfterUnlock - data.currentTopRow, 0) : 0;
}

// ---- Energy and items

void StagedEventModel::OnEnergyConsume(int consumeNum, Transform& eventPos) {
    const EventConfig* config = Config();
    if (!config) return;
    Save();
    EnergyTarget target{data.nextItemTarget, data.nextItemExpectedTarget};
    if (!target.Spend(consumeNum, config->energyCostPerItem, config->randomRange)) return;
    // An event with an item of its own stocks it; one without gets a first-level prop in its queue
    // instead. AddItem is not used, since it would fire stockChanged without the position.
    if (traits.itemID != 0) {
        data.itemNum = AddSaturated(data.itemNum, 1);
    } else if (!MainSeries().empty()) {
        Queue().Push(MainSeries().front());
    }
    GameManager::Event->Fire(traits.events.stockChanged, {Ref<Transform>(&eventPos)});
}

void StagedEventModel::AddItem(int itemNum) {
    Set(data.itemNum, AddSaturated(data.itemNum, itemNum));
    GameManager::Event->Fire(traits.events.stockChanged);
}

int StagedEventModel::UseItem() {
    const std::vector<int>& series = MainSeries();
    if (data.itemNum < 1 || series.empty()) return 0;
    std::vector<int> weights;
    for (const EventMainPropWeight& row : Table().mainPropWeights) weights.push_back(row.weight);
    int level = 1;
    // Beginners, and events without weights, get level 1. The weights were pushed in table order,
    // so the picked index also finds the row.
    if (!weights.empty() && !IsBeginner())
        level =
            Table().mainPropWeights[static_cast<std::size_t>(WeightedPick::Fair(weights))].level;
    AddItem(-1);
    // The table may name a level beyond the series: level 6 in a series of four gives the fourth
    // prop.
    return series[static_cast<std::size_t>(std::clamp(level, 1, static_cast<int>(series.size())) -
                                           1)];
}

// A prop of level n counts as 2^(n-1) of level 1, since each level doubles the value. Weights of
// 50 for level 1 and 50 for level 2 give (50 + 100) / 100 = 1.5. Without weights an item counts as
// one prop.
float StagedEventModel::AverageItemValue() const {
    float weights = 0, values = 0;
    for (const EventMainPropWeight& row : Table().mainPropWeights) {
        weights += static_cast<float>(row.weight);
        values += std::ldexp(static_cast<float>(row.weight), row.level - 1);
    }
    return weights < 1 ? 1 : values / weights;
}

// ---- Score and stages

void StagedEventModel::AddScore(int points) {
    Set(data.score, AddSaturated(data.score, points));
    GameManager::Event->Fire(traits.events.scoreChanged);
}

std::vector<const EventStageRewardInfo*> StagedEventModel::GetCurrentRewardInfos() const {
    const EventSchedule* schedule = Schedule();
    if (!schedule) return {};
    return Table().GetStageRewardInfos(schedule->RewardInfoID());
}

const EventStageRewardInfo* StagedEventModel::GetRewardInfo(int stage) const {
    const auto rows = GetCurrentRewardInfos();
    // Repeating stages go round the table: with five rows, stage 7 reads the row of stage 2.
    // Without repetition, a stage past the end finds no row.
    if (StagesRepeat() && stage > 0 && !rows.empty()) stage %= static_cast<int>(rows.size());
    for (const EventStageRewardInfo* row : rows)
        if (row->stage == stage) return row;
    return nullptr;
}

int StagedEventModel::TargetOf(int stage) const {
    const EventStageRewardInfo* row = GetRewardInfo(stage);
    if (!row) return 0;
    // A repeating stage without a target would pay without end.
    return std::max(
        stage < StageCount() ? row->nextStageScoreTarget : row->circleNextStageScoreTarget, 1);
}

// Pays one stage at most, so a score that covers several needs several calls. Points above the
// target carry over: 25 against a target of 10 leaves 15.
bool StagedEventModel::TryClaimStageReward() {
    const EventStageRewardInfo* row = GetCurrentRewardInfo();
    const int target = TargetOf(data.stage);
    if (!row || data.score < target) return false;
    // Target and rewards are both read before the stage moves on, or they would belong to the next
    // one. The stage moves before AddScore, so listeners to scoreChanged find the new stage beside
    // the reduced score.
    const Rewards rewards = AllStageCompleted() ? row->CircleRewards() : row->Rewards();
    ++data.stage;
    AddScore(-target);
    PayStage(rewards);
    ReportStage();
    return true;
}

void StagedEventModel::PayStage(const Rewards& rewards) {
    RewardManager::Instance().AddNeedGetReward(rewards, traits.name + " Activity Reward");
}

void StagedEventModel::ReportStage() const {
    Report("StageCompleted", {{"StageLevel", data.stage}});
    if (AllStageCompleted()) Report("AllStageCompleted");
}

float StagedEventModel::GetStagePercentage() const {
    const EventStageRewardInfo* row = GetCurrentRewardInfo();
    if (!row || row->nextStageScoreTarget < 1) return 1;
    const float part =
        static_cast<float>(data.score) / static_cast<float>(row->nextStageScoreTarget);
    // Every stage takes an equal share of the track, whatever its target. Stage 2 of 5 with 30 of
    // 60 points gives (0.5 + 2) / 5 = 0.5. The clamp holds repeating stages at 1.
    return std::clamp((part + static_cast<float>(data.stage)) / static_cast<float>(StageCount()),
                      0.0f, 1.0f);
}

void StagedEventModel::StorePropsInStatue(const std::vector<int>& props) {
    AddAll(data.propInStatueList, props);
    Save();
}

std::optional<int> StagedEventModel::PopPropFromStatue() {
    if (data.propInStatueList.empty()) return std::nullopt;
    const int propID = data.propInStatueList.front();
    data.propInStatueList.erase(data.propInStatueList.begin());
    Save();
    return propID;
}

// ---- Unlocking

int StagedEventModel::UnlockStepCount() const {
    const EventSchedule* schedule = Schedule();
    return schedule ? static_cast<int>(Table().GetUnlockInfos(schedule->unlockInfoID).size()) : 0;
}

const EventUnlockInfo* StagedEventModel::GetUnlockInfo(int step) const {
    if (const EventSchedule* schedule = Schedule())
        for (const EventUnlockInfo* row : Table().GetUnlockInfos(schedule->unlockInfoID))
            if (row->step == step) return row;
    return nullptr;
}

// A step names rows of the board as it stands once the step before it has moved it.
int StagedEventModel::RowOffsetOf(const EventUnlockInfo& step) const {
    // If the previous step ends at top row 6 and the board is still at 4, the offset is 2. It
    // falls to 0 once the board has moved.
    const EventUnlockInfo* previous = GetUnlockInfo(step.step - 1);
    return previous ? previous->topRowAfterUnlock - data.currentTopRow : 0;
}

void StagedEventModel::AdvanceUnlockStep() {
    ++data.unlockStep;
    // The claim belongs to the step just opened, and the new time restarts the idle wait that can
    // bring on a boost.
    data.boostRewardAlreadyClaimed = false;
    data.lastUnlockTimestamp = TimeUtil::GetRecentTimeStampInSeconds();
    Save();
}

int StagedEventModel::RowsToMove() const {
    const EventUnlockInfo* opened = GetUnlockInfo(data.unlockStep - 1);
    return opened ? std::max(opened->topRowAfterUnlock - data.currentTopRow, 0) : 0;
}

void StagedEventModel::RecordBoardClear() {
    // The last step need not be opened yet: with five steps, unlockStep 5 is enough. The saved
    // flag keeps the report to one for each run.
    if (data.boardClear || data.unlockStep < UnlockStepCount()) return;
    Set(data.boardClear, true);
    Report("AllCompleted");
}

// Stock counts as first-level props at its average value, so 3 items worth 1.5 each come to 4.5,
// which rounds to the even 4.
void StagedEventModel::CountComingProps(int, std::map<int, int>& held) const {
    for (const int stored : data.propInStatueList) ++held[stored];
    if (!MainSeries().empty())
        held[MainSeries().front()] +=
            ToInt(RoundHalfEven(AverageItemValue() * static_cast<float>(GetItemNum())));
}
