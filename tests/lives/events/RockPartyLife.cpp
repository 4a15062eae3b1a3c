// The barn dance: all twelve prizes and the chest. Most draws are made without touch.
#include "engine/base/DateTime.h"
#include "events/rockparty/RockPartyModel.h"
#include "tests/harness/Visitor.h"
#include "tests/lives/Life.h"

namespace {
RockPartyModel& Model() {
    return RockPartyModel::Instance();
}

// Goes to the map in any case, and returns true only if the party is available and its menu has
// opened.
bool OpenMenu(Visitor& visitor) {
    visitor.GoToMap();
    return Model().ActivityAvailable() && visitor.Open("RockPartyEntrance", "RockPartyMainMenu");
}

// A new player's party begins at the second visit to the map.
void Arrive(Visitor& visitor) {
    visitor.GoToMap();
    visitor.GoToBoard();
    visitor.GoToMap();
}

// Makes one draw at most. Since a tap may only take the offer, taps are not counted as draws: the
// index is remembered, and tapping stops as soon as it has moved, or after four taps.
void DrawByTouch(Visitor& visitor) {
    if (!OpenMenu(visitor) || !Model().HasPrizesLeft()) return;
    const int draw = Model().CurrentDrawIndex();
    for (int taps = 0; taps < 4 && Model().CurrentDrawIndex() == draw; ++taps) {
        visitor.Tap("buyButton");  // takes the offer, then draws
        visitor.game.Pass(0.5);
    }
    visitor.Settle();
}

void DrawFirst(Visitor& visitor) {
    // An index of 1 means that nothing is drawn yet. A player who has drawn before goes straight
    // on to the probabilities.
    if (Model().CurrentDrawIndex() == 1) DrawByTouch(visitor);
    if (OpenMenu(visitor)) visitor.Open("infoButton", "RockPartyProbabilityPanel");
}

void DrawTheRest(Visitor& visitor) {
    visitor.GoToMap();
    // Stops when the index reaches the number of prizes, which leaves the last draw to
    // DrawByTouch. With 12 prizes and the first one drawn, the index goes from 2 to 12 in ten
    // draws, and the twelfth prize is taken by hand.
    while (Model().ActivityAvailable() && Model().CurrentDrawIndex() < RockPartyModel::PrizeCount)
        Model().Draw();
    DrawByTouch(visitor);
    visitor.Settle();
}

const Life::Row party(
    {.feature = "RockParty",
     .atlases = {"RockPartyAtlas"},
     .begin = DateTime::Of(2026, 5, 9, 12),
     .end = DateTime::Of(2026, 5, 15, 16),
     .level = 9,
     .mustShow = {"RockPartyMainMenu"},
     .stations = {{"announced", Arrive}, {"drawn", DrawFirst}, {"claimed", DrawTheRest}},
     .openScreen = [](Visitor& visitor) { OpenMenu(visitor); },
     .isOver = [] { return !Model().IsRunning(); },
     .sources = {"Rock Party"},
     .schedule = {"DTRockPartySchedule", "rockPartyScheduleData"}});
}  // namespace
