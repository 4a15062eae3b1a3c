// What the card of an order shows, and where it stands.
#include "engine/draw/Text.h"
#include "engine/motion/Skeleton.h"
#include "engine/scene/Scene.h"
#include "framework/core/TimeUtil.h"
#include "merge/fronts/TimeLimitedOrders.h"
#include "merge/orders/MergeTaskDataManager.h"
#include "merge/orders/cards/MergeTaskUnitRewardFlyer.h"
#include "merge/orders/cards/parts/MergeTaskShopAvailableMark.h"
#include "merge/orders/cards/parts/MergeTaskUnitCookingIndicator.h"
#include "merge/orders/cards/parts/OrderCustomer.h"
#include "merge/ui/routes/page/MergeRouteMenu.h"
#include "player/fronts/TutorialFront.h"
#include "tables/DataTableComponent.h"
#include "tables/items/DTShopRandomGoods.h"
#include "tests/harness/ExpectedErrors.h"
#include "tests/merge/orders/OrderPlayTest.h"

namespace {
struct OrderCard : OrderPlayTest {
    static std::string Clip(int orderId) {
        return Card(orderId).customer->GetFigure()->GetCurrent().GetClip();
    }
};

}  // namespace

TEST(OrderTargets, TheOrderThatIsNearestToBeingServedStandsFirst) {
    const OrderTarget met{1, 3, 5}, missing{1, 3, 2};
    const OrderTarget cooking{1, 1, 0, CookingState::Cooking},
        cooked{1, 1, 0, CookingState::Cooked};
    // Listed from first place to last. The state outweighs the id: 12207 leads with the highest id
    // because its target is met, and the met order with a missing target beats the one that just
    // misses. The last pair is equal in state, so the lower id, 10301, wins.
    const std::vector<float> values = {
        OrderTargets{{met}}.SortValue(12207),     OrderTargets{{cooked}}.SortValue(12001),
        OrderTargets{{cooking}}.SortValue(11001), OrderTargets{{met, missing}}.SortValue(10901),
        OrderTargets{{missing}}.SortValue(10301), OrderTargets{{missing}}.SortValue(10302)};
    // Finds the first value that is not greater than the one before it turned round: a neighbour
    // pair with left <= right. Reaching the end therefore proves a strict fall, without ties.
    EXPECT_EQ(std::ranges::adjacent_find(values, std::less_equal()), values.end());
    // A surplus does not help: the met target counts as 3 of 3 although 5 are held, the other as 2
    // of 3, which makes 5 of 6.
    EXPECT_FLOAT_EQ((OrderTargets{{met, missing}}).FinishProgress(), 5 / 6.0f);
}

TEST_F(OrderCard, CountsWhatCanBeHandedInAndItsCustomerFollows) {
    ComeTo(10401);
    EXPECT_EQ(Clip(10401), "idle");
    Put(Roll, 2, 2, 2001);  // under a web
    Put(Roll, 3, 3);
    game.Pass(0.1);
    // Two rolls lie on the board, but the one under the web cannot be handed in and is left out.
    EXPECT_EQ(Count(10401), "1/2");
    EXPECT_EQ(Clip(10401), "surprise");
    Put(Roll, 3, 4);
    Settle();
    EXPECT_TRUE(CanServe(10401));
    EXPECT_EQ(Clip(10401), "happy");
    // Dropping a roll on its equal merges the two, so both counted rolls are gone at once and the
    // webbed one still does not count.
    DragSquare(3, 3, 3, 4);
    EXPECT_EQ(Count(10401), "0/2");
    EXPECT_FALSE(CanServe(10401));
    EXPECT_EQ(Clip(10401), "idle");
}

TEST_F(OrderCard, OnePropDoesNotMeetTwoTargets) {
    Put(Roll, 3, 3);
    // Counted one by one, both targets would find the single roll and look met; a prop given to
    // one target has to be gone for the next.
    EXPECT_FALSE(OrderTargets::Count({{2, Roll, 1}, {2, Roll, 1}}).AreMet());
}

TEST_F(OrderCard, MovesToTheFrontWhenItCanBeServed) {
    ComeTo(10501);
    EXPECT_EQ(Cards(), (Ids{10501, 10502, 10503}));
    Provide(10503);
    // The highest id jumps to the front, while the two that cannot be served keep their sequence.
    EXPECT_EQ(Cards(), (Ids{10503, 10501, 10502}));
}

TEST_F(OrderCard, FollowsADishFromItsMaterialToThePlate) {
    ComeTo(10701);
    const auto& marks = *Card(10701).taskTargets[0]->targetIndicator;
    const Ref<PropLogic> oven = Put(Oven, 2, 2);
    Put(Roll - 1, 2, 3);
    // Checked before Settle, because the green bubble is a passing hint: it is gone afterwards
    // although the material still lies on the board.
    EXPECT_TRUE(marks.greenBubble->IsActive());
    Settle();
    EXPECT_FALSE(marks.bubbleRoot->IsActive());
    game.Drag(PointOf(2, 3), PointOf(2, 2));
    EXPECT_TRUE(game.Until([&] { return marks.yellowBubble->IsActive(); }, 1));

    ASSERT_TRUE(oven->StartCooking(true));
    game.Pass(0.1);
    EXPECT_TRUE(marks.operatingMark->IsActive());
    // Cooking ends by elapsed time. The dish then stays in the oven, which is what the finished
    // mark stands for, until it is taken out below.
    game.Sleep(600);
    Settle();
    EXPECT_FALSE(marks.operatingMark->IsActive());
    EXPECT_TRUE(marks.finishedMark->IsActive());
    oven->TakeOutFinishedCookingFood();
    Settle();
    EXPECT_FALSE(marks.finishedMark->IsActive());
    EXPECT_TRUE(CanServe(10701));
}

TEST_F(OrderCard, MarksWhatTheShopHasUntilItIsSoldOut) {
    ComeTo(10901);
    Put(100037, 3, 3);  // the shop offers only what the player knows
    Player().ManualRefreshArea2PropIDArray();
    const int offered = Player().GetDailyPropArea2IDArray().at(0);
    ASSERT_NE(offered, 0);
    MergeTaskShopAvailableMark& mark = *Card(10901).taskTargets[0]->shopIcon;
    // The mark is set to the first offered prop by hand, so the test does not depend on order
    // 10901 asking for something the shop has.
    mark.Init(offered);
    EXPECT_TRUE(mark.IsActive());
    // Buys out all six slots, whichever of them holds the prop: a dailyBuyNum of 3, for example,
    // records 18 purchases, 3 in each slot.
    for (int i = 0; i < TableOf<DTShopRandomGoods>()->GetRandomGoodsData(offered)->dailyBuyNum; ++i)
        for (int slot = 0; slot < 6; ++slot) Player().RecordDailyPropBuy(2, slot);
    Settle();
    EXPECT_FALSE(mark.IsActive());
}

TEST_F(OrderCard, EveryOrderOfTheMainLineFitsItsCardAndHasACustomer) {
    for (const int id : MergeTaskDataManager::Instance().Graph()->orderedTaskIds) {
        const MergeTaskData& order = *GameManager::MergeTask->GetRow(id);
        // The targets of one live card serve as the measure of how many an order may ask for; the
        // id in the message tells which row is too long.
        EXPECT_LE(order.RecipeItemDataList().size(), Card(10301).taskTargets.size()) << id;
        EXPECT_TRUE(Assets::Exists(OrderCustomer::AssetOf(order.HeadId))) << id;
    }
}

TEST_F(OrderCard, CanBeServedAfterItsTimeIsUpAlsoWithoutAFigureThatLeaves) {
    ExpectError("The customer NobodyAtAll has no figure");
    // A time limit whose end the test sets directly. An end of 0 means that no limit is running,
    // so IsActiveTask answers the same for whatever order is asked about.
    struct Hurry : TimeLimitedOrders, Singleton<Hurry> {
        std::int64_t end = 0;
        bool IsActiveTask(int) const override { return end != 0; }
        std::string GetLimitedSpineResourceName() const override { return "NobodyAtAll"; }
        std::int64_t CurrentEndTimestamp() const override { return end; }
        // Does not look at the clock: the call clears the end and answers true if one was set, so
        // a second call answers false.
        bool TryExpire() override { return std::exchange(end, 0) != 0; }
    };
    TimeLimitedOrders::Install<Hurry>();
    // Provide below passes 2.5, so these two seconds are over when it returns and the countdown
    // must be hidden by then.
    Hurry::Instance().end = TimeUtil::GetRecentTimeStampInSeconds() + 2;
    Card(10301).RefreshTimeLimitedMergeTaskState();
    EXPECT_TRUE(Card(10301).timeLimitedMergeTaskCountdownRoot->IsActive());
    Provide(10301);
    EXPECT_FALSE(Card(10301).timeLimitedMergeTaskCountdownRoot->IsActive());
    EXPECT_EQ(Clip(10301), "happy");
    Serve(10301);
}

TEST_F(OrderCard, TheTutorialPointsAtTheFirstButtonUntilItIsTapped) {
    // Stands in for the tutorial and remembers where step MergeGuide_4_1 points. Finishing that
    // step clears the place; other steps leave it untouched, so an empty pointsAt at the end means
    // that this step was finished.
    struct Teacher : TutorialFront, Singleton<Teacher> {
        Ref<Transform> pointsAt;
        bool CheckAndShow(MergeGuideType step, const GuideTargets& targets) override {
            if (step == MergeGuideType::MergeGuide_4_1) pointsAt = targets.at;
            return false;
        }
        void Finish(MergeGuideType step) override {
            if (step == MergeGuideType::MergeGuide_4_1) pointsAt = nullptr;
        }
    };
    TutorialFront::Install<Teacher>();
    Provide(10301);
    EXPECT_EQ(Teacher::Instance().pointsAt, Card(10301).GetClaimButtonTrans());
    Serve(10301);
    EXPECT_FALSE(Teacher::Instance().pointsAt);
}

TEST_F(OrderCard, ATapOnATargetExplainsIt) {
    missing.Allow("MergeRouteMenu");
    missing.Allow("Merge route");  // its generated title
    ComeTo(10404);
    game.TapOn(Card(10404).taskTargets[1]->GetObject());
    Settle();
    const auto* menu = GameManager::UI->GetUIForm<MergeRouteMenu>();
    ASSERT_NE(menu, nullptr);
    // Index 1 is the second target, so the menu must open for that target's prop and count, not
    // for those of the first.
    EXPECT_EQ(menu->GetPropId(), 101612);
    EXPECT_EQ(menu->tastPropCountText->GetText(), "0/1");
}

TEST_F(OrderCard, EachFlyingCoinHitsItsCounterAndTheFirstEndsTheWait) {
    // Writes one "o" for each hit into heard, where the callback adds its "!", so a single string
    // shows both the number and the sequence.
    struct Purse : Component, IItemFlyReceiver {
        std::string heard;
        ::ReceiverType ReceiverType() const override { return ::ReceiverType::Coin; }
        SceneObject& GetReceiverObject() override { return GetObject(); }
        Vector2 GetItemTargetPos(const MergeItemData&) override { return {0, 1}; }
        void OnFlyHit(const MergeItemData&) override { heard += "o"; }
    };
    auto& flyer = *Bar().GetObject().FindBeneath<MergeTaskUnitRewardFlyer_Coin>(true);
    auto& purse = SceneObject::Create("purse").Add<Purse>();
    flyer.ShowReward({}, purse, {}, On(purse, [&] { purse.heard += "!"; }));
    game.Pass(2);
    // Five coins land. The callback runs once, right after the first, and the other four still
    // reach the counter.
    EXPECT_EQ(purse.heard, "o!oooo");

    bool isOver = false;
    // Always, and not On(purse, ...), because the purse is destroyed while the coins are under way
    // and the end must be reported all the same. The callback touches nothing but isOver.
    flyer.ShowReward({}, purse, {}, Always([&] { isOver = true; }));
    purse.GetObject().Destroy();
    game.Pass(2);
    EXPECT_TRUE(isOver) << "also without its counter";
    EXPECT_FALSE(flyer.IsActive());
}
