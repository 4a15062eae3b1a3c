// The waves of the main line: seven orders fill one, and it pays a silver dish.
#include "player/PlayerDataComponent.h"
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

const Life::Row waves({.feature = "Board",
                       .variant = "Waves",
                       .wave = Wave,
                       .stations = {{"played", MergeAndTap}, {"served", ServeTheWave}},
                       .sources = {"SingleWave"}});
}  // namespace
