// The tombola: a token that an order earns, the first spin, and the pack.
#include "engine/base/DateTime.h"
#include "events/wheel/LotteryWheelModel.h"
#include "tests/harness/Visitor.h"
#include "tests/lives/Life.h"

namespace {
LotteryWheelModel& Model() {
    return LotteryWheelModel::Instance();
}

// Returns false without looking for the entrance once the event has ended. The visitor is on the
// map by then in either case.
bool OpenWheel(Visitor& visitor) {
    visitor.GoToMap();
    return !Model().Ended() && visitor.Open("LotteryWheelMapTopEntrance", "LotteryWheelPanel");
}

void EarnToken(Visitor& visitor) {
    visitor.GoToBoard();
    // An index of 0 means that the first task has not moved yet. Once it has, no further order is
    // served, so the station can be repeated.
    if (!Model().Ended() && Model().Task(1).index == 0) visitor.ServeOrder();
}

// Only the first spin, whose prize is the same for everybody. The lesson may have made it already
// while the player answered what stood on the way.
void SpinOnce(Visitor& visitor) {
    // The wheel is opened before the strike is checked, because the way there may include the
    // lesson that makes the first spin.
    if (OpenWheel(visitor) && Model().FirstStrike()) visitor.Tap("gachaButton");
    visitor.game.Pass(0.5);
    visitor.Settle();
    // The wheel is opened anew for each part, since settling may have closed it. A pack that is
    // already bought is passed over, so it is not paid for twice.
    if (OpenWheel(visitor) && !Model().Data.packPurchased &&
        visitor.Open("packEntrance", "LotteryWheelPackPanel"))
        visitor.Tap("purchaseButton");
    // The info button is tapped without waiting for a form of its own; the probability button is
    // looked for only if that tap succeeded.
    if (OpenWheel(visitor) && visitor.Tap("infoButton"))
        visitor.Open("probabilityButton", "LotteryWheelProbabilityPanel");
}

Life::Progress GetProgress() {
    // The level is multiplied by 1.0 because a variable int is not accepted as a double inside
    // braces.
    return {Model().Data.recentScheduleID, 1.0 * Model().Data.level, LotteryWheelModel::LevelCount};
}

const Life::Row wheel({.feature = "Wheel",
                       .atlases = {"LotteryWheelAtlas"},
                       .needs = {"Guide"},
                       .begin = DateTime::Of(2026, 6, 1, 12),
                       .end = DateTime::Of(2026, 6, 7, 16),
                       .answers = {{"LotteryWheelLastChancePanel", "exitButton"}},
                       .mustShow = {"LotteryWheelOpenPanel", "LotteryWheelPanel",
                                    "LotteryWheelPackPanel", "LotteryWheelProbabilityPanel",
                                    "LotteryWheelEndPanel"},
                       .stations = {{"announced", [](Visitor& visitor) { visitor.GoToMap(); }},
                                    {"earned", EarnToken},
                                    {"claimed", SpinOnce}},
                       .openScreen = [](Visitor& visitor) { OpenWheel(visitor); },
                       .isOver = [] { return Model().Ended(); },
                       .sources = {"Lottery Wheel"},
                       .schedule = {"DTLotteryWheel", "lotteryWheelSchedules"},
                       .progress = GetProgress});
}  // namespace
