/*
 * Plays duels of the penguin contest against opponents whose hits follow a timetable. A round
 * starts with StartContest, contest score buys throws, and the player's hit points are worked out
 * from the time passed since the start, so a duel goes on while the game is closed and can be put
 * right when the clock is. Wins add to a reward score that opens stages with prizes. PenguinRules
 * replaces the drawn opponent's curve by one hit an hour, which lets Wait decide how a round ends.
 * Later tests open the menu and check that its scenes, masks and popups keep up with the stored
 * duel.
 */
#include <gmock/gmock.h>

#include "engine/motion/Skeleton.h"
#include "events/penguin/PenguinContestManager.h"
#include "events/penguin/screens/PenguinCombatView.h"
#include "events/penguin/screens/PenguinContestMainMenu.h"
#include "events/penguin/screens/PenguinContestProgressBar.h"
#include "events/penguin/screens/PenguinContestWheel.h"
#include "events/penguin/screens/PenguinPrizePanel.h"
#include "events/penguin/screens/PenguinScreens.h"
#include "map/MapTopPanelManager.h"
#include "player/fronts/TutorialFront.h"
#include "rewards/RewardManager.h"
#include "services/language/LocalizedText.h"
#include "tests/events/kit/contest/ContestTest.h"

using testing::ElementsAre;

namespace {
TEST(PenguinOpponents, ArePickedOneFromEachPoolThatHasAny) {
    DTPenguinContest table;
    // Weight 0 rules out opponent 5, so the pick from pool 1 is certain despite the draw. Pool 2
    // has no rows and is skipped, and the result keeps the order in which the pools were asked
    // for.
    table.PenguinContestAIPoolConfig = {{.PoolID = 1, .ID = 5, .weight = 0},
                                        {.PoolID = 1, .ID = 6, .weight = 3},
                                        {.PoolID = 3, .ID = 7, .weight = 1}};
    std::vector<int> picked;
    for (const RivalKindData* kind : table.PickRandomAIsFromPools({3, 2, 1}))
        picked.push_back(kind->ID);
    EXPECT_THAT(picked, ElementsAre(7, 6));
}

struct PenguinRules : ContestTest {
    void SetUp() override {
        Begin(DateTime::Of(2026, 5, 5, 8));
        ASSERT_TRUE(Penguin().ActivityIsNowOpen());
    }
    static PenguinContestManager& Penguin() { return PenguinContestManager::Instance(); }
    static PenguinContestModelData& Data() { return Penguin().Model().Data; }

    // The opponent hits once an hour.
    static void StartAgainstAnHourlyOpponent() {
        ASSERT_TRUE(Penguin().StartContest());
        // A hit takes 60 hit points, so a curve of roundMaxHP / 60 hours has one hit an hour: 120
        // points give hits after 3600 and 7200 seconds. This has to follow StartContest, which
        // sets up the round and its opponent.
        Data().opponent.botCurve =
            PenguinContestBotCurve::Of({}, Data().roundMaxHP / 60 * Hour, Data().roundMaxHP);
    }
    static DuelResult Throw(int damage) {
        // Grants the price of exactly one attack first, as a throw without enough score would not
        // be made.
        Penguin().AddContestScore(PenguinContestModel::AttackCostScore);
        return Penguin().TryPlayerAttack(damage);
    }
    // 'W' or 'L'
    void PlayRound(char outcome) {
        StartAgainstAnHourlyOpponent();
        if (outcome == 'W') {
            EXPECT_EQ(Throw(Data().roundMaxHP), DuelResult::Won);
        } else {
            // Well past the last hit, which comes after two hours at 120 hit points.
            Wait(5 * Hour);
            EXPECT_EQ(Penguin().TrySettleIfEitherSideDown(), DuelResult::Lost);
        }
        Penguin().Model().ApplyPendingVictoryReward();
    }
};

TEST(PenguinOpponents, SpreadTheirAttacksOverTheirCurve) {
    // 300 hit points take five hits of 60, spread evenly up to the last second. One point more
    // needs a sixth hit, as the count is rounded up. A curve without length still puts its hit at
    // second 1 and not at 0.
    EXPECT_THAT(PenguinContestBotCurve::Of({}, 600, 300).attackTimeOffsets,
                ElementsAre(120, 240, 360, 480, 600));
    EXPECT_EQ(PenguinContestBotCurve::Of({}, 600, 301).attackTimeOffsets.size(), 6u);
    EXPECT_THAT(PenguinContestBotCurve::Of({}, 0, 1).attackTimeOffsets, ElementsAre(1));
    // The ratios add up to 32, so over 320 seconds each unit is 10 seconds. 180 hit points take
    // three hits, which fall at the ends of the 3rd, 6th and 10th interval (10 * i / 3 rounded
    // down): 40, 160 and 320.
    const std::vector<float> ten = RivalCurveData{1, "1|1|2|4|4|4|4|4|4|4"}.TimeRatioList();
    EXPECT_THAT(PenguinContestBotCurve::Of(ten, 320, 180).attackTimeOffsets,
                ElementsAre(40, 160, 320));
}

struct DuelCase {
    const char* name;
    // Counted from the start of the round, not from the restart.
    int secondsAway;
    int damage;
    DuelResult result;
    // The player's own hit points and the contest score after the throw. When the player has
    // already fallen, the throw is not made and its 60 points stay.
    int hp, scoreLeft;
};

// Both sides begin with 120 hit points, and the player with one throw.
const DuelCase DuelCases[] = {
    {"NoHitBeforeItsSecond", 3599, 60, DuelResult::Undecided, 120, 0},
    {"AHitCountsInItsSecond", 3600, 60, DuelResult::Undecided, 60, 0},
    {"TooMuchDamageWins", 3600, 200, DuelResult::Won, 60, 0},
    {"KnockedOverWhileAwayKeepsTheScore", 9000, 200, DuelResult::Lost, 0, 60},
};

struct PenguinDuels : PenguinRules, testing::WithParamInterface<DuelCase> {};

TEST_P(PenguinDuels, GoOnWhileTheGameIsClosed) {
    StartAgainstAnHourlyOpponent();
    Penguin().AddContestScore(60);
    Game().Restart();
    // Works out the wait from the stored start, so time spent on setting up and restarting does
    // not shift the borders at 3599 and 3600 seconds.
    Wait(static_cast<int>(Data().startTimeStamp + GetParam().secondsAway - Contests::Now()));
    // Nothing has refreshed the duel since the restart, so the attack itself must first apply the
    // hits that fell due meanwhile. At 9000 seconds both have landed and even 200 damage comes too
    // late.
    EXPECT_EQ(Penguin().TryPlayerAttack(GetParam().damage), GetParam().result);
    EXPECT_EQ(Data().realHP, GetParam().hp);
    EXPECT_EQ(Data().contestScore, GetParam().scoreLeft);
}

INSTANTIATE_TEST_SUITE_P(Cases, PenguinDuels, testing::ValuesIn(DuelCases),
                         [](auto& info) { return info.param.name; });

TEST_F(PenguinRules, HitsOfAClockThatWasAheadAreTakenBackOnceItIsRight) {
    StartAgainstAnHourlyOpponent();
    Wait(Hour);
    Penguin().RefreshCombatFromTimeline();
    const int hp = Data().realHP;
    Wait(5 * Hour);
    Penguin().RefreshCombatFromTimeline();
    ASSERT_TRUE(Penguin().Model().IsPlayerFailed());
    Wait(-5 * Hour);
    // Hit points are worked out anew from the time passed rather than counted down, so the later
    // hits vanish with the corrected clock. The fall had not been settled yet, and the round can
    // still be won.
    Penguin().RefreshCombatFromTimeline();
    EXPECT_EQ(Data().realHP, hp);
    EXPECT_EQ(Throw(Data().roundMaxHP), DuelResult::Won);
}

TEST_F(PenguinRules, WinsInARowMultiplyAndALossStartsOver) {
    std::vector<int> totals;
    // The wins add 10, 20, 30 and 30, as the multiplier stops at 3. The loss adds nothing and
    // takes nothing away, and the win after it counts 10 again.
    for (const char outcome : std::string("WWWWLW")) {
        PlayRound(outcome);
        totals.push_back(Data().totalRewardScore);
    }
    EXPECT_THAT(totals, ElementsAre(10, 30, 60, 90, 90, 100));
}

TEST_F(PenguinRules, ScoreCountsFromTheStartUntilThePlayerIsSeenToFall) {
    Penguin().AddContestScore(50);
    StartAgainstAnHourlyOpponent();
    EXPECT_EQ(Data().contestScore, 0);
    // The order card still promises it when the phone wakes up after the last hit.
    Wait(5 * Hour);
    // The fall is noticed during this call, which still grants the promised 7. Later score is
    // refused.
    Penguin().AddContestScore(7);
    EXPECT_TRUE(Penguin().Model().IsPlayerFailed());
    EXPECT_EQ(Data().contestScore, 7);
    Penguin().AddContestScore(50);
    EXPECT_EQ(Data().contestScore, 7);
}

TEST_F(PenguinRules, TheFallTellsTheOrderCardsThatTheyOfferNoMoreScore) {
    int refreshes = 0;
    GameManager::Event->Subscribe<CommonEventArgs>(
        On(listening, [&refreshes](const CommonEventArgs& event) {
            // Other events of the same class add 0 to the count.
            refreshes += event.Type == CommonEventType::TaskUnitExtraActivityStateChange;
        }));
    StartAgainstAnHourlyOpponent();
    Game().Frame();
    // The count is not set back after the start of the round, so the 1 includes whatever the start
    // has sent. The second hit brings the fall, which must add exactly one refresh.
    for (const int refreshesAfterHit : {1, 2}) {
        Wait(Hour);
        Penguin().RefreshCombatFromTimeline();
        Game().Frame();
        EXPECT_EQ(refreshes, refreshesAfterHit);
    }
    EXPECT_TRUE(Penguin().Model().IsPlayerFailed());
}

TEST_F(PenguinRules, ARoundWonAfterTheEndStillPaysItsStages) {
    PlayRound('W');
    // The round starts one minute before the contest ends, and the 600 seconds below carry it past
    // the end but not as far as the first hit.
    Wait(static_cast<int>(Penguin().Model().EndTime() - Contests::Now()) - 60);
    StartAgainstAnHourlyOpponent();
    Wait(600);
    // An undecided duel holds the end popup back.
    EXPECT_FALSE(Penguin().ShouldShowEndPopup());
    EXPECT_EQ(Throw(999), DuelResult::Won);
    EXPECT_TRUE(Penguin().ShouldShowEndPopup());
    // The 10 is the prize of the first stage. The second win in a row lifts the total to 30 and
    // opens further stages, whose prizes make up the rest.
    EXPECT_EQ(paid["Penguin Contest Reward"], 10 + 150 + 20 + 4 + 1);
}

TEST_F(PenguinRules, ASavedClaimBelowTheFirstStageCountsAsNone) {
    PlayRound('W');
    // An index this low must be read as nothing claimed, so the one stage that was reached is
    // still pending after the restart.
    Data().claimedRewardIndex = -7;
    Game().Restart();
    EXPECT_EQ(Penguin().Model().CollectPendingRewards().size(), 1u);
}

TEST_F(PenguinRules, FourShortVisitsADayWinWithMiddlingAim) {
    int throws = 0;
    for (int visit = 0; Penguin().ActivityIsNowOpen(); Wait(GapAfterVisit(visit++))) {
        // The result is ignored, as the duel of an earlier visit may still be running.
        Penguin().StartContest();
        Penguin().AddContestScore(TokensOfAShortVisit);
        // The count of throws runs on over all visits, so hits of 60 and 30 alternate throughout,
        // starting with 60: 45 on average.
        while (Penguin().TakesScore() && Penguin().Model().HasEnoughAttackScore())
            Penguin().TryPlayerAttack(++throws % 2 ? 60 : 30);
        // Settling comes after the throws, so a loss here means that the player fell between two
        // visits or ran out of score too early.
        ASSERT_NE(Penguin().TrySettleIfEitherSideDown(), DuelResult::Lost) << visit;
    }
    EXPECT_GE(Data().winStreakCount, 5);
}

TEST_F(PenguinRules, ALostDuelIsShownWithItsOwnMultiplierAlsoAfterARestart) {
    PlayRound('W');
    PlayRound('L');
    Game().Restart();
    GameManager::UI->ShowUIForm("PenguinContestMainMenu");
    Game().Pass(0.6);
    const auto* menu = Visitor::FindShown<PenguinContestMainMenu>();
    ASSERT_TRUE(menu && menu->startedRoot->IsActive());
    std::vector<bool> shown;
    for (const auto& back : menu->infoRoot->multiplierBacks) shown.push_back(back->IsActive());
    // The loss has already set the streak back, but the scene must light the second multiplier,
    // the one this duel was fought for after one win.
    EXPECT_THAT(shown, ElementsAre(false, true, false));
}

TEST_F(PenguinRules, APopupOverTheDefeatSceneTakesTouchesAndTheSceneGoesOnAfterIt) {
    PlayRound('L');
    GameManager::UI->ShowUIForm("PenguinContestMainMenu");
    Game().Pass(0.6);
    ASSERT_TRUE(Visitor::FindShown("PenguinContestMainMenu"));
    // The defeat scene covers the screen while it plays. A popup above it could not be closed if
    // that mask stayed.
    ASSERT_TRUE(GameManager::UI->GlobalMaskPanelIsShown());

    GameManager::UI->ShowUIForm("GeneralConfirmPopup");
    Game().Pass(1);
    EXPECT_FALSE(GameManager::UI->GlobalMaskPanelIsShown());
    GameManager::UI->HideUIForm("GeneralConfirmPopup");
    Visitor(Game()).Settle();
    // The mark is cleared when the defeat has been shown, so this proves that the scene was
    // resumed and finished.
    EXPECT_FALSE(Data().pendingFailShow);
}

TEST_F(PenguinRules, AHitThatBeginsUnderAnotherPopupBlocksNoTouches) {
    StartAgainstAnHourlyOpponent();
    Wait(Hour);
    GameManager::UI->ShowUIForm("PenguinContestMainMenu");
    // Short enough for the popup to open before the hit is played.
    Game().Pass(0.3);
    GameManager::UI->ShowUIForm("GeneralConfirmPopup");
    Game().Pass(2);
    EXPECT_FALSE(GameManager::UI->GlobalMaskPanelIsShown());
    GameManager::UI->HideUIForm("GeneralConfirmPopup");
    Visitor(Game()).Settle();
    // observedHP is what the player has been shown, and realHP is where the duel stands. They meet
    // once the hit has been played after the popup.
    EXPECT_EQ(Data().observedHP, Data().realHP);
}

TEST_F(PenguinRules, TheDefeatIsShownAfterThePopupsThatGreetThePlayer) {
    Game().WakeAtNextStart({.names = {"Penguin"}});
    Game().Restart();
    Visitor(Game()).Settle();
    StartAgainstAnHourlyOpponent();
    GameManager::UI->ShowUIForm("GeneralConfirmPopup");
    Wait(5 * Hour);
    // Long enough for the menu to appear if nothing held it back. It may come up by itself only
    // after the popup is gone.
    Game().Pass(12);
    EXPECT_FALSE(Visitor::FindShown("PenguinContestMainMenu"));
    GameManager::UI->HideUIForm("GeneralConfirmPopup");
    EXPECT_TRUE(Game().Until([] { return Visitor::FindShown("PenguinContestMainMenu"); }));
}

TEST_F(PenguinRules, AStepOfAnotherTutorialKeepsNobodyInTheMenu) {
    Game().WakeAtNextStart({.names = {"Guide"}});
    Game().Restart();
    const auto toTheBoard = MergeGuideType::MergeGuide_2_0;
    // Sets the three steps back so that the first can be shown again.
    for (const auto step :
         {toTheBoard, MergeGuideType::MergeGuide_2_1, MergeGuideType::MergeGuide_2_2})
        TutorialFront::Get().RestartTargetGuide(static_cast<int>(step));
    // The step points at a button of the map and stays unfinished while the menu opens over it.
    // Back must still close the menu.
    ASSERT_TRUE(TutorialFront::Get().CheckAndShow(
        toTheBoard, {.at = &MapTopPanelManager::Find()->Merge_Btn->GetTransform()}));
    GameManager::UI->ShowUIForm("PenguinContestMainMenu");
    Game().Pass(3);
    Game().Back();
    EXPECT_TRUE(Game().Until([] { return !Visitor::FindShown("PenguinContestMainMenu"); }));
}

TEST_F(PenguinRules, TheDuelGoesOnWhenTheOpponentsFigureIsMissing) {
    StartAgainstAnHourlyOpponent();
    Wait(Hour);
    GameManager::UI->ShowUIForm("PenguinContestMainMenu");
    Game().Pass(0.6);
    auto* menu = Visitor::FindShown<PenguinContestMainMenu>();
    ASSERT_TRUE(menu);
    // Takes the figure away before the hit is played. The scene must neither wait for an animation
    // that cannot run nor leave the mask up.
    menu->startedRoot->opponent->figure->SetData(nullptr);
    EXPECT_TRUE(Game().Until([] { return GameManager::UI->GlobalMaskPanelIsShown(); }));
    Game().Pass(4);
    EXPECT_FALSE(GameManager::UI->GlobalMaskPanelIsShown());
    EXPECT_EQ(Data().observedHP, Data().realHP);
}

TEST_F(PenguinRules, WhileThePointerSwingsTheRulesStayClosedButTheMenuCanBeLeft) {
    StartAgainstAnHourlyOpponent();
    Penguin().AddContestScore(60);
    Visitor visitor(Game());
    Penguin().OpenFromEntrance();
    ASSERT_TRUE(visitor.Tap("snowBallButton"));
    Game().Pass(2);
    // Sets the pointer swinging. The info button can still be tapped, but it must not open the
    // rules over the aiming.
    ASSERT_TRUE(visitor.Tap("throwButton"));
    ASSERT_TRUE(visitor.Tap("infoButton"));
    Game().Pass(0.5);
    auto* menu = Visitor::FindShown<PenguinContestMainMenu>();
    ASSERT_TRUE(menu);
    EXPECT_FALSE(menu->tutorial->IsActive());
    // Ends the aiming. The same menu object is asked again below, so it has to stay open behind
    // it.
    ASSERT_TRUE(visitor.Tap("backButton"));
    Game().Pass(2);
    ASSERT_TRUE(visitor.Tap("infoButton"));
    Game().Pass(0.5);
    EXPECT_TRUE(menu->tutorial->IsActive());
}

TEST_F(PenguinRules, ADoubleTapOnlyBeginsToAim) {
    StartAgainstAnHourlyOpponent();
    Penguin().AddContestScore(60);
    Visitor visitor(Game());
    Penguin().OpenFromEntrance();
    ASSERT_TRUE(visitor.Tap("snowBallButton"));
    Game().Pass(2);
    ASSERT_TRUE(visitor.Tap("throwButton"));
    // No time passes between the two taps, so this one must not throw; the price of 60 is still
    // there. After 0.3 seconds a tap does throw and takes it.
    ASSERT_TRUE(visitor.Tap("throwButton"));
    EXPECT_EQ(Data().contestScore, 60);
    Game().Pass(0.3);
    ASSERT_TRUE(visitor.Tap("throwButton"));
    EXPECT_EQ(Data().contestScore, 0);
}

struct PenguinLastDuel : PenguinRules, testing::WithParamInterface<DuelResult> {};

TEST_P(PenguinLastDuel, LeadsToTheEndMenuWhenItIsDecidedAfterTheSchedule) {
    Wait(static_cast<int>(Penguin().Model().EndTime() - Contests::Now()) - 60);
    StartAgainstAnHourlyOpponent();
    // Nine minutes past the end of the contest, yet before the opponent's first hourly hit, so the
    // duel is still open.
    Wait(600);
    Visitor visitor(Game());
    if (GetParam() == DuelResult::Won) {
        Penguin().AddContestScore(60);
        // With one hit point left a throw wins wherever the pointer stops.
        Data().opponent.hp = 1;
        Penguin().OpenFromEntrance();
        visitor.Tap("snowBallButton");
        Game().Pass(1.5);
        visitor.Tap("throwButton");
        Game().Pass(0.3);
        visitor.Tap("throwButton");
    } else {
        // Lets the opponent win instead; the menu then has to play the defeat before it shows the
        // failed part.
        Wait(5 * Hour);
        Penguin().OpenFromEntrance();
        const auto hasFailed = [] {
            const auto* menu = Visitor::FindShown<PenguinContestMainMenu>();
            return menu && menu->failedMenu->IsActive();
        };
        ASSERT_TRUE(Game().Until(hasFailed, 10));
        EXPECT_EQ(Visitor::FindShown<PenguinContestMainMenu>()->failedText->GetTerm(),
                  "UI.PenguinContest.LastFailed");
    }
    ASSERT_TRUE(visitor.SettleUntil("PenguinContestEndMenu"));
    // With a panel that shows it
    EXPECT_EQ(paid["PenguinContest_ProgressReward"], GetParam() == DuelResult::Won ? 10 : 0);
    visitor.Tap("confirmButton");
    visitor.Settle();
    // With the last duel told and the farewell confirmed, nothing is left to enter.
    EXPECT_FALSE(Penguin().ShowEntrance());
}

INSTANTIATE_TEST_SUITE_P(Results, PenguinLastDuel,
                         testing::Values(DuelResult::Won, DuelResult::Lost),
                         [](auto& info) { return info.param == DuelResult::Won ? "Won" : "Lost"; });

TEST_F(PenguinRules, AVictoryThatWasPaidMeanwhileStillLeadsOn) {
    StartAgainstAnHourlyOpponent();
    ASSERT_EQ(Throw(999), DuelResult::Won);
    GameManager::UI->ShowUIForm("PenguinContestMainMenu");
    Game().Pass(0.5);
    // The contest ends while the open menu is still showing the victory.
    Wait(static_cast<int>(Penguin().Model().EndTime() - Contests::Now()) + 1);
    ASSERT_TRUE(Penguin().ShouldShowEndPopup());
    EXPECT_TRUE(Visitor(Game()).SettleUntil("PenguinContestEndMenu"));
    // The prize may go out with or without its panel, under either name, but the sum shows that it
    // was paid once.
    EXPECT_EQ(paid["Penguin Contest Reward"] + paid["PenguinContest_ProgressReward"], 10);
}

TEST_F(PenguinRules, PrizesLeftOnShowUntilTheEndLeadToTheFarewellAndNotToAnotherDuel) {
    StartAgainstAnHourlyOpponent();
    ASSERT_EQ(Throw(999), DuelResult::Won);
    GameManager::UI->ShowUIForm("PenguinContestMainMenu");
    const auto hasPrize = [] { return RewardManager::Instance().IsPanelShown(); };
    ASSERT_TRUE(Game().Until(hasPrize, 10));
    // The contest ends while the prize panel is still open, so the menu finds another state behind
    // it than before.
    Wait(static_cast<int>(Penguin().Model().EndTime() - Contests::Now()) + 1);
    // Dismissing the panel can take several taps. The loop stops as soon as it is gone, so that no
    // tap lands on what follows.
    for (int tap = 0; tap < 5 && hasPrize(); ++tap) {
        Game().Tap({540, 1524});
        Game().Pass(1);
    }
    EXPECT_TRUE(
        Game().Until([] { return Visitor::FindShown("PenguinContestEndMenu") != nullptr; }, 5));
    EXPECT_EQ(paid["Penguin Contest Reward"] + paid["PenguinContest_ProgressReward"], 10);
}

TEST_F(PenguinRules, TheGrandPrizeSumsTheKindsOfTheLastStages) {
    // Prizes of one kind from the last two stages are added up into a single entry.
    EXPECT_THAT(
        PenguinContestOpenMenu::GrandPrize(Penguin().Model().GetRewardConfigs(), 2),
        ElementsAre(MergeItemData::DiamondItemData(14), MergeItemData::EnergyItemData(140)));
}

TEST_F(PenguinRules, EachStageTakesAnEqualShareOfTheTrack) {
    const PenguinStages stages = Penguin().Model().GetRewardConfigs();
    // Nine stages share the track evenly, however many points each takes: 5 of the first 10 points
    // fill half a ninth. 45 lies halfway through the eighth stage and gives 7.5 ninths, and a
    // score beyond the last stage stops at the full track.
    for (const auto& [score, ninths] :
         {std::pair{0.0f, 0.0f}, {5, 0.5f}, {10, 1}, {45, 7.5f}, {999, 9}})
        EXPECT_FLOAT_EQ(PenguinContestProgressBar::GetFillNormalized(stages, score), ninths / 9)
            << score;
}

TEST(PenguinWheel, ABorderBelongsToTheSegmentAboveIt) {
    // At 42 the segment above counts, which is worth 15, and just below it begins 30. On the
    // negative side it is the same rule: -18 still gives 60 and -42 still 30. 350 is the same
    // direction as -10 and gives 60.
    const std::pair<float, int> values[] = {{80, 15},  {42, 15},  {41.9f, 30}, {18, 30}, {0, 60},
                                            {-18, 60}, {-42, 30}, {-80, 15},   {350, 60}};
    for (const auto& [angle, value] : values)
        EXPECT_EQ(PenguinContestWheel::EvaluateValue(angle), value) << angle;
}
}  // namespace
