// The packs that run by the calendar and have a little game of their own.
#include "engine/base/DateTime.h"
#include "merge/orders/MergeTaskComponent.h"
#include "offers/kit/OfferBasics.h"
#include "offers/packs/climbing/ClimbingPackModel.h"
#include "offers/packs/combo/ComboFivePackModel.h"
#include "offers/packs/market/BlackFriday2025PackModel.h"
#include "offers/packs/oneplustwo/OnePlusTwoPackMainPanel.h"
#include "offers/packs/oneplustwo/OnePlusTwoPackManager.h"
#include "offers/packs/oneplustwo/OnePlusTwoPackModel.h"
#include "offers/packs/spire/SpirePackModel.h"
#include "offers/packs/spire/SpirePackScreens.h"
#include "offers/packs/stacked/StackedPackModel.h"
#include "offers/packs/treasure/EndlessTreasureModels.h"
#include "offers/packs/treasure/TreasurePanel.h"
#include "player/behaviour/PlayerBehaviorModel.h"
#include "tests/harness/Visitor.h"
#include "tests/lives/Life.h"
#include "tests/lives/offers/OfferLives.h"
#include "ui/GameUIComponent.h"

namespace {
using namespace OfferLives;

// Keeps the dates of this file short: May(6, 16) is four in the afternoon of 6 May 2026.
DateTime May(int day, int hour) {
    return DateTime::Of(2026, 5, day, hour);
}

// ---- Endless treasures

void ClaimUpTo(Visitor& visitor, TreasureChain& chain, const std::string& form, int level) {
    // The level is a limit that is not claimed itself: with 7, the steps below 7 are taken and the
    // loop stops when step 7 is the current one. It also stops when the chain has no step left.
    while (chain.CurrentStep() && chain.CurrentStep()->level < level) {
        // The panel is looked up again for each step, as a claim may close or replace it. The cast
        // gives null both for a form that is not shown and for one of another type, and the
        // claiming then ends quietly.
        auto* panel = dynamic_cast<TreasurePanel*>(Visitor::FindShown(form));
        if (!panel) return;
        // The current step is expected in the first slot. If a tap there is refused, the run fails
        // at once, since the level would not move and the loop would not end.
        Require(visitor.Tap(*panel->slots.front()->purchaseBtn), "the first step takes no tap");
        visitor.game.Pass(2);
    }
}

// Asks the model to start the picnic before checking whether it is available, because the check
// may depend on that start. Both come after the arrival on the map. The result is false if there
// is no picnic to show.
bool OpenPicnic(Visitor& visitor) {
    visitor.GoToMap();
    EndlessTreasureModel::Instance().TryStartInActivityBoard();
    if (!EndlessTreasureModel::Instance().AvailableInActivityBoard()) return false;
    return Show(visitor, "EndlessTreasureMainPanel");
}

void UnpackPicnic(Visitor& visitor) {
    // Claims only if the panel has opened; the settling below happens either way, so that screens
    // left over from the attempt are dealt with.
    if (OpenPicnic(visitor))
        ClaimUpTo(visitor, EndlessTreasureModel::Instance(), "EndlessTreasureMainPanel", 7);
    visitor.Settle();
}

const Life::Row picnic({.feature = "EndlessTreasure",
                        .end = May(6, 16),
                        .mustShow = {"EndlessTreasureMainPanel"},
                        .stations = {{"claimed", UnpackPicnic}},
                        .openScreen = OpenPicnic,
                        .sources = {"EndlessTreasure"},
                        .schedule = {"DTEndlessTreasureSchedule", "endlessTreasureScheduleData"}});

constexpr const char* Shells = "EndlessTreasureType2PackPanel";

// The free steps behind the offer are left for the end.
void TakeTwoShells(Visitor& visitor) {
    // Opener gives back a function, which is called here at once; the row below keeps another one
    // as its way to open the screen.
    Opener("EndlessTreasureType2PackEntrance", Shells)(visitor);
    // With a limit of 3, the steps of levels 1 and 2 are taken and the third stays.
    ClaimUpTo(visitor, EndlessTreasureType2Model::Instance(), Shells, 3);
    visitor.Settle();
}

const Life::Row shells(
    {.feature = "EndlessTreasureType2",
     .atlases = {"ShellAtlas"},
     .needs = {"EndlessTreasure"},
     .begin = May(18, 12),
     .end = May(22, 16),
     .mustShow = {Shells, "UnclaimedRewardPanel"},
     .stations = {{"announced", ComeToMap}, {"claimed", TakeTwoShells}},
     .openScreen = Opener("EndlessTreasureType2PackEntrance", Shells),
     .isOver =
         [] {
             // The event counts as over when no free reward is left to hand out, not when its time
             // has run out.
             return EndlessTreasureType2Model::Instance().GetAvailableFreeRewards(false).empty();
         },
     .sources = {"EndlessTreasureType2"},
     .schedule = {"DTEndlessTreasureType2Schedule", "scheduleDatas"}});

// ---- The apple ladder

// After the end the popup comes back until the draw that was paid for is made.
void MeetTheLadder(Visitor& visitor) {
    // Must be set before the visitor goes anywhere, because the popup can come up on the way to
    // the map. The order of the conditions matters: the tap comes last, so no other form is
    // touched, nor the menu while the ladder is in its time. The answer is true only if the tap
    // was made. The handler is not taken away at the end, so it still works after the event's end.
    visitor.useScreen = [&visitor](UIForm& form) {
        return form.UIFormName == "ClimbingPackMainMenu" &&
               !ClimbingPackModel::Instance().IsInItsTime() && visitor.Tap("BuyAndStartButton");
    };
    ComeToMap(visitor);
}

void ClimbToTheTop(Visitor& visitor) {
    ClimbingPackModel& model = ClimbingPackModel::Instance();
    visitor.GoToMap();
    if (!model.IsStarted() || !visitor.Open("ClimbingPackEntrance", "ClimbingPackMainMenu")) return;
    // The odds are read only at the foot of the ladder, before the first layer is climbed. The
    // visitor must be back in the main menu before the climbing starts.
    if (model.Data.layerIndex == 0 && visitor.Open("oddsButton", "ClimbingPackProbabilityPanel"))
        visitor.SettleUntil("ClimbingPackMainMenu");
    // The model decides when the climb is finished. The limit of 40 taps keeps a ladder that does
    // not move from holding the run, and the loop also ends if the main menu does not come back.
    for (int taps = 0; taps < 40 && model.IsStarted(); ++taps) {
        visitor.game.Pass(0.8);  // or the price takes it for a tap that goes on
        visitor.Tap("BuyAndStartButton");
        if (!visitor.SettleUntil("ClimbingPackMainMenu")) break;
    }
    visitor.Settle();
}

const Life::Row climbing({.feature = "ClimbingPack",
                          .atlases = {"AppleAtlas"},
                          .begin = May(8, 12),
                          .end = May(12, 16),
                          .mustShow = {"ClimbingPackMainMenu", "ClimbingPackProbabilityPanel"},
                          .stations = {{"announced", MeetTheLadder}, {"claimed", ClimbToTheTop}},
                          .openScreen = Opener("ClimbingPackEntrance", "ClimbingPackMainMenu"),
                          .isOver = [] { return !ClimbingPackModel::Instance().IsStarted(); },
                          .sources = {"Climbing Pack Final Chest"},
                          .schedule = {"DTClimbingPackSchedule", "ClimbingPackScheduleData"}});

// ---- Five baskets

void TakeAllBaskets(Visitor& visitor) {
    const ComboFivePackModel& model = ComboFivePackModel::Instance();
    visitor.GoToMap();
    // No basket is bought unless the pack is running and its menu has opened.
    if (!model.IsRunning() || !visitor.Open("ComboPackEntrance", "ComboPackMainMenu")) return;
    // Goes on until the model says that the pack is no longer running. It waits for the menu after
    // each purchase, and gives up after ten taps or when the menu stays away.
    for (int taps = 0; taps < 10 && model.IsRunning(); ++taps) {
        visitor.Tap("buyButton");
        if (!visitor.SettleUntil("ComboPackMainMenu")) break;
    }
    visitor.Settle();
}

const Life::Row combo({.feature = "ComboFivePack",
                       .atlases = {"BasketAtlas"},
                       .end = May(5, 17),
                       .wave = 7,
                       .mustShow = {"ComboPackMainMenu"},
                       .stations = {{"announced", ComeToMap}, {"claimed", TakeAllBaskets}},
                       .openScreen = Opener("ComboPackEntrance", "ComboPackMainMenu"),
                       .isOver = [] { return !ComboFivePackModel::Instance().IsRunning(); },
                       .sources = {"Combo Five Pack"},
                       .schedule = {"DTComboFivePack", "ComboFivePackSchedule"}});

// ---- A feast

constexpr const char* Feast = "GingerPackMainPanel";

// The second bundle is left for the end.
void TakeOfferAndOneBundle(Visitor& visitor) {
    visitor.GoToMap();
    // There may be no pack at all, in which case the pointer is null and nothing is opened. It is
    // read after the arrival on the map.
    const OnePlusTwoPackModel* model = OnePlusTwoPackManager::GetRecentOnePlusTwoPackModel();
    if (!model || !visitor.Open("OnePlusTwoPackEntrance", Feast)) return;
    // The offer is bought only if it is not paid yet. The free bundle comes after it, and its own
    // flag keeps it from being claimed again when the station is repeated.
    if (!model->Data.paid) visitor.Tap("purchaseButton");
    // Waiting for the panel is what allows the next line to dereference the result of the search:
    // the purchase may have covered it with other screens, and a panel that is not shown must not
    // be read.
    if (visitor.SettleUntil(Feast) && !model->Data.freeRewards1Claimed)
        visitor.Tap(*dynamic_cast<OnePlusTwoPackMainPanel&>(*Visitor::FindShown(Feast))
                         .bundles[0]
                         ->claimFreeRewardButton);
    visitor.Settle();
}

// Used as the row's arrangement: it records that level 5 is reached and that a welcome pack was
// bought, so neither has to be played.
void GetPastTheWelcome() {
    PlayerBehaviorModel::Instance().RecordPlayerReachLv5TimeStamp();
    PlayerBehaviorModel::Instance().RecordWelcomPackEverBought();
}

const Life::Row feast({.feature = "OnePlusTwoPack",
                       .atlases = {"SunFeastAtlas", "RabbitFeastAtlas", "PumpkinFeastAtlas",
                                   "SnowFeastAtlas"},
                       .begin = DateTime::Of(2026, 6, 21, 12),
                       .end = DateTime::Of(2026, 6, 21, 16),
                       .arrange = GetPastTheWelcome,
                       .mustShow = {Feast, "UnclaimedRewardPanel"},
                       .stations = {{"announced", ComeToMap}, {"claimed", TakeOfferAndOneBundle}},
                       .openScreen = Opener("OnePlusTwoPackEntrance", Feast),
                       .sources = {"IAP", "OnePlusTwoPack", "GingerPack"},
                       .schedule = {"DTOnePlusTwoPackSchedule", "onePlusTwoPackScheduleData"}});

// ---- The bee

void GatherBlossoms(Visitor& visitor, int wanted) {
    // A little real energy is spent first, to prove that it earns points, and the rest is then
    // added through the model. If the two energy brought 20 points, 3080 are added to reach 3100.
    SpirePackModel& model = SpirePackModel::Instance();
    visitor.GoToBoard();
    // Skipped when points are already there, so that a repeated visit does not spend more energy.
    if (model.Data.points == 0) visitor.SpendEnergy(2);
    // The check is waived while the pack is not active, because energy cannot be expected to earn
    // points then.
    Require(!model.IsActive() || model.Data.points > 0, "energy has earned no points");
    model.AddPoints(wanted - model.Data.points);
    visitor.game.Pass(2);
}

// Climbs until nextStep reaches the given number. As nextStep counts from 0, a value of 10 unlocks
// the views 0 to 9, and a player who is already that far taps nothing.
void FlyUpTo(Visitor& visitor, int step) {
    const SpirePackModel& model = SpirePackModel::Instance();
    visitor.GoToMap();
    if (!model.IsAvailable() || !visitor.Open("SpirePackEntrance", "SpirePackMainPanel")) return;
    for (int taps = 0; taps < 20 && model.Data.nextStep < step; ++taps) {
        // The search result is used without a check, which holds because the panel has just been
        // opened or, on later turns, waited for at the end of the loop. The views are fetched
        // again each time and not kept from one step to the next.
        auto& views = Visitor::FindShown<SpirePackMainPanel>()->stepViews;
        visitor.Tap(*views[static_cast<std::size_t>(model.Data.nextStep)]->unlockButton);
        if (!visitor.SettleUntil("SpirePackMainPanel")) break;
    }
    visitor.Settle();
}

// Builds the rows below, which differ only in their name, the number of steps climbed and the form
// that must show at the end. The number is captured by value, because the station runs long after
// this call has returned.
Life SpireLife(std::string variant, int steps, std::string lastForm) {
    // The measure takes its amounts by value, so it can drop one entry from its own copy and
    // return the others.
    return {.feature = "SpirePack",
            .variant = std::move(variant),
            .atlases = {"SpireAtlas"},
            .end = May(7, 13),
            .answers = {{"SpirePackClaimLastChancePanel", "exitButton"}},
            .mustShow = {"SpirePackMainPanel", std::move(lastForm)},
            .stations = {{"announced", ComeToMap},
                         {"earned", [](Visitor& visitor) { GatherBlossoms(visitor, 3100); }},
                         {"claimed", [steps](Visitor& visitor) { FlyUpTo(visitor, steps); }}},
            .openScreen = Opener("SpirePackEntrance", "SpirePackMainPanel"),
            .isOver = [] { return !SpirePackModel::Instance().IsAvailable(); },
            .sources = {"IAP", "SpirePack"},
            .measure = [](Life::Amounts paid) { return paid.erase("1|11000"), paid; },
            .schedule = {"DTSpirePack", "schedules"}};
}

// Climbs all ten steps and therefore expects the ordinary end panel.
const Life::Row spire(SpireLife("", 10, "SpirePackEndPanel"));
// Stops with two steps done, so that the end finds the player in front of an offer and the last
// chance to buy must show.
const Life::Row spireBeforeOffer(SpireLife("BeforeAnOffer", 2, "SpirePackPurchaseLastChancePanel"));
// Stops after a single step, where a claim is still open, and so expects the last chance to claim.
const Life::Row spireBeforeClaim(SpireLife("BeforeAClaim", 1, "SpirePackClaimLastChancePanel"));

// ---- Market week

constexpr const char* Stall = "BlackFriday2025PackPopUp";

// One real unit of energy proves that spending is counted; the large remainder goes straight to
// the model. The loop to phase 4 has no limit of its own and relies on UseEnergy to move the phase
// on. It ends on the map, where the next station starts.
void Haggle(Visitor& visitor) {
    BlackFriday2025PackModel& model = BlackFriday2025PackModel::Instance();
    visitor.GoToBoard();
    visitor.SpendEnergy(1);
    Require(model.Data.needToFlyEnergyNum > 0, "energy was not counted");
    while (model.Data.phaseID < 4) model.UseEnergy(150);
    visitor.GoToMap();
}

const Life::Row market(
    {.feature = "BlackFridayPack",
     .atlases = {"MarketAtlas"},
     .begin = May(15, 12),
     .end = May(19, 16),
     .answers = {{"BlackFriday2025PackLastChancePopUp", "giveUpButton"}},
     .mustShow = {Stall},
     .stations = {{"announced", ComeToMap},
                  {"earned", Haggle},
                  {"claimed", TakeOnce("BlackFriday2025PackEntrance", Stall)}},
     .openScreen = Opener("BlackFriday2025PackEntrance", Stall),
     .isOver = [] { return BlackFriday2025PackModel::Instance().Data.scheduleID == 0; },
     .sources = {"IAP"},
     .schedule = {"DTBlackFriday2025Pack", "blackFridaySchedule"}});

// ---- The layer cake

void BakeLayers(Visitor& visitor, int count) {
    // Serves orders until the given number of layers is complete. The number is a total: after the
    // station that bakes 1, the one that asks for 5 bakes the four that are left.
    const StackedPackModel& model = StackedPackModel::Instance();
    // Captures by reference and so reads the model's present state at each call. A current layer
    // of 0 also counts as done, which ends the baking when there is no cake. The signed size can
    // be compared with the int count.
    const auto isDone = [&] {
        return model.Data.currentLayer == 0 ||
               std::ssize(model.Data.completedTargetTaskIDs) >= count;
    };
    // The trip to the map and back comes before the check, so screens and model are up to date
    // when it is made. After 60 orders the loop ends without a failure.
    for (int orders = 0; orders < 60; ++orders) {
        visitor.GoToMap();
        visitor.GoToBoard();
        if (isDone()) return;
        // While the pack runs, the order that belongs to its current layer is served; otherwise 0
        // takes the place of the task's number.
        visitor.ServeOrder(model.IsRunning() ? model.Data.currentTaskID : 0);
    }
}

// The first station leaves the cake unfinished and the second completes it, which gives the run a
// state in between to look at.
const Life::Row cake(
    {.feature = "StackedPack",
     .atlases = {"CakePackAtlas"},
     .begin = May(22, 12),
     .end = May(26, 16),
     .level = 16,
     .wave = 20,
     .mustShow = {"StackedPackMainMenu", "StackedPackSelectedMenu", "StackedPackEndMenu"},
     .stations = {{"earned", [](Visitor& visitor) { BakeLayers(visitor, 1); }},
                  {"claimed", [](Visitor& visitor) { BakeLayers(visitor, 5); }}},
     .openScreen = [](Visitor& visitor) { visitor.Open("StackedPackUnit", "StackedPackMainMenu"); },
     .isOver = [] { return StackedPackModel::Instance().Data.currentLayer == 0; },
     .sources = {"StackedPack"},
     .schedule = {"DTStackedPack", "StackedPackSchedule"}});
}  // namespace
