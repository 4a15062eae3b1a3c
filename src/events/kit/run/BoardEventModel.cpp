/*
 * Runs a board event from start to settlement on a record that its owner passes in.
 * StartActivity() writes a fresh record, SeedBoard() reads the first layout from the tables, and
 * props that wait to be played go through the drop queue, which works on two lists in the record.
 * At the end GetAllUnClaimedRewards() adds up what board, queue and collection still owe, and
 * ClaimUnclaimedRewardsAndEnd() closes the run and pays that sum. A change to the record needs
 * Save() to last.
 */
#include "events/kit/run/BoardEventModel.h"

#include <algorithm>

#include "engine/base/Lists.h"
#include "engine/base/Numbers.h"
#include "events/boardboost/SmallBoardBoostV2Model.h"
#include "events/kit/board/SavedBoard.h"
#include "events/kit/board/Settlement.h"
#include "events/kit/collection/CollectionBook.h"
#include "events/kit/run/SmallBoardTaskRewardOverrides.h"
#include "events/wish/DTWishActivity.h"
#include "framework/core/GameManager.h"
#include "framework/core/Log.h"
#include "merge/props/PropLogic.h"
#include "player/PlayerDataComponent.h"
#include "player/saves/SavedModel.h"
#include "plugins/DynamicAtlasManager.h"
#include "rewards/RewardManager.h"
#include "tables/DataTableComponent.h"
#include "tables/items/LazyItems.h"
#include "tables/items/MergeItemDataType.h"
#include "tables/tiers/DTPlayerActivityTier.h"

void BoardRunData::Repair() {
    DropQueue(propInBubbleList, propInBubbleNYGRLList).Repair();
    itemNum = std::max(itemNum, 0);
    lastPackPopupTime = std::max<std::int64_t>(lastPackPopupTime, 0);
}

// ---- The run

const EventSchedule* BoardEventModel::Schedule() const {
    // The id is 0 before the first run; the lookup then asks for schedule 1.
    return Table().GetSchedule(std::max(run.recentScheduleID, 1));
}

const EventSchedule* BoardEventModel::CurrentSchedule(bool previewIncluded) const {
    return Table().GetCurrentActivitySchedule(previewIncluded, traits.scheduleEdges);
}

const EventConfig* BoardEventModel::Config() const {
    return Table().GetConfig(run.recentConfigID);
}

void BoardEventModel::StartActivity() {
    const EventSchedule* schedule = CurrentSchedule(false);
    if (!Ended() || !schedule || !MayStart(*schedule)) return;
    const PlayerActivityTier* tier = TableOf<DTPlayerActivityTier>()->GetTier();
    const std::vector<int> configIDs = tier ? (tier->*traits.configIDs)() : std::vector<int>();
    // The schedule counts config places from 1. A place of 0 becomes -1 and, cast to an unsigned
    // type, a huge number, so the one comparison below rejects it along with places past the end.
    const auto place = static_cast<std::size_t>(schedule->ConfigIndexInPlayerTier() - 1);
    if (place >= configIDs.size() || !Table().GetConfig(configIDs[place]))
        return Log::Error("{0}: missing player tier/config for schedule {1}", traits.Named(),
                          schedule->scheduleID);

    // The record stays untouched until the checks above have passed. It is emptied before
    // OnStart() and the default items, or the reset would wipe what they put into it.
    run = BoardRunData();
    run.recentScheduleID = schedule->scheduleID;
    run.recentConfigID = configIDs[place];
    OnStart(*tier);
    Save();
    if (traits.sharedBoost.group != 0) SmallBoardBoostV2Model::Instance().Reset();
    DynamicAtlasManager::Instance().GetDynamicAtlas(traits.atlas);
    DynamicAtlasManager::Instance().ResetDynamicAtlasCache(traits.atlas);

    RewardManager::Instance().AddRewardsWithoutAnim(ItemsOf(schedule->defaultItems),
                                                    traits.name + " Activity Start");
    Report("Open");
}

bool BoardEventModel::IsUnderCloud(const PropLogic& prop) const {
    return prop.HaveAttachmentOfType(traits.name + "BoardCloud") ||
           prop.HaveAttachmentOfType(traits.name + "BoardEmptyCloud");
}

BoardEventModel::Rewards BoardEventModel::GetAllUnClaimedRewards() const {
    if (Ended()) return {};
    Settlement owed({traits.ownProps.first, traits.ownProps.last, traits.scoreID, PaysOddGoods()});
    owed.AddBoard(run.activityBoardSaveString);
    owed.AddProps(run.propInBubbleList);
    owed.AddCarriedTexts(run.propInBubbleNYGRLList);
    const PropsToCome coming = GetPropsToCome();
    owed.AddProps(coming.queued);
    owed.AddProps(coming.shown);
    // A copy, since this is a query: props still to be shown count as found for the book, but the
    // record stays as it is.
    std::vector<int> found = run.propsEverGot;
    AddAll(found, coming.shown);
    const CollectionBook book(BookGroups(),
                              {found, run.propsEverCollected, run.groupsEverCollected});
    AddOwed(owed, book.OwedRewards());
    return owed.Result();
}

// With 2 rows to come and freedRows 1, attached props in saved rows 0 and 1 go to the queued list,
// those in row 2 to the shown list, and later rows are left out. If the top layout row is 9, the
// free props of layout rows 10 and 11 are added to the shown list.
BoardEventModel::PropsToCome BoardEventModel::GetPropsToCome() const {
    PropsToCome coming;
    const int rows = RowsToCome();
    if (rows < 1) return coming;
    for (const SavedBoard::FreeProp& prop :
         SavedBoard::FreeProps(run.activityBoardSaveString, true)) {
        if (prop.attachmentID == 0 || prop.row >= rows + traits.freedRows) continue;
        (prop.row < rows ? coming.queued : coming.shown).push_back(prop.propID);
    }
    for (int row = CurrentTopRow() + 1; row <= CurrentTopRow() + rows; ++row) {
        const EventLevelInitRow* layout = Table().GetLevelInitRow(row);
        for (int column = 0; layout && column < traits.columns; ++column) {
            const EventLevelInitRow::Cell cell = layout->GetCell(column);
            if (cell.propID > 0 && cell.attachmentID == 0) coming.shown.push_back(cell.propID);
        }
    }
    return coming;
}

BoardEventModel::Rewards BoardEventModel::ClaimUnclaimedRewardsAndEnd(bool sync) {
    if (Ended()) return {};
    // Has to be summed before OnEnd(), because an ended run owes nothing. The ended record is
    // saved before the payment, so that a stop between the two does not leave an open run whose
    // rewards are already paid.
    const Rewards owed = GetAllUnClaimedRewards();
    run.previewPoped = run.startPanelPoped = false;
    OnEnd();
    Save();
    RewardManager::Instance().AddRewardsWithoutAnim(owed, traits.Named(" UnclaimedReward"));
    if (sync) GameManager::PlayerData->SyncAllItemData();
    return owed;
}

void BoardEventModel::Report(const std::string& what,
                             const std::vector<BoardReport::Number>& numbers) const {
    BoardReport::Send(traits.analytics + "_" + what, numbers);
}

// ---- The board

std::vector<ActivityBoardKind::Cell> BoardEventModel::SeedBoard() {
    std::vector<ActivityBoardKind::Cell> cells;
    const EventSchedule* schedule = Schedule();
    if (!schedule) return cells;
    for (int row = 0; row < traits.rows; ++row) {
        const EventLevelInitRow* layout = Table().GetLevelInitRow(schedule->levelOffset + row);
        for (int column = 0; layout && column < traits.columns; ++column) {
            const EventLevelInitRow::Cell cell = layout->GetCell(column);
            cells.push_back({row, column, cell.propID, cell.attachmentID});
        }
    }
    // With an offset of 1 and 9 rows the board holds layout rows 1 to 9, so 1 + 9 - 1 = 9 is the
    // top one. GetPropsToCome() continues from the row after it.
    SetCurrentTopRow(schedule->levelOffset + traits.rows - 1);
    return cells;
}

const std::vector<int>& BoardEventModel::MainSeries() const {
    // Returned by reference, so the empty answer needs an object that outlives the call.
    static const std::vector<int> none;
    const EventSchedule* schedule = Schedule();
    return schedule ? schedule->MainSeries() : none;
}

int BoardEventModel::LevelOf(int propID) const {
    const std::vector<int>& series = MainSeries();
    const auto found = std::ranges::find(series, propID);
    // Levels count from 1 because 0 means not in the series: the third prop gives 2 + 1 = 3.
    return found == series.end() ? 0 : static_cast<int>(found - series.begin()) + 1;
}

// Searches from the top, so gaps below do not matter: with levels 1 and 3 collected the answer is
// 3.
int BoardEventModel::GetHighestMainSeriesLevel() const {
    const std::vector<int>& series = MainSeries();
    std::size_t level = series.size();
    while (level > 0 && !PropIsCollected(series[level - 1])) --level;
    return static_cast<int>(level);
}

std::optional<BoardEventModel::Rewards> BoardEventModel::TryGetMergeRewardOverride(
    int propID) const {
    const EventSchedule* schedule = Schedule();
    const EventItemOverride* row =
        schedule ? Table().GetItemOverride(schedule->itemOverrideID, propID) : nullptr;
    if (!row) return std::nullopt;
    return ItemsOf(row->customString);
}

// ---- What waits to be played

MergeItemData BoardEventModel::StockItem() const {
    if (traits.itemID != 0) return {MergeItemDataType::Item, traits.itemID, 1};
    return {traits.propType, MainSeries().empty() ? 0 : MainSeries().front(), 1};
}

bool BoardEventModel::IsStock(const MergeItemData& reward) const {
    // An event with an item matches its id. One without matches by type, so props of higher levels
    // count too, not just the first prop that StockItem() names.
    return traits.itemID != 0 ? reward.itemID == traits.itemID
                              : reward.itemType == static_cast<int>(traits.propType);
}

// Events without items give props, and fewer of a higher level where the wish event's table says so.
std::optional<MergeItemData> BoardEventModel::OrderReward(int score) const {
    const EventConfig* config = Config();
    MergeItemData reward = StockItem();
    // Halves go to the even neighbour: a ratio of 0.25 and a score of 10 give 2.5 and so 2, a
    // score of 14 gives 3.5 and so 4. Below 1, or without a main series to take a prop from, the
    // order adds nothing.
    reward.itemNum =
        config ? ToInt(RoundHalfEven(config->taskItemRatio * static_cast<float>(score))) : 0;
    if (reward.itemNum < 1 || reward.itemID == 0) return std::nullopt;
    if (traits.itemID != 0) return reward;

    return SmallBoardTaskRewardOverrides::GetReward(
        reward.itemNum, TableOrEmpty<DTWishActivity>().GetItemOverride(reward.itemNum),
        MainSeries(), traits.propType);
}

void BoardEventModel::AddMergePropToBubble(const MergeItemData& props) {
    if (props.itemID < 1) return;
    // A negative number queues nothing, as the loop does not start. One save after the loop covers
    // the whole batch.
    for (int i = 0; i < std::min(props.itemNum, MostPropsAtOnce); ++i) Queue().Push(props.itemID);
    Save();
}

void BoardEventModel::AddBubbleInSmallBoardToBubble(const MergeItemData& content) {
    Queue().PushBubble(content);
    Save();
}

void BoardEventModel::AddPropToPendingItem(const PropLogic& prop) {
    Queue().PutBack(prop);
    Save();
}

DropQueue::Entry BoardEventModel::PopFirstActivityBoardProp() {
    Save();
    return Queue().Pop();
}
