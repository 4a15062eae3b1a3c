// The sports-day bingo: three cards are cleared by touch, and each one's pack is taken when offered.
#include "events/bingo/WC26ActivityModel.h"
#include "events/bingo/screens/WC26FlipBingoMenu.h"
#include "tests/lives/Life.h"

namespace {
constexpr int CellsOfAllCards = 9 + 16 + 25;

WC26ActivityModel& Model() {
    return WC26ActivityModel::Instance();
}

bool OpenMenu(Visitor& visitor) {
    // A menu that is already shown is kept; going to the board is needed only to reach the
    // entrance.
    if (!Visitor::FindShown<WC26FlipBingoMenu>()) visitor.GoToBoard();
    return Model().ActivityStarted() &&
           visitor.Open("WC26ActivityMergeBarUnit", WC26FlipBingoMenu::FormName);
}

// Presses a flip button or, once the last card is cleared, the pack's; false when there is none.
bool PlayOn(Visitor& visitor, WC26FlipBingoMenu& menu, int untilStage) {
    // While the menu is busy no button is pressed. Waiting a moment and returning true reports the
    // screen as handled, so the visitor comes back to it.
    if (menu.IsBusy()) {
        visitor.game.Until([&] { return !menu.IsBusy(); }, 0.5f);
        return true;
    }
    // Returning false hands the screen back to the visitor's usual handling. That happens during
    // the tutorial and once the wanted stage is reached, which is how PlayUntil(1) stops after the
    // first card.
    if (menu.tutorial->GetObject().IsActive() || Model().Stage() >= untilStage) return false;
    // A complete card has nothing left to flip, so the pack is the only thing to press, and only
    // while it can still be taken.
    if (Model().IsRoundComplete())
        return Model().CanPurchaseCurrentStagePack() && visitor.Tap("stagePackPurchaseButton");
    if (!Model().HasFlipActionAvailable()) return false;
    // A batch is used only while at least a full batch of cells is hidden; the remainder is
    // flipped singly.
    const bool isBatch = Model().GetUnrevealedCellCount() >= WC26ActivityModel::MaxBatchFlipCount;
    return visitor.Tap(isBatch ? "batchFlipButton" : "flipButton");
}

void PlayUntil(Visitor& visitor, int stage) {
    visitor.GoToBoard();
    // The target is the price of all 50 cells, whatever has been cleared before. At a price of 2
    // with 30 tokens held, 70 are missing; a later call fills up to the full 100 again.
    const int missing =
        CellsOfAllCards * WC26ActivityModel::TokenCostPerFlip - Model().TokenCount();
    if (missing > 0) visitor.Credit(WC26ActivityModel::Tokens(missing));
    if (!OpenMenu(visitor)) return;

    const auto others = visitor.useScreen;
    // The earlier handler is asked first and keeps its say over its own screens. It is captured by
    // value, because the visitor's member is overwritten by this very assignment.
    visitor.useScreen = [&visitor, others, stage](UIForm& form) {
        auto* menu = dynamic_cast<WC26FlipBingoMenu*>(&form);
        return (others && others(form)) || (menu && PlayOn(visitor, *menu, stage));
    };
    // The destructor puts the earlier handler back however the function is left. It must outlive
    // Settle, since that is when the new handler is used.
    const struct Restore {
        Visitor& visitor;
        std::function<bool(UIForm&)> before;
        ~Restore() { visitor.useScreen = before; }
    } restore{visitor, others};
    visitor.Settle();
}

Life::Progress GetProgress() {
    // The claimed full-clear reward stands for the last card, which the stage number alone does
    // not count: stage 2 with the reward claimed makes 3.
    const int cards = Model().Data.stage + (Model().Data.fullClearRewardClaimed ? 1 : 0);
    return {Model().Data.scheduleID, 1.0 * cards, 1.0 * Model().FlipBingoStageCount()};
}

// The answer for the pack's menu presses its buy button, while PlayOn only opens the offer.
const Life::Row bingo({.feature = "Bingo",
                       .atlases = {"BingoAtlas"},
                       .begin = DateTime::Of(2027, 4, 20, 12),
                       .end = DateTime::Of(2027, 4, 25, 16),
                       .answers = {{"WC26StagePackRewardMenu", "buyButton"}},
                       .mustShow = {"WC26FlipBingoMenu", "WC26StagePackRewardMenu",
                                    "WC26FlipBingoEndMenu"},
                       .stations = {{"announced", [](Visitor& visitor) { visitor.GoToBoard(); }},
                                    {"earned", [](Visitor& visitor) { PlayUntil(visitor, 1); }},
                                    {"claimed", [](Visitor& visitor) { PlayUntil(visitor, 3); }}},
                       .openScreen = [](Visitor& visitor) { OpenMenu(visitor); },
                       .isOver = [] { return !Model().ActivityStarted(); },
                       .sources = {"WC26FlipBingo"},
                       .schedule = {"DTWC26", "wc26ActivitySchedules"},
                       .progress = GetProgress});
}  // namespace
