/*
 * Drives an oven at 4,3 through the cooking part of the bottom bar, from filling and starting to
 * stopping, speeding up and collecting. Materials are dragged in from a corner, then the area's
 * buttons are pressed, and the results are read from the oven's own state, the purse and the parts
 * of the area that are visible. The oven has to be selected for its area to show, which the drag
 * onto it brings about. Time is moved by sleeping, so the 60 seconds of the dish pass without
 * waiting.
 */
#include "merge/orders/MergeTaskComponent.h"
#include "merge/ui/PropIcon.h"
#include "merge/ui/bottombar/MergeBottomBarCookingArea.h"
#include "merge/ui/confirm/CookingConfirmPanel.h"
#include "merge/ui/confirm/MergeCancelProductionMenu.h"
#include "tests/harness/LoggedErrors.h"
#include "tests/merge/ui/BarTest.h"

namespace {
struct CookingArea : BarTest {
    static constexpr int Wrap = 200037;  // of flatbread and herbs, in 60 s
    static constexpr int Warning = static_cast<int>(MergeGuideType::MergeGuide_38_1);
    // Put on the board before the constructor's body runs. A test that clears the board must put a
    // new oven here, as the old one is no longer on it.
    Ref<PropLogic> oven = Put(Oven, 4, 3);

    // Without cards the speed-up is paid with diamonds. Tests that want cards set their own
    // number.
    CookingArea() { Player().SetAccelerateItem(0); }
    static MergeBottomBarCookingArea& Area() { return *Bar().cookingArea; }
    void PutIn(int material) {
        Put(material, 0, 0);
        DragSquare(0, 0, 4, 3);
    }
    // Leads to cooking straight away unless the warning about an unwanted dish is due, in which
    // case the confirm panel comes first.
    void StartWrap() {
        PutIn(Flatbread);
        PutIn(Herbs);
        Press(Area().startCookButton);
    }
};

TEST_F(CookingArea, MaterialsGoInAndOutAndBecomeADish) {
    PutIn(Flatbread);
    EXPECT_TRUE(Area().cannotCookParent->IsActive());
    PutIn(Herbs);
    EXPECT_TRUE(Sees(Area().startCookButton));
    Press(Area().props[1]->takeOutButton);
    EXPECT_EQ(oven->containingMaterialList, std::vector{Flatbread});
    EXPECT_FALSE(Sees(Area().startCookButton));

    // The herbs land on a square of the board's choosing, so they are looked up by id before being
    // dragged back.
    const Square& out = *Board().FindFirstPropByPropID(Herbs)->GetSquare();
    DragSquare(out.row, out.col, 4, 3);
    Press(Area().startCookButton);
    EXPECT_TRUE(Area().cookingArea->IsActive());
    game.Sleep(120);
    Settle();
    EXPECT_TRUE(Area().finishedArea->IsActive());
    TapSquare(4, 3);
    EXPECT_TRUE(Board().FindFirstPropByPropID(Wrap));
    EXPECT_EQ(Bar().GetMode(), BarMode::Plain);
}

TEST_F(CookingArea, DoubleTapOnStartSpendsNeitherCardsNorDiamonds) {
    SetDiamonds(50);
    // Without cards the area offers to speed up for diamonds, and with five it offers cards. The
    // second tap must not reach either offer, so both are tried.
    for (const int cards : {0, 5}) {
        Player().SetAccelerateItem(cards);
        PutIn(Flatbread);
        PutIn(Herbs);
        DoubleTap(Area().startCookButton);
        EXPECT_TRUE(Area().cookingArea->IsActive());
        EXPECT_EQ(Player().GetAccelerateItem(), cards);
        EXPECT_EQ(Player().GetDiamondNum(), 50);
        game.Sleep(120);
        TapSquare(4, 3);
        ClearBoard();
        oven = Put(Oven, 4, 3);
    }
}

TEST_F(CookingArea, StartDoesNothingWhenAMaterialLeavesBeforeItsClick) {
    const LoggedErrors errors;
    PutIn(Flatbread);
    PutIn(Herbs);
    // The tap is made, but its click is still to come when the herbs are removed. Settling lets
    // the click arrive at an oven that can no longer cook the dish.
    game.TapOn(Area().startCookButton->GetObject());
    oven->RemoveFromCookingMaterialList(Herbs);
    Settle();
    EXPECT_FALSE(oven->IsCookingOrCookingFinished());
    EXPECT_EQ(errors.text, "");
}

TEST_F(CookingArea, ToStopCostsDiamondsUnlessTheDishIsDone) {
    SetDiamonds(0);
    StartWrap();
    // The time is how many seconds the cancel menu stays open before it is confirmed, while the
    // cooking goes on behind it.
    const auto stop = [this](double thinking) {
        Press(Area().revokeButton);
        game.Sleep(thinking);
        Press(Shown<MergeCancelProductionMenu>().confirmButton);
    };
    // With an empty purse the stop is refused. With one diamond it succeeds, and both materials
    // are back in the oven, ready for another start.
    stop(1);
    EXPECT_TRUE(oven->IsCookingOrCookingFinished());

    SetDiamonds(1);
    stop(1);
    EXPECT_EQ(Player().GetDiamondNum(), 0);
    EXPECT_EQ(oven->containingMaterialList, (std::vector{Flatbread, Herbs}));

    SetDiamonds(1);
    Press(Area().startCookButton);
    // The dish needs 60 seconds and is done while the menu is open for 120. Confirming then costs
    // nothing and keeps the dish.
    stop(120);
    EXPECT_EQ(Player().GetDiamondNum(), 1);
    EXPECT_TRUE(oven->CookingIsFinished());
}

TEST_F(CookingArea, CardsAreSpentBeforeDiamonds) {
    SetDiamonds(5);
    Player().SetAccelerateItem(6);
    StartWrap();
    EXPECT_FALSE(Sees(Area().skipByDiaButton));
    Press(Area().skipByItemButton);
    EXPECT_EQ(Player().GetAccelerateItem(), 0);
    // Six cards bring the 60 seconds down to about 27, with the tolerance covering the time that
    // the presses take. Two of the five diamonds then pay for the rest.
    EXPECT_NEAR(oven->GetRestCookingTime(), 27, 2);

    Press(Area().skipByDiaButton);
    EXPECT_EQ(Player().GetDiamondNum(), 3);
    EXPECT_TRUE(Area().finishedArea->IsActive());
}

TEST_F(CookingArea, AnAdShortensTheTime) {
    WaitForAnAd();
    StartWrap();
    Press(Area().skipByAdsButton);
    EXPECT_FALSE(oven->CookingIsFinished());
    FinishAd();
    EXPECT_TRUE(Area().finishedArea->IsActive());
}

TEST_F(CookingArea, ADishThatNobodyWantsIsCookedAfterAWarning) {
    // Nobody has ordered the wrap in the other tests either, yet it cooks at once there.
    // Restarting this guide is what brings up the panel.
    Player().RestartTargetGuide(Warning);
    StartWrap();
    EXPECT_FALSE(oven->IsCookingOrCookingFinished());
    EXPECT_TRUE(Shown<CookingConfirmPanel>().uselessContent->IsActive());
    Press(Shown<CookingConfirmPanel>().confirmButton);
    EXPECT_TRUE(Area().cookingArea->IsActive());
}

TEST_F(CookingArea, LaterAnOrderedDishIsSuggestedAndItsMaterialFetched) {
    GameManager::MergeTask->AcceptMergeTasks({10702});
    PutIn(Flatbread);
    EXPECT_FALSE(Area().hintCookParent->IsActive());

    // The order alone gives no hint; this index has to be reached as well. The oven is tapped
    // again so that the area is filled anew.
    Player().SetOrderSingleWaveRewardIndexAndProgress(14, 0);
    TapSquare(4, 3);
    EXPECT_EQ(Area().productImageInHintCook->GetPropId(), Wrap);
    EXPECT_TRUE(Area().props[1]->hintNotExistBackImg->IsActive());

    Select(Herbs, 8, 0);
    TapSquare(4, 3);
    // In an empty slot the take-out button works the other way round and fetches the missing herbs
    // from the board. Only the oven is left in the text afterwards.
    Press(Area().props[1]->takeOutButton);
    EXPECT_EQ(Text(), "101654 at 4,3");
    EXPECT_TRUE(Area().startCookButtonBackGreen->IsActive());
}
}  // namespace
