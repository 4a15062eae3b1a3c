// What only the cake board has: keys that are tapped, and a dog that trades treats for rewards.
#include <gmock/gmock.h>

#include "events/cake/CakeActivityModel.h"
#include "events/kit/board/LiveBoard.h"
#include "events/kit/screens/EventReadyPanel.h"
#include "merge/board/Square.h"
#include "merge/inventory/attachments/PropAttachmentLogic.h"
#include "merge/props/Prop.h"
#include "merge/props/PropLogic.h"
#include "player/MergeGuideType.h"
#include "player/fronts/TutorialFront.h"
#include "tables/DataTableComponent.h"
#include "tests/events/kit/board/ChainRun.h"
#include "tests/harness/GiveTable.h"
#include "tests/harness/Screens.h"
#include "ui/widgets/items/UISingleItem.h"

namespace {
// Box is an attachment id, not a prop id: it goes into the last parameter of Put, while the others
// are props placed on squares.
constexpr int Dog = 801501, Treat = 801511, Box = 5601;
constexpr int KeyOfStep1 = 801205, Sweet = 801104, Gift = 100755;

// Every test begins on an emptied cake board with the three guide steps already finished, so a
// test that counts props sees just what it has put there. A test about the tutorial reopens the
// steps it needs with RestartTargetGuide.
struct CakeBoard : testing::Test {
    ChainRun run{"Cake", {"Guide"}};
    CakeActivityModel& cake = CakeActivityModel::Instance();

    CakeBoard() {
        // The steps are finished before the board is entered, so that entering doesn't start one
        // of them and catch the taps of the test.
        for (const MergeGuideType step : Steps) TutorialFront::Get().MarkFinished(step);
        run.player.Enter();
        MainBoard::Clear(run.game);
    }
    // The board is changed behind the game's back, so LiveBoard is told of it, and half a second
    // passes for the game to react before the test looks.
    void Put(int propId, int row, int column, int attachment = 0) {
        MainBoard::Put(run.game, propId, row, column, attachment);
        LiveBoard::Changed();
        run.game.Pass(0.5);
    }
    // The first tap selects.
    void Use(int row, int column) {
        for (int taps = 0; taps < 2; ++taps) run.game.Tap(MainBoard::PointOf(row, column));
        run.game.Pass(1.2);
    }
    static MergeGuideType Step() { return TutorialFront::Get().CurrentStep(); }

    static constexpr MergeGuideType Steps[] = {MergeGuideType::CakeActivity_A1_G1_S1,
                                               MergeGuideType::CakeActivity_A1_G2_S1,
                                               MergeGuideType::CakeActivity_A1_G2_S2};
};

// The same panel announces the next run, whose prizes may be others.
TEST(CakeAnnouncement, EachPrizeHasItsSizeWhateverStoodInItsPlaceBefore) {
    ChainRun run("Cake");
    const auto sizeOf = [&](const std::string& prize) {
        // Writes straight into the rows of the loaded table, past their const, so that the panel
        // opened next shows the wanted prize. All rows of stage 1 are changed, whichever of them
        // the panel reads.
        for (const auto* row : run.Event().Table().GetStageRewardInfos(1))
            const_cast<std::vector<MergeItemData>&>(row->Rewards()) = {MergeItemData(prize)};
        const auto& panel =
            dynamic_cast<EventReadyPanel&>(Screens::Open(run.game, "CakeActivityReadyPanel"));
        const float size = panel.rewardItems[0]->itemImage->GetTransform().GetScale().x;
        run.game.Back();
        run.game.Pass(1);
        return size;
    };
    // The order matters: a prop, then coins, then the prop again. If the factor 1.4 stayed on the
    // icon after the coins, the last size would be 1.4 times the first instead of equal to it.
    const float prop = sizeOf("16|801405|1");
    EXPECT_FLOAT_EQ(sizeOf("1|1003|60"), 1.4f * prop);
    EXPECT_FLOAT_EQ(sizeOf("16|801405|1"), prop);
}

TEST_F(CakeBoard, DogBringsHisRewardsForTheTreatOfHisStage) {
    Put(Dog, 2, 2);
    Put(Treat, 2, 5);
    Use(2, 2);
    run.player.WaitForRest();
    EXPECT_FALSE(LiveBoard::FindFree(Treat));
    ASSERT_TRUE(cake.DogUnlocked());
    // The size is taken after the treat is eaten and before the first reward is handed out, so the
    // later counts can be measured against it.
    const std::size_t rewards = cake.Data.dogPropNYGRL.size();

    // With the dog unlocked, a single tap hands out one reward. It lands on the board, which then
    // holds two props: the dog and that reward.
    run.game.Tap(MainBoard::PointOf(2, 2));
    run.game.Pass(1.2);
    EXPECT_EQ(cake.Data.dogPropNYGRL.size(), rewards - 1);
    EXPECT_EQ(LiveBoard::Props().size(), 2);

    // A full board sends the others into the queue.
    for (Square* square : GameManager::Merge->GetSquares().All())
        if (!square->GetFilledProp()) MainBoard::Put(run.game, 801301, square->row, square->col);
    // Counted once the board is full, so that the difference shows the rewards of the loop alone.
    // With five rewards, one already lies on the board and four must join the queue.
    const int queued = cake.GetNewPropNum();
    while (cake.DogUnlocked()) {
        run.game.Tap(MainBoard::PointOf(2, 2));
        run.game.Pass(1.2);
    }
    EXPECT_EQ(cake.GetNewPropNum(), queued + static_cast<int>(rewards) - 1);
    EXPECT_EQ(cake.Data.dogStage, 2);
}

TEST_F(CakeBoard, WhatTheOpenDogStillHoldsIsPaidAtTheEnd) {
    // Reads the first coin entry only, or 0 if there is none. Two piles must therefore be summed
    // into one entry for the last check to hold.
    const auto coins = [&] {
        const auto owed = cake.GetAllUnClaimedRewards();
        const auto found =
            std::ranges::find(owed, int{MergeItemData::COIN_ID}, &MergeItemData::itemID);
        return found == owed.end() ? 0 : found->itemNum;
    };
    constexpr int CoinPile = 100502;
    // Other rewards may be owed already, so each amount is measured from this starting value.
    const int before = coins();
    cake.Data.dogPropNYGRL = {CoinPile};
    const int one = coins() - before;
    EXPECT_GT(one, 0);
    cake.Data.dogPropNYGRL = {CoinPile, CoinPile};
    EXPECT_EQ(coins() - before, 2 * one);
}

TEST_F(CakeBoard, DogWhoseBubbleCannotBeLoadedComesToRest) {
    DTCakeActivity table = *TableOf<DTCakeActivity>();
    // Every schedule gets a suffix for which there are no assets, so the load fails whichever
    // schedule is running.
    for (CakeActivitySchedule& schedule : table.schedules) schedule.suffix = "_Nowhere";
    GiveTable(std::move(table));
    Put(Dog, 2, 2);
    // The failed load must not leave the dog counted as moving or loading. Leaving the board and
    // merging on the main one then shows that nothing stays blocked.
    EXPECT_TRUE(GameManager::Merge->CheckAllPropStatic());
    run.game.TapOn("closeButton");
    run.game.Pass(0.5);
    run.ExpectTheMainBoardIsPlayable();
}

TEST_F(CakeBoard, DogWithoutAStageTakesNoBubble) {
    DTCakeActivity table = *TableOf<DTCakeActivity>();
    table.cakeActivityDogInfos.clear();
    GiveTable(std::move(table));
    Put(Dog, 2, 2);
    // The bubble is made by hand on its own square, with its position taken from that square,
    // because Put places only plain props and attachments.
    MergeComponent::NewProp bubble;
    bubble.square = &MainBoard::At(2, 5);
    bubble.position = bubble.square->GetTransform().GetPosition();
    GameManager::Merge->GenerateSmallBoardBubbleProp(bubble, MergeItemData::FromSinglePropID(Gift));
    run.game.Pass(0.5);
    // Both ways to reach the dog are tried, tapping it and dropping the bubble on it. Two props
    // must remain, so neither has swallowed the other.
    Use(2, 2);
    run.game.Drag(MainBoard::PointOf(2, 5), MainBoard::PointOf(2, 2));
    run.game.Pass(1.2);
    EXPECT_EQ(LiveBoard::Props().size(), 2);
}

TEST_F(CakeBoard, TutorialPointsOnlyAtAKeyWhoseTapOpensTheStep) {
    TutorialFront::Get().RestartTargetGuide(static_cast<int>(Steps[0]));
    // This untouched copy is given back below, after the changed one has served its turn.
    const DTCakeActivity table = *TableOf<DTCakeActivity>();
    DTCakeActivity otherKey = table;
    // The step now asks for 801206, so the key 801205 on the board opens nothing and must not be
    // pointed at.
    otherKey.unlockInfos.front().unlockByProp = KeyOfStep1 + 1;
    GiveTable(std::move(otherKey));
    Put(KeyOfStep1, 2, 2);
    EXPECT_EQ(Step(), MergeGuideType::None) << "it opens nothing yet";
    GiveTable(table);
    Put(KeyOfStep1, 2, 2, Box);
    EXPECT_EQ(Step(), MergeGuideType::None) << "in a box";

    // A free key starts the guide, though the boxed one is still on the board.
    Put(KeyOfStep1, 2, 5);
    EXPECT_EQ(Step(), MergeGuideType::CakeActivity_A1_G1_S1);
    run.game.Tap(MainBoard::PointOf(2, 5));  // once, as it is told
    run.game.Pass(1.2);
    EXPECT_EQ(Step(), MergeGuideType::None);
    run.player.WaitForRest();
    EXPECT_EQ(cake.GetUnlockStep(), 2);
}

TEST_F(CakeBoard, NextKeyIsNotSpentWhileTheRowsThatCameStillLoad) {
    const auto clouds = [](int row) {
        return std::ranges::count_if(LiveBoard::Props(), [=](const PropLogic* prop) {
            return prop->GetSquare()->row == row && prop->HaveAttachmentOfType("CakeBoardCloud");
        });
    };
    // Opening a step moves the board by two rows: what lay in row 4 is then in row 2. The second
    // key, put in row 4, is therefore tapped at 4 - 2.
    constexpr int Moved = 2;
    for (const int column : {2, 5}) Put(KeyOfStep1, 4, column);
    const int top = cake.CurrentTopRow();
    Use(4, 2);
    ASSERT_TRUE(run.game.Until([&] { return cake.CurrentTopRow() == top + Moved; }));
    // A prop in the lower rows is made to look as if it were still loading, which holds the board
    // in the state under test for as long as needed.
    PropLogic* slow = MainBoard::At(6, 0).GetFilledProp();
    ASSERT_TRUE(slow);
    slow->AddWaitingLoad();
    run.game.Pass(1);
    // This tap must be without effect: the step stays at 2 and the key is kept, which the same tap
    // proves below by opening step 3.
    Use(4 - Moved, 5);
    EXPECT_EQ(cake.GetUnlockStep(), 2);
    slow->FinishWaitingLoad();
    run.player.WaitForRest();

    Use(4 - Moved, 5);
    run.player.WaitForRest();
    EXPECT_EQ(cake.GetUnlockStep(), 3);
    // After the second move the former row 6 is row 4 and must be clear, while the row that has
    // taken its place at 6 still has clouds.
    EXPECT_EQ(clouds(6 - Moved), 0);
    EXPECT_GT(clouds(6), 0);
}

TEST_F(CakeBoard, CloudOverAnotherOneStaysInSight) {
    constexpr int OverCloud = 5601, OverWeb = 5701, Web = 5801;
    Put(Sweet, 2, 2, OverCloud);
    const Ref<PropLogic> prop = MainBoard::At(2, 2).GetFilledProp();
    // Kept only to compare addresses, never to be read through, since the view may be gone once
    // the web is all that is left.
    const SceneObject* cloud = prop->GetAttachmentLogic()->GetView();
    prop->ReleaseAttachment();
    // Releasing 5601 leaves 5701, and releasing that leaves 5801. The first change must keep the
    // very same view at once, with no time passing in between, or the cloud would flicker.
    EXPECT_EQ(prop->attachmentId, OverWeb);
    EXPECT_EQ(prop->GetAttachmentLogic()->GetView(), cloud);
    prop->ReleaseAttachment();
    run.game.Pass(0.5);
    EXPECT_EQ(prop->attachmentId, Web);
    EXPECT_NE(prop->GetAttachmentLogic()->GetView(), cloud);
}

TEST_F(CakeBoard, KeyLeavesItsSquareEmptyWhileItFliesToTheLock) {
    Put(KeyOfStep1, 2, 5);
    for (int taps = 0; taps < 2; ++taps) run.game.Tap(MainBoard::PointOf(2, 5));
    // Shorter than the wait in Use, to catch the key in mid-flight. The square still holds the
    // prop, but drawn at scale 0.
    run.game.Pass(0.3);
    EXPECT_EQ(MainBoard::At(2, 5).GetFilledProp()->GetProp()->GetTransform().GetScale().x, 0);
}

TEST_F(CakeBoard, KeyThatStillMergesAsksForNoTap) {
    Put(KeyOfStep1, 2, 2);
    // The test means something only if this key has a next rank, so that is checked first.
    ASSERT_GT(GameManager::Merge->GetNextRankPropID(KeyOfStep1), 0);
    EXPECT_FALSE(MainBoard::At(2, 2).GetFilledProp()->GetProp()->GetGeneratorMark());
}

TEST_F(CakeBoard, TutorialOfTheScoreEndsWithItsTaps) {
    // The first step stays finished, so only the two steps about the score can appear.
    for (const MergeGuideType step : {Steps[1], Steps[2]})
        TutorialFront::Get().RestartTargetGuide(static_cast<int>(step));
    Put(Sweet, 2, 2, Box);
    EXPECT_EQ(Step(), MergeGuideType::None) << "in a box";
    Put(Sweet, 2, 5);
    EXPECT_EQ(Step(), MergeGuideType::CakeActivity_A1_G2_S1);
    Use(2, 5);
    EXPECT_EQ(Step(), MergeGuideType::None) << "the first stage's chest comes before the next step";
    run.player.WaitForRest();
    EXPECT_EQ(cake.GetStage(), 1);
    run.game.Pass(1);
    EXPECT_EQ(Step(), MergeGuideType::CakeActivity_A1_G2_S2);
    run.game.Tap({540, 400});
    run.game.Pass(1);
    EXPECT_EQ(Step(), MergeGuideType::None);
    EXPECT_FALSE(Screens::IsMasked());
}
}  // namespace
