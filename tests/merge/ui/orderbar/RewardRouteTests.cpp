/*
 * An order's rewards fly from its card to the order bar, and these tests check where they go and
 * that the presentation ends exactly once. SetUp plugs in a jar unit that collects wish board
 * tokens and drags the row to its end, so the first order starts out of sight. Each test calls
 * Show, lets game time pass and reads answers, to which the two callbacks append a word each.
 * JarBehaviour supplies the tokens' route, and a test can alter it through change.
 */
#include "engine/scene/Scene.h"
#include "merge/orders/units/AdditionalPropUnit.h"
#include "merge/ui/orderbar/rewards/MergeTaskRewardStage.h"
#include "plugins/CustomContentBehaviourCollection.h"
#include "plugins/orderbar/GeneralMergeBarUnitBehaviour.h"
#include "tests/harness/ExpectedErrors.h"
#include "tests/merge/ui/orderbar/OrderBarTest.h"
#include "ui/flights/PictureFlyRewards.h"

// An event that collects the points of the wish board.
class TokenJarUnit : public MergeBarUnit {
public:
    FIELDS_AFTER(TokenJarUnit, MergeBarUnit)
    int hits = 0;

    // No layout is built for this unit, so it gets its size here; the flying tokens need a place
    // to aim at.
    void OnSpawn(const Value&) override { GetTransform().SetSize({200, 200}); }
    Transform* TopBarActivityRewardTarget() const override { return &GetTransform(); }
    void OnTopBarActivityRewardHit() override {
        ++hits;
        // The base call keeps the unit's ordinary reaction to a hit, and a test checks that the
        // scale is back at 1 afterwards.
        MergeBarUnit::OnTopBarActivityRewardHit();
    }
};

namespace {
struct JarBehaviour : GeneralMergeBarUnitBehaviour {
    JarBehaviour() : GeneralMergeBarUnitBehaviour("TokenJarUnit", false, {}) {}
    RewardRoute TryGetTopBarRewardRoute(const MergeItemData& reward) override {
        // Other rewards than wish board points yield no route, and then change is skipped as there
        // is nothing to alter.
        RewardRoute route = TryCreateTopBarRewardRoute(reward, reward.IsWishBoardScore());
        if (route) change(*route);
        return route;
    }
    // Counts rewards that are handed to the behaviours directly because no route was found.
    void OnGetRewardFromTopBar(const MergeItemData&, Transform&) override { ++offers; }
    Action<MergeTopBarActivityRewardRoute&> change;
    int offers = 0;
};

struct RewardRoutes : OrderBarTest {
    JarBehaviour* plugIn = nullptr;
    int order = 0;

    // The unit type must be registered before the behaviour puts the jar into the bar. The drag
    // comes last, once the row is filled, and brings the last card, which the rewards start from,
    // into reach.
    void SetUp() override {
        for (const char* unbuilt : {"TokenJarUnit", "ItemAtlas[6201]", "ItemAtlas[6202]"})
            missing.Allow(unbuilt);
        Scene::Register<TokenJarUnit>();
        plugIn = &CustomContentBehaviourCollection::Instance().Add<JarBehaviour>();
        plugIn->TryInitMergeBarUnit(Bar());
        FillBar();
        order = Cards().back();
        DragToTheEnd();
    }
    static TokenJarUnit& Jar() { return *Bar().GetGameBarUnit("TokenJarUnit")->As<TokenJarUnit>(); }
    static MergeItemData Tokens(int count) { return {1, MergeItemData::WISH_SCORE, count}; }
    static std::size_t InTheAir() {
        const SceneObject& layer = Bar().rewardFlyerRoot->GetObject();
        return layer.FindAllBeneath<MergeTaskRewardStage>().size() +
               layer.FindAllBeneath<OnlyImageFlyReward>(true).size();
    }
    // Returns at once; the flight runs only as the test passes time. The callbacks add to answers
    // and never clear it, so a test that shows several rewards must clear it or expect the whole
    // sequence.
    void Show(std::vector<MergeItemData> rewards, std::vector<MergeItemData> tokens = {}) {
        Bar().ShowReward({.rewardList = std::move(rewards),
                          .extraMIDList = std::move(tokens),
                          .presentationRect = Card(order).GetContainer(),
                          .onAllFinalCollectStarted = On(this, [this] { answers += "collect; "; }),
                          .onComplete = On(this, [this] { answers += "complete; "; })});
    }
    // Comparing the whole string catches a missing callback, a repeated one and a wrong order.
    // Nothing may be left on the flyer layer either.
    void ExpectItEnds() {
        game.Pass(5);
        EXPECT_EQ(answers, "collect; complete; ");
        EXPECT_EQ(InTheAir(), 0u);
    }
};

TEST_F(RewardRoutes, TokensHoverWhereTheirUnitComesIntoSightAndTheRowScrollsBack) {
    Show({MergeItemData::CointItemData(5)}, {Tokens(25)});
    // At this moment the tokens hover over the jar, which has been scrolled into sight, and
    // collecting hasn't begun, so answers is still empty.
    game.Pass(1.55);
    const auto* stage = Bar().GetObject().FindBeneath<MergeTaskRewardStage>();
    ASSERT_TRUE(stage);
    EXPECT_TRUE(IsInSight(Jar()));
    EXPECT_NEAR(GameRun::PointOf(stage->GetObject()).x, GameRun::PointOf(Jar().GetObject()).x, 1);
    EXPECT_EQ(answers, "");
    ExpectItEnds();
    // Hits count landings, not tokens: 25 tokens land 9 times, while 2 tokens in a later test land
    // twice.
    EXPECT_EQ(Jar().hits, 9);
    EXPECT_EQ(Jar().GetTransform().GetScale(), Vector2(1, 1));
    EXPECT_LT(RowX(), -400);
    EXPECT_TRUE(IsInSight(Card(Cards().front())));
}

TEST_F(RewardRoutes, AnOrderWithoutRewardsEndsWhereItIs) {
    Show({});
    // With nothing to fly, collecting is reported inside Show itself, before a frame has passed;
    // completion still follows later.
    EXPECT_EQ(answers, "collect; ");
    ExpectItEnds();
    EXPECT_FALSE(IsInSight(Card(Cards().front())));
}

TEST_F(RewardRoutes, AUnitThatLeavesAtAnyMomentKeepsNobodyWaiting) {
    // The moments spread over the whole presentation, so the jar vanishes at a different stage
    // each time. It is put back at the end of a round because Jar() needs it in the next.
    for (double moment : {0.2, 0.8, 1.2, 1.4, 2.2}) {
        SCOPED_TRACE(moment);
        answers.clear();
        Show({}, {Tokens(9)});
        game.Pass(moment);
        Bar().UnspawnGameBarUnit(Jar().GetLogic());
        ExpectItEnds();
        plugIn->TryInitMergeBarUnit(Bar());
    }
}

TEST_F(RewardRoutes, AnEventThatFailsKeepsNobodyWaiting) {
    ExpectError("Activity reward final collect failed. itemId");
    plugIn->change = [](MergeTopBarActivityRewardRoute& route) {
        // The exception comes from the step the presentation waits for. Both callbacks must still
        // arrive, with the failure reported as an error.
        route.startFinalCollectAndWait = [] { throw std::runtime_error("broken jar"); };
    };
    Show({}, {Tokens(1)});
    ExpectItEnds();
}

TEST_F(RewardRoutes, ADirectRouteCollectsWithoutMovingTheRow) {
    plugIn->change = [](MergeTopBarActivityRewardRoute& route) {
        route.presentation = MergeTopBarActivityPresentation::Direct;
        route.scrollTopBar = false;
    };
    Show({}, {Tokens(2)});
    // A direct route has started collecting after 0.55 seconds, whereas the hovering tokens above
    // had not after 1.55.
    game.Pass(0.55);
    EXPECT_EQ(answers, "collect; ");
    ExpectItEnds();
    EXPECT_EQ(Jar().hits, 2);
    EXPECT_FALSE(IsInSight(Card(Cards().front())));
}

TEST_F(RewardRoutes, ATokenWithoutARouteIsOfferedToAll) {
    ExpectError("No activity reward route. itemId");
    // This score isn't one the jar makes a route for, so the reward is offered to the behaviours
    // instead, and just once.
    Show({}, {{1, MergeItemData::CAKE_SCORE, 1}});
    ExpectItEnds();
    EXPECT_EQ(plugIn->offers, 1);
}

TEST_F(RewardRoutes, APropArrivesOnceWhateverBecomesOfItsFlight) {
    // The flight is left alone, cancelled, or robbed of its target. The prop must be in the queue
    // afterwards in each case.
    const Action<> disturbances[] = {
        {},
        [] { Bar().CancelRewardPresentation(); },
        [] { Bar().UnspawnGameBarUnit(Bar().GetGameBarUnit(BarUnits::RewardArea)); },
    };
    // A second one, still on its way, would be brought in by a second landing.
    Player().AddExtraAdditionalPropID(Roll);
    for (const Action<>& disturb : disturbances) {
        const std::size_t before = Player().GetAllAdditionalPropIds().size();
        Player().AddExtraAdditionalPropID(Roll);
        Show({MergeItemData::FromSinglePropID(Roll)});
        game.Pass(0.8);
        // An extra prop isn't counted among the waiting ones until it lands, so halfway through
        // the flight the number is unchanged.
        EXPECT_EQ(Player().GetAllAdditionalPropIds().size(), before);
        disturb();
        game.Pass(4);
        EXPECT_EQ(Player().GetAllAdditionalPropIds().size(), before + 1);
        EXPECT_TRUE(Bar().GetAdditionalPropUnit());
    }
    EXPECT_EQ(answers, "collect; complete; collect; complete; ") << "nothing of the cancelled one";
}
}  // namespace
