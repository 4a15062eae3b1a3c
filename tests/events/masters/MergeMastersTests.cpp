// The merge masters: the way in, their rounds, their rivals and the ranking.
#include "cards/CardCollectionModel.h"
#include "engine/draw/Text.h"
#include "engine/scene/Scene.h"
#include "events/fever/FeverModeManager.h"
#include "events/masters/MergeMastersModel.h"
#include "events/masters/screens/MergeMastersEntrances.h"
#include "events/masters/screens/MergeMastersMainMenu.h"
#include "events/masters/screens/MergeMastersRankWidgets.h"
#include "events/timedorder/TimeLimitedMergeTaskModel.h"
#include "map/menus/DecorationConfirmMenu.h"
#include "merge/ui/board/MergeBoardComposedBackground.h"
#include "merge/ui/board/MergeBoardLayoutController.h"
#include "services/language/LocalizedText.h"
#include "tables/DataTableComponent.h"
#include "tests/events/kit/MapEventTest.h"
#include "tests/harness/Visitor.h"
#include "ui/forms/FormFaults.h"
#include "ui/widgets/countdown/CountdownTimer.h"

namespace {
// ---- A rival alone

struct MastersRival : testing::Test {
    static constexpr std::int64_t Never = MergeMastersNPC::Never;
    DTMergeMasters table;
    std::vector<int> groups{1};

    MastersRival() {
        // Behaviour 1 works 100, rests 200, works 50 and cools down for 1000, so its cycle takes
        // 1350. Behaviour 2 works 1000 at a stretch without a pause, and behaviour 3 has no work
        // at all.
        table.mergeMastersNPCBehaviourData = {
            {1, 1000, "100|50", "200", 0}, {2, 0, "1000", "", 0}, {3, 0, "0", "0", 0}};
        // A task takes 120 of working time, which may spread over several periods, and brings 10
        // points.
        table.mergeMastersTaskData = {
            {.id = 1, .npcCompleteTime = 120, .masterScore = 10, .group = 1}};
    }
    // Its score at that time, and when that changes next.
    std::pair<int, std::int64_t> At(std::int64_t time, const std::string& text,
                                    MergeMastersMode mode = MergeMastersMode::Normal,
                                    int version = 1) {
        const RivalsRound round{table, groups, version, mode, 500, 100000};
        MergeMastersNPC rival;
        rival.periodDataString = text;
        rival.Update(round, time);
        return {rival.GetScore(round), rival.GetNextUpdateTime(round)};
    }
};

TEST_F(MastersRival, WorksOnlyInItsPeriodsAndBearsAnyTextOrTable) {
    using enum MergeMastersMode;
    const std::string fresh = "1#2#1#|0|0|1#|0|0|0|0|1";
    // The first task ends at 100 + 200 + 20 = 320 and counts only from 321. The second uses the 30
    // left until 350, waits until 1350 and needs 90 more, so it ends at 1440. In Easy mode
    // behaviour 2 takes over at 1350, so the third ends 120 later, at 1560.
    const struct {
        std::int64_t time;
        std::string text;
        MergeMastersMode mode;
        std::pair<int, std::int64_t> expected;
    } cases[] = {
        {320, fresh, Normal, {0, 320}},                           // 100 of work, a rest, 20 more
        {321, fresh, Normal, {10, 1440}},                         // 30, the cool-down, 90
        {1441, fresh, Normal, {20, 2760}},                        // 10, a rest, 50, cool-down, 60
        {1441, fresh, Easy, {20, 1560}},                          // another behaviour since 1350
        {321, "1#|7|99|77#|0|0|0|0|1", Normal, {10, 1440}},       // ids that the table lacks
        {9999, "3#|0|0|1#|0|0|0|0|3", Normal, {0, Never}},        // a behaviour without work
        {9999, "1#|0|0|1#|0|50|40|soon|1", Normal, {40, Never}},  // damaged
        {9999, "", Normal, {0, Never}},
    };
    // The message gives the case's index as a pointer difference, so each must stay a reference
    // into the array.
    for (const auto& each : cases)
        EXPECT_EQ(At(each.time, each.text, each.mode), each.expected) << "case " << &each - cases;
}

TEST_F(MastersRival, AnOldSaveFollowsTheCurveOfItsMode) {
    // Version 0 reads curves of time;score points: a shared beginning, then one for Normal and one
    // for Easy. At 21 the point at 20 has passed, so Normal has 9 and waits for 40, while Easy has
    // 6 and no further point.
    const std::string curves = "0;0#10;5#|20;9#40;30#|20;6#";
    EXPECT_EQ(At(21, curves, MergeMastersMode::Normal, 0), std::pair(9, std::int64_t{40}));
    EXPECT_EQ(At(21, curves, MergeMastersMode::Easy, 0), std::pair(6, Never));
}

// ---- In the game

struct Masters : MapEventTest {
    Visitor visitor{game};
    std::string finishedTwoWavesEarlier;

    // An hour into a round, with the main line's last order open.
    Masters() : MapEventTest("MergeMasters", DateTime::Of(2026, 5, 4, 17)) {
        // The finished IDs are taken at wave 98, before the move to wave 100, so that
        // ReopenTheMainLine can put the earlier state back.
        visitor.BecomePlayer(37, 98);
        finishedTwoWavesEarlier = Player().GetFinishedMergeTaskIds();
        visitor.BecomePlayer(37, 100);
        while (Orders().size() > 1) GameManager::MergeTask->FinishMergeTask(Orders().back());
        visitor.answers["MergeMastersReadyPanel"] = "confirmBtn";
    }
    static MergeMastersModel& Model() { return MergeMastersModel::Instance(); }
    static DTMergeMasters& Table() { return *TableOf<DTMergeMasters>(); }
    // Returned by reference, so a test that compares the orders before and after serving copies
    // them into its own Ids.
    static const Ids& Orders() { return GameManager::MergeTask->GetCurrentMergeTaskIds(); }
    // Serving the last order of the main line brings the invitation, and Settle lets the visitor
    // answer it. A failed ASSERT leaves only this method, not the test that called it.
    void Join() {
        visitor.ServeOrder();
        visitor.Settle();
        ASSERT_TRUE(Model().IsPlaying());
    }
    // As if an update had added orders.
    void ReopenTheMainLine() {
        // The orders change while the player is on the map, and Initialize takes them up before
        // the board opens. The wave must fit the saved IDs, hence 98. The answers are for the
        // offer to leave, which comes at the next visit to the map.
        visitor.GoToMap();
        Player().SetFinishedMergeTaskIds(finishedTwoWavesEarlier);
        Player().SetOrderSingleWaveRewardIndexAndProgress(98, 0);
        GameManager::MergeTask->Initialize();
        visitor.GoToBoard();
        visitor.answers["MergeMastersForceEndPanel"] = "endButton";
        visitor.answers["MergeMastersForceEndConfirmMenu"] = "confirmButton";
    }
};

TEST_F(Masters, TheLastOrderOfTheMainLineLeadsIntoRoundsThatGoOn) {
    // One order of the main line is still open, which keeps the masters shut.
    EXPECT_FALSE(Model().PlayerAvailable());
    Join();
    ASSERT_TRUE(Unit("MergeMastersMergeTopBarUnit"));
    const Ids firstGroup = Orders();
    ASSERT_EQ(Cards().size(), 7u);
    for (int id : firstGroup) {
        visitor.ServeOrder(id);
        visitor.Settle();
    }
    EXPECT_GT(Model().Data.score, 0);
    EXPECT_EQ(Model().Data.finishedGroupNum, 1);
    // Serving one order of the second group leaves six in progress, and these must outlast the
    // round.
    visitor.ServeOrder();
    const Ids inProgress = Orders();
    ASSERT_EQ(inProgress.size(), 6u);

    // The round ends while the ranking is open.
    const int round = Model().Data.currentRoundIndex;
    ASSERT_TRUE(visitor.Open("MergeMastersMergeTopBarUnit", "MergeMastersMainMenu"));
    game.Pass(6);
    SleepUntil(Model().Data.endTimestamp);
    game.Pass(1);
    visitor.Settle();
    EXPECT_EQ(Reports("MasterRank_Reward"), 1);
    EXPECT_EQ(Model().Data.currentRoundIndex, round + 1);
    EXPECT_EQ(Model().Data.score, 0);
    EXPECT_EQ(Orders(), inProgress);

    game.KillAndRestart();
    visitor.ServeOrder();
    EXPECT_GT(Model().Data.score, 0);
}

TEST_F(Masters, ARoundThatEndsOnTheOpenBoardIsPaidAndTheNextOrdersCome) {
    Join();
    // Stops a minute short of the end, so that the 62 seconds played on the open board cross it.
    SleepUntil(Model().Data.endTimestamp - 60);
    visitor.GoToBoard();
    game.Pass(62);
    ASSERT_TRUE(visitor.SettleUntil("MergeMastersMainMenu"));
    game.Pass(6);
    visitor.Settle();
    EXPECT_EQ(Reports("MasterRank_Reward"), 1);
    EXPECT_EQ(Cards().size(), Orders().size());
    EXPECT_FALSE(Bar().GetGameBarUnit(BarUnits::ComingSoon));
}

TEST_F(Masters, OrdersThatGoOnIntoTheNextRoundKeepTheirCardPacksAndThePostDog) {
    Join();
    auto& packs = CardCollectionModel::Instance().Data.taskID2StarNumDic;
    // Each order gets a pack, so that the served one can lose its entry while the others keep
    // theirs.
    for (int id : Orders()) packs[id] = 3;
    const int served = Orders().back();
    visitor.ServeOrder(served);
    visitor.Settle();
    const Ids goOn = Orders();
    auto& dog = TimeLimitedMergeTaskModel::Instance();
    dog.Data.currentTaskID = goOn.front();
    // Runs 600 seconds longer than the round, so that the dog's own time is not over at the check.
    dog.Data.currentEndTimestamp = Model().Data.endTimestamp + 600;

    SleepUntil(Model().Data.endTimestamp + 1);
    RevealBoard();
    visitor.Settle();
    ASSERT_EQ(Reports("MasterRank_Reward"), 1);
    ASSERT_EQ(Orders(), goOn);
    for (int id : goOn) EXPECT_TRUE(packs.contains(id)) << id;
    EXPECT_FALSE(packs.contains(served));
    EXPECT_TRUE(dog.IsActiveTask(goOn.front()));
}

TEST_F(Masters, WhoClosedTheInvitationIsLedIntoTheFirstRoundByTheEmptyBoard) {
    visitor.ServeOrder();
    // The restart comes before the invitation is answered, so it is the new session that shows it
    // and gets it closed.
    game.KillAndRestart();
    visitor.answers["MergeMastersReadyPanel"] = "closeButton";
    visitor.Settle();
    ASSERT_FALSE(Model().IsPlaying());
    visitor.answers["MergeMastersReadyPanel"] = "confirmBtn";
    visitor.GoToBoard();
    visitor.Settle();
    EXPECT_TRUE(Model().IsPlaying());
    EXPECT_EQ(Cards().size(), 7u);
}

TEST_F(Masters, ARankingThatStaysOpenOverTheEndShowsTheRankThatIsPaid) {
    Join();
    // 500 points put the player first for now. Rivals go on scoring until the end, so the final
    // rank is worse, and a list that was not refreshed would still show 1.
    Model().AddScore(500);
    ASSERT_TRUE(visitor.Open("MergeMastersMergeTopBarUnit", "MergeMastersMainMenu"));
    const auto& menu = *Visitor::FindShown<MergeMastersMainMenu>();
    const auto shownRank = [&] { return menu.rankList->topPlayerProp->rankText->GetText(); };
    ASSERT_EQ(shownRank(), "1");
    SleepUntil(Model().Data.endTimestamp);
    game.Pass(15);
    ASSERT_GT(Model().lastResult.rank, 1);
    EXPECT_EQ(shownRank(), std::to_string(Model().lastResult.rank));
}

TEST_F(Masters, TheRankAtTheCheckTimeDecidesTheDifficulty) {
    Join();
    // Each probe starts again from this copy, since UpdateNPCs changes the mode in the data.
    const MergeMastersModelData before = Model().Data;
    SleepUntil(before.npcCheckTimestamp + 1);
    Model().UpdateNPCs();
    Model().UpdateRankList();
    const Ids ranking = Model().GetRankList();
    const auto modeWithScoreOfRank = [&](int rank) {
        // Read before the data is put back, because the copy holds the rivals' progress from
        // before the check time. Ranks count from 1, the list from 0.
        const int score = Model().GetScoreOf(ranking[rank - 1]);
        Model().Data = before;
        Model().Data.score = score;
        Model().UpdateNPCs();
        return Model().Data.mode;
    };
    EXPECT_EQ(modeWithScoreOfRank(1), MergeMastersMode::Hard);
    EXPECT_EQ(modeWithScoreOfRank(13), MergeMastersMode::Normal);
    EXPECT_EQ(modeWithScoreOfRank(29), MergeMastersMode::Easy);
}

TEST_F(Masters, EveryRivalWorksInEveryMode) {
    const MergeMastersScheduleData& schedule = *Table().GetCurrSchedule();
    // A behaviour's ID is the rival's index plus the offset of the mode, so the table needs
    // npcNumber IDs in a row from each offset.
    for (const int offset : {schedule.normalNPCBehaviourOffset, schedule.easyNPCBehaviourOffset,
                             schedule.hardNPCBehaviourOffset})
        for (int rival = 0; rival < schedule.npcNumber; ++rival)
            EXPECT_TRUE(Table().FindBehaviour(rival + offset)) << rival << " + " << offset;
}

TEST_F(Masters, TheirFirstOrdersStartTheFeversChallenge) {
    ABTestModel::Instance().Data.feverModeAndGeneratorCD_20260803 = 2;
    Join();
    EXPECT_EQ(FeverModeManager::Instance().RecentFeverMode(), FeverModeEnum::ChallengingFeverMode);
}

TEST_F(Masters, AGroupThatIsServedWithinTheFeverLeadsToTheRelayHoweverLateTheNextIsSeen) {
    ABTestModel::Instance().Data.feverModeAndGeneratorCD_20260803 = 2;
    Join();
    // The whole group is finished inside the fever, and the game closes before the player looks at
    // the next one. Three hours away must not cost the relay.
    FeverModeManager::Instance().EnterFeverMode();
    visitor.Settle();
    while (Orders().size() > 1) GameManager::MergeTask->FinishMergeTask(Orders().back());
    visitor.ServeOrder();
    game.KillAndRestart();
    game.Sleep(3 * Hour);
    visitor.GoToBoard();
    visitor.Settle();
    EXPECT_EQ(FeverModeManager::Instance().RecentFeverMode(),
              FeverModeEnum::ChallengingFeverRelayMode);
}

TEST_F(Masters, ARoundIsPaidByItsOwnScheduleWhenANewerOneHasBegun) {
    Join();
    // Enough points to be first. The prize is copied while the schedule still has its old ID,
    // because a lookup under the new one would find no rewards.
    Model().AddScore(1000000);
    const std::vector<MergeItemData> firstPrize = Model().GetRewardsOf(1);
    Table().mergeMastersScheduleData.front().scheduleID = 2;  // which has no rewards
    SleepUntil(Model().Data.endTimestamp);
    RevealBoard();
    visitor.Settle();
    EXPECT_EQ(paid["MergeMasters"], firstPrize);
    EXPECT_EQ(Model().Data.recentSchedule, 2);
}

TEST_F(Masters, APlayerWhoLeavesForNewOrdersGetsTheLastPrizeAndTheMainLine) {
    Join();
    // Even with a winning score, leaving early pays only the prize of rank 31.
    Model().AddScore(1000000);
    ReopenTheMainLine();
    visitor.GoToMap();
    EXPECT_EQ(paid["MergeMasters"], Model().GetRewardsOf(31));
    EXPECT_FALSE(Model().MergeMastersStarted());
    visitor.GoToBoard();
    // An order of the masters has the ID 1000 plus that of its task, so a lowest card above 10000
    // means that the main line is back.
    EXPECT_GT(std::ranges::min(Cards()), 10000);
}

TEST_F(Masters, ARankingThatFailsToOpenLeavesNothingWaitingForIt) {
    Join();
    visitor.GoToMap();
    FormFaults::FailOnce({"MergeMastersMainMenu"});
    visitor.Tap("MergeMastersMapTopEntrance");
    game.Pass(1);
    // False means that the fault is used up, so the ranking really was asked for.
    EXPECT_FALSE(FormFaults::TakeFault("MergeMastersMainMenu"));
    EXPECT_FALSE(Model().ignoreUpdate);

    // The offer to leave closes before the ranking fails, and comes again.
    ReopenTheMainLine();
    // Now the failure comes while leaving. No step may stay open, the player remains in the
    // masters, and the next visit to the map brings the offer again and ends them.
    FormFaults::FailOnce({"MergeMastersMainMenu"});
    visitor.GoToMap();
    EXPECT_FALSE(FormFaults::TakeFault("MergeMastersMainMenu"));
    EXPECT_EQ(GameRun::OpenStep(), "");
    EXPECT_TRUE(Model().MergeMastersStarted());
    visitor.GoToBoard();
    visitor.GoToMap();
    EXPECT_FALSE(Model().MergeMastersStarted());
}

TEST_F(Masters, ARoundThatBeginsOnABoundaryLastsItsWholeTime) {
    MergeMastersScheduleData& schedule = Table().mergeMastersScheduleData.front();
    // Exactly 50 rounds after the start, the 51st begins. Taking this second as the end of the
    // 50th would leave a round without any time.
    SleepUntil(schedule.StartMomentTimeStamp() + 50 * schedule.RoundSeconds());
    Model().StartActivity();
    EXPECT_EQ(Model().Data.endTimestamp, Now() + schedule.RoundSeconds());
    EXPECT_EQ(Model().Data.currentRoundIndex, 51);
    schedule.roundTime = 0;  // counts as an hour
    Model().StartActivity();
    EXPECT_EQ(Model().Data.endTimestamp, Now() + Hour);
}

TEST_F(Masters, ARoundThatAClockAheadHasBegunIsPaidOnceTheDateIsRight) {
    Join();
    const auto settleRound = [this] {
        visitor.GoToMap();
        // The ranking need not come up, so the extra seconds for it are played only when it does.
        if (visitor.SettleUntil("MergeMastersMainMenu")) game.Pass(8);
        visitor.Settle();
    };
    game.Sleep(80 * Day);
    settleRound();
    ASSERT_EQ(Reports("MasterRank_Reward"), 1);
    visitor.GoToBoard();
    visitor.ServeOrder();
    // The round joined on the wrong date now ends about 80 days or more ahead. After four daily
    // visits the player must be in a round that ends within 3 days, instead of waiting for the far
    // one.
    game.Sleep(-80 * Day);
    for (int day = 0; day < 4; ++day) visitor.ComeBackAt(visitor.Now().AddDays(1));
    settleRound();
    EXPECT_EQ(Reports("MasterRank_Reward"), 1);
    EXPECT_LE(Model().Data.endTimestamp, Now() + 3 * Day);
}

TEST_F(Masters, TheEntranceCountsDownEachRoundButNotTheYearsOfTheSchedule) {
    const auto secondsShown = [this] {
        visitor.GoToMap();
        const auto& timer = Scene::Root().FindBeneath<MergeMastersMapTopEntrance>()->countDownTimer;
        // A hidden timer reads as 0 whatever time it holds, so one number covers both the missing
        // and the finished countdown.
        return timer->GetObject().IsActiveSelf() ? timer->LeftSeconds() : 0;
    };
    EXPECT_EQ(secondsShown(), 0);
    visitor.GoToBoard();
    Join();
    EXPECT_GT(secondsShown(), 0);
    visitor.GoToBoard();
    SleepUntil(Model().Data.endTimestamp + 1);
    visitor.Settle();
    EXPECT_GT(secondsShown(), 0) << "in the round that follows";
}

TEST_F(Masters, TheEntranceOnTheOpenMapCountsDownTheNextRound) {
    Join();
    visitor.GoToMap();
    // One second short of the end, so that the round changes while the map stays open and the
    // entrance is not built anew by a visit.
    SleepUntil(Model().Data.endTimestamp - 1);
    game.Pass(3);
    if (visitor.SettleUntil("MergeMastersMainMenu")) game.Pass(6);
    visitor.Settle();
    EXPECT_GT(Model().Data.endTimestamp, Now());
    EXPECT_GT(
        Scene::Root().FindBeneath<MergeMastersMapTopEntrance>()->countDownTimer->LeftSeconds(), 0);
}

TEST_F(Masters, AGroupThatTheTableHasLostGivesWayToTheNextOne) {
    Join();
    const int kept = Table().mergeMastersTaskData.back().group;
    // Only the middle group is in the table. With none finished, 998 is skipped; with 2 finished
    // the turn is at 999, and going round past 998 leads to the same group. A list of nothing but
    // lost groups must still give orders.
    Model().Data.groupIDList = {998, kept, 999};
    const Ids fromKept = Model().GetCurrentGroupTasks();
    EXPECT_EQ(fromKept.back(), 1000 + Table().mergeMastersTaskData.back().id);
    Model().Data.finishedGroupNum = 2;  // the list begins anew
    EXPECT_EQ(Model().GetCurrentGroupTasks(), fromKept);
    Model().Data.groupIDList = {999};
    EXPECT_FALSE(Model().GetCurrentAvailableTasks().empty());
}

TEST_F(Masters, WhoLacksCoinsIsNotToldThatTheirOrdersBringSome) {
    const auto advice = [this] {
        visitor.GoToMap();
        GameManager::UI->ShowUIForm("DecorationNotEnoughCoinMenu");
        game.Pass(1);
        const std::string term =
            Visitor::FindShown<DecorationNotEnoughCoinMenu>()->infoText->GetTerm();
        visitor.Settle();
        visitor.GoToBoard();
        return term;
    };
    EXPECT_EQ(advice(), "UI.Decoration.NeedCoins");
    Join();
    EXPECT_EQ(advice(), "UI.Decoration.NeedCoins_Alt");
}

TEST_F(Masters, TheClassicBackgroundWearsTheirLook) {
    visitor.GoToBoard();
    // Set before Join, so that the look is put on the classic background. The usual frame and
    // their picture are kept to show that the look comes off again when the masters end.
    Form().useValidationComposedBackground = false;
    const PicturePtr usualFrame = Form().chessBoardBgImg->GetPicture();
    Join();
    const PicturePtr theirs = Form().normalBGImage->GetPicture();
    ASSERT_TRUE(theirs);
    EXPECT_FALSE(Form().boardLayout->background->IsActive());
    EXPECT_NE(Form().chessBoardBgImg->GetPicture(), usualFrame);
    Model().EndActivity();
    Settle();
    EXPECT_NE(Form().normalBGImage->GetPicture(), theirs);
    EXPECT_EQ(Form().chessBoardBgImg->GetPicture(), usualFrame);
}
}  // namespace
