/*
 * Keeps the saved progress of an edition and turns it into rules for the board. Energy adds props
 * of a chain to a queue, the board takes them from its front, and props that appear there raise
 * the highest level reached. That level is compared with the stage's target to tell whether the
 * gate is open. GoToNextStage then returns the free props to the queue, drops the board and raises
 * the stage, so the next board is laid out from FirstCells. What is still unclaimed is settled
 * from the saved board, the queue and the collection book.
 */
#include "events/gateboard/GateboardActivityManager.h"

#include "engine/base/Lists.h"
#include "events/boardpass/SmallBoardPassModel.h"
#include "events/gateboard/DTGateBoardActivitySchedule.h"
#include "events/gateboard/GateboardActivityModel.h"
#include "events/kit/board/BoardReport.h"
#include "events/kit/board/Settlement.h"
#include "framework/events/EventComponent.h"
#include "framework/events/GameEvents.h"
#include "framework/util/Skins.h"
#include "merge/board/MergeComponent.h"
#include "merge/props/PropLogic.h"
#include "tables/DataTableComponent.h"
#include "tables/props/DTMergePropData.h"
#include "tables/tiers/DTPlayerActivityTier.h"

namespace {
using Manager = GateboardActivityManager;

// Designated initializers must follow the order in which EditionTraits declares its fields, so a
// new entry has to be put in its place.
constexpr EditionTraits GateBoard{
    .board = MergeComponentType::GateBoard_5,
    .boardForm = "GateboardActivityBoard",
    .openEndMenu = "GateboardActivityOpenEndMenu",
    .rewardMenu = "GateboardActivityRewardMenu",
    .tutorial = "GateboardActivityTutorial",
    .rewardSource = "Gateboard_FinalReward",
    .queueChanged = CommonEventType::GateboardActivityNewPropNumChange,
    .packChanged = CommonEventType::GateboardActivityBuyStatusChange,
    .setSkin = GameUtility::SetGateboardActivityNameDic,
    .defaultSuffix = "_Larkspin",
    .defaultSeriesID = 3051,
    .endsWithRewardMenu = true};

// The last stage's target lies beyond the chain, so its gate never opens.
constexpr int StageTargets[GateboardActivityModelData::LastStage] = {8, 10, 11, 20};
constexpr int PropsAtStart = 5;
// Settlement gets this range as the event's own prop IDs; 501009, for example, falls within it.
constexpr int FirstOwnProp = 501001, LastOwnProp = 600000;

MergeItemData GateProp(int propID) {
    return {MergeItemDataType::GateBoardProp, propID, 1};
}
}  // namespace

Manager::GateboardActivityManager()
    : EditionManager(GateBoard, GateboardActivityModel::Instance().Data,
                     GateboardActivityModel::Instance()),
      CollectingEvent({GateboardActivityModel::Instance().Data.propEverGetList,
                       GateboardActivityModel::Instance().Data.rewardCollectedItems,
                       GateboardActivityModel::Instance().Data.groupRewardCollected},
                      GateboardActivityModel::Instance()),
      data(GateboardActivityModel::Instance().Data) {
    // pagesRead points straight at the saved list. OnStart leaves that list alone, so descriptions
    // read in one edition stay read in the next.
    pagesRead = &data.propsEverWatchedDesc;
}

// ---- Editions

const EditionRow* Manager::FindRow(int activityID) const {
    // A missing table is treated like an unknown edition: callers get null either way.
    const auto* table = TableOf<DTGateBoardActivitySchedule>();
    return table ? table->GetActivityInfo(activityID) : nullptr;
}

const EditionRow* Manager::FindCurrentRow() const {
    const auto* table = TableOf<DTGateBoardActivitySchedule>();
    return table ? table->GetNowGateboardActivityInfo() : nullptr;
}

// The static cast relies on the row being a GateboardActivityInfo, so FindRow and FindCurrentRow
// must keep drawing on the gate board's own schedule.
const GateboardActivityInfo* Manager::Edition() const {
    return static_cast<const GateboardActivityInfo*>(RecentOrRecordedInfo());
}

int Manager::ActivityID() const {
    return data.activityID;
}

SeasonDays Manager::DaysOf(int activityID) const {
    return SeasonDays::Of(FindRow(activityID));
}

// The queue is replaced rather than extended, so nothing left from an earlier edition comes along:
// it holds five props of the first level. The lists of taken rewards are emptied too, which makes
// gifts and groups claimable again.
void Manager::OnStart(const EditionRow& edition) {
    ResetLevels();
    data.stageID = 1;
    data.waitingMIDStringList.assign(PropsAtStart, GateProp(edition.basePropID).ToString());
    data.rewardCollectedItems.clear();
    data.groupRewardCollected.clear();
    BoardReport::Send("Fashion_Open");
}

// Stage -1 is outside 1 to 4, so GetRecentStageTargetPropLevel returns 0 from here on. Since the
// queue is emptied, GetActivityNotClaimedRewardList has to run before this to pay for waiting
// items.
void Manager::OnEnd() {
    ResetLevels();
    data.stageID = -1;
    data.waitingMIDStringList.clear();
}

void Manager::ResetLevels() {
    data.nextNewPropLevel = 1;
    data.highestGotMainPropRouteLevel = data.highestShowedMainPropRouteLevel = 0;
}

// ---- Waiting items

bool Manager::ConsumeEnergy(Vector2 worldPosition, int energy) {
    // Cost and level come from the same draw. The level is kept in the saved data, so a prop that
    // is only partly paid for keeps its level until the energy is complete.
    const auto drawCost = [this] {
        const PlayerActivityTier* tier = TableOf<DTPlayerActivityTier>()->GetTier();
        const EnergyCost cost = EnergyCost::Draw(tier ? tier->GateEnergyCostString() : "");
        data.nextNewPropLevel = cost.level;
        return cost.energy;
    };
    return SpendEnergy(
        energy, drawCost, On(this, [=, this] {
            // Levels count from 1 while the base ID is itself the first prop, hence the minus 1:
            // with a base of 501001, level 3 gives 501003.
            AddActivityBoardNewProp(GateProp(Edition()->basePropID + data.nextNewPropLevel - 1));
            GameManager::Event->Fire(GateBoard.queueChanged,
                                     {worldPosition, data.nextNewPropLevel});
        }));
}

void Manager::AddActivityBoardNewProp(const MergeItemData& item) {
    data.waitingMIDStringList.push_back(item.ToString());
    Save();
}

void Manager::AddActivityBoardNewProp_DefaultID() {
    // Without a running edition nothing is added, even if Edition() would still return a recorded
    // one.
    if (RecentActivityInfo()) AddActivityBoardNewProp(GateProp(Edition()->basePropID));
}

int Manager::GetNewPropNum() {
    return static_cast<int>(data.waitingMIDStringList.size());
}

// An entry that a damaged save left is dropped, or it would block all behind it.
std::optional<MergeItemData> Manager::GetFirstNewProp() {
    while (!data.waitingMIDStringList.empty()) {
        const MergeItemData item(data.waitingMIDStringList.front());
        if (item.itemNum > 0) return item;
        // Each drop is saved and brings the next entry to the front, so the loop ends with a
        // usable item or an empty queue.
        RemoveFirstNewProp();
    }
    return std::nullopt;
}

void Manager::RemoveFirstNewProp() {
    if (data.waitingMIDStringList.empty()) return;
    data.waitingMIDStringList.erase(data.waitingMIDStringList.begin());
    Save();
}

// ---- Stages

int Manager::StageID() const {
    return data.stageID;
}

// The target is a place counted from 0, not a level: stage 1 gives 8, which is the prop of level
// 9.
int Manager::GetRecentStageTargetPropLevel() const {
    const bool isKnown = data.stageID >= 1 && data.stageID <= data.LastStage;
    return RecentActivityInfo() && isKnown ? StageTargets[data.stageID - 1] : 0;
}

// Compares a place from 0 with a level from 1, so "less than" means the target prop itself has
// been made. In stage 1 the target is 8: level 8 leaves the gate shut, level 9 opens it. In stage
// 4 the target is 20 and levels stop at 14.
bool Manager::RecentStageGateUnlocked() const {
    return GetRecentStageTargetPropLevel() < data.highestGotMainPropRouteLevel;
}

// The target prop itself already counts as beyond, since merging two of it would pass the stage's
// limit. In stage 2, with target 10, the prop at place 9 may still be merged and the one at place
// 10 may not. Props outside the chain are never held back here.
bool Manager::IsBeyondStage(int propID) const {
    const std::vector<int>& chain = MainChain();
    const auto place = std::ranges::find(chain, propID);
    return RecentActivityInfo() && place != chain.end() &&
           place - chain.begin() >= GetRecentStageTargetPropLevel();
}

// Any ID other than 1 and 2 gets the largest size, so stages 3 and 4 share it.
Vector2Int Manager::GetChessboardSizeOfTargetStage(int stageID) {
    if (stageID == 1) return {5, 5};
    return stageID == 2 ? Vector2Int{5, 8} : Vector2Int{6, 8};
}

std::vector<ActivityBoardKind::Cell> Manager::FirstCells() const {
    if (!Edition()) return {};
    return TableOf<DTGateBoardActivitySchedule>()->FirstCells(*Edition(), data.stageID);
}

void Manager::QueueLiveBoard() {
    for (const auto& prop : GameManager::Merge->GetAllProps()) {
        // These are not queued and are lost when the board is released.
        if (prop->IsImmovable() || prop->IsPetrified()) continue;
        // The content of a bubble is queued in place of the bubble, so it comes out as an ordinary
        // item.
        if (prop->isSmallBoardBubble) {
            AddActivityBoardNewProp(prop->smallBoardBubbleContentMID);
            continue;
        }
        // Rewards that a prop still holds go into the queue ahead of the prop, or they would
        // vanish with it.
        for (const MergeItemData& reward : prop->notYetGetRewardList)
            AddActivityBoardNewProp(reward);
        // A prop of this type is not queued itself; only the rewards it still held are carried
        // over.
        if (prop->propData->propType != PropType::BattleBoardRewardProp_121)
            AddActivityBoardNewProp(GateProp(prop->propId));
    }
}

// The board is released before its text is emptied: a save in between would write it as a board
// that the player has emptied, and the new stage would have no gate.
void Manager::GoToNextStage() {
    // Merge must have the gate board loaded, because the queue is filled from its live props; with
    // another board, that board's props would be taken.
    if (GameManager::Merge->RecentType != GateBoard.board) return;
    // Has to come before the release, after which the props can no longer be read.
    QueueLiveBoard();
    GameManager::Merge->ReleaseActivityBoard(GateBoard.board);
    SetActivityBoardInfoString("");
    // The stage is raised before the events fire, so listeners already read the new one. The
    // report names the stage just left: going from 2 to 3 reports 2. Nothing here stops at the
    // last stage; that rests on its gate staying shut.
    const int completed = data.stageID++;
    GameManager::Event->Fire(GateboardStageChangeEventArgs{GateboardEventType::StageChange});
    GameManager::Event->Fire(GateBoard.queueChanged);
    BoardReport::Send(Format("Fashion_Stage{0}Competed", completed));
}

// ---- Props made

bool Manager::RecordGateboardActivityPropEverGet(int propID) {
    // The book and the pass tasks depend on this result, while the highest level below is checked
    // for every prop, because it starts again with each edition.
    if (RecordPropEverGet(propID)) {
        SmallBoardPassModel::Instance().UpdateType1Tasks(PassHostName, data.activityID);
        if (const CollectionBook book = Book(); Contains(book.AllProps(), propID)) {
            GameManager::Event->Fire(CommonEventType::GateboardCollectionStatusChange);
            BoardReport::Send("Fashion_Manual",
                              {{"TotalCollection", book.FoundCount()}, {"PropID", propID}});
        }
    }
    if (!RecentActivityInfo()) return false;
    const int level = propID - Edition()->basePropID + 1;
    // A prop with an ID below the base gives a level of 0 or less and fails the first test, as the
    // highest level is never negative. IDs past the chain fail the second: with a base of 501001,
    // 501015 would be level 15 of 14.
    if (level <= data.highestGotMainPropRouteLevel || level > data.HighestLevel) return false;

    // Saved before the event, so listeners that ask for the target or the gate see the new level.
    data.highestGotMainPropRouteLevel = level;
    Save();
    GameManager::Event->Fire(
        GateboardStageChangeEventArgs{GateboardEventType::HighestPropLevelChange});
    if (level == data.HighestLevel)
        AnnounceHighestLevel(GlobalMaskReason::GateboardShowReachMaxLevel);
    return true;
}

// Asking marks the level as shown. With 9 reached and 8 shown it returns 9, and the next call
// returns 0, so a caller must use the result at once. If several levels were gained in between,
// only the highest is reported.
int Manager::TakeNewHighestLevel() {
    if (data.highestShowedMainPropRouteLevel >= data.highestGotMainPropRouteLevel) return 0;
    data.highestShowedMainPropRouteLevel = data.highestGotMainPropRouteLevel;
    Save();
    return data.highestGotMainPropRouteLevel;
}

Manager::BookTraits Manager::TraitsOfBook() const {
    return {.screen = Themed("GateBoardCollectionPanel"),
            .endTime = EndTime(),
            .changed = CommonEventType::GateboardCollectionStatusChange,
            .giftSource = "GateBoard Collection",
            .groupSource = "GateBoard Collection Group",
            .finalSource = "GateBoard All Collected",
            .claimAllGift = MergeItemData::AccelerateItemData(1)};
}

std::vector<CollectionBook::Group> Manager::BookGroups() const {
    std::vector<CollectionBook::Group> groups;
    if (!Edition()) return groups;
    const auto& table = *TableOf<DTGateBoardActivitySchedule>();
    for (const auto* row : table.GetGateBoardPropCollections(Edition()->propCollectionID))
        groups.push_back({row->PropsToCollect(), row->Rewards(), row->seriesLocale});
    return groups;
}

// What a gate drew back into the queue is paid as it would have been on the board.
Manager::Rewards Manager::GetActivityNotClaimedRewardList() {
    Settlement owed({.firstOwnID = FirstOwnProp, .lastOwnID = LastOwnProp, .paysAllOnBoard = true});
    owed.AddBoard(data.activityBoardInfoString);
    owed.AddCarriedTexts(data.waitingMIDStringList);
    owed.Add(Book().OwedRewards());
    return owed.Result();
}
