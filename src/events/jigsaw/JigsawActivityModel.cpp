/*
 * Keeps the player's run in Data and takes it from start to end. StartActivity adopts the current
 * schedule with a configuration from the player's tier, and InitStageData cuts the puzzle of the
 * stage. OnJigsawPieceComplete lays the pieces, after which CheckStageFinishedAndEnterNextStage
 * pays and moves on. No flag says that a run is over: it follows from a schedule id of 0 or a
 * stage without a row.
 */
#include "events/jigsaw/JigsawActivityModel.h"

#include "engine/base/Numbers.h"
#include "events/jigsaw/JigsawCut.h"
#include "events/kit/ladder/MapEventRules.h"
#include "framework/core/TimeUtil.h"
#include "framework/events/EventComponent.h"
#include "player/WrongClock.h"
#include "rewards/RewardManager.h"
#include "services/remote/FirebaseComponent.h"
#include "tables/DataTableComponent.h"
#include "tables/tiers/DTPlayerActivityTier.h"

namespace {
const DTJigsawActivity& Table() {
    return TableOrEmpty<DTJigsawActivity>();
}

void Report(const std::string& event, std::optional<int> stage = {}) {
    Json::Object parameters{{"PlayerLevel", MapEventRules::ShownLevel()}};
    if (stage) parameters.emplace_back("StageID", *stage);
    parameters.emplace_back("SingleWave", MapEventRules::Wave());
    GameManager::Firebase->RecordMessageByEvent(event, parameters);
}

std::string WithSuffix(const std::string& name, const JigsawActivitySchedule* schedule) {
    return schedule ? name + schedule->suffix : name;
}
}  // namespace

int JigsawActivityModel::GetUsableItemNum() const {
    // The end moment itself counts as over. A schedule without a row has the end time 0, which
    // also gives no usable pieces.
    const bool isOver = Ended() || GetEndTime() <= TimeUtil::GetRecentTimeStampInSeconds();
    return isOver ? 0 : Data.itemNum;
}

const JigsawActivityStageInfo* JigsawActivityModel::GetStageInfo(int stage) const {
    // The saved configuration names the group, and group and stage name the row. A gap at either
    // step gives null, which Ended() takes for the end of the run.
    const JigsawActivityConfig* config = Table().GetConfig(Data.recentConfigID);
    return config ? Table().GetStageInfo(config->stageInfoGroupID, stage) : nullptr;
}

int JigsawActivityModel::GetPuzzleSize() const {
    const JigsawActivityStageInfo* info = GetStageInfo(Data.stage);
    // A row outside the range still gives a puzzle that can be cut: a size of 12 is played as 10.
    return info ? std::clamp(info->puzzleSize, JigsawCut::SmallestSize, JigsawCut::LargestSize) : 0;
}

std::int64_t JigsawActivityModel::GetEndTime() const {
    const JigsawActivitySchedule* schedule = Table().GetSchedule(Data.recentScheduleID);
    return schedule ? schedule->EndMomentTimeStamp() : 0;
}

std::int64_t JigsawActivityModel::GetShownEndTime() const {
    const JigsawActivitySchedule* current = Table().GetCurrentSchedule();
    return current ? current->EndMomentTimeStamp() : GetEndTime();
}

std::string JigsawActivityModel::Skinned(const std::string& name) const {
    return WithSuffix(name, Table().GetSchedule(Data.recentScheduleID));
}

std::string JigsawActivityModel::SkinnedForCurrentSchedule(const std::string& name) const {
    return WithSuffix(name, Table().GetCurrentSchedule());
}

bool JigsawActivityModel::Ended() const {
    // EndActivity's stage of -1 has no row, and neither has the stage after the last: with 7 rows,
    // stage 8 ends the run.
    return Data.recentScheduleID == 0 || !GetStageInfo(Data.stage);
}

bool JigsawActivityModel::IsNewScheduleRunning() const {
    const JigsawActivitySchedule* current = Table().GetCurrentSchedule();
    // Ids grow with time, so after run 12 a current schedule 13 is new, while 12 or 11 is not.
    return current && current->scheduleID > Data.recentScheduleID;
}

bool JigsawActivityModel::IsRunning() const {
    const JigsawActivitySchedule* current = Table().GetCurrentSchedule();
    return current && current->scheduleID == Data.recentScheduleID && !Ended();
}

std::optional<MergeItemData> JigsawActivityModel::PiecesFor(int orderScore) const {
    const JigsawActivityConfig* config = Table().GetConfig(Data.recentConfigID);
    const float share = config ? config->taskItemRatio * static_cast<float>(orderScore) : 0;
    // Halves go to the even neighbour: 2.5 pays 2 pieces, 3.5 pays 4, and 0.5 pays none.
    const int pieces = ToInt(RoundHalfEven(share));
    if (pieces < 1) return std::nullopt;
    return MergeItemData(MergeItemDataType::Item, MergeItemData::PUZZLE_ITEM, pieces);
}

void JigsawActivityModel::StartActivity() {
    if (!IsNewScheduleRunning()) return;
    const JigsawActivitySchedule& schedule = *Table().GetCurrentSchedule();
    Data.recentScheduleID = schedule.scheduleID;
    Data.recentConfigID = MapEventRules::FromTier(
        &PlayerActivityTier::JigsawActivityConfigDictionary, schedule.ConfigIndexInPlayerTier());
    Data.stage = 1;
    // Replaces the count, so pieces left over from the last run are dropped.
    Data.itemNum = 1;  // to try it out
    // Must follow the configuration and the stage, since the puzzle's size is read through both.
    InitStageData();
    Report("Puzzle_Open");
    AnnounceStartOrEnd();
}

void JigsawActivityModel::InitStageData() {
    SaveToLocal();
    if (Ended()) return;
    Data.jigsawPieceShapeData = JigsawCut::CutShapes(GetPuzzleSize());
    Data.jigsawStatusData = JigsawCut::FirstStatuses(GetPuzzleSize());
}

void JigsawActivityModel::EndActivity() {
    // The schedule id stays, so the schedule just ended does not count as new again.
    Change(Data.stage, -1);
    AnnounceStartOrEnd();
}

// The order cards ask again which pieces they pay.
void JigsawActivityModel::AnnounceStartOrEnd() {
    GameManager::Event->Fire(CommonEventType::JigsawActivityStatusChange);
    GameManager::Event->Fire(CommonEventType::TaskUnitExtraActivityStateChange);
}

void JigsawActivityModel::TryFixStaleScheduleAfterUnifiedScheduleTable() {
    const JigsawActivitySchedule* own = Table().GetSchedule(Data.recentScheduleID);
    const bool wasWrongClock = WrongClock::HasOpened(own);
    if (!Ended() && (!own || wasWrongClock)) EndActivity();
    // Cleared last: with an id of 0 Ended() is true, and the run above would be neither ended nor
    // announced.
    if (wasWrongClock) Change(Data.recentScheduleID, 0);  // for the run of the right date to begin
}

void JigsawActivityModel::FixJigsawPuzzleLost() {
    if (Ended()) return;
    if (!JigsawCut::IsSound(GetShapes(), GetStatuses(), GetPuzzleSize())) InitStageData();
    // A fresh cut already offers three corners, so this only adds pieces to a kept puzzle that
    // offers fewer.
    JigsawCut::RefillOffer(Data.jigsawStatusData);
}

void JigsawActivityModel::AddItems(int count) {
    // A negative count spends pieces. The sum neither overflows nor falls below 0.
    Change(Data.itemNum, std::max(AddSaturated(Data.itemNum, count), 0));
    GameManager::Event->Fire(CommonEventType::JigsawActivityItemNumChange);
}

std::optional<int> JigsawActivityModel::OnJigsawPieceComplete(int index) {
    AddItems(-1);
    SaveToLocal();
    return JigsawCut::Place(Data.jigsawStatusData, GetPuzzleSize(), index);
}

bool JigsawActivityModel::CheckStageFinishedAndEnterNextStage() {
    // Testing Ended() first also makes sure that the stage has a row for the rewards below.
    if (Ended() || !JigsawCut::IsComplete(GetStatuses())) return false;
    RewardManager::Instance().AddNeedGetReward(GetStageInfo(Data.stage)->Rewards(),
                                               "JigsawActivity");
    Report("Puzzle_Completed", Data.stage);
    // Comes after the rewards and the report, which both need the number of the finished stage.
    ++Data.stage;
    InitStageData();
    if (Ended()) {
        // Puts -1 in place of the number past the last stage, so a row added for that number later
        // does not reopen the run.
        EndActivity();
        Report("Puzzle_AllCompleted");
    }
    return true;
}
