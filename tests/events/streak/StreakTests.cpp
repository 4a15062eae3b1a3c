/*
 * Checks a contest of short rounds against four rivals, in which a good rank earns reward score
 * and that score buys the stages of a prize track. A round goes through StartContest,
 * AddPlayerPoint and CompleteContest on a manager singleton, and PlayRound does all three for a
 * wanted rank. Wins in a row raise a multiplier kept between rounds. The later tests open the
 * menus and pass game time, to see that each stage is paid once and that the end popup waits for a
 * running round or claim.
 */
#include <gmock/gmock.h>

#include "engine/base/Chance.h"
#include "engine/scene/SceneObject.h"
#include "events/kit/contest/ContestWidgets.h"
#include "events/streak/StreakContestManager.h"
#include "events/streak/screens/StreakContestSingleTrack.h"
#include "events/streak/screens/StreakScreens.h"
#include "tests/events/kit/contest/ContestTest.h"
#include "ui/forms/FormFaults.h"

namespace {
struct StreakRules : ContestTest {
    void SetUp() override {
        Begin(DateTime::Of(2026, 5, 19, 8));
        ASSERT_TRUE(Streak().ActivityIsNowOpen());
    }
    static StreakContestManager& Streak() { return StreakContestManager::Instance(); }
    static StreakContestModelData& Data() { return Streak().Model().Data; }

    // The four rivals reach the goal after one, two, three and four hours.
    static void StartAgainstHourlyRivals() {
        ASSERT_TRUE(Streak().StartContest());
        int hours = 0;
        for (Racer& racer : Data().playerDataList)
            if (!racer.isPlayer) racer.scoreGraph = {{++hours * Hour}, {Data().currentTargetScore}};
    }
    // '1' to '4': the player reaches the goal exactly, at that rank.
    void PlayRound(char rank) {
        StartAgainstHourlyRivals();
        // For '3' this waits two hours and a minute, so the rivals of hours one and two are ahead
        // and the other two are not.
        Wait((rank - '1') * Hour + 60);
        Streak().AddPlayerPoint(Data().currentTargetScore);
        EXPECT_TRUE(Streak().ShouldShowMainPopup());
        Streak().CompleteContest();
    }
};

struct StreakCase {
    const char* name;
    std::string ranks;
    int rewardScore, nextMultiplier;
};

// Ranks 1 to 4 are worth 10, 6, 4 and 0, and the multiplier climbs 1, 2, 4, 10 with each rank
// above the fourth. "1213" gives 10 + 12 + 40 + 40 = 102; in "1141" the fourth place resets it, so
// the last win counts 10 again.
const StreakCase StreakCases[] = {
    {"EachRankHasItsPrize", "3", 4, 2},
    {"FourthEarnsNothing", "4", 0, 1},
    {"WinsInARowMultiply", "1213", 10 + 6 * 2 + 10 * 4 + 4 * 10, 10},
    {"TheTopMultiplierStays", "11111", 10 + 20 + 40 + 100 + 100, 10},
    {"ALossStartsOver", "1141", 10 + 20 + 10, 2},
};

struct StreakRuns : StreakRules, testing::WithParamInterface<StreakCase> {};

TEST_P(StreakRuns, EarnTheirRewardScore) {
    for (const char rank : GetParam().ranks) PlayRound(rank);
    EXPECT_EQ(Data().rewardScore, GetParam().rewardScore);
    EXPECT_EQ(Streak().Model().GetUpcomingRoundConfig()->Multiplier, GetParam().nextMultiplier);
}

INSTANTIATE_TEST_SUITE_P(Cases, StreakRuns, testing::ValuesIn(StreakCases),
                         [](auto& info) { return info.param.name; });

TEST_F(StreakRules, WhoWasFirstStaysFirstWhenTheRoundIsSettledADayLater) {
    StartAgainstHourlyRivals();
    Streak().AddPlayerPoint(Data().currentTargetScore);
    Game().Restart();
    // By now all four rivals have reached the goal as well, so the rank must follow from when the
    // player got there, not from the standings at settling.
    Wait(Day);
    EXPECT_TRUE(Streak().CompleteContest());
    EXPECT_EQ(Streak().Model().GetPlayerRank(), 1);
}

TEST_F(StreakRules, OnlyALayersFirstRoundComesFromConfigurationZero) {
    std::vector<int> configs;
    for (const char rank : std::string("411")) {
        PlayRound(rank);
        configs.push_back(Data().currentRoundConfigID);
    }
    // The round after a loss uses configuration 1, and the one after a win starts again from 0.
    EXPECT_THAT(configs, testing::ElementsAre(0, 1, 0));
}

TEST_F(StreakRules, TheTrackSpendsScoreStageByStage) {
    struct Case {
        int score, stages, left, stage;
    };
    // Four stages cost 75, eight cost 300 and all nine 400, so 80 leaves 5 and 399 is one short of
    // the last stage. With none left to reach, the stage is -1. The cases share one model, so
    // working out the status must not spend anything.
    for (const Case& each :
         {Case{9, 0, 9, 0}, {10, 1, 0, 1}, {80, 4, 5, 4}, {399, 8, 99, 8}, {405, 9, 5, -1}}) {
        Data().rewardScore = each.score;
        const StreakRewardStatus status = Streak().Model().GetRewardStatusAfterAnim();
        EXPECT_EQ(std::tuple(std::ssize(status.reached), status.score, status.stage),
                  std::tuple(each.stages, each.left, each.stage));
    }
}

TEST_F(StreakRules, ARoundOutlivesTheScheduleAndItsStagesArePaidAfterwards) {
    // The round starts a minute before the schedule ends and is won nine minutes after it. Until
    // it is settled, the end popup has to wait.
    Wait(static_cast<int>(Streak().EndTime() - Contests::Now()) - 60);
    StartAgainstHourlyRivals();
    Wait(600);
    EXPECT_FALSE(Streak().ShouldShowEndPopup());
    Streak().AddPlayerPoint(Data().currentTargetScore);
    EXPECT_TRUE(Streak().CompleteContest());

    Living claim;
    // A claim that is still alive blocks the end popup too. No reward menu is opened here, yet the
    // first stage must be paid by the time the popup is due.
    Streak().runningClaim = &claim;
    EXPECT_FALSE(Streak().ShouldShowEndPopup());
    claim.Retire();
    EXPECT_TRUE(Streak().ShouldShowEndPopup());
    EXPECT_EQ(paid["Streak Contest Reward"], 10);
}

TEST_F(StreakRules, AClaimThatPlaysAsTheScheduleEndsIsPaidOnce) {
    PlayRound('1');
    GameManager::UI->ShowUIForm("StreakContestRewardMenu");
    Game().Pass(1);
    // The schedule ends while the menu is still handing out the stage. Asking for the end popup
    // must neither cut in nor, once the claim is through, pay the same 10 again.
    Wait(static_cast<int>(Streak().EndTime() - Contests::Now()) + 1);
    EXPECT_FALSE(Streak().ShouldShowEndPopup());
    Game().Pass(6);
    EXPECT_EQ(paid["Streak Contest Reward"], 10);
    EXPECT_TRUE(Streak().ShouldShowEndPopup());
    EXPECT_EQ(paid["Streak Contest Reward"], 10);
}

TEST_F(StreakRules, AWinThatWasNotPresentedIsPresentedByTheNextVisit) {
    EXPECT_STREQ(Streak().MenuBetweenRounds(), "StreakContestOpenMenu");
    PlayRound('1');
    Streak().OpenFromEntrance();
    Game().Pass(8);
    EXPECT_TRUE(GameManager::UI->IsShown("StreakContestRewardMenu"));
    EXPECT_EQ(paid["Streak Contest Reward"], 10);
    // Once the shown score has caught up with the earned one, nothing is left to present and the
    // ordinary opening menu is due again.
    EXPECT_EQ(Data().lastShowedRewardScore, Data().rewardScore);
    EXPECT_STREQ(Streak().MenuBetweenRounds(), "StreakContestOpenMenu");
}

TEST_F(StreakRules, APopupOverTheEndOfARoundDelaysNothing) {
    StartAgainstHourlyRivals();
    Streak().AddPlayerPoint(Data().currentTargetScore);
    GameManager::UI->ShowUIForm("StreakContestMainMenu");
    Game().Pass(1.5);
    // Covers the main menu in the middle of its closing sequence, which must still run to its end,
    // lift the mask and pay the stage.
    GameManager::UI->ShowUIForm("GeneralConfirmPopup");
    Game().Pass(6);
    EXPECT_FALSE(GameManager::UI->GlobalMaskPanelIsShown());
    GameManager::UI->HideUIForm("GeneralConfirmPopup");
    Visitor(Game()).Settle();
    EXPECT_EQ(Streak().State(), StreakContestState::RoundFinished);
    EXPECT_EQ(paid["Streak Contest Reward"], 10);
}

TEST_F(StreakRules, TheQueueGoesOnWhenTheEndMenuFailsAfterTheLastStage) {
    PlayRound('1');
    // More than the 400 that all nine stages cost, so the last one is reached and the end menu is
    // due next. Although that menu fails to open, the reward menu must report that it is hidden,
    // or whoever waits for it would wait forever.
    Data().rewardScore = 765;
    FormFaults::FailOnce({"StreakContestEndMenu"});
    bool hasStepEnded = false;
    GameManager::UI->ShowUIFormWithGlobalMask(
        "StreakContestRewardMenu", Always([&](UIForm& menu) {
            menu.onHideCompleteAction.Append(Always([&] { hasStepEnded = true; }));
        }));
    EXPECT_TRUE(Game().Until([&] { return hasStepEnded; }, 60));
    EXPECT_GT(paid["Streak Contest Reward"], 0);
    Game().Pass(1);
    EXPECT_FALSE(GameManager::UI->GlobalMaskPanelIsShown());
    EXPECT_TRUE(Streak().ShouldShowEndPopup());  // which asks again on the map
}

struct StreakEndCase {
    const char* name;
    // Counts the prizes won so far, except that -1 means all of them.
    int rewardStage;
    bool isCongratulated, seesPrizes;
};

struct StreakEnd : StreakRules, testing::WithParamInterface<StreakEndCase> {};

TEST_P(StreakEnd, TheEndMenuTellsHowFarThePlayerCame) {
    Data().rewardStage = GetParam().rewardStage;
    WaitUntil(Streak().EndTime() + 1);
    ASSERT_TRUE(Streak().ShouldShowEndPopup());
    GameManager::UI->ShowUIForm("StreakContestEndMenu");
    Game().Pass(1);
    const ContestFarewell& farewell = *GameManager::UI->GetUIForm<StreakContestEndMenu>()->farewell;
    EXPECT_EQ(farewell.wonAllText->IsActive(), GetParam().isCongratulated);
    EXPECT_EQ(farewell.overText->IsActive(), !GetParam().isCongratulated);
    EXPECT_EQ(farewell.reachedRoot->IsActive(), GetParam().seesPrizes);
}

INSTANTIATE_TEST_SUITE_P(Players, StreakEnd,
                         testing::Values(StreakEndCase{"WhoWonAll", -1, true, true},
                                         StreakEndCase{"WhoWonTwoPrizes", 2, false, true},
                                         StreakEndCase{"WhoWonNothing", 0, false, false}),
                         [](auto& info) { return info.param.name; });

// A regatta every four weeks, for a year.
TEST_F(StreakRules, FourShortVisitsADayWinMostRoundsAndLoseSome) {
    constexpr int regattas = 13;
    const std::int64_t begin = Contests::Now();
    int won = 0, lost = 0, stages = 0;
    for (int regatta = 0; regatta < regattas; ++regatta) {
        // Counted from the first regatta's start, so uneven waits between visits do not add up
        // over the year.
        WaitUntil(begin + std::int64_t{regatta} * 28 * Day);
        for (int visit = 0; Streak().ActivityIsNowOpen(); Wait(GapAfterVisit(visit++))) {
            // The points belong to the round begun at an earlier visit, so they come before
            // settling it and starting the next.
            Streak().AddPlayerPoint(Chance::Range(0, 181));
            if (Streak().ShouldShowMainPopup()) ++(Streak().CompleteContest() ? won : lost);
            Streak().StartContest();
        }
        stages += std::ssize(Streak().Model().GetRewardStatusAfterAnim().reached);
        Streak().FinishActivity();
    }
    EXPECT_GE(won, lost);
    EXPECT_LE(won, 4 * lost);
    EXPECT_GE(stages, 4 * regattas);
}

TEST(StreakLanes, TheLastPadComesOnlyAtTheTarget) {
    // A pad stands for 12.5 points and lights only when they are complete: 12 gives none, 13 one,
    // and 124 still nine. Values below zero or beyond the target are held to 0 and 10.
    for (const auto& [points, pads] :
         {std::pair{-3, 0}, {12, 0}, {13, 1}, {124, 9}, {125, 10}, {999, 10}})
        EXPECT_EQ(StreakContestSingleTrack::CalcShouldActivate(points, 125, 10), pads) << points;
}
}  // namespace
