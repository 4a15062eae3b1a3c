// The dormant battle board, woken by its rehearsal.
#include "events/battleboard/BBFlyReward.h"
#include "events/battleboard/BattleBoardActivityManager.h"
#include "events/battleboard/BattleBoardActivityModel.h"
#include "events/battleboard/BattleBoardRehearsal.h"
#include "events/battleboard/BattleBoardTables.h"
#include "events/kit/board/LiveBoard.h"
#include "merge/props/PropLogic.h"
#include "player/PlayerDataComponent.h"
#include "player/fronts/TutorialFront.h"
#include "tests/events/kit/board/SideBoardTest.h"
#include "tests/harness/MissingContent.h"
#include "ui/GameUIComponent.h"

namespace {
constexpr int Gift = 100521, Coins = 100500, Energy = 100510;
const EventBoard Thief{.name = "BattleBoard",
                       .screen = "BattleBoardActivityBoard",
                       .begin = DateTime::Of(2026, 5, 4, 12)};

BattleBoardActivityManager& Battle() {
    return BattleBoardActivityManager::Instance();
}

// Starts the rehearsal and confirms the opening menu if it turns up, then lets the board come to
// rest. Where that menu doesn't appear, the tap is skipped and the test goes on.
void Enter(BoardRun& run) {
    BattleBoardRehearsal::Start();
    if (run.visitor.SettleUntil("BattleBoardActivityOpenEndMenu"))
        run.visitor.Tap("confirmButtonToActivity");
    run.player.WaitForRest();
}

// Waits for rest before striking, so that the rewards of an earlier hit have dropped first. A
// failed ASSERT in this helper returns from the helper alone, and the calling test runs on.
void Hit(BoardRun& run, int damage) {
    run.player.WaitForRest();
    ASSERT_TRUE(BattleBoardRehearsal::Hit(damage));
}

// Adds the matching props on the live board to those in the waiting queue. A reward is thus found
// whether it has landed on a square or still waits for one.
int Held(int propID) {
    const auto isIt = [=](const PropLogic* prop) { return prop->propId == propID; };
    return static_cast<int>(std::ranges::count_if(LiveBoard::Props(), isIt) +
                            std::ranges::count(Battle().Data().waitingPropIdList, propID));
}

// Plays the board from its hidden entrance through the guide and seven phases to the closing menu.
TEST(BattleBoard, SevenPhasesDropTheirRewardsAndEndWithTheLastMenu) {
    // Constructed ahead of the run, so that it is already there while the run starts and is
    // destroyed after it.
    const MissingContent missing;
    BoardRun run(Thief, {"Guide"});
    EXPECT_EQ(Battle().ShowEntrance(), OpenEndMenuState::Hidden);
    Enter(run);
    run.player.PlayUntil(
        [] { return TutorialFront::Get().IsFinished(MergeGuideType::BattleBoard_G1_S5); });

    for (int phase = 1; phase <= 7; ++phase) {
        Hit(run, 1);
        Hit(run, 1);
        // The two hits of 1 show that a phase begins with 30 times its number: 30 - 2 = 28 in the
        // first, 210 - 2 = 208 in the seventh.
        EXPECT_EQ(Battle().Data().recentHP, 30 * phase - 2);
        // More than the 208 that the last phase has left, so one blow ends whichever phase this
        // is. The surplus is not carried over, or the next phase would not begin full.
        Hit(run, 1000);
        ASSERT_TRUE(run.visitor.SettleUntil("BattleBoardActivityPhaseGiftMenu"));
        ASSERT_TRUE(run.visitor.Tap("fullScreenButton"));
        run.game.Pass(6);
    }
    EXPECT_TRUE(Visitor::FindShown("BattleBoardActivityOpenEndMenu"));
    // With the seventh phase won there is nothing left to strike, and the hit is refused.
    EXPECT_FALSE(BattleBoardRehearsal::Hit(1));
    EXPECT_EQ(Held(Gift), 7);
    EXPECT_EQ(Held(Coins), 7);
    EXPECT_EQ(Held(Energy), 14);
    // Two energy props per phase make fourteen, and the list of what is owed names them as one
    // entry of 14.
    EXPECT_THAT(Battle().GetActivityNotClaimedRewardList(),
                testing::Contains(MergeItemData::EnergyItemData(14)));
    run.ExpectTheMainBoardUnharmed();
    EXPECT_THAT(missing.Lines(), testing::IsEmpty());
}

TEST(BattleBoard, ClosingDuringTheLastHitLosesNothingAndSparesTheMainBoard) {
    // The moments fall at different points of the blow and of what follows it, since what has been
    // saved by then differs.
    for (const double seconds : {0.1, 0.5, 1.5, 2.5}) {
        SCOPED_TRACE(seconds);
        BoardRun run(Thief);
        Enter(run);
        Hit(run, 1000);
        run.game.Pass(seconds);
        GameManager::UI->HideUIForm("BattleBoardActivityBoard");
        run.game.Pass(2);
        EXPECT_EQ(MainBoard::Text(), run.mainBoard);

        BattleBoardRehearsal::Start();
        run.player.WaitForRest();
        // The second start finds the phase that the interrupted hit had won, with its rewards
        // present once: neither lost nor paid again.
        EXPECT_EQ(Battle().PhaseID(), 2);
        EXPECT_EQ(Held(Gift), 1);
        EXPECT_EQ(Held(Coins), 1);
    }
}

// Drops props by both routes and closes the board at three moments. After the reopening there must
// be exactly one of each listed prop, so a drop may be neither forgotten nor both landed and
// queued.
TEST(BattleBoard, DropsThatTheClosingBoardCutsShortWaitInItsQueue) {
    for (const double seconds : {0.05, 0.15, 1.0}) {
        SCOPED_TRACE(seconds);
        BoardRun run(Thief);
        Enter(run);
        run.player.WaitForRest();
        BattleBoardRehearsal::DropPlaceholders();
        BattleBoardRehearsal::DropProps();
        run.game.Pass(seconds);
        GameManager::UI->HideUIForm("BattleBoardActivityBoard");
        run.game.Pass(1);
        EXPECT_EQ(MainBoard::Text(), run.mainBoard);
        BattleBoardRehearsal::Start();
        run.player.WaitForRest();
        for (int propID : {Coins, Coins + 1, Energy, 301002}) EXPECT_EQ(Held(propID), 1) << propID;
    }
}

TEST(BattleBoard, AHitWhileTheLastOnesRewardsStillDropAddsItsOwn) {
    BoardRun run(Thief);
    Enter(run);
    // Deals damage directly, because the helper would wait for rest between the blows. The three
    // calls follow each other without a frame between them, so their rewards pile up in one
    // pending list.
    for (int hit = 0; hit < 3; ++hit) Battle().DealDamage(1);
    EXPECT_THAT(Battle().Data().pendingHitRewardIDLsit, testing::ElementsAre(11, 1, 21, 21));
}

TEST(BattleBoard, AWonPhaseIsOwedBeforeItsRewardsHaveDropped) {
    BoardRun run(Thief);
    Enter(run);
    Hit(run, 1000);
    // The phase number has not moved on yet, although the blow was enough to win. The list taken
    // here must already hold what it holds once the gift menu is dismissed and everything has
    // dropped.
    ASSERT_EQ(Battle().PhaseID(), 1);
    const auto owed = Battle().GetActivityNotClaimedRewardList();
    EXPECT_THAT(owed, testing::Not(testing::IsEmpty()));
    ASSERT_TRUE(run.visitor.SettleUntil("BattleBoardActivityPhaseGiftMenu"));
    ASSERT_TRUE(run.visitor.Tap("fullScreenButton"));
    run.game.Pass(6);
    EXPECT_THAT(owed,
                testing::UnorderedElementsAreArray(Battle().GetActivityNotClaimedRewardList()));
}

TEST(BattleBoard, RewardWithoutAFreeSquareFliesIntoTheGenerator) {
    BoardRun run(Thief);
    Enter(run);
    // Fills the board until no empty square is returned, which leaves the coming reward no place
    // to land.
    while (Square* square = GameManager::Merge->GetRandomEmptySquare())
        GameManager::Merge->GenerateProp({.propId = Gift, .square = square});
    // Looks beneath the topmost form, where the flying reward is found while it is on its way.
    const auto isFlying = [] {
        return Visitor::TopForm()->GetObject().FindBeneath<BBFlyReward>() != nullptr;
    };
    Hit(run, 1);
    ASSERT_TRUE(run.game.Until(isFlying));
    run.game.Pass(0.6);
    // The coin is in the queue 0.6 seconds after the flight was first seen. The later count of one
    // shows that the end of the flight doesn't add it again.
    EXPECT_THAT(Battle().Data().waitingPropIdList, testing::Contains(Coins));
    run.game.Pass(1.2);
    EXPECT_FALSE(isFlying());
    EXPECT_EQ(Held(Coins), 1);
}

TEST(BattleBoard, APackUnlocksItsFreeCopyWhichTheEndWouldPayToo) {
    BoardRun run(Thief);
    Enter(run);
    const int before = GameManager::PlayerData->GetDiamondNum();
    ASSERT_TRUE(run.visitor.Open("packEntrance", "BattleBoardActivityPackPopUp"));
    run.visitor.Tap("purchaseButton");
    run.game.Pass(2);
    ASSERT_TRUE(run.visitor.SettleUntil("BattleBoardActivityPackPopUp"));
    // Buying the pack makes its free copy claimable, so its 50 energy is already owed should the
    // board end now. Claiming it by hand pays the 20 diamonds and clears the debt.
    EXPECT_THAT(Battle().GetActivityNotClaimedRewardList(),
                testing::Contains(MergeItemData::EnergyItemData(50)));

    run.visitor.Tap("claimFreeRewardButton");
    run.visitor.Settle();
    EXPECT_EQ(GameManager::PlayerData->GetDiamondNum(), before + 20);
    EXPECT_THAT(Battle().GetActivityNotClaimedRewardList(), testing::IsEmpty());
}

TEST(BattleBoard, ItsFirstPropIsQueuedOnlyDuringAnEdition) {
    BoardRun run(Thief);
    // No edition is running before the rehearsal starts, so this request must leave nothing behind
    // for later.
    Battle().AddActivityBoardNewProp_DefaultID(2);
    EXPECT_EQ(Battle().GetNewPropNum(), 0);
    Enter(run);
    // Entering may already put some of these props on the board, so the two added ones are
    // measured as a difference.
    const int before = Held(301001);
    Battle().AddActivityBoardNewProp_DefaultID(2);
    EXPECT_EQ(Held(301001), before + 2);
}

// Placeholders count upwards within a group. Number 20 is nine past 11, so it gives 100500 + 9 =
// 100509, and 75 is 24 past 51, so it gives 501001 + 24 = 501025. In the main series, 1 and 10
// both name the first prop.
TEST(BattleBoard, PlaceholdersNameTheLevelsOfTheirGroups) {
    BoardRun run(Thief);
    BattleBoardScheduleInfo edition;
    edition.mainPropSeriesID = 2001;
    edition.rewardPropGroupASeriesID = 1050;
    edition.rewardPropGroupESeriesID = 3051;
    for (const auto& [placeholder, propID] : {std::pair{1, 301001},
                                              {10, 301001},
                                              {11, 100500},
                                              {20, 100509},
                                              {51, 501001},
                                              {75, 501025}})
        EXPECT_EQ(edition.TranslatePlaceHolderIDToRealMergePropDataID(placeholder), propID)
            << placeholder;
}
}  // namespace
