// The bee meadow: flowers are merged up to the sunflowers, and a pile of coins is left for the end.
#include "events/smallboard/SmallBoardActivityManager.h"
#include "events/smallboard/SmallBoardActivityModel.h"
#include "tests/harness/BoardEvents.h"
#include "tests/lives/Life.h"

namespace {
// Both belong to one run of IDs: the sunflowers stand four above the seedling that supply credits.
constexpr int Seedling = 301001, Sunflowers = 301005;

SmallBoardActivityManager& Event() {
    return SmallBoardActivityManager::Instance();
}

bool OpenBoard(Visitor& visitor) {
    visitor.GoToBoard();
    // A closed event gives false before the door is tried, and GrowSunflowers then leaves without
    // playing.
    return Event().ActivityIsNowOpen() && visitor.Open(Meadow.door, Meadow.screen);
}

void EarnASeedling(Visitor& visitor) {
    visitor.GoToBoard();
    // Energy is spent only while fewer than two new props wait, so coming here again does not pile
    // up more. With the event closed nothing is spent either.
    if (Event().ActivityIsNowOpen() && Event().GetNewPropNum() < 2) visitor.SpendEnergy(15);
    // Runs in either case, so that the next station starts from a quiet board.
    visitor.Settle();
}

void GrowSunflowers(Visitor& visitor) {
    if (!OpenBoard(visitor)) return;
    EventBoardPlayer player(visitor, Meadow);
    // Four seedlings at a time, whenever the player runs short, so the merging does not depend on
    // what the energy brought.
    player.supply = [&] { visitor.Credit({MergeItemDataType::SmallBoardProp, Seedling, 4}); };
    // The event is asked, rather than the board searched, so sunflowers got on an earlier visit
    // count too.
    player.PlayUntil([] { return Event().PropEverGet(Sunflowers); });
    visitor.game.Pass(2);
}

// The life is over when the model's activityID drops below 1, which GrowSunflowers does not wait
// for: what it leaves is settled at the end.
const Life::Row small({.feature = "SmallBoard",
                       .needs = {"Story", "Guide"},
                       .begin = Meadow.begin,
                       .end = Meadow.end,
                       .mustShow = {"SmallBoardActivityOpenEndMenu", "MergeStoryPanel",
                                    Meadow.screen, "SmallBoardActivityRewardMenu"},
                       .stations = {{"announced", [](Visitor& visitor) { visitor.GoToMap(); }},
                                    {"earned", EarnASeedling},
                                    {"merged", GrowSunflowers}},
                       .openScreen = OpenBoard,
                       .isOver =
                           [] { return SmallBoardActivityModel::Instance().Data.activityID < 1; },
                       .sources = {"SmallBoard_FinalReward"},
                       .schedule = {"DTSmallBoardActivitySchedule", "scheduleData"}});
}  // namespace
