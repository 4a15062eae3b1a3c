// The rules of the passes that their lives do not reach.
#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <set>

#include "ads/AdsComponent.h"
#include "engine/assets/Assets.h"
#include "engine/base/DateTime.h"
#include "engine/base/Format.h"
#include "engine/draw/GroupAlpha.h"
#include "engine/draw/Text.h"
#include "engine/scene/SceneObject.h"
#include "framework/core/GameManager.h"
#include "framework/events/CommonEventType.h"
#include "framework/events/EventComponent.h"
#include "merge/orders/units/MergeBarUnitLogic.h"
#include "merge/ui/orderbar/MergeTopBar.h"
#include "offers/catalogue/TakeOffer.h"
#include "offers/kit/OfferFlow.h"
#include "offers/passes/ads/AdsActivityManager.h"
#include "offers/passes/royal/RoyalPassMainMenu.h"
#include "offers/passes/task/TaskPassManager.h"
#include "offers/passes/task/screens/TaskPassMainMenuV2.h"
#include "offers/passes/task/screens/TaskPassPointBar.h"
#include "offers/passes/task/screens/TaskPassTaskPropV2.h"
#include "offers/passes/task/screens/TaskPassWidgets.h"
#include "offers/passes/weekly/WeeklyPassModel.h"
#include "offers/passes/weekly/WeeklyPassScreens.h"
#include "player/PlayerDataComponent.h"
#include "player/TaskPassTaskType.h"
#include "player/behaviour/PlayerBehaviorModel.h"
#include "player/behaviour/taskpass/DTTaskPassQuestsPoolV2.h"
#include "player/energy/MergeEnergyComponent.h"
#include "player/fronts/TutorialFront.h"
#include "player/items/ItemModel.h"
#include "rewards/RewardManager.h"
#include "services/language/LocalizedText.h"
#include "services/remote/FirebaseComponent.h"
#include "tables/DataTableComponent.h"
#include "tests/harness/Darkness.h"
#include "tests/harness/Screens.h"
#include "tests/harness/ScriptedServices.h"
#include "tests/harness/TimeZone.h"
#include "tests/offers/OfferTest.h"
#include "ui/widgets/countdown/CountdownTimer.h"
#include "ui/widgets/sliders/SimpleSlider.h"

namespace {
using Passes = OfferTest;

// Places in the pool of quests.
enum Quest { SpendEnergy, ServeOrders, Merge };

int Progress(int quest) {
    return GameManager::PlayerData->GetTaskIDProgress(quest);
}

// Firebase is brought up before the ads are asked for, and the twelve seconds leave time for one
// to load before a test shows it.
void LoadAnAd(GameRun& game) {
    GameManager::Firebase->InitFirebaseApp();
    GameManager::Ads->RequestAds();
    game.Pass(12);
}

TEST_F(Passes, AQuestCountsAnAdThatWasWatchedToItsEnd) {
    Wake({"TaskPass"});
    // The quest at this place becomes an ad quest in the loaded table itself, so Merge below names
    // the place and no longer a merge. The change comes before the day turns because quests are
    // dealt out then.
    const_cast<TaskPassQuestDataV2*>(TaskPassManager::GetTaskPassQuestV2(Merge))->finishType =
        TaskPassTaskType::WatchVideo_4;
    game.Sleep(4 * 3600);  // the next day deals it out
    visitor.Settle();
    LoadAnAd(game);
    ASSERT_TRUE(GameManager::Ads->ShowRewardedAd("test"));
    game.Pass(1);
    EXPECT_EQ(Progress(Merge), 0);
    game.GetServices().ads->Finish();
    game.Pass(4);
    EXPECT_EQ(Progress(Merge), 1);
}

TEST_F(Passes, TheRoyalOfferUnlocksTheAreaThatIsShown) {
    Wake({"RoyalPass"});
    Screens::Open<RoyalPassMainMenu>(game);
    ASSERT_TRUE(visitor.Open("activateButtton", "PlayerLevelPassPurchaseMenu"));
    visitor.Tap("purchaseButton");
    visitor.Settle();
    EXPECT_TRUE(GameManager::PlayerData->GetTargetBPAreaIsBought(7));
    EXPECT_FALSE(GameManager::PlayerData->GetTargetBPAreaIsBought(12));
}

TEST_F(Passes, QuestsCountRealMergesOrdersAndEnergy) {
    Wake({"TaskPass"});
    visitor.MergeTwo();
    EXPECT_EQ(Progress(Merge), 1);
    visitor.SpendEnergy(3);
    EXPECT_EQ(Progress(SpendEnergy), 3);
    visitor.ServeOrder();
    visitor.Settle();
    EXPECT_EQ(Progress(ServeOrders), 1);
    // A kill gives the game no orderly exit, so the count must have been saved before it.
    game.KillAndRestart();
    EXPECT_EQ(Progress(SpendEnergy), 3);
}

TEST_F(Passes, TheDaysTurnPaysFinishedQuestsAndBeginsThemAnew) {
    Wake({"TaskPass"});
    // The quests are finished but not claimed, so their points are still missing and level 1 is
    // refused. The turn of the day pays them, after which the free reward is there once and the
    // premium one stays shut.
    TaskPassManager::Instance().UpdateTask(TaskPassTaskType::Merge_2, 60);
    TaskPassManager::Instance().UpdateTask(TaskPassTaskType::FinishOrder_1, 5);
    EXPECT_FALSE(TaskPassManager::Instance().ClaimLevelReward(1, false)) << "it is not reached yet";
    visitor.ComeBackAt(DateTime::Of(2026, 5, 4, 17));
    visitor.GoToBoard();
    EXPECT_EQ(Progress(Merge), 0);
    EXPECT_FALSE(TaskPassManager::Instance().ClaimLevelReward(1, true))
        << "without the premium pass";
    EXPECT_TRUE(TaskPassManager::Instance().ClaimLevelReward(1, false));
    EXPECT_FALSE(TaskPassManager::Instance().ClaimLevelReward(1, false));
}

TEST_F(Passes, AnOpenTaskPassShowsThePointsThatTheDaysTurnHasPaid) {
    Wake({"TaskPass"});
    const auto& menu = Screens::Open<TaskPassMainMenuV2>(game);
    TaskPassManager::Instance().UpdateTask(TaskPassTaskType::Merge_2, 60);
    // The game sleeps with the screen open and is not restarted, so the bar has to follow the
    // record by itself. Below, stoi reads the leading number of the label and ignores what follows
    // it.
    game.Sleep(5 * 3600);
    game.Pass(1);
    const int points = TaskPassManager::Record().newTaskPassPoint;
    ASSERT_GT(points, 0);
    EXPECT_EQ(std::stoi(menu.pointBar->progressSlider->sliderText->GetText()), points);
}

TEST_F(Passes, AnOpenTaskPassSaysThatItIsOverAndIsNoLongerSold) {
    Wake({"TaskPass"});
    const auto& menu = Screens::Open<TaskPassMainMenuV2>(game);
    EXPECT_TRUE(menu.activateButtton->IsActive());
    game.Sleep(static_cast<double>(TaskPassManager::Record().endTimeStampInSecond -
                                   visitor.Now().UnixSeconds()));
    game.Pass(1);
    EXPECT_EQ(menu.countdownTimer->timeText->GetText(), "Finished");
    EXPECT_FALSE(menu.activateButtton->IsActive());
}

TEST_F(Passes, WhoGoesOnTappingUnlockHasNotBoughtTheTaskPass) {
    Wake({"TaskPass"});
    const auto& menu = Screens::Open<TaskPassMainMenuV2>(game);
    game.Pass(4);
    // The taps land on one spot near the button's edge for 3.5 seconds, long enough for the
    // purchase menu to open under the finger. The later ones meet that menu and must not buy
    // anything.
    const Vector2 lowerRim = GameRun::PointOf(menu.activateButtton->GetObject()) + Vector2(0, 42);
    for (int i = 0; i < 10; ++i) {
        game.Tap(lowerRim);
        game.Pass(0.35);
    }
    EXPECT_TRUE(Visitor::FindShown("TaskPassPurchaseMenuV2"));
    EXPECT_FALSE(TaskPassManager::Record().hasPurchaseBP);
}

TEST_F(Passes, AQuestsToastCountsOnUntilTheTargetAndLeaves) {
    Wake({"TaskPass"});
    Ref<TaskPassTaskProgressManager> toasts;
    Assets::Instantiate("TaskPassTaskProgressManager", &MergeTopBar::Find()->GetObject(),
                        Always([&](AssetRequest made) {
                            toasts = made.GetObject()->Find<TaskPassTaskProgressManager>();
                        }));
    game.Pass(0.1);
    const int target = TaskPassManager::GetTaskPassQuestV2(Merge)->ConditionInt();
    const auto shown = [&] {
        std::vector<std::string> texts;
        for (auto* toast : toasts->GetObject().FindAllBeneath<TaskPassTaskProgressProp>())
            texts.push_back(toast->progressText->GetText());
        return texts;
    };
    using testing::ElementsAre;
    // After one second the second merge updates the toast that is already there and prolongs it.
    // After two, the order's toast has run out while the merge's remains. Progress beyond the
    // target then removes the toast at once.
    toasts->ShowProgress(Merge, 1);
    toasts->ShowProgress(ServeOrders, 1);
    game.Pass(1);
    toasts->ShowProgress(Merge, 2);
    EXPECT_THAT(shown(), ElementsAre(Format("2/{0}", target), testing::StartsWith("1/")));
    game.Pass(1);
    EXPECT_THAT(shown(), ElementsAre(Format("2/{0}", target)));
    game.Pass(1);
    toasts->ShowProgress(Merge, target + 1);
    EXPECT_THAT(shown(), ElementsAre());
}

TEST_F(Passes, ANewEntranceInTheOrderBarIsSeenOnlyWhereItStays) {
    Wake({"TaskPass"});
    std::set<float> places;
    // Looks at each frame, since a wrong place may show for just one. A view with alpha 0 is not
    // seen and does not count. Positions are compared exactly, so the slightest shift adds a
    // second entry, and an entrance that stays hidden leaves the set empty, which fails too.
    game.afterFrame = [&] {
        const MergeBarUnitLogic* unit = MergeTopBar::Find()->GetGameBarUnit(BarUnits::TaskPass);
        const SceneObject* view = unit && unit->IsShown() ? unit->GetView() : nullptr;
        const auto* group = view ? view->Find<GroupAlpha>() : nullptr;
        if (view && !(group && group->alpha == 0))
            places.insert(view->GetTransform().GetPosition().x);
    };
    MergeTopBar::Find()->SetDelayRefreshLayout(true);       // as while an order is claimed
    GameManager::Event->Fire(CommonEventType::ChangeSkin);  // brings another one
    game.Pass(0.5);
    MergeTopBar::Find()->SetDelayRefreshLayout(false);
    game.Pass(1);
    EXPECT_EQ(places.size(), 1u);
}

TEST_F(Passes, AQuestsCardNamesThePointsThatComeWithTheSuperPass) {
    Wake({"TaskPass"});
    // Opens the screen anew for each reading, so the second number comes after the purchase. By
    // the integer division below, 20 points would become 30.
    const auto firstCard = [this] {
        const auto& menu = Screens::Open<TaskPassMainMenuV2>(game);
        const int points =
            std::stoi(menu.GetObject().FindBeneath<TaskPassTaskPropV2>()->pointText->GetText());
        game.Back();
        game.Pass(1);
        return points;
    };
    const int plain = firstCard();
    TakeOffer(ProductNameType::TaskPass_Super_NewScore, {});
    visitor.Settle();
    EXPECT_EQ(firstCard(), plain * 3 / 2);
}

TEST_F(Passes, ATaskPassThatAClockWeeksAheadHasEndedComesBack) {
    Wake({"TaskPass"});
    const auto pass = []() -> PlayerTaskPassData& {
        return PlayerBehaviorModel::Instance().Data.TaskPassData;
    };
    TakeOffer(ProductNameType::TaskPass_Super_NewScore, {});
    visitor.Settle();
    PlayerBehaviorModel::Instance().AddTaskPassPoint(1000);
    const int period = pass().taskPassPeriodID, level = pass().taskPassLevel;
    ASSERT_GT(level, 0);
    constexpr int TenWeeks = 70;
    visitor.ComeBackAt(visitor.Now().AddDays(TenWeeks));
    visitor.Settle();
    EXPECT_EQ(pass().taskPassLevel, 0);
    game.Sleep(-TenWeeks * 86'400.0);
    // Going back is not believed at once, so four daily visits come before the comparison. The
    // restored pass keeps its level and its purchase, but what was paid at its end must not be
    // offered again.
    for (int day = 0; day < 4; ++day) {  // until the date is trusted
        visitor.ComeBackAt(visitor.Now().AddDays(1));
        visitor.Settle();
    }
    EXPECT_EQ(pass().taskPassPeriodID, period);
    EXPECT_EQ(pass().taskPassLevel, level);
    EXPECT_TRUE(pass().hasPurchaseSuperBP);
    EXPECT_FALSE(TaskPassManager::HasTaskPassUnclaimedReward()) << "all was paid when it ended";
}

TEST_F(Passes, TheGuideLeadsThroughTheTaskPassAndLetsGo) {
    using enum MergeGuideType;
    // The steps are set back before Wake so that they are open when the guide wakes. The walk over
    // map and board must then get past the third one and leave no mask over the screen.
    for (const auto step : {MergeGuide_33_0, MergeGuide_33_1, MergeGuide_33_2, MergeGuide_33_3,
                            MergeGuide_33_4, MergeGuide_33_5})
        GameManager::PlayerData->RestartTargetGuide(static_cast<int>(step));
    Wake({"TaskPass", "Guide"});
    visitor.GoToMap();
    visitor.GoToBoard();
    EXPECT_TRUE(
        GameManager::PlayerData->GetTargetGuideIsFinished(static_cast<int>(MergeGuide_33_2)));
    EXPECT_FALSE(Screens::IsMasked());
}

TEST_F(Passes, AWeeklyPassGoesOnOnceAClockThatWasWeeksAheadIsRight) {
    constexpr int Weeks = 28;
    Wake({"WeeklyPass"});
    visitor.Credit(MergeItemData(5, 5001, 1));
    visitor.ComeBackAt(visitor.Now().AddDays(Weeks));
    WeeklyPassModel::Instance().UpdateAfterEnergyRestore(true);
    EXPECT_FALSE(WeeklyPassModel::Instance().AnyWeeklyPassActivated());
    game.Sleep(-Weeks * 86400.0);
    game.Pass(2);
    // The pass must be active again without a restart, but the reward of this day was already paid
    // and must not come a second time; the next day has its own.
    EXPECT_TRUE(WeeklyPassModel::Instance().AnyWeeklyPassActivated()) << "on the same day";
    EXPECT_FALSE(WeeklyPassModel::Instance().HaveRewardToClaim()) << "today's was paid";
    visitor.ComeBackAt(visitor.Now().AddDays(1));
    EXPECT_TRUE(WeeklyPassModel::Instance().AnyWeeklyPassActivated());
    EXPECT_TRUE(WeeklyPassModel::Instance().HaveRewardToClaim());
    EXPECT_EQ(WeeklyPassModel::Instance().TotalEnergyStorageBoost(), 20);
}

TEST_F(Passes, AWeeklyPassDeliversEachDayHoweverLongADateWasWrong) {
    Wake({"WeeklyPass"});
    constexpr int Days = 5;
    // Returns how many daily rewards arrive in the five days after a wrong date. The reward of the
    // day of purchase is collected first and cleared from the credits. The two jumps add up to
    // hoursWrong: with 8 days ahead and 20 hours wrong, the clock goes 192 hours forward and then
    // 172 back.
    const auto deliveries = [&](int daysAhead, int hoursWrong, bool isTakenThere) {
        const WeeklyPass card = *WeeklyPassModel::Instance().FindPass(WeeklyPass::GoldenCard);
        const DateTime begin = visitor.Now();
        TakeOffer(card.shopPackageType);
        game.Restart();
        visitor.Settle();
        credited.clear();
        game.RestartAfter(daysAhead * 86'400.0);
        if (isTakenThere) visitor.Settle();
        game.RestartAfter((hoursWrong - daysAhead * 24) * 3600.0);
        visitor.Settle();
        // The visits are measured from begin and not from the present moment, so day 1 is 24 hours
        // after the purchase. hoursWrong has to stay below 24, or the first visit would itself
        // turn the clock back.
        for (int day = 1; day <= Days; ++day) {
            visitor.ComeBackAt(begin.AddDays(day));
            visitor.Settle();
        }
        // The seven days are over by then, so the next combination starts with a new card instead
        // of prolonging this one.
        visitor.ComeBackAt(begin.AddDays(14));  // the card has ended
        const MergeItemData reward = card.DailyRewards().front();
        return credited[KeyOf(reward)] / reward.itemNum;
    };
    for (const int hoursWrong : {1, 20})
        for (const int daysAhead : {0, 8, 40, 365})
            EXPECT_EQ(deliveries(daysAhead, hoursWrong, true), Days)
                << daysAhead << " days ahead for " << hoursWrong << " hours";
    for (const int daysAhead : {2, 5})
        EXPECT_EQ(deliveries(daysAhead, 20, false), Days)
            << daysAhead << " days ahead overnight, and closed before the reward was taken";
}

TEST_F(Passes, EachWeeklyPassKeepsWhatItHasDeliveredOvernightUnderAWrongDate) {
    Wake({"WeeklyPass"});
    const auto passes = []() -> WeeklyPassModel& { return WeeklyPassModel::Instance(); };
    enum { Golden = WeeklyPass::GoldenCard, Energy = WeeklyPass::EnergyCard };
    // Covers one card collected under the wrong date, both, none, and a date at which one card has
    // ended while the other, taken twice, still runs: 8 days are past the first 7 but within 14.
    const struct {
        int daysAhead;
        std::vector<int> takenThere;
        int energyCards = 1;  // a second one outlasts the other card by a week
    } cases[] = {{2, {Golden}}, {5, {Energy}}, {2, {Golden, Energy}}, {2, {}}, {8, {Energy}, 2}};
    for (const auto& one : cases) {
        SCOPED_TRACE(Format("{0} days ahead, {1} taken", one.daysAhead, one.takenThere.size()));
        const DateTime begin = visitor.Now();
        TakeOffer(passes().FindPass(Golden)->shopPackageType);
        for (int i = 0; i < one.energyCards; ++i)
            TakeOffer(passes().FindPass(Energy)->shopPackageType);
        game.Restart();
        visitor.Settle();
        ASSERT_FALSE(passes().HaveRewardToClaim());
        credited.clear();

        game.RestartAfter(one.daysAhead * 86'400.0);
        // Claims card by card, since settling would collect both and hide a mix-up between them.
        for (const int card : one.takenThere) passes().ClaimReward(card, {});
        game.RestartAfter((20 - one.daysAhead * 24) * 3600.0);
        visitor.Settle();
        constexpr int Days = 5;
        for (int day = 1; day <= Days; ++day) {
            visitor.ComeBackAt(begin.AddDays(day));
            visitor.Settle();
        }
        // Both cards may pay the same item, so what is due is summed by key. An equal count shows
        // that no day was lost and none was paid twice.
        std::map<std::string, int> due;
        for (const int card : {Golden, Energy})
            for (const MergeItemData& item : passes().FindPass(card)->DailyRewards())
                due[KeyOf(item)] += Days * item.itemNum;
        for (const auto& [item, count] : due) EXPECT_EQ(credited[item], count) << item;
        visitor.ComeBackAt(begin.AddDays(21));  // both have ended
        visitor.Settle();
    }
}

TEST_F(Passes, AWeeklyPassTakenOnADeviceThatHasLostItsDateHasAllItsDays) {
    Wake({"WeeklyPass"});
    // The pass is taken in 2015, and the right date then lies eleven years on. Counted from the
    // purchase it would be long over; it must have its full seven days at the corrected date and
    // then run normally, with 4 left after 3 days.
    game.RestartAfter(DateTime::Of(2015, 1, 1, 12).SecondsSince(visitor.Now()));
    const auto pass = [] { return *WeeklyPassModel::Instance().FindPass(WeeklyPass::GoldenCard); };
    TakeOffer(pass().shopPackageType);
    game.RestartAfter(DateTime::Of(2026, 5, 4, 12).SecondsSince(visitor.Now()));
    EXPECT_FALSE(pass().expired);
    EXPECT_EQ(pass().DaysLeft(), 7);
    game.RestartAfter(3 * 86'400);
    EXPECT_EQ(pass().DaysLeft(), 4);
}

TEST_F(Passes, TheLastRewardOfAWeeklyPassWaitsBeyondItsMidnightForTheNextGameDay) {
    Wake({"WeeklyPass"}, DateTime::Of(2026, 5, 4, 12));
    TakeOffer(WeeklyPassModel::Instance().FindPass(WeeklyPass::GoldenCard)->shopPackageType);
    // A card of 4 May covers the days to 10 May. Eight hours lead from 17:00 to 01:00 on 11 May:
    // midnight has passed, but the next game day, which begins in the afternoon, has not come, so
    // the last reward must remain.
    game.RestartAfter(DateTime::Of(2026, 5, 10, 17).SecondsSince(visitor.Now()));
    ASSERT_TRUE(WeeklyPassModel::Instance().HaveRewardToClaim());
    game.RestartAfter(8 * 3600);
    EXPECT_TRUE(WeeklyPassModel::Instance().HaveRewardToClaim());
}

TEST_F(Passes, AWeeklyPassBringsItsEnergyAlsoWhenSummerTimeBeginsOrEnds) {
    const TimeZone berlin(TimeZone::Berlin);
    Wake({"WeeklyPass"}, DateTime::Of(2027, 3, 26, 12));
    constexpr int Plain = MergeEnergyComponent::MaxRestoreEnergyNum;
    // Energy is emptied and refilled to the plain maximum, so what lies above it after the hour
    // away needs the room that the pass adds. The expected 20 is that room, filled to its end.
    const auto energyAfterAnHour = [this](DateTime evening) {
        visitor.ComeBackAt(evening);
        visitor.Settle();
        PlayerDataComponent& player = *GameManager::PlayerData;
        player.UseEnergy(player.GetEnergy());
        player.AddEnergy(Plain, PlayerDataComponent::EnergySource::Reward);
        game.Pass(130);  // one comes back
        game.RestartAfter(3600);
        return player.GetEnergy();
    };
    // Central Europe changes its clocks at 01:00 UTC on these two days. An hour that starts four
    // hours earlier ends before the change; one that starts 1800 seconds earlier runs across it.
    for (const DateTime change : {DateTime::Of(2027, 3, 28, 1), DateTime::Of(2027, 10, 31, 1)}) {
        visitor.ComeBackAt(change.AddDays(-1));
        visitor.Settle();
        TakeOffer(WeeklyPassModel::Instance().FindPass(WeeklyPass::GoldenCard)->shopPackageType);
        EXPECT_EQ(energyAfterAnHour(change.AddSeconds(-4 * 3600)), Plain + 20);
        EXPECT_EQ(energyAfterAnHour(change.AddSeconds(-1800)), Plain + 20) << change.ToIso();
    }
}

TEST_F(Passes, AWeeklyPassThatIsTakenAgainRunsSevenDaysLonger) {
    Wake({"WeeklyPass"});
    const auto pass = [] { return *WeeklyPassModel::Instance().FindPass(WeeklyPass::GoldenCard); };
    // Taken on day 5, the pass covers days 5 to 11, so day 8 has 4 left. On day 9 the 3 left and 7
    // new ones make 10, which reach to day 18, the last with 1. On day 20 it is over, and on day
    // 21 the count begins at 7 with nothing carried over.
    const struct {
        int day;
        bool isTaken;
        int daysLeft;  // 0: expired
    } cases[] = {{5, true, 7},   {8, false, 4},  {9, true, 10},
                 {18, false, 1}, {20, false, 0}, {21, true, 7}};
    for (auto& one : cases) {
        visitor.ComeBackAt(DateTime::Of(2026, 5, one.day, 12));
        visitor.Settle();
        if (one.isTaken) TakeOffer(pass().shopPackageType);
        EXPECT_EQ(pass().expired ? 0 : pass().DaysLeft(), one.daysLeft) << one.day;
        EXPECT_EQ(WeeklyPassModel::Instance().TotalEnergyStorageBoost() > 0, one.daysLeft > 0)
            << one.day;
    }
}

TEST_F(Passes, AWeeklyPassCountsItsDaysAlsoOnAnOpenScreen) {
    Wake({"WeeklyPass"});
    visitor.Credit(MergeItemData(5, 5001, 1));
    const auto& panel = Screens::Open<WeeklyPassRewardPanel>(game, WeeklyPass::GoldenCard);
    const auto& days = panel.validityTimeLocalize->Target();
    EXPECT_THAT(days.GetText(), testing::HasSubstr("7"));
    game.Sleep(12 * 3600);  // past midnight
    game.Pass(0.1);
    EXPECT_THAT(days.GetText(), testing::HasSubstr("6"));
}

TEST_F(Passes, AWeeklyPassPaysADayThatWasPlayedOnTheBoardAlone) {
    // Two minutes before 16:00, so the three minutes on the board cross into the next game day.
    Wake({"WeeklyPass"}, DateTime::Of(2026, 5, 4, 15).AddSeconds(58 * 60));
    const WeeklyPassModel& passes = WeeklyPassModel::Instance();
    TakeOffer(passes.FindPass(WeeklyPass::GoldenCard)->shopPackageType);
    visitor.GoToMap();
    visitor.Settle();
    ASSERT_FALSE(passes.HaveRewardToClaim());
    const MergeItemData reward = passes.FindPass(WeeklyPass::GoldenCard)->DailyRewards().front();
    credited.clear();

    visitor.GoToBoard();
    game.Pass(3 * 60);  // the day turns
    ASSERT_TRUE(passes.HaveRewardToClaim());
    // The board leaves the reward waiting; going to the map a day later must pay both the missed
    // day and the new one.
    game.RestartAfter(86'400);
    visitor.GoToMap();
    visitor.Settle();
    EXPECT_EQ(credited[KeyOf(reward)], 2 * reward.itemNum);
}

TEST_F(Passes, TheBarsCountWhatAWeeklyPassPaysByItself) {
    Wake({"WeeklyPass"});
    visitor.Credit(MergeItemData(5, 5001, 1));
    visitor.GoToBoard();
    WeeklyPassModel& passes = WeeklyPassModel::Instance();
    ASSERT_TRUE(passes.HaveRewardToClaim());
    const int diamonds = GameManager::PlayerData->GetDiamondNum();
    // Makes the refresh due at this moment, so OnNewDay acts without a day having to pass. It pays
    // the waiting reward without a panel that could release a held amount later, so the bar must
    // hold nothing back.
    passes.Data.nextWeeklyPassRewardRefreshTime = TimeUtil::UtcNow();
    passes.OnNewDay();
    EXPECT_GT(GameManager::PlayerData->GetDiamondNum(), diamonds);
    EXPECT_EQ(ItemModel::Instance().GetDiamondAdditional(), 0) << "the bar leaves diamonds out";
}

TEST_F(Passes, TheBarsWaitForThePanelOfWhatAClosingPopupPays) {
    Wake({"TaskPass"});
    auto& popup = Screens::Open<TaskPassMainMenuV2>(game);
    const PlayerDataComponent& player = *GameManager::PlayerData;
    const int coins = player.GetCurCoin();
    RewardManager::Instance().AddNeedGetReward(MergeItemData(1, 1002, 50), "Test");
    OfferFlow::CloseAndPresent(popup);
    // Starts from the coins before and keeps the highest value of the frames until the panel
    // shows, so even a brief early rise is caught. Once all is settled, the shown and the owned
    // number must agree again.
    int most = coins;
    EXPECT_TRUE(game.Until([&] {
        most = std::max(most, player.GetCurCoin());
        return RewardManager::Instance().IsPanelShown();
    }));
    EXPECT_EQ(most, coins);
    visitor.Settle();
    EXPECT_EQ(player.GetCurCoin(), coins + 50);
    EXPECT_EQ(player.GetCoinNum(), coins + 50);
}

TEST_F(Passes, TheScreenStaysDarkFromAPurchaseToWhatItPays) {
    Wake({"TaskPass"});
    const auto buy = [this] {
        OfferFlow::CloseAndPresent(Screens::Open<TaskPassMainMenuV2>(game));
    };
    RewardManager::Instance().AddNeedGetReward(MergeItemData(1, 1002, 50), "Test");
    buy();
    EXPECT_TRUE(game.Until([] {
        // Checked on each step of the wait, so a single bright frame between the popup and the
        // reward panel fails. The second call has nothing to pay, and there the darkness must lift
        // within 0.4 seconds.
        EXPECT_GT(DarknessOfScreen(), 0.5f);
        return RewardManager::Instance().IsPanelShown();
    }));
    visitor.Settle();
    buy();
    game.Pass(0.4);
    EXPECT_EQ(DarknessOfScreen(), 0) << "it pays nothing that is shown";
}

TEST_F(Passes, TheEnergyLadderPaysTheFreeRungThatDiamondsHaveOpened) {
    Wake({"EndlessEnergy"});
    // Speed cards come in one case: with two rungs taken, the third is free and waiting, and the
    // day's turn pays its 2 cards. Each later case begins at rung 0 because the turn before it has
    // set the index back.
    const struct { int rungsTaken, speedCards; } cases[] = {{0, 0}, {1, 0}, {2, 2}, {3, 0}};
    for (const auto& one : cases) {
        credited.clear();
        for (int i = 0; i < one.rungsTaken; ++i)
            GameManager::PlayerData->AddTodayEndlessEnergyRewardIndex();
        visitor.ComeBackAt(visitor.Now().AddDays(1));
        EXPECT_EQ(credited["1|1007"], one.speedCards) << one.rungsTaken << " rungs taken";
        EXPECT_EQ(GameManager::PlayerData->GetTodayEndlessEnergyRewardIndex(), 0);
    }
}

TEST_F(Passes, AnAdThatOutlastsTheDayPaysTheStepThatItShowed) {
    Wake({"AdPass"}, DateTime::Of(2026, 5, 4, 15).AddSeconds(50 * 60));
    LoadAnAd(game);
    visitor.GoToMap();
    AdsActivityManager::ClaimRewardAndStepToNext();
    game.Pass(32);
    credited.clear();
    ASSERT_TRUE(visitor.Open("AdsActivityEntrance", "AdsActivityPopUp"));
    game.Pass(2);
    visitor.Tap("watchAdsButton");
    game.Pass(1);
    ASSERT_TRUE(game.GetServices().ads->IsShowing());
    // The ad began a few minutes before 16:00, so a quarter of an hour carries it into the next
    // game day while it is still showing.
    game.Sleep(15 * 60);
    game.GetServices().ads->Finish();
    game.Pass(4);
    visitor.Settle();
    // One step was already claimed, so the popup showed row 2. Comparing the whole map also rules
    // out a second payment, and the index of 0 shows that the late ad has not used up a step of
    // the new day.
    const MergeItemData shown = TableOf<DTAdsActivity>()->GetSingleRow(2)->RewardItemData();
    EXPECT_EQ(credited, (std::map<std::string, int>{{KeyOf(shown), shown.itemNum}}));
    EXPECT_EQ(AdsActivityManager::AdsActivityClaimedIndex(), 0);
}

TEST_F(Passes, TheWayToTheNextAdIsThereOnceThePauseIsOver) {
    Wake({"AdPass"});
    visitor.GoToMap();
    visitor.Settle();
    AdsActivityManager::ClaimRewardAndStepToNext();
    game.Pass(2);
    // Two seconds after the claim the pause still runs; 32 seconds later its end reads as 0, which
    // stands for no pause, and the entrance must lead to the popup again.
    EXPECT_GT(AdsActivityManager::CoolDownEnd(), 0);
    game.Pass(32);
    EXPECT_EQ(AdsActivityManager::CoolDownEnd(), 0);
    EXPECT_TRUE(visitor.Open("AdsActivityEntrance", "AdsActivityPopUp"));
}
}  // namespace
