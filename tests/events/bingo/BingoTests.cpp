/*
 * Tests a bingo card game from its grid arithmetic and table parsing up to its menus and the end
 * of its schedule. The fixture replaces most of the table with two small cards whose payouts are
 * easy to add up. Start opens a schedule, and FlipAndClaim turns cells and claims through the
 * model alone, without tokens or a menu. Rewards are then looked up in paid under the source they
 * were claimed with. Tests of the screens open a menu over the same model, so both views share one
 * state.
 */
#include <gtest/gtest.h>

#include "engine/draw/Text.h"
#include "events/bingo/WC26ActivityModel.h"
#include "events/bingo/WC26Entrances.h"
#include "events/bingo/screens/WC26FlipBingoMenu.h"
#include "events/bingo/screens/WC26StagePackScreens.h"
#include "events/teamrank/WC26RankModel.h"
#include "guide/hints/WeakHintMenu.h"
#include "services/language/LocalizedText.h"
#include "tables/DataTableComponent.h"
#include "tests/events/kit/MapEventTest.h"
#include "tests/harness/ExpectedErrors.h"
#include "tests/harness/Visitor.h"

namespace {
using Numbers = std::vector<int>;
using Items = std::vector<MergeItemData>;
// The sources passed along with the claims, which are also the keys under which paid collects the
// rewards. Pack payouts arrive under longer names of their own.
constexpr const char* Line = "WC26FlipBingo_Line";
constexpr const char* FullClear = "WC26FlipBingo_FullClear";

Items Coins(int count) {
    return {MergeItemData::CointItemData(count)};
}

TEST(BingoGrid, LinesAreRowsThenColumnsThenDiagonals) {
    const std::pair<int, Numbers> cases[] = {
        {1, {4, 5, 6, 7}}, {6, {2, 6, 10, 14}}, {8, {0, 5, 10, 15}}, {9, {12, 9, 6, 3}}, {10, {}},
        {-1, {}}};
    for (const auto& [line, cells] : cases)
        EXPECT_EQ(FlipBingoLineIds::GetCellIndices(line, 4), cells) << line;
}

TEST(BingoGrid, SweepLightsASharedCellOnceAndRunsFromTheTopLeft) {
    EXPECT_EQ(FlipBingoLineIds::GetSweepOrder({1, 4}, 3), (Numbers{3, 1, 4, 7, 5}));
}

// In the second schedule, with two cards of 3 x 3 that turn in reading order. A line pays 1 coin,
// its pack 10 or 20 by tier, a chest 100.
struct Bingo : MapEventTest {
    // Keeps the real schedules and builds the other rows from nothing, so that a change to the
    // real rewards doesn't upset the sums in these tests.
    Bingo() : MapEventTest("Bingo", DateTime::Of(2027, 2, 23, 12)) {
        DTWC26 table;
        table.wc26ActivitySchedules = Table().wc26ActivitySchedules;
        // Index 1 is the second schedule, the one that runs at the date given above.
        table.wc26ActivitySchedules[1].flipBingoStageCount = 2;
        table.wc26FlipBingoFlipSequences = {{1, 3, 1, "0;1;2;3;4;5;6;7;8"}};
        table.wc26MergeTaskScoreRatios = {{1, 0, 0.5f}, {0, 1, 3}};
        for (const int stage : {0, 1}) {
            WC26FlipBingoStage& card = table.wc26FlipBingoStages.emplace_back();
            card.infoID = 1;
            card.stageIndex = stage;
            card.gridSize = 3;
            card.pictureTextureAddress = "BingoCard1";
            card.fullClearRewardString = "1|1002|100";
            // A grid of three has 3 rows + 3 columns + 2 diagonals = 8 lines. The references to
            // the card and to the reward row point into different vectors, so adding rows doesn't
            // invalidate the card.
            for (int line = 0; line < card.LineCount(); ++line) {
                WC26FlipBingoLineReward& row = table.wc26FlipBingoLineRewards.emplace_back();
                row.infoID = 1;
                row.stageIndex = stage;
                row.lineId = line;
                row.rewardString = "1|1002|1";
                row.packRewardString1 = "1|1002|10";
                row.packRewardString2 = "1|1002|20";
            }
        }
        rows = table;
        Table() = table;
    }

    static WC26ActivityModel& Model() { return WC26ActivityModel::Instance(); }
    // Hands out the live table by reference, so an assignment to it changes what the model reads.
    static DTWC26& Table() { return *TableOf<DTWC26>(); }

    // Marks the tutorial as shown so that it doesn't get in the way of the menus, and fixes the
    // price tier at 1. A pack therefore pays 10 coins for a line, not 20.
    static void Start() {
        Model().StartNewSchedule();
        Model().MarkFlipBingoTutorialShown();
        Model().Data.stagePackPriceTiers = {1};
    }
    // Claims the lines before the full card, and can be called with any number of cells. While the
    // card is incomplete, the last claim is refused and pays nothing.
    static void FlipAndClaim(int cells) {
        Model().TryFlipRandomCells(cells);
        Model().TryClaimLineRewardsMerged(Model().GetNewlyCompletedUnclaimedLines(), Line);
        Model().TryClaimFullClearReward(FullClear);
    }

    DTWC26 rows;  // never looked into, so that a test can change them and hand them in again
    Visitor visitor{game};
};

TEST_F(Bingo, SequenceMustNameEveryCellOnce) {
    // Spaces around the numbers are accepted. The next four rows are one cell short, name 7 twice,
    // name a cell beyond 8, and use a grid size that isn't supported. The last is valid but has no
    // weight.
    rows.wc26FlipBingoFlipSequences = {{1, 3, 1, " 0; 1 ;2;3;4;5;6;7;8"},
                                       {2, 3, 1, "0;1;2;3;4;5;6;7"},
                                       {3, 3, 1, "0;1;2;3;4;5;6;7;7"},
                                       {4, 3, 1, "0;1;2;3;4;5;6;7;9"},
                                       {5, 6, 1, "0"},
                                       {6, 3, 0, "8;7;6;5;4;3;2;1;0"}};
    // The faults are announced before the lookups below, which are what reports them.
    for (const char* fault : {"length=8 expected=9", "duplicated cellIndex=7",
                              "invalid cellIndex '9' at step 8", "gridSize=6 out of range"})
        ExpectError(fault);
    for (int id = 1; id <= 6; ++id)
        EXPECT_EQ(rows.GetFlipSequenceCellIndices(id) != nullptr, id == 1 || id == 6) << id;
    // Sequence 1 is also passed as the last one used. It is picked again all the same, because no
    // other valid sequence has a weight.
    EXPECT_EQ(rows.PickRandomFlipSequenceID(3, 1), 1) << "the only one with a weight";
}

TEST_F(Bingo, PickLeavesOutTheLastSequence) {
    rows.wc26FlipBingoFlipSequences = {{1, 3, 1000, "0;1;2;3;4;5;6;7;8"},
                                       {2, 3, 1, "8;7;6;5;4;3;2;1;0"}};
    // With 1000 against 1 the first sequence would nearly always win a fair draw. The answer is
    // certain because the last one used is left out.
    EXPECT_EQ(rows.PickRandomFlipSequenceID(3, 1), 2);
}

TEST_F(Bingo, OrderTokensRoundHalvesToEven) {
    const struct {
        int order, score, tokens;
    } cases[] = {{10901, 0, 0}, {10901, 1, 0}, {10901, 5, 2}, {10901, 7, 4}, {1500, 5, 15}};
    for (const auto& [order, score, tokens] : cases) {
        const auto item = WC26ActivityModel::TokensForOrder(order, score);
        EXPECT_EQ(item.has_value(), tokens > 0) << score;
        if (item) EXPECT_EQ(item->itemNum, tokens) << score;
    }
}

TEST_F(Bingo, ScheduleStartsOnTheBoardOnceAndEndsSilently) {
    // Showing the board is enough to start the schedule, and its screen opens with the tutorial.
    RevealBoard();
    EXPECT_TRUE(game.Until([] { return Model().FlipBingoTutorialShown(); }, 3));
    GameManager::UI->HideUIForm(Visitor::FindShown<WC26FlipBingoMenu>());
    Settle();
    EXPECT_EQ(Model().TokenCount(), 50);
    EXPECT_NE(Unit("WC26ActivityMergeBarUnit"), nullptr);
    EXPECT_FALSE(Model().NewScheduleReady());

    // This time lies after the end of the schedule. Stage -1 stands for no running card, and the
    // tokens that were left are gone.
    visitor.ComeBackAt(DateTime::Of(2027, 2, 28, 17));
    visitor.GoToBoard();
    EXPECT_EQ(Model().Stage(), -1);
    EXPECT_EQ(Model().TokenCount(), 0);
    EXPECT_EQ(Unit("WC26ActivityMergeBarUnit"), nullptr);
}

TEST_F(Bingo, OrderBarUnitCountsCardsOnceAllAreComplete) {
    RevealBoard();
    Start();
    FlipAndClaim(9);
    Model().DeclineCurrentStagePackOffer();
    Model().TryAdvanceToNextRound();
    // Credits another 50 tokens and gives the bar half a second to catch up before reading it.
    const auto shown = [&] {
        visitor.Credit(WC26ActivityModel::Tokens(50));
        game.Pass(0.5);
        return dynamic_cast<WC26ActivityMergeBarUnit&>(*Unit("WC26ActivityMergeBarUnit"))
            .progressText->GetText();
    };
    // The 50 tokens from the start and the 50 just credited, against the 50 that one flip costs.
    // The flips above went through the model and cost nothing.
    EXPECT_EQ(shown(), "100/50");
    FlipAndClaim(9);
    EXPECT_EQ(shown(), "2/2");
}

TEST_F(Bingo, OnlyCompleteLinesPayAndEachOnce) {
    Start();
    EXPECT_EQ(Model().TryFlipRandomCells(7), (Numbers{0, 1, 2, 3, 4, 5, 6}));
    EXPECT_EQ(Model().GetNewlyCompletedUnclaimedLines(), (Numbers{0, 1, 3, 7}));
    EXPECT_TRUE(Model().TryClaimLineRewardsMerged({0, 0, 2, 3}, Line));
    EXPECT_FALSE(Model().TryClaimLineRewardsMerged({0, 2}, Line));
    EXPECT_FALSE(Model().TryClaimFullClearReward(FullClear));
    EXPECT_EQ(paid[Line], Coins(2));
    // Five cells are asked for but two are left, so just those turn. On a full card the result is
    // empty.
    EXPECT_EQ(Model().TryFlipRandomCells(5), (Numbers{7, 8}));
    EXPECT_TRUE(Model().TryFlipRandomCells(5).empty());
}

TEST_F(Bingo, CardWithoutASequenceTurnsRandomCells) {
    rows.wc26FlipBingoFlipSequences.clear();
    Table() = rows;
    // Both calls come before the start, since the missing sequence is reported from there on.
    AllowErrors("FlipSequence");
    ExpectError("WC26 missing flip sequence");
    Start();
    EXPECT_EQ(Model().TryFlipRandomCells(5).size(), 5u);
    EXPECT_EQ(Model().TryFlipRandomCells(5).size(), 4u);
    EXPECT_TRUE(Model().AllCellsRevealed());
}

TEST_F(Bingo, SequenceThatChangedSinceTheSaveStillTurnsEveryCell) {
    Start();
    Model().TryFlipRandomCells(3);
    game.Restart();  // with the real table, whose first sequence begins with other cells
    EXPECT_EQ(Model().Data.flipSequenceID, 1);
    // Three of the nine cells were turned before the restart. The six others must come as 5 and 1
    // with no cell repeated, although the sequence with the saved number now has a different
    // order.
    for (const int left : {5, 1}) EXPECT_EQ(Model().TryFlipRandomCells(5).size(), left);
    EXPECT_TRUE(Model().AllCellsRevealed());
}

TEST_F(Bingo, PackPaysEarlierLinesAtOnceAndLaterOnesAsTheyCome) {
    Start();
    FlipAndClaim(6);
    EXPECT_TRUE(Model().TakeCurrentStagePack());
    EXPECT_FALSE(Model().TakeCurrentStagePack());
    FlipAndClaim(3);
    EXPECT_EQ(paid["WC26FlipBingo_Line_Pack"], (Items{Coins(20)[0], Coins(60)[0]}));
    EXPECT_EQ(Reports("CardFlip_PackageBuy"), 1);
    EXPECT_TRUE(Model().TryAdvanceToNextRound());
}

TEST_F(Bingo, KeyOfADeclinedStagePaysAllItsLinesOnceAtItsTier) {
    Start();
    FlipAndClaim(9);
    // A complete and claimed card isn't enough to move on. The pack must be taken or declined
    // first, and after declining it can no longer be bought.
    EXPECT_FALSE(Model().TryAdvanceToNextRound()) << "the pack is undecided";
    Model().DeclineCurrentStagePackOffer();
    EXPECT_FALSE(Model().CanPurchaseCurrentStagePack());
    EXPECT_TRUE(Model().TryAdvanceToNextRound());
    // The key is credited twice. The first pays the eight lines of the declined card at 10 coins,
    // and the second finds nothing left to pay.
    for (int key = 0; key < 2; ++key) visitor.Credit({5, 8501, 1});
    EXPECT_EQ(paid["WC26FlipBingo_Line_Pack_Retroactive"], Coins(80));
}

TEST_F(Bingo, FlipChargesAtThePressAndPaysItsLineWhenTheCellHasLanded) {
    Start();
    // Cells 0 and 1 are turned beforehand, so the next cell in the sequence, 2, completes the top
    // row.
    Model().TryFlipRandomCells(2);
    auto& menu = Screens::Open<WC26FlipBingoMenu>(game);
    ASSERT_TRUE(visitor.Tap("flipButton"));
    ASSERT_TRUE(game.Until([&] { return menu.IsBusy(); }, 1));
    // The 50 tokens are gone as soon as the menu is busy, while the screen is masked and the line
    // is still unpaid. The claim follows when the cell has landed.
    EXPECT_EQ(Model().TokenCount(), 0);
    EXPECT_TRUE(Screens::IsMasked());
    EXPECT_TRUE(paid[Line].empty());
    ASSERT_TRUE(game.Until([] { return Model().IsLineClaimed(0); }, 2));
    EXPECT_EQ(menu.stageProgressText->GetText(), "3/9");
    visitor.Settle();
    EXPECT_EQ(paid[Line], Coins(1));
}

TEST_F(Bingo, FlipOfFiveAsksForTokensOnlyWhileFiveCellsAreLeft) {
    Start();
    // Leaves exactly five cells, so a flip of five would fit and the tokens are what is lacking.
    // One more cell leaves four, and then the number of cells becomes the reason shown.
    FlipAndClaim(4);
    Screens::Open<WC26FlipBingoMenu>(game);
    // Taps the disabled button and returns the term of the hint that appears, or an empty string
    // when the button can't be tapped or no hint is up.
    const auto hint = [&] {
        game.Pass(2);
        if (!visitor.Tap("batchFlipButton_Disabled")) return std::string();
        game.Pass(0.3);
        const auto* menu = GameManager::UI->GetUIForm<WeakHintMenu>();
        return menu ? menu->weakHintText->GetTerm() : "";
    };
    EXPECT_EQ(hint(), "WeakHint.Activity.TokenNotEnough_WithSprite");
    Model().TryFlipRandomCells(1);
    EXPECT_EQ(hint(), "UI.WC26.FlipBingo.NotEnoughCellsForBatch");
}

TEST_F(Bingo, OpeningPaysACardThatWasLeftUnclaimedAndDecliningMovesOn) {
    Start();
    // Turns the cells without claiming, as if the game had stopped between the flip and its
    // payment. Opening the menu makes up for it: 8 lines at 1 coin and 100 for the card.
    Model().TryFlipRandomCells(9);
    Screens::Open<WC26FlipBingoMenu>(game);
    ASSERT_TRUE(visitor.SettleUntil(WC26StagePackConfirmMenu::FormName));
    EXPECT_EQ(paid[Line], Coins(8));
    EXPECT_EQ(paid[FullClear], Coins(100));
    // The stage stays where it is until the player decides on the pack.
    EXPECT_EQ(Model().Stage(), 0);

    ASSERT_TRUE(visitor.Tap("giveUpButton"));
    visitor.Settle();
    EXPECT_EQ(Model().Stage(), 1);
    // The refusal belongs to the first card, so the second starts with its own offer open.
    EXPECT_FALSE(Model().HasDeclinedPackOfferForCurrentStage());
}

TEST_F(Bingo, CardThatIsCompletedAsTheScheduleEndsOffersNoPack) {
    Start();
    Model().TryFlipRandomCells(9);
    Screens::Open<WC26FlipBingoMenu>(game);
    ASSERT_TRUE(game.Until([] { return RewardManager::Instance().IsPanelShown(); }, 5));
    // A week passes while the reward panel is still up, which puts the end of the schedule between
    // the payment and the pack offer.
    game.Sleep(7 * 86'400);
    EXPECT_FALSE(visitor.SettleUntil("WC26StagePackRewardMenu"));
    EXPECT_EQ(paid[FullClear], Coins(100));
}

TEST_F(Bingo, PackOfferThatIsOpenAsTheScheduleEndsLeadsOnToTheNextCard) {
    Start();
    FlipAndClaim(9);
    Screens::Open<WC26FlipBingoMenu>(game);
    ASSERT_TRUE(visitor.SettleUntil(WC26StagePackRewardMenu::FormName));
    // Here the offer is already open when the schedule runs out. It closes by itself, the next
    // card follows, and no mask may stay behind to block the screen.
    game.Sleep(7 * 86'400);
    game.Pass(2);
    EXPECT_FALSE(Visitor::FindShown<WC26StagePackRewardMenu>());
    EXPECT_EQ(Model().Stage(), 1);
    EXPECT_FALSE(Screens::IsMasked());
}

TEST_F(Bingo, FlipThatWasCutShortIsPaidWhenTheScheduleHasEnded) {
    Start();
    // The cells are turned but nothing is claimed before the schedule ends. The rewards must still
    // be paid on the return, with none left waiting in the reward manager.
    Model().TryFlipRandomCells(9);
    visitor.ComeBackAt(DateTime::Of(2027, 2, 28, 17));
    visitor.GoToMap();
    EXPECT_EQ(Model().Stage(), -1);
    EXPECT_FALSE(paid[Line].empty());
    EXPECT_FALSE(paid[FullClear].empty());
    EXPECT_EQ(RewardManager::Instance().NeedGetRewardCount(), 0);
}

TEST_F(Bingo, CardWhosePictureIsMissingOpensAndTurns) {
    // The changed rows go to the live table and the gap is allowed before the menu opens, because
    // opening it is what asks for the picture.
    rows.wc26FlipBingoStages[0].pictureTextureAddress = "NoSuchPicture";
    Table() = rows;
    missing.Allow("NoSuchPicture");
    Start();
    Screens::Open<WC26FlipBingoMenu>(game);
    EXPECT_FALSE(Screens::IsMasked());
    ASSERT_TRUE(visitor.Tap("flipButton"));
    visitor.Settle();
    EXPECT_EQ(Model().RevealedCellCount(), 1);
}

TEST_F(Bingo, DecisionAtTheScheduleEndEndsItBeforeTheCallerHears) {
    Start();
    int stageHeard = 0;
    // In this mode the menu ends the schedule before it calls back, so the listener already reads
    // stage -1. A caller can rely on that and needn't end the schedule itself.
    const WC26StagePackMenuUserData request{WC26StagePackMenuMode::ScheduleEnd,
                                            On(listening, [&] { stageHeard = Model().Stage(); })};
    Screens::Open<WC26StagePackConfirmMenu>(game, Value(request));
    ASSERT_TRUE(visitor.Tap("giveUpButton"));
    visitor.Settle();
    EXPECT_EQ(stageHeard, -1);
}

TEST_F(Bingo, CallerOfAManualOfferHearsOnlyThatItIsDeclined) {
    Start();
    FlipAndClaim(6);
    int calls = 0;
    const WC26StagePackMenuUserData request{.OnClosed = On(listening, [&] { ++calls; })};
    Screens::Open<WC26StagePackConfirmMenu>(game, Value(request));
    ASSERT_TRUE(visitor.Tap("giveUpButton"));
    visitor.Settle();
    EXPECT_EQ(calls, 1);
    // Forgets the refusal so that the same stage can be offered again. The purchase then pays the
    // two finished lines as one entry, and the call count stays at 1.
    Model().Data.declinedPackOfferStageIndices.clear();
    Screens::Open<WC26StagePackRewardMenu>(game, Value(request));
    ASSERT_TRUE(visitor.Tap("buyButton"));
    visitor.Settle();
    EXPECT_EQ(paid["WC26FlipBingo_Line_Pack"].size(), 1u);
    EXPECT_EQ(calls, 1);
}

TEST_F(Bingo, TokensCountForTheTeamRankOnlyInItsSchedule) {
    Start();
    visitor.Credit(WC26ActivityModel::Tokens(100));
    // From here on the tokens are still credited but no longer add to the rank score: 50 + 100 + 7
    // = 157 tokens, with a score of 100.
    Model().Data.scheduleID = 3;
    visitor.Credit(WC26ActivityModel::Tokens(7));
    EXPECT_EQ(Model().TokenCount(), 157);
    EXPECT_EQ(WC26RankModel::Instance().Data.score, 100);
}

TEST_F(Bingo, FinishedBingoLeadsToTheTeamRankOnlyInItsSchedule) {
    // Holds the function itself, so that every call asks again which panel a tap on the bar would
    // open at that moment.
    const auto form = WC26ActivityMergeBarUnit::GetClickPopupPanelName;
    Start();
    FlipAndClaim(9);
    Model().DeclineCurrentStagePackOffer();
    Model().TryAdvanceToNextRound();
    FlipAndClaim(9);
    EXPECT_EQ(form(), "WC26FlipBingoMenu") << "the last pack is still on offer";
    Model().TakeCurrentStagePack();
    EXPECT_EQ(form(), "WC26RankReadyStartPanel");
    WC26RankModel::Instance().Data.supportGroupID = 4;
    EXPECT_EQ(form(), "WC26RankMainMenu");

    Model().Data.scheduleID = 3;
    // Schedule 3 is the row at index 2. Giving it two cards as well keeps the bingo just as
    // finished as before, so the different answer comes from the schedule alone.
    Table().wc26ActivitySchedules[2].flipBingoStageCount = 2;
    EXPECT_EQ(form(), "WC26FlipBingoMenu");
}

TEST_F(Bingo, AbsurdRecordIsBoundedWhenItLoads) {
    Start();
    // Of these the load keeps one 0 and drops its duplicate, the negative index and the one beyond
    // the card. The negative step and token count both become 0.
    Model().Data.revealedCellIndices = {0, 0, -4, 9000};
    Model().Data.flipSequenceStep = -7;
    Model().Data.tokenCount = -1;
    Model().SaveToLocal(true);
    game.Restart();
    EXPECT_EQ(Model().Data.revealedCellIndices, Numbers{0});
    EXPECT_EQ(Model().Data.flipSequenceStep, 0);
    EXPECT_EQ(Model().TokenCount(), 0);
}
}  // namespace
