// The waves of the main line: seven orders fill one, and it pays a silver dish.
#include "merge/board/MergeComponent.h"
#include "player/PlayerDataComponent.h"
#include "tests/harness/MainBoard.h"
#include "tests/lives/Life.h"

namespace {
constexpr int Wave = 3;

void ServeTheWave(Visitor& visitor) {
    visitor.GoToBoard();
    while (GameManager::PlayerData->GetOrderSingleWaveRewardIndex() == Wave) {
        visitor.ServeOrder();
        visitor.GoToBoard();
    }
}

void MergeAndTap(Visitor& visitor) {
    visitor.MergeTwo();
    visitor.SpendEnergy(3);
}

// The film is still running when this returns.
void WatchAFilmForABubble(Visitor& visitor) {
    constexpr int Bread = 101584, Row = 4, Column = 3;
    visitor.GoToBoard();
    MainBoard::Put(visitor.game, 0, Row, Column);
    GameManager::Merge->GenerateBubbleProp({.propId = Bread, .square = &MainBoard::At(Row, Column)},
                                           false, 0);
    visitor.game.Pass(1);
    visitor.game.Tap(MainBoard::PointOf(Row, Column));
    visitor.game.Pass(0.5);  // a quicker tap would not mean the film
    visitor.Tap("watchAdsButton");
    Require(visitor.game.GetRunningAd(), "no film for a bubble");
}

const Life::Row waves({.feature = "Board",
                       .variant = "Waves",
                       .wave = Wave,
                       .stations = {{"played", MergeAndTap}, {"served", ServeTheWave}},
                       .later = {{"film", WatchAFilmForABubble}},
                       .sources = {"SingleWave"}});
}  // namespace
