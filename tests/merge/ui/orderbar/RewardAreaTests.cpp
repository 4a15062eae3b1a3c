/*
 * Props that wait for a player go from the order bar's reward area onto the board, and these tests
 * follow them there. A low-level player gets one prop for each tap on the area, while at level 15
 * a tap opens a list to choose from. Most tests empty the board, queue props with Wait, tap, and
 * then compare the board, the queue and the badge. Area() is null when nothing waits, so a test
 * must queue something before it touches the area or its list.
 */
#include "engine/draw/Text.h"
#include "engine/ui/ScrollView.h"
#include "framework/events/EventComponent.h"
#include "framework/events/GameEvents.h"
#include "merge/board/model/MergeModel.h"
#include "merge/fronts/WaitingCardPacks.h"
#include "merge/orders/units/AdditionalPropDetailArea.h"
#include "merge/orders/units/AdditionalPropUnit.h"
#include "merge/props/Prop.h"
#include "merge/ui/orderbar/MergeTopBar.h"
#include "tests/merge/PlayTest.h"
#include "ui/widgets/items/UISingleItem.h"

namespace {
constexpr int Roll = 101581, Loaf = 101582;

struct RewardAreaTest : PlayTest {
    static AdditionalPropUnit* Area() { return Form().gameTopBar->GetAdditionalPropUnit(); }
    static AdditionalPropDetailArea& List() { return *Area()->additionalPropDetailArea; }
    static std::size_t Waiting() { return Player().GetAllAdditionalPropIds().size(); }
    // Occupied squares are counted as all squares minus the empty ones, so props that lay there
    // before the test count too.
    static int OnBoard() {
        return MergeMainBoard::Rows * MergeMainBoard::Columns - Board().GetEmptySquareNum();
    }
    // Equal props share one slot with a count, so the ID is enough to find it. The throw for an
    // absent kind doubles as a check: a test expects it once the last prop of that kind is taken.
    static SceneObject& SlotOf(int propId) {
        for (auto* slot : List().GetObject().FindAllBeneath<UISingleItem>())
            if (slot->GetItem().itemID == propId) return slot->GetObject();
        throw std::logic_error("no slot");
    }

    // The old queue is cleared first, so propIds replaces what waited instead of adding to it. The
    // event comes after the model is filled, because the model calls are made directly here and
    // the area has to be told of the new content.
    void Wait(const std::vector<int>& propIds) {
        MergeModel::Instance().DEBUG_ClearWaitingPropIdList();
        for (int id : propIds) Player().AddAdditionalPropIdFirst(id);
        GameManager::Event->Fire(AdditionalPropAddEventArgs{});
        Settle();
    }
    // Settling lets the flight and the closing run out before a test reads the result. A test that
    // looks at the middle of a movement calls game.TapOn itself.
    void Tap(const SceneObject& object) {
        game.TapOn(object);
        Settle();
    }
    void TapArea() { Tap(Area()->GetObject()); }
};

TEST_F(RewardAreaTest, ANewPlayerTakesTwoPropsAndTheAreaLeaves) {
    const int before = OnBoard();
    ASSERT_TRUE(Area());
    EXPECT_EQ(Area()->numText->GetText(), "2");
    TapArea();
    EXPECT_EQ(Area()->numText->GetText(), "1");
    TapArea();
    EXPECT_FALSE(Area());

    // The same numbers must hold after a restart, which shows that the taken props were kept on
    // the board and did not return to the queue.
    Restart();
    EXPECT_EQ(OnBoard(), before + 2);
    EXPECT_EQ(Waiting(), 0u);
    EXPECT_FALSE(Area());
}

TEST_F(RewardAreaTest, ComesBackInFrontAndTakesTapsAgain) {
    ClearBoard();
    // The second round starts from an area that has already left once. The board isn't cleared in
    // between, so round 1 ends with one prop on it and round 2 with two.
    for (int round = 1; round <= 2; ++round) {
        Wait({Roll});
        EXPECT_EQ(Area()->GetContainer()->GetObject().SiblingIndex(), 0);
        TapArea();
        EXPECT_FALSE(Area());
        EXPECT_EQ(OnBoard(), round);
    }
}

TEST_F(RewardAreaTest, TheOrdersGlideIntoItsPlace) {
    ClearBoard();
    Wait({Roll});
    const Transform& order = Form().gameTopBar->FindFirstTaskUnit()->GetContainerRectTrans();
    const float before = order.GetAnchoredPosition().x;
    float place = before, widestStep = 0;
    // TapArea would settle and leave no frames to measure, so the tap is made directly and the
    // frames are stepped by hand.
    game.TapOn(Area()->GetObject());
    for (int frame = 0; frame < 90; ++frame) {
        game.Frame();
        // The exchange stores the new x and returns the old one, so a move from 300 to 280 gives a
        // step of 20. Moves to the right come out negative and never widen the step.
        const float last = std::exchange(place, order.GetAnchoredPosition().x);
        widestStep = std::max(widestStep, last - place);
    }
    EXPECT_FALSE(Area());
    // More than 100 in total with each step below 30 takes at least four frames, so an order that
    // jumps to its new place fails.
    EXPECT_GT(before - place, 100);
    EXPECT_LT(widestStep, 30);
}

TEST_F(RewardAreaTest, IsWholeAgainWhenSomethingArrivesWhileItCloses) {
    ClearBoard();
    Wait({Roll});
    game.TapOn(Area()->GetObject());
    // This stops while the area is still shrinking. The condition reads through Area(), so the
    // area must not have left yet when the scale falls below 0.6.
    ASSERT_TRUE(game.Until([] { return Area()->GetContainer()->GetScale().x < 0.6f; }));
    Wait({Loaf});
    EXPECT_EQ(Area()->GetContainer()->GetScale(), Vector2(1, 1));
    // Wait has replaced the queue, so the Loaf is the only prop this tap can bring.
    TapArea();
    EXPECT_TRUE(Board().FindFirstPropByPropID(Loaf));
}

TEST_F(RewardAreaTest, ThePileGrowsWithWhatWaits) {
    const struct {
        int count;
        const char* badge;
        // The pictures are indexed from the back: backGO[1] is the second of the pile and
        // backGO[0] the third. Two waiting props show only the former.
        bool second, third;
    } cases[] = {{1, "1", false, false},
                 {2, "2", true, false},
                 {99, "99", true, true},
                 {100, "99+", true, true}};
    for (const auto& [count, badge, second, third] : cases) {
        // Parentheses matter here: they make count copies of Roll, where braces would make a list
        // of two numbers. The badge is exact up to 99 and stays at "99+" from 100.
        Wait(std::vector(count, Roll));
        EXPECT_EQ(Area()->numText->GetText(), badge);
        EXPECT_EQ(Area()->backGO[1]->IsActive(), second) << count;
        EXPECT_EQ(Area()->backGO[0]->IsActive(), third) << count;
    }
}

TEST_F(RewardAreaTest, AFullBoardTakesNothing) {
    while (const Square* free = Board().GetRandomEmptySquare()) Put(Roll, free->row, free->col);
    // The two props are those a new player starts with. The first tap finds no free square and
    // must leave both in the queue; after the clearing, the same tap takes one.
    TapArea();
    EXPECT_EQ(Waiting(), 2u);
    ClearBoard();
    TapArea();
    EXPECT_EQ(Waiting(), 1u);
}

TEST_F(RewardAreaTest, APackOfCardsIsOpenedBeforeAnyProp) {
    struct Album : WaitingCardPacks, Singleton<Album> {
        int packs = 0, opened = 0;
        int GetWaitingPackCount() const override { return packs; }
        int GetVisualWaitingPackCount() const override { return packs; }
        int GetFirstWaitingPackID() const override { return 3; }
        // Opening uses up the pack and records its ID, so a test can tell from opened whether a
        // tap went to the cards.
        void SetPackIDWaitingToOpen(int id) override { opened = id, --packs; }
    };
    missing.Allow("CardRewardMenu");
    WaitingCardPacks::Install<Album>();
    Album::Instance().packs = 1;
    GameManager::Event->Fire(CardPackNumChangeEventArgs{1});
    Settle();
    // One pack and the two starting props add up to 3. The tap spends the pack, which leaves the
    // props' 2.
    EXPECT_EQ(Area()->numText->GetText(), "3");
    TapArea();
    EXPECT_EQ(Album::Instance().opened, 3);
    EXPECT_EQ(Area()->numText->GetText(), "2");

    // But not before the prop that a lesson points at.
    Album::Instance().packs = 1;
    // The first half left a 3 here, which would hide whether the next tap opens a pack.
    Album::Instance().opened = 0;
    ClearBoard();
    Wait({Loaf, Roll});
    MergeModel::Instance().SetForcePutOnTopProp(Roll);
    TapArea();
    EXPECT_TRUE(Board().FindFirstPropByPropID(Roll));
    EXPECT_EQ(Album::Instance().opened, 0);
}

TEST_F(RewardAreaTest, TheTutorialsPotionComesFirstOnce) {
    constexpr int Potion = AdditionalPropUnit::RestorationPotionID;
    Wait({Roll, Potion, Loaf});
    MergeModel::Instance().SetGuide_50_2ForcePutRestorationPotionOnTop(true);
    TapArea();
    EXPECT_TRUE(Board().FindFirstPropByPropID(Potion));
    EXPECT_EQ(Waiting(), 2u);
    // Taking the potion clears the flag, so the priority holds for one tap only.
    EXPECT_FALSE(MergeModel::Instance().GetGuide_50_2ForcePutRestorationPotionOnTop());
}

TEST_F(RewardAreaTest, WhatIsTakenFromTheListIsSeenInFrontOfItUntilItCloses) {
    SetLevel(15);
    ClearBoard();
    Wait({Roll, Loaf, Loaf});
    TapArea();
    game.TapOn(SlotOf(Loaf));
    const SceneObject& front = Form().gameTopBar->topUIRoot->GetObject();
    // The prop is looked up at each call, since the same question is asked in flight, at rest and
    // after the list has closed.
    const auto isInFront = [&] {
        return front.IsAbove(Board().FindFirstPropByPropID(Loaf)->GetProp()->GetObject());
    };
    game.Pass(0.2);
    EXPECT_TRUE(isInFront()) << "while it flies";
    Settle();
    EXPECT_TRUE(isInFront()) << "on its square";
    game.Tap({540, 1880});
    Settle();
    ASSERT_FALSE(List().IsOpen());
    EXPECT_FALSE(isInFront());
}

TEST_F(RewardAreaTest, WhatIsTakenFromTheListLandsBesideItWhileThereIsRoom) {
    SetLevel(15);
    ClearBoard();
    Wait({Roll, Loaf});
    TapArea();
    // Only the square's position is tested, brought into the list's own coordinates, not the
    // square's whole area.
    const auto liesUnderTheList = [](const Square& square) {
        const Transform& list = List().scrollRect->GetTransform();
        return list.GetRect().Contains(list.ToLocal(square.GetTransform().GetPosition()));
    };
    // On an empty board the ordinary choice of a square would lie under the list. Without this the
    // last check could pass by chance.
    ASSERT_TRUE(liesUnderTheList(*Board().GetRandomEmptySquare()));
    Tap(SlotOf(Loaf));
    EXPECT_FALSE(liesUnderTheList(*Board().FindFirstPropByPropID(Loaf)->GetSquare()));
}

TEST_F(RewardAreaTest, ASeasonedPlayerChoosesFromAList) {
    SetLevel(15);
    ClearBoard();
    Wait({Roll, Loaf, Loaf});
    TapArea();
    ASSERT_TRUE(List().IsOpen());
    EXPECT_EQ(OnBoard(), 0);

    Tap(SlotOf(Loaf));
    EXPECT_TRUE(Board().FindFirstPropByPropID(Loaf));
    EXPECT_EQ(SlotOf(Loaf).Find<UISingleItem>()->GetItem().itemNum, 1);
    Tap(SlotOf(Loaf));
    EXPECT_THROW(SlotOf(Loaf), std::logic_error);
    Tap(SlotOf(Roll));
    EXPECT_EQ(OnBoard(), 3);
    EXPECT_FALSE(Area());

    // New props bring the area back, but the list that was open before must not come back with it.
    Wait({Roll, Loaf});
    EXPECT_FALSE(List().GetObject().IsActive());
}

TEST_F(RewardAreaTest, TheAreaClosesTheListAlsoWhenOneKindIsLeftAndTheBoardIsFull) {
    SetLevel(15);
    while (const Square* free = Board().GetRandomEmptySquare()) Put(Roll, free->row, free->col);
    // Prop 0 frees a single square. The Roll fills it again, which leaves two Loaves of one kind
    // and no room for them.
    Put(0, 8, 3);
    Wait({Roll, Loaf, Loaf});
    TapArea();
    Tap(SlotOf(Roll));
    ASSERT_TRUE(List().IsOpen());

    TapArea();
    EXPECT_FALSE(List().GetObject().IsActive()) << "it would cover the board's first rows";
    EXPECT_EQ(Waiting(), 2u);
}

TEST_F(RewardAreaTest, TheListShieldsTheBoardAndClosesAtAPressElsewhere) {
    SetLevel(15);
    ClearBoard();
    Put(Roll, 0, 1);
    Wait({Roll, Loaf});
    TapArea();
    // The drag begins in a row that the list covers, so it must neither move the prop beneath nor
    // count as a press elsewhere.
    game.Drag(PointOf(0, 1), PointOf(6, 6));
    Settle();
    EXPECT_TRUE(PropAt(0, 1));
    EXPECT_TRUE(List().IsOpen());

    TapSquare(8, 3);
    EXPECT_FALSE(List().GetObject().IsActive());
}
}  // namespace
