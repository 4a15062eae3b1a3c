/*
 * Tests a party event in which prizes are drawn from a shrinking pool until only the chest is
 * left. Draw takes the drawn ID out of restRewardIDsInPool, so the tests read progress from the
 * size of that list: 13 at the start, 12 after one draw, 11 after two. A bought draw is held in
 * readyToDraw until it is made. Some tests call the model directly, while others tap the real menu
 * on a simulated clock.
 */
#include <gtest/gtest.h>

#include <array>
#include <map>
#include <set>
#include <string>
#include <vector>

#include "engine/base/DateTime.h"
#include "events/rockparty/RockPartyMainMenu.h"
#include "events/rockparty/RockPartyModel.h"
#include "events/rockparty/RockPartyRoulette.h"
#include "events/rockparty/RockPartyTables.h"
#include "offers/catalogue/TakeOffer.h"
#include "rewards/RewardManager.h"
#include "tables/DataTableComponent.h"
#include "tables/ProductNameType.h"
#include "tests/events/kit/DrawTest.h"
#include "tests/harness/Visitor.h"
#include "ui/GameUIComponent.h"
#include "ui/buttons/DelayButton.h"
#include "ui/widgets/items/RewardPreviewer.h"

namespace {
// Starts a party for each test. The ending check runs before the start, because a finished party
// that has not been closed keeps a new one from starting.
struct RockParty : DrawTest {
    RockParty() : DrawTest("RockParty", DateTime::Of(2026, 5, 9, 12), 9) {
        Model().CheckLastChanceAndEnd();
        Model().CheckAndStartActivity();
    }

    static RockPartyModel& Model() { return RockPartyModel::Instance(); }
    static RockPartyData& Data() { return Model().Data; }
    static auto& Rows() { return TableOf<DTRockPartyRewardPool>()->rockPartyRewardPoolData; }
};

TEST_F(RockParty, DrawsFollowTheChancesThatAreShown) {
    // The tenth draw favours group 4; prizes 1 and 4 have their normal weights.
    std::map<int, int> hits;
    // Three prizes left of twelve make this the tenth draw. Each draw removes its prize, so the
    // pool is refilled every time. The weights 20, 10 and 40 add up to 70; the chest, ID 0, is in
    // the pool but must get no share.
    for (int i = 0; i < ManyDraws; ++i) {
        Data().restRewardIDsInPool = {0, 1, 4, 12};
        ++hits[Model().Draw()->rewardID];
    }
    std::array<double, 13> chances{};
    chances[1] = 20 / 70.0;
    chances[4] = 10 / 70.0;
    chances[12] = 40 / 70.0;
    ExpectShares(hits, chances);
    // The last draw left the pool one prize short, so it is restored before the panel is read.
    Data().restRewardIDsInPool = {0, 1, 4, 12};
    auto shown = ShownOdds("RockPartyProbabilityPanel");
    shown.resize(4);
    EXPECT_EQ(shown, (std::vector<std::string>{"28.57%", "14.29%", "57.14%", "won"}));
}

TEST_F(RockParty, EachPartyGivesAllTwelvePrizesOnceBeforeTheChest) {
    const std::vector<int> full = Data().restRewardIDsInPool;
    for (int party = 0; party < ManyDraws / RockPartyModel::PrizeCount; ++party) {
        Data().restRewardIDsInPool = full;
        std::set<int> drawn;
        while (const auto prize = Model().Draw()) ASSERT_TRUE(drawn.insert(prize->rewardID).second);
        ASSERT_EQ(drawn.size(), 12u);
        ASSERT_EQ(Data().restRewardIDsInPool, std::vector{RockPartyModel::ChestID});
    }
}

TEST_F(RockParty, NegativeWeightIsCertainAndNoWeightsNeverDrawTheChest) {
    // One draw takes prize 9 and eleven more take the rest: 1 + 11 = 12. With all weights at zero
    // a draw must still find a prize, and once none is left it returns nothing rather than the
    // chest.
    Rows()[9].normalWeight = -1;
    EXPECT_EQ(Model().Draw()->rewardID, 9);
    for (auto& row : Rows()) row.normalWeight = row.raisedWeight = 0;
    for (int i = 0; i < 11; ++i) EXPECT_NE(Model().Draw()->rewardID, RockPartyModel::ChestID);
    EXPECT_FALSE(Model().Draw());
}

TEST_F(RockParty, BoughtDrawIsOwedAndCountsAsReached) {
    // Two draws are made and a third is only paid for, so row 3 has to decide the next pool.
    Rows()[3].nextPoolID = 7;
    Model().Draw();
    Model().Draw();
    ASSERT_TRUE(TakeOffer(ProductNameType::RockNight_099));
    game.Sleep(28 * Day);
    EXPECT_TRUE(Model().CheckLastChanceAndEnd());
    EXPECT_FALSE(Model().CheckAndStartActivity());
    Model().EndActivity();
    EXPECT_TRUE(Model().CheckAndStartActivity());
    EXPECT_EQ(Model().CurrentPoolID(), 7);
}

TEST_F(RockParty, OwedDrawIsMadeAfterThePeriodAndEndsIt) {
    Model().Draw();
    ASSERT_TRUE(TakeOffer(ProductNameType::RockNight_099));
    game.RestartAfter(7 * Day);
    Visitor visitor(game);
    // The visitor presses the button when the menu comes up, which makes the owed draw: 13 - 2 =
    // 11 IDs remain.
    visitor.answers = {{"RockPartyMainMenu", "buyButton"}};
    visitor.GoToBoard();  // a player who has just arrived on the map is spared
    game.Back();
    ASSERT_TRUE(visitor.SettleUntil("RockPartyMainMenu"));
    EXPECT_EQ(TimeLeftOn("RockPartyMainMenu"), "Finished");
    visitor.GoToMap();
    EXPECT_EQ(Data().restRewardIDsInPool.size(), 11u);
    EXPECT_FALSE(Model().IsRunning());
}

TEST_F(RockParty, MenuLeftOpenPastTheEndMakesTheBoughtDrawAndSellsNoOther) {
    Model().Draw();
    ASSERT_TRUE(TakeOffer(ProductNameType::RockNight_099));
    const auto& menu = Screens::Open<RockPartyMainMenu>(game);
    SleepUntil(Model().GetCurrentEndTime() + 60);
    game.Pass(2);
    Visitor visitor(game);
    ASSERT_TRUE(visitor.Tap("buyButton"));
    ASSERT_TRUE(game.Until([&] { return Visitor::CanBeTouched(menu.endButton->GetObject()); }));
    EXPECT_EQ(Data().restRewardIDsInPool.size(), 11u);
    EXPECT_FALSE(menu.buyButton->IsActive());
    ASSERT_TRUE(visitor.Tap("endButton"));
    game.Pass(2);
    EXPECT_FALSE(menu.GetObject().IsActive());
    EXPECT_FALSE(Data().readyToDraw);
}

TEST_F(RockParty, FirstTapOnTheButtonDrawsThoughTheChestStillTellsWhatIsInIt) {
    const auto& menu = Screens::Open<RockPartyMainMenu>(game);
    game.Pass(1.5);
    ASSERT_TRUE(menu.chestPreviewer->scaleRoot->IsActive());
    game.TapOn(menu.buyButton->GetObject());
    game.Pass(0.5);
    EXPECT_EQ(Data().restRewardIDsInPool.size(), 12u);
}

TEST_F(RockParty, WhoGoesOnTappingAfterADrawBuysNoOther) {
    const auto& button = Screens::Open<RockPartyMainMenu>(game).buyButton->GetObject();
    game.Pass(1.5);
    // The point is fixed once, so the taps keep landing there whatever the button does. Forty taps
    // at 0.25 s last ten seconds, yet only one draw may result.
    const Vector2 place = GameRun::PointOf(button);
    for (int i = 0; i < 40; ++i) {
        game.Tap(place);
        game.Pass(0.25);
    }
    EXPECT_EQ(Data().restRewardIDsInPool.size(), 12u);
    EXPECT_FALSE(Data().readyToDraw);
    game.Pass(1);
    game.Tap(place);
    game.Pass(0.5);
    EXPECT_TRUE(Data().readyToDraw) << "after a moment's rest it is for sale";
}

TEST_F(RockParty, BubbleThatThePlayerAskedForStaysUntilTheNextTap) {
    const auto& menu = Screens::Open<RockPartyMainMenu>(game);
    // Waits two seconds before looking, so that a bubble which closes by itself or opens again is
    // noticed.
    const auto tapChest = [&] {
        game.TapOn(menu.chestPreviewer->trigger->GetObject());
        game.Pass(2);
        return menu.chestPreviewer->scaleRoot->IsActive();
    };
    game.Pass(2);
    EXPECT_TRUE(tapChest());
    EXPECT_FALSE(tapChest()) << "it opened again";
    EXPECT_TRUE(tapChest());
}

TEST_F(RockParty, WhoHasHadNoPartyYetIsNotPaidItsChest) {
    Data() = {};
    Model().TryFixStaleScheduleAfterUnifiedScheduleTable();
    EXPECT_EQ(RewardManager::Instance().NeedGetRewardCount(), 0);
}

TEST_F(RockParty, KillBeforeTheChestIsShownPaysItOnce) {
    // With only the chest left, opening the menu is enough to end the party. The kill follows as
    // soon as the party stops running, so the 3 diamonds must survive it and a further claim must
    // find nothing.
    Data().restRewardIDsInPool = {0};
    const int diamonds = Player().GetDiamondNum();
    GameManager::UI->ShowUIForm("RockPartyMainMenu");
    ASSERT_TRUE(game.Until([] { return !Model().IsRunning(); }));
    game.KillAndRestart();
    Visitor(game).Settle();
    EXPECT_FALSE(Model().TryClaimFinalChest());
    EXPECT_EQ(Player().GetDiamondNum(), diamonds + 3);
}

TEST(RockPartyRoulettePlan, GoesRoundThreeTimesAndStopsBeforeTheDrawnSlot) {
    // The IDs are passed unsorted; in ascending order the one just before 4 is 2, where the last
    // step stands. With a single slot there is nowhere to go, so the plan has no steps.
    const auto roulette = RockPartyRoulette::Plan({4, 11, 0, 2, 9, 7}, 4, false);
    ASSERT_EQ(roulette.steps.size(), 20u);
    EXPECT_EQ(roulette.steps.back().slot, 2);
    EXPECT_FLOAT_EQ(roulette.steps[12].wait, 1.0f / 15);
    EXPECT_FLOAT_EQ(roulette.steps[13].wait, 0.1f);
    EXPECT_FLOAT_EQ(roulette.steps[19].wait, 1.0f / 6 + 0.3f);
    EXPECT_TRUE(RockPartyRoulette::Plan({4}, 4, false).steps.empty());
}
}  // namespace
