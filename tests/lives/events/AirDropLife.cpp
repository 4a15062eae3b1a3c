// The air drop: energy opens the window, and all three helicopters deliver.
#include "engine/base/DateTime.h"
#include "events/airdrop/AirDropActivityModel.h"
#include "player/PlayerDataComponent.h"
#include "tests/harness/Visitor.h"
#include "tests/lives/Life.h"

namespace {
AirDropActivityModel& Model() {
    return AirDropActivityModel::Instance();
}

void OpenWindow(Visitor& visitor) {
    visitor.GoToBoard();
    // Once the window has been opened, or while energy cannot count towards it, the station does
    // nothing more than go to the board.
    if (!Model().CanAccumulateStaminaTowardTrigger()) return;
    // The counter is filled up to the day's threshold, so that the single energy spent below is
    // enough to open the window.
    Model().Data.staminaTowardTrigger = Model().Data.dailyTriggerStaminaThreshold;
    // All but ten of the energy is used up: of 100, 90 goes and 10 stays, which leaves enough for
    // the spending that follows.
    GameManager::PlayerData->UseEnergy(GameManager::PlayerData->GetEnergy() - 10);
    visitor.SpendEnergy(1);
    visitor.game.Pass(1.5);
}

void Score(Visitor& visitor) {
    visitor.GoToBoard();
    // The state is refreshed before it is asked, so a window that has run out meanwhile is not
    // scored in.
    if (!Model().RefreshAndIsActivityRunning()) return;
    // The score is set and not added to, so a repeated visit starts from 199 again, whatever came
    // in since.
    Model().Data.activityScore = 199;
    visitor.SpendEnergy(1);
}

void OpenMenu(Visitor& visitor) {
    visitor.GoToBoard();
    // The entrance is tried only while the activity runs; otherwise the visitor is simply left on
    // the board.
    if (Model().RefreshAndIsActivityRunning())
        visitor.Open("AirDropActivityMergeBarUnit", "AirDropActivityMainMenu");
}

// Adds up the counts and drops the item names: two of one prop and three of another give 5, and an
// empty payment gives 0. The result therefore does not depend on which props were delivered.
Life::Amounts CountProps(const Life::Amounts& paid) {
    int props = 0;
    for (const auto& [item, count] : paid) props += count;
    return {{"props", props}};
}

// The claiming station only opens the menu and settles. The window it needs comes from OpenWindow,
// and the score from Score, so the order of the stations matters.
const Life::Row airDrop({.feature = "AirDrop",
                         .atlases = {"AirDropAtlas"},
                         .needs = {"Guide"},
                         .begin = DateTime::Of(2026, 5, 4, 6),
                         .end = DateTime::Of(2026, 5, 4, 13),
                         .mustShow = {"AirDropActivityMainMenu", "AirDropActivityAirDropMenu",
                                      "AirDropActivityEndMenu"},
                         .stations = {{"announced", OpenWindow},
                                      {"earned", Score},
                                      {"claimed",
                                       [](Visitor& visitor) {
                                           OpenMenu(visitor);
                                           visitor.Settle();
                                       }}},
                         .openScreen = OpenMenu,
                         .isOver = [] { return !Model().RefreshAndIsActivityRunning(); },
                         .sources = {"AirDropActivity"},
                         .measure = CountProps});
}  // namespace
