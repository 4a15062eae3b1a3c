// The packs with one popup each: they come up, are taken, and go.
#include "engine/base/DateTime.h"
#include "merge/board/MergeComponent.h"
#include "merge/board/SavedData.h"
#include "merge/board/model/MergeModel.h"
#include "merge/props/PropLogic.h"
#include "offers/kit/OfferBasics.h"
#include "offers/packs/chain/ChainPackMainPanelBase.h"
#include "offers/packs/easter/EasterEggScreens.h"
#include "offers/packs/matrix/MatrixPackModel.h"
#include "offers/packs/seasonal/SeasonalPackManager.h"
#include "offers/packs/singlewave/SingleWavePackModel.h"
#include "offers/packs/storage/StoragePackModel.h"
#include "player/MergeGuideType.h"
#include "player/behaviour/PlayerBehaviorModel.h"
#include "services/experiments/ABTestModel.h"
#include "tables/DataTableComponent.h"
#include "tables/props/DTMergePropData.h"
#include "tests/harness/MainBoard.h"
#include "tests/harness/Visitor.h"
#include "tests/lives/Life.h"
#include "tests/lives/offers/OfferLives.h"

namespace {
using namespace OfferLives;

PlayerBehaviorModel& Records() {
    return PlayerBehaviorModel::Instance();
}

// Each pack is taken only while the records still ask for it, so a repeated call skips what is
// done.
void TakeBothWelcomePacks(Visitor& visitor) {
    visitor.GoToMap();
    if (Records().NeedToShowWelcomePack() && Show(visitor, "WelcomePackPopupMenu"))
        visitor.Tap("purchaseButton");
    visitor.Settle();
    // Asked only after the first purchase has settled, so a second part that falls due through it
    // is still taken in the same call.
    if (Records().NeedToShowWelcomePackPart2() && Show(visitor, "WelcomePackPart2PopupMenu"))
        visitor.Tap("purchaseButton");
    visitor.Settle();
}

// The row counts as over by the first pack alone; the second part has no say in isOver.
const Life::Row welcome({.feature = "WelcomePack",
                         .end = DateTime::Of(2026, 5, 6, 13),
                         .arrange = [] { Records().RecordPlayerReachLv5TimeStamp(); },
                         .mustShow = {"WelcomePackPopupMenu", "WelcomePackPart2PopupMenu"},
                         .stations = {{"announced", ComeToMap}, {"claimed", TakeBothWelcomePacks}},
                         .openScreen =
                             [](Visitor& visitor) { Show(visitor, "WelcomePackPopupMenu"); },
                         .isOver = [] { return !Records().NeedToShowWelcomePack(); },
                         .sources = {"IAP"}});

// TapGenerator taps this same square, row 4 and column 3, so the two must be changed together.
Ref<PropLogic> PutGenerator(Visitor& visitor) {
    return MainBoard::Put(visitor.game, 101555, 4, 3);
}

void TapGenerator(Visitor& visitor) {
    for (int tap = 0; tap < 2; ++tap) {  // the first selects it
        visitor.game.Tap(MainBoard::PointOf(4, 3));
        visitor.game.Pass(0.5);
    }
}

// Spends exactly what the player has, which leaves nothing for the generator. This has to come
// before the taps, or they would find energy to work with.
void RunOutOfEnergy(Visitor& visitor) {
    PutGenerator(visitor);
    GameManager::PlayerData->UseEnergy(GameManager::PlayerData->GetEnergy());
    TapGenerator(visitor);
}

void LeaveTheEnergyMenu(Visitor& visitor) {
    visitor.GoToBoard();
    // The record of the last popup guards against a second announcement; the visitor then simply
    // stays on the board.
    if (Records().RecentHasPopEnergyEmptyPack(Offers::Now())) return;
    // Written before the energy runs out, so the flag already stands when the no-energy menu comes
    // up and is closed.
    Records().Data.activityPackData.everJumpToShopFromEnergyEmptyPack = true;
    RunOutOfEnergy(visitor);
    if (visitor.SettleUntil("MergeNoEnergyMenu")) visitor.Tap("closeButton");
    visitor.Settle();
}

// isOver reads the same record as the guard in LeaveTheEnergyMenu: once that pack has popped it is
// running, and it is over when the popup no longer counts as recent.
const Life::Row energyEmpty(
    {.feature = "EnergyEmptyPack",
     .end = DateTime::Of(2026, 5, 4, 13),
     .mustShow = {"EnergyEmptyPackPopupMenu"},
     .stations = {{"announced", LeaveTheEnergyMenu},
                  {"claimed", TakeOnce("EnergyEmptyPackEntrance", "EnergyEmptyPackPopupMenu")}},
     .openScreen = Opener("EnergyEmptyPackEntrance", "EnergyEmptyPackPopupMenu"),
     .isOver = [] { return !Records().RecentHasPopEnergyEmptyPack(Offers::Now()); },
     .sources = {"IAP"}});

void RunOutAfterFourPurchases(Visitor& visitor) {
    visitor.GoToBoard();
    // Taking an offer shows in the flag behind HasTakenAnOffer, which stops a repeated station
    // from buying again.
    if (HasTakenAnOffer()) return;
    // The day's records are written directly in place of real purchases, and on each call, so one
    // that broke off before buying can bring the popup up again.
    Records().Data.ShopData.todyaBuyEnergyTimes = 5;
    Records().Data.ShopData.todayHaveTriggerMoreEnergyPack = false;
    RunOutOfEnergy(visitor);
    if (visitor.SettleUntil("MoreEnergyPackPopUp")) visitor.Tap("purchaseButton");
    visitor.Settle();
}

const Life::Row moreEnergy({.feature = "MoreEnergyPack",
                            .arrange =
                                [] { Records().SetPopEnergyEmptyPackTimeStamp(Offers::Now()); },
                            .mustShow = {"MoreEnergyPackPopUp"},
                            .stations = {{"claimed", RunOutAfterFourPurchases}},
                            .sources = {"IAP"}});

// None of its kind has anything left to give.
void TapAnEmptyGenerator(Visitor& visitor) {
    visitor.GoToBoard();
    // While the pack is still running there is nothing to announce, so only the walk to the map
    // remains.
    if (Offers::Now() < Records().GetTurboPackEndTimeStamp()) return visitor.GoToMap();
    GameManager::PlayerData->SetTargetGuideFinished(
        static_cast<int>(MergeGuideType::MergeGuide_37_1));
    // The new generator is put down first because its series decides which props are emptied. The
    // loop then sets the capacity of that whole series to 0; one generator with something left
    // would break the condition that the offer waits for.
    const Ref<PropLogic> tapped = PutGenerator(visitor);
    for (auto& prop : GameManager::Merge->GetAllProps())
        if (prop->propData->Series == tapped->propData->Series) prop->curManualCapacity = 0;
    TapGenerator(visitor);
    // Checked right after the taps and before leaving the board, so a failure points to the
    // generator and not to the popup or the entrance.
    Require(Records().GetTurboPackEndTimeStamp() > 0, "an empty generator brings no offer");
    visitor.Settle();
    visitor.GoToMap();
}

// TakeOnce goes by HasTakenAnOffer and not by the pack's end time, so a second run of the claim
// leaves the popup alone.
const Life::Row turbo({.feature = "TurboPack",
                       .end = DateTime::Of(2026, 5, 4, 18, 30),
                       .mustShow = {"TurboPackPopUp"},
                       .stations = {{"announced", TapAnEmptyGenerator},
                                    {"claimed", TakeOnce("TurboPackEntrance", "TurboPackPopUp")}},
                       .openScreen = Opener("TurboPackEntrance", "TurboPackPopUp"),
                       .sources = {"IAP"}});

// The storage brings it up when hardly a slot is left.
bool OpenStoragePack(Visitor& visitor) {
    visitor.GoToBoard();
    const MergeModel& model = MergeModel::Instance();
    // Fills up to two free slots: with a capacity of 20 it stops at 18. A storage that is already
    // that full gets nothing more, so repeated calls do not overfill it.
    while (model.GetStorageRecentNum() < model.GetStorageCapacity() - 2)
        GameManager::PlayerData->AddPropToStorage(PropSavedData("ID|101581"));
    // Two steps, each needing the one before: the pack's button is looked for only once the
    // storage menu is open.
    return visitor.Open("storageButton", "MergeStorageMenu") &&
           visitor.Open("packButton", "StoragePackPopUp");
}

void TakeStoragePack(Visitor& visitor) {
    // The flag is asked first, so after a purchase the storage is neither filled nor opened again.
    if (!HasTakenAnOffer() && OpenStoragePack(visitor)) visitor.Tap("purchaseButton");
    visitor.Settle();
}

// Opens the popup and taps nothing in it, so the pack is announced but left unbought for
// TakeStoragePack.
void LeaveStoragePack(Visitor& visitor) {
    OpenStoragePack(visitor);
    visitor.Settle();
}

const Life::Row storage({.feature = "StoragePack",
                         .end = DateTime::Of(2026, 5, 4, 15),
                         .mustShow = {"StoragePackPopUp"},
                         .stations = {{"announced", LeaveStoragePack},
                                      {"claimed", TakeStoragePack}},
                         .openScreen = OpenStoragePack,
                         .isOver = [] { return !StoragePackModel::Instance().ShowEntrance(); },
                         .sources = {"IAP"}});

void FinishAWave(Visitor& visitor) {
    visitor.GoToBoard();
    // Serves orders only while the wave is 3, so a player in another wave serves none. The cap of
    // eight ends the loop even if the wave does not move; no failure is raised here in that case.
    for (int orders = 0; orders < 8 && Offers::Wave() == 3; ++orders) {
        visitor.ServeOrder();
        visitor.Settle();
    }
}

// The pack is announced by play and not by a visit to the map: leaving wave 3 is what FinishAWave
// works towards.
const Life::Row singleWave(
    {.feature = "SingleWavePack",
     .end = DateTime::Of(2026, 5, 4, 14),
     .mustShow = {"SingleWavePackPopUp"},
     .stations = {{"announced", FinishAWave},
                  {"claimed", TakeOnce("SingleWavePackEntrance", "SingleWavePackPopUp")}},
     .openScreen = Opener("SingleWavePackEntrance", "SingleWavePackPopUp"),
     .isOver = [] { return !SingleWavePackModel::Instance().IsPackActive(); },
     .sources = {"IAP"}});

// The window runs from noon on 25 May to 16:00 on 29 May, apart from the early May dates of the
// rows above, and this row also names a schedule table.
const Life::Row matrix({.feature = "MatrixPack",
                        .atlases = {"HamperAtlas"},
                        .begin = DateTime::Of(2026, 5, 25, 12),
                        .end = DateTime::Of(2026, 5, 29, 16),
                        .mustShow = {"MatrixPackMainPanel"},
                        .stations = {{"announced", ComeToMap},
                                     {"claimed",
                                      TakeOnce("MatrixPackEntrance", "MatrixPackMainPanel")}},
                        .openScreen = Opener("MatrixPackEntrance", "MatrixPackMainPanel"),
                        .isOver = [] { return !MatrixPackModel::Instance().IsActive(); },
                        .sources = {"IAP"},
                        .schedule = {"DTMatrixPack", "schedules"}});

// ---- Dormant ones

void ArrangeSeason() {
    auto* table = TableOf<DTSeasonalPack>();
    // Without the table nothing is touched, neither the scheme nor the player's records.
    if (!table) return;
    ABTestModel::Instance().Data.playerIsIAPScheme = 1;
    Records().RecordPlayerReachLv5TimeStamp();
    Records().RecordWelcomPackEverBought();
    // A table that has rows keeps them. This also stops a second call from adding the same season
    // twice.
    if (!table->seasonalPackData.empty()) return;
    // The reference points into the vector and holds only as long as no other row is added, so the
    // fields are filled at once.
    SeasonalPackData& season = table->seasonalPackData.emplace_back();
    season.startDay = "2026/5/1";
    season.endDay = "2026/5/5";
    // The same word ends the form's name, SeasonalPackPopup_Normal, in the row below; the two have
    // to match.
    season.productSeriesName = "Normal";
}

// The end, 16:00 on 5 May, falls on the last day of the season that ArrangeSeason adds.
const Life::Row seasonal({.feature = "SeasonalPack",
                          .end = DateTime::Of(2026, 5, 5, 16),
                          .arrange = ArrangeSeason,
                          .mustShow = {"SeasonalPackPopup_Normal"},
                          .stations = {{"announced", ComeToMap},
                                       {"claimed", TakeOnce("SeasonalPackEntrance",
                                                            "SeasonalPackPopup_Normal")}},
                          .openScreen = Opener("SeasonalPackEntrance", "SeasonalPackPopup_Normal"),
                          .isOver = [] { return !SeasonalPackManager::NeedShowEntrance(); },
                          .sources = {"IAP"}});

// Starts at the stage on record, so a broken run goes on where it stopped: status 0 taps two
// links, 1 taps only the second, and 2 taps none.
void TakeTwoLinks(Visitor& visitor) {
    visitor.GoToMap();
    if (!Show(visitor, "Hanabi2025ChainPackMainPanel")) return;
    for (int stage = Records().GetMidsummerChainPackStatus(); stage < 2; ++stage) {
        // The panel is found again on each turn, and the cast to the base class gives access to
        // its list of stages. The stage serves as index into that list, counted from 0.
        auto* panel = dynamic_cast<ChainPackMainPanelBase*>(
            Visitor::FindShown("Hanabi2025ChainPackMainPanel"));
        visitor.Tap(*panel->stages[static_cast<std::size_t>(stage)]->purchaseButton);
        // Gives the panel time between two purchases, since the stage is counted on here without
        // asking the records again.
        visitor.game.Pass(5);
    }
    visitor.Settle();
}

const Life::Row chain({.feature = "ChainPack",
                       .begin = DateTime::Of(2025, 6, 24, 12),
                       .mustShow = {"Hanabi2025ChainPackMainPanel"},
                       .stations = {{"claimed", TakeTwoLinks}},
                       .sources = {"IAP"}});

// Cracks the free egg and takes the offer; the other two are handed out after the end.
void CrackAnEgg(Visitor& visitor) {
    // A reference, so the check below reads the pool as it stands after the walk to the map. The
    // pool must hold at least one entry.
    const std::vector<int>& eggs = Records().GetEasterEggOptionalGiftPool();
    visitor.GoToMap();
    // Only a first entry of 0 leads to the egg; with another value the cracking is skipped and the
    // method goes straight to the offer.
    if (eggs[0] == 0 && visitor.Open("EasterEggPackEntrance", "EasterEggPackPopupMenu")) {
        visitor.Tap(*Visitor::FindShown<EasterEggPackPopupMenu>()->giftObects[0]->button);
        // Four taps, each after a pause of one second, so that they land one by one.
        for (int tap = 0; tap < 4; ++tap) {
            visitor.game.Pass(1);
            visitor.Tap("continousClickChecker");
        }
    }
    visitor.Settle();
    // TakeOnce only builds the step, and the second pair of brackets runs it. It stands outside
    // the check, so the offer is still taken when the egg was cracked in an earlier call.
    TakeOnce("EasterEggPackEntrance", "EasterEggPackPopupMenu")(visitor);
}

// The window is just over three days, from noon on 15 April to 17:00 on 18 April.
const Life::Row easter({.feature = "EasterEggPack",
                        .begin = DateTime::Of(2025, 4, 15, 12),
                        .end = DateTime::Of(2025, 4, 18, 17),
                        .mustShow = {"EasterEggPackPopupMenu"},
                        .stations = {{"announced", ComeToMap}, {"claimed", CrackAnEgg}},
                        .openScreen = Opener("EasterEggPackEntrance", "EasterEggPackPopupMenu"),
                        .sources = {"EasterEgg"}});
}  // namespace
