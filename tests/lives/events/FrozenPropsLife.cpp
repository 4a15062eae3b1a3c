// Frozen props: a player who has spent the day's energy merges, gets one, and breaks it.
#include "engine/base/SlotSet.h"
#include "events/frozenprops/FrozenPropManager.h"
#include "merge/board/MergeComponent.h"
#include "merge/board/Square.h"
#include "merge/board/model/MergeModel.h"
#include "merge/inventory/PropsIngrediantManager.h"
#include "merge/props/PropLogic.h"
#include "player/PlayerDataComponent.h"
#include "tests/harness/MainBoard.h"
#include "tests/lives/Life.h"

namespace {
// Gives the first frozen prop in the board's own order, or null when there is none, so the callers
// below use it both as a yes-or-no question and as a way to the prop.
const PropLogic* FindFrozen() {
    for (const auto& prop : GameManager::Merge->GetAllPropOnChessboard(false))
        if (prop->IsFrozenProp()) return &*prop;
    return nullptr;
}

// Does nothing if a frozen prop is already on the board, so the station can be run again.
// Otherwise the board is cleared first, which leaves the merge below as the one source of the prop
// that is looked for at the end.
void TireAndMerge(Visitor& visitor) {
    visitor.GoToBoard();
    if (FindFrozen()) return;
    MainBoard::Clear(visitor.game);
    visitor.Credit(MergeItemData::EnergyItemData(500));
    // GetEnergy is read after the credit, so whatever the player holds by then is used in a single
    // call and not a fixed amount.
    GameManager::PlayerData->UseEnergy(GameManager::PlayerData->GetEnergy());
    const SlotSet<int> targets = PropsIngrediantManager::Instance().GetAllFrozenPropTargets({});
    Require(!targets.empty(), "no order leads to a frozen prop");
    // One target is enough, so the first of the set is taken, and with it the first merge route
    // that leads there. The check above matters: begin() of an empty set must not be read.
    visitor.MergeTwo(GameManager::Merge->GetMergeRouteList(*targets.begin()).front());
    visitor.game.Pass(1);
    Require(FindFrozen(), "the merge brought no frozen prop");
}

void ReadAndBreak(Visitor& visitor) {
    visitor.GoToBoard();
    if (!FindFrozen()) return;
    // The search is repeated, but nothing has run since the check above, so the result is not null
    // here.
    const Square& square = *FindFrozen()->GetSquare();
    visitor.game.Tap(MainBoard::PointOf(square.row, square.col));
    visitor.game.Pass(1);
    visitor.Open("infoButton", "FrozenPropDescMenu");
    visitor.Settle();
    // The break button is tapped only after its menu has opened; if the menu stays away, the visit
    // just settles.
    if (visitor.Open("skipFrozenPropButton", "FrozenPropInfoMenu")) visitor.Tap("breakButton");
    visitor.Settle();
}

const Life::Row frozen(
    {.feature = "FrozenProps",
     .level = 34,
     .wave = 87,
     .mustShow = {"FrozenPropDescMenu", "FrozenPropInfoMenu"},
     .stations = {{"frozen", TireAndMerge}, {"broken", ReadAndBreak}},
     .measure = [](const Life::Amounts&) {
         // The flag becomes a number, 1 while some order still has a frozen prop as its target and
         // 0 otherwise.
         return Life::Amounts{{"target", MergeModel::Instance().HasFrozenPropTarget()}};
     }});
}  // namespace
