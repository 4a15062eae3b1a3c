/*
 * Runs the Jungle and WheelV2 events side by side and checks what the carousel changes for a trip:
 * its skin, its token reward, and what becomes of tokens that are paid too late. The fixture
 * starts the carousel; a test that needs a trip joins the purchase scheme first and then starts
 * the trip at once. Both models are singletons, so a step taken in one event is read back through
 * the other.
 */
#include <gtest/gtest.h>

#include "events/jungle/JungleActivityMainMenu.h"
#include "events/jungle/JungleActivityModel.h"
#include "events/wheelv2/LotteryWheelV2Integration.h"
#include "events/wheelv2/LotteryWheelV2Logic.h"
#include "events/wheelv2/LotteryWheelV2Model.h"
#include "events/wheelv2/screens/LotteryWheelV2Screens.h"
#include "events/wheelv2/screens/WheelTokenPrompt.h"
#include "tables/DataTableComponent.h"
#include "ui/buttons/DelayButton.h"
#include "ui/widgets/prompts/PromptBox.h"

#include "tests/events/kit/MapEventTest.h"

namespace {
// The carousel has opened, and a trip is about to start.
struct JungleWithCarousel : MapEventTest {
    JungleWithCarousel()
        : MapEventTest(std::vector<std::string>{"Jungle", "WheelV2"}, DateTime::Of(2026, 5, 5, 12),
                       12) {
        LotteryWheelV2Model::Instance().TryStartActivity();
    }
    static JungleActivityModel& Model() { return JungleActivityModel::Instance(); }
};

TEST_F(JungleWithCarousel, TripWearsTheCarouselsSkinIfThereIsOne) {
    ASSERT_TRUE(LotteryWheelV2Model::Instance().Active());
    EXPECT_EQ(Model().GetNextSkinID(), 1);
    // The row goes straight into the loaded table, and the next call already finds it: 1 before,
    // 101 after, with nothing restarted in between.
    TableOf<DTJungleActivity>()->jungleActivitySkins.push_back({101, "_LotteryWheel", 1601});
    EXPECT_EQ(Model().GetNextSkinID(), 101);
}

TEST_F(JungleWithCarousel, TripPaysTokensAndExplainsThemUntilTheNextTouch) {
    JoinPurchaseScheme(0.5f);
    Model().Debug_StartImmediately();
    ASSERT_TRUE(Model().CurrInfo().Reward().IsLotteryWheelV2Token());
    auto& menu = Screens::Open<JungleActivityMainMenu>(game);
    Settle();
    EXPECT_FALSE(menu.finalRewardInfoButton->IsActive());

    game.Tap(GameRun::PointOf(menu.rewardInfoButton->GetObject()));
    Settle();
    EXPECT_TRUE(menu.tokenPrompt->box->IsActive());
    game.Tap(GameRun::PointOf(menu.GetObject()));
    Settle();
    EXPECT_FALSE(menu.tokenPrompt->box->IsActive());
}

TEST_F(JungleWithCarousel, TokensPaidAfterTheCarouselsFarewellBecomeSpeedCards) {
    JoinPurchaseScheme(0.5f);
    Model().Debug_StartImmediately();
    Model().AddScore(Model().CurrInfo().target);
    auto& carousel = LotteryWheelV2Model::Instance();
    // One second past the end, so that the carousel is settled while the trip's reward is earned
    // but still unpaid.
    SleepUntil(carousel.Data.endTimestamp + 1);
    carousel.SettleActivity();
    Screens::Open<LotteryWheelV2EndPanel>(game);

    // Read before the payment, because PayAndEnd closes the trip that this reward belongs to.
    const int tokens = Model().CurrInfo().Reward().itemNum;
    Model().PayAndEnd();
    EXPECT_EQ(carousel.Data.tokenNum, 0);
    EXPECT_EQ(paid["LotteryWheelV2 Expired Currency"],
              LotteryWheelV2Integration::CurrencyConverter->TryConvert(
                  carousel.Data.scheduleID, LotteryWheelV2Logic::TokenID, tokens));
}
}  // namespace
