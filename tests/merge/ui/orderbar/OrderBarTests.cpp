/*
 * Plays the order bar in a running game and checks where its row and cards stand. A test brings
 * the player to some order, often through FillBar, then drags, serves, scrolls or closes the
 * board, lets game time pass and reads positions or the list of cards. Short spans of time catch
 * the row in the middle of a movement, longer ones its rest. Scrolls and focuses report into the
 * shared string answers, so its text shows both how they ended and in which order.
 */
#include <gmock/gmock.h>

#include "tests/merge/ui/orderbar/OrderBarTest.h"

#include "engine/base/Lists.h"
#include "engine/frame/Input.h"
#include "framework/events/GameEvents.h"
#include "merge/fronts/MergeMastersFront.h"
#include "merge/fronts/OrderCardPacks.h"
#include "merge/fronts/WaitingCardPacks.h"
#include "merge/orders/cards/MergeTaskUnitRewardFlyer.h"
#include "merge/orders/cards/parts/OrderCustomer.h"
#include "merge/orders/cards/parts/OrderRewardRows.h"
#include "merge/orders/units/AdditionalPropUnit.h"
#include "merge/ui/board/RightEntrances.h"
#include "merge/ui/orderbar/scrolling/TaskFocusOperation.h"
#include "player/fronts/TutorialFront.h"
#include "player/items/PendingItemPool.h"
#include "plugins/CustomContentBehaviourCollection.h"
#include "plugins/orderbar/GeneralMergeBarUnitBehaviour.h"
#include "tests/harness/ExpectedErrors.h"
#include "tests/harness/Visitor.h"
#include "ui/widgets/items/UISingleItem.h"

namespace {
struct OrderBar : OrderBarTest {
    // The names of what takes room in the row, from the left.
    static std::vector<std::string> Row() {
        std::vector<std::string> names;
        // Neighbours of the same name are taken together, so a row of four cards gives a single
        // Order. The test for an empty list must come first, as back() needs an element.
        for (const auto* unit : Bar().GetObject().FindAllBeneath<MergeBarUnit>())
            if (names.empty() || names.back() != unit->GetLogic()->GetName())
                names.push_back(unit->GetLogic()->GetName());
        return names;
    }
    // By default as many as push the orders out of sight.
    static void AddEventUnits(MergeTopBar& bar = Bar(), float width = 1000) {
        SceneObject& events = SceneObject::Create("event units", &bar.content->GetObject());
        events.GetTransform().SetSize({width, 200});
        // Second among its siblings, so the first one keeps its place at the left while those
        // after it are pushed to the right.
        events.SetSiblingIndex(1);
    }
    // Passes on just whether the focus was interrupted and drops the unit it is given. The caller
    // must keep the returned operation if it wants to dispose of it later.
    Ref<TaskFocusOperation> Focus(int orderId, const std::string& name) {
        return Bar().FocusTaskAfterOrderLayoutSettles(
            orderId, Bar().GetTransform(),
            On(this, [note = Note(name)](MergeBarUnit*, bool interrupted) { note(interrupted); }));
    }
};

// The wave is not there for a new player. It joins between the two others once FillBar has brought
// the player further on.
TEST_F(OrderBar, TheRewardAreaAndTheWaveStandBeforeTheOrders) {
    using Names = std::vector<std::string>;
    EXPECT_EQ(Row(), (Names{BarUnits::RewardArea, BarUnits::Order}));
    FillBar();
    EXPECT_EQ(Row(), (Names{BarUnits::RewardArea, BarUnits::SingleWave, BarUnits::Order}));
}

TEST_F(OrderBar, ThePlayerDragsItUnlessItIsHeld) {
    FillBar();
    DragRow(400);
    const float dragged = RowX();
    EXPECT_LT(dragged, -300);
    // From here until LeaveGuide neither finger nor wheel may move the row. The comparison below
    // is exact, so even a slight creep would fail it.
    GameManager::Event->FireNow(CommonEventType::EnterGuide);
    DragRow(400);
    Input::FeedWheel(-3);
    game.Frame();
    EXPECT_EQ(RowX(), dragged);
    GameManager::Event->FireNow(CommonEventType::LeaveGuide);
    DragRow(400);
    EXPECT_LT(RowX(), dragged - 300);
}

TEST_F(OrderBar, TheLastOrderCanBeScrolledClearOfTheEntrancesAtTheRight) {
    FillBar();
    DragToTheEnd();
    // The end of the row while nothing stands at the right. The row has to come back to it once
    // the entrance is gone.
    const float usual = RowX();
    const Transform& column = *Form().rightEntranceRoot->entranceRootTrans;
    SceneObject& entrance = SceneObject::Create("entrance", &column.GetObject());
    entrance.GetTransform().SetSize({140, 500});
    game.Pass(1);
    DragToTheEnd();
    const Transform& last = *Card(Cards().back()).GetContainer();
    const Transform& bar = Bar().GetTransform();
    // Both edges are taken into the bar's own space before they are compared, since the card and
    // the column have different parents.
    EXPECT_LE(last.ToSpaceOf(bar, {last.GetRect().Right(), 0}).x,
              column.ToSpaceOf(bar, {column.GetRect().x, 0}).x);
    entrance.Destroy();
    game.Pass(3);
    EXPECT_NEAR(RowX(), usual, 1) << "no room is left where nothing stands";
}

TEST_F(OrderBar, ACustomerDucksWhileSomethingStandsBeforeTheFace) {
    FillBar();
    const Transform& customer = Card(Cards().front()).customer->GetTransform();
    const Vector2 place = customer.GetAnchoredPosition();
    const SceneObject& cover = SceneObject::Create("cover", &Bar().GetObject());
    cover.GetTransform().SetPosition(customer.GetPosition());
    // The ducking happens within this call and holds for one frame. Whoever wants the customer to
    // stay down has to call again in the next frame, or the face comes back up as it does here.
    Bar().KeepClearOf(cover.GetTransform());
    EXPECT_LT(customer.GetAnchoredPosition().y, place.y - 100);
    game.Frame();
    EXPECT_EQ(customer.GetAnchoredPosition(), place);
}

TEST_F(OrderBar, WhatAnOrderPaysForEventsStandsBesideTheirEntrances) {
    FillBar();
    auto& payment = *Card(Cards().front()).eventRewardPropRoot;
    payment.ApplyInfo({MergeItemData::EnergyItemData(7)});
    // Gives the new reward time to be laid out, so that the place noted next is its resting one.
    game.Pass(0.1);
    const Transform& place = payment.GetTransform();
    const Vector2 usual = place.GetAnchoredPosition();
    Transform& cover = SceneObject::Create("cover", &Bar().GetObject()).GetTransform();
    cover.SetPosition(place.GetPosition());
    Bar().KeepClearOf(cover);
    // In the cover's own space the reward's right end has to stop at the cover's left edge. As
    // with the customer, this wears off after a frame without a new call.
    EXPECT_LE(place.ToSpaceOf(cover, {place.GetRect().Right(), 0}).x, cover.GetRect().x);
    game.Frame();
    EXPECT_EQ(place.GetAnchoredPosition(), usual);
}

TEST_F(OrderBar, AnOrderThatCanBeServedPassesTheOthersAndComesIntoSight) {
    FillBar();
    const int last = Cards().back();
    DragToTheEnd();
    // Measured against the card's parent and not on the screen, so that scrolling the row does not
    // pass for the card's own move.
    const auto placeInRow = [&] { return Card(last).GetContainer()->GetLocalPosition().x; };
    const float from = placeInRow();
    int column = 0;
    // Lays out what the order asks for along the top row of the board, one square for each piece.
    // A recipe item with itemNum 2 takes two squares.
    for (const auto& item : GameManager::MergeTask->GetRow(last)->RecipeItemDataList())
        for (int i = 0; i < item.itemNum; ++i) Put(item.itemID, 0, column++);
    // Stops at the first frame in which the card has moved by more than 1. If it has not gone 200
    // by then, it is gliding and not jumping to its new place.
    ASSERT_TRUE(game.Until([&] { return placeInRow() < from - 1; }));
    EXPECT_GT(placeInRow(), from - 200) << "it glides";
    game.Pass(3);
    EXPECT_EQ(Cards().front(), last);
    EXPECT_TRUE(IsInSight(Card(last)));
    EXPECT_EQ(Card(last).GetContainer()->GetScale(), Vector2(1, 1));
    EXPECT_TRUE(Bar().HasCanFinishTask());
    EXPECT_EQ(Bar().GetFirstTaskUnitClaimBtnTrans(), &Card(last).claimButton->GetTransform());
}

// Two props wait at the start. After the first is taken the row must stay, since the player's
// finger is about to tap the second. After the second the reward unit is gone, and the row has to
// move past the 1000 units of events to the orders.
TEST_F(OrderBar, WithTheLastWaitingPropOrdersBehindEventUnitsComeBackIntoSight) {
    FillBar();
    AddEventUnits();
    Bar().ScrollToLeftMost();
    Settle();
    const auto isOrderInSight = [] { return IsInSight(Card(Cards().front())); };
    // Asks the bar for the unit anew at every tap, as it disappears with the last prop.
    const auto takeProp = [&] {
        game.TapOn(Bar().GetAdditionalPropUnit()->GetObject());
        Settle();
    };
    takeProp();
    EXPECT_FALSE(isOrderInSight()) << "the next prop stays below the finger";
    takeProp();
    EXPECT_FALSE(Bar().GetAdditionalPropUnit());
    EXPECT_TRUE(isOrderInSight());
}

// The firm scroll stops the first one, which is still under way after 0.1, and turns the second
// away on the spot. Once it has arrived, a further scroll is answered before its call returns,
// with no time passing.
TEST_F(OrderBar, ForcedScrollInterruptsAnOrdinaryOneAndRefusesTheNext) {
    FillBar();
    DragToTheEnd();
    Bar().ScrollToLeftMost(Note("first"));
    game.Pass(0.1);
    // This scroll's callback is told nothing about an interruption, so the note passes false
    // itself and firm can only be written as arrived.
    Bar().ScrollToSingleWaveRewardUnit(Always([note = Note("firm")] { note(false); }));
    Bar().ScrollToLeftMost(Note("second"));
    EXPECT_EQ(answers, "first stopped; second stopped; ");
    Settle();
    Bar().ScrollToLeftMost(Note("no way"));
    EXPECT_EQ(answers, "first stopped; second stopped; firm arrived; no way arrived; ");
}

// While the layout is held back no scroll can start, yet a caller may be waiting for the answer.
// The dropped one and the one for a unit that does not exist are told so during the hold, and the
// last valid one is kept until the hold ends.
TEST_F(OrderBar, ScrollsThatWaitForTheLayoutAreAnsweredAlsoWhenTheyAreDropped) {
    FillBar();
    Bar().SetDelayRefreshLayout(true);
    Bar().ScrollToLeftMost(Note("dropped"));
    Bar().SetSilverDishRewardInProgress(true);
    Bar().ScrollToLeftMost(Note("held"));
    Bar().ScrollToSpecificGameBarUnit("Nobody", Always([note = Note("missing")] { note(true); }),
                                      2);
    Settle();
    EXPECT_EQ(answers, "dropped stopped; missing stopped; ");
    Bar().SetDelayRefreshLayout(false);
    Settle();
    EXPECT_EQ(answers, "dropped stopped; missing stopped; held arrived; ");
}

// The second focus takes over from the first, which ends as stopped. Having arrived does not
// release the row: the card stays at 540 against a drag until Dispose.
TEST_F(OrderBar, AFocusHoldsTheCardInPlaceUntilItIsDisposed) {
    FillBar();
    const int order = Cards()[2];
    Focus(Cards()[1], "first");
    const auto focus = Focus(order, "second");
    Settle();
    EXPECT_EQ(answers, "first stopped; second arrived; ");
    DragRow(400);
    EXPECT_NEAR(GameRun::PointOf(Card(order).GetObject()).x, 540, 1);
    focus->Dispose();
    DragRow(-400);
    // Freed, the row follows the finger to the right again. Of the 400 dragged, more than 300 must
    // show: 540 + 300 = 840.
    EXPECT_GT(GameRun::PointOf(Card(order).GetObject()).x, 840);
}

TEST_F(OrderBar, AFocusEndsAsInterruptedWithoutItsCardOrItsBoard) {
    Focus(4711, "no card");
    Bar().FocusTaskPassForGuide(
        [] { return true; },
        On(this, [note = Note("no pass")](Transform*, bool stopped) { note(stopped); }));
    Settle();
    Focus(10301, "closed");
    // Follows the focus without any time between them, so that the board closes while the focus is
    // still open.
    LeaveBoard();
    EXPECT_EQ(answers, "no card stopped; no pass stopped; closed stopped; ");
}

TEST_F(OrderBar, NewPropsCallOnlyANewPlayerBackToTheRewardArea) {
    FillBar();
    DragRow(600);
    // Wave 6 comes first because wave 5 brings the row to 0. The other way round, the row would
    // already stand at 0 when it is meant to stay away from there.
    for (const auto& [wave, scrolls] : {std::pair(6, false), {5, true}}) {
        Player().SetOrderSingleWaveRewardIndexAndProgress(wave, 0);
        GameManager::Event->Fire(AdditionalPropAddEventArgs{});
        Settle();
        EXPECT_EQ(RowX() == 0, scrolls) << wave;
    }
}

// The wave is early enough for a new prop to call the row back to the reward area, and the event
// units would then hide the orders. The test asks that the next order is in sight all the same,
// and that the prop has been added once.
TEST_F(OrderBar, AServedOrderThatPaysAPropLeavesTheNextOneInSight) {
    constexpr int PaysAProp = 10903, EarlyWave = 4;
    FillBar();
    AddEventUnits();
    Player().SetOrderSingleWaveRewardIndexAndProgress(EarlyWave, 0);
    Provide(PaysAProp);
    const std::size_t waiting = Player().GetAllAdditionalPropIds().size();
    TapServe(PaysAProp);
    ASSERT_TRUE(game.Until([] { return !Bar().FindTaskUnit(PaysAProp); }, 8));
    Settle();
    EXPECT_EQ(Player().GetAllAdditionalPropIds().size(), waiting + 1);
    EXPECT_TRUE(IsInSight(Card(Cards().front())));
}

TEST_F(OrderBar, OrdersAreInSightWhenTheBoardOpensAgainAndWhenAllOfThemAreNew) {
    FillBar();
    for (const bool reopens : {true, false}) {
        if (reopens) {
            LeaveBoard();
            Screens::Open<MergeMainBoard>(game);
        }
        AddEventUnits();
        Bar().ScrollToLeftMost();
        Settle();
        // Makes sure that the orders really are out of sight, without which the check after the
        // refresh would prove nothing.
        EXPECT_FALSE(IsInSight(Card(Cards().front())));
        GameManager::Event->Fire(CommonEventType::ForceRefreshMergeTask);
        game.Pass(3);
        EXPECT_TRUE(IsInSight(Card(Cards().front()))) << reopens;
    }
}

// On a screen where the row is drawn smaller
struct SomeEventUnits : GeneralMergeBarUnitBehaviour {
    explicit SomeEventUnits(float width)
        : GeneralMergeBarUnitBehaviour("SomeEventUnits", false, {}), width(width) {}
    // Adds a bare object that takes up width and returns no unit, so the bar is given nothing to
    // manage. The cast to a reference throws if the bar is of another kind.
    IOrderBarUnit* TryInitMergeBarUnit(IOrderBar& bar) override {
        OrderBar::AddEventUnits(dynamic_cast<MergeTopBar&>(bar), width);
        return nullptr;
    }
    const float width;
};

struct OrderBarBesideEvents : OrderBar, testing::WithParamInterface<float> {};

// With 100 of events at the left the row opens at 0. With 400 it opens scrolled, and in both cases
// the first order has to be in sight.
TEST_P(OrderBarBesideEvents, OpensAtItsLeftEndOnlyWhenTwoGuestsAreInSightThere) {
    Visitor(game).BecomePlayer(8, 3);
    game.Restart();  // the bar is made anew
    // Added after the restart and before the board opens, so that the new bar finds it while it is
    // being built. Nothing here calls TryInitMergeBarUnit by hand.
    CustomContentBehaviourCollection::Instance().Add<SomeEventUnits>(GetParam());
    OpenBoard();
    Settle();
    EXPECT_EQ(RowX() == 0, GetParam() < 300);
    EXPECT_TRUE(IsInSight(Card(Cards().front())));
}

INSTANTIATE_TEST_SUITE_P(Widths, OrderBarBesideEvents, testing::Values(100.0f, 400.0f));

// An event the test can end and begin again through isOn. The change shows in the row when its
// layout is refreshed.
struct ShortEvent : GeneralMergeBarUnitBehaviour {
    ShortEvent() : GeneralMergeBarUnitBehaviour(BarUnits::ComingSoon, false, {}) {}
    bool CanShow() const override { return isOn; }
    bool isOn = true;
};

TEST_F(OrderBar, OrdersStayInPlaceWhenAnEventEndsAlsoUnderAFingerAndWhenOneBegins) {
    FillBar();
    auto& event = CustomContentBehaviourCollection::Instance().Add<ShortEvent>();
    event.TryInitMergeBarUnit(Bar());
    Bar().DeferRefreshLayout();
    Settle();
    // Where the second card stands on the screen, not in the row. When a unit at its left comes or
    // goes, the row has to shift by as much the other way for this to stay the same.
    const auto orderX = [] { return GameRun::PointOf(Card(Cards()[1]).GetObject()).x; };
    const float width =
        Bar().GetGameBarUnit(BarUnits::ComingSoon)->GetContainer()->GetTransform().GetWidth();
    // Carries the event's unit past the left end, so that what changes there is out of the
    // player's sight.
    DragRow(width + 200);

    const Vector2 finger = GameRun::PointOf(Bar().GetObject()) + Vector2(0, 80);
    game.Press(finger);
    game.Move(finger - Vector2(60, 0));
    game.Pass(0.5);
    const float before = orderX();
    event.isOn = false;
    Bar().DeferRefreshLayout();
    game.Pass(0.5);
    EXPECT_NEAR(orderX(), before, 1);
    // The finger goes from 60 to 100, so the card must follow by 40. If the drag still reckoned
    // from where the row stood before the event ended, the card would jump by the lost width as
    // well.
    game.Move(finger - Vector2(100, 0));
    EXPECT_NEAR(orderX(), before - 40, 1);
    // The finger rests before it lets go, so that the row does not glide on and the card can be
    // checked to within 1.
    game.Pass(0.5);
    game.Release();
    game.Pass(1);
    EXPECT_NEAR(orderX(), before - 40, 1);

    event.isOn = true;
    Bar().DeferRefreshLayout();
    Settle();
    EXPECT_NEAR(orderX(), before - 40, 1);
    DragRow(width);
    const float last = orderX();
    // Takes the unit away directly, without the event ending. The frame after it has to make up
    // for the gap, and the layout refreshed below must not do so again.
    Bar().UnspawnGameBarUnit(Bar().GetGameBarUnit(BarUnits::ComingSoon));
    game.Frame();
    EXPECT_NEAR(orderX(), last, 1) << "a unit that leaves by itself";
    Bar().DeferRefreshLayout();
    game.Pass(0.5);
    EXPECT_NEAR(orderX(), last, 1) << "its gap counts once";
}

TEST_F(OrderBar, CardsThatComeAnewGrowInTheirPlaces) {
    FillBar();
    const Ids before = Cards();
    GameManager::Event->FireNow(CommonEventType::ForceRefreshMergeTask);
    game.Pass(0.05);
    // Under half its size shortly after the refresh, so these are new cards still growing, and
    // they already stand in their final order.
    EXPECT_LT(Card(before[0]).GetContainer()->GetScale().x, 0.5f);
    EXPECT_EQ(Cards(), before);
}

TEST_F(OrderBar, NewOrdersKeepThePlacesInWhichTheyGrow) {
    ComeTo(10401);
    Provide(10401);
    TapServe(10401);
    ASSERT_TRUE(game.Until([] { return Cards().size() == 2; }, 8));
    game.Pass(0.05);
    // Noted while the cards are still growing. Sorting them once more after that would make them
    // change places before the player's eyes.
    const Ids growing = Cards();
    EXPECT_LT(Card(growing[0]).GetContainer()->GetScale().x, 0.5f);
    Settle();
    EXPECT_EQ(Cards(), growing);
}

TEST_F(OrderBar, WhatJoinsTheRowPushesTheOthersAsideSoftly) {
    constexpr int PaysAProp = 10903;
    FillBar();
    Bar().ScrollToLeftMost();
    Settle();
    // Takes both waiting props, so that the reward area leaves the row and can join it again at
    // the end.
    for (int prop = 0; prop < 2; ++prop) {
        game.TapOn(Bar().GetAdditionalPropUnit()->GetObject());
        Settle();
    }
    const Transform& wave = Bar().GetGameBarUnit(BarUnits::SingleWave)->GetContainerRectTrans();
    // Follows the wave, which stands to the right of what joins, over 360 frames. It has to move
    // by more than 100 in steps of less than 30, which takes at least four frames, so a single
    // jump fails.
    const auto expectSoftPush = [&](const char* joining) {
        const float before = wave.GetAnchoredPosition().x;
        float place = before, widestStep = 0;
        for (int frame = 0; frame < 360; ++frame) {
            game.Frame();
            // Stores the new place and hands back the one before, so the difference below is the
            // step of this one frame.
            const float last = std::exchange(place, wave.GetAnchoredPosition().x);
            widestStep = std::max(widestStep, place - last);
        }
        EXPECT_GT(place - before, 100) << joining;
        EXPECT_LT(widestStep, 30) << joining;
    };
    Player().AddCoin(100);
    GameManager::Event->Fire(CoinNumChangeEventArgs{100});
    expectSoftPush("the brush");
    Provide(PaysAProp);
    TapServe(PaysAProp);
    expectSoftPush("the reward area");
}

TEST_F(OrderBar, WhatFollowsAnOrderWaitsForItsCoinsUnlessTheyNeverLand) {
    const MergeItemData payment = MergeItemData::CointItemData(5);
    const ReceiverRef counter = RewardManager::Instance().GetReceiverByItemType(payment);
    MergeTaskUnitRewardFlyer& coins = *Bar().rewardFlyerForCoin;
    // The landing comes first, because the round without it leaves the flyer active.
    for (const bool land : {true, false}) {
        Settle();
        coins.ShowReward({}, *counter.Get(), payment);
        bool hasFollowed = false;
        Bar().RunAfterTaskOrderLayoutSettles(On(this, [&] { hasFollowed = true; }));
        game.Pass(0.5);
        EXPECT_FALSE(hasFollowed);
        // With their motions killed the coins never arrive. What waits for them must still run
        // within the next 2 seconds, though the flyer has not been put away.
        if (!land)
            for (const auto& coin : coins.icons) Motion::Kill(*coin);
        ASSERT_TRUE(game.Until([&] { return hasFollowed; }, 2));
        EXPECT_EQ(coins.GetObject().IsActive(), !land);
    }
}

// Whoever waits for a unit's animation is answered even when the unit cannot be loaded. The second
// unit is taken away in the same statement that spawns it. Neither may leave anything in the row
// or keep the bar from counting as complete.
TEST_F(OrderBar, AUnitThatCannotBeLoadedOrLeavesEarlyKeepsNobodyWaiting) {
    missing.Allow("Nobody");
    bool isOver = false;
    Bar().SpawnGameBarUnit({.name = "Nobody", .onAnimFinished = On(this, [&] { isOver = true; })});
    Bar().UnspawnGameBarUnit(Bar().SpawnGameBarUnit({.name = BarUnits::ComingSoon}));
    Settle();
    EXPECT_TRUE(isOver);
    EXPECT_TRUE(Bar().CheckInitComplete());
    EXPECT_EQ(Row().size(), 2u);
}

TEST_F(OrderBar, TheEndOfAllOrdersAndThePreviewsAreShownOnce) {
    MergeTaskComponent& orders = *GameManager::MergeTask;
    Player().SetOrderSingleWaveRewardIndexAndProgress(4, 0);
    for (int again = 0; again < 2; ++again) Bar().CheckMergeTaskPreviewUnitsSpawnOrUnspawn();
    EXPECT_EQ(Bar().GetGameBarUnits(BarUnits::Preview).size(), 1u);

    // Finishing an order can bring others after it, so they are accepted in each round, and the
    // loop runs until none follow.
    while (orders.GetCurrentMergeTaskCount() > 0) {
        orders.FinishMergeTask(orders.GetCurrentMergeTaskIds().front());
        Bar().AcceptMergeTasks();
    }
    // Asked twice with no time in between, the bar has to notice the unit it has just begun to
    // spawn and not add a second.
    for (int again = 0; again < 2; ++again) Bar().SpawnMergeTasks(false, true);
    EXPECT_EQ(Bar().GetGameBarUnits(BarUnits::ComingSoon).size(), 1u);
    EXPECT_FALSE(Bar().GetDelayRefreshLayout());
}

TEST_F(OrderBar, ACardThatNeverAppearsHoldsTheRowForFiveSeconds) {
    ExpectError("MergeTopBar task spawn batch timed out. generation");
    Bar().UnspawnGameBarUnit(Bar().FindTaskUnit(10301));
    Bar().SpawnMergeTasks(false, true);
    // Removes the new card before it can appear, so the batch waits for something that will not
    // come. The row is still held after 4.9 seconds and free after 5.1.
    Bar().UnspawnGameBarUnit(Bar().FindTaskUnit(10301));
    game.Pass(4.9);
    EXPECT_TRUE(Bar().GetDelayRefreshLayout());
    game.Pass(0.2);
    EXPECT_FALSE(Bar().GetDelayRefreshLayout());
}

TEST_F(OrderBar, TheTutorialIsOfferedTheRewardAreaOnceAndOnlyAtRest) {
    struct Teacher : TutorialFront, Singleton<Teacher> {
        std::vector<Ref<Transform>> offers;
        bool CheckAndShow(MergeGuideType step, const GuideTargets& targets) override {
            if (step == MergeGuideType::MergeGuide_2_1) offers.push_back(targets.at);
            // Turns every offer down, so nothing but the bar's own restraint keeps it from
            // offering the same thing again.
            return false;
        }
    };
    Settle();
    TutorialFront::Install<Teacher>();
    auto& offers = Teacher::Instance().offers;
    offers.clear();
    Bar().SetDelayRefreshLayout(true);
    // Three props are announced while the layout is held. No offer may be made until the hold
    // ends, and then one for all three.
    for (int props = 0; props < 3; ++props) GameManager::Event->Fire(AdditionalPropAddEventArgs{});
    Settle();
    EXPECT_TRUE(offers.empty());
    Bar().SetDelayRefreshLayout(false);
    Settle();
    ASSERT_EQ(offers.size(), 1u);
    EXPECT_EQ(offers[0], Bar().GetAdditionalPropUnit()->offsetTransform);
}

TEST_F(OrderBar, EachOrderOfARoundIsDealtItsCardPackOnce) {
    struct Masters : MergeMastersFront, Singleton<Masters> {
        std::vector<int> open{1001, 1002, 1003};
        std::optional<std::vector<int>> MergeMastersRound() const override { return open; }
    };
    struct Album : WaitingCardPacks, Singleton<Album> {
        std::vector<int> dealt;
        void OnGetTasks(const std::vector<int>& ids) override { AddAll(dealt, ids); }
    };
    MergeMastersFront::Install<Masters>();
    WaitingCardPacks::Install<Album>();
    Bar().AcceptMergeTasks();
    // The round goes on with two of its orders, which are accepted a second time. The matcher
    // below wants exactly three entries, so dealing 1002 or 1003 again would fail.
    Masters::Instance().open = {1002, 1003};
    GameManager::MergeTask->FinishMergeTask(1001);
    Bar().AcceptMergeTasks();
    EXPECT_THAT(Album::Instance().dealt, testing::UnorderedElementsAre(1001, 1002, 1003));
}

TEST_F(OrderBar, PacksOfCardsAreCountedWhenTheyLand) {
    struct Album : OrderCardPacks, Singleton<Album> {
        int stars = 0;
        int GetTaskStarNum(int) const override { return stars; }
    };
    OrderCardPacks::Install<Album>();
    Album::Instance().stars = 2;
    Bar().ShowPackReward(10301, *Card(10301).packItem, 2);
    game.Pass(1.2);
    // The two packs are still in the air and are held back from the count. By 1.6 seconds they
    // have landed, and the offset is back at 0.
    EXPECT_EQ(PendingItemPool::Instance().PackOffset(), -2);
    game.Pass(0.4);
    EXPECT_EQ(PendingItemPool::Instance().PackOffset(), 0);
    EXPECT_FALSE(Bar().GetObject().FindNamed("MergeTaskRewardStage"));
}

struct NewWave : OrderBar, testing::WithParamInterface<bool> {
    // Leaves the bar with new orders accepted but their cards not yet spawned by the test. Under
    // cover the cards are prepared and must still have a scale of 0 after 6 seconds, since it is
    // the later spawn that shows them.
    void BeginWave() {
        ComeTo(10806);
        Restart();
        GameManager::MergeTask->FinishMergeTask(10806);
        Bar().UnspawnGameBarUnit(Bar().FindTaskUnit(10806));
        Bar().AcceptMergeTasks();
        Player().SetOrderSingleWaveRewardIndexAndProgress(2, 0);
        if (!GetParam()) return;
        Bar().PrepareNewDayShowcaseUnderCover();
        game.Pass(6);
        for (int id : Cards()) EXPECT_EQ(Card(id).GetTransform().GetScale().x, 0);
    }
    // Looks at the scale of both the card and its container, because either one left at 0 would
    // hide the order. The heights are compared with the first card's, so that none is left hanging
    // above or below the row.
    void ExpectAllStand() {
        game.Pass(4);
        ASSERT_GE(Cards().size(), 4u);
        for (int id : Cards()) {
            EXPECT_EQ(Card(id).GetTransform().GetScale().x, 1);
            EXPECT_EQ(Card(id).GetContainer()->GetScale().x, 1);
            EXPECT_EQ(Card(id).GetContainer()->GetLocalPosition().y,
                      Card(Cards()[0]).GetContainer()->GetLocalPosition().y);
        }
        EXPECT_TRUE(Bar().CheckInitComplete());
    }
};
INSTANTIATE_TEST_SUITE_P(UnderCoverOrNot, NewWave, testing::Bool());

TEST_P(NewWave, ShowsItsLastCardAndScrollsBackToTheFirst) {
    BeginWave();
    Bar().SpawnMergeTasks(false, true);
    // Early in the show, when the row has to stand at its last card. The later checks want it back
    // at the first.
    game.Pass(0.38);
    EXPECT_TRUE(IsInSight(*Card(Cards().back()).GetContainer()));
    ExpectAllStand();
    EXPECT_TRUE(IsInSight(Card(Cards().front())));
    // A drag that moves the first card out of sight shows that the row is no longer held after the
    // show.
    DragRow(400);
    EXPECT_FALSE(IsInSight(Card(Cards().front())));
}

TEST_P(NewWave, LeavesNoCardHiddenWhenOrdersAreSpawnedMeanwhile) {
    BeginWave();
    Bar().SpawnMergeTasks(false, true);
    game.Pass(0.15);
    // A second spawn in the middle of the first, at 0.15 seconds. It must not cut off the cards
    // that are still growing and leave them small.
    Bar().SpawnMergeTasks(false, false);
    ExpectAllStand();
}

// While the props fly in, the rewards pop out, hover and land, and the place closes.
struct LeavingInMidClaim : OrderBar, testing::WithParamInterface<std::tuple<double, bool>> {};
// Five moments, each with closing the board and with a restart, make ten runs.
INSTANTIATE_TEST_SUITE_P(Moments, LeavingInMidClaim,
                         testing::Combine(testing::Values(0.5, 1.3, 2.1, 2.9, 3.4),
                                          testing::Bool()));

TEST_P(LeavingInMidClaim, LeavesNoMaskNoStepAndLosesNoProp) {
    const auto [moment, restarts] = GetParam();
    constexpr int PaysAProp = 10403;
    ComeTo(PaysAProp);
    Provide(PaysAProp);
    // Counted before the order is served. The prop has to be there exactly once in the end, so
    // both losing it and paying it again after the return would show.
    const std::size_t waiting = Player().GetAllAdditionalPropIds().size();
    TapServe(PaysAProp);
    game.Pass(moment);
    if (restarts) {
        Restart();
    } else {
        LeaveBoard();
        // The mask has to be gone as soon as the board is left, before opening it again could
        // clear it away.
        EXPECT_FALSE(Screens::IsMasked());
        Screens::Open<MergeMainBoard>(game);
    }
    game.Pass(3);
    EXPECT_FALSE(Screens::IsMasked());
    EXPECT_EQ(GameRun::OpenStep(), "");
    EXPECT_EQ(Player().GetAllAdditionalPropIds().size(), waiting + 1);
    // The next order has taken the place of the served one, and no second card stands beside it.
    EXPECT_EQ(Cards(), Ids{10404});
    EXPECT_FALSE(Bar().GetObject().FindNamed("MergeTaskRewardStage"));
    EXPECT_TRUE(Bar().CheckInitComplete());
}

TEST_F(OrderBar, LeavingWhileItScrollsToAFullWaveLeavesNoStepOpen) {
    FillBar();
    // From the far end the way to the wave is long enough for the row to be still scrolling when
    // the board is left.
    DragToTheEnd();
    Player().SetOrderSingleWaveRewardIndexAndProgress(1, 99);
    Form().OnReveal();
    game.Pass(0.2);
    // The step has to be open at this moment, or leaving would have nothing to close and the last
    // checks would pass for no reason.
    ASSERT_NE(GameRun::OpenStep(), "");
    LeaveBoard();
    // Leaving in the middle must not cost the player the reward: its panel comes up without the
    // scroll having ended.
    ASSERT_TRUE(RewardManager::Instance().CurrentRewardPanel());
    for (int tap = 0; tap < 2; ++tap) {  // opens the dish, and takes what is on it
        game.Tap({540, 1700});
        game.Pass(4);
    }
    EXPECT_EQ(GameRun::OpenStep(), "");
    EXPECT_FALSE(Screens::IsMasked());
}
}  // namespace
