#include "tests/harness/BoardEvents.h"

#include "events/cake/CakeActivityModel.h"
#include "events/colossal/ColossalActivityModel.h"
#include "events/farm/FarmActivityModel.h"
#include "events/kit/run/BoardEventModel.h"
#include "events/rebate/RebateActivityModel.h"
#include "events/wish/WishActivityModel.h"
#include "player/items/MergeItemData.h"
#include "tests/harness/Visitor.h"

namespace {
template <class Model>
BoardEventRow RowOf(const char* name, int month, int day) {
    const DateTime begin = DateTime::Of(2026, month, day, 12);
    return {name,
            Model::EventTraits().board,
            []() -> BoardEventModel& { return Model::Instance(); },
            []() -> const BoardRunData& { return Model::Instance().Data; },
            std::is_base_of_v<StagedEventModel, Model>,
            begin,
            begin.AddDays(7)};
}
}  // namespace

const std::vector<BoardEventRow>& BoardEvents() {
    static const std::vector<BoardEventRow> rows{
        RowOf<FarmActivityModel>("Farm", 3, 12), RowOf<CakeActivityModel>("Cake", 3, 26),
        RowOf<ColossalActivityModel>("Colossal", 4, 9), RowOf<WishActivityModel>("Wish", 4, 16),
        RowOf<RebateActivityModel>("Rebate", 4, 23)};
    return rows;
}

EventBoardPlayer BoardEventRow::Player(Visitor& visitor, int* drops) const {
    const auto refill = [&visitor, drops, model = model] {
        MergeItemData stock = model().StockItem();
        stock.itemNum = 10;
        if (drops) *drops += stock.itemNum;
        visitor.Credit(stock);
    };
    return {visitor,
            {.board = name + "ActivityMainBoard",
             .door = name + "ActivityMergeBarUnit",
             .dropButtons = {"bubbleButton", "itemButton"},
             .refill = refill}};
}
