/*
 * Gives the common staged event the farm's own settings and rules. A merge is worth what the score
 * table says, and a paid stage is split between the player's account and the statue. Stage numbers
 * keep growing through the repeated passes, so reports split them into a circle and a stage within
 * it. The two methods about coming props add what clouds and new rows will release, one from the
 * saved board and the other from the live one.
 */
#include "events/farm/FarmActivityModel.h"

#include <algorithm>
#include <map>

#include "engine/base/Geometry.h"
#include "engine/base/Lists.h"
#include "events/kit/board/SavedBoard.h"
#include "events/kit/run/EventTables.h"
#include "framework/assets/DynamicAtlasKey.h"
#include "framework/core/GameManager.h"
#include "framework/events/CommonEventType.h"
#include "framework/steps/ProcessType.h"
#include "merge/board/MergeComponent.h"
#include "merge/board/MergeComponentType.h"
#include "merge/props/PropLogic.h"
#include "player/ReceiverType.h"
#include "player/RewardPanelType.h"
#include "tables/DataTableComponent.h"
#include "tables/items/MergeItemData.h"
#include "tables/items/MergeItemDataType.h"
#include "tables/props/DTMergeAttachmentData.h"

namespace {
constexpr int StagesPerCircle = 7;  // for analytics, whatever the table has
}

const BoardEventTraits& FarmActivityModel::EventTraits() {
    // Static, so that the reference handed to the base's constructor stays good. The shared boost
    // begins at schedule 7, right after the last one that BoostRules covers, so the two ranges
    // must move together.
    static const BoardEventTraits traits{
        .name = "Farm",
        .board = MergeComponentType::FarmBoard_8,
        .rows = 6,
        .columns = 7,
        .configIDs = &PlayerActivityTier::FarmActivityConfigDictionary,
        .propType = MergeItemDataType::FarmBoardProp,
        .ownProps = {900001, 999999},
        .sideBoardProps = {901101, 1000000},
        .itemID = MergeItemData::FARM_ACTIVITY_ITEM,
        .scoreID = MergeItemData::FARM_SCORE,
        .claimAllGift = MergeItemData::EnergyItemData(1),
        .atlas = DynamicAtlasKey::FBAtlas,
        .receiver = ReceiverType::FarmActivityBoardMergeProp,
        .soundPrefix = "SFX_FB_",
        .events = {.stockChanged = CommonEventType::FarmActivityItemNumChange,
                   .collectionChanged = CommonEventType::FarmActivityCollectionStatusChanged,
                   .mainPropGot = CommonEventType::FarmBoardNewMainSeriesPropGot,
                   .scoreChanged = CommonEventType::FarmActivityScoreChange,
                   .scoreHit = CommonEventType::FarmBoardFlyObjectHit,
                   .boostBoxPlaced = CommonEventType::FarmActivityBoostRewardManuallyInit},
        .previewPopup = {ProcessType::FarmActivityPreviewPopup, 1364},
        .startPopup = {ProcessType::FarmActivityStartPopup, 1363},
        .endPopup = {ProcessType::FarmActivityEndPopup, 1365},
        .chestPanel = RewardPanelType::FarmActivityChestRewardPanel,
        .boostPanel = RewardPanelType::FarmActivityBoostRewardPanel,
        .sharedBoost = {2, 9001, LastScheduleWithTimedBoost + 1, true},
        .analytics = "Farm",
        .milestones = {{901208, "Sub8"}, {901114, "Main14"}}};
    return traits;
}

const DTFarmActivity& FarmActivityModel::Table() const {
    return TableOrEmpty<DTFarmActivity>();
}

int FarmActivityModel::ScoreOf(int propID) const {
    const FarmActivityItemScoreConfig* row = Table().GetItemScoreConfig(propID);
    // A prop without a row scores 0, which the merge behaviour takes as nothing to add or show.
    return row ? row->score : 0;
}

BoardReport::Number FarmActivityModel::CircleNum() const {
    // Whole division counts the finished passes: stages 0 to 6 give circle 0, stage 7 gives 1 and
    // stage 15 gives 2.
    return {"CircleNum", Data.stage / StagesPerCircle};
}

void FarmActivityModel::OnStart(const PlayerActivityTier& tier) {
    StagedEventModel::OnStart(tier);
    // A new run must not inherit the mark of the last one, or the bubble of the start building
    // would count as already shown.
    Data.startBuildingBubblePoped = false;
}

// Props of the farm's board are held back from the common payment and stored in the statue. The
// other rewards are credited as in other staged events.
void FarmActivityModel::PayStage(const Rewards& rewards) {
    Rewards credited;
    std::vector<int> props;  // the last reward leaves the statue first
    for (const MergeItemData& reward : rewards) {
        if (reward.IsFarmBoardMergeProp()) {
            // Inserting at the front reverses the order: two of A and then one of B become B, A,
            // A. The clamp comes before the cast, as a negative number would turn into a huge
            // count.
            props.insert(props.begin(),
                         static_cast<std::size_t>(std::clamp(reward.itemNum, 0, MostPropsAtOnce)),
                         reward.itemID);
        } else {
            credited.push_back(reward);
        }
    }
    StagedEventModel::PayStage(credited);
    StorePropsInStatue(props);
}

void FarmActivityModel::ReportStage() const {
    // Stage 6 is reported as 7 of circle 0, and stage 7 as 1 of circle 1.
    Report("StageCompleted", {{"StageNum", Data.stage % StagesPerCircle + 1}, CircleNum()});
    // Tests for equality, so that the later passes do not report the end again.
    if (Data.stage == StageCount()) Report("AllStageCompleted", {CircleNum()});
}

// Here an empty cloud leaves its prop free when it goes.
FarmActivityModel::PropsToCome FarmActivityModel::GetPropsToCome() const {
    PropsToCome coming = StagedEventModel::GetPropsToCome();
    std::vector<Vector2Int> opened;
    // Collects the cells of steps that are already open, each cell once. If both step numbers are
    // equal, the list stays empty and nothing is added below.
    for (int step = GetUnlockStep(); step < FirstClosedStep(); ++step)
        for (const Vector2Int cell : GetUnlockInfo(step)->Area(0, traits.rows, traits.columns))
            AddOnce(opened, cell);
    // Reads the saved board, so it does not depend on which board is on screen.
    for (const SavedBoard::FreeProp& prop :
         SavedBoard::FreeProps(Data.activityBoardSaveString, true)) {
        const MergeAttachmentData* cover =
            TableOf<DTMergeAttachmentData>()->GetDataRow(prop.attachmentID);
        // Both conditions count: an empty cloud outside the opened cells still holds its prop. The
        // column comes first in the pair, as x.
        if (cover && cover->LogicTypeName.ends_with("EmptyCloud") &&
            Contains(opened, Vector2Int{prop.column, prop.row}))
            coming.shown.push_back(prop.propID);
    }
    return coming;
}

// Adds to the common count only if the made prop is the one that opens the current step.
void FarmActivityModel::CountComingProps(int madePropID, std::map<int, int>& held) const {
    StagedEventModel::CountComingProps(madePropID, held);
    const EventUnlockInfo* step = CurrentUnlockInfo();
    if (!step || step->unlockByProp != madePropID) return;
    for (const Vector2Int cell : step->Area(0, traits.rows, traits.columns)) {
        // Reads the live board without a check, so the farm's board has to be the loaded one. The
        // row is y and goes first.
        const PropLogic* prop = GameManager::Merge->GetSquare(cell.y, cell.x)->GetFilledProp();
        if (prop && IsUnderCloud(*prop)) ++held[prop->propId];
    }
    // Rows that the unlock would bring in, the last included: with top row 6 now and 8 afterwards,
    // rows 7 and 8 are counted.
    for (int row = CurrentTopRow() + 1; row <= step->topRowAfterUnlock; ++row) {
        const EventLevelInitRow* coming = Table().GetLevelInitRow(row);
        for (int column = 0; coming && column < traits.columns; ++column) {
            const EventLevelInitRow::Cell cell = coming->GetCell(column);
            const MergeAttachmentData* cover =
                cell.attachmentID > 0
                    ? TableOf<DTMergeAttachmentData>()->GetDataRow(cell.attachmentID)
                    : nullptr;
            // A prop with no cover, or with one that is not a cloud, counts as held. The ending
            // Cloud also fits EmptyCloud, so props under either stay out.
            if (!cover || !cover->LogicTypeName.ends_with("Cloud")) ++held[cell.propID];
        }
    }
}
