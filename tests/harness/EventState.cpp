/*
 * Gathers what the models of the events have saved into plain values that can be kept and compared
 * with ==. EventState::Now reads the events of the main board and ends with BoardEventState::Now,
 * which takes the running row of BoardEvents() or, failing that, one of the three boards that
 * SideBoard reads by hand. Props then joins three sources into one list of prop ids: the text of
 * the board, the waiting ids and the texts of carried items. Fields for which an event has no
 * counterpart keep their defaults.
 */
#include "tests/harness/EventState.h"

#include <algorithm>

#include "engine/base/Lists.h"
#include "events/airdrop/AirDropActivityModel.h"
#include "events/cake/CakeActivityModel.h"
#include "events/excavation/ExcavationActivityModel.h"
#include "events/fever/FeverModeManager.h"
#include "events/gateboard/GateboardActivityModel.h"
#include "events/kit/board/SavedBoard.h"
#include "events/kit/run/StagedEventModel.h"
#include "events/recycle/jumble/RecycleTaskV2Model.h"
#include "events/recycle/ragcart/RecycleTaskModel.h"
#include "events/smallboard/SmallBoardActivityModel.h"
#include "events/timedorder/TimeLimitedMergeTaskModel.h"
#include "merge/board/ActivityBoards.h"
#include "merge/board/BoardText.h"
#include "merge/board/model/MergeModel.h"
#include "tables/DataTableComponent.h"
#include "tables/items/LazyItems.h"
#include "tables/props/DTMergeAttachmentData.h"
#include "tests/harness/BoardEvents.h"

namespace {
using Items = std::vector<MergeItemData>;

// An item counts as often as its itemNum says: itemID 301012 with itemNum 3 adds three entries,
// and with 0 none.
void AddIDs(const Items& items, std::vector<int>& ids) {
    for (const MergeItemData& item : items) ids.insert(ids.end(), item.itemNum, item.itemID);
}

// Of the bee meadow, the sewing room or the old mill's cellar.
BoardEventState SideBoard() {
    using enum MergeComponentType;
    // The boards are tried in this order, and the first that runs wins. A meadow that is present
    // but has no activityID above 0 lets the search go on.
    if (FindActivityBoard(SmallBoard_2)) {
        const auto& meadow = SmallBoardActivityModel::Instance().Data;
        if (meadow.activityID > 0)
            return {.event = "SmallBoard",
                    .type = SmallBoard_2,
                    .run = meadow.activityID,
                    .board = meadow.activityBoardInfoString,
                    .waiting = meadow.waitingPropIdList};
    }
    if (FindActivityBoard(GateBoard_5)) {
        const auto& sewing = GateboardActivityModel::Instance().Data;
        // This queue is kept as texts, so it goes into carried, which Props() takes apart with
        // ItemsOf, and not into waiting.
        if (sewing.activityID > 0)
            return {.event = "GateBoard",
                    .type = GateBoard_5,
                    .run = sewing.activityID,
                    .board = sewing.activityBoardInfoString,
                    .carried = sewing.waitingMIDStringList,
                    .stage = sewing.stageID,
                    .gifts = sewing.rewardCollectedItems,
                    .groups = sewing.groupRewardCollected};
    }
    // The cellar goes by Ended(), where the other two go by an activityID above 0.
    if (FindActivityBoard(ExcavationBoard_4) && !ExcavationActivityModel::Instance().Ended()) {
        const auto& cellar = ExcavationActivityModel::Instance().Data;
        return {.event = "Excavation",
                .type = ExcavationBoard_4,
                .run = cellar.recentScheduleID,
                .board = cellar.activityBoardSaveString,
                .waiting = cellar.pendingItemList,
                .carried = cellar.pendingItemNotYetClaimedRewardList,
                .items = cellar.pickaxeNum,
                .score = cellar.score,
                .stage = cellar.stage,
                .topRow = cellar.currentBottomRow,
                .gifts = cellar.itemRewardTaken,
                .groups = cellar.seriesRewardTaken};
    }
    return {};
}

}  // namespace

// An id below 1 means no cover. A cover without a table row is not taken for such a cloud, and
// only the end of LogicTypeName is compared, so a prefix does no harm.
bool IsNothingBeneath(int attachmentID) {
    if (attachmentID < 1) return false;
    const auto* row = TableOf<DTMergeAttachmentData>()->GetDataRow(attachmentID);
    return row && (row->LogicTypeName.ends_with("CakeBoardEmptyCloud") ||
                   row->LogicTypeName.ends_with("WishBoardEmptyCloud"));
}

// If several run, the first in the list counts. The pointer leads into what BoardEvents() returns,
// so that list has to outlive the call.
const BoardEventRow* RunningBoardEvent() {
    for (const BoardEventRow& row : BoardEvents())
        if (FindActivityBoard(row.board) && !row.model().Ended()) return &row;
    return nullptr;
}

BoardEventState BoardEventState::Now() {
    const BoardEventRow* event = RunningBoardEvent();
    if (!event) return SideBoard();
    BoardEventState now;
    const BoardRunData& run = event->record();
    now.event = event->name;
    now.type = event->board;
    now.run = run.recentScheduleID;
    now.board = run.activityBoardSaveString;
    now.waiting = run.propInBubbleList;
    now.carried = run.propInBubbleNYGRLList;
    now.items = run.itemNum;
    now.gifts = run.propsEverCollected;
    now.groups = run.groupsEverCollected;
    now.topRow = event->model().CurrentTopRow();
    if (event->hasStages) {
        // The cast is unchecked: hasStages may be set only for rows whose record() really is a
        // StagedRunData.
        const auto& staged = static_cast<const StagedRunData&>(run);
        // Props of the statue, and of the dog further down, join those of the queue, so Props()
        // counts them without knowing where they wait.
        AddAll(now.waiting, staged.propInStatueList);
        now.score = staged.score;
        now.stage = staged.stage;
        now.step = staged.unlockStep;
        now.isBoostPaid = staged.boostRewardAlreadyClaimed;
    }
    if (event->name == "Cake") {
        AddAll(now.waiting, CakeActivityModel::Instance().Data.dogPropNYGRL);
        now.dogStage = CakeActivityModel::Instance().Data.dogStage;
    }
    return now;
}

std::vector<int> PropsOfEventBoard(const std::string& board) {
    std::vector<int> props;
    // The marker of an empty board is no list of entries and is not read as one.
    if (board != "__EMPTY_BOARD__") {
        ForEachBoardEntry(board, false, [&props](const BoardEntry& entry) {
            if (entry.propId > 0 && !IsNothingBeneath(entry.attachmentId))
                props.push_back(entry.propId);
        });
    }
    // The pass above gives the prop of each entry; this one adds what free props hold, in a bubble
    // or as carried items.
    for (const SavedBoard::FreeProp& prop : SavedBoard::FreeProps(board, true)) {
        if (prop.bubbleContent) AddIDs({*prop.bubbleContent}, props);
        AddIDs(prop.carried, props);
    }
    return props;
}

// Ids repeat, once for each copy, so they can be counted: one 301012 on the board, one waiting and
// a carried item of two make four entries.
std::vector<int> BoardEventState::Props() const {
    std::vector<int> props = PropsOfEventBoard(board);
    for (const int id : waiting)
        if (id > 0) props.push_back(id);
    for (const std::string& text : carried) AddIDs(ItemsOf(text), props);
    return props;
}

EventState EventState::Now() {
    const auto& sale = RecycleTaskV2Model::Instance().Data;
    const auto& cart = RecycleTaskModel::Instance().Data;
    EventState now{.isDogOwing = TimeLimitedMergeTaskModel::Instance().HasPendingClaimReward(),
                   .isStallServed = sale.waitingForTaskRefresh && sale.lastStage2TaskCreatedSuccess,
                   .cartAsks = cart.currentTaskPropIDs,
                   .cartPays = cart.currentRecycleEnergyReward,
                   .cartLoads = cart.totalRecycleTaskNum};
    // For the stall, as for the parcels below, only the id is kept, once for each item whatever
    // its itemNum.
    for (const MergeItemData& item : sale.currentStage2Targets)
        now.stallAsks.push_back(item.itemID);
    for (const auto& batch : AirDropActivityModel::Instance().Data.pendingAirDropRewardBatches)
        for (const std::string& item : batch.rewardItemStrings)
            now.parcels.push_back(MergeItemData(item).itemID);
    // Sorted so that states compare equal however the props are spread over batches: {5, 3} and
    // {4} give the same list as {3} and {4, 5}.
    std::ranges::sort(now.parcels);

    now.energyMultiplier = MergeModel::Instance().GetEnergyMultiplier();
    now.frozenChainPosition = MergeModel::Instance().GetFrozenPropChainPosition();
    const FeverModeModelData& fever = FeverModeManager::Record();
    // Outside these two modes the list stays empty, whatever the record names.
    if (fever.recentFeverMode == FeverModeEnum::InFeverMode ||
        fever.recentFeverMode == FeverModeEnum::InFeverRelayMode)
        now.tirelessGenerators = fever.relatedGeneratorList;
    now.boardEvent = BoardEventState::Now();
    return now;
}
