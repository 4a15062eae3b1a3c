// The carousel: two spins, the paid pool, and the shop up to its chest.
#include "engine/base/DateTime.h"
#include "events/wheelv2/LotteryWheelV2Model.h"
#include "events/wheelv2/screens/LotteryWheelV2ShopStage.h"
#include "tables/items/MergeItemData.h"
#include "tests/harness/Visitor.h"
#include "tests/lives/Life.h"

namespace {
LotteryWheelV2Model& Model() {
    return LotteryWheelV2Model::Instance();
}

// The size of the paid pool serves as the number of spins, so no counter of its own is kept. The
// cast gives a signed number for the loop in Spin.
int SpinsMade() {
    return static_cast<int>(Model().Data.paidPool.size());
}

bool OpenWheel(Visitor& visitor) {
    visitor.GoToMap();
    return Model().Active() && visitor.Open("LotteryWheelV2MapTopEntrance", "LotteryWheelV2Panel");
}

void Spin(Visitor& visitor) {
    // After the purchase of the paid pool no more spins are made. The check comes first, so the
    // wheel is not even opened then.
    if (Model().Data.purchased || !OpenWheel(visitor)) return;
    // Starts from the spins already made: after one earlier spin only one more follows, and after
    // two the loop is skipped.
    for (int spin = SpinsMade(); spin < 2; ++spin) {
        // Tokens are credited only when the spin cannot be made with what the player has, and then
        // exactly as many as it costs.
        if (!Model().CanSpin())
            visitor.Credit(MergeItemData::LotteryWheelV2Token(Model().SpinCost()));
        visitor.Tap("gachaButton");
        visitor.game.Pass(0.5);
        // The next spin must not start before the wheel takes touches again, or its tap would be
        // lost.
        visitor.WaitForTouch();
    }
    if (visitor.Tap("infoButton"))
        visitor.Open("probabilityButton", "LotteryWheelV2ProbabilityPanel");
}

void TakePaidPool(Visitor& visitor) {
    // A pool that is already bought is left alone, so the station does not pay twice.
    if (Model().Data.purchased || !OpenWheel(visitor)) return;
    if (visitor.Open("paidPoolButton", "LotteryWheelV2PaidPoolPanel"))
        visitor.Tap("purchaseButton");
}

void ClearTwoShelves(Visitor& visitor) {
    // The wheel is opened again at the start of each try, and the stage is read before that, so
    // nothing more is bought once two shelves are cleared. Eight tries bound the loop; a shop that
    // does not open uses up one of them too.
    for (int tries = 0; tries < 8 && Model().GetShopStage() < 2 && OpenWheel(visitor); ++tries) {
        visitor.Credit(MergeItemData::LotteryWheelV2Ticket(70));
        if (!visitor.Open("shopButton", "LotteryWheelV2ShopPanel")) continue;
        // The goods are collected afresh on every turn, because the panel of the turn before may
        // be gone and its goods with it.
        const auto goods = Visitor::TopForm()->GetObject().FindAllBeneath<LotteryWheelV2ShopGood>();
        // The number of rewards already exchanged is the index of the next good, so they are
        // bought in their order: with three exchanged, the fourth is tapped.
        visitor.Tap(*goods.at(Model().Data.exchangedRewardIDs.size())->exchangeButton);
        // The confirmation does not have to appear; the button is tapped only when it does.
        if (visitor.SettleUntil("LotteryWheelV2ConfirmPanel")) visitor.Tap("continueButton");
    }
    visitor.Settle();
}

const Life::Row wheel({.feature = "WheelV2",
                       .atlases = {"LotteryWheelV2Atlas"},
                       .needs = {"Guide"},
                       .begin = DateTime::Of(2026, 5, 4, 12),
                       .end = DateTime::Of(2026, 5, 10, 16),
                       .wave = 5,  // it leaves out who has only just reached level 7
                       .answers = {{"LotteryWheelV2ShopExitConfirmPanel", "exitButton"}},
                       .mustShow = {"LotteryWheelV2OpenPanel", "LotteryWheelV2Panel",
                                    "LotteryWheelV2EndPanel"},
                       .stations = {{"announced", [](Visitor& visitor) { visitor.GoToBoard(); }},
                                    {"spun", Spin},
                                    {"unlocked", TakePaidPool},
                                    {"claimed", ClearTwoShelves}},
                       .openScreen = [](Visitor& visitor) { OpenWheel(visitor); },
                       .isOver = [] { return !Model().Active(); },
                       .sources = {"LotteryWheelV2 Exchange"},
                       .schedule = {"DTLotteryWheelV2", "lotteryWheelV2Schedules"}});
}  // namespace
