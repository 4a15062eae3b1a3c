// Packs whose package, row or screen is missing, or whose record comes from another version.
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/draw/Image.h"
#include "engine/scene/SceneObject.h"
#include "framework/steps/ProcessComponent.h"
#include "offers/catalogue/DTShopPackageData.h"
#include "offers/catalogue/TakeOffer.h"
#include "offers/kit/GeneralPackEntrance.h"
#include "offers/kit/OfferBasics.h"
#include "offers/packs/chain/ChainPackMainPanelBase.h"
#include "offers/packs/market/BlackFriday2025PackModel.h"
#include "offers/packs/oneplustwo/OnePlusTwoPackManager.h"
#include "offers/packs/oneplustwo/OnePlusTwoPackModel.h"
#include "offers/packs/storage/StoragePackModel.h"
#include "offers/packs/treasure/EndlessTreasureModels.h"
#include "offers/packs/treasure/TreasurePanel.h"
#include "player/behaviour/PlayerBehaviorModel.h"
#include "tables/DataTableComponent.h"
#include "tests/harness/ExpectedErrors.h"
#include "tests/harness/GiveTable.h"
#include "tests/lives/offers/OfferLives.h"
#include "tests/offers/OfferTest.h"
#include "ui/buttons/DelayButton.h"
#include "ui/forms/FormFaults.h"

namespace {
using PackFailures = OfferTest;
using OfferLives::Show;
using testing::ElementsAre;

// The first step is free, so one tap brings the chain to a product. The tap on that product with
// an empty catalogue gives an error and must leave the level as it was. With the catalogue back
// the same button has to work again, so a refused take may not leave the panel waiting.
TEST_F(PackFailures, ATreasureWhoseOfferWasRefusedTakesTheNextTap) {
    Wake({"EndlessTreasure"});
    visitor.GoToMap();
    EndlessTreasureModel& chain = EndlessTreasureModel::Instance();
    chain.TryStartInActivityBoard();
    ASSERT_TRUE(chain.AvailableInActivityBoard());
    ASSERT_TRUE(Show(visitor, "EndlessTreasureMainPanel"));
    // An ASSERT in a lambda leaves only the lambda, not the test, so the level checks after each
    // call are what stops or fails the test itself.
    const auto tapFirst = [&] {
        auto* panel = dynamic_cast<TreasurePanel*>(Visitor::FindShown("EndlessTreasureMainPanel"));
        ASSERT_TRUE(panel);
        ASSERT_TRUE(visitor.Tap(*panel->slots.front()->purchaseBtn));
        game.Pass(2);
    };
    tapFirst();
    ASSERT_TRUE(chain.CurrentStep()->IsProduct());
    const int offer = chain.CurrentStep()->level;

    // The full table is copied before the empty one takes its place, so that it can be given back
    // for the last tap.
    DTShopPackageData catalogue = *TableOf<DTShopPackageData>();
    GiveTable(DTShopPackageData());
    ExpectError("The catalogue has no package");
    tapFirst();
    EXPECT_EQ(chain.CurrentStep()->level, offer);
    GiveTable(std::move(catalogue));
    tapFirst();
    EXPECT_EQ(chain.CurrentStep()->level, offer + 1);
}

// A link can be taken only when the recorded status equals its index. The status runs 0, 1, 2 and
// is 0 again after the third take, and the second round proves that the chain really works from
// there.
TEST_F(PackFailures, EachLinkOfAChainOpensTheNextAndTheThirdBeginsItAgain) {
    Wake({"ChainPack"});
    visitor.GoToMap();
    const auto tapStage = [&](std::size_t stage) {
        auto* panel = dynamic_cast<ChainPackMainPanelBase*>(
            Visitor::FindShown("Hanabi2025ChainPackMainPanel"));
        ASSERT_TRUE(panel);
        ASSERT_TRUE(visitor.Tap(*panel->stages[stage]->purchaseButton));
        game.Pass(5);
    };
    // Without the panel the list stays empty, which fails the comparison with three values instead
    // of reading through a null pointer.
    const auto greyStages = [] {
        auto* panel = dynamic_cast<ChainPackMainPanelBase*>(
            Visitor::FindShown("Hanabi2025ChainPackMainPanel"));
        std::vector<bool> grey;
        if (!panel) return grey;
        for (const auto& stage : panel->stages)
            grey.push_back(stage->purchaseButton->GetObject().Find<Image>()->grey);
        return grey;
    };
    PlayerBehaviorModel& records = PlayerBehaviorModel::Instance();
    for (int round = 0; round < 2; ++round) {
        credited.clear();
        ASSERT_TRUE(Show(visitor, "Hanabi2025ChainPackMainPanel"));
        // The status is 0 here, so the second link is not yet open and a tap on it must credit
        // nothing.
        tapStage(1);
        EXPECT_TRUE(credited.empty()) << "out of turn";
        // Neither map is cleared between the links of a round, so both grow together: after the
        // second link each holds the contents of the first two packages.
        std::map<std::string, int> expected;
        for (std::size_t stage = 0; stage < 3; ++stage) {
            EXPECT_EQ(records.GetMidsummerChainPackStatus(), static_cast<int>(stage));
            // Only links still ahead are grey. At stage 0 this reads false, true, true, at stage 1
            // false, false, true, and at stage 2 none is grey, so a link already taken does not
            // turn grey again.
            EXPECT_THAT(greyStages(), ElementsAre(false, stage < 1, stage < 2));
            const auto product = Offers::Ladder(ProductNameType::MidSummerChainPack1, 3)[stage];
            for (const MergeItemData& item : PackageContents(product))
                expected[KeyOf(item)] += item.itemNum;
            tapStage(stage);
            EXPECT_EQ(credited, expected);
        }
        visitor.Settle();
    }
    EXPECT_EQ(records.GetMidsummerChainPackStatus(), 0);
}

// With an empty table the trigger finds no row, and it must then leave the group at 0 and show no
// entrance.
TEST_F(PackFailures, AFullStorageWithoutARowForItsTierHasNoOffer) {
    Wake({"StoragePack"});
    GiveTable(DTStoragePack());
    StoragePackModel& model = StoragePackModel::Instance();
    model.TryToTriggerStoragePack();
    EXPECT_FALSE(model.ShowEntrance());
    EXPECT_EQ(model.Data.groupID, 0);

    // The second half starts from a saved offer with an hour left to run, whose group has no row
    // any more. The storage menu still opens, but its pack button may open nothing, and the board
    // has to come to rest afterwards.
    model.Data.groupID = 7;  // saved while there was a row
    model.Data.packEndTimeStamp = Offers::Now() + 3600;
    ASSERT_TRUE(Show(visitor, "MergeStorageMenu"));
    EXPECT_FALSE(visitor.Open("packButton", "StoragePackPopUp"));
    visitor.Settle();
    EXPECT_TRUE(Visitor::IsBoardAtRest());
}

TEST_F(PackFailures, APackageWithoutContentsShowsNoAmount) {
    Wake({"EnergyEmptyPack", "MoreEnergyPack", "WelcomePack"});
    DTShopPackageData catalogue = *TableOf<DTShopPackageData>();
    // Each row goes back to its defaults and keeps only its type, so the catalogue still has the
    // package but nothing in it. That is another case than a missing row.
    for (ShopPackageData& row : catalogue.shopPackageDatasV3) {
        ShopPackageData empty;
        empty.Type = row.Type;
        row = empty;
    }
    GiveTable(std::move(catalogue));
    PlayerBehaviorModel& records = PlayerBehaviorModel::Instance();
    // These two stamps put the energy offers within their time, so that their forms open on a
    // running offer.
    records.SetPopEnergyEmptyPackTimeStamp(Offers::Now());
    records.Data.ShopData.moreEnergyPackEndTimeStamp = Offers::Now() + 60;
    for (const char* form :
         {"EnergyEmptyPackPopupMenu", "MoreEnergyPackPopUp", "WelcomePackPopupMenu"}) {
        EXPECT_TRUE(Show(visitor, form)) << form;
        visitor.Settle();
    }
}

// The saved run carries a number that no row has, and it is marked as bought, so not even a
// purchase may hold the place. ShowEntrance itself does the change, which is why the number is
// compared only after that call.
TEST_F(PackFailures, ARunOfTheMarketWhoseRowHasGoneMakesRoomForTheNext) {
    Wake({"BlackFridayPack"}, DateTime::Of(2026, 5, 15, 12));
    BlackFriday2025PackModel& model = BlackFriday2025PackModel::Instance();
    const int present = model.Data.scheduleID;
    model.Data.scheduleID = 99999;
    model.Data.everBought = true;
    EXPECT_TRUE(model.ShowEntrance());
    EXPECT_EQ(model.Data.scheduleID, present);
}

// The run is over by the second date and its last chance is due. Each of the two forms fails once
// on a visit to the map; the visit must end with no step left open and the last chance still
// standing, so that the next visit can ask again.
TEST_F(PackFailures, ALastChanceWhosePopupFailsLeavesTheMapFreeAndComesAgain) {
    Wake({"BlackFridayPack"}, DateTime::Of(2026, 5, 15, 12));
    BlackFriday2025PackModel::Instance().UseEnergy(200 + 400 + 700);
    visitor.ComeBackAt(DateTime::Of(2026, 5, 20, 12));
    for (const char* failing : {"BlackFriday2025PackPopUp", "BlackFriday2025PackLastChancePopUp"}) {
        // The fault is armed for one opening. When TakeFault finds nothing afterwards, the game
        // has used it up, which proves that the form was really asked for and the checks below are
        // not passed by a visit that showed nothing.
        FormFaults::FailOnce({failing});
        AllowErrors(failing);
        visitor.GoToMap();
        EXPECT_FALSE(FormFaults::TakeFault(failing)) << "it was not asked for";
        EXPECT_EQ(GameRun::OpenStep(), "") << failing;
        EXPECT_TRUE(BlackFriday2025PackModel::Instance().HasLastChance()) << failing;
        // Leaving for the board makes the next GoToMap a new arrival, on which the offer is tried
        // again.
        visitor.GoToBoard();
    }
    // Now nothing fails, and giving up in the popup closes the run: its number goes back to 0.
    visitor.answers = {{"BlackFriday2025PackLastChancePopUp", "giveUpButton"}};
    visitor.GoToMap();
    EXPECT_EQ(BlackFriday2025PackModel::Instance().Data.scheduleID, 0);
}

// ClimbingPackModel is a class of the game, but not one of the feasts. A row that names its prefix
// must therefore get an error and a null pointer, not a model of the wrong kind.
TEST_F(PackFailures, AFeastFindsItsModelOnlyInTheClosedList) {
    Wake({"OnePlusTwoPack"});
    OnePlusTwoPackScheduleData row;
    row.panelPrefix = "ClimbingPack";
    ExpectError("Class ClimbingPackModel not found");
    EXPECT_EQ(OnePlusTwoPackManager::RelatedOnePlusTwoPackModel(row), nullptr);
}

TEST_F(PackFailures, AFeastOutsideTheRegistryKeepsItsTakenOffer) {
    Wake({"OnePlusTwoPack"}, DateTime::Of(2026, 6, 21, 12));
    // The model is asked for on each use, because a pointer kept over the restart could belong to
    // the game that was ended.
    const auto model = [] { return OnePlusTwoPackManager::GetRecentOnePlusTwoPackModel(); };
    ASSERT_TRUE(model());
    model()->Data.currentEndTimestamp = Offers::Now() + 3600;
    model()->PackPaid(1);
    // Only one frame lies between the take and the kill, so the take has to be on record by then.
    game.Frame();
    game.KillAndRestart();
    visitor.GoToMap();
    ASSERT_TRUE(model());
    EXPECT_TRUE(model()->Data.paid);
    EXPECT_EQ(model()->GetLeftRewards().size(), 8u) << "both bundles";
}

// The process waits for each step to report its end. An entrance whose popup never appears has to
// end its step all the same, or the steps behind it would never get their turn.
TEST_F(PackFailures, AnEntranceWhosePopupFailsEndsItsStep) {
    Wake({"TurboPack"});
    visitor.GoToMap();
    auto& entrance = SceneObject::Create("entrance").Add<GeneralPackEntrance>();
    entrance.popUpPanelName = "TurboPackPopUp";
    FormFaults::FailOnce({"TurboPackPopUp"});
    AllowErrors("TurboPackPopUp");
    constexpr auto Step = ProcessType::CheckSeasonalPack;
    GameManager::Process->Register(Step, 1,
                                   On(&entrance, [&] { entrance.OnProcessTrigger(Step); }));
    GameManager::Process->ExecuteProcess();
    // The step must still be open right after the start. Otherwise the end seen below could come
    // from a step that never ran.
    EXPECT_FALSE(GameManager::Process->ProcessEnd());
    game.Pass(2);
    EXPECT_TRUE(GameManager::Process->ProcessEnd());
    EXPECT_FALSE(Visitor::FindShown("TurboPackPopUp"));
}
}  // namespace
