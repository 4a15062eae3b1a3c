/*
 * Holds the rules of one excavation run and changes its saved data. Energy spent on the main board
 * counts down to pickaxes, score is turned into stages, and a sliding window of shaft rows decides
 * what the board shows. The methods write to Data, save, and fire an event when pickaxes or score
 * change, so that displays can read the new values. A stage of -1 marks an ended run, which closes
 * the stage rewards and lets StartActivity begin again.
 */
#include "events/excavation/ExcavationActivityModel.h"

#include <algorithm>

#include "engine/base/Numbers.h"
#include "engine/scene/Transform.h"
#include "events/boardpass/SmallBoardPassModel.h"
#include "events/kit/board/BoardReport.h"
#include "events/kit/board/SavedBoard.h"
#include "framework/core/GameManager.h"
#include "framework/core/Log.h"
#include "framework/events/CommonEventArgs.h"
#include "framework/events/EventComponent.h"
#include "player/PlayerDataComponent.h"
#include "player/saves/RepairBounds.h"
#include "plugins/DynamicAtlasManager.h"
#include "rewards/RewardManager.h"
#include "tables/DataTableComponent.h"
#include "tables/PropType.h"
#include "tables/items/MergeItemDataType.h"
#include "tables/props/DTMergePropData.h"
#include "tables/tiers/DTPlayerActivityTier.h"

FIELDS_OF(ExcavationActivityModelData, recentScheduleID, recentInfoID,
          activityBoardSaveString | NullWhenEmpty, pickaxeNum, pendingItemList,
          pendingItemNotYetClaimedRewardList, stage, score, seriesRewardTaken, itemRewardTaken,
          itemsCollected, currentBottomRow, nextPickaxeCost, previewPoped, lastPackPopupTime,
          startPanelPoped, recordedPickaxeUsedNum)

namespace {
using Model = ExcavationActivityModel;

constexpr int PickaxesAtStart = 3;
constexpr int DefaultPickaxeID = 6001;
constexpr int ReportedStages = 7;
}  // namespace

const DTExcavationActivity& Model::DataTable() {
    return TableOrEmpty<DTExcavationActivity>();
}

// The stage is left alone here, because -1 is a valid value that marks the end. The upper limit on
// the bottom row keeps the sums in ShaftRowAt far from integer overflow.
void Model::Repair(ExcavationActivityModelData& data) const {
    DropQueue(data.pendingItemList, data.pendingItemNotYetClaimedRewardList).Repair();
    ClampAtZero({&data.pickaxeNum, &data.score, &data.recordedPickaxeUsedNum});
    data.currentBottomRow = std::clamp(data.currentBottomRow, 0, 1'000'000);
}

// ---- The run

const EventSchedule* Model::Schedule() const {
    return DataTable().GetSchedule(Data.recentScheduleID);
}

const EventSchedule* Model::CurrentSchedule(bool previewIncluded) const {
    return DataTable().GetCurrentActivitySchedule(previewIncluded, Edges::None);
}

const EventConfig* Model::CurrentInfo() const {
    return DataTable().GetConfig(Data.recentInfoID);
}

// Does nothing while a run is still open, when no schedule is current, or when the schedule's id
// is lower than that of the last run.
void Model::StartActivity() {
    const EventSchedule* schedule = CurrentSchedule(false);
    if (!Ended() || !schedule || !MayStart(*schedule)) return;
    const PlayerActivityTier* tier = TableOf<DTPlayerActivityTier>()->GetTier();
    const auto infoIDs = tier ? tier->ExcavationActivityInfoDictionary() : std::vector<int>();
    // The index counts from 1, so index 1 reads infoIDs[0]. An index of 0 wraps to a huge unsigned
    // number and fails the bounds check below, as any index does when there is no tier and the
    // list is empty.
    const auto place = static_cast<std::size_t>(schedule->ConfigIndexInPlayerTier() - 1);
    const EventConfig* info =
        place < infoIDs.size() ? DataTable().GetConfig(infoIDs[place]) : nullptr;
    if (!info)
        return Log::Error("ExcavationActivity: missing player tier/info for schedule {0}",
                          schedule->scheduleID);

    // Nothing carries over from the last run. This also empties the saved board text, so the board
    // is laid out anew. It comes after all checks, so a failed start leaves the old data whole.
    Data = {};
    Data.recentScheduleID = schedule->scheduleID;
    Data.recentInfoID = info->configID;
    Data.pickaxeNum = PickaxesAtStart;
    Data.nextPickaxeCost = info->energyCostPerItem;
    SaveToLocal();
    GameManager::Event->Fire(CommonEventType::ExcavationActivityPickaxeNumChange);
    DynamicAtlasManager::Instance().ResetDynamicAtlasCache(DynamicAtlasKey::EXCVBAtlas);
    BoardReport::Send("Excavation_Open");
}

// The two flags need no save of their own, as Set saves right after them. Score, finds and queue
// stay in Data until the next start.
void Model::EndActivity() {
    Data.previewPoped = Data.startPanelPoped = false;
    Set(Data.stage, -1);
}

Model::Rewards Model::ClaimUnclaimedRewardsAndEnd(bool sync) {
    // Must be gathered before EndActivity, which overwrites the stage with -1 and so loses how
    // many stages were won.
    const Rewards owed = GetAllUnClaimedRewards();
    EndActivity();
    RewardManager::Instance().AddRewardsWithoutAnim(owed, "ExcavationActivity UnclaimedReward");
    if (sync) GameManager::PlayerData->SyncAllItemData();
    return owed;
}

// ---- Pickaxes

MergeItemData Model::Pickaxes(int count) const {
    return {MergeItemDataType::Item, Schedule() ? Schedule()->pickaxeItemID : DefaultPickaxeID,
            count};
}

// Takes the new total, not a difference. The comparison has to come before Set, or a gain could no
// longer be seen.
void Model::SetPickaxeNum(int count, Transform* source) {
    if (count > Data.pickaxeNum)
        BoardReport::Send("Excavation_GetPickaxe", {{"PickaxeNumber", count}});
    Set(Data.pickaxeNum, std::max(count, 0));
    GameManager::Event->Fire(CommonEventType::ExcavationActivityPickaxeNumChange,
                             source ? Values{Ref<Transform>(source)} : Values{});
}

void Model::UsePickaxe() {
    SetPickaxeNum(Data.pickaxeNum - 1);
    Set(Data.recordedPickaxeUsedNum, AddSaturated(Data.recordedPickaxeUsedNum, 1));
    SmallBoardPassModel::Instance().UpdateType2Tasks(PassHostName, Data.recentScheduleID);
}

// Stones may remain in three cases: the board is not laid out yet, the shaft has a row just below
// the board, or the saved board holds a stone. The saved text is searched only when the first two
// fail.
int Model::PickaxesToUse() const {
    const auto isStone = [](const SavedBoard::FreeProp& prop) {
        const auto* row = TableOf<DTMergePropData>()->GetDataRow(prop.propID);
        return row && row->propType == PropType::Mineral_27;
    };
    const std::string& board = Data.activityBoardSaveString;
    const bool hasStones = board.empty() || ShaftRowAt(Rows) ||
                           std::ranges::any_of(SavedBoard::FreeProps(board, true), isStone);
    return hasStones ? Data.pickaxeNum : 0;
}

// What is spent beyond the cost is not carried over.
void Model::OnEnergyConsume(int num, Transform& eventTrans) {
    // With 5 left to pay, spending 3 leaves 2. Spending 8 after that gives one pickaxe and starts
    // again at the full cost, however large the excess was.
    if (Data.nextPickaxeCost >= num) return Set(Data.nextPickaxeCost, Data.nextPickaxeCost - num);
    if (!CurrentInfo()) return;
    // Not saved here, as SetPickaxeNum saves right after it.
    Data.nextPickaxeCost = CurrentInfo()->energyCostPerItem;
    SetPickaxeNum(AddSaturated(Data.pickaxeNum, 1), &eventTrans);
}

std::optional<MergeItemData> Model::OrderReward(int score) const {
    const float ratio = CurrentInfo() ? CurrentInfo()->taskItemRatio : 0;
    // Halves go to the even number: a ratio of 0.5 turns a score of 5 into 2 pickaxes and a score
    // of 7 into 4. A score of 1 rounds to 0 and gives no reward.
    const int count = ToInt(RoundHalfEven(ratio * static_cast<float>(score)));
    if (count < 1) return std::nullopt;
    return Pickaxes(count);
}

// ---- Stages

void Model::AddScore(int points) {
    // Points may be negative: TryClaimStageReward spends score this way.
    Set(Data.score, AddSaturated(Data.score, points));
    GameManager::Event->Fire(CommonEventType::ExcavationActivityScoreChange);
}

const ExcavationRewardInfo* Model::GetRewardInfo(int stageOrSeries) const {
    if (!Schedule()) return nullptr;
    return DataTable().GetExcavationRewardInfo(Schedule()->RewardInfoID(), stageOrSeries);
}

const ExcavationRewardInfo* Model::GetCurrentRewardInfo() const {
    // Stages and series share one numbering, so a stage that reached FirstSeries would read the
    // reward of a series.
    const bool isStage = !Ended() && Data.stage < ExcavationRewardInfo::FirstSeries;
    return isStage ? GetRewardInfo(Data.stage) : nullptr;
}

// Wins one stage per call and keeps the rest of the score. With a target of 100 and a score of
// 130, 30 remain, which may already be enough for the next call.
bool Model::TryClaimStageReward() {
    const ExcavationRewardInfo* stage = GetCurrentRewardInfo();
    if (!stage || Data.score < stage->Target()) return false;
    // From here on `stage` still points to the stage just won, while Data.stage names the next
    // one.
    ++Data.stage;
    AddScore(-stage->Target());
    RewardManager::Instance().AddNeedGetReward(stage->Rewards(), "Excavation Activity Reward");
    if (Data.stage <= ReportedStages) BoardReport::Send(Format("Excavation_Stage{0}", Data.stage));
    return true;
}

// ---- The board

std::vector<ActivityBoardKind::Cell> Model::SeedBoard() {
    // Must come first, as ShaftRowAt counts from the bottom row. With an offset of 0 the bottom
    // row is 7, and the top of the grid shows shaft row 0.
    SetCurrentBottomRow((Schedule() ? Schedule()->levelOffset : 0) + Rows - 1);
    std::vector<ActivityBoardKind::Cell> cells;
    for (int row = 0; row < Rows; ++row) {
        for (int column = 0; ShaftRowAt(row) && column < Columns; ++column) {
            const auto cell = ShaftRowAt(row)->GetCell(column);
            if (cell.propID > 0) cells.push_back({row, column, cell.propID, cell.attachmentID});
        }
    }
    return cells;
}

const EventLevelInitRow* Model::ShaftRowAt(int gridRow) const {
    // Grid row 7 is the bottom row itself. With a bottom row of 12, grid row 0 shows shaft row 5
    // and grid row 8, the first one below the board, is shaft row 13. Callers must expect null
    // outside the shaft.
    return DataTable().GetLevelInitRow(Data.currentBottomRow + gridRow - (Rows - 1));
}

int Model::GetCurrDepth() const {
    const EventLevelInitRow* bottom = ShaftRowAt(Rows - 1);
    return bottom ? bottom->depth : 0;
}

void Model::AddPropToPendingItem(const PropLogic& prop) {
    Queue().PutBack(prop);
    SaveToLocal();
}

// The entry is gone from the save when this returns, so the caller has to place it.
DropQueue::Entry Model::PopFirstActivityBoardProp() {
    DropQueue::Entry entry = Queue().Pop();
    SaveToLocal();
    return entry;
}
