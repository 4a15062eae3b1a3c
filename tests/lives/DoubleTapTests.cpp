// Every life that takes an offer is played once more with each button of an offer tapped twice.
#include <gtest/gtest.h>
#include <algorithm>

#include "engine/frame/Screen.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "engine/ui/Button.h"
#include "tests/harness/Visitor.h"
#include "tests/lives/Life.h"
#include "tests/lives/LifeRun.h"
#include "ui/forms/UIForm.h"

namespace {
// A life is played twice, each time in a run of its own: once plainly, once with a second tap
// after each tap on an offer's button. What was paid must be the same both times. The second taps
// hang on the run's new moments, whose names end in the button's name, and that name must match
// one of these exactly.
bool TakesAnOffer(const std::string& button) {
    for (const char* name : {"purchaseButton", "purchaseBtn", "buyButton", "unlockButton",
                             "BuyAndStartButton", "costDiaButton", "freeButton"})
        if (button == name) return true;
    return false;
}

// The finger comes down again where it was, before the game has had time to move on.
void TapAgain(LifeRun& run, const std::string& buttonName) {
    if (!Visitor::TopForm()) return;
    for (Button* button : Visitor::TopForm()->GetObject().FindAllBeneath<Button>()) {
        // The first button of that name on the top form is tapped, where it stands now. If the
        // form has already given way to one without such a button, nothing is tapped.
        if (button->GetObject().GetName() != buttonName) continue;
        return run.game.Tap(Screen::FromWorld(button->GetTransform().GetPosition()));
    }
}

// Null asks for the plain run; otherwise the second taps are counted there.
Life::Amounts Play(const Life& life, int* secondTaps) {
    LifeRun run(life);
    if (secondTaps)
        run.atNewMoment = [&](const std::string& moment) {
            // "Shop.buyButton" gives "buyButton". A moment without a dot is taken whole, as npos +
            // 1 is 0.
            const std::string button = moment.substr(moment.find('.') + 1);
            if (!TakesAnOffer(button)) return;
            ++*secondTaps;
            TapAgain(run, button);
        };
    for (const Life::Station& station : life.stations) run.Play(station.play);
    return run.Paid();
}

struct DoubleTap : testing::TestWithParam<std::string> {};

TEST_P(DoubleTap, TakesAnOfferOnce) {
    const Life& life = *std::ranges::find(Life::All(), GetParam(), &Life::Name);
    int secondTaps = 0;
    const Life::Amounts once = Play(life, nullptr);
    EXPECT_EQ(Play(life, &secondTaps), once);
    // Without this, a life that never taps an offer would pass by comparing two equal runs. So a
    // name belongs in the list below only if its stations take an offer.
    EXPECT_GT(secondTaps, 0);
}

INSTANTIATE_TEST_SUITE_P(
    Of, DoubleTap,
    testing::Values("TaskPass", "WeeklyPass", "PiggyBank", "AdPass", "RoyalPass", "EndlessEnergy",
                    "WelcomePack", "EnergyEmptyPack", "MoreEnergyPack", "TurboPack", "StoragePack",
                    "SingleWavePack", "MatrixPack", "SeasonalPack", "ChainPack", "EasterEggPack",
                    "EndlessTreasure", "EndlessTreasureType2", "ClimbingPack", "ComboFivePack",
                    "OnePlusTwoPack", "SpirePack", "BlackFridayPack"),
    [](auto& info) { return info.param; });
}  // namespace
