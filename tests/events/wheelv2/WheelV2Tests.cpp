/*
 * Checks the lottery wheel event from the chances of a single spin to the popups after its end.
 * The fixture starts the activity at a fixed date, and the tests then rewrite the config tables
 * and the model's Data directly, which leaves little to chance. Some tests call the model and
 * compare result codes, balances and the rewards recorded in `paid`; others drive a running game
 * through Visitor and Screens, with restarts and kills. Model fields written by hand are saved
 * with SaveToLocal before a restart. A second fixture adds the tutorial.
 */
#include <gtest/gtest.h>

#include <map>
#include <set>
#include <string>
#include <vector>

#include "engine/base/DateTime.h"
#include "engine/base/Format.h"
#include "engine/base/Lists.h"
#include "events/wheelv2/DTLotteryWheelV2.h"
#include "events/wheelv2/LotteryWheelV2Integration.h"
#include "events/wheelv2/LotteryWheelV2Logic.h"
#include "events/wheelv2/LotteryWheelV2Model.h"
#include "events/wheelv2/LotteryWheelV2Pool.h"
#include "events/wheelv2/screens/LotteryWheelV2PaidPoolPanel.h"
#include "events/wheelv2/screens/LotteryWheelV2Panel.h"
#include "events/wheelv2/screens/LotteryWheelV2Screens.h"
#include "events/wheelv2/screens/LotteryWheelV2Slot.h"
#include "merge/orders/MergeTaskComponent.h"
#include "offers/catalogue/TakeOffer.h"
#include "services/language/LocalizedText.h"
#include "tables/DataTableComponent.h"
#include "tables/ProductNameType.h"
#include "tables/items/MergeItemData.h"
#include "tables/tiers/DTPlayerActivityTier.h"
#include "tests/events/kit/DrawTest.h"
#include "tests/harness/ExpectedErrors.h"
#include "tests/harness/Pupil.h"
#include "tests/harness/Screens.h"
#include "tests/harness/Visitor.h"
#include "ui/widgets/items/UISingleItem.h"

namespace {
using Result = LotteryWheelV2Result;
using Texts = std::vector<std::string>;

// The constructor starts the activity, so a test body may spin at once. Tests that move the clock
// measure from Data().endTimestamp, not from the date given here.
struct WheelV2 : DrawTest {
    WheelV2() : DrawTest("WheelV2", DateTime::Of(2026, 5, 4, 12)) { Model().TryStartActivity(); }

    static LotteryWheelV2Model& Model() { return LotteryWheelV2Model::Instance(); }
    static LotteryWheelV2ModelData& Data() { return Model().Data; }
    // Every level gets a wheel whose slots pay 1 to 8 coins, and 10 to 80 more in the paid pool.
    static void UseWheel(const std::string& weights, const std::string& hitWeights,
                         const std::string& lastPaid = "1|1002|80") {
        // A row keeps nothing but its poolID. Slots count from 1 here but from 0 in masks and spin
        // results: a hit on slot 4 pays 5 coins and puts 50 into the paid pool.
        for (auto& row : TableOf<DTLotteryWheelV2>()->lotteryWheelV2RewardPools) {
            LotteryWheelV2RewardPool fresh;
            fresh.poolID = row.poolID;
            for (int slot = 1; slot < 8; ++slot) {
                fresh.rewardsString += Format("1|1002|{0};", slot);
                fresh.paidRewardsString += Format("1|1002|{0};", 10 * slot);
            }
            // The eighth entry stands outside the loop because no semicolon follows it, and
            // because lastPaid lets a test put a reward there that the wheel refuses.
            fresh.rewardsString += "1|1002|8";
            fresh.paidRewardsString += lastPaid;
            fresh.weightString = weights;
            fresh.hitWeightString = hitWeights;
            row = fresh;
        }
    }
    // Sets the balance to exactly one spin instead of adding to it, so tokens given earlier are
    // lost; a test that needs a balance sets it after the call. A refused spin is reported but
    // does not stop the test.
    LotteryWheelV2SpinResult Spin() {
        Data().tokenNum = Model().SpinCost();
        LotteryWheelV2SpinResult spin;
        EXPECT_EQ(Model().TrySpin(spin), Result::Success);
        return spin;
    }

    // Each entry is a slot's weight and its critical flag: slots 3 and 7 are critical with weights
    // 10 and 30, and the other six weigh 70 together.
    static constexpr const char* TwoCritical = "10|0;10|0;10|0;10|1;10|0;10|0;20|0;30|1";
};

TEST_F(WheelV2, SpinsFollowTheChancesThatAreShown) {
    // The number of claimed slots picks the hit weight: with three claimed, the fourth entry, 30,
    // gives the critical slots a share of 0.3.
    UseWheel(TwoCritical, "0;0;10;30;60");
    // With three slots claimed, the critical 0.3 is split 10 to 30 into 0.075 and 0.225, and slots
    // 4, 5 and 6 divide 0.7 as 10, 10 and 20. With five claimed there is no sixth hit weight, and
    // a critical hit is certain.
    const struct {
        int claimed;
        LotteryWheelV2Pool::Chances chances;
    } cases[] = {
        {0b0000'0000, {1 / 7.0, 1 / 7.0, 1 / 7.0, 0, 1 / 7.0, 1 / 7.0, 2 / 7.0, 0}},
        {0b0000'0111, {0, 0, 0, 0.075, 0.175, 0.175, 0.35, 0.225}},
        {0b0011'0111, {0, 0, 0, 0.25, 0, 0, 0, 0.75}},
        // No critical slot is left: the last open one takes its share.
        {0b1000'1001, {0, 0.7 / 6, 0.7 / 6, 0, 0.7 / 6, 0.7 / 6, 0.3 + 1.4 / 6, 0}},
    };
    for (const auto& [claimed, chances] : cases) {
        std::map<int, int> hits;
        for (int i = 0; i < ManyDraws; ++i) {
            // Put the mask back before each draw, because a spin claims its slot and a critical
            // one moves on to another wheel.
            Data().claimedMask = claimed;
            ++hits[Spin().slot];
        }
        ExpectShares(hits, chances);
        // The last draw changed the mask as well. The chances below are calculated rather than
        // drawn, hence the narrow tolerance.
        Data().claimedMask = claimed;
        for (int slot = 0; slot < 8; ++slot)
            EXPECT_NEAR(Model().GetProbabilities()[slot], chances[slot], 1e-9);
    }
    // The panel lists critical slots first, each group from the likeliest down, and claimed slots
    // last: slot 7 with 22.50% and slot 3 with 7.50% come before slot 6 with 35.00%.
    Data().claimedMask = 0b111;
    EXPECT_EQ(ShownOdds("LotteryWheelV2ProbabilityPanel"),
              (Texts{"22.50%", "7.50%", "35.00%", "17.50%", "17.50%", "won", "won", "won"}));
}

TEST_F(WheelV2, RealWheelRepeatsNoSlotAndLevelsUpWithinEightSpins) {
    std::set<int> hit;
    for (int i = 0; i < ManyDraws; ++i) {
        const LotteryWheelV2SpinResult spin = Spin();
        // A slot that comes twice before a critical hit fails here. This also limits the length of
        // a wheel: with eight slots, a ninth spin would have to repeat one.
        ASSERT_TRUE(hit.insert(spin.slot).second);
        ASSERT_EQ(spin.level, spin.previousLevel + (spin.critical ? 1 : 0));
        ASSERT_TRUE(!spin.critical || hit.size() > 1)
            << "the first spin on a wheel is never critical";
        // A critical hit ends the wheel, and the next one starts with its slots open.
        if (spin.critical) hit.clear();
    }
}

TEST_F(WheelV2, RefusedSpinChangesNothing) {
    LotteryWheelV2SpinResult spin;
    Data().tokenNum = Model().SpinCost() - 1;
    EXPECT_EQ(Model().TrySpin(spin), Result::InsufficientTokens);
    // The balance is now exactly one spin, so the next two refusals have another reason than
    // missing tokens, and the check at the end notices even one token taken.
    ++Data().tokenNum;
    // The slots weigh the same but none is critical, and such a wheel gives NoReward.
    UseWheel("1|0;1|0;1|0;1|0;1|0;1|0;1|0;1|0", "");
    EXPECT_EQ(Model().TrySpin(spin), Result::NoReward);
    ExpectError("rewards that the wheel can pay");
    // One bad reward in the paid pool's eighth slot is enough to refuse the spin, whichever slot
    // it would have hit.
    UseWheel(TwoCritical, "", "5|3031|1");
    EXPECT_EQ(Model().TrySpin(spin), Result::InvalidConfig);
    EXPECT_EQ(Data().tokenNum, Model().SpinCost());
    EXPECT_TRUE(paid.empty());
}

TEST_F(WheelV2, OfferPaysThePoolOnceAndLaterSpinsPayBoth) {
    // Zeros for the first two spins keep them off the critical slots, so both belong to the same
    // wheel.
    UseWheel(TwoCritical, "0;0;1");
    const int coins = Player().GetCoinNum();
    const int first = Spin().slot + 1;
    // A reward that cannot be paid must not hold up the others: taking the offer reports it and
    // still pays the rest.
    Data().paidPool.push_back({18, 1, 1});
    ExpectError("cannot pay 18|1|1");
    ASSERT_TRUE(TakeOffer(ProductNameType::LotteryWheelV2Pack));
    // A hit on slot 2 pays 3 coins with the spin and 30 with the offer, together 33, or 11 times
    // its number counted from 1.
    EXPECT_EQ(Player().GetCoinNum(), coins + 11 * first);
    EXPECT_EQ(Model().OnPaidKeyGranted(), Result::AlreadyClaimed);
    const int second = Spin().slot + 1;
    // After the purchase a spin pays its free and its paid reward together, so nothing gathers in
    // the pool again.
    EXPECT_EQ(Player().GetCoinNum(), coins + 11 * (first + second));
    EXPECT_TRUE(Data().paidPool.empty());
}

TEST_F(WheelV2, ShelvesOpenInTurnAndTheLastPaysTheChest) {
    EXPECT_EQ(Model().TryExchange(1), Result::InsufficientTickets);
    Data().ticketNum = 1000;
    // A thousand tickets are plenty, so Locked comes from the order of the shelves and not from
    // the price.
    EXPECT_EQ(Model().TryExchange(4), Result::Locked);
    EXPECT_EQ(Model().TryExchange(9), Result::Locked);
    for (int good : {1, 2, 3, 4, 5}) EXPECT_EQ(Model().TryExchange(good), Result::Success);
    EXPECT_EQ(Model().TryExchange(5), Result::AlreadyClaimed);
    EXPECT_FALSE(Data().finalRewardClaimed);
    // Good 9 can be taken twice, unlike good 5. Good 8 is not bought here, and the chest pays all
    // the same.
    for (int good : {6, 9, 9, 7}) EXPECT_EQ(Model().TryExchange(good), Result::Success);
    // Nine exchanges paid one reward each, and the chest pays under the same label. The goods cost
    // 420 tickets together, which leaves 580.
    EXPECT_EQ(paid["LotteryWheelV2 Exchange"].size(), 9 + Model().GetShop()->FinalRewards().size());
    EXPECT_EQ(Data().ticketNum, 1000 - 270 - 60 - 90);
}

TEST_F(WheelV2, NextPeriodWaitsForEachLastChance) {
    Spin();
    Data().tokenNum = 10;
    Data().ticketNum = 20;
    const int first = Data().scheduleID;
    // The running period ends as 2026/5/11 begins, so an hour later this one is already open and
    // just the last chances hold it back.
    TableOf<DTLotteryWheelV2>()->lotteryWheelV2Schedules.push_back(
        {9999, "2026/5/11", "2026/5/12", 1, 1});
    SleepUntil(Data().endTimestamp + Hour);
    Model().SettleActivity();
    Model().ConvertRemainingCurrency();
    EXPECT_EQ(paid["LotteryWheelV2 Expired Currency"],
              std::vector{MergeItemData::AccelerateItemData(4)});
    // Each round tries to start the next period before it records a popup, so the start is refused
    // with none recorded and again with one.
    for (const auto popup : {LotteryWheelV2Model::OncePopup::LastChance,
                             LotteryWheelV2Model::OncePopup::ShopLastChance}) {
        Model().TryStartActivity();
        EXPECT_EQ(Data().scheduleID, first);
        Model().RecordPopup(popup);
    }
    Model().TryStartActivity();
    EXPECT_EQ(Data().scheduleID, 9999);
    // Tickets do not carry over into the next period.
    EXPECT_EQ(Data().ticketNum, 0);
}

TEST_F(WheelV2, TokensThatNoFarewellExchangedArePaidWhenTheNextPeriodBegins) {
    // There was no spin and there are no tickets, so no last chance delays the next period.
    // ConvertRemainingCurrency is not called either: TryStartActivity itself has to pay for the
    // ten tokens.
    Data().tokenNum = 10;
    TableOf<DTLotteryWheelV2>()->lotteryWheelV2Schedules.push_back(
        {9999, "2026/5/11", "2026/5/12", 1, 1});
    SleepUntil(Data().endTimestamp + Hour);
    Model().SettleActivity();
    Model().TryStartActivity();
    ASSERT_EQ(Data().scheduleID, 9999);
    EXPECT_EQ(paid["LotteryWheelV2 Expired Currency"],
              std::vector{MergeItemData::AccelerateItemData(4)});
}

// A converter that pays what the carousel cannot keeps the tokens; one that pays coins takes them.
TEST_F(WheelV2, AnotherConverterDecidesWhatTokensBecome) {
    // Pays one of the given item for each token and ignores the first two arguments.
    struct Converter : ILotteryWheelV2CurrencyConverter {
        explicit Converter(MergeItemData pays) : pays(pays) {}
        Rewards TryConvert(int, int, int count) override {
            return {{pays.itemType, pays.itemID, count}};
        }
        MergeItemData pays;
    };
    auto& converter = LotteryWheelV2Integration::CurrencyConverter;
    SleepUntil(Data().endTimestamp + Hour);
    Model().SettleActivity();
    Data().tokenNum = 7;
    converter.Set(std::make_unique<Converter>(MergeItemData{1, LotteryWheelV2Logic::TicketID, 1}));
    ExpectError("Invalid currency conversion: InvalidConfig");
    Model().ConvertRemainingCurrency();
    EXPECT_EQ(Data().tokenNum, 7);

    // The seven tokens that the refused conversion left in place are converted now, at one coin
    // each.
    const int coins = Player().GetCoinNum();
    converter.Set(std::make_unique<Converter>(MergeItemData{1, MergeItemData::COIN_ID, 1}));
    Model().ConvertRemainingCurrency();
    EXPECT_EQ(Player().GetCoinNum(), coins + 7);
    EXPECT_EQ(Data().tokenNum, 0);
    // The converter is shared by the whole program, so the test takes its own out again; otherwise
    // later conversions would go on paying coins.
    converter.Set(nullptr);
}

TEST_F(WheelV2, AfterThePeriodComeItsEndThePaidPoolAndTheShop) {
    Spin();
    Data().tokenNum = 10;
    Data().ticketNum = 20;
    // Tokens and tickets were set past the model, so they are saved by hand before the restart.
    Model().SaveToLocal();
    Visitor visitor(game);
    visitor.answers = {{"LotteryWheelV2ShopExitConfirmPanel", "exitButton"}};
    Texts met;
    // Notes the type of each form once, so `met` holds the order in which the screens first
    // appeared.
    visitor.useScreen = [&](UIForm& form) {
        AddOnce(met, ShortTypeName(typeid(form)));
        return false;
    };
    game.RestartAfter(static_cast<double>(Data().endTimestamp - Now() + Hour));
    visitor.GoToMap();
    EXPECT_EQ(met, (Texts{"LotteryWheelV2EndPanel", "LotteryWheelV2PaidPoolPanel",
                          "LotteryWheelV2ShopPanel", "LotteryWheelV2ShopExitConfirmPanel"}));
}

TEST_F(WheelV2, LastChanceThatAKillCutShortComesAgain) {
    Spin();
    Data().ticketNum = 20;
    Model().SaveToLocal();
    Visitor visitor(game);
    game.RestartAfter(static_cast<double>(Data().endTimestamp - Now() + Hour));
    // A panel that was shown but not answered has to return after the kill. In the second round
    // the visitor first gets past the paid pool panel to reach the shop.
    for (const char* lastWay : {"LotteryWheelV2PaidPoolPanel", "LotteryWheelV2ShopPanel"}) {
        ASSERT_TRUE(visitor.SettleUntil(lastWay));
        game.Pass(1);
        game.KillAndRestart();
        ASSERT_TRUE(visitor.SettleUntil(lastWay));
    }
    EXPECT_EQ(TimeLeftOn("LotteryWheelV2ShopPanel"), "Finished");
    visitor.answers = {{"LotteryWheelV2ShopExitConfirmPanel", "exitButton"}};
    visitor.GoToMap();
    // Leaving through the confirm panel is an answer, so this kill does not bring the shop back.
    game.KillAndRestart();
    EXPECT_FALSE(visitor.SettleUntil("LotteryWheelV2ShopPanel"));
}

TEST_F(WheelV2, WhoGoesOnTappingAfterTheEndBuysNoLastChance) {
    Spin();
    Model().SaveToLocal();
    Visitor visitor(game);
    game.RestartAfter(static_cast<double>(Data().endTimestamp - Now() + Hour));
    ASSERT_TRUE(visitor.SettleUntil("LotteryWheelV2EndPanel"));
    game.Pass(1);
    const auto& ok = *Visitor::FindShown<LotteryWheelV2EndPanel>()->closeButton2;
    // Keep the point and not the button: the end panel closes under the taps, and the same spot
    // then lies on what buys the paid pool.
    const Vector2 lowerRim = GameRun::PointOf(ok.GetObject()) + Vector2(0, 55);
    // The taps go on for six seconds and still buy nothing, while one second of rest is enough
    // below. So the pause before a tap counts, not the time the panel has been open.
    for (int i = 0; i < 20; ++i) {
        game.Tap(lowerRim);
        game.Pass(0.3);
    }
    EXPECT_TRUE(IsShown("LotteryWheelV2PaidPoolPanel"));
    EXPECT_FALSE(Data().purchased);
    game.Pass(1);
    game.Tap(lowerRim);
    game.Pass(0.5);
    EXPECT_TRUE(Data().purchased) << "after a moment's rest it is for sale";
}

TEST_F(WheelV2, PreviewThatIsLeftOpenAnnouncesThePeriodWhenItStarts) {
    // The last value is the day from which the preview is shown. The running period ends as 5/11
    // begins, hence the three days to the start on 5/14.
    TableOf<DTLotteryWheelV2>()->lotteryWheelV2Schedules.push_back(
        {9999, "2026/5/14", "2026/5/16", 1, 1, "2026/5/12"});
    const std::int64_t start = Model().Data.endTimestamp + 3 * Day;
    SleepUntil(start - Hour);
    Visitor visitor(game);
    game.Back();
    ASSERT_TRUE(visitor.SettleUntil("LotteryWheelV2OpenPanel"));
    auto& popup = *Visitor::FindShown<LotteryWheelV2OpenPanel>();
    EXPECT_TRUE(popup.previewPart->IsActive());
    // Nothing opens the popup again: the same instance has to change from its preview to its start
    // part as the clock passes the start, and this counts as the start popup.
    SleepUntil(start + 1);
    game.Pass(2);
    EXPECT_TRUE(popup.startPart->IsActive());
    EXPECT_TRUE(Data().startPopupShown);
    EXPECT_TRUE(visitor.Open("goButton", "LotteryWheelV2Panel"));
}

TEST_F(WheelV2, PreviewIsOnlyForTiersThatGetThePeriod) {
    TableOf<DTLotteryWheelV2>()->lotteryWheelV2Schedules.push_back(
        {9999, "2026/5/14", "2026/5/16", 1, 1, "2026/5/12"});
    SleepUntil(Model().Data.endTimestamp + 3 * Day - Hour);
    EXPECT_TRUE(Model().PreviewSchedule());
    // Every tier is changed, so the result does not depend on the one the player is in.
    for (auto& tier : TableOf<DTPlayerActivityTier>()->playerActivityTierData)
        tier.lotteryWheelV2ConfigDictionary = "0";
    EXPECT_FALSE(Model().PreviewSchedule());
}

TEST_F(WheelV2, KillDuringTheSpinPaysOnce) {
    // Slot 4 is the one ordinary slot with a weight, and the first hit weight is zero, so the spin
    // surely pays 5 coins. Slot 7 is needed because a wheel without a critical slot gives
    // NoReward.
    UseWheel("0|0;0|0;0|0;0|0;9|0;0|0;0|0;1|1", "0;1");
    Model().AddCurrency(LotteryWheelV2Logic::TokenID, Model().SpinCost());
    const int coins = Player().GetCoinNum();
    Screens::Open(game, "LotteryWheelV2Panel");
    Visitor(game).Tap("gachaButton");
    game.Pass(2);
    // The mask proves that the spin is still being shown when the kill comes, so the payment must
    // not depend on the end of the show.
    ASSERT_TRUE(Screens::IsMasked());
    game.KillAndRestart();
    EXPECT_EQ(Player().GetCoinNum(), coins + 5);
    EXPECT_EQ(Data().tokenNum, 0);
    EXPECT_EQ(Data().paidPool, std::vector{MergeItemData::CointItemData(50)});
}

// With the tutorial awake.
struct WheelV2Lesson : MapEventTest {
    WheelV2Lesson()
        : MapEventTest(std::vector<std::string>{"WheelV2", "Guide"}, DateTime::Of(2026, 5, 4, 12),
                       7) {
        LotteryWheelV2Model::Instance().TryStartActivity();
    }
};

TEST_F(WheelV2Lesson, FirstRideIsPaidOnceHoweverOftenItsLessonBegins) {
    auto& model = LotteryWheelV2Model::Instance();
    constexpr int TooFew = 1;
    model.Data.tokenNum = TooFew;
    // The first visit breaks off before the spin and the second goes through with it. Both must
    // see the same balance, or coming back would earn another free spin.
    for (int visit = 0; visit < 2; ++visit) {
        Screens::Open(game, "LotteryWheelV2Panel");
        ASSERT_TRUE(game.Until([] { return Pupil::FindGesture().has_value(); }));
        EXPECT_EQ(model.Data.tokenNum, TooFew + model.SpinCost());
        if (visit == 0) GameManager::UI->HideUIForm("LotteryWheelV2Panel");
        game.Pass(1);
    }
    Pupil::Follow(game);
    game.Pass(1);
    // The spin used up just the tokens that the lesson gave, and a single reward in the pool shows
    // that there was one spin.
    EXPECT_EQ(model.Data.tokenNum, TooFew);
    EXPECT_EQ(model.Data.paidPool.size(), 1u);
}

TEST_F(WheelV2Lesson, ChestIsNotPraisedOnceTheTimeIsUp) {
    // The period ends in the middle of the lesson: its first step falls within these 20 seconds,
    // and Pass(20) then runs beyond them.
    LotteryWheelV2Model::Instance().Data.endTimestamp = Now() + 20;
    Screens::Open(game, "LotteryWheelV2Panel");
    ASSERT_TRUE(Pupil::WaitForLesson(game));
    Pupil::Follow(game);
    game.Pass(20);
    ASSERT_TRUE(Pupil::Follow(game));
    game.Pass(3);
    const auto* chest = Visitor::FindShown<LotteryWheelV2PaidPoolPanel>();
    ASSERT_TRUE(chest);
    EXPECT_TRUE(chest->lastChanceRoot->IsActive());
    EXPECT_FALSE(Pupil::IsTaught());
}

TEST_F(WheelV2, CriticalSpinShowsItsPrizeAndTheNextWheel) {
    // The ordinary slots weigh nothing, so even this first spin must hit critical slot 2.
    UseWheel("0|0;0|0;1|1;0|0;0|0;0|0;0|0;0|0", "");
    Model().AddCurrency(LotteryWheelV2Logic::TokenID, Model().SpinCost());
    auto& panel = Screens::Open<LotteryWheelV2Panel>(game);
    Visitor(game).Tap("gachaButton");
    // The waits follow the length of the show: after 4.5 seconds the prize is at the pointer, and
    // after 9.5 the mask is gone and the next level is displayed. A change to the animation's
    // timing has to be matched here.
    game.Pass(4.5);
    const Vector2 prize = panel.slots[2]->rewardItem->GetTransform().GetPosition();
    EXPECT_NEAR(prize.x, 0, 0.01) << "under the pointer";
    EXPECT_GT(prize.y, 0);
    game.Pass(5);
    EXPECT_FALSE(Screens::IsMasked());
    EXPECT_EQ(panel.levelText->Target().GetText(), "Level 2");
    EXPECT_EQ(Player().GetCurCoin(), Player().GetCoinNum());
}

TEST_F(WheelV2, OrdersPayTokensRoundedToEven) {
    TableOf<DTLotteryWheelV2>()->lotteryWheelV2Configs[0].tokenRatio = 0.5f;
    // Halves go to the even neighbour: 5 gives 2.5 and so 2, while 7 gives 3.5 and so 4.
    EXPECT_EQ(Model().TokensFor(5), 2);
    EXPECT_EQ(Model().TokensFor(7), 4);
    // At 0.5 an order with a score of 1 would round to no token at all; a ratio of 3 rules that
    // out.
    TableOf<DTLotteryWheelV2>()->lotteryWheelV2Configs[0].tokenRatio = 3;
    Visitor visitor(game);
    visitor.GoToMap();
    visitor.GoToBoard();
    const int order = GameManager::MergeTask->GetCurrentMergeTaskIds().back();
    visitor.ServeOrder(order);
    visitor.Settle();
    // Without this line the next check would also pass if both sides were zero.
    EXPECT_GT(Data().tokenNum, 0);
    EXPECT_EQ(Data().tokenNum, Model().TokensFor(GameManager::MergeTask->GetRow(order)->Score2));
}
}  // namespace
