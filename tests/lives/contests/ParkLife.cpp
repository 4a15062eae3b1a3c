// The amusement park: its first stage is lost, then won, and then the last one, which pays the grand prize.
#include "events/park/AmusementParkManager.h"
#include "tests/lives/Life.h"

namespace {
using enum AmusementParkState;
constexpr const char* Choice = "AmusementParkChooseDifficultyMenu";
constexpr const char* MainMenu = AmusementParkManager::MainMenu;

AmusementParkManager& Park() {
    return AmusementParkManager::Instance();
}

// Whichever card was tapped, the way is the easy one, and it leaves out all between its ends.
void TakeTheShortCut() {
    // The record is changed only on the map, so no stage is swapped while the player is on another
    // screen.
    if (!GameRun::IsOnMap()) return;
    AmusementParkModelData& record = Park().Model().Data;
    // A difficulty below 1, where none is chosen yet, is left alone, and Choose can still see it.
    if (record.difficultyID > 1) record.difficultyID = 1;
    // Stage 1 is untouched, so it can be lost and won as it is. Winning it leads to 2, which
    // becomes 8 at the next arrival on the map.
    if (record.stageID == 2) record.stageID = 8;
}

void Choose(Visitor& visitor) {
    // The menu may come by itself; only if it does not is the entrance tapped. With a difficulty
    // already chosen both are skipped.
    if (Park().Data().difficultyID < 1 &&
        (visitor.SettleUntil(Choice) || visitor.Open("AmusementParkEntrance", Choice))) {
        visitor.Tap("difficultyButtons");
        visitor.Tap("confirmButton");
    }
    visitor.Settle();
}

void OpenThePark(Visitor& visitor) {
    visitor.GoToBoard();
    visitor.Open("AmusementParkMergeBarUnit", MainMenu);
}

void StartTheStage(Visitor& visitor) {
    // Each turn opens the main menu, which may first have to show how the last stage went; the
    // state is then asked again, and the start button is tapped only when it says NotStarted.
    // Three turns at most, and none if the park has no entrance.
    for (int tries = 0; tries < 3 && Park().State() != InStage && Park().ShowEntrance(); ++tries) {
        OpenThePark(visitor);
        if (Park().State() == NotStarted) visitor.Tap("startButton");
        visitor.Settle();
    }
}

void Collect(Visitor& visitor) {
    visitor.GoToBoard();
    // Tokens in hand mean that this was done before, and no further merge or order is needed.
    if (Park().Data().tokenNum > 0) return;
    visitor.MergeTwo(101583);
    // Checked before the order is served, so that tokens from the order cannot hide a merge that
    // paid none.
    Require(Park().Data().tokenNum > 0, "the merge paid no tokens");
    visitor.ServeOrder();
    visitor.Settle();
}

void Lose(Visitor& visitor) {
    visitor.GoToMap();
    // A day is 86,400 seconds: asleep at 12:30 on the 16th, the player wakes at 12:30 on the 17th.
    // A repeated visit finds the 17th and does not sleep again.
    if (visitor.Now() < DateTime::Of(2026, 5, 17, 12)) visitor.game.Sleep(86'400);
    visitor.game.Pass(4);
    StartTheStage(visitor);
    // Both show the loss: the tokens from Collect are gone, and the stage is still the first.
    Require(Park().Data().tokenNum == 0 && Park().Data().stageID == 1,
            "the stage did not begin anew");
}

void Win(Visitor& visitor) {
    // Each turn wins one stage with 200 tokens, then opens the park to see it paid. When no stage
    // can be started any more, the loop breaks; four turns are the limit.
    for (int tries = 0; tries < 4; ++tries) {
        StartTheStage(visitor);
        if (Park().State() != InStage) break;
        visitor.GoToBoard();
        visitor.Credit({1, MergeItemData::AMUSEMENTPARK_TOKEN_ID, 200});
        OpenThePark(visitor);
        visitor.Settle();
    }
}

Life::Progress GetProgress() {
    const AmusementParkModelData& data = Park().Data();
    if (data.scheduleID < 1 || data.difficultyID < 1) return {};
    // stageID is the stage being played, so one less is done: 1 gives 0, and 8 gives 7, counting
    // those left out by TakeTheShortCut.
    return {data.scheduleID, data.stageID - 1.0, 1.0 * Park().StageCount()};
}

// The order of the stations matters: Lose needs the tokens of Collect to see them vanish, and Win
// needs the stage that Lose began anew.
const Life::Row park({
    .feature = "Park",
    .atlases = {"ParkAtlas"},
    .begin = DateTime::Of(2026, 5, 16, 12),
    .end = DateTime::Of(2026, 5, 18, 16),
    .arrange = TakeTheShortCut,
    .mustShow = {Choice, MainMenu, "AmusementParkRoundFailureMenu", "AmusementParkRoundSuccessMenu",
                 "AmusementParkEndMenu"},
    .stations = {{"chosen", Choose}, {"earned", Collect}, {"lost", Lose}, {"won", Win}},
    .openScreen = OpenThePark,
    .isOver = [] { return Park().Data().scheduleID == -1; },
    .sources = {AmusementParkManager::StageSource},
    .schedule = {"DTAmusementPark", "amusementParkScheduleData"},
    .progress = GetProgress,
});
}  // namespace
