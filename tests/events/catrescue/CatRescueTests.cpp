/*
 * Runs a cat rescue on a short ladder of its own and checks what the map and the menu show and
 * which coins are paid. A test sets or adds score, mostly sleeps past a moment near the end of the
 * run, and then lets the map open its popups. Score is used up stage by stage, so the targets 10,
 * 20 and 30 are passed at totals of 10, 30 and 60. Their rewards of 1, 2 and 4 coins make each
 * paid sum tell which stages were paid.
 */
#include <gtest/gtest.h>

#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/scene/Scene.h"
#include "events/catrescue/CatRescueActivityMainMenu.h"
#include "events/catrescue/CatRescueActivityModel.h"
#include "events/catrescue/CatRescueEXCVStyleStageRewardRow.h"
#include "events/catrescue/CatRescueEntrances.h"
#include "tables/DataTableComponent.h"
#include "tests/events/kit/MapEventTest.h"
#include "tests/harness/Visitor.h"

namespace {
constexpr const char* FinishMenu = "CatRescueActivityFinishMenu";
constexpr const char* List = "UnclaimedRewardPanel";

// A rescue has just started, on a ladder with the targets 10, 20 and 30.
struct CatRescue : MapEventTest {
    CatRescue() : MapEventTest("CatRescue", DateTime::Of(2026, 5, 8, 12)) {
        TableOf<DTCatRescueActivity>()->catRescueActivityInfos = {
            {1, 1, "1|1002|1", 10}, {1, 2, "1|1002|2", 20}, {1, 3, "1|1002|4", 30}};
        // The run starts only after the table is replaced, so that it is built on the ladder
        // above.
        Model().StartNewSchedule();
        Settle();
    }
    static CatRescueActivityModel& Model() { return CatRescueActivityModel::Instance(); }

    // Adds up the amounts without looking at the item ids, which works because all rewards on this
    // ladder are the same item.
    int PaidCoins() {
        int coins = 0;
        for (const MergeItemData& item : paid["CatRescueActivity"]) coins += item.itemNum;
        return coins;
    }
    // Leaves the board, which on a new day closes by itself; returns whether the map shows that
    // form by itself.
    bool MapShows(const std::string& form) {
        // The frame comes first so that a board that closes by itself has done so. Back is pressed
        // only if the board is still open, as otherwise it would act on the map.
        game.Frame();
        if (GameManager::UI->IsInMainBoard()) game.Back();
        return game.Until([&] { return IsShown(form); }, 5);
    }

    Visitor visitor{game};
};

TEST_F(CatRescue, MenuTicksOffAndPaysThePassedStages) {
    MergeScoringProps();
    Model().AddScore(33);
    auto& menu = Screens::Open<CatRescueActivityMainMenu>(game);
    // Stages count from 0, so stage 2 is shown as number 3. The passed stages take 10 + 20 = 30
    // points; of the 33 added 3 remain, and the merges bring the 2 that make 5/30.
    ASSERT_TRUE(game.Until([] { return Model().GetStage() == 2; }, 12));
    EXPECT_EQ(menu.currStageProgressBarText->GetText(), "5/30");
    EXPECT_EQ(menu.currStageNumText->GetText(), "3");
    std::vector<bool> ticks;
    for (const auto* row :
         menu.scrollViewContentRoot->GetObject().FindAllBeneath<CatRescueEXCVStyleStageRewardRow>())
        ticks.push_back(row->completedMark->IsActive());
    EXPECT_EQ(ticks, (std::vector{true, true, false}));
    EXPECT_EQ(PaidCoins(), 3);
}

TEST_F(CatRescue, EntranceHasADotWhileAStageWaitsToBePaid) {
    // Of 12 points, 10 pass the first stage and leave its reward waiting, which is what the dot
    // stands for.
    Model().AddScore(12);
    visitor.GoToMap();
    const auto* entrance = Scene::Root().FindBeneath<CatRescueActivityMapTopEntrance>();
    ASSERT_TRUE(entrance);
    EXPECT_TRUE(entrance->redPoint->IsActive());
    Model().PassReachedStages();
    EXPECT_TRUE(game.Until([&] { return !entrance->redPoint->IsActive(); }, 1));
}

TEST_F(CatRescue, SaveWhoseLastStageWasShownIsNotPaidAgain) {
    Model().Data.stage = 2;
    // The last target is reached and already shown, which marks the reward as dealt with.
    Model().Data.score = Model().Data.lastShowedScore = 30;
    SleepUntil(Model().GetEndTime() + Hour);
    EXPECT_FALSE(MapShows(FinishMenu));
    EXPECT_EQ(PaidCoins(), 0);
}

TEST_F(CatRescue, FinishMenuListsUnwatchedStagesBeforeItsStepEnds) {
    Model().AddScore(60);
    SleepUntil(Model().GetEndTime() + Hour);
    ASSERT_TRUE(MapShows(FinishMenu));
    ASSERT_TRUE(visitor.Tap("confirmButton"));
    ASSERT_TRUE(game.Until([] { return IsShown(List); }));
    // The list must open while the popup's step is still running, not after it has ended.
    EXPECT_EQ(GameRun::OpenStep(), "CatRescueActivityMapTopPopup");
    visitor.Settle();
    EXPECT_EQ(PaidCoins(), 7);
}

struct Settling {
    const char* name;
    // Negative hours fall before the end of the run.
    int hoursAfterEnd, score;
    bool isListed, isHeld;
    int coins;
};
struct CatRescueSettling : CatRescue, testing::WithParamInterface<Settling> {};

TEST_P(CatRescueSettling, MapVisitPaysWhatIsDue) {
    const Settling& each = GetParam();
    Model().AddScore(each.score);
    SleepUntil(Model().GetEndTime() + each.hoursAfterEnd * Hour);
    // MapShows also brings the player from the board to the map, so it has to run in the rows that
    // expect no list too.
    EXPECT_EQ(MapShows(List), each.isListed);
    visitor.Settle();
    EXPECT_EQ(Model().IsHeld(), each.isHeld);
    EXPECT_EQ(PaidCoins(), each.coins);
}

// Eleven hours after the end the list is still shown; at twelve the coins are paid without it. A
// running event pays nothing here, even with two stages passed.
INSTANTIATE_TEST_SUITE_P(CatRescue, CatRescueSettling,
                         testing::Values(Settling{"Running", -1, 30, false, true, 0},
                                         Settling{"EndedBelowTarget", 1, 9, false, false, 0},
                                         Settling{"InGrace", 11, 30, true, false, 3},
                                         Settling{"AfterGrace", 12, 60, false, false, 7}),
                         [](const auto& info) { return info.param.name; });
}  // namespace
