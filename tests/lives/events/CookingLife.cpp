// The soup kitchen: an order lights the stove, and the next one brings a prop.
#include "events/cooking/CookingManiaActivityModel.h"
#include "merge/orders/MergeTaskComponent.h"
#include "player/PlayerDataComponent.h"
#include "tests/lives/Life.h"

namespace {
CookingManiaActivityModel& Model() {
    return CookingManiaActivityModel::Instance();
}

void LightTheStove(Visitor& visitor) {
    visitor.GoToBoard();
    // Any stage above zero means the stove is burning, and a second visit must not pay for it
    // again.
    if (Model().GetCurrentStage() > 0) return;
    // The score is brought to one below the first threshold, so that the order itself lights the
    // stove. With a threshold of 50 and a score of 20, 29 is credited and the order has to bring
    // the last point.
    const int missing = Model().GetThreshold(1) - 1 - Model().GetScore();
    if (missing > 0) visitor.Credit({1, MergeItemData::COOKING_MANIA_SCORE_ITEM, missing});
    visitor.ServeOrder();
    visitor.Settle();
}

// There is no check for earlier work here: each call serves one more order.
void ServeForABox(Visitor& visitor) {
    visitor.GoToBoard();
    visitor.ServeOrder();
    visitor.Settle();
}

// The order that lights the stove is a wave's last one: the next wave is there before the popup.
void LightItWithAWave(Visitor& visitor) {
    // This shift lies weeks after the row's own end, so the visitor has to be moved there before
    // anything can be lit.
    const DateTime nextShift = DateTime::Of(2026, 6, 3, 12);
    if (visitor.Now() < nextShift) visitor.ComeBackAt(nextShift);
    visitor.GoToBoard();
    // Unlike in LightTheStove, the present score is not subtracted; this relies on the new shift
    // starting from zero.
    visitor.Credit({1, MergeItemData::COOKING_MANIA_SCORE_ITEM, Model().GetThreshold(1) - 1});
    MergeTaskComponent& orders = *GameManager::MergeTask;
    // All orders but one are finished directly, from the back of the list: of four, three go and
    // the first stays for the visitor to serve.
    while (orders.GetCurrentMergeTaskCount() > 1)
        orders.FinishMergeTask(orders.GetCurrentMergeTaskIds().back());
    visitor.GoToMap();
    visitor.ServeOrder();
    // It stops as soon as the board is reached instead of settling everything.
    visitor.SettleUntil("MergeMainBoard");
}

void OpenPanel(Visitor& visitor) {
    visitor.GoToBoard();
    visitor.Open("CookingManiaEntrance", "CookingManiaMainPanel");
}

// Its props go to the board without being credited; CookingTests.cpp follows them.
Life::Amounts IsLit(const Life::Amounts&) {
    // What was paid is ignored. The truth value becomes a count, 1 for a lit stove and 0 for a
    // cold one.
    return {{"stove lit", Model().GetCurrentStage() > 0}};
}

Life::Progress GetProgress() {
    // The goal is the last stage, so a stove that is only lit shows as partly done.
    return {Model().Data.configID, 1.0 * Model().Data.currentStage,
            CookingManiaActivityModel::LastStage};
}

// The shift runs past midnight, from noon until three in the morning. LightItWithAWave is listed
// under later and not among the stations, as it needs another shift.
const Life::Row cooking({.feature = "Cooking",
                         .atlases = {"SoupAtlas"},
                         .begin = DateTime::Of(2026, 5, 7, 12),
                         .end = DateTime::Of(2026, 5, 8, 3),
                         .level = CookingManiaActivityModel::UnlockLevel,
                         .mustShow = {"CookingManiaMainPanel", "CookingManiaStageUpgradePanel"},
                         .stations = {{"announced", [](Visitor& visitor) { visitor.GoToBoard(); }},
                                      {"earned", LightTheStove},
                                      {"claimed", ServeForABox}},
                         .openScreen = OpenPanel,
                         .isOver = [] { return !Model().AcivityStarted(); },
                         .later = {{"lit with a wave", LightItWithAWave}},
                         .measure = IsLit,
                         .schedule = {"DTCookingManiaActivity", "cookingManiaActivitySchedules"},
                         .isTaught = true,
                         .progress = GetProgress});
}  // namespace
