/*
 * Ties events that have a merge board of their own to what a test needs for playing them: when
 * they run, the names of their widgets, and the way to their model and record. RowOf fills the
 * shared table from an event's name and model class, and Of finds a row by name. Player and
 * PlayerOfTheRunningBoard turn such a description into an EventBoardPlayer whose supply credits
 * new props to the visitor.
 */
#include "tests/harness/BoardEvents.h"

#include <algorithm>

#include "events/cake/CakeActivityModel.h"
#include "events/colossal/ColossalActivityModel.h"
#include "events/excavation/ExcavationActivityModel.h"
#include "events/farm/FarmActivityModel.h"
#include "events/gateboard/GateboardActivityManager.h"
#include "events/kit/run/BoardEventModel.h"
#include "events/rebate/RebateActivityModel.h"
#include "events/smallboard/SmallBoardActivityManager.h"
#include "events/wish/WishActivityModel.h"
#include "tables/items/MergeItemData.h"
#include "tables/items/MergeItemDataType.h"
#include "tests/harness/Visitor.h"

namespace {
// Two widget names are built from the event's name, so it is more than a label. The run starts at
// noon and lasts seven days: 3, 12 gives 12 to 19 March.
template <class Model>
BoardEventRow RowOf(const std::string& name, int month, int day) {
    const DateTime begin = DateTime::Of(2026, month, day, 12);
    return {
        {name, name + "ActivityMergeBarUnit", name + "ActivityMainBoard", begin, begin.AddDays(7)},
        Model::EventTraits().board,
        EnumName(Model::EventTraits().atlas),
        []() -> BoardEventModel& { return Model::Instance(); },
        []() -> const BoardRunData& { return Model::Instance().Data; },
        std::is_base_of_v<StagedEventModel, Model>};
}
}  // namespace

const std::vector<BoardEventRow>& BoardEvents() {
    static const std::vector<BoardEventRow> rows{
        RowOf<FarmActivityModel>("Farm", 3, 12), RowOf<CakeActivityModel>("Cake", 3, 26),
        RowOf<ColossalActivityModel>("Colossal", 4, 9), RowOf<WishActivityModel>("Wish", 4, 16),
        RowOf<RebateActivityModel>("Rebate", 4, 23)};
    return rows;
}

// The name has to be one of the table's: the search result is dereferenced as it is.
const BoardEventRow& BoardEventRow::Of(const std::string& name) {
    return *std::ranges::find(BoardEvents(), name, &BoardEventRow::name);
}

EventBoardPlayer BoardEventRow::Player(Visitor& visitor, int* drops) const {
    EventBoardPlayer player(visitor, *this);
    // Copies the function pointer, so the closure does not depend on this row. The visitor and the
    // counter behind `drops` must outlive the player.
    player.supply = [&visitor, drops, model = model] {
        MergeItemData stock = model().StockItem();
        stock.itemNum = 10;
        if (drops) *drops += stock.itemNum;
        visitor.Credit(stock);
    };
    return player;
}

std::optional<EventBoardPlayer> PlayerOfTheRunningBoard(Visitor& visitor) {
    // The first open event wins, and the table's rows come before the three boards below.
    for (const BoardEventRow& event : BoardEvents())
        if (event.model().ActivityIsNowOpen()) return event.Player(visitor);

    const auto player = [&](const EventBoard& board, auto supply) {
        EventBoardPlayer player(visitor, board);
        player.supply = [&visitor, supply] { visitor.Credit(supply()); };
        return player;
    };
    ExcavationActivityModel& shaft = ExcavationActivityModel::Instance();
    if (shaft.ActivityIsNowOpen()) {
        EventBoardPlayer digger = player(Cellar, [&shaft] { return shaft.Pickaxes(5); });
        // Reads the live record at each call, so the answer follows the pickaxes as they are
        // spent.
        digger.mayDig = [&shaft] { return shaft.Data.pickaxeNum > 0; };
        return digger;
    }
    if (SmallBoardActivityManager::Instance().ActivityIsNowOpen())
        return player(Meadow,
                      [] { return MergeItemData(MergeItemDataType::SmallBoardProp, 301001, 4); });
    if (GateboardActivityManager::Instance().ActivityIsNowOpen())
        return player(Sewing,
                      [] { return MergeItemData(MergeItemDataType::GateBoardProp, 501001, 4); });
    return std::nullopt;
}
