/*
 * Holds the fixed description that turns the shared chain event into the rebate event: its board,
 * prop ranges, notifications and popups. The model's constructor passes it to ChainEventModel, so
 * most differences from the shared behaviour are settled here as data.
 */
#include "events/rebate/RebateActivityModel.h"

#include "framework/assets/DynamicAtlasKey.h"
#include "framework/events/CommonEventType.h"
#include "framework/steps/ProcessType.h"
#include "merge/board/MergeComponentType.h"
#include "player/ReceiverType.h"
#include "tables/items/MergeItemData.h"
#include "tables/items/MergeItemDataType.h"
#include "tables/reading/DayWindow.h"
#include "tables/tiers/DTPlayerActivityTier.h"

const BoardEventTraits& RebateActivityModel::EventTraits() {
    // Built on the first call and kept until the program ends, so references to it stay valid. Its
    // 8 rows and 6 columns make the 48 squares named in the main board's error message.
    static const BoardEventTraits traits{
        .name = "Rebate",
        .board = MergeComponentType::RebateBoard_9,
        .rows = 8,
        .columns = 6,
        .scheduleEdges = Edges::Begin,
        .configIDs = &PlayerActivityTier::RebateActivityConfigDictionary,
        .propType = MergeItemDataType::RebateBoardProp,
        .ownProps = {1000000, 1100000},
        .sideBoardProps = {1000000, 1100000},
        .claimAllGift = MergeItemData::AccelerateItemData(1),
        .atlas = DynamicAtlasKey::RBAtlas,
        .receiver = ReceiverType::RebateActivityBoardMergeProp,
        .events = {.stockChanged = CommonEventType::RebateBoardNewPropNumChange,
                   .collectionChanged = CommonEventType::RebateActivityCollectionStatusChanged,
                   .mainPropGot = CommonEventType::RebateBoardNewMainSeriesPropGot},
        .previewPopup = {ProcessType::RebateActivityPreviewPopup, 1368},
        .startPopup = {ProcessType::RebateActivityStartPopup, 1367},
        .endPopup = {ProcessType::RebateActivityEndPopup, 1366},
        .sharedBoost = {3, 10001},
        .analytics = "Rebate",
        .milestones = {{1001205, "Debuty5"}, {1001113, "Main13"}}};
    return traits;
}

// The narrower return type spares callers holding this model a cast to reach the rebate table.
const DTRebateActivity& RebateActivityModel::Table() const {
    return TableOrEmpty<DTRebateActivity>();
}
