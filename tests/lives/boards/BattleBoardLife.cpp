// The honey thief, whom the game never wakes: two phases are won, and what they dropped is paid at
// the end.
#include "events/battleboard/BattleBoardActivityManager.h"
#include "events/battleboard/BattleBoardActivityModel.h"
#include "events/battleboard/BattleBoardRehearsal.h"
#include "events/battleboard/BattleBoardTables.h"
#include "tables/DataTableComponent.h"
#include "tests/harness/EventBoardPlayer.h"
#include "tests/lives/Life.h"

namespace {
constexpr const char* BoardForm = "BattleBoardActivityBoard";
constexpr const char* GiftForm = "BattleBoardActivityPhaseGiftMenu";

BattleBoardActivityManager& Event() {
    return BattleBoardActivityManager::Instance();
}

// The rehearsal's edition gets an end, and one that is over before it.
void GiveEditions() {
    // Once the table is there the call ends at once, so a repeated call cannot insert the earlier
    // edition a second time.
    if (TableOf<DTBattleBoardActivitySchedule>()) return;
    BattleBoardRehearsal::GiveTables();
    auto* table = TableOf<DTBattleBoardActivitySchedule>();
    if (!table) return;
    // A copy, taken before the front row gets its new days. It keeps the rehearsal's own start
    // days, and only its ID and end day are changed below.
    BattleBoardScheduleInfo earlier = table->scheduleData.front();
    table->scheduleData.front().startDay = "2026/5/4";
    table->scheduleData.front().previewStartDay = "2026/5/3";
    table->scheduleData.front().endDay = "2026/5/9";
    earlier.activityID = 2;
    earlier.endDay = "2026/4/9";
    // Put in front, so that the rows stand in order of their end days. From here on front() is the
    // finished edition, so the running one has to be changed before this line.
    table->scheduleData.insert(table->scheduleData.begin(), earlier);
}

bool OpenBoard(Visitor& visitor) {
    visitor.GoToBoard();
    // The bar unit is tapped only if the event is open. A closed event gives false, which also
    // ends the loop in WinPhase.
    return Event().ActivityIsNowOpen() &&
           visitor.Open("BattleBoardActivityMergeBarUnit", BoardForm);
}

void WinPhase(Visitor& visitor, int phase) {
    // PhaseID is asked first, so a phase already won opens nothing. With phase 1 the loop stops
    // when PhaseID reaches 2, and the later call with phase 2 has one phase left to win.
    for (int tries = 0; Event().PhaseID() <= phase && OpenBoard(visitor); ++tries) {
        // Rounds 0 to 4 pass, and a sixth one fails here instead of looping for ever.
        Require(tries < 5, "the enemy cannot be hit");
        EventBoardPlayer(visitor, {.screen = BoardForm}).WaitForRest();
        // A hit that fails still counts as a try, and the board is opened anew before the next.
        if (!BattleBoardRehearsal::Hit(1000)) continue;
        if (visitor.SettleUntil(GiftForm)) visitor.Tap("fullScreenButton");
        visitor.game.Pass(6);
    }
}

// The days match startDay and endDay in GiveEditions, so both places have to change together.
const Life::Row battle({.feature = "BattleBoard",
                        .needs = {"Story"},
                        .begin = DateTime::Of(2026, 5, 4, 12),
                        .end = DateTime::Of(2026, 5, 9, 16),
                        .arrange = GiveEditions,
                        .mustShow = {"BattleBoardActivityOpenEndMenu", BoardForm, GiftForm,
                                     "BattleBoardActivityRewardMenu"},
                        .stations = {{"announced", [](Visitor& visitor) { visitor.GoToMap(); }},
                                     {"hit", [](Visitor& visitor) { WinPhase(visitor, 1); }},
                                     {"hit again", [](Visitor& visitor) { WinPhase(visitor, 2); }}},
                        .openScreen = OpenBoard,
                        .isOver =
                            [] { return BattleBoardActivityModel::Instance().Data.activityID < 1; },
                        .sources = {"BattleBoard_FinalReward"},
                        .schedule = {"DTBattleBoardActivitySchedule", "scheduleData"}});
}  // namespace
