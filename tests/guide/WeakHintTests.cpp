// The finger that suggests something useful after a pause, or when something has happened.
#include "engine/frame/Screen.h"
#include "engine/ui/ScrollView.h"
#include "guide/hints/MergeWeakHintManager.h"
#include "merge/orders/MergeTaskComponent.h"
#include "merge/orders/MergeTaskData.h"
#include "merge/orders/units/AdditionalPropUnit.h"
#include "merge/ui/orderbar/MergeTopBar.h"
#include "player/MergeGuideType.h"
#include "player/PlayerDataComponent.h"
#include "plugins/CustomContentBehaviourCollection.h"
#include "plugins/popups/GeneralBoardPopupBehaviours.h"
#include "tests/guide/LessonTest.h"
#include "tests/harness/MainBoard.h"
#include "tests/harness/Screens.h"
#include "ui/popups/GeneralConfirmPopup.h"

namespace {
using enum MergeGuideType;

struct HintTest : LessonTest {
    HintTest() {
        // The reward area is emptied first, since a waiting prop would draw the finger to itself.
        // What was taken out may land on the board, so the board is cleared afterwards.
        while (AdditionalPropUnit::HasAnything()) {
            visitor.Tap("AdditionalPropUnit");
            game.Pass(1);
        }
        MainBoard::Clear(game);
    }
    static MergeWeakHintManager& Hints() { return MergeWeakHintManager::Instance(); }
    static const MergeTopBar& Bar() { return *Form().gameTopBar; }
    // Fills only the free squares and so keeps whatever a test has put down before.
    void FillBoard() {
        for (int i = 0; i < MergeMainBoard::Rows * MergeMainBoard::Columns; ++i)
            if (!PropAt(i / MergeMainBoard::Columns, i % MergeMainBoard::Columns))
                Put(101588, i / MergeMainBoard::Columns, i % MergeMainBoard::Columns);
    }
    // After a pause, whatever happenings have shown before.
    bool PointsAt(const Transform* target) {
        // Lets running things settle, ends whatever hint they have brought, and then waits long
        // enough for the hint of an idle player.
        game.Pass(1.5);
        Hints().EndWeakHint();
        game.Pass(3.6);
        const MergeGuideWeakHintFinger& finger = *Hints().Layer().weakHintFinger;
        // Without a target the answer means nothing; such a call is made for its waits alone.
        const Vector2 off = target ? target->GetPosition() - finger.GetStart() : Vector2(1, 1);
        // The finger's start may lie up to 30 layout units away from the target.
        return finger.IsShown() && off.Length() * Screen::UnitsPerWorldUnit < 30;
    }
};

TEST_F(HintTest, EachBetterThingToDoTakesTheFingerOver) {
    // Each stage adds to what the earlier ones have left in place, so the sequence is also the
    // ranking: generator, pair, waiting prop, order, decoration. Putting the stages in another
    // order would prove nothing about it.
    MainBoard::Put(game, 101554, 4, 3);
    EXPECT_TRUE(PointsAt(&At(4, 3).GetTransform())) << "a generator";
    MainBoard::Put(game, 101580, 6, 1);
    MainBoard::Put(game, 101580, 6, 2);
    // A pair is shown by its own animation and not by the finger, so only the state is checked.
    PointsAt(nullptr);
    EXPECT_EQ(Hints().GetState(), WeakHintState::PairAnimation);
    visitor.Credit(MergeItemData::FromSinglePropID(101552));
    EXPECT_TRUE(PointsAt(Bar().GetAdditionalPropUnitOffsetTrans())) << "a waiting prop";
    MainBoard::Put(game, 101581, 6, 3);
    EXPECT_TRUE(PointsAt(Bar().GetFirstTaskUnitClaimBtnTrans())) << "an order to serve";
    visitor.Credit(MergeItemData::CointItemData(50));
    game.Pass(1);
    EXPECT_TRUE(PointsAt(Bar().GetNewDecorationUnitTrans())) << "a decoration to buy";
}

TEST_F(HintTest, WhatTheOrderBarHasScrolledAwayIsNotPointedAt) {
    visitor.BecomePlayer(4, 5);
    visitor.GoToBoard();
    MainBoard::Clear(game);
    visitor.Credit(MergeItemData::CointItemData(500));
    const MergeTaskData& order =
        *GameManager::MergeTask->GetRow(GameManager::MergeTask->GetCurrentMergeTaskIds().front());
    // Lays all dishes of the first order side by side in row 6, from column 0 on, so that it can
    // be served.
    for (int column = 0; const MergeItemData& dish : order.RecipeItemDataList())
        MainBoard::Put(game, dish.itemID, 6, column++);
    game.Pass(2);
    ASSERT_TRUE(Bar().HasCanFinishTask());
    // The order can still be served and would win over the decoration, but its button is now out
    // of view. The finger must fall back to the decoration until the bar is scrolled to the order
    // again.
    Bar().scrollRect->SetNormalized({0, 0});
    EXPECT_TRUE(PointsAt(Bar().GetNewDecorationUnitTrans()));
    ASSERT_TRUE(MergeTopBar::Find()->ScrollToFirstTaskUnitWhere());
    game.Pass(2);
    EXPECT_TRUE(PointsAt(Bar().GetFirstTaskUnitClaimBtnTrans()));
}

TEST_F(HintTest, AFullBoardIsNotAskedToTakeAnything) {
    visitor.Credit(MergeItemData::FromSinglePropID(101552));
    EXPECT_TRUE(PointsAt(Bar().GetAdditionalPropUnitOffsetTrans()));
    FillBoard();
    EXPECT_FALSE(PointsAt(Bar().GetAdditionalPropUnitOffsetTrans()));
}

TEST_F(HintTest, WhatNeedsRoomIsPointedAtOnlyWhileASquareIsFree) {
    using enum WeakHintState;
    Forget({WeakHint_1_1});
    const Transform* target = &At(4, 3).GetTransform();
    // The gift box gets its hint by appearing on the board, the two others by a direct call.
    // Either way the answer is whether the hint has come.
    const auto comes = [&](WeakHintState hint) {
        if (hint != GiftBox) return Hints().Trigger(hint, target);
        MainBoard::Put(game, 100755, 4, 3);
        game.Pass(1);
        return Hints().GetState() == GiftBox;
    };
    for (const WeakHintState hint :
         {GiftBox, TWH_PointTakeOutFromInstrument, TWH_PointAdditionalProp}) {
        MainBoard::Clear(game);
        // A hint left over from the case before could keep the next one from coming.
        Hints().EndWeakHint();
        EXPECT_TRUE(comes(hint));
        // Two things are checked on the full board: the hint that is already shown ends, and a new
        // one is refused.
        FillBoard();
        game.Pass(1);
        EXPECT_NE(Hints().GetState(), hint);
        EXPECT_FALSE(comes(hint));
    }
}

TEST_F(HintTest, TheFingerAtTheTulipBucketEndsOnceItHasGivenSomething) {
    const Ref<PropLogic> bucket = MainBoard::Put(game, 100004, 4, 3);
    MainBoard::Put(game, 101581, 6, 1);
    MainBoard::Put(game, 101581, 6, 2);
    Hints().TriggerPointGenerator(bucket.Get());
    DragSquare(6, 1, 6, 2);
    EXPECT_EQ(Hints().GetState(), WeakHintState::TWH_PointGenerator) << "a merge is no try";
    TapSquare(4, 3);
    TapSquare(4, 3);
    EXPECT_NE(Hints().GetState(), WeakHintState::TWH_PointGenerator);
}

TEST_F(HintTest, WithTheLastWaitingGiftTheFingerLeavesItsEmptyCard) {
    visitor.Credit(MergeItemData::FromSinglePropID(101552));
    // The hint must be there before the prop is taken, or its absence afterwards would prove
    // nothing.
    ASSERT_TRUE(
        game.Until([] { return Hints().GetState() == WeakHintState::TWH_PointAdditionalProp; }));
    game.Pass(1);
    visitor.Tap("AdditionalPropUnit");
    // Short enough that the card is still in the bar, as the next line confirms. The hint has to
    // be gone already and must not wait for the card to leave.
    game.Pass(0.1);
    EXPECT_TRUE(Bar().GetAdditionalPropUnit());
    EXPECT_EQ(Hints().GetState(), WeakHintState::None);
}

TEST_F(HintTest, ATriggeredHintStaysUntilAStrongerOneOrAPopupComes) {
    using enum WeakHintState;
    const Transform* target = &At(4, 3).GetTransform();
    EXPECT_TRUE(Hints().Trigger(TWH_PointGenerator, target));
    // The same hint is refused while it is shown, a stronger one replaces it, and a weaker one
    // after that is refused again.
    EXPECT_FALSE(Hints().Trigger(TWH_PointGenerator, target));
    EXPECT_TRUE(Hints().Trigger(TWH_PointFinishTaskUnit, target));
    EXPECT_FALSE(Hints().Trigger(TWH_PointNewDecorateBtn, target));
    // A touch on the board does not end a triggered hint, unlike the hint of an idle player, which
    // ends at the first touch.
    game.Tap(PointOf(7, 3));
    game.Pass(1);
    EXPECT_EQ(Hints().GetState(), TWH_PointFinishTaskUnit);
    Screens::Open<GeneralConfirmPopup>(game);
    EXPECT_EQ(Hints().GetState(), None);
}

TEST_F(HintTest, TheNewShopIsPointedAtWhenThePopupsOfItsOrderAreThrough) {
    ComeBackWith({"Shop"}, 7, 2);
    Forget({TWH_2});
    visitor.GoToBoard();
    // Makes a popup follow each served order, so that the entrance to the shop appears while one
    // is open.
    CustomContentBehaviourCollection::Instance().Add<AfterTaskFinishPopupBehaviour>(
        PopupRow{.type = ProcessType::RaceActivityRoundFailed, .panelName = "GeneralConfirmPopup"});
    const auto isPopupShown = [] { return GameManager::UI->IsShown("GeneralConfirmPopup"); };
    // Settles before each order, since the popup of the last one may still be open. The loop ends
    // with the popup of the deciding order on the screen, which the next check needs: the hint
    // must be held back until that popup is hidden.
    while (!Player().ShowShopEntrance()) {
        visitor.Settle();
        visitor.ServeOrder();
        ASSERT_TRUE(game.Until(isPopupShown));
    }
    EXPECT_EQ(Hints().GetState(), WeakHintState::None);
    GameManager::UI->HideUIForm("GeneralConfirmPopup");
    game.Pass(1);
    EXPECT_EQ(Hints().GetState(), WeakHintState::TWH_PointShopButton);
    visitor.Tap("shopButton");
    EXPECT_TRUE(game.Until([] { return GameManager::UI->IsShown("MergeShopMenu"); }));
}

TEST_F(HintTest, TheShopsGiftIsPointedAtInTheStorageToo) {
    ComeBackWith({"Shop"}, 8);
    visitor.GoToBoard();
    // The hint for the shop belongs to this step and comes again only once the step has been
    // forgotten.
    Forget({TWH_2});
    visitor.Tap("storageButton");
    game.Pass(3);
    EXPECT_EQ(Hints().GetState(), WeakHintState::TWH_PointShopButton);
}

TEST_F(HintTest, ABeginnerGetsAHintAfterAPauseAndATouchEndsIt) {
    MainBoard::Put(game, 101554, 4, 3);
    game.Pass(4);
    EXPECT_NE(Hints().GetState(), WeakHintState::None);
    game.Tap({540, 200});
    EXPECT_EQ(Hints().GetState(), WeakHintState::None);

    // With hints switched off, the same pause that brought one above must bring none.
    GameManager::PlayerData->SetIsHintDisabled(true);
    game.Pass(4);
    EXPECT_EQ(Hints().GetState(), WeakHintState::None);
}

TEST_F(HintTest, AGiftBoxIsPointedAtUntilItIsOpenedOrGone) {
    visitor.BecomePlayer(7, 3);
    visitor.GoToBoard();
    Forget({WeakHint_1_1});
    MainBoard::Put(game, 100755, 4, 3);
    // Prop 0 empties the square. The box is gone before the wait, so no finger may come for it
    // afterwards.
    MainBoard::Put(game, 0, 4, 3);
    game.Pass(2);
    EXPECT_EQ(Hints().GetState(), WeakHintState::None);

    MainBoard::Put(game, 100755, 4, 3);
    game.Pass(2);
    // The finger has to be there before each of the two taps: the first one alone must not end it.
    // After the second the step is stored as finished.
    for (int i = 0; i < 2; ++i) {
        EXPECT_EQ(Hints().GetState(), WeakHintState::GiftBox);
        game.Tap(MainBoard::PointOf(4, 3));
        game.Pass(0.5);
    }
    EXPECT_TRUE(Tutorial().IsFinished(WeakHint_1_1));
}

// The hint for the juicer is replaced by a triggered one, which is then ended by hand. The pause
// afterwards must bring the idle hint for the generator again, so nothing of the two may be left
// behind to block it.
TEST_F(HintTest, IdleHintsComeBackAfterATriggerHasReplacedTheArrow) {
    MainBoard::Put(game, 101554, 4, 3);
    game.Pass(2);
    Hints().ShowWeakHintForAccelerateJuicer(MainBoard::At(4, 3).GetTransform());
    ASSERT_EQ(Hints().GetState(), WeakHintState::AccelerateJuicer);
    ASSERT_TRUE(
        Hints().Trigger(WeakHintState::TWH_PointGenerator, &MainBoard::At(4, 3).GetTransform()));
    Hints().EndWeakHint();
    game.Pass(4);
    EXPECT_EQ(Hints().GetState(), WeakHintState::Pointing);
}
}  // namespace
