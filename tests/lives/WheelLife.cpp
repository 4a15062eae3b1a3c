// The tombola: the first spin, the pack, and a token that an order earns.
#include "engine/base/DateTime.h"
#include "events/wheel/LotteryWheelModel.h"
#include "tests/harness/Visitor.h"
#include "tests/lives/Life.h"

namespace {
// Plays the wheel's event in three stations, and hands them over in one row with its dates,
// answers and the screens that must come. OpenWheel is the common way in: it returns false once
// the event has ended, so the stations then skip the wheel instead of failing.
LotteryWheelModel& Model() {
    return LotteryWheelModel::Instance();
}

bool OpenWheel(Visitor& visitor) {
    visitor.GoToMap();
    return !Model().Ended() && visitor.Open("LotteryWheelMapTopEntrance", "LotteryWheelPanel");
}

void EarnToken(Visitor& visitor) {
    visitor.GoToBoard();
    // Serves an order only while the task is at its beginning, so a station played again does not
    // serve a second one.
    if (!Model().Ended() && Model().Task(1).index == 0) visitor.ServeOrder();
    if (OpenWheel(visitor) && visitor.Open("packEntrance", "LotteryWheelPackPanel"))
        visitor.Tap("purchaseButton");
}

// The first prize is the same for everybody.
void SpinOnce(Visitor& visitor) {
    // Only the first spin is taken, because its prize is known beforehand. Played again, the
    // station goes straight on to the panel with the odds.
    if (Model().FirstStrike() && OpenWheel(visitor)) visitor.Tap("gachaButton");
    visitor.game.Pass(0.5);
    visitor.Settle();
    if (OpenWheel(visitor) && visitor.Tap("infoButton"))
        visitor.Open("probabilityButton", "LotteryWheelProbabilityPanel");
}

// The three stations build on each other: the token has to be earned before it can be spent.
const Life::Row wheel({.feature = "Wheel",
                       .begin = DateTime::Of(2026, 6, 1, 12),
                       .end = DateTime::Of(2026, 6, 7, 16),
                       .answers = {{"LotteryWheelLastChancePanel", "exitButton"}},
                       .mustShow = {"LotteryWheelOpenPanel", "LotteryWheelPanel",
                                    "LotteryWheelEndPanel"},
                       .stations = {{"announced", [](Visitor& visitor) { visitor.GoToMap(); }},
                                    {"earned", EarnToken},
                                    {"claimed", SpinOnce}},
                       .openScreen = [](Visitor& visitor) { OpenWheel(visitor); },
                       .isOver = [] { return Model().Ended(); },
                       .sources = {"Lottery Wheel"},
                       .schedule = {"DTLotteryWheel", "lotteryWheelSchedules"}});
}  // namespace
