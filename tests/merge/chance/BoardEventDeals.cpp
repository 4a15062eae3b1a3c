/*
 * Explains what a frame did to the board of an event, by comparing the saved state before and
 * after it. CompareBoardEvents() enters the change in items and score and widens the leeway where
 * the two states cannot be compared exactly. AddBoardEventDeals() has a Book list the deals that
 * could account for the change, each with what it brings and takes. Deals added by May() are
 * possible ones; those added by Must() are marked as due, as the saved state shows that they took
 * place. Both functions expect the models to be in the state after the frame.
 */
#include "tests/merge/chance/BoardEventDeals.h"

#include <algorithm>
#include <set>

#include "engine/base/Lists.h"
#include "events/cake/CakeActivityModel.h"
#include "events/excavation/ExcavationActivityModel.h"
#include "events/farm/FarmActivityModel.h"
#include "events/kit/board/SavedBoard.h"
#include "events/kit/run/StagedEventModel.h"
#include "tables/DataTableComponent.h"
#include "tables/PropType.h"
#include "tables/items/LazyItems.h"
#include "tables/props/DTMergePropData.h"
#include "tests/harness/BoardEvents.h"
#include "tests/merge/chance/Deals.h"

namespace {
using enum PropType;
using Items = std::vector<MergeItemData>;

// The row is used without a check, so the id must be in the table.
const MergePropData& Row(int id) {
    return *TableOf<DTMergePropData>()->GetDataRow(id);
}

// Energy and orders bring something for the event.
bool IsFed(const Change& change) {
    const SavedState &was = change.before.saved, &is = change.after.saved;
    return is.energy < was.energy || is.finishedOrders != was.finishedOrders;
}

// The deals of one frame.
class Book {
public:
    Book(const Change& change, std::vector<Deal>& deals)
        : change(change),
          was(change.before.saved.events.boardEvent),
          is(change.after.saved.events.boardEvent),
          event(RunningBoardEvent()),
          deals(deals) {}

    void AddAll() {
        for (const Thing& thing : change.came)
            if (thing.place == Thing::Place::Event) AddMaking(thing.id);
        for (const Thing& thing : change.gone)
            if (thing.place == Thing::Place::Event) AddUse(thing.id);
        // Gifts are added at the end of their list. If it grows from 2 to 4, there are two deals
        // with one energy each.
        for (std::size_t gift = was.gifts.size(); gift < is.gifts.size(); ++gift)
            May("gift of the collection", {{Energy, 1}});
        if (is.event == "Excavation") AddDigging();
        // What stands above also holds for side boards. Everything below reads the model of the
        // running event and would fail on null.
        if (!event) return;
        AddItems();
        AddNewRows();
        AddGroups();
        if (event->hasStages) AddStages();
        if (is.dogStage != was.dogStage) AddDog();
    }

private:
    void May(const char* kind, Worth worth, int taken = 0) {
        Put(kind, std::move(worth), taken, false);
    }
    void Must(const char* kind, Worth worth) { Put(kind, std::move(worth), 0, true); }
    void Put(const char* kind, Worth worth, int taken, bool isDue) {
        // The prop that is used up counts against the gain: a chest opened with a key brings its
        // items less the worth of the key. With 0 no prop is taken.
        if (taken != 0) Add(worth, WorthOfProp(taken), -1);
        deals.push_back({kind, std::move(worth), 1, isDue});
    }
    const StagedEventModel& Staged() const {
        // The cast throws if the event has no stages, so this is called only after hasStages was
        // checked.
        return dynamic_cast<StagedEventModel&>(event->model());
    }

    int BoostConfigID() const {
        // This cast is not checked at all; it relies on the same condition.
        return static_cast<const StagedRunData&>(event->record()).currBoostConfigID;
    }

    void AddMaking(int id) {
        const MergePropData& prop = Row(id);
        if (prop.propType == DefaultProp_1 && !prop.RewardWhenMergeList().empty())
            May("bonus of a merge", WorthOfItems(prop.RewardWhenMergeList()));
        // The board may show a stone that lay beneath another, so its appearance needs a deal
        // though nobody made it.
        if (prop.propType == Mineral_27) May("stone beneath another", WorthOfProp(id));
        // Where there are no items, energy and orders bring props.
        if (IsFed(change) && is.items == was.items) May("prop for an event", WorthOfProp(id));
    }

    void AddItems() {
        // One lost item is enough for the deals of all levels to be offered, since the saved state
        // does not tell which level was drawn.
        if (is.items >= was.items) return;
        const std::vector<int>& series = event->model().MainSeries();
        // Levels count from 1 and the series from 0. A level outside the series makes at() throw
        // instead of reading a wrong prop.
        for (const EventMainPropWeight& row : event->model().Table().mainPropWeights)
            May("item played",
                TakenFor(WorthOfProp(series.at(static_cast<std::size_t>(row.level - 1)))));
    }
    // Works on a copy and sets the price to exactly one item.
    static Worth TakenFor(Worth worth) {
        worth[EventItems] = -1;
        return worth;
    }

    void AddUse(int id) {
        const MergePropData& prop = Row(id);
        if (prop.propType == Convertable_33)
            May("converted", WorthOfItems(ItemsOf(prop.CustomString())), id);
        if (prop.propType == Clover_31) {
            const std::string_view lists = prop.CustomString();
            // The text holds two lists of which the player gets one, so each becomes a deal.
            // Without a comma find() gives npos, npos + 1 wraps to 0, and both parts are the whole
            // text: the same deal twice, which does no harm.
            const std::size_t comma = lists.find(',');
            for (const std::string_view list : {lists.substr(0, comma), lists.substr(comma + 1)})
                May("clover", WorthOfItems(ItemsOf(list)), id);
        }
        if (prop.propType == Key_29 || prop.propType == MultiUseKey_36) {
            // A key may also go without opening a chest, so it gets a deal that brings nothing.
            May("key of an area or the dog", {}, id);
            // Looks at the board before the frame, as a chest that was opened may be gone
            // afterwards. Each chest the key fits gives its own deal.
            for (const int chest : was.Props())
                if (Row(chest).propType == LockedChest_28 &&
                    (prop.Names(chest) ||
                     prop.MatchesMultiUseKeyChest(chest, static_cast<int>(is.type))))
                    May("chest opened", WorthOfItems(ItemsOf(Row(chest).CustomString())), id);
        }
        if (prop.propType == Mineral_27) May("stone broken", {}, id);
        // Once its last reward was taken.
        if (prop.propType == LockedChest_28 || Contains(Holders(), id))
            May("emptied holder", {}, id);
    }

    // Props at the end of their chain that still carried something.
    std::vector<int> Holders() const {
        // Read from the board before the frame, when the props that are now gone still carried
        // their rewards.
        std::vector<int> holders;
        for (const SavedBoard::FreeProp& prop : SavedBoard::FreeProps(was.board))
            if (!prop.carried.empty()) holders.push_back(prop.propID);
        return holders;
    }

    // A stroke at a stone sets free what it holds. The shaft goes down by rows.
    void AddDigging() {
        const ExcavationActivityModel& shaft = ExcavationActivityModel::Instance();
        // A set, because two stones of one kind would only give the same deal twice.
        std::set<int> stones;
        for (const int id : was.Props())
            if (Row(id).propType == Mineral_27) stones.insert(id);
        if (is.items < was.items)
            for (const int id : stones)
                May("stone struck", TakenFor(WorthOfItems(ItemsOf(Row(id).CustomString()))));
        Worth rows;
        // The new rows are the lowest ones of the shaft as it is now. With 9 rows and a top that
        // went from 3 to 5 these are rows 7 and 8; if the top did not move, the loop does not run.
        for (int row = shaft.Rows - (is.topRow - was.topRow); row < shaft.Rows; ++row)
            for (int column = 0; column < shaft.Columns; ++column)
                if (const int id = shaft.ShaftRowAt(row)->GetCell(column).propID; id > 0)
                    Add(rows, WorthOfProp(id));
        if (is.topRow > was.topRow) Must("new rows", rows);
        // Several stages may be passed in one frame. From 1 to 3 the stages 1 and 2 are paid, each
        // with its rewards less the score it costs.
        for (int stage = was.stage; stage < is.stage; ++stage) {
            const ExcavationRewardInfo& row = *shaft.GetRewardInfo(stage);
            Worth paid = WorthOfItems(row.Rewards());
            paid[EventScore] -= row.Target();
            Must("stage", paid);
        }
    }

    void AddNewRows() {
        Worth rows;
        // Here the layout is asked by the number of the row itself: from 3 to 5 these are rows 4
        // and 5. Rows without a layout and cells with nothing beneath add no worth.
        for (int row = was.topRow + 1; row <= is.topRow; ++row)
            if (const EventLevelInitRow* layout = event->model().Table().GetLevelInitRow(row))
                for (int column = 0; column < event->model().Traits().columns; ++column)
                    if (const EventLevelInitRow::Cell cell = layout->GetCell(column);
                        cell.propID > 0 && !IsNothingBeneath(cell.attachmentID))
                        Add(rows, WorthOfProp(cell.propID));
        if (is.topRow > was.topRow) Must("new rows", rows);
    }

    void AddGroups() {
        const CollectionBook book = event->model().Book();
        // Finished groups are added at the end, so those behind the old size are new. A group is
        // known by its first prop, the whole collection by a mark of its own.
        for (std::size_t i = was.groups.size(); i < is.groups.size(); ++i) {
            if (is.groups[i] == CollectionBook::FinalMark)
                Must("whole collection", WorthOfItems(book.FinalRewards().value_or(Items())));
            for (const CollectionBook::Group& group : book.Groups())
                if (group.props.front() == is.groups[i])
                    Must("group of the collection", WorthOfItems(group.rewards));
        }
    }

    void AddStages() {
        int targets = 0;
        for (int stage = was.stage; stage < is.stage; ++stage) {
            const EventStageRewardInfo& row = *Staged().GetRewardInfo(stage);
            // Beyond the last stage the rewards of the circle are paid instead.
            Worth paid =
                WorthOfItems(stage < Staged().StageCount() ? row.Rewards() : row.CircleRewards());
            paid[EventScore] -= Staged().TargetOf(stage);
            targets += Staged().TargetOf(stage);
            Must("stage", paid);
        }
        // Passing a stage takes its target from the score, so the targets are added back to find
        // what was gained. From 40 to 5 with a target of 50 this is 5 - 40 + 50 = 15.
        if (event->name == "Farm") AddMergeScore(is.score - was.score + targets);
        // Paid in the very frame in which the mark appears, and for the step that was reached
        // before it.
        if (is.isBoostPaid && !was.isBoostPaid)
            Must("timed boost", WorthOfItems(event->model()
                                                 .Table()
                                                 .GetBoostConfig(BoostConfigID())
                                                 ->GetStep(was.step)
                                                 .rewards));
    }

    // Merges that wait for a popup score together.
    void AddMergeScore(int gained) {
        // The 0 lets a single merge pass as a sum of two. With scores of 5 and 8 in the table, 8,
        // 10 and 13 can be explained, but 18 cannot.
        std::vector<int> scores{0};
        for (const auto& row : FarmActivityModel::Instance().Table().farmActivityItemScoreConfigs)
            scores.push_back(row.score);
        const bool isSum = std::ranges::any_of(
            scores, [&](int score) { return Contains(scores, gained - score); });
        if (gained > 0 && isSum) May("score of a merge", {{EventScore, gained}});
    }

    void AddDog() {
        for (const CakeActivityDogInfo& row :
             CakeActivityModel::Instance().Table().cakeActivityDogInfos) {
            // The gifts belong to the stage the dog leaves, not to the one it enters.
            if (row.stage != was.dogStage) continue;
            Worth gifts;
            for (const int id : row.RewardsInt()) Add(gifts, WorthOfProp(id));
            Must("gifts of the dog", gifts);
        }
    }

    const Change& change;
    const BoardEventState &was, &is;
    const BoardEventRow* event;  // null for a side board
    std::vector<Deal>& deals;
};
}  // namespace

void CompareBoardEvents(Change& change) {
    const BoardEventState& was = change.before.saved.events.boardEvent;
    const BoardEventState& is = change.after.saved.events.boardEvent;
    // True when the board was laid out or cleared in this frame, that is, when just one of the two
    // states has one.
    const bool isLaidOut = was.board.empty() != is.board.empty();
    // What the groups of a side board pay is not known here.
    const bool isGroupPaid = !RunningBoardEvent() && is.groups != was.groups;
    if (was.event != is.event || was.run != is.run || isLaidOut || isGroupPaid) {
        // Such a frame has no common ground to compare, so every account that changed may differ
        // by any amount, and items and score are not entered.
        for (const auto& [account, amount] : change.worth)
            change.leeway[account] = {-Leeway::Any, Leeway::Any};
        return;
    }
    if (is.event.empty()) return;
    change.worth[EventItems] = is.items - was.items;
    change.worth[EventScore] = is.score - was.score;
    // How many items energy and orders bring is not known, so there is no upper bound. The lower
    // one stays, and lost items still need a deal.
    if (IsFed(change)) change.leeway[EventItems].most = Leeway::Any;
    // Props that are collected after the last stage score nothing.
    const auto* staged = RunningBoardEvent()
                             ? dynamic_cast<const StagedEventModel*>(&RunningBoardEvent()->model())
                             : nullptr;
    if (staged && staged->AllStageCompleted()) change.leeway[EventScore].least = -Leeway::Any;
}

void AddBoardEventDeals(const Change& change, std::vector<Deal>& deals) {
    const BoardEventState& was = change.before.saved.events.boardEvent;
    const BoardEventState& is = change.after.saved.events.boardEvent;
    // The same conditions on event and run as in the comparison: across two runs, differences in
    // stage or row would look like deals that never took place.
    if (!is.event.empty() && was.run == is.run) Book(change, deals).AddAll();
}
