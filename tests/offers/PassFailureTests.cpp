// Passes whose popup, record or table is not as it should be, and the end of a day in mid-action.
#include <gtest/gtest.h>

#include "ads/AdsComponent.h"
#include "offers/catalogue/DTShopPackageData.h"
#include "offers/passes/ads/AdsActivityManager.h"
#include "offers/passes/energy/EndlessEnergyMenu.h"
#include "offers/passes/piggy/PiggyBankManager.h"
#include "offers/passes/task/TaskPassManager.h"
#include "offers/passes/weekly/WeeklyPassModel.h"
#include "player/PlayerDataComponent.h"
#include "player/behaviour/PlayerBehaviorModel.h"
#include "player/behaviour/taskpass/DTTaskPassLevel.h"
#include "player/fronts/TutorialFront.h"
#include "plugins/BoardBehaviours.h"
#include "plugins/CustomContentBehaviourCollection.h"
#include "services/remote/FirebaseComponent.h"
#include "tests/harness/ExpectedErrors.h"
#include "tests/harness/GiveTable.h"
#include "tests/harness/Screens.h"
#include "tests/harness/ScriptedServices.h"
#include "tests/lives/offers/OfferLives.h"
#include "tests/offers/OfferTest.h"
#include "ui/buttons/DelayButton.h"

namespace {
using OfferLives::Show;

// Shared steps for passes that meet trouble. Its helpers bring the game to a late hour, load and
// play an ad, and open the energy ladder.
struct PassFailures : OfferTest {
    static PlayerTaskPassData& Pass() { return PlayerBehaviorModel::Instance().Data.TaskPassData; }

    // A few minutes before the game's day ends.
    void WakeLate(const std::string& feature) {
        // 15:00 and 50 minutes is 15:50. The tests that sleep 15 minutes from here land after
        // 16:00, on the next day of the game.
        Wake({feature}, DateTime::Of(2026, 5, 4, 15).AddSeconds(50 * 60));
    }
    // The services are started before an ad is requested, and the 12 seconds give it time to
    // arrive. Without an ad loaded, the button in WatchAnAd has nothing to show.
    void LoadAnAd() {
        GameManager::Firebase->InitFirebaseApp();
        GameManager::Ads->RequestAds();
        game.Pass(12);
    }
    // The ad begins, and ends after something has happened.
    void WatchAnAd(const std::function<void()>& meanwhile) {
        visitor.Tap("watchAdsButton");
        game.Pass(1);
        // A fatal failure leaves only this helper and not the test that called it. The action
        // passed in is then skipped.
        ASSERT_TRUE(game.GetServices().ads->IsShowing());
        meanwhile();
        game.Pass(2);
        game.GetServices().ads->Finish();
        game.Pass(4);
    }
    // The flag is set before the menu for missing energy is asked for, and that request then leads
    // to the endless ladder.
    void OpenLadder() {
        PlayerBehaviorModel::Instance().Data.ShopData.todayUseEndlessRewardPanel = true;
        GameManager::UI->ShowNoEnergyMenu(true, false);
        ASSERT_TRUE(visitor.SettleUntil("EndlessEnergyMenu"));
        game.Pass(1);
    }
};

// ---- Popups

// Another feature's step of the tutorial runs.
struct OtherLesson : TutorialFront, Singleton<OtherLesson> {
    // The flag is static and outlives the test, so whoever sets it has to clear it again.
    static inline bool runs = false;
    MergeGuideType CurrentStep() const override {
        return runs ? MergeGuideType::MergeGuide_40_3 : MergeGuideType::None;
    }
};

// The opening menu's step may end only after the pass it leads to has been left. Another lesson
// running at the moment of the tap must not keep the pass from opening.
TEST_F(PassFailures, TheOpeningMenuLeadsToThePassAlsoWhileAnotherLessonRuns) {
    Wake({"TaskPass"});
    TutorialFront::Install<OtherLesson>();
    bool hasStepEnded = false;
    auto& menu = Screens::Open(game, "TaskPassOpenEndMenuV2", true);
    menu.onHideCompleteAction.Append(Always([&] { hasStepEnded = true; }));
    OtherLesson::runs = true;
    visitor.Tap("confirmButton");
    game.Pass(2);
    // The lesson ends before the screens are settled, so only the moment of the confirmation falls
    // under it.
    OtherLesson::runs = false;
    EXPECT_TRUE(Visitor::FindShown("TaskPassMainMenuV2"));
    EXPECT_FALSE(hasStepEnded);
    visitor.Settle();
    EXPECT_TRUE(hasStepEnded);
}

// Counts the forms of the pass that appear on the way to the map, after the menu has been shown
// once. None may come a second time.
TEST_F(PassFailures, APassThatTheTutorialHasAnnouncedIsNotAnnouncedAgainOnTheMap) {
    Wake({"TaskPass"});
    // Both marks are cleared first. If they were already set, nothing would be announced in any
    // case and the count of 0 would prove nothing.
    Pass().isTaskPassOpenMenuShown = Pass().isTaskPassEveryDayTaskShown = false;
    Screens::Open(game, "TaskPassOpenEndMenuV2", true);
    visitor.Settle();
    int announced = 0;
    visitor.useScreen = [&](UIForm& form) {
        announced += form.GetObject().GetName().starts_with("TaskPass");
        return false;
    };
    visitor.GoToMap();
    EXPECT_EQ(announced, 0);
}

// Without a weekly pass or a running bank, and with both levels of the task pass bought, none of
// the four has anything to show. Each has to step aside and leave the board at rest.
TEST_F(PassFailures, PopupsThatHaveNothingToShowLeaveThePlayerAlone) {
    Wake({"WeeklyPass", "PiggyBank", "TaskPass"});
    Pass().hasPurchaseBP = Pass().hasPurchaseSuperBP = true;
    for (const char* form : {"WeeklyPassDailyRewardPanel", "PiggyBankPopUp",
                             "PiggyBankLastChanceMenu", "TaskPassPurchaseMenuV2"}) {
        EXPECT_FALSE(Show(visitor, form)) << form;
        EXPECT_TRUE(Visitor::IsBoardAtRest()) << form;
    }
}

// The bank is filled, its popup opens as a step of the queue, and the bank then ends beneath it.
// The purchase must bring nothing, and the step must still end, or the queue would stay blocked.
TEST_F(PassFailures, ABankThatEndsUnderItsPopupPaysNothingAndEndsTheStep) {
    Wake({"PiggyBank"});
    PiggyBankManager& bank = PiggyBankManager::Instance();
    bank.StartActivity();
    bank.SpendEnergy(5000);
    GameManager::UI->HideUIForm("MergeMainBoard");
    ASSERT_TRUE(visitor.SettleUntil("PiggyBankPopUp"));
    EXPECT_NE(GameRun::OpenStep(), "");
    bank.EndActivity(false);
    game.Pass(1);  // an earlier tap was meant for the map
    visitor.Tap("buyButton");
    game.Pass(2);
    EXPECT_EQ(GameRun::OpenStep(), "");
    EXPECT_TRUE(credited.empty());
}

// One level holds eight rewards, four kinds twice each. Both buttons that might pay are tapped,
// and every kind has to arrive exactly twice: the whole level once.
TEST_F(PassFailures, ALevelWithMoreRewardsThanAColumnHoldsIsPaidOnce) {
    Wake({"TaskPass"});
    // Only the first row of a copy is changed, so the other levels stay as they are. The row
    // carries the player's own reward group, without which it would not apply to this player.
    DTTaskPassLevel levels = *TableOf<DTTaskPassLevel>();
    TaskPassLevelData crowded;
    crowded.rewardGroupID = GameManager::PlayerData->GetTaskPassRewardGroupID();
    crowded.score = 100;
    crowded.reward = "1|1002|1;1|1003|1;1|1004|1;1|1007|1;1|1002|1;1|1003|1;1|1004|1;1|1007|1";
    levels.taskPassLevelData[0] = crowded;
    GiveTable(std::move(levels));
    ASSERT_TRUE(visitor.Open("TaskPassEntranceUnitV2", "TaskPassMainMenuV2"));
    game.Pass(2);
    visitor.Tap("leftRewardClaimButton");
    visitor.Tap("leftRewardButton");
    visitor.Settle();
    EXPECT_EQ(credited, (std::map<std::string, int>{
                            {"1|1002", 2}, {"1|1003", 2}, {"1|1004", 2}, {"1|1007", 2}}));
}

// The chest is full at the moment the super pass is bought, and it must still wait for a tap of
// the player.
TEST_F(PassFailures, TheUpgradeToTheSuperPassOpensNoChestByItself) {
    Wake({"TaskPass"});
    Pass().hasPurchaseBP = true;
    ASSERT_TRUE(visitor.Open("TaskPassEntranceUnitV2", "TaskPassMainMenuV2"));
    game.Pass(2);
    // The points are set while the menu is already open, so the chest becomes full between its
    // opening and the upgrade.
    Pass().taskBonusPointV2 = TaskPassManager::GetBonusPointThreshold();
    ASSERT_TRUE(visitor.Open("upgradeButton", "TaskPassPurchaseMenuV2"));
    visitor.Tap("superVIPPurchaseButton");
    visitor.Settle();
    EXPECT_TRUE(Pass().hasPurchaseSuperBP);
    EXPECT_FALSE(Pass().todayClaimedBonusPointChestV2);
}

// ---- Records and tables

TEST_F(PassFailures, OffersThatTheCatalogueLacksMarkNothing) {
    // Four popups try to sell from an empty catalogue. Each has to open, take the tap and close,
    // and afterwards no record may show a purchase.
    Wake({"TaskPass", "RoyalPass", "PiggyBank", "AdPass"});
    // The bank must be full before its popup can offer anything, and it has to be full still when
    // the refused purchase is over.
    PiggyBankManager::Instance().StartActivity();
    PiggyBankManager::Instance().SpendEnergy(5000);
    GiveTable(DTShopPackageData());
    ExpectError("The catalogue has no package");
    // The 7 is handed to the form as the area of the level pass, and the same area is asked about
    // at the end.
    const struct {
        const char *form, *button;
        Value userData;
    } cases[] = {{"TaskPassPurchaseMenuV2", "purchaseButton", {}},
                 {"PlayerLevelPassPurchaseMenu", "purchaseButton", 7},
                 {"PiggyBankPopUp", "buyButton", {}},
                 {"AdsActivityPopUp", "buyButton", {}}};
    for (auto& one : cases) {
        ASSERT_TRUE(Show(visitor, one.form, one.userData)) << one.form;
        EXPECT_TRUE(visitor.Tap(one.button)) << one.form;
        visitor.Settle();
        EXPECT_TRUE(Visitor::IsBoardAtRest()) << one.form;
    }
    EXPECT_TRUE(credited.empty());
    EXPECT_FALSE(Pass().hasPurchaseBP);
    EXPECT_FALSE(GameManager::PlayerData->GetTargetBPAreaIsBought(7));
    EXPECT_EQ(PiggyBankManager::Instance().IsFullState(), PiggyBankManager::Full);
    EXPECT_EQ(AdsActivityManager::AdsActivityClaimedIndex(), 0);
}

// Quests that are due for a new draw are settled by the first read of the points. The second read
// must give 75 again, not add the finished quest once more.
TEST_F(PassFailures, QuestsThatAreStillToBeDrawnSettleTheOldOnesOnce) {
    Wake({"TaskPass"});
    TaskPassManager::Instance().UpdateTask(TaskPassTaskType::Merge_2, 60);
    Pass().hasPurchaseSuperBP = true;
    // A refresh moment of 0 makes the quests due for a new draw.
    Pass().refreshTimeStamp = 0;
    for (int read = 0; read < 2; ++read) {
        EXPECT_EQ(GameManager::PlayerData->GetTaskPassPoint(), 75);
        EXPECT_TRUE(TaskPassManager::GetAllFinishedDailyTasks().empty());
    }
    // With an empty table of periods nothing can be drawn, and the record must say so instead of
    // reporting a refresh.
    GiveTable(DTTaskPassPeriod());
    Pass().refreshTimeStamp = 0;
    EXPECT_FALSE(Pass().CheckDataNeedRefresh()) << "nothing was drawn";
}

// Each case writes one impossible value, saves it and kills the game, so the next start has to
// read it. The pass must open all the same, with its level and end back within reason.
TEST_F(PassFailures, AbsurdRecordsCostAPassItsProgressAtMost) {
    using Spoil = void (*)(PlayerTaskPassData&);
    constexpr Spoil cases[] = {
        [](PlayerTaskPassData& pass) { pass.taskPassLevel = INT32_MAX; },
        [](PlayerTaskPassData& pass) { pass.taskPassAnimLevel = INT32_MAX; },
        [](PlayerTaskPassData& pass) { pass.newTaskPassPoint = INT32_MAX; },
        [](PlayerTaskPassData& pass) { pass.taskIDProgressDic[7] = INT32_MAX; },
        [](PlayerTaskPassData& pass) { pass.endTimeStampInSecond = INT64_MAX; },
    };
    Wake({"TaskPass"});
    for (auto& spoil : cases) {
        // The distance from the start of the array is the number of the case, which names the
        // failing one since the functions have no names.
        SCOPED_TRACE(testing::Message() << &spoil - cases);
        spoil(Pass());
        PlayerBehaviorModel::Instance().SaveToLocal();
        game.Frame();
        game.KillAndRestart();
        visitor.GoToMap();
        visitor.GoToBoard();
        EXPECT_TRUE(visitor.Open("TaskPassEntranceUnitV2", "TaskPassMainMenuV2"));
        visitor.Settle();
        EXPECT_LT(Pass().taskPassLevel, 10);
        EXPECT_LT(Pass().endTimeStampInSecond, DateTime::Of(2026, 7, 1).UnixSeconds());
    }
}

// The reward is marked as taken and its next refresh lies far ahead. On the following day it has
// to be there again, and the boost of 20 must not be lost.
TEST_F(PassFailures, AbsurdMomentsInTheWeeklyPassesRecordKeepNoRewardAway) {
    Wake({"WeeklyPass"});
    visitor.Credit(MergeItemData(5, 5001, 1));
    int day = 5;
    // The year 9999 is plainly absurd, while 1 August 2026 is a believable moment that merely lies
    // too far ahead. The two rounds take place on 5 and 6 May.
    for (const DateTime ahead : {DateTime::Of(9999, 1, 1), DateTime::Of(2026, 8, 1)}) {
        WeeklyPassModelData& record = WeeklyPassModel::Instance().Data;
        record.weeklyPasses[0].dailyRewardTaken = true;
        record.nextWeeklyPassRewardRefreshTime = ahead;
        record.lastWeeklyPassRefreshTimestamp = INT64_MAX;
        WeeklyPassModel::Instance().SaveToLocal();
        game.Frame();
        visitor.ComeBackAt(DateTime::Of(2026, 5, day++, 17));
        EXPECT_TRUE(WeeklyPassModel::Instance().HaveRewardToClaim());
        EXPECT_EQ(WeeklyPassModel::Instance().TotalEnergyStorageBoost(), 20);
    }
}

// Counts what it is told in a static sum that outlives the test, so the sum has to be cleared
// before use.
struct QuestCounter : GeneralTaskPassTaskBehaviour {
    static inline int heard = 0;
    bool Active() const override { return true; }
    void UpdateTask(TaskPassTaskType, int count, bool) override { heard += count; }
};
// Fails in place of counting, as a counter might whose table is missing.
struct BrokenQuestCounter : QuestCounter {
    void UpdateTask(TaskPassTaskType, int, bool) override { throw std::runtime_error("no table"); }
};

TEST_F(PassFailures, AQuestCounterThatFailsLeavesTheMergeAndTheOthersAlone) {
    Wake({"TaskPass"});
    auto& content = CustomContentBehaviourCollection::Instance();
    // The failing counter is added ahead of the healthy one. An exception that ended the round
    // would show in the count of the second, in the merge or in the pass's own quest.
    content.Add<BrokenQuestCounter>();
    content.Add<QuestCounter>();
    QuestCounter::heard = 0;
    ExpectError("quest counter");
    visitor.MergeTwo();
    EXPECT_EQ(QuestCounter::heard, 1);
    EXPECT_EQ(GameManager::PlayerData->GetTaskIDProgress(2), 1);
}

// With no prices the pass cannot be offered, yet one that is credited must still be granted with
// its full seven days and its first reward.
TEST_F(PassFailures, AWeeklyPassIsGrantedAlsoWhileNoPriceIsKnown) {
    Wake({"WeeklyPass"});
    WeeklyPassModel& model = WeeklyPassModel::Instance();
    GiveTable(DTShopPackageData());
    // The record is emptied after the catalogue, so nothing remains from the time when prices were
    // known.
    model.Data = {};
    EXPECT_FALSE(model.Available());
    visitor.Credit(MergeItemData(5, 5001, 1));
    ASSERT_TRUE(model.FindPass(WeeklyPass::GoldenCard));
    EXPECT_EQ(model.FindPass(WeeklyPass::GoldenCard)->DaysLeft(), 7);
    EXPECT_TRUE(model.HaveRewardToClaim());
}

// ---- The day ends

TEST_F(PassFailures, EnergyLadderClosesWhenTheDayEndsDuringAClaim) {
    // The day ends while a claimed reward is still on its way. The ladder has to close and lift
    // its mask, and the 10 energy must arrive exactly once.
    WakeLate("EndlessEnergy");
    OpenLadder();
    game.TapOn(Visitor::FindShown<EndlessEnergyMenu>()->propList[0]->freeButton->GetObject());
    // Waits for the first credit only, so the claim is still in progress and the mask still lies
    // over the screen when the day ends.
    ASSERT_TRUE(game.Until([&] { return credited["1|1004"] > 0; }));
    EXPECT_TRUE(Screens::IsMasked());
    game.Sleep(15 * 60);
    game.Pass(2);
    EXPECT_FALSE(Visitor::FindShown("EndlessEnergyMenu"));
    EXPECT_FALSE(Screens::IsMasked());
    EXPECT_EQ(credited["1|1004"], 10);
}

TEST_F(PassFailures, AnAdOfTheLadderThatOutlastsTheDayPays) {
    // The day ends while the ad covers the ladder. The menu may be gone by the time the ad
    // finishes, but the reward of 25 is owed all the same.
    WakeLate("EndlessEnergy");
    LoadAnAd();
    OpenLadder();
    WatchAnAd([&] {
        game.Sleep(15 * 60);
        game.Pass(1);
        // Recycled forms are destroyed as well, so the payment cannot depend on the menu that
        // started the ad.
        GameManager::UI->ReleaseAllRecycledUIForm();
    });
    EXPECT_FALSE(Visitor::FindShown("EndlessEnergyMenu"));
    EXPECT_EQ(credited["1|1004"], 25);
}

// Presses the back key during an ad, once from the energy ladder and once from the ad pass. Both
// rewards must come, and no step may be left open in the queue.
TEST_F(PassFailures, ABackKeyWhileAnAdPlaysCostsNoReward) {
    Wake({"AdPass", "EndlessEnergy"});
    LoadAnAd();
    OpenLadder();
    WatchAnAd([&] { game.Back(); });
    EXPECT_EQ(credited["1|1004"], 25);
    visitor.GoToMap();
    game.Pass(5);  // the next ad
    ASSERT_TRUE(visitor.Open("AdsActivityEntrance", "AdsActivityPopUp"));
    game.Pass(2);
    WatchAnAd([&] { game.Back(); });
    // The index moves from 0 to 1 when the first reward of the ad pass is claimed, which shows
    // that the ad was counted once.
    EXPECT_EQ(AdsActivityManager::AdsActivityClaimedIndex(), 1);
    visitor.Settle();
    EXPECT_EQ(GameRun::OpenStep(), "");
}
}  // namespace
