/*
 * Turns energy spent elsewhere into props that wait for the small board, and answers what the
 * current edition needs: its row, its first cells and the rewards still owed. A spend goes through
 * ConsumeEnergy to the base class, which calls back to add a prop and announce it. The queue is
 * read and changed through Waiting, which first folds in the counter of old saves; only the start
 * and end of an edition set the list directly. Changes to the queue made here are followed by
 * Save, except in those two hooks.
 */
#include "events/smallboard/SmallBoardActivityManager.h"

#include "events/kit/board/Settlement.h"
#include "events/smallboard/SmallBoardActivityModel.h"
#include "events/smallboard/SmallBoardTables.h"
#include "framework/events/EventComponent.h"
#include "framework/util/Skins.h"
#include "services/remote/FirebaseComponent.h"
#include "tables/DataTableComponent.h"

namespace {
using Manager = SmallBoardActivityManager;

constexpr EditionTraits SmallBoard{
    .board = MergeComponentType::SmallBoard_2,
    .boardForm = "SmallboardActivityBoard",
    .openEndMenu = "SmallBoardActivityOpenEndMenu",
    .rewardMenu = "SmallBoardActivityRewardMenu",
    .tutorial = "SmallBoardActivityTutorial",
    .rewardSource = "SmallBoard_FinalReward",
    .queueChanged = CommonEventType::SmallBoardActivityNewPropNumChange,
    .packChanged = CommonEventType::SmallBoardActivityBuyStatusChange,
    .setSkin = GameUtility::SetSmallboardActivityNameDic,
    .defaultSeriesID = 2001};

constexpr const char* BuiltInCosts = "10|10;11|20;12|40;13|20;14|10";
constexpr int FirstOwnProp = 300001, LastOwnProp = 399999;
}  // namespace

Manager::SmallBoardActivityManager()
    : EditionManager(SmallBoard, SmallBoardActivityModel::Instance().Data,
                     SmallBoardActivityModel::Instance()),
      data(SmallBoardActivityModel::Instance().Data) {}

const EditionRow* Manager::FindRow(int activityID) const {
    const auto* table = TableOf<DTSmallBoardActivitySchedule>();
    return table ? table->GetActivityInfo(activityID) : nullptr;
}

const EditionRow* Manager::FindCurrentRow() const {
    const auto* table = TableOf<DTSmallBoardActivitySchedule>();
    return table ? table->GetNowSmallboardActivityInfo() : nullptr;
}

void Manager::OnStart(const EditionRow& edition) {
    // Replaces the list instead of adding to it: a new edition begins with exactly one waiting
    // prop, and leftovers of the last one are dropped.
    data.waitingPropIdList = {edition.basePropID};
}

void Manager::OnEnd() {
    data.waitingPropIdList.clear();
}

// Without an edition this falls back to the template's first prop, which makes the shift in
// FirstCells zero.
int Manager::BasePropID() const {
    return RecentActivityInfo() ? RecentActivityInfo()->basePropID
                                : DTActivityLevelInit::TemplateBasePropID;
}

// ---- Waiting props

int Manager::GetNextEnergyCostInt() const {
    // The built-in string stands in when there is no edition, so a cost can still be drawn.
    const EditionRow* edition = RecentActivityInfo();
    return EnergyCost::Draw(edition ? edition->energyCostString : BuiltInCosts).energy;
}

bool Manager::ConsumeEnergy(Vector2 worldPosition, int energy) {
    const auto drawCost = [this] { return GetNextEnergyCostInt(); };
    // The prop is added before the event is fired, so a listener that asks GetNewPropNum already
    // counts it. The position is captured by value, because the callback is handed on to
    // SpendEnergy.
    return SpendEnergy(energy, drawCost, On(this, [=, this] {
                           AddActivityBoardNewProp_DefaultID();
                           GameManager::Event->Fire(SmallBoard.queueChanged, {worldPosition});
                       }));
}

std::vector<int>& Manager::Waiting() {
    // Waits for an edition, because BasePropID would otherwise give the template's prop. Until
    // then the old counter stays untouched.
    if (data.activityBoardNewPropNum > 0 && RecentActivityInfo()) {
        // The exchange empties the counter before the cap applies, so the conversion happens once
        // and anything above MostPropsAtOnce is dropped. A counter of 3 appends three base props
        // behind those already listed; later calls find 0 and just return the list.
        const int count = std::min(std::exchange(data.activityBoardNewPropNum, 0), MostPropsAtOnce);
        data.waitingPropIdList.insert(data.waitingPropIdList.end(), count, BasePropID());
        Save();
    }
    return data.waitingPropIdList;
}

void Manager::AddActivityBoardNewProp(int propID) {
    Waiting().push_back(propID);
    Save();
}

void Manager::AddActivityBoardNewProp_DefaultID() {
    if (RecentActivityInfo()) AddActivityBoardNewProp(BasePropID());
}

int Manager::GetNewPropNum() {
    return static_cast<int>(Waiting().size());
}

std::optional<MergeItemData> Manager::GetFirstNewProp() {
    if (Waiting().empty()) return std::nullopt;
    return MergeItemData(MergeItemDataType::SmallBoardProp, Waiting().front(), 1);
}

void Manager::RemoveFirstNewProp() {
    if (Waiting().empty()) return;
    // Takes the same front prop that GetFirstNewProp reports, so whoever places a prop must read
    // it before removing it.
    Waiting().erase(Waiting().begin());
    Save();
}

// ---- The board

std::vector<ActivityBoardKind::Cell> Manager::FirstCells() const {
    auto cells = CellsOf(*TableOf<DTActivityLevelInit>()->GetInitData(1));
    // Moves the layout's ids into the edition's chain. With a base of 302001 the shift is 1000, so
    // 301003 becomes 302003. The table must be loaded, as it is dereferenced here without a test.
    for (auto& cell : cells) cell.propId += BasePropID() - DTActivityLevelInit::TemplateBasePropID;
    return cells;
}

bool Manager::RecordSmallBoardActivityPropEverGet(int propID) {
    // The record is made first, so a prop is noted even when there is no edition to report it for.
    if (!RecordPropEverGet(propID) || !RecentActivityInfo()) return false;
    const std::vector<int>& chain = MainChain();
    const int index = static_cast<int>(std::ranges::find(chain, propID) - chain.begin());
    // The search ended without a match: the prop belongs to another chain, so it is neither
    // reported nor counted as progress.
    if (index == std::ssize(chain)) return false;

    if (propID == chain.back()) {
        AnnounceHighestLevel(GlobalMaskReason::SmallBoardShowReachMaxLevel);
        GameManager::Firebase->RecordMessageByEvent("DoubleChain_Completed",
                                                    {{"ActivityID", data.activityID}});
    }
    // LevelNum is the position in the chain counted from 0, so the chain's first prop reports 0.
    GameManager::Firebase->RecordMessageByEvent(
        "Makeup_DoubleChain_Task", {{"LevelNum", index}, {"ActivityID", data.activityID}});
    return true;
}

Manager::Rewards Manager::GetActivityNotClaimedRewardList() {
    Settlement owed({.firstOwnID = FirstOwnProp, .lastOwnID = LastOwnProp, .paysAllOnBoard = true});
    // Only the saved board goes into the settlement; props still in the waiting list are not
    // handed to it.
    owed.AddBoard(data.activityBoardInfoString);
    return owed.Result();
}

void Manager::OnStoryTold() {
    GameManager::Firebase->RecordMessageByEvent("Makeup_DoubleChain_Open",
                                                {{"ActivityID", data.activityID}});
}
