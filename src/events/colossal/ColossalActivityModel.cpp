/*
 * Holds the rules of the colossal run: the traits handed to the shared chain event code, the
 * one-time move of the board and the notice for new chests. The move is saved as a single flag,
 * from which the top row is worked out instead of being stored. Collecting the twelfth main prop
 * earns the move, IsMoveDue checks that it can be carried out, and setting a higher top row marks
 * it as made.
 */
#include "events/colossal/ColossalActivityModel.h"

#include "framework/assets/DynamicAtlasKey.h"
#include "framework/core/GameManager.h"
#include "framework/core/Log.h"
#include "framework/events/CommonEventType.h"
#include "framework/events/EventComponent.h"
#include "framework/steps/ProcessType.h"
#include "merge/board/MergeComponentType.h"
#include "player/ReceiverType.h"
#include "tables/items/MergeItemData.h"
#include "tables/items/MergeItemDataType.h"
#include "tables/reading/DayWindow.h"

// The board here is 10 rows by 7 columns, the same 70 squares that the main board names in its
// error when it cannot open. The static keeps the reference valid for the model's constructor and
// later callers.
const BoardEventTraits& ColossalActivityModel::EventTraits() {
    static const BoardEventTraits traits{
        .name = "Colossal",
        .board = MergeComponentType::ColossalBoard_10,
        .rows = 10,
        .columns = 7,
        .scheduleEdges = Edges::Begin,
        .configIDs = &PlayerActivityTier::ColossalActivityConfigDictionary,
        .propType = MergeItemDataType::ColossalBoardProp,
        .ownProps = {1100000, 1200000},
        .sideBoardProps = {1100000, 1200000},
        .claimAllGift = MergeItemData::AccelerateItemData(1),
        .atlas = DynamicAtlasKey::CoBAtlas,
        .receiver = ReceiverType::ColossalActivityBoardMergeProp,
        .soundPrefix = "SFX_EXCVB_",
        .events = {.stockChanged = CommonEventType::ColossalBoardNewPropNumChange,
                   .collectionChanged = CommonEventType::ColossalActivityCollectionStatusChanged,
                   .mainPropGot = CommonEventType::ColossalBoardNewMainSeriesPropGot},
        .previewPopup = {ProcessType::ColossalActivityPreviewPopup, 1375},
        .startPopup = {ProcessType::ColossalActivityStartPopup, 1374},
        .endPopup = {ProcessType::ColossalActivityEndPopup, 1373},
        .sharedBoost = {4, 11001},
        .analytics = "Colossal",
        .milestones = {{1101208, "Debuty8"}, {1101112, "Main12"}}};
    return traits;
}

const DTColossalActivity& ColossalActivityModel::Table() const {
    return TableOrEmpty<DTColossalActivity>();
}

// With a base row of 1 this gives 1 before the move and 5 after it.
int ColossalActivityModel::CurrentTopRow() const {
    return ChainEventModel::CurrentTopRow() + (Data.boardMoved ? MoveRows : 0);
}

// Only whether the row lies above the base is kept, not the row itself. With a base of 1, setting
// 5 and setting 3 both read back as 5.
void ColossalActivityModel::SetCurrentTopRow(int row) {
    Change(Data.boardMoved, row > ChainEventModel::CurrentTopRow());
}

bool ColossalActivityModel::IsMoveEarned() const {
    constexpr std::size_t MoveLevel = 12;
    // The size is tested before index 11 is read, so a short or empty series simply earns nothing.
    return !Data.boardMoved && MainSeries().size() >= MoveLevel &&
           PropIsCollected(MainSeries()[MoveLevel - 1]);
}

bool ColossalActivityModel::IsMoveDue() const {
    if (!IsMoveEarned() || !ActivityIsNowOpen()) return false;
    // All four new rows must exist before the move starts, so the board never scrolls into a gap.
    // With top row 1 these are rows 2 to 5; the first one missing is logged and stops the move.
    for (int row = CurrentTopRow() + 1; row <= CurrentTopRow() + MoveRows; ++row) {
        if (Table().GetLevelInitRow(row)) continue;
        Log::Error("ColossalActivity: missing board row {0}", row);
        return false;
    }
    return true;
}

void ColossalActivityModel::OnStart(const PlayerActivityTier& tier) {
    ChainEventModel::OnStart(tier);
    // A flag left from the last run would start the new board four rows up and keep its move from
    // being earned.
    Data.boardMoved = false;
}

void ColossalActivityModel::OnPropGot(int propID) {
    // The first chest, 1101301, raises no event; 1101302 to 1101305 do.
    if (propID > FirstChest && propID <= LastChest)
        GameManager::Event->Fire(CommonEventType::ColossalActivityNewChestGot, {propID});
}
