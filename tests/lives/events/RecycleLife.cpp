// The jumble sale with one hand-in, and the rag cart with two.
#include <string>

#include "engine/base/DateTime.h"
#include "events/recycle/jumble/RecycleTaskV2Model.h"
#include "events/recycle/ragcart/RecycleTaskModel.h"
#include "merge/board/MergeComponent.h"
#include "merge/board/Square.h"
#include "merge/orders/MergeTaskData.h"
#include "merge/orders/cards/GeneralMergeTaskUnit.h"
#include "merge/orders/cards/HandIn.h"
#include "merge/orders/units/MergeBarUnitLogic.h"
#include "merge/props/PropLogic.h"
#include "merge/ui/orderbar/MergeTopBar.h"
#include "tables/DataTableComponent.h"
#include "tests/harness/MainBoard.h"
#include "tests/harness/Visitor.h"
#include "tests/lives/Life.h"

namespace {
RecycleTaskV2Model& Sale() {
    return RecycleTaskV2Model::Instance();
}

RecycleTaskModel& Cart() {
    return RecycleTaskModel::Instance();
}

// Toys and music, which no order asks for so early.
void LayOutSpareProps(Visitor& visitor, int count) {
    // The list is walked in a circle, so more props than its twelve entries can be asked for: 63
    // props are five full turns and the first three entries again.
    constexpr int Spare[] = {103214, 103215, 103216, 103414, 103415, 103416,
                             103417, 103314, 103315, 103316, 103213, 103413};
    // Counts the props laid and picks the next entry as well. Once it reaches the count, the
    // remaining squares are passed over; a board with fewer squares than that simply gets fewer
    // props.
    int laid = 0;
    for (const Square* square : GameManager::Merge->GetSquares().All())
        if (laid < count)
            MainBoard::Put(visitor.game, Spare[laid++ % std::size(Spare)], square->row,
                           square->col);
}

// Finds the order card by its unit name and taps its claim button. The wait and the settling
// happen even when there is no card, so callers must look at the model to learn whether anything
// was handed in.
void HandIn(Visitor& visitor, const std::string& unit) {
    const MergeBarUnitLogic* card = MergeTopBar::Find()->GetGameBarUnit(unit);
    // The bar may know a unit that has no card on show yet, so both are checked. The cast is to a
    // reference and throws if the card is of another kind.
    if (card && card->GetInstance())
        visitor.Tap(*dynamic_cast<GeneralMergeTaskUnit&>(*card->GetInstance()).m_ClaimButton);
    visitor.game.Pass(1);
    visitor.Settle();
}

void OpenStall(Visitor& visitor) {
    visitor.GoToBoard();
    // A sequence above 0 means that the stall is already open, so no props are laid and no order
    // is served a second time.
    if (Sale().Data.stage2TaskSequence > 0) return;
    // Twelve props take each entry of the spare list once. They are laid before the order is
    // served, so that they are there when the stall opens.
    LayOutSpareProps(visitor, 12);
    visitor.ServeOrder();
    visitor.Settle();
}

void Swap(Visitor& visitor) {
    visitor.GoToBoard();
    visitor.game.Pass(2);
    // Hands in only while the count is 0, so running the station again makes no second swap.
    if (Sale().Data.currentRoundFinishedTaskCount == 0) HandIn(visitor, "RecycleTaskV2Unit");
}

const Life::Row sale(
    {.feature = "RecycleV2",
     .atlases = {"RecycleAtlas"},
     .begin = DateTime::Of(2026, 5, 21, 12),
     .end = DateTime::Of(2026, 5, 21, 16),
     .level = 30,
     .wave = 48,
     // The prop that a swap brings must not complete a round and so begin the count anew.
     .arrange =
         [] {
             if (auto* table = TableOf<DTRecycleTaskV2>())
                 table->recycleTaskV2Configs.at(1).require = 99;
         },
     .mustShow = {"RecycleTaskV2MainPanel", "RecycleTaskV2RewardPanel"},
     .stations = {{"announced", [](Visitor& visitor) { visitor.GoToBoard(); }},
                  {"earned", OpenStall},
                  {"claimed", Swap}},
     .openScreen =
         [](Visitor& visitor) {
             visitor.GoToBoard();
             visitor.Open("RecycleTaskV2Entrance", "RecycleTaskV2MainPanel");
         },
     .isOver = [] { return !Sale().EntranceVisible(); },
     .measure =
         [](const Life::Amounts&) {
             // The count of the current round stands for all swaps, which holds only as long as no
             // round is completed; the raised requirement above sees to that.
             return Life::Amounts{{"swaps", Sale().Data.currentRoundFinishedTaskCount}};
         },
     .schedule = {"DTRecycleTaskV2", "recycleTaskV2Schedules"}});

void CrowdTheBoard(Visitor& visitor) {
    visitor.GoToBoard();
    // Goes on only while no cart is there, so a cart that has already come is not disturbed.
    if (!Cart().Data.ended) return;
    LayOutSpareProps(visitor, 63);
    // The loop changes the birthdays of the board's own props, not of copies. The map is saved
    // only after all of them are aged, and the trip to the map and back then enters the board with
    // the older props on it.
    for (const auto& prop : GameManager::Merge->GetAllProps()) prop->birthday -= 3;
    GameManager::Merge->SavePropDistributedMap();
    visitor.GoToMap();
    visitor.GoToBoard();
}

// Its card stays for the next group.
void LoadTheCartTwice(Visitor& visitor) {
    visitor.GoToBoard();
    // Stops at two groups, or earlier if the cart leaves. At most three hand-ins are made; as
    // HandIn says nothing about a missing card, this limit is what turns such a case into a
    // failure instead of an endless loop.
    for (int tries = 0; !Cart().Data.ended && Cart().Data.totalRecycleTaskNum < 2; ++tries) {
        Require(tries < 3, "the cart takes no second group");
        HandIn(visitor, "RecycleTaskUnit");
    }
}

const Life::Row cart({.feature = "Recycle",
                      .end = DateTime::Of(2026, 5, 4, 15, 30),
                      .level = 30,
                      .wave = 86,
                      .stations = {{"announced", CrowdTheBoard}, {"claimed", LoadTheCartTwice}},
                      .openScreen = [](Visitor& visitor) { visitor.GoToBoard(); },
                      .isOver = [] { return Cart().Data.ended; },
                      .sources = {"TaskReward"}});
}  // namespace
